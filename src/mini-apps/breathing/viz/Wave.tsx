import {
  BlendMode,
  ClipOp,
  Group,
  Picture,
  Rect,
  type SkCanvas,
  Skia,
  type SkPaint,
  type SkPathBuilder,
  type SkPoint,
  VertexMode,
  vec,
} from '@shopify/react-native-skia';
import { useCallback, useMemo } from 'react';
import { type SharedValue, useDerivedValue } from 'react-native-reanimated';
import { lerp } from '@/kit/random';
import { usePicture } from '@/kit/scene';
import { type BreathPlan, KIND } from '../host/plan';
import { dot, Glow, Stars } from './art';
import { fillAt, type VizProps } from './common';
import { compile, EDGES, rgb } from './shaders';
import { gradient, ink, Painted, paintStill, SHARP, shape } from './still';

const STEP = 6;

/** The breath drawn as a sea: what has passed to the left of the buoy, what is to come to its right. */
export function WaveViz({ width, height, L, b }: VizProps) {
  const { R, cyRun, cyIntro, scaleIntro } = L;
  const { stage, plan, cycleU, fill, p } = b;
  const s = 0.2 * R;
  const moon = useMemo(() => paintMoon(0.16 * R), [R]);
  const scale = useDerivedValue(() => lerp(scaleIntro, 1, stage.value));
  const sea = useDerivedValue(() => ({
    plan: plan.value,
    now: cycleU.value,
    fill: fill.value,
    width,
    y: lerp(cyIntro, cyRun, stage.value),
    amp: 0.78 * R * scale.value,
  }));
  const tools = useMemo(() => {
    const light = { from: vec(0, cyRun - R), to: vec(0, height) };
    return {
      ...stripOf(Math.floor(width / STEP) + 2),
      path: Skia.PathBuilder.Make(),
      back: ink('rgba(0,0,0,0.55)', { shader: gradient(light, ['#5FB6D6', '#1E5F86', '#0C2F4E']) }),
      front: ink('#000000', { shader: gradient(light, ['#4FB3C9', '#1B6D93', '#0A2C49']) }),
      shine: ink('#000000', { shader: SHINE.makeShader([]) }),
      height,
    };
  }, [cyRun, R, width, height]);
  const draw = useCallback(
    (canvas: SkCanvas, now: Sea) => {
      'worklet';
      drawSea(canvas, now, tools);
    },
    [tools],
  );
  const water = usePicture(sea, draw);
  const afloat = useDerivedValue(() => {
    const cx = width / 2;
    const slope = (surface(sea.value, cx + 8) - surface(sea.value, cx - 8)) / 16;
    return [{ translateX: cx }, { translateY: surface(sea.value, cx) }, { rotate: 0.8 * Math.atan(slope) }, { scale: s * scale.value }];
  });
  return (
    <>
      <Stars width={width} height={height} count={50} color="#E3F1F7" bottom={0.5} seed={9} />
      <Group transform={[{ translateX: 0.78 * width }, { translateY: 0.12 * height }]}>
        <Painted still={moon} opacity={0.9} />
      </Group>
      <Picture picture={water} />
      <Rect x={width / 2 - 0.5} y={0} width={1} height={height} color="rgba(255,255,255,0.08)" />
      <Group transform={afloat}>
        <Buoy s={s} p={p} />
      </Group>
    </>
  );
}

/** What the shape of the sea follows from, at one moment: the middle of the screen is `now`, a share of the cycle. */
type Sea = { plan: BreathPlan; now: number; fill: number; width: number; y: number; amp: number };

/** How high the sea stands at `x`. `shift` is in cycles, `share` makes it flatter. */
function surface({ plan, now, fill, width, y, amp }: Sea, x: number, shift = 0, share = 1) {
  'worklet';
  const settling = plan.phases.length === 1 && plan.phases[0].kind === KIND.lead;
  const level = settling ? fill : fillAt(plan, now + (x - width / 2) / (0.9 * width) + shift);
  return y + amp * share * (1 - 2 * level);
}

/** How far the edge of the sea shines, up and down. */
const REACH = 20;

/** The light across that edge: a line 2 px wide, and the blur of one of 6 px. */
const SHINE = compile(`
${EDGES}

half4 main(float2 xy) {
  half glow = half(0.22 * band(xy.y, 3.0, 6.0));
  half line = 0.85 * inside(1.0 - abs(xy.y));
  return half4(${rgb('#E9FCFF')}, 1.0) * line + half4(${rgb('#BDF4FF')}, 1.0) * glow * (1.0 - line);
}`);

/** A strip along that edge with three points a column, above the edge, on it and below it: where each is in the light, and its triangles. */
function stripOf(columns: number) {
  const light: SkPoint[] = [];
  const triangles: number[] = [];
  for (let i = 0; i < 3 * columns; i += 3) {
    light.push(vec(0, -REACH), vec(0, 0), vec(0, REACH));
    if (i > 0) triangles.push(i - 3, i - 2, i, i - 2, i, i + 1, i - 2, i - 1, i + 1, i - 1, i + 1, i + 2);
  }
  return { columns, light, triangles };
}

type Tools = ReturnType<typeof stripOf> & { path: SkPathBuilder; back: SkPaint; front: SkPaint; shine: SkPaint; height: number };

function drawSea(canvas: SkCanvas, sea: Sea, { columns, light, triangles, path, back, front, shine, height }: Tools) {
  'worklet';
  const end = (columns - 1) * STEP;
  const trough = sea.y + sea.amp; // of the wave behind, nothing can be seen further down
  path.moveTo(0, trough);
  for (let x = 0; x <= end; x += STEP) path.lineTo(x, surface(sea, x, 0.08, 0.7) - 18);
  const behind = path.lineTo(end, trough).close().detach();
  canvas.drawPath(behind, back);
  behind.dispose();

  const strip: SkPoint[] = [];
  path.moveTo(0, height);
  for (let x = 0; x <= end; x += STEP) {
    const y = surface(sea, x);
    const slope = surface(sea, x + 1) - y;
    const reach = REACH * Math.sqrt(1 + slope * slope); // as thick on a steep slope as on a flat one
    path.lineTo(x, y);
    strip.push({ x, y: y - reach }, { x, y }, { x, y: y + reach });
  }
  const water = path.lineTo(end, height).close().detach();
  canvas.drawPath(water, front);
  water.dispose();
  const edge = Skia.MakeVertices(VertexMode.Triangles, strip, light, undefined, triangles);
  canvas.drawVertices(edge, BlendMode.SrcOver, shine);
  edge.dispose();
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
