import { approach } from '@/kit/numbers/motion';
import { clamp, hash01 } from '@/kit/numbers/random';
import type { Busy, Room } from '../../shared/stage/room';
import { CLAPPER, LEAF_DEEP, LENGTHS, PLATE, RING, SWINGS, TUBE } from './looks';
import { WINDOWS } from './valley';

export type ChimeEvent =
  /** A tube was touched by the clapper, barely (0) or hard (1). */
  | { what: 'ring'; at: number; loud: number }
  /** The gust has come to the chimes next door (0), or to those down the valley (1). */
  | { what: 'answer'; from: 0 | 1; loud: number; kept: Partial<Kept> }
  | { what: 'length'; at: number; step: number; kept: Partial<Kept> }
  | { what: 'gust'; loud: number }
  /** One more gust has gone by; with the third it is dusk. */
  | { what: 'gone' | 'dusk' | 'morning' | 'hung'; kept: Partial<Kept> }
  /** Wings: somebody comes, or is blown away. */
  | { what: 'bird'; comes: boolean }
  /** A young one has left the nest. */
  | { what: 'flies'; kept: Partial<Kept> };

export type Matter = 0 | 1 | 2;

export type Kept = {
  round: number;
  steps: number[];
  matters: Matter[];
  /** The lit windows, by their numbers. */
  lit: number[];
  gone: number;
  dusk: boolean;
  /** Whether the ends of the tubes and the plate have been tried. */
  tuned: boolean;
  hung: boolean;
  /** Who still sits in the nest today, and how many have flown from it in all. */
  young: number;
  flown: number;
};

export const FIRST: Kept = {
  round: 0,
  steps: [4, 7, 2, 5, 1, 0],
  matters: [0, 0, 0, 0, 0, 0],
  lit: [],
  gone: 0,
  dusk: false,
  tuned: false,
  hung: false,
  young: 2,
  flown: 0,
};

/** Where the middle of the plate is on the screen, and how many points one of the chimes' own takes. */
export type Place = {
  x: number;
  y: number;
  scale: number;
  width: number;
  height: number;
  /** Where its cord begins, under the title. */
  hangs: number;
};

export function placeChimes({ width, height, top, bottom }: Pick<Room, 'width' | 'height' | 'top' | 'bottom'>): Place {
  const room = Math.min(height, bottom + 6) - top - 64;
  const scale = Math.max(0.01, Math.min((width - 40) / 300, room / 602));
  return { x: width / 2, y: top + 104 * scale + 0.12 * Math.max(0, room - 542 * scale), scale, width, height, hangs: top - 12 };
}

export const busyOn = ({ y, scale }: Place): Busy => ({ top: y - 130 * scale, bottom: y + (LEAF_DEEP + 120) * scale });

type Finger = {
  id: number;
  on: 'air' | 'leaf' | 'end';
  x: number;
  y: number;
  /** Where it was a step ago, how far it has come, for how long, and points a second. */
  before: number;
  from: number;
  age: number;
  speed: number;
  blew: boolean;
};

/** Who builds a nest on the plate: how far it has come, and for how long the air has been quiet. */
export type Bird = { here: number; comes: boolean; quiet: number };

/** Something that hangs: where it is beside its place of rest, and behind it, and how fast. */
type Hung = { x: number; z: number; vx: number; vz: number };
export type Tube = Hung & {
  /** Where it hangs in the ring. */
  around: number;
  matter: Matter;
  step: number;
  /** In points; between two steps while a finger draws at it. */
  length: number;
  rung: number;
  loud: number;
};
export type Gust = {
  age: number;
  way: -1 | 1;
  strength: number;
  told: number;
  /** Whether it has asked the young ones to come along. */
  asked: boolean;
  /** Of those that come in a flurry only the first counts. */
  counts: boolean;
};
/** A tone that the wind carries to a window. */
export type Mote = { at: number; window: number; age: number; life: number };

export type Chimes = Omit<Kept, 'steps' | 'matters' | 'lit'> & {
  place: Place;
  still: boolean;
  fingers: Finger[];
  bird: Bird;
  /** Seconds since the last young one left; long ago at first. */
  flight: number;
  /** Seconds since a hand was here. */
  idle: number;
  tubes: Tube[];
  clapper: Hung;
  leaf: Hung;
  /** A finger holds the leaf there, or the end of a tube. */
  tugs?: { x: number; z: number };
  draws: number;
  gusts: Gust[];
  /** The breath of the air when nobody blows: 1 in the morning, almost 0 at night. */
  air: number;
  wind: number;
  motes: Mote[];
  /** How bright each window is, and how many tones have been sent. */
  lights: number[];
  sent: number;
  /** The chimes next door and in the valley: how far they swing. */
  answers: [number, number];
  time: number;
  events: ChimeEvent[];
};

/** When a gust comes next door, and down the valley. */
export const ARRIVES = [2, 4.6] as const;
const GONE = 7.5;
const FLURRY = 2.2;
const MOST = 7;
const WIND = { push: 620, flutter: 1050, across: 950 };

/** From this day on there are young birds; how strong a wind they dare to fly in, and the seconds that it takes them to the fence. */
export const FLEDGES = 2;
const SOFT = 0.5;
export const FLIGHT = 4.5;

/** So long it plays on by itself. */
const ALONE = 900;

/** The air of this hour: fresh in the morning, almost still at night. */
export const airAt = (hour: number) => 0.1 + 0.9 * clamp(1 - Math.abs(hour - 9) / 12, 0, 1);

export function newChimes(
  { steps, matters, lit, ...kept }: Kept,
  place: Place,
  still: boolean,
  air = airAt(new Date().getHours()),
): Chimes {
  return {
    ...kept,
    place,
    still,
    fingers: [],
    bird: { here: kept.dusk ? 1 : 0, comes: kept.dusk, quiet: 0 },
    flight: FLIGHT,
    idle: 9,
    tubes: steps.map((step, at) => ({
      around: (Math.PI / 3) * at + 0.175,
      matter: matters[at],
      step,
      length: LENGTHS[step],
      x: 0,
      z: 0,
      vx: 0,
      vz: 0,
      rung: 9,
      loud: 0,
    })),
    clapper: { x: 0, z: 0, vx: 0, vz: 0 },
    leaf: { x: 0, z: 0, vx: 0, vz: 0 },
    draws: -1,
    gusts: [],
    air,
    wind: 0,
    motes: [],
    lights: WINDOWS.map((_, at) => (lit.includes(at) ? 1 : 0)),
    sent: lit.length,
    answers: [0, 0],
    time: 0,
    events: [],
  };
}

const keptOf = ({ round, tubes, lights, gone, dusk, tuned, hung, young, flown }: Chimes): Kept => {
  'worklet';
  return {
    round,
    steps: tubes.map(({ step }) => step),
    matters: tubes.map(({ matter }) => matter),
    lit: lights.flatMap((light, at) => (light > 0 ? at : [])),
    gone,
    dusk,
    tuned,
    hung,
    young,
    flown,
  };
};

/** A hand swipes over the air: points a second. */
export function blow(chimes: Chimes, speed: number) {
  'worklet';
  const strength = clamp(Math.abs(speed) / 1500, 0.15, 1);
  const last = chimes.gusts[chimes.gusts.length - 1];
  // A swipe that goes on makes the same gust stronger.
  if (last && last.age < 0.35) last.strength = Math.max(last.strength, strength);
  else {
    const counts = last === undefined || last.age > FLURRY;
    if (chimes.gusts.length >= MOST) return;
    chimes.gusts.push({ age: 0, way: speed < 0 ? -1 : 1, strength, told: 0, asked: false, counts });
    chimes.events.push({ what: 'gust', loud: strength });
  }
  const { bird } = chimes;
  bird.quiet = 0;
  if (!bird.comes || strength < 0.3) return;
  bird.comes = false;
  chimes.events.push({ what: 'bird', comes: false });
}

/** All places are in the chimes' points, from the middle of the plate. */
export function tugLeaf(chimes: Chimes, x: number, y: number) {
  'worklet';
  chimes.tugs = { x: clamp(x, -150, 150), z: clamp(y - LEAF_DEEP - 40, -60, 60) };
}

export function tubeAt({ tubes }: Chimes, x: number, y: number) {
  'worklet';
  let found = -1;
  for (let at = 0; at < tubes.length; at++) {
    const { around, length } = tubes[at];
    const far = Math.abs(x - RING.r * Math.cos(around));
    if (far < 24 && Math.abs(y - RING.top - length) < 46 && (found < 0 || Math.sin(around) > Math.sin(tubes[found].around))) found = at;
  }
  return found;
}

export function drawTube(chimes: Chimes, at: number, y: number) {
  'worklet';
  chimes.draws = at;
  const tube = chimes.tubes[at];
  tube.length = clamp(y - RING.top, LENGTHS[LENGTHS.length - 1] - 8, LENGTHS[0] + 8);
  let step = 0;
  for (let n = 1; n < LENGTHS.length; n++) if (Math.abs(LENGTHS[n] - tube.length) < Math.abs(LENGTHS[step] - tube.length)) step = n;
  if (step === tube.step) return;
  tube.step = step;
  chimes.tuned = true;
  chimes.events.push({ what: 'length', at, step, kept: keptOf(chimes) });
}

export function leaveChimes(chimes: Chimes) {
  'worklet';
  chimes.tugs = undefined;
  chimes.draws = -1;
}

function swing(hung: Hung, pull: number, drag: number, x: number, z: number, dt: number) {
  'worklet';
  hung.vx = (hung.vx + (x - pull * hung.x) * dt) * Math.exp(-drag * dt);
  hung.vz = (hung.vz + (z - pull * hung.z) * dt) * Math.exp(-drag * dt);
  hung.x += hung.vx * dt;
  hung.z += hung.vz * dt;
}

/** A strong gust carries its tones over the near houses to the far hills; only a soft one lights those in front. */
function darkWindow({ gusts, lights, motes }: Chimes) {
  'worklet';
  let carries = 0.35;
  for (const { strength, age } of gusts) carries = Math.max(carries, strength * Math.exp(-0.06 * age));
  const hill = Math.min(3, 5 * (1 - carries));
  let found = -1;
  let nearest = 1.2;
  for (let at = 0; at < lights.length; at++) {
    const far = Math.abs(WINDOWS[at].hill - hill);
    if (far >= nearest || lights[at] > 0 || motes.some(({ window }) => window === at)) continue;
    nearest = far;
    found = at;
  }
  return found;
}

function ring(chimes: Chimes, at: number, loud: number) {
  'worklet';
  const tube = chimes.tubes[at];
  tube.loud = Math.max(loud, tube.loud * Math.exp(-0.9 * tube.rung));
  tube.rung = 0;
  chimes.events.push({ what: 'ring', at, loud });
  // What the air plays by itself lights nothing: the village is the hand's.
  const asked = chimes.gusts.length + chimes.fingers.length > 0 || chimes.idle < 4;
  if (!asked || chimes.motes.length >= 24) return;
  const window = darkWindow(chimes);
  if (window < 0) return;
  chimes.sent++;
  chimes.motes.push({ at, window, age: 0, life: 2 + 0.9 * (3 - WINDOWS[window].hill) + 0.5 * hash01(chimes.sent) });
}

/** A finger flicks a tube: it rings at once, and swings. */
export function flick(chimes: Chimes, at: number, loud: number) {
  'worklet';
  const tube = chimes.tubes[at];
  chimes.idle = 0;
  tube.vx += (tube.around < Math.PI ? 1.2 : -1.2) * loud * SWINGS[tube.matter].light;
  tube.vz -= 0.8 * loud;
  ring(chimes, at, loud);
}

/** Others are hung up: of glass, of bamboo, and then some of each. */
export function hangOthers(chimes: Chimes) {
  'worklet';
  const { tubes, events } = chimes;
  const [{ matter }] = tubes;
  const mixed = tubes.some((tube) => tube.matter !== matter);
  tubes.forEach((tube, at) => {
    'worklet';
    tube.matter = (mixed ? 0 : matter === 2 ? at % 3 : matter + 1) as Matter;
    tube.vx += 0.5 * (at % 2 ? 1 : -1);
  });
  chimes.hung = true;
  events.push({ what: 'hung', kept: keptOf(chimes) });
}

/** For screen readers and keyboards: the next length. */
export function tuneTube(chimes: Chimes, at: number) {
  'worklet';
  const tube = chimes.tubes[at];
  tube.step = (tube.step + 1) % LENGTHS.length;
  chimes.tuned = true;
  chimes.events.push({ what: 'length', at, step: tube.step, kept: keptOf(chimes) });
}

/** The lamps go out, and the wind has the whole day before it. */
export function nextMorning(chimes: Chimes) {
  'worklet';
  if (!chimes.dusk) return;
  chimes.dusk = false;
  chimes.round++;
  chimes.young = 2;
  chimes.gone = 0;
  chimes.sent = 0;
  chimes.lights.fill(0);
  chimes.motes = [];
  chimes.gusts = [];
  chimes.events.push({ what: 'morning', kept: keptOf(chimes) });
}

function bodyAt({ tubes }: Chimes, x: number, y: number) {
  'worklet';
  let found = -1;
  for (let at = 0; at < tubes.length; at++) {
    const { around, length } = tubes[at];
    if (Math.abs(x - RING.r * Math.cos(around)) > 22 || y < RING.top || y > RING.top + length) continue;
    if (found < 0 || Math.sin(around) > Math.sin(tubes[found].around)) found = at;
  }
  return found;
}

export function touchChimes(chimes: Chimes, id: number, pointX: number, pointY: number) {
  'worklet';
  const { place } = chimes;
  const [x, y] = [(pointX - place.x) / place.scale, (pointY - place.y) / place.scale];
  chimes.idle = 0;
  if (Math.abs(x) < PLATE.width / 2 && Math.abs(y) < 34) return hangOthers(chimes);
  const finger: Finger = { id, on: 'air', x: pointX, y: pointY, before: pointX, from: pointX, age: 0, speed: 0, blew: false };
  chimes.fingers.push(finger);
  if (Math.hypot(x - chimes.leaf.x, 0.6 * (y - LEAF_DEEP - 50)) < 50) {
    finger.on = 'leaf';
    tugLeaf(chimes, x, y);
    return;
  }
  const end = tubeAt(chimes, x, y);
  const body = end < 0 ? bodyAt(chimes, x, y) : end;
  if (body >= 0) flick(chimes, body, 0.45 + 0.25 * clamp((y - RING.top) / chimes.tubes[body].length, 0, 1));
  if (end < 0) return;
  finger.on = 'end';
  chimes.draws = end;
}

export function moveChimes(chimes: Chimes, id: number, pointX: number, pointY: number) {
  'worklet';
  const finger = chimes.fingers.find((one) => one.id === id);
  if (!finger) return;
  const { place } = chimes;
  finger.x = pointX;
  const [x, y] = [(pointX - place.x) / place.scale, (pointY - place.y) / place.scale];
  if (finger.on === 'leaf') return tugLeaf(chimes, x, y);
  if (finger.on !== 'end') return;
  // Who goes across means the wind.
  if (Math.abs(pointX - finger.from) > 30) {
    finger.on = 'air';
    chimes.draws = -1;
  } else if (Math.abs(pointY - finger.y) > 8) drawTube(chimes, chimes.draws, y);
}

export function leaveFinger(chimes: Chimes, id: number) {
  'worklet';
  const finger = chimes.fingers.find((one) => one.id === id);
  if (!finger) return;
  chimes.fingers = chimes.fingers.filter((one) => one !== finger);
  const far = finger.x - finger.from;
  // A flick may be over before the next frame.
  if (finger.on === 'air' && !finger.blew && Math.abs(far) > 40) blow(chimes, far / Math.max(finger.age, 0.05));
  if (chimes.fingers.length === 0) leaveChimes(chimes);
}

function stepFingers(chimes: Chimes, dt: number) {
  'worklet';
  for (const finger of chimes.fingers) {
    finger.age += dt;
    finger.speed += ((finger.x - finger.before) / dt - finger.speed) * (1 - Math.exp(-30 * dt));
    finger.before = finger.x;
    if (finger.on !== 'air' || Math.abs(finger.speed) < 260) continue;
    finger.blew = true;
    blow(chimes, finger.speed);
  }
}

/** It comes when the air has been quiet for a while, and stays until it is blown away. */
function stepBird(chimes: Chimes, dt: number) {
  'worklet';
  const { bird, gone, round, dusk } = chimes;
  bird.quiet += dt;
  bird.here = approach(bird.here, bird.comes ? 1 : 0, dt, bird.comes ? 0.45 : 0.3);
  if (bird.comes || bird.quiet < (dusk ? 1.5 : 6) || (gone === 0 && round === 0)) return;
  bird.comes = true;
  chimes.events.push({ what: 'bird', comes: true });
}

/** Young birds dare to fly in a soft wind only, one at a time. */
function stepYoung(chimes: Chimes, dt: number) {
  'worklet';
  chimes.flight = Math.min(FLIGHT, chimes.flight + dt);
  for (const gust of chimes.gusts) {
    // By then it is known how strong it will be.
    if (gust.asked || gust.age < 0.7) continue;
    gust.asked = true;
    if (chimes.round < FLEDGES || chimes.young === 0 || chimes.dusk || chimes.flight < FLIGHT) continue;
    if (chimes.gusts.some(({ strength }) => strength > SOFT)) continue;
    chimes.young--;
    chimes.flown++;
    chimes.flight = 0;
    chimes.events.push({ what: 'flies', kept: keptOf(chimes) });
  }
}

/** The clapper touches what it reaches. */
function meet(chimes: Chimes) {
  'worklet';
  const { clapper, tubes } = chimes;
  for (let at = 0; at < tubes.length; at++) {
    const tube = tubes[at];
    const deep = CLAPPER.deep - RING.top;
    const dx = RING.r * Math.cos(tube.around) + tube.x * deep - clapper.x;
    const dz = RING.r * Math.sin(tube.around) + tube.z * deep - clapper.z;
    const far = Math.hypot(dx, dz);
    const into = CLAPPER.r + TUBE.r - far;
    if (into <= 0) continue;
    const [nx, nz] = [dx / far, dz / far];
    clapper.x -= nx * into;
    clapper.z -= nz * into;
    const { light, bounce } = SWINGS[tube.matter];
    const speed = (clapper.vx - tube.vx * deep) * nx + (clapper.vz - tube.vz * deep) * nz;
    if (speed <= 0) continue;
    clapper.vx -= (1.45 - 0.2 * light) * speed * nx;
    clapper.vz -= (1.45 - 0.2 * light) * speed * nz;
    tube.vx += (bounce * speed * nx) / deep;
    tube.vz += (bounce * speed * nz) / deep;
    if (speed > 7) ring(chimes, at, clamp(speed / 250, 0.03, 1));
  }
}

const GUSTS = 3;

function pass(chimes: Chimes) {
  'worklet';
  chimes.gone++;
  const dusk = chimes.gone >= GUSTS && !chimes.dusk;
  if (dusk) chimes.dusk = true;
  chimes.events.push({ what: dusk ? 'dusk' : 'gone', kept: keptOf(chimes) });
}

export function stepChimes(chimes: Chimes, dt: number) {
  'worklet';
  stepFingers(chimes, dt);
  const { gusts, leaf, clapper, tubes, motes, lights } = chimes;
  chimes.time += dt;
  chimes.idle += dt;
  const air = chimes.air * clamp(1 - (chimes.idle - ALONE) / 20, 0, 1);
  const t = chimes.time;
  let wind = air * 185 * (0.5 * Math.sin(0.53 * t) + Math.sin(2.7 * t + 2) * Math.sin(0.23 * t) ** 2);
  let across = air * 170 * Math.sin(2.3 * t + 1) * Math.sin(0.19 * t + 1) ** 2;
  for (const gust of gusts) {
    gust.age += dt;
    // It comes fast, flutters, and is through.
    const push = gust.strength * Math.min(1, 6 * gust.age) * Math.exp(-0.62 * gust.age);
    wind += gust.way * push * (WIND.push + WIND.flutter * Math.sin(4.6 * gust.age));
    across += push * WIND.across * Math.sin(3.7 * gust.age + 9 * gust.strength);
    for (const at of [0, 1] as const) {
      if (gust.told === at && gust.age >= ARRIVES[at]) {
        gust.told = at + 1;
        chimes.answers[at] = Math.max(chimes.answers[at], gust.strength);
        chimes.events.push({ what: 'answer', from: at, loud: gust.strength * (at ? 0.25 : 0.5), kept: keptOf(chimes) });
      }
    }
    if (gust.age >= GONE && gust.counts) pass(chimes);
  }
  chimes.gusts = gusts.filter(({ age }) => age < GONE);
  chimes.wind += (wind / 1100 - chimes.wind) * (1 - Math.exp(-8 * dt));
  chimes.answers[0] *= Math.exp(-0.45 * dt);
  chimes.answers[1] *= Math.exp(-0.45 * dt);

  // The leaf takes the wind, and draws the clapper with it.
  if (chimes.tugs) {
    leaf.vx = 14 * (chimes.tugs.x - leaf.x);
    leaf.vz = 14 * (chimes.tugs.z - leaf.z);
    leaf.x += leaf.vx * dt;
    leaf.z += leaf.vz * dt;
  } else {
    // The higher it flies, the more its cord holds it back.
    const high = 9 * (1 + (leaf.x * leaf.x + leaf.z * leaf.z) / 16000);
    swing(leaf, high, 0.5, wind + 5 * clapper.x, across + 5 * clapper.z, dt);
  }
  swing(clapper, 24, 0.3, 0.3 * wind + 10.5 * leaf.x, 0.3 * across + 10.5 * leaf.z, dt);
  for (const tube of tubes) {
    const pull = 5200 / tube.length;
    const { light, drag } = SWINGS[tube.matter];
    swing(tube, pull, drag, (0.09 * light * wind) / tube.length, (0.09 * light * across) / tube.length, dt);
    tube.rung += dt;
    if (chimes.tubes[chimes.draws] !== tube) tube.length += (LENGTHS[tube.step] - tube.length) * (1 - Math.exp(-14 * dt));
  }
  meet(chimes);
  stepBird(chimes, dt);
  stepYoung(chimes, dt);

  for (const mote of motes) {
    mote.age += dt;
    if (mote.age >= mote.life) lights[mote.window] = Math.max(lights[mote.window], 0.01);
  }
  chimes.motes = motes.filter(({ age, life }) => age < life);
  for (let at = 0; at < lights.length; at++) if (lights[at] > 0 && lights[at] < 1) lights[at] = Math.min(1, lights[at] + 1.4 * dt);
}

export function resting({ idle, gusts, motes, clapper, leaf, tubes, bird, flight }: Chimes) {
  'worklet';
  if (idle < ALONE + 20 || flight < FLIGHT || gusts.length + motes.length > 0 || (bird.here > 0 && bird.here < 1)) return false;
  return [clapper, leaf, ...tubes].every(({ vx, vz }) => Math.abs(vx) + Math.abs(vz) < 0.5);
}
