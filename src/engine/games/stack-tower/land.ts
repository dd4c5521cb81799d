/*
 * Loads the meadow and the hill for day or night, draws them, and paints the towers that stand on
 * them. Slabs are given in `u` and `v` from above; `SIDE`, `DOWN` and `THICK` turn these into
 * places on the canvas, with the foot of the tower at 0, 0 and height going up as negative y.
 * Towers of the town are painted into a still, built from the plain faces with windows, tenants
 * and a flag on top.
 */
import type { SkCanvas, SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { channels, fill, line, type Point, polygon, unsmoothed } from '@/kit/canvas/brush';
import { loadImage, premultiplied } from '@/kit/canvas/paint';
import { drawStill, paintStill, SHARP, type Still, stillOf } from '@/kit/canvas/still';
import { mix, WHITE } from '@/kit/numbers/colour';
import { hash01 } from '@/kit/numbers/random';
import type { Look } from './looks';
import { DOWN, type Places, SIDE, THICK } from './places';
import type { Slab } from './rules';
import { HILL, MEADOW, MEADOW_END } from './sheet';
import { slabColour } from './slab';
import { drawTenant, type TenantArt } from './tenantArt';
import { tenantsOf } from './tenants';

export type Land = {
  /** Hills and a meadow below the horizon, on which the town stands. */
  meadow: Still;
  /** The hill with the tower on it, in the tower's own measure. */
  hill: Still;
  /**
   * Shared by the meadow and the hill, so each sets its own opacity before drawing.
   */
  over: SkPaint;
  end: SkPaint;
};

async function loadLand(name: keyof typeof artPictures, place: readonly [number, number, number, number]) {
  return stillOf(premultiplied(await loadImage(artPictures[name])), place);
}

/** At night the same land lies in blue light, and has pictures of its own. */
export async function loadLands({ night }: Look): Promise<Land> {
  // Both load side by side, and if one fails the whole land does.
  const [meadow, hill] = await Promise.all([
    loadLand(night ? 'stack-meadow-night' : 'stack-meadow', MEADOW),
    loadLand(night ? 'stack-hill-night' : 'stack-hill', HILL),
  ]);
  return { meadow, hill, over: unsmoothed(), end: fill(MEADOW_END[night ? 'night' : 'day']) };
}

const LAMP = '#FFCF7A';

/** At night somebody is still up in the towers of the town. */
function lightWindows(canvas: SkCanvas, slabs: readonly Slab[], hue: number) {
  const lamps = [fill(LAMP, 0.95), fill('#FFB765', 0.8)];
  for (const [n, { u, v, wide, deep }] of slabs.entries()) {
    // Made from hue and place alone, so the same windows are lit whenever the tower is painted
    // again.
    const seed = 100 * hue + n;
    if (hash01(seed) > 0.3 || Math.min(wide, deep) < 26) continue;
    // The corner nearest to the viewer, at the top of the slab. For the foot, 100 by 100, that is
    // 0, -3.
    const [x, y] = [(u - v + (wide - deep) / 2) * SIDE, (u + v + (wide + deep) / 2) * DOWN - (n + 1) * THICK];
    const left = hash01(seed + 0.5) < 0.6;
    const [way, along] = left ? [-1, deep] : [1, wide];
    const from = along * (0.15 + 0.6 * hash01(seed + 0.7));
    // Going along a face leads up as well as aside, so windows lean with the wall. They reach from
    // 7 to 22 below the top edge of a slab 30 high.
    const at = (far: number, down: number): Point => [x + way * far * SIDE, y - far * DOWN + down];
    canvas.drawPath(polygon([at(from, 7), at(from + 13, 7), at(from + 13, 22), at(from, 22)]), lamps[left ? 0 : 1]);
  }
}

/** `y` is where the town has its feet. */
export function drawMeadow(canvas: SkCanvas, { meadow, over, end }: Land, { width, height, scale }: Places, y: number) {
  'worklet';
  const low = y + (MEADOW[1] + MEADOW[3]) * scale;
  // The picture begins 84 above the feet of the town, so at scale 1 there is nothing to draw once
  // `y` is more than 84 below the screen.
  if (y + MEADOW[1] * scale > height) return;
  canvas.save();
  canvas.translate(0, y);
  // Across, the picture is stretched to the screen; its height keeps the scale of the tower.
  canvas.scale(width / MEADOW[2], scale);
  over.setAlphaf(1);
  drawStill(canvas, meadow, over);
  canvas.restore();
  // Starts one point higher than the picture ends, so that no gap shows between them.
  if (low < height) canvas.drawRect({ x: 0, y: low - 1, width, height: height - low + 1 }, end);
}

export function drawHill(canvas: SkCanvas, { hill, over }: Land, opacity: number) {
  'worklet';
  if (opacity <= 0) return;
  over.setAlphaf(opacity);
  drawStill(canvas, hill, over);
}

/** How much of the air lies over the town. */
const HAZE = 0.3;

/** A tower in plain faces, its foot at 0, 0: for what is small, or seen for a moment. */
export function drawPlain(canvas: SkCanvas, slabs: readonly Slab[], hue: number, { air, shade, night }: Look, haze = 0) {
  const [far, dark] = [channels(air[1]), channels(shade)];
  // Light comes first, then shade, and haze last, so that it veils both. The right face is dimmed
  // by 0.4 by day and 0.64 at night.
  const face = (number: number, dim: number, lit = 0) =>
    fill(mix(mix(mix(slabColour(number + hue), WHITE, lit), dark, night ? dim + 0.24 : dim), far, haze));
  const seam = line(shade, 2.4, 0.2);
  // From the foot upwards, as each slab covers part of the top of the one below.
  for (const [n, { u, v, wide, deep }] of slabs.entries()) {
    // The middle of the top face. The foot gets its corners at -86, -30 on the left, 0, -3 in
    // front, 86, -30 on the right and 0, -57 at the back.
    const [x, y] = [(u - v) * SIDE, (u + v) * DOWN - (n + 1) * THICK];
    const [w, d] = [wide / 2, deep / 2];
    const left: Point = [x - (w + d) * SIDE, y + (d - w) * DOWN];
    const front: Point = [x + (w - d) * SIDE, y + (w + d) * DOWN];
    const right: Point = [x + (w + d) * SIDE, y + (w - d) * DOWN];
    const back: Point = [x + (d - w) * SIDE, y - (w + d) * DOWN];
    const low = ([px, py]: Point): Point => [px, py + THICK];
    canvas.drawPath(polygon([left, front, low(front), low(left)]), face(n, 0.03));
    canvas.drawPath(polygon([front, right, low(right), low(front)]), face(n, 0.4));
    canvas.drawPath(polygon([left, back, right, front]), face(n, night ? 0.12 : 0, night ? 0 : 0.16));
    canvas.drawPath(polygon([low(left), low(front), low(right)], false), seam);
  }
}

type Seen = { slabs: readonly Slab[]; built: number; hue: number; best: boolean; look: Look; scale: number; haze?: number };

/** A tower as it stands in the town, seen from afar: in its own measure, with a flag, and with all who live on it. */
export function paintNeighbour({ slabs, built, hue, best, look, scale, haze = HAZE }: Seen, tenants: TenantArt) {
  const tall = slabs.length * THICK;
  const reach = slabs.map(({ u, v, wide, deep }) => Math.abs(u - v) * SIDE + ((wide + deep) / 2) * SIDE);
  // At least 150, which leaves room for the flag and the shadow beside a straight tower, whose
  // slabs reach only 86.
  const side = Math.max(150, ...reach) + 4;
  // The second limit keeps height times detail within 3600, however tall the tower is.
  const detail = Math.min(0.3 * scale * Math.min(2.5, SHARP), 3600 / (tall + 240));
  return paintStill(
    [-side, -tall - 180, 2 * side, tall + 240],
    (canvas) => {
      canvas.drawOval({ x: -76, y: -22, width: 214, height: 54 }, fill(look.shade, 0.22, 6));
      drawPlain(canvas, slabs, hue, look, haze);
      if (look.night) lightWindows(canvas, slabs, hue);
      const over = unsmoothed();
      for (const tenant of tenantsOf(slabs.length - 1, built)) drawTenant(canvas, tenant, slabs, 0, tenants, over);
      // Needs at least one slab; `build` always starts with the foot.
      const { u, v } = slabs[slabs.length - 1];
      const [x, y] = [(u - v) * SIDE, (u + v) * DOWN - tall];
      canvas.drawLine(x, y, x, y - 130, line(look.night ? '#B9C2DC' : '#FFFDF6', 8));
      const [wide, high] = best ? [104, 70] : [80, 54];
      canvas.drawPath(
        polygon([
          [x, y - 132],
          [x + wide, y - 132 + high / 2],
          [x, y - 132 + high],
        ]),
        fill(best ? '#F2BC42' : '#E4705E'),
      );
    },
    detail,
  );
}
