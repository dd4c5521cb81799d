import { Group, LinearGradient, Oval, Rect, Skia, vec } from '@shopify/react-native-skia';
import { useMemo } from 'react';
import { type SharedValue, useDerivedValue } from 'react-native-reanimated';
import { lerp } from '@/kit/random';
import { Glow } from './art';
import type { VizProps } from './common';
import { gradient, ink, Painted, paintStill, type Still } from './still';

type Layer = { n: number; len: number; w: number; closed: number; open: number; colors: [string, string] };

/**
 * The rings of petals, the outer one first. Length and half the width are in scene radii; `closed` and `open` say how far the
 * outermost petals lean to the side, in radians. Colours go from the foot to the tip.
 */
const LAYERS: Layer[] = [
  { n: 7, len: 0.92, w: 0.3, closed: 0.16, open: 1.32, colors: ['#E9B3A0', '#FFF3EA'] },
  { n: 5, len: 0.86, w: 0.32, closed: 0.1, open: 0.92, colors: ['#E3A08B', '#FFE8DC'] },
  { n: 3, len: 0.8, w: 0.34, closed: 0.06, open: 0.5, colors: ['#DA8B78', '#FFDDCF'] },
];

/** A lotus on a pond that opens with the breath. */
export function LotusViz({ width, height, L: { R }, hero, b: { fill } }: VizProps) {
  const petals = useMemo(() => LAYERS.map((layer) => paintPetal(layer, R)), [R]);
  const mirror = useMemo(
    () =>
      paintStill(
        [-1.2 * R, -0.5 * R, 2.4 * R, 2.1 * R],
        (canvas) => canvas.drawOval(Skia.XYWHRect(-0.6 * R, 0.1 * R, 1.2 * R, 0.9 * R), ink('#F6C9B6', { blur: 0.18 * R })),
        0.5,
      ),
    [R],
  );
  const reflection = useDerivedValue(() => 0.12 + 0.22 * fill.value);
  const halo = useDerivedValue(() => R * (0.55 + 0.55 * fill.value));
  const shine = useDerivedValue(() => 0.35 + 0.45 * fill.value);
  const wide = 3 * Math.max(width, height);
  return (
    <Group transform={hero}>
      <Group transform={[{ translateY: 0.45 * R }]}>
        <Rect x={-wide / 2} y={0.02 * R} width={wide} height={wide}>
          <LinearGradient
            start={vec(0, 0)}
            end={vec(0, 1.6 * R)}
            colors={['rgba(186,212,202,0.8)', 'rgba(136,176,166,0.88)', 'rgba(96,138,132,0.92)']}
          />
        </Rect>
        <Rect x={-wide / 2} y={0.02 * R} width={wide} height={1} color="rgba(255,255,255,0.45)" />
        <Painted still={mirror} opacity={reflection} />
      </Group>
      <Glow r={halo} color="#FFD2B8" opacity={shine} blur={0.35 * R} />
      <Group transform={[{ translateY: 0.45 * R }]}>
        <Oval x={-1.15 * R} y={-0.05 * R} width={0.9 * R} height={0.26 * R} color="#7FA98A" />
        <Oval x={0.3 * R} y={0} width={0.85 * R} height={0.24 * R} color="#6F9C7E" />
        <Oval x={-0.6 * R} y={0.06 * R} width={1.2 * R} height={0.2 * R} color="rgba(60,96,90,0.18)" />
        {LAYERS.map((layer, ring) => spread(layer.n).map((a) => <Petal key={a} still={petals[ring]} a={a} layer={layer} fill={fill} />))}
        <Oval x={-0.12 * R} y={-0.1 * R} width={0.24 * R} height={0.12 * R} color="#FFD36E" />
      </Group>
    </Group>
  );
}

/** The places of a ring's petals, from -1 on the left to 1. */
const spread = (n: number) => Array.from({ length: n }, (_, i) => (2 * i) / (n - 1) - 1);

type PetalProps = { still: Still; a: number; layer: Layer; fill: SharedValue<number> };

/** One petal, with its foot at the origin. `a` is its place in the ring. */
function Petal({ still, a, layer: { closed, open }, fill }: PetalProps) {
  const transform = useDerivedValue(() => [{ rotate: a * lerp(closed, open, fill.value) }, { scaleY: 0.9 + 0.1 * fill.value }]);
  return (
    <Group transform={transform}>
      <Painted still={still} />
    </Group>
  );
}

function paintPetal({ len, w, colors }: Layer, R: number) {
  const l = len * R;
  const half = w * R;
  const petal = Skia.PathBuilder.Make()
    .cubicTo(0.95 * half, -0.22 * l, 0.72 * half, -0.8 * l, 0, -l)
    .cubicTo(-0.72 * half, -0.8 * l, -0.95 * half, -0.22 * l, 0, 0)
    .close()
    .detach();
  const vein = Skia.PathBuilder.Make()
    .moveTo(0, -0.08 * l)
    .quadTo(0.02 * l, -0.5 * l, 0, -0.86 * l)
    .detach();
  return paintStill([-half, -l - 2, 2 * half, l + 4], (canvas) => {
    canvas.drawPath(petal, ink(colors[0], { shader: gradient({ from: vec(0, 0), to: vec(0, -l) }, colors) }));
    canvas.drawPath(petal, ink('rgba(160,84,62,0.3)', { stroke: 1 }));
    canvas.drawPath(vein, ink('rgba(255,255,255,0.35)', { stroke: 1 }));
  });
}
