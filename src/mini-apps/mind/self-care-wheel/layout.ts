import type { PlayArea } from '@/kit/frame/area';

/** The wheel's measures in points. Angles are in radians, clockwise from the right. */
export function wheelOf(size: number) {
  const radius = size / 2 - 26;
  const pointer = Math.max(14, 0.11 * radius); // half its width
  const centre = { x: size / 2, y: (size + 18) / 2 + 8 };
  return {
    size,
    height: size + 18,
    radius,
    centre,
    hub: 0.22 * radius,
    peg: Math.max(3, 0.028 * radius),
    pointer,
    pivot: { x: centre.x, y: centre.y - radius - 0.4 * pointer },
    tip: centre.y - radius + 1.7 * pointer,
    /** How far from the centre a label ends: short of the pointer, which would hide its last letters. */
    labelEnd: radius - 1.7 * pointer - 3,
  };
}

export type WheelSize = ReturnType<typeof wheelOf>;

export const sizeIn = ({ width, height }: PlayArea) => Math.max(210, Math.min(width - 24, height - 250, 440));

export const BULBS = 24;
export const BULB_RADIUS = 4.42;
export const BULB_RING = 13;
/** The wooden rim lies between these distances outside of the wedges. */
export const RIM = [3, 22.1] as const;

export type Label = { lines: string[]; size: number };

/** In wheel radii: a little away from the hub. */
const LABEL_BEGIN = 0.25;
const LARGEST = 13.5;
const SMALLEST = 5;
/** In letter sizes: half the height of a line, and from one to the next. */
const HALF = 0.36;
export const PITCH = 1.08;

/** On one line or two, whichever lets the letters be larger. `widthOf` is for letters of size 1. */
export function fitLabel(label: string, widthOf: (text: string) => number, { radius, labelEnd }: WheelSize, seg: number): Label {
  const words = label.split(' ');
  const broken = words.slice(1).map((_, i) => [words.slice(0, i + 1).join(' '), words.slice(i + 1).join(' ')]);
  const fits = (lines: string[], size: number) => {
    const begin = labelEnd - size * Math.max(...lines.map(widthOf));
    const half = size * (HALF + ((lines.length - 1) * PITCH) / 2) + 1.5;
    return begin >= LABEL_BEGIN * radius && half <= begin * Math.tan(seg / 2);
  };
  const sized = [[label], ...broken].map((lines) => {
    let size = Math.min(LARGEST, 0.105 * radius); // on a small wheel short names must not shout
    while (size > SMALLEST && !fits(lines, size)) size -= 0.25;
    return { lines, size };
  });
  return sized.reduce((best, next) => (next.size > best.size + 0.5 ? next : best));
}
