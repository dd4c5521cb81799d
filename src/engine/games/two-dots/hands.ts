/*
 * Turns touches in points into strokes on the slab, or into pokes and strokes at what hangs and
 * stands below it. A touch belongs to one finger from down to up, and brush tells the two kinds
 * apart: it is set only for a touch below the slab. Nothing is decided about the puzzle here; up
 * puts the finished chain into the events, and the component plays it.
 */
import { patient } from '../../shared/rest/patient';
import { HALF, LOW } from './looks';
import { DUCKS, drawOn, glints, isCalm, isClear, LOOKS, stepDots, touchDots, WAITS, WRAPPED } from './sim';
import { SCARF } from './stitch';
import type { World } from './world';

const columnOf = ({ place }: World, x: number) => {
  'worklet';
  return (x - place.x) / place.pitch;
};
const rowOf = ({ place }: World, y: number) => {
  'worklet';
  return (y - place.y) / (place.pitch * LOW);
};

function down(world: World, id: number, x: number, y: number) {
  'worklet';
  // A second finger is ignored until the first one lifts, as only up clears the hand.
  if (world.hand !== undefined) return;
  const [column, row] = [columnOf(world, x), rowOf(world, y)];
  world.hand = id;
  if (row < HALF.z) {
    if (world.visit === undefined) touchDots(world, column, row);
    return;
  }
  // below the slab hangs the scarf, or stands whoever got it
  world.brush = x;
  const { looks, place } = world;
  if (looks !== undefined && x > place.scarf.x + 0.27 * place.goose.size + 0.5 * SCARF.wide * place.scarf.scale) {
    // caught looking: it answers, and is gone, unless it waits for something
    world.poked = 0;
    // The time jumps ahead to shortly before the ducking, and the maximum keeps it from running
    // back.
    if (world.likes === undefined) world.looks = Math.max(looks, LOOKS - DUCKS - 0.35);
    world.events.push({ what: 'poked' });
    return;
  }
  if ((world.visit ?? 0) < WRAPPED || world.leaving !== undefined) return;
  world.poked = 0;
  world.events.push({ what: 'poked' });
}

function move(world: World, id: number, x: number, y: number) {
  'worklet';
  if (world.hand !== id) return;
  if (world.brush !== undefined) {
    world.swaying += 0.035 * (x - world.brush);
    world.swaying = Math.min(5, Math.max(-5, world.swaying));
    world.brush = x;
  } else drawOn(world, columnOf(world, x), rowOf(world, y));
}

function up(world: World, id: number) {
  'worklet';
  if (world.hand !== id) return;
  world.hand = undefined;
  world.brush = undefined;
  world.finger = undefined;
  // The chain stays as it is until the component has answered: it plays the move, or lays an empty
  // chain if the move is refused. A single dot is no stroke and is dropped at once.
  if (world.chain.length > 1) world.events.push({ what: 'drawn', cells: [...world.chain] });
  else world.chain = [];
}

const busy = (world: World) => {
  'worklet';
  return world.leaving !== undefined || !isClear(world);
};

function resting(world: World) {
  'worklet';
  // Without a poke the time since it counts as 9, well past the 1.2 that an answer takes.
  const { dots, rope, strings, visit, sway, swaying, poked = 9 } = world;
  if (world.hand !== undefined || rope || world.button) return false;
  if (world.looks !== undefined && (world.likes === undefined || world.looks < WAITS || poked < 1.2)) return false;
  if (busy(world) || !isCalm(world) || glints(world)) return false;
  if (visit !== undefined && (visit < WRAPPED + 4 || poked < 1.2)) return false;
  // A full scarf whose visit has not begun is still on its way to somebody, so the steps must go
  // on.
  if (world.rows.length >= 30 && visit === undefined) return false;
  if (Math.abs(sway) + Math.abs(swaying) > 0.01) return false;
  for (const { bend, speed } of strings) if (Math.abs(bend) + Math.abs(speed) > 0.02) return false;
  for (const dot of dots) if (dot && Math.abs(dot.hop) + Math.abs(dot.hopping) > 0.01) return false;
  return true;
}

const waits = patient(busy, { down, move, up }, stepDots, 'way');
export const { step } = waits;
export const HANDS = { ...waits.hands, resting };
