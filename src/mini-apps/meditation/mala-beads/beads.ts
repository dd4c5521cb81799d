import { clamp } from '@/kit/numbers/random';

export type StoneStyle = {
  label: string;
  cord: string;
  /** Threads of the tassel: in the shade, and in the light. */
  tassel: readonly [string, string];
  /** From where light enters to where it fades. */
  body: readonly [string, string, string, string];
  vein: string;
  /** 0 is wood; stone lets light through. */
  clear: 0 | 1;
};

export const STONES = {
  wood: {
    label: 'Sandalwood',
    cord: '#7A2A22',
    tassel: ['#8E2F25', '#C2473A'],
    body: ['#E0A873', '#B87445', '#8A5230', '#4A2816'],
    vein: '#5A3018',
    clear: 0,
  },
  jade: {
    label: 'Jade',
    cord: '#1F3D30',
    tassel: ['#1E5A43', '#3E8C68'],
    body: ['#D6F2DE', '#7CC59C', '#3C8D66', '#17503A'],
    vein: '#EBFFF0',
    clear: 1,
  },
  quartz: {
    label: 'Rose quartz',
    cord: '#B38A6A',
    tassel: ['#D9A0AE', '#F2C4CF'],
    body: ['#FFF1F4', '#F7C6D2', '#E294AB', '#A75E77'],
    vein: '#FFFFFF',
    clear: 1,
  },
} as const satisfies Record<string, StoneStyle>;

export type Stone = keyof typeof STONES;
export const STONE_IDS = Object.keys(STONES) as Stone[];

/** The guru bead is so much larger than the others. */
export const GURU = 1.32;

export type MalaGeometry = {
  /** Radius of a bead. */
  r: number;
  /** From the middle of one bead to the next, along the cord. */
  spacing: number;
  /** Radius of the arc on which the cord lies, and its middle. */
  R: number;
  cx: number;
  cy: number;
  /** The focus point. */
  ax: number;
  ay: number;
};

export function malaGeometry(width: number, height: number): MalaGeometry {
  'worklet';
  const r = clamp(0.052 * Math.min(width, height), 14, 24);
  const R = 0.95 * height;
  const ax = 0.64 * width;
  const ay = 0.5 * height;
  return { r, spacing: 2 * r + 3, R, cx: ax - R, cy: ay, ax, ay };
}

/** The place of any bead on a loop of so many: 0 is the guru bead, where the string begins again. */
export function placeOf(bead: number, size: number) {
  'worklet';
  const turn = size + 1;
  return ((bead % turn) + turn) % turn;
}

/** Gold rings tell the quarters of the long mala. */
export function ringed(place: number, size: number) {
  'worklet';
  return size === 108 && place > 0 && place < size && place % 27 === 0;
}
