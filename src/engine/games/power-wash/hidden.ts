import { BlendMode, FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia } from '@shopify/react-native-skia';
import { around, colourShare, fill, inside, line, newPaint, oval, shape } from '@/kit/canvas/brush';
import { type Hidden, middleOf, PARTS, type Place } from './places';

/** Figures and letters of one stroke, in a box of 20 × 30. */
const STROKES: Record<string, string> = {
  '1': 'M4 8 L11 1 L11 29',
  '2': 'M2 8 C3 -2 18 -2 18 8 C18 15 5 20 2 29 L18 29',
  '3': 'M3 4 C10 -2 18 1 17 8 C16 13 11 14 8 14 C14 14 18 17 18 22 C18 30 6 32 2 25',
  '4': 'M14 29 L14 1 L2 20 L19 20',
  '5': 'M17 1 L5 1 L3 13 C10 9 18 12 18 20 C18 30 6 31 2 26',
  '6': 'M15 2 C7 5 2 13 2 20 C2 32 18 32 18 21 C18 12 6 11 3 18',
  '7': 'M2 1 L18 1 L8 29',
  '8': 'M10 14 C2 12 2 1 10 1 C18 1 18 12 10 14 C0 16 0 29 10 29 C20 29 20 16 10 14',
  L: 'M4 1 L4 29 L17 29',
  T: 'M1 1 L19 1 M10 1 L10 29',
  P: 'M4 29 L4 1 C20 -1 20 16 4 15',
  I: 'M10 1 L10 29',
  A: 'M2 29 L10 1 L18 29 M5 20 L15 20',
  N: 'M3 29 L3 1 L17 29 L17 1',
  S: 'M17 5 C12 -2 3 0 3 8 C3 15 17 14 17 22 C17 31 5 31 2 25',
  O: 'M10 1 C-1 1 -1 29 10 29 C21 29 21 1 10 1',
};
/** What the letters of the steps are, from the lowest up. */
const LETTERS = 'STATIONS';
const HEART = 'M0 78 C-96 8 -74 -64 -34 -62 C-14 -61 -4 -46 0 -34 C4 -46 14 -61 34 -62 C74 -64 96 8 0 78Z';
const MOON = 'M22 -70 A72 72 0 1 0 62 52 A60 60 0 1 1 22 -70Z';

/** Cut into the matter with a knife: dark towards the light, bright at the far edge. */
function carve(canvas: SkCanvas, svg: string, width: number) {
  const path = shape(svg);
  canvas.drawPath(path, line('#4A2812', width, 0.82));
  canvas.save();
  canvas.translate(1.3, 1.7);
  canvas.drawPath(path, line('#FFE3B8', 0.34 * width, 0.75));
  canvas.restore();
  canvas.drawPath(path, line('#6E4020', 0.5 * width, 0.7));
}

function drawCarved(canvas: SkCanvas, { round, carving }: Place, hidden: Hidden) {
  canvas.save();
  canvas.translate(round.x, round.y);
  const size = carving / 100;
  canvas.scale(size, size);
  if (hidden === 'heart') {
    carve(canvas, HEART, 7);
    for (const [letter, x] of [
      ['L', -46],
      ['T', 22],
    ] as const) {
      canvas.save();
      canvas.translate(x, -26);
      canvas.scale(1.25, 1.25);
      carve(canvas, STROKES[letter], 5);
      canvas.restore();
    }
    carve(canvas, 'M-8 -6 L8 -6 M0 -14 L0 2', 4.5);
  } else {
    carve(canvas, MOON, 7);
    for (const [x, y] of [
      [44, -38],
      [70, -4],
      [30, 4],
    ])
      carve(canvas, `M${x - 7} ${y} L${x + 7} ${y} M${x} ${y - 7} L${x} ${y + 7}`, 4.5);
  }
  canvas.restore();
}

const ENAMEL = ['#3F84B5', '#D9603B', '#E6A92F', '#4E8F6B'];

/** Old paint: a square for each hop, and what is written in it. */
function drawPainted(canvas: SkCanvas, place: Place, texts: string) {
  for (let part = 0; part < PARTS; part++) {
    const { x, y, width, height } = middleOf(place, part);
    const ink = ENAMEL[part % ENAMEL.length];
    const [wide, high] = [Math.min(width - 28, 1.9 * height), height - 26];
    const square = Skia.RRectXY(Skia.XYWHRect(x - wide / 2, y - high / 2, wide, high), 12, 12);
    canvas.drawRRect(square, fill(ink, 0.16));
    canvas.drawRRect(square, line(ink, 6, 0.82));
    canvas.save();
    const size = (0.5 * high) / 30;
    canvas.translate(x - 10 * size, y - 15 * size);
    canvas.scale(size, size);
    canvas.drawPath(shape(STROKES[texts[part]]), line(ink, 5, 0.9));
    canvas.restore();
  }
  // Many feet have been here.
  const worn = fill('#F4E3C6');
  worn.setShader(Skia.Shader.MakeFractalNoise(0.09, 0.09, 3, 4, 0, 0));
  worn.setColorFilter(Skia.ColorFilter.MakeMatrix([0, 0, 0, 0, 0.95, 0, 0, 0, 0, 0.87, 0, 0, 0, 0, 0.74, 0, 0, 0, 5, -2.75]));
  canvas.drawRect(Skia.XYWHRect(10, 10, place.width - 20, place.height - 20), worn);
}

/** Steel that somebody polished once: the sky lies in it. */
function drawSteel(canvas: SkCanvas, { round }: Place, rose: boolean) {
  const { x, y, radius } = round;
  const r = radius * 0.88;
  const sky = around([x - 0.5 * r, y - 0.9 * r], 2.2 * r, [
    [0, '#FFFFFF'],
    [0.3, '#D3ECF8'],
    [0.6, '#7FB6D4'],
    [1, '#3A6E90'],
  ]);
  canvas.drawOval(oval(x, y, r), sky);
  inside(
    canvas,
    Skia.PathBuilder.Make()
      .addOval(oval(x, y, r))
      .detach(),
    () => {
      for (const [dx, dy, rx, ry] of [
        [-0.3, -0.32, 0.4, 0.1],
        [-0.08, -0.42, 0.28, 0.13],
        [0.42, 0.02, 0.34, 0.08],
      ])
        canvas.drawOval(oval(x + dx * r, y + dy * r, rx * r, ry * r), fill('#FFFFFF', 0.7, 5));
      canvas.drawOval(oval(x - 0.2 * r, y + 1.24 * r, 1.3 * r, 0.62 * r), fill('#2F5A49', 0.55, 7));
    },
  );
  canvas.drawCircle(x, y, r, line('#2C4A5C', 2.4, 0.7));
  canvas.drawCircle(x + 1, y + 1.4, r - 2.5, line('#FFFFFF', 1.5, 0.6));
  if (!rose) return;
  for (let n = 0; n < 8; n++) {
    const long = n % 2 ? 0.5 * r : 0.84 * r;
    canvas.save();
    canvas.translate(x, y);
    canvas.rotate(45 * n, 0, 0);
    canvas.drawPath(shape(`M0 ${-long} L${0.13 * r} ${-0.15 * r} L0 0Z`), fill(n === 0 ? '#B4402C' : '#27465A', 0.92));
    canvas.drawPath(shape(`M0 ${-long} L${-0.13 * r} ${-0.15 * r} L0 0Z`), fill(n === 0 ? '#E8714E' : '#EEF6FA', 0.92));
    canvas.restore();
  }
}

/** A mosaic takes the light and the grain of its stone. */
function drawMosaic(canvas: SkCanvas, { round }: Place, image: SkImage, dark: boolean) {
  const paint = newPaint(BlendMode.SrcOver);
  if (dark) paint.setColorFilter(colourShare(0.66, 0.58, 0.5));
  const size = round.radius * 0.86;
  const to = Skia.XYWHRect(round.x - size, round.y - size, 2 * size, 2 * size);
  canvas.drawImageRectOptions(image, Skia.XYWHRect(0, 0, image.width(), image.height()), to, FilterMode.Linear, MipmapMode.Linear, paint);
  canvas.drawCircle(
    round.x,
    round.y,
    size,
    around([round.x, round.y], size, [
      [0, '#000000', 0],
      [0.93, '#000000', 0],
      [1, '#2A1A10', 0.3],
    ]),
  );
}

/** What lay under the moss all these years. */
export function drawHidden(canvas: SkCanvas, place: Place, mosaic: SkImage | undefined, dark: boolean) {
  const { hidden } = place.kind;
  if (mosaic) drawMosaic(canvas, place, mosaic, dark);
  else if (hidden === 'heart' || hidden === 'moon') drawCarved(canvas, place, hidden);
  else if (hidden === 'numbers' || hidden === 'letters') drawPainted(canvas, place, hidden === 'numbers' ? '12345678' : LETTERS);
  else drawSteel(canvas, place, hidden === 'rose');
}
