import { approach } from '@/kit/numbers/motion';
import { clamp, lerp } from '@/kit/numbers/random';
import { maybeShimmers, shimmerAfter } from '../../shared/rest/shimmer';
import { settleCoat, shareOf } from '../../shared/wiping/coat';
import { moveBubbles, moveDrips } from './drips';
import { judge, keep, SOAPED } from './hands';
import { FLUTTERS, stepNote } from './notes';
import { DIRT, FOAM, FULL, LATHER, WATER } from './stuff';
import { homeOf, NOTICED, type Place, SETTLED, seekWork, type Task, type World } from './world';

/** Full cells of water that nobody sees. */
const UNSEEN = 10;
const KEEP_EVERY = 2;

function follow(world: World, dt: number) {
  'worklet';
  const { coat, task } = world;
  const share = 1 - Math.exp(-7 * dt);
  world.stale = true;
  // Somebody took the squeegee before all of it was soaped.
  const dirty = task === 'wipe' && shareOf(coat, DIRT) > SOAPED;
  if (task === 'soap') {
    settleCoat(coat, DIRT, 0, 0, share);
    if (!world.parted) settleCoat(coat, FOAM, LATHER - 12, FULL, share);
    if (coat.sums[DIRT] > 0 || (!world.parted && shareOf(coat, FOAM) * FULL < LATHER - 14)) return;
  } else {
    settleCoat(coat, FOAM, 0, 0, share);
    if (!dirty) settleCoat(coat, DIRT, 0, 0, share);
    if (task === 'polish') settleCoat(coat, WATER, 0, 0, share);
    if (coat.sums[FOAM] > 0 || (!dirty && coat.sums[DIRT] > 0) || (task === 'polish' && coat.sums[WATER] > 0)) return;
  }
  if (world.hands.length > 0) return; // the next tool comes when this one is let go
  world.follows = false;
  const spotless = coat.sums[WATER] < UNSEEN * FULL;
  world.task = dirty ? 'soap' : task === 'soap' ? 'wipe' : task === 'wipe' && !spotless ? 'polish' : 'clear';
  if (world.task === 'clear') {
    settleCoat(coat, WATER, 0, 0, 1);
    world.clear = 0;
    world.greeted = SETTLED;
    if (world.note) world.note.off ??= 0; // nobody wants to see it on clear glass
  }
  world.wiped = 0;
  seekWork(world);
  world.drips = [];
  world.events.push({ what: 'task', task: world.task });
  keep(world);
}

/** A little that is left is looked for: so many patches of it, so many cells wide, shimmer. */
const LITTLE = 0.34;
const PATCH = 6;
const PATCHES = 12;

/** Where most of the last bits lie, but not all in one heap. */
function lastBits({ coat, task }: World) {
  'worklet';
  const kind = task === 'soap' ? DIRT : task === 'wipe' ? FOAM : WATER;
  if (task === 'clear' || shareOf(coat, kind) > LITTLE) return [];
  const { cols, rows, cell, cells } = coat;
  const found: (Place & { much: number })[] = [];
  for (let row = 0; row < rows; row += PATCH) {
    for (let col = 0; col < cols; col += PATCH) {
      let much = 0;
      // Each other cell tells enough, and takes a quarter of the time.
      for (let down = row; down < Math.min(rows, row + PATCH); down += 2) {
        for (let on = col; on < Math.min(cols, col + PATCH); on += 2) much += cells[4 * (down * cols + on) + kind];
      }
      if (much > FULL) found.push({ x: (col + PATCH / 2) * cell, y: Math.min(row + PATCH / 2, rows - 1) * cell, much });
    }
  }
  found.sort((a, b) => b.much - a.much);
  const each = Math.max(1, Math.floor(found.length / PATCHES));
  return found.filter((_, n) => n % each === 0).slice(0, PATCHES);
}

/** What is left after three idle seconds shows itself, and the note its corner. */
function lookAround(world: World, dt: number) {
  'worklet';
  const { note, task, hands } = world;
  const before = shimmerAfter(world.idle, true);
  world.idle = hands.length > 0 || note?.finger !== undefined ? 0 : world.idle + dt;
  const shimmers = shimmerAfter(world.idle, true);
  if (shimmers > 0 && before === 0) {
    world.left = lastBits(world);
    const onlyNote = note !== undefined && task === 'soap' && shareOf(world.coat, DIRT) < 2 * SOAPED;
    if (world.left.length > 0 || onlyNote) world.events.push({ what: 'left', task, note: onlyNote });
  }
  if (shimmers === 0) world.left = [];
  if (!note) return false;
  const moves = stepNote(note, dt, world.still ? 0 : shimmers * (0.5 + 0.5 * Math.sin(7 * world.idle)));
  if ((note.off ?? 0) < FLUTTERS) return moves;
  world.note = undefined;
  judge(world);
  keep(world);
  return true;
}

export function stepWindow(world: World, dt: number) {
  'worklet';
  const { coat, hands, drips, bubbles, places } = world;
  for (const one of hands) one.since += dt;
  if (hands.length > 0) {
    judge(world);
    world.unkept += dt;
    if (world.unkept > KEEP_EVERY) keep(world);
  }
  if (drips.length > 0) {
    moveDrips(coat, drips, dt, world);
    world.stale = true;
  }
  if (bubbles.length > 0) moveBubbles(bubbles, dt, world.still ? 0.4 : 1);
  if (world.follows) follow(world, dt);
  if (world.task === 'clear') {
    if (world.clear < NOTICED && world.clear + dt >= NOTICED) world.events.push({ what: 'come' });
    world.clear += dt;
    world.greeted += dt;
  }
  if (hands.length === 0) world.roll *= Math.exp(-5 * dt);

  const notes = lookAround(world, dt);
  world.lies = approach(world.lies, world.task === 'wipe' ? 0 : 1, dt, 0.12);

  const hand = hands[0];
  const { pane } = places;
  const go = (tool: Place, whose: Task) => {
    const held = hand !== undefined && world.task === whose;
    const to = held ? { x: clamp(hand.x, 0, pane.width), y: clamp(hand.y, 0, pane.height) } : homeOf(world, whose);
    const near = 1 - Math.exp(-(held ? 45 : 7) * dt);
    tool.x = lerp(tool.x, to.x, near);
    tool.y = lerp(tool.y, to.y, near);
    return Math.hypot(tool.x - to.x, tool.y - to.y);
  };
  world.astir = Math.max(go(world.sponge, 'soap'), go(world.cloth, 'polish'), notes ? 1 : 0);
  if (hand && world.task === 'wipe') return;
  world.blade.turn *= Math.exp(-9 * dt);
  world.astir = Math.max(world.astir, go(world.blade, 'wipe'));
}

/** Nothing moves any more, not even under a resting finger. */
export function resting(world: World) {
  'worklet';
  const { hands, drips, bubbles, follows, task, clear, greeted, roll, astir, idle } = world;
  if (hands.length || drips.length || bubbles.length || follows || roll > 0.01 || astir > 0.3) return false;
  return task === 'clear' ? clear > SETTLED && greeted > SETTLED : !maybeShimmers(idle);
}
