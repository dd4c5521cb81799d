import { rng } from '@/kit/numbers/random';
import { SEEDS } from './seeds';

/**
 * How a wall is played: with the bat; as a curtain on cords, which a hand draws aside; as an arch with its keystone; out of the net,
 * without a bat; or with two bats on hinges.
 */
export type Kind = 'wall' | 'curtain' | 'arch' | 'sling' | 'flips';
/** A row is a text with a place for each brick: the number of its colour, a dot where there is none, or K for the keystone. */
export type Wall = { kind: Kind; rows: readonly string[] };

const KINDS: readonly Kind[] = ['wall', 'curtain', 'arch', 'sling', 'wall', 'flips'];
const COLUMNS = 7;
const ROWS = 5;
const HUES = 5;

const ARCHES = [
  ['.......', '0000000', '111K111', '22...22', '33...33', '3.....3'],
  ['.......', '..000..', '.11K11.', '22...22', '22...22', '33...33'],
  ['0.0.0.0', '0000000', '111K111', '122.221', '22...22', '33...33'],
];
const CURTAINS = [
  ['.......', '00000', '11111', '22222', '33333', '44444'],
  ['.......', '000000', '111111', '222222', '3.33.3', '4....4'],
  ['.......', '00000', '11111', '2222.', '333..', '44...'],
];

/** Five rows with a narrow way through them, and an empty hall above. Some have windows. */
export function wallFrom(seed: number, straight: boolean) {
  const chance = rng(seed);
  let way = Math.floor(COLUMNS * chance());
  const first = Math.floor(HUES * chance());
  const rows = ['.......', '.......'];
  for (let row = 0; row < ROWS; row++) {
    const before = way;
    if (!straight && row && chance() < 0.3) way = Math.min(COLUMNS - 1, Math.max(0, way + (chance() < 0.5 ? -1 : 1)));
    const window = row && chance() < 0.35 ? Math.floor(4 * chance()) : -1;
    const hue = (first + row) % HUES;
    const isOpen = (n: number) => n === way || n === before || n === window || n === COLUMNS - 1 - window;
    rows.push(Array.from({ length: COLUMNS }, (_, n) => (isOpen(n) ? '.' : `${hue}`)).join(''));
  }
  return rows;
}

/** The colours of a pattern move on with each round of it. */
const tinted = (rows: readonly string[], by: number) => rows.map((row) => row.replace(/\d/g, (hue) => `${(Number(hue) + by) % HUES}`));

/** Each wall in its order. The first ones are chosen, and after sixty they come again in a mirror. */
export function wallOf(nth: number): Wall {
  const kind = KINDS[nth % KINDS.length];
  const lap = Math.floor(nth / KINDS.length);
  if (kind === 'arch') return { kind, rows: tinted(ARCHES[lap % ARCHES.length], lap) };
  if (kind === 'curtain') return { kind, rows: tinted(CURTAINS[lap % CURTAINS.length], lap) };
  const rows = wallFrom(SEEDS[nth % SEEDS.length][0], kind === 'sling');
  const mirrored = Math.floor(nth / SEEDS.length) % 2 === 1;
  return { kind, rows: mirrored ? rows.map((row) => [...row].reverse().join('')) : rows };
}
