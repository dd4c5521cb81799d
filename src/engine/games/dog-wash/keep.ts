import { clamp } from '@/kit/numbers/random';
import { PART, type Tuft } from './fur';
import type { Drop, Kept, Lump, World } from './world';

/** So many steps from nothing to all: four of them fit into two digits. */
const STEPS = 6;
const DIGITS = 36;

const stepOf = (share: number) => {
  'worklet';
  return Math.round(clamp(share, 0, 1) * (STEPS - 1));
};

/** His hair as a text: for each tuft what lies on it, how wet and how fluffy it is, and how high foam has stood there. */
export function writeHair(tufts: readonly Tuft[]) {
  'worklet';
  let text = '';
  for (const { mud, wet, fluff, style } of tufts) {
    const all = ((stepOf(mud) * STEPS + stepOf(wet)) * STEPS + stepOf(fluff)) * STEPS + stepOf(style);
    text += (all < DIGITS ? '0' : '') + all.toString(DIGITS);
  }
  return text;
}

/** Says whether it could be read: else he is as he came. */
export function readHair(tufts: readonly Tuft[], text: string) {
  if (typeof text !== 'string' || text.length !== 2 * tufts.length || !/^[0-9a-z]*$/.test(text)) return false;
  tufts.forEach((tuft, n) => {
    let all = Number.parseInt(text.slice(2 * n, 2 * n + 2), DIGITS);
    const next = () => {
      const share = (all % STEPS) / (STEPS - 1);
      all = Math.floor(all / STEPS);
      return share;
    };
    tuft.style = next();
    tuft.fluff = next();
    tuft.wet = next();
    tuft.mud = next();
  });
  return true;
}

/** Whole points are near enough. */
export function writeFoam({ lumps, drops }: World): Pick<Kept, 'foam' | 'drops'> {
  'worklet';
  return {
    foam: lumps.flatMap(({ x, y, r, mud, falling }) => (falling ? [] : [x, y, r, 9 * mud].map(Math.round))),
    drops: drops.flatMap(({ x, y, r }) => [x, y, r].map(Math.round)),
  };
}

const inGroups = (list: unknown, size: number) => {
  const all = Array.isArray(list) && list.every(Number.isFinite) ? (list as number[]) : [];
  return Array.from({ length: Math.floor(all.length / size) }, (_, n) => all.slice(size * n, size * n + size));
};

export const readFoam = ({ foam, drops }: Kept): { lumps: Lump[]; drops: Drop[] } => ({
  lumps: inGroups(foam, 4).map(([x, y, r, mud], n) => ({ x, y, r, vx: 0, vy: 0, own: (0.37 * n) % 1, mud: mud / 9, falling: false })),
  drops: inGroups(drops, 3).map(([x, y, r]) => ({ x, y, r, vy: 0, wait: r > 13 ? 1 : 99 })),
});

/** Of a photograph only his hairdo is needed. */
export function writeDo(tufts: readonly Tuft[]) {
  'worklet';
  return tufts.map(({ part, style }) => (part < PART.chest ? stepOf(style) : '')).join('');
}

export function readDo(tufts: readonly Tuft[], text: string) {
  let n = 0;
  for (const tuft of tufts) {
    Object.assign(tuft, { mud: 0, wet: 0, fluff: 0.92 });
    if (tuft.part < PART.chest) tuft.style = (Number(text[n++]) || 0) / (STEPS - 1);
  }
}
