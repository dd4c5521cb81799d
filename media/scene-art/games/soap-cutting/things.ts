/**
 * One part over the other, in a box from -50 to 50. It takes on the shape of what lies below it, unless it is solid. A groove is a line
 * that is pressed in; below 0 it stands out.
 */
export type Part =
  | {
      path: string;
      ink: string;
      round?: number;
      rise?: number;
      solid?: true;
      /** How much its corners are rounded. */
      soft?: number;
    }
  | { path: string; groove: number; ink?: string };

const disc = (x: number, y: number, rx: number, ry = rx) =>
  `M${x - rx} ${y}A${rx} ${ry} 0 1 1 ${x + rx} ${y}A${rx} ${ry} 0 1 1 ${x - rx} ${y}Z`;

const around = (count: number, draw: (x: number, y: number) => string, from = -Math.PI / 2) =>
  Array.from({ length: count }, (_, i) => from + (2 * Math.PI * i) / count)
    .map((turn) => draw(Math.cos(turn), Math.sin(turn)))
    .join('');

const eye = (x: number, y: number, size = 3): Part[] => [
  { path: disc(x, y, size), ink: '#3A3150', round: size, rise: 0.5 },
  { path: disc(x - size * 0.35, y - size * 0.4, size * 0.32), ink: '#FFFFFF', rise: 0.1 },
];

const STAR = `M${Array.from({ length: 10 }, (_, i) => {
  const turn = (i * Math.PI) / 5 - Math.PI / 2;
  const far = i % 2 ? 23 : 43;
  return `${(far * Math.cos(turn)).toFixed(1)} ${(far * Math.sin(turn) + 4).toFixed(1)}`;
}).join('L')}Z`;

const ribs = (count: number, low: [number, number], rx: number, ry: number, y: number) =>
  Array.from({ length: count }, (_, i) => Math.PI * (1.1 + (0.8 * i) / (count - 1)))
    .map((turn) => `M${low[0] + 5 * Math.cos(turn)} ${low[1]}L${rx * Math.cos(turn)} ${y + ry * Math.sin(turn)}`)
    .join('');

/** In the order of `THINGS` in the game. */
export const SHAPES: Record<string, Part[]> = {
  duck: [
    { path: 'M-35 10C-36-2-18 3-4 0C14-4 24 0 34-15C40-23 49-12 47 4C45 32 22 46 0 46C-24 46-36 32-35 10Z', ink: '#FBD25A', round: 24 },
    { path: disc(-16, -20, 25, 24), ink: '#FCD966', round: 24, rise: 2, solid: true },
    { path: 'M2 15C14 8 32 9 34 13C30 30 10 35-1 28C-7 24-5 18 2 15Z', ink: '#F6BC45', round: 10, rise: 1 },
    { path: 'M-34-19C-42-25-51-20-50-13C-48-6-38-7-32-10C-29-13-30-17-34-19Z', ink: '#F08A4B', round: 7, rise: 3 },
    ...eye(-22, -25, 3.6),
  ],
  shell: [
    { path: 'M-16 30L-22 46C-10 49 10 49 22 46L16 30Z', ink: '#F3B9A4', round: 7 },
    {
      path: 'M-14 38C-44 24-52 0-46-14C-44-22-36-24-34-30C-30-38-22-36-18-42C-12-48-6-44 0-48C6-44 12-48 18-42C22-36 30-38 34-30C36-24 44-22 46-14C52 0 44 24 14 38C6 42-6 42-14 38Z',
      ink: '#FBD9CB',
      round: 26,
      rise: 2,
      solid: true,
    },
    { path: ribs(8, [0, 32], 47, 64, 18), groove: 3 },
  ],
  star: [
    { path: STAR, ink: '#F9C65B', round: 20, soft: 11 },
    { path: around(5, (x, y) => `M0 4L${27 * x} ${27 * y + 4}`), groove: -2.6 },
    { path: around(5, (x, y) => disc(19 * x + 3, 19 * y + 5, 2.4), -0.9), ink: '#FCE3A4', round: 2.4, rise: 0.6 },
  ],
  boat: [
    { path: 'M-3 16L-3-49L3-49L3 16Z', ink: '#B98662', round: 3 },
    { path: 'M5-46C26-32 38-8 40 12C28 15 16 15 5 13Z', ink: '#FDF6EC', round: 9, rise: 1 },
    { path: 'M-6-34C-16-20-32-4-37 12C-26 15-14 15-6 13Z', ink: '#F59A94', round: 8, rise: 1 },
    { path: 'M-49 18C-30 23 30 23 49 17C46 36 34 46 20 46L-24 46C-38 46-46 34-49 18Z', ink: '#6FA5D8', round: 13, rise: 2, solid: true },
    { path: 'M-45 30C-20 34 20 34 44 30', groove: 2.4 },
  ],
  heart: [
    {
      path: 'M0 44C-30 26-49 6-48-16C-47-34-34-42-22-41C-11-40-4-33 0-24C4-33 11-40 22-41C34-42 47-34 48-16C49 6 30 26 0 44Z',
      ink: '#EE6F86',
      round: 26,
    },
  ],
  snail: [
    {
      path: 'M-44 40C-48 26-44 8-38 2C-34-4-24-2-24 8C-24 22-14 28 4 28C24 28 36 30 48 42C44 47 30 46 10 46L-30 46C-38 46-43 45-44 40Z',
      ink: '#F2C79A',
      round: 9,
    },
    { path: 'M-38 4L-45-14M-29 2L-25-16', groove: -4.5, ink: '#F2C79A' },
    { path: disc(-45, -16, 4), ink: '#F2C79A', round: 4 },
    { path: disc(-25, -18, 4), ink: '#F2C79A', round: 4 },
    { path: disc(9, 2, 32, 31), ink: '#D98A6C', round: 24, rise: 3, solid: true },
    { path: 'M9 4C12-2 4-6-1-1C-7 5-2 16 9 15C21 14 25 1 18-9C9-20-10-16-15-1C-18 12-10 24 4 27', groove: 3.4 },
  ],
  fish: [
    { path: 'M22 2C32-16 40-24 48-24C46-10 44 0 44 2C44 6 46 16 48 28C40 28 32 20 22 2Z', ink: '#F08557', round: 7 },
    { path: 'M-14-20C-6-38 14-36 20-28C20-22 14-16 6-14Z', ink: '#F08557', round: 6 },
    {
      path: 'M-49 4C-40-18-20-26-2-25C16-24 28-10 32 2C26 16 12 29-4 29C-24 29-40 20-49 4Z',
      ink: '#F8A468',
      round: 22,
      rise: 2,
      solid: true,
    },
    { path: 'M-10-24C-4-10-4 14-12 28L-1 29C8 14 8-10 2-25Z', ink: '#FDF3E6', round: 20, rise: -0.6 },
    { path: 'M12 4C18 2 24 4 26 8C22 14 14 14 10 10Z', ink: '#F08557', round: 5, rise: 1 },
    ...eye(-30, -3, 4),
  ],
  mushroom: [
    { path: 'M-13 0C-12 18-18 34-18 40C-16 47 16 47 18 40C18 34 12 18 13 0Z', ink: '#FBEEDD', round: 14 },
    {
      path: 'M-48 6C-48-26-24-46 0-46C24-46 48-26 48 6C46 15 24 13 0 13C-24 13-46 15-48 6Z',
      ink: '#E9605F',
      round: 26,
      rise: 4,
      solid: true,
    },
    {
      path: disc(-22, -10, 8, 7) + disc(4, -27, 9, 7) + disc(27, -8, 7, 7) + disc(3, 1, 6, 5) + disc(-37, 4, 4, 4),
      ink: '#FFF7EF',
      round: 7,
      rise: 0.6,
    },
  ],
  key: [
    { path: 'M-5-10L5-10L5 47L-5 47Z M3 24L22 24L22 33L3 33Z M3 37L17 37L17 46L3 46Z', ink: '#E3B04F', round: 5 },
    {
      path: 'M0-49A25 24 0 1 1 0-1A25 24 0 1 1 0-49Z M0-37A12 12 0 1 0 0-13A12 12 0 1 0 0-37Z',
      ink: '#EDBE5E',
      round: 7,
      rise: 1,
      solid: true,
    },
    { path: 'M-9-3L9-3L9 5L-9 5Z', ink: '#EDBE5E', round: 4, rise: 2, solid: true },
  ],
  whale: [
    {
      path: 'M24 10C34 0 34-14 30-26C22-26 16-32 15-38C26-40 34-36 37-30C40-37 46-41 50-40C50-32 46-26 41-24C46-4 42 24 30 34Z',
      ink: '#6E9FD2',
      round: 9,
    },
    {
      path: 'M-49 14C-49-10-30-20-10-18C12-16 18-4 36 2C38 30 20 44-6 44C-32 44-49 34-49 14Z',
      ink: '#7BADDD',
      round: 24,
      rise: 2,
      solid: true,
    },
    { path: 'M-48 20C-30 27-8 28 10 26C12 34 4 42-8 43C-30 43-44 35-48 20Z', ink: '#DCEAF7', round: 14, rise: 0.2 },
    { path: 'M-41 29C-28 34-8 35 6 32M-34 36C-24 39-10 40 0 38', groove: 1.5 },
    { path: 'M-14-22C-13-30-20-36-26-34M-12-22C-12-32-4-38 2-34', groove: -4.2, ink: '#A9CCEE' },
    ...eye(-31, 9, 3.2),
  ],
  leaf: [
    { path: 'M-3 26L-9 49L-2 49L4 27Z', ink: '#7FA765', round: 4 },
    {
      path: 'M0 36C-28 34-40 14-36-8C-32-28-12-36 2-49C14-36 36-26 37-4C38 18 24 36 0 36Z',
      ink: '#8FC27B',
      round: 22,
      rise: 1,
      solid: true,
    },
    { path: 'M0 34C1 10 1-14 2-38', groove: 3 },
    { path: 'M1 20L-20 6M1 20L22 6M1 4L-21-12M1 4L23-10M2-12L-12-24M2-12L15-24', groove: 2 },
  ],
  bell: [
    { path: disc(0, 38, 9), ink: '#C98A3E', round: 9 },
    { path: 'M-7-40A7 7 0 1 1 7-40A7 7 0 1 1-7-40Z', ink: '#D9A148', round: 5 },
    {
      path: 'M-41 32C-30 22-30 10-28-8C-26-28-14-39 0-39C14-39 26-28 28-8C30 10 30 22 41 32C30 38-30 38-41 32Z',
      ink: '#F1C05C',
      round: 22,
      rise: 3,
      solid: true,
    },
    { path: 'M-34 21C-20 26 20 26 34 21', groove: 2.6 },
    {
      path: 'M-14-34C-30-50-38-42-36-34C-34-26-22-28-8-32C-2-34 2-34 8-32C22-28 34-26 36-34C38-42 30-50 14-34C6-38-6-38-14-34Z',
      ink: '#E46C7E',
      round: 6,
      rise: 4,
    },
  ],
  cat: [
    { path: 'M26 34C40 38 48 26 44 12C42 4 34 4 35 12C37 22 34 26 24 26Z', ink: '#8C8CA6', round: 5 },
    { path: 'M-30 46C-34 20-22-4 0-4C22-4 34 20 30 46Z', ink: '#9C9CB6', round: 20 },
    {
      path: 'M-29-14C-32-30-30-44-27-48C-20-46-12-40-8-34L8-34C12-40 20-46 27-48C30-44 32-30 29-14C27 0 14 7 0 7C-14 7-27 0-29-14Z',
      ink: '#A9A9C2',
      round: 18,
      rise: 4,
      solid: true,
    },
    { path: 'M-25-40C-20-38-16-35-14-31L-24-27Z M25-40C20-38 16-35 14-31L24-27Z', ink: '#F0B7BF', round: 3, rise: -0.5 },
    { path: 'M-4-9L4-9L0-4Z', ink: '#E58A98', round: 3, rise: 1 },
    { path: 'M-18-14C-15-10-11-10-8-14M8-14C11-10 15-10 18-14', groove: 2.2 },
    { path: disc(-11, 42, 9, 6) + disc(11, 42, 9, 6), ink: '#F3F0F6', round: 6, rise: 2 },
  ],
  acorn: [
    { path: 'M-30-6C-32 22-14 36 0 48C14 36 32 22 30-6Z', ink: '#D99A58', round: 22 },
    { path: 'M-4-30C-6-40-2-46 4-49L10-44C6-40 5-36 5-30Z', ink: '#8B6244', round: 4 },
    { path: 'M-38-4C-40-24-22-33 0-33C22-33 40-24 38-4C28 3-28 3-38-4Z', ink: '#A5744E', round: 15, rise: 3, solid: true },
    { path: 'M-34-12L-18 0M-27-22L-2 0M-12-30L16 0M6-32L30-4M34-12L18 0M27-22L2 0M12-30L-16 0M-6-32L-30-4', groove: 1.6 },
  ],
  bird: [
    { path: 'M26 14C36 10 46 2 50-6C52 10 46 26 30 30Z', ink: '#5B93B8', round: 6 },
    {
      path: 'M-40-14C-40-34-24-44-8-40C8-36 10-20 20-10C32 0 34 14 28 26C20 40 0 44-14 38C-34 30-40 8-40-14Z',
      ink: '#78B2D2',
      round: 24,
      rise: 2,
      solid: true,
    },
    { path: 'M-38 0C-34-2-22 0-14 10C-6 22-2 34-8 39C-28 36-37 16-38 0Z', ink: '#FBD9B8', round: 16, rise: 0.4 },
    { path: 'M-4-2C8-8 20 0 26 16C16 24 0 22-5 12C-8 7-7 1-4-2Z', ink: '#5B93B8', round: 9, rise: 2 },
    { path: 'M-39-22L-50-16L-39-11Z', ink: '#F2A24E', round: 4, rise: 2 },
    ...eye(-25, -21, 3.4),
  ],
  teapot: [
    { path: 'M26-12C50-22 56 18 28 24L26 16C42 12 40-8 28-4Z', ink: '#EFA8B8', round: 4.5 },
    { path: 'M-26 22C-40 18-38-4-50-14L-42-20C-28-14-26-6-22 2Z', ink: '#EFA8B8', round: 6 },
    {
      path: 'M-30 0C-30-20-14-26 0-26C14-26 32-20 32 2C32 26 18 40 0 40C-18 40-30 24-30 0Z',
      ink: '#F6BCC8',
      round: 26,
      rise: 2,
      solid: true,
    },
    { path: 'M-20 38L20 38L17 45L-17 45Z', ink: '#EFA8B8', round: 4 },
    { path: 'M-19-23C-14-34 14-34 19-23C10-18-10-18-19-23Z', ink: '#FBE9EC', round: 7, rise: 2, solid: true },
    { path: disc(0, -37, 6), ink: '#EE7F95', round: 6, rise: 2 },
    { path: around(5, (x, y) => disc(9 * x, 9 * y + 8, 6)), ink: '#FFF8F5', round: 5, rise: 0.3 },
    { path: disc(0, 8, 5), ink: '#F4C04E', round: 5, rise: 0.6 },
  ],
  moon: [
    { path: 'M14-47C-20-50-46-26-44 4C-42 36-10 52 20 44C34 40 42 32 45 24C24 30 2 20-2-2C-5-22 2-38 14-47Z', ink: '#F7DC8C', round: 17 },
    { path: 'M28-29L32-20L41-19L34-12L36-3L28-8L20-3L22-12L15-19L24-20Z', ink: '#FBF0C8', round: 8, rise: 1, soft: 4 },
    { path: 'M-27 2C-24 6-19 6-16 3', groove: 2.4 },
  ],
  turtle: [
    { path: `${disc(-24, 37, 10, 9)}${disc(21, 37, 10, 9)}M36 24C46 24 50 30 49 34C42 36 36 34 30 30Z`, ink: '#9CC98A', round: 9 },
    { path: 'M-30 18C-30 4-34-8-42-8C-52-6-52 12-46 18C-42 24-34 28-28 28Z', ink: '#A9D496', round: 10, rise: 1 },
    { path: 'M-32 28C-34-4-18-26 4-26C26-26 42-4 41 28C30 35-22 35-32 28Z', ink: '#C08A5A', round: 24, rise: 3, solid: true },
    { path: 'M-12-2L4-12L20-2L17 14L-9 14ZM-12-2L-24-8M4-12L4-26M20-2L32-8M17 14L24 31M-9 14L-16 31', groove: 2.8 },
    ...eye(-42, 2, 2.8),
  ],
  house: [
    { path: 'M18-44L28-44L28-18L18-18Z', ink: '#C9856B', round: 3 },
    { path: 'M-34-8L34-8L34 46L-34 46Z', ink: '#FBEBD7', round: 6, soft: 3 },
    { path: 'M0-45L48-6C46 3 40 3 36 1L0-26L-36 1C-40 3-46 3-48-6Z M0-34L36-4L-36-4Z', ink: '#E5735F', round: 8, rise: 4, solid: true },
    { path: 'M-8 46L-8 24C-8 12 10 12 10 24L10 46Z', ink: '#7DA9C9', round: 4, rise: 1 },
    { path: 'M-27 12L-15 12L-15 25L-27 25Z M17 12L28 12L28 25L17 25Z', ink: '#FBD071', round: 2, rise: 0.6 },
    { path: disc(6, 32, 1.8), ink: '#FBD071', round: 2, rise: 1 },
  ],
  anchor: [
    {
      path: 'M0-49A11 11 0 1 1 0-27A11 11 0 1 1 0-49Z M0-43A5 5 0 1 0 0-33A5 5 0 1 0 0-43Z',
      ink: '#5F86B4',
      round: 4,
    },
    { path: 'M-22-22L22-22L22-13L-22-13Z', ink: '#5F86B4', round: 4.5, rise: 1, solid: true },
    {
      path: 'M-5-28L5-28L5 34C18 32 28 24 31 12L22 14L36-4L47 15L40 13C37 34 18 46 0 48C-18 46-37 34-40 13L-47 15L-36-4L-22 14L-31 12C-28 24-18 32-5 34Z',
      ink: '#6B94C3',
      round: 5,
      rise: 1.4,
      solid: true,
    },
  ],
};
