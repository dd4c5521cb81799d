import { StyleSheet, View } from 'react-native';
import { Slider, space, T } from '@/kit';
import { Choice } from '@/kit/controls/settings';

type AmbientSettingsProps<Id extends string> = {
  /** Ambient ids, and "none" as the last one, called "Off". */
  options: readonly { value: Id; label: string }[];
  value: Id;
  onChange: (id: Id) => void;
  volume: number;
  onVolume: (volume: number) => void;
};

/** The sound of a sleep scene, in its settings. */
export function AmbientSettings<Id extends string>({ volume, onVolume, ...choice }: AmbientSettingsProps<Id>) {
  return (
    <View style={styles.settings}>
      <Choice label="Sound" {...choice} />
      {choice.value !== 'none' && (
        <View>
          <T variant="label" dim>
            Volume
          </T>
          <Slider label="Sound volume" min={0.05} max={1} value={volume} onEnd={onVolume} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({ settings: { gap: space.md } });
