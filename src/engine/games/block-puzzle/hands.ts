/*
 * Turns fingers, given in points, into changes of the world. A finger going down takes hold of the
 * flame, a block or a tray piece; moving carries, drops or acts on that hold, and lifting settles
 * it. There is one hold at a time, in `world.hand`, and results go out through `world.events`.
 * Taps and melting depend on the seconds that `stepHand` adds to the hold, so it has to run while
 * a finger is down.
 */
import { LOW } from './looks';
import { sendMoth, startle } from './moth';
import { heightOf } from './place';
import { blowOut, carryPiece, dropPiece, liftPiece, SMOKES } from './sim';
import type { World } from './world';

/** Seconds a finger has to rest on a block until it melts. */
const WARMS = 1;
/** A finger that moves so little, in points, only taps; and so quickly, in seconds. */
const TAP = 9;
const TAP_SECONDS = 0.35;

/**
 * Columns count from the middle of the board, which spans -4 to 4. With x at 200 and cells of 40,
 * a finger at 280 is at 2.
 */
const columnOf = ({ place }: World, x: number) => {
  'worklet';
  return (x - place.x) / place.cell;
};
/**
 * A row is LOW times as high as a cell is wide, so that has to be divided out too.
 */
const rowOf = ({ place }: World, y: number) => {
  'worklet';
  return (y - place.y) / (place.cell * LOW);
};

/** The piece in the tray that a finger means. */
function pieceAt(world: World, x: number, y: number) {
  'worklet';
  // 62 points is the farthest reach from the middle of a block; beyond it the answer stays -1.
  let [best, near] = [-1, 62];
  world.tray.forEach((piece, which) => {
    if (!piece) return;
    const { home, cells } = piece;
    for (const [cx, cz] of cells) {
      const dx = x - (world.place.x + (home.x + cx * home.size) * world.place.cell);
      const dy = y - (world.place.y + (home.z + cz * home.size) * LOW * world.place.cell);
      const far = Math.hypot(dx, dy);
      if (far < near) [best, near] = [which, far];
    }
  });
  return best;
}

function down(world: World, id: number, x: number, y: number) {
  'worklet';
  // While one finger holds something, a second one is ignored.
  if (world.hand) return;
  const { candle, cell } = world.place;
  const hand = { id, x, y, fromX: x, fromY: y, seconds: 0, cell: -1 };
  const top = candle.y - heightOf(world, candle.high);
  if (
    (world.lit || ((world.smoke ?? 0) > 0 && world.candle.length >= world.tall)) &&
    Math.abs(x - candle.x) < 40 &&
    y > top - 3.4 * candle.radius &&
    y < candle.y
  ) {
    world.hand = { ...hand, on: 'flame' };
    return;
  }
  const [column, row] = [columnOf(world, x), rowOf(world, y)];
  const { moth } = world;
  if (moth.here && !moth.flying && Math.hypot(column - moth.x, row - moth.z) < 0.6) startle(world);
  // Column 1.5 and row -3.5 give 0 * 8 + 5 = 5. Outside the board the number means nothing, hence
  // the range check that follows.
  const at = Math.floor(row + 4) * 8 + Math.floor(column + 4);
  if (Math.abs(column) < 4 && Math.abs(row) < 4) {
    if (world.board[at]) world.hand = { ...hand, on: 'block', cell: at };
    return;
  }
  const which = pieceAt(world, x, y);
  if (which < 0) return;
  // For a piece, `cell` holds its slot in the tray, not a cell of the board.
  world.hand = { ...hand, on: 'piece', cell: which };
  liftPiece(world, which, column, row);
  if (world.still && moth.here && cell) sendMoth(world, 3, -4.45);
}

function move(world: World, id: number, x: number, y: number) {
  'worklet';
  const { hand } = world;
  if (hand?.id !== id) return;
  hand.x = x;
  hand.y = y;
  const far = Math.hypot(x - hand.fromX, y - hand.fromY);
  if (hand.on === 'piece') carryPiece(world, columnOf(world, x), rowOf(world, y));
  // A finger that slides off lets go, so the block cools instead of melting.
  if (hand.on === 'block' && far > 0.7 * world.place.cell) world.hand = undefined;
  if (hand.on === 'flame' && far > 24) blowOut(world);
}

function up(world: World, id: number) {
  'worklet';
  const { hand, held } = world;
  if (hand?.id !== id) return;
  world.hand = undefined;
  // Both limits count: 0.3 seconds and 5 points make a tap, 0.4 seconds do not.
  const taps = hand.seconds < TAP_SECONDS && Math.hypot(hand.x - hand.fromX, hand.y - hand.fromY) < TAP;
  if (hand.on === 'flame' && taps) {
    if (world.lit) blowOut(world);
    else {
      // the wick still glows
      world.smoke = undefined;
      world.lit = true;
      world.events.push({ what: 'lit' });
    }
  }
  if (hand.on !== 'piece' || !held) return;
  if (taps) {
    world.held = undefined;
    world.events.push({ what: 'tapped', which: held.which });
    return;
  }
  const cells = dropPiece(world);
  world.events.push(cells ? { what: 'laid', which: held.which, cells } : { what: 'home' });
}

/** What a resting finger does. */
export function stepHand(world: World, dt: number) {
  'worklet';
  const { hand, board } = world;
  if (hand) hand.seconds += dt;
  const warms = hand?.on === 'block' ? hand.cell : -1;
  // Goes through the whole board, because blocks left earlier still have to cool.
  for (let cell = 0; cell < 64; cell++) {
    const block = board[cell];
    if (!block || (cell !== warms && !block.warm)) continue;
    // Cooling is twice as fast as warming: a warmth of 0.6 is gone after 0.3 seconds.
    block.warm = Math.min(1, Math.max(0, (block.warm ?? 0) + (cell === warms ? dt / WARMS : -2 * dt)));
    if (cell !== warms || block.warm < 1) continue;
    // Ending the hold here keeps one long rest from sending `soft` again.
    world.hand = undefined;
    world.events.push({ what: 'soft', cell });
  }
}

function resting(world: World) {
  'worklet';
  const { board, tray, moth } = world;
  if (world.hand || world.held || world.beads.length || world.drops.length || world.melting.length || world.hanging > 0) return false;
  if (world.away !== undefined || (world.smoke ?? 9) < SMOKES || moth.flying || moth.up > 0) return false;
  // A burning candle counts as resting only with `still` set and its flame nearly full.
  if (world.lit ? !world.still || world.flame < 0.99 : world.flame > 0.005) return false;
  if (world.ripple < 3 || (!world.lit && world.smoke === undefined && world.candle.length >= world.tall)) return false;
  for (const block of board) if (block && (block.lift > 0 || block.speed !== 0 || block.warm)) return false;
  for (const piece of tray) {
    if (!piece) continue;
    const { x, z, vx, vz, home, swing, turning, up: high } = piece;
    if (Math.abs(x - home.x) + Math.abs(z - home.z) + Math.abs(vx) + Math.abs(vz) > 0.01 || high > 0.01) return false;
    if (Math.abs(swing) + Math.abs(turning) > 0.2) return false;
  }
  return true;
}

export const HANDS = { down, move, up, resting };
