/** Red, green and blue from 0 to 255, not always whole. */
export type Colour = readonly [number, number, number];

export const BLACK: Colour = [0, 0, 0];
export const WHITE: Colour = [255, 255, 255];

/** Reads "#rgb", "#rrggbb" and "rgb(r, g, b)"; an alpha part is passed over. Other texts give nothing. */
export function parseColor(text: string): Colour | undefined {
  'worklet';
  const trimmed = text.trim();
  if (trimmed.startsWith('#')) {
    const digits = trimmed.length === 4 ? trimmed.slice(1).replace(/./g, '$&$&') : trimmed.slice(1, 7);
    if (!/^[\da-f]{6}$/i.test(digits)) return undefined;
    const value = Number.parseInt(digits, 16);
    return [value >> 16, (value >> 8) & 255, value & 255];
  }
  const [red, green, blue] = (/rgba?\(([^)]*)\)/.exec(trimmed)?.[1] ?? '').split(',').map(Number.parseFloat);
  return Number.isFinite(red + green + blue) ? [red, green, blue] : undefined;
}

/** A part `t` of the way from one colour to another. */
export function mix(from: Colour, to: Colour, t: number): Colour {
  'worklet';
  return [from[0] + (to[0] - from[0]) * t, from[1] + (to[1] - from[1]) * t, from[2] + (to[2] - from[2]) * t];
}

// A worklet takes along what it calls when it is defined, so what it calls stands above it.
function hexByte(value: number) {
  'worklet';
  return Math.round(Math.min(255, Math.max(0, value)))
    .toString(16)
    .padStart(2, '0');
}

/** The colour as "#rrggbb". */
export function hex(colour: Colour) {
  'worklet';
  return `#${colour.map((channel) => hexByte(channel)).join('')}`;
}

/** The colour as "rgba(r,g,b,a)". */
export function rgba(colour: Colour, opacity: number) {
  'worklet';
  return `rgba(${Math.round(colour[0])},${Math.round(colour[1])},${Math.round(colour[2])},${opacity})`;
}

/** A colour text "#rrggbb" with an opacity from 0 to 1, in place of one that it may have. */
export function alpha(colour: string, opacity: number) {
  'worklet';
  return colour.slice(0, 7) + hexByte(opacity * 255);
}

/** How bright a colour is to the eye, from 0 to 1 (WCAG 2). */
export function luminance(colour: Colour) {
  'worklet';
  const [red, green, blue] = colour.map((channel) => {
    const share = channel / 255;
    return share <= 0.03928 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4;
  });
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

/** How well two colours stand apart, from 1 to 21 (WCAG 2). */
export function contrast(a: Colour, b: Colour) {
  'worklet';
  const [one, other] = [luminance(a), luminance(b)];
  return (Math.max(one, other) + 0.05) / (Math.min(one, other) + 0.05);
}
