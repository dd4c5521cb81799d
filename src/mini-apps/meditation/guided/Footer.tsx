/*
 * Picks the buttons under a guided session from its status: begin, back to the start, go on, or
 * the controls of a session under way. It holds no state of its own; presses go to the callbacks
 * or to the methods of `g`, and the next status brings the next buttons.
 */
import { StyleSheet, View } from 'react-native';
import { Button, formatTime, space, T, useTheme } from '@/kit';
import { RoundButton } from './controls';
import type { PlannedStep } from './plan';
import { SessionControls } from './SessionControls';
import { Unhurried } from './Unhurried';
import type { GuidedState } from './useGuided';

type FooterProps = {
  g: GuidedState;
  /** In minutes. */
  length: number;
  color: string;
  onBegin: () => void;
  onClose: () => void;
  /**
   * Without it, or when it gives undefined or an empty text, the button says “Continue”.
   */
  continueLabel?: (step: PlannedStep) => string | undefined;
};

/** What can be done with a guided session now. */
export function Footer({ g, length, color, onBegin, onClose, continueLabel }: FooterProps) {
  if (g.status === 'idle') return <Begin label={`Begin · ${length} min`} onPress={onBegin} />;
  if (g.status === 'done') return <BackButton label="Back to start" onPress={onClose} />;
  // The key mounts the buttons anew for each step, so that `Unhurried` starts afresh even when one
  // waiting step follows another.
  if (g.status === 'waiting') return <GoOn key={g.index} g={g} label={(g.step && continueLabel?.(g.step)) || 'Continue'} />;
  // Only a running or paused session gets this far. `g.remaining` is in seconds and becomes
  // milliseconds for `formatTime`.
  return (
    <View style={styles.live}>
      <T variant="caption" dim center style={styles.left}>
        {`${g.status === 'paused' ? 'Paused · ' : ''}${formatTime(g.remaining * 1000)} left`}
      </T>
      <SessionControls g={g} color={color} skip="Skip to next step" />
    </View>
  );
}

export const Begin = ({ label, onPress }: { label: string; onPress: () => void }) => (
  <Unhurried>
    <Button label={label} icon="play" size="lg" full onPress={onPress} />
  </Unhurried>
);

export const BackButton = ({ label, onPress }: { label: string; onPress: () => void }) => (
  <Unhurried>
    <Button label={label} icon="restart" variant="secondary" size="lg" full onPress={onPress} />
  </Unhurried>
);

/**
 * Going on is the same call as skipping: `g.skip` leaves the step that waits.
 */
function GoOn({ g, label }: { g: GuidedState; label: string }) {
  const theme = useTheme();
  return (
    <Unhurried style={styles.waiting}>
      <RoundButton icon="stop" label="End session" onPress={g.end} size={48} color={theme.textDim} />
      <Button label={label} iconRight="arrow-right" size="lg" onPress={g.skip} style={styles.goOn} />
    </Unhurried>
  );
}

/**
 * Digits of equal width keep the centred countdown from shifting as it changes.
 */
const styles = StyleSheet.create({
  live: { gap: space.sm },
  left: { fontVariant: ['tabular-nums'] },
  waiting: { flexDirection: 'row', alignItems: 'center', gap: space.xl },
  goOn: { flex: 1 },
});
