/*
 * Draws the flower on a Skia canvas from pictures loaded for dark or light. The outer View has its
 * full size before the art arrives, so the layout around it does not jump. Opened then sets one
 * petal per sense around the heart, and each Petal animates its own growth towards its fill.
 */
import { Canvas, Circle, Group, RadialGradient, vec } from '@shopify/react-native-skia';
import { useEffect } from 'react';
import { View } from 'react-native';
import Animated, { ReduceMotion, useDerivedValue, useSharedValue, withDelay, withTiming } from 'react-native-reanimated';
import { DUR, EASE_OUT, fadeIn } from '@/kit';
import { Painted, type Still } from '@/kit/canvas/still';
import { useLoaded } from '../lights/useLoaded';
import { type FlowerArt, freeFlower, loadDark, loadLight } from './flowerArt';
import { SENSES } from './senses';

/**
 * The last stop is fully transparent, so the halo ends without a rim at the edge of its circle.
 */
const HALO = {
  dark: ['rgba(255,227,163,0.45)', 'rgba(255,227,163,0.16)', 'rgba(255,227,163,0)'],
  light: ['rgba(255,200,120,0.4)', 'rgba(255,213,141,0.15)', 'rgba(255,227,163,0)'],
};

type FlowerProps = {
  size: number;
  /** How full each petal is, from 0 to 1. */
  fills: readonly number[];
  dark: boolean;
  /** In a soft halo. */
  glow?: boolean;
};

/** Five petals, one for each sense. */
export function Flower(flower: FlowerProps) {
  const { size, dark } = flower;
  const art = useLoaded(dark ? loadDark : loadLight, freeFlower);
  return (
    <View aria-hidden style={{ width: size, height: size, pointerEvents: 'none' }}>
      {art && <Opened art={art} {...flower} />}
    </View>
  );
}

function Opened({ art, size, fills, dark, glow }: FlowerProps & { art: FlowerArt }) {
  // Moves the origin to the centre of the canvas, so that the petals turn around the heart.
  const middle = size / 2;
  return (
    <Animated.View entering={fadeIn(DUR.enter)}>
      <Canvas style={{ width: size, height: size }}>
        <Group transform={[{ translateX: middle }, { translateY: middle }]}>
          {glow && (
            <Circle r={middle}>
              <RadialGradient c={vec(0, 0)} r={middle} colors={HALO[dark ? 'dark' : 'light']} />
            </Circle>
          )}
          {SENSES.map(({ verb }, k) => (
            <Petal key={verb} k={k} size={size} fill={fills[k] ?? 0} petal={art.petals[k]} empty={art.empty} />
          ))}
          <Group transform={[{ scale: 0.1 * size }]}>
            <Painted still={art.heart} />
          </Group>
        </Group>
      </Canvas>
    </Animated.View>
  );
}

/**
 * k gives both the angle and the delay: with five senses, petal 1 is turned by 72 degrees and
 * starts 50 ms after petal 0.
 */
type PetalProps = { k: number; size: number; fill: number; petal: Still; empty: Still };

/** It grows out of the heart, and leaves the outline of what it can be. */
function Petal({ k, size, fill, petal, empty }: PetalProps) {
  // Starts at 0 and not at fill, so the petal also grows when it first appears; later changes go
  // on from the value it has reached.
  const full = useSharedValue(0);
  useEffect(() => {
    const grow = withTiming(fill, { duration: DUR.sheet, easing: EASE_OUT, reduceMotion: ReduceMotion.Never });
    // The delay has a reduced-motion setting of its own, so both it and the timing are told to run
    // regardless.
    full.value = withDelay(50 * k, grow, ReduceMotion.Never);
  }, [full, fill, k]);
  // Size runs from half to whole: a fill of 0.5 gives a scale of 0.75.
  const grown = useDerivedValue(() => [{ scale: 0.5 + 0.5 * Math.min(1, full.value) }]);
  // At 0 only the outline shows. Opacity runs ahead of size: a fill of 0.5 gives 0.7, and from
  // about 0.71 on the petal is solid.
  const shown = useDerivedValue(() => Math.min(1, 1.4 * full.value));
  return (
    <Group transform={[{ rotate: (2 * Math.PI * k) / SENSES.length }, { scale: 0.47 * size }]}>
      <Painted still={empty} />
      <Group transform={grown}>
        <Painted still={petal} opacity={shown} />
      </Group>
    </Group>
  );
}
