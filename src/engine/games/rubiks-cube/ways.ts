import { allTwists, brought, type Cells, colourOf, type Twist, wholeCells } from './cube';
import type { Turn } from './tiles';

/** No search looks farther than this. */
export const FAR = 5;
/** So many turns around a whole cube are known by heart. */
const NEAR = 2;

/** The same number for cubes that only lie differently, or have their colours exchanged: neither matters on the way home. */
function nameOf(count: number, cells: Cells) {
  const seen = [-1, -1, -1, -1, -1, -1];
  let many = 0;
  let [a, b] = [7, 11];
  for (const tile of cells) {
    const colour = colourOf(count, tile);
    if (seen[colour] < 0) seen[colour] = many++;
    a = (Math.imul(a, 31) + seen[colour]) | 0;
    b = (Math.imul(b, 1_000_003) ^ (seen[colour] + 17)) | 0;
  }
  return (a >>> 0) * 0x100000 + (b & 0xfffff);
}

/** Whether it says anything new after the last one: neighbours around one axis are turned in one order only. */
const goesOn = (last: Turn | undefined, { axis, layer }: Turn) => last?.axis !== axis || layer > last.layer;

type Near = { far: number; names: Map<number, number>; edge: readonly Cells[] };
const known = new Map<number, Near>();

/** How many turns from whole each cube is that lies so near. It is learnt once, and rests now and then. */
function* nearby(count: number, far: number): Generator<undefined, ReadonlyMap<number, number>> {
  const whole = wholeCells(count);
  const near = known.get(count) ?? { far: 0, names: new Map([[nameOf(count, whole), 0]]), edge: [whole] };
  known.set(count, near);
  while (near.far < far) {
    const next: Cells[] = [];
    const names = new Map<number, number>();
    for (const cells of near.edge) {
      for (const { from } of allTwists(count)) {
        const found = brought(cells, from);
        const name = nameOf(count, found);
        if (near.names.has(name) || names.has(name)) continue;
        names.set(name, near.far + 1);
        next.push(found);
      }
      yield;
    }
    // Another search may have been quicker.
    if (near.edge.length && near.far < far) {
      for (const [name, far] of names) near.names.set(name, far);
      near.edge = next;
      near.far++;
    }
  }
  return near.names;
}

type Step = { cells: Cells; way: readonly Turn[] };

/** The shortest way home, layer by layer turned. Nothing if it takes more turns than `most`. It rests now and then. */
export function* shortest(count: number, cells: Cells, most = FAR): Generator<undefined, readonly Turn[] | undefined> {
  const all = allTwists(count);
  let near = yield* nearby(count, NEAR);
  let edge: Step[] = [{ cells, way: [] }];
  const met = () => {
    for (const { cells, way } of edge) {
      const left = near.get(nameOf(count, cells));
      if (left !== undefined) return [...way, ...down(count, cells, left, all, near)];
    }
  };
  for (let gone = 0; ; gone++) {
    const way = met();
    if (way) return way.length > most ? undefined : way;
    if (gone + NEAR >= most) return;
    if (gone === 2) {
      // Once more is known around a whole cube, nobody has to go farther from this one.
      near = yield* nearby(count, most - gone);
      return met();
    }
    const next: Step[] = [];
    for (const { cells, way } of edge) {
      for (const { turn, from } of all)
        if (goesOn(way[way.length - 1], turn)) next.push({ cells: brought(cells, from), way: [...way, turn] });
      yield;
    }
    edge = next;
  }
}

/** The last turns: each leads one nearer. */
function down(count: number, cells: Cells, left: number, all: readonly Twist[], near: ReadonlyMap<number, number>): Turn[] {
  if (left === 0) return [];
  for (const { turn, from } of all) {
    const next = brought(cells, from);
    if (near.get(nameOf(count, next)) === left - 1) return [turn, ...down(count, next, left - 1, all, near)];
  }
  return [];
}
