/*
 * Two small pieces for the intro: a pattern written out in one line, and a chip that switches a
 * setting on or off. Neither keeps state; they draw what they are given, and the chip reports the
 * opposite of its value.
 */
import { StyleSheet, View } from 'react-native';
import { fonts, Icon, space, T, Tap, useTheme } from '@/kit';
import { counted } from '@/kit/numbers/counted';
import { type BreathStep, SHORT_LABEL, secsLabel } from '../breath/plan';

/**
 * Prefers the phase's own label, then the short name of its kind.
 */
const nameOf = ({ kind, label }: BreathStep) => label ?? SHORT_LABEL[kind];

/** A pattern in one line: In 4s · Hold 7s · Out 8s. */
export function PatternLine({ phases, max = 6 }: { phases: readonly BreathStep[]; max?: number }) {
  // Phases beyond `max` are neither shown nor spoken.
  const shown = phases.slice(0, max);
  // A screen reader gets one sentence with the seconds written as a word instead of the short
  // labels on screen. A step's own `value` replaces its seconds in both.
  const spoken = shown.map((step) => `${nameOf(step)} ${step.value ?? counted(step.secs, 'second')}`);
  return (
    <View accessible accessibilityLabel={`Pattern: ${spoken.join(', ')}`} style={styles.line}>
      {shown.map((step, i) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a phase is its place in the breath
        <View key={i} style={styles.phase}>
          <T style={styles.phaseText}>{nameOf(step)}</T>
          <T dim style={[styles.phaseText, styles.length]}>
            {step.value ?? secsLabel(step.secs)}
          </T>
          {i < shown.length - 1 && (
            <T faint style={[styles.phaseText, styles.dot]}>
              ·
            </T>
          )}
        </View>
      ))}
    </View>
  );
}

type OnOff = { label: string; value: boolean; onChange: (value: boolean) => void };

/** A small on and off, for a row of them. */
export function ToggleChip({ icon, offIcon, label, value, onChange }: OnOff & { icon: string; offIcon: string }) {
  // The chip changes its look when the caller passes the new `value` back. Since colour and icon
  // alone say nothing to a screen reader, the state is also given as a checked switch.
  const theme = useTheme();
  return (
    <Tap
      onPress={() => onChange(!value)}
      hitSlop={6}
      accessibilityRole="switch"
      accessibilityLabel={label}
      accessibilityState={{ checked: value }}
      style={styles.chip}
    >
      <Icon name={value ? icon : offIcon} size={18} color={value ? theme.accent : theme.textFaint} />
      <T faint={!value} style={styles.chipLabel}>
        {label}
      </T>
    </Tap>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', rowGap: space.xs },
  phase: { flexDirection: 'row', alignItems: 'baseline' },
  phaseText: { fontFamily: fonts.semibold, fontSize: 15, lineHeight: 20 },
  dot: { fontFamily: fonts.bold, marginHorizontal: 7 },
  length: { marginLeft: 5, fontVariant: ['tabular-nums'] },
  chip: { flexDirection: 'row', alignItems: 'center', height: 44, gap: 7 },
  chipLabel: { fontFamily: fonts.semibold, fontSize: 14, lineHeight: 18 },
});
