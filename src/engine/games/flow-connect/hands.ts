/*
 * Turns touches into actions on the world, for one finger at a time. The finger that comes down
 * first owns the world until it is lifted, and other ids are ignored meanwhile. Its position is
 * turned into cells, then it either draws a tube or grips and pulls.
 */
import type { Step } from '@/kit/canvas/scene';
import { drop, type Flow, grip, isStill, lead, lift, pull, stepFlow, touch } from './sim';
import { stepWalk } from './walk';

function down(world: Flow, id: number, x: number, y: number) {
  'worklet';
  if (world.hand !== undefined) return;
  world.hand = id;
  const { place } = world;
  const [column, row] = [(x - place.x) / place.cell, (y - place.y) / place.cell];
  // A touch up to 0.3 of a cell outside the rim still counts as on the board.
  const onBoard = column > -0.3 && row > -0.3 && column < world.size + 0.3 && row < world.size + 0.3;
  if (world.full >= 0 || !onBoard) grip(world, column, row);
  else touch(world, column, row);
}

function move(world: Flow, id: number, x: number, y: number) {
  'worklet';
  if (world.hand !== id) return;
  const { place } = world;
  const [column, row] = [(x - place.x) / place.cell, (y - place.y) / place.cell];
  if (world.drawing) lead(world, column, row);
  else pull(world, column, row);
}

function up(world: Flow, id: number) {
  'worklet';
  if (world.hand !== id) return;
  world.hand = undefined;
  if (!world.drawing) return drop(world);
  lift(world);
  // The cells are copied, so the event keeps the tubes as they were at this moment.
  world.events.push({ what: 'drawn', tubes: world.tubes.map(({ colour, cells }) => [colour, [...cells]] as const) });
}

function resting(world: Flow) {
  'worklet';
  return isStill(world) && !world.ropes.some(({ held }) => held);
}

export const HANDS = { down, move, up, resting };

export const step: Step<Flow> = (world, dt) => {
  'worklet';
  stepFlow(world, dt);
  stepWalk(world, dt);
};
