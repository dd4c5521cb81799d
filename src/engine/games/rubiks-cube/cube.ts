import { newTiles, type Turn, turnTiles } from './tiles';

/** Which tile lies at each place. Tiles and places are numbered alike, so that a whole cube has each at its own. */
export type Cells = readonly number[];

/** A turn, and from where it brings what then lies at each place. */
export type Twist = { turn: Turn; from: Cells };

const places = new Map<number, Map<string, number>>();
const nameOf = (at: readonly number[], looks: readonly number[]) => `${at} ${looks}`;

/** The place of whatever lies there and looks that way. */
export function placeAt(count: number, at: readonly number[], looks: readonly number[]) {
  let known = places.get(count);
  if (!known) {
    known = new Map(newTiles(count).map((tile, n) => [nameOf(tile.at, tile.looks), n]));
    places.set(count, known);
  }
  return known.get(nameOf(at, looks)) ?? -1;
}

export const wholeCells = (count: number): Cells => Array.from({ length: 6 * count * count }, (_, n) => n);

export const colourOf = (count: number, tile: number) => Math.floor(tile / (count * count));

function fromOf(count: number, turns: readonly Turn[]): Cells {
  const tiles = newTiles(count);
  for (const turn of turns) turnTiles(tiles, count, turn);
  const from = new Array<number>(tiles.length);
  tiles.forEach(({ at, looks }, n) => {
    from[placeAt(count, at, looks)] = n;
  });
  return from;
}

const twists = new Map<string, Twist>();

export function twistOf(count: number, turn: Turn): Twist {
  const name = `${count} ${turn.axis} ${turn.layer} ${((turn.quarters % 4) + 4) % 4}`;
  const known = twists.get(name);
  if (known) return known;
  const made = { turn, from: fromOf(count, [turn]) };
  twists.set(name, made);
  return made;
}

export const brought = (cells: Cells, from: Cells): Cells => from.map((place) => cells[place]);

export const turned = (count: number, cells: Cells, turns: readonly Turn[]) =>
  turns.reduce<Cells>((now, turn) => brought(now, twistOf(count, turn).from), cells);

export const isWholeCube = (count: number, cells: Cells) =>
  cells.every((tile, place) => colourOf(count, tile) === colourOf(count, cells[colourOf(count, place) * count * count]));

/** Each layer, turned by one, two or three quarters. */
export function allTwists(count: number) {
  const all: Twist[] = [];
  for (let axis = 0; axis < 3; axis++)
    for (let layer = 0; layer < count; layer++) for (const quarters of [1, -1, 2]) all.push(twistOf(count, { axis, layer, quarters }));
  return all;
}

/** The other way round, where half a turn is the same both ways. */
export const against = (quarters: number) => (quarters === 2 ? 2 : -quarters);

export const back = (turns: readonly Turn[]): Turn[] => turns.map((turn) => ({ ...turn, quarters: against(turn.quarters) })).reverse();

/** Turns that come to the same, without those that undo each other. */
export function straightened(turns: readonly Turn[]) {
  const way: Turn[] = [];
  for (const turn of turns) {
    // Layers beside each other can be turned in any order.
    let n = way.length - 1;
    while (n >= 0 && way[n].axis === turn.axis && way[n].layer !== turn.layer) n--;
    if (n < 0 || way[n].axis !== turn.axis) {
      way.push(turn);
      continue;
    }
    const quarters = (((way[n].quarters + turn.quarters + 1) % 4) + 4) % 4;
    if (quarters === 1) way.splice(n, 1);
    else way[n] = { ...turn, quarters: quarters === 0 ? -1 : quarters - 1 };
  }
  return way;
}

/** The 24 ways in which a cube can lie: which place of a whole one is then where. */
const lying = new Map<number, Cells[]>();
export function allLying(count: number) {
  const known = lying.get(count);
  if (known) return known;
  const whole = (axis: number): Turn[] => Array.from({ length: count }, (_, layer) => ({ axis, layer, quarters: 1 }));
  const found = [wholeCells(count)];
  const names = new Set([found[0].join()]);
  for (const cells of found)
    for (let axis = 0; axis < 3; axis++) {
      const next = turned(count, cells, whole(axis));
      if (names.has(next.join())) continue;
      names.add(next.join());
      found.push(next);
    }
  lying.set(count, found);
  return found;
}
