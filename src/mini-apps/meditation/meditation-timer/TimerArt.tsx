import { Canvas, Circle, Group, Path } from '@shopify/react-native-skia';
import { memo, useEffect, useMemo } from 'react';
import { StyleSheet } from 'react-native';
import Animated, {
  ReduceMotion,
  type SharedValue,
  useAnimatedStyle,
  useDerivedValue,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { clamp, DUR, EASE_IN_OUT, EASE_OUT } from '@/kit';
import { Orb } from '../guided/Orb';
import { onRing, openRing } from '../guided/ring';
import { useBreathing } from '../guided/swing';

const LOOK = {
  dark: {
    colors: ['#FFF1D8', '#E3A867', '#8A4F24'],
    glow: 'rgba(236,170,100,0.34)',
    track: 'rgba(255,255,255,0.1)',
    mark: 'rgba(255,255,255,0.45)',
  },
  light: {
    colors: ['#FFFDF6', '#F6D3A2', '#D99A5C'],
    glow: 'rgba(232,160,90,0.3)',
    track: 'rgba(28,31,51,0.08)',
    mark: 'rgba(28,31,51,0.3)',
  },
} as const;

/** The colour of everything that the timer fills or chooses. */
export const accentOf = (dark: boolean) => (dark ? '#EDC48E' : '#8C5526');

/** Of words on the orb, which is bright by day and by night. */
export const ON_ORB = '#33200F';

/** The ring's radius, as a multiple of the orb's. */
export const RING = 1.75;

/** How far the halo reaches, as a multiple of the orb's radius. */
const REACH = 2.15;

type TimerArtProps = {
  width: number;
  /** Where the middle of the orb shall be. */
  cy: number;
  R: number;
  /** With its ring, and at full size. */
  live: boolean;
  paused: boolean;
  /** Of the whole plan, and which share of that is warm-up. */
  progress: SharedValue<number>;
  warmFrac: number;
  /** Where the bells ring, as shares of the sit. */
  marks: readonly number[];
  dark: boolean;
};

/** An orb that breathes, in a ring that fills as the sit goes on. */
export const TimerArt = memo(function TimerArt({ width, cy, R, live, paused, progress, warmFrac, marks, dark }: TimerArtProps) {
  const look = LOOK[dark ? 'dark' : 'light'];
  const accent = accentOf(dark);
  const breath = useBreathing(paused);
  const middle = useSharedValue(cy);
  const scale = useSharedValue(1);
  const ringed = useSharedValue(0);
  useEffect(() => {
    const move = { duration: 560, easing: EASE_IN_OUT, reduceMotion: ReduceMotion.Never };
    middle.value = withTiming(cy, move);
    scale.value = withTiming(live ? 1 : 0.5, move);
    ringed.value = withTiming(live ? 1 : 0, { duration: DUR.sheet, easing: EASE_OUT, reduceMotion: ReduceMotion.Never });
  }, [middle, scale, ringed, cy, live]);

  // The canvas itself moves: one as large as the screen would have four times as many points to draw at every frame.
  const size = 2 * REACH * R;
  const place = useAnimatedStyle(() => ({ transform: [{ translateY: middle.value - size / 2 }, { scale: scale.value }] }));
  const sat = useDerivedValue(() => clamp((progress.value - warmFrac) / Math.max(0.0001, 1 - warmFrac), 0, 1));
  const radius = RING * R;
  const head = useDerivedValue(() => onRing(radius, sat.value));
  const ring = useMemo(() => openRing(radius), [radius]);
  return (
    <Animated.View aria-hidden style={[styles.art, { left: (width - size) / 2 }, place]}>
      <Canvas style={{ width: size, height: size }}>
        <Group transform={[{ translateX: size / 2 }, { translateY: size / 2 }]}>
          <Orb cx={0} cy={0} R={R} colors={look.colors} glow={look.glow} breath={breath} />
          <Group opacity={ringed}>
            <Path path={ring} style="stroke" strokeWidth={3} color={look.track} />
            <Path path={ring} style="stroke" strokeWidth={3} strokeCap="round" color={accent} end={sat} />
            {marks.map((mark) => (
              <Circle key={mark} c={onRing(radius, mark)} r={2.6} color={look.mark} />
            ))}
            <Circle c={head} r={5} color={accent} />
          </Group>
        </Group>
      </Canvas>
    </Animated.View>
  );
});

const styles = StyleSheet.create({ art: { position: 'absolute', top: 0, pointerEvents: 'none' } });
