import { approach, type Swing, swing } from '@/kit/numbers/motion';
import { hash01, smoothstep } from '@/kit/numbers/random';
import { type Pose, spinPose, squarePose, toRoom, toSolid, turnPose, turnTo, type Vec } from '../../shared/solids/turns';
import { KINDS, type Twist, twistOf } from './lives';
import { type BlockPlace, EYE, REST_POSE } from './places';

export const SIDES = ['buttons', 'dial', 'stick', 'switch', 'wheels', 'hollow'] as const;
export type Side = (typeof SIDES)[number];

export type Finger = {
  id: number;
  x: number;
  y: number;
  what: Side | 'turn' | 'petal';
  /** Which of the buttons or wheels, and where on the side it is. */
  which: number;
  u: number;
  v: number;
  held: number;
};

export type KeptBlock = {
  life: number;
  found: boolean[];
  /** Which of its three kinds each side is. */
  kinds: number[];
  /** How often each side was touched. */
  touched: number[];
};
export type BlockEvent =
  /** `deep` answers: the one place of its side. Two of the buttons are silent. */
  | { what: 'down' | 'up'; which: number; silent: boolean; deep: boolean }
  | { what: 'notch'; deep: boolean }
  /** So many a second. */
  | { what: 'ridge'; pace: number; deep: boolean }
  | {
      what:
        | 'tilt'
        | 'back'
        | 'flick'
        | 'thumb'
        | 'stiff'
        | 'lifts'
        | 'lands'
        | 'sighs'
        | 'opens'
        | 'waits'
        | 'folds'
        | 'picks'
        | 'winds'
        | 'runs';
    }
  | { what: 'found'; side: Side; kept: KeptBlock }
  | { what: 'turned'; kept: KeptBlock };

export type Block = {
  place: BlockPlace;
  still: boolean;
  life: number;
  twist: Twist;
  found: boolean[];
  /** How far the colour of its inside shows in the seam around each side that has answered. */
  seams: number[];
  kinds: number[];
  touched: number[];
  /** The side that was touched most until yesterday has a polish. */
  polished: number;
  /** Buttons that go right through, and now stand out on the far side. */
  ins: boolean[];
  /** Radians by which the block is wound up, and whether it runs. */
  wound: number;
  lucky: boolean;
  /** Four sides that lie flat until a hand folds them. */
  folds: (Swing & { done: boolean })[];
  pose: Pose;
  spin: Vec;
  /** How far a hand has turned it since the last step. */
  turned: [number, number];
  /** How high it is held while it turns. */
  lift: Swing;
  presses: Swing[];
  dial: Swing;
  stick: { x: Swing; y: Swing };
  flips: Swing & { end: -1 | 1 };
  wheels: { at: number; speed: number; was: number }[];
  /** How often it was flicked since this life began. */
  flicked: number;
  hollow: number;
  rubbed: number;
  /** The place that answers deeper has just been touched: where, and how warm it still is. */
  warm: Vec;
  glow: number;
  fingers: Finger[];
  /** Seconds since the sixth place was found. */
  ends: number;
  busy: boolean;
  events: BlockEvent[];
};

const NONE = [false, false, false, false, false, false];
export const FIRST: KeptBlock = { life: 0, found: NONE, kinds: [0, 0, 0, 0, 0, 0], touched: [0, 0, 0, 0, 0, 0] };
const NOTCH = Math.PI / 6;
const RIDGE = Math.PI / 8;
/** Seconds over which a speed is taken: it is the same however often a phone tells of its fingers. */
const LATELY = 0.03;
/** It sighs, opens, folds the other way, and swells to its new shape. */
export const END = { sighs: 0.9, opens: 2.5, folds: 3.9, swells: 4.6 };

/** Outwards from each side, as the block has it: the number of its way, and whether it goes along or against. */
const OUT: readonly (readonly [way: number, sign: number])[] = [
  [2, 1],
  [0, 1],
  [1, -1],
  [0, -1],
  [2, -1],
  [1, 1],
];

/** A block that stands with one of its sides up. */
export function poseWith(side: number): Pose {
  'worklet';
  const [way, sign] = OUT[side];
  const pose: Pose = new Array<number>(9).fill(0);
  const ways = [0, 1, 2].map((n) => REST_POSE.slice(3 * n, 3 * n + 3));
  const up = ways[1].map((part) => -sign * part);
  const next = ways[2];
  const last = [up[1] * next[2] - up[2] * next[1], up[2] * next[0] - up[0] * next[2], up[0] * next[1] - up[1] * next[0]];
  for (let c = 0; c < 3; c++) {
    pose[3 * way + c] = up[c];
    pose[3 * ((way + 1) % 3) + c] = next[c];
    pose[3 * ((way + 2) % 3) + c] = last[c];
  }
  return pose;
}

/** After the twelfth touch a side is a favourite. */
const FAVOURITE = 12;

/** `slept` says that another day has come: then the favourite side lies on top, with a polish. */
export const newBlock = ({ life, found, kinds, touched }: KeptBlock, place: BlockPlace, slept = false): Block => {
  const zero = () => ({ at: 0, speed: 0 });
  const most = Math.max(...touched);
  const polished = slept && most > FAVOURITE ? touched.indexOf(most) : -1;
  return {
    place,
    still: place.still,
    life,
    twist: twistOf(life),
    found: [...found],
    seams: found.map(Number),
    kinds: [...kinds],
    touched: [...touched],
    polished,
    ins: [false, false, false, false, false],
    wound: 0,
    lucky: false,
    folds: [0, 1, 2, 3].map(() => ({ ...zero(), done: false })),
    pose: polished < 0 ? [...REST_POSE] : poseWith(polished),
    spin: [0, 0, 0],
    turned: [0, 0],
    lift: zero(),
    presses: [zero(), zero(), zero(), zero(), zero()],
    dial: { at: -0.8, speed: 0 },
    stick: { x: zero(), y: zero() },
    flips: { at: -1, speed: 0, end: -1 },
    wheels: [
      { ...zero(), was: 0 },
      { ...zero(), was: 0 },
    ],
    flicked: 0,
    hollow: 0,
    rubbed: 0,
    warm: [0, 0, 0],
    glow: 0,
    fingers: [],
    ends: 0,
    busy: false,
    events: [],
  };
};

const keptOf = ({ life, found, kinds, touched }: Block): KeptBlock => {
  'worklet';
  return { life, found: [...found], kinds: [...kinds], touched: [...touched] };
};

/** Of the places on a side, the one that answers deeper. */
export function deepOf({ life }: Block, side: number, places: number) {
  'worklet';
  return Math.floor(hash01(17 * life + 3 * side + 1) * places) % places;
}

/** A place on a side, as the block sees it. */
export function onSide(side: Side, u: number, v: number, high = 0): Vec {
  'worklet';
  const far = 1 + high;
  if (side === 'buttons') return [u, v, far];
  if (side === 'wheels') return [u, v, -far];
  if (side === 'dial') return [far, v, u];
  if (side === 'switch') return [-far, v, u];
  return [u, side === 'stick' ? -far : far, v];
}

export function find(block: Block, side: Side, u: number, v: number) {
  'worklet';
  block.warm = onSide(side, u, v, 0.1);
  block.glow = 1;
  const n = SIDES.indexOf(side);
  if (block.found[n]) return;
  // wound up, it finds one place each time that it runs: the others are left to the hand
  const runs = block.twist === 'wound' && !block.fingers.some(({ what }) => what === side);
  if (runs && !block.lucky) return;
  if (runs) block.lucky = false;
  block.found[n] = true;
  block.events.push({ what: 'found', side, kept: keptOf(block) });
  if (block.found.every((one) => one)) block.ends = 0.001;
}

/** Where five buttons stand in this life. */
export function buttonAt({ kinds }: Block, n: number): readonly [number, number] {
  'worklet';
  const [kind] = kinds;
  if (kind === 2) {
    const turn = (n + 0.5) * 1.25664 - Math.PI;
    return [0.46 * Math.cos(turn), 0.46 * Math.sin(turn)];
  }
  if (n === 4) return [0, 0];
  if (kind === 0) return [n % 2 ? 0.47 : -0.47, n < 2 ? -0.47 : 0.47];
  return n < 2 ? [n ? 0.5 : -0.5, 0] : [0, n === 3 ? 0.5 : -0.5];
}

/** The side under a finger, and where on it. Beside the block it is none. */
export function touchedAt({ place, pose }: Block, x: number, y: number) {
  'worklet';
  const o = toSolid(pose, [0, 0, EYE]);
  const d = toSolid(pose, [(x - place.x) / place.size, (y - place.y) / place.size, -EYE]);
  let near = -9;
  let far = 9;
  let axis = 0;
  for (let i = 0; i < 3; i++) {
    const per = 1 / (Math.abs(d[i]) < 1e-6 ? 1e-6 : d[i]);
    const [a, b] = [(-1 - o[i]) * per, (1 - o[i]) * per];
    if (Math.min(a, b) > near) {
      near = Math.min(a, b);
      axis = i;
    }
    far = Math.min(far, Math.max(a, b));
  }
  if (near > far) return;
  const p: Vec = [o[0] + d[0] * near, o[1] + d[1] * near, o[2] + d[2] * near];
  const side: Side =
    axis === 2 ? (p[2] > 0 ? 'buttons' : 'wheels') : axis === 0 ? (p[0] > 0 ? 'dial' : 'switch') : p[1] < 0 ? 'stick' : 'hollow';
  return axis === 2 ? { side, u: p[0], v: p[1] } : axis === 0 ? { side, u: p[2], v: p[1] } : { side, u: p[0], v: p[2] };
}

/** Where a place of the block is seen. */
export function seenOf({ place, pose }: Block, at: Vec): readonly [number, number] {
  'worklet';
  const [x, y, z] = toRoom(pose, at);
  const near = (EYE * place.size) / (EYE - z);
  return [place.x + x * near, place.y + y * near];
}

/** The block stands on the side that is nearest to lying down: each of its ways goes to the room's way that it looks along most. */
function standing(pose: Pose): Pose {
  'worklet';
  const goes = new Array<number>(9).fill(0);
  const taken = [false, false, false];
  const done = [false, false, false];
  for (let turn = 0; turn < 3; turn++) {
    let much = -1;
    let [own, way, sign] = [0, 0, 1];
    for (let i = 0; i < 3; i++)
      for (let j = 0; j < 3; j++) {
        if (done[i] || taken[j]) continue;
        const along = pose[3 * i] * REST_POSE[3 * j] + pose[3 * i + 1] * REST_POSE[3 * j + 1] + pose[3 * i + 2] * REST_POSE[3 * j + 2];
        if (Math.abs(along) <= much) continue;
        much = Math.abs(along);
        [own, way, sign] = [i, j, Math.sign(along)];
      }
    done[own] = true;
    taken[way] = true;
    for (let c = 0; c < 3; c++) goes[3 * own + c] = sign * REST_POSE[3 * way + c];
  }
  return goes;
}

function stepTurn(block: Block, dt: number) {
  'worklet';
  const { pose, spin, turned, lift, fingers, ends, events } = block;
  const held = fingers.some(({ what }) => what === 'turn');
  const lately = 1 - Math.exp(-dt / LATELY);
  if (held) for (let i = 0; i < 2; i++) spin[i] += (turned[i] / dt - spin[i]) * lately;
  turned.fill(0);
  const quick = Math.hypot(...spin);
  if (!held) {
    spinPose(pose, spin[0] * dt, spin[1] * dt, spin[2] * dt);
    for (let i = 0; i < 3; i++) spin[i] *= Math.exp(-dt / 0.3);
    const to = turnTo(pose, ends > 0 ? REST_POSE : standing(pose));
    // once it is slow enough it stands down on a side
    const pull = (1 - Math.exp(-dt / 0.085)) * smoothstep(5, 1.2, quick);
    spinPose(pose, to[0] * pull, to[1] * pull, to[2] * pull);
    if (quick < 0.05) spin.fill(0);
  }
  squarePose(pose);
  const to = turnTo(pose, standing(pose));
  const askew = Math.hypot(...to);
  const before = lift.at;
  const moves = swing(lift, held || quick > 1 || askew > 0.05 ? 0.34 : 0, dt, 15, 0.62);
  lift.at = Math.max(0, lift.at);
  if (before > 0.02 && lift.at <= 0.02) events.push({ what: 'lands' });
  return moves || held || quick > 0.05 || askew > 0.004;
}

/** A single broad wheel is the first; of three thin ones, two go together. */
export function wheelAt({ kinds }: Block, u: number) {
  'worklet';
  return kinds[4] === 1 ? 0 : kinds[4] === 2 ? (u > 0.18 ? 1 : 0) : u > 0 ? 1 : 0;
}

/** A wheel has one ridge that answers deeper. */
export function rollWheel(block: Block, n: number, by: number) {
  'worklet';
  const wheel = block.wheels[n];
  const before = Math.floor(wheel.at / RIDGE);
  wheel.at += by;
  const now = Math.floor(wheel.at / RIDGE);
  if (now === before) return;
  const deep = n === (block.kinds[4] === 1 ? 0 : deepOf(block, 4, 2)) && ((now % 16) + 16) % 16 === 5;
  block.events.push({ what: 'ridge', pace: Math.abs(wheel.speed) / RIDGE, deep });
  if (deep) find(block, 'wheels', n ? 0.31 : -0.31, 0);
}

export function turnDial(block: Block, by: number) {
  'worklet';
  const { dial } = block;
  const before = Math.round((dial.at + 0.8) / NOTCH);
  dial.at += by;
  const now = Math.round((dial.at + 0.8) / NOTCH);
  if (now === before) return false;
  const deep = ((now % 12) + 12) % 12 === 1 + deepOf(block, 1, 11);
  block.events.push({ what: 'notch', deep });
  if (deep) find(block, 'dial', 0.42 * Math.cos(dial.at), 0.42 * Math.sin(dial.at));
  return true;
}

/** At most so far can it be wound up; so fast it runs down, in radians a second. */
export const WINDS = 4 * Math.PI;
const RUNS = 2.6;

/** At each notch something else on the block moves by itself. What it passes has been found as well. */
function jerk(block: Block, n: number) {
  'worklet';
  const { presses, lift, stick, flips, wheels, events } = block;
  const which = n % 5;
  const deep = which === deepOf(block, 0, 5);
  presses[which].speed += 46;
  events.push({ what: 'down', which, silent: false, deep });
  if (deep) find(block, 'buttons', ...buttonAt(block, which));
  if (!block.still) lift.speed += 2.2;
  stick.x.speed += n % 2 ? 16 : -16;
  stick.y.speed += n % 4 < 2 ? 16 : -16;
  wheels[n % 2].speed += 5;
  if (n % 4 === 0) {
    flips.end = flips.end > 0 ? -1 : 1;
    events.push({ what: 'flick' });
    if (flips.end === (deepOf(block, 3, 2) ? 1 : -1)) find(block, 'switch', 0, 0.4 * flips.end);
  }
  if (n % 7 === 3) find(block, 'stick', 0, 0.3);
}

function runDown(block: Block, dt: number) {
  'worklet';
  if (block.wound <= 0 || block.ends > 0) return false;
  const by = Math.min(block.wound, RUNS * dt);
  block.wound -= by;
  if (turnDial(block, -by)) jerk(block, Math.floor(block.wound / NOTCH));
  return true;
}

function stepParts(block: Block, dt: number) {
  'worklet';
  const { presses, dial, stick, flips, wheels, fingers, events, twist, ins } = block;
  let moves = false;
  const on = (side: Side, which = -1) => fingers.some((finger) => finger.what === side && (which < 0 || finger.which === which));
  presses.forEach((press, n) => {
    const deep = n === deepOf(block, 0, 5);
    const held = on('buttons', n);
    const before = press.at;
    if (twist === 'through') {
      const to = ins[n] ? 1 : 0;
      const far = held || on('wheels', n) ? (ins[n] ? 0.12 : -0.12) : 0;
      if (swing(press, to + far, dt, 60, 0.7)) moves = true;
      return;
    }
    if (swing(press, held ? (deep ? 1.12 : 0.9) : 0, dt, held ? 70 : 46, held ? 0.8 : 0.42)) moves = true;
    if (!held && before > 0.4 && press.at <= 0.4) events.push({ what: 'up', which: n, silent: n === 1 || n === 2, deep });
  });
  if (!on('dial') && runDown(block, dt)) moves = true;
  else if (!on('dial') && swing(dial, Math.round((dial.at + 0.8) / NOTCH) * NOTCH - 0.8, dt, 34, 0.5)) moves = true;
  if (!on('stick')) {
    if (swing(stick.x, 0, dt, 30, 0.16)) moves = true;
    if (swing(stick.y, 0, dt, 30, 0.16)) moves = true;
  }
  if (!on('switch') && swing(flips, flips.end, dt, 58, 0.45)) moves = true;
  wheels.forEach((wheel, n) => {
    const held = twist !== 'through' && on('wheels', n);
    if (held) wheel.speed += ((wheel.at - wheel.was) / dt - wheel.speed) * (1 - Math.exp(-dt / LATELY));
    wheel.was = wheel.at;
    if (held || Math.abs(wheel.speed) < 0.1) return;
    rollWheel(block, n, wheel.speed * dt);
    wheel.speed *= Math.exp(-dt / 0.7);
    moves = true;
  });
  block.hollow = approach(block.hollow, on('hollow') ? 1 : 0, dt, on('hollow') ? 0.12 : 0.4);
  block.glow = approach(block.glow, 0, dt, 0.7);
  block.found.forEach((found, n) => {
    const to = found ? 1 : 0;
    if (block.seams[n] !== to) moves = true;
    block.seams[n] = approach(block.seams[n], to, dt, 0.5);
  });
  return moves || block.hollow > 0 || block.glow > 0;
}

/** How far the block has opened: 0 is shut, 1 lies flat, 2 is inside out. */
export function openness({ ends }: Block) {
  'worklet';
  return smoothstep(END.sighs, END.opens, ends) + smoothstep(END.opens, END.folds, ends);
}

/** It lies there open, and waits for a hand: a side that was folded far enough goes on by itself. */
function stepFolds(block: Block, dt: number) {
  'worklet';
  const { folds, fingers } = block;
  folds.forEach((fold, n) => {
    if (!fingers.some(({ what, which }) => what === 'petal' && which === n)) swing(fold, fold.done ? 1 : 0, dt, 11, 0.8);
  });
  return folds.every(({ at, done }) => done && at > 0.98);
}

function stepEnd(block: Block, dt: number) {
  'worklet';
  if (block.ends <= 0) return false;
  const before = block.ends;
  const waits = block.twist === 'folds' && before < END.folds;
  block.ends += block.still && !waits ? 5 : dt;
  if (before <= 0.001) block.events.push({ what: 'sighs' });
  if (before < END.sighs && block.ends >= END.sighs) block.events.push({ what: 'opens' });
  if (waits && block.ends >= END.opens) {
    if (before < END.opens) block.events.push({ what: 'waits' });
    block.ends = stepFolds(block, dt) ? END.folds : END.opens + 0.001;
  }
  if (block.ends < END.swells) return true;
  block.ends = 0;
  // what was folded by hand has the sides that were chosen
  const chosen = block.twist === 'folds';
  block.life++;
  block.twist = twistOf(block.life);
  if (!chosen) block.kinds = block.kinds.map(() => block.life % KINDS);
  block.found = block.found.map(() => false);
  block.seams.fill(0);
  for (const fold of block.folds) {
    fold.at = 0;
    fold.done = false;
  }
  block.ins.fill(false);
  for (const press of block.presses) press.at = 0;
  block.wound = 0;
  block.flicked = 0;
  block.polished = -1;
  block.events.push({ what: 'turned', kept: keptOf(block) });
  return true;
}

/** A block that turns a side to us; the top and the bottom it turns up. */
export function facing(side: number): Pose {
  'worklet';
  const [way, sign] = OUT[side];
  if (way === 1) return poseWith(side);
  const pose = [...REST_POSE];
  const turns = way === 2 ? (sign > 0 ? 0 : 2) : sign > 0 ? 3 : 1;
  for (let n = 0; n < turns; n++) turnPose(pose, REST_POSE[3], REST_POSE[4], REST_POSE[5], Math.PI / 2);
  return pose;
}

/** Without a finger: a side comes to the front, and something on it moves; at the third time it has answered. */
export function feelSide(block: Block, side: number) {
  'worklet';
  if (block.ends > 0) {
    for (const fold of block.folds) fold.done = true;
    return;
  }
  block.pose = facing(side);
  block.touched[side]++;
  block.lift.speed += 2;
  block.events.push({ what: 'notch', deep: false });
  block.lucky = true;
  if (block.touched[side] % 3 === 0) find(block, SIDES[side], 0, 0);
}

export function stepBlock(block: Block, dt: number) {
  'worklet';
  for (const finger of block.fingers) finger.held += dt;
  const turns = stepTurn(block, dt);
  const parts = stepParts(block, dt);
  const ends = stepEnd(block, dt);
  const lies = block.ends > END.opens && block.ends < END.folds && !block.fingers.length;
  const folds = block.folds.some(({ at, done }) => at !== (done ? 1 : 0));
  block.busy = turns || parts || (ends && !(lies && !folds));
}

export function resting({ busy, fingers }: Block) {
  'worklet';
  return !busy && fingers.length === 0;
}
