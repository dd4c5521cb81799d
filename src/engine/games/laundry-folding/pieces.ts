import { clamp } from '@/kit/numbers/random';

/** How a piece is made: looped, striped, checked or plain. */
export type Weave = 'terry' | 'shirt' | 'linen' | 'sheet';
export type Fabric = { colour: string; accent: string };

type Folding = {
  name: string;
  width: number;
  height: number;
  /** A jumper that was washed too hot, and a cover that has swallowed a sock. */
  odd?: 'shrunk' | 'full';
} & ({ what: 'cloth'; weave: Exclude<Weave, 'sheet'> } | { what: 'sheet'; weave: 'sheet' });
export type Piece =
  | Folding
  | {
      what: 'socks';
      name: string;
      looks: readonly [number, number, number];
      /** Its twin is somewhere else. */
      lone?: number;
    };

const BATH: Folding = { what: 'cloth', weave: 'terry', name: 'bath towel', width: 246, height: 316 };
const HAND: Folding = { what: 'cloth', weave: 'terry', name: 'towel', width: 214, height: 270 };
const FACE: Folding = { what: 'cloth', weave: 'terry', name: 'face cloth', width: 196, height: 196 };
const TEA: Folding = { what: 'cloth', weave: 'linen', name: 'tea towel', width: 204, height: 280 };
const SHIRT: Folding = { what: 'cloth', weave: 'shirt', name: 'shirt', width: 236, height: 288 };
const SHEET: Folding = { what: 'sheet', weave: 'sheet', name: 'fitted sheet', width: 262, height: 300 };
const JUMPER: Folding = { what: 'cloth', weave: 'terry', name: 'jumper', width: 116, height: 112, odd: 'shrunk' };
const DUVET: Folding = { what: 'cloth', weave: 'linen', name: 'duvet cover', width: 262, height: 316, odd: 'full' };
const SOCKS = 'six socks';

/** What a basket holds, from the top down. */
const PLAIN: readonly Piece[] = [
  HAND,
  FACE,
  SHIRT,
  { what: 'socks', name: SOCKS, looks: [0, 1, 2] },
  TEA,
  BATH,
  SHEET,
  FACE,
  SHIRT,
  { what: 'socks', name: SOCKS, looks: [3, 4, 5] },
  TEA,
  BATH,
];

/** In every second basket something has gone wrong in the wash. */
const ODD: readonly Piece[] = [
  TEA,
  { what: 'socks', name: 'five socks', looks: [0, 1, 2], lone: 2 },
  HAND,
  JUMPER,
  SHIRT,
  BATH,
  DUVET,
  FACE,
  SHEET,
  SHIRT,
  TEA,
  BATH,
];
export const LOADS = [PLAIN, ODD] as const;

/** The piece of a load that waits beside the pile for somebody whom it fits, or -1. */
export function shrunkIn(load: number) {
  'worklet';
  return LOADS[load].findIndex((one) => one.what === 'cloth' && one.odd === 'shrunk');
}

const TERRIES: readonly Fabric[] = [
  { colour: '#E4788A', accent: '#FBE3DC' },
  { colour: '#F5ECDA', accent: '#E8A04C' },
  { colour: '#F0A850', accent: '#FFF1D8' },
  { colour: '#F3EADB', accent: '#E4788A' },
  { colour: '#8DB79B', accent: '#F3EFDF' },
  { colour: '#9DB8D6', accent: '#F6F1E4' },
  { colour: '#C9A5CF', accent: '#FBEFE6' },
];
const SHIRTS: readonly Fabric[] = [
  { colour: '#F4F4EE', accent: '#6C9CC4' },
  { colour: '#F8EFE2', accent: '#D9828C' },
  { colour: '#EEF4EA', accent: '#6FA588' },
  { colour: '#FBF1DC', accent: '#DDA04E' },
];
const LINENS: readonly Fabric[] = [
  { colour: '#F7F1E4', accent: '#D4606F' },
  { colour: '#F5F3EC', accent: '#5F86B4' },
  { colour: '#F4F0E2', accent: '#5E9A7E' },
];
const SHEETS: readonly Fabric[] = [
  { colour: '#F2EFF4', accent: '#FFFFFF' },
  { colour: '#E6EEF4', accent: '#FFFFFF' },
  { colour: '#F6E9E4', accent: '#FFFFFF' },
];
const FABRICS: Record<Weave, readonly Fabric[]> = { terry: TERRIES, shirt: SHIRTS, linen: LINENS, sheet: SHEETS };

/** What the piece is made of. The next basket has other colours. */
export function fabricOf(load: number, piece: number, basket: number): Fabric {
  const pieces = LOADS[load];
  const one = pieces[piece];
  if (one.what === 'socks') return SHEETS[0];
  const before = pieces.slice(0, piece).filter((other) => other.what !== 'socks' && other.weave === one.weave).length;
  const all = FABRICS[one.weave];
  return all[(before + 3 * basket) % all.length];
}

/** Points along a line, a little beside it: cloth is never quite straight. */
function edge(x1: number, y1: number, x2: number, y2: number, sway: number) {
  'worklet';
  const long = Math.hypot(x2 - x1, y2 - y1);
  const parts = Math.max(1, Math.round(long / 34));
  const points: number[] = [];
  for (let n = 0; n < parts; n++) {
    const t = n / parts;
    const beside = n ? sway * Math.sin(5 * t + x1 * 0.7 + y2) : 0;
    points.push(x1 + (x2 - x1) * t + ((y1 - y2) / long) * beside, y1 + (y2 - y1) * t + ((x2 - x1) / long) * beside);
  }
  return points;
}

/** The right half of a shirt, from the neck to the hem. */
const SHIRT_HALF = [24, -130, 34, -136, 56, -130, 80, -116, 116, -56, 80, -30, 64, -50, 64, 40, 66, 138];

/** The same of a jumper, whose sleeves hang down. */
const JUMPER_HALF = [10, -50, 18, -52, 30, -47, 38, -38, 56, 12, 42, 19, 29, -10, 29, 55];

/** Around the middle of the flat piece, clockwise. */
export function outlineOf({ weave, width, height, odd }: Folding): number[] {
  'worklet';
  if (weave === 'shirt' || odd === 'shrunk') {
    const right = odd ? JUMPER_HALF : SHIRT_HALF;
    const [neck, hem] = odd ? [-45, 56] : [-118, 141];
    const left: number[] = [];
    for (let i = right.length - 2; i >= 0; i -= 2) left.push(-right[i], right[i + 1]);
    return [0, neck, ...right, 0, hem, ...left];
  }
  const [x, y] = [width / 2, height / 2];
  return [...edge(-x, -y, x, -y, 0.9), ...edge(x, -y, x, y, 0.9), ...edge(x, y, -x, y, 0.9), ...edge(-x, y, -x, -y, 0.9)];
}

/** How far a fitted sheet has become a ball, from 0 to 1: it never lies flat, and each try makes it rounder. */
export function sheetOutline({ width, height }: Folding, ball: number): number[] {
  'worklet';
  const points: number[] = [];
  const round = clamp(ball, 0, 1) ** 0.8;
  for (let n = 0; n < 56; n++) {
    const angle = (2 * Math.PI * n) / 56;
    const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
    const square = (Math.abs((2 * cos) / width) ** 7 + Math.abs((2 * sin) / height) ** 7) ** (-1 / 7);
    // The elastic gathers its corners.
    const gather = 1 - 0.035 * Math.abs(Math.sin(2 * angle)) ** 5 * (1 + Math.sin(23 * angle));
    const lumps =
      1 + 0.13 * Math.sin(3 * angle + 1) * Math.sin(Math.PI * round) + 0.035 * Math.sin(7 * angle) + 0.02 * Math.sin(11 * angle + 2);
    const far = square * gather * (1 - round) + 56 * lumps * round;
    points.push(far * cos, far * sin);
  }
  return points;
}
