import { BlendMode, FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { hash01 } from '@/kit/numbers/random';
import { BED, BED_GLOWS } from '@/mini-apps/sleep/fireplace/pictures';
import { paintCoal } from './wood';

const LOOKS = 6;
const SIZE = 96;
const CRUMBS = 240;

type Coal = { x: number; y: number; r: number; look: number; group: number };

/** Small coals in a flat heap, and larger ones on it. Those farther back come first. */
function newBed(): Coal[] {
  const crumbs = Array.from({ length: CRUMBS }, (_, i) => {
    const along = ((0.618 * i) % 1) - 0.5 + 0.03 * (hash01(2.3 * i + 50) - 0.5);
    const hill = 1 - 4 * along * along;
    const y = BED.height * (0.34 + 0.48 * (i / CRUMBS)) - 6 * hill * (1 - i / CRUMBS);
    return { x: BED.width * (0.5 + 0.94 * along), y, r: 2.8 + 3.6 * hash01(4.1 * i + 60), look: i % LOOKS, group: (i * 7) % BED_GLOWS };
  });
  const coals = Array.from({ length: 26 }, (_, i) => ({
    x: BED.width * (0.05 + 0.9 * hash01(3.1 * i)),
    y: BED.above + 2 - 10 * hash01(5.3 * i),
    r: 1.25 * (5 + 7 * hash01(7.7 * i)),
    look: i % LOOKS,
    group: i % BED_GLOWS,
  })).sort((a, b) => a.y + 0.72 * a.r - b.y - 0.72 * b.r);
  return [...crumbs, ...coals];
}

const COALS = ([0, 1, 2, 3] as const).map((layer) =>
  Array.from({ length: LOOKS }, (_, look) => paintImage(SIZE, SIZE, (canvas) => paintCoal(canvas, SIZE, look, layer))),
);
const PLAIN = newPaint();
const SHADE = newPaint();
SHADE.setColorFilter(Skia.ColorFilter.MakeBlend(Skia.Color('#000000'), BlendMode.SrcIn));
const LIGHT = newPaint(BlendMode.Plus);

/** All that does not glow, or the glow of one group: what lies before it keeps it hidden. */
export function paintBed(canvas: SkCanvas, layer: 'black' | 'ash' | number) {
  const [fresh, ash, ...glows] = COALS;
  if (typeof layer === 'number') canvas.drawColor(Skia.Color('#000000'));
  newBed().forEach(({ x, y, r, look, group }, i) => {
    const draw = (image: SkImage, ink: typeof PLAIN) => {
      const place = Skia.XYWHRect(x - r, y - 0.72 * r, 2 * r, 1.44 * r);
      canvas.drawImageRectOptions(image, Skia.XYWHRect(0, 0, SIZE, SIZE), place, FilterMode.Linear, MipmapMode.None, ink);
    };
    if (layer === 'black') return draw(fresh[look], PLAIN);
    if (layer === 'ash') return draw(ash[look], PLAIN);
    draw(fresh[look], SHADE);
    if (group === layer) draw(glows[i % 2][look], LIGHT);
  });
}
