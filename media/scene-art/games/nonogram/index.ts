import { ClipOp, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { FINDS } from '@/engine/games/nonogram/finds';
import { freeEnamel, pour, pourEnamel } from '@/engine/games/nonogram/melt';
import { CROWD, FRIEZE, SQUARE } from '@/engine/games/nonogram/sheet';
import { across, around, fill, line } from '@/kit/canvas/brush';
import { BLACK, type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { pictureOf } from '../../picture';
import { disc, render } from '../../shared/solids/stone';
import { drawFrieze } from './frieze';

const view = { width: SQUARE.width, height: SQUARE.height, x: SQUARE.x, y: SQUARE.y + 6, detail: SQUARE.detail, steep: 1.15, fine: 3 };

/** A square of enamel, a little proud of its hollow. */
function drawSquare(canvas: SkCanvas, left: number, colour: Colour) {
  const half = 0.45 * SQUARE.detail;
  const [x, y] = [left + SQUARE.x, SQUARE.y];
  const form = (down: number, inset = 0) =>
    Skia.RRectXY(Skia.XYWHRect(x - half + inset, y - half + down + inset, 2 * (half - inset), 2 * (half - inset)), 17 - inset, 17 - inset);
  canvas.drawRRect(form(11), fill([40, 20, 12], 0.4, 3));
  canvas.drawRRect(form(7), fill(mix(colour, BLACK, 0.5)));
  const face = form(-2);
  canvas.drawRRect(
    face,
    across(
      [x - half, y - half],
      [x + 0.5 * half, y + half],
      [
        [0, mix(colour, WHITE, 0.16)],
        [0.5, colour],
        [1, mix(colour, BLACK, 0.12)],
      ],
    ),
  );
  canvas.save();
  canvas.clipRRect(face, ClipOp.Intersect, true);
  canvas.drawRRect(form(-9, -6), line(mix(colour, BLACK, 0.55), 15, 0.7, 5));
  canvas.translate(5, 6);
  canvas.drawRRect(form(-2, -1), line(mix(colour, [226, 240, 255], 0.62), 9, 0.95, 3.4));
  canvas.restore();
  canvas.drawRRect(
    form(-2, 9),
    across(
      [x - half, y - half],
      [x + half, y + half],
      [
        [0, mix(colour, WHITE, 0.13)],
        [0.6, colour],
        [1, mix(colour, BLACK, 0.06)],
      ],
    ),
  );
  canvas.drawOval(
    Skia.XYWHRect(x - half + 8, y - half + 6, 26, 9),
    around([x - half + 21, y - half + 10], 14, [
      [0, WHITE, 0.95],
      [0.5, WHITE, 0.5],
      [1, WHITE, 0],
    ]),
  );
}

function drawSquares(canvas: SkCanvas) {
  drawSquare(canvas, 0, [60, 90, 124]);
  drawSquare(canvas, SQUARE.width, [55, 83, 116]);
  const pin = [{ of: { colour: [214, 166, 116] as const, gloss: 0.3 }, far: disc(0, 0.14, 0.17, 0.07) }];
  canvas.drawImage(render(pin, view), 2 * SQUARE.width, 0);
}

/** Each find in its colours, as the melted enamel leaves it. */
function drawFinds(canvas: SkCanvas) {
  FINDS.forEach((find, n) => {
    const enamel = pourEnamel(find);
    const whole = find.rows.length + 2 * CROWD.room;
    const look = pour(enamel, 1, whole / CROWD.place, false);
    enamel.paint.setShader(look);
    canvas.save();
    canvas.translate((n % CROWD.columns) * CROWD.place, Math.floor(n / CROWD.columns) * CROWD.place);
    canvas.scale(CROWD.place / whole, CROWD.place / whole);
    canvas.translate(CROWD.room, CROWD.room);
    canvas.drawRect({ x: -CROWD.room, y: -CROWD.room, width: whole, height: whole }, enamel.paint);
    canvas.restore();
    look.dispose();
    freeEnamel(enamel);
  });
}

export const pictures = {
  'nonogram-squares': { width: 3 * SQUARE.width, height: SQUARE.height, quality: 86, draw: drawSquares },
  'nonogram-finds': {
    width: CROWD.columns * CROWD.place,
    height: Math.ceil(FINDS.length / CROWD.columns) * CROWD.place,
    quality: 84,
    draw: drawFinds,
  },
  'nonogram-frieze': pictureOf({ ...FRIEZE }, 78, drawFrieze),
};
