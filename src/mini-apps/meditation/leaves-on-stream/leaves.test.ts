import type { Still } from '@/kit/canvas/still';
import { rng } from '@/kit/numbers/random';
import { newBanks, streamCenter, streamHalf } from './course';
import { addLeaf, driftBy, emptyLeaf, newStream, openingLeaves, poseOf, type Stream, stepStream, thoughtLeaf } from './leaves';
import { noticed } from './words';

const AREA = { width: 400, height: 700 };
const paper = () => ({ image: { dispose: jest.fn() } }) as unknown as Still;
const thought = (words = paper()) => thoughtLeaf(rng(5), AREA, 50, words, 80, 1);

/** Plays the stream and says when each thing happened, in tenths of a second. */
function watch(stream: Stream, seconds: number, fps: number) {
  const happened: string[] = [];
  for (let frame = 1; frame <= seconds * fps; frame++) {
    stepStream(stream, 1 / fps);
    for (const event of stream.events.splice(0)) happened.push(`${event} ${Math.floor((10 * frame) / fps)}`);
  }
  return happened;
}

test.each([20, 60])('a thought lands, floats by and counts once, at %i frames a second', (fps) => {
  const stream = newStream([emptyLeaf(rng(1), AREA, 50, 600)]);
  const words = paper();
  addLeaf(stream, thought(words));
  // From 168 to 820, with its own length of 163, at 50 points a second.
  expect(watch(stream, 20, fps)).toEqual(['landed 11', 'gone 148']);
  expect(stream.leaves).toEqual([]);
  expect(words.image.dispose).toHaveBeenCalledTimes(1);
});

test('empty leaves leave room, wait while nobody looks, and never hold up a thought', () => {
  const stream = newStream(openingLeaves(AREA, 34));
  const drift = () => driftBy(stream, emptyLeaf(Math.random, AREA, 34));
  drift(); // the first two have not moved yet
  expect(stream.leaves).toHaveLength(2);
  for (let i = 0; i < 12; i++) {
    stepStream(stream, 0.01);
    drift();
  }
  expect(stream.leaves).toHaveLength(10);
  addLeaf(stream, thought());
  expect(stream.leaves).toHaveLength(11);
});

test.each([
  { widest: 20, lines: 1, len: 120 },
  { widest: 96, lines: 2, len: 190 },
  { widest: 96, lines: 4, len: 210 },
  { widest: 140, lines: 4, len: 248 },
])('a leaf for $lines lines, $widest wide, is $len long', ({ widest, lines, len }) => {
  expect(thoughtLeaf(Math.random, AREA, 34, paper(), widest, lines).len).toBeCloseTo(len);
});

test('every leaf stays on the water', () => {
  for (let seed = 0; seed < 40; seed++) {
    const leaf = { ...emptyLeaf(rng(seed), AREA, 34), age: 0, landed: true };
    for (; leaf.age < leaf.dur / 1000; leaf.age += 0.5) {
      const { x, y } = poseOf(leaf, AREA);
      const aside = Math.abs(x - streamCenter(y, AREA.width, AREA.height)) / streamHalf(y, AREA.width, AREA.height);
      expect(aside).toBeLessThanOrEqual(0.75);
    }
  }
});

test('the banks are the same on every visit and every phone', () => {
  const [small, large] = [newBanks(360, 500), newBanks(412, 780)];
  expect(small.rocks.map(({ y }) => Math.round((20 * y) / 500))).toEqual(large.rocks.map(({ y }) => Math.round((20 * y) / 780)));
  expect(small.tufts.map(({ blades }) => blades)).toEqual(large.tufts.map(({ blades }) => blades));
  expect(small.rocks.map(({ x }) => x < 180)).toEqual([true, false, true, false]);
});

test.each([
  ['Nobody calls', "I'm having the thought that nobody calls"],
  ["I'm not enough", "I'm having the thought that I'm not enough"],
  ['I', "I'm having the thought that I"],
  ['It rains', "I'm having the thought that it rains"],
  ['😟 again', "I'm having the thought that 😟 again"],
])('%s, noticed', (plain, phrase) => expect(noticed(plain)).toBe(phrase));
