import { ACROSS, beside, homeX, homeY, type Place } from './ceiling';

/** In flight a ball is a fifth smaller, and slips through. */
export const SLIM = 0.8;
/** From straight up, in radians. */
export const MOST_TURN = 1.3;
/** Colours by cell, from 0; less than 0 where nothing is. */
export type Hanging = readonly number[];

type Offset = { x: number; y: number };
const AT_HOME: Offset = { x: 0, y: 0 };

/** How far a bubble is away along a straight way, or 1e9 if none is met. What hangs may swing, so far from its cell. */
export function metAfter(hung: readonly (Offset | undefined)[], place: Place, x: number, y: number, dx: number, dy: number) {
  'worklet';
  const reach = place.radius * (1 + SLIM) * 0.95;
  let first = 1e9;
  for (let cell = 0; cell < hung.length; cell++) {
    const one = hung[cell];
    if (!one) continue;
    const [ox, oy] = [homeX(place, cell) + one.x - x, homeY(place, cell) + one.y - y];
    const along = ox * dx + oy * dy;
    const off = ox * ox + oy * oy - along * along;
    if (along > 0 && off < reach * reach) first = Math.min(first, along - Math.sqrt(reach * reach - off));
  }
  return first;
}

/** The cell in which a ball ends that is shot so far from straight up; -1 if it finds none. */
export function cellFor(hanging: Hanging, place: Place, turn: number) {
  'worklet';
  const { from, radius, width } = place;
  const r = SLIM * radius;
  const still = hanging.map((colour) => (colour < 0 ? undefined : AT_HOME));
  let [x, y, dx] = [from.x, from.y, Math.sin(turn)];
  const dy = -Math.cos(turn);
  for (let leg = 0; leg < 4; leg++) {
    const wall = dx === 0 ? 1e9 : ((dx > 0 ? width - r : r) - x) / dx;
    const top = (homeY(place, 0) - y) / dy;
    const far = Math.min(wall, top, metAfter(still, place, x, y, dx, dy));
    x += far * dx;
    y += far * dy;
    if (far < wall) break;
    dx = -dx;
  }
  let best = -1;
  let least = 1e9;
  for (let cell = 0; cell < hanging.length; cell++) {
    if (hanging[cell] >= 0 || (beside(cell, 2) < 0 && beside(cell, 3) < 0)) continue;
    let held = cell < ACROSS;
    for (let way = 0; way < 6 && !held; way++) held = beside(cell, way) >= 0 && hanging[beside(cell, way)] >= 0;
    const away = Math.hypot(homeX(place, cell) - x, homeY(place, cell) - y);
    if (!held || away >= least) continue;
    best = cell;
    least = away;
  }
  return best;
}

/** All that hold together from some cells on; only of one colour, if it is given. */
function together(hanging: Hanging, from: readonly number[], colour?: number) {
  'worklet';
  const list = from.filter((cell) => hanging[cell] >= 0);
  for (let n = 0; n < list.length; n++) {
    for (let way = 0; way < 6; way++) {
      const next = beside(list[n], way);
      if (next < 0 || hanging[next] < 0 || list.includes(next) || (colour !== undefined && hanging[next] !== colour)) continue;
      list.push(next);
    }
  }
  return list;
}

/** What hangs after a ball has come to a cell: three alike burst, and what hangs on nothing falls. */
export function after(hanging: Hanging, cell: number, colour: number): number[] {
  'worklet';
  const next = [...hanging];
  next[cell] = colour;
  const alike = together(next, [cell], colour);
  if (alike.length < 3) return next;
  for (const one of alike) next[one] = -1;
  const held = together(
    next,
    Array.from({ length: ACROSS }, (_, n) => n),
  );
  return next.map((one, n) => (held.includes(n) ? one : -1));
}

const TURNS = 90;
export type Shot = { turn: number; cell: number; left: number };

/** The shot that leaves the fewest. One that needs no luck: its neighbours end in the same cell. */
export function bestShot(hanging: Hanging, place: Place, colour: number): Shot | undefined {
  'worklet';
  let best: Shot | undefined;
  let worst = 1e9;
  const cells: number[] = [];
  for (let n = 0; n <= TURNS; n++) cells.push(cellFor(hanging, place, MOST_TURN * ((2 * n) / TURNS - 1)));
  for (let n = 1; n < TURNS; n++) {
    const cell = cells[n];
    if (cell < 0 || (cells[n - 1] !== cell && cells[n + 1] !== cell)) continue;
    let left = 0;
    for (const one of after(hanging, cell, colour)) if (one >= 0) left++;
    // Where nothing bursts it goes beside one that is alike, or up high, out of the way.
    let bad = left + 0.001 * cell;
    for (let way = 0; way < 6; way++) if (beside(cell, way) >= 0 && hanging[beside(cell, way)] === colour) bad -= 0.1;
    if (bad >= worst) continue;
    worst = bad;
    best = { turn: MOST_TURN * ((2 * n) / TURNS - 1), cell, left };
  }
  return best;
}
