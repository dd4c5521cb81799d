import { ClipOp, Group, Skia } from '@shopify/react-native-skia';
import { useMemo } from 'react';
import { useDerivedValue } from 'react-native-reanimated';
import { around, fill, shape } from '@/kit/canvas/brush';
import { Glow } from '@/kit/canvas/glow';
import { Drift } from '@/kit/canvas/rain';
import { Painted, paintStill, SHARP } from '@/kit/canvas/still';
import type { VizProps } from './props';

const HEART =
  'M 0 0.9 C -0.25 0.68 -1.0 0.2 -1.0 -0.3 C -1.0 -0.72 -0.62 -0.98 -0.3 -0.98 C -0.12 -0.98 0 -0.86 0 -0.7 C 0 -0.86 0.12 -0.98 0.3 -0.98 C 0.62 -0.98 1.0 -0.72 1.0 -0.3 C 1.0 0.2 0.25 0.68 0 0.9 Z';

/** A warm heart in front of the rain. */
export function HeartViz({ width, height, layout: { radius }, hero, values: { fill, time } }: VizProps) {
  const { aura, body } = useMemo(() => paintHeart(radius), [radius]);
  const size = useDerivedValue(() => radius * (0.66 + 0.3 * fill.value));
  const place = useDerivedValue(() => [{ translateY: 0.04 * radius }, { scale: size.value }]);
  const shine = useDerivedValue(() => 0.32 + 0.32 * fill.value);
  const halo = useDerivedValue(() => 0.42 * size.value);
  const warmth = useDerivedValue(() => 0.1 + 0.22 * fill.value);
  return (
    <>
      <Drift width={width} height={height} time={time} count={32} color="#AFC2D3" opacity={0.18} seed={71} />
      <Group transform={hero}>
        <Group transform={place}>
          <Painted still={aura} opacity={shine} />
          <Painted still={body} />
        </Group>
        <Glow r={halo} color="#FFF3EC" opacity={warmth} blur={0.3 * radius} />
      </Group>
    </>
  );
}

/** The heart and its glow in the heart's own measure: two units wide. */
function paintHeart(radius: number) {
  const heart = shape(HEART);
  const blush = around([0, -0.35], 1.5, [
    [0, '#F7BBA5'],
    [0.6, '#E88C73'],
    [1, '#B65A47'],
  ]);
  return {
    aura: paintStill([-1.8, -1.8, 3.6, 3.6], (canvas) => canvas.drawPath(heart, fill('#F59A7E', 1, 0.22)), 0.5 * radius),
    body: paintStill(
      [-1.05, -1.05, 2.1, 2.1],
      (canvas) => {
        canvas.drawPath(heart, blush);
        canvas.clipPath(heart, ClipOp.Intersect, true);
        canvas.drawOval(Skia.XYWHRect(-1.1, 0.25, 2.2, 1), fill('rgba(110,40,30,0.3)', 1, 0.18));
      },
      SHARP * radius,
    ),
  };
}
