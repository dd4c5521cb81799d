import { clamp } from '@/kit/numbers/random';
import { chip, type Ice, type Knot } from '../ice';
import { holding, letGo, takeHold, type Way } from './way';

/** His neck, in the ice. */
export const NECK = { x: -14, y: -72 };
const KNOTS = 9;
/** He gives so often, and comes along with the last of it. */
const GIVES = 6;
/** After these he wants it back. */
const BACK = [2, 4];

export const longOf = (pulls: number) => {
  'worklet';
  return 78 + 18 * pulls;
};

/** It hangs down the front of the block. */
export const newScarf = (pulls: number): Knot[] =>
  Array.from({ length: KNOTS }, (_, n) => {
    const [x, y] = [NECK.x - 2 * n, NECK.y + (longOf(pulls) * n) / (KNOTS - 1)];
    return { x, y, wasX: x, wasY: y };
  });

function give(ice: Ice) {
  'worklet';
  const { marks, thing } = ice;
  marks[0]++;
  ice.tension = 0;
  chip(ice, NECK.x + 26 * Math.sin(2.4 * marks[0]), NECK.y + 34 * Math.cos(2.4 * marks[0]), 7 + 0.5 * marks[0], 0.42);
  ice.events.push({ what: 'tugs', strength: 1 });
  if (marks[0] >= GIVES) {
    ice.done = true;
    thing.rising = 230;
    return;
  }
  if (!BACK.includes(marks[0])) return;
  // it slips out of the hand, and nearly all of it is gone
  ice.slack = 34;
  ice.hold.id = -1;
  ice.events.push({ what: 'back' });
}

export const scarf: Way = {
  down(ice, finger) {
    'worklet';
    const near = ice.scarf.some(({ x, y }, n) => n > 0 && Math.hypot(x - finger.x, y - finger.y) < 64);
    if (near) takeHold(ice, finger);
  },
  up: letGo,
  step(ice, dt) {
    'worklet';
    const { scarf: knots, marks } = ice;
    const finger = holding(ice);
    const long = longOf(marks[0]);
    ice.slack += clamp(long - ice.slack, -400 * dt, (BACK.includes(marks[0]) ? 55 : 240) * dt);
    const each = ice.slack / (KNOTS - 1);
    let [toX, toY] = [0, 0];
    if (finger) {
      ice.awake = 2;
      const [dx, dy] = [finger.x - NECK.x, finger.y - NECK.y];
      const far = Math.hypot(dx, dy) || 1;
      const taut = far - ice.slack;
      // wool gives a little; somebody at its other end pulls, too
      const tugs = taut > 12 ? 5 * Math.max(0, Math.sin(13 * ice.time)) : 0;
      const reach = Math.min(far, ice.slack + 12 * (1 - Math.exp(-Math.max(0, taut) / 40))) - tugs;
      [toX, toY] = [NECK.x + (dx / far) * reach, NECK.y + (dy / far) * reach];
      if (taut > 10) {
        const before = ice.tension;
        ice.tension += dt * (0.7 + Math.min(1, taut / 120));
        if (Math.floor(3 * before) !== Math.floor(3 * ice.tension)) ice.events.push({ what: 'tugs', strength: 0.3 });
        if (ice.tension > 0.95) give(ice);
      } else ice.tension = Math.max(0, ice.tension - dt);
    }
    const steps = 3;
    const pull = (1300 * dt * dt) / (steps * steps);
    for (let step = 0; step < steps; step++) {
      for (const knot of knots) {
        const [vx, vy] = [(knot.x - knot.wasX) * 0.975, (knot.y - knot.wasY) * 0.975];
        [knot.wasX, knot.wasY] = [knot.x, knot.y];
        knot.x += vx;
        knot.y += vy + pull;
        // it lies on the dish
        if (knot.y > 40) knot.y = 40;
      }
      for (let round = 0; round < 5; round++) {
        [knots[0].x, knots[0].y] = [NECK.x, NECK.y];
        if (finger && ice.hold.id >= 0) [knots[KNOTS - 1].x, knots[KNOTS - 1].y] = [toX, toY];
        for (let n = 1; n < KNOTS; n++) {
          const [a, b] = [knots[n - 1], knots[n]];
          const [dx, dy] = [b.x - a.x, b.y - a.y];
          const long2 = Math.hypot(dx, dy) || 1;
          const off = (0.5 * (long2 - each)) / long2;
          a.x += dx * off;
          a.y += dy * off;
          b.x -= dx * off;
          b.y -= dy * off;
        }
      }
    }
  },
  show(ice) {
    'worklet';
    // somebody tugs at it
    for (let n = 3; n < KNOTS; n++) ice.scarf[n].wasX += 0.3 * (n - 2);
    ice.scarf[3].wasY += 1.5;
    ice.awake = 2;
  },
  help: give,
};
