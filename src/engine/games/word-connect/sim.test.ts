import { isSpeltBy } from '../../shared/lexicon/ring';
import { live, settle } from '../../shared/stage/live.testing';
import { leaveConnect, moveConnect, spell, touchConnect, typeLetter } from './hands';
import { placeConnect } from './places';
import { crumbsOf, FIRST, ringAfter } from './rings';
import { resting, stepConnect } from './sim';
import { lineFor } from './words';
import { bringRing, buttonAt, type Connect, hasEnded, isInTheWay, type Kept, type Laid, newConnect, seen } from './world';

const SMALL = { width: 360, height: 640, top: 60, bottom: 620, still: false };
const TALL = { width: 412, height: 915, top: 90, bottom: 895, still: false };

const ringIn = (room: typeof SMALL, kept: Kept = FIRST) => newConnect(kept, crumbsOf(kept), placeConnect(room, kept.letters.length));

/** Draws a word; a letter that is there only once is wound round for the second time. */
function draw(world: Connect, word: string, rate = 60) {
  const used: number[] = [];
  for (const [at, letter] of Array.from(word).entries()) {
    let n = Array.from(world.letters).findIndex((one, n) => one === letter && !used.includes(n));
    const winds = n < 0;
    if (winds) n = used[used.length - 1];
    used.push(n);
    const { x, y } = buttonAt(world, n);
    if (at === 0) touchConnect(world, 1, x, y);
    for (let k = 0; winds && k <= 24; k++)
      moveConnect(world, 1, x + 0.8 * world.places.button * Math.cos(k / 3.5), y + 0.8 * world.places.button * Math.sin(k / 3.5));
    moveConnect(world, 1, x, y);
    live(world, stepConnect, 0.08, { rate });
  }
  leaveConnect(world, 1);
}

test.each([SMALL, TALL])('everything has its place in a window of $height points', (room) => {
  for (const letters of [5, 6, 7]) {
    const { disc, ring, button, toolsTop, view } = placeConnect(room, letters);
    expect(disc.y + disc.radius).toBeLessThanOrEqual(toolsTop);
    expect(2 * button).toBeGreaterThan(52);
    expect(ring * Math.sin(Math.PI / letters)).toBeGreaterThan(button); // side by side, not on each other
    expect(view.y - view.high).toBeGreaterThanOrEqual(room.top);
  }
});

test.each([30, 60, 120])('at %d steps a second all words of a ring are drawn, and then one sees them all', (rate) => {
  const world = ringIn(SMALL);
  const events = [];
  for (const { word } of FIRST.words) {
    draw(world, word, rate);
    events.push(...live(world, stepConnect, 0.2, { rate }));
  }
  events.push(...settle(world, stepConnect, resting, 20, rate));
  expect(events.map(({ what }) => what)).toContain('stands');
  expect([hasEnded(world), world.away]).toEqual([true, 1]);

  const next = ringAfter(1, FIRST.words);
  bringRing(world, next, crumbsOf(next));
  settle(world, stepConnect, resting, 20, rate);
  expect([world.away, world.found, world.letters]).toEqual([0, [], next.letters]);
});

test('what is no word slips off, what is there hops, and a rarer one is a crumb', () => {
  const world = ringIn(TALL);
  const after = (word: string) => {
    draw(world, word);
    return settle(world, stepConnect, resting).map(({ what }) => what);
  };
  expect(after('rdb')).not.toContain('laid');
  expect(after('dear')).toContain('landed');
  expect(after('dear')).not.toContain('laid');
  draw(world, 'bade');
  expect(world.events.map(({ what }) => what)).toContain('crumb');
  expect(world.found).toHaveLength(1);
});

test('no word lies down where the dog sleeps, until he was stroked', () => {
  const ring = { ...FIRST, ...ringAfter(1, FIRST.words) };
  const world = ringIn(SMALL, ring);
  const { word = '' } = ring.words.find((one) => isInTheWay(world, one)) ?? {};
  draw(world, word);
  expect(world.events.map(({ what }) => what)).toContain('snored');
  // slowly, as he likes it
  const { x, y } = seen(world, world.dog.x - 0.5, world.dog.y - 0.5);
  touchConnect(world, 1, x, y);
  live(world, stepConnect, 3, { each: (at) => moveConnect(world, 1, x + 30 * Math.sin(2 * at), y) });
  leaveConnect(world, 1);
  settle(world, stepConnect, resting);
  draw(world, word);
  expect(world.found).toHaveLength(1);
});

test('a cord that was wound round a letter counts it twice', () => {
  const before: Laid[] = [];
  for (const n of [0, 1, 2]) before.push(...ringAfter(n, before).words);
  const world = ringIn(SMALL, { ...FIRST, ...ringAfter(3, before) });
  draw(world, 'hello');
  expect(world.words[world.found[0]]?.word).toBe('hello');
  spell(world, 'thee');
  expect(world.found).toHaveLength(2);
  // Whoever has only such words left is told so once more.
  const easy = world.words.map((_, n) => n).filter((n) => isSpeltBy(world.letters, world.words[n].word));
  expect(lineFor({ ...FIRST, rule: 'twice', n: 3, letters: world.letters, words: world.words, found: easy })).toMatch(/twice/);
});

test('letters can be tapped, and for whoever plays without a finger they wait', () => {
  const world = ringIn(SMALL);
  for (const letter of 'dear') {
    const { x, y } = buttonAt(world, world.letters.indexOf(letter));
    touchConnect(world, 1, x, y);
    leaveConnect(world, 1);
    live(world, stepConnect, 0.4);
  }
  settle(world, stepConnect, resting);
  expect(world.found).toHaveLength(1);
  typeLetter(world, 0);
  settle(world, stepConnect, resting);
  expect(world.path).toEqual([0]);
});
