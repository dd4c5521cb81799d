import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { DUR, EASE_OUT, T, useArea } from '@/kit';
import { useLargeText } from '@/kit/controls/T';
import { useFontScale } from '@/platform/fontScale';
import { Paper } from './paper';
import type { ParkedWorry, ReviewDecision } from './record';

const EXIT_MS = { solve: 480, letgo: 900, keep: 480 };

/** How a card leaves: solved it lifts off, let go it floats away, and what still matters is put aside. */
function leaving(decision: ReviewDecision, k: number, width: number) {
  'worklet';
  if (decision === 'solve') return { opacity: 1 - k, x: 0, y: -70 * k, scale: 1 - 0.2 * k, turn: 0 };
  if (decision === 'letgo') return { opacity: 1 - k, x: 18 * Math.sin(5 * k), y: -260 * k, scale: 1 - 0.35 * k, turn: -14 * k };
  return { opacity: 1 - 0.9 * k, x: k * width, y: 20 * k, scale: 1 - 0.2 * k, turn: 12 * k };
}

/** A long worry is written smaller, so that the answers below it stay in view. */
const LONG = 90;
const LARGE = { lineHeight: 32 };
const SMALL = { fontSize: 17, lineHeight: 25 };

type WorryCardProps = {
  worry: ParkedWorry;
  /** Whether it follows another one: the first lies there already. */
  follows: boolean;
  decision?: ReviewDecision;
  onLeft: () => void;
};

/** One worry to look at. Once it is decided on, it leaves. */
export function WorryCard({ worry: { text, kept }, follows, decision, onLeft }: WorryCardProps) {
  const writing = text.length > LONG ? SMALL : LARGE;
  const minHeight = useLargeText() ? 140 : 170; // large letters need the room below it
  const { width } = useArea();
  const enter = useSharedValue(follows ? 0 : 1);
  const out = useSharedValue(0);
  useEffect(() => {
    enter.value = withTiming(1, { duration: DUR.enter, easing: EASE_OUT });
  }, [enter]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a card leaves once
  useEffect(() => {
    if (!decision) return;
    out.value = withTiming(1, { duration: EXIT_MS[decision] }, (finished) => {
      if (finished) scheduleOnRN(onLeft);
    });
  }, [decision]);
  const moving = useAnimatedStyle(() => {
    const e = enter.value;
    const { opacity, x, y, scale, turn } = decision
      ? leaving(decision, out.value, width)
      : { opacity: e, x: 0, y: 8 * (1 - e), scale: 0.97 + 0.03 * e, turn: 0 };
    return { opacity, transform: [{ translateX: x }, { translateY: y }, { scale }, { rotate: `${turn}deg` }] };
  });
  return (
    <Animated.View style={moving}>
      <Paper colors={['#FFF9EB', '#FBF0DA']} style={[styles.card, { minHeight }]}>
        <Rules pitch={writing.lineHeight} />
        <T variant="label" color="#7F6141">
          {kept > 0 ? `Carried over ×${kept}` : 'Parked worry'}
        </T>
        <T variant="quote" style={writing}>
          {text}
        </T>
        <View style={styles.tape} />
      </Paper>
    </Animated.View>
  );
}

const HEAD = 14;
const LABEL = 18;
const LINES = Array.from({ length: 12 }, (_, i) => i + 1);

/** The worry stands on them. */
function Rules({ pitch }: { pitch: number }) {
  const scale = useFontScale();
  return (
    <View style={styles.rules}>
      {LINES.map((line) => (
        <View key={line} style={[styles.rule, { top: HEAD + (LABEL + line * pitch) * scale }]} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { paddingHorizontal: 20, paddingTop: HEAD, paddingBottom: 20 },
  rules: { ...StyleSheet.absoluteFill, zIndex: -1, overflow: 'hidden', pointerEvents: 'none' },
  rule: { position: 'absolute', left: 0, right: 0, height: 1, backgroundColor: 'rgba(160,120,80,0.16)' },
  tape: {
    position: 'absolute',
    top: -8,
    left: '38%',
    width: '24%',
    height: 20,
    backgroundColor: 'rgba(236,222,190,0.8)',
    boxShadow: '0 1px 2px rgba(90,60,20,0.25)',
    transform: [{ rotate: '-3deg' }],
  },
});
