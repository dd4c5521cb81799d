/*
 * Shows a sit while it runs or is paused: the time left with its words, and a tile to tap for each
 * label. A tap makes a bubble that is kept here and is lost with this view, and reports the label
 * to the parent, which keeps the notes. Those notes come back as props and give the numbers on the
 * tiles, so bubbles can go without changing a count.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { DUR, fadeIn, fadeOut, fonts, formatTime, haptics, Icon, playSound, radius, space, T, Tap, uid, useArea } from '@/kit';
import type { GuidedState } from '../guided/useGuided';
import { Bubble } from './Bubble';
import { type BubbleRecord, withBubble } from './bubbles';
import { countsOf, INK, LABELS, type NoteMark, type NotingLabel } from './labels';
import { HEAD, tilePlace } from './places';

type SitProps = {
  g: GuidedState;
  /** Whether the words change. */
  prompts: boolean;
  notes: readonly NoteMark[];
  onNote: (label: number) => void;
};

/** What a sit shows over its landscape: the time, a few words, and the labels with their bubbles. */
export function Sit({ g, prompts, notes, onNote }: SitProps) {
  const area = useArea();
  // Bubbles that have faded stay in this list, unseen, until the next note clears them away.
  const [bubbles, setBubbles] = useState<readonly BubbleRecord[]>([]);
  const counts = countsOf(notes);

  const note = (l: number) => {
    // A paused sit takes no notes. The tiles are disabled as well, but this check also covers a
    // tap that gets here by another way.
    if (g.status !== 'running') return;
    const { left, top, width } = tilePlace(l, area);
    // The bubble is born at the middle of the tile's upper edge: a tile at left 20 with a width of
    // 100 gives x 70. It climbs at least 120 px: a top of 500 gives 432.8, while a top of 150
    // would give 82.8 and so gets 120.
    const bubble = {
      id: uid(),
      l,
      x: left + width / 2,
      y: top,
      rise: Math.max(120, top - 67.2),
      seed: Math.random(),
      at: performance.now(),
    };
    // Works on the latest list, so two quick taps both keep their bubbles.
    setBubbles((now) => withBubble(now, bubble));
    onNote(l);
    // Each label has its own pitch with a little chance in it. The first plays at 0.85 to 0.89 and
    // the sixth at 1.10 to 1.14; as the chance is smaller than the step, labels do not share a
    // pitch.
    playSound('bubble', { volume: 0.35, rate: 0.85 + 0.05 * l + 0.04 * Math.random() });
    haptics.soft();
  };

  // Bubbles come before the tiles, so they rise from behind them.
  return (
    <Animated.View entering={fadeIn(DUR.enter)} exiting={fadeOut()} style={styles.sit}>
      <Head g={g} prompts={prompts} />
      {bubbles.map((bubble) => (
        <Bubble key={bubble.id} b={bubble} />
      ))}
      {LABELS.map((label, l) => (
        <View key={label.id} style={[styles.place, tilePlace(l, area)]}>
          <Tile
            {...label}
            count={counts[l]}
            disabled={g.status !== 'running'}
            narrow={tilePlace(l, area).width < 104}
            onPress={() => note(l)}
          />
        </View>
      ))}
    </Animated.View>
  );
}

const PAUSED = 'Paused. Take all the time you need.';

function Head({ g, prompts }: Pick<SitProps, 'g' | 'prompts'>) {
  // Without prompts the first line of a step stays for the whole step. The words are also the key
  // of their view, so a change fades the old words out over the new ones, inside a box of fixed
  // height that keeps the layout still.
  const words = g.status === 'paused' ? PAUSED : (g.step?.lines[prompts ? g.line : 0] ?? '');
  return (
    <View style={styles.head}>
      <T style={styles.time}>{formatTime(g.remaining * 1000)}</T>
      <View accessibilityLiveRegion="polite" style={styles.cue}>
        <Animated.View key={words} entering={fadeIn(DUR.calm)} exiting={fadeOut(300)} style={styles.words}>
          <T variant="caption" dim center>
            {words}
          </T>
        </Animated.View>
      </View>
    </View>
  );
}

type TileProps = NotingLabel & { count: number; disabled: boolean; narrow: boolean; onPress: () => void };

/**
 * The tap's own haptic is off because note gives one itself. The badge appears with the first
 * note.
 */
const Tile = ({ label, color, icon, count, disabled, narrow, onPress }: TileProps) => (
  <Tap
    scaleTo={0.96}
    haptic={false}
    onPress={onPress}
    disabled={disabled}
    accessibilityRole="button"
    accessibilityLabel={`Note ${label}, ${count} so far`}
    style={[styles.tile, { backgroundColor: color }]}
  >
    <Icon name={icon} size={18} color={INK} />
    <T color={INK} numberOfLines={1} adjustsFontSizeToFit style={[styles.label, narrow && styles.narrow]}>
      {label}
    </T>
    {count > 0 && (
      <View style={styles.badge}>
        <T color={INK} style={styles.count}>
          {count}
        </T>
      </View>
    )}
  </Tap>
);

const styles = StyleSheet.create({
  sit: { ...StyleSheet.absoluteFill, pointerEvents: 'box-none' },
  head: { height: HEAD, alignItems: 'center', paddingTop: space.sm, gap: space.xs, pointerEvents: 'none' },
  time: { fontFamily: fonts.heavy, fontSize: 34, lineHeight: 40, fontVariant: ['tabular-nums'] },
  cue: { height: 48, alignSelf: 'stretch' },
  words: { ...StyleSheet.absoluteFill, paddingHorizontal: space.xl },
  place: { position: 'absolute' },
  tile: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
    borderRadius: radius.md,
    boxShadow: '0 3px 8px rgba(0,0,0,0.18)',
  },
  label: { maxWidth: '92%', fontFamily: fonts.bold, fontSize: 13, lineHeight: 18 },
  narrow: { fontSize: 12, lineHeight: 16 },
  badge: {
    position: 'absolute',
    top: 5,
    right: 6,
    minWidth: 22,
    height: 20,
    paddingHorizontal: 5,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 10,
    backgroundColor: 'rgba(255,255,255,0.75)',
  },
  count: { fontFamily: fonts.heavy, fontSize: 12, lineHeight: 16 },
});
