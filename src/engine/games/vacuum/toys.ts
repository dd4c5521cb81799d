import { clamp, smoothstep } from '@/kit/numbers/random';
import { fromMouth } from './crumbs';
import { MOUTH } from './looks';
import { dropCrumb, HALF, keepCarpet, THREAD, type Toy, type World } from './world';

const BALL = 23;
/** So much thread comes off a ball that rolls, a piece after so many points. */
const THREADS = 9;
const EVERY = 70;

/** The mouth has come to it: a sock sticks there, and nothing else gets in; a ball rolls off. */
export function meetToy(world: World) {
  'worklet';
  const { toy, head } = world;
  if (toy?.at !== 'carpet') return;
  const { side, front, cos, sin } = fromMouth(world, toy.x, toy.y);
  if (toy.kind === 'sock') {
    if (Math.abs(side) > MOUTH / 2 + 12 || front < -12 || front > 26 || head.on < 0.3) return;
    toy.at = 'mouth';
    world.events.push({ what: 'stuck', strength: 1 });
    return;
  }
  const over = BALL + 20 - Math.abs(front);
  if (over <= 0 || Math.abs(side) > MOUTH / 2 + BALL) return;
  // straight ahead from the middle of the bumper, to the side from its ends
  const ahead = Math.sign(front || 1);
  const aside = clamp(side / (MOUTH / 2), -1.2, 1.2) * 0.7;
  const [wayX, wayY] = [ahead * sin + aside * cos, -ahead * cos + aside * sin];
  if (Math.hypot(toy.vx, toy.vy) < 30) world.events.push({ what: 'rolls', strength: Math.min(1, 0.3 + head.purr) });
  toy.x += wayX * Math.min(over, 4);
  toy.y += wayY * Math.min(over, 4);
  const fast = Math.min(520, Math.hypot(toy.vx, toy.vy) + 70);
  toy.vx = wayX * fast;
  toy.vy = wayY * fast;
}

/** Whoever lets go of the handle lets go of the sock. It slides towards her: even who pays it no heed is rid of it after a few lanes. */
export function dropToy(world: World) {
  'worklet';
  const { toy, head, paw } = world;
  if (toy?.at !== 'mouth') return;
  toy.at = 'carpet';
  toy.vx = 150 * Math.sin(head.turn) + 360 * paw.side;
  toy.vy = -150 * Math.cos(head.turn);
  world.events.push({ what: 'freed', strength: 1 });
}

/** A paw lies on the edge, follows what it wants, and takes it when it comes near. */
function reach(world: World, toy: Toy, dt: number) {
  'worklet';
  const { paw, place } = world;
  const wants = toy.at === 'carpet' || toy.at === 'mouth';
  if (wants) paw.y += clamp(toy.y - paw.y, -150 * dt, 150 * dt);
  const far = HALF.width - paw.side * toy.x;
  const near = wants && far < 92 && Math.abs(toy.y - paw.y) < 46;
  const taps = wants && !place.still ? 5 * Math.max(0, Math.sin(3.1 * paw.taps)) * smoothstep(300, 120, far) : 0;
  const to = toy.at === 'gone' ? -60 : near ? far + 14 : toy.at === 'paw' ? -60 : 30 + taps;
  if (wants) paw.taps += dt;
  const before = paw.out;
  paw.out += (to - paw.out) * (1 - Math.exp((near ? -13 : -7) * dt));
  if (near && paw.out > far - 8) {
    toy.at = 'paw';
    toy.vx = 0;
    toy.vy = 0;
    world.events.push({ what: 'took', strength: 1 });
    keepCarpet(world, true);
  }
  if (toy.at === 'paw') {
    toy.x += paw.side * (before - paw.out);
    toy.y += (paw.y - toy.y) * Math.min(1, 8 * dt);
    toy.rolled += before - paw.out;
    if (paw.out < -44) toy.at = 'gone';
  }
}

export function stepToy(world: World, dt: number) {
  'worklet';
  const { toy, head, crumbs } = world;
  if (!toy) return;
  if (toy.at === 'mouth') {
    const near = 1 - Math.exp(-18 * dt);
    toy.x += (head.x + 10 * Math.sin(head.turn) - toy.x) * near;
    toy.y += (head.y - 10 * Math.cos(head.turn) - toy.y) * near;
    toy.turn += (head.turn + 0.5 - toy.turn) * near;
  }
  if (toy.at === 'carpet' && (toy.vx || toy.vy)) {
    const before = toy.rolled;
    const fast = Math.hypot(toy.vx, toy.vy);
    toy.rolled += fast * dt;
    toy.x += toy.vx * dt;
    toy.y += toy.vy * dt;
    const [endX, endY] = [HALF.width - 24, HALF.height - 24];
    if (Math.abs(toy.x) > endX) toy.vx *= -0.5;
    if (Math.abs(toy.y) > endY) toy.vy *= -0.5;
    toy.x = clamp(toy.x, -endX, endX);
    toy.y = clamp(toy.y, -endY, endY);
    const drag = Math.exp((toy.kind === 'wool' ? -1.5 : -5) * dt);
    toy.vx *= drag;
    toy.vy *= drag;
    if (fast < 8) {
      toy.vx = 0;
      toy.vy = 0;
    }
    const piece = Math.floor(toy.rolled / EVERY);
    if (toy.kind === 'wool' && piece > Math.floor(before / EVERY) && piece <= THREADS)
      dropCrumb(crumbs, toy.x - 0.1 * toy.vx, toy.y - 0.1 * toy.vy, THREAD, 1, toy.rolled);
  }
  reach(world, toy, dt);
}
