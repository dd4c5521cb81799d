import { clamp, smoothstep } from '@/kit/numbers/random';
import { PITCH } from './form';
import { flakeAt, rubFlake } from './lime';
import { CELL, isBare, onVessel, strew, surfaceAt, wake } from './sand';
import { type Bit, chance, inTray, LYING, onThing, type World } from './world';

/** Half the width of its hairs. */
const HALF = 27;
/** How a hand likes to hold it. */
const HELD = 0.5;
const MOST_BITS = 150;

function toss(world: World, bit: Bit) {
  'worklet';
  if (world.bits.length < MOST_BITS) world.bits.push(bit);
}

/** The flake of lime that one sees at a place in the tray: less than 0 on clean clay, and nothing beside the vessel. */
export function limeAt(world: World, x: number, y: number) {
  'worklet';
  const { place, shape, lime, turn } = world;
  const at = onThing(place, x, y);
  const high = (at.y + 16) / Math.cos(PITCH);
  const r = shape.radii[Math.round(high) - shape.foot] ?? 0;
  if (r <= Math.abs(at.x)) return;
  const down = (shape.foot + shape.radii.length - 1 - high) / (shape.radii.length - 1);
  return flakeAt(lime, (Math.asin(at.x / r) + turn) / (2 * Math.PI), down);
}

/** Where a flake is now: in the tray if it can be seen, and how far the vessel has to turn to show it. */
export function flakeIn({ place, shape, lime, turn }: World, flake: number, size: { cols: number; rows: number }) {
  'worklet';
  const cells = lime.cells[flake];
  const cell = cells[Math.floor(cells.length / 2)];
  const [around, down] = [((cell % size.cols) + 0.5) / size.cols, (Math.floor(cell / size.cols) + 0.5) / size.rows];
  const angle = around * 2 * Math.PI - turn;
  const away = angle - 2 * Math.PI * Math.round(angle / (2 * Math.PI));
  const y = shape.foot + (1 - down) * (shape.radii.length - 1);
  const r = shape.radii[Math.round(y) - shape.foot] ?? 0;
  return { ...inTray(place, r * Math.sin(away), y * Math.cos(PITCH) - 16), away };
}

/** A flake springs off, in crumbs. */
export function springOff(world: World, x: number, y: number, pushX: number, pushY: number) {
  'worklet';
  const { sand } = world;
  world.events.push({ what: 'flake', size: 0.5 + chance(world) });
  for (let n = 0; n < 5; n++) {
    const way = 6.28 * chance(world);
    toss(world, {
      x: x + 9 * Math.cos(way),
      y: y + 9 * Math.sin(way),
      z: surfaceAt(sand, x, y) + 3,
      vx: 50 * Math.cos(way) + pushX,
      vy: 50 * Math.sin(way) + pushY,
      vz: 90 + 90 * chance(world),
      turn: way,
      size: n ? 0.5 + 0.6 * chance(world) : 1.5,
      kind: 2 + (n % 2),
      life: 4,
    });
  }
}

/** Hairs on lime crack it; what is loose springs off. */
function rub(world: World, x: number, y: number, far: number) {
  'worklet';
  const { lime, place, brush, sand } = world;
  for (const aside of [-20, -7, 7, 20]) {
    const [px, py] = [x + brush.wayY * aside, y - brush.wayX * aside];
    if (!isBare(sand, px, py)) continue;
    const flake = limeAt(world, px, py) ?? -1;
    if (flake >= 0) world.vain = 0;
    if (flake < 0 || !rubFlake(lime, flake, 0.026 * far)) continue;
    const out = 1.1 * onThing(place, px, py).x;
    springOff(world, px, py, 0.35 * brush.speed * brush.wayX + out, 0.35 * brush.speed * brush.wayY);
  }
}

/** One short way of the bristles: they take sand up, carry it, and lose it before them. */
export function sweep(world: World, x: number, y: number, far: number) {
  'worklet';
  const { sand, brush } = world;
  const { cols, rows, heights, solid } = sand;
  const { wayX, wayY, speed } = brush;
  const quick = smoothstep(380, 1300, speed);
  const bite = (1.6 - 0.6 * quick) * far;
  const [c0, c1] = [Math.max(0, Math.floor((x - HALF - 6) / CELL)), Math.min(cols - 1, Math.ceil((x + HALF + 6) / CELL))];
  const [r0, r1] = [Math.max(0, Math.floor((y - HALF - 6) / CELL)), Math.min(rows - 1, Math.ceil((y + HALF + 6) / CELL))];
  // Behind them, hairs smooth the sand along their way.
  const next = Math.abs(wayX) > Math.abs(wayY) ? 1 : cols;
  let [taken, bare, under] = [0, 0, 0];
  for (let row = r0; row <= r1; row++) {
    for (let col = c0; col <= c1; col++) {
      const [dx, dy] = [col * CELL - x, row * CELL - y];
      const along = dx * wayX + dy * wayY;
      const aside = Math.abs(dx * wayY - dy * wayX);
      if (aside > HALF + 3 || Math.abs(along) > 13) continue;
      const n = row * cols + col;
      under++;
      const loose = heights[n] - Math.max(solid[n], 0);
      if (loose <= 0) {
        if (solid[n] > heights[n]) bare++;
        continue;
      }
      // Tufts of hairs leave fine grooves.
      const tuft = 0.86 + 0.2 * Math.cos(1.15 * (dx * wayY - dy * wayX));
      const soft = smoothstep(HALF + 3, HALF - 17, aside) * (1 - (along / 13) ** 2) ** 2 * 1.6;
      const cut = Math.min(loose, (bite + 0.07 * loose * far * 0.3) * tuft * soft);
      heights[n] -= cut;
      if (loose - cut < 0.9 && solid[n] > 0) heights[n] = solid[n] - 1.6;
      else if (along < 2 && n >= cols && n < heights.length - cols)
        heights[n] += 0.1 * (heights[n - next] + heights[n + next] - 2 * heights[n]);
      taken += cut;
    }
  }
  brush.load += taken;
  // What it carries runs out before the hairs.
  const loses = brush.load * (1 - Math.exp(-far / (78 - 30 * quick)));
  brush.load -= loses;
  const heaps = 12;
  for (let n = 0; n < heaps; n++) {
    const aside = ((n + chance(world)) / heaps - 0.5) * 2 * (HALF + 3);
    const ahead = 6 + 38 * chance(world);
    const [fallX, fallY] = [x + wayX * ahead + wayY * aside, y + wayY * ahead - wayX * aside];
    // from a vessel most of it flies on: else short rubs would only move it to and fro
    strew(sand, fallX, fallY, ((onVessel(sand, fallX, fallY) ? 0.16 : 0.64) * loses) / heaps);
  }
  world.rustle = Math.max(world.rustle, clamp(taken / (far * 22), 0, 1));
  if (under) world.hollow = Math.max(world.hollow, bare / under);
  // Single grains roll before the bristles; a quick hand makes them fly.
  const grains = Math.min(4, taken / 26) * (0.6 + 0.9 * quick);
  for (let n = 0; n < grains; n++) {
    const aside = (chance(world) - 0.5) * 2 * HALF;
    const [gx, gy] = [x + wayX * 15 + wayY * aside, y + wayY * 15 - wayX * aside];
    const push = speed * (0.75 + 0.6 * chance(world)) + 30;
    const drift = (chance(world) - 0.5) * (60 + 0.5 * speed);
    toss(world, {
      x: gx,
      y: gy,
      z: surfaceAt(sand, gx, gy) + 2,
      vx: wayX * push + wayY * drift,
      vy: wayY * push - wayX * drift,
      vz: (20 + 150 * quick) * (0.4 + chance(world)),
      turn: 6 * chance(world),
      size: 0.6 + 0.9 * chance(world) ** 2,
      kind: chance(world) < 0.2 ? 1 : 0,
      life: 1.1,
    });
  }
  if (bare) rub(world, x, y, far);
  wake(sand, x + wayX * 12, y + wayY * 12, HALF + 34);
}

const wrap = (angle: number) => {
  'worklet';
  return angle - 2 * Math.PI * Math.round(angle / (2 * Math.PI));
};

/** The handle leads or follows its hairs, whichever is easier for a right hand. */
export function twist({ brush }: World, dt: number) {
  'worklet';
  const way = Math.atan2(brush.wayX, -brush.wayY);
  const cost = (angle: number) => Math.abs(wrap(angle - brush.turn)) + 0.6 * Math.abs(wrap(angle - HELD));
  const to = brush.down ? (cost(way) < cost(way + Math.PI) ? way : way + Math.PI) : LYING;
  brush.turn += wrap(to - brush.turn) * Math.min(1, (brush.down ? 11 : 6) * dt);
}

export function fly(world: World, dt: number) {
  'worklet';
  const { bits, sand } = world;
  let kept = 0;
  for (const bit of bits) {
    bit.x += bit.vx * dt;
    bit.y += bit.vy * dt;
    bit.vz -= 620 * dt;
    bit.z += bit.vz * dt;
    bit.life -= dt;
    const ground = surfaceAt(sand, bit.x, bit.y);
    if (bit.z < ground) {
      bit.z = ground;
      // It rolls on, down the slope.
      const slopeX = surfaceAt(sand, bit.x + 6, bit.y) - surfaceAt(sand, bit.x - 6, bit.y);
      const slopeY = surfaceAt(sand, bit.x, bit.y + 6) - surfaceAt(sand, bit.x, bit.y - 6);
      const drag = Math.exp(-(bit.kind < 2 ? 7 : 9) * dt);
      bit.vx = bit.vx * drag - 26 * slopeX * dt * 4;
      bit.vy = bit.vy * drag - 26 * slopeY * dt * 4;
      bit.vz = Math.max(0, -0.25 * bit.vz);
    } else bit.turn += 9 * dt;
    if (bit.life > 0) bits[kept++] = bit;
  }
  bits.length = kept;
}
