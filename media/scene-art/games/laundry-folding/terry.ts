import { FilterMode, MipmapMode, type SkCanvas, Skia, TileMode } from '@shopify/react-native-skia';
import { TERRY } from '@/engine/games/laundry-folding/pictures';
import { channels, type Ink, newPaint } from '@/kit/canvas/brush';
import { hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { greyImage } from '../../pixels';

/** How many loops lie across and down; both whole, so that it repeats without a seam. */
const LOOPS = { across: 46, down: 50 };

/** Soft hills that repeat as the picture does. */
function hills(x: number, y: number, count: number, seed: number) {
  const [u, v] = [(x / TERRY.pixels) * count, (y / TERRY.pixels) * count];
  const [i, j] = [Math.floor(u), Math.floor(v)];
  const at = (dx: number, dy: number) => hash01(((i + dx) % count) + count * ((j + dy) % count) + seed);
  const [s, t] = [smoothstep(0, 1, u - i), smoothstep(0, 1, v - j)];
  return lerp(lerp(at(0, 0), at(1, 0), s), lerp(at(0, 1), at(1, 1), s), t) - 0.5;
}

/** Terry seen from above: soft loops that lean on each other, each lit on its upper left. No gap between them is dark. */
function terry(x: number, y: number) {
  const lean = 1.5 * hills(x, y, 12, 7);
  const v = (y / TERRY.pixels) * LOOPS.down + 0.8 * lean;
  const row = Math.floor(v);
  const u = (x / TERRY.pixels) * LOOPS.across + 0.5 * (((row % 2) + 2) % 2) + lean;
  const one = ((Math.floor(u) % LOOPS.across) + LOOPS.across) % LOOPS.across;
  const id = one + LOOPS.across * (((row % LOOPS.down) + LOOPS.down) % LOOPS.down);
  const dx = u - Math.floor(u) - 0.5 + 0.4 * (hash01(id) - 0.5);
  const dy = v - row - 0.5 + 0.4 * (hash01(id + 0.37) - 0.5);
  const knob = smoothstep(0.75, 0, Math.hypot(dx, dy));
  return 0.4 + 0.13 * knob - 0.4 * knob * (0.6 * dx + 0.8 * dy) + 0.12 * (hash01(id + 0.71) - 0.5) + 0.09 * hills(x, y, 21, 3);
}

/** A pixel sees more than its middle. */
const LOOPED = greyImage(TERRY.pixels, TERRY.pixels, (x, y) => lerp(terry(x + 0.25, y + 0.25), terry(x + 0.75, y + 0.75), 0.5));

export const drawTerry = (canvas: SkCanvas) => canvas.drawImage(LOOPED, 0, 0);

/** Loops of a towel to lay over a colour: their shade. */
export function looped(shade: Ink = '#331433') {
  const paint = newPaint();
  const size = Skia.Matrix();
  size.scale(TERRY.points / TERRY.pixels, TERRY.points / TERRY.pixels);
  paint.setShader(LOOPED.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.None, size));
  const [red, green, blue] = channels(shade).map((channel) => channel / 255);
  paint.setColorFilter(Skia.ColorFilter.MakeMatrix([0, 0, 0, 0, red, 0, 0, 0, 0, green, 0, 0, 0, 0, blue, -1.1, 0, 0, 0, 0.6]));
  return paint;
}
