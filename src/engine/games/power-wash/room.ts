/*
 * Paints the still pictures of a place: the room with its floor, shadows and drain, and the slabs
 * that lie on it, mossy or clean. paintSlabs takes a painted room, such as paintRoom returns, and
 * draws it shifted beneath the slabs, so the floor runs on without a seam. drawSlabs gives each
 * slab its tone and grain through the STONE shader, with colours from MODES and ROCKS. The mossy
 * and the clean picture share layout and seeds, so they match when one is laid over the other.
 */
import { type SkCanvas, type SkImage, Skia, type SkShader } from '@shopify/react-native-skia';
import { across, around, fill, inside, line, newPaint } from '@/kit/canvas/brush';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { type Colour, mix } from '@/kit/numbers/colour';
import { hash01 } from '@/kit/numbers/random';
import { FACE, FOOT, GAP, type Matter, type Place } from './places';
import { STONE } from './stone';

/**
 * Shares of light, where 1 is full. A Colour counts to 255 instead, so paintSlabs multiplies by
 * 255 when it goes from one to the other.
 */
type Rgb = readonly [red: number, green: number, blue: number];

export type Mode = {
  floor: [string, string, string];
  shade: Colour;
  sunlight: Rgb;
  sky: Rgb;
  /**
   * The order matters: paintSlabs picks by index, 0 for clean and 1 for mossy.
   */
  gaps: [clean: string, mossy: string];
  lamp: string;
  /**
   * Strength of the glow at its middle. Halfway out 0.28 of it is left, so 0.5 has become 0.14
   * there.
   */
  lampShare: number;
  /**
   * From light to dark. The drain uses them the other way round, darkest at its upper rim, which
   * makes it look sunken.
   */
  iron: [string, string, string];
  /** How much the light falls off towards the lower right. */
  fade: [number, number];
  /** How much more of it clean stone gives back. */
  clean: number;
};

export const MODES: Record<'light' | 'dark', Mode> = {
  light: {
    floor: ['#F3CE97', '#E8B877', '#D19F61'],
    shade: [96, 58, 24],
    sunlight: [0.64, 0.59, 0.5],
    sky: [0.52, 0.53, 0.55],
    gaps: ['#A88B69', '#565C45'],
    lamp: '#FFF3D6',
    lampShare: 0.5,
    iron: ['#7A5B43', '#5A3F2C', '#3A2719'],
    fade: [0.03, 0.14],
    clean: 1,
  },
  dark: {
    floor: ['#6B4A2D', '#47301F', '#291C14'],
    shade: [10, 6, 6],
    sunlight: [0.7, 0.58, 0.42],
    sky: [0.3, 0.31, 0.36],
    gaps: ['#54432F', '#24291F'],
    lamp: '#FFC47A',
    lampShare: 0.34,
    iron: ['#4E3B2D', '#35261C', '#1E1510'],
    fade: [0.2, 0.3],
    clean: 1.22,
  },
};

/** Clean and dirty, how the matter is drawn out, and how round its corners are. */
const ROCKS: Record<Matter, { clean: Rgb; mossy: Rgb; fibre: readonly [number, number]; vein: number; corner: number }> = {
  stone: { clean: [0.985, 0.915, 0.8], mossy: [0.545, 0.58, 0.46], fibre: [1, 1], vein: 0, corner: 11 },
  wood: { clean: [0.93, 0.69, 0.45], mossy: [0.5, 0.55, 0.47], fibre: [1.1, 0.05], vein: 1, corner: 5 },
  metal: { clean: [0.66, 0.8, 0.88], mossy: [0.68, 0.44, 0.31], fibre: [0.05, 1.6], vein: 0.3, corner: 8 },
};

/** All slabs, clean or mossy, as they lie in the place. */
export function drawSlabs(canvas: SkCanvas, { slabs, round, kind }: Place, grain: SkShader, mode: Mode, mossy: boolean) {
  const paint = newPaint();
  const { clean, mossy: green, fibre, vein, corner: edge } = ROCKS[kind.matter];
  const slab = (x: number, y: number, halfX: number, halfY: number, corner: number, hole: number, seed: number) => {
    const rock = mossy ? green : clean;
    // The first hash makes the whole slab lighter or darker, the second tints it: c - 1 is -1, 0
    // and 1, so red and blue move against each other and green stays. With both at 0.5 the factor
    // is exactly 1; a second hash of 0.9 takes 0.012 from red and gives it to blue.
    const tone = rock.map((share, c) => share * (0.955 + 0.09 * hash01(seed) + 0.03 * (hash01(seed + 7) - 0.5) * (c - 1)));
    const cut = [round.x, round.y, hole, 0];
    // The shader reads its numbers as one flat list, so their order and count must match what
    // STONE declares. A change here needs the same change there.
    const uniforms = [x, y, halfX, halfY, ...cut, corner, 310 * hash01(seed + 3), 270 * hash01(seed + 5), ...tone];
    const sun = mode.sunlight.map((share) => share * (mossy ? 1 : mode.clean));
    const shader = STONE.makeShaderWithChildren(
      [...uniforms, ...sun, ...mode.sky, mossy ? 1 : 0, mossy ? 11 : 8.5, ...fibre, vein],
      [grain],
    );
    paint.setShader(shader);
    // One point larger on each side than the slab, so the shader also gets the pixels just beyond
    // the edge.
    canvas.drawRect(Skia.XYWHRect(x - halfX - 1, y - halfY - 1, 2 * halfX + 2, 2 * halfY + 2), paint);
  };
  slabs.forEach(({ x, y, width, height }, n) => {
    // The seed is the slab's index plus one, the same for both pictures, so a slab keeps its tone
    // variation and grain when the moss goes. Without a round stone the radius is -99 and the hole
    // becomes -93, still negative.
    slab(x + width / 2, y + height / 2, width / 2, height / 2, edge, round.radius + GAP, n + 1);
    if (kind.matter === 'metal') rivets(canvas, x, y, width, height, mossy);
  });
  // A square whose corners are as round as half its side is a circle. Seed 40 lies beyond those of
  // the slabs, of which a place has 12 at most.
  if (round.radius > 0) slab(round.x, round.y, round.radius, round.radius, round.radius, -999, 40);
}

/** Plates are held by a rivet in each corner. */
function rivets(canvas: SkCanvas, x: number, y: number, width: number, height: number, mossy: boolean) {
  const [lit, mid, low] = mossy ? ['#C08A66', '#8F5B40', '#4E2C1E'] : ['#F4FBFF', '#9FBBC9', '#4F6B7B'];
  for (const [rx, ry] of [
    [x + 15, y + 15],
    [x + width - 15, y + 15],
    [x + 15, y + height - 15],
    [x + width - 15, y + height - 15],
  ]) {
    canvas.drawCircle(rx + 1.5, ry + 2, 5.6, fill('#1A1210', 0.4, 1.6));
    // The light's centre sits 2.6 points to the upper left of the rivet's. The far rim is
    // therefore about 7.6 away, which is where the gradient reaches its darkest colour.
    const ball = around([rx - 1.6, ry - 2], 7.5, [
      [0, lit],
      [0.45, mid],
      [1, low],
    ]);
    canvas.drawCircle(rx, ry, 5, ball);
  }
}

/** The place as the shader needs it, with the floor at its foot: clean with what was hidden, or mossy. */
export function paintSlabs(
  place: Place,
  room: Still,
  grain: SkShader,
  mode: Mode,
  mossy: boolean,
  detail: number,
  hidden?: (canvas: SkCanvas) => void,
): SkImage {
  const { width, height, slabs, x, y, kind } = place;
  const { clean, mossy: green, corner } = ROCKS[kind.matter];
  return paintStill(
    [0, 0, width, height + FOOT],
    (canvas) => {
      canvas.save();
      // The room is painted in window coordinates and this picture starts at the place's corner,
      // so the room is moved back by that much.
      canvas.translate(-x, -y);
      drawStill(canvas, room, newPaint());
      canvas.restore();
      // The slabs are thick: their front can be seen.
      const [red, leaf, blue] = (mossy ? green : clean).map((share, c) => 255 * share * (0.42 * mode.sunlight[c] + 0.62 * mode.sky[c]));
      // A flat colour for the fronts, which do not go through the shader. Clean stone in the light
      // mode gets a red of 255 × 0.985 × 0.591, about 148.
      const rock: Colour = [red, leaf, blue];
      for (const slab of slabs) {
        // Only the lowest row shows its front. In a patio 703 high those slabs end at 703 and the
        // row above at about 561; the one point allows for rounding.
        if (slab.y + slab.height < height - 1) continue;
        // Starts 30 points above the foot so that the slab, drawn later, hides its upper end. Only
        // FACE points stay in sight.
        const front = Skia.RRectXY(Skia.XYWHRect(slab.x, slab.y + slab.height - 30, slab.width, 30 + FACE), corner, corner);
        canvas.drawRRect(
          front,
          across(
            [0, height - 4],
            [0, height + FACE],
            [
              [0, rock],
              [1, mix(rock, mode.shade, 0.45)],
            ],
          ),
        );
      }
      // Drawn before the slabs, so it is seen only between them. It ends 7 points above the foot
      // and leaves the fronts below uncovered.
      canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(1, 1, width - 2, height - 8), 10, 10), fill(mode.gaps[mossy ? 1 : 0]));
      drawSlabs(canvas, place, grain, mode, mossy);
      // After the slabs and before the light, so that the same light falls on the carving.
      hidden?.(canvas);
      // The lamp, or the sun, stands at the upper left.
      const [near, far] = mode.fade;
      const top = Skia.PathBuilder.Make()
        .addRRect(Skia.RRectXY(Skia.XYWHRect(0, 0, width, height + FACE), 11, 11))
        .detach();
      // The lamp's colour has faded to nothing at 0.4, where the shade starts from nothing. The
      // two stops there change the colour while it cannot be seen.
      canvas.drawPath(
        top,
        across(
          [0, 0],
          [0.8 * width, height],
          [
            [0, mode.lamp, near],
            [0.4, mode.lamp, 0],
            [0.4, mode.shade, 0],
            [1, mode.shade, far],
          ],
        ),
      );
    },
    detail,
  ).image;
}

/** Where the drain lies: below the place, as broad. */
export const drainOf = ({ x, y, width, height }: Place) => ({ x: x + 6, y: y + height + FOOT - 9, width: width - 12, height: 17 });

/** The floor, the thickness of the slabs and their shadow, and the drain. */
export function paintRoom({ width, height }: PlayArea, place: Place, mode: Mode): Still {
  const { floor, shade, lamp, lampShare, iron } = mode;
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      canvas.drawPaint(
        across(
          [0, 0],
          [0.7 * width, height],
          [
            [0, floor[0]],
            [0.45, floor[1]],
            [1, floor[2]],
          ],
        ),
      );
      const glow = around([0.1 * width, 0.03 * height], 0.75 * height, [
        [0, lamp, lampShare],
        [0.5, lamp, 0.28 * lampShare],
        [1, lamp, 0],
      ]);
      canvas.drawPaint(glow);
      const { x, y, width: wide, height: high } = place;
      // A broad shadow and a tight one, both pushed to the lower right, away from the lamp.
      canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(x + 8, y + 12, wide + 6, high + 22), 12, 12), fill(shade, 0.42, 13));
      canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(x + 2, y + 4, wide, high + 9), 9, 9), fill(shade, 0.5, 3));
      const drain = drainOf(place);
      const trough = Skia.RRectXY(Skia.XYWHRect(drain.x, drain.y, drain.width, drain.height), 8.5, 8.5);
      canvas.drawRRect(
        trough,
        across(
          [0, drain.y],
          [0, drain.y + drain.height],
          [
            [0, iron[2]],
            [0.3, iron[1]],
            [1, iron[0]],
          ],
        ),
      );
      inside(canvas, Skia.PathBuilder.Make().addRRect(trough).detach(), () => {
        // A drain 376 wide gets 25 slots, about 15 points apart. The first lies half a step in, so
        // both ends keep the same margin.
        const count = Math.round(drain.width / 15);
        for (let n = 0; n < count; n++) {
          const at = drain.x + ((n + 0.5) * drain.width) / count;
          canvas.drawLine(at, drain.y + 5, at, drain.y + drain.height - 5, line('#0D0806', 5.4, 0.85));
          canvas.drawLine(at + 0.9, drain.y + 6, at + 0.9, drain.y + drain.height - 4, line(iron[0], 1, 0.6));
        }
      });
    },
    1.5,
  );
}
