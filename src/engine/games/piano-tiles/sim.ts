import { clamp, smoothstep } from '@/kit/numbers/random';
import type { Bent } from './drawing';
import { laneAt, type Place } from './layout';
import { gradeOf, type Song, songAt } from './songs';

export type Kept = {
  round: number;
  /** The note that comes next, and how many of them flowed one after the other, now and at best. */
  next: number;
  streak: number;
  best: number;
  /** A 1 for each note of this round that never had to wait, and was hit where only gold is loud. */
  flowing: string;
};

export type RibbonEvent =
  /** `second` is what the other thumb plays; `below` sings along with whoever has hit the gold for a while. */
  | { what: 'note' | 'second'; pitch: number; loud: number; right: boolean; below?: number; kept: Partial<Kept> }
  | { what: 'under'; pitch: number; loud: number }
  /** A finger strokes over the drawing, and it plays. */
  | { what: 'stroked'; pitch: number }
  | { what: 'bug' }
  /** The ladybird was woken on its key, and flies. */
  | { what: 'woken'; run: number[] }
  /** The last note has rung, and the ribbon draws its picture. */
  | { what: 'over'; best: number }
  | { what: 'through' }
  | { what: 'song'; kept: Partial<Kept> };

export type Ribbon = {
  place: Place;
  still: boolean;
  round: number;
  song: Song;
  /** Whether only the golden key is loud. */
  strict: boolean;
  /** The note that comes next, and which row lies at the line. */
  next: number;
  /** Of two keys in a row, the one that is already down; else -1. */
  half: number;
  at: number;
  speed: number;
  /** Rows a second: the mean of the last four taps. */
  pace: number;
  taps: number[];
  /** Seconds since the last tap, and since the next key began to wait. */
  since: number;
  waited: number;
  /** For every row three lanes and two seams: when it was pressed, and how hard. */
  pressed: number[];
  hard: number[];
  /** The keys that are golden in the drawing. */
  flowing: boolean[];
  /** How many notes in a row never had to wait, up to now. */
  streak: number;
  best: number;
  /** Golden keys that were hit one after the other. */
  hits: number;
  under: number;
  waves: { from: number; since: number; loud: number }[];
  /** The ladybird sits two notes ahead, or dozes: from which to which it hops or flies, and how far it has come. */
  bug: { from: number; to: number; hop: number; flies: boolean };
  time: number;
  /** How far the ribbon has waved: it hangs still while it waits. */
  drift: number;
  /** Seconds since the piece was over, or -1. */
  over: number;
  hurried: boolean;
  /** Which key of the drawing a finger is on, and since when. */
  stroked: number;
  strokedFor: number;
  events: RibbonEvent[];
};

export const FIRST: Kept = { round: 0, next: 0, streak: 0, best: 0, flowing: '' };

/** Seconds until the picture is drawn, and until its light has run through it. */
export const WRITES = 6.4;
export const SHINES = 3.5;
/** So long a waiting key breathes. */
export const CALM = 6;
const EACH = 5;
/** After so many golden keys a second voice sings along. */
const SINGS = 4;
/** A key may wait so long and still count as flowing. */
const PATIENCE = 0.35;
/** It begins so many rows before its first key. */
const BEFORE = 2.6;

export function newRibbon({ round, next, streak, best, flowing }: Kept, place: Place, still: boolean): Ribbon {
  const song = songAt(round);
  const from = clamp(next, 0, song.notes.length);
  const done = from === song.notes.length;
  const row = done ? song.rows : song.notes[from].row;
  const sits = [from, from + 1].find((n) => song.notes[n]?.run) ?? from + 2;
  return {
    place,
    still,
    round,
    song,
    strict: gradeOf(round) !== 'any',
    next: from,
    half: -1,
    at: done ? song.rows + 9 : row - (from ? 1 : BEFORE),
    speed: 0,
    pace: song.pace,
    taps: [],
    since: 9,
    waited: 0,
    pressed: Array<number>(EACH * (song.rows + 1)).fill(-9),
    hard: Array<number>(EACH * (song.rows + 1)).fill(0),
    flowing: song.notes.map((_, n) => flowing[n] === '1'),
    streak,
    best,
    hits: 0,
    under: song.under.filter((one) => one.row < row).length,
    waves: [],
    bug: { from: sits, to: sits, hop: 1, flies: false },
    time: 0,
    drift: 0,
    over: done ? WRITES + SHINES + 1 : -1,
    hurried: false,
    stroked: -1,
    strokedFor: 9,
    events: [],
  };
}

function press(ribbon: Ribbon, row: number, at: number, loud: number) {
  'worklet';
  ribbon.pressed[EACH * row + at] = ribbon.time;
  ribbon.hard[EACH * row + at] = loud;
}

/** How deep a key is, from 0 to 1: it goes down at once, and comes up on felt. `at`: three lanes, then two seams. */
export function depth({ pressed, hard, time }: Ribbon, row: number, at: number) {
  'worklet';
  const t = time - pressed[EACH * row + at];
  if (!(t < 1)) return 0;
  return hard[EACH * row + at] * smoothstep(0, 0.05, t) * (1 - smoothstep(0.1, 0.75, t) + 0.12 * Math.sin(17 * t) * Math.exp(-5 * t));
}

function keptOf({ next, streak, best, flowing }: Ribbon): Partial<Kept> {
  'worklet';
  return { next, streak, best, flowing: flowing.map((one) => (one ? '1' : '0')).join('') };
}

function wave(ribbon: Ribbon, row: number, loud: number, late = 0) {
  'worklet';
  ribbon.waves.push({ from: row, since: -late, loud });
  if (ribbon.waves.length > 6) ribbon.waves.shift();
}

function moveOn(ribbon: Ribbon, woken = false) {
  'worklet';
  const { bug, song } = ribbon;
  const { notes } = song;
  ribbon.next++;
  ribbon.half = -1;
  const dozes = bug.to >= ribbon.next && notes[bug.to]?.run;
  if (dozes || (bug.flies && bug.hop < 1)) return;
  // In the air it is overtaken by whoever plays on, so it flies further than it hops.
  const to = Math.min(notes.length - 1, ribbon.next + (woken ? 4 : 2));
  if (to <= bug.to) return;
  bug.from = bug.to;
  bug.to = to;
  bug.hop = 0;
  bug.flies = woken;
}

/** Any tap plays the next note. In another lane it sounds right, only softer. */
export function tap(ribbon: Ribbon, lane: number, force = 0.8) {
  'worklet';
  const { song, next, taps, since, half, strict } = ribbon;
  if (next >= song.notes.length) return;
  const { row, lane: mine, pitch, below, also, run } = song.notes[next];
  if (half >= 0 && also) {
    const other = half === mine ? also.lane : mine;
    press(ribbon, row, other, 1);
    ribbon.since = 0;
    wave(ribbon, row, 0.7);
    moveOn(ribbon);
    ribbon.events.push({ what: 'second', pitch: also.pitch, loud: 0.75 * force, right: lane === other, kept: keptOf(ribbon) });
    return;
  }
  const right = lane === mine || lane === also?.lane;
  const hit = right ? lane : mine;
  ribbon.hits = right ? ribbon.hits + 1 : 0;
  const sings = !also && ribbon.hits >= SINGS;
  const loud = right || !strict ? force : 0.5 * force;
  press(ribbon, row, hit, loud);
  if (!right) press(ribbon, row, lane, 0.7);
  if (ribbon.bug.to < song.notes.length && song.notes[ribbon.bug.to].row - ribbon.at < 3 && !right) ribbon.events.push({ what: 'bug' });
  const flows = ribbon.waited < PATIENCE;
  ribbon.flowing[next] = flows && (right || !strict);
  ribbon.streak = flows ? ribbon.streak + 1 : 0;
  ribbon.best = Math.max(ribbon.best, ribbon.streak);
  if (next) {
    taps.push(clamp((row - song.notes[next - 1].row) / Math.max(0.08, since), 0.35, 9));
    if (taps.length > 4) taps.shift();
    ribbon.pace = taps.reduce((sum, one) => sum + one, 0) / taps.length;
  }
  ribbon.since = 0;
  ribbon.waited = 0;
  if (sings) wave(ribbon, row, 0.8 * loud, 0.2); // its ring runs after mine
  wave(ribbon, row, loud);
  const woken = right && run && ribbon.bug.to === next;
  if (also) ribbon.half = hit;
  else moveOn(ribbon, !!woken);
  ribbon.events.push({ what: 'note', pitch, loud, right, below: sings ? below : undefined, kept: keptOf(ribbon) });
  if (woken) ribbon.events.push({ what: 'woken', run });
}

/** Plays what waits, with both thumbs where it wants them. */
export function playNext(ribbon: Ribbon) {
  'worklet';
  const note = ribbon.song.notes[ribbon.next];
  if (!note) return;
  tap(ribbon, note.lane);
  if (note.also && ribbon.half >= 0) tap(ribbon, note.also.lane);
}

/** A finger on the drawing plays the tune along its line. */
function strokeDrawing(ribbon: Ribbon, { bends, first, slats }: Bent, x: number, y: number) {
  'worklet';
  let [near, slat] = [44, -1];
  for (let n = 0; n < slats; n++) {
    const { x: bx, y: by } = bends[Math.min(bends.length - 1, first + 4 * n)];
    // Where the line crosses itself it goes on as it went.
    const far = Math.hypot(x - bx, y - by) + (ribbon.stroked < 0 ? 0 : Math.min(16, 0.8 * Math.abs(n - ribbon.stroked)));
    if (far >= near) continue;
    near = far;
    slat = n;
  }
  if (slat < 0) return;
  const { notes } = ribbon.song;
  const noteAt = (at: number) => Math.floor((at * notes.length) / slats);
  if (ribbon.stroked < 0 || noteAt(slat) !== noteAt(ribbon.stroked))
    ribbon.events.push({ what: 'stroked', pitch: notes[noteAt(slat)].pitch });
  ribbon.stroked = slat;
  ribbon.strokedFor = 0;
}

const isThrough = ({ over }: Ribbon) => {
  'worklet';
  return over >= WRITES + SHINES;
};

export function touchRibbon(ribbon: Ribbon, _finger: number, x: number, y: number) {
  'worklet';
  const { place, over, song } = ribbon;
  if (over >= 0) {
    ribbon.stroked = -1;
    if (isThrough(ribbon)) strokeDrawing(ribbon, place.drawings[song.drawing], x, y);
    else ribbon.hurried = true;
    return;
  }
  // Low on a key it is loud, as on any piano.
  tap(ribbon, laneAt(place, x), clamp(0.8 + (0.35 * (y - place.line)) / (150 * place.scale), 0.5, 1));
}

export function moveRibbon(ribbon: Ribbon, _finger: number, x: number, y: number) {
  'worklet';
  if (isThrough(ribbon)) strokeDrawing(ribbon, ribbon.place.drawings[ribbon.song.drawing], x, y);
}

/** Another song lies on the ribbon: made outside, since a worklet has no songs. */
export function laySong(ribbon: Ribbon, fresh: Ribbon) {
  'worklet';
  const { round, best } = fresh;
  Object.assign(ribbon, fresh, { events: ribbon.events });
  ribbon.events.push({ what: 'song', kept: { round, best, next: 0, streak: 0, flowing: '' } });
}

/** Nothing moves any more until somebody taps. */
export const resting = ({ song, next, waited, since, over, strokedFor, bug }: Ribbon) => {
  'worklet';
  if (next < song.notes.length) return waited > CALM && since > 3 && bug.hop === 1;
  return over > WRITES + SHINES && strokedFor > 1;
};

export function stepRibbon(ribbon: Ribbon, dt: number) {
  'worklet';
  const { song, next, bug, still } = ribbon;
  ribbon.time += dt;
  ribbon.since += dt;
  ribbon.strokedFor += dt;
  bug.hop = still ? 1 : Math.min(1, bug.hop + dt / (bug.flies ? 1.3 : 0.34));
  for (const one of ribbon.waves) one.since += dt;
  const more = next < song.notes.length;
  const left = more ? song.notes[next].row - ribbon.at : 1.5;
  const pace = more ? ribbon.pace : Math.max(2.6, ribbon.pace);
  // It comes to the line as a boat comes to its jetty; and whoever runs ahead is followed.
  const wish = Math.min(1.2 * pace * (1 + 0.8 * Math.max(0, left - 1.5)), 6 * left + 0.06);
  ribbon.speed += (wish - ribbon.speed) * Math.min(1, (wish < ribbon.speed ? 26 : 9) * dt);
  ribbon.at += Math.min(Math.max(0, left), ribbon.speed * dt);
  if (left > 0 && !still) ribbon.drift += dt * Math.min(1, ribbon.speed);
  if (left < 0.05) ribbon.waited += dt;
  // What lies beneath a key waits with it.
  while (ribbon.under < song.under.length && song.under[ribbon.under].row <= ribbon.at + 0.04) {
    const { row, seam, pitch } = song.under[ribbon.under];
    if (more && row >= song.notes[next].row) break;
    const loud = clamp(0.34 + 0.05 * ribbon.pace, 0.34, 0.6);
    press(ribbon, row, 3 + seam, loud);
    ribbon.events.push({ what: 'under', pitch, loud });
    ribbon.under++;
  }
  if (more) return;
  const before = ribbon.over;
  if (before < 0 && ribbon.since < 1.3) return;
  if (before < 0) ribbon.events.push({ what: 'over', best: ribbon.best });
  ribbon.over = Math.max(0, before) + (ribbon.hurried ? 4 : 1) * dt;
  if (still) ribbon.over = Math.max(ribbon.over, WRITES);
  if (before < WRITES + SHINES && ribbon.over >= WRITES + SHINES) ribbon.events.push({ what: 'through' });
}
