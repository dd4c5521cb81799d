import { type Rand, randInt } from '@/kit/numbers/random';
import { around, type House, type Kind, type Shape, wantsLight } from './house';

/** Windows that have to be tapped, as bits: in which order does not matter. */
type Taps = number;
/** `blind` tells whether the one with the blind has to be spared a change by its neighbours. */
export type Way = { taps: readonly number[]; blind: boolean };

const bitsOf = (windows: readonly number[]) => windows.reduce((bits, window) => bits | (1 << window), 0);
const listOf = (bits: number, count: number) => Array.from({ length: count }, (_, n) => n).filter((n) => bits & (1 << n));

function count(bits: number) {
  let ones = 0;
  for (let left = bits; left; left &= left - 1) ones++;
  return ones;
}

/** All taps that change exactly these windows: one answer, and what may be added to it without a change. */
function solve(shape: Shape, wrong: number): { taps: Taps; idle: Taps[] } | undefined {
  const windows = shape.columns * shape.rows;
  // Of each window: who changes it, and whether it is wrong. Solved as on paper, one unknown after the other.
  const lines = Array.from({ length: windows }, (_, n) => ({ by: bitsOf(around(shape, n)), wrong: (wrong >> n) & 1 }));
  const found: number[] = [];
  let done = 0;
  for (let tap = 0; tap < windows; tap++) {
    const at = lines.findIndex(({ by }, n) => n >= done && by & (1 << tap));
    if (at < 0) continue;
    [lines[done], lines[at]] = [lines[at], lines[done]];
    const line = lines[done];
    for (const other of lines) {
      if (other === line || !(other.by & (1 << tap))) continue;
      other.by ^= line.by;
      other.wrong ^= line.wrong;
    }
    found.push(tap);
    done++;
  }
  if (lines.slice(done).some(({ wrong }) => wrong)) return;
  const free = listOf(~bitsOf(found), windows);
  return {
    taps: found.reduce((taps, tap, n) => taps | (lines[n].wrong << tap), 0),
    idle: free.map((tap) => found.reduce((taps, other, n) => (lines[n].by & (1 << tap) ? taps | (1 << other) : taps), 1 << tap)),
  };
}

/** The fewest taps that change exactly these windows. */
function fewest(shape: Shape, wrong: number, fits: (taps: Taps) => boolean = () => true) {
  const found = solve(shape, wrong);
  let best: Taps | undefined;
  for (let mix = 0; found && mix < 1 << found.idle.length; mix++) {
    const taps = found.idle.reduce((taps, idle, n) => (mix & (1 << n) ? taps ^ idle : taps), found.taps);
    if (fits(taps) && (best === undefined || count(taps) < count(best))) best = taps;
  }
  return best;
}

const wrongOf = ({ kind, lit }: Pick<House, 'kind' | 'lit'>) => bitsOf(lit.flatMap((on, n) => (on === wantsLight(kind) ? [] : [n])));

/** The shortest way to the end of a house, whatever was done before. There is none only if it was damaged. */
export function wayFor(house: Shape & Pick<House, 'lit' | 'blind'>): Way | undefined {
  const windows = house.columns * house.rows;
  const wrong = wrongOf(house);
  const plain = fewest(house, wrong);
  const { blind } = house;
  // Behind its blind a window does not follow one of its neighbours: so there has to be a neighbour.
  const beside = blind === undefined ? 0 : bitsOf(around(house, blind).slice(1));
  const spared = blind === undefined ? undefined : fewest(house, wrong ^ (1 << blind), (taps) => (taps & beside) !== 0);
  if (spared !== undefined && (plain === undefined || count(spared) < count(plain))) return { taps: listOf(spared, windows), blind: true };
  return plain === undefined ? undefined : { taps: listOf(plain, windows), blind: false };
}

/** Windows across and down, and the fewest taps: each next one of its kind takes one more, until the last size is at its most. */
const SIZES: Record<Kind, readonly (readonly [columns: number, rows: number, taps: number])[]> = {
  cottage: [
    [3, 3, 2],
    [3, 4, 3],
    [3, 4, 4],
    [4, 4, 5],
  ],
  candles: [
    [3, 4, 3],
    [3, 4, 4],
    [4, 4, 5],
    [4, 5, 6],
  ],
  blind: [
    [4, 4, 3],
    [4, 4, 4],
    [4, 4, 5],
    [5, 5, 6],
  ],
  tower: [
    [6, 4, 4],
    [6, 4, 5],
    [6, 4, 6],
    [6, 5, 7],
  ],
  flats: [
    [5, 5, 5],
    [5, 5, 6],
    [5, 5, 7],
    [5, 5, 8],
    [5, 5, 9],
    [5, 5, 10],
    [5, 5, 11],
    [5, 5, 12],
  ],
  morning: [
    [4, 4, 4],
    [4, 4, 5],
    [4, 5, 6],
    [5, 5, 7],
  ],
};

/** The nth house of a kind, which takes exactly as many taps as it says. */
export function wakeHouse(rand: Rand, kind: Kind, n: number): House {
  const sizes = SIZES[kind];
  const [columns, rows, taps] = sizes[Math.min(n, sizes.length - 1)];
  const shape = { kind, columns, rows };
  const windows = columns * rows;
  const rest = wantsLight(kind);
  // Nobody is up yet: with four taps all of them are.
  if (kind === 'morning' && n === 0) return { ...shape, lit: Array.from({ length: windows }, () => false), fewest: taps };
  for (;;) {
    const lit = Array.from({ length: windows }, () => rest);
    const left = lit.map((_, window) => window);
    for (let tap = 0; tap < taps; tap++) {
      const [window] = left.splice(randInt(rand, 0, left.length - 1), 1);
      for (const near of around(shape, window)) lit[near] = !lit[near];
    }
    const blind = kind === 'blind' ? randInt(rand, 1, rows - 2) * columns + randInt(rand, 1, columns - 2) : undefined;
    if (blind !== undefined) lit[blind] = !lit[blind];
    const house = { ...shape, lit, blind, fewest: taps };
    const way = wayFor(house);
    const busy = lit.filter((on) => on !== rest).length;
    if (way?.taps.length !== taps || busy < 4) continue;
    // Without the blind it must not work out at all, or only in a much longer way.
    if (blind === undefined || (way.blind && (wayFor({ ...house, blind: undefined })?.taps.length ?? 99) > taps + 2)) return house;
  }
}
