import { BLACK, type Colour, contrast, hex, luminance, mix, parseColor, rgba, WHITE } from '../numbers/colour';
import type { Theme } from './theme';

/** The colour, moved towards black or white until it stands out enough against another. */
export function legible(colour: Colour, against: Colour, target: number) {
  const end = luminance(against) > 0.4 ? BLACK : WHITE;
  for (let step = 0; step <= 15; step++) {
    const moved = mix(colour, end, step * 0.06);
    if (contrast(moved, against) >= target) return moved;
  }
  return mix(colour, end, 0.96);
}

/** The colour, moved until a word written in it can be read on the background. */
export function readable(colour: string, background: string) {
  const [ink, paper] = [parseColor(colour), parseColor(background)];
  return ink && paper ? hex(legible(ink, paper, 4.5)) : colour;
}

/** A theme in which everything can be read on a mini-app's own background; nothing if no background can be read. */
export function skinFrom(backgrounds: string | readonly string[], accentText: string | undefined, base: Theme): Theme | undefined {
  const colours = [backgrounds].flat().flatMap((text) => {
    const colour = parseColor(text);
    return colour ? [colour] : [];
  });
  if (!colours.length) return undefined;
  const bg = average(colours);
  const light = luminance(bg) > 0.36;

  const text = legible(light ? mix(bg, BLACK, 0.86) : mix(bg, WHITE, 0.93), bg, 7);
  const surface = mix(bg, WHITE, light ? 0.62 : 0.07);
  const source = parseColor(accentText ?? '') ?? parseColor(base.accent) ?? text;
  // Quiet words stand on cards and on the page itself: they must be read on whichever is nearer to their ink.
  const quiet = (amount: number) => {
    const onCard = legible(mix(text, surface, amount), surface, 4.5);
    return hex(legible(onCard, bg, 4.5));
  };
  const accent = legible(light ? mix(source, BLACK, 0.15) : source, surface, 3);
  const ink = mix(bg, BLACK, 0.85);

  return {
    ...base,
    mode: light ? 'light' : 'dark',
    bg: hex(bg),
    bgDeep: hex(mix(bg, BLACK, light ? 0.08 : 0.3)),
    surface: hex(surface),
    surface2: hex(light ? mix(bg, BLACK, 0.05) : mix(bg, WHITE, 0.12)),
    surface3: hex(light ? mix(bg, BLACK, 0.1) : mix(bg, WHITE, 0.19)),
    line: rgba(text, 0.1),
    lineStrong: rgba(text, light ? 0.18 : 0.2),
    text: hex(text),
    textDim: quiet(0.32),
    textFaint: quiet(0.55),
    accent: hex(accent),
    accentSoft: rgba(accent, light ? 0.14 : 0.18),
    ...underWords(accent, light ? source : accent, ink),
    scrim: rgba(mix(bg, BLACK, 0.8), light ? 0.36 : 0.58),
  };
}

/** A middling accent bears no words well: under dark ones it is as bright as it was chosen, and under white ones a shade darker. */
function underWords(accent: Colour, bright: Colour, ink: Colour) {
  const onAccent = contrast(accent, ink) > contrast(accent, WHITE) ? ink : WHITE;
  return { onAccent: hex(onAccent), fill: hex(legible(onAccent === ink ? bright : accent, onAccent, 4.5)) };
}

const average = (colours: Colour[]): Colour => {
  const mean = (channel: 0 | 1 | 2) => colours.reduce((sum, colour) => sum + colour[channel], 0) / colours.length;
  return [mean(0), mean(1), mean(2)];
};
