import {
  FilterMode,
  MipmapMode,
  type SkColor,
  type SkColorFilter,
  type SkImage,
  Skia,
  type SkPaint,
  TileMode,
} from '@shopify/react-native-skia';
import { channels } from '@/kit/canvas/brush';
import { BAR } from './bar';

/** Pixels for each point of the bar's inside. */
export const DETAIL = 2;

/** In the order of their patterns, one below the other. */
export const KINDS = ['in layers', 'in waves', 'marbled'];

type Tones = readonly [string, string, string, string];
export const COLOURS: readonly (readonly [name: string, tones: Tones])[] = [
  ['Rose', ['#F888A8', '#FDE3E6', '#F06E94', '#FBC6D2']],
  ['Sea', ['#74C6CF', '#EDF8F4', '#529FBE', '#B4E2DD']],
  ['Honey', ['#F6C36A', '#FFF0CF', '#E59350', '#FBD99C']],
  ['Violet', ['#B39BE2', '#F3ECFC', '#917BCB', '#F6C2D9']],
  ['Mint', ['#86CDA6', '#F1F8E6', '#5BA98C', '#F7CFA9']],
  ['Peach', ['#F79C83', '#FEEBDD', '#E9776D', '#F9CD8E']],
  ['Sky', ['#86ABE6', '#EEF3FD', '#F4B5C6', '#B9D2F4']],
];

function kindOf(bar: number) {
  'worklet';
  return (bar + Math.floor(bar / 3)) % 3;
}

/** How a bar is coloured inside; no bar looks like the one before it. */
export const soapOf = (bar: number) => `${COLOURS[bar % COLOURS.length][0]} soap ${KINDS[kindOf(bar)]}`;

export type Slab = { bar: number; image: SkImage; paint: SkPaint };

/** Patterns without colours, and for each soap what colours them. */
export type SlabPainter = {
  patterns: SkImage;
  inks: SkColorFilter[];
  /** Two of each soap, for its crumbs. */
  tones: SkColor[][];
};

const sharesOf = (tone: string) => channels(tone).map((channel) => channel / 255);

/** A pattern's red, green and blue say how much of the first three tones there is; the rest is the fourth. */
export function newSlabPainter(patterns: SkImage): SlabPainter {
  const inks = COLOURS.map(([, tones]) => {
    const [one, two, three, four] = tones.map(sharesOf);
    const rows = four.flatMap((rest, c) => [one[c] - rest, two[c] - rest, three[c] - rest, 0, rest]);
    return Skia.ColorFilter.MakeMatrix([...rows, 0, 0, 0, 1, 0]);
  });
  return { patterns, inks, tones: COLOURS.map(([, [deep, pale]]) => [Skia.Color(deep), Skia.Color(pale)]) };
}

/** Painted when its bar comes, on the thread that draws. */
export function paintSlab({ patterns, inks }: SlabPainter, bar: number): Slab | undefined {
  'worklet';
  const width = BAR.long * DETAIL;
  const height = BAR.high * DETAIL;
  const surface = Skia.Surface.Make(width, height);
  if (!surface) return;
  const paint = Skia.Paint();
  paint.setColorFilter(inks[bar % inks.length]);
  const canvas = surface.getCanvas();
  // Turned over, a pattern is another one.
  const across = bar % 2 ? -1 : 1;
  const down = bar % 5 > 2 ? -1 : 1;
  canvas.translate(width / 2, height / 2);
  canvas.scale(across, down);
  // Not quite to the edge, where the next pattern begins.
  const from = { x: 0.5, y: kindOf(bar) * BAR.high + 0.5, width: BAR.long - 1, height: BAR.high - 1 };
  const place = { x: -width / 2, y: -height / 2, width, height };
  canvas.drawImageRectOptions(patterns, from, place, FilterMode.Linear, MipmapMode.None, paint);
  surface.flush();
  const image = surface.makeImageSnapshot();
  surface.dispose();
  const inside = image.makeShaderOptions(TileMode.Mirror, TileMode.Mirror, FilterMode.Linear, MipmapMode.None);
  paint.setColorFilter(null);
  paint.setShader(inside);
  paint.setAntiAlias(true);
  inside.dispose();
  return { bar, image, paint };
}
