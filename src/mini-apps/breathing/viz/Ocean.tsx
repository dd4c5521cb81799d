import { BlurMask, Circle, Group, LinearGradient, Path, Rect, type SkPathBuilder, vec } from '@shopify/react-native-skia';
import { useDerivedValue } from 'react-native-reanimated';
import { lerp } from '@/kit/random';
import { KIND } from '../host/plan';
import { Glow, lift, SoftLine, Stars, usePen } from './art';
import { fract, useKindAmount, type VizProps } from './common';

const STEP = 8;
const BUBBLE_GAP = 9;

/** A tide that rises with the breath in the evening sun, and rolls back in foam. */
export function OceanViz({ width, height, L: { R, cyIntro, scaleIntro }, b: { fill, kind, time, stage } }: VizProps) {
  const out = useKindAmount(kind, [KIND.out], 900);
  const level = useDerivedValue(() => {
    const room = R * scaleIntro;
    const high = lerp(cyIntro - 0.85 * room, 0.2 * height, stage.value);
    const low = lerp(cyIntro + 0.95 * room, 0.8 * height, stage.value);
    return lerp(low, high, fill.value);
  });
  const farPen = usePen();
  const middlePen = usePen();
  const frontPen = usePen();
  const crestPen = usePen();
  const bubblePen = usePen();
  const far = useDerivedValue(() => {
    water(farPen.builder, farSwell, width, height, time.value, level.value);
    return lift(farPen);
  });
  const middle = useDerivedValue(() => {
    water(middlePen.builder, middleSwell, width, height, time.value, level.value);
    return lift(middlePen);
  });
  const front = useDerivedValue(() => {
    water(frontPen.builder, crest, width, height, time.value, level.value);
    return lift(frontPen);
  });
  const edge = useDerivedValue(() => {
    const { builder } = crestPen;
    builder.moveTo(0, crest(0, time.value, level.value));
    for (let x = STEP; x <= width + STEP; x += STEP) builder.lineTo(x, crest(x, time.value, level.value));
    return lift(crestPen);
  });
  const bubbles = useDerivedValue(() => {
    const size = out.value;
    const t = time.value;
    for (let i = 0; size >= 0.02 && i * BUBBLE_GAP < width; i++) {
      const j = fract(Math.sin(91.7 * i) * 437.5);
      const x = BUBBLE_GAP * i + 6 * j;
      bubblePen.builder.addCircle(x, crest(x, t, level.value) + 3 + 14 * j + 2 * Math.sin(2 * t + i), (1 + 3.2 * j) * size);
    }
    return lift(bubblePen);
  });
  const foam = useDerivedValue(() => 0.25 + 0.7 * out.value);
  const sun = vec(0.5 * width, 0.11 * height);
  const foot = vec(0, height);
  return (
    <>
      <Stars width={width} height={height} count={34} color="#FFF3E2" bottom={0.4} seed={51} />
      <Glow c={sun} r={0.5 * R} color="#FFD7A8" opacity={0.5} blur={0.35 * R} />
      <Circle c={sun} r={0.2 * R} color="#FFF1DA" />
      <Path path={far} opacity={0.55}>
        <LinearGradient start={vec(0, 0.2 * height)} end={foot} colors={['#9AD6E6', '#4E9CC0']} />
      </Path>
      <Path path={middle} opacity={0.8}>
        <LinearGradient start={vec(0, 0.2 * height)} end={foot} colors={['#5AAED0', '#21628E']} />
      </Path>
      <Path path={front}>
        <LinearGradient start={vec(0, 0.25 * height)} end={foot} colors={['#3C93BD', '#1A5A86', '#0B2E4D']} />
      </Path>
      <Group clip={front} opacity={0.35}>
        <Rect x={0.5 * width - 34} y={level} width={68} height={height}>
          <LinearGradient start={vec(0, 0.2 * height)} end={foot} colors={['#FFE3B8', 'rgba(255,227,184,0)']} />
          <BlurMask blur={14} style="normal" />
        </Rect>
      </Group>
      <Group opacity={foam}>
        <SoftLine path={edge} width={7} blur={4} color="#F4FDFF" />
      </Group>
      <Path path={edge} style="stroke" strokeWidth={1.6} color="#FFFFFF" opacity={0.8} />
      <Path path={bubbles} color="#F6FEFF" opacity={0.9}>
        <BlurMask blur={1} style="solid" />
      </Path>
    </>
  );
}

function farSwell(x: number, t: number, level: number) {
  'worklet';
  return level - 30 + 10 * Math.sin(0.012 * x + 0.6 * t) + 5 * Math.sin(0.031 * x - 0.9 * t);
}

function middleSwell(x: number, t: number, level: number) {
  'worklet';
  return level - 12 + 12 * Math.sin(0.01 * x - 0.5 * t + 1) + 4 * Math.sin(0.04 * x + 1.1 * t);
}

/** The edge of the water in front, where the foam is. */
function crest(x: number, t: number, level: number) {
  'worklet';
  return level + 8 * Math.sin(0.014 * x + 0.8 * t + 2) + 3.5 * Math.sin(0.05 * x - 1.3 * t);
}

/** All that lies under a wave. */
function water(path: SkPathBuilder, wave: typeof crest, width: number, height: number, t: number, level: number) {
  'worklet';
  path.moveTo(0, height);
  for (let x = 0; x <= width + STEP; x += STEP) path.lineTo(x, wave(x, t, level));
  path.lineTo(width, height).close();
}
