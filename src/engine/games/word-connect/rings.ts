import { hashSeed, rng, shuffle } from '@/kit/numbers/random';
import { BLANKS, RINGS, speltBy } from '../../shared/lexicon/ring';
import { layWords, sleepOn, tips } from './lay';
import { cellsOf, type Kept, type Laid, type Rule } from './world';

/** The first six rings hold something new each; then they come round again, with more letters. */
const RULES: readonly Rule[] = ['plain', 'dog', 'edge', 'twice', 'dog', 'blank'];
const LATER: readonly Rule[] = ['plain', 'dog', 'twice', 'plain', 'dog', 'blank'];
export const ruleOf = (n: number) => RULES[n] ?? LATER[n % LATER.length];

/** These come first, for everybody: their words are easy. */
const EASY = ['', 'plant', 'ground', 'hotel'];

/** What the nth ring could be, the best first. */
function ringsAt(n: number) {
  const rule = ruleOf(n);
  const size = rule === 'twice' ? 'twice' : n < 2 ? 'five' : n < 9 || n % 2 ? 'six' : 'seven';
  const rings = RINGS[size];
  const named = rings.findIndex((ring) => ring.startsWith(`${EASY[n]} `));
  const from = named < 0 ? hashSeed(`${size} ${n}`) % rings.length : named;
  return [...rings.slice(from), ...rings.slice(0, from)].map((ring) => ring.split(' '));
}

const blankAt = (n: number) => BLANKS[hashSeed(`blank ${n}`) % BLANKS.length];

/** The first three go towards the table's edge and over it. */
const AIMS: readonly (readonly [number, number])[] = [
  [0, 0],
  [4, 4],
  [9, 4],
];

/** Fewer words than this are not worth a ring. */
const FEW = 7;

/** Later ones wind round those that lie there, at their outer edge; where it is too crowded they go a little farther round. */
function layRing(n: number, words: readonly string[], before: readonly Laid[]) {
  const chance = rng(hashSeed(`lay ${n}`));
  let best: Laid[] = [];
  for (let turn = 0; turn < 24 && best.length < Math.min(FEW, words.length); turn++) {
    const way = 2.4 * n + 0.6 * turn;
    const far = (1.1 + 0.03 * turn) * Math.sqrt(before.length);
    const aim = (turn === 0 && AIMS[n]) || ([Math.round(far * Math.cos(way)), Math.round(far * Math.sin(way))] as const);
    const laid = layWords(words, before, aim, chance, ruleOf(n) === 'edge');
    if (laid.length > best.length) best = laid;
  }
  return best;
}

/** The nth ring, from 1 on, hung onto all that lies there. */
export function ringAfter(n: number, before: readonly Laid[]): Omit<Kept, 'crumbs' | 'day'> {
  const rule = ruleOf(n);
  if (rule === 'blank')
    return { n, rule, letters: `${blankAt(n).letters}?`, words: [], found: [], before, dog: sleepOn(before.slice(-8), false) };
  // Where one does not fit in, the next one does.
  const fits = (words: readonly Laid[]) => words.length >= FEW - 1 && (rule !== 'edge' || words.some(tips));
  let [letters, words]: [string, Laid[]] = ['', []];
  for (const asked of ringsAt(n).slice(0, 30)) {
    const laid = layRing(n, asked, before);
    if (laid.length > words.length || fits(laid)) [letters, words] = [asked[0], laid];
    if (fits(laid)) break;
  }
  return { n, rule, letters: mixed(letters, n), words, found: [], before, dog: sleepOn(words, rule === 'dog') };
}

/** Nobody should read the longest word off the ring. */
function mixed(word: string, n: number) {
  const letters = shuffle(rng(hashSeed(`mix ${n} ${word}`)), Array.from(word)).join('');
  return letters === word ? letters.slice(1) + letters[0] : letters;
}

const across = (word: string, x: number, y: number): Laid => ({ word, x, y, down: false });
const down = (word: string, x: number, y: number): Laid => ({ word, x, y, down: true });

/** Where somebody new begins: laid by hand, with a corner for the dog. */
export const FIRST: Kept = {
  n: 0,
  rule: 'plain',
  letters: 'edabr',
  words: [
    across('bread', -2, 0),
    down('beard', -2, 0),
    across('dare', -2, 4),
    down('ear', 0, 2),
    down('dear', 2, 0),
    across('era', 0, 2),
    across('bear', -5, 3),
    down('red', -4, 2),
  ],
  found: [],
  before: [],
  dog: [-4.5, 1],
  crumbs: [],
  day: '',
};

/** The letters that bring enough words when one of them is pressed into the blank button. */
export const lettersFor = ({ n }: Pick<Kept, 'n'>) => Object.keys(blankAt(n).words);

/** What such a letter brings. Nothing, if there are too few words with it. */
export function pressedIn({ n, letters, before }: Pick<Kept, 'n' | 'letters' | 'before'>, letter: string) {
  const asked = blankAt(n).words[letter];
  if (!asked) return;
  const words = layRing(n, asked, before);
  return { letters: letters.slice(0, -1) + letter, words, dog: sleepOn(words, false) };
}

/** Which letter has been laid in a cell. */
export function letterAt({ before, words, found }: Kept, { x, y }: { x: number; y: number }) {
  const cells = [...before, ...found.map((n) => words[n])].flatMap(cellsOf);
  const cell = cells.find((one) => one.x === x && one.y === y);
  return cell && String.fromCharCode(97 + cell.letter);
}

/** Words that are not asked for: crumbs for the dog. */
export function crumbsOf({ letters, words, rule }: Pick<Kept, 'letters' | 'words' | 'rule'>) {
  const asked = new Set(words.map(({ word }) => word));
  const { common, rare } = speltBy(letters.replace('?', ''), rule === 'twice');
  return [...common, ...rare].filter((word) => !asked.has(word));
}

/** The longest crumb of another day has found a place in the crossword, and the dog lies on it. Nothing, if there is no room near by. */
export function liked({ n, crumbs, before, words }: Kept) {
  const all = [...before, ...words];
  const near = words.length ? words : before.slice(-8);
  for (const crumb of [...crumbs].sort((a, b) => b.length - a.length)) {
    const [word] = layWords([crumb], all, [near[0].x, near[0].y], rng(hashSeed(`night ${n}`)));
    if (!word) continue;
    const half = word.word.length / 2;
    // So that it can still be read.
    const dog: Kept['dog'] = word.down ? [word.x + 0.5, word.y + half] : [word.x + half + 1, word.y + 1.7];
    return { word, dog };
  }
}
