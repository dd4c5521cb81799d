/*
 * Draws a crescent moon in a glow, with stars behind it and clouds before it, and lays a dark
 * sheet over them all. The moon and one cloud are painted once for each radius, and the same cloud
 * is placed five times at different sizes. With the fill, the glow widens and brightens, the moon
 * grows slightly and the clouds rise. The order of drawing matters: the sheet comes last, so that
 * it dims the whole night.
 */
import { ClipOp, Group, PathOp, Rect, Skia } from '@shopify/react-native-skia';
import { useMemo } from 'react';
import { type SharedValue, useDerivedValue } from 'react-native-reanimated';
import { around, evenly, fill } from '@/kit/canvas/brush';
import { Glow } from '@/kit/canvas/glow';
import { Stars } from '@/kit/canvas/stars';
import { Painted, paintStill, type Still } from '@/kit/canvas/still';
import type { VizProps } from './props';

/** Where the clouds rest: shares of the width, and scene radii from the middle of the scene. */
const CLOUDS = [
  { w: 1.1, x: 0.08, y: -0.9, op: 0.12 },
  { w: 1.45, x: 0.72, y: -0.4, op: 0.22 },
  { w: 1.8, x: 0.3, y: 0.1, op: 0.12 },
  { w: 1.1, x: 0.88, y: 0.6, op: 0.22 },
  { w: 1.45, x: 0.5, y: 1.1, op: 0.12 },
];

/** A moon among clouds. The night grows darker as the session goes on. */
export function MoonViz({ width, height, layout: { radius, runY }, hero, values: { fill, session } }: VizProps) {
  const moon = useMemo(() => paintMoon(0.5 * radius), [radius]);
  // Inside this component `fill` is the breath's shared value and hides the brush of the same
  // name, so painting with the brush has to stay in the functions outside it.
  const cloud = useMemo(() => paintCloud(radius), [radius]);
  const halo = useDerivedValue(() => radius * (0.75 + 0.45 * fill.value));
  const shine = useDerivedValue(() => 0.18 + 0.32 * fill.value);
  const size = useDerivedValue(() => [{ scale: 0.97 + 0.05 * fill.value }]);
  // The sheet is clear at the start and half opaque when session reaches 1, so the scene is never
  // blacked out.
  const dark = useDerivedValue(() => 0.5 * session.value);
  return (
    <>
      <Stars width={width} height={height} count={90} color="#E6ECF2" seed={81} />
      <Group transform={hero}>
        <Glow r={halo} color="#BFD0E0" opacity={shine} blur={0.4 * radius} />
        <Group transform={size}>
          <Painted still={moon} />
        </Group>
      </Group>
      {CLOUDS.map(({ w, x, y, op }) => (
        <Cloud key={y} still={cloud} w={w * radius} x={x * width} y={runY + y * radius} fill={fill} radius={radius} op={op} />
      ))}
      <Rect x={0} y={0} width={width} height={height} color="#02050A" opacity={dark} />
    </>
  );
}

type CloudProps = { still: Still; w: number; x: number; y: number; fill: SharedValue<number>; radius: number; op: number };

/** Rises a little with the breath. */
function Cloud({ still, w, x, y, fill, radius, op }: CloudProps) {
  // The moves come before the scale, so they are in the scene's units and not multiplied by w.
  // With a radius of 150, a full breath lifts a cloud by 18.
  const transform = useDerivedValue(() => [{ translateX: x }, { translateY: y - 0.12 * radius * fill.value }, { scale: w }]);
  return (
    <Group transform={transform} opacity={op}>
      <Painted still={still} />
    </Group>
  );
}

/** A cloud one unit wide. */
function paintCloud(radius: number) {
  // All of this is in units of the cloud's width, as the transform scales it up later: a `w` of
  // 1.45 and a radius of 150 give a cloud 217.5 wide.
  const puffs = [
    Skia.Path.Oval(Skia.XYWHRect(-0.5, -0.12, 1, 0.26)),
    Skia.Path.Circle(-0.2, -0.12, 0.16),
    Skia.Path.Circle(0.05, -0.18, 0.2),
  ];
  // The puffs become one outline before they are painted, so that the blur softens only the outer
  // edge and no seams show where they overlap. If a union fails, that puff is left out and the
  // cloud so far is kept.
  const outline = puffs.reduce(
    (cloud, puff) => Skia.Path.MakeFromOp(cloud, puff, PathOp.Union) ?? cloud,
    Skia.Path.Circle(0.26, -0.08, 0.13),
  );
  return paintStill([-0.7, -0.6, 1.4, 0.95], (canvas) => canvas.drawPath(outline, fill('#B8C6D6', 1, 0.05)), radius);
}

/** A crescent moon of radius `m`, with its craters. */
function paintMoon(m: number) {
  const disc = Skia.Path.Circle(0, 0, m);
  // The circle that is cut away sits up and to the right, which leaves the crescent thickest at
  // the lower left. If the cut fails, the full disc is shown.
  const crescent = Skia.Path.MakeFromOp(disc, Skia.Path.Circle(0.45 * m, -0.22 * m, 0.88 * m), PathOp.Difference) ?? disc;
  const light = around([-0.3 * m, 0], 1.4 * m, evenly(['#F8EDC8', '#EBD9A0', '#CDB577']));
  return paintStill([-m - 1, -m - 1, 2 * m + 2, 2 * m + 2], (canvas) => {
    canvas.drawPath(crescent, light);
    // The clip comes after the crescent is drawn and holds for the craters. Where they are now
    // they fit inside it anyway; it matters as soon as one is moved or enlarged.
    canvas.clipPath(crescent, ClipOp.Intersect, true);
    const crater = fill('rgba(170,140,70,0.25)');
    canvas.drawCircle(-0.55 * m, 0.15 * m, 0.09 * m, crater);
    canvas.drawCircle(-0.3 * m, 0.55 * m, 0.06 * m, crater);
    canvas.drawCircle(-0.7 * m, -0.25 * m, 0.05 * m, crater);
  });
}
