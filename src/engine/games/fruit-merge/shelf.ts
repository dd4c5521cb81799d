import { type SkCanvas, type SkImage, Skia, type SkPaint } from '@shopify/react-native-skia';
import { across, fill, line, shape } from '@/kit/canvas/brush';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { BOWL } from './bowl';
import { KINDS } from './fruits';
import { BOILING, type Jar } from './jars';
import { drawKind } from './ladder';

export type ShelfArt = {
  board: Still;
  glass: Still;
  lids: Still[];
  jam: SkPaint[];
  /** What is on the labels. */
  fruits: SkImage;
};

/** The inside of a jar that stands on 0, 0, and how far it is to the next. */
const INSIDE = { left: -11, top: -26, width: 22, height: 24 };
const APART = 33;
const FIRST = -BOWL.half + 21;
const BOARD = [-BOWL.half - 8, -4, 2 * BOWL.half + 16, 26] as const;
const JAR = [-17, -44, 34, 48] as const;

function paintBoard(canvas: SkCanvas) {
  const wide = 2 * BOWL.half;
  canvas.drawRect(Skia.XYWHRect(6 - BOWL.half, 5, wide - 6, 9), fill('#240D1E', 0.45, 4));
  const wood = across(
    [0, 0],
    [0, 7],
    [
      [0, '#E9BC86'],
      [0.35, '#C98F5C'],
      [1, '#8F5A3C'],
    ],
  );
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-BOWL.half, 0, wide, 7), 3, 3), wood);
}

/** Clear and thick, with a light on its left side, and room for a label. */
function paintGlass(canvas: SkCanvas) {
  const body = Skia.RRectXY(Skia.XYWHRect(-12, -29, 24, 29), 4.5, 4.5);
  const round = across(
    [-12, 0],
    [12, 0],
    [
      [0, '#2A0A1E', 0.5],
      [0.1, '#2A0A1E', 0.1],
      [0.3, '#FFFFFF', 0.16],
      [0.5, '#FFFFFF', 0],
      [0.82, '#2A0A1E', 0.16],
      [1, '#2A0A1E', 0.55],
    ],
  );
  canvas.drawRRect(body, round);
  for (let bit = 0; bit < 46; bit++) {
    const [x, y] = [-10 + 20 * hash01(bit), -24 + 21 * hash01(bit + 50)];
    canvas.drawCircle(x, y, 0.3 + 0.45 * hash01(bit + 100), fill(bit % 2 ? '#FFFFFF' : '#4A0A1E', bit % 2 ? 0.22 : 0.16));
  }
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-11.5, -2.6, 23, 2.4), 2, 1.2), fill('#FFFFFF', 0.3, 0.4));
  canvas.drawRRect(body, line('#FFF3FA', 0.7, 0.8));
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-10.4, -30.6, 20.8, 2.4), 1.2, 1.2), fill('#FFFFFF', 0.5));
  canvas.drawPath(shape('M-9.4 -24.5V-6.5'), line('#FFFFFF', 1.5, 0.75, 0.25));
  canvas.drawPath(shape('M9.6 -22V-12'), line('#FFFFFF', 0.7, 0.5, 0.2));
  const label = Skia.RRectXY(Skia.XYWHRect(-6.4, -20.4, 12.8, 13.4), 1.4, 1.4);
  canvas.drawRRect(label, fill('#2A0A1E', 0.35, 0.8));
  canvas.drawRRect(label, fill('#FFF6E6'));
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-5.7, -19.7, 11.4, 12), 1, 1), line('#D8A85C', 0.35, 0.9));
}

function paintLid(canvas: SkCanvas, [bright, deep]: readonly [string, string]) {
  const cloth = shape('M-12 -34Q0 -39 12 -34L15 -25Q11 -28 8 -25Q4 -28 0 -25Q-4 -28 -8 -25Q-11 -28 -15 -25Z');
  canvas.drawPath(
    cloth,
    across(
      [-14, -37],
      [14, -25],
      [
        [0, bright],
        [1, deep],
      ],
    ),
  );
  for (const x of [-8, -3, 3, 8]) canvas.drawPath(shape(`M${0.8 * x} -35L${x} -27`), line('#FFFFFF', 1, 0.35));
  canvas.drawPath(shape('M-12.4 -29.4Q0 -32 12.4 -29.4'), line('#F6E4CB', 1.4));
}

export const paintShelf = (fruits: SkImage, detail: number): ShelfArt => ({
  fruits,
  board: paintStill(BOARD, paintBoard, detail),
  glass: paintStill(JAR, paintGlass, detail),
  lids: (
    [
      ['#C79AD2', '#6B4779'],
      ['#FFE08A', '#C98A24'],
    ] as const
  ).map((inks) => paintStill(JAR, (canvas) => paintLid(canvas, inks), detail)),
  jam: KINDS.map(({ juice }) => fill(juice)),
});

export const shelfPictures = ({ board, glass, lids }: ShelfArt) => {
  'worklet';
  return [board, glass, ...lids];
};

/** A jar on 0, 0, in which so much is filled, from 0 to 1. `lid` is how high that still is. */
function drawJar(
  canvas: SkCanvas,
  { layers, golden }: Jar,
  filled: number,
  lid: number,
  { glass, lids, jam, fruits }: ShelfArt,
  lit: SkPaint,
) {
  'worklet';
  const high = INSIDE.height / layers.length;
  const top = Math.min(filled, 1) * INSIDE.height;
  // From above, so that each layer lies round in the one over it.
  for (let layer = layers.length - 1; layer >= 0; layer--) {
    const up = Math.min(top, (layer + 1) * high);
    if (up <= layer * high) continue;
    const y = INSIDE.top + INSIDE.height - up;
    canvas.drawRect({ x: INSIDE.left, y, width: INSIDE.width, height: up - layer * high }, jam[layers[layer]]);
    canvas.drawOval({ x: INSIDE.left, y: y - 1.2, width: INSIDE.width, height: 2.4 }, jam[layers[layer]]);
  }
  drawStill(canvas, glass, lit);
  drawKind(canvas, fruits, layers[0], 0, -13.6, 4.9, lit);
  if (lid >= 1) return;
  canvas.translate(0, -46 * lid);
  drawStill(canvas, lids[golden ? 1 : 0], lit);
}

export function drawShelf(canvas: SkCanvas, jars: readonly Jar[], art: ShelfArt, lit: SkPaint) {
  'worklet';
  drawStill(canvas, art.board, lit);
  for (let n = 0; n < jars.length; n++) {
    canvas.save();
    canvas.translate(FIRST + APART * n, 0);
    drawJar(canvas, jars[n], 1, 0, art, lit);
    canvas.restore();
  }
}

const LARGE = 5;

/** The newest jar, large, in the middle of the empty bowl, on its way to its place on the shelf. */
export function drawBoiling(canvas: SkCanvas, jars: readonly Jar[], shelf: number, since: number, art: ShelfArt, lit: SkPaint) {
  'worklet';
  const { full, closed, goes, there } = BOILING;
  const away = smoothstep(goes, there, since);
  const comes = smoothstep(0, 0.35, since);
  const size = lerp(LARGE * (0.6 + 0.4 * comes), 1, away);
  const pressed = since > closed ? 0.05 * Math.exp(-7 * (since - closed)) * Math.cos(22 * (since - closed)) : 0;
  canvas.save();
  canvas.translate(lerp(0, FIRST + APART * (jars.length - 1), away), lerp(-110, shelf, away) - 60 * Math.sin(Math.PI * away));
  canvas.scale(size * (1 + pressed), size * (1 - pressed));
  drawJar(canvas, jars[jars.length - 1], since / full, since < full ? 1 : 1 - smoothstep(full, closed, since) * 1.001, art, lit);
  canvas.restore();
}
