import {
  ClipOp,
  Group,
  LinearGradient,
  Path,
  Rect,
  Shader,
  type SkCanvas,
  Skia,
  type SkPoint,
  Vertices,
  vec,
} from '@shopify/react-native-skia';
import { useMemo } from 'react';
import { type SharedValue, useDerivedValue } from 'react-native-reanimated';
import { lerp } from '@/kit/random';
import { type BreathPlan, KIND } from '../host/plan';
import { dot, Glow, Stars } from './art';
import { fillAt, type VizProps } from './common';
import { lift, usePen } from './drawn';
import { compile, rgb, SOFT } from './shaders';
import { ink, Painted, paintStill, SHARP, shape } from './still';

const STEP = 6;

/** How far the edge of the sea shines, up and down. */
const REACH = 20;

/** The light across that edge: a line 2 px wide, and the blur of one of 6 px. */
const SHINE = compile(`
${SOFT}

half4 main(float2 xy) {
  half glow = half(0.22 * band(xy.y, 3.0, 6.0));
  half line = half(0.85 * clamp(1.5 - abs(xy.y), 0.0, 1.0));
  return half4(${rgb('#E9FCFF')}, 1.0) * line + half4(${rgb('#BDF4FF')}, 1.0) * glow * (1.0 - line);
}`);

/** How the strip's points belong together, and where each of them is in the light: above the edge, on it or below it. */
function paintedStrip(columns: number) {
  const textures: SkPoint[] = [];
  const indices: number[] = [];
  for (let i = 0; i < 3 * columns; i++) {
    textures.push(vec(0, ((i % 3) - 1) * REACH));
    if (i % 3 < 2 && i + 4 < 3 * columns) indices.push(i, i + 1, i + 3, i + 1, i + 3, i + 4);
  }
  return { textures, indices };
}

/** The breath drawn as a sea: what has passed to the left of the buoy, what is to come to its right. */
export function WaveViz({ width, height, L, b }: VizProps) {
  const { R, cyRun, cyIntro, scaleIntro } = L;
  const { stage, plan, cycleU, fill, p } = b;
  const cx = width / 2;
  const s = 0.2 * R;
  const back = usePen();
  const front = usePen();

  const strip = useMemo(() => paintedStrip(Math.floor(width / STEP) + 2), [width]);
  const moon = useMemo(() => paintMoon(0.16 * R), [R]);
  const scale = useDerivedValue(() => lerp(scaleIntro, 1, stage.value));
  /** What the shape of the sea follows from, at this moment. */
  const sea = useDerivedValue(() => ({
    plan: plan.value,
    now: cycleU.value,
    fill: fill.value,
    cx,
    length: 0.9 * width,
    y: lerp(cyIntro, cyRun, stage.value),
    amp: 0.78 * R * scale.value,
  }));
  const backPath = useDerivedValue(() => {
    const { builder } = back;
    const trough = sea.value.y + sea.value.amp; // nothing of it can be seen further down
    builder.moveTo(0, trough);
    for (let x = 0; x <= width + STEP; x += STEP) builder.lineTo(x, surface(sea.value, x, 0.08, 0.7) - 18);
    builder.lineTo(width + STEP, trough).close();
    return lift(back);
  });
  /** The edge of the sea, a height for each column. */
  const edge = useDerivedValue(() => {
    const heights: number[] = [];
    for (let x = 0; x <= width + STEP; x += STEP) heights.push(surface(sea.value, x));
    return heights;
  });
  const frontPath = useDerivedValue(() => {
    const { builder } = front;
    builder.moveTo(0, height);
    edge.value.forEach((y, i) => {
      builder.lineTo(i * STEP, y);
    });
    builder.lineTo(width + STEP, height).close();
    return lift(front);
  });
  /** A strip along that edge: three points a column. */
  const crest = useDerivedValue(() => {
    const points: SkPoint[] = [];
    edge.value.forEach((y, i) => {
      const slope = ((edge.value[i + 1] ?? y) - (edge.value[i - 1] ?? y)) / (2 * STEP);
      const reach = REACH * Math.sqrt(1 + slope * slope); // as thick on a steep slope as on a flat one
      points.push({ x: i * STEP, y: y - reach }, { x: i * STEP, y }, { x: i * STEP, y: y + reach });
    });
    return points;
  });
  const afloat = useDerivedValue(() => {
    const slope = (surface(sea.value, cx + 8) - surface(sea.value, cx - 8)) / 16;
    return [{ translateX: cx }, { translateY: surface(sea.value, cx) }, { rotate: 0.8 * Math.atan(slope) }, { scale: s * scale.value }];
  });
  const top = vec(0, cyRun - R);
  const bottom = vec(0, height);
  return (
    <>
      <Stars width={width} height={height} count={50} color="#E3F1F7" bottom={0.5} seed={9} />
      <Group transform={[{ translateX: 0.78 * width }, { translateY: 0.12 * height }]}>
        <Painted still={moon} opacity={0.9} />
      </Group>
      <Path path={backPath} opacity={0.55}>
        <LinearGradient start={top} end={bottom} colors={['#5FB6D6', '#1E5F86', '#0C2F4E']} />
      </Path>
      <Path path={frontPath}>
        <LinearGradient start={top} end={bottom} colors={['#4FB3C9', '#1B6D93', '#0A2C49']} />
      </Path>
      <Vertices vertices={crest} {...strip}>
        <Shader source={SHINE} uniforms={{}} />
      </Vertices>
      <Rect x={cx - 0.5} y={0} width={1} height={height} color="rgba(255,255,255,0.08)" />
      <Group transform={afloat}>
        <Buoy s={s} p={p} />
      </Group>
    </>
  );
}

type Sea = { plan: BreathPlan; now: number; fill: number; cx: number; length: number; y: number; amp: number };

/** How high the sea stands at `x`. `shift` is in cycles, `share` makes it flatter. */
function surface({ plan, now, fill, cx, length, y, amp }: Sea, x: number, shift = 0, share = 1) {
  'worklet';
  const settling = plan.phases.length === 1 && plan.phases[0].kind === KIND.lead;
  const level = settling ? fill : fillAt(plan, now + (x - cx) / length + shift);
  return y + amp * share * (1 - 2 * level);
}

/** Afloat at the origin, in its own measure. Its lamp lights up as each phase begins. */
function Buoy({ s, p }: { s: number; p: SharedValue<number> }) {
  const lamp = useDerivedValue(() => 0.55 + 0.45 * Math.max(0, 1 - 3 * p.value));
  const body = useMemo(() => paintStill([-0.9, -2.35, 1.8, 2.6], paintBuoy, s * SHARP), [s]);
  return (
    <>
      <Glow c={vec(0, -2.05)} r={0.7} color="#FFE6A0" blur={0.6} opacity={lamp} />
      <Painted still={body} />
    </>
  );
}

function paintMoon(r: number) {
  const box = r + 12;
  return paintStill([-box, -box, 2 * box, 2 * box], dot('#FFF4D8', r, 4));
}

function paintBuoy(canvas: SkCanvas) {
  const rod = (x: number, y: number, width: number, height: number, r: number) => Skia.RRectXY(Skia.XYWHRect(x, y, width, height), r, r);
  const tower = shape('M -0.38 -1.6 L 0.38 -1.6 L 0.62 -0.15 L -0.62 -0.15 Z');
  canvas.drawRRect(rod(-0.06, -2.1, 0.12, 0.6, 0.06), ink('#3A4656'));
  canvas.drawCircle(0, -2.1, 0.17, ink('#FFF3C4'));
  canvas.drawPath(tower, ink('#F26D5B'));
  canvas.save();
  canvas.clipPath(tower, ClipOp.Intersect, true);
  canvas.drawRect(Skia.XYWHRect(-0.5, -1.25, 1, 0.28), ink('#FFF6EE'));
  canvas.drawRect(Skia.XYWHRect(-0.42, -0.68, 0.84, 0.28), ink('#FFF6EE'));
  canvas.restore();
  canvas.drawRRect(rod(-0.85, -0.32, 1.7, 0.5, 0.25), ink('#2E3B4C'));
}
