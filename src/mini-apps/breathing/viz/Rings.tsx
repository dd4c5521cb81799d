import { Circle, ClipOp, Group, Oval, RadialGradient, type SkCanvas, Skia, vec } from '@shopify/react-native-skia';
import { useMemo } from 'react';
import { type SharedValue, useDerivedValue } from 'react-native-reanimated';
import { Glow } from '@/kit/canvas/glow';
import { ink, Painted, paintStill, SHARP } from '@/kit/canvas/still';
import { fract } from '@/kit/numbers/random';
import { KIND } from '../host/plan';
import { useKindAmount, type VizProps } from './common';

const RINGS = [0, 1, 2, 3];

/** A bee on a golden disc. It hums while the breath flows out. */
export function RingsViz({ L: { R }, hero, b: { fill, p, kind, time } }: VizProps) {
  const hum = useKindAmount(kind, [KIND.out], 500);
  const inAmt = useKindAmount(kind, [KIND.in], 500);
  const r = useDerivedValue(() => R * (0.3 + 0.12 * fill.value));
  const glow = useDerivedValue(() => 1.9 * r.value);
  const closing = useDerivedValue(() => R * (1.35 - 0.9 * p.value));
  const faint = useDerivedValue(() => (kind.value === KIND.in ? inAmt.value * 0.35 * (1 - 0.6 * p.value) : 0));
  return (
    <Group transform={hero}>
      {RINGS.map((k) => (
        <Ring key={k} k={k} R={R} hum={hum} time={time} />
      ))}
      <Circle r={closing} style="stroke" strokeWidth={2} color="#FFE7B8" opacity={faint} />
      <Glow r={glow} color="#FFB347" opacity={0.3} blur={0.3 * R} />
      <Circle r={r}>
        <RadialGradient c={vec(0, -0.1 * R)} r={0.5 * R} colors={['#FFE2A0', '#FFC45E', '#E0892E']} />
      </Circle>
      <Bee S={0.17 * R} hum={hum} time={time} />
    </Group>
  );
}

type HumProps = { hum: SharedValue<number>; time: SharedValue<number> };

/** One of the rings that ripple out from the bee. */
function Ring({ k, R, hum, time }: HumProps & { k: number; R: number }) {
  const age = useDerivedValue(() => fract(0.4 * time.value + k / RINGS.length));
  const r = useDerivedValue(() => R * (0.42 + 0.95 * age.value));
  const width = useDerivedValue(() => 1 + 2 * (1 - age.value));
  const opacity = useDerivedValue(() => 0.55 * hum.value * (1 - age.value));
  return <Circle r={r} style="stroke" strokeWidth={width} color="#FFD58A" opacity={opacity} />;
}

/** Looks to the right. `S` is its measure: it is about twice as long. */
function Bee({ S, hum, time }: HumProps & { S: number }) {
  const body = useMemo(() => paintStill([-1.1, -0.6, 2.3, 1.2], paintBee, S * SHARP), [S]);
  const shake = useDerivedValue(() => [
    { translateX: 1.2 * hum.value * Math.sin(47 * time.value) },
    { translateY: hum.value * Math.sin(31 * time.value) },
    { scale: S },
  ]);
  const beat = useDerivedValue(() => [{ scaleY: 1 - 0.55 * hum.value * (0.5 + 0.5 * Math.sin(70 * time.value)) }]);
  return (
    <Group transform={shake}>
      <Group transform={beat} origin={vec(0, -0.4)}>
        <Oval x={-0.75} y={-1.45} width={0.75} height={1.05} color="rgba(235,248,255,0.7)" />
        <Oval x={0} y={-1.45} width={0.75} height={1.05} color="rgba(235,248,255,0.55)" />
      </Group>
      <Painted still={body} />
    </Group>
  );
}

function paintBee(canvas: SkCanvas) {
  const body = Skia.XYWHRect(-0.85, -0.52, 1.7, 1.04);
  const dark = ink('#3B2A1A');
  canvas.drawOval(body, ink('#FFC93C'));
  canvas.save();
  canvas.clipPath(Skia.Path.Oval(body), ClipOp.Intersect, true);
  for (const x of [-0.28, 0.12]) canvas.drawRect(Skia.XYWHRect(x, -0.62, 0.22, 1.24), dark);
  canvas.restore();
  canvas.drawCircle(0.82, 0, 0.34, dark);
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-1.05, -0.06, 0.24, 0.12), 0.06, 0.06), dark);
}
