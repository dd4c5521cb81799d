import { clamp, rand } from '@/kit/numbers/random';
import { MOUTH } from './looks';
import { type Crumb, HAIR, HALF, TUFT, type World } from './world';

const PURSE = 10;

/** How far a place is from the mouth: to its right, and before it. */
export function fromMouth({ head }: World, x: number, y: number) {
  'worklet';
  const [cos, sin] = [Math.cos(head.turn), Math.sin(head.turn)];
  const [dx, dy] = [x - head.x, y - head.y];
  return { side: dx * cos + dy * sin, front: dx * sin - dy * cos, cos, sin };
}

/** Hair clings to the pile: one stroke rolls it up, and only the next one takes it along. */
function clings(world: World, crumb: Crumb) {
  'worklet';
  const { way } = world.head;
  if (crumb.kind === HAIR) {
    crumb.kind = TUFT;
    crumb.rolled = way;
    crumb.turn += 1;
    world.events.push({ what: 'hair', strength: crumb.size });
  }
  return crumb.kind === TUFT && crumb.rolled === way;
}

function fly(crumb: Crumb, dt: number) {
  'worklet';
  if (!crumb.vx && !crumb.vy && crumb.high <= 0 && crumb.up <= 0) return;
  crumb.up -= 700 * dt;
  crumb.high += crumb.up * dt;
  if (crumb.high <= 0) {
    crumb.high = 0;
    crumb.up = 0;
  }
  const drag = Math.exp((crumb.high > 0.2 ? -0.6 : -16) * dt);
  crumb.vx *= drag;
  crumb.vy *= drag;
  if (Math.abs(crumb.vx) + Math.abs(crumb.vy) < 3 && crumb.high === 0) {
    crumb.vx = 0;
    crumb.vy = 0;
  }
  crumb.x = clamp(crumb.x + crumb.vx * dt, 8 - HALF.width, HALF.width - 8);
  crumb.y = clamp(crumb.y + crumb.vy * dt, 8 - HALF.height, HALF.height - 8);
  crumb.turn += crumb.vx * dt * 0.2;
}

/** Bits before the mouth tremble, leap and are gone; when it runs too fast, its bumper flicks some of them ahead. */
export function breathe(world: World, dt: number) {
  'worklet';
  const { head, crumbs, place, cup, toy } = world;
  const pulls = head.on > 0.3 && !head.tips && world.phase === 'cleaning' && toy?.at !== 'mouth';
  // a quick hand takes its mouth over many points at once
  const [behind, before] = head.way > 0 ? [head.speed, 0] : [0, head.speed];
  let kept = 0;
  for (const crumb of crumbs) {
    const { side, front, cos, sin } = fromMouth(world, crumb.x, crumb.y);
    // in half a lane it still gets what it has rolled up in all of it
    if (pulls && head.beside && crumb.rolled && Math.abs(side) < MOUTH + 8 && front > -30 - behind && front < 60 + before)
      crumb.x += (head.x - crumb.x) * (1 - Math.exp(-30 * dt));
    if (pulls && Math.abs(side) < MOUTH / 2 + 12 && front > -16 - behind && front < 44 + before) {
      // air takes along what lies between two lanes
      const under = front < 13 + before && Math.abs(side) < MOUTH / 2 + 6;
      if (under && !clings(world, crumb)) {
        const hurried = head.way > 0 && head.purr > 0.95 && crumb.kind !== TUFT && !place.still && crumb.high === 0;
        if (!hurried || rand(world) > 0.45) {
          world.events.push({ what: 'crumb', strength: crumb.size, kind: crumb.kind });
          cup.push({ kind: crumb.kind, age: 0 });
          if (cup.length > PURSE) cup.shift();
          continue;
        }
        const fast = 150 + 260 * rand(world);
        crumb.vx = fast * sin + 130 * (rand(world) - 0.5);
        crumb.vy = -fast * cos;
        crumb.up = 120 + 90 * rand(world);
        crumb.high = 1;
      } else if (!under && crumb.kind !== HAIR && crumb.kind !== TUFT) {
        const pull = (1 - front / 50) * 2600 * dt;
        crumb.vx -= pull * sin + side * cos * 24 * dt;
        crumb.vy += pull * cos - side * sin * 24 * dt;
        if (!place.still) crumb.up = Math.max(crumb.up, 26 * rand(world));
      }
    }
    fly(crumb, dt);
    crumbs[kept++] = crumb;
  }
  crumbs.length = kept;
}
