import { PaintStyle, Skia, StrokeCap } from '@shopify/react-native-skia';
import { channels } from '@/kit/canvas/brush';
import { type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { clamp } from '@/kit/numbers/random';
import type { CatName } from '@/mini-apps/sleep/cozy-window/data';
import type { Light } from './fur';

/** `patch` is the colour of a calico's patches. */
type CatCoat = { base: string; dark: string; light: string; stripes: 0 | 1; patch: string };

const COATS: Record<CatName, CatCoat> = {
  ginger: { base: '#E39A55', dark: '#B8682E', light: '#F7CF9C', stripes: 1, patch: '' },
  grey: { base: '#8F97A6', dark: '#636978', light: '#C9CED8', stripes: 1, patch: '' },
  black: { base: '#2F2D36', dark: '#1B1A20', light: '#4F4B5A', stripes: 0, patch: '' },
  calico: { base: '#F3EADF', dark: '#C9B9A6', light: '#FFFFFF', stripes: 0, patch: '#E08F4A' },
};

export const CALICO_BLACK = channels('#2E2B30');

export const LAMP_LIGHT: Light = {
  lamp: [0.98, 0.8, 0.6],
  from: [0.6, -0.58, 0.55],
  room: [0.3, 0.235, 0.25],
  window: [0.2, 0.24, 0.36],
};
export const NIGHT_LIGHT: Light = {
  lamp: [0.2, 0.21, 0.27],
  from: [-0.35, -0.78, 0.52],
  room: [0.2, 0.19, 0.22],
  window: [0.28, 0.33, 0.47],
};

export type Coat = { name: CatName; base: Colour; dark: Colour; light: Colour; stripes: number; patch?: Colour; socks: Colour };

export function coatOf(name: CatName): Coat {
  const { stripes, patch, ...colours } = COATS[name];
  const [base, dark, light] = [colours.base, colours.dark, colours.light].map(channels);
  const gloss = name === 'black' ? 0.45 : 0; // black fur would swallow the lamp's light
  return {
    name,
    base: mix(base, light, gloss),
    dark,
    light: mix(light, WHITE, gloss * 0.3),
    stripes,
    patch: patch ? channels(patch) : undefined,
    socks: patch ? WHITE : light,
  };
}

const PEN = Skia.Paint();
PEN.setAntiAlias(true);
PEN.setStrokeCap(StrokeCap.Round);

/** A colour in a light that comes from ahead. */
export const seen = (colour: Colour, { lamp, room }: Light, part = 0.6): Colour =>
  [0, 1, 2].map((i) => colour[i] * (room[i] + lamp[i] * part)) as unknown as Colour;

export function pen(colour: Colour, opacity: number, width = 0) {
  PEN.setStyle(width ? PaintStyle.Stroke : PaintStyle.Fill);
  PEN.setStrokeWidth(width);
  PEN.setColor(Float32Array.of(...colour.map((part) => clamp(part / 255, 0, 1)), opacity));
  return PEN;
}
