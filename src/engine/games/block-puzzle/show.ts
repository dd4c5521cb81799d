import type { Lit } from './game';
import { newMoth, sendMoth, startle } from './moth';
import type { Place } from './place';
import type { Now } from './play';
import { cellsOf, EMPTY, laid, layersOf, type Piece, type Pressed, seatFor, type Table } from './rules';
import { layPiece, melt } from './sim';
import { BEADS, type Lying, middleOf, type Piece as Shape, type World } from './world';

/** A piece around its own middle, and how large it lies in the tray. */
type Served = { shape: Shape; home: Lying['home'] } | undefined;

function serve(piece: Piece | null, which: number, { tray }: Place): Served {
  if (!piece) return;
  const cells = cellsOf(piece);
  const [right, low] = [Math.max(...cells.map(([x]) => x)), Math.max(...cells.map(([, y]) => y))];
  const { x, z, room } = tray[which];
  return {
    shape: { wax: piece.wax, flower: piece.flower, cells: cells.map(([cx, cy]) => [cx - right / 2, cy - low / 2] as const) },
    home: { x, z, size: Math.min(1, 0.3 * room, (1.02 * room) / (Math.max(right, low) + 1)) },
  };
}

const served = (table: Table, place: Place) => table.tray.map((piece, which) => serve(piece, which, place));

/** What the world has to show of a move. */
export type Change =
  | {
      how: 'lay';
      whole: boolean;
      which: number;
      seat: readonly number[];
      wax: number;
      lines: number[][];
      tray?: Served[];
      layers: readonly number[];
      flower?: number;
      pressed: readonly Pressed[];
    }
  | { how: 'melt'; cell: number; layers: readonly number[]; pressed: readonly Pressed[] }
  | { how: 'turn'; which: number; piece: Served }
  | {
      how: 'show';
      board: readonly number[];
      tray: Served[];
      candle: readonly number[];
      pool: readonly number[];
      flowers: readonly number[];
      thick?: readonly number[];
      pressed: readonly Pressed[];
      tall: number;
      fresh: boolean;
    };

export function changeOf(now: Now, before: Now, place: Place): Change {
  const { by, moves, table } = now;
  const move = moves.at(-1);
  const was = before.table;
  if (by === 'move' && move?.[0] === 'melt') return { how: 'melt', cell: move[1], layers: table.candle, pressed: table.pressed };
  if (by === 'move' && move?.[0] === 'turn') return { how: 'turn', which: move[1], piece: served(table, place)[move[1]] };
  const piece = move?.[0] === 'lay' ? was.tray[move[1]] : undefined;
  const seat = piece && move?.[0] === 'lay' ? seatFor(was.board, piece, move[2]) : undefined;
  if (by === 'move' && piece && seat && move) {
    const anew = table.tray.filter(Boolean).length >= was.tray.filter(Boolean).length;
    const { lines } = laid(was.board, seat, piece.wax);
    return {
      how: 'lay',
      whole: now.done,
      which: move[1],
      seat,
      wax: piece.wax,
      lines,
      tray: anew ? served(table, place) : undefined,
      layers: table.candle,
      flower: piece.flower === undefined ? undefined : seat[piece.flower],
      pressed: table.pressed,
    };
  }
  const { board, candle, pool, flowers, thick, pressed, round } = table;
  return {
    how: 'show',
    board,
    candle,
    pool,
    flowers,
    thick,
    pressed,
    tall: layersOf(round),
    tray: served(table, place),
    fresh: by === 'open',
  };
}

function setOut(world: World, tray: Served[], slides: boolean) {
  'worklet';
  tray.forEach((piece, which) => {
    world.tray[which] = undefined;
    if (!piece) return;
    layPiece(world, which, piece.shape, piece.home);
    const lying = world.tray[which] as Lying | undefined;
    if (lying && slides && !world.still) lying.x -= 7 + which;
  });
}

const blockOf = (wax: number, flower: boolean, thick = false) => {
  'worklet';
  return wax === EMPTY ? undefined : { wax, flower, thick, lift: 0, speed: 0 };
};

export function take(world: World, change: Change) {
  'worklet';
  world.meant = undefined;
  if (change.how === 'turn') {
    const { which, piece } = change;
    if (!piece) return;
    layPiece(world, which, piece.shape, piece.home);
    const lying = world.tray[which];
    if (lying && !world.still) lying.swing = -90;
    return;
  }
  if (change.how === 'melt') {
    world.layers = change.layers;
    world.pressed = change.pressed;
    melt(world, [change.cell], change.cell);
    return;
  }
  if (change.how === 'lay') {
    const { which, seat, wax, lines, tray, layers, flower, pressed } = change;
    world.layers = layers;
    world.pressed = pressed;
    for (const cell of seat)
      world.board[cell] ??= { wax, flower: cell === flower, lift: world.still ? 0 : 0.8, speed: world.still ? 0 : -1.5 };
    world.tray[which] = undefined;
    lines.forEach((line, nth) => {
      melt(world, line, line.find((cell) => seat.includes(cell)) ?? line[0], nth);
    });
    if (lines.length && !world.moth.here) sendMoth(world, 3, -4.45);
    else if (lines.length > 1) startle(world);
    if (tray) setOut(world, tray, true);
    if (change.whole) for (const piece of world.tray) if (piece) piece.home = { ...piece.home, x: piece.home.x - 14 };
    return;
  }
  const { board, tray, candle, pool, flowers, thick, pressed, tall, fresh } = change;
  world.board = board.map((wax, cell) => blockOf(wax, flowers.includes(cell), thick?.includes(cell)));
  world.molten = board.map(() => undefined);
  world.melting = [];
  world.beads = [];
  world.drops = [];
  world.hanging = 0;
  world.held = undefined;
  world.layers = candle;
  world.next = tall;
  world.lit = false;
  setOut(world, tray, fresh);
  if (fresh && world.candle.length > 2 && !world.still) {
    if (world.flame > 0.1) {
      world.smoke = 0;
      world.events.push({ what: 'blown' });
    } else world.smoke = undefined;
    world.away = 0;
    return;
  }
  world.smoke = undefined;
  world.away = undefined;
  world.tall = tall;
  world.pressed = pressed;
  world.candle = [...candle];
  world.pool = pool.flatMap((wax) => Array.from({ length: BEADS }, () => wax));
}

/** The moth flies to what is meant. */
export function mean(world: World, what: Lit | undefined) {
  'worklet';
  world.meant = what;
  if (!what) return;
  const at = middleOf(what.cells[0]);
  sendMoth(world, at.x, at.z);
}

export function newWorld(
  { board, tray, candle, pool, flowers, thick, pressed, round }: Table,
  place: Place,
  still: boolean,
  done: boolean,
): World {
  const world: World = {
    place,
    still,
    board: board.map((wax, cell) => blockOf(wax, flowers.includes(cell), thick?.includes(cell))),
    molten: board.map(() => undefined),
    tray: [undefined, undefined, undefined],
    moth: newMoth(candle.length + pool.length > 0),
    melting: [],
    beads: [],
    drops: [],
    hanging: 0,
    hangingWax: 0,
    candle: [...candle],
    layers: candle,
    tall: layersOf(round),
    next: layersOf(round),
    pressed,
    pool: pool.flatMap((wax) => Array.from({ length: BEADS }, () => wax)),
    ripple: 9,
    flame: done ? 1 : 0,
    lit: done,
    seconds: 0,
    events: [],
  };
  setOut(
    world,
    tray.map((piece, which) => serve(piece, which, place)),
    false,
  );
  return world;
}
