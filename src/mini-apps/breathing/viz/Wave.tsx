import {
  BlendMode,
  ClipOp,
  Group,
  Picture,
  Rect,
  type SkCanvas,
  Skia,
  type SkPaint,
  type SkPoint,
  type SkShader,
  VertexMode,
  vec,
} from '@shopify/react-native-skia';
import { useCallback, useMemo } from 'react';
import { type SharedValue, useDerivedValue } from 'react-native-reanimated';
import { fill, shape } from '@/kit/canvas/brush';
import { dot } from '@/kit/canvas/dots';
import { Glow } from '@/kit/canvas/glow';
import { usePicture } from '@/kit/canvas/scene';
import { compile, EDGES, rgb } from '@/kit/canvas/shader';
import { Stars } from '@/kit/canvas/stars';
import { Painted, paintStill, SHARP } from '@/kit/canvas/still';
import { lerp } from '@/kit/numbers/random';
import { fillAt } from '../breath/level';
import { type BreathPlan, KIND } from '../breath/plan';
import type { VizProps } from './props';

const STEP = 6;

/** The breath drawn as a sea: what has passed to the left of the buoy, what is to come to its right. */
export function WaveViz({ width, height, layout, shown: scale, values }: VizProps) {
  const { radius, runY, intro } = layout;
  const { stage, plan, cycleU, fill, p } = values;
  const s = 0.2 * radius;
  const moon = useMemo(() => paintMoon(0.16 * radius), [radius]);
  const sea = useDerivedValue(() => ({
    plan: plan.value,
    now: cycleU.value,
    fill: fill.value,
    width,
    y: lerp(intro.value.y, runY, stage.value),
    amp: 0.78 * radius * scale.value,
  }));
  const tools = useMemo(() => {
    const columns = Math.floor(width / STEP) + 2;
    const light = [runY - radius, height];
    return {
      columns,
      behind: { triangles: netOf(columns, 2), paint: shaded(BEHIND.makeShader(light), 0.55) },
      water: { triangles: netOf(columns, 4), paint: shaded(WATER.makeShader(light)) },
      height,
    };
  }, [runY, radius, width, height]);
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

function shaded(shader: SkShader, opacity = 1) {
  const paint = fill('#000000', opacity);
  paint.setShader(shader);
  return paint;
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

/** Water between two heights of the screen. `at` is a place below the edge of the sea: how far below it, and how far down the screen. */
const body = (top: string, middle: string, foot: string) => `
uniform float2 light;
${EDGES}

half4 water(float2 at) {
  half down = half(2.0 * clamp((at.y - light.x) / (light.y - light.x), 0.0, 1.0));
  half3 colour = down < 1.0 ? mix(${rgb(top)}, ${rgb(middle)}, down) : mix(${rgb(middle)}, ${rgb(foot)}, down - 1.0);
  return half4(colour, 1.0) * inside(at.x);
}`;

const BEHIND = compile(`${body('#5FB6D6', '#1E5F86', '#0C2F4E')}

half4 main(float2 at) {
  return water(at);
}`);

/** Along its edge lie a line 2 px wide and the blur of one of 6 px. */
const WATER = compile(`${body('#4FB3C9', '#1B6D93', '#0A2C49')}

half4 main(float2 at) {
  half glow = half(0.22 * band(at.x, 3.0, 6.0));
  half line = 0.85 * inside(1.0 - abs(at.x));
  half4 lit = mix(water(at), half4(${rgb('#BDF4FF')}, 1.0), glow);
  return mix(lit, half4(${rgb('#E9FCFF')}, 1.0), line);
}`);

/** The triangles of a net that hangs from the edge of the sea, with so many points in each column. */
function netOf(columns: number, points: number) {
  const triangles: number[] = [];
  for (let i = 0; i < (columns - 1) * points; i++) {
    if ((i + 1) % points) triangles.push(i, i + 1, i + points, i + points, i + 1, i + points + 1);
  }
  return triangles;
}

type Net = { triangles: number[]; paint: SkPaint };

/** Nets, because a path so large would be worked out pixel by pixel at every frame. */
function drawNet(canvas: SkCanvas, places: SkPoint[], at: SkPoint[], { triangles, paint }: Net) {
  'worklet';
  const net = Skia.MakeVertices(VertexMode.Triangles, places, at, undefined, triangles);
  canvas.drawVertices(net, BlendMode.SrcOver, paint);
  net.dispose();
}

function drawSea(
  canvas: SkCanvas,
  sea: Sea,
  { columns, behind, water, height }: { columns: number; behind: Net; water: Net; height: number },
) {
  'worklet';
  const trough = sea.y + sea.amp; // of the wave behind, nothing can be seen further down
  const far: SkPoint[] = [];
  const farAt: SkPoint[] = [];
  const near: SkPoint[] = [];
  const nearAt: SkPoint[] = [];
  for (let i = 0; i < columns; i++) {
    const x = i * STEP;
    const crest = surface(sea, x, 0.08, 0.7) - 18;
    far.push({ x, y: crest - 1 }, { x, y: trough });
    farAt.push({ x: -1, y: crest - 1 }, { x: trough - crest, y: trough });

    const y = surface(sea, x);
    const slope = surface(sea, x + 1) - y;
    const reach = REACH * Math.sqrt(1 + slope * slope); // as thick on a steep slope as on a flat one
    near.push({ x, y: y - reach }, { x, y }, { x, y: y + reach }, { x, y: height });
    nearAt.push({ x: -REACH, y: y - reach }, { x: 0, y }, { x: REACH, y: y + reach }, { x: height, y: height });
  }
  drawNet(canvas, far, farAt, behind);
  drawNet(canvas, near, nearAt, water);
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
  canvas.drawRRect(rod(-0.06, -2.1, 0.12, 0.6, 0.06), fill('#3A4656'));
  canvas.drawCircle(0, -2.1, 0.17, fill('#FFF3C4'));
  canvas.drawPath(tower, fill('#F26D5B'));
  canvas.save();
  canvas.clipPath(tower, ClipOp.Intersect, true);
  canvas.drawRect(Skia.XYWHRect(-0.5, -1.25, 1, 0.28), fill('#FFF6EE'));
  canvas.drawRect(Skia.XYWHRect(-0.42, -0.68, 0.84, 0.28), fill('#FFF6EE'));
  canvas.restore();
  canvas.drawRRect(rod(-0.85, -0.32, 1.7, 0.5, 0.25), fill('#2E3B4C'));
}
