import { Fraunces_600SemiBold } from '@expo-google-fonts/fraunces/600SemiBold';
import { Manrope_700Bold } from '@expo-google-fonts/manrope/700Bold';
import {
  BlurMask,
  Circle,
  Group,
  Path,
  RadialGradient,
  RoundedRect,
  Skia,
  type SkPath,
  Text,
  useFont,
  vec,
} from '@shopify/react-native-skia';
import { useMemo } from 'react';
import { type SharedValue, useDerivedValue } from 'react-native-reanimated';
import { textWidth } from '@/kit/textWidth';
import { type BreathKind, type BreathStep, KIND } from '../host/plan';
import { Glow } from './art';
import { TAU, type VizProps } from './common';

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
export function BoxViz({ L: { R }, hero, b: { kind, p, fill }, pattern, count, active }: VizProps) {
  const h = 0.9 * R;
  const r = 0.26 * R;
  const sides = useMemo(() => SIDE_KIND.map((_, side) => sidePath(side, h, r)), [h, r]);
  const ticks = useMemo(() => tickPath(pattern, h, r), [pattern, h, r]);
  const dot = useDerivedValue(() => {
    const side = sideOf(kind.value);
    return side < 0 ? boxPoint(0, 0, h, r) : boxPoint(side, p.value, h, r);
  });
  const breath = useDerivedValue(() => [{ scale: 0.38 + 0.5 * fill.value }]);
  const light = useDerivedValue(() => 0.35 + 0.5 * fill.value);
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
      <RoundedRect x={-h} y={-h} width={2 * h} height={2 * h} r={r} style="stroke" strokeWidth={4} color="rgba(255,255,255,0.12)" />
      <Path path={ticks} color="rgba(220,255,248,0.4)" />
      {sides.map((path, s) => (
        <Side key={SIDE_KIND[s]} path={path} s={s} kind={kind} p={p} />
      ))}
      <Glow c={dot} r={12} color={MINT} opacity={0.4} blur={12} />
      <Circle c={dot} r={7} color="#FFFFFF" />
      <Labels h={h} />
      {active && <Count count={count} R={R} />}
    </Group>
  );
}

type SideProps = { path: SkPath; s: number; kind: SharedValue<number>; p: SharedValue<number> };

/** One side, lit as far as the dot has come. */
function Side({ path, s, kind, p }: SideProps) {
  const end = useDerivedValue(() => {
    const side = sideOf(kind.value);
    if (side === s) return p.value;
    return s < side ? 1 : 0;
  });
  const opacity = useDerivedValue(() => {
    if (end.value === 0) return 0; // a line of no length would still show its round ends
    return sideOf(kind.value) === s ? 1 : 0.42;
  });
  return (
    <Group opacity={opacity} style="stroke" strokeCap="round">
      <Path path={path} end={end} strokeWidth={14} color={MINT} opacity={0.35}>
        <BlurMask blur={10} style="normal" />
      </Path>
      <Path path={path} end={end} strokeWidth={4} color="#E9FFFA" />
    </Group>
  );
}

/** The words stand around the square like on a picture frame: their feet towards it. `gap` is from the edge to the baseline. */
const LABELS = [
  { text: 'IN', turn: -0.25, gap: 16 },
  { text: 'HOLD', turn: 0, gap: 12 },
  { text: 'OUT', turn: 0.25, gap: 16 },
  { text: 'HOLD', turn: 0, gap: -24 },
];

function Labels({ h }: { h: number }) {
  const font = useFont(Manrope_700Bold, 12);
  if (!font) return null;
  return LABELS.map(({ text, turn, gap }, side) => (
    <Group key={SIDE_KIND[side]} transform={[{ rotate: turn * TAU }]}>
      <Text font={font} text={text} x={-textWidth(font, text) / 2} y={gap > 0 ? -h - gap : h - gap} color="rgba(220,255,248,0.55)" />
    </Group>
  ));
}

function Count({ count, R }: { count: number; R: number }) {
  const font = useFont(Fraunces_600SemiBold, Math.round(0.6 * R));
  const text = String(count);
  return font && <Text font={font} text={text} x={-textWidth(font, text) / 2} y={0.21 * R} color="#F2FFFC" />;
}

/** The line along which `boxPoint` moves. */
function sidePath(side: number, h: number, r: number) {
  const from = boxPoint(side, 0, h, r);
  const corner = boxPoint(side, (2 * (h - r)) / (2 * (h - r) + (Math.PI * r) / 2), h, r);
  const to = boxPoint(side, 1, h, r);
  return Skia.PathBuilder.Make().moveTo(from.x, from.y).lineTo(corner.x, corner.y).arcToRotated(r, r, 0, true, false, to.x, to.y).detach();
}

/** A dot for each second within a side. */
function tickPath(pattern: readonly BreathStep[], h: number, r: number) {
  const dots = Skia.PathBuilder.Make();
  SIDE_KIND.forEach((kind, side) => {
    const secs = Math.round(pattern.find((step) => step.kind === kind)?.secs ?? 0);
    for (let i = 1; i < secs; i++) {
      const { x, y } = boxPoint(side, i / secs, h, r);
      dots.addCircle(x, y, 2.2);
    }
  });
  return dots.detach();
}
