/*
 * Lists the switches, background sounds and volume in a pattern's settings sheet. Each control
 * shows a value from `prefs` and reports a new one through `change`, so nothing is held here.
 */
import { StyleSheet, View } from 'react-native';
import { AMBIENT, Chip, Slider, space, T } from '@/kit';
import { SettingSwitch } from '@/kit/controls/settings';
import type { BreathPrefs, ChangePrefs } from './prefs';

/**
 * These ids are looked up in AMBIENT for their labels, and the chips appear in this order.
 */
const BEDS = [
  'rain',
  'ocean',
  'stream',
  'wind',
  'forest-birds',
  'night-crickets',
  'singing-bowl-drone',
  'om',
  'brown-noise',
  'space-drone',
];

/**
 * An id that AMBIENT does not know is shown as it is.
 */
const labelOf = (bed: string) => AMBIENT.find(({ id }) => id === bed)?.label ?? bed;

type PreferencesProps = {
  prefs: BreathPrefs;
  change: ChangePrefs;
  /** The pattern's own sound. */
  own: string;
};

/** What the settings sheet of a pattern holds. */
export function Preferences({ prefs, change, own }: PreferencesProps) {
  // The pattern's own sound goes first unless BEDS already has it, which also keeps the chip keys
  // unique. Picking a bed sets `ambient` too, so the choice is heard even if background sound was
  // off. The slider ends at 0.05, so silence is left to the switch.
  return (
    <View style={styles.list}>
      <SettingSwitch
        label="Cue sounds"
        hint="A soft breath sound as each phase begins"
        value={prefs.sound}
        onChange={(sound) => change({ sound })}
      />
      <SettingSwitch
        label="Haptics"
        hint="A gentle tap on every phase change"
        value={prefs.haptics}
        onChange={(haptics) => change({ haptics })}
      />
      <SettingSwitch
        label="Count seconds"
        hint="Show the count under the coach"
        value={prefs.counting}
        onChange={(counting) => change({ counting })}
      />
      <SettingSwitch
        label="Sound"
        hint="Background sound while you breathe"
        value={prefs.ambient}
        onChange={(ambient) => change({ ambient })}
      />
      <View style={styles.beds}>
        {(BEDS.includes(own) ? BEDS : [own, ...BEDS]).map((bed) => (
          <Chip key={bed} label={labelOf(bed)} selected={bed === prefs.bed} onPress={() => change({ bed, ambient: true })} />
        ))}
      </View>
      <T variant="label" dim style={styles.volume}>
        Sound volume
      </T>
      <Slider label="Sound volume" min={0.05} max={1} value={prefs.volume} onEnd={(volume) => change({ volume })} />
    </View>
  );
}

const styles = StyleSheet.create({
  list: { gap: space.sm },
  beds: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  volume: { marginTop: space.sm },
});
