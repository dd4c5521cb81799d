import { turnBetween } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';
import { spinPose, toRoom } from '../../shared/solids/turns';
import { KINDS } from './lives';
import { REST_POSE, seenAt } from './places';
import {
  type Block,
  buttonAt,
  deepOf,
  END,
  type Finger,
  find,
  onSide,
  rollWheel,
  SIDES,
  type Side,
  seenOf,
  touchedAt,
  turnDial,
  WINDS,
  wheelAt,
} from './sim';

/** What of a side is under a finger: -1 is none, so that the block can be turned by its corners. */
function partAt(block: Block, side: Side, u: number, v: number) {
  'worklet';
  const r = Math.hypot(u, v);
  if (side === 'buttons' || (side === 'wheels' && block.twist === 'through')) {
    for (let n = 0; n < 5; n++) {
      const [x, y] = buttonAt(block, n);
      if (Math.hypot(u - x, v - y) < 0.25) return n;
    }
    return -1;
  }
  if (side === 'dial') return r < 0.7 ? 0 : -1;
  if (side === 'switch') return Math.abs(u) < 0.42 && Math.abs(v) < 0.66 ? 0 : -1;
  if (side === 'wheels') return Math.abs(u) < 0.66 && Math.abs(v) < 0.6 ? wheelAt(block, u) : -1;
  return r < (side === 'hollow' ? 0.72 : 0.4) ? 0 : -1;
}

/** Some go right through: pushed in here, a button stands out on the far side, and waits there. */
function pushThrough(block: Block, n: number, back: boolean) {
  'worklet';
  const { ins, events } = block;
  if (ins[n] === !back) {
    events.push({ what: 'stiff' });
    return;
  }
  ins[n] = !back;
  const deep = n === deepOf(block, back ? 4 : 0, 5);
  events.push({ what: 'down', which: n, silent: false, deep });
  if (deep) find(block, back ? 'wheels' : 'buttons', ...buttonAt(block, n));
}

function pressButton(block: Block, finger: Finger, n: number) {
  'worklet';
  finger.which = n;
  if (block.twist === 'through') return pushThrough(block, n, finger.what === 'wheels');
  const deep = n === deepOf(block, 0, 5);
  block.presses[n].at = Math.max(0.3, block.presses[n].at); // seen in the very next frame
  block.events.push({ what: 'down', which: n, silent: n === 1 || n === 2, deep });
  if (deep) find(block, 'buttons', ...buttonAt(block, n));
}

/** The four sides that lie around the bottom, as the window sees their ways. */
export const PETALS = [
  [0, 1],
  [1, 0],
  [0, -1],
  [-1, 0],
].map(([x, z]) => {
  const [a, b, c] = toRoom(REST_POSE, [x, 0, z]);
  const [u, v] = seenAt([a, b, c]);
  const long = Math.hypot(u, v);
  return [u / long, v / long] as const;
});
/** Which side of the block each of them becomes. */
export const PETAL_SIDES = [0, 1, 4, 3] as const;

/** A petal follows the hand inwards; a tap chooses another kind for it. */
function takePetal(block: Block, finger: Finger) {
  'worklet';
  const { place, folds } = block;
  if (block.ends <= END.opens || block.ends >= END.folds) return false;
  const [dx, dy] = [finger.x - place.x, finger.y - place.y - 0.45 * place.size];
  let much = -1e9;
  for (let n = 0; n < 4; n++) {
    const along = PETALS[n][0] * dx + PETALS[n][1] * dy;
    if (along <= much || folds[n].done) continue;
    much = along;
    finger.which = n;
  }
  if (finger.which < 0 || Math.hypot(dx, dy) > 2.2 * place.size) return false;
  finger.what = 'petal';
  finger.u = finger.x;
  finger.v = finger.y;
  return true;
}

function foldPetal({ folds, place }: Block, finger: Finger, x: number, y: number) {
  'worklet';
  const [px, py] = PETALS[finger.which];
  const fold = folds[finger.which];
  fold.at = clamp(((finger.u - x) * px + (finger.v - y) * py) / (0.9 * place.size), 0, 1);
  fold.speed = 0;
}

/** So far folded, it goes on by itself. */
const ENOUGH = 0.35;

function leavePetal(block: Block, { which, x, y, u, v, held }: Finger) {
  'worklet';
  const { folds, kinds, events } = block;
  if (folds[which].at > ENOUGH) {
    folds[which].done = true;
    events.push({ what: 'folds' });
  } else if (held < 0.4 && Math.hypot(x - u, y - v) < 8) {
    kinds[PETAL_SIDES[which]] = (kinds[PETAL_SIDES[which]] + 1) % KINDS;
    events.push({ what: 'picks' });
  }
}

/** After so much of it, what is there for the thumb answers deeper; and a press counts for as much as so long a way. */
const RUBS = 3.2;
const PRESS = 0.9;

function rub(block: Block, by: number) {
  'worklet';
  block.rubbed += by;
  if (block.rubbed < RUBS) return;
  block.rubbed = 0;
  find(block, 'hollow', 0, 0);
}

/** Slowly, and to the one side: that goes deeper; and so does the tenth of many quick ones. */
const SLOW = 0.24;

function feelSwitch(block: Block) {
  'worklet';
  if (block.flips.end === (deepOf(block, 3, 2) ? 1 : -1)) find(block, 'switch', 0, 0.4 * block.flips.end);
}

function jumpOver(block: Block, held: number) {
  'worklet';
  const { flips, events } = block;
  flips.end = flips.end > 0 ? -1 : 1;
  events.push({ what: 'flick' });
  block.flicked++;
  if (held > SLOW || block.flicked > 9) feelSwitch(block);
}

export function downBlock(block: Block, id: number, x: number, y: number) {
  'worklet';
  const { place, spin, stick, fingers, events, flips } = block;
  const finger: Finger = { id, x, y, what: 'turn', which: -1, u: 0, v: 0, held: 0 };
  if (block.ends > 0) {
    if (takePetal(block, finger)) fingers.push(finger);
    return;
  }
  fingers.push(finger);
  const at = touchedAt(block, x, y);
  const [headX, headY] = seenOf(block, onSide('stick', 0.42 * stick.x.at, 0.42 * stick.y.at, 0.45));
  const upright = block.pose[5] < 0.2; // its stick is not hidden behind it
  if (upright && Math.hypot(x - headX, y - headY) < 0.36 * place.size) {
    finger.what = 'stick';
    block.touched[2]++;
    events.push({ what: 'tilt' });
    return;
  }
  const part = at ? partAt(block, at.side, at.u, at.v) : -1;
  if (!at || part < 0) {
    spin.fill(0);
    events.push({ what: 'lifts' });
    return;
  }
  finger.what = at.side;
  finger.which = part;
  finger.u = at.u;
  finger.v = at.v;
  block.touched[SIDES.indexOf(at.side)]++;
  if (at.side === 'buttons' || (at.side === 'wheels' && block.twist === 'through')) pressButton(block, finger, part);
  if (at.side === 'hollow') {
    events.push({ what: 'thumb' });
    // a dome is pressed, not rubbed
    if (block.kinds[5] === 1) rub(block, PRESS);
  }
  if (at.side === 'switch') {
    // a raised end goes down under a finger, a slider comes to it; elsewhere it only trembles
    const pressed = at.v * flips.end * (block.kinds[3] === 1 ? -1 : 1) > 0.08;
    if (pressed) jumpOver(block, 0);
    flips.at = (pressed ? 0.92 : 0.84) * flips.end;
  }
}

/** It resists up to its middle, then it jumps over. Flicked from the other side, it stays where it is, and trembles. */
function flick(block: Block, v: number, fromV: number, held: number) {
  'worklet';
  const { flips } = block;
  const pushed = clamp((v - fromV) / 0.42, -1, 1);
  if (pushed * flips.end > 0) {
    flips.at = flips.end * (1 + 0.08 * Math.abs(pushed));
    return false;
  }
  flips.at = flips.end * (1 - 0.7 * Math.abs(pushed) ** 1.6);
  if (Math.abs(pushed) < 0.72) return false;
  jumpOver(block, held);
  return true;
}

function tilt(block: Block, dx: number, dy: number) {
  'worklet';
  const { stick, place, pose } = block;
  // a way of the window, as the top of the block has it
  const own = (way: number) => (pose[way] * dx + pose[way + 1] * dy) / (0.42 * place.size);
  const [x, y] = [stick.x.at + own(0), stick.y.at + own(6) / 0.6];
  const far = Math.hypot(x, y);
  const most = Math.max(1, far);
  stick.x.at = x / most;
  stick.y.at = y / most;
  // seen from the side it does not look as far as it is
  if (far < 0.75) return;
  const turn = Math.floor(((Math.atan2(y, x) + Math.PI) / (2 * Math.PI)) * 4) % 4;
  if (turn === deepOf(block, 2, 4) && block.glow < 0.2) find(block, 'stick', 0.42 * stick.x.at, 0.42 * stick.y.at);
}

export function moveBlock(block: Block, id: number, x: number, y: number) {
  'worklet';
  const { fingers, place, pose, turned } = block;
  const finger = fingers.find((one) => one.id === id);
  if (!finger) return;
  const [dx, dy] = [x - finger.x, y - finger.y];
  finger.x = x;
  finger.y = y;
  if (finger.what === 'petal') return foldPetal(block, finger, x, y);
  if (finger.what === 'turn') {
    const [ax, ay] = [-dy / place.size, dx / place.size];
    spinPose(pose, ax, ay, 0);
    turned[0] += ax;
    turned[1] += ay;
    return;
  }
  if (finger.what === 'stick') return tilt(block, dx, dy);
  const at = touchedAt(block, x, y);
  if (!at || at.side !== finger.what) return;
  if (at.side === 'buttons' || (at.side === 'wheels' && block.twist === 'through')) {
    // a finger that runs over them presses one after the other
    const part = partAt(block, at.side, at.u, at.v);
    if (part !== finger.which) {
      finger.which = part;
      if (part >= 0) pressButton(block, finger, part);
    }
  } else if (at.side === 'dial') {
    const by = turnBetween(Math.atan2(finger.v, finger.u), Math.atan2(at.v, at.u));
    turnDial(block, by);
    if (block.twist === 'wound') block.wound = Math.min(WINDS, block.wound + Math.abs(by));
  } else if (at.side === 'wheels') {
    rollWheel(block, finger.which, (at.v - finger.v) / -0.44);
  } else if (at.side === 'hollow') {
    rub(block, Math.hypot(at.u - finger.u, at.v - finger.v));
  } else if (at.side === 'switch') {
    if (flick(block, at.v, finger.v, finger.held)) finger.v = at.v;
    return;
  }
  finger.u = at.u;
  finger.v = at.v;
}

export function upBlock(block: Block, id: number) {
  'worklet';
  const { fingers, events } = block;
  const finger = fingers.find((one) => one.id === id);
  if (!finger) return;
  fingers.splice(fingers.indexOf(finger), 1);
  if (finger.what === 'stick') events.push({ what: 'back' });
  if (finger.what === 'switch' && finger.held > SLOW) feelSwitch(block);
  if (finger.what === 'petal') leavePetal(block, finger);
  block.lucky = true;
  if (finger.what === 'dial' && block.wound > 1) events.push({ what: 'runs' });
}
