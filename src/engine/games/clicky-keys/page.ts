import { clamp } from '@/kit/numbers/random';
import { ASIDE, LETTERS, type Way, wayOf } from './letters';
import { TYPE } from './type';

/** Where a sign stands on the sheet. */
export type Sign = { sign: number; column: number; row: number };

/** How a sign was struck: a short tap leaves little ink, a long press a blot; a hasty hand makes the line dance. */
export type Mark = { ink: number; lean: number; rise: number };

/** What is kept of a letter, so that it can be read again as it was typed. */
export type Written = {
  letter: number;
  /** A sign for each `Mark`. */
  hand: string;
  /** How far down each line lies, where a hand has chosen it. */
  rows: readonly number[];
  /** The word before which something was put in, if it is not the first. */
  aside: number;
};

export type Page = {
  letter: number;
  way: Way;
  aside: number;
  /** In the order in which they are struck, or taken off; then those that nobody takes. */
  signs: Sign[];
  /** So many of them are struck. */
  strokes: number;
  marks: Mark[];
  /** How far down each line lies, in lines. */
  rows: number[];
};

export const COLUMNS_OF_SHEET = 25;
/** Where lines make a picture they lie closer. */
const CLOSE = 0.86;

type Set = { signs: Sign[]; stay: boolean[] };

function put(set: Set, word: string, column: number, row: number, step: number, stay: boolean) {
  'worklet';
  for (let n = 0; n < word.length; n++) {
    const sign = TYPE.indexOf(word[n]);
    if (sign < 0) continue;
    set.signs.push({ sign, column: column + n * step, row });
    set.stay.push(stay);
  }
}

/** Breaks words into lines, as any typist does. Only signs that are struck are in the list: the ball jumps over spaces by itself. */
function setLines(words: readonly string[]): Set {
  'worklet';
  const set: Set = { signs: [], stay: [] };
  let [column, row, stay] = [0, 0, false];
  for (const bare of words) {
    if (bare[0] === '[') stay = true;
    const word = bare.replace('[', '').replace(']', '');
    if (column > 0 && column + word.length > COLUMNS_OF_SHEET) {
      column = 0;
      row++;
    }
    put(set, word, column, row, 1, stay);
    column += word.length + 1;
    if (bare.includes(']')) stay = false;
  }
  return set;
}

/** Breaks words so that each line comes near its width, and spreads its signs until it has it. */
function setShape(words: readonly string[], shape: readonly number[]): Set {
  'worklet';
  const lengths = words.map((word) => word.length);
  // for each line and each word that may begin it, how badly the lines before it fit, and where the last of them began
  let ways: { bad: number; from: number[] }[] = [{ bad: 0, from: [] }];
  for (const wide of shape) {
    const next: typeof ways = [];
    ways.forEach((way, from) => {
      let long = -1;
      for (let to = from; to < words.length && long < wide + 3; to++) {
        long += lengths[to] + 1;
        const bad = way.bad + Math.log(long / wide) ** 2;
        if (!next[to + 1] || bad < next[to + 1].bad) next[to + 1] = { bad, from: [...way.from, from] };
      }
    });
    ways = next;
  }
  const { from } = ways[words.length];
  const set: Set = { signs: [], stay: [] };
  from.forEach((first, row) => {
    const line = words.slice(first, from[row + 1]).join(' ');
    const step = line.length > 1 ? clamp((shape[row] - 1) / (line.length - 1), 0.9, 1.5) : 1;
    put(set, line, (COLUMNS_OF_SHEET - 1 - (line.length - 1) * step) / 2, row, step, false);
  });
  return set;
}

/** The signs by which a hand is kept: four of ink, five of lean, three of height. */
const HAND = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz01234567';
const PLAIN: Mark = { ink: 0.75, lean: 0, rise: 0 };

const markOf = (sign: string | undefined): Mark => {
  'worklet';
  const n = sign ? HAND.indexOf(sign) : -1;
  if (n < 0) return { ...PLAIN };
  return { ink: 0.66 + 0.3 * (n % 4), lean: 0.11 * ((Math.floor(n / 4) % 5) - 2), rise: 1.1 * (Math.floor(n / 20) - 1) };
};

const handOf = (marks: readonly Mark[]) => {
  'worklet';
  let hand = '';
  for (const { ink, lean, rise } of marks) {
    const [blot, leans, high] = [
      Math.round((ink - 0.66) / 0.3),
      Math.round(clamp(lean, -0.22, 0.22) / 0.11) + 2,
      Math.round(clamp(rise / 1.1, -1, 1)) + 1,
    ];
    hand += HAND[clamp(blot, 0, 3) + 4 * leans + 20 * high];
  }
  return hand;
};

export function setPage({ letter, hand, rows, aside }: Written): Page {
  'worklet';
  const { text, shape } = LETTERS[letter % LETTERS.length];
  const way = wayOf(letter);
  const words = text.split(' ');
  if (aside > 0) words.splice(aside, 0, ASIDE);
  const { signs, stay } = shape ? setShape(words, shape) : setLines(words);
  const lines = signs[signs.length - 1].row + 1;
  const gap = shape ? CLOSE : 1;
  const taken = signs.filter((_, n) => !stay[n]);
  return {
    letter,
    way,
    aside,
    signs: way === 'strips' ? [...taken.reverse(), ...signs.filter((_, n) => stay[n])] : signs,
    strokes: way === 'strips' ? taken.length : signs.length,
    marks: signs.map((_, n) => markOf(hand[n])),
    rows: Array.from({ length: lines }, (_, n) => rows[n] ?? (rows.length ? rows[rows.length - 1] + n + 1 - rows.length : n * gap)),
  };
}

export const writtenOf = ({ letter, marks, rows, aside }: Page, typed: number): Written => {
  'worklet';
  return { letter, hand: handOf(marks.slice(0, typed)), rows: [...rows], aside };
};

/** The word in which a sign stands, counted from the first. */
export function wordAt({ letter, aside }: Page, typed: number) {
  'worklet';
  const words = LETTERS[letter % LETTERS.length].text.split(' ');
  if (aside > 0) words.splice(aside, 0, ASIDE);
  let signs = 0;
  for (let n = 0; n < words.length; n++) {
    signs += words[n].length;
    if (signs >= typed) return n;
  }
  return words.length - 1;
}
