import { BlurStyle, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, fill, inside, line, mottle, stroke, tint } from '@/kit/canvas/brush';
import { randRange, rng } from '@/kit/numbers/random';
import { CARD_HEIGHT } from '@/mini-apps/meditation/grounding-54321/pileGeometry';

const CORNER = 14;
const STRIPE = 6;

const LOOKS = {
  dark: { paper: '#283126', wash: 0.27, lightFibre: ['#FFFFFF', 0.032], darkFibre: ['#000000', 0.1], edge: [0.2, 0.05], rim: '#FFFFFF' },
  light: { paper: '#FFFDF6', wash: 0.15, lightFibre: ['#FFFFFF', 0.45], darkFibre: ['#786032', 0.055], edge: [0.9, 0.2], rim: '#5A461E' },
} as const;

const card = (width: number, inset = 0) =>
  Skia.PathBuilder.Make()
    .addRRect({
      rect: Skia.XYWHRect(inset, inset, width - 2 * inset, CARD_HEIGHT - 2 * inset),
      rx: CORNER - inset,
      ry: CORNER - inset,
    })
    .detach();

/** A card of watercolour paper with its shadow. The colour ran into the wet paper from a stripe at its left. */
export function drawCard(canvas: SkCanvas, width: number, color: string, deep: string, mode: 'dark' | 'light') {
  const look = LOOKS[mode];
  const outline = card(width);
  for (const [down, blur, opacity] of [
    [4, 5, 0.16],
    [1, 1.2, 0.14],
  ]) {
    canvas.save();
    canvas.translate(0, down);
    canvas.drawPath(outline, fill('#000000', opacity, blur));
    canvas.restore();
  }
  inside(canvas, outline, () => {
    canvas.drawColor(tint(look.paper));
    drawWash(canvas, width, deep, look.wash);
    drawFibres(canvas, width, look);
    canvas.drawPaint(mottle(mode === 'dark' ? '#000000' : '#8A7440', [3, 3], 0.05, 4));
    drawStripe(canvas, color, deep);
  });
  const edge = across(
    [0, 0],
    [0, CARD_HEIGHT],
    [
      [0, '#FFFFFF', look.edge[0]],
      [1, look.rim, look.edge[1]],
    ],
  );
  canvas.drawPath(card(width, 0.5), stroke(edge, 1));
}

function drawWash(canvas: SkCanvas, width: number, colour: string, opacity: number) {
  const rand = rng(5);
  for (let layer = 0; layer < 3; layer++) {
    const reach = width * (0.12 + 0.1 * layer);
    const path = Skia.PathBuilder.Make().moveTo(-9, -9).lineTo(reach, -9);
    let [x, y] = [reach, -9];
    while (y < CARD_HEIGHT + 9) {
      const [nextX, nextY] = [reach * randRange(rand, 0.72, 1.25), y + randRange(rand, 9, 17)];
      path.cubicTo(x, y + 5, nextX, nextY - 5, nextX, nextY);
      [x, y] = [nextX, nextY];
    }
    const pool = path.lineTo(-9, y).close().detach();
    const wet = across(
      [0, 0],
      [reach * 1.2, 0],
      [
        [0, colour, opacity * 0.5],
        [1, colour, opacity * 0.05],
      ],
    );
    wet.setMaskFilter(Skia.MaskFilter.MakeBlur(BlurStyle.Normal, 2.5, true));
    canvas.drawPath(pool, wet);
    canvas.drawPath(pool, line(colour, 1.1, opacity * 0.22, 0.9)); // it dried at its edge
  }
}

function drawFibres(canvas: SkCanvas, width: number, { lightFibre, darkFibre }: (typeof LOOKS)['dark' | 'light']) {
  const rand = rng(12);
  const [light, dark] = [line(lightFibre[0], 0.7, lightFibre[1]), line(darkFibre[0], 0.7, darkFibre[1])];
  for (let i = 0; i < width / 3; i++) {
    const [x, y, bend] = [rand() * width, rand() * CARD_HEIGHT, randRange(rand, -1.6, 1.6)];
    const [dx, dy] = [randRange(rand, -13, 13), randRange(rand, -4, 4)];
    const fibre = Skia.PathBuilder.Make()
      .moveTo(x, y)
      .quadTo(x + dx / 2 + bend, y + dy / 2 - bend, x + dx, y + dy)
      .detach();
    canvas.drawPath(fibre, rand() < 0.5 ? light : dark);
  }
}

/** One stroke of a flat brush. */
function drawStripe(canvas: SkCanvas, color: string, deep: string) {
  canvas.drawRect(Skia.XYWHRect(0, 0, STRIPE, CARD_HEIGHT), fill(color));
  const rand = rng(3);
  for (let hair = 0; hair < 9; hair++) {
    const x = rand() * STRIPE;
    const paint = line(hair % 3 ? deep : '#FFFFFF', randRange(rand, 0.3, 0.8), randRange(rand, 0.1, 0.32));
    canvas.drawLine(x, -2, x + randRange(rand, -0.8, 0.8), CARD_HEIGHT + 2, paint);
  }
}
