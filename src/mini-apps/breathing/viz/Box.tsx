import { Fraunces_600SemiBold } from '@expo-google-fonts/fraunces/600SemiBold';
import { Manrope_700Bold } from '@expo-google-fonts/manrope/700Bold';
import { Circle, Group, RadialGradient, Rect, RoundedRect, Shader, Skia, Text, useFont, vec } from '@shopify/react-native-skia';
import { useMemo } from 'react';
import { useDerivedValue } from 'react-native-reanimated';
import { fill, line } from '@/kit/canvas/brush';
import { Glow } from '@/kit/canvas/glow';
import { compile, EDGES, rgb } from '@/kit/canvas/shader';
import { Painted, paintStill } from '@/kit/canvas/still';
import { textWidth } from '@/kit/canvas/textWidth';
import { type BreathKind, type BreathStep, KIND } from '../breath/plan';
import type { VizProps } from './props';
import { Word } from './Word';

/** The phase of each side, from the left one clockwise. The codes of these kinds are the sides' numbers. */
const SIDE_KIND = ['in', 'hold', 'out', 'rest'] as const satisfies BreathKind[];
const MINT = '#9ADFCB';

/** The point at a share `u` of a side: a straight run, then the corner that turns into the next side. */
export function boxPoint(side: number, u: number, h: number, r: number) {
  'worklet';
  const line = 2 * (h - r);
  const d = u * (line + (Math.PI * r) / 2);
  const turn = Math.PI + Math.max(0, d - line) / r;
  let x = d > line ? r - h + r * Math.cos(turn) : -h;
  let y = d > line ? r - h + r * Math.sin(turn) : h - r - d;
  // Each side is the one before it, a quarter further round.
  for (let i = 0; i < side; i++) [x, y] = [-y, x];
  return { x, y };
}

/** The side that belongs to a phase; none while the breather settles. */
function sideOf(kind: number) {
  'worklet';
  return kind === KIND.lead ? -1 : kind;
}

/** A dot that travels round a square, one side for each phase, and a light inside that breathes. */
export function BoxViz({ layout: { radius }, hero, shown, values: { kind, p, fill }, pattern, count, active }: VizProps) {
  const h = 0.9 * radius;
  const r = 0.26 * radius;
  const font = useFont(Manrope_700Bold, 12);
  const frame = useMemo(() => paintFrame(pattern, h, r), [pattern, h, r]);
  const dot = useDerivedValue(() => boxPoint(Math.max(0, sideOf(kind.value)), sideOf(kind.value) < 0 ? 0 : p.value, h, r));
  const way = useDerivedValue(() => ({ h, r, side: sideOf(kind.value), p: p.value }));
  const breath = useDerivedValue(() => [{ scale: 0.38 + 0.5 * fill.value }]);
  const light = useDerivedValue(() => 0.35 + 0.5 * fill.value);
  const room = h + 40;
  return (
    <Group transform={hero}>
      <Group transform={breath} opacity={light}>
        <RoundedRect x={-h} y={-h} width={2 * h} height={2 * h} r={1.1 * r}>
          <RadialGradient
            c={vec(0, -0.3 * h)}
            r={1.5 * h}
            colors={['rgba(214,250,238,0.6)', 'rgba(110,200,180,0.22)', 'rgba(20,80,90,0)']}
          />
        </RoundedRect>
      </Group>
      <Painted still={frame} />
      {font &&
        LABELS.map(({ text, turn, gap, hangs }) => (
          <Word
            key={turn + gap}
            font={font}
            text={text}
            turn={turn}
            y={hangs ? h + gap : -h - gap}
            hangs={hangs}
            shown={shown}
            color="rgba(220,255,248,0.55)"
          />
        ))}
      <Rect x={-room} y={-room} width={2 * room} height={2 * room}>
        <Shader source={SIDES} uniforms={way} />
      </Rect>
      <Glow c={dot} r={12} color={MINT} opacity={0.4} blur={12} />
      <Circle c={dot} r={7} color="#FFFFFF" />
      {active && <Count count={count} radius={radius} />}
    </Group>
  );
}

/** The sides, lit as far as the dot has come: those behind it, and brighter the one that it is on. */
const SIDES = compile(`
uniform float h;
uniform float r;
uniform float side;
uniform float p;
${EDGES}

// How far a place is from the lit part of a way that leads round.
float beyond(float way, float lit, float around) {
  return way <= lit ? 0.0 : min(way - lit, around - way);
}

half4 light(float away, float strength) {
  half4 glow = half4(${rgb(MINT)}, 1.0) * half(0.35 * strength * band(away, 7.0, 10.0));
  half core = half(strength) * inside(2.0 - away);
  return half4(${rgb('#E9FFFA')}, 1.0) * core + glow * (1.0 - core);
}

half4 main(float2 xy) {
  if (side < 0.0) return half4(0.0);
  float c = h - r;
  bool corner = min(abs(xy.x), abs(xy.y)) > c;
  float at = 0.0; // the side that this place is next to; it is turned until that is the left one, with the corner above it
  float2 q = xy;
  for (int i = 0; i < 3; i++) {
    bool found = corner ? q.x < 0.0 && q.y < 0.0 : -q.x >= abs(q.y);
    if (!found) {
      q = float2(q.y, -q.x);
      at += 1.0;
    }
  }
  float2 v = -q - c;
  float len = 2.0 * c + 1.5708 * r;
  float way = at * len + (corner ? 2.0 * c + r * atan(v.y, v.x) : c - q.y);
  float off = corner ? length(v) - r : -q.x - h;

  float around = 4.0 * len;
  float from = side * len;
  half4 now = light(length(float2(off, beyond(mod(way - from + around, around), p * len, around))), p > 0.0 ? 1.0 : 0.0);
  half4 before = light(length(float2(off, beyond(way, from, around))), side > 0.0 ? 0.42 : 0.0);
  return now + before * (1.0 - now.a);
}`);

/** The words stand around the square like on a picture frame, so many points away from it. */
const LABELS = [
  { text: 'IN', turn: -90, gap: 16 },
  { text: 'HOLD', turn: 0, gap: 12 },
  { text: 'OUT', turn: 90, gap: 16 },
  { text: 'HOLD', turn: 0, gap: 15, hangs: true },
];

/** What stands still around the light: the way of the dot, and a mark for each second. */
function paintFrame(pattern: readonly BreathStep[], h: number, r: number) {
  const box = h + 40;
  return paintStill([-box, -box, 2 * box, 2 * box], (canvas) => {
    canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-h, -h, 2 * h, 2 * h), r, r), line('rgba(255,255,255,0.12)', 4));
    SIDE_KIND.forEach((kind, side) => {
      const secs = Math.round(pattern.find((step) => step.kind === kind)?.secs ?? 0);
      for (let i = 1; i < secs; i++) {
        const { x, y } = boxPoint(side, i / secs, h, r);
        canvas.drawCircle(x, y, 2.2, fill('rgba(220,255,248,0.4)'));
      }
    });
  });
}

function Count({ count, radius }: { count: number; radius: number }) {
  const font = useFont(Fraunces_600SemiBold, Math.round(0.6 * radius));
  const text = String(count);
  return font && <Text font={font} text={text} x={-textWidth(font, text) / 2} y={0.21 * radius} color="#F2FFFC" />;
}
