import type { GroundLight, Rgb } from '../../shared/heights/ground';

/** What time it is in the garden. At dusk somebody has lit the candle. */
export type Hour = 'day' | 'dusk' | 'night';

export function hourNow(dark: boolean): Hour {
  const hours = new Date().getHours();
  return dark ? 'night' : hours >= 18 || hours < 6 ? 'dusk' : 'day';
}

export const candleBurns = (hour: Hour) => hour !== 'day';

/** As a hand has left it this evening, else as somebody does who keeps the garden. */
export const burnsIn = ({ candle }: { candle?: boolean }, dark: boolean) => candle ?? candleBurns(hourNow(dark));

type Look = Omit<GroundLight, 'lamp' | 'sun'> & {
  /** What light is left on all other things. */
  things: Rgb;
  /** And on the tools, which must be found in the dark. */
  onTable: Rgb;
  table: readonly [string, string, string];
  shade: number;
};

/** The candle stands on the corner of the frame; so far its light reaches. */
export const lampOn = ({ width }: { width: number }) => {
  'worklet';
  return { x: width - 3, y: 3, reach: 1.25 * width };
};

export const SUN: Rgb = [-0.5, -0.55, 0.669];

export const LOOKS: Record<Hour, Look> = {
  day: {
    matter: [1, 0.935, 0.83],
    sunlight: [0.9, 0.86, 0.78],
    sky: [0.56, 0.52, 0.48],
    lamplight: [0.3, 0.17, 0.06],
    things: [1, 1, 1],
    onTable: [1, 1, 1],
    table: ['#C9E6CD', '#B2D6BA', '#97BFA5'],
    shade: 0.6,
  },
  dusk: {
    matter: [1, 0.93, 0.81],
    sunlight: [0.74, 0.6, 0.46],
    sky: [0.42, 0.38, 0.42],
    lamplight: [0.62, 0.36, 0.14],
    things: [0.88, 0.8, 0.76],
    onTable: [0.86, 0.82, 0.8],
    table: ['#B9CDAF', '#94B3A0', '#728F8B'],
    shade: 0.55,
  },
  night: {
    matter: [0.97, 0.89, 0.77],
    sunlight: [0.24, 0.3, 0.43],
    sky: [0.1, 0.12, 0.19],
    lamplight: [1.25, 0.68, 0.27],
    things: [0.4, 0.45, 0.58],
    onTable: [0.56, 0.56, 0.62],
    table: ['#26413C', '#1A2E2D', '#101C20'],
    shade: 0.7,
  },
};

/** The light on a thing that stands somewhere on the sand. */
export function lightAt({ sky, lamp, glow }: { sky: Rgb; lamp: ReturnType<typeof lampOn>; glow: Rgb }, x: number, y: number) {
  'worklet';
  const far = Math.hypot(lamp.x - x, lamp.y - y) / lamp.reach;
  const lit = (0.85 / (1 + 9 * far * far)) * Math.max(1 - 0.55 * far, 0);
  return [Math.min(1, sky[0] + glow[0] * lit), Math.min(1, sky[1] + glow[1] * lit), Math.min(1, sky[2] + glow[2] * lit)] as const;
}
