import { clamp } from '@/kit/numbers/random';
import { STEP } from './ball';
import { BRICK, SIDES } from './place';
import type { Cord, World } from './world';

/** Bricks on their strings push each other along, and give way to a finger. */
export function sway(cords: Cord[]) {
  'worklet';
  for (const cord of cords) {
    if (cord.finger === undefined) {
      cord.speed += STEP * (-34 * Math.sin(cord.lean) - 0.9 * cord.speed);
      cord.lean += STEP * cord.speed;
    } else {
      const before = cord.lean;
      cord.lean += (cord.pull - cord.lean) * 18 * STEP;
      cord.speed = (cord.lean - before) / STEP;
    }
  }
  // None swings out of the tube: the last one stops there, and the others beside it.
  const wide = 2 * BRICK.half + 2;
  const hung = cords.filter(({ long }) => long > BRICK.down);
  for (let n = 0; n < hung.length; n++) {
    const { x, long, lean } = hung[n];
    const least = (SIDES.left + (n + 0.5) * wide - x) / long;
    const most = (SIDES.right - (hung.length - n - 0.5) * wide - x) / long;
    hung[n].lean = clamp(lean, Math.max(-1, least), Math.min(1, most));
    if (hung[n].lean !== lean) hung[n].speed *= -0.3;
  }
  for (let n = 0; n + 1 < cords.length; n++) {
    const [a, b] = [cords[n], cords[n + 1]];
    const long = Math.min(a.long, b.long);
    if (long < BRICK.down) continue;
    const room = b.x - a.x + long * (Math.sin(b.lean) - Math.sin(a.lean)) - 2 * BRICK.half - 2;
    if (room >= 0) continue;
    const give = room / long;
    const share = a.finger !== undefined ? 0 : b.finger !== undefined ? 1 : 0.5;
    a.lean += give * share;
    b.lean -= give * (1 - share);
    const middle = (a.speed + b.speed) / 2;
    if (a.finger === undefined) a.speed = middle;
    if (b.finger === undefined) b.speed = middle;
  }
}

export function hang({ bricks, cords, place }: World) {
  'worklet';
  for (const brick of bricks) {
    const cord = cords[brick.cord];
    if (!cord) continue;
    const long = brick.home.y - place.roof;
    brick.x = cord.x + long * Math.sin(cord.lean);
    brick.y = place.roof + long * Math.cos(cord.lean);
    brick.lean = -cord.lean;
  }
}
