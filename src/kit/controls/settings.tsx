import { StyleSheet, View } from 'react-native';
import { space } from '../look/theme';
import { Segmented, type SegmentedProps } from './choices';
import { T } from './T';
import { Tap } from './Tap';
import { ShownToggle } from './Toggle';

type ChoiceProps<Value> = Pick<SegmentedProps<Value>, 'options' | 'value' | 'onChange'> & { label: string };

/** One choice of a few, under its name. */
export function Choice<Value extends string | number | boolean | null>({ label, ...choice }: ChoiceProps<Value>) {
  return (
    <View style={styles.choice}>
      <T variant="label" dim>
        {label}
      </T>
      <Segmented {...choice} />
    </View>
  );
}

type SettingSwitchProps = { label: string; hint?: string; value: boolean; onChange: (value: boolean) => void };

/** One switch of a mini-app's settings, with its name: all of the row is the switch. Rows of the app's own settings have `SwitchRow`. */
export function SettingSwitch({ label, hint, value, onChange }: SettingSwitchProps) {
  return (
    <Tap
      scaleTo={1}
      onPress={() => onChange(!value)}
      accessibilityRole="switch"
      accessibilityLabel={label}
      accessibilityHint={hint}
      accessibilityState={{ checked: value }}
      style={styles.setting}
    >
      <View style={styles.words}>
        <T variant="bodyStrong">{label}</T>
        {!!hint && (
          <T variant="caption" dim>
            {hint}
          </T>
        )}
      </View>
      <ShownToggle value={value} />
    </Tap>
  );
}

const styles = StyleSheet.create({
  choice: { gap: space.sm },
  setting: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: space.lg },
  words: { flex: 1 },
});
