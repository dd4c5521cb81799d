import { clamp, lerp, rand, smoothstep } from '@/kit/numbers/random';
import { maybeShimmers } from '../../shared/rest/shimmer';
import { LEAN, PAN, REACH } from './looks';
import {
  ALL,
  almostDone,
  BIN_AT,
  bitsLeft,
  CELL,
  COLS,
  COUNT,
  DUST,
  FLUFF,
  GONE,
  HALF,
  HOME,
  IN_PAN,
  IN_STRAW,
  keepFloor,
  MATTER,
  ON_FLOOR,
  PLANK,
  REST,
  RICE,
  ROWS,
  SAND,
  SILL,
  STIRS,
  tell,
  VEIL,
  type World,
} from './world';

/** How slowly a boat rolls, in radians a second, how much that pulls, and how freely things roll on it. */
const SWELL = 0.85;
const PULL = 105;
const ROLL = 2.6;

/** Which way a boat's floor pulls: to the right, or back. Without a hand the sea grows calm. */
export function swellOf({ rule, phase, place, hand, time }: World) {
  'worklet';
  if (rule !== 'leans' || phase !== 'sweeping' || place.still || hand.idle > 14) return 0;
  return PULL * Math.sin(SWELL * time) * smoothstep(14, 8, hand.idle);
}

/** The mouth of the bin is above where it stands. */
export const MOUTH = { x: BIN_AT.x, y: BIN_AT.y - 42 };
/** Beads lose so little of their way that they have to be aimed. */
const GLIDE = 1.5;
/** So many locks of hair the broom can hold. */
const HOLDS = 24;
/** Aimed so near to its middle, the pan need not come, unless the broom is beside it. */
const MEETS = 26;

/** How far the bristles reach on the screen, to the right and down, at one of their turns. */
export function lineOf(turn: number) {
  'worklet';
  return { x: REACH * Math.cos(turn), y: -REACH * LEAN * Math.sin(turn) };
}

/**
 * Where the middle of its bristles is, for a hand. They come down just behind what it touches, so that this goes with them, and run ahead
 * of it as it moves: then they are in sight.
 */
function broomAt({ x, y, way }: World['hand']): [number, number] {
  'worklet';
  const ahead = lerp(-14, 46 * smoothstep(-HALF.height - 40, -HALF.height + 90, y), smoothstep(0, 120, way));
  return [clamp(x, -HALF.width + 2, HALF.width - 2), clamp(y + ahead, -HALF.height + 4, HALF.height)];
}

/** The line of dust comes off the lip: less of it stays the next time. What still lies elsewhere joins it, so that nobody has to look for it. */
function loosenLine({ stuck, stays, where, events }: World) {
  'worklet';
  let loose = 0;
  for (let i = COUNT; i < ALL; i++) {
    if (where[i] !== ON_FLOOR) continue;
    stuck[i] = 1;
    if (!stays[i]) continue;
    stays[i]--;
    loose++;
  }
  if (loose) events.push({ what: 'line', strength: loose / (ALL - COUNT) });
}

/** On the pan it takes that; anywhere else the broom is lifted, and set down there. */
export function touchFloor(world: World, id: number, atX: number, atY: number) {
  'worklet';
  const { hand, pan, phase, broom, place } = world;
  if (hand.down) return;
  const [x, y] = [(atX - place.x) / place.scale, (atY - place.y) / place.scale];
  const onPan = Math.abs(x - pan.x) < PAN.half + 12 && y > pan.y - 4 && y < pan.y + PAN.deep + 66;
  hand.holds = phase === 'pouring' || phase === 'done' ? 'none' : onPan || phase === 'full' ? 'pan' : 'broom';
  hand.swept = hand.holds === 'broom';
  Object.assign(hand, { id, down: true, x, y, fromX: x - pan.x, fromY: y - pan.y, moved: 0, way: 0 });
  if (hand.holds !== 'broom') return;
  hand.thins = bitsLeft(world) === 0;
  if (hand.thins) loosenLine(world);
  const [toX, toY] = broomAt(hand);
  if (Math.hypot(toX - broom.x, toY - broom.y) < 22) return;
  Object.assign(broom, { x: toX, y: toY, vx: 0, vy: 0, lift: 1, fromX: broom.x - toX, fromY: broom.y - toY });
}

export function moveFloor({ hand, place }: World, id: number, atX: number, atY: number) {
  'worklet';
  if (!hand.down || hand.id !== id) return;
  const [x, y] = [(atX - place.x) / place.scale, (atY - place.y) / place.scale];
  hand.way += Math.hypot(x - hand.x, y - hand.y);
  hand.x = x;
  hand.y = y;
  hand.moved = 0;
}

/** Heavy bits between two planks stay there, unless the broom goes along them, or the pan stands over them. */
function inSeam({ rule, kind, where, x, y, pan }: World, i: number) {
  'worklet';
  if (rule !== 'seams' || kind[i] !== SAND || i % 3 === 0 || where[i] !== ON_FLOOR) return false;
  return y[i] < pan.y - 24 || Math.abs(x[i] - pan.x) > PAN.half + 26;
}

function catchHair(world: World, i: number) {
  'worklet';
  const { broom, x, y, vx, vy, where } = world;
  const line = lineOf(broom.turn);
  where[i] = IN_STRAW;
  // from here on its speed says where in the straw it hangs
  vx[i] = clamp(x[i] - broom.x, -Math.abs(line.x), Math.abs(line.x)) * 0.9;
  vy[i] = -4 - 16 * rand(world);
  x[i] = broom.x + vx[i];
  y[i] = broom.y + vy[i];
  if (broom.hangs === 0) tell(world, 'hangs', 1);
  broom.hangs++;
}

function overPan({ broom, pan }: World) {
  'worklet';
  return Math.abs(broom.x - pan.x) < PAN.half && broom.y > pan.y - 12 && broom.y < pan.y + PAN.deep + 40;
}

/** To and fro, and half of what hangs in the straw drops out of it. */
function shake(world: World) {
  'worklet';
  const { broom, pan, y, z, vx, vy, vz, where } = world;
  if (!broom.hangs) return;
  const over = overPan(world);
  for (let i = 0; i < COUNT; i++) {
    if (where[i] !== IN_STRAW || rand(world) < 0.4) continue;
    where[i] = over ? IN_PAN : ON_FLOOR;
    if (over) {
      world.left--;
      y[i] = clamp(y[i], pan.y + 12, pan.y + PAN.deep - 12);
    }
    vx[i] = 90 * (rand(world) - 0.5);
    vy[i] = 60 * rand(world);
    z[i] = 12;
    vz[i] = 20;
    broom.hangs--;
  }
  tell(world, 'shaken', 0.5);
}

export function leaveFloor(world: World, id: number) {
  'worklet';
  const { hand, phase } = world;
  if (!hand.down || hand.id !== id) return;
  // once only hair is left, to set it down in the pan is enough
  if (hand.holds === 'broom' && bitsLeft(world) === world.broom.hangs && overPan(world)) shake(world);
  hand.down = false;
  hand.holds = 'none';
  hand.idle = 0;
  if (phase === 'sweeping' || phase === 'full') keepFloor(world, true);
}

/** Notes what the broom may meet in this frame, and how much that is. */
function gather({ broom, x, y, where, near }: World, reach: number) {
  'worklet';
  let count = 0;
  for (let i = 0; i < ALL; i++) {
    if (where[i] !== ON_FLOOR || Math.abs(x[i] - broom.x) > reach || Math.abs(y[i] - broom.y) > reach) continue;
    near[count++] = i;
  }
  return count;
}

/** What lies before the bristles goes with them, each kind in its own way. */
function push(world: World, count: number, wayX: number, wayY: number, speed: number) {
  'worklet';
  const { broom, x, y, vx, vy, vz, z, kind, where, spin, stuck, near } = world;
  const line = lineOf(broom.turn);
  const long = Math.hypot(line.x, line.y);
  const [tx, ty] = [line.x / long, line.y / long];
  const side = Math.sign(-ty * wayX + tx * wayY) || 1;
  const [nx, ny] = [-ty * side, tx * side];
  const pace = Math.max(0, (wayX * nx + wayY * ny) * speed);
  const paper = world.rule === 'flies';
  const quick = paper ? smoothstep(330, 800, speed) : smoothstep(700, 1500, speed);
  for (let n = 0; n < count; n++) {
    const i = near[n];
    if (where[i] !== ON_FLOOR) continue;
    const dx = x[i] - broom.x;
    const dy = y[i] - broom.y;
    if (dx > 80 || dx < -80 || dy > 80 || dy < -80) continue;
    const along = dx * tx + dy * ty;
    const before = dx * nx + dy * ny;
    if (Math.abs(along) > long + 2 || before < -8 || (z[i] > 16 && vz[i] !== 0)) continue;
    const one = kind[i];
    if (inSeam(world, i)) {
      if (Math.abs(wayY) < 0.85) {
        if (before < 6 && rand(world) < 0.02) tell(world, 'seam', 0.3);
        continue;
      }
      if (before < 5) y[i] += Math.sign(wayY) * (5 - before);
      continue;
    }
    // the outer straws lead a little, and keep things together
    const front = 4 + 9 * (along / long) ** 2;
    if (one === FLUFF && before < 40) {
      // the air before the bristles is enough for fluff
      const blown = (1 - before / 42) * pace * 0.16;
      vx[i] += nx * blown + 0.1 * blown * (rand(world) - 0.5);
      vy[i] += ny * blown;
      vz[i] = Math.max(vz[i], Math.min(46, 0.12 * pace * (1 - before / 44)));
    }
    if (before > front) continue;
    // a broom leaves a trail, as long as there is much to sweep
    if (one === DUST && stuck[i] === 0 && world.left > ALL / 2 && rand(world) < 0.004) continue;
    if (one === RICE && world.rule === 'hangs' && broom.hangs < HOLDS && pace > 60 && rand(world) < 0.012) {
      catchHair(world, i);
      continue;
    }
    if (one === RICE && world.rule === 'hides' && pace > 60) tell(world, 'hides', 0);
    if (one === RICE && world.rule === 'hops' && pace > 60 && z[i] < 1 && !world.place.still && rand(world) < 0.2) {
      vz[i] = 130 + 130 * rand(world);
      tell(world, 'hops', rand(world));
    }
    if (one === RICE && world.rule === 'glides' && pace > 60) tell(world, 'glides', Math.min(1, pace / 700));
    x[i] = clamp(x[i] + nx * (front - before), 4 - HALF.width, HALF.width - 4);
    y[i] += ny * (front - before);
    const throws = MATTER[one].throws;
    vx[i] = nx * pace * throws - tx * along * pace * 0.004;
    vy[i] = ny * pace * throws - ty * along * pace * 0.004;
    spin[i] += 0.02 * pace * 0.05;
    // in a hurry, they jump
    if (quick > 0 && rand(world) < 0.12 * quick && !world.place.still) {
      if (paper) tell(world, 'flies', quick);
      vz[i] = 60 + 150 * quick * rand(world);
      vx[i] += 200 * (rand(world) - 0.5);
      vy[i] += 200 * (rand(world) - 0.5);
    }
  }
}

/** The floor shines again, straw by straw. */
function wipe(world: World) {
  'worklet';
  const { broom, veil } = world;
  const line = lineOf(broom.turn);
  for (let i = -12; i <= 12; i++) {
    const column = Math.floor((broom.x + (line.x * i) / 12 + HALF.width) / VEIL.cell);
    const row = Math.floor((broom.y + (line.y * i) / 12 + HALF.height) / VEIL.cell);
    if (column < 0 || row < 0 || column >= VEIL.cols || row >= VEIL.rows) continue;
    const at = 4 * (row * VEIL.cols + column);
    veil[at] *= i % 3 ? 0.55 : 0.8;
  }
}

/** The broom goes where the hand is, in steps that no grain can slip through. */
function carryBroom(world: World, dt: number) {
  'worklet';
  const { hand, broom, pan, phase } = world;
  const held = hand.down && hand.holds === 'broom';
  const rests = !held && hand.idle > 1.2;
  if (rests) {
    // on whichever side the pan leaves free
    const side = pan.x > 10 && (phase === 'sweeping' || phase === 'full') ? -1 : 1;
    const [homeX, homeY] = [side * REST.x - broom.x, REST.y - broom.y];
    const near = Math.min(1, 7 * dt);
    const far = Math.hypot(homeX, homeY);
    broom.fromX = 0;
    broom.fromY = 0;
    broom.lift += ((far > 5 ? 1 : 0) - broom.lift) * Math.min(1, 12 * dt);
    broom.x += homeX * near;
    broom.y += homeY * near;
    broom.turn += Math.atan(Math.tan(0.3 - broom.turn)) * near;
    broom.lagX *= 1 - near;
    broom.lagY *= 1 - near;
    return;
  }
  const [toX, toY] = held ? broomAt(hand) : [broom.x, broom.y];
  const [dx, dy] = [toX - broom.x, toY - broom.y];
  if (held && broom.vx * dx + broom.vy * dy < 0 && Math.hypot(dx, dy) / dt > 160 && Math.hypot(broom.vx, broom.vy) > 160) shake(world);
  const far = Math.hypot(dx, dy);
  broom.lift = Math.max(0, broom.lift - 7 * dt);
  const soon = 1 - Math.exp(-42 * dt);
  broom.vx = lerp(broom.vx, dx / dt, soon);
  broom.vy = lerp(broom.vy, dy / dt, soon);
  if (far > 0.05) {
    const count = gather(world, 80 + far);
    const steps = clamp(Math.ceil(far / 5), 1, 9);
    for (let i = 1; i <= steps; i++) {
      // its bristles turn across the way that it goes
      const want = Math.atan2(dx / LEAN, dy) + 0;
      const off = Math.atan(Math.tan(want - broom.turn));
      // at once where it has just come down, so that nothing is left behind there
      const turns = far / steps / (hand.way < 30 ? 5 : 26);
      broom.turn += clamp(off, -turns, turns);
      broom.x += dx / steps;
      broom.y += dy / steps;
      push(world, count, dx / far, dy / far, far / dt);
      wipe(world);
    }
    world.stirred = true;
    if (far > 1) tell(world, 'brush', Math.min(1, far / dt / 900));
  }
  // straws bend away from where they go, and spring back
  const bend = Math.min(1, 16 * dt);
  broom.lagX += (clamp(-0.028 * broom.vx, -13, 13) - broom.lagX) * bend;
  broom.lagY += (clamp(-0.02 * broom.vy, -9, 9) - broom.lagY) * bend;
}

/** Where a broom that sweeps down beside the pan will cross its lip; the other hand brings the pan there. */
function aimOf({ phase, hand, broom, pan }: World) {
  'worklet';
  const ahead = pan.y - broom.y;
  if (phase !== 'sweeping' || hand.holds !== 'broom' || broom.vy < 70 || ahead < -60 || ahead > 190) return null;
  const aim = clamp(broom.x + (broom.vx / broom.vy) * Math.max(0, ahead), PAN.half - HALF.width, HALF.width - PAN.half);
  return Math.abs(aim - pan.x) > (Math.abs(broom.x - pan.x) > PAN.half - 12 ? 1 : MEETS) ? aim : null;
}

/** The pan takes along what lies in it, and pushes away what stands in its way. */
function carryPan(world: World, dt: number) {
  'worklet';
  const { hand, pan, x, y, where, stuck, stays, vx, vy, phase } = world;
  let [toX, toY] = [pan.x, pan.y];
  if (hand.down && hand.holds === 'pan') {
    toX = clamp(hand.x - hand.fromX, PAN.half - HALF.width, HALF.width - PAN.half);
    toY = clamp(hand.y - hand.fromY, phase === 'full' ? MOUTH.y + 44 : -HALF.height + 90, HALF.height - 74);
  }
  if (phase === 'pouring') [toX, toY] = [MOUTH.x, MOUTH.y + 44];
  if (phase === 'done') [toX, toY] = [HOME.x, HOME.y];
  // for the line of dust the other hand draws it back before each stroke, and brings it forward again for the next
  const thins = phase === 'sweeping' && hand.holds === 'broom' && hand.thins;
  const returns =
    (phase === 'sweeping' || phase === 'full') && !hand.down && hand.swept && hand.idle > (hand.thins ? 0 : 0.35) && pan.y > HOME.y;
  if (thins) toY = Math.max(pan.y, HOME.y + 28);
  if (returns) toY = HOME.y;
  const aim = aimOf(world);
  if (aim !== null) toX = aim;
  const soft = Math.min(1, dt * (phase === 'pouring' || phase === 'done' || returns ? 6 : aim !== null ? 11 : 26));
  const [dx, dy] = [(toX - pan.x) * soft, (toY - pan.y) * soft];
  pan.x += dx;
  pan.y += dy;
  pan.lift += ((phase === 'pouring' || (phase === 'full' && hand.holds === 'pan') ? 1 : 0) - pan.lift) * Math.min(1, 9 * dt);
  pan.tilt += ((phase === 'pouring' && Math.abs(pan.y - MOUTH.y - 44) < 6 ? 1 : 0) - pan.tilt) * Math.min(1, 5 * dt);
  let freed = 0;
  const { broom } = world;
  for (let i = 0; i < ALL; i++) {
    if (where[i] === IN_STRAW) {
      x[i] = broom.x + vx[i];
      y[i] = broom.y + vy[i];
    } else if (where[i] === IN_PAN) {
      x[i] += dx;
      y[i] += dy;
      // they slide a little when it stops or starts
      vx[i] -= dx * 3;
      vy[i] -= dy * 3;
    } else if (stuck[i] && hand.holds !== 'pan') {
      // the line lies before the lip, wherever the other hand brings it
      const lip = pan.y - 1.2 - 0.3 * (i % 4);
      x[i] += dx;
      if (thins) {
        x[i] += (clamp(x[i], broom.x - 30, broom.x + 30) - x[i]) * Math.min(1, 6 * dt);
        y[i] += (lip - y[i]) * Math.min(1, 6 * dt);
      }
      y[i] = Math.min(y[i], lip);
    } else if (stuck[i] && (Math.abs(y[i] - pan.y) > 12 || Math.abs(x[i] - pan.x) > PAN.half + 8)) {
      stuck[i] = 0;
      // only a pan that was drawn away leaves less of it the next time
      if (Math.abs(dy) < 0.02 && Math.abs(dx) < 0.02) continue;
      stays[i]--;
      freed++;
    }
  }
  if (freed) tell(world, 'line', freed / (ALL - COUNT));
}

function rowOf(y: number) {
  'worklet';
  return clamp(Math.floor((y + HALF.height) / CELL), 0, ROWS - 1);
}

/** Grains that are too near to each other move apart, or one climbs on the other: so a heap becomes high. */
function settle(world: World, dt: number) {
  'worklet';
  const { x, y, z, vx, vy, where, kind, squeeze, first, next, stirs } = world;
  first.fill(-1);
  const all = world.phase !== 'sweeping' || world.hand.holds === 'pan';
  for (let row = 0; row < ROWS; row++) stirs[row] = all ? STIRS : Math.max(0, stirs[row] - 1);
  for (let i = 0; i < ALL; i++) {
    if (where[i] === GONE || where[i] === IN_STRAW || kind[i] === DUST) continue;
    const row = rowOf(y[i]);
    if (vx[i] !== 0 || vy[i] !== 0) stirs[row] = stirs[Math.max(0, row - 1)] = stirs[Math.min(ROWS - 1, row + 1)] = STIRS;
    if (stirs[row]) squeeze[i] *= 0.8;
    const cell = row * COLS + clamp(Math.floor((x[i] + HALF.width) / CELL), 0, COLS - 1);
    next[i] = first[cell];
    first[cell] = i;
  }
  // every other row at a time, which nobody sees
  world.odd = 1 - world.odd;
  for (let row = world.odd; row < ROWS; row += 2) {
    const own = stirs[row] ? 1 : 0;
    const below = row + 1 < ROWS && stirs[row + 1] ? 1 : 0;
    if (own + below === 0) continue;
    for (let cell = row * COLS; cell < (row + 1) * COLS; cell++) {
      for (let i = first[cell]; i >= 0; i = next[i]) {
        // what lies still in the pan has found its place
        if (where[i] === IN_PAN && vx[i] === 0 && vy[i] === 0) continue;
        for (let k = 0; k < 5; k++) {
          const other = k === 0 ? cell : k === 1 ? cell + 1 : cell + COLS - 3 + k;
          if (other >= COLS * ROWS) continue;
          for (let j = k === 0 ? next[i] : first[other]; j >= 0; j = next[j]) {
            const dx = x[j] - x[i];
            // two in one place would never part
            const dy = y[j] - y[i] || 0.01;
            const room = 0.42 * (MATTER[kind[i]].size + MATTER[kind[j]].size);
            const far2 = dx * dx + dy * dy;
            if (far2 > room * room || where[i] !== where[j]) continue;
            const far = Math.sqrt(far2) + 0.01;
            const over = (room - far) / room;
            const theirs = k < 2 ? own : below;
            squeeze[i] += over * own;
            squeeze[j] += over * theirs;
            const apart = (0.3 * (room - far)) / far;
            x[i] -= dx * apart * own;
            y[i] -= dy * apart * own;
            x[j] += dx * apart * theirs;
            y[j] += dy * apart * theirs;
          }
        }
      }
    }
  }
  const full = 1 - world.left / ALL;
  for (let i = 0; i < ALL; i++) {
    if (world.vz[i] !== 0 || where[i] === GONE || where[i] === IN_STRAW) continue;
    if (where[i] === ON_FLOOR && vx[i] === 0 && vy[i] === 0 && !stirs[rowOf(y[i])]) continue;
    const layer = 0.35 + 0.65 * (((i * 37) % 10) / 9);
    let up = Math.min(24, Math.max(0, squeeze[i] - 1.2) * 2.2) * layer;
    // in the pan they lie in a hill
    if (where[i] === IN_PAN)
      up =
        26 *
        full *
        layer *
        Math.max(0, 1 - ((x[i] - world.pan.x) / PAN.half) ** 2) *
        Math.max(0, 1 - ((y[i] - world.pan.y - 0.55 * PAN.deep) / (0.6 * PAN.deep)) ** 2);
    z[i] += (up - z[i]) * Math.min(1, 9 * dt);
    if (world.phase === 'pouring' && where[i] === IN_PAN) continue;
    // none where no bristle reaches
    x[i] = clamp(x[i], 4 - HALF.width, HALF.width - 4);
    y[i] = clamp(y[i], 5 - HALF.height, where[i] === ON_FLOOR ? SILL : HALF.height - 5);
    if (inSeam(world, i)) x[i] = Math.round(x[i] / PLANK) * PLANK;
  }
}

/** Dust stays along all of the lip, and thin. */
function layLine(world: World, i: number) {
  'worklet';
  const { pan, x, y, vx, vy, stays, stuck, spin } = world;
  if (!stuck[i]) tell(world, 'lip', 0.1);
  stuck[i] = 1;
  const along = pan.x + 0.72 * PAN.half * (((i * 53) % 107) / 53 - 1);
  x[i] += (along - x[i]) * 0.5;
  y[i] = pan.y - 1.2 - 0.22 * stays[i] * ((i * 7) % 5);
  spin[i] = 0.12 * (((i * 29) % 11) / 5 - 1);
  vx[i] = 0;
  vy[i] = 0;
}

/** At the lip most goes in; dust stays, a little less each time. */
function enter(world: World, i: number) {
  'worklet';
  const { pan, x, y, vx, vy, vz, where, kind, stays, broom } = world;
  const [dx, dy] = [x[i] - pan.x, y[i] - pan.y];
  if (Math.abs(dx) > PAN.half + 3 || dy < -1 || dy > PAN.deep + 6 || pan.lift > 0.3) return;
  // a bead rolls in by itself
  const aimed = (world.rule === 'glides' || world.rule === 'hops' || world.rule === 'leans') && kind[i] === RICE && vy[i] > 12;
  const swept = aimed || (broom.vy > 20 && Math.abs(broom.y - pan.y) < 60);
  if (dy < 34 && Math.abs(dx) < PAN.half && swept) {
    if (kind[i] === DUST && stays[i] > 0) {
      layLine(world, i);
      return;
    }
    where[i] = IN_PAN;
    world.left--;
    vy[i] = Math.min(240, Math.max(90, vy[i]));
    vz[i] = 30;
    tell(world, 'in', MATTER[kind[i]].size / 10);
    return;
  }
  // a broom that comes from the side lifts it over the low wall, and so does a pan that comes to the broom
  const toPan = Math.sign(-dx) * broom.vx;
  const lifted = (toPan > 90 && Math.hypot(broom.x - x[i], broom.y - y[i]) < 70) || aimOf(world) !== null;
  if (lifted && Math.abs(dx) > PAN.half - 30 && dy < PAN.deep) {
    if (kind[i] === DUST && stays[i] > 0) {
      layLine(world, i);
      return;
    }
    where[i] = IN_PAN;
    world.left--;
    vx[i] = Math.sign(-dx) * 120;
    vz[i] = 60;
    tell(world, 'in', MATTER[kind[i]].size / 10);
    return;
  }
  // pushed aside, never under it
  if (dy < 20) {
    y[i] = pan.y - 2;
    vy[i] = Math.min(0, vy[i]);
  } else if (dy > PAN.deep - 6) y[i] = pan.y + PAN.deep + 7;
  else x[i] = clamp(pan.x + Math.sign(dx || 1) * (PAN.half + 4), 4 - HALF.width, HALF.width - 4);
}

/** What is in the pan stays between its walls. */
function hold({ pan, x, y, vx, vy }: World, i: number) {
  'worklet';
  const [left, right] = [pan.x - PAN.half + 5, pan.x + PAN.half - 5];
  if (x[i] < left || x[i] > right) vx[i] *= -0.3;
  x[i] = clamp(x[i], left, right);
  if (y[i] > pan.y + PAN.deep - 9 || y[i] < pan.y + 8) vy[i] *= -0.2;
  y[i] = clamp(y[i], pan.y + 8, pan.y + PAN.deep - 9);
}

function fly(world: World, dt: number) {
  'worklet';
  const { x, y, vx, vy, z, vz, where, kind, spin, pan, phase } = world;
  const beads = world.rule === 'glides';
  const swell = swellOf(world);
  if (swell !== 0 && Math.floor((SWELL * world.time) / Math.PI) !== Math.floor((SWELL * (world.time - dt)) / Math.PI))
    tell(world, 'leans', 1);
  for (let i = 0; i < ALL; i++) {
    const at = where[i];
    if (at === GONE || at === IN_STRAW) continue;
    if (phase === 'pouring' && pan.tilt > 0.5 && at === IN_PAN) {
      // over the lip, and into the bin; not all at once
      if (world.since < 0.5 + (1.5 * ((i * 61) % 97)) / 97) continue;
      vy[i] -= 620 * dt * pan.tilt;
      z[i] = 9 * smoothstep(40, 0, y[i] - pan.y) * smoothstep(-40, -10, y[i] - pan.y);
      vx[i] = (MOUTH.x + 0.25 * (x[i] - pan.x) - x[i]) * 7;
      x[i] += vx[i] * dt;
      y[i] += vy[i] * dt;
      if (y[i] < MOUTH.y + 5) {
        where[i] = GONE;
        tell(world, 'pour', MATTER[kind[i]].size / 10);
      }
      continue;
    }
    if (vz[i] !== 0) {
      vz[i] -= (kind[i] === 2 ? 90 : 900) * dt;
      z[i] += vz[i] * dt;
      if (z[i] <= 0 && vz[i] < 0) {
        z[i] = 0;
        vz[i] = kind[i] === 0 && vz[i] < -70 ? (world.rule === 'hops' ? -0.55 : -0.35) * vz[i] : 0;
      }
    }
    const rolls = swell !== 0 && kind[i] === RICE && at === ON_FLOOR;
    if (rolls) vx[i] += swell * dt;
    const fast = Math.abs(vx[i]) + Math.abs(vy[i]);
    if (fast < 0.5 && !rolls) {
      if (at === IN_PAN) hold(world, i);
      else if (y[i] > pan.y - 2 && Math.abs(x[i] - pan.x) < PAN.half + 4) enter(world, i);
      continue;
    }
    const bead = beads && kind[i] === RICE && at === ON_FLOOR;
    const drag = Math.exp(
      -(bead ? GLIDE : rolls ? ROLL : MATTER[kind[i]].drag) * (z[i] > 3 && kind[i] !== 2 ? 0.3 : 1) * (at === IN_PAN ? 3 : 1) * dt,
    );
    vx[i] *= drag;
    vy[i] *= drag;
    if (fast < 6 && !rolls) vx[i] = vy[i] = 0;
    x[i] += vx[i] * dt;
    y[i] += vy[i] * dt;
    spin[i] += vx[i] * dt * (kind[i] === 2 ? 0.02 : 0.14);
    if (Math.abs(x[i]) > HALF.width - 4) {
      x[i] = clamp(x[i], 4 - HALF.width, HALF.width - 4);
      vx[i] *= bead ? -0.8 : -0.4;
    }
    const end = at === ON_FLOOR ? SILL : HALF.height - 5;
    if (y[i] > end || y[i] < 5 - HALF.height) {
      y[i] = clamp(y[i], 5 - HALF.height, end);
      vy[i] *= bead ? -0.8 : -0.4;
    }
    if (at === ON_FLOOR) enter(world, i);
    else hold(world, i);
  }
}

const HOLE = { x: -119, y: -HALF.height + 3 };
/** The one that misses the bin, and where it comes to lie. */
const MISSED = 1;
export const LAST = { x: BIN_AT.x - 58, y: -HALF.height + 22 };

/** Once the pan is empty, somebody comes for what fell beside the bin. `way` is 1 to the right. */
export function mouseAt(since: number, still = false) {
  'worklet';
  const [out, there, back, home] = [1.6, 3, 4.1, 5.3];
  // where nothing should run she is there, and then she is not
  if (still) {
    const shown = smoothstep(out, out + 0.6, since) * (1 - smoothstep(home - 0.6, home, since));
    return { seen: shown > 0, there: shown, x: LAST.x - 14, y: LAST.y, way: since < back ? 1 : -1, step: 0, holds: since > 3.7 };
  }
  const far = since < back ? smoothstep(out, there, since) : 1 - smoothstep(back, home, since);
  const runs = (since > out && since < there) || (since > back && since < home);
  return {
    seen: since > out && since < home,
    there: 1,
    x: HOLE.x + (LAST.x - 14 - HOLE.x) * far,
    y: HOLE.y + (LAST.y - HOLE.y) * Math.min(1, far * 3) - (runs ? 1.6 * Math.abs(Math.sin(since * 26)) : 0),
    way: since < back ? 1 : -1,
    step: runs ? Math.floor(since * 12) % 2 : 0,
    holds: since > there + 0.7,
  };
}

/** A hand that rests is told what is left, once. */
function tellLeft(world: World) {
  'worklet';
  const { hand, phase } = world;
  if (hand.idle === 0) world.untold = true;
  if (hand.idle < 3 || !world.untold || phase !== 'sweeping') return;
  world.untold = false;
  const grains = bitsLeft(world);
  if (almostDone(grains)) world.events.push({ what: 'left', grains });
}

function finish(world: World) {
  'worklet';
  const { x, y, z, vx, vy, vz, where } = world;
  // a grain jumps off the rim
  where[MISSED] = ON_FLOOR;
  x[MISSED] = MOUTH.x - 36;
  y[MISSED] = LAST.y;
  z[MISSED] = 40;
  vz[MISSED] = 90;
  vx[MISSED] = -62;
  vy[MISSED] = 0;
}

export function stepFloor(world: World, dt: number) {
  'worklet';
  world.time += dt;
  world.since += dt;
  const { hand, phase, pan, where } = world;
  hand.idle = hand.down ? 0 : hand.idle + dt;
  hand.moved += dt;
  carryBroom(world, dt);
  carryPan(world, dt);
  fly(world, dt);
  settle(world, dt);
  const to = (next: World['phase'], what: 'clean' | 'pour' | 'emptied') => {
    'worklet';
    world.phase = next;
    world.since = 0;
    tell(world, what, 1);
    keepFloor(world, true);
  };
  if (phase === 'sweeping' && world.left === 0) to('full', 'clean');
  if (phase === 'full' && Math.abs(pan.x - MOUTH.x) < 84 && pan.y < MOUTH.y + 140) to('pouring', 'pour');
  if (phase === 'pouring' && world.since > 0.8 && !where.includes(IN_PAN)) {
    finish(world);
    to('done', 'emptied');
  }
  if (phase === 'done' && where[MISSED] === ON_FLOOR) {
    if (world.vz[MISSED] === 0) world.x[MISSED] += (LAST.x - world.x[MISSED]) * Math.min(1, 8 * dt);
    if (mouseAt(world.since).holds) {
      where[MISSED] = GONE;
      tell(world, 'fetched', 1);
    }
  }
  tellLeft(world);
  world.unkept += hand.down ? dt : 0;
  if (world.unkept > 2 && (phase === 'sweeping' || phase === 'full')) keepFloor(world, false);
}

/** For those who do not see it: a third of the floor is swept into the pan. */
export function sweepThird(world: World, third: number) {
  'worklet';
  const { x, y, vx, vy, where, pan, phase, broom } = world;
  if (phase !== 'sweeping') return;
  for (let i = 0; i < COUNT; i++) {
    if ((where[i] !== ON_FLOOR && where[i] !== IN_STRAW) || Math.min(2, Math.floor((3 * (x[i] + HALF.width)) / (2 * HALF.width))) !== third)
      continue;
    if (where[i] === IN_STRAW) broom.hangs--;
    where[i] = IN_PAN;
    world.left--;
    x[i] = pan.x + (rand(world) - 0.5) * 1.8 * PAN.half;
    y[i] = pan.y + 12;
    vx[i] = 0;
    vy[i] = 160 * rand(world);
  }
  tell(world, 'in', 1);
  keepFloor(world, true);
}

/** And the line of dust grows thinner. */
export function sweepLine(world: World) {
  'worklet';
  const { x, y, where, stays, stuck, pan, phase } = world;
  if (phase !== 'sweeping') return;
  for (let i = COUNT; i < ALL; i++) {
    if (where[i] !== ON_FLOOR) continue;
    if (stays[i] > 0) {
      stays[i]--;
      stuck[i] = 0;
      x[i] = pan.x + 0.9 * PAN.half * (((i * 53) % 107) / 53 - 1);
      y[i] = pan.y - 14;
      continue;
    }
    where[i] = IN_PAN;
    world.left--;
    y[i] = pan.y + 14;
  }
  tell(world, 'line', 1);
  keepFloor(world, true);
}

export function emptyPan(world: World) {
  'worklet';
  if (world.phase !== 'full') return;
  world.phase = 'pouring';
  world.since = 0;
  tell(world, 'pour', 1);
}

/** Until the mouse has gone home. */
const HOME_AFTER = 6;

export function resting(world: World) {
  'worklet';
  const { hand, phase, since, vx, vy, vz, where } = world;
  if (phase === 'done') return since > HOME_AFTER;
  if (phase === 'pouring' || (hand.down ? hand.moved < 1.5 : maybeShimmers(hand.idle))) return false;
  for (let i = 0; i < ALL; i++) if (where[i] !== GONE && where[i] !== IN_STRAW && (vx[i] || vy[i] || vz[i])) return false;
  return true;
}
