import { clamp, hash01, smoothstep } from '@/kit/numbers/random';
import { rub } from '../../shared/wiping/coat';
import { outside } from './places';
import { type By, type Finger, FOG, FULL, REACH, TRACE, WATER, type World } from './world';

const MOST = 60;

export function chance(world: World) {
  'worklet';
  world.seed = (world.seed + 1) % 9973;
  return hash01(world.seed + 0.5);
}

function gather(world: World, x: number, y: number, amount: number) {
  'worklet';
  const { beads } = world;
  for (const bead of beads) {
    if (Math.abs(bead.x - x) >= 15 || Math.abs(bead.y - y) >= 15) continue;
    bead.amount += amount;
    // It hangs from the lowest place.
    if (y > bead.y) {
      bead.x += 0.5 * (x - bead.x);
      bead.y = y;
    }
    return;
  }
  if (beads.length < MOST) beads.push({ x, y, amount, holds: 70 + 260 * chance(world) ** 2 });
}

/** A finger or a whole hand goes on over the glass. What was fog is water then, pushed to the edges of the line. */
export function wipe(world: World, finger: Finger, x: number, y: number, by: By) {
  'worklet';
  const { coat } = world;
  const far = Math.hypot(x - finger.x, y - finger.y);
  if (far < 1.2) return;
  finger.still = 0;
  const way = { x1: finger.x, y1: finger.y, x2: x, y2: y };
  const wide = by === 'hand';
  const reach = REACH[by];
  const wiped = rub(coat, FOG, way, reach, wide ? 14 : 6, wide ? 0.8 : 0.94);
  rub(coat, WATER, way, reach, 0, 0.8);
  if (!wide) rub(coat, TRACE, way, reach - 1, 255, 0.9);
  const [nx, ny] = [(y - finger.y) / far, (finger.x - x) / far];
  const wet = Math.min(wide ? 90 : 255, 62 + 13 * (wiped / far));
  for (const side of [-1, 1]) {
    const [ox, oy] = [side * nx * (reach + 0.5), side * ny * (reach + 0.5)];
    rub(coat, WATER, { x1: way.x1 + ox, y1: way.y1 + oy, x2: x + ox, y2: y + oy }, 4.4, wet * (oy > 0 ? 1 : 0.45), 0.7);
  }
  const down = ny > 0 ? 1 : -1;
  gather(world, x + down * nx * reach, y + Math.max(0, down * ny * reach) + (Math.abs(ny) < 0.3 ? reach : 0), 0.55 * wiped);
  finger.x = x;
  finger.y = y;
  finger.speed = Math.min(1600, finger.speed + 0.4 * (60 * far - finger.speed));
  finger.travel += far;
  world.stale = true;
  if (finger.travel < 26 || outside(world.place, x, y) > 0) return;
  finger.travel = 0;
  world.events.push({ what: 'rub', pace: finger.speed, by });
}

/** New, thin fog around a place. What was drawn there before stays a little clearer. */
export function breathe(world: World, { x, y, still }: Finger, dt: number) {
  'worklet';
  const { cols, rows, cell, cells, sums } = world.coat;
  const reach = 128 * smoothstep(0.35, 2.2, still);
  const [left, right] = [Math.max(0, Math.floor((x - reach) / cell)), Math.min(cols - 1, Math.ceil((x + reach) / cell))];
  const [top, bottom] = [Math.max(0, Math.floor((y - reach) / cell)), Math.min(rows - 1, Math.ceil((y + reach) / cell))];
  // Every third row at a time: a breath is slow.
  for (let row = top + (world.row % 3); row <= bottom; row += 3) {
    for (let col = left; col <= right; col++) {
      const far = Math.hypot((col + 0.5) * cell - x, 1.15 * ((row + 0.5) * cell - y)) / (reach + 1);
      if (far >= 1) continue;
      const at = 4 * (row * cols + col);
      const to = 238 - 0.5 * cells[at + TRACE];
      const next = Math.round(cells[at] + (to - cells[at]) * Math.min(1, 9 * dt * (1 - far * far)));
      sums[FOG] += next - cells[at];
      cells[at] = next;
      if (cells[at + 1] > 0) cells[at + 1] *= 0.9;
    }
  }
  world.row++;
  world.stale = true;
}

const ROWS = 5;

/** Steam comes back from the rim, and from the edges of every line; everywhere while hot water runs. A few rows at a time. */
export function creep(world: World, dt: number) {
  'worklet';
  const { cols, rows, cells, sums } = world.coat;
  const seconds = (dt * rows) / ROWS;
  const hot = world.hot > 0 ? 260 : 0;
  let changed = false;
  for (let n = 0; n < ROWS; n++) {
    world.row = (world.row + 1) % rows;
    const { row } = world;
    const low = Math.min(row, rows - row);
    for (let col = 0; col < cols; col++) {
      const at = 4 * (row * cols + col);
      if (cells[at + 1] > 0) {
        cells[at + 1] = Math.max(0, cells[at + 1] - Math.ceil(seconds * 9));
        changed = true;
      }
      const fog = cells[at];
      if (fog >= FULL) continue;
      const around =
        ((col ? cells[at - 4] : FULL) +
          (col < cols - 1 ? cells[at + 4] : FULL) +
          (row ? cells[at - 4 * cols] : FULL) +
          (row < rows - 1 ? cells[at + 4 * cols] : FULL)) /
        4;
      const rim = Math.min(low, col, cols - col);
      const more = fog + seconds * (230 / (17 + rim) + 0.06 * Math.max(0, around - fog) + hot * (0.4 + row / rows));
      const whole = Math.floor(more);
      const next = Math.min(FULL, whole + (hash01(at + world.time) < more - whole ? 1 : 0));
      sums[FOG] += next - fog;
      cells[at] = next;
      changed = true;
    }
  }
  world.calm = changed ? 0 : world.calm + dt;
  if (changed) world.stale = true;
}

/** Drops let go, stick, lean aside and run on: never on a beat. */
export function run(world: World, dt: number) {
  'worklet';
  const { drips, beads, coat, place } = world;
  for (let n = beads.length - 1; n >= 0; n--) {
    const bead = beads[n];
    if (bead.amount < bead.holds) continue;
    drips.push({ x: bead.x, y: bead.y, size: clamp(2.2 + bead.amount / 60, 2.8, 4.8), pace: 0, lean: 0, until: 0 });
    beads.splice(n, 1);
    world.events.push({ what: 'runs' });
  }
  for (let n = drips.length - 1; n >= 0; n--) {
    const drip = drips[n];
    drip.until -= dt;
    if (drip.until < 0) {
      const dice = chance(world);
      drip.until = 0.12 + 0.7 * chance(world);
      drip.pace = dice < 0.24 ? 2 : 18 + 26 * drip.size * dice * dice;
      drip.lean = (chance(world) - 0.5) * (chance(world) < 0.3 ? 2.2 : 0.7);
    }
    const way = drip.pace * dt;
    const [x, y] = [drip.x + drip.lean * way, drip.y + way];
    const trail = { x1: drip.x, y1: drip.y, x2: x, y2: y };
    const took = rub(coat, FOG, trail, 0.62 * drip.size + 1, 20, 0.7);
    rub(coat, WATER, trail, 2.4, 70, 0.4);
    drip.x = x;
    drip.y = y;
    drip.size += 0.006 * took - 0.0085 * way;
    // Others that hang in its way come along.
    for (let i = beads.length - 1; i >= 0; i--) {
      if (Math.hypot(beads[i].x - x, beads[i].y - y) > drip.size + 5) continue;
      drip.size = Math.min(5.4, drip.size + beads[i].amount / 80);
      beads.splice(i, 1);
    }
    if (drip.size < 2.1 || outside(place, x, y) > -3) drips.splice(n, 1);
  }
  if (drips.length) world.stale = true;
}
