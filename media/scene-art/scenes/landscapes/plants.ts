import { PaintStyle, type SkCanvas, Skia, type SkPathBuilder, StrokeCap, TileMode } from '@shopify/react-native-skia';
import { fill, tint } from '@/kit/canvas/brush';
import { type Colour, hex, mix } from '@/kit/numbers/colour';
import { type Rand, randRange, rng } from '@/kit/numbers/random';
import type { Front } from '@/mini-apps/meditation/landscapes/worlds';
import { deepen, type View } from './ridges';

export type Bank = Pick<View, 'width' | 'height' | 'left' | 'shown' | 'sunX'> & { ground: Colour; light: Colour; sky: Colour };

/** A blade of grass: wide at the foot, bent by its own weight. */
function addBlade(path: SkPathBuilder, x: number, y: number, length: number, bend: number, wide: number) {
  path.moveTo(x - wide, y);
  path.quadTo(x + 0.15 * bend - 0.6 * wide, y - 0.65 * length, x + bend, y - length);
  path.quadTo(x + 0.15 * bend + 0.7 * wide, y - 0.6 * length, x + wide, y);
  path.close();
}

const paintAll = (canvas: SkCanvas, path: SkPathBuilder, colour: Colour, opacity = 1) =>
  canvas.drawPath(path.detach(), fill(colour, opacity));

/** Tufts rather than a lawn: high at both sides, low in the middle, where the words stand. */
function tufts(
  rand: Rand,
  { width, height, left, shown }: Bank,
  count: number,
  tall: number,
  add: (x: number, y: number, high: number) => void,
) {
  for (let i = 0; i < count; i++) {
    const middle = rand() * width;
    const side = Math.min(1, Math.abs((middle - left) / shown - 0.5) * 2);
    for (let blade = 0; blade < 9; blade++) {
      const x = middle + (rand() + rand() - 1) * 15;
      add(x, height * randRange(rand, 0.985, 1.01), tall * (0.4 + 0.75 * side ** 1.6) * randRange(rand, 0.45, 1.1));
    }
  }
}

function paintGrass(canvas: SkCanvas, bank: Bank, rand: Rand, tall: number) {
  const depths = 4;
  for (let depth = 0; depth < depths; depth++) {
    const near = depth / (depths - 1);
    const [dark, lit] = [Skia.PathBuilder.Make(), Skia.PathBuilder.Make()];
    tufts(rand, bank, Math.round(bank.width / 13), tall * (0.75 + 0.35 * near), (x, y, high) => {
      addBlade(rand() < 0.28 ? lit : dark, x, y, high, randRange(rand, -0.4, 0.46) * high, 0.5 + 0.8 * near * rand());
    });
    paintAll(canvas, dark, mix(mix(bank.ground, bank.sky, 0.22), bank.ground, near));
    paintAll(canvas, lit, mix(mix(bank.ground, bank.light, 0.3), bank.sky, 0.2 * (1 - near)));
  }
}

/** Reeds with their brown heads, in two groups at the sides. */
function paintReeds(canvas: SkCanvas, bank: Bank, rand: Rand) {
  const { height, left, shown, ground, light } = bank;
  const [stems, heads, edges] = [Skia.PathBuilder.Make(), Skia.PathBuilder.Make(), Skia.PathBuilder.Make()];
  for (const [middle, spread, count, tall] of [
    [0.09, 40, 15, 150],
    [0.95, 30, 11, 118],
  ] as const) {
    for (let i = 0; i < count; i++) {
      const x = left + middle * shown + (rand() + rand() - 1) * spread;
      const high = tall * randRange(rand, 0.5, 1);
      const bend = randRange(rand, -0.12, 0.16) * high;
      addBlade(stems, x, height, high, bend, 1.1);
      if (rand() < 0.55) {
        const lean = Math.atan2(bend * 1.6, high);
        const head = Skia.PathBuilder.Make();
        head.addRRect(Skia.RRectXY(Skia.XYWHRect(-2.1, -5, 4.2, 19), 2.1, 2.1));
        head.transform(
          Skia.Matrix()
            .translate(x + bend * 0.93, height - high * 0.96)
            .rotate(lean),
        );
        heads.addPath(head.detach());
        const edge = Skia.PathBuilder.Make();
        edge.addRRect(Skia.RRectXY(Skia.XYWHRect(x < bank.sunX ? 0.9 : -1.9, -4, 1, 16), 0.5, 0.5));
        edge.transform(
          Skia.Matrix()
            .translate(x + bend * 0.93, height - high * 0.96)
            .rotate(lean),
        );
        edges.addPath(edge.detach());
      } else addBlade(stems, x + 4, height, high * 0.8, bend + 0.34 * high * (rand() - 0.4), 1.7);
    }
  }
  paintAll(canvas, stems, ground);
  paintAll(canvas, heads, mix(ground, [70, 44, 26], 0.3));
  paintAll(canvas, edges, light, 0.4);
}

function paintFlowers(canvas: SkCanvas, bank: Bank, rand: Rand) {
  const { width, height, left, shown, ground, light } = bank;
  const stem = Skia.Paint();
  stem.setAntiAlias(true);
  stem.setStyle(PaintStyle.Stroke);
  stem.setStrokeCap(StrokeCap.Round);
  stem.setStrokeWidth(1);
  stem.setColor(Skia.Color(hex(ground)));
  const [petals, shade, hearts, stems] = [
    Skia.PathBuilder.Make(),
    Skia.PathBuilder.Make(),
    Skia.PathBuilder.Make(),
    Skia.PathBuilder.Make(),
  ];
  for (let i = 0; i < width / 11; i++) {
    const x = rand() * width;
    const side = Math.min(1, Math.abs((x - left) / shown - 0.5) * 2);
    const high = (26 + 62 * side ** 1.7) * randRange(rand, 0.5, 1.15);
    const bend = randRange(rand, -8, 10);
    stems.moveTo(x, height);
    stems.quadTo(x + 0.1 * bend, height - 0.6 * high, x + bend, height - high);
    const size = randRange(rand, 1.6, 3.3);
    const turn = rand() * 6.28;
    const flat = randRange(rand, 0.45, 0.9); // seen from the side more or less
    for (let petal = 0; petal < 5; petal++) {
      const angle = turn + petal * 1.257;
      const [px, py] = [x + bend + Math.cos(angle) * size * 0.72, height - high + Math.sin(angle) * size * 0.72 * flat];
      (Math.sin(angle) > 0.2 ? shade : petals).addOval(
        Skia.XYWHRect(px - size * 0.62, py - size * 0.55 * flat, size * 1.24, size * 1.1 * flat),
      );
    }
    hearts.addCircle(x + bend, height - high, size * 0.3);
  }
  canvas.drawPath(stems.detach(), stem);
  paintAll(canvas, shade, mix(ground, light, 0.5));
  paintAll(canvas, petals, mix(ground, light, 0.72));
  paintAll(canvas, hearts, mix(ground, light, 0.2));
}

/** Smooth stones on raked sand. */
function paintStones(canvas: SkCanvas, { height, left, shown, sunX, ground, light, sky }: Bank, rand: Rand) {
  const [x, y] = [left + 0.82 * shown, 0.9 * height];
  for (let ring = 0; ring < 9; ring++) {
    const [wide, high] = [58 + ring * 12, 9 + ring * 3.1];
    const groove = fill(ring % 2 ? deepen(ground, 0.6) : mix(ground, light, 0.4), 0.34 * (1 - ring / 10));
    groove.setStyle(PaintStyle.Stroke);
    groove.setStrokeWidth(1.2);
    canvas.drawOval(Skia.XYWHRect(x - wide, y - high, 2 * wide, 2 * high), groove);
  }
  for (const [dx, dy, wide, high] of [
    [-4, 0, 62, 25],
    [0, -21, 44, 18],
    [3, -36, 27, 13],
    [-52, 5, 25, 11],
  ]) {
    const [left, top] = [x + dx - wide / 2, y + dy - high];
    if (dy >= 0) canvas.drawOval(Skia.XYWHRect(left - 5, y + dy - 6, wide + 12, 9), fill(deepen(ground, 0.9), 0.5, 3));
    const shape = Skia.PathBuilder.Make().moveTo(left, top + 0.62 * high);
    const lean = randRange(rand, -0.05, 0.06) * wide;
    shape.cubicTo(left + 0.02 * wide, top + 0.1 * high, left + 0.3 * wide + lean, top, left + 0.52 * wide + lean, top);
    shape.cubicTo(left + 0.8 * wide + lean, top, left + wide, top + 0.22 * high, left + wide, top + 0.6 * high);
    shape.cubicTo(left + wide, top + 0.94 * high, left + 0.8 * wide, top + high, left + 0.5 * wide, top + high);
    shape.cubicTo(left + 0.2 * wide, top + high, left, top + 0.94 * high, left, top + 0.62 * high);
    const paint = fill(ground);
    const stone = mix(deepen(ground, 0.35), sky, 0.16);
    const colours = [tint(mix(stone, light, 0.5)), tint(mix(stone, light, 0.12)), tint(deepen(stone, 0.6))];
    const toSun = Math.sign(sunX - x) * 0.28 * wide;
    paint.setShader(
      Skia.Shader.MakeRadialGradient({ x: left + wide / 2 + toSun, y: top }, 0.85 * wide, colours, [0, 0.45, 1], TileMode.Clamp),
    );
    canvas.drawPath(shape.close().detach(), paint);
  }
}

/** What stands before the landscape at its lower edge. */
export function paintPlants(canvas: SkCanvas, kind: Front, bank: Bank) {
  const rand = rng(11);
  if (kind === 'stones') return paintStones(canvas, bank, rand);
  if (kind === 'reeds') paintReeds(canvas, bank, rand);
  paintGrass(canvas, bank, rand, kind === 'grass' ? 74 : 48);
  if (kind === 'flowers') paintFlowers(canvas, bank, rand);
}
