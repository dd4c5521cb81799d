import { clamp, lerp, rand } from '@/kit/numbers/random';

/** What is asked of the hand: each of the first six nights asks for something else. */
export type Kind = 'meadow' | 'cloud' | 'flyer' | 'lamp' | 'both' | 'moon';
const KINDS: readonly Kind[] = ['meadow', 'cloud', 'flyer', 'lamp', 'both', 'moon'];
/** After the sixth night they come again, without the plain one. */
export const kindOf = (night: number) => KINDS[night < KINDS.length ? night : 1 + ((night - 1) % (KINDS.length - 1))];

/**
 * A star that will fall: when, where from 0 to 1, on which step of the five-note scale, and how much of the sky's height a second.
 * `flies` goes flat across the sky, and `hangs` is where it was seen before, from the top of the sky.
 */
export type Drop = { at: number; x: number; note: number; speed: number; size: number; last?: boolean; flies?: number; hangs?: number };

const LARGE = 2.2;
const PHRASES = 7;
const IN_PHRASE = 6;
/** So many of yesterday's stars are still up there. */
const KEPT = 12;

export const placeOfNote = (note: number) => 0.14 + 0.08 * note;

/** The next step of a tune, which turns back at the ends of the scale. */
function tuneOf(chance: { seed: number }) {
  let way = rand(chance) < 0.5 ? 1 : -1;
  let note = 5;
  return (turns = false) => {
    if (turns) way = rand(chance) < 0.5 ? 1 : -1;
    note += way * (rand(chance) < 0.3 ? 2 : 1);
    if (note < 0 || note > 9) {
      way = -way;
      note = clamp(note, 1, 8) + way;
    }
    return note;
  };
}

/** The large star comes first, and the others come to its light; the last one is the smallest of all. */
function lampNight(chance: { seed: number }): Drop[] {
  const next = tuneOf(chance);
  const drops: Drop[] = [{ at: 0.6, x: 0.36, note: 0, speed: 0.13, size: 1.8 }];
  let at = 8;
  for (let n = 0; n < 30; n++) {
    drops.push({ at, x: 0.1 + 0.8 * rand(chance), note: next(), speed: lerp(0.22, 0.13, n / 30), size: 1 });
    at += lerp(1.3, 2.3, n / 30);
  }
  return [...drops, { at: at + 3, x: 0.8, note: 9, speed: 0.07, size: 0.6, last: true }];
}

/** They set out when the basket turns, and fall to where it will turn again. */
function moonNight(chance: { seed: number }): Drop[] {
  const next = tuneOf(chance);
  const drops: Drop[] = [];
  let at = 0.5;
  for (let n = 0; n < 26; n++) {
    drops.push({ at, x: 0.5, note: next(), speed: 0, size: 1 });
    at += n < 8 ? 3.2 : 1.5;
  }
  return [...drops, { at: at + 3, x: 0.5, note: 0, speed: 0.07, size: LARGE, last: true }];
}

/**
 * Phrases of stars, each on one curve: whoever catches one is already on the way to the next. Gaps widen and stars get slower, until a
 * last large one comes down. With the tune of another day, its stars still hang there, and fall first.
 */
export function nightOf(seed: number, night: number, before: readonly number[] = []): Drop[] {
  const chance = { seed: seed + 977 * night };
  const kind = kindOf(night);
  if (kind === 'lamp') return lampNight(chance);
  if (kind === 'moon') return moonNight(chance);
  const next = tuneOf(chance);
  const drops: Drop[] = [];
  let at = 0.4;
  for (let phrase = 0; phrase < PHRASES; phrase++) {
    const late = phrase / (PHRASES - 1);
    const gap = 0.95 + 1.3 * late;
    const speed = 0.3 - 0.17 * late;
    for (let n = 0; n < IN_PHRASE; n++) {
      const nth = phrase * IN_PHRASE + n;
      const old = nth < KEPT ? before[nth] : undefined;
      const note = old ?? (nth ? next(n === 0) : 5);
      drops.push({ at, x: placeOfNote(note), note, speed, size: 1, hangs: old === undefined ? undefined : 0.5 - 0.036 * nth });
      at += gap;
    }
    at += 1.4 * gap;
    if ((kind === 'flyer' || kind === 'both') && phrase % 2) {
      drops.push({ at, x: 0, note: 9, speed: 0.2, size: 1, flies: phrase % 4 === 1 ? 1 : -1 });
      at += 5;
    }
  }
  return [...drops, { at: at + 1, x: 0.5, note: 0, speed: 0.06, size: LARGE, last: true }];
}
