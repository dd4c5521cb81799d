import { clamp, smoothstep } from '@/kit/numbers/random';
import { stepMoth } from './moth';
import { fallOf } from './place';
import { BEADS, type Bead, type Block, DROPS_IN_LAYER, type Lying, middleOf, type Piece, unlike, type World, wayOf } from './world';

/** A piece hangs so far above the thumb, in cells. */
const OVER = 1.5;
/** Seconds that a block glows, and then takes to become a puddle. */
export const GLOWS = 0.55;
export const SINKS = 1.1;
export const FADES = 0.45;
/** And for which a wick smokes that was blown out. */
export const SMOKES = 5;

export function layPiece(world: World, which: number, piece: Piece, home: Lying['home']) {
  'worklet';
  world.tray[which] = { ...piece, ...home, vx: 0, vz: 0, swing: 0, turning: 0, up: 0, home };
}

/** Half the height of a piece, so that all of it is above the thumb. */
function below({ cells }: Piece) {
  'worklet';
  let most = 0;
  for (const [, z] of cells) most = Math.max(most, z);
  return most + 0.5;
}

export function liftPiece(world: World, which: number, x: number, z: number) {
  'worklet';
  const piece = world.tray[which];
  if (!piece || world.held) return;
  world.held = { which, x, z };
  world.events.push({ what: 'lifted' });
}

export function carryPiece({ held }: World, x: number, z: number) {
  'worklet';
  if (!held) return;
  held.x = x;
  held.z = z;
}

/** A piece may hang so far beside its gap, in cells. */
const BESIDE = 0.8;

/** The cells that a held piece would sit down on: the nearest that are free, or nothing. It means where the hand is, though it trails behind. */
export function seatOf({ board, held }: World, piece: Lying): number[] | undefined {
  'worklet';
  if (!held) return;
  const [x, z] = [held.x + 3.5, held.z - below(piece) - OVER + 3.5];
  let best: number[] | undefined;
  let near = BESIDE;
  for (let n = 0; n < 9; n++) {
    // all cells of a piece lie alike beside the board's
    const [dx, dz] = [(n % 3) - 1, Math.floor(n / 3) - 1];
    const [cx, cz] = piece.cells[0];
    const [right, down] = [Math.round(x + cx) + dx - x - cx, Math.round(z + cz) + dz - z - cz];
    if (Math.hypot(right, down) >= near) continue;
    const seat: number[] = [];
    for (const [px, pz] of piece.cells) {
      const [column, row] = [Math.round(x + px + right), Math.round(z + pz + down)];
      if (column < 0 || column > 7 || row < 0 || row > 7 || board[8 * row + column]) break;
      seat.push(8 * row + column);
    }
    if (seat.length < piece.cells.length) continue;
    best = seat;
    near = Math.hypot(right, down);
  }
  return best;
}

/** Lets go: it sits down where it fits, or goes home. Gives its cells. */
export function dropPiece(world: World): number[] | undefined {
  'worklet';
  const { held } = world;
  const piece = held && world.tray[held.which];
  const seat = piece && seatOf(world, piece);
  world.held = undefined;
  if (!held || !seat) return;
  seat.forEach((cell, n) => {
    world.board[cell] = { wax: piece.wax, flower: n === piece.flower, lift: 0.3 + 0.5 * piece.up, speed: -1.5 };
  });
  world.tray[held.which] = undefined;
  return seat;
}

/** The wax that most of the drops have. */
function most(pool: readonly number[]) {
  'worklet';
  let best = pool[0];
  let count = 0;
  for (const wax of pool) {
    let same = 0;
    for (const other of pool) if (other === wax) same++;
    if (same > count) [best, count] = [wax, same];
  }
  return best;
}

export function pour(world: World, wax: number) {
  'worklet';
  world.ripple = 0;
  if (world.candle.length >= world.tall) return;
  world.pool.push(wax);
  if (world.pool.length < DROPS_IN_LAYER) return;
  world.candle.push(world.layers[world.candle.length] ?? most(world.pool));
  world.pool.length = 0;
}

/** The last wax of a candle runs hot and thin, so that the flame is not long in coming. */
function haste({ layers, tall }: World) {
  'worklet';
  return layers.length >= tall ? 3 : 1;
}

/** Melts a full line, or a single block; the heat spreads from a cell. The next line of the same melt waits for the one before. */
export function melt(world: World, cells: number[], from: number, nth = 0) {
  'worklet';
  const way = wayOf(cells);
  const start = middleOf(cells[0]);
  const places = cells.map((cell) => {
    const at = middleOf(cell);
    return Math.abs(at.x - start.x) + Math.abs(at.z - start.z);
  });
  const hot = middleOf(from);
  const waits = 0.25 + (0.7 * nth) / haste(world);
  for (const cell of cells) {
    const block = world.board[cell];
    const at = middleOf(cell);
    if (!block) continue;
    block.melting = -waits - 0.075 * (Math.abs(at.x - hot.x) + Math.abs(at.z - hot.z));
    const before = world.molten[cell];
    if (before && !before.poured) for (let n = 0; n < BEADS; n++) pour(world, before.wax);
    world.molten[cell] = block;
    // what lies under it stays
    world.board[cell] = block.thick ? { wax: block.wax, lift: 0, speed: 0 } : undefined;
  }
  world.melting.push({ cells, way, places, nth, waits });
}

function stepPiece(world: World, piece: Lying, which: number, dt: number) {
  'worklet';
  const { held } = world;
  const mine = held?.which === which;
  const x = mine ? held.x : piece.home.x;
  const z = mine ? held.z - below(piece) - OVER : piece.home.z;
  const stiff = mine ? 420 : 130;
  const slow = mine ? 34 : 19;
  piece.vx += ((x - piece.x) * stiff - piece.vx * slow) * dt;
  piece.vz += ((z - piece.z) * stiff - piece.vz * slow) * dt;
  piece.x += piece.vx * dt;
  piece.z += piece.vz * dt;
  // it hangs by its middle, and trails behind
  const trail = mine ? clamp(-1.5 * piece.vx, -13, 13) : 0;
  piece.turning += ((trail - piece.swing) * 170 - piece.turning * 13) * dt;
  piece.swing += piece.turning * dt;
  const soon = 1 - Math.exp(-dt * 15);
  piece.size += ((mine ? 1 : piece.home.size) - piece.size) * soon;
  piece.up += ((mine ? 1 : 0) - piece.up) * soon;
}

function stepBlock(world: World, block: Block, cell: number, dt: number) {
  'worklet';
  if (block.lift <= 0 && block.speed === 0) return;
  block.speed -= 34 * dt;
  block.lift += block.speed * dt;
  if (block.lift > 0) return;
  block.lift = 0;
  const hard = clamp(-block.speed / 7, 0, 1);
  block.speed = hard > 0.2 ? -0.24 * block.speed : 0;
  if (hard < 0.3) return;
  world.events.push({ what: 'knock', hard });
  // its neighbours feel it
  for (const next of [cell % 8 ? cell - 1 : -1, cell % 8 < 7 ? cell + 1 : -1, cell - 8, cell + 8]) {
    const other = world.board[next];
    if (other && other.lift === 0 && other.speed === 0) other.speed = 0.9 * hard;
  }
}

/** What is molten enough leaves its cell as beads. */
function stepLines(world: World, dt: number) {
  'worklet';
  for (const line of world.melting) {
    const waited = line.waits;
    line.waits -= dt;
    if (waited > 0 && line.waits <= 0) world.events.push({ what: 'glow', nth: line.nth });
    line.cells.forEach((cell, n) => {
      const block = world.molten[cell];
      if (!block || (block.melting ?? 0) < GLOWS + SINKS) return;
      // for a moment its puddle is still seen on the wax that runs
      if ((block.melting ?? 0) > GLOWS + SINKS + FADES) world.molten[cell] = undefined;
      if (block.poured) return;
      block.poured = true;
      for (let i = 0; i < BEADS; i++) {
        const at = line.places[n] + (i + 0.5) / BEADS - 0.5;
        world.beads.push({ wax: block.wax, way: line.way, at, speed: 0, size: 1, age: 0 });
      }
    });
  }
  world.melting = world.melting.filter(({ cells }) => cells.some((cell) => world.molten[cell]));
}

/** How far molten wax runs in a second where it is thick, in cells. */
const RUNS = 3.1;

function stepBeads(world: World, dt: number) {
  'worklet';
  const { beads } = world;
  const runs = RUNS * haste(world);
  beads.sort((a, b) => b.at - a.at);
  beads.forEach((bead, n) => {
    bead.age += dt;
    const { way } = bead;
    const end = way.upTo[way.upTo.length - 1];
    let next: Bead | undefined;
    for (let i = n - 1; i >= 0 && !next; i--) if (beads[i].way === way) next = beads[i];
    const inGutter = smoothstep(way.upTo[1] - 0.5, way.upTo[1] + 0.3, bead.at);
    // a bead draws the one behind it along: so it runs as one, and only its tail grows thin
    const gap = next ? next.at - bead.at : 9;
    const rest = 0.27 - 0.06 * inGutter;
    const alone = (1 + 0.25 * inGutter) * unlike(Math.round(10 * way.z[0] + way.x[0]));
    const pulled = gap < 1.1 && next ? next.speed + 4.5 * (gap - rest) : runs * alone;
    const wanted = clamp(pulled, 0, 2 * runs) * smoothstep(0, 0.8, bead.age);
    bead.speed += (wanted - bead.speed) * (1 - Math.exp(-9 * dt));
    bead.at += bead.speed * dt;
    if (bead.at >= end) {
      bead.at = end;
      bead.speed = 0;
    }
    const thin = clamp(1.25 - 0.6 * gap, 0.72, 1);
    const size = (0.58 + 0.34 * (1 - inGutter)) * (gap < 1.1 ? thin : 1);
    bead.size += (size - bead.size) * (1 - Math.exp(-6 * dt));
  });
  // one after the other they gather on the lip, and fall
  for (let n = 0; n < beads.length; n++) {
    const { way, at, wax } = beads[n];
    if (at < way.upTo[way.upTo.length - 1] - 0.02) continue;
    if (world.hanging > 0.4) continue;
    world.hanging += 0.5;
    world.hangingWax = wax;
    beads.splice(n--, 1);
  }
  if (world.hanging <= 0) return;
  // with much wax behind it, it drips more quickly: nobody waits long for the flame
  world.hanging += dt * (4.2 + 0.12 * beads.length) * haste(world);
  if (world.hanging < 1) return;
  world.drops.push({ wax: world.hangingWax, fallen: 0, speed: 0.6 });
  world.hanging = 0;
}

function stepFor(world: World, dt: number) {
  'worklet';
  const fall = fallOf(world);
  world.seconds += dt;
  world.ripple += dt;
  world.tray.forEach((piece, which) => {
    if (piece) stepPiece(world, piece, which, dt);
  });
  world.board.forEach((block, cell) => {
    if (block) stepBlock(world, block, cell, dt);
  });
  for (const block of world.molten) if (block?.melting !== undefined) block.melting += dt;
  stepLines(world, dt);
  stepBeads(world, dt);
  for (const drop of world.drops) {
    drop.speed += 26 * dt;
    drop.fallen += drop.speed * dt;
    if (drop.fallen < fall) continue;
    pour(world, drop.wax);
    world.events.push({ what: 'drop', wax: drop.wax });
  }
  world.drops = world.drops.filter(({ fallen }) => fallen < fall);
  if (world.away !== undefined) {
    world.away += dt;
    if (world.away > 0.9) {
      world.candle = [];
      world.pool = [];
      world.pressed = [];
      world.tall = world.next;
      world.away = undefined;
    }
  }
  stepMoth(world, dt);
  if (world.smoke !== undefined) {
    world.smoke += dt;
    // that was the candle before: this one has yet to burn
    if (world.smoke > SMOKES && world.candle.length < world.tall) world.smoke = undefined;
  }
  if (
    !world.lit &&
    world.smoke === undefined &&
    world.layers.length >= world.tall &&
    world.candle.length >= world.tall &&
    world.ripple > 0.5 &&
    !world.beads.length
  ) {
    world.lit = true;
    world.events.push({ what: 'lit' });
  }
  world.flame += ((world.lit ? 1 : 0) - world.flame) * (1 - Math.exp(-dt * (world.lit ? 1.3 : 5)));
}

/** How short a step is: springs and drops are the same on every phone. */
const STEP = 1 / 120;

export function stepWax(world: World, dt: number) {
  'worklet';
  const steps = Math.max(1, Math.round(Math.min(dt, 0.1) / STEP));
  for (let n = 0; n < steps; n++) stepFor(world, Math.min(dt, 0.1) / steps);
}

/** A breath, or a finger across the flame. */
export function blowOut(world: World) {
  'worklet';
  if (!world.lit) return;
  world.lit = false;
  world.smoke = 0;
  world.events.push({ what: 'blown' });
}
