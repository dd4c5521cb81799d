/*
 * Turns fingers on the glass into changes of the world and into events. A touch makes a new hand
 * that waits; moving it leans the board one way, and once it has gone far enough it sends a single
 * 'swipe', after which that touch is spent. Only the finger whose id the hand holds can steer or
 * end what it began. The puzzle is not touched here: it hears of a slide through the event.
 */
import { middle } from './places';
import { touchCube } from './pyramid';
import { slide, type Way } from './rules';
import { ASKS, BORN_SECONDS, endBreath, press, type World } from './world';

/** A finger that has moved so far, in points, has swiped. */
const SWIPE = 22;
/** So long a block shakes after a push. */
const RINGS = 0.6;

/** The finger's way, once it is clear. */
function wayOf(x: number, y: number): Way {
  'worklet';
  // A tie counts as up or down: 10 to the right and 10 below gives 'down'.
  if (Math.abs(x) > Math.abs(y)) return x < 0 ? 'left' : 'right';
  return y < 0 ? 'up' : 'down';
}

function down(world: World, id: number, x: number, y: number) {
  'worklet';
  world.fingers++;
  const { hand, places } = world;
  if (world.fingers > 2) {
    endBreath(world); // a hand laid flat on the glass means nothing
    hand.does = 'nothing';
    return;
  }
  // Another finger must not replace the hand that breathes, or the breath would end here.
  if (hand.does === 'breathe') return;
  endBreath(world);
  world.hand = { id, x, y, fromX: x, fromY: y, held: 0, does: 'wait' };
  world.asks = 0;
  if (touchCube(world, x, y)) return;
  for (const block of world.blocks) {
    const at = middle(places, block.x, block.y);
    if (Math.max(Math.abs(x - at.x), Math.abs(y - at.y)) > places.board.pitch / 2 || block.gone !== undefined) continue;
    press(block, 0.06, 'floor');
    world.events.push({ what: 'touch' });
  }
}

function move(world: World, id: number, x: number, y: number) {
  'worklet';
  const { hand, lean } = world;
  if (hand.id !== id) return;
  hand.x = x;
  hand.y = y;
  if (hand.does === 'nothing') return;
  const [right, below] = [x - hand.fromX, y - hand.fromY];
  const far = Math.max(Math.abs(right), Math.abs(below));
  if (hand.does === 'breathe') {
    // After the first size is taken, wandering no longer ends the breath, only lifting does, or a
    // third finger.
    if (far < 1.6 * SWIPE || world.breath.taken) return; // a finger that rests may wander
    endBreath(world);
  } else if (far < 5) return;
  hand.does = 'pull';
  const way = wayOf(right, below);
  // The slide is worked out when a lean begins or turns, not at each move.
  if (lean.way !== way || !lean.by) lean.follow = slide(world.cells, way).to;
  lean.way = way;
  // Half of `SWIPE`, 11 points, leans by 0.5.
  lean.by = world.now ? 0 : Math.min(1, far / SWIPE);
  if (far < SWIPE) return;
  hand.does = 'nothing';
  world.events.push({ what: 'swipe', way });
}

function up(world: World, id: number) {
  'worklet';
  world.fingers = Math.max(0, world.fingers - 1);
  const { hand } = world;
  if (hand.id !== id) return;
  if (hand.does === 'breathe') endBreath(world);
  hand.does = 'nothing';
  hand.id = -1;
}

function resting({ hand, lean, breath, blocks, now, queue, crumbs, pyramid, stuck, asks, lit }: World) {
  'worklet';
  // A fraction in `lit` means that the pyramid's lights are still on their way.
  if ((stuck && asks < ASKS) || lit % 1) return false;
  if (hand.does === 'wait' || hand.does === 'breathe' || lean.by || breath.alone) return false;
  if (now || queue.length || crumbs.length) return false;
  for (const cube of pyramid) if (cube.way < 1 || cube.hop < 1 || cube.gone !== undefined) return false;
  for (const block of blocks) {
    if (block.gone !== undefined || block.age < BORN_SECONDS || block.rung < RINGS || block.lifted) return false;
  }
  return true;
}

export const HANDS = { down, move, up, resting };
