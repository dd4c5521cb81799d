import { type Rand, randInt, shuffle } from '@/kit/numbers/random';
import { type IsleAt, isNought, isWide, type Kind, type Pool, type Way, waysOf } from './board';

/** Why a way has more planks, or fewer, than one might think. */
export type Why =
  /** What an isle wants has nowhere else to go. */
  | { what: 'needs'; isle: number }
  /** An isle has all it wants, or nearly. */
  | { what: 'full'; isle: number }
  | { what: 'crossed'; by: number }
  /** These would be cut off from all others. */
  | { what: 'cut'; isles: readonly number[] };
export type Step = { way: number; least?: number; most?: number; why: Why };

/** How many planks each way has at least and at most, as far as one knows. */
export type Known = { least: number[]; most: number[] };

/** Isles with the ways of each. */
export type Net = { isles: readonly IsleAt[]; ways: readonly Way[]; at: readonly (readonly number[])[] };
export const netOf = (isles: readonly IsleAt[], ways: readonly Way[]): Net => ({
  ...{ isles, ways },
  at: isles.map((_, isle) => ways.flatMap(({ a, b }, n) => (a === isle || b === isle ? [n] : []))),
});

function sum(numbers: readonly number[], ways: readonly number[]) {
  let all = 0;
  for (const way of ways) all += numbers[way];
  return all;
}

/** All isles that are joined with one for certain, as bits. */
function joined(ways: readonly Way[], least: readonly number[], from: number) {
  let group = 1 << from;
  for (let before = 0; before !== group; ) {
    before = group;
    for (let n = 0; n < ways.length; n++) {
      const both = (1 << ways[n].a) | (1 << ways[n].b);
      if (least[n] && group & both) group |= both;
    }
  }
  return group;
}

const listOf = (isles: readonly IsleAt[], group: number) => isles.flatMap((_, isle) => (group & (1 << isle) ? [isle] : []));
/** All that want bridges, as bits. */
const allOf = (isles: readonly IsleAt[]) => isles.reduce((all, isle, n) => (isNought(isle) ? all : all | (1 << n)), 0);

/** One step as somebody would take it who looks from isle to isle: first counting, then whether a group would be cut off. */
export function nextStep({ isles, ways, at }: Net, { least, most }: Known): Step | undefined {
  for (let isle = 0; isle < isles.length; isle++) {
    const [, , wants] = isles[isle];
    const [fewest, all] = [sum(least, at[isle]), sum(most, at[isle])];
    if (fewest === all && fewest === wants) continue;
    for (const way of at[isle]) {
      const needed = wants - all + most[way];
      if (needed > least[way]) return { way, least: needed, why: { what: 'needs', isle } };
    }
  }
  for (let isle = 0; isle < isles.length; isle++) {
    const [, , wants] = isles[isle];
    const fewest = sum(least, at[isle]);
    for (const way of at[isle]) {
      const room = wants - fewest + least[way];
      if (room < most[way]) return { way, most: room, why: { what: 'full', isle } };
    }
  }
  for (let by = 0; by < ways.length; by++) {
    const way = least[by] ? ways[by].crosses.find((other) => most[other]) : undefined;
    if (way !== undefined) return { way, most: 0, why: { what: 'crossed', by } };
  }
  const all = allOf(isles);
  for (let way = 0; way < ways.length; way++) {
    if (least[way] === most[way]) continue;
    const tried = [...least];
    tried[way] = most[way];
    // Only where both ends are full then can anything be closed off.
    if ([ways[way].a, ways[way].b].some((isle) => sum(tried, at[isle]) !== isles[isle][2])) continue;
    const group = joined(ways, tried, ways[way].a);
    if (group === all || isles.some((isle, n) => group & (1 << n) && sum(tried, at[n]) !== isle[2])) continue;
    return { way, most: most[way] - 1, why: { what: 'cut', isles: listOf(isles, group) } };
  }
  let seen = 0;
  for (let isle = 0; isle < isles.length; isle++) {
    if (seen & (1 << isle) || isNought(isles[isle])) continue;
    const group = joined(ways, least, isle);
    seen |= group;
    if (group === all) break;
    let [out, count] = [-1, 0];
    for (let n = 0; n < ways.length; n++) {
      if (!most[n] || ((group >> ways[n].a) & 1) === ((group >> ways[n].b) & 1)) continue;
      out = n;
      count++;
    }
    if (count === 1 && !least[out]) return { way: out, least: 1, why: { what: 'cut', isles: listOf(isles, group) } };
  }
}

export const nothingKnown = (ways: readonly Way[]): Known => ({ least: ways.map(() => 0), most: ways.map(() => 2) });

/** Takes a step; whether it is still possible. */
export function take({ least, most }: Known, step: Step) {
  least[step.way] = Math.max(least[step.way], step.least ?? 0);
  most[step.way] = Math.min(most[step.way], step.most ?? 2);
  return least[step.way] <= most[step.way];
}

/** The only way to join them, found by reasoning alone, and how often it took a look at the whole. Nothing if that is not enough. */
export function solve(isles: readonly IsleAt[], ways: readonly Way[]) {
  const known = nothingKnown(ways);
  const net = netOf(isles, ways);
  let cuts = 0;
  for (let step = nextStep(net, known); step; step = nextStep(net, known)) {
    if (!take(known, step)) return;
    if (step.why.what === 'cut') cuts++;
  }
  const { least, most } = known;
  if (least.some((planks, n) => planks !== most[n]) || isles.some(([, , wants], n) => wants !== sum(least, net.at[n]))) return;
  const first = isles.findIndex((isle) => !isNought(isle));
  return joined(ways, least, first) === allOf(isles) ? { planks: least, cuts } : undefined;
}

const SIDES = [
  [1, 0],
  [-1, 0],
  [0, 1],
  [0, -1],
] as const;

const [FREE, BRIDGE, ISLE] = [0, 1, 2];

/** Isles that grow from each other by bridges, and some more bridges between them. Nothing if there was no room for all. */
function grow(rand: Rand, columns: number, rows: number, count: number, channel?: number): IsleAt[] | undefined {
  const places: [number, number][] = [];
  const bridges: (readonly [number, number, number])[] = [];
  const pool = new Array<number>(columns * rows).fill(FREE);
  const at = (x: number, y: number) => (x < 0 || y < 0 || x >= columns || y >= rows ? FREE : pool[y * columns + x]);
  const settle = (x: number, y: number) => {
    places.push([x, y]);
    pool[y * columns + x] = ISLE;
  };
  settle(randInt(rand, 0, columns - 1), randInt(rand, 0, 1));
  for (let tries = 0; tries < 220 && places.length < count; tries++) {
    const from = randInt(rand, 0, places.length - 1);
    const [dx, dy] = SIDES[randInt(rand, 0, 3)];
    const far = randInt(rand, 2, tries % 4 ? 3 : 4);
    const [fx, fy] = places[from];
    const [x, y] = [fx + dx * far, fy + dy * far];
    if (x < 0 || y < 0 || x >= columns || y >= rows || y === channel) continue;
    if (at(x - 1, y) === ISLE || at(x + 1, y) === ISLE || at(x, y - 1) === ISLE || at(x, y + 1) === ISLE) continue;
    let free = true;
    for (let n = 1; n <= far; n++) free = free && at(fx + dx * n, fy + dy * n) === FREE;
    if (!free) continue;
    for (let n = 1; n < far; n++) pool[(fy + dy * n) * columns + fx + dx * n] = BRIDGE;
    settle(x, y);
    bridges.push([from, places.length - 1, rand() < 0.4 ? 2 : 1]);
  }
  if (places.length < count) return;
  const wants = places.map((_, isle) => bridges.reduce((all, [a, b, planks]) => (a === isle || b === isle ? all + planks : all), 0));
  const ways = waysOf(places.map(([x, y]) => [x, y, 1]));
  const laid = ways.map(({ a, b }) => bridges.some(([c, d]) => (a === c && b === d) || (a === d && b === c)));
  ways.forEach(({ a, b, crosses }, n) => {
    if (laid[n] || crosses.some((other) => laid[other]) || rand() < 0.55) return;
    laid[n] = true;
    const planks = rand() < 0.3 ? 2 : 1;
    wants[a] += planks;
    wants[b] += planks;
  });
  return places.map(([x, y], n) => [x, y, wants[n]]);
}

/** Columns, rows and isles; each next one of its kind is a little larger. `cuts` is how often one has to look at the whole. */
const SIZES: Record<Kind, { sizes: readonly (readonly [number, number, number])[]; cuts: readonly [number, number] }> = {
  first: {
    sizes: [
      [4, 6, 6],
      [5, 7, 8],
      [5, 8, 10],
      [5, 8, 11],
    ],
    cuts: [0, 0],
  },
  adrift: {
    sizes: [
      [5, 7, 8],
      [5, 8, 10],
      [5, 8, 11],
      [5, 8, 12],
    ],
    cuts: [0, 0],
  },
  storm: {
    sizes: [
      [5, 7, 9],
      [5, 8, 10],
      [5, 8, 11],
      [5, 8, 12],
    ],
    cuts: [0, 1],
  },
  channel: {
    sizes: [
      [5, 8, 9],
      [5, 8, 10],
      [5, 8, 11],
      [5, 8, 12],
    ],
    cuts: [0, 1],
  },
  many: {
    sizes: [
      [5, 8, 11],
      [5, 8, 12],
      [6, 9, 15],
      [6, 9, 16],
    ],
    cuts: [1, 9],
  },
  nought: {
    sizes: [
      [5, 8, 10],
      [5, 8, 11],
      [5, 8, 12],
      [6, 9, 14],
    ],
    cuts: [0, 2],
  },
};

/** A place in the water where nothing is in the way, nor could be. */
function openWater(rand: Rand, { columns, rows, isles }: Pool, ways: readonly Way[], apart: number) {
  const cells = shuffle(
    rand,
    Array.from({ length: columns * rows }, (_, n) => [n % columns, Math.floor(n / columns)] as const),
  );
  return cells.find(
    ([x, y]) =>
      isles.every(([ix, iy]) => Math.hypot(ix - x, iy - y) > apart) &&
      ways.every(({ a, b }) => {
        const [[ax, ay], [bx, by]] = [isles[a], isles[b]];
        return ax === bx ? ax !== x || y < ay || y > by : ay !== y || x < ax || x > bx;
      }),
  );
}

/** What this kind has besides. Nothing if this pool has no room for it. */
function furnish(rand: Rand, pool: Pool, planks: readonly number[]): Pool | undefined {
  const { kind, isles } = pool;
  const ways = waysOf(isles);
  if (kind === 'adrift') {
    const isle = randInt(rand, 0, isles.length - 1);
    const [x, y] = isles[isle];
    const rest = { ...pool, isles: isles.filter((_, n) => n !== isle) };
    const free = openWater(rand, rest, [], 1.3);
    return free && Math.hypot(free[0] - x, free[1] - y) > 2 ? { ...pool, loose: [isle, ...free] } : undefined;
  }
  if (kind === 'nought') {
    const free = openWater(rand, pool, ways, 1);
    return free && { ...pool, isles: [...isles, [...free, 0]] };
  }
  if (kind === 'storm') {
    const found = [...planks];
    let more = 3;
    for (const n of shuffle(
      rand,
      ways.map((_, n) => n),
    )) {
      if (!more || found[n] === 2 || ways[n].crosses.some((other) => found[other])) continue;
      found[n] += 1;
      more--;
    }
    return more ? undefined : { ...pool, found };
  }
  if (kind === 'channel') return ways.some((way, n) => planks[n] && isWide(pool, way)) ? pool : undefined;
  return pool;
}

/** Without rows and columns at the edges in which nobody lives. */
function trimmed({ isles, channel, ...pool }: Pool): Pool {
  const [left, up] = [Math.min(...isles.map(([x]) => x)), Math.min(...isles.map(([, y]) => y))];
  const moved = isles.map(([x, y, wants]) => [x - left, y - up, wants] as const).sort(([ax, ay], [bx, by]) => ay - by || ax - bx);
  const [columns, rows] = [1 + Math.max(...moved.map(([x]) => x)), 1 + Math.max(...moved.map(([, y]) => y))];
  return { ...pool, columns, rows, isles: moved, channel: channel === undefined ? undefined : channel - up };
}

/** The nth pool of a kind. It has one answer, and nobody has to guess. */
export function* makePool(rand: Rand, kind: Kind, n: number): Generator<undefined, Pool> {
  const { sizes, cuts } = SIZES[kind];
  const [columns, rows, count] = sizes[Math.min(n, sizes.length - 1)];
  const channel = kind === 'channel' ? Math.floor(rows / 2) - (n % 2) : undefined;
  for (;;) {
    yield;
    const isles = grow(rand, columns, rows, count, channel);
    if (!isles) continue;
    const bare = trimmed({ kind, columns, rows, isles, channel });
    // Phones are tall, and so are pools.
    if (bare.rows < rows - 1 || bare.columns < columns - 1) continue;
    const found = solve(bare.isles, waysOf(bare.isles));
    if (!found || found.cuts < cuts[0] || found.cuts > cuts[1]) continue;
    const pool = furnish(rand, bare, found.planks);
    if (pool) return pool;
  }
}
