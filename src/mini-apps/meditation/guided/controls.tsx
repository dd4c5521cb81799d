/*
 * Builds the controls a guided practice uses to pick a sound and its volume, to press a round icon
 * and to type text. The current choice comes in as a prop and a change goes out through a
 * callback, so no setting is stored here; the only local state is whether the sound sheet is open.
 * One list of sounds, with silence at its head, feeds both the chips and the button that opens
 * them. Colours come from the theme, and an accent is adjusted for legibility before it marks a
 * chosen chip.
 */
import { useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import type { SharedValue } from 'react-native-reanimated';
import { AMBIENT, fonts, Icon, ProgressRing, radius, Sheet, Slider, space, T, Tap, useTheme } from '@/kit';
import { TextField, type TextFieldProps } from '@/kit/controls/TextField';
import { legible } from '@/kit/look/skin';
import { BLACK, hex, parseColor, WHITE } from '@/kit/numbers/colour';

/**
 * A screen reader hears `label` unless `accessibilityLabel` says more, as the sound chips do with
 * "Sound: …". `style` is applied last, so a caller can override the look of the chip.
 */
type SelectChipProps = {
  label: string;
  icon?: string;
  selected?: boolean;
  accent?: string;
  onPress: () => void;
  accessibilityLabel?: string;
  style?: StyleProp<ViewStyle>;
};

/** One of several choices, large enough for a thumb. */
export function SelectChip({ label, icon, selected = false, accent, onPress, accessibilityLabel = label, style }: SelectChipProps) {
  const theme = useTheme();
  // Measured against `surface3` because that is the ground of a selected chip. An unselected one
  // is transparent and takes its colours from the theme instead.
  const chosen = readableOn(theme.surface3, accent ?? theme.accent);
  // Both looks set the same two colours and nothing else, so a chip keeps its size when it is
  // selected.
  const look = selected
    ? { backgroundColor: theme.surface3, borderColor: theme.lineStrong }
    : { backgroundColor: 'transparent', borderColor: theme.line };
  return (
    <Tap
      onPress={onPress}
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel}
      accessibilityState={{ selected }}
      style={[styles.chip, look, style]}
    >
      {icon && <Icon name={icon} size={16} color={selected ? chosen : theme.textFaint} />}
      <T color={selected ? chosen : theme.textDim} numberOfLines={1} style={styles.chipLabel}>
        {label}
      </T>
    </Tap>
  );
}

/**
 * Adjusts a colour until it can be read on its ground. A colour that cannot be parsed counts as
 * black and such a ground as white, so a bad accent still gives a usable result.
 */
const readableOn = (ground: string, colour: string) => hex(legible(parseColor(colour) ?? BLACK, parseColor(ground) ?? WHITE, 4.5));

/**
 * Its null id is a real value, the same null that the settings keep for no sound, so silence is
 * found and selected like any other entry.
 */
const SILENCE = { id: null, label: 'Silence', icon: 'volume-off' };
const BEDS = [SILENCE, ...AMBIENT];

/** By the id of an ambient sound. */
export const AMBIENT_LABEL: Readonly<Record<string, string>> = Object.fromEntries(AMBIENT.map(({ id, label }) => [id, label]));

type AmbientPickerProps = {
  /** An ambient sound, or null for silence. */
  value: string | null;
  onChange: (bed: string | null) => void;
  accent?: string;
};

/**
 * The label serves as key since the id of silence is null; labels in the list must therefore
 * differ from each other.
 */
export const AmbientPicker = ({ value, onChange, accent }: AmbientPickerProps) => (
  <View style={styles.wrapped}>
    {BEDS.map(({ id, label, icon }) => (
      <SelectChip
        key={label}
        label={label}
        icon={icon}
        selected={value === id}
        accent={accent}
        onPress={() => onChange(id)}
        accessibilityLabel={`Sound: ${label}`}
      />
    ))}
  </View>
);

/** Names the sound and opens the list: thirty-one choices would stand between a listener and "Begin". */
export function AmbientButton({ value, onChange }: AmbientPickerProps) {
  const theme = useTheme();
  const [open, setOpen] = useState(false);
  // An id that is no longer in the list shows as silence, so there is a label and an icon in any
  // case.
  const { label, icon } = BEDS.find(({ id }) => id === value) ?? SILENCE;
  // One tap both reports the sound and closes the sheet. Closing it by other means leaves the
  // sound as it was.
  const choose = (bed: string | null) => {
    onChange(bed);
    setOpen(false);
  };
  return (
    <>
      <Tap
        onPress={() => setOpen(true)}
        accessibilityRole="button"
        accessibilityLabel={`Sound: ${label}. Change`}
        style={[styles.chip, styles.wide, { backgroundColor: theme.surface2, borderColor: theme.line }]}
      >
        <Icon name={icon} size={18} color={theme.textDim} />
        <T style={styles.chosen}>{label}</T>
        <Icon name="chevron-down" size={18} color={theme.textDim} />
      </Tap>
      <Sheet visible={open} onClose={() => setOpen(false)} title="Sound">
        <AmbientPicker value={value} onChange={choose} />
      </Sheet>
    </>
  );
}

/** The heading of a group of settings. */
export const SettingLabel = ({ label }: { label: string }) => (
  <T variant="label" dim style={styles.label}>
    {label}
  </T>
);

type VolumeSliderProps = { value: number; onChange: (volume: number) => void; accent?: string };

/** Reports where the finger leaves it. It ends at a whisper: silence is a choice of its own. */
export const VolumeSlider = ({ value, onChange, accent }: VolumeSliderProps) => (
  <Slider label="Sound volume" min={0.05} max={1} value={value} onEnd={onChange} color={accent} />
);

type AmbienceSettingsProps = {
  bed: string | null;
  volume: number;
  accent?: string;
  /**
   * Each call carries one of the two keys, so the caller can merge it into its settings as it is.
   * A null `bed` is a choice, not a missing value.
   */
  onChange: (change: { bed: string | null } | { volume: number }) => void;
};

/** What is heard behind a practice, and how loud, for a settings sheet. */
export const AmbienceSettings = ({ bed, volume, accent, onChange }: AmbienceSettingsProps) => (
  <>
    <SettingLabel label="Sound" />
    <AmbientPicker value={bed} onChange={(next) => onChange({ bed: next })} accent={accent} />
    <SettingLabel label="Sound volume" />
    <VolumeSlider value={volume} onChange={(next) => onChange({ volume: next })} accent={accent} />
  </>
);

/**
 * Handed on to `ProgressRing` unchanged; a shared value lets the progress move without a new
 * render of the button.
 */
export type RingLook = { progress: number | SharedValue<number>; color: string; track: string };

const RING_STROKE = 4;
/**
 * Room on each side between the button's edge and the outer size of the ring: a button of 56 gets
 * a ring of 56 + 2 * 8 = 72.
 */
const RING_ROOM = 8;

type RoundButtonProps = {
  icon: string;
  /** For screen readers. */
  label: string;
  onPress: () => void;
  size?: number;
  fill?: string;
  color: string;
  ring?: RingLook;
};

/** A round button, perhaps with a ring around it that fills from 12 o'clock. */
export function RoundButton({ icon, label, onPress, size = 56, fill = 'transparent', color, ring }: RoundButtonProps) {
  // Half the size as corner radius makes the square a circle. The icon follows the size: 0.44 * 56
  // = 24.64, drawn at 25.
  const button = (
    <Tap
      haptic="light"
      onPress={onPress}
      accessibilityRole="button"
      accessibilityLabel={label}
      style={[styles.round, { width: size, height: size, borderRadius: size / 2, backgroundColor: fill }]}
    >
      <Icon name={icon} size={Math.round(0.44 * size)} color={color} />
    </Tap>
  );
  if (!ring) return button;
  return (
    <ProgressRing {...ring} size={size + 2 * RING_ROOM} stroke={RING_STROKE}>
      {button}
    </ProgressRing>
  );
}

/** A framed text field. */
export function Field({ style, ...field }: TextFieldProps) {
  const theme = useTheme();
  const frame = { backgroundColor: theme.surface, borderColor: theme.lineStrong };
  // Later styles win: a multiline field replaces the minimum height of 50 by 96, and the caller's
  // style comes after both.
  return <TextField {...field} style={[styles.field, frame, field.multiline && styles.lines, style]} />;
}

/** 45 min, or 2 h 05 min. */
export function minutesLabel(secs: number) {
  // Rounded before the hours are split off, so neither "60 min" nor "1 h 60 min" can appear: 3570
  // seconds are 59.5 minutes, become 60 and read "1 h 00 min".
  const minutes = Math.round(secs / 60);
  return minutes < 60 ? `${minutes} min` : `${Math.floor(minutes / 60)} h ${String(minutes % 60).padStart(2, '0')} min`;
}

const styles = StyleSheet.create({
  chip: {
    minHeight: 44,
    paddingHorizontal: 14,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    borderRadius: radius.pill,
    borderWidth: StyleSheet.hairlineWidth,
  },
  chipLabel: { fontFamily: fonts.semibold, fontSize: 13, lineHeight: 18 },
  wrapped: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  wide: { justifyContent: 'flex-start', gap: space.sm },
  chosen: { flex: 1, fontFamily: fonts.semibold, fontSize: 15 },
  label: { marginTop: space.md },
  round: { alignItems: 'center', justifyContent: 'center' },
  field: {
    minHeight: 50,
    paddingHorizontal: space.lg,
    borderRadius: radius.md,
    borderWidth: StyleSheet.hairlineWidth,
    fontFamily: fonts.body,
  },
  lines: { minHeight: 96, paddingTop: 14, paddingBottom: 14 },
});
