/*
 * Draws the visitor who comes to the table as a shadow with an outline, or as lamplight without
 * one. `shadowOf` prepares path, paint and resting place once for a given size and theme, and
 * `drawGuest` takes that result and works out the pose from the time in the search alone. A
 * missing `form` is what tells the light from the shadows in both.
 */
import { BlendMode, type SkCanvas, type SkPaint, type SkPath } from '@shopify/react-native-skia';
import { around, fill, shape } from '@/kit/canvas/brush';
import { smoothstep } from '@/kit/numbers/random';
import type { Guest } from './matters';
import type { Places } from './places';
import { COMES, type Search, standing } from './sim';

/** Whoever comes stands behind you: one sees only the shadow that falls over the table, or the light. */
export type Shadow = { form?: SkPath; paint: SkPaint; opacity: number; x: number; y: number; size: number; flies: boolean };

/** Outlines in a square of 100, standing on its lower edge. */
const FORMS: Record<Exclude<Guest, 'lamp'>, string> = {
  cat: 'M8 100 C10 78 20 66 28 60 C22 48 22 30 20 8 C30 12 38 20 42 26 C47 24 55 24 60 26 C64 20 72 12 82 8 C80 30 80 48 74 60 C82 66 92 78 94 100 Z',
  dog: 'M6 100 C10 80 20 70 30 66 C26 58 27 48 30 40 C22 46 20 60 14 62 C6 58 10 30 26 20 C36 10 64 10 74 20 C90 30 94 58 86 62 C80 60 78 46 70 40 C73 48 74 58 70 66 C80 70 90 80 94 100 Z',
  mouse:
    'M20 100 C22 84 28 74 36 68 C32 62 30 56 30 50 C14 52 4 40 8 26 C14 12 34 12 40 30 C46 28 54 28 60 30 C66 12 86 12 92 26 C96 40 86 52 70 50 C70 56 68 62 64 68 C72 74 78 84 80 100 Z',
  duck: 'M10 100 C10 76 30 70 38 62 C30 50 32 26 52 22 C68 20 76 30 76 40 C84 42 94 44 98 50 C92 56 82 56 74 54 C70 62 72 68 80 76 C88 84 92 92 92 100 Z',
  bird: 'M2 40 C18 24 34 28 44 42 C46 36 54 36 56 42 C66 28 82 24 98 40 C82 38 70 46 60 56 C56 64 54 70 58 80 L50 74 L42 80 C46 70 44 64 40 56 C30 46 18 38 2 40 Z',
  moth: 'M50 40 C40 14 8 10 6 30 C4 48 26 56 44 54 C28 60 22 80 34 84 C44 86 49 70 50 60 C51 70 56 86 66 84 C78 80 72 60 56 54 C74 56 96 48 94 30 C92 10 60 14 50 40 Z M49 42 L40 22 L42 22 L50 38 L58 22 L60 22 L51 42 Z',
  kettle:
    'M16 100 C12 80 18 58 34 50 L66 50 C72 52 76 56 79 62 L94 46 L99 51 L84 82 C85 90 84 96 83 100 Z M44 50 C44 42 56 42 56 50 Z M28 50 C26 22 74 22 72 50 L66 50 C66 32 34 32 34 50 Z',
  rain: 'M20 12 C12 28 12 36 20 36 C28 36 28 28 20 12 Z M56 2 C48 18 48 26 56 26 C64 26 64 18 56 2 Z M84 26 C76 42 76 50 84 50 C92 50 92 42 84 26 Z M38 48 C30 64 30 72 38 72 C46 72 46 64 38 48 Z M68 62 C60 78 60 86 68 86 C76 86 76 78 68 62 Z M12 70 C4 86 4 94 12 94 C20 94 20 86 12 70 Z',
};

export function shadowOf(guest: Guest, { width, height }: Places, dark: boolean): Shadow {
  if (guest === 'lamp') {
    // The light is centred towards the upper left and fades to nothing at its rim. Screen can only
    // brighten what lies beneath, so the letters are not covered.
    const light = around(
      [0.2 * width, 0.16 * height],
      1.1 * width,
      [
        [0, '#FFD98A', dark ? 0.75 : 0.6],
        [0.5, '#FFC766', dark ? 0.32 : 0.24],
        [1, '#FFC766', 0],
      ],
      BlendMode.Screen,
    );
    return { paint: light, opacity: 1, x: 0, y: 0, size: width, flies: false };
  }
  // Rain is no flyer, but it hangs in the air like one: it gets the smaller square, held by its
  // middle instead of its lower edge.
  const flies = guest === 'bird' || guest === 'moth' || guest === 'rain';
  // The outlines are 100 wide, so on a table 360 wide a cat is 280.8 and is scaled by 2.808, while
  // a bird is 180 and is scaled by 1.8.
  const size = (flies ? 0.5 : 0.78) * width;
  return {
    form: shape(FORMS[guest], size / 100),
    paint: fill(dark ? '#02030A' : '#141A38', 1, 5),
    opacity: dark ? 0.62 : 0.42,
    x: 0.5 * width,
    y: flies ? 0.3 * height : height + 8,
    size,
    flies,
  };
}

export function drawGuest(canvas: SkCanvas, search: Search, { form, paint, opacity, x, y, size, flies }: Shadow) {
  'worklet';
  const since = standing(search) - 0.2;
  if (since <= 0) return;
  const { places, still } = search;
  const here = still ? 1 : smoothstep(0, COMES, since);
  // The paint is shared between frames, so its alpha is set anew before each drawing.
  paint.setAlphaf(opacity * here);
  // The light fills the whole table and needs no transform, so it leaves before the canvas is
  // saved.
  if (!form) {
    canvas.drawRect({ x: 0, y: 0, width: places.width, height: places.height }, paint);
    return;
  }
  canvas.save();
  // It comes nearer, and tilts its head to read.
  const tilt = still ? 0 : 7 * smoothstep(2.2, 2.9, since) - 11 * smoothstep(4, 4.8, since) + 4 * smoothstep(5.2, 5.8, since);
  if (flies) {
    // At first `drift` is 0.7 of the width, which puts the middle at -0.04 of the width and lower
    // down; it then rises to 0.66.
    const drift = (1 - here) * 0.7 * places.width;
    canvas.translate(x + 0.16 * places.width - drift, y + 0.6 * drift);
    canvas.rotate(18 + tilt, 0, 0);
    // The edges are given backwards so that the beating dies down between 4.6 and 5.8. Until then
    // the width swings between 0.78 and 1.
    const beat = still || since > 5.8 ? 1 : 1 - 0.22 * Math.abs(Math.sin(7 * since)) * smoothstep(5.8, 4.6, since);
    canvas.scale(beat, 1);
    canvas.translate(-size / 2, -size / 2);
  } else {
    // It rises from a full `size` below its place, and turns about the middle of its lower edge.
    canvas.translate(x, y + (1 - here) * size);
    canvas.rotate(tilt, 0, 0);
    canvas.translate(-size / 2, -size);
  }
  canvas.drawPath(form, paint);
  canvas.restore();
}
