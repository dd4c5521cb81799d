import type { SkImage, SkSurface } from '@shopify/react-native-skia';
import { approach } from '@/kit/numbers/motion';
import { clamp, rand, smoothstep } from '@/kit/numbers/random';
import { shimmerAfter } from '../../shared/rest/shimmer';
import { type Block, blockAt } from './blocks';
import { BLOCK, HALF, LEAN, POND, TURN } from './looks';
import type { Place } from './place';

/** The block in cells, as we see it: so many across and down. */
export const COLS = 33;
export const ROWS = 36;
/** How thin the last of it gets. */
const SHELL = 0.17;
/** So much more than there is can melt at its sides, and draws its outline in. */
const BEYOND = 0.5;
const CELL = { x: BLOCK.width / COLS, y: BLOCK.height / ROWS };

type Finger = { id: number; x: number; y: number; rests: number; far: number; moved: number; strokes: number };
/** Runs down over the ice, or falls. */
type Drop = { x: number; y: number; speed: number; size: number; falls: boolean; wait: number; aside?: number };
type Ring = { x: number; y: number; age: number; strength: number };
/** A piece of ice on its way into the dish. */
type Shard = { x: number; y: number; vx: number; vy: number; turn: number; spin: number; size: number };

/** One of a brood that is out. `high` is how far it still has to fall. */
export type Chick = { x: number; y: number; high: number; rising: number; way: number };
/** Where each of a brood is in the ice. */
export const NESTS = [
  [-60, -152],
  [2, -62],
  [60, -128],
] as const;
/** How far apart they swim. */
const ROW = 46;

/** Where it goes on: which block, and its ice as text. What is free has done what it was made for. */
export type Kept = { round: number; ice: string; free: boolean; cracks: readonly (readonly number[])[]; out?: readonly boolean[] };
export const FIRST: Kept = { round: 0, ice: '', free: false, cracks: [] };

export type IceEvent =
  | { what: 'melts'; much: number; frost: number }
  | { what: 'tick' | 'drop' | 'splash' | 'breaks' | 'knock' | 'call' | 'rings'; strength: number }
  | { what: 'hatches'; out: number }
  | { what: 'kept'; kept: Partial<Kept> }
  | { what: 'clear' | 'crack' | 'kick' | 'lights' | 'free' | 'does' | 'opens' | 'blows' };

export type Ice = {
  place: Place;
  block: Block;
  round: number;
  still: boolean;
  seed: number;
  time: number;
  /** How deep one looks into each cell at the beginning. */
  depth: Float32Array;
  /** Which of it is at its sides, from 0 to 1: that goes first. */
  side: Float32Array;
  /** What of it has melted, how much frost is on it, and how warm it is. */
  gone: Float32Array;
  frost: Float32Array;
  warm: Float32Array;
  whole: number;
  /** What is left, from 1 to 0, and the warmth of the warmest place. */
  left: number;
  heat: number;
  /** How clearly one sees what is inside, from 0 to 1. */
  clear: number;
  /** Which of a brood are out, and those of them that follow. The last one leads. */
  out: boolean[];
  chicks: Chick[];
  fingers: Finger[];
  drops: Drop[];
  rings: Ring[];
  shards: Shard[];
  /** How far the pond is filled, from 0 to 1. */
  water: number;
  /** How far the last shell has slid, from 0; 1 when it has gone under. */
  shell: number;
  free: boolean;
  /** `way` is where it swims, in radians: 0 to the right, then towards the back. */
  thing: { x: number; y: number; high: number; rising: number; speed: number; way: number; rock: number; rush: number; wet: boolean };
  /** Seconds since it did what it was made for, or -1; how far a lily is open or a light burns; and since it last answered. */
  does: number;
  open: number;
  calls: number;
  /** Cracks that a tick has left: from a place, which way and how long. A knock there breaks a piece off. */
  cracks: { x: number; y: number; turn: number; long: number; age: number }[];
  tension: number;
  /** Seconds without a hand, for which somebody warms it from afar, and since it was kept. */
  idle: number;
  helped: number;
  unkept: number;
  /** The block as it was drawn last, how many frames ago, and what it lacked. `bare` is drawn on another thread, without a picture. */
  seen: { plate?: SkSurface; picture?: SkImage; age: number; lacks: number; bare: boolean };
  events: IceEvent[];
};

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
function welcome({ block }: Ice, finger: Finger, dt: number) {
  'worklet';
  if (block.thing === 'seal') {
    const moved = finger.moved;
    finger.moved = 0;
    finger.strokes += ((moved > 0.5 ? 1 : 0) - finger.strokes) * Math.min(1, 5 * dt);
    return 0.35 + 1.5 * finger.strokes;
  }
  if (block.thing === 'snowman') return (finger.x / 62) ** 2 + ((finger.y + 78) / 74) ** 2 < 1 ? 0.15 : 1.7;
  return 1;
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
  const { warm, gone, frost, depth, side, fingers } = ice;
  const { thing } = ice.block;
  if (thing === 'fish' && ice.clear > 0.12) lead(ice, dt);
  for (const finger of fingers) {
    finger.rests += dt;
    const hand = 2.6 * welcome(ice, finger, dt) * dt;
    const [cx, cy] = [(finger.x - BLOCK.x) / CELL.x - 0.5, (finger.y - BLOCK.y) / CELL.y - 0.5];
    // the longer it rests, the further its warmth goes
    const reach = 3.2 + Math.min(3.4, 1.1 * finger.rests);
    for (let row = Math.max(0, Math.ceil(cy - reach)); row <= Math.min(ROWS - 1, cy + reach); row++) {
      for (let col = Math.max(0, Math.ceil(cx - reach)); col <= Math.min(COLS - 1, cx + reach); col++) {
        const far = ((col - cx) * (col - cx) + (row - cy) * (row - cy)) / (reach * reach);
        if (far < 1) warm[row * COLS + col] += (1 - far) * (1 - far) * hand;
      }
    }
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
  const room = Math.max(alone, Math.min(1, fingers.length)) * (1 + 7 * smoothstep(0.8, 0.95, ice.clear));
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

/** How much ice is left at a place, in hundreds of points. */
function iceAt({ depth, gone }: Ice, x: number, y: number) {
  'worklet';
  const [col, row] = [Math.floor((x - BLOCK.x) / CELL.x), Math.floor((y - BLOCK.y) / CELL.y)];
  if (col < 0 || row < 0 || col >= COLS || row >= ROWS) return 0;
  return Math.max(0, depth[row * COLS + col] - gone[row * COLS + col]);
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
  ice.events.push({ what: 'kept', kept: { ice: writeIce(ice), cracks, out: [...ice.out] } });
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

function ripple(ice: Ice, x: number, y: number, strength: number) {
  'worklet';
  if (ice.rings.length > 4) ice.rings.shift();
  ice.rings.push({ x, y, age: 0, strength });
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
    chick.way += Math.atan2(Math.sin(way - chick.way), Math.cos(way - chick.way)) * Math.min(1, 4 * dt);
    const step = (far - ROW) * Math.min(1, 2.2 * dt);
    chick.x += (step * dx) / far;
    chick.y += (0.46 * step * dy) / far;
  }
}

export function newIce(kept: Kept, place: Place, still = false): Ice {
  const round = Math.max(0, Math.floor(kept.round) || 0);
  const depth = Float32Array.from(depths());
  const free = Boolean(kept.free);
  const ice: Ice = {
    place,
    block: blockAt(round),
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
    frost: new Float32Array(depth.length).fill(1),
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
    water: free ? 1 : 0.06,
    shell: free ? 1 : 0,
    free,
    thing: { x: 0, y: -18, high: free ? 0 : 84, rising: 0, speed: free ? 1 : 0, way: 3.53, rock: 0, rush: 0, wet: free },
    does: free ? 9 : -1,
    open: free ? 1 : 0,
    calls: 9,
    cracks: [],
    tension: 0,
    idle: 0,
    helped: 0,
    unkept: 0,
    seen: { age: 0, lacks: 0, bare: false },
    events: [],
  };
  if (free && ice.block.brood) for (const x of [-ROW, ROW]) ice.chicks.push({ x, y: 8, high: 0, rising: 0, way: 3.53 });
  if (!free && typeof kept.ice === 'string' && kept.ice) {
    readIce(ice, kept.ice);
    if (ice.block.brood && Array.isArray(kept.out)) {
      for (let n = 0; n < NESTS.length; n++) if (kept.out[n] === true && ice.chicks.length < 2) getOut(ice, n, 0);
    }
    ice.water = 0.06 + 0.76 * (1 - ice.left);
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
    const held = !drop.falls && !ice.free && iceAt(ice, drop.x, drop.y) > 0.06;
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

/** Whether there is ice from one end of a crack to the other. */
function bears(ice: Ice, { x, y, turn, long }: Ice['cracks'][number]) {
  'worklet';
  return iceAt(ice, x, y) > 0.4 && iceAt(ice, x + 1.15 * long * Math.cos(turn), y + 1.15 * long * Math.sin(turn)) > 0.2;
}

/** The ice gives way with a tick, and leaves a crack. */
function crack(ice: Ice, x: number, y: number) {
  'worklet';
  ice.tension = 0;
  if (ice.cracks.length > 2) ice.cracks.shift();
  const at = { x: clamp(x + 40 * (rand(ice) - 0.5), -80, 80), y: clamp(y + 40 * (rand(ice) - 0.5), -190, 0) };
  if (iceAt(ice, at.x, at.y) < 0.5) return;
  const one = { ...at, turn: 6.28 * rand(ice), long: 34 + 34 * rand(ice), age: 0 };
  // it runs where there is ice
  for (let n = 0; n < 6 && !bears(ice, one); n++) one.turn += 1.05;
  if (!bears(ice, one)) return;
  ice.cracks.push(one);
  ice.events.push({ what: 'tick', strength: 0.4 + 0.6 * rand(ice) }, { what: 'crack' });
}

/** A knock on a crack: a piece springs off, and one looks deeper. */
function breakOff(ice: Ice, at: number) {
  'worklet';
  const { x, y } = ice.cracks[at];
  ice.cracks.splice(at, 1);
  const { gone, depth, frost } = ice;
  const [cx, cy, reach] = [(x - BLOCK.x) / CELL.x, (y - BLOCK.y) / CELL.y, 8.5];
  for (let row = Math.max(0, Math.ceil(cy - reach)); row <= Math.min(ROWS - 1, cy + reach); row++) {
    for (let col = Math.max(0, Math.ceil(cx - reach)); col <= Math.min(COLS - 1, cx + reach); col++) {
      const n = row * COLS + col;
      // pieces have edges
      const far = Math.abs(col - cx) * 0.7 + Math.abs(row - cy) * 0.5 + 0.3 * Math.hypot(col - cx, row - cy);
      if (far >= reach || depth[n] <= 0) continue;
      gone[n] = Math.max(gone[n], Math.min(depth[n] - SHELL, gone[n] + 0.75 * Math.min(1, (reach - far) / 2.5)));
      frost[n] = Math.min(frost[n], 0.1);
    }
  }
  for (let n = 0; n < 9; n++) {
    ice.shards.push({
      x: x + 50 * (rand(ice) - 0.5),
      y: y + 50 * (rand(ice) - 0.5),
      vx: 260 * (rand(ice) - 0.5),
      vy: -120 * rand(ice),
      turn: 6 * rand(ice),
      spin: 10 * (rand(ice) - 0.5),
      size: n ? 0.35 + 0.6 * rand(ice) : 1.5,
    });
  }
  ice.events.push({ what: 'breaks', strength: 0.6 + 0.4 * rand(ice) });
}

/** A whale breathes out: a fountain, and in the ice a way up for its breath. */
function blow(ice: Ice) {
  'worklet';
  const { thing, free, gone, depth, frost } = ice;
  const top = free ? thing.y - 57 : BLOCK.y + 26;
  const x = thing.x - 14;
  if (!free) {
    const middle = Math.floor((x - BLOCK.x) / CELL.x);
    for (let row = 0; row < 20; row++) {
      for (let col = middle - 4; col <= middle + 4; col++) {
        const n = row * COLS + col;
        const much = 0.3 * (1 - ((col - middle) / 5) ** 2);
        if (depth[n] > 0) gone[n] = Math.max(gone[n], Math.min(depth[n] - SHELL, gone[n] + much));
        frost[n] = Math.max(0, frost[n] - 2 * much);
      }
    }
  }
  for (let n = 0; n < 26; n++) {
    // a column, which opens at its top
    const high = 0.25 + 0.8 * rand(ice);
    const aside = 110 * high * (rand(ice) - 0.5);
    ice.drops.push({ x, y: top, speed: -(free ? 360 : 210) * high, size: 0.5 + 0.7 * rand(ice), falls: true, wait: 0, aside });
  }
  ice.events.push({ what: 'blows' });
}

/** What floats answers a hand in the water. */
function call(ice: Ice, x: number, y: number) {
  'worklet';
  const { thing, block, events, still } = ice;
  ripple(ice, x, y, 1.2);
  ice.calls = 0;
  thing.way = Math.atan2((y - thing.y) / 0.46, thing.x - x);
  if (!still) thing.rush = block.thing === 'duck' ? 46 : 26;
  if ((block.thing === 'frog' || block.thing === 'fish' || block.thing === 'seal') && !still && thing.high === 0) {
    thing.rising = 190;
    thing.wet = false;
  }
  events.push({ what: 'call', strength: 0.8 });
  if (block.thing === 'whale') blow(ice);
}

const onIce = ({ place }: Ice, x: number, y: number) => {
  'worklet';
  return [(x - place.x) / place.scale, (y - place.y) / place.scale];
};

/** A finger rests on the ice, or dips into the water. */
export function touchIce(ice: Ice, id: number, x: number, y: number) {
  'worklet';
  const [px, py] = onIce(ice, x, y);
  ice.idle = 0;
  ice.fingers.push({ id, x: px, y: py, rests: 0, far: 0, moved: 0, strokes: 0 });
  if (ice.free && ice.does >= 0 && Math.abs(py) < 110) call(ice, px, clamp(py, -POND.y, POND.y));
}

/** A finger that moves wipes frost off, and one looks in. */
function wipe({ frost }: Ice, x: number, y: number, far: number) {
  'worklet';
  const [cx, cy, reach] = [(x - BLOCK.x) / CELL.x - 0.5, (y - BLOCK.y) / CELL.y - 0.5, 3];
  for (let row = Math.max(0, Math.ceil(cy - reach)); row <= Math.min(ROWS - 1, cy + reach); row++) {
    for (let col = Math.max(0, Math.ceil(cx - reach)); col <= Math.min(COLS - 1, cx + reach); col++) {
      const n = row * COLS + col;
      const near = 1 - ((col - cx) ** 2 + (row - cy) ** 2) / (reach * reach);
      if (near > 0) frost[n] = Math.max(Math.min(frost[n], 0.12), frost[n] - 0.035 * near * Math.min(far, 40));
    }
  }
}

export function moveIce(ice: Ice, id: number, x: number, y: number) {
  'worklet';
  const finger = ice.fingers.find((one) => one.id === id);
  if (!finger) return;
  const [px, py] = onIce(ice, x, y);
  if (!ice.free) wipe(ice, px, py, Math.hypot(px - finger.x, py - finger.y));
  finger.far += Math.hypot(px - finger.x, py - finger.y);
  finger.moved += Math.hypot(px - finger.x, py - finger.y);
  [finger.x, finger.y] = [px, py];
}

export function liftIce(ice: Ice, id: number) {
  'worklet';
  const at = ice.fingers.findIndex((one) => one.id === id);
  if (at < 0) return;
  const { x, y, rests, far } = ice.fingers[at];
  ice.fingers.splice(at, 1);
  if (ice.free) return;
  if (rests < 0.35 && far < 16 && iceAt(ice, x, y) > 0) {
    const cracked = ice.cracks.findIndex(
      (one) => Math.hypot(one.x + 0.5 * one.long * Math.cos(one.turn) - x, one.y + 0.5 * one.long * Math.sin(one.turn) - y) < 48,
    );
    if (cracked >= 0) breakOff(ice, cracked);
    else if (ice.block.thing === 'buoy' && ice.clear > 0.3) {
      // its bell answers, and the ice around it cannot bear that
      ice.events.push({ what: 'rings', strength: ice.clear });
      crack(ice, x, y);
    } else ice.events.push({ what: 'knock', strength: iceAt(ice, x, y) / 2 });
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

/** It sails round the pond, and never quite the same way. Nobody there, it comes to rest. */
function sail(ice: Ice, dt: number) {
  'worklet';
  const { thing, block, idle, still } = ice;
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
  const aside = Math.atan2(Math.sin(wanted - thing.way), Math.cos(wanted - thing.way));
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
  if (ice.shell < 1) {
    ice.shell = Math.min(1, ice.shell + dt * (0.3 + 1.5 * ice.shell));
    ice.water = Math.max(ice.water, clamp(0.7 + 0.3 * ice.shell, 0, 1));
    if (ice.shell === 1) ripple(ice, 60, 30, 1.5);
  }
  if (ice.shell > 0.35) sail(ice, dt);
  if (ice.does < 0) {
    if (thing.speed === 0 || thing.high !== 0) return;
    ice.does = 0;
    ice.calls = 0;
    events.push({ what: 'does' }, { what: 'kept', kept: { free: true, ice: '', cracks: [] } });
    if (block.thing === 'whale') blow(ice);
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
  if (ice.free) return stepFree(ice, dt);
  const thaws = fingers.length > 0 || ice.heat > 0.01 || ice.clear > 0.8 || ice.open > 0;
  if (!thaws) return;
  const wasClear = ice.clear;
  melt(ice, dt);
  const clears = (much: number) => wasClear < much && ice.clear >= much;
  if (clears(0.3)) events.push({ what: 'clear' });
  // its light comes on as soon as it can be seen
  if (block.thing === 'lantern' && ice.clear > 0.3) {
    if (ice.open === 0) events.push({ what: 'lights' });
    ice.open = Math.min(0.6, ice.open + 0.3 * dt);
  }
  // somebody in there helps
  if (block.thing === 'frog' && ice.clear > 0.25 && now(6.5)) {
    events.push({ what: 'kick' });
    crack(ice, ice.thing.x - 20, -70);
  }
  if (block.thing === 'whale' && ice.clear > 0.25 && now(6.5)) blow(ice);
  // where the ice has gone, its cracks have, too
  if (now(0.4)) ice.cracks = ice.cracks.filter((one) => bears(ice, one));
  ice.water = Math.max(ice.water, 0.06 + 0.76 * (1 - ice.left));
  ice.tension += fingers.length * dt * (0.6 + rand(ice));
  if (ice.tension > 4.5 && fingers.length) {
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
  const opens = block.brood ? hatch(ice, ice.left < 0.16) : ice.clear > 0.93 && ice.left < 0.24;
  if (!opens && ice.left >= 0.16) return;
  ice.free = true;
  ice.cracks = [];
  ice.calls = 9;
  events.push({ what: 'free' });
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
}: Ice) {
  'worklet';
  if (drops.length || rings.length || shards.length || helped > 0 || chicks.some(({ high }) => high > 0)) return false;
  if (free) {
    const opens = block.thing === 'lily' ? fingers.length > 0 && open < 1 : open < 1;
    return does > 3 && shell === 1 && !opens && thing.high === 0 && thing.rising === 0 && (still || thing.speed < 0.4);
  }
  if (fingers.length || heat > 0.01 || clear > 0.8 || open > 0) return false;
  return cracks.length === 0 || idle > 9;
}
