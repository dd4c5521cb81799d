import { hash01 } from '@/kit/numbers/random';
import { hasEnded, type Recital, recite, stepRecital } from '../../shared/voice/call';
import { FREE } from './looks';

const VERSES = 4;
/** Seconds until it sings again for somebody who says nothing, and how often it does. */
const AGAIN = 4.5;
const PATIENCE = 1;
const HOP = 0.24;

/** A bird that hops over the keys, and likes to be answered. */
export type Caller = {
  here: boolean;
  /** How many of its phrases were answered. */
  verse: number;
  phrase: number[];
  song: Recital;
  sings: boolean;
  /** How much of the phrase has come back, and how often it has sung it. */
  heard: number;
  sung: number;
  /** Notes that were not the next one: after some of them it shows where. */
  missed: number;
  /** The keys between which it hops, and how far it has come. */
  from: number;
  at: number;
  hop: number;
};

function phraseOf(evening: number, verse: number) {
  'worklet';
  let at = Math.floor(6 * hash01(17 * evening + 5));
  return Array.from({ length: 3 + verse }, (_, n) => {
    const step = n ? [-1, 1, 2, -2, 1][Math.floor(5 * hash01(31 * evening + 7 * n))] : 0;
    at += at + step < 0 || at + step > 5 ? -step : step;
    return FREE[at];
  });
}

function sing(caller: Caller, after: number) {
  'worklet';
  caller.song = recite(
    caller.phrase.map((note, n) => ({ note, seconds: n === caller.phrase.length - 1 ? 0.7 : 0.46 })),
    after,
  );
  caller.sings = true;
  caller.heard = 0;
  caller.sung++;
}

export function newCaller(evening: number, here: boolean, verse = 0): Caller {
  'worklet';
  const caller: Caller = {
    here,
    verse,
    phrase: phraseOf(evening, verse),
    song: recite([]),
    sings: false,
    heard: 0,
    sung: 0,
    missed: 0,
    from: 12,
    at: 12,
    hop: 1,
  };
  if (here && verse < VERSES) sing(caller, 1.4);
  return caller;
}

/** Whether a note was the last one of its phrase: then the bird knows one more. */
export function hearCaller(caller: Caller, evening: number, key: number) {
  'worklet';
  const { here, verse, phrase } = caller;
  if (!here || verse >= VERSES) return false;
  if (caller.sings) {
    caller.song = recite([]);
    caller.sings = false;
  }
  const right = key === phrase[caller.heard];
  if (!right) caller.missed++;
  caller.heard = right ? caller.heard + 1 : key === phrase[0] ? 1 : 0;
  if (caller.heard < phrase.length) return false;
  caller.verse++;
  caller.sung = 0;
  caller.missed = 0;
  caller.phrase = phraseOf(evening, caller.verse);
  if (caller.verse < VERSES) sing(caller, 1.3);
  return true;
}

/** The key that it waits for, once somebody seems to look for it. */
export function shownKey({ here, verse, sings, sung, missed, phrase, heard }: Caller) {
  'worklet';
  return here && verse < VERSES && !sings && (sung > 1 || missed > 1) ? phrase[heard] : undefined;
}

/** Gives the key on which it comes down just now, or -1. */
export function stepCaller(caller: Caller, dt: number, quiet: number) {
  'worklet';
  if (!caller.here) return -1;
  caller.hop = Math.min(1, caller.hop + dt / HOP);
  if (!caller.sings) {
    if (caller.verse < VERSES && quiet > AGAIN && caller.sung <= PATIENCE) sing(caller, 0);
    return -1;
  }
  const [due] = stepRecital(caller.song, dt);
  if (hasEnded(caller.song)) caller.sings = false;
  if (!due) return -1;
  caller.from = caller.at;
  caller.at = due.note;
  caller.hop = 0;
  return due.note;
}
