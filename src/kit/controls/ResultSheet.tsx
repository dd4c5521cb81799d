/*
 * Shows how something ended, with a heading, figures and up to two buttons in a Sheet, and
 * celebrates a win with confetti, sound and haptics. ResultSheet decides on the celebration and on
 * whether the words may claim to be saved; Result and Figures just lay out what they are given.
 * The mini-app around it, read from context, can silence the celebration by its category; without
 * one it goes ahead.
 */
import { useContext, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import type { CategoryId } from '@/catalog/types';
import { MiniAppContext } from '../frame/area';
import type { StatItem } from '../frame/Shell';
import { space, useTheme } from '../look/theme';
import { useStored } from '../memory/jsonStorage';
import { playSound } from '../sound/sound';
import { haptics } from '../touch/haptics';
import { Button } from './Button';
import { Celebration } from './Celebration';
import { Sheet } from './Sheet';
import { T } from './T';

export type ResultAction = { label: string; icon?: string; onPress: () => void };

export type ResultSheetProps = {
  visible: boolean;
  title: string;
  subtitle?: string;
  /** What must be read whatever the rest says. */
  first?: string;
  stats?: readonly StatItem[];
  primary?: ResultAction;
  secondary?: ResultAction;
  onClose: () => void;
  /** Confetti and a win sound, but never in a calm mini-app. */
  celebrate?: boolean;
  newBest?: boolean;
  /** The words say that something is saved. While the storage takes nothing, they say that instead. */
  saved?: boolean;
};

const CALM: readonly CategoryId[] = ['breathe', 'meditate', 'sleep', 'mind'];

/**
 * Spread after the caller's props, so this title and subtitle win, while first, the figures and
 * the buttons stay as given.
 */
const NOT_YET = {
  title: 'Not saved yet',
  subtitle: 'This phone isn’t saving right now. Leave Ombri open: it holds your words and goes on trying.',
};

/** How a game, a level or a practice ended. */
export function ResultSheet({ visible, onClose, celebrate, saved = false, ...result }: ResultSheetProps) {
  // Asks only while the sheet is open and its words claim something saved. The answer is kept
  // current, so the caller's title comes back by itself once a write gets through.
  const stored = useStored(visible && saved);
  const entry = useContext(MiniAppContext);
  const celebrating = visible && !!celebrate && !(entry && CALM.includes(entry.category));

  // Depends on the one boolean, so the sound comes once as the celebration starts and not again
  // when the title or figures change. Reduced motion is left to Celebration, so sound and haptics
  // still come.
  useEffect(() => {
    if (!celebrating) return;
    playSound('win', { volume: 0.7 });
    haptics.success();
  }, [celebrating]);

  return (
    <>
      {celebrating && <Celebration trigger />}
      <Sheet visible={visible} onClose={onClose}>
        <Result {...result} {...(!stored && NOT_YET)} />
      </Sheet>
    </>
  );
}

function Result({
  title,
  subtitle,
  first,
  newBest,
  stats,
  primary,
  secondary,
}: Omit<ResultSheetProps, 'visible' | 'onClose' | 'celebrate' | 'saved'>) {
  // The double negation on the stats matters: a length of 0 would otherwise be rendered as a
  // number outside a text element, which React Native does not allow.
  return (
    <>
      <T variant="display" accessibilityRole="header">
        {title}
      </T>
      {!!subtitle && (
        <T dim style={styles.subtitle}>
          {subtitle}
        </T>
      )}
      {!!first && <T style={styles.first}>{first}</T>}
      {newBest && (
        <T variant="label" style={styles.best}>
          New personal best
        </T>
      )}
      {!!stats?.length && <Figures stats={stats} />}
      {(primary || secondary) && (
        <View style={styles.buttons}>
          {primary && <Button size="lg" full {...primary} />}
          {secondary && <Button size="lg" full variant="secondary" {...secondary} />}
        </View>
      )}
    </>
  );
}

/**
 * Labels serve as keys, so no two figures may share one. A row is one accessible element, read as
 * "Mistakes 0" rather than as two stops.
 */
function Figures({ stats }: { stats: readonly StatItem[] }) {
  const { line: borderColor } = useTheme();
  return (
    <View style={[styles.figures, { borderColor }]}>
      {stats.map(({ label, value }, i) => (
        <View
          key={label}
          accessible
          accessibilityLabel={`${label} ${value}`}
          style={[styles.figure, i > 0 && styles.next, { borderColor }]}
        >
          <T dim numberOfLines={1} style={styles.label}>
            {label}
          </T>
          <T variant="mono" numberOfLines={1}>
            {String(value)}
          </T>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  subtitle: { marginTop: space.xs },
  first: { marginTop: space.md },
  best: { marginTop: space.sm },
  figures: { marginTop: space.lg, borderTopWidth: StyleSheet.hairlineWidth, borderBottomWidth: StyleSheet.hairlineWidth },
  figure: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: space.md },
  next: { borderTopWidth: StyleSheet.hairlineWidth },
  label: { flex: 1 },
  buttons: { marginTop: space[20], gap: space.sm },
});
