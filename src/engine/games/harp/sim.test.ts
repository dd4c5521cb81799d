import { live, settle } from '../../shared/stage/live.testing';
import { HUNG, placeHarp } from './layout';
import { PIECES, PLOUGH } from './pieces';
import {
  FIRST,
  guestIs,
  type Harp,
  type HarpEvent,
  hushHarp,
  type Kept,
  leaveHarp,
  missingStar,
  moveHarp,
  newHarp,
  playOn,
  pluckString,
  resting,
  stepHarp,
  sweepAll,
  touchHarp,
} from './sim';

const SMALL = { width: 360, height: 640, top: 73, bottom: 617 };
const WIDE = { width: 900, height: 600, top: 70, bottom: 580 };

const harpIn = (room: typeof SMALL, kept: Partial<Kept> = {}, still = false) => newHarp({ ...FIRST, ...kept }, placeHarp(room), still);
const keptOf = (events: HarpEvent[], before: Partial<Kept> = {}) =>
  Object.assign({}, before, ...events.map((event) => ('kept' in event ? event.kept : {}))) as Partial<Kept>;

/** From the lowest string to the highest, or back. */
function sweep(harp: Harp, rate = 60, seconds = 0.4, back = false) {
  const { x, y, scale } = harp.place;
  const at = (t: number) => [x + scale * (back ? 160 - 330 * t : -170 + 330 * t), y - 60 * scale] as const;
  touchHarp(harp, 1, ...at(0));
  const events = live(harp, stepHarp, seconds, { rate, each: (s) => moveHarp(harp, 1, ...at(s / seconds)) });
  moveHarp(harp, 1, ...at(1));
  leaveHarp(harp, 1);
  return [...events, ...live(harp, stepHarp, 0.5, { rate })];
}

test('each chord has fifteen strings over three octaves, and they slide no further than a tone and a half', () => {
  for (const { strings, title, roots } of PIECES) {
    expect([title, roots.length <= 40]).toEqual([title, true]);
    for (const chord of strings) {
      expect(chord).toHaveLength(HUNG.length);
      expect(Math.max(...chord.map(({ pitch }, at) => Math.abs(pitch - strings[0][at].pitch)))).toBeLessThanOrEqual(3);
    }
  }
});

test('no two pieces weave the same landscape', () => {
  expect(new Set(PIECES.map(({ scene, view }) => [scene, ...view].join(' '))).size).toBe(PIECES.length);
});

test.each([30, 60, 120])('at %i steps a second a sweep sounds all strings once, is a thread, and the next chord is there', (rate) => {
  const harp = harpIn(SMALL);
  const events = [...sweep(harp, rate), ...sweep(harp, rate, 0.3, true)];
  expect(events.filter(({ what }) => what === 'pluck').length).toBeGreaterThanOrEqual(2 * HUNG.length);
  expect(harp.threads).toHaveLength(2);
  const loud = (seconds: number) => sweep(harp, rate, seconds).flatMap((event) => (event.what === 'pluck' ? event.loud : []))[7];
  expect(loud(0.2)).toBeGreaterThan(loud(1.2) + 0.2);
  settle(harp, stepHarp, resting, 60, rate);
});

test.each([SMALL, WIDE])(
  'three pieces in a window of $width × $height ask for sweeps, stars and a flat hand, and go on after a reload',
  (room) => {
    let harp = harpIn(room);
    let kept: Partial<Kept> = {};
    const hear = (seconds: number) => {
      const events = live(harp, stepHarp, seconds);
      kept = keptOf(events, kept);
      return events.map(({ what }) => what);
    };
    for (let round = 0; round < 3; round++) {
      const { asks, roots } = PIECES[round];
      let breaths = 0;
      for (let n = 0; n < roots.length; n++) {
        sweepAll(harp);
        breaths += hear(0.5).filter((what) => what === 'breath').length;
        if (harp.breath >= 0) hushHarp(harp);
      }
      harp = harpIn(room, kept);
      expect([asks, harp.threads.length, breaths > 0]).toEqual([asks, roots.length, asks === 'hush']);
      if (asks === 'stars') {
        expect(harp.whole).toBe(false);
        for (const star of PLOUGH) {
          expect(missingStar(harp)).toEqual(star);
          pluckString(harp, star.at);
        }
        hear(0.1);
      }
      expect(kept.whole).toBe(true);
      settle(harp, stepHarp, resting);
      expect(harp.through).toBe(true);
      harp = harpIn(room, kept);
      playOn(harp);
      hear(4);
      expect([harp.round, harp.threads.length, harp.unravels]).toEqual([round + 1, 0, false]);
    }
    expect(harp.place.y + 320 * harp.place.scale).toBeLessThan(room.bottom);
  },
);

test('two hands that meet make one chord, and one that turns back makes two', () => {
  const harp = harpIn(SMALL);
  const { x, y, scale } = harp.place;
  const stroke = (places: (t: number) => number[]) => {
    places(0).forEach((at, id) => {
      touchHarp(harp, id, x + scale * at, y - 60 * scale);
    });
    live(harp, stepHarp, 0.5, { each: (s) => places(2 * s).forEach((at, id) => void moveHarp(harp, id, x + scale * at, y - 60 * scale)) });
    places(1).forEach((_, id) => void leaveHarp(harp, id));
    live(harp, stepHarp, 0.5);
    return [harp.threads.length, harp.lights.length];
  };
  expect(stroke((t) => [-170 + 160 * t, 160 - 160 * t])).toEqual([1, 0]);
  expect(stroke((t) => [-170 + 330 * (1 - Math.abs(2 * t - 1))])).toEqual([3, 0]);
});

test('who only sweeps hangs the missing stars too, one with each sweep after the last chord', () => {
  const harp = harpIn(SMALL, { round: 1 });
  for (let n = 0; n < PIECES[1].roots.length; n++) sweep(harp);
  expect([harp.whole, harp.lights.length]).toEqual([false, 0]);
  for (let n = 0; n < PLOUGH.length; n++) sweep(harp, 60, 0.4, n % 2 === 0);
  expect([harp.whole, harp.lights.length]).toEqual([true, PLOUGH.length]);
});

test('where the bird sleeps, a slow hand weaves a dream into each thread, and a quick one wakes it', () => {
  const round = PIECES.findIndex(({ asks }) => asks === 'soft');
  const harp = harpIn(SMALL, { round });
  const kept = keptOf([...sweep(harp, 60, 1.4), ...sweep(harp, 60, 1.4, true)]);
  expect([harp.lights.length, kept.lights?.length, harp.bird.woken > 2]).toEqual([2, 2, true]);
  expect(sweep(harp, 60, 0.2).map(({ what }) => what)).toContain('sings');
  expect([harp.threads.length, harp.lights.length, harp.bird.woken < 2]).toEqual([3, 2, true]);
  settle(harp, stepHarp, resting);
});

test('single strings leave lights, and the bird sings them back; wild hands leave it in order', () => {
  const harp = harpIn(SMALL, { threads: [[3]] });
  sweepAll(harp);
  for (const at of [4, 6, 5]) {
    live(harp, stepHarp, 0.4);
    pluckString(harp, at);
  }
  const sung = live(harp, stepHarp, 5).flatMap((event) => (event.what === 'sings' ? event.at : []));
  expect([sung, harp.lights.length]).toEqual([[4, 6, 5], 3]);
  for (const id of [1, 2, 3]) touchHarp(harp, id, 100 * id, 300);
  live(harp, stepHarp, 10, {
    each: (s) => {
      for (const id of [1, 2, 3]) moveHarp(harp, id, 180 + 230 * Math.sin(9 * s + id), 300 + 300 * Math.cos(7 * s));
    },
  });
  for (const id of [1, 2, 3]) leaveHarp(harp, id);
  expect(harp.threads.length).toBeLessThanOrEqual(PIECES[0].roots.length);
  settle(harp, stepHarp, resting);
});

test('without motion a sweep is woven in at once, no string swings, and whoever comes to listen is there all the same', () => {
  const harp = harpIn(SMALL, {}, true);
  sweepAll(harp);
  expect(harp.threads[0].settled).toBe(1);
  expect(harp.cords.every(({ swing }) => swing.every((wave) => Math.abs(wave) === 0))).toBe(true);
  expect(guestIs(harp)).toBe(0);
  while (!harp.whole) sweepAll(harp);
  live(harp, stepHarp, 0.1);
  expect(guestIs(harp)).toBe(1);
  settle(harp, stepHarp, resting);
});
