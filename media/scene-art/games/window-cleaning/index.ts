import type { SkCanvas } from '@shopify/react-native-skia';
import { BUBBLES } from '@/engine/games/window-cleaning/glass';
import { FRAME, GRIME, SILL, WALL } from '@/engine/games/window-cleaning/shipped';
import { TOOLS } from '@/engine/shared/wiping/tools';
import { rng } from '@/kit/numbers/random';
import { pictureOf } from '../../picture';
import { imageOf } from '../../pixels';
import { loadGrain } from '../../shared/wood/grain';
import { drawGrime, drawWall } from './dust';
import { drawCloth, drawSponge, drawSqueegee } from './tools';
import { drawFrame, drawSill } from './wood';

const SIDE = BUBBLES.pixels;

/** How many bubbles there are of each size, from large to small, and their radius. */
const SIZES = [
  [16, 33],
  [60, 22],
  [300, 13.5],
  [1100, 8],
  [3400, 4.6],
] as const;

/** Foam from near: where its surface looks to (red, green) and how high it stands (blue). It repeats without a seam. */
function drawBubbles(canvas: SkCanvas) {
  const rand = rng(5);
  const height = new Float32Array(SIDE * SIDE);
  const pixels = new Uint8Array(SIDE * SIDE * 4).fill(128);
  for (const [count, radius] of SIZES) {
    for (let n = 0; n < count; n++) {
      const [x, y, r] = [rand() * SIDE, rand() * SIDE, radius * (0.7 + 0.6 * rand())];
      const lift = (1 - Math.min(radius, 25) / 30) * 0.5 + 0.12 * rand();
      const reach = Math.ceil(r);
      for (let dy = -reach; dy <= reach; dy++) {
        for (let dx = -reach; dx <= reach; dx++) {
          const inside = 1 - (dx * dx + dy * dy) / (r * r);
          if (inside <= 0) continue;
          const at = ((Math.floor(y + dy) + SIDE) % SIDE) * SIDE + ((Math.floor(x + dx) + SIDE) % SIDE);
          const top = lift + (Math.sqrt(inside) * Math.min(r, 28)) / 42;
          if (top <= height[at]) continue;
          height[at] = top;
          pixels[4 * at] = 128 + (dx / r) * 126;
          pixels[4 * at + 1] = 128 + (dy / r) * 126;
        }
      }
    }
  }
  for (let at = 0; at < height.length; at++) {
    pixels[4 * at + 2] = Math.min(255, height[at] * 255);
    pixels[4 * at + 3] = 255;
  }
  canvas.drawImage(imageOf(pixels, SIDE, SIDE), 0, 0);
}

const wood = loadGrain();

export const pictures = {
  'foam-bubbles': { width: SIDE, height: SIDE, quality: 66, draw: drawBubbles },
  'window-frame': pictureOf(FRAME, 60, (canvas) => drawFrame(canvas, wood)),
  'window-sill': pictureOf(SILL, 60, (canvas) => drawSill(canvas, wood)),
  'window-tools': pictureOf(TOOLS, 76, (canvas) => {
    const hold = ({ x, atX, atY }: typeof TOOLS.sponge, draw: (canvas: SkCanvas) => void) => {
      canvas.save();
      canvas.translate(x + atX, atY);
      draw(canvas);
      canvas.restore();
    };
    hold(TOOLS.squeegee, drawSqueegee);
    hold(TOOLS.sponge, (tool) => drawSponge(tool, 56));
    hold(TOOLS.cloth, (tool) => drawCloth(tool, 64));
  }),
  'window-wall': { width: WALL.pixels, height: WALL.pixels, quality: 50, draw: drawWall },
  'window-grime': { ...GRIME, quality: 50, draw: drawGrime },
};
