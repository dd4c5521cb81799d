/*
 * Sends a fly from one resting place to another and moves her there frame by frame. A startle or a
 * lost pane picks a goal, `send` stores it and sets `way` back to 0, and `stepFly` carries her on
 * until `way` is 1. With `world.still` set she is put on the goal at once.
 */
import { clamp, rand } from '@/kit/numbers/random';
import { perchOn, type World } from './world';

function send(world: World, { toX, toY }: { toX: number; toY: number }) {
  'worklet';
  const { fly } = world;
  // A goal less than 20 from the present one, across plus down, is dropped: no buzz, no new
  // flight.
  if (Math.abs(toX - fly.toX) + Math.abs(toY - fly.toY) < 20) return;
  fly.toX = toX;
  fly.toY = toY;
  if (world.still) {
    fly.x = toX;
    fly.y = toY;
    return;
  }
  fly.way = 0;
  world.events.push({ what: 'buzz', size: 0.5 });
}

/** A blow anywhere near her, and she is somewhere else. */
export function startle(world: World, x: number, y: number) {
  'worklet';
  const { fly } = world;
  if (fly.at === 'away') return;
  const far = Math.sqrt((fly.toX - x) ** 2 + (fly.toY - y) ** 2);
  if (fly.at === 'here' && far > 170 && rand(world) < 0.5) return;
  const inside = { toX: (rand(world) - 0.5) * 190, toY: -(0.2 + 0.45 * rand(world)) * world.high };
  send(world, fly.at === 'inside' ? inside : perchOn(world, Math.floor(6 * rand(world))));
}

/** The pane before her is gone. */
export function freeFly(world: World) {
  'worklet';
  const { fly } = world;
  if (fly.at !== 'inside') return;
  fly.at = 'away';
  world.events.push({ what: 'free' });
  send(world, { toX: 260, toY: -1.5 * world.high });
}

/** She flies in loops, and then sits. */
export function stepFly(world: World, dt: number) {
  'worklet';
  const { fly } = world;
  if (fly.way >= 1) return;
  const before = fly.way;
  fly.way = Math.min(1, before + dt / (fly.at === 'inside' ? 0.7 : 1.3));
  // The share of the remaining distance still ahead: from 0.5 to 0.6 it is 0.4 / 0.5 = 0.8. At 1
  // both this and `wide` are 0, so she lands exactly on the goal.
  const left = (1 - fly.way) / (1 - before);
  const round = 9 * fly.way;
  const wide = 420 * fly.way * (1 - fly.way);
  const [fromX, fromY] = [fly.x, fly.y];
  fly.x = fly.toX + (fly.x - fly.toX) * left + wide * Math.cos(round) * dt * 6;
  fly.y = fly.toY + (fly.y - fly.toY) * left + wide * Math.sin(1.3 * round) * dt * 6;
  if (fly.way < 0.96) fly.turn = clamp((Math.atan2(fly.y - fromY, fly.x - fromX) * 180) / Math.PI + 90, -180, 270);
}
