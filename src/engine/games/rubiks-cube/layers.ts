import { against, allLying, allTwists, back, brought, type Cells, colourOf, isWholeCube, placeAt, turned, wholeCells } from './cube';
import { newTiles, type Turn } from './tiles';

/** What one step brings home, by its colours and where it lies now, and from which colour all is built. */
export type Leg = { turns: readonly Turn[]; piece: readonly number[]; first: number; lies: readonly number[]; evens?: boolean };

/** Places that are one small cube: one is the middle of a side, two are an edge, three a corner. */
type Piece = readonly number[];
/** Some turns in a row, and from where they bring what then lies at each place. */
type Run = { turns: readonly Turn[]; from: Cells };

/** With the way back. */
type Setup = Run & { home: Cells };

const runOf = (count: number, turns: readonly Turn[]): Run => ({ turns, from: turned(count, wholeCells(count), turns) });

const setupOf = (count: number, turns: readonly Turn[]): Setup => ({ ...runOf(count, turns), home: runOf(count, back(turns)).from });

/** Small cubes as they come home: the lowest layer, those above it, the highest. Middles that never part come first. */
function pieces(count: number): Piece[] {
  const found = new Map<string, { at: number[]; places: number[] }>();
  for (const { at, looks } of newTiles(count)) {
    const one = found.get(String(at)) ?? { at, places: [] };
    one.places.push(placeAt(count, at, looks));
    found.set(String(at), one);
  }
  const rank = ({ at, places }: { at: number[]; places: number[] }) =>
    (count === 3 && places.length === 1 ? -100 : 10 * (count - at[1])) + places.length;
  return [...found.values()].sort((a, b) => rank(a) - rank(b)).map(({ places }) => places);
}

/** The same turns on a cube that lies differently. */
function turnedAround(count: number, turns: readonly Turn[], [to, signs]: Way): Turn[] {
  return turns.map(({ axis, layer, quarters }) => ({
    axis: to[axis],
    layer: signs[axis] > 0 ? layer : count - 1 - layer,
    quarters: signs[axis] > 0 ? quarters : against(quarters),
  }));
}

type Way = readonly [to: readonly number[], signs: readonly number[]];
const WAYS: Way[] = [
  [0, 1, 2],
  [1, 2, 0],
  [2, 0, 1],
  [0, 2, 1],
  [2, 1, 0],
  [1, 0, 2],
].flatMap((to, n) =>
  [0, 1, 2, 3, 4, 5, 6, 7]
    .map((bits) => [0, 1, 2].map((i) => ((bits >> i) & 1 ? -1 : 1)))
    .filter(([a, b, c]) => a * b * c === (n < 3 ? 1 : -1))
    .map((signs): Way => [to, signs]),
);

/** Turns after which all but two or three small cubes are where they were. */
function tricks(count: number): Turn[][] {
  const high = count - 1;
  const turn = (axis: number, layer: number, quarters: number): Turn => ({ axis, layer, quarters });
  /** First one thing, then another; the first one back, and the other. */
  const crossed = (one: Turn[], other: Turn[]) => [...one, ...other, ...back(one), ...back(other)];
  const out = (a: Turn, b: Turn) => [a, b, ...back([a])];
  const [right, top, bottom] = [turn(0, high, 1), turn(1, 0, 1), turn(1, high, 1)];
  const corners = crossed(out(right, top), [bottom]);
  const rolls = [...back([right]), ...back([bottom]), right, bottom, ...back([right]), ...back([bottom]), right, bottom];
  const twisted = crossed(rolls, [top]);
  if (count === 2) return [corners, twisted];
  if (count === 4) {
    const wings = [
      crossed(out(right, top), [turn(1, 2, 1)]),
      crossed(out(turn(0, 0, 1), turn(1, 1, 1)), [turn(1, 0, 2)]),
      crossed(out(turn(0, 0, 1), turn(1, 0, 2)), [turn(1, 1, 2)]),
    ];
    const middles = crossed(out(turn(0, 2, 1), turn(1, 1, 1)), [top]);
    return [corners, twisted, ...wings, middles];
  }
  const middle = turn(0, 1, 1);
  const edges = [crossed([middle], [turn(1, 0, 2)]), crossed(out(turn(0, 0, 1), turn(1, 1, 1)), [turn(1, 0, 1)])];
  const half = (way: Turn) => [way, top, way, top, way, turn(1, 0, 2)];
  return [corners, twisted, ...edges, [...half(middle), ...half(turn(0, 1, -1))]];
}

type Known = { order: Piece[]; single: Run[]; setups: Setup[]; tricks: Run[]; alone: readonly boolean[] };
const known = new Map<number, Known>();

function* learn(count: number): Generator<undefined, Known> {
  const ready = known.get(count);
  if (ready) return ready;
  const single = allTwists(count).map(({ turn, from }): Run => ({ turns: [turn], from }));
  const setups: Setup[] = [[], ...single.map(({ turns }) => turns)].map((turns) => setupOf(count, turns));
  for (const { turns } of single) {
    for (const next of single) if (next.turns[0].axis !== turns[0].axis) setups.push(setupOf(count, [...turns, ...next.turns]));
    yield;
  }
  const all = new Map<string, Run>();
  for (const trick of tricks(count))
    for (const way of WAYS) {
      for (const turns of [trick, back(trick)]) {
        const run = runOf(count, turnedAround(count, turns, way));
        const name = run.from.join();
        if (!all.has(name)) all.set(name, run);
      }
      yield;
    }
  const order = pieces(count);
  const alone = wholeCells(count).map(() => false);
  for (const [place, ...others] of order) if (!others.length) alone[place] = true;
  const made = { order, single, setups, tricks: [...all.values()], alone };
  known.set(count, made);
  return made;
}

/** Whether an odd number of small cubes have changed places two by two: then rounds of three never bring them home. */
function isOdd(those: readonly Piece[], cells: Cells, target: Cells) {
  const homes = new Map(those.map(([place], n) => [target[place], n]));
  const owner = new Map<number, number>();
  those.forEach((places, n) => {
    for (const place of places) if (homes.has(cells[place])) owner.set(n, homes.get(cells[place]) as number);
  });
  const seen = new Set<number>();
  let odd = false;
  for (const [start] of owner) {
    for (let n = start, long = 0; !seen.has(n); long++) {
      seen.add(n);
      if (long) odd = !odd;
      n = owner.get(n) ?? n;
    }
  }
  return odd;
}

/** The next step of a way that anybody could learn: one small cube after the other comes home, and those that are there stay. */
export function* nextLeg(count: number, cells: Cells): Generator<undefined, Leg | undefined> {
  if (isWholeCube(count, cells)) return;
  const { order, single, setups, tricks, alone } = yield* learn(count);
  const isHome = (target: Cells, place: number, tile: number) =>
    alone[place] ? colourOf(count, tile) === colourOf(count, target[place]) : tile === target[place];

  // Whoever has begun somewhere goes on there: any side can be the lowest.
  let best = { score: -1, come: 0, target: cells, line: order };
  for (const lies of allLying(count)) {
    const line = order.map((piece) => piece.map((place) => lies[place]));
    for (const target of allLying(count)) {
      const away = line.findIndex((piece) => !piece.every((place) => isHome(target, place, cells[place])));
      const come = away < 0 ? line.length : away;
      if (come < best.come || (come === best.come && best.score >= 0 && come === 0)) continue;
      const score = 1000 * come + cells.filter((tile, place) => isHome(target, place, tile)).length;
      if (score > best.score) best = { score, come, target, line };
    }
    yield;
  }
  const { come, target, line } = best;
  const piece = line[come];
  const first = colourOf(count, target[line[count === 3 ? 6 : 0][0]]);
  const leg = (turns: readonly Turn[]): Leg => {
    const after = turned(count, cells, turns);
    const lies = piece.map((place) => cells.indexOf(after[place]));
    return { turns, piece: piece.map((place) => colourOf(count, target[place])), first, lies };
  };

  // so many small cubes are the lowest layer; of a cube of three, with all its middles
  const lowest = line.length === 8 ? 4 : count === 3 ? 14 : 16;
  const stays = line.slice(0, come).flat();
  if (come >= lowest) {
    const sorts = [line.filter(({ length }) => length === 3), ...(count === 4 ? [line.filter(({ length }) => length === 2)] : [])];
    const oddness = (now: Cells) => sorts.filter((sort) => isOdd(sort, now, target)).length;
    const odd = oddness(cells);
    if (odd) {
      const low = line.slice(0, lowest).flat();
      for (const { turns, from } of single)
        if (low.every((place) => from[place] === place) && oddness(brought(cells, from)) < odd) return { ...leg(turns), evens: true };
    }
  }

  const fits = (fromOf: (place: number) => number) =>
    piece.every((place) => isHome(target, place, cells[fromOf(place)])) &&
    stays.every((place) => isHome(target, place, cells[fromOf(place)]));
  if (come < lowest) {
    for (const { turns, from } of setups) if (fits((place) => from[place])) return leg(turns);
    yield;
  }
  // Out of the way, do it, and back again.
  for (const doing of come < lowest ? [single, tricks] : [tricks]) {
    for (const { turns, from, home } of setups) {
      for (const trick of doing) if (fits((place) => from[trick.from[home[place]]])) return leg([...turns, ...trick.turns, ...back(turns)]);
      yield;
    }
  }
  // The last edges of a large cube may want one turn more.
  for (const { turns, from, home } of setups)
    for (const before of setups.slice(1, single.length + 1)) {
      for (const trick of tricks)
        if (fits((place) => before.from[from[trick.from[home[before.home[place]]]]])) {
          const way = [...before.turns, ...turns];
          return leg([...way, ...trick.turns, ...back(way)]);
        }
      yield;
    }
}
