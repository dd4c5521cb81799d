import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { fill, oval } from '@/kit/canvas/brush';
import { BLACK, type Colour, mix } from '@/kit/numbers/colour';
import { clamp, type Rand, randRange } from '@/kit/numbers/random';
import { deepen } from '../landscapes/ridges';

/** `sun` is the side it shines from, -1 or 1. */
export type Light = { sun: number; shine: Colour; air: Colour };

const SHADES = 7;

/** A broad tree: heaps of leaves, each bright where the light meets it, and its shadow on the grass. */
function paintTree(canvas: SkCanvas, rand: Rand, x: number, foot: number, high: number, tone: Colour, { sun, shine }: Light) {
  canvas.drawOval(oval(x - 0.28 * sun * high, foot + 0.01 * high, 0.46 * high, 0.07 * high), fill(deepen(tone, 0.9), 0.4, 0.04 * high));
  const bark = mix(deepen(tone, 1), [70, 50, 38], 0.45);
  const trunk = Skia.PathBuilder.Make()
    .moveTo(x - 0.05 * high, foot)
    .quadTo(x - 0.02 * high, foot - 0.2 * high, x - 0.022 * high, foot - 0.5 * high)
    .lineTo(x + 0.022 * high, foot - 0.5 * high)
    .quadTo(x + 0.02 * high, foot - 0.2 * high, x + 0.055 * high, foot);
  canvas.drawPath(trunk.close().detach(), fill(bark));

  const heaps = Array.from({ length: 7 }, (_, i) => {
    const turn = (i / 7) * 2 * Math.PI + randRange(rand, -0.3, 0.3);
    const out = i === 6 ? 0 : 1;
    return {
      x: 0.25 * out * Math.cos(turn),
      y: -0.52 + 0.17 * out * Math.sin(turn),
      r: randRange(rand, 0.17, 0.24),
    };
  }).sort((a, b) => a.y - b.y);
  for (const heap of heaps) {
    const leaves = Array.from({ length: SHADES }, () => Skia.PathBuilder.Make());
    for (let i = 0; i < 90; i++) {
      const [turn, out] = [2 * Math.PI * rand(), Math.sqrt(rand())];
      const [dx, dy] = [Math.cos(turn) * out, Math.sin(turn) * out];
      const lit = 0.46 + 0.3 * sun * dx - 0.42 * dy + 0.5 * sun * heap.x - 0.7 * (heap.y + 0.5) + randRange(rand, -0.13, 0.13);
      const shade = Math.floor(clamp(lit, 0, 0.999) * SHADES);
      leaves[shade].addCircle(
        x + high * (heap.x + heap.r * dx),
        foot + high * (heap.y + heap.r * dy),
        high * randRange(rand, 0.018, 0.042),
      );
    }
    for (const [i, leaf] of leaves.entries()) {
      const lit = i / (SHADES - 1);
      const ink = lit < 0.5 ? mix(deepen(tone, 1), tone, 2 * lit) : mix(tone, shine, 0.9 * (lit - 0.5));
      canvas.drawPath(leaf.detach(), fill(mix(ink, BLACK, 0.06)));
    }
  }
}

type Wood = { tall: number; dense: number; rows: number; width: number };

/** Trees in loose groups, down a hill from its crest. What is far away has the colour of the air. */
export function paintTrees(canvas: SkCanvas, rand: Rand, crest: (x: number) => number, tone: Colour, wood: Wood, light: Light) {
  const { tall, dense, rows, width } = wood;
  for (let row = 0; row < rows; row++) {
    const high = tall * (1 + 0.3 * row);
    for (let x = -high; x < width + high; x += high * randRange(rand, 0.22, 0.95)) {
      const group = 0.5 + 0.5 * Math.sin(x / (2.1 * tall) + 4 * row + 1) * Math.sin(x / (5.3 * tall) + 2 * row);
      if (group > dense + 0.1 * rand()) continue;
      const foot = crest(x) + row * high * 0.95 + 2 + 0.25 * high * rand();
      const kind = mix(mix(tone, light.air, 0.14 * rand()), light.shine, 0.16 * rand());
      paintTree(canvas, rand, x, foot, high * (0.5 + 0.8 * rand() ** 1.3), kind, light);
    }
  }
}
