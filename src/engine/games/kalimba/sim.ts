import { approach } from '@/kit/numbers/motion';
import { clamp, lerp } from '@/kit/numbers/random';
import { partsOf } from '../../shared/hand/way';
import { BODY, BURNS, dotAt, type Place, TINE, TINES, tineLength, tineOfRank, tineX } from './layout';
import { calledTine, hasMore, hear, newTalk, onBurnt, type Play, remember, sing, soonTine, stroke, type Talk, take } from './talk';

type On = { what: 'tine'; at: number } | { what: 'dot'; at: number } | { what: 'hole' | 'wood' | 'cloth' };

type Finger = {
  id: number;
  x: number;
  y: number;
  on: On;
  /** Points a second. */
  speed: number;
  /** Points since the last frame. */
  way: number;
  /** Seconds since it touched what it is on, and since it last moved. */
  since: number;
  rests: number;
};

export type Tine = {
  /** How far a thumb holds it down, from 0 to 1. */ press: number;
  /** Seconds since it was plucked, and how hard. */
  rung: number;
  strength: number;
  /** How brightly it shows that nobody's thumb has plucked it. */
  spark: number;
};

/** Who lives in the sound hole, and plays from there. */
export type Mouse = {
  /** How far it has come up, from 0 to 1, and for how many more seconds it wants to listen. */
  up: number;
  stays: number;
  /** Where it looks, and where it is about to: to the left is -1. */
  looks: number;
  turns: number;
  /** Its own time, to blink in. */
  seconds: number;
};

/** A thumb that means this tine, one that sweeps over many, one on the dots of the last tune, or nobody's. */
type By = 'thumb' | 'sweep' | 'dot' | 'mouse';

/** Something to be heard or felt. `loud` goes from 0 to 1. */
export type KalimbaEvent =
  | { what: 'pluck'; at: number; loud: number; by: By }
  | { what: 'louder'; at: number; loud: number }
  | { what: 'rest'; at: number }
  | { what: 'hand'; covers: boolean }
  | { what: 'knock'; high: number }
  /** A tune begins to go into the wood, and is there. */
  | { what: 'burns' | 'burnt' }
  /** A tune waits for this tine, or for none. */
  | { what: 'calls'; at?: number }
  /** A tune is through; without an item it was one of one's own. */
  | { what: 'over'; item?: string }
  | { what: 'keep'; kept: Play };

export type Kalimba = {
  place: Place;
  /** For people who want no motion. */
  still: boolean;
  tines: Tine[];
  fingers: Finger[];
  talk: Talk;
  mouse: Mouse;
  /** The tine that a tune waits for, how brightly it calls, and for how long it has. */
  called?: number;
  calls: number;
  calledFor: number;
  /** The one that it waits for after that: it glimmers, so that the other thumb can get ready. */
  soon?: number;
  /** How far the sound hole is covered. */
  covered: number;
  /** Tines of the last tune, how many of its dots are burnt in, and how they glow. */
  burnt: number[];
  burning: number;
  glow: number[];
  /** What runs out over the cloth after a pluck. */
  waves: { age: number; loud: number }[];
  busy: boolean;
  events: KalimbaEvent[];
};

/** A thumb that rests for so long ends the note. */
const REST_SECONDS = 0.4;
/** A thumb that leaves a tine sooner has plucked it once, later once more. */
const ONE_PLUCK = 0.16;
const FAST = 1500;
export const RING_SECONDS = 3;
export const WAVE_SECONDS = 2.2;
const BURN_SECONDS = 0.07;
/** How bright a tine is that is wanted soon. */
export const GLIMMER = 0.3;
/** A waiting tine shimmers for so long, then it only shines: its light is then as bright as it stays. */
export const SHIMMER_SECONDS = 18.5;

/** The mouse listens for so long after it has played. */
const LISTENS_FOR = 9;

const kalimbaOf = (talk: Talk, place: Place, still: boolean): Kalimba => ({
  place,
  still,
  tines: TINES.map(() => ({ press: 0, rung: RING_SECONDS, strength: 0, spark: 0 })),
  fingers: [],
  talk,
  mouse: { up: 0, stays: 0, looks: 0, turns: 0, seconds: 0 },
  called: calledTine(talk),
  calls: 1,
  calledFor: 0,
  covered: 0,
  burnt: talk.play.last,
  burning: talk.play.last.length,
  glow: talk.play.last.map(() => 0),
  waves: [],
  busy: true,
  events: [],
});

export const newKalimba = (kept: Play, place: Place, still: boolean) => kalimbaOf(newTalk(kept), place, still);

/** Of all tines the one whose end is nearest. The place is in widths of the body. */
function tineAt(x: number, y: number) {
  'worklet';
  let nearest = -1;
  let least = 0.075;
  for (let at = 0; at < TINES.length; at++) {
    const below = y - BODY.bridge - tineLength(at);
    const far = Math.abs(x - tineX(at)) + 0.55 * Math.max(0, below);
    if (far >= least || below > 0.11) continue;
    least = far;
    nearest = at;
  }
  return nearest;
}

function find({ place, burnt }: Kalimba, pointX: number, pointY: number): On {
  'worklet';
  const x = (pointX - place.x) / place.width;
  const y = (pointY - place.y) / place.width;
  if (Math.hypot(x, y - BODY.hole.y) < BODY.hole.r) return { what: 'hole' };
  const at = y > TINE.top ? tineAt(x, y) : -1;
  if (at >= 0) return { what: 'tine', at };
  if (Math.abs(x) > 0.5 || y < 0 || y > BODY.height) return { what: 'cloth' };
  if (y < BURNS.top || burnt.length === 0) return { what: 'wood' };
  return { what: 'dot', at: dotAt(x, y, burnt.length) };
}

/** Shows and keeps what the talk has come to since `before`. */
function follow(kalimba: Kalimba, before: Play) {
  'worklet';
  const { talk, called, soon, events } = kalimba;
  const at = calledTine(talk);
  if (at !== called) {
    kalimba.calls = at === soon ? GLIMMER : 0;
    kalimba.called = at;
    events.push({ what: 'calls', at });
  }
  kalimba.soon = soonTine(talk);
  if (talk.play === before) return;
  kalimba.calledFor = 0;
  events.push({ what: 'keep', kept: talk.play });
}

/** For screen readers and keyboards as well. */
export function pluck(kalimba: Kalimba, at: number, loud: number, by: By = 'thumb') {
  'worklet';
  const tine = kalimba.tines[at];
  tine.rung = 0;
  tine.strength = 0.3 + 0.7 * loud;
  tine.press = Math.max(tine.press, 0.5 * loud); // seen in the very next frame
  if (at === kalimba.called) {
    kalimba.calls = 0; // wanted twice in a row, it lights up anew
    kalimba.calledFor = 0;
  }
  kalimba.waves.push({ age: 0, loud });
  if (kalimba.waves.length > 5) kalimba.waves.shift();
  kalimba.mouse.turns = at / 4 - 1;
  kalimba.events.push({ what: 'pluck', at, loud, by });
  if (by === 'mouse') {
    tine.spark = 1;
    return;
  }
  const { talk } = kalimba;
  const before = talk.play;
  if (by === 'dot') stroke(talk);
  else hear(talk, at, by === 'sweep');
  follow(kalimba, before);
}

function playDot(kalimba: Kalimba, dot: number, loud: number, by: By) {
  'worklet';
  kalimba.glow[dot] = 1;
  pluck(kalimba, kalimba.burnt[dot], loud, by);
}

/** The last tune plays itself. */
export function replay({ talk }: Kalimba) {
  'worklet';
  if (!talk.burns) remember(talk);
}

const loudnessOf = (speed: number) => {
  'worklet';
  return clamp(0.35 + (0.65 * speed) / FAST, 0.35, 1);
};

/** The finger has come to another thing. */
function meet(kalimba: Kalimba, finger: Finger, on: On, first: boolean) {
  'worklet';
  const was = finger.on;
  finger.on = on;
  if (on.what === 'tine') {
    const along = (finger.y - kalimba.place.y) / kalimba.place.width - BODY.bridge;
    const byPlace = lerp(0.34, 0.6, clamp(along / tineLength(on.at), 0, 1)); // stiff near the bridge, free at its end
    if (first) pluck(kalimba, on.at, byPlace);
    else pluck(kalimba, on.at, Math.min(0.75, loudnessOf(finger.speed)), 'sweep');
  } else if (on.what === 'dot') {
    playDot(kalimba, on.at, first ? 0.55 : loudnessOf(0.8 * finger.speed), 'dot');
  } else if (on.what === 'wood' && first) {
    kalimba.events.push({ what: 'knock', high: clamp(1 - (finger.y - kalimba.place.y) / kalimba.place.width / BODY.height, 0, 1) });
  }
  if ((on.what === 'hole') !== (was.what === 'hole') || (first && on.what === 'hole')) {
    kalimba.events.push({ what: 'hand', covers: on.what === 'hole' });
  }
  finger.since = 0;
  finger.rests = 0;
}

const same = (one: On, other: On) => {
  'worklet';
  return one.what === other.what && ('at' in one ? one.at : 0) === ('at' in other ? other.at : 0);
};

export function touchKalimba(kalimba: Kalimba, id: number, x: number, y: number) {
  'worklet';
  const finger: Finger = { id, x, y, on: { what: 'cloth' }, speed: 0, way: 0, since: 0, rests: 0 };
  kalimba.fingers.push(finger);
  meet(kalimba, finger, find(kalimba, x, y), true);
}

/** The thumb has drawn over the end of a tine: a quick one is heard as one loud note, a slow one lets the tine go anew. */
function slipOff(kalimba: Kalimba, finger: Finger, at: number) {
  'worklet';
  const speed = Math.max(finger.speed, finger.way / 0.016 / 2);
  if (finger.since > ONE_PLUCK) pluck(kalimba, at, loudnessOf(speed));
  else if (loudnessOf(speed) > 0.7) {
    kalimba.tines[at].strength = 1;
    kalimba.events.push({ what: 'louder', at, loud: loudnessOf(speed) });
  }
}

/** A quick finger is asked at each few points of its way, so that it leaves no tine out. */
export function moveKalimba(kalimba: Kalimba, id: number, x: number, y: number) {
  'worklet';
  const finger = kalimba.fingers.find((one) => one.id === id);
  if (!finger) return;
  const { x: fromX, y: fromY } = finger;
  const far = Math.hypot(x - fromX, y - fromY);
  finger.way += far;
  if (far > 1.5) finger.rests = 0;
  const steps = partsOf(x - fromX, y - fromY, 6);
  for (let step = 1; step <= steps; step++) {
    finger.x = lerp(fromX, x, step / steps);
    finger.y = lerp(fromY, y, step / steps);
    const on = find(kalimba, finger.x, finger.y);
    if (same(on, finger.on)) continue;
    if (finger.on.what === 'tine' && on.what !== 'tine') slipOff(kalimba, finger, finger.on.at);
    meet(kalimba, finger, on, false);
  }
}

export function leaveKalimba(kalimba: Kalimba, id: number) {
  'worklet';
  const finger = kalimba.fingers.find((one) => one.id === id);
  if (!finger) return;
  kalimba.fingers = kalimba.fingers.filter((one) => one !== finger);
  if (finger.on.what === 'hole' && !kalimba.fingers.some(({ on }) => on.what === 'hole'))
    kalimba.events.push({ what: 'hand', covers: false });
}

/** Burns a tune into the wood, dot by dot. */
function burn(kalimba: Kalimba, tines: number[]) {
  'worklet';
  kalimba.burnt = tines;
  kalimba.glow = tines.map(() => 0);
  kalimba.burning = 0;
  kalimba.events.push({ what: 'burns' });
}

function hold(kalimba: Kalimba, finger: Finger, dt: number) {
  'worklet';
  finger.speed = lerp(finger.speed, finger.way / dt, 0.5);
  finger.way = 0;
  finger.since += dt;
  const before = finger.rests;
  finger.rests += dt;
  if (finger.on.what !== 'tine') return;
  const tine = kalimba.tines[finger.on.at];
  if (finger.rests < REST_SECONDS) return;
  tine.press += (1 - tine.press) * (1 - Math.exp(-dt / 0.08));
  tine.strength *= Math.exp(-dt / 0.06);
  if (before < REST_SECONDS) kalimba.events.push({ what: 'rest', at: finger.on.at });
}

function smoulder(kalimba: Kalimba, dt: number) {
  'worklet';
  const { burnt, glow } = kalimba;
  if (kalimba.burning < burnt.length) {
    const before = Math.floor(kalimba.burning);
    kalimba.burning = Math.min(burnt.length, kalimba.burning + dt / BURN_SECONDS);
    for (let dot = before; dot < Math.floor(kalimba.burning); dot++) glow[dot] = 1;
    if (kalimba.burning === burnt.length) {
      kalimba.events.push({ what: 'burnt' });
      onBurnt(kalimba.talk);
    }
    kalimba.busy = true;
  }
  for (let dot = 0; dot < glow.length; dot++) {
    if (glow[dot] === 0) continue;
    glow[dot] = glow[dot] < 0.02 ? 0 : glow[dot] * Math.exp(-dt / 0.5);
    kalimba.busy = true;
  }
}

/** What happens of itself: the mouse plays, a tune that is over goes into the wood. */
function converse(kalimba: Kalimba, dt: number) {
  'worklet';
  const { talk, burnt } = kalimba;
  const { play, says } = talk;
  const due = sing(talk, dt);
  for (const [n, { note }] of due.entries()) {
    const dot = says?.what === 'tune' ? says.next - due.length + n : burnt.length;
    // Nobody plays each note alike; the first of a phrase leans on it.
    const loud = says && says.next - due.length + n === 0 ? 0.5 : 0.36 + 0.08 * ((3 * note + n) % 2);
    if (dot < burnt.length) playDot(kalimba, dot, loud, 'mouse');
    else pluck(kalimba, tineOfRank(note), loud, 'mouse');
  }
  const over = take(talk, dt);
  if (over) {
    kalimba.events.push({ what: 'over', item: over.over });
    burn(kalimba, talk.play.last);
  }
  follow(kalimba, play);
}

function stepMouse({ mouse, talk, covered, still }: Kalimba, dt: number) {
  'worklet';
  mouse.stays = talk.says ? LISTENS_FOR : Math.max(0, mouse.stays - dt);
  const hides = covered > 0.2 || mouse.stays === 0;
  mouse.up = still ? (hides ? 0 : 1) : approach(mouse.up, hides ? 0 : 1, dt, covered > 0.2 ? 0.05 : 0.25);
  mouse.looks = approach(mouse.looks, mouse.turns, dt, 0.12);
  mouse.seconds += dt;
  return mouse.up > 0;
}

export function stepKalimba(kalimba: Kalimba, dt: number) {
  'worklet';
  kalimba.busy = kalimba.fingers.length > 0;
  for (const finger of kalimba.fingers) hold(kalimba, finger, dt);
  for (let at = 0; at < kalimba.tines.length; at++) {
    const tine = kalimba.tines[at];
    if (tine.rung < RING_SECONDS) {
      tine.rung += dt;
      kalimba.busy = true;
    }
    if (tine.spark > 0) {
      tine.spark = approach(tine.spark, 0, dt, 0.3);
      kalimba.busy = true;
    }
    const held = kalimba.fingers.some(({ on, rests }) => on.what === 'tine' && on.at === at && rests >= REST_SECONDS);
    if (held || tine.press === 0) continue;
    tine.press = tine.press < 0.01 ? 0 : tine.press * Math.exp(-dt / 0.03);
    kalimba.busy = true;
  }
  const hand = kalimba.fingers.some(({ on }) => on.what === 'hole') ? 1 : 0;
  if (Math.abs(hand - kalimba.covered) > 0.01) {
    kalimba.covered = lerp(hand, kalimba.covered, Math.exp(-dt / 0.06));
    kalimba.busy = true;
  }
  for (const wave of kalimba.waves) wave.age += dt;
  if (kalimba.waves.length > 0 && kalimba.waves[0].age > WAVE_SECONDS) kalimba.waves.shift();
  smoulder(kalimba, dt);
  converse(kalimba, dt);
  if (stepMouse(kalimba, dt) || hasMore(kalimba.talk)) kalimba.busy = true;
  if (kalimba.called !== undefined && kalimba.calledFor < SHIMMER_SECONDS) {
    kalimba.calledFor += dt;
    kalimba.calls += (1 - kalimba.calls) * (1 - Math.exp(-dt / 0.09));
    kalimba.busy = true;
  }
}

export function resting({ busy, waves }: Kalimba) {
  'worklet';
  return !busy && waves.length === 0;
}
