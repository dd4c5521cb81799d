import { BlendMode, ClipOp, type SkCanvas, type SkImage } from '@shopify/react-native-skia';
import { FRAME, SILL } from '@/engine/games/window-cleaning/shipped';
import { block } from '@/engine/shared/outdoors/scenery';
import { across, fill, inside, line, newPaint, polygon } from '@/kit/canvas/brush';
import { type Colour, WHITE } from '@/kit/numbers/colour';
import { type Matter, surface } from '../../shared/wood/matter';

/** Pale pine: the game turns it into other woods and paints. */
const PINE: Matter = { of: 'wood', pale: [250, 220, 168], deep: [214, 160, 96] };
const SHADOW: Colour = [44, 34, 30];

type Point = readonly [number, number];
type Box = { x: number; y: number; width: number; height: number };
const rounded = (rect: Box, round: number) => ({ rect, rx: round, ry: round });
const grown = ({ x, y, width, height }: Box, by: number) => ({ x: x - by, y: y - by, width: width + 2 * by, height: height + 2 * by });

export function drawFrame(canvas: SkCanvas, wood: SkImage) {
  const { width, height, margin, bar } = FRAME;
  const outer = grown({ x: 0, y: 0, width, height }, -margin);
  const glass = grown(outer, -bar);
  canvas.drawRRect(rounded({ ...outer, x: outer.x + 5, y: outer.y + 8, width: outer.width + 2 }, 14), fill(SHADOW, 0.42, 6));

  // Four boards that meet in the corners; the light falls on them from the upper left.
  const corners = ({ x, y, width: w, height: h }: Box): Point[] => [
    [x, y],
    [x + w, y],
    [x + w, y + h],
    [x, y + h],
  ];
  const [far, near] = [corners(outer), corners(glass)];
  const light: [Point, Point][] = [
    [far[0], [far[0][0], near[0][1]]],
    [near[1], [far[1][0], near[1][1]]],
    [near[2], [near[2][0], far[2][1]]],
    [far[0], [near[0][0], far[0][1]]],
  ];
  canvas.save();
  canvas.clipRRect(rounded(outer, 13), ClipOp.Intersect, true);
  for (let side = 0; side < 4; side++) {
    const next = (side + 1) % 4;
    const board = polygon([far[side], far[next], near[next], near[side]]);
    canvas.drawPath(board, surface(PINE, wood, { x: 90 + 170 * side, y: 40 + 90 * side, turn: side % 2 ? 90 : 0 }));
    const round = across(...light[side], [
      [0, WHITE, 0.56],
      [0.3, WHITE, 0.18],
      [0.6, SHADOW, 0.02],
      [1, SHADOW, 0.36],
    ]);
    canvas.drawPath(board, round);
    canvas.drawLine(...far[side], ...near[side], line(SHADOW, 1.1, 0.34));
  }
  canvas.restore();
  canvas.drawRRect(rounded(grown(outer, -1), 12), line(WHITE, 1.2, 0.4));
  canvas.drawRRect(rounded(grown(glass, 1.5), 6), line(SHADOW, 3, 0.42));

  // Within is the glass, with the frame's shadow on it.
  canvas.drawRRect(rounded(glass, 5), newPaint(BlendMode.Clear));
  canvas.save();
  canvas.clipRRect(rounded(glass, 5), ClipOp.Intersect, true);
  const shade = (to: Point) =>
    across([glass.x, glass.y], to, [
      [0, '#0A1020', 0.46],
      [0.35, '#0A1020', 0.15],
      [1, '#0A1020', 0],
    ]);
  canvas.drawRect({ ...glass, height: 24 }, shade([glass.x, glass.y + 24]));
  canvas.drawRect({ ...glass, width: 17 }, shade([glass.x + 17, glass.y]));
  canvas.restore();
}

/** A thick board to put things on: its top, seen from a little above, and its round front edge. */
export function drawSill(canvas: SkCanvas, wood: SkImage) {
  const { width, deep, lip } = SILL;
  const front = deep - lip;
  canvas.drawRect({ x: -30, y: front + 4, width: width + 60, height: lip + 6 }, fill(SHADOW, 0.46, 7));
  const top = polygon([
    [16, 0],
    [width - 16, 0],
    [width + 4, front],
    [-4, front],
  ]);
  inside(canvas, top, () => {
    canvas.drawPaint(surface(PINE, wood, { x: 10, y: 500 }));
    canvas.drawPaint(
      across(
        [0, 0],
        [0, front],
        [
          [0, SHADOW, 0.5],
          [0.25, SHADOW, 0.14],
          [1, WHITE, 0.32],
        ],
      ),
    );
  });
  inside(canvas, block(-20, front, width + 40, lip, 7), () => {
    canvas.drawPaint(surface(PINE, wood, { x: 60, y: 620 }));
    canvas.drawPaint(
      across(
        [0, front],
        [0, deep],
        [
          [0, WHITE, 0.66],
          [0.3, WHITE, 0.08],
          [0.55, SHADOW, 0.06],
          [1, SHADOW, 0.5],
        ],
      ),
    );
  });
}
