/*
 * Turns fingers, shakes and spoken controls into changes of the tray. `downTray` decides whether a
 * press takes the cup, pushes a flap or becomes a finger on the felt; `moveTray` turns that finger
 * into a scoop once it has travelled; `upTray` then throws, taps a die, or sets down or lifts the
 * cup. Everything works on the shared `tray`: lasting state sits in `tray.kept`, and what others
 * must hear of is pushed to `tray.events`. Random numbers in a throw come from the seed in `kept`,
 * so their order counts.
 */
import { clamp, rand } from '@/kit/numbers/random';
import { upper } from '../../shared/solids/tumbling';
import { turnPose } from '../../shared/solids/turns';
import { fits, kindOf, picks, worth } from './boxes';
import { CUP, liftCup, setDown, towerOf } from './cup';
import { FELT, FLAP, FLAPS, flapTurn, LOOK, RIM, seenAt, under } from './places';
import type { Die, Finger, Tray } from './tray';

/** Seconds of a tap. */
const TAP = 0.35;
/** How fast a hand is that throws without a die in it, in halves of an edge a second. */
const JOLTS = 16;
/** Dots that a blank face has room for. */
const MOST_DOTS = 7;

function flapUnder(tray: Tray, x: number, y: number) {
  'worklet';
  let best = -1;
  // Nothing farther than this is hit. Height counts for only 0.7, so the reach up and down is 1.25
  // / 0.7, about 1.8 sizes.
  let near = 1.25 * tray.size;
  for (let n = 0; n < FLAPS; n++) {
    const turn = flapTurn(n);
    // Aims at the middle of the board as it is seen: half its height up when it stands, half its
    // height outwards when it lies.
    const out = RIM.middle + (tray.flaps[n].flat ? 0.5 * FLAP.high : 0);
    const [fx, fy] = seenAt(tray, out * Math.cos(turn), tray.flaps[n].flat ? -0.6 : -0.6 - 0.5 * FLAP.high, out * Math.sin(turn));
    const far = Math.sqrt((fx - x) ** 2 + (0.7 * (fy - y)) ** 2);
    if (far >= near) continue;
    near = far;
    best = n;
  }
  return best;
}

/**
 * Lays flap `n`, which bears the number n + 1, and takes that from what is left of the throw: with
 * 9 left, index 3 lays the 4 and leaves 5.
 */
export function pressFlap(tray: Tray, n: number) {
  'worklet';
  const { flaps, kept, events } = tray;
  const flap = flaps[n];
  if (tray.rolling || kept.over >= 0 || !fits(kept.flat, kept.left, n)) {
    // it leans, creaks, and stands up again
    flap.speed += flap.flat ? -3 : 5;
    events.push({ what: 'strain', flap: n + 1 });
    return;
  }
  flap.flat = true;
  // A new array, so the one that an earlier event carried stays as it was.
  kept.flat = kept.flat.map((flat, other) => (other === n ? 1 : flat));
  kept.left -= n + 1;
  kept.tipped = true; // a throw that was begun is not mended any more
  // The throw is used up exactly, so the dice chosen for it are spent and `pickDie` refuses them
  // from now on.
  if (kept.left === 0) {
    kept.spent = [...kept.spent, ...kept.picked];
    kept.picked = [];
  }
  const { flat, left, tipped, spent, picked } = kept;
  events.push({ what: 'laid', flap: n + 1, kept: { flat, left, tipped, spent, picked } });
}

export function wake(die: Die) {
  'worklet';
  die.asleep = false;
  die.calm = 0;
}

/** Flaps stand up, dots come home: the same box once more. */
function setUp(tray: Tray) {
  'worklet';
  // Only `flat` is cleared here, not the angle `at`. The dice, their dots and the count of throws
  // stay too.
  const { kept, flaps, events } = tray;
  tray.beetles = [];
  tray.ended = 0;
  for (const flap of flaps) flap.flat = false;
  Object.assign(kept, { flat: kept.flat.map(() => 0), left: 0, over: -1, picked: [], spent: [], tipped: false });
  events.push({ what: 'back', kept: { flat: kept.flat, left: 0, over: -1, picked: [], spent: [], tipped: false } });
}

export function downTray(tray: Tray, id: number, x: number, y: number) {
  'worklet';
  const { cup, fingers } = tray;
  const flap = flapUnder(tray, x, y);
  const [px, pz] = under(tray, x, y, 1);
  const finger: Finger = { id, x, y, fromX: x, fromY: y, vx: 0, vz: 0, since: 0, scoops: false, cup: false };
  // One finger at a time has the cup; a second one goes on to the flaps and the felt.
  if (cup && !cup.rises && !fingers.some((one) => one.cup)) {
    // it is tall: one may take it anywhere
    const [cx, cy] = seenAt(tray, cup.x, 0, cup.z);
    const half = 1.25 * CUP.mouth * tray.size;
    if (Math.abs(x - cx) < half && y < cy + half && y > cy - (CUP.high * LOOK.flat + 1) * tray.size) {
      fingers.push({ ...finger, cup: true });
      return;
    }
  }
  // Within the felt a press is a finger even when a flap is near. A pressed flap leaves no finger
  // behind, so the later moves and the release of that id find nothing.
  if (flap >= 0 && Math.sqrt(px * px + pz * pz) >= FELT) {
    pressFlap(tray, flap);
    return;
  }
  fingers.push(finger);
}

export function moveTray(tray: Tray, id: number, x: number, y: number) {
  'worklet';
  const finger = tray.fingers.find((one) => one.id === id);
  if (!finger) return;
  finger.x = x;
  finger.y = y;
  // Eight units of travel make a scoop, measured from where the finger came down: 5 and 6 give 61,
  // still a tap; 5 and 7 give 74. It stays a scoop even if the finger returns.
  if (finger.scoops || (x - finger.fromX) ** 2 + (y - finger.fromY) ** 2 < 64) return;
  finger.scoops = true;
  tray.events.push({ what: 'scoop' });
  // The first scoop after a finished box sets it up again, before anything is thrown.
  if (tray.kept.over >= 0) setUp(tray);
}

/** Which die lies under a finger, seen as a ball. */
function dieUnder(tray: Tray, x: number, y: number) {
  'worklet';
  let best = -1;
  let near = 1.5 * tray.size;
  for (let n = 0; n < tray.dice.length; n++) {
    const { at } = tray.dice[n];
    const [dx, dy] = seenAt(tray, at[0], at[1], at[2]);
    const far = Math.sqrt((dx - x) ** 2 + (dy - y) ** 2);
    if (far >= near) continue;
    near = far;
    best = n;
  }
  return best;
}

/** The side of a six-sided die that a finger touches. */
function faceUnder(tray: Tray, { at, pose, shape }: Die, x: number, y: number) {
  'worklet';
  // Turned as the viewer sees it, on a copy, so that a touch is compared with the sides on the
  // canvas and the die itself keeps its pose.
  const view = [...pose];
  turnPose(view, 1, 0, 0, -LOOK.angle);
  const [mx, my] = seenAt(tray, at[0], at[1], at[2]);
  const [px, py] = [(x - mx) / tray.size, (y - my) / tray.size];
  let best = 0;
  let least = 9;
  for (let n = 0; n < shape.faces.length; n++) {
    const axis = shape.faces[n].findIndex((way) => Math.abs(way) > 0.5);
    const side = shape.faces[n][axis];
    const [nx, ny, nz] = [0, 1, 2].map((i) => side * view[3 * axis + i]);
    // Sides turned away can't be touched, and one seen on edge would divide by almost nothing
    // below.
    if (nz < 0.1) continue;
    // Where the line of sight meets the plane of this side, 0.96 from the middle. `out` is then
    // how far that point lies from the side's centre along its two edges, and the least wins: for
    // a side facing the viewer, a touch at (0.3, 0.2) gives 0.3.
    const pz = (0.96 - nx * px - ny * py) / nz;
    let out = 0;
    for (let other = 0; other < 3; other++) {
      if (other !== axis) out = Math.max(out, Math.abs(px * view[3 * other] + py * view[3 * other + 1] + pz * view[3 * other + 2]));
    }
    if (out >= least) continue;
    least = out;
    best = n;
  }
  return best;
}

/** The tower falls over, and then all of it counts. */
function topple(tray: Tray) {
  'worklet';
  // The list is made before the loop, so clearing `cupped` inside it drops no die.
  for (const n of towerOf(tray)) {
    const die = tray.dice[n];
    const turn = 6.3 * rand(tray.kept);
    const far = 5 + 9 * rand(tray.kept);
    wake(die);
    die.cupped = false;
    die.speed = [far * Math.cos(turn), -6 * rand(tray.kept), far * Math.sin(turn)];
    for (let i = 0; i < 3; i++) die.spin[i] = 16 * (2 * rand(tray.kept) - 1);
  }
  tray.rolling = true;
  tray.events.push({ what: 'topple' });
}

/** Away from the finger, by exactly one side; or it only hops. */
function tip(tray: Tray, n: number, x: number, y: number, over: boolean) {
  'worklet';
  const die = tray.dice[n];
  const [px, pz] = under(tray, x, y, 1);
  const [dx, dz] = [die.at[0] - px, die.at[2] - pz];
  const far = Math.sqrt(dx * dx + dz * dz);
  wake(die);
  if (!over) {
    die.speed[1] -= 11;
    tray.events.push({ what: 'hop' });
    return;
  }
  // A finger right over the middle gives no direction, so a fixed one of length 1 stands in.
  const [nx, nz] = far > 0.15 ? [dx / far, dz / far] : [0.6, -0.8];
  die.speed[0] += 7 * nx;
  die.speed[1] -= 19;
  die.speed[2] += 7 * nz;
  // just enough for a quarter while it is in the air
  die.spin[0] -= 8.6 * nz;
  die.spin[2] += 8.6 * nx;
  tray.rolling = true;
  // The side that is up now, noted before the die turns.
  tray.tips = { die: n, face: upper(die).face };
  tray.kept.tipped = true;
  tray.events.push({ what: 'tip', kept: { tipped: true } });
}

/** Chooses what counts: one of the strange dice, or any of a handful. */
export function pickDie(tray: Tray, n: number) {
  'worklet';
  const { kept, dice, events } = tray;
  // What the chosen dice are worth should equal `left` until a flap is laid. With 4 and 3 chosen,
  // laying the 2 leaves 5 against a sum of 7: the throw is begun, and the choice can't change any
  // more.
  const sum = kept.picked.reduce((all, die) => all + worth(kept, die, dice[die].sides, upper(dice[die]).face), 0);
  const begun = kept.left !== sum;
  const one = kindOf(kept) === 'solids';
  if (!kept.thrown || begun || kept.spent.includes(n) || (one && kept.spent.length)) {
    wake(dice[n]);
    dice[n].speed[1] -= 7;
    events.push({ what: 'hop' });
    return;
  }
  // With `solids` a tap replaces the choice, otherwise it adds a die or takes it out again.
  if (one) kept.picked = [n];
  else kept.picked = kept.picked.includes(n) ? kept.picked.filter((other) => other !== n) : [...kept.picked, n];
  kept.left = kept.picked.reduce((all, die) => all + worth(kept, die, dice[die].sides, upper(dice[die]).face), 0);
  const { picked, left } = kept;
  events.push({ what: 'picked', die: n, value: left, kept: { picked, left } });
}

function tapDie(tray: Tray, n: number, x: number, y: number) {
  'worklet';
  const { kept, dice, events } = tray;
  const die = dice[n];
  // Dice that move, or a box that is over, take no taps.
  if (!die.asleep || tray.rolling || kept.over >= 0) return;
  if (die.cupped) return topple(tray);
  if (picks(kept)) return pickDie(tray, n);
  const kind = kept.free.length ? 'pair' : kindOf(kept);
  if (kind !== 'own') return tip(tray, n, x, y, kind === 'tip' && !kept.tipped && kept.thrown > 0);
  const face = faceUnder(tray, die, x, y);
  // Each tap adds a dot to that side, and after seven it is blank again: (7 + 1) % 8 = 0.
  const value = (kept.dots[n][face] + 1) % (MOST_DOTS + 1);
  kept.dots = kept.dots.map((dots, other) => (other === n ? dots.map((dot, side) => (side === face ? value : dot)) : dots));
  events.push({ what: 'dotted', die: n, value, kept: { dots: kept.dots } });
}

/** Up, and somewhere. */
function toss(die: Die, chance: { seed: number }, least: number) {
  'worklet';
  wake(die);
  const turn = 6.3 * rand(chance);
  const far = least + 20 * rand(chance);
  die.speed = [far * Math.cos(turn), -22 - 16 * rand(chance), far * Math.sin(turn)];
  for (let i = 0; i < 3; i++) die.spin[i] = 30 * (2 * rand(chance) - 1);
}

export function upTray(tray: Tray, id: number, x: number, y: number) {
  'worklet';
  const { cup, kept } = tray;
  const finger = tray.fingers.find((one) => one.id === id);
  // Taken out before anything else, so that none of the returns below leaves a finger on the tray.
  tray.fingers = tray.fingers.filter((one) => one.id !== id);
  if (!finger) return;
  if (finger.cup && cup) {
    // A moved cup is set down with its dice stacked; a tap on one that covers dice lifts it.
    if (finger.scoops) setDown(tray, cup);
    else if (tray.dice.some(({ cupped }) => cupped) && !cup.rises) {
      liftCup(tray, cup);
      tray.rolling = true;
    }
    return;
  }
  if (!finger.scoops) {
    const die = dieUnder(tray, x, y);
    if (finger.since < TAP && die >= 0) tapDie(tray, die, x, y);
    return;
  }
  const speed = Math.sqrt(finger.vx ** 2 + finger.vz ** 2);
  // the hand itself is the chance
  kept.seed = (kept.seed + Math.floor(9973 * (x + 31 * y + 1e4 * finger.since))) | 0;
  // Brings the speed between 3 and 46 and keeps the direction: a hand at 92 gets 0.5, one at 1
  // gets 3. A hand at rest gets a large factor, but on a speed of zero.
  const much = clamp(speed, 3, 46) / Math.max(speed, 0.01);
  const wild = 5 + 0.55 * Math.min(speed, 46);
  // a quick hand misses some, or all: the jolt throws them over
  if (!tray.dice.some(({ held }) => held) && (cup || speed < JOLTS)) return;
  tray.rolling = true;
  kept.tipped = false;
  for (const die of tray.dice) {
    if (!die.held) {
      if (!die.cupped) toss(die, kept, 5);
      continue;
    }
    die.held = false;
    // Each die takes 0.8 to 1.1 of the hand's speed, drawn apart for the two directions, so that
    // they spread.
    die.speed[0] = finger.vx * much * (0.8 + 0.3 * rand(kept));
    die.speed[2] = finger.vz * much * (0.8 + 0.3 * rand(kept));
    for (let i = 0; i < 3; i++) die.spin[i] += wild * (2 * rand(kept) - 1);
  }
}

/** By a shaken phone, or by those who can't see them. */
export function throwAll(tray: Tray, chance: number) {
  'worklet';
  // Nothing happens while dice roll or a finger is down, so a shake can't disturb a throw in hand.
  const { kept, dice, cup } = tray;
  if (tray.rolling || tray.fingers.length) return;
  kept.seed = chance;
  if (kept.over >= 0) setUp(tray);
  if (cup && !cup.rises && !dice.some(({ cupped }) => cupped)) {
    // all of them in one swing, and up again
    for (const die of dice) die.cupped = rand(kept) < 0.8;
    // Stacked first, lifted second: the stacking puts the dice under the cup, and the lift looks
    // for a free place by where they then lie.
    setDown(tray, cup);
    liftCup(tray, cup);
    tray.rolling = true;
    return;
  }
  if (cup?.rises) return;
  for (const die of dice) {
    die.cupped = false;
    toss(die, kept, 12);
  }
  tray.rolling = true;
  kept.tipped = false;
}
