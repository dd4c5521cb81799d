import type { Colour } from '@/kit/numbers/colour';

type Mode = 'light' | 'dark';

const BROWN: Colour = [104, 66, 38];
const CHALK: Colour = [255, 251, 242];

/** What 2, 4, 8 and so on are made of, and in which colour their number stands. The last one is for all that are larger. */
const CLAY: readonly (readonly [Colour, Colour])[] = [
  [[238, 224, 204], BROWN],
  [[222, 158, 78], CHALK],
  [[229, 121, 69], CHALK],
  [[208, 78, 66], CHALK],
  [[177, 58, 92], CHALK],
  [[131, 62, 122], CHALK],
  [[112, 92, 176], CHALK],
  [
    [118, 178, 220],
    [38, 62, 108],
  ],
  [[42, 146, 142], CHALK],
  [[120, 166, 84], CHALK],
  [[250, 196, 62], BROWN],
  [
    [62, 54, 78],
    [250, 206, 110],
  ],
];

export function clayOf(power: number) {
  const [clay, ink] = CLAY[Math.min(power, CLAY.length) - 1];
  return { clay, ink };
}

export type RoomColours = {
  wall: Colour;
  floor: Colour;
  shade: Colour;
  light: Colour;
  /** How strongly the light falls in, and how dark the corners are. */
  glow: number;
  dusk: number;
  tray: Colour;
  hollow: Colour;
};

export const ROOM: Record<Mode, RoomColours> = {
  light: {
    wall: [82, 105, 158],
    floor: [92, 117, 174],
    shade: [34, 46, 88],
    light: [178, 200, 244],
    glow: 0.34,
    dusk: 0.34,
    tray: [62, 82, 134],
    hollow: [44, 60, 104],
  },
  dark: {
    wall: [36, 45, 74],
    floor: [40, 50, 82],
    shade: [8, 10, 22],
    light: [255, 190, 120],
    glow: 0.2,
    dusk: 0.6,
    tray: [30, 38, 64],
    hollow: [19, 25, 45],
  },
};

/** For words on the floor. */
export const INK = '#FFFFFF';
