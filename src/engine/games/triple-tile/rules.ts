import { rng, shuffle } from '@/kit/numbers/random';
import { BONE, CHEWED } from './looks';
import { deal, type Home, heap, isOn } from './pile';

export const PILES = ['pile', 'paw', 'hiccups', 'dreams', 'two'] as const;
export type Pile = (typeof PILES)[number];

/** `places`: so many on the shelf are enough. `chewed`: one tile has lost its picture, and goes with any two. */
export type Start = { how: Pile; seed: number; places: number; low: boolean; chewed: boolean };
export type Where = 'pile' | 'shelf' | 'gone';
export type Table = Start & {
  homes: readonly Home[];
  /** What is on each tile. */
  kinds: readonly number[];
  /** What is on the tile in his fur. */
  missing: number;
  /** In which home each tile lies: his hiccups toss them about. */
  at: readonly number[];
  where: readonly Where[];
  /** From left to right. */
  shelf: readonly number[];
  /** A warm hand has helped. */
  calm: boolean;
  /** Who just left the shelf together, and whom he has kicked off the pile in his dream. */
  left: readonly number[];
  kicked: readonly number[];
};
export type Move = readonly ['take' | 'back' | 'toss', number] | readonly ['calm'];

export const PLACES = 7;
/** So many tiles are tossed by a hiccup. */
const TOSSED = 3;

export function begin(start: Start): Table {
  const homes = heap(start.how === 'paw' || start.how === 'hiccups', start.low);
  const { kinds, missing, way } = deal(start.seed, homes, start.places);
  // One of those that are needed early.
  const chewed = start.chewed ? way[4] : -1;
  return {
    ...start,
    homes,
    kinds: kinds.map((kind, n) => (n === chewed ? CHEWED : kind)),
    missing,
    at: homes.map((_, n) => n),
    where: homes.map(() => 'pile'),
    shelf: [],
    calm: false,
    left: [],
    kicked: [],
  };
}

export function isFree({ homes, at, where }: Pick<Table, 'homes' | 'at' | 'where'>, tile: number) {
  return where[tile] === 'pile' && !where.some((one, n) => one === 'pile' && n !== tile && isOn(homes[at[n]], homes[at[tile]]));
}

export const freeOf = (table: Table) => table.where.flatMap((_, n) => (isFree(table, n) ? [n] : []));
export const countPile = ({ where }: Pick<Table, 'where'>) => where.filter((one) => one === 'pile').length;

/** Three alike on the shelf; one that is chewed goes with any two. */
function threeOn(shelf: readonly number[], kinds: readonly number[]) {
  for (const tile of shelf) {
    const alike = shelf.filter((other) => kinds[other] === kinds[tile] || kinds[other] === CHEWED);
    if (kinds[tile] !== CHEWED && alike.length > 2) return alike.slice(-3);
  }
  return [];
}

/** Beside those that are alike, or at the end. */
function placed(shelf: readonly number[], kinds: readonly number[], tile: number) {
  const after = shelf.findLastIndex((other) => kinds[other] === kinds[tile]);
  return after < 0 ? [...shelf, tile] : [...shelf.slice(0, after + 1), tile, ...shelf.slice(after + 1)];
}

/** Three alike that have the least on them: so he kicks nobody's last one away. */
function kickedOff(table: Table) {
  const { where, kinds, homes, at } = table;
  const lying = where.flatMap((one, n) => (one === 'pile' ? [n] : []));
  const load = (tile: number) => lying.filter((other) => other !== tile && isOn(homes[at[other]], homes[at[tile]])).length;
  let [best, least]: [readonly number[], number] = [[], Number.POSITIVE_INFINITY];
  for (const kind of new Set(lying.map((tile) => kinds[tile]))) {
    const alike = lying.filter((tile) => kinds[tile] === kind).sort((a, b) => load(a) - load(b));
    const weight = load(alike[0]) + load(alike[1] ?? 0) + load(alike[2] ?? 0);
    if (alike.length > 2 && weight < least) [best, least] = [alike.slice(0, 3), weight];
  }
  return best;
}

function take(table: Table, tile: number): Table | undefined {
  const { where, kinds, shelf, how } = table;
  if (shelf.length >= PLACES || !isFree(table, tile)) return;
  const now = placed(shelf, kinds, tile);
  const left = threeOn(now, kinds);
  const gone = (one: Where, n: number): Where => (left.includes(n) ? 'gone' : n === tile ? 'shelf' : one);
  const after: Table = { ...table, where: where.map(gone), shelf: now.filter((n) => !left.includes(n)), left, kicked: [] };
  if (!left.length) return after;
  if (left.some((n) => kinds[n] === CHEWED)) return { ...after, kinds: handedOn(after, left) };
  if (how !== 'dreams' || kinds[left[0]] !== BONE) return after;
  const kicked = kickedOff(after);
  return { ...after, kicked, where: after.where.map((one, n) => (kicked.includes(n) ? 'gone' : one)) };
}

/** Whoever has lost a partner to the chewed one gets the picture that this one had. */
function handedOn({ kinds, where, missing }: Table, left: readonly number[]) {
  const kind = kinds[left.find((n) => kinds[n] !== CHEWED) as number];
  const count = (one: number) => kinds.filter((other, n) => other === one && where[n] !== 'gone').length + (missing === one ? 1 : 0);
  const lone = kinds.findIndex((other, n) => other === kind && where[n] === 'pile'); // low down, where nobody sees it
  const short = kinds.find((one) => one !== CHEWED && one !== kind && count(one) % 3 === 2) ?? missing;
  return count(kind) % 3 === 0 || lone < 0 ? kinds : kinds.map((other, n) => (n === lone ? short : other));
}

/** Some of those that lie free change their places. */
function toss(table: Table, seed: number): Table | undefined {
  const free = shuffle(rng(seed), freeOf(table)).slice(0, TOSSED);
  if (free.length < 2) return;
  const at = [...table.at];
  free.forEach((tile, n) => {
    at[tile] = table.at[free[(n + 1) % free.length]];
  });
  return { ...table, at, left: [], kicked: [] };
}

export function after(table: Table, [what, n = 0]: Move): Table | undefined {
  const { how, calm, where, shelf } = table;
  if (what === 'take') return take(table, n);
  if (what === 'calm') return how === 'hiccups' && !calm ? { ...table, calm: true } : undefined;
  if (what === 'toss') return how === 'hiccups' && !calm ? toss(table, n) : undefined;
  if (!shelf.includes(n)) return;
  return {
    ...table,
    where: where.map((one, at) => (at === n ? 'pile' : one)),
    shelf: shelf.filter((one) => one !== n),
    left: [],
    kicked: [],
  };
}

export const isDone = (table: Table) => !table.where.includes('pile');
