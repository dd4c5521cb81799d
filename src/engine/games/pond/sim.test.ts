import { live, settle } from '../../shared/stage/live.testing';
import { FIRST, newPond, resting, stepPond, touchPond } from './sim';

const ROOM = { width: 360, height: 640, top: 60, bottom: 600, still: false };

test('flowers grow under the finger, open for its ripples, and are there the next time', () => {
  const pond = newPond(FIRST, ROOM);
  touchPond(pond, 1, 90, 300);
  touchPond(pond, 1, 100, 310);
  touchPond(pond, 1, 250, 300);
  const events = settle(pond, stepPond, resting);
  expect(pond.flowers).toHaveLength(2);
  expect(events.filter(({ what }) => what === 'open').length).toBeGreaterThan(1);
  const { kept } = events.findLast((event) => event.what === 'grown') ?? {};
  expect(newPond(kept ?? FIRST, ROOM).flowers.map(({ x, y }) => [x, y])).toEqual([
    [90, 300],
    [250, 300],
  ]);
});

test('long play keeps the pond small', () => {
  const pond = newPond(FIRST, ROOM);
  live(pond, stepPond, 120, { rate: 10, each: (seconds) => touchPond(pond, 1, (seconds * 97) % 360, (seconds * 61) % 640) });
  expect(pond.flowers).toHaveLength(12);
  settle(pond, stepPond, resting);
  expect(pond.ripples).toEqual([]);
});
