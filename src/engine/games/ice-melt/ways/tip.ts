import { approach, swing } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';
import { warmUp } from '../ice';
import { holding, letGo, takeHold, type Way } from './way';

/** So often it knocks at a wall, each time a little further up. */
const KNOCKS = 11;
const [LOW, HIGH] = [58, 132];
const WALL = 50;

/** One tips the block, and what glows in there rolls from side to side. */
export const tip: Way = {
  down(ice, finger) {
    'worklet';
    takeHold(ice, finger, 400 * ice.lean.at);
  },
  up: letGo,
  step(ice, dt) {
    'worklet';
    const { lean, thing, marks, hold } = ice;
    const finger = holding(ice);
    const to = finger ? clamp((finger.x - hold.x) / 400, -0.25, 0.25) : 0;
    const moves = swing(lean, to, dt, 11, 0.5);
    thing.rush = approach(thing.rush + 1700 * Math.sin(lean.at) * dt, 0, dt, 1.4);
    if (moves || finger || Math.abs(thing.rush) > 4) ice.awake = 0.3;
    thing.x += thing.rush * dt;
    const up = LOW + ((HIGH - LOW) * marks[0]) / KNOCKS;
    thing.high = approach(thing.high, up, dt, 0.35);
    if (Math.abs(thing.x) > WALL) {
      thing.x = clamp(thing.x, -WALL, WALL);
      if (Math.abs(thing.rush) > 34) {
        marks[0] += 1;
        ice.events.push({ what: 'chimes', strength: marks[0] / KNOCKS });
        warmUp(ice, thing.x * 1.5, 15 - thing.high, 8, 1.1);
        ice.done = marks[0] >= KNOCKS;
      }
      thing.rush *= -0.3;
    }
    ice.open = approach(ice.open, 0.28 + (0.5 * marks[0]) / KNOCKS, dt, 0.4);
    // it melts its own way
    if (Math.abs(thing.rush) > 8) warmUp(ice, thing.x, 15 - thing.high, 8.5, 2.3 * dt);
  },
  show(ice) {
    'worklet';
    ice.lean.speed = ice.thing.x > 0 ? -1.5 : 1.5;
  },
  help(ice) {
    'worklet';
    ice.thing.rush = ice.thing.x > 0 ? -320 : 320;
    ice.awake = 2;
  },
};
