/*
 * Plays whole flowers without a screen and checks the words, the layout, the gestures and the bed.
 * A kept flower is turned into a garden, the functions of the hands change that garden in place,
 * and `live` or `settle` run `stepGarden` over it. The expectations then read the same garden, or
 * the events it has pushed. Since one garden carries its state from one gesture to the next, the
 * order of calls within a test matters.
 */
import { isSpeltBy } from '../../shared/lexicon/ring';
import { live, settle } from '../../shared/stage/live.testing';
import { ENOUGH, type Garden, isReady, isReadyNow, type Kept, newGarden } from './garden';
import { leaveGarden, lend, moveGarden, plantFlower, pluck, touchGarden, tug, typeLetter } from './hands';
import { BED_HOLDS, heartOf, placeGarden } from './places';
import { bedWith, FIRST, flowerAt, guideOf, knownOf, lendable } from './rounds';
import { wayOf } from './sheet';
import { resting, stepGarden } from './sim';

const SMALL = { width: 360, height: 640, top: 60, bottom: 620, still: false };
const TALL = { width: 412, height: 915, top: 90, bottom: 895, still: false };

/**
 * `flowerAt` is spread last, so its fields win, and whatever it leaves out comes from `FIRST`.
 */
const keptAt = (round: number): Kept => ({ ...FIRST, ...flowerAt(round) });
const gardenOf = (kept: Kept, room = SMALL) => newGarden(kept, placeGarden(room), knownOf(kept.letters));

/**
 * Lettered petals stand on the even directions, hence `2 * n`. `far` is a share of the reach,
 * which `toFlower` maps to 100: the default 0.62 lands at 62, inside the ring from 36 to 92 that
 * counts while a finger sweeps.
 */
function at({ places: { head, reach } }: Garden, n: number, far = 0.62) {
  return { x: head.x + far * reach * Math.cos(wayOf(2 * n)), y: head.y + far * reach * Math.sin(wayOf(2 * n)) };
}

/**
 * Spells a word in one stroke: the first letter touches, the others move, and lifting the finger
 * calls `finish`. The garden must be able to spell the word, because a missing letter would give
 * the index -1.
 */
function draw(world: Garden, word: string, rate = 60) {
  const used: number[] = [];
  for (const letter of word) {
    // A petal serves only once in a word, so the second "o" of "boom" has to find the other petal
    // with that letter.
    const n = world.lettered.findIndex((_, one) => world.letters[one] === letter && !used.includes(one));
    used.push(n);
    const { x, y } = at(world, n);
    if (used.length === 1) touchGarden(world, 1, x, y);
    else moveGarden(world, 1, x, y);
    live(world, stepGarden, 0.1, { rate });
  }
  leaveGarden(world, 1);
}

test('two hundred flowers have words enough, and those that fade can be plucked down to three letters', () => {
  for (let round = 0; round < 200; round++) {
    const kept = keptAt(round);
    const known = knownOf(kept.letters);
    expect(known.filter((word) => word.length > 2).length).toBeGreaterThan(ENOUGH);
    expect(known.some((word) => word.length === 5)).toBe(true);
    const world = gardenOf(kept);
    // At most five passes over the five petals. A petal that holds on in one pass may come off in
    // a later one, once another has gone. Two plucked letters split the text into three parts, and
    // that is what `isReadyNow` asks for.
    if (kept.rule === 'fading') for (let n = 0; n < 25 && !isReadyNow(world); n++) pluck(world, n % 5);
    else {
      // Each wet petal can be shaken dry, and hints lead on to the end.
      let now = kept;
      // Ten turns suffice, as a flower takes no more than `MOST` words.
      for (let n = 0; n < 10 && !isReady(now); n++) {
        const word = lendable(now) ?? '';
        expect(isSpeltBy(kept.letters, word)).toBe(true);
        lend(world, word, word.length);
        // `isReady` and `lendable` read the kept form, which `lend` doesn't touch, so words and
        // wet petals are copied back from the garden before the next turn.
        now = { ...now, words: world.worded.map((petal) => petal.word), wet: [0, 1, 2, 3, 4].filter((n) => world.lettered[n].wet) };
      }
    }
    expect(isReadyNow(world)).toBe(true);
  }
});

test.each([SMALL, TALL])('everything has its place in a window of $height points', (room) => {
  const places = placeGarden(room);
  // y grows downwards, so this is a point 1.86 reaches above the heart, and it must stay below the
  // upper edge of the room.
  expect(places.head.y - 1.86 * places.reach).toBeGreaterThan(room.top);
  expect(places.word.y).toBeGreaterThan(room.top);
  expect(places.bed.y).toBeLessThan(places.toolsTop);
  // Half the width is the limit on either side: with 360 points a heart may stand less than 180
  // from the middle, and the first one less than 129.6.
  for (let n = 0; n < BED_HOLDS; n++) expect(Math.abs(heartOf(places, n).x - room.width / 2)).toBeLessThan(room.width / 2);
  expect(Math.abs(heartOf(places, 0).x - room.width / 2)).toBeLessThan(0.36 * room.width);
});

test.each([30, 60, 120])('at %d steps a second five words grow, and the flower is pulled out and planted', (rate) => {
  const world = gardenOf(FIRST);
  const events = [];
  // The second "boom" is there already and only gives `known`; "bml" is no word and gives
  // `shaken`. The other five grow, and "bloom" uses all five letters, which gives `wide`.
  for (const word of ['boom', 'boom', 'bml', 'mob', 'loom', 'moo', 'bloom']) {
    draw(world, word, rate);
    events.push(...settle(world, stepGarden, resting, 20, rate));
  }
  expect(world.worded.map(({ word }) => word)).toEqual(['boom', 'mob', 'loom', 'moo', 'bloom']);
  expect(events.map(({ what }) => what)).toEqual(expect.arrayContaining(['known', 'shaken', 'wide', 'bee']));
  // A touch on the heart pulls only when no letters are being spelt and the flower is ready. Both
  // hold here, since the last `finish` emptied the path and five words have grown.
  const { x, y } = world.places.head;
  touchGarden(world, 1, x, y);
  moveGarden(world, 1, x, y - 3 * world.places.reach);
  live(world, stepGarden, 0.1, { rate });
  expect(settle(world, stepGarden, resting, 20, rate).map(({ what }) => what)).toContain('planted');
});

test('a bud is drawn open slowly, and a hasty finger slips off', () => {
  const world = gardenOf(keptAt(1));
  const open = (ms: number) => {
    // From 30 to 105 in the flower's measure: the start lies just outside the heart, which ends at
    // 27, so the touch finds the closed petal and the finger `opens`.
    const [from, to] = [at(world, 0, 0.3), at(world, 0, 1.05)];
    touchGarden(world, 1, from.x, from.y);
    live(world, stepGarden, ms / 1000, {
      // The finger covers the whole way in `ms`, whatever that is, so the two calls below differ
      // in speed and not in distance.
      each: (seconds) => moveGarden(world, 1, from.x, from.y + ((to.y - from.y) * seconds * 1000) / ms),
    });
    leaveGarden(world, 1);
    settle(world, stepGarden, resting);
    return world.lettered[0].closed;
  };
  // Both pulls act on the same garden. The hasty one has to come first, because it must leave the
  // petal closed for the slow one.
  expect(open(60)).toBe(true);
  expect(open(900)).toBe(false);
});

test('a word dries the wet petals that it runs over, and before that nothing is planted', () => {
  // Five words are enough, so the wet petals 0 and 2 are all that keeps this flower from being
  // ready. "wet" runs over petals 0, 3 and 2 and dries both.
  const kept = { ...keptAt(2), letters: 'water', wet: [0, 2], words: ['ear', 'are', 'era', 'tea', 'eat'] };
  const world = gardenOf(kept);
  plantFlower(world);
  expect(world.planted).toBe(0);
  draw(world, 'wet');
  expect(world.lettered.map(({ wet }) => wet)).toEqual([false, false, false, false, false]);
  plantFlower(world);
  expect(world.planted).toBeGreaterThan(0);
});

test('a petal holds on without which there is no word, and a root until the others help', () => {
  const fading = gardenOf(keptAt(3));
  // Without "p" the letters left make no word, so nothing changes. Without "t" they make "plan",
  // which becomes the second word after the one that the flower starts with.
  typeLetter(fading, 0);
  expect(fading.letters).toBe('plant');
  typeLetter(fading, 4);
  expect([fading.letters, fading.worded[1].word]).toEqual(['plan_', 'plan']);

  const rooted = gardenOf({ ...keptAt(5), words: ['table', 'late', 'tale', 'able', 'bat'] });
  // Two tugs only shake a root that holds on; the third reaches `TUGS` and plants.
  tug(rooted);
  tug(rooted);
  expect(rooted.planted).toBe(0);
  tug(rooted);
  expect(rooted.planted).toBeGreaterThan(0);
});

test('the bed keeps twenty-four, and a bee that slept there knows where a long word begins', () => {
  let kept: Kept = { ...FIRST, words: ['bloom'] };
  // "bloom" is put in again for each round, so that what goes into the bed is a grown flower,
  // whatever words the next one starts with.
  for (let round = 0; round < 30; round++) kept = { ...kept, ...flowerAt(round + 1), bed: bedWith({ ...kept, round, words: ['bloom'] }) };
  expect(kept.bed).toHaveLength(BED_HOLDS);
  const next: Kept = { ...FIRST, ...flowerAt(1), bed: [{ letters: 'bloom', words: ['bloom'] }], day: '2020-01-01' };
  expect(next.letters[guideOf(next)]).toBe('e'); // earth
});
