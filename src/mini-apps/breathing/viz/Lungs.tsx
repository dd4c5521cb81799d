import { FilterMode, Group, MipmapMode, Picture, Skia, StrokeCap, TileMode } from '@shopify/react-native-skia';
import { useMemo } from 'react';
import { useDerivedValue } from 'react-native-reanimated';
import { useShaded } from '@/kit/canvas/shaded';
import { compile, EDGES, rgb } from '@/kit/canvas/shader';
import { ink, Painted, paintStill, SHARP, shape } from '@/kit/canvas/still';
import { lerp } from '@/kit/numbers/random';
import { KIND } from '../host/plan';
import { useKindAmount, type VizProps } from './common';

const LOBE =
  'M 0.16 -0.52 C 0.18 -0.74 0.36 -0.86 0.52 -0.78 C 0.78 -0.62 0.94 -0.12 0.94 0.38 C 0.94 0.72 0.84 0.86 0.62 0.84 C 0.44 0.82 0.24 0.74 0.12 0.66 C 0.08 0.4 0.12 0.0 0.16 -0.52 Z';
const BRANCHES =
  'M 0 -1.02 L 0 -0.42 M 0 -0.42 C 0.04 -0.3 0.14 -0.26 0.3 -0.2 M 0.3 -0.2 L 0.48 -0.44 M 0.3 -0.2 C 0.44 -0.06 0.54 0.06 0.6 0.18 M 0.3 -0.2 C 0.34 0.06 0.36 0.28 0.4 0.5 M 0.6 0.18 L 0.74 0.12 M 0.4 0.5 L 0.56 0.6';

/** The liquid's surface with full and with empty lungs: just beyond the lobes. */
const TOP = -0.86;
const BOTTOM = 0.86;
/** Where the first of the sigh's two in-breaths ends. */
const MARK = lerp(BOTTOM, TOP, 0.72);

/** Dark lungs, and liquid light in them with ripples on it. Lengths are in scene radii. */
const LIQUID = compile(`
uniform shader lobes;
uniform float R;
uniform float t;
uniform float level;
uniform float amp;
${EDGES}

half4 main(float2 xy) {
  float2 p = xy / R;
  float surface = level + amp * (sin(6.0 * p.x + 1.2 * t) + 0.6 * sin(3.0 * p.x - 0.7 * t));
  float u = (${BOTTOM} - p.y) / ${BOTTOM - TOP};
  half3 colour = mix(${rgb('#3D7F97')}, ${rgb('#78B5C7')}, half(clamp(u / 0.45, 0.0, 1.0)));
  colour = mix(colour, ${rgb('#B3D8E2')}, half(clamp((u - 0.45) / 0.25, 0.0, 1.0)));
  colour = mix(colour, ${rgb('#DCEFF3')}, half(clamp((u - 0.7) / 0.04, 0.0, 1.0)));
  colour = mix(colour, ${rgb('#EAF6F8')}, half(clamp((u - 0.74) / 0.26, 0.0, 1.0)));
  half4 empty = half4(${rgb('#122028')}, 1.0) * 0.82;
  return mix(empty, half4(colour, 1.0), inside((p.y - surface) * R)) * lobes.eval((xy + R) * ${SHARP.toFixed(3)}).a;
}`);

/** Lungs that fill with light. */
export function LungsViz({ L: { R }, hero, b: { fill, kind, time } }: VizProps) {
  const { lobes, place, halo, lines } = useMemo(() => paintLungs(R), [R]);
  const inAmt = useKindAmount(kind, [KIND.in], 500);
  const size = useDerivedValue(() => [{ scale: 0.93 + 0.09 * fill.value }]);
  const shine = useDerivedValue(() => 0.25 + 0.45 * fill.value);
  const liquid = useDerivedValue(() => [R, time.value, lerp(BOTTOM, TOP, fill.value), 0.01 * (0.4 + inAmt.value)]);
  const light = useShaded(LIQUID, liquid, lobes, place);
  return (
    <Group transform={hero}>
      <Group transform={size}>
        <Painted still={halo} opacity={shine} />
        <Picture picture={light} />
        <Painted still={lines} />
      </Group>
    </Group>
  );
}

function paintLungs(R: number) {
  const lungs = mirrored(LOBE, R);
  const mark = ink('rgba(255,255,255,0.45)', { stroke: 1.5 });
  mark.setStrokeCap(StrokeCap.Butt);
  mark.setPathEffect(Skia.PathEffect.MakeDash([6, 6], 0));
  const whole = paintStill([-R, -R, 2 * R, 2 * R], (canvas) => canvas.drawPath(lungs, ink('#000000')));
  return {
    lobes: whole.image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None),
    place: Skia.XYWHRect(-R, -R, 2 * R, 2 * R),
    halo: paintStill([-1.5 * R, -1.4 * R, 3 * R, 2.8 * R], (canvas) => canvas.drawPath(lungs, ink('#9ED0E0', { blur: 0.16 * R })), 0.5),
    lines: paintStill([-R, -1.05 * R, 2 * R, 2 * R], (canvas) => {
      canvas.drawPath(mirrored(BRANCHES, R), ink('rgba(230,250,255,0.35)', { stroke: 0.03 * R }));
      canvas.drawPath(lungs, ink('rgba(200,240,255,0.4)', { stroke: 1.5 }));
      canvas.drawLine(-0.95 * R, MARK * R, 0.95 * R, MARK * R, mark);
    }),
  };
}

/** The right half of a shape, at its size, together with its mirror image. */
const mirrored = (half: string, R: number) => Skia.PathBuilder.Make().addPath(shape(half, R)).addPath(shape(half, -R)).detach();
