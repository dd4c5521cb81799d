import { FilterMode, MipmapMode, type SkImage, Skia, type SkPaint, TileMode } from '@shopify/react-native-skia';
import { type Colour, mix } from '@/kit/numbers/colour';

/** What something is made of. Wood goes from its pale spring growth to its dark autumn growth; a stain is wood too. */
export type Matter = { of: 'wood' | 'clay'; pale: Colour; deep: Colour };

/** Where in the shared texture a piece was cut, in points, and how it is turned, in degrees. */
export type Cut = { x: number; y: number; turn?: number };

/** The texture is painted at three pixels a point. */
const FINENESS = 3;

/** A paint for the surface of a piece, as it is without light. Make it once: the texture's channels are mixed by a colour filter. */
export function surface({ of, pale, deep }: Matter, grain: SkImage, { x, y, turn = 0 }: Cut): SkPaint {
  const paint = Skia.Paint();
  paint.setAntiAlias(true);
  const place = Skia.Matrix();
  place.rotate((turn * Math.PI) / 180);
  place.translate(-x, -y);
  place.scale(1 / FINENESS, 1 / FINENESS);
  paint.setShader(grain.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.None, place));
  paint.setColorFilter(Skia.ColorFilter.MakeMatrix(of === 'wood' ? timber(pale, deep) : clay(pale, deep)));
  return paint;
}

/** Growth rings (red) darken, fibres (green) lighten, clouds (blue) let the light lie deeper in some places. */
function timber(pale: Colour, deep: Colour) {
  const pore = mix(pale, deep, 0.25).map((channel, at) => 0.5 * (channel - 0.74 * deep[at]));
  return rows((at) => [0.78 * (deep[at] - pale[at]), pore[at], 0.2 * pale[at], pale[at] - pore[at] - 0.1 * pale[at]]);
}

/** Clay has only its clouds, and a fine tooth in them. */
const clay = (pale: Colour, deep: Colour) =>
  rows((at) => [0, 0, pale[at] - deep[at], 0.5 * (pale[at] + deep[at]) - 0.5 * (pale[at] - deep[at])]);

function rows(row: (channel: 0 | 1 | 2) => number[]) {
  const [red, green, blue] = ([0, 1, 2] as const).map((channel) => {
    const [r, g, b, always] = row(channel).map((share) => share / 255);
    return [r, g, b, 0, always];
  });
  return [...red, ...green, ...blue, 0, 0, 0, 0, 1];
}

/** For shaders that read the texture themselves, in its own pixels. */
export const grainShader = (grain: SkImage) =>
  grain.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.None);
