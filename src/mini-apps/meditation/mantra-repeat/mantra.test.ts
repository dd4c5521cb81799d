/*
 * Checks the logic that can be tested without drawing: how own words are split, how a stored
 * choice is looked up, how long the meanings are, how words come and go over a breath, and how the
 * scene reports breaths and ages its ripples. The functions are called directly with plain values.
 */
import { dissolved, fullness, partAlpha } from './breath';
import { customMantra, MANTRAS, mantraOf } from './mantras';
import { addRipple, newScene, stepScene } from './sim';

// Two parts need words on both sides of the first slash. A third piece is dropped from the parts
// but stays in the title.
test.each([
  { text: 'Let / go', parts: ['Let', 'go'], title: 'Let / go' },
  { text: 'a/b/c', parts: ['a', 'b'], title: 'a/b/c' },
  { text: 'peace/', parts: ['peace'], title: 'peace/' },
  { text: '/', parts: ['Breathe'], title: '/' },
  { text: '  still water ', parts: ['still water'], title: 'still water' },
])('own words "$text"', ({ text, parts, title }) => {
  expect(customMantra(text)).toMatchObject({ parts, title });
});

test.each([
  { id: 'so-hum', custom: 'x', title: 'So Hum' },
  { id: 'custom', custom: 'Rest', title: 'Rest' },
  { id: 'custom', custom: '  ', title: 'Om' },
  { id: 'gone', custom: '', title: 'Om' },
])('"$id" with "$custom" is $title', ({ id, custom, title }) => expect(mantraOf(id, custom).title).toBe(title));

test('on a small phone every meaning fits in its two lines', () => {
  for (const { meaning } of [...MANTRAS, customMantra('')]) expect(meaning.length).toBeLessThanOrEqual(84);
});

/** A breath of 10 s, 4 of them in, at some of its seconds. */
test.each([
  { second: 0, full: 0, one: 0, first: 0, second2: 0, sparks: 0 },
  { second: 2, full: 0.5, one: 0.864, first: 1, second2: 0, sparks: 0 },
  { second: 4, full: 1, one: 1, first: 0, second2: 0, sparks: 0 },
  { second: 7, full: 0.5, one: 0.407, first: 0, second2: 1, sparks: 0.5 },
  { second: 9.4, full: 0.02, one: 0, first: 0, second2: 0.293, sparks: 0.9 },
])('after $second s of a breath', ({ second, full, one, first, second2, sparks }) => {
  // With a split of 0.4, second 2 is halfway through the in-breath, and second 7 is halfway
  // through the out-breath: (0.7 - 0.4) / 0.6 = 0.5.
  const breath = { phase: second / 10, split: 0.4 };
  expect(fullness(breath)).toBeCloseTo(full, 2);
  expect(partAlpha(breath, false, 0)).toBeCloseTo(one, 2);
  expect(partAlpha(breath, true, 0)).toBeCloseTo(first, 2);
  expect(partAlpha(breath, true, 1)).toBeCloseTo(second2, 2);
  expect(dissolved(breath, false)).toBeCloseTo(sparks, 2);
});

test('the scene tells the end of each breath, whatever becomes of the pace, and keeps six ripples', () => {
  // The first 15 s at 10 s a breath make 1.5 breaths, and the next 15 s at 7.5 s make 2 more. The
  // sum of 3.5 passes three whole numbers, hence three events.
  const scene = newScene();
  let breaths = 0;
  for (let frame = 0; frame < 30 * 60; frame++) {
    breaths += 1 / 60 / (frame < 900 ? 10 : 7.5);
    stepScene(scene, 1 / 60, breaths);
  }
  expect(scene.events).toEqual(['breathed', 'breathed', 'breathed']);

  for (let x = 1; x <= 7; x++) addRipple(scene, x, 0);
  expect(scene.ripples.map(({ x }) => x)).toEqual([2, 3, 4, 5, 6, 7]);
  // 1.5 s is longer than `RIPPLE_SECONDS`, so one step clears them all.
  stepScene(scene, 1.5, breaths);
  expect(scene.ripples).toEqual([]);
});
