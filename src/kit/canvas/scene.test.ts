/*
 * Checks the limits of a frame's step and when `replace` frees a picture.
 */
import { replace, stepTo } from './scene';

test.each([
  { when: 'the scene starts or goes on', from: 0, to: 90_000, step: 0.016 },
  { when: 'the phone is fast', from: 1000, to: 1008, step: 0.008 },
  { when: 'two frames come at once', from: 1000, to: 1000, step: 0.001 },
  { when: 'the phone has stalled', from: 1000, to: 9000, step: 0.05 },
])('a step is $step s when $when', ({ from, to, step }) => {
  expect(stepTo(to, from, 0.05)).toBe(step);
});

test('a picture is freed when the second one after it is shown', () => {
  const freed: number[] = [];
  const picture = (id: number) => ({ dispose: () => void freed.push(id) });
  const shown = { value: picture(0) };
  const last = {};
  for (let id = 1; id <= 4; id++) replace(shown as Parameters<typeof replace>[0], picture(id), last);
  // After the fourth call 4 is shown and 3 is held back as the last one, so neither may be freed.
  expect(freed).toEqual([0, 1, 2]);
});
