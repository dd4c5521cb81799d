/** What the shipped pictures show, each in its own measure: left, top, width, height; and their pixels for each of it. */
export const HILL = [-330, -70, 660, 420] as const;
export const HILL_DETAIL = 1.4;

/** As wide as the screen; the town's foot is at 0. Below it the meadow goes on in one colour, by day and by night. */
export const MEADOW = [0, -84, 412, 384] as const;
export const MEADOW_DETAIL = 2;
export const MEADOW_END = { day: '#7FB26C', night: '#2C424E' };

export const CLOUD = { width: 280, height: 136 };
export const CLOUDS = 3;
export const CLOUD_DETAIL = 1.5;

type Sight = { box: [number, number, number, number]; x: number; y: number; width: number; height: number };
/** What hangs in the sky stands beside the clouds in their picture: its own measure as left, top, width, height, and its pixels. */
export const SIGHTS: Record<'balloon' | 'ringed' | 'moon', Sight> = {
  balloon: { box: [-40, -52, 80, 120], x: 420, y: 0, width: 160, height: 240 },
  ringed: { box: [-62, -62, 124, 124], x: 420, y: 240, width: 186, height: 186 },
  moon: { box: [-80, -80, 160, 160], x: 420, y: 426, width: 186, height: 186 },
};
export const SKY = { width: 606, height: 612 };

/** Cottages by the town: where they stand, and their roofs. */
export const HOMES = [
  { x: 84, y: 54, roof: '#D9705E' },
  { x: 300, y: 44, roof: '#E39A6A' },
  { x: 366, y: 58, roof: '#C9655F' },
  { x: 30, y: 34, roof: '#E0A070' },
];
export const homeSize = (y: number) => 6 + 0.15 * y;
