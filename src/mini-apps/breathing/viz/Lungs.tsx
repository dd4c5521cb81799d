/*
 * Draws a pair of lungs in which light rises and sinks with the breath. The empty lungs are a
 * still picture; over them a shader shows the picture of the full ones, but just below a rippling
 * surface whose height follows the fill. The halo and the dashed mark are painted once for each
 * radius, so that from frame to frame little more than a few numbers change. The lungs and their
 * liquid are measured in hundredths of the radius, the halo and the mark in the scene's own units.
 */
import { FilterMode, Group, MipmapMode, Picture, Skia, StrokeCap, TileMode } from '@shopify/react-native-skia';
import { useMemo } from 'react';
import { type SharedValue, useDerivedValue } from 'react-native-reanimated';
import { fill, line, shape } from '@/kit/canvas/brush';
import { useParts } from '@/kit/canvas/pictures';
import { useShaded } from '@/kit/canvas/shaded';
import { compile, EDGES } from '@/kit/canvas/shader';
import { Painted, paintStill, type Still } from '@/kit/canvas/still';
import { lerp } from '@/kit/numbers/random';
import { KIND } from '../breath/plan';
import { useAppearing, useKindAmount } from './amounts';
import { BOX, partsOf } from './parts';
import type { VizProps } from './props';

/** Roughly the outline of a lung: enough for a light around it. */
const LOBE =
  'M 0.16 -0.52 C 0.18 -0.74 0.36 -0.86 0.52 -0.78 C 0.78 -0.62 0.94 -0.12 0.94 0.38 C 0.94 0.72 0.84 0.86 0.62 0.84 C 0.44 0.82 0.24 0.74 0.12 0.66 C 0.08 0.4 0.12 0.0 0.16 -0.52 Z';

/** The liquid's surface with full and with empty lungs, in hundredths of the scene's radius: just beyond the lobes. */
const TOP = -86;
const BOTTOM = 86;
/** Where the first of the sigh's two in-breaths ends. */
const MARK = lerp(BOTTOM, TOP, 0.72);

const PARTS = partsOf({ empty: 'breath-lungs', full: 'breath-lungs-full' });
/**
 * LEFT and ABOVE are written into the shader's text with ".0" after them, so they must be whole
 * numbers: 3.5 would turn into "3.5.0", which does not compile.
 */
const { x: LEFT, y: ABOVE, width: WIDTH, height: HEIGHT, detail: DETAIL } = BOX['breath-lungs-full'];

/** Shows the filled lungs up to the liquid's surface, with ripples on it that catch the light. */
const LIQUID = compile(`
uniform shader full;
uniform float point;
uniform float t;
uniform float level;
uniform float amp;
${EDGES}

half4 main(float2 xy) {
  float surface = level + amp * (sin(0.06 * xy.x + 1.2 * t) + 0.6 * sin(0.03 * xy.x - 0.7 * t));
  half4 colour = full.eval((xy - float2(${LEFT}.0, ${ABOVE}.0)) * ${DETAIL}) * inside((xy.y - surface) * point);
  float below = xy.y - surface;
  half gleam = half(0.75 * exp(-0.9 * below) + 0.12 * exp(-0.12 * below));
  return mix(colour, half4(colour.a), gleam);
}`);

/** Lungs that fill with light. */
export function LungsViz({ layout: { radius }, hero, values: { fill, kind, time } }: VizProps) {
  const parts = useParts(PARTS);
  const opacity = useAppearing(!!parts);
  const { halo, mark } = useMemo(() => paintLines(radius), [radius]);
  const inAmt = useKindAmount(kind, [KIND.in], 500);
  const size = useDerivedValue(() => [{ scale: 0.93 + 0.09 * fill.value }]);
  const shine = useDerivedValue(() => 0.25 + 0.45 * fill.value);
  // The order must be that of the shader's float uniforms: point, t, level, amp. With a fill of 0
  // the surface lies at 86, with 0.5 at 0 and with 1 at -86. The ripples keep an amp of 0.4
  // outside the in-breath, so the liquid is not quite still even then.
  const liquid = useDerivedValue(() => [radius / 100, time.value, lerp(BOTTOM, TOP, fill.value), 0.4 + inAmt.value]);
  return (
    <Group transform={hero}>
      <Group transform={size}>
        <Painted still={halo} opacity={shine} />
        {parts && (
          <Group transform={[{ scale: radius / 100 }]} opacity={opacity}>
            <Painted still={parts.empty} />
            <Light full={parts.full} liquid={liquid} />
          </Group>
        )}
        <Painted still={mark} />
      </Group>
    </Group>
  );
}

/**
 * Hands the changing numbers to LIQUID, while the image's shader and its rectangle are made anew
 * only for another picture. Decal tiling gives transparent pixels outside the image, so its edges
 * are not smeared outwards.
 */
function Light({ full, liquid }: { full: Still; liquid: SharedValue<number[]> }) {
  const [lungs, place] = useMemo(
    () => [
      full.image.makeShaderOptions(TileMode.Decal, TileMode.Decal, FilterMode.Linear, MipmapMode.None),
      Skia.XYWHRect(LEFT, ABOVE, WIDTH, HEIGHT),
    ],
    [full],
  );
  return <Picture picture={useShaded(LIQUID, liquid, lungs, place)} />;
}

function paintLines(radius: number) {
  const dashes = line('rgba(255,255,255,0.5)', 1.5);
  // Butt caps keep the dashes at 6 long with gaps of 6; round or square ones would reach into the
  // gaps.
  dashes.setStrokeCap(StrokeCap.Butt);
  dashes.setPathEffect(Skia.PathEffect.MakeDash([6, 6], 0));
  // MARK is 86 - 0.72 * 172 = -37.84, so with a radius of 150 the line lies at about -56.8. It is
  // converted here because the mark is drawn outside the group that scales by radius / 100.
  const y = (MARK * radius) / 100;
  const light = fill('#9ED0E0', 1, 0.16 * radius);
  return {
    halo: paintStill(
      [-1.5 * radius, -1.4 * radius, 3 * radius, 2.8 * radius],
      (canvas) => {
        for (const side of [-radius, radius]) canvas.drawPath(shape(LOBE, side), light);
      },
      0.5,
    ),
    mark: paintStill([-radius, y - 1, 2 * radius, 2], (canvas) => canvas.drawLine(-0.95 * radius, y, 0.95 * radius, y, dashes)),
  };
}
