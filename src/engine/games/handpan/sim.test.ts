import { live, settle } from '../../shared/stage/live.testing';
import { FIELDS, placePan } from './layout';
import { asksFor, patternOf } from './patterns';
import { FIRST, type Handpan, type Kept, leavePan, lightOf, movePan, newPan, resting, stepPan, touchPan, wakeDay } from './sim';

const SMALL = { width: 360, height: 640, top: 73, bottom: 617 };
const WIDE = { width: 900, height: 600, top: 70, bottom: 580 };

const panIn = (room: typeof SMALL, kept: Partial<Kept> = {}, still = false) => newPan({ ...FIRST, ...kept }, placePan(room), still);

function tap(pan: Handpan, at: number) {
  const { x, y, r } = pan.place;
  touchPan(pan, 1, x + r * FIELDS[at].x, y + r * FIELDS[at].y);
  leavePan(pan, 1);
}

test.each([30, 60, 120])('at %i steps a second hands that go with the light wake the whole shell, and then it is night', (rate) => {
  const pan = panIn(SMALL);
  const events = live(pan, stepPan, 9, {
    rate,
    each: () => {
      const { beats, steps, caught } = pan.walk;
      const now = Math.floor(beats) % steps.length;
      if (beats % 1 > 0.2 && beats % 1 < 0.5 && !caught[now] && pan.quiet > 0.3) tap(pan, steps[now][0].at);
    },
  });
  expect(events.filter(({ what }) => what === 'whole').length).toBeGreaterThan(0);
  const after = settle(pan, stepPan, resting, 60, rate).map(({ what }) => what);
  expect(after.filter((what) => what === 'silent' || what === 'sits')).toEqual(['silent', 'sits']);
  expect(after.filter((what) => what === 'moth')).toHaveLength(8);
});

test.each([SMALL, WIDE])(
  'three evenings in a window of $width × $height ask for something new each time, and go on after a reload',
  (room) => {
    const pan = panIn(room);
    const asked: unknown[] = [];
    for (let round = 0; round < 4; round++) {
      asked.push(asksFor(pan.walk.steps));
      for (const at of [8, 3, 5, 3, 1]) {
        tap(pan, at);
        live(pan, stepPan, 0.4);
      }
      settle(pan, stepPan, resting);
      expect(pan.walk.light).toBe(0);
      const { tones, place, still, ...kept } = pan;
      const found = newPan(kept, place, still);
      expect([found.night, found.tones[3].moon, resting(found)]).toEqual([true, 1, true]);
      wakeDay(pan);
      live(pan, stepPan, 2);
      expect([pan.out, pan.walk.light, pan.evening]).toEqual([false, 1, 0]);
    }
    expect(asked).toEqual(['notes', 'notes', 'both', 'edge']);
    expect(patternOf(1, pan.last).map(([{ at }]) => at)).toEqual([8, 3, 5, 3, 1]);
    expect(pan.place.y + 1.2 * pan.place.r).toBeLessThan(room.bottom);
  },
);

test('a light that nobody follows stands still, and wild hands leave nothing behind', () => {
  const pan = panIn(SMALL, {}, true);
  settle(pan, stepPan, resting);
  for (const id of [1, 2, 3]) touchPan(pan, id, 180, 300);
  live(pan, stepPan, 10, {
    each: (s) => {
      for (const id of [1, 2, 3]) movePan(pan, id, 180 + 170 * Math.sin(9 * s + id), 330 + 170 * Math.cos(7 * s));
    },
  });
  expect(pan.waves.length).toBeLessThanOrEqual(4);
  expect(pan.tune).toHaveLength(24);
  for (const id of [1, 2, 3]) leavePan(pan, id);
  settle(pan, stepPan, resting);
});

test.each([5, 8])('on evening %i the light glides: fingers that stay on it play all of its way, and hush nothing', (round) => {
  const pan = panIn(SMALL, { round });
  const { x, y, r } = pan.place;
  const lights = pan.walk.steps[0].map((_, hand) => hand);
  const pointOf = (hand: number) => {
    const light = lightOf(pan, hand);
    return [x + r * light.x, y + r * light.y] as const;
  };
  for (const hand of lights) touchPan(pan, hand, ...pointOf(hand));
  const events = live(pan, stepPan, 8, {
    each: () => {
      for (const hand of lights) movePan(pan, hand, ...pointOf(hand));
    },
  });
  const heard = new Set(events.map(({ what }) => what));
  expect([heard.has('whole'), heard.has('hush')]).toEqual([true, false]);
});
