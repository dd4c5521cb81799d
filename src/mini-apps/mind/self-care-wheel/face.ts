import { BlendMode, type SkCanvas, type SkFont, type SkImage } from '@shopify/react-native-skia';
import { around, channels, fill, inside, line, newPaint, placed } from '@/kit/canvas/brush';
import { drawStill, paintStill, SHARP } from '@/kit/canvas/still';
import { textWidth } from '@/kit/canvas/textWidth';
import { mix, WHITE } from '@/kit/numbers/colour';
import { rng } from '@/kit/numbers/random';
import { type Cat, catOf, IDEAS } from './ideas';
import { fitLabel, PITCH, type WheelSize } from './layout';
import { segOf } from './spin';
import { grain, sector } from './stand';

export const FONT_SIZE = 28;
const TOP = Math.PI / 2;
const HAIRS = 26;
/** What a brush leaves, light or dark. The face has hundreds of them: new paints for each took a phone a third of a second. */
const TRACES = [line('#FFFAEC', 1), line('#46240C', 1)];

/** Neighbours of one kind take turns with its lighter and its deeper colour. */
function colourOf(ideas: readonly number[], i: number) {
  const { cat } = IDEAS[ideas[i]];
  const { color, deep } = catOf(cat) as Cat;
  return i % 2 && IDEAS[ideas[i - 1]].cat === cat ? deep : color;
}

/** The turning face, around (0, 0): painted boards with the names of their ideas. */
export function paintFace(canvas: SkCanvas, wheel: WheelSize, ideas: readonly number[], font: SkFont, wood: SkImage | null) {
  const seg = segOf(ideas.length);
  // Their paint is soft: with half the pixels they are there in a quarter of the time. Lines and letters have them all.
  const reach = wheel.radius + 1;
  const boards = paintStill([-reach, -reach, 2 * reach, 2 * reach], (under) => paintBoards(under, wheel, ideas, seg, wood), SHARP / 2);
  drawStill(canvas, boards, newPaint());
  boards.image.dispose();
  for (const border of [line('#462D0F', 3, 0.35), line('#E9CF93', 1.3)]) {
    for (let i = 0; i < ideas.length; i++) {
      placed(canvas, [0, 0], i * seg - TOP, () => canvas.drawLine(wheel.hub, 0, wheel.radius, 0, border));
    }
  }
  ideas.forEach((idea, i) => {
    placed(canvas, [0, 0], (i + 0.5) * seg - TOP, () => paintLabel(canvas, IDEAS[idea].label, wheel, seg, font));
  });
}

function paintBoards(canvas: SkCanvas, wheel: WheelSize, ideas: readonly number[], seg: number, wood: SkImage | null) {
  const board = sector(-seg / 2, seg / 2, wheel.hub, wheel.radius);
  const random = rng(7);
  ideas.forEach((_, i) => {
    placed(canvas, [0, 0], (i + 0.5) * seg - TOP, () =>
      inside(canvas, board, () => {
        paintBoard(canvas, wheel, colourOf(ideas, i), seg, wood, random);
        canvas.drawPath(board, line('#46260A', 7, 0.26, 2.2)); // a little rounded towards its neighbours
      }),
    );
  });
}

function paintBoard(canvas: SkCanvas, { radius, hub }: WheelSize, colour: string, seg: number, wood: SkImage | null, random: () => number) {
  const paint = around([0, 0], radius, [
    [0, mix(channels(colour), WHITE, 0.55)],
    [0.5, colour],
    [1, colour],
  ]);
  canvas.drawPaint(paint);
  if (wood) {
    // The grain shows through the paint, another piece of the plank on each board.
    canvas.save();
    canvas.translate(-random() * 900, -random() * 900);
    canvas.drawPaint(grain(wood, 0.42, 0.34, BlendMode.SoftLight));
    canvas.restore();
  }
  // The brush went outwards, and its hairs left traces.
  for (let n = 0; n < HAIRS; n++) {
    const y = (random() - 0.5) * 2 * radius * Math.sin(seg / 2);
    const x = hub + random() * radius * 0.6;
    const hair = TRACES[random() < 0.5 ? 0 : 1];
    hair.setStrokeWidth(0.4 + 1.4 * random());
    hair.setAlphaf(0.03 + 0.06 * random());
    canvas.drawLine(x, 0.8 * y, x + radius * (0.2 + 0.4 * random()), y, hair);
  }
}

/** Reads outwards from the hub. */
function paintLabel(canvas: SkCanvas, label: string, wheel: WheelSize, seg: number, font: SkFont) {
  const { lines, size } = fitLabel(label, (text) => textWidth(font, text) / FONT_SIZE, wheel, seg);
  const [ink, glint] = [fill('#2A2420'), fill('#FFFAEB', 0.4)];
  canvas.save();
  canvas.translate(wheel.labelEnd, 0);
  canvas.scale(size / FONT_SIZE, size / FONT_SIZE);
  lines.forEach((text, i) => {
    const x = -textWidth(font, text);
    const y = FONT_SIZE * (0.36 + PITCH * (i - (lines.length - 1) / 2));
    canvas.drawText(text, x + 0.8, y + 1.7, glint, font);
    canvas.drawText(text, x, y, ink, font);
  });
  canvas.restore();
}
