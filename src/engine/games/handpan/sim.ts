import { clamp } from '@/kit/numbers/random';
import { hasEnded, type Recital, recite, type Sung, stepRecital } from '../../shared/voice/call';
import { edgeOf, FIELDS, KINSHIP, type Place } from './layout';
import { patternOf, type Step } from './patterns';

/** Where a hand came down: on a note, near its edge (an octave higher), on the steel between, or beside the pan. */
export type Spot = { what: 'note' | 'octave'; at: number } | { what: 'steel' } | { what: 'room' };

export type Kept = {
  round: number;
  /** How much each field has been played: the steel keeps that as a colour. */
  heat: number[];
  /** What the hands play this evening, and what they played on the last one. */
  tune: Sung[];
  last: Sung[];
  /** The light has gone out, and the night has come. */
  out: boolean;
  night: boolean;
};

export type PanEvent =
  /** `lit` if the light stood there. */
  | { what: 'note' | 'octave'; at: number; loud: number; lit: boolean; kept: Partial<Kept> }
  /** A relative has begun to hum along, or the moth has touched a moon. */
  | { what: 'hum' | 'moth'; at: number; loud: number }
  | { what: 'hush'; at: number }
  | { what: 'tock'; loud: number }
  /** The light has come to the next field. */
  | { what: 'step'; at: number; high: boolean }
  /** The hands were wherever the light was, a whole round long. */
  | { what: 'whole' }
  | { what: 'out'; kept: Partial<Kept> }
  /** The last tone has faded, and the last moon stands in the steel. */
  | { what: 'silent'; kept: Partial<Kept> }
  /** The moth has sat down. */
  | { what: 'sits' }
  | { what: 'day'; kept: Partial<Kept> };

export type Tone = {
  /** How much rings of the note and of its octave, from 0 to 1, and for how long already. */
  full: number;
  high: number;
  rung: number;
  /** What it takes over from a relative, little by little. */
  wakes: number;
  heat: number;
  /** How clearly the moon stands in it. */
  moon: number;
};

export type Wave = { x: number; y: number; age: number; loud: number; fine: number };

/** Where it is or was a moment ago, in radii, the field below it, and the seconds that it has rested there. */
type Finger = { id: number; x: number; y: number; at: number; since: number };

export type Handpan = Kept & {
  place: Place;
  still: boolean;
  tones: Tone[];
  waves: Wave[];
  fingers: Finger[];
  /** The light: its steps, one a beat; beats since it began and since somebody followed it; which steps were caught in this round. */
  walk: { steps: Step[]; beats: number; since: number; light: number; caught: boolean[] };
  /** Whether a hand has played in this visit, and the seconds since it did. */
  played: boolean;
  quiet: number;
  /** How far the evening has come, from 0 to 1. */
  evening: number;
  moth: { x: number; y: number; flaps: number; here: number; song: Recital };
  time: number;
  events: PanEvent[];
};

export const FIRST: Kept = { round: 0, heat: [], tune: [], last: [], out: false, night: false };

export const WAVE_SECONDS = 1.5;
const BEAT_SECONDS = 0.62;
const ROUNDS = 4;
/** A light that nobody follows stands still after so many beats. */
const PATIENCE = 60;
const FADES = 0.44;
/** After so many seconds without a hand the room comes back; later as long as the light invites. */
const LISTEN = 2.2;
const WATCH = 6;
const SILENT = 0.035;
/** A finger that moves farther than this doesn't rest, and hushes nothing. */
const TREMBLES = 0.03;
export const REMEMBERED = 24;
/** So many notes the moth learns. */
const LEARNT = 8;
const MOTH_HOME = { x: 1.25, y: -1.5 };

const mothSong = (tune: readonly Sung[]) => {
  'worklet';
  return recite(tune.slice(-LEARNT), 1.6);
};

/** The field that was played most. */
export function favourite(tune: readonly Sung[]) {
  'worklet';
  const counts = FIELDS.map(() => 0);
  for (const { note } of tune) counts[note]++;
  return counts.indexOf(Math.max(...counts));
}

export function newPan({ round, heat, tune, last, out, night }: Kept, place: Place, still: boolean): Handpan {
  const steps = patternOf(round, last);
  const home = FIELDS[favourite(tune)];
  return {
    round,
    heat,
    tune,
    last,
    out,
    night,
    place,
    still,
    tones: FIELDS.map((_, at) => ({ full: 0, high: 0, rung: 9, wakes: 0, heat: heat[at] ?? 0, moon: night ? 1 : 0 })),
    waves: [],
    fingers: [],
    walk: { steps, beats: 0, since: 0, light: out || night ? 0 : 1, caught: steps.map(() => false) },
    played: false,
    quiet: 0,
    evening: night ? 1 : 0,
    moth: { ...(night ? home : MOTH_HOME), flaps: 0, here: night ? 1 : 0, song: recite([]) },
    time: 0,
    events: [],
  };
}

/** The place is in radii of the shell, from its middle. */
export function spotAt(x: number, y: number): Spot {
  'worklet';
  for (let at = 0; at < FIELDS.length; at++) {
    const { x: mx, y: my, r } = FIELDS[at];
    const far = Math.hypot(x - mx, y - my) / r;
    if (far < 1.12) return { what: far < 0.68 ? 'note' : 'octave', at };
  }
  return Math.hypot(x, y) < 1 ? { what: 'steel' } : { what: 'room' };
}

/** The lamp is lit again, and the light has something new in mind. */
export function wakeDay(pan: Handpan) {
  'worklet';
  if (!pan.night) return;
  pan.night = false;
  pan.out = false;
  pan.round++;
  pan.last = pan.tune;
  pan.tune = [];
  pan.played = false;
  // Steel forgets a little over night.
  for (const tone of pan.tones) tone.heat *= 0.8;
  pan.heat = pan.tones.map(({ heat }) => heat);
  const steps = patternOf(pan.round, pan.last);
  pan.walk = { steps, beats: 0, since: 0, light: 1, caught: steps.map(() => false) };
  pan.quiet = 0;
  const { round, last, tune, heat, out, night } = pan;
  pan.events.push({ what: 'day', kept: { round, last, tune, heat, out, night } });
}

/** Which step of the light this hand has met: the one where it stands, or the one that it leaps to. */
function stepMet({ walk }: Handpan, at: number) {
  'worklet';
  const { steps, beats, light } = walk;
  if (light < 1) return -1;
  const now = Math.floor(beats);
  const here = now % steps.length;
  const next = (now + 1) % steps.length;
  if (beats - now > 0.62 && steps[next].some((place) => place.at === at)) return next;
  return steps[here].some((place) => place.at === at) ? here : -1;
}

function follow(pan: Handpan, at: number) {
  'worklet';
  const met = stepMet(pan, at);
  if (met < 0) return false;
  const { caught } = pan.walk;
  caught[met] = true;
  if (caught.every((one) => one)) {
    caught.fill(false);
    for (const tone of pan.tones) tone.wakes = Math.max(tone.wakes, 0.55);
    pan.waves.push({ x: 0, y: 0, age: 0, loud: 1, fine: 0.6 });
    pan.events.push({ what: 'whole' });
  }
  return true;
}

function remember(pan: Handpan, at: number) {
  'worklet';
  const before = pan.tune[pan.tune.length - 1];
  const tune = pan.tune.slice(1 - REMEMBERED);
  // A pause for thought is no part of the tune.
  if (before) tune[tune.length - 1] = { note: before.note, seconds: clamp(pan.quiet, 0.14, 1.1) };
  tune.push({ note: at, seconds: 1 });
  pan.tune = tune;
}

function strike(pan: Handpan, x: number, y: number, spot: Spot, loud: number) {
  'worklet';
  if (spot.what === 'room') return -1;
  const on = spot.what !== 'steel';
  wakeDay(pan);
  if (pan.waves.length > 3) pan.waves.shift();
  pan.waves.push({ x, y, age: 0, loud: on ? loud : 0.45 * loud, fine: spot.what === 'note' ? 1 : 1.9 });
  if (spot.what === 'steel') {
    pan.quiet = Math.min(pan.quiet, 1);
    pan.events.push({ what: 'tock', loud });
    return -1;
  }
  const { at, what } = spot;
  const tone = pan.tones[at];
  remember(pan, at);
  pan.played = true;
  pan.quiet = 0;
  pan.walk.since = Math.max(pan.walk.since, 0.001);
  tone.rung = 0;
  if (what === 'note') tone.full = Math.max(tone.full, loud);
  tone.high = Math.max(tone.high, what === 'octave' ? loud : 0.25 * loud);
  tone.heat = Math.min(1, tone.heat + 0.1 * (1 - 0.6 * tone.heat) * (0.5 + loud));
  pan.heat = pan.tones.map(({ heat }) => heat);
  const lit = follow(pan, at);
  pan.events.push({ what, at, loud, lit, kept: { tune: pan.tune, heat: pan.heat } });
  for (let other = 0; other < FIELDS.length; other++) {
    const share = KINSHIP[at][other] * loud * (lit ? 1.5 : 1);
    if (share < 0.05 || pan.tones[other].full > share) continue;
    pan.tones[other].wakes = Math.max(pan.tones[other].wakes, share);
    pan.events.push({ what: 'hum', at: other, loud: share });
  }
  return at;
}

/** The middle of a field is its loudest place. */
function loudAt(x: number, y: number, spot: Spot) {
  'worklet';
  if (spot.what !== 'note') return 0.7;
  const { x: mx, y: my, r } = FIELDS[spot.at];
  return 0.92 - (0.55 * Math.hypot(x - mx, y - my)) / r;
}

export function touchPan(pan: Handpan, id: number, pointX: number, pointY: number) {
  'worklet';
  const [x, y] = [(pointX - pan.place.x) / pan.place.r, (pointY - pan.place.y) / pan.place.r];
  const spot = spotAt(x, y);
  pan.fingers.push({ id, x, y, at: strike(pan, x, y, spot, loudAt(x, y, spot)), since: 0 });
}

/** A finger that slides plays what it comes to: softly, or singing if the light glides with it. */
export function movePan(pan: Handpan, id: number, pointX: number, pointY: number) {
  'worklet';
  const finger = pan.fingers.find((one) => one.id === id);
  if (!finger) return;
  const [x, y] = [(pointX - pan.place.x) / pan.place.r, (pointY - pan.place.y) / pan.place.r];
  if (Math.hypot(x - finger.x, y - finger.y) > TREMBLES) {
    finger.x = x;
    finger.y = y;
    finger.since = 0;
  }
  const spot = spotAt(x, y);
  if (spot.what !== 'note' || spot.at === finger.at) return;
  finger.at = strike(pan, x, y, spot, stepMet(pan, spot.at) < 0 ? 0.4 : 0.65);
  finger.since = 0;
}

export function leavePan(pan: Handpan, id: number) {
  'worklet';
  pan.fingers = pan.fingers.filter((one) => one.id !== id);
}

/** For screen readers and keyboards. */
export function playField(pan: Handpan, at: number, high: boolean) {
  'worklet';
  const { x, y } = high ? edgeOf(at) : FIELDS[at];
  strike(pan, x, y, { what: high ? 'octave' : 'note', at }, 0.75);
}

const placeOf = ({ at, high }: Step[number]) => {
  'worklet';
  return high ? edgeOf(at) : FIELDS[at];
};

/** Where one of the lights stands or stood some beats `ago`, how high it is in its leap (0 to 1), and how fresh on its field. */
export function lightOf({ walk: { steps, beats }, still }: Handpan, hand: number, ago = 0) {
  'worklet';
  const then = Math.max(0, beats - ago);
  const now = Math.floor(then);
  const part = then - now;
  const [one, other] = [steps[now % steps.length], steps[(now + 1) % steps.length]];
  const from = one[hand] ?? one[0];
  const here = placeOf(from);
  const next = placeOf(other[hand] ?? other[0]);
  // It rests on a field, and then leaps, or glides on without haste.
  const rests = from.glides ? 0.2 : 0.62;
  const leap = still ? 0 : clamp((part - rests) / (1 - rests), 0, 1);
  const way = leap * leap * (3 - 2 * leap);
  return {
    x: here.x + (next.x - here.x) * way,
    y: here.y + (next.y - here.y) * way,
    up: from.glides ? 0 : Math.sin(Math.PI * leap),
    glides: from.glides && !still,
    on: still ? 0.5 : Math.exp(-5 * part),
  };
}

function stands({ walk }: Handpan) {
  'worklet';
  return walk.since === 0 && walk.beats >= PATIENCE;
}

function stepLight(pan: Handpan, dt: number) {
  'worklet';
  const { walk } = pan;
  // Night may come while it still fades.
  if (pan.night) walk.light = Math.max(0, walk.light - dt / 1.4);
  if (walk.light <= 0 || pan.night || stands(pan)) return;
  const { steps, caught } = walk;
  const before = Math.floor(walk.beats);
  walk.beats += dt / BEAT_SECONDS;
  if (walk.since > 0) walk.since += dt / BEAT_SECONDS;
  const now = Math.floor(walk.beats);
  if (now > before) {
    if (now % steps.length === 0) caught.fill(false);
    if (walk.light === 1) for (const place of steps[now % steps.length]) pan.events.push({ what: 'step', ...place });
  }
  // Once somebody has come along it stays for four rounds.
  if (walk.since < ROUNDS * steps.length && (pan.quiet < WATCH || pan.evening < 0.4)) return;
  walk.light = Math.max(0, walk.light - dt / 1.4);
  if (pan.out) return;
  pan.out = true;
  pan.events.push({ what: 'out', kept: { out: true } });
}

/** It has listened, and flies from moon to moon as the hands did. */
function stepMoth(pan: Handpan, dt: number) {
  'worklet';
  const { moth, tones, tune, still } = pan;
  moth.here = clamp(moth.here + (pan.night ? dt / 0.8 : -dt / 0.5), 0, 1);
  if (!pan.night) {
    if (moth.here === 0) {
      moth.x = MOTH_HOME.x;
      moth.y = MOTH_HOME.y;
    }
    return;
  }
  const { song } = moth;
  if (song.phrase.length === 0) return;
  for (const { note } of stepRecital(song, dt)) {
    tones[note].high = 0.5;
    tones[note].rung = 0;
    pan.events.push({ what: 'moth', at: note, loud: 0.3 });
  }
  const over = hasEnded(song);
  const { x, y } = FIELDS[over ? favourite(tune) : song.phrase[Math.min(song.next, song.phrase.length - 1)].note];
  const near = still ? 1 : 1 - Math.exp(-(song.next ? 5 : 2.2) * dt);
  moth.x += (x - moth.x) * near;
  moth.y += (y - moth.y) * near;
  moth.flaps += dt;
  if (!over || Math.hypot(x - moth.x, y - moth.y) > 0.01) return;
  moth.song = recite([]);
  moth.flaps = 0;
  pan.events.push({ what: 'sits' });
}

/** The moons come one by one, as the fields fall silent. */
export function stepPan(pan: Handpan, dt: number) {
  'worklet';
  const { tones, walk, fingers } = pan;
  pan.time += dt;
  if (fingers.length === 0) pan.quiet += dt;
  for (const wave of pan.waves) wave.age += dt;
  pan.waves = pan.waves.filter(({ age }) => age < WAVE_SECONDS);
  stepLight(pan, dt);

  const listens = pan.night || (pan.played && pan.quiet > (walk.light === 1 ? WATCH : LISTEN));
  pan.evening = clamp(pan.evening + (listens ? dt / 8 : -dt / 0.9), 0, 1);
  let moons = 0;
  for (let at = 0; at < tones.length; at++) {
    const tone = tones[at];
    tone.rung += dt;
    let held = 1;
    for (const finger of fingers) {
      if (finger.at !== at) continue;
      // A hand that stays on the steel hushes it.
      if (finger.since <= 0.3 && finger.since + dt > 0.3) pan.events.push({ what: 'hush', at });
      if (finger.since > 0.3) held = 7;
    }
    const takes = Math.min(tone.wakes, dt * 0.6);
    tone.wakes -= takes;
    tone.full = Math.min(1, tone.full + takes) * Math.exp(-FADES * held * dt);
    tone.high *= Math.exp(-1.5 * FADES * held * dt);
    const rings = tone.full + tone.high;
    const rises = pan.night || (listens && pan.evening > 0.25 && rings < SILENT * (1 + 0.4 * at));
    tone.moon = clamp(tone.moon + (rises ? dt / 2.2 : -dt / 0.5), 0, 1);
    moons += tone.moon;
  }
  for (const finger of fingers) finger.since += dt;
  if (!pan.night && moons === tones.length) {
    pan.night = true;
    pan.moth.song = mothSong(pan.tune);
    pan.events.push({ what: 'silent', kept: { night: true } });
  }
  stepMoth(pan, dt);
}

export function resting(pan: Handpan) {
  'worklet';
  const { tones, waves, walk, fingers, moth, night, evening, played } = pan;
  if (waves.length + fingers.length > 0 || tones.some(({ full, high, wakes }) => full + high + wakes > 0.004)) return false;
  if (night) return walk.light === 0 && evening === 1 && moth.here === 1 && moth.song.phrase.length === 0;
  return evening === 0 && moth.here === 0 && !played && (walk.light === 0 || stands(pan));
}
