/*
 * Checks a long run of rings as they follow one another, each hung onto all the words before it.
 * The run is built once and shared by the tests of layout, order of rules and the dog; the last
 * test needs only the first ring.
 */
import { isSpeltBy } from '../../shared/lexicon/ring';
import { tips } from './lay';
import { placeConnect } from './places';
import { crumbsOf, FIRST, lettersFor, liked, pressedIn, ringAfter, ruleOf } from './rings';
import { cellsOf, isInTheWay, type Kept, type Laid, newConnect } from './world';

const ROOM = { width: 360, height: 640, top: 60, bottom: 620, still: false };

/** As many rings as somebody uses up in half a year, with any letter pressed into a blank button. */
function play(many: number) {
  const rings: Kept[] = [];
  let before: readonly Laid[] = [];
  for (let n = 0; n < many; n++) {
    let ring: Kept = n ? { ...FIRST, ...ringAfter(n, before) } : FIRST;
    const letters = lettersFor(ring);
    // The letter has to be pressed before the words join `before`, as pressing can change them.
    // The remainder goes through the letters in turn.
    if (ring.rule === 'blank') ring = { ...ring, ...pressedIn(ring, letters[n % letters.length]) };
    rings.push(ring);
    before = [...before, ...ring.words];
  }
  return rings;
}
const RINGS = play(200);

test('two hundred rings hang their words onto those that lie there, and none touches another that it does not cross', () => {
  const cells = new Map<string, { letter: number; across: boolean; down: boolean }>();
  const at = (x: number, y: number) => cells.get(`${x} ${y}`);
  for (const { words, letters, rule } of RINGS) {
    expect(words.length).toBeGreaterThan(5);
    for (const { word } of words) expect(isSpeltBy(letters, word, rule === 'twice')).toBe(true);
    const box = words.flatMap(cellsOf);
    for (const side of ['x', 'y'] as const) {
      const all = box.map((cell) => cell[side]);
      // A difference below nine means nine cells at most: columns 3 to 11 give 8 and pass.
      expect(Math.max(...all) - Math.min(...all)).toBeLessThan(9);
    }
    for (const laid of words)
      for (const { x, y, letter } of cellsOf(laid)) {
        const cell = at(x, y) ?? { letter, across: false, down: false };
        expect(cell.letter).toBe(letter);
        // A cell may be read once across and once down. The map is carried over from ring to ring,
        // so a new word that runs along an old one fails here too.
        expect(laid.down ? cell.down : cell.across).toBe(false);
        cells.set(`${x} ${y}`, { letter, across: cell.across || !laid.down, down: cell.down || laid.down });
      }
  }
  // Whatever stands side by side is one word, across or down.
  for (const [key, cell] of cells) {
    const [x, y] = key.split(' ').map(Number);
    // Neighbours that are each read only downwards would be two words touching.
    if (at(x + 1, y)) expect(cell.across && at(x + 1, y)?.across).toBe(true);
    if (at(x, y + 1)) expect(cell.down && at(x, y + 1)?.down).toBe(true);
  }
});

test('each of the first six rings holds something new', () => {
  expect(RINGS.slice(0, 6).map(({ rule }) => rule)).toEqual(['plain', 'dog', 'edge', 'twice', 'dog', 'blank']);
  const [first, dog, edge, twice] = RINGS;
  expect(edge.words.some(tips)).toBe(true);
  expect([first, dog].flatMap(({ words }) => words).some(tips)).toBe(false);
  // Without the third argument a letter counts once, so these are words that need one twice.
  expect(twice.words.filter(({ word }) => !isSpeltBy(twice.letters, word)).length).toBeGreaterThan(2);
});

test('the dog is in the way of some words, never of all, and only where that is the riddle', () => {
  for (const ring of RINGS) {
    // With nothing found, the dog is measured against the ring as it begins.
    const world = newConnect({ ...ring, found: [] }, [], placeConnect(ROOM, ring.letters.length));
    const covered = ring.words.filter((word) => isInTheWay(world, word)).length;
    // A dog ring needs at least one covered word and three free ones, so that there is something
    // to lay before he moves.
    if (ruleOf(ring.n) !== 'dog') expect(covered).toBe(0);
    else expect([covered > 0, ring.words.length - covered > 2]).toEqual([true, true]);
  }
});

test('rarer words are crumbs, and the best of them lies there in the morning, with the dog on it', () => {
  expect(crumbsOf(FIRST)).toContain('bade');
  expect(crumbsOf(FIRST)).not.toContain('bread');
  const found = liked({ ...FIRST, crumbs: ['abed', 'bad', 'debar'] });
  expect(found?.word.word).toBe('debar');
});
