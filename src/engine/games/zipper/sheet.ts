/** Cloths from the outside in, and the metals of their teeth. */
export const CLOTHS = ['denim', 'leather', 'tent', 'quilt', 'velvet', 'wool', 'silk', 'linen'] as const;
export type Cloth = (typeof CLOTHS)[number];
export const METALS = ['gold', 'copper', 'pearl', 'silver'] as const;
export const METAL_OF = [0, 1, 2, 0, 0, 1, 3, 2] as const;

/** A cloth's picture begins at the zip and goes outwards; downwards it repeats. In points. */
export const CLOTH_DETAIL = 1.6;
export const CLOTH_TALL = 150;
export const CLOTH_WIDE = [212, 200, 180, 160, 140, 122, 104, 86] as const;
export const clothLeft = (n: number) => CLOTH_WIDE.slice(0, n).reduce((sum, wide) => sum + wide, 0);

/** Parts of metal, in widths of a slider: one column for each metal. */
export const PART_DETAIL = 84;
export const PARTS = {
  body: { y: 0, width: 1.3, height: 1.5, midX: 0.65, midY: 0.75 },
  tab: { y: 1.5, width: 1.3, height: 1.9, midX: 0.65, midY: 0.2 },
  tooth: { y: 3.4, width: 1.3, height: 0.8, midX: 0.65, midY: 0.4 },
};
export const PART_WIDE = 1.3;
export const PARTS_TALL = 4.2;
/** A tooth is so long in its picture. */
export const TOOTH = 0.8;

/** Every sixth is somebody who belongs to the morning. */
export const SLEEPERS = [
  ...(['dormouse', 'radish', 'moon', 'owl', 'egg', 'cockerel'] as const),
  ...(['strawberry', 'frog', 'cloud', 'hedgehog', 'lemon', 'rabbit'] as const),
  ...(['cactus', 'cat', 'pumpkin', 'penguin', 'star', 'bee'] as const),
  ...(['sheep', 'acorn', 'mushroom', 'fox', 'bun', 'sun'] as const),
] as const;
/** Each in a picture of its own, five in a row; the last is the quilt that all of them have. In points. */
export const SLEEPER = { width: 124, height: 132, detail: 1.7, row: 5 };
export const sleeperAt = (n: number) => {
  'worklet';
  const { row, width, height, detail } = SLEEPER;
  return { x: (n % row) * Math.round(width * detail), y: Math.floor(n / row) * Math.round(height * detail) };
};
/** Where the middle of the quilt lies, from the foot of whoever sleeps under it. */
export const QUILT = 1.8;

/** Where the eyes are, from the middle of the picture. */
export const EYES: Record<(typeof SLEEPERS)[number], { y: number; apart: number }> = {
  dormouse: { y: -2, apart: 34 },
  radish: { y: 16, apart: 34 },
  moon: { y: 18, apart: 34 },
  owl: { y: 8, apart: 32 },
  egg: { y: 8, apart: 32 },
  cockerel: { y: 2, apart: 28 },
  strawberry: { y: 15, apart: 34 },
  frog: { y: -14, apart: 44 },
  cloud: { y: 8, apart: 34 },
  hedgehog: { y: 8, apart: 30 },
  lemon: { y: 10, apart: 32 },
  rabbit: { y: 4, apart: 34 },
  cactus: { y: 7, apart: 30 },
  cat: { y: 6, apart: 36 },
  pumpkin: { y: 11, apart: 36 },
  penguin: { y: 5, apart: 28 },
  star: { y: 8, apart: 26 },
  bee: { y: 4, apart: 30 },
  sheep: { y: 8, apart: 24 },
  acorn: { y: 17, apart: 30 },
  mushroom: { y: 20, apart: 26 },
  fox: { y: 4, apart: 36 },
  bun: { y: 13, apart: 36 },
  sun: { y: 10, apart: 32 },
};
