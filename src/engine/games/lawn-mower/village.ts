/*
 * Paints the still picture around the lawn: ground and glow first, then a grid of garden lots with
 * stones, slab, pattern and house, and last the trees, which therefore cover whatever they
 * overlap. Each lot gets a number of its own from row, column and seed, and its lawn's shape and
 * pattern follow from that number. Neighbours show either the copied path or one of four invented
 * patterns. Lots and trees beyond the visible reach are skipped.
 */
import { ClipOp, type SkCanvas, type SkImage, Skia, type SkRRect } from '@shopify/react-native-skia';
import { across, around, evenly, fill, line, newPaint, oval, placed } from '@/kit/canvas/brush';
import { drawStill, type Still, stillOf } from '@/kit/canvas/still';
import { mix, rgba } from '@/kit/numbers/colour';
import { hash01 } from '@/kit/numbers/random';
import { drawSlab } from '../../shared/turf/slab';
import type { Shape } from './gardens';
import { CUT, HOUSE, LAWN, TREE } from './looks';
import { liesAt } from './rows';
import { DARK, LIGHT, unpacked } from './world';

/** From one garden to the next, across and down. */
export const LOT = { width: 452, height: 990 } as const;
const ROOM = {
  light: { table: ['#E6EBC6', '#D3DCAE', '#B4C190'], stone: '#F4F0DE', shade: '#4A5A2E', light: 0.5 },
  dark: { table: ['#2E3B2B', '#222E24', '#161F1A'], stone: '#59624F', shade: '#060B08', light: 0.08 },
} as const;

/** The outline of a lawn around its own middle. */
export function outlineOf(shape: Shape, grow = 0): SkRRect {
  const high = shape === 'round' ? LAWN.width : LAWN.height;
  // Size and radius grow by the same amount, so a grown outline keeps an even distance all around.
  // For the round lawn the radius is half the side, which makes the rectangle a circle.
  const round = (shape === 'round' ? LAWN.width / 2 : LAWN.round) + grow;
  return Skia.RRectXY(Skia.XYWHRect(-LAWN.width / 2 - grow, -high / 2 - grow, LAWN.width + 2 * grow, high + 2 * grow), round, round);
}

const GREENS = {
  side: ['#5E9A45', '#41802F', '#2C5E25'],
  edge: ['#8DBF5E', '#66A344', '#4C8A38'],
  top: ['#B5DC7C', '#79B54F', '#5E9C42'],
};

/** Our last pattern, as somebody remembers it who only saw it over the hedge. */
function drawCopied(canvas: SkCanvas, shape: Shape, path: readonly number[], own: number) {
  canvas.save();
  canvas.clipRRect(outlineOf(shape), ClipOp.Intersect, true);
  canvas.drawPaint(fill(rgba(DARK, 1)));
  // The clip is set before the turn and the scaling, so only the pattern is askew while the lawn's
  // edge stays where it is. The 5 and -4 are degrees.
  canvas.rotate(own % 2 ? 5 : -4, 0, 0);
  canvas.scale(1.08, 1.08);
  // Needs at least one place in the path. The first stroke then goes from that place to itself.
  let from = unpacked(path[0]);
  for (const one of path) {
    const to = unpacked(one);
    // Places 60 or more apart are not joined, or a stroke would run across grass between two
    // separate stretches of mowing. `from` moves on all the same, so the next stroke begins after
    // the gap.
    if (Math.hypot(to.x - from.x, to.y - from.y) < 60) {
      const wobble = 5 * Math.sin(0.03 * to.y + own);
      canvas.drawLine(from.x + wobble, from.y, to.x + wobble, to.y, line(rgba(mix(DARK, LIGHT, 0.9 * liesAt(to.angle)), 1), 2 * CUT));
    }
    from = to;
  }
  canvas.restore();
}

/** How others have mown. */
function drawPattern(canvas: SkCanvas, shape: Shape, seed: number) {
  canvas.save();
  canvas.clipRRect(outlineOf(shape), ClipOp.Intersect, true);
  const deep = fill(rgba(DARK, 1), 1, 1.6);
  canvas.drawPaint(fill(rgba(DARK, 1)));
  const light = fill(rgba(mix(LIGHT, DARK, 0.22), 1), 1, 2.4);
  const kind = seed % 4;
  // Rings go from the largest, radius 306, down to 34, because each one covers the middle of the
  // one before. The other kinds lay light stripes 33 wide at every 66, and the dark ground shows
  // between them.
  if (kind === 2) for (let r = 9; r > 0; r--) canvas.drawCircle(0, 0, r * 34, r % 2 ? light : deep);
  else
    placed(canvas, [0, 0], [0, 0.7, 0, Math.PI / 2][kind], () => {
      for (let i = -12; i < 12; i += 2) canvas.drawRect(Skia.XYWHRect(i * 33, -420, 33, 840), light);
    });
  canvas.restore();
}

const part = (image: SkImage, { x, y, width, height }: { x: number; y: number; width: number; height: number }): Still =>
  stillOf(image, [x, y, width, height]);

/** All gardens around ours, whose middle is at the origin. Ours is a bare slab. */
export function drawVillage(
  canvas: SkCanvas,
  shape: Shape,
  seed: number,
  dark: boolean,
  houses: SkImage,
  trees: SkImage,
  copied: readonly number[],
  /** How far to both sides, up and down one sees. */
  [wide, high]: readonly [number, number],
) {
  const { table, stone, shade, light } = ROOM[dark ? 'dark' : 'light'];
  canvas.drawPaint(across([-700, -1300], [700, 1400], evenly(table)));
  canvas.drawPaint(
    around([-260, -420], 900, [
      [0, '#FFFFFF', light],
      [1, '#FFFFFF', 0],
    ]),
  );
  const [house, tree] = [part(houses, HOUSE), part(trees, TREE)];
  const paint = newPaint();
  // Each row scales one channel and leaves alpha alone. Blue loses least, so white becomes about
  // 107, 117, 143. Houses and trees share this paint.
  if (dark) paint.setColorFilter(Skia.ColorFilter.MakeMatrix([0.42, 0, 0, 0, 0, 0, 0.46, 0, 0, 0, 0, 0, 0.56, 0, 0, 0, 0, 0, 1, 0]));
  const stamp = (still: Still, x: number, y: number, size: number) => {
    canvas.save();
    canvas.translate(x, y);
    canvas.scale(size, size);
    drawStill(canvas, still, paint);
    canvas.restore();
  };
  for (let row = -2; row <= 2; row++)
    for (let col = -2; col <= 2; col++) {
      // Across, half a lot is enough of a margin. Down it is 700 instead of 495, because the house
      // stands 560 below the middle of its lawn and would otherwise vanish while still in sight.
      if (Math.abs(col * LOT.width) - LOT.width / 2 > wide || Math.abs(row * LOT.height) - 700 > high) continue;
      // Five columns and a step of 5 per row give every lot a different number. With seed 0 the
      // lot to our right has 14, and 14 % 4 is 2: a round lawn. drawPattern takes the same
      // remainder for its rings, so an invented pattern on a round neighbour is always rings;
      // change both together.
      const own = 5 * row + col + 13 + seed;
      const ours = row === 0 && col === 0;
      const kind: Shape = ours ? shape : own % 4 === 2 ? 'round' : 'long';
      canvas.save();
      canvas.translate(col * LOT.width, row * LOT.height);
      // stepping stones from the door
      for (let i = 0; i < 5; i++) {
        const [x, y] = [8 * Math.sin(2.1 * i + own), 294 + 36 * i];
        canvas.drawOval(oval(x + 3, y + 4, 23, 12), fill(shade, 0.28, 3));
        canvas.drawOval(oval(x, y + 2.5, 22, 11), fill(shade, 0.35));
        canvas.drawOval(oval(x, y, 22, 11), fill(stone));
      }
      if (ours && dark) canvas.drawRRect(outlineOf(kind, 16), fill('#DDEB9A', 0.3, 30)); // the lawn is lit
      drawSlab(canvas, (grow) => outlineOf(kind, grow), shade, GREENS);
      if (!ours) {
        // A path of 40 places or fewer is too little to copy, and the invented patterns step in.
        // This also keeps an empty path away from drawCopied.
        if (copied.length > 40) drawCopied(canvas, kind, copied, own);
        else drawPattern(canvas, kind, own);
        // Laid over the finished pattern and a little beyond its edge, so that at night the
        // neighbours are dimmer than our lit lawn.
        if (dark) canvas.drawRRect(outlineOf(kind, 5), fill('#0A1A1C', 0.52));
      }
      canvas.drawOval(oval(22, 578, 104, 62), fill(shade, 0.42, 16));
      if (dark) canvas.drawOval(oval(0, 612, 84, 34), fill('#FFC46B', 0.42, 20)); // somebody is at home
      stamp(house, 0, 560, 1);
      canvas.restore();
    }
  const plants: [number, number, number][] = [];
  for (let row = -2; row <= 2; row++)
    for (let col = -3; col <= 2; col++)
      for (let i = 0; i < 5; i++) {
        const own = 31 * row + 7 * col + i + 100;
        // Half a column further puts the trees on the borders between lots. With hash01 between 0
        // and 1 they stray up to 13 across and 30 down, and their size runs from 0.8 to 1.2.
        plants.push([
          (col + 0.5) * LOT.width + 26 * (hash01(own) - 0.5),
          row * LOT.height + [-300, -60, 150, 400, 600][i] + 60 * (hash01(own + 0.3) - 0.5),
          0.8 + 0.4 * hash01(own + 0.6),
        ]);
      }
  // Five smaller ones at fixed places around our own lawn, measured from its middle.
  plants.push([-124, -288, 0.62], [-82, -280, 0.42], [136, -286, 0.55], [-138, 330, 0.72], [140, 346, 0.6]);
  // Sorted from far to near, so that a tree lower in the picture covers those behind it.
  for (const [x, y, size] of plants.sort((a, b) => a[1] - b[1])) {
    if (Math.abs(x) > wide + 60 || Math.abs(y) > high + 80) continue;
    canvas.drawOval(oval(x + 13 * size, y + 5 * size, 33 * size, 17 * size), fill(shade, 0.42, 6 * size));
    stamp(tree, x, y, size);
  }
}
