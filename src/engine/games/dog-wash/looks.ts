/** The tub with what stands around it, in points from the middle of his head. */
export const TUB = { x: -204, y: 62, width: 408, height: 350, detail: 2 } as const;
/** Where he comes out of the foam. */
export const FOAM = 128;

/** What no other dog does: see `quirks.ts`. */
export type Quirk = 'leans' | 'sneezes' | 'hurries' | 'drinks' | 'sings' | 'dips' | 'licks' | 'tugs';

type Tone = readonly [red: number, green: number, blue: number];
export type Coat = {
  name: string;
  coat: Tone;
  muzzle: Tone;
  ear: Tone;
  /** A patch around his right eye, or a stripe between the eyes. */
  patch?: Tone;
  stripe?: Tone;
  /** Where he likes it best, from the middle of his head, and how one would say it. */
  spot: readonly [x: number, y: number];
  likes: string;
  quirk: Quirk;
  /** How long his hair is, and how long his ears. */
  hair: number;
  ears: number;
  /** How far each ear is raised: at 0 it hangs, from 2 on it stands. */
  raised: readonly [left: number, right: number];
  /** How broad his head is. */
  broad: number;
  face: Features;
};

type Features = {
  /** How large his eyes are, and how far apart. Without an `iris` they are all dark. */
  eyes: number;
  apart: number;
  iris?: Tone;
  /** How broad and how high his muzzle is; a nose without a colour is black. */
  snout: readonly [broad: number, high: number];
  nose?: Tone;
  mouth?: 'tongue' | 'teeth' | 'crooked';
  /** The colour of a spot above each eye. */
  brows?: Tone;
};

const CREAM: Tone = [0.97, 0.85, 0.72];
export const DOGS: readonly Coat[] = [
  {
    name: 'brown',
    coat: [0.9, 0.52, 0.26],
    muzzle: CREAM,
    ear: [0.62, 0.31, 0.16],
    spot: [66, -56],
    likes: 'right ear',
    quirk: 'leans',
    hair: 1,
    ears: 1,
    raised: [0, 0],
    broad: 1,
    face: { eyes: 1, apart: 1, snout: [1, 1] },
  },
  {
    name: 'spotted',
    coat: [0.98, 0.94, 0.88],
    muzzle: [1, 0.97, 0.93],
    ear: [0.32, 0.24, 0.22],
    patch: [0.36, 0.27, 0.25],
    spot: [0, 96],
    likes: 'chin',
    quirk: 'sneezes',
    hair: 0.85,
    ears: 0.8,
    raised: [0, 2.3],
    broad: 0.96,
    face: { eyes: 0.88, apart: 1.1, snout: [0.82, 0.92], nose: [0.62, 0.36, 0.36], mouth: 'crooked' },
  },
  {
    name: 'honey',
    coat: [0.98, 0.76, 0.42],
    muzzle: [1, 0.93, 0.76],
    ear: [0.9, 0.6, 0.28],
    spot: [-72, 40],
    likes: 'left cheek',
    quirk: 'hurries',
    hair: 1.25,
    ears: 1.05,
    raised: [0, 0],
    broad: 1.05,
    face: { eyes: 1.06, apart: 1.04, iris: [0.72, 0.42, 0.14], snout: [1.2, 1.14], nose: [0.42, 0.24, 0.19], mouth: 'tongue' },
  },
  {
    name: 'black',
    coat: [0.3, 0.27, 0.31],
    muzzle: [0.74, 0.5, 0.3],
    ear: [0.22, 0.2, 0.24],
    spot: [0, -78],
    likes: 'crown',
    quirk: 'drinks',
    hair: 0.9,
    ears: 0.72,
    raised: [2.45, 2.45],
    broad: 0.95,
    face: { eyes: 0.86, apart: 0.92, iris: [0.5, 0.28, 0.12], snout: [0.8, 1.16], brows: [0.8, 0.5, 0.27] },
  },
  {
    name: 'red and white',
    coat: [0.86, 0.4, 0.22],
    muzzle: [1, 0.96, 0.9],
    ear: [0.7, 0.28, 0.15],
    stripe: [1, 0.96, 0.9],
    spot: [-66, -56],
    likes: 'left ear',
    quirk: 'sings',
    hair: 1.1,
    ears: 0.78,
    raised: [0.85, 0.85],
    broad: 0.98,
    face: { eyes: 0.94, apart: 0.96, iris: [0.62, 0.38, 0.16], snout: [0.74, 0.98] },
  },
  {
    name: 'grey',
    coat: [0.62, 0.62, 0.68],
    muzzle: [0.94, 0.93, 0.93],
    ear: [0.42, 0.42, 0.5],
    stripe: [0.9, 0.9, 0.92],
    spot: [74, 34],
    likes: 'right cheek',
    quirk: 'dips',
    hair: 1.3,
    ears: 0.6,
    raised: [2.2, 2.2],
    broad: 1.06,
    face: { eyes: 0.96, apart: 0.9, iris: [0.45, 0.72, 0.92], snout: [1.24, 1.08] },
  },
  {
    name: 'white',
    coat: [1, 0.96, 0.91],
    muzzle: [1, 0.98, 0.95],
    ear: [0.96, 0.84, 0.74],
    spot: [34, 84],
    likes: 'throat',
    quirk: 'licks',
    hair: 1.35,
    ears: 1,
    raised: [0.3, 0.3],
    broad: 1.07,
    face: { eyes: 0.76, apart: 0.82, snout: [0.76, 0.76], mouth: 'tongue' },
  },
  {
    name: 'chocolate',
    coat: [0.5, 0.3, 0.2],
    muzzle: [0.72, 0.48, 0.32],
    ear: [0.34, 0.19, 0.13],
    spot: [-30, -80],
    likes: 'brow',
    quirk: 'tugs',
    hair: 1,
    ears: 0.72,
    raised: [0.5, 0.32],
    broad: 1.03,
    face: { eyes: 1.02, apart: 1.12, iris: [0.66, 0.5, 0.26], snout: [1.2, 0.86], nose: [0.42, 0.25, 0.2], mouth: 'teeth' },
  },
];
