import { approach, turnBetween } from '@/kit/numbers/motion';
import { clamp, rand, smoothstep } from '@/kit/numbers/random';
import { shimmerAfter } from '../../shared/rest/shimmer';
import { blockOf } from './blocks';
import {
  BEYOND,
  bears,
  breakOff,
  CELL,
  COLS,
  chip,
  crack,
  type Finger,
  type Ice,
  iceAt,
  type Kept,
  NESTS,
  ROW,
  ROWS,
  ripple,
  SHELL,
  thin,
  warmUp,
  wipe,
} from './ice';
import { BLOCK, HALF, LEAN, POND, type Thing, TURN } from './looks';
import type { Place } from './place';
import { WAYS } from './ways';
import { BUBBLES } from './ways/bubbles';
import { CUTS } from './ways/halve';
import { LYING, seenAt } from './ways/join';
import { longOf, newScarf } from './ways/scarf';
import { SUN } from './ways/sun';
import { edgeAt, LAYER } from './ways/years';

/** How deep it is under each cell: where a line of sight goes into the block and out again. */
function depths() {
  const cos = Math.sqrt(1 - LEAN * LEAN);
  const [tc, ts] = [Math.sqrt(1 - TURN * TURN), TURN];
  const middle = BLOCK.y + BLOCK.height / 2;
  return Array.from({ length: COLS * ROWS }, (_, i) => {
    const sx = (BLOCK.x + ((i % COLS) + 0.5) * CELL.x) / 100;
    const sy = (BLOCK.y + (Math.floor(i / COLS) + 0.5) * CELL.y - middle) / 100;
    const [y, z] = [-sy * cos, -sy * LEAN];
    const slim = 1 + (HALF.taper * y) / HALF.y;
    let [near, far] = [-9, 9];
    const slab = (from: number, way: number, half: number) => {
      const [a, b] = [(-half - from) / way, (half - from) / way];
      near = Math.max(near, Math.min(a, b));
      far = Math.min(far, Math.max(a, b));
    };
    slab(tc * sx + ts * z, ts * cos, HALF.x * slim);
    slab(y, -LEAN, HALF.y);
    slab(-ts * sx + tc * z, tc * cos, HALF.z * slim);
    return Math.max(0, far - near);
  });
}

/** How much of a hand's warmth gets into the ice: somebody in there wants to be stroked, and somebody else to be left alone. */
function welcome({ block, hold }: Ice, finger: Finger, dt: number) {
  'worklet';
  if (block.thing === 'seal') {
    const moved = finger.moved;
    finger.moved = 0;
    finger.strokes += ((moved > 0.5 ? 1 : 0) - finger.strokes) * Math.min(1, 5 * dt);
    return 0.35 + 1.5 * finger.strokes;
  }
  if (block.thing === 'snowman') return (finger.x / 62) ** 2 + ((finger.y + 78) / 74) ** 2 < 1 ? 0.15 : 1.7;
  // a hand that is busy with something else warms little
  return (hold.id >= 0 && finger.id === hold.id) || block.thing === 'chameleon' ? 0.25 : 1;
}

/** What swims in there comes to a warm finger, and melts its own way. */
function lead({ thing, fingers, warm }: Ice, dt: number) {
  'worklet';
  if (fingers.length) {
    const { x, y } = fingers[0];
    thing.x += clamp(clamp(x, -46, 46) - thing.x, -22 * dt, 22 * dt);
    thing.high += clamp(clamp(15 - y, 62, 128) - thing.high, -18 * dt, 18 * dt);
  }
  const [cx, cy] = [(thing.x - BLOCK.x) / CELL.x, (15 - thing.high - BLOCK.y) / CELL.y];
  for (let row = Math.max(0, Math.ceil(cy - 5)); row <= Math.min(ROWS - 1, cy + 5); row++)
    for (let col = Math.max(0, Math.ceil(cx - 7)); col <= Math.min(COLS - 1, cx + 7); col++) warm[row * COLS + col] += 0.75 * dt;
}

/** Heat goes from a hand into the ice, and from cell to cell. */
function melt(ice: Ice, dt: number) {
  'worklet';
  const { warm, gone, frost, depth, side, fingers, pose } = ice;
  const { thing } = ice.block;
  if (thing === 'fish' && ice.clear > 0.12) lead(ice, dt);
  // more hands are warmer, but one is enough
  const hand = (1.9 + 2.3 / Math.max(1, fingers.length)) * dt;
  for (const finger of fingers) {
    finger.rests += dt;
    // the longer it rests, the further its warmth goes
    warmUp(ice, finger.x - pose.x, finger.y - pose.y, 3.2 + Math.min(3.4, 1.1 * finger.rests), hand * welcome(ice, finger, dt));
  }
  // what burns inside helps from there
  if (ice.block.thing === 'lantern' && ice.open > 0)
    for (let i = 12 * COLS; i < 26 * COLS; i++) if (i % COLS > 9 && i % COLS < 24) warm[i] += 0.5 * ice.open * dt;
  let left = 0;
  let seen = 0;
  let hottest = 0;
  let clear = 0;
  let flow = 0;
  // when the thing is seen, what is left goes quickly, and all round
  const alone = ice.clear > 0.8 && ice.idle > 3 ? 0.7 : 0;
  // layers stay as broad as they are
  const room = thing === 'dinosaur' ? 0 : Math.max(alone, Math.min(1, fingers.length)) * (1 + 7 * smoothstep(0.8, 0.95, ice.clear));
  for (let row = 0; row < ROWS; row++) {
    for (let col = 0; col < COLS; col++) {
      const i = row * COLS + col;
      const deep = depth[i];
      const l = col ? i - 1 : i;
      const r = col < COLS - 1 ? i + 1 : i;
      const u = row ? i - COLS : i;
      const d = row < ROWS - 1 ? i + COLS : i;
      if (deep <= 0) {
        // beside the block the air goes along with it, or its outline would be frayed
        gone[i] = Math.max(gone[l], gone[r], gone[u], gone[d]);
        frost[i] = Math.min(frost[l], frost[r], frost[u], frost[d]);
        continue;
      }
      const here = gone[i];
      // warmth and hollows spread to their neighbours
      const heat = warm[i] + ((warm[l] + warm[r] + warm[u] + warm[d]) / 4 - warm[i]) * Math.min(0.8, 5 * dt);
      warm[i] = heat * (1 - 0.75 * dt);
      if (heat > hottest) hottest = heat;
      frost[i] = Math.max(0, frost[i] - (1.5 * heat + 0.012 * room) * dt);
      const even = (gone[l] + gone[r] + gone[u] + gone[d]) / 4 - here;
      // it also goes from its sides, and its corners first
      const thin = Math.max(0, 1 - 0.8 * Math.max(0, deep - here));
      const speed = 0.135 * Math.min(heat, 1.7) + (0.011 + 0.15 * thin * thin * side[i]) * room;
      // over the thing a last shell stays, thin and clear
      const now = Math.min(
        deep - SHELL + (BEYOND + SHELL) * side[i],
        here + even * Math.min(0.7, 2.6 * dt) + (speed / ice.block.hard) * dt,
      );
      flow += now - here;
      gone[i] = now;
      left += Math.max(0, deep - now);
      if (row > 10 && row < 26 && col > 8 && col < 25) {
        seen++;
        clear += (1 - frost[i]) * smoothstep(1.5, 0.5, deep - now);
      }
    }
  }
  ice.left = left / ice.whole;
  ice.clear = clear / seen;
  ice.heat = hottest;
  return flow;
}

/** Each cell is a sign that has not to be escaped: how much of it has melted, and its frost. */
const FIRST_SIGN = 35;
const MELTED = 13;

function writeIce({ gone, frost, depth }: Ice) {
  'worklet';
  let text = '';
  for (let n = 0; n < gone.length; n++) {
    const melted = depth[n] > 0 ? clamp(gone[n] / (depth[n] + BEYOND), 0, 1) : 0;
    text += String.fromCharCode(FIRST_SIGN + 4 * Math.round(MELTED * melted) + Math.round(3 * clamp(frost[n], 0, 1)));
  }
  return text;
}

/** All that a return needs. */
function keepIce(ice: Ice) {
  'worklet';
  const cracks = ice.cracks.map(({ x, y, turn, long }) => [Math.round(x), Math.round(y), Math.round(100 * turn) / 100, Math.round(long)]);
  ice.unkept = 0;
  const marks = ice.marks.map((one) => Math.round(100 * one) / 100);
  ice.events.push({ what: 'kept', kept: { ice: writeIce(ice), cracks, out: [...ice.out], marks, done: ice.done } });
}

function readIce(ice: Ice, text: string) {
  const { gone, frost, depth } = ice;
  if (text.length !== gone.length) return;
  for (let n = 0; n < gone.length; n++) {
    const sign = text.charCodeAt(n) - FIRST_SIGN;
    gone[n] = clamp(Math.floor(sign / 4) / MELTED, 0, 1) * (depth[n] > 0 ? depth[n] + BEYOND : 0);
    frost[n] = clamp((sign % 4) / 3, 0, 1);
  }
  // water evens out the steps, and the air beside the block goes along
  for (let n = 0; n < 8; n++) melt(ice, 0.12);
}

function getOut({ out, chicks }: Ice, n: number, high: number) {
  'worklet';
  out[n] = true;
  const [x] = NESTS[n];
  chicks.push({ x, y: 58 - 8 * chicks.length, high, rising: 60, way: x < 0 ? 0 : 3.14 });
}

/** Whoever has hardly any ice left before it gets out. Tells whether all are. */
function hatch(ice: Ice, all: boolean) {
  'worklet';
  const { out, chicks, thing, events, frost } = ice;
  for (let n = 0; n < NESTS.length; n++) {
    if (out[n]) continue;
    const [x, y] = NESTS[n];
    const thick = (iceAt(ice, x, y) + iceAt(ice, x - 15, y) + iceAt(ice, x + 15, y) + iceAt(ice, x, y - 13) + iceAt(ice, x, y + 13)) / 5;
    const cell = Math.floor((y - BLOCK.y) / CELL.y) * COLS + Math.floor((x - BLOCK.x) / CELL.x);
    if (!all && (thick > 0.55 || frost[cell] > 0.3)) continue;
    if (chicks.length < 2) {
      getOut(ice, n, 42 - y);
      events.push({ what: 'hatches', out: chicks.length });
      keepIce(ice);
    } else {
      out[n] = true;
      thing.x = x;
      thing.high = -34 - y;
    }
  }
  return !out.includes(false);
}

/** They fall out of the ice, and swim in a row behind the last. */
function follow(ice: Ice, dt: number) {
  'worklet';
  const { chicks, thing, events, free, still, does } = ice;
  for (let n = 0; n < chicks.length; n++) {
    const chick = chicks[n];
    if (chick.high > 0) {
      chick.rising -= 620 * dt;
      chick.high += chick.rising * dt;
      if (chick.high > 0) continue;
      chick.high = 0;
      ripple(ice, chick.x, chick.y, 0.8);
      events.push({ what: 'splash', strength: 0.5 });
      continue;
    }
    if (!free || still || does < 0) continue;
    const before = n ? chicks[n - 1] : thing;
    const [dx, dy] = [before.x - chick.x, (before.y - chick.y) / 0.46];
    const far = Math.hypot(dx, dy);
    if (far < ROW) continue;
    const way = Math.atan2(-dy, dx);
    chick.way += turnBetween(chick.way, way) * Math.min(1, 4 * dt);
    const step = (far - ROW) * Math.min(1, 2.2 * dt);
    chick.x += (step * dx) / far;
    chick.y += (0.46 * step * dy) / far;
  }
}

/** Some need water from the beginning. */
const WET: Partial<Record<Thing, number>> = { swan: 0.5, elephant: 0.82 };
/** How high somebody is in the ice, where it is not the middle. */
const HIGH: Partial<Record<Thing, number>> = { dinosaur: 112, star: 58 };
/** How high they fly over the water. */
const FLIES: Partial<Record<Thing, number>> = { star: 132, butterfly: 90 };

/** Between two winters there is a white line, which follows the edges of the block. */
const layered = (count: number) =>
  new Float32Array(count).map((_, i) => {
    const [x, y] = [BLOCK.x + ((i % COLS) + 0.5) * CELL.x, BLOCK.y + (Math.floor(i / COLS) + 0.5) * CELL.y];
    const down = (y - edgeAt(x)) / LAYER;
    return down < 0.3 ? 1 : 0.42 + 0.58 * smoothstep(0.36, 0.08, Math.abs(down - Math.round(down)));
  });

/** What a hand finds that has not done anything yet. */
const UNTOUCHED: Partial<Record<Thing, readonly number[]>> = {
  bottle: BUBBLES.map(() => 0),
  penguin: [0],
  butterfly: Array.from({ length: CUTS }, () => 0),
  snail: [0],
  star: [0],
  dinosaur: [0],
  chameleon: [SUN.x, SUN.y],
  swan: LYING,
  robin: [0],
};

function marksOf(thing: Thing, marks: unknown) {
  const first = UNTOUCHED[thing] ?? [];
  return [...(Array.isArray(marks) && marks.length === first.length && marks.every(Number.isFinite) ? marks : first)];
}

export function newIce(kept: Kept, place: Place, still = false): Ice {
  const round = Math.max(0, Math.floor(kept.round) || 0);
  const block = blockOf({ ...kept, round });
  const { thing } = block;
  const marks = marksOf(thing, kept.marks);
  const pieces = thing === 'swan';
  const depth = Float32Array.from(depths());
  const free = Boolean(kept.free);
  const ice: Ice = {
    place,
    block,
    round,
    still,
    seed: 5 + round,
    time: 0,
    depth,
    side: depth.map((_, i) => {
      const [u, v] = [((i % COLS) - COLS / 2 + 0.5) / (COLS / 2), (Math.floor(i / COLS) - ROWS / 2 + 0.5) / (ROWS / 2)];
      return smoothstep(0.66, 0.96, (u ** 4 + v ** 4) ** 0.25);
    }),
    gone: new Float32Array(depth.length),
    frost: thing === 'dinosaur' ? layered(depth.length) : new Float32Array(depth.length).fill(1),
    warm: new Float32Array(depth.length),
    whole: depth.reduce((sum, each) => sum + each, 0),
    left: 1,
    heat: 0,
    clear: 0,
    out: NESTS.map(() => free),
    chicks: [],
    fingers: [],
    drops: [],
    rings: [],
    shards: [],
    water: free ? 1 : (WET[thing] ?? 0.06),
    shell: free || pieces ? 1 : 0,
    free,
    thing: {
      x: 0,
      y: -18,
      high: free || pieces ? 0 : (HIGH[thing] ?? 84),
      rising: 0,
      speed: free ? 1 : 0,
      way: 3.53,
      rock: 0,
      rush: 0,
      wet: free,
    },
    does: free ? 9 : -1,
    open: free ? 1 : 0,
    calls: 9,
    cracks: [],
    tension: 0,
    idle: 0,
    helped: 0,
    unkept: 0,
    pose: { x: 0, y: 0, vx: 0, vy: 0 },
    lean: { at: 0, speed: 0 },
    hold: { id: -1, x: 0, y: 0 },
    marks,
    done: !free && kept.done === true,
    awake: 0,
    scarf: thing === 'penguin' && !free ? newScarf(marks[0]) : [],
    slack: thing === 'penguin' ? longOf(marks[0]) : 0,
    top: { x: 0, vx: 0 },
    slabs: [],
    at: pieces ? seenAt(marks) : [],
    song: 0,
    whirl: 0,
    turned: 0,
    sunny: 0,
    lift: free ? (FLIES[thing] ?? 0) : 0,
    answers: 0,
    seen: { age: 0, far: 0, lacks: 0, bare: false },
    events: [],
  };
  if (free && ice.block.brood) for (const x of [-ROW, ROW]) ice.chicks.push({ x, y: 8, high: 0, rising: 0, way: 3.53 });
  if (!free && typeof kept.ice === 'string' && kept.ice) {
    readIce(ice, kept.ice);
    if (ice.block.brood && Array.isArray(kept.out)) {
      for (let n = 0; n < NESTS.length; n++) if (kept.out[n] === true && ice.chicks.length < 2) getOut(ice, n, 0);
    }
    ice.water = Math.max(ice.water, 0.06 + 0.76 * (1 - ice.left));
    const cracks = Array.isArray(kept.cracks) ? kept.cracks.slice(0, 3) : [];
    for (const one of cracks) {
      if (!Array.isArray(one) || one.length !== 4 || !one.every(Number.isFinite)) continue;
      const [x, y, turn, long] = one;
      ice.cracks.push({ x, y, turn, long, age: 9 });
    }
  }
  return ice;
}

function runDrops(ice: Ice, dt: number) {
  'worklet';
  const { drops } = ice;
  for (let i = drops.length - 1; i >= 0; i--) {
    const drop = drops[i];
    if (drop.near !== undefined) {
      drop.near -= dt;
      drop.speed = Math.min(90, drop.speed + 40 * dt * drop.size);
      drop.y += drop.speed * dt;
      drop.size = Math.max(0.4, drop.size - 0.5 * dt);
      if (drop.near <= 0) drops.splice(i, 1);
      continue;
    }
    const held = !drop.falls && !ice.free && iceAt(ice, drop.x - ice.pose.x, drop.y - ice.pose.y) > 0.06;
    if (drop.wait > 0 && held) {
      drop.wait -= dt; // it hangs, grows, and lets go
      drop.size = Math.min(1.5, drop.size + 0.5 * dt);
      continue;
    }
    if (!drop.falls) {
      drop.falls = !held;
      drop.speed += ((60 + 70 * drop.size) * (0.6 + 0.4 * Math.sin(0.2 * drop.y + 9 * drop.size)) - drop.speed) * 5 * dt;
      if (rand(ice) < 0.35 * dt) drop.wait = 0.3 * rand(ice);
    } else {
      drop.speed += 900 * dt;
      drop.x += (drop.aside ?? 0) * dt;
    }
    drop.y += drop.speed * dt;
    const ground = -10 + 46 * Math.sqrt(Math.max(0, 1 - (drop.x / POND.x) ** 2)) * (0.6 + 0.3 * Math.sin(drop.x));
    if (drop.falls && drop.speed > 0 && drop.y > ground) {
      // of a fountain's drops one hears only the largest
      if (drop.aside === undefined || drop.size > 1.05) {
        ripple(ice, drop.x, ground, 0.3 * drop.size);
        ice.events.push({ what: 'drop', strength: Math.min(1, drop.size * 0.6) });
      }
      drops.splice(i, 1);
    }
  }
}

/** A whale breathes out: a fountain, and in the ice a way up for its breath. An elephant does it with its trunk. */
function blow(ice: Ice) {
  'worklet';
  const { thing, free, gone, depth, frost, block } = ice;
  const whale = block.thing === 'whale';
  const x = thing.x - (whale ? 14 : 50);
  const top = free ? thing.y - (whale ? 57 : 60) : whale ? BLOCK.y + 26 : -112;
  if (!free && whale) {
    const middle = Math.floor((x - BLOCK.x) / CELL.x);
    for (let row = 0; row < 20; row++) {
      for (let col = middle - 4; col <= middle + 4; col++) {
        const n = row * COLS + col;
        const much = 0.3 * (1 - ((col - middle) / 5) ** 2);
        if (depth[n] > 0) gone[n] = Math.max(gone[n], Math.min(depth[n] - SHELL, gone[n] + much));
        frost[n] = Math.max(0, frost[n] - 2 * much);
      }
    }
  } else if (!free) chip(ice, x, top, 7, 0.6, 5);
  for (let n = 0; n < 26; n++) {
    // a column, which opens at its top
    const high = 0.25 + 0.8 * rand(ice);
    const aside = (whale ? 0 : -60) + 110 * high * (rand(ice) - 0.5);
    ice.drops.push({ x, y: top, speed: -(free ? 360 : 210) * high, size: 0.5 + 0.7 * rand(ice), falls: true, wait: 0, aside });
  }
  ice.events.push({ what: 'blows' });
  if (whale || !free || ice.still) return;
  // some of it hits whoever looks
  for (let n = 0; n < 9; n++) {
    const at = { x: 330 * (rand(ice) - 0.5), y: -250 + 260 * rand(ice) };
    ice.drops.push({ ...at, speed: 0, size: 1.6 + 2.2 * rand(ice), falls: true, wait: 0, near: 1.6 + 1.6 * rand(ice) });
  }
}

const JUMPS: readonly Thing[] = ['frog', 'fish', 'seal', 'penguin', 'robin'];
const SPRAYS: readonly Thing[] = ['whale', 'elephant'];

/** What floats answers a hand in the water. */
function call(ice: Ice, x: number, y: number) {
  'worklet';
  const { thing, block, events, still } = ice;
  ripple(ice, x, y, 1.2);
  ice.calls = 0;
  ice.answers++;
  thing.way = Math.atan2((y - thing.y) / 0.46, thing.x - x);
  if (!still) thing.rush = block.thing === 'duck' ? 46 : block.thing === 'snail' ? 190 : 26;
  if (JUMPS.includes(block.thing) && !still && thing.high === 0) {
    thing.rising = block.thing === 'robin' ? 120 : 190;
    thing.wet = false;
  }
  events.push({ what: 'call', strength: 0.8 });
  if (SPRAYS.includes(block.thing)) blow(ice);
}

const onIce = ({ place }: Ice, x: number, y: number) => {
  'worklet';
  return [(x - place.x) / place.scale, (y - place.y) / place.scale];
};

/** Who can be seen in there hears a knock, and does something about the ice. */
function answer(ice: Ice, x: number, y: number) {
  'worklet';
  const { block, clear, events } = ice;
  if (clear <= 0.25) return false;
  if (block.thing === 'buoy') {
    // its bell answers, and the ice around it cannot bear that
    events.push({ what: 'rings', strength: clear });
    crack(ice, x, y);
  } else if (block.thing === 'whale') {
    if (ice.drops.length > 20) return false;
    blow(ice);
    thin(ice, 0.06);
  } else if (block.thing === 'lantern' && ice.open > 0) {
    ice.open = 1;
    warmUp(ice, 0, -60, 12, 1.5);
    events.push({ what: 'lights' });
  } else return false;
  return true;
}

/** A finger rests on the ice, or dips into the water. */
export function touchIce(ice: Ice, id: number, x: number, y: number) {
  'worklet';
  const [px, py] = onIce(ice, x, y);
  ice.idle = 0;
  const finger: Finger = { id, x: px, y: py, rests: 0, far: 0, moved: 0, strokes: 0 };
  ice.fingers.push(finger);
  if (!ice.free) WAYS[ice.block.thing]?.down?.(ice, finger);
  if (ice.free && ice.does >= 0 && Math.abs(py) < 110) call(ice, px, clamp(py, -POND.y, POND.y));
}

export function moveIce(ice: Ice, id: number, x: number, y: number) {
  'worklet';
  const finger = ice.fingers.find((one) => one.id === id);
  if (!finger) return;
  const [px, py] = onIce(ice, x, y);
  const [dx, dy] = [px - finger.x, py - finger.y];
  const far = Math.hypot(dx, dy);
  if (!ice.free) wipe(ice, px - ice.pose.x, py - ice.pose.y, far);
  finger.far += far;
  finger.moved += far;
  [finger.x, finger.y] = [px, py];
  if (!ice.free) WAYS[ice.block.thing]?.move?.(ice, finger, dx, dy);
}

export function liftIce(ice: Ice, id: number) {
  'worklet';
  const at = ice.fingers.findIndex((one) => one.id === id);
  if (at < 0) return;
  const { x, y, rests, far } = ice.fingers[at];
  if (!ice.free) WAYS[ice.block.thing]?.up?.(ice, ice.fingers[at]);
  ice.fingers.splice(at, 1);
  if (ice.free) return;
  if (rests < 0.35 && far < 16 && iceAt(ice, x, y) > 0) {
    const cracked = ice.cracks.findIndex(
      (one) => Math.hypot(one.x + 0.5 * one.long * Math.cos(one.turn) - x, one.y + 0.5 * one.long * Math.sin(one.turn) - y) < 48,
    );
    if (cracked >= 0) breakOff(ice, cracked);
    else if (!answer(ice, x, y)) ice.events.push({ what: 'knock', strength: iceAt(ice, x, y) / 2 });
  }
  keepIce(ice);
}

/** It drops into the water, dips in, and comes up again. */
function drop(ice: Ice, dt: number) {
  'worklet';
  const { thing } = ice;
  thing.rising -= 620 * dt;
  thing.high += thing.rising * dt;
  if (thing.high >= 0) return;
  thing.rising += (-thing.high * 150 - thing.rising * 5) * dt + 620 * dt;
  if (thing.rising > -40 && thing.high > -2) {
    thing.high = 0;
    thing.rising = 0;
  }
  if (thing.wet) return;
  thing.wet = true;
  ripple(ice, thing.x, thing.y + 10, ice.does < 0 ? 1.6 : 0.9);
  ice.events.push({ what: 'splash', strength: ice.does < 0 ? 1 : 0.5 });
  thing.speed = Math.max(1, thing.speed);
}

/** It rises, or flutters about, and comes to a finger. */
function fly(ice: Ice, dt: number) {
  'worklet';
  const { thing, block, idle, still, fingers, time } = ice;
  thing.speed = 1;
  const high = FLIES[block.thing] ?? 0;
  if (block.thing === 'star') {
    thing.x = approach(thing.x, 0, dt, 0.8);
    ice.lift = approach(ice.lift, high, dt, 0.7);
    if (Math.abs(ice.lift - high) < 1 && ice.idle > 12) thing.speed = 0.3;
    return;
  }
  if (ice.does < 0 && ice.open < 1) {
    thing.x = approach(thing.x, 0, dt, 0.5);
    ice.lift = approach(ice.lift, 18, dt, 0.5);
    return;
  }
  const [finger] = fingers;
  const rests = still || idle > 14;
  const toX = finger ? finger.x : rests ? -122 : 105 * Math.sin(0.62 * time) + 20 * Math.sin(2.3 * time);
  const to = finger ? clamp(-finger.y - 22, 6, 240) : rests ? 12 : high + 46 * Math.sin(0.9 * time) + 9 * Math.sin(5 * time);
  const quick = finger ? 0.22 : 0.5;
  thing.x = approach(thing.x, toX, dt, quick);
  ice.lift = approach(ice.lift, to, dt, quick);
  if (Math.hypot(thing.x - toX, ice.lift - to) > 9 || !(finger || rests)) ice.calls = 0.2;
  else if (!finger && ice.calls > 5) thing.speed = 0.3;
}

/** It sails round the pond, and never quite the same way. Nobody there, it comes to rest. */
function sail(ice: Ice, dt: number) {
  'worklet';
  const { thing, block, idle, still } = ice;
  if (block.thing in FLIES) return fly(ice, dt);
  if (thing.high !== 0 || thing.rising !== 0) return drop(ice, dt);
  if (still) return;
  const cruise = (block.thing === 'duck' ? 30 : block.thing === 'fish' ? 16 : 7) * smoothstep(26, 16, idle);
  thing.speed = Math.min(cruise + thing.rush, thing.speed + 16 * dt);
  thing.rush = approach(thing.rush, 0, dt, 1.25);
  if (thing.speed < 0.4) return;
  thing.rock += dt;
  const round = Math.atan2(-thing.y / POND.y, thing.x / POND.x);
  const far = Math.hypot(thing.x / POND.x, thing.y / POND.y);
  const wanted = round + Math.PI / 2 + clamp(2.4 * (far - 0.46), -0.9, 1.2) + 0.3 * Math.sin(0.5 * thing.rock);
  const aside = turnBetween(thing.way, wanted);
  thing.way += clamp(aside, -1, 1) * 0.8 * dt;
  thing.x += thing.speed * Math.cos(thing.way) * dt;
  thing.y -= 0.46 * thing.speed * Math.sin(thing.way) * dt;
  // what is wide keeps off the rim
  const reach = block.thing === 'duck' ? 0.62 : 0.36;
  const out = Math.hypot(thing.x / POND.x, thing.y / POND.y);
  if (out > reach) {
    thing.x *= reach / out;
    thing.y *= reach / out;
  }
  if (Math.floor(thing.rock / 0.8) !== Math.floor((thing.rock - dt) / 0.8)) {
    const wake = 0.3 + 0.01 * thing.speed;
    ripple(ice, thing.x - 30 * Math.cos(thing.way), thing.y + 6 + 14 * Math.sin(thing.way), wake);
  }
}

/** Free, it does what it was made for. */
function stepFree(ice: Ice, dt: number) {
  'worklet';
  const { thing, block, events } = ice;
  ice.calls += dt;
  if (ice.water < 1) ice.water = Math.min(1, ice.water + 0.45 * dt);
  if (ice.shell < 1) {
    ice.shell = Math.min(1, ice.shell + dt * (0.3 + 1.5 * ice.shell));
    ice.water = Math.max(ice.water, clamp(0.7 + 0.3 * ice.shell, 0, 1));
    if (ice.shell === 1) {
      ripple(ice, 60, 30, 1.5);
      if (ice.lift > 0) events.push({ what: 'splash', strength: 0.6 });
    }
  }
  if (ice.shell > 0.35) sail(ice, dt);
  if (ice.does < 0) {
    if (thing.speed === 0 || thing.high !== 0) return;
    if (block.thing === 'star' && ice.lift < 112) return;
    // wings have to dry, and warm hands help
    if (block.thing === 'butterfly' && ice.open < 1) {
      ice.open = Math.min(1, ice.open + (ice.fingers.length ? 0.42 : 0.13) * dt);
      if (ice.open < 1) return;
      events.push({ what: 'opens' });
    }
    ice.does = 0;
    ice.calls = 0;
    events.push({ what: 'does' }, { what: 'kept', kept: { free: true, ice: '', cracks: [] } });
    if (SPRAYS.includes(block.thing)) blow(ice);
    return;
  }
  ice.does += dt;
  // a lily opens a little by itself, and all the way for a warm hand
  const warm = ice.fingers.length > 0 || ice.helped > 0;
  const to = block.thing === 'lily' ? (warm ? 1 : Math.max(ice.open, 0.35)) : 1;
  const before = ice.open;
  ice.open = Math.min(to, ice.open + (block.thing === 'lily' ? 0.28 : 0.7) * dt);
  if (before < 1 && ice.open === 1) events.push({ what: 'opens' });
}

function flyShards(ice: Ice, dt: number) {
  'worklet';
  const { shards } = ice;
  for (let n = shards.length - 1; n >= 0; n--) {
    const shard = shards[n];
    shard.vy += 900 * dt;
    shard.x += shard.vx * dt;
    shard.y += shard.vy * dt;
    shard.turn += shard.spin * dt;
    if (shard.y < 26 + 30 * ((shard.size * 7) % 1)) continue;
    if (Math.abs(shard.x) < POND.x) ripple(ice, shard.x, 30, 0.5 * shard.size);
    if (shard.size > 0.8) ice.events.push({ what: 'drop', strength: 1 });
    shards.splice(n, 1);
  }
}

const KEEPS = 2;

/** Nothing holds it any more. */
function setFree(ice: Ice) {
  'worklet';
  const { thing, block, events } = ice;
  ice.free = true;
  ice.cracks = [];
  ice.calls = 9;
  ice.scarf = [];
  ice.hold.id = -1;
  ice.pose.vx = 0;
  ice.fingers = ice.fingers.filter(({ id }) => id >= 0);
  events.push({ what: 'free' });
  if (block.thing in FLIES) {
    [ice.lift, thing.high, thing.speed] = [thing.high, 0, 1];
  } else if (ice.shell === 1) {
    // it was lying in the water all the time
    thing.speed = 1;
    events.push({ what: 'splash', strength: 0.6 });
  }
}

export function stepIce(ice: Ice, dt: number) {
  'worklet';
  const { fingers, rings, events, block } = ice;
  const now = (every: number) => Math.floor(ice.time / every) !== Math.floor((ice.time - dt) / every);
  ice.time += dt;
  if (fingers.length === 0) ice.idle += dt;
  for (let n = rings.length - 1; n >= 0; n--) {
    rings[n].age += dt;
    if (rings[n].age > 2.2) rings.splice(n, 1);
  }
  for (const one of ice.cracks) one.age += dt;
  if (ice.helped > 0) {
    ice.helped -= dt;
    if (ice.helped <= 0) ice.fingers = fingers.filter(({ id }) => id >= 0);
  }
  flyShards(ice, dt);
  runDrops(ice, dt);
  follow(ice, dt);
  const way = WAYS[block.thing];
  ice.awake = Math.max(0, ice.awake - dt);
  const shows = (at: number) => ice.idle >= at && ice.idle - dt < at;
  // at first, and again for whoever is lost
  if (way?.show && !ice.free && !ice.still && ((ice.time < 1.2 && shows(0.9)) || shows(6))) way.show(ice);
  // the sun goes on shining, and what falls goes on falling
  if (way && (!ice.free || block.thing === 'chameleon' || ice.slabs.length)) way.step(ice, dt);
  if (ice.free) return stepFree(ice, dt);
  if (ice.done) {
    keepIce(ice);
    return setFree(ice);
  }
  if (block.thing === 'swan') return;
  const thaws = fingers.length > 0 || ice.heat > 0.01 || ice.clear > 0.8 || ice.open > 0 || ice.awake > 0;
  if (!thaws) return;
  const wasClear = ice.clear;
  melt(ice, dt);
  const clears = (much: number) => wasClear < much && ice.clear >= much;
  if (clears(0.3)) events.push({ what: 'clear' });
  // its light comes on as soon as it can be seen
  if (block.thing === 'lantern' && ice.clear > 0.3) {
    if (ice.open === 0) events.push({ what: 'lights' });
    ice.open = ice.open > 0.6 ? approach(ice.open, 0.59, dt, 0.8) : Math.min(0.6, ice.open + 0.3 * dt);
  }
  // somebody in there helps
  if (block.thing === 'frog' && ice.clear > 0.25 && now(6.5)) {
    events.push({ what: 'kick' });
    crack(ice, ice.thing.x - 20, -70);
  }
  if (SPRAYS.includes(block.thing) && ice.clear > 0.25 && now(6.5)) blow(ice);
  // under a warm hand it breaks by itself in the end, the very first at once: so one sees what a crack is
  const lasts = ice.round === 0 ? 0.9 : 5;
  const broken = fingers.length || ice.round === 0 ? ice.cracks.findIndex(({ age }) => age > lasts) : -1;
  if (broken >= 0) breakOff(ice, broken, ice.round === 0 ? 0.75 : 0.45);
  // where the ice has gone, its cracks have, too
  if (now(0.4)) ice.cracks = ice.cracks.filter((one) => bears(ice, one));
  ice.water = Math.max(ice.water, 0.06 + 0.76 * (1 - ice.left));
  if (!way) ice.tension += fingers.length * dt * (0.6 + rand(ice)) * (ice.round === 0 ? 1.6 : 1);
  if (!way && ice.tension > 4.5 && fingers.length) {
    const { x, y } = fingers[Math.floor(rand(ice) * fingers.length)];
    crack(ice, x, y);
  }
  for (const { x, y, rests } of fingers) {
    if (rests < 0.5 || ice.drops.length > 25 || rand(ice) > 2.6 * dt) continue;
    ice.drops.push({
      x: x + 60 * (rand(ice) - 0.5),
      y: y + 24 + 14 * rand(ice),
      speed: 0,
      size: 0.35 + 0.3 * rand(ice),
      falls: false,
      wait: 0.3 + 0.6 * rand(ice),
    });
  }
  if (fingers.length && now(0.1)) events.push({ what: 'melts', much: Math.min(1, 0.4 + 0.2 * fingers.length), frost: 1 - ice.clear });
  ice.unkept += dt;
  if (ice.unkept > KEEPS && fingers.length) {
    keepIce(ice);
  }
  // the very first is not to be waited for
  const [clear, left] = ice.round === 0 ? [0.74, 0.42] : [0.89, 0.32];
  const opens = block.brood ? hatch(ice, ice.left < 0.16) : ice.clear > clear && ice.left < left;
  if (opens || ice.left < 0.16) setFree(ice);
}

/** Without seeing it: two warm hands for some seconds, a knock where it cracks, and a dip into the water. */
export function helpIce(ice: Ice) {
  'worklet';
  ice.idle = 0;
  if (ice.free) {
    if (ice.does >= 0) call(ice, 0, 40);
    ice.helped = 5;
    return;
  }
  WAYS[ice.block.thing]?.help(ice);
  if (ice.cracks.length) breakOff(ice, 0);
  if (ice.helped <= 0) {
    for (const [n, [x, y]] of [
      [-50, -130],
      [40, -60],
      [-20, -30],
    ].entries())
      ice.fingers.push({ id: -1 - n, x, y, rests: 0, far: 99, moved: 0, strokes: 1 });
  }
  ice.helped = 5;
}

/** How much a crack glints that nobody has knocked on. */
export function glintOf({ idle, still }: Ice) {
  'worklet';
  return shimmerAfter(idle + 1.5, still);
}

export function restingIce({
  chicks,
  fingers,
  drops,
  rings,
  shards,
  free,
  heat,
  does,
  thing,
  open,
  clear,
  cracks,
  idle,
  helped,
  still,
  block,
  shell,
  awake,
  lift,
}: Ice) {
  'worklet';
  if (awake > 0 || drops.length || rings.length || shards.length || helped > 0 || chicks.some(({ high }) => high > 0)) return false;
  if (free) {
    const opens = block.thing === 'lily' ? fingers.length > 0 && open < 1 : open < 1;
    if (lift > 0 && fingers.length > 0) return false;
    return does > 3 && shell === 1 && !opens && thing.high === 0 && thing.rising === 0 && (still || thing.speed < 0.4);
  }
  if (fingers.length || heat > 0.01 || clear > 0.8 || open > 0) return false;
  return (cracks.length === 0 && !(block.thing in WAYS)) || idle > 9;
}
