import { hash01 } from '@/kit/numbers/random';
import { type Shape, steepAt } from './shape';

/** Water on waxed paint stands in beads. They roll as the phone is tilted, join, and the larger they are, the sooner they race off. */
export type Bead = { x: number; y: number; r: number; vx: number; vy: number };

const FLAT = 74;

export function newBeads(shape: Shape, count = 130): Bead[] {
  'worklet';
  const beads: Bead[] = [];
  for (let n = 0; beads.length < count && n < 2600; n++) {
    const [x, y] = [hash01(n) * shape.cols * shape.cell, hash01(n + 0.37) * shape.rows * shape.cell];
    const r = 1.8 + 5.4 * hash01(n + 0.71) ** 3;
    if (steepAt(shape, x, y) > FLAT || steepAt(shape, x, y + r + 3) === 255) continue;
    if (beads.every((bead) => Math.hypot(bead.x - x, bead.y - y) > 1.25 * (bead.r + r))) beads.push({ x, y, r, vx: 0, vy: 0 });
  }
  return beads;
}

/** `right` and `down` are how the phone is tilted, from -1 to 1. Says how many have joined. */
export function stepBeads(beads: Bead[], shape: Shape, right: number, down: number, dt: number) {
  'worklet';
  let joined = 0;
  const tilt = Math.hypot(right, down);
  for (const bead of beads) {
    const steep = steepAt(shape, bead.x, bead.y);
    const falls = steep === 255 ? 5 : steep / 160;
    // Small ones hold on; a push sets them free.
    const holds = bead.vx || bead.vy ? 0.04 : 0.62 / bead.r;
    if (tilt + falls < holds) continue;
    bead.vx += (right * 260 * Math.min(1.6, bead.r / 4) - 2.2 * bead.vx) * dt;
    bead.vy += ((down * 260 + falls * 190) * Math.min(1.6, bead.r / 4) - 2.2 * bead.vy) * dt;
    bead.x += bead.vx * dt;
    bead.y += bead.vy * dt;
  }
  for (let a = 0; a < beads.length; a++) {
    const one = beads[a];
    if (!one.vx && !one.vy) continue;
    for (const two of beads) {
      if (two === one || two.r === 0 || one.r === 0) continue;
      const room = one.r + two.r;
      const [dx, dy] = [two.x - one.x, two.y - one.y];
      if (dx * dx + dy * dy > room * room * 0.9) continue;
      const [m1, m2] = [one.r ** 3, two.r ** 3];
      one.x += (dx * m2) / (m1 + m2);
      one.y += (dy * m2) / (m1 + m2);
      one.r = Math.min(11, Math.cbrt(m1 + m2));
      two.r = 0;
      joined++;
    }
  }
  let kept = 0;
  for (const bead of beads) if (bead.r > 0 && bead.y < shape.rows * shape.cell && Math.abs(bead.x) < 900) beads[kept++] = bead;
  beads.length = kept;
  return joined;
}

/** A finger pushes them along. */
export function pushBeads(beads: Bead[], x: number, y: number, dx: number, dy: number) {
  'worklet';
  for (const bead of beads) {
    if ((bead.x - x) ** 2 + (bead.y - y) ** 2 > 900) continue;
    bead.vx += 5 * dx;
    bead.vy += 5 * dy;
  }
}
