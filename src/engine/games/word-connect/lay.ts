import { shuffle } from '@/kit/numbers/random';
import { TABLE } from './places';
import { aroundDog, boxOf, cellsOf, DOG, type Laid } from './world';

/** What lies in a cell, and which ways it is read. */
type Cell = { letter: number; across: boolean; down: boolean };
type Board = Map<number, Cell>;

/** No ring needs more room: on a small phone its letters are still as large as a fingertip. */
const WIDE = 9;
const HIGH = 8;
/** So many beginnings are tried, until one has room for all. */
const TRIES = 60;
/** And so many more after that, for one that is small: its letters can be larger. */
const MORE = 12;
/** In a crossword of many months only so many words are looked at for a place, and so many more might be touched there. */
const NEAR = 50;
const AROUND = 320;

const key = (x: number, y: number) => (x + 5000) * 10000 + y + 5000;

function put(board: Board, laid: Laid) {
  for (const { x, y, letter } of cellsOf(laid)) {
    const cell = board.get(key(x, y)) ?? { letter, across: false, down: false };
    board.set(key(x, y), { letter, across: cell.across || !laid.down, down: cell.down || laid.down });
  }
}

/** How many letters it shares with what lies there, or -1 if it would touch a word that it does not cross. */
function crossings(board: Board, laid: Laid) {
  const { word, x, y, down } = laid;
  const at = (n: number, aside = 0) => board.get(down ? key(x + aside, y + n) : key(x + n, y + aside));
  if (at(-1) || at(word.length)) return -1;
  let crossed = 0;
  for (let n = 0; n < word.length; n++) {
    const cell = at(n);
    if (!cell) {
      if (at(n, -1) || at(n, 1)) return -1;
    } else if (cell.letter !== word.charCodeAt(n) - 97 || (down ? cell.down : cell.across)) return -1;
    else crossed++;
  }
  return crossed;
}

/** Each place where a word can cross another one. */
function waysFor(board: Board, among: readonly Laid[], word: string) {
  const ways: Laid[] = [];
  for (const other of among)
    for (const { x, y, letter } of cellsOf(other))
      for (let n = 0; n < word.length; n++) {
        if (word.charCodeAt(n) - 97 !== letter) continue;
        const laid = other.down ? { word, x: x - n, y, down: false } : { word, x, y: y - n, down: true };
        if (crossings(board, laid) > 0) ways.push(laid);
      }
  return ways;
}

const EDGE = TABLE.left + TABLE.width;
/** Whether a word begins on the table and ends on the floor. */
export const tips = ({ word, x, down }: Laid) => !down && x < EDGE && x + word.length > EDGE + 1;

const middleOf = (words: readonly Laid[]) => {
  const { left, top, right, end } = boxOf(words);
  return [(left + right) / 2, (top + end) / 2] as const;
};

/** Hangs new words onto those that lie there, each crossing another one and touching none, as near to a place as there is room. */
export function layWords(
  words: readonly string[],
  before: readonly Laid[],
  [toX, toY]: readonly [number, number],
  chance: () => number,
  over = false,
): Laid[] {
  const nearest = before.map((laid) => ({ laid, far: Math.hypot(laid.x - toX, laid.y - toY) })).sort((a, b) => a.far - b.far);
  const old: Board = new Map();
  for (const { laid } of nearest.slice(0, AROUND)) put(old, laid);
  const far = (laid: Laid) => {
    const [x, y] = middleOf([laid]);
    return Math.hypot(x - toX, y - toY) - 0.5 * laid.word.length - (over && tips(laid) ? 100 : 0);
  };
  const near = nearest.slice(0, NEAR).map(({ laid }) => laid);
  // Any of them may hang onto what lies there; the others follow it.
  const begins = before.length
    ? words
        .flatMap((word) => waysFor(old, near, word))
        .map((laid) => ({ laid, far: far(laid) + 3 * chance() }))
        .sort((a, b) => a.far - b.far)
        .slice(0, TRIES)
        .map(({ laid }) => laid)
    : [{ word: words[0], x: toX - Math.floor(words[0].length / 2), y: toY, down: false }];
  let best: Laid[] = [];
  let least = 0;
  for (let n = 0, more = MORE; n < TRIES && more > 0; n++) {
    const begin = begins[n % begins.length];
    if (!begin) break;
    const board: Board = new Map(old);
    const laid = [begin];
    put(board, begin);
    let waiting = shuffle(chance, words).filter((word) => word !== begin.word);
    for (let again = true; again; ) {
      again = false;
      for (const word of waiting) {
        const snug = waysFor(board, laid, word)
          .map((way) => {
            const { left, top, right, end } = boxOf([...laid, way]);
            const fits = right - left <= WIDE && end - top <= HIGH;
            return { way, size: fits ? right - left + 1.2 * (end - top) - 1.5 * crossings(board, way) + chance() : 99 };
          })
          .sort((a, b) => a.size - b.size)[0];
        if (!snug || snug.size >= 99) continue;
        laid.push(snug.way);
        put(board, snug.way);
        waiting = waiting.filter((other) => other !== word);
        again = true;
      }
    }
    const { left, top, right, end } = boxOf(laid);
    const size = right - left + 1.5 * (end - top);
    if (laid.length > best.length || (laid.length === best.length && size < least)) [best, least] = [laid, size];
    if (best.length === words.length) more--;
  }
  return best;
}

/** Where the dog sleeps: in a corner that the new words leave free, or, if he is to be in the way, on two or three of them. */
export function sleepOn(words: readonly Laid[], inTheWay: boolean): [x: number, y: number] {
  const cells = words.map(cellsOf);
  const all = cells.flat();
  const { left, top, right, end } = boxOf(words);
  let best: [number, number] = [right + 3, end];
  let least = Number.POSITIVE_INFINITY;
  for (let x = left - 2; x <= right + 2; x += 0.5)
    for (let y = top - 1.5; y <= end + 1.5; y += 0.5) {
      const lies = (wide: number, high: number) => (cell: { x: number; y: number }) =>
        Math.abs(cell.x + 0.5 - x) < wide * DOG.long && Math.abs(cell.y + 0.5 - y) < high * DOG.high;
      const box = aroundDog([x, y], { left, top, right, end });
      const grows = box.right - box.left - (right - left) + (box.end - box.top) - (end - top);
      const covered = inTheWay ? cells.filter((word) => word.some(lies(0.42, 0.34))).length : 0;
      const cost =
        grows + 0.1 * Math.hypot(x - left, y - end) + (inTheWay ? 20 * Math.abs(covered - 2) : 6 * all.filter(lies(0.54, 0.5)).length);
      if (cost < least) [least, best] = [cost, [x, y]];
    }
  return best;
}
