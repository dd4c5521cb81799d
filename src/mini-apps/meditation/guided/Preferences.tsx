/*
 * Shows the bells, the ambience and the totals of a practice from the `prefs` it is given, and
 * hands every edit back through `change` without keeping a copy.
 */
import { StyleSheet, View } from 'react-native';
import { space, T } from '@/kit';
import { SettingSwitch } from '@/kit/controls/settings';
import { counted } from '@/kit/numbers/counted';
import { AmbienceSettings, minutesLabel } from './controls';
import type { GuidedPrefs } from './prefs';

/**
 * `change` takes only the fields that differ. `AmbienceSettings` gets it directly, so what that
 * reports must use the field names of `GuidedPrefs`.
 */
type PreferencesProps = { prefs: GuidedPrefs; change: (change: Partial<GuidedPrefs>) => void };

/** What the settings sheet of a guided practice holds. */
export const Preferences = ({ prefs, change }: PreferencesProps) => (
  <View style={styles.list}>
    <SettingSwitch
      label="Bells"
      hint="A soft bell as each part of the practice begins"
      value={prefs.bells}
      onChange={(bells) => change({ bells })}
    />
    <AmbienceSettings bed={prefs.bed} volume={prefs.volume} onChange={change} />
    <T variant="caption" faint style={styles.totals}>
      {`${counted(prefs.sessions, 'session')} · ${minutesLabel(prefs.secs)} practised`}
    </T>
  </View>
);

const styles = StyleSheet.create({ list: { gap: space.sm }, totals: { marginTop: space.md } });
