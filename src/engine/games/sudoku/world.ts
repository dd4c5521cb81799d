import { hash01 } from '@/kit/numbers/random';
import type { Tile } from '../../shared/cells/art';
import { middleOf } from '../../shared/cells/layout';
import { GIVEN, OWN } from './colours';
import { type Board, crooked, isFull, noted, sunken } from './game';
import type { Places } from './places';
import type { Held } from './play';
import { HOUSES, PEERS } from './puzzle';

/** A tile on its way to a height, after a while, and to a turn. */
type Moving = Tile & { aim: number; wait: number; turn: number; tilt: number };
export type Cup = {
  x: number;
  y: number;
  size: number;
  /** 1 is still in the hand, 0 stands. */
  lift: number;
  wait: number;
};

/** What is to be seen, as the player's last move left it. */
export type View = {
  digits: readonly number[];
  given: readonly boolean[];
  sunk: readonly boolean[];
  crooked: readonly boolean[];
  notes: readonly (readonly number[])[];
  chosen: number;
  /** Cells that lie in the chosen one's row, column or box. */
  near: readonly number[];
  /** Tiles with the chosen digit. */
  same: readonly number[];
  /** A thread from one cell to another, as columns and rows. */
  thread?: readonly [readonly [number, number], readonly [number, number]];
  points: readonly number[];
  /** How many of each digit are still to be laid. */
  left: readonly number[];
  pressed: number;
  writing: boolean;
  /** The tile at the finger. */
  held?: Held;
  /** How many cups stand on the finished board, none before. */
  cups: number;
};

export type SudokuEvent = { what: 'click' | 'sink' | 'sheen' | 'cup'; n: number };

export type World = {
  /** For people who want no motion. */
  still: boolean;
  view: View;
  tiles: Moving[];
  keys: Moving[];
  pencil: number;
  /** How far light has slid over the finished board; from 1 on it is gone. */
  sheen: number;
  cups: Cup[];
  /** Seconds since the last cup was set down. */
  steaming: number;
  busy: boolean;
  events: SudokuEvent[];
};

type Pointing = Partial<Pick<View, 'chosen' | 'thread' | 'points' | 'pressed' | 'writing' | 'held' | 'cups'>> & { lit?: number };

export function viewOf(board: Board, { lit = 0, ...pointing }: Pointing): View {
  const { cells, given, notes } = board;
  const { chosen = -1 } = pointing;
  const full = isFull(board);
  const digit = cells[chosen] ?? lit;
  const bent = crooked(board);
  const left = Array<number>(9).fill(9);
  for (const laid of cells) if (laid) left[laid - 1]--;
  return {
    points: [],
    pressed: -1,
    writing: false,
    cups: 0,
    ...pointing,
    chosen: full ? -1 : chosen,
    digits: cells,
    given: given.map(Boolean),
    sunk: sunken(board).map((down, cell) => down && !bent[cell]),
    crooked: bent,
    notes: notes.map(noted),
    near: chosen >= 0 && !full ? PEERS[chosen].filter((cell) => !cells[cell]) : [],
    same: digit && !full ? cells.flatMap((other, cell) => (other === digit && cell !== chosen ? [cell] : [])) : [],
    left,
  };
}

/** The corners of a house, for the thread round it. */
export function cornersOf(house: number): View['thread'] {
  const cells = HOUSES[house];
  const place = (cell: number): [number, number] => [cell % 9, Math.floor(cell / 9)];
  return [place(cells[0]), place(cells[8])];
}

export function newWorld({ table, rack }: Places, view: View, still: boolean): World {
  const tiles = view.digits.map((digit, cell): Moving => {
    const height = digit ? (view.sunk[cell] ? 0 : 1) : 1;
    return {
      x: middleOf(table.board, cell % 9),
      y: middleOf(table.board, Math.floor(cell / 9)),
      kind: view.given[cell] ? GIVEN : OWN,
      glyph: -1,
      look: Math.floor(1000 * hash01(cell)),
      height,
      aim: height,
      wait: 0,
      turn: 0,
      tilt: 0,
    };
  });
  const keys = view.left.map((left, n): Moving => {
    const height = left > 0 ? 1 : 0;
    const [x, y] = [middleOf(rack.board, n % 5), middleOf(rack.board, Math.floor(n / 5))];
    return { x, y, kind: OWN, glyph: -1, look: 3 * n + 1, height, aim: height, wait: 0, turn: 0, tilt: 0 };
  });
  const world: World = { still, view, tiles, keys, pencil: 0, sheen: 1, cups: [], steaming: 99, busy: true, events: [] };
  show(world, view);
  for (const tile of tiles) {
    tile.height = tile.aim;
    tile.turn = tile.tilt;
  }
  for (const cup of world.cups) cup.lift = 0;
  world.sheen = 1;
  world.steaming = 0;
  return world;
}

/** The radius of a saucer, as a part of the board's side. */
export const CUP_SIZE = 0.165;

/** Cups stand in rows, a little crooked; the more there are, the smaller they are. Places are parts of the board's side. */
function setTable(world: World, count: number, after: number) {
  'worklet';
  world.cups = [];
  const across = Math.ceil(Math.sqrt(count));
  const rows = Math.ceil(count / Math.max(1, across));
  for (let n = 0; n < count; n++) {
    const row = Math.floor(n / across);
    const inRow = row === rows - 1 ? count - across * (rows - 1) : across;
    const [right, down] = [Math.sin(12.9 * n + 1) * 0.05, Math.sin(7.3 * n + 4) * 0.05];
    world.cups.push({
      x: count === 1 ? 0.64 : 0.5 + ((n % across) - (inRow - 1) / 2 + right) / (across + 0.15),
      y: count === 1 ? 0.58 : 0.5 + (row - (rows - 1) / 2 + down) / (across + 0.15),
      size: Math.min(CUP_SIZE, 0.39 / across),
      lift: world.still ? 0 : 1,
      wait: after + 0.9 + 0.16 * n + (n === count - 1 && n > 0 ? 0.5 : 0),
    });
  }
}

/** In degrees, of a tile that does not sit straight. */
const TILT = 8;

/** Takes over what the player's move has changed; tiles then fall, sink and rise by themselves. */
export function show(world: World, view: View) {
  'worklet';
  const before = world.view;
  const another = view.given.some((given, cell) => given !== before.given[cell]);
  let sinking = 0;
  for (let cell = 0; cell < 81; cell++) {
    const tile = world.tiles[cell];
    const digit = view.digits[cell];
    const kind = view.given[cell] ? 0 : 1;
    const glyph = digit ? digit - 1 + 9 * kind : -1;
    const aim = view.sunk[cell] ? 0 : 1;
    if (glyph !== tile.glyph && digit) {
      tile.height = another ? 1.6 + 0.08 * (cell % 9) + 0.2 * Math.floor(cell / 9) : 1.75; // a new board rains down
      tile.wait = 0;
    }
    if (aim === 0 && tile.aim > 0) tile.wait = 0.16 + 0.045 * sinking++;
    else if (aim > tile.aim) tile.wait = 0;
    tile.kind = kind;
    tile.glyph = glyph;
    tile.aim = aim;
    tile.tilt = view.crooked[cell] ? (cell % 2 ? TILT : -TILT) : 0;
    if (world.still) {
      tile.height = aim;
      tile.turn = tile.tilt;
      tile.wait = 0;
    }
  }
  for (let n = 0; n < 9; n++) world.keys[n].aim = view.pressed === n ? 0.35 : view.left[n] > 0 ? 1 : 0;
  if (view.cups !== world.cups.length) {
    setTable(world, view.cups, 0.3 + 0.045 * sinking + 0.5);
    world.sheen = view.cups > 0 && !world.still ? -(0.045 * sinking + 0.5) : 1;
    world.steaming = 0;
  }
  world.view = view;
}

const STEAM_SECONDS = 45;

/** A tile moves with the finger. */
export function hold(world: World, held: View['held']) {
  'worklet';
  world.view.held = held;
}

/** From 1 to 0 while the tea cools. */
export function steamOf({ steaming, still }: World) {
  'worklet';
  return still ? 0 : Math.max(0, Math.min(1, (STEAM_SECONDS - steaming) / 8));
}

export function stepWorld(world: World, dt: number) {
  'worklet';
  let busy = false;
  const { tiles, keys, cups, events, view } = world;
  for (let cell = 0; cell < tiles.length; cell++) {
    const tile = tiles[cell];
    if (tile.glyph < 0 || (tile.height === tile.aim && tile.turn === tile.tilt)) continue;
    busy = true;
    // It settles once it has landed.
    if (tile.height <= 1) tile.turn += (tile.tilt - tile.turn) * (1 - Math.exp(-16 * dt));
    if (Math.abs(tile.tilt - tile.turn) < 0.1) tile.turn = tile.tilt;
    if (tile.height === tile.aim) continue;
    if (tile.wait > 0) {
      tile.wait -= dt;
      if (tile.wait > 0 && tile.height <= 1) continue;
    }
    if (tile.height > 1) {
      tile.height = Math.max(1, tile.height - 9 * dt);
      if (tile.height === 1) events.push({ what: 'click', n: cell });
      continue;
    }
    if (tile.aim === 0 && tile.height === 1) events.push({ what: 'sink', n: cell });
    const way = 1 - Math.exp(-(tile.aim === 0 ? 9 : 14) * dt);
    tile.height += (tile.aim - tile.height) * way;
    if (Math.abs(tile.aim - tile.height) < 0.01) tile.height = tile.aim;
  }
  for (const key of keys) {
    if (key.height === key.aim) continue;
    busy = true;
    key.height += (key.aim - key.height) * (1 - Math.exp(-(key.aim < key.height ? 40 : 18) * dt));
    if (Math.abs(key.aim - key.height) < 0.01) key.height = key.aim;
  }
  const pencil = view.writing ? 1 : 0;
  if (world.pencil !== pencil) {
    busy = true;
    world.pencil += (pencil - world.pencil) * (world.still ? 1 : 1 - Math.exp(-16 * dt));
    if (Math.abs(pencil - world.pencil) < 0.01) world.pencil = pencil;
  }
  if (world.sheen < 1) {
    busy = true;
    if (world.sheen < 0 && world.sheen + dt >= 0) events.push({ what: 'sheen', n: 0 });
    world.sheen += world.sheen < 0 ? dt : dt / 1.3;
  }
  for (let n = 0; n < cups.length; n++) {
    const cup = cups[n];
    if (cup.lift === 0) continue;
    busy = true;
    cup.wait -= dt;
    if (cup.wait > 0) continue;
    cup.lift = Math.max(0, cup.lift - dt / 0.55);
    if (cup.lift === 0) events.push({ what: 'cup', n });
    world.steaming = 0;
  }
  if (cups.length > 0 && !world.still && world.steaming < STEAM_SECONDS) {
    busy = true;
    world.steaming += dt;
  }
  world.busy = busy;
}

export function resting({ busy }: World) {
  'worklet';
  return !busy;
}
