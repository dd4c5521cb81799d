import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import type { Busy, Room } from '../../shared/stage/room';
import { hasEnded, type Recital, recite, type Sung, stepRecital } from '../../shared/voice/call';
import { type Caller, hearCaller, newCaller, shownKey, stepCaller } from './caller';
import { FREE, KEYS, seen, VIEW, WHITE } from './looks';
import { heardTune, type Next, nextOf } from './tunes';

type Key = {
  held: boolean;
  /** From 0, at rest, to 1, at the bottom. */
  down: number;
  speed: number;
  /** How hard the finger came. */
  force: number;
  /** The hammer's way to the string, and how it moves. */
  hammer: number;
  flight: number;
  ring: number;
  age: number;
  /** Seconds that somebody else still holds the key. */
  own: number;
};

/** Low, middle or high: it follows the felt. */
export type Octave = -1 | 0 | 1;

export type Kept = {
  /** Evenings that the lid has come down on. Each third one is alike. */
  evening: number;
  /** Where the felt's folds lie; none for felt that covers all keys. */
  felt: number[];
  /** What was played last. */
  notes: Sung[];
  /** How far the old tune has come that waits in the keys. */
  tune: Next;
  /** Old tunes played to their end: each has its gold star on the board that comes down over the keys. */
  stars: number;
  /** How many phrases of the bird were answered. */
  verse: number;
  over: boolean;
};

export type PianoEvent =
  /** A hammer has met its string; `mine` if a finger sent it. */
  | { what: 'note'; key: number; loud: number; octave: Octave; mine: boolean }
  /** The other hand plays beneath. */
  | { what: 'under'; pitches: readonly number[]; loud: number }
  /** Wood on felt: a key has come down, or up again. */
  | { what: 'key' | 'up'; key: number; loud: number }
  | { what: 'felt'; speed: number }
  | { what: 'octave'; octave: Octave }
  /** What a finger did to where the game goes on. */
  | { what: 'played'; kept: Partial<Kept> }
  | { what: 'tune'; title: string }
  | { what: 'cat' }
  /** A bird on the wires sings its note, or the one who calls is pleased. */
  | { what: 'bird'; key: number }
  | { what: 'pleased' }
  /** It has sung its phrase to the end. */
  | { what: 'sang'; phrase: readonly number[] }
  | { what: 'lid'; kept: Partial<Kept> }
  /** It is shut, and all birds sit. */
  | { what: 'sits' }
  | { what: 'evening'; kept: Partial<Kept> };

export type Place = {
  x: number;
  y: number;
  scale: number;
  /** Where the room ends. */
  foot: number;
};

/** The felt over the keys: a row of folds, each at a place along it. */
export const FOLDS = 30;
const REST = (8 * WHITE.width) / FOLDS;
/** So close can they be pushed together. */
const TIGHT = 0.15 * REST;
const WALL = 4 * WHITE.width + 10; // the end may lie on the cheek
/** The felt reaches so far down over the keys. */
const FELT = 48;
/** Seconds without a hand until the piano remembers. */
export const WAIT = 5;
export const REMEMBERED = 8;

type Finger = { id: number; key: number; felt: boolean; x: number };

export type Piano = {
  place: Place;
  still: boolean;
  evening: number;
  octave: Octave;
  tune: Next;
  stars: number;
  keys: Key[];
  fingers: Finger[];
  felt: number[];
  /** The fold that a finger holds, and where. */
  fold: number;
  /** Where its folds are going by themselves. */
  goes?: number[];
  pull: number;
  notes: Sung[];
  /** How many notes of mine it has heard: each sends a bird. */
  heard: number;
  quiet: number;
  /** The piano plays by itself: how often already, and what. */
  round: number;
  song: Recital;
  caller: Caller;
  /** Shut from 0 to 1: the lid, then the board over the keys. */
  lid: number;
  over: boolean;
  /** Seconds since it is shut. */
  rested: number;
  /** Of each bird on the wires, the seconds since it sang. */
  sang: number[];
  dim: number;
  /** The cat on the tail of the piano. */
  breath: number;
  twitch: number;
  tail: number;
  purr: number;
  time: number;
  events: PianoEvent[];
};

export const FIRST: Kept = { evening: 0, felt: [], notes: [], tune: { tune: 0, at: 0 }, stars: 0, verse: 0, over: false };

/** What an evening is about: any keys, an old tune, or somebody who sings first. */
export const aboutOf = (evening: number) => {
  'worklet';
  return (['any', 'tune', 'caller'] as const)[evening % 3];
};

export function placePiano({ width, top, bottom }: Room): Place {
  const high = VIEW.height - 12;
  const room = bottom - top - 80;
  const scale = Math.max(0.1, Math.min(width / 412, room / high));
  return { x: width / 2, y: top + 4 + 0.6 * (room - high * scale) - VIEW.y * scale, scale, foot: bottom };
}

export const busyOn = ({ y, scale }: Place): Busy => ({ top: y + VIEW.y * scale, bottom: y + 206 * scale });

const spread = () => Array.from({ length: FOLDS + 1 }, (_, n) => (n - FOLDS / 2) * REST);

export const octaveOf = (felt: readonly number[]): Octave => {
  'worklet';
  if (felt.length === 0) return 0;
  const middle = (felt[0] + felt[FOLDS]) / 2;
  return Math.abs(middle) < 90 ? 0 : middle < 0 ? -1 : 1;
};

const newKey = (): Key => ({ held: false, down: 0, speed: 0, force: 0, hammer: 0, flight: 0, ring: 0, age: 9, own: 0 });

export function newPiano({ evening, felt, notes, tune, stars, verse, over }: Kept, place: Place, still: boolean): Piano {
  const folds = felt.length === FOLDS + 1 ? [...felt] : spread();
  const piano: Piano = {
    place,
    still,
    evening,
    octave: octaveOf(folds),
    tune,
    stars,
    keys: KEYS.map(newKey),
    fingers: [],
    felt: folds,
    fold: -1,
    pull: 0,
    notes,
    heard: notes.length,
    quiet: 0,
    round: 0,
    song: recite([]),
    caller: newCaller(evening, aboutOf(evening) === 'caller' && !over, verse),
    lid: over ? 1 : 0,
    over,
    rested: over ? 60 : 0,
    sang: notes.map(() => 9),
    dim: over ? 1 : 0,
    breath: 0,
    twitch: 0,
    tail: 0,
    purr: 0,
    time: 0,
    events: [],
  };
  piano.keys.forEach((key, at) => {
    if (kept(piano, at)) key.down = 0.85;
  });
  return piano;
}

/** Whether the felt lies on a key and keeps it down. */
export function kept(piano: Piano, key: number) {
  'worklet';
  return !FREE.includes(key) && piano.felt[0] < KEYS[key].x && piano.felt[FOLDS] > KEYS[key].x;
}

export function keyAt(x: number, y: number) {
  'worklet';
  if (y < -4 || y > 176 || Math.abs(x) > 4 * WHITE.width + 8) return -1;
  if (y < 92) for (let key = 0; key < KEYS.length; key++) if (KEYS[key].black && Math.abs(x - KEYS[key].x) < 15) return key;
  return [0, 2, 4, 5, 7, 9, 11, 12][clamp(Math.floor(x / WHITE.width + 4), 0, 7)];
}

/** A key that the felt keeps down hands the finger on to its neighbour: no touch is wrong, and none is silent. */
function freeAt(piano: Piano, x: number, y: number) {
  'worklet';
  const key = keyAt(x, y);
  if (key < 0 || !kept(piano, key)) return key;
  let best = 0;
  for (const free of FREE) if (Math.abs(KEYS[free].x - x) < Math.abs(KEYS[best].x - x)) best = free;
  return best;
}

/** Which key an old tune waits for, or the bird. */
export function calledKey({ evening, tune, over, caller }: Piano) {
  'worklet';
  if (over) return undefined;
  return aboutOf(evening) === 'tune' ? nextOf(tune).key : shownKey(caller);
}

function keep(piano: Piano) {
  'worklet';
  piano.events.push({ what: 'played', kept: { notes: piano.notes, tune: piano.tune, stars: piano.stars, verse: piano.caller.verse } });
}

/** What a finger plays is remembered, and somebody may have waited for it. */
function remember(piano: Piano, key: number, loud: number) {
  'worklet';
  const { notes, quiet, evening } = piano;
  const before = notes.slice(1 - REMEMBERED);
  if (before.length) before[before.length - 1] = { note: before[before.length - 1].note, seconds: clamp(quiet, 0.14, 1.4) };
  piano.notes = [...before, { note: key, seconds: 1 }];
  piano.heard++;
  piano.sang = piano.notes.map(() => 9);
  piano.round = 0;
  piano.song = recite([]);
  piano.quiet = 0;
  const about = aboutOf(evening);
  if (about === 'caller' && hearCaller(piano.caller, evening, key)) {
    piano.purr = 3;
    piano.events.push({ what: 'pleased' });
  }
  if (about === 'tune') {
    const heard = heardTune(piano.tune, key);
    if (heard.pitches) piano.events.push({ what: 'under', pitches: heard.pitches, loud: 0.25 + 0.2 * loud });
    if (heard.over) {
      piano.stars++;
      piano.events.push({ what: 'tune', title: heard.over });
      piano.purr = 3;
      // All strings answer.
      for (let at = 0; at < KEYS.length; at += 4) piano.keys[at].ring = Math.max(piano.keys[at].ring, 0.5);
    }
    piano.tune = heard.next;
  } else if (piano.notes.length % 4 === 1 || before.length === 0) {
    // A low string hums along, the one that a patient friend would choose.
    const root = [0, 0, 7, 7, 0, 5, 5, 7, 7, 9, 9, 7, 5][key];
    piano.events.push({ what: 'under', pitches: [36 + root], loud: 0.3 });
  }
  keep(piano);
}

function press(piano: Piano, key: number, force: number) {
  'worklet';
  const { keys } = piano;
  keys[key].held = true;
  keys[key].force = force;
  // It sounds with the touch: a finger that waits for its note thinks that it was not heard.
  keys[key].flight = 7 + 17 * force;
  piano.events.push({ what: 'note', key, loud: force, octave: piano.octave, mine: true });
  remember(piano, key, force);
}

/** For those who play without a finger on the glass. */
export function playKey(piano: Piano, key: number) {
  'worklet';
  if (piano.over) return;
  const free = kept(piano, key) ? (FREE.find((one) => one > key) ?? 0) : key;
  press(piano, free, 0.55);
  piano.keys[free].held = false;
  piano.keys[free].own = 0.5;
}

/** The felt over the keys, or gathered at a side. */
function laid(side: Octave) {
  'worklet';
  return Array.from({ length: FOLDS + 1 }, (_, n) =>
    side === 0 ? (n - FOLDS / 2) * REST : side > 0 ? WALL - (FOLDS - n) * TIGHT : n * TIGHT - WALL,
  );
}

/** Pulled aside, it gathers there whole; half pulled, it lies as it was left. */
function settleFelt(piano: Piano, to?: number[]) {
  'worklet';
  const octave = octaveOf(to ?? piano.felt);
  piano.goes = to ?? (octave === 0 ? undefined : laid(octave));
  if (octave !== piano.octave) {
    piano.octave = octave;
    // A row of hammers moves over, one after the other.
    for (let at = 0; at < piano.keys.length; at++) piano.keys[at].ring = Math.max(piano.keys[at].ring, 0.16);
    piano.events.push({ what: 'octave', octave });
  }
  piano.events.push({ what: 'played', kept: { felt: (piano.goes ?? piano.felt).map((x) => Math.round(10 * x) / 10) } });
}

/** For those who pull it without a finger on the glass. */
export function layFelt(piano: Piano, side: Octave) {
  'worklet';
  if (piano.over) return;
  settleFelt(piano, laid(side));
}

/** Which bird sits under a finger, in the piano's points. */
export const BIRDS = { x: -146, step: 35, y: -64, wire: 17 };
function birdAt({ notes }: Piano, x: number, y: number) {
  'worklet';
  const at = Math.round((x + 0.2 * y + 14 - BIRDS.x) / BIRDS.step);
  return y < -30 && y > -210 && at >= 0 && at < notes.length ? at : -1;
}

export function touchPiano(piano: Piano, id: number, pointX: number, pointY: number) {
  'worklet';
  const { place, felt } = piano;
  const [x, y] = [(pointX - place.x) / place.scale, (pointY - place.y) / place.scale];
  const finger: Finger = { id, key: -1, felt: false, x };
  piano.fingers = piano.fingers.filter((one) => one.id !== id);
  piano.fingers.push(finger);
  if (Math.abs(x + 50) < 80 && y < seen(46, 270) && y > seen(46, 402) - 10) {
    piano.purr = 3;
    piano.tail = 1.6;
    piano.events.push({ what: 'cat' });
    return;
  }
  if (piano.over) {
    const bird = piano.lid === 1 ? birdAt(piano, x, y) : -1;
    if (bird < 0) return;
    piano.sang[bird] = 0;
    piano.rested = Math.min(piano.rested, 20);
    piano.events.push({ what: 'bird', key: piano.notes[bird].note });
    return;
  }
  if (y > -6 && y < FELT && x > felt[0] - 12 && x < felt[FOLDS] + 12) finger.felt = true;
  const key = freeAt(piano, x, y);
  // A bundle of felt at the side is only pulled.
  if (key < 0 || (finger.felt && felt[FOLDS] - felt[0] < 120)) return;
  finger.key = key;
  press(piano, key, finger.felt ? 0.2 : clamp(0.18 + y / 185, 0.18, 1));
}

function takeFelt(piano: Piano, x: number) {
  'worklet';
  let best = 0;
  for (let n = 0; n <= FOLDS; n++) if (Math.abs(piano.felt[n] - x) < Math.abs(piano.felt[best] - x)) best = n;
  piano.fold = best;
}

/** A finger on the felt pulls it; one on the keys plays whatever it slides to. */
export function movePiano(piano: Piano, id: number, pointX: number, pointY: number) {
  'worklet';
  const finger = piano.fingers.find((one) => one.id === id);
  if (!finger || piano.over) return;
  const { place, keys } = piano;
  const [x, y] = [(pointX - place.x) / place.scale, (pointY - place.y) / place.scale];
  if (finger.felt) {
    if (piano.fold < 0) {
      if (Math.abs(x - finger.x) < 9) return;
      if (finger.key >= 0) keys[finger.key].held = false;
      finger.key = -1;
      takeFelt(piano, finger.x);
      piano.events.push({ what: 'felt', speed: 0.6 });
    }
    piano.pull = x;
    piano.quiet = 0;
    return;
  }
  if (finger.key < 0) return;
  const key = freeAt(piano, x, y);
  if (key < 0 || key === finger.key) return;
  keys[finger.key].held = false;
  finger.key = key;
  press(piano, key, clamp(0.1 + y / 260, 0.15, 0.7));
}

export function leavePiano(piano: Piano, id: number) {
  'worklet';
  const finger = piano.fingers.find((one) => one.id === id);
  piano.fingers = piano.fingers.filter((one) => one.id !== id);
  if (!finger) return;
  if (finger.key >= 0) {
    const { keys, fingers } = piano;
    keys[finger.key].held = fingers.some(({ key }) => key === finger.key);
    keys[finger.key].own = 0.16; // also the shortest touch sings for a moment
  }
  if (finger.felt && piano.fold >= 0) {
    piano.fold = -1;
    settleFelt(piano);
  }
}

/** The lid goes up again, and something else waits beneath it. */
export function openLid(piano: Piano) {
  'worklet';
  if (!piano.over) return;
  piano.over = false;
  piano.evening++;
  piano.notes = [];
  piano.sang = [];
  piano.round = 0;
  piano.quiet = 0;
  const about = aboutOf(piano.evening);
  const felt = laid(about === 'tune' ? 1 : 0);
  piano.felt = felt;
  piano.octave = octaveOf(felt);
  piano.caller = newCaller(piano.evening, about === 'caller');
  const { evening, notes, over } = piano;
  piano.events.push({ what: 'evening', kept: { evening, notes, felt: [...felt], verse: 0, over } });
}

function stepFelt(piano: Piano, dt: number) {
  'worklet';
  const { felt, fold, pull, goes } = piano;
  if (fold < 0) {
    if (!goes) return;
    for (let n = 0; n <= FOLDS; n++) felt[n] += clamp(goes[n] - felt[n], -900 * dt, 900 * dt);
    if (felt.every((x, n) => Math.abs(x - goes[n]) < 0.1)) piano.goes = undefined;
    return;
  }
  piano.goes = undefined;
  felt[fold] += clamp(pull - felt[fold], -1500 * dt, 1500 * dt);
  // It neither stretches nor passes through itself; what lies still stays where it is.
  for (let n = fold + 1; n <= FOLDS; n++) felt[n] = clamp(felt[n], felt[n - 1] + TIGHT, felt[n - 1] + REST);
  for (let n = fold - 1; n >= 0; n--) felt[n] = clamp(felt[n], felt[n + 1] - REST, felt[n + 1] - TIGHT);
  for (let n = FOLDS; n >= 0; n--) felt[n] = Math.min(felt[n], WALL - (FOLDS - n) * TIGHT);
  for (let n = 0; n <= FOLDS; n++) felt[n] = Math.max(felt[n], -WALL + n * TIGHT);
}

/** Somebody else presses it: the piano itself, or a bird. */
function playAlone({ keys }: Piano, at: number, loud: number, seconds: number) {
  'worklet';
  keys[at].force = loud;
  keys[at].own = seconds;
}

function stepKey(piano: Piano, at: number, dt: number) {
  'worklet';
  const key = piano.keys[at];
  const covered = kept(piano, at);
  key.own = Math.max(0, key.own - dt);
  const pressed = key.held || key.own > 0;
  const want = covered ? 0.85 : pressed ? 1 : 0;
  const before = key.down;
  // The harder, the quicker; it comes up by its own weight. In parts, so that slow phones press as quick ones do.
  const stiff = pressed ? 380 + 1500 * key.force : 420;
  const parts = Math.ceil(120 * dt);
  for (let part = 0; part < parts; part++) {
    key.speed += ((stiff * (want - key.down) - 2 * 0.82 * Math.sqrt(stiff) * key.speed) * dt) / parts;
    key.down = clamp(key.down + (key.speed * dt) / parts, 0, 1.04);
  }
  if (pressed && !covered) {
    if (!key.held && before < 0.55 && key.down >= 0.55 && key.flight <= 0 && key.age > 0.25) {
      key.flight = 7 + 17 * key.force;
      piano.events.push({ what: 'note', key: at, loud: key.force, octave: piano.octave, mine: false });
    }
    if (before < 0.96 && key.down >= 0.96) piano.events.push({ what: 'key', key: at, loud: key.force });
  }
  if (!pressed && before > 0.3 && key.down <= 0.3 && want === 0) piano.events.push({ what: 'up', key: at, loud: 0.2 });
  key.hammer += key.flight * dt;
  if (key.hammer >= 1 && key.flight > 0) {
    key.hammer = 1;
    key.flight = -6;
    key.ring = Math.max(0.12, key.force);
    key.age = 0;
    // The cat hears everything.
    if (!piano.still) {
      if (key.force > 0.8) piano.twitch = 0.7;
      else piano.purr = Math.min(3, piano.purr + 0.5);
      if (at > 7) piano.tail = Math.max(piano.tail, 1.2);
    }
  }
  const rest = 0.3 * Math.max(0, key.down);
  if (key.flight <= 0) {
    key.flight = Math.max(-7, key.flight - 40 * dt);
    if (key.hammer <= rest) {
      key.hammer += (rest - key.hammer) * (1 - Math.exp(-20 * dt));
      key.flight = 0;
    }
  }
  key.age += dt;
  // Felt lies on the string again when the key is up.
  key.ring *= Math.exp(-(key.down > 0.35 && !covered ? 0.75 : 5) * dt);
}

/** Down it comes: when the last remembered note has rung, or as soon as somebody asks for it. */
export function shutLid(piano: Piano) {
  'worklet';
  const { over, notes } = piano;
  if (over || notes.length === 0) return;
  piano.over = true;
  piano.fingers = [];
  piano.fold = -1;
  for (const key of piano.keys) key.held = false;
  piano.events.push({ what: 'lid', kept: { over: true, notes } });
}

/** Left alone, it plays my last notes, softer and slower, each time fewer, until only one is left. */
function recall(piano: Piano, dt: number) {
  'worklet';
  const { notes, song } = piano;
  const busy = piano.fingers.length > 0;
  piano.quiet = busy ? 0 : piano.quiet + dt;
  if (piano.over || notes.length === 0 || piano.quiet < WAIT) return;
  for (const { note } of stepRecital(song, dt)) playAlone(piano, note, 0.55 * 0.8 ** piano.round, 0.4 + 0.12 * piano.round);
  if (!hasEnded(song)) return;
  const from = Math.min(notes.length - 1, Math.floor((piano.round * notes.length) / 2.5));
  if (piano.round > 0 && from === notes.length - 1 && song.phrase.length <= 1) {
    shutLid(piano);
    return;
  }
  piano.round++;
  const slow = 1 + 0.2 * piano.round;
  const phrase = notes.slice(from).map(({ note, seconds }) => ({ note, seconds: slow * seconds }));
  phrase[phrase.length - 1].seconds = 1.3;
  piano.song = recite(phrase);
}

export function stepPiano(piano: Piano, dt: number) {
  'worklet';
  piano.time += dt;
  stepFelt(piano, dt);
  if (!piano.over && piano.lid < 0.1 && piano.quiet < WAIT) {
    const { sings } = piano.caller;
    const sung = stepCaller(piano.caller, dt, piano.quiet);
    if (sings && !piano.caller.sings) piano.events.push({ what: 'sang', phrase: piano.caller.phrase });
    if (sung >= 0) playAlone(piano, sung, 0.34, 0.22);
  }
  for (let at = 0; at < piano.keys.length; at++) stepKey(piano, at, dt);
  recall(piano, dt);
  const dim = piano.over ? 1 : Math.min(0.7, 0.16 * piano.round);
  piano.dim += (dim - piano.dim) * (1 - Math.exp(-(dim > piano.dim ? 0.8 : 4) * dt));
  // With less motion it is simply shut, once it is dark.
  if (piano.still) piano.lid = piano.over && piano.dim > 0.9 ? 1 : 0;
  else piano.lid = clamp(piano.lid + (piano.over ? 0.26 : -1.1) * dt, 0, 1);
  const before = piano.rested;
  piano.rested = piano.lid === 1 ? before + dt : 0;
  const sits = 0.9 + 0.45 * piano.notes.length;
  if (before < sits && piano.rested >= sits) piano.events.push({ what: 'sits' });
  for (let n = 0; n < piano.sang.length; n++) piano.sang[n] += dt;
  piano.breath = (piano.breath + lerp(1.5, 1.05, smoothstep(0, 1, piano.dim)) * dt) % (2 * Math.PI);
  piano.twitch = Math.max(0, piano.twitch - dt);
  piano.tail = Math.max(0, piano.tail - dt);
  piano.purr = Math.max(0, piano.purr - dt);
}

/** So long the cat's breath is seen after all else has come to rest. */
export const BREATHES = 24;

export function resting({ over, rested, quiet, notes, fold, fingers, keys, purr, tail, lid, evening, caller, goes }: Piano) {
  'worklet';
  if (purr > 0 || tail > 0 || goes || (fold >= 0 && fingers.length === 0)) return false;
  if (over) return lid === 1 && rested > BREATHES;
  if (lid > 0 || notes.length > 0 || keys.some(({ ring }) => ring > 0.02)) return false;
  return quiet > (aboutOf(evening) === 'caller' && caller.sings ? BREATHES : WAIT);
}
