import type { Place } from './art';
import { ballsOf, isFull, type Table } from './game';
import { type Flow, newFlow, type Rope, shortOf, type Tube } from './sim';
import { figureOf, layWalk } from './walk';

const tubeOf = (colour: number, cells: readonly number[], joined: boolean, turn: number): Tube => {
  'worklet';
  const shown = cells.length - 1;
  return { colour, cells: [...cells], loose: [], shown, speed: 0, joined, tremble: 0, age: 0, gulp: -1, turn };
};

/** A tube that was pulled off before lies curled on the table. */
function lyingRope({ room }: Flow, colour: number, cells: readonly number[], turn: number): Rope {
  'worklet';
  const long = shortOf(cells.length - 1);
  const count = Math.min(13, Math.max(4, Math.round(long / 0.36) + 1));
  const rest = long / (count - 1);
  const x: number[] = [];
  const y: number[] = [];
  const [midX, midY] = [
    room.left + (0.15 + 0.7 * ((0.618 * (colour + 1)) % 1)) * (room.right - room.left),
    room.bottom - 0.6 - ((0.381 * colour) % 1),
  ];
  let way = 2.4 * colour;
  let [px, py] = [midX - 0.4 * long * Math.cos(way), midY];
  for (let n = 0; n < count; n++) {
    x.push(Math.min(room.right, Math.max(room.left, px)));
    y.push(Math.min(room.bottom, Math.max(room.top, py)));
    px += rest * Math.cos(way);
    py += 0.6 * rest * Math.sin(way);
    way += colour % 2 ? 0.34 : -0.34;
  }
  const flat = x.map(() => 0);
  return {
    colour,
    x,
    y,
    px: [...x],
    py: [...y],
    z: flat,
    free: count,
    rest,
    homeX: [],
    homeY: [],
    cells: [...cells],
    thick: 1.16,
    waits: 0,
    asleep: true,
    turn,
  };
}

export type Shown = {
  tubes: { colour: number; cells: readonly number[]; joined: boolean }[];
  off: { colour: number; cells: readonly number[] }[];
  full: boolean;
};

export const shownOf = (table: Table): Shown => ({
  tubes: table.tubes.flatMap((cells, colour) => {
    const balls = ballsOf(table)[colour];
    const joined = cells.length > 1 && balls.includes(cells[cells.length - 1]);
    return cells.length && !table.off.includes(colour) ? [{ colour, cells, joined }] : [];
  }),
  off: table.off.map((colour) => ({ colour, cells: table.tubes[colour] })),
  full: isFull(table),
});

/** Lays all as the puzzle has it; what lies there already stays. */
export function show(world: Flow, { tubes, off, full }: Shown) {
  'worklet';
  world.shown++;
  const turn = 5000 * world.shown;
  world.drawing = undefined;
  world.tubes = tubes.map(({ colour, cells, joined }) => {
    const was = world.tubes.find((tube) => tube.colour === colour);
    if (was && was.cells.join() === cells.join()) return was;
    const tube = tubeOf(colour, cells, joined, turn);
    // it comes out of its ball, unless one wants no motion
    if (!world.still && joined) tube.shown = 0;
    return tube;
  });
  world.ropes = off.map(({ colour, cells }) => world.ropes.find((rope) => rope.colour === colour) ?? lyingRope(world, colour, cells, turn));
  if (off.length < world.balls.length) {
    world.walk = -1;
    world.inLine = false;
  }
  if (!full) world.full = -1;
  else if (world.full < 0) world.full = 0;
}

/** So many boards of this size were played before. */
export function worldOf(table: Table, place: Place, room: { width: number; top: number; bottom: number }, still: boolean, n = 0): Flow {
  const world = newFlow(table.size, ballsOf(table), table.holes, place, still);
  world.figure = figureOf(table.size, n);
  const { x, y, cell } = place;
  world.room = {
    left: 0.4 - x / cell,
    top: 0.4 + (room.top - y) / cell,
    right: (room.width - x) / cell - 0.4,
    // above the words and the tools
    bottom: (place.toolsTop - y) / cell - 0.4,
  };
  const shown = shownOf(table);
  show(world, shown);
  for (const tube of world.tubes) tube.shown = tube.cells.length - 1;
  if (shown.full) world.full = 9;
  layWalk(world);
  return world;
}
