import { BLACK, type Colour, luminance, mix, parseColor, WHITE } from '@/kit/numbers/colour';

export type PondColours = {
  /** From the top of the screen to its bottom. */
  water: readonly [Colour, Colour, Colour];
  /** Light that wanders below the surface. */
  shimmer: Colour;
  /** Light on the surface. */
  light: Colour;
  /** From the middle of a flower to the tips. */
  petal: readonly [Colour, Colour];
  /** How dark a flower's shadow is, from 0 to 1. */
  shadow: number;
  /** For words on the lower part of the water. */
  ink: Colour;
};

const QUIET: Colour[] = [
  [70, 100, 120],
  [226, 214, 190],
];

/** The deeper of a game's two colours is its water, the paler one its flowers. How bright they are depends on the time of day alone. */
export function pondColours(colors: readonly string[], dark: boolean): PondColours {
  const two = colors.map(parseColor).filter((colour) => colour !== undefined);
  const [deep, pale] = (two.length < 2 ? [...QUIET] : two).sort((a, b) => luminance(a) - luminance(b));
  if (dark) {
    return {
      water: [brightness(deep, 0.006), brightness(deep, 0.02), brightness(deep, 0.05)],
      shimmer: brightness(deep, 0.14),
      light: brightness(pale, 0.6),
      petal: [brightness(mix(deep, pale, 0.3), 0.16), brightness(pale, 0.72)],
      shadow: 0.5,
      ink: brightness(pale, 0.72),
    };
  }
  return {
    water: [brightness(deep, 0.13), brightness(deep, 0.24), brightness(mix(deep, pale, 0.4), 0.42)], // the header's pale letters stand on the top
    shimmer: brightness(pale, 0.6),
    light: brightness(pale, 0.95),
    petal: [brightness(mix(deep, pale, 0.4), 0.36), brightness(pale, 0.92)],
    shadow: 0.3,
    ink: brightness(deep, 0.025),
  };
}

/** The colour, mixed with black or white until it is as bright to the eye as asked. */
function brightness(colour: Colour, wanted: number) {
  const end = luminance(colour) > wanted ? BLACK : WHITE;
  let [near, far] = [0, 1];
  for (let i = 0; i < 12; i++) {
    const middle = (near + far) / 2;
    if (luminance(mix(colour, end, middle)) > wanted === (end === BLACK)) near = middle;
    else far = middle;
  }
  return mix(colour, end, near);
}
