import { hashSeed, type Rand, randInt, rng } from '@/kit/numbers/random';
import type { Hint, PuzzleRules } from '../../shared/puzzle/rules';
import type { Thought } from '../../shared/thinking/think';
import { SCENE_NAMES } from './scenes';
import { canPush, isHome, type Order, pushed, wayHome } from './ways';

export const SIZES = ['three', 'four', 'five'] as const;
export type Size = (typeof SIZES)[number];

/** A picture, and the pushes that have mixed it. */
export type Mixed = { size: number; scene: number; mix: readonly number[] };
export type Table = Pick<Mixed, 'size' | 'scene'> & { order: Order };
/** The piece that is meant, and the one that is to be pushed: both by their cell. */
export type Lit = { cells: readonly number[] };

/** What came along on the train, by the picture that sent it; and whether it is being delivered. */
export type Own = { loads: readonly number[]; delivers: boolean };
export const EMPTY_TRAIN: Own = { loads: [], delivers: false };

/** A full train brings all it has to others, the last wagon first, and begins anew when it is empty. */
export const givesAway = ({ loads, delivers }: Own) => loads.length > 0 && (delivers || loads.length === SCENE_NAMES.length);

/** The train after a picture that is whole. */
export function loaded(own: Own, scene: number): Own {
  const { loads } = own;
  if (givesAway(own)) return { loads: loads.slice(0, -1), delivers: loads.length > 1 };
  return { loads: loads.includes(scene) ? loads : [...loads, scene], delivers: false };
}

/** The first picture of each size; the next ones follow it. */
const GRADES: Record<Size, { side: number; first: number; pushes: number; hardest: readonly [number, number] }> = {
  three: { side: 3, first: 0, pushes: 18, hardest: [4, 9] },
  four: { side: 4, first: 2, pushes: 40, hardest: [8, 14] },
  five: { side: 5, first: 4, pushes: 70, hardest: [12, 99] },
};

function mix(rand: Rand, side: number, pushes: number) {
  let [gap, along] = [side * side - 1, rand() < 0.5];
  return Array.from({ length: pushes }, () => {
    const [column, row] = [gap % side, Math.floor(gap / side)];
    const other = (at: number) => (at + randInt(rand, 1, side - 1)) % side;
    gap = along ? row * side + other(column) : other(row) * side + column;
    along = !along;
    return gap;
  });
}

const mixedBy = (side: number, pushes: readonly number[]): Order =>
  pushes.reduce<Order>(
    (order, cell) => pushed(side, order, cell),
    Array.from({ length: side * side }, (_, n) => n),
  );

/** Graded by its hardest step: the most pushes that one or two pieces want at once. */
export function* gradeOf(side: number, order: Order): Generator<undefined, number> {
  const legs = yield* wayHome(side, order);
  return Math.max(0, ...legs.map(({ pushes }) => pushes.length));
}

function* make(size: Size, n: number): Thought<Mixed> & Generator<undefined, Mixed> {
  const { side, first, pushes, hardest } = GRADES[size];
  const rand = rng(hashSeed(`slide:${size}:${n}`));
  const scene = (first + n) % SCENE_NAMES.length;
  // The very first one is a few pushes away from its picture.
  if (size === 'three' && n === 0) return { size: side, scene, mix: mix(rand, side, 5) };
  for (;;) {
    const found = mix(rand, side, pushes);
    const grade = yield* gradeOf(side, mixedBy(side, found));
    if (grade >= hardest[0] && grade <= hardest[1]) return { size: side, scene, mix: found };
  }
}

const placeOf = (size: number, cell: number) => `row ${Math.floor(cell / size) + 1}, column ${(cell % size) + 1}`;

/** What a screen reader says of a cell. */
export function describe({ size, order }: Table, cell: number) {
  const home = order[cell];
  const here = `Row ${Math.floor(cell / size) + 1}, column ${(cell % size) + 1}`;
  if (isHome(order)) return `${here}: piece ${home + 1}, at home`;
  if (home === size * size - 1) return `${here}: the gap`;
  return `${here}: piece ${home + 1}, ${home === cell ? 'at home' : `belongs to ${placeOf(size, home)}`}`;
}

const CORNERS = ['upper left corner', 'upper right corner', 'lower left corner'];

/** A place in the picture, as one would point at it. */
function pointAt(size: number, home: number) {
  const corner = [0, size - 1, size * (size - 1)].indexOf(home);
  return corner < 0 ? `place ${(home % size) + 1} of row ${Math.floor(home / size) + 1}` : CORNERS[corner];
}

function* hintFor({ size, order }: Table): Generator<undefined, readonly Hint<number, Lit>[]> {
  const [leg] = yield* wayHome(size, order);
  if (!leg) return [];
  const { pieces, pushes } = leg;
  const [to] = pushes;
  const away = pieces.filter((piece) => order[piece] !== piece);
  const cells = (away.length ? away : pieces).map((piece) => order.indexOf(piece));
  const where = pointAt(size, (away[0] ?? pieces[0]) as number);
  const next =
    pieces.length === 1
      ? `This piece belongs in the ${where}.`.replace('in the place', 'at place')
      : 'These two have to come home one behind the other.';
  const why = pushes.length === 1 ? 'One push, and it is there.' : `It takes ${pushes.length} pushes. This one makes room.`;
  return [
    { say: away.length || pieces.length === 1 ? next : 'Nearly. The last ones only have to move up.', lit: { cells } },
    { say: why, lit: { cells: [to] }, move: to },
  ];
}

export const SLIDE: PuzzleRules<Size, Mixed, number, Table, Lit> = {
  kinds: SIZES,
  kindAfter: (kind, n) => (kind === 'three' && n > 0 ? 'four' : kind),
  slow: true,
  make,
  begin({ size, scene, mix: pushes }) {
    if (!(size >= 3 && size <= 5) || !SCENE_NAMES[scene] || !Array.isArray(pushes)) return;
    let gap = size * size - 1;
    for (const cell of pushes) {
      if (!canPush(size, gap, cell)) return;
      gap = cell;
    }
    return { size, scene, order: mixedBy(size, pushes) };
  },
  after(table, cell) {
    const { size, order } = table;
    return canPush(size, order.indexOf(size * size - 1), cell) ? { ...table, order: pushed(size, order, cell) } : undefined;
  },
  isDone: ({ order }) => isHome(order),
  hints: (past) => hintFor(past[past.length - 1]),
  tell({ size, order }, cell, after) {
    if (isHome(after.order)) return 'The picture is whole. The train goes round three times and whistles.';
    const many = order.filter((home, at) => home !== after.order[at]).length - 1;
    const home = after.order.filter((piece, at) => piece === at && piece !== size * size - 1).length;
    return `${many === 1 ? `Piece ${order[cell] + 1}` : `${many} pieces`} pushed. ${home} of ${size * size - 1} at home.`;
  },
  fresh: 'A new picture.',
};
