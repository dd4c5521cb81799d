import { clamp } from '@/kit/numbers/random';
import type { Kept } from './game';

/** A red block in the drawer, in cells of the last box; `turn` in half rounds. */
export type Fallen = Kept & { z: number; vx: number; vy: number; vz: number; spin: number; asleep: boolean };

/** Where the table ends, from the left edge of the last box. */
export const EDGE = 7.5;
export const DRAWER = { x: 8.3, y: -2.4, width: 5.4, height: 9.6, deep: 1.5 };

export const lying = (kept: Kept): Fallen => {
  'worklet';
  return { ...kept, z: 0, vx: 0, vy: 0, vz: 0, spin: 0, asleep: true };
};

/** Where one comes to lie if nobody sees it fall: beside those that lie there. */
export function freePlace(drawer: readonly Kept[]) {
  'worklet';
  let best = { x: DRAWER.x + 1.4, y: DRAWER.y + 5, far: -1 };
  for (let n = 0; n < 40; n++) {
    const x = DRAWER.x + 1.15 + (n % 5) * 0.78;
    const y = DRAWER.y + 1 + Math.floor(n / 5) * 1.05;
    let far = 9;
    for (const other of drawer) far = Math.min(far, Math.hypot(other.x - x, other.y - y));
    if (far > best.far) best = { x, y, far };
  }
  return { x: best.x, y: best.y, turn: 0.08 };
}

/** The red block goes over the edge of the table. */
export function falling(x: number, y: number, speed: number, nails: number): Fallen {
  'worklet';
  // The drawer lies deeper than the table, so the same place in the window is another one there.
  const place = { x, y: y + 0.42 * DRAWER.deep, z: DRAWER.deep, turn: 0 };
  return { ...place, vx: speed, vy: 1.2, vz: 1.2, spin: 0.5, asleep: false, nails };
}

/** From the middle of one half of a block to the next block's, where they touch. */
const REACH = 1.22 * 0.85;

/** Lets them fall, slide and meet. Tells how hard the hardest knock was, from 0 to 1. */
export function stepDrawer(drawer: Fallen[], dt: number) {
  'worklet';
  let hardest = 0;
  for (const one of drawer) {
    if (one.asleep) continue;
    one.vz -= 26 * dt;
    one.x += one.vx * dt;
    one.y += one.vy * dt;
    one.z += one.vz * dt;
    one.turn += one.spin * dt;
    if (one.z < 0) {
      if (one.vz < -1) hardest = Math.max(hardest, clamp(-one.vz / 9, 0, 1));
      one.z = 0;
      one.vz *= -0.28;
      one.vx *= 0.8;
      one.vy *= 0.8;
      one.spin *= 0.7;
    }
    const rub = one.z < 0.02 ? 7 * dt : 0;
    const speed = Math.hypot(one.vx, one.vy);
    const less = speed > 0 ? Math.max(0, speed - rub) / speed : 0;
    one.vx *= less;
    one.vy *= less;
    one.spin *= 1 - Math.min(1, 0.5 * rub);
    // Its ends stay within the walls, however it lies.
    const [c, s] = [Math.abs(Math.cos(Math.PI * one.turn)), Math.abs(Math.sin(Math.PI * one.turn))];
    const [wide, deep] = [0.96 * c + 0.47 * s, 0.96 * s + 0.47 * c];
    const [left, right] = [DRAWER.x + wide, DRAWER.x + DRAWER.width - wide];
    const [top, low] = [DRAWER.y + deep, DRAWER.y + DRAWER.height - deep];
    if (one.x > right || (one.x < left && one.z < 0.6)) {
      one.x = clamp(one.x, left, right);
      if (Math.abs(one.vx) > 0.6) hardest = Math.max(hardest, clamp(Math.abs(one.vx) / 8, 0, 1));
      one.vx *= -0.4;
      one.spin = -0.6 * one.spin + 0.1 * one.vy;
    }
    if (one.y > low || one.y < top) {
      one.y = clamp(one.y, top, low);
      one.vy *= -0.4;
    }
    for (const other of drawer) {
      if (other === one || other.z > 0.5 !== one.z > 0.5) continue;
      const [dx, dy] = [one.x - other.x, one.y - other.y];
      // A block is two discs, one at each half.
      let deepest = 0;
      let [px, py] = [0, 0];
      for (const a of [-0.48, 0.48]) {
        for (const b of [-0.48, 0.48]) {
          const x = dx + a * Math.cos(Math.PI * one.turn) - b * Math.cos(Math.PI * other.turn);
          const y = dy + a * Math.sin(Math.PI * one.turn) - b * Math.sin(Math.PI * other.turn);
          const into = (REACH - Math.hypot(x, y)) / 2;
          if (into <= deepest) continue;
          deepest = into;
          const size = Math.hypot(x, y) || 1;
          [px, py] = [x / size, y / size];
        }
      }
      if (deepest <= 0) continue;
      one.x += px * deepest;
      one.y += py * deepest;
      other.x -= px * deepest;
      other.y -= py * deepest;
      const meet = (one.vx - other.vx) * px + (one.vy - other.vy) * py;
      if (meet >= 0) continue;
      one.vx -= 0.65 * meet * px;
      one.vy -= 0.65 * meet * py;
      other.vx += 0.65 * meet * px;
      other.vy += 0.65 * meet * py;
      other.spin += 0.08 * meet * (px - py);
      one.spin -= 0.05 * meet;
      other.asleep = false;
      if (meet < -0.6) hardest = Math.max(hardest, clamp(-meet / 6, 0, 1));
    }
    if (one.z === 0 && Math.hypot(one.vx, one.vy) < 0.05 && Math.abs(one.vz) < 0.5) {
      one.asleep = true;
      one.vx = one.vy = one.vz = one.spin = 0;
    }
  }
  return hardest;
}

/** A finger in the drawer pushes what lies under it away from itself. */
export function poke(drawer: Fallen[], x: number, y: number) {
  'worklet';
  for (const one of drawer) {
    const far = Math.hypot(one.x - x, one.y - y);
    if (far > 1) continue;
    const [dx, dy] = far > 0.05 ? [(one.x - x) / far, (one.y - y) / far] : [1, 0];
    one.asleep = false;
    one.vx += 3.4 * dx;
    one.vy += 3.4 * dy;
    one.spin += 1.2 * (dx * Math.sin(Math.PI * one.turn) - dy * Math.cos(Math.PI * one.turn));
    return;
  }
}
