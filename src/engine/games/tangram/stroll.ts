import { approach, type Swing, swing } from '@/kit/numbers/motion';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import type { Figure } from './figures';
import { KINDS } from './pieces';
import type { Place } from './places';
import { holds } from './touching';

/** A piece hangs on another where their corners meet, and can swing there by a few degrees. */
type Joint = { piece: number; on: number; x: number; y: number; depth: number; far: number };
export type Pose = { x: number; y: number; turn: number };

/** The figure on its way to the water. */
export type Stroll = {
  gait: Figure['gait'];
  /** Since it was whole. */
  seconds: number;
  joints: Joint[];
  /** How each piece lay, and how it is now. */
  lay: Pose[];
  poses: Pose[];
  /** The two corners on which it stands. */
  feet: readonly [number, number];
  ground: number;
  /** How far the whole is from where it was laid, and how it leans. */
  x: number;
  y: number;
  lean: Swing;
  bob: Swing;
  steps: number;
  stepped: number;
  afloat: boolean;
  drift: number;
  /** A pot pours from its outermost corner: a place of one piece, as that lay. */
  spout: { piece: number; x: number; y: number };
  pours: boolean;
};

/** When it shakes itself, sets out, and how long a step takes. */
const SHAKES = 0.55;
const SETS_OUT = 1.9;
const STEP = 0.44;
const HOP = 0.5;
const LEAP = 0.95;
/** How long a pot pours. */
const POURS = 4.2;

/** The heaviest piece that stands on the ground carries the others. */
export function newStroll(place: Place, gait: Figure['gait'], lay: Pose[], outlines: readonly (readonly number[])[]): Stroll {
  'worklet';
  const near = 0.14 * place.unit;
  let ground = 0;
  for (const outline of outlines) for (let n = 1; n < outline.length; n += 2) ground = Math.max(ground, outline[n]);
  let root = 0;
  let weight = -1;
  let [left, right] = [1e9, -1e9];
  outlines.forEach((outline, piece) => {
    let stands = 0;
    for (let n = 0; n < outline.length; n += 2) {
      if (outline[n + 1] < ground - near) continue;
      stands++;
      left = Math.min(left, outline[n]);
      right = Math.max(right, outline[n]);
    }
    if (stands && KINDS[piece].area + stands > weight) {
      weight = KINDS[piece].area + stands;
      root = piece;
    }
  });
  const joints: Joint[] = [{ piece: root, on: -1, x: (left + right) / 2, y: ground, depth: 0, far: 0 }];
  const found = outlines.map((_, piece) => piece === root);
  for (let at = 0; at < joints.length; at++) {
    const { piece: on, depth } = joints[at];
    for (let piece = 0; piece < outlines.length; piece++) {
      if (found[piece]) continue;
      // Of the corners that touch, the lowest carries.
      let [x, y] = [0, -1e9];
      for (const [from, to] of [
        [outlines[piece], outlines[on]],
        [outlines[on], outlines[piece]],
      ]) {
        for (let n = 0; n < from.length; n += 2) {
          if (from[n + 1] > y && holds(to, from[n], from[n + 1], near)) {
            x = from[n];
            y = from[n + 1];
          }
        }
      }
      if (y < 0) continue;
      found[piece] = true;
      joints.push({ piece, on, x, y, depth: depth + 1, far: (lay[piece].x - (left + right) / 2) / (4 * place.unit) });
    }
  }
  const spout = { piece: root, x: 1e9, y: 0 };
  outlines.forEach((outline, piece) => {
    for (let n = 0; n < outline.length; n += 2) {
      // Of two that are as far out, the upper one.
      if (outline[n] + 0.05 * outline[n + 1] > spout.x + 0.05 * spout.y) continue;
      spout.piece = piece;
      spout.x = outline[n];
      spout.y = outline[n + 1];
    }
  });
  // What touches nothing is carried all the same.
  found.forEach((one, piece) => {
    if (!one) joints.push({ piece, on: root, x: lay[piece].x, y: lay[piece].y, depth: 1, far: 0 });
  });
  return {
    gait,
    seconds: 0,
    joints,
    lay,
    poses: lay.map(({ x, y, turn }) => ({ x, y, turn })),
    feet: [left, right],
    ground,
    x: 0,
    y: 0,
    lean: { at: 0, speed: 0 },
    bob: { at: 0, speed: 0 },
    steps: gait === 'waddles' ? 5 : 0,
    stepped: 0,
    afloat: false,
    drift: 0,
    spout,
    pours: false,
  };
}

/** When it goes into the water. A fish waits until there is some. */
function jumps({ steps, gait }: Stroll) {
  'worklet';
  return SETS_OUT + steps * STEP + (gait === 'leaps' ? 1.6 : 0);
}

/** How deep it lies in the water, and where the water's line is. */
function waterline({ pool, unit }: Place) {
  'worklet';
  return pool.y + Math.min(0.5 * pool.height + 0.6 * unit, pool.height - 0.9 * unit);
}

/** Each piece swings round the corner that it shares; what hangs on it goes along. */
function pose(stroll: Stroll, place: Place) {
  'worklet';
  const { seconds, joints, lay, poses, feet, ground, lean, gait } = stroll;
  const shaking = seconds - SHAKES;
  const shake = shaking > 0 && shaking < 1.15 ? Math.sin(Math.PI * (shaking / 1.15)) ** 0.7 : 0;
  const walks = seconds > SETS_OUT && !stroll.afloat && gait !== 'pours';
  const gone = (seconds - SETS_OUT) / STEP;
  for (const { piece, on, x, y, depth, far } of joints) {
    const now = poses[piece];
    if (on < 0) {
      // Whole: it turns on the foot that bears it, in the water about its middle.
      const foot = stroll.afloat ? (feet[0] + feet[1]) / 2 : lean.at > 0 ? feet[1] : feet[0];
      const base = stroll.afloat ? ground - 0.6 * place.unit : ground;
      const turn = lean.at + 0.035 * shake * Math.sin(34 * shaking);
      const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
      now.turn = turn;
      now.x = foot - cos * foot + sin * base + stroll.x;
      now.y = base - sin * foot - cos * base + stroll.y;
      continue;
    }
    const parent = poses[on];
    let own = shake * (0.05 + 0.035 * depth) * Math.sin(34 * shaking - 1.5 * depth);
    if (walks) own += 0.05 * Math.sin(Math.PI * gone - 0.9 * depth) * Math.min(1, gone);
    if (stroll.afloat) own -= (0.4 + 0.3 * depth) * lean.at * (gait === 'sails' ? 0.2 : 1);
    own += 0.012 * far * shake;
    const [cos, sin] = [Math.cos(own), Math.sin(own)];
    const [ox, oy] = [x - cos * x + sin * y, y - sin * x - cos * y];
    const [pc, ps] = [Math.cos(parent.turn), Math.sin(parent.turn)];
    now.turn = parent.turn + own;
    now.x = parent.x + pc * ox - ps * oy;
    now.y = parent.y + ps * ox + pc * oy;
  }
  // So far each pose says how the whole plane moves; now it says where the piece itself is.
  for (let piece = 0; piece < poses.length; piece++) {
    const now = poses[piece];
    const was = lay[piece];
    const [cos, sin] = [Math.cos(now.turn), Math.sin(now.turn)];
    const [x, y] = [now.x + cos * was.x - sin * was.y, now.y + sin * was.x + cos * was.y];
    now.x = x;
    now.y = y;
    now.turn += was.turn;
  }
}

export type Strolling = 'shakes' | 'steps' | 'splashes' | 'floats' | 'pours' | 'poured';

/** Where the spout is now. */
export function spoutOf({ spout, lay, poses }: Stroll) {
  'worklet';
  const [was, now] = [lay[spout.piece], poses[spout.piece]];
  const turn = now.turn - was.turn;
  const [dx, dy] = [spout.x - was.x, spout.y - was.y];
  return { x: now.x + Math.cos(turn) * dx - Math.sin(turn) * dy, y: now.y + Math.sin(turn) * dx + Math.cos(turn) * dy };
}

/** It tips over its foot until the basin is full, and sets itself down again. */
function pour(stroll: Stroll, unit: number, dt: number): Strolling | undefined {
  'worklet';
  const t = stroll.seconds - SETS_OUT;
  const tipped = smoothstep(0, 0.8, t) * (1 - smoothstep(POURS, POURS + 0.6, t));
  // Its spout has to be over the basin.
  stroll.x = 1.3 * unit * tipped;
  if (t < POURS + 0.6) {
    stroll.lean.at = -0.42 * tipped + 0.008 * Math.sin(11 * t) * tipped;
    stroll.lean.speed = 0;
  } else if (!swing(stroll.lean, 0, dt, 18, 0.3) && t < 60) {
    stroll.seconds = SETS_OUT + 60;
    return 'poured';
  }
  // It lands on its other foot with a knock.
  if (t - dt < POURS + 0.6 && t >= POURS + 0.6) stroll.lean.speed = 0.9;
  const before = stroll.pours;
  stroll.pours = tipped > 0.8;
  return stroll.pours && !before ? 'pours' : undefined;
}

/** Moves it on, and says what just happened. */
export function stepStroll(stroll: Stroll, place: Place, dt: number): Strolling | undefined {
  'worklet';
  const before = stroll.seconds;
  stroll.seconds += dt;
  const { seconds, steps } = stroll;
  const jump = jumps(stroll);
  let said: Strolling | undefined;
  if (before < SHAKES && seconds >= SHAKES) said = 'shakes';
  const edge = place.pool.y - stroll.ground - 3;
  const line = waterline(place) + 0.62 * place.unit - stroll.ground;
  if (seconds < SETS_OUT) {
    swing(stroll.lean, 0, dt, 16, 0.5);
  } else if (stroll.gait === 'pours') {
    said = pour(stroll, place.unit, dt);
  } else if (seconds < jump && steps) {
    // One foot, then the other: it rocks like a cupboard that is walked across a room.
    const gone = (seconds - SETS_OUT) / STEP;
    const step = Math.floor(gone);
    if (step !== stroll.stepped || before < SETS_OUT) said = 'steps';
    stroll.stepped = step;
    const share = (step + smoothstep(0.1, 0.75, gone - step)) / steps;
    stroll.x = -0.3 * place.unit * share;
    stroll.y = edge * share;
    stroll.lean.at = (step % 2 ? -0.075 : 0.075) * Math.sin(Math.PI * Math.min(1, (gone - step) / 0.85));
    stroll.lean.speed = 0;
  } else if (seconds < jump) {
    // It can hardly wait.
    stroll.lean.at = 0.06 * Math.sin(16 * (seconds - SETS_OUT));
  } else if (!stroll.afloat) {
    const leaps = stroll.gait === 'leaps';
    const t = clamp((seconds - jump) / (leaps ? LEAP : HOP), 0, 1);
    const from = steps ? edge : 0;
    stroll.y = lerp(from, line, t * t) - (leaps ? 2.4 : 0.9) * place.unit * Math.sin(Math.PI * t) * (1 - 0.4 * t);
    stroll.lean.at = leaps ? 0.5 * Math.sin(2 * Math.PI * t) : -0.11 * Math.sin(Math.PI * t) - 0.03 * t;
    if (t === 1) {
      stroll.afloat = true;
      stroll.bob.at = 0;
      stroll.bob.speed = 3.4 * place.unit;
      stroll.lean.speed = -0.7;
      said = 'splashes';
    }
  } else {
    const bobs = swing(stroll.bob, 0, dt, 4.6, 0.17);
    const leans = swing(stroll.lean, 0, dt, 3.6, 0.14);
    stroll.drift = approach(stroll.drift, 1, dt, 1.7);
    stroll.x = (steps ? 0.4 * stroll.drift - 0.3 : 0.3 * stroll.drift) * place.unit;
    stroll.y = line + stroll.bob.at;
    if (!bobs && !leans && stroll.drift === 1 && seconds - dt < jump + 60) {
      said = 'floats';
      stroll.seconds = jump + 60;
    }
  }
  pose(stroll, place);
  return said;
}

export function strolled(stroll: Stroll) {
  'worklet';
  return stroll.seconds >= jumps(stroll) + 60;
}
