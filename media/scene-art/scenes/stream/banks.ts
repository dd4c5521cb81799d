import { BlendMode, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, fill, newPaint } from '@/kit/canvas/brush';
import { lerp, type Rand, rng } from '@/kit/numbers/random';
import type { Side } from '@/mini-apps/meditation/leaves-on-stream/course';
import { BANKS } from '@/mini-apps/meditation/leaves-on-stream/pictures';
import { addBlade, GREENS } from './grass';
import { newGravel, newPebbles } from './pebbles';
import { SOIL } from './shaders';

const { wide, wet, long, detail } = BANKS;
const SHORE = 16;

/** Draws something that stands at a height, and again where the picture goes on above and below. */
const repeated = (y: number, high: number, draw: (y: number) => void) => {
  draw(y);
  if (y < high) draw(y + long);
  if (y > long - high) draw(y - long);
};

/** A bank from the water to the land, as if the stream were straight. */
export function paintBank(canvas: SkCanvas, side: Side) {
  const edge = side < 0 ? wide - wet : wet;
  /** The place so many points from the water. */
  const out = (far: number) => edge + side * far;
  const rand = rng(side < 0 ? 31 : 37);
  paintShade(canvas, edge, side);
  paintShore(canvas, out, rand);
  const soil = newPaint();
  soil.setShader(SOIL.makeShader([edge, side, long]));
  canvas.drawPaint(soil);
  paintCarpet(canvas, out, side);
  paintFlowers(canvas, out, rand);
}

/** The bank darkens the water beside it, and a thin line shines where they meet. */
function paintShade(canvas: SkCanvas, edge: number, side: Side) {
  const dark = '#051919';
  const shade = across(
    [edge, 0],
    [edge - side * 17, 0],
    [
      [0, dark, 0.62],
      [0.3, dark, 0.44],
      [0.65, dark, 0.14],
      [1, dark, 0],
    ],
  );
  canvas.drawRect(Skia.XYWHRect(side < 0 ? edge : edge - 17, 0, 17, long), shade);
}

/** Gravel that sinks into the water, with stones in its edge. */
function paintShore(canvas: SkCanvas, out: (far: number) => number, rand: Rand) {
  const pebble = newPebbles();
  const gravel = newGravel(detail, rand, pebble);
  const sinks = across(
    [out(-5), 0],
    [out(5), 0],
    [
      [0, '#000', 0],
      [1, '#000', 1],
    ],
    BlendMode.DstIn,
  );
  canvas.saveLayer();
  canvas.drawRect(Skia.XYWHRect(Math.min(out(-5), out(SHORE + 14)), 0, SHORE + 19, long), gravel);
  canvas.drawPaint(sinks);
  canvas.restore();
  const many = Math.round(long / 2);
  for (let i = 0; i < many; i++) {
    const size = lerp(5, 9, rand()) + 13 * (i / many) ** 4 * rand();
    const x = out(lerp(-4, SHORE + 4, rand() ** 1.4));
    const kind = Math.floor(24 * rand());
    repeated(long * rand(), 30, (y) => pebble(canvas, kind, x, y, size));
  }
}

/** Grass from the top down: each row stands in front of the one behind it. The last rows go on at the top. */
function paintCarpet(canvas: SkCanvas, out: (far: number) => number, side: Side) {
  const paint = fill(GREENS[0]);
  const rows = Math.round(long / 7);
  const turn = (2 * Math.PI) / long;
  for (let row = -3; row < rows + 3; row++) {
    const rand = rng(1000 + side + 7 * ((row + rows) % rows));
    const paths = GREENS.map(() => Skia.PathBuilder.Make());
    for (let i = 0; i < 34; i++) {
      const y = row * 7 + 7 * rand();
      const far = SHORE + 1 + 7 * rand() * rand() + (wide - wet - SHORE) * rand();
      const patch = Math.sin(far * 0.06 + 3 * turn * y) * Math.sin(6 * turn * y + 1 + side) * 0.9;
      const tone = Math.min(5, Math.max(0, Math.round(2.7 + 1.3 * patch + 3 * (rand() - 0.45))));
      addBlade(paths[tone], out(far), y + 6, 9 * (rand() - 0.5) - 3 * side, lerp(6, 14, rand()), 1.5 + 0.7 * rand());
    }
    for (const [tone, path] of paths.entries()) {
      paint.setColor(Skia.Color(GREENS[tone]));
      canvas.drawPath(path.detach(), paint);
    }
  }
}

const FLOWERS = ['#E9E6D2', '#D9DDF0', '#C9B8E0', '#F0DFA0'];

/** Small flowers stand in groups where the banks are sunny. */
function paintFlowers(canvas: SkCanvas, out: (far: number) => number, rand: Rand) {
  for (let group = 0; group < 6; group++) {
    const middle = long * ((group + 0.3 + 0.4 * rand()) / 6);
    const colour = FLOWERS[Math.floor(rand() * FLOWERS.length)];
    const many = 3 + Math.floor(rand() * 5);
    for (let i = 0; i < many; i++) {
      const x = out(SHORE + 10 + 34 * rand());
      const size = 1.5 + 1.1 * rand();
      const turn = rand() * 6;
      repeated((middle + 44 * (rand() - 0.5) + long) % long, 8, (y) => {
        canvas.drawCircle(x + 1.4, y + 2.2, size * 1.5, fill('#081006', 0.45));
        for (let k = 0; k < 5; k++) {
          const petal = turn + 1.257 * k;
          canvas.drawCircle(x + size * Math.cos(petal), y + size * Math.sin(petal), size * 0.72, fill(colour));
        }
        canvas.drawCircle(x, y, size * 0.6, fill('#D9A93C'));
      });
    }
  }
}
