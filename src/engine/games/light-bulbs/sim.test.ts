import { live, settle } from '../../shared/stage/live.testing';
import { EVENINGS, LOOSE, pictureOf, SWALLOW, thrown } from './evenings';
import { CAT, SHADOWS, TOPS } from './looks';
import {
  BULBS,
  type BulbEvent,
  FIRST,
  glassOf,
  type Lamps,
  leaveLamps,
  moveLamps,
  newLamps,
  nextEvening,
  placeBulbs,
  resting,
  stepLamps,
  switchAlone,
  touchLamps,
} from './sim';
import { beginning, night } from './words';

const WIDE = placeBulbs({ width: 412, height: 915, top: 92, bottom: 891, still: false });
const SMALL = placeBulbs({ width: 360, height: 640, top: 64, bottom: 640, still: false });
const evening = (n: number, lit: number[] = [], place = WIDE) => newLamps({ ...FIRST, evening: n, lit }, place);
const joinedIn = (events: BulbEvent[]) => events.flatMap((event) => (event.what === 'joined' ? [event.picture] : []));

/** Pulls a cord down by hand, slowly. */
function pull(lamps: Lamps, n: number, rate = 60) {
  const { x, y } = lamps.bulbs[n].cord;
  touchLamps(lamps, 1, x, y + 6);
  const events = live(lamps, stepLamps, 0.6, { rate, each: (t) => moveLamps(lamps, 1, x, y + 6 + 110 * t) });
  leaveLamps(lamps, 1);
  return events;
}

test.each([
  [WIDE, 60],
  [SMALL, 30],
  [SMALL, 120],
])('a pulled cord lights a lamp, and alone it throws its picture', (place, rate) => {
  for (let n = 0; n < BULBS; n++) {
    const lamps = evening(0, [], place);
    live(lamps, stepLamps, 0.5, { rate });
    const events = [...pull(lamps, n, rate), ...settle(lamps, stepLamps, resting, 60, rate)];
    expect(events.filter(({ what }) => what === 'click')).toHaveLength(1);
    expect(joinedIn(events)).toEqual([pictureOf(n, 0, BULBS)]);
  }
});

test('a tap on a cord is a short pull; glass that is tapped only swings', () => {
  const lamps = evening(0);
  live(lamps, stepLamps, 0.5);
  const tap = (x: number, y: number) => {
    touchLamps(lamps, 1, x, y);
    live(lamps, stepLamps, 0.08);
    leaveLamps(lamps, 1);
    return live(lamps, stepLamps, 1).map(({ what }) => what);
  };
  const { cord } = lamps.bulbs[2];
  expect(tap(cord.x, cord.y + 6)).toEqual(expect.arrayContaining(['click']));
  expect(lamps.bulbs[2].on).toBe(true);
  const glass = glassOf(lamps.bulbs[5]);
  expect(tap(glass.x, glass.y)).not.toContain('click');
});

test('after three pictures the last light ends the evening, and the next one knows others', () => {
  const lamps = evening(0);
  const events: BulbEvent[] = [];
  for (const n of [0, 3, 5]) {
    for (let twice = 0; twice < 2; twice++) {
      switchAlone(lamps, n);
      events.push(...settle(lamps, stepLamps, resting));
    }
  }
  const dark = events.filter((event) => event.what === 'dark');
  expect(dark.map((event) => event.what === 'dark' && event.night)).toEqual([false, false, true]);
  expect(dark.at(-1)?.kept).toEqual({ ...FIRST, evening: 1 });
  nextEvening(lamps);
  expect([lamps.kind, lamps.bulbs[0].lean]).not.toEqual(['aside', 0]);
});

test('on the second evening a hand leads the lamp to where its shadows join', () => {
  const lamps = evening(1, [2]);
  expect(joinedIn(live(lamps, stepLamps, 5))).toEqual([]);
  const bulb = lamps.bulbs[2];
  const glass = glassOf(bulb);
  touchLamps(lamps, 1, glass.x, glass.y);
  moveLamps(lamps, 1, bulb.x + bulb.long * Math.tan(bulb.lean), bulb.long);
  expect(joinedIn(live(lamps, stepLamps, 6))).toHaveLength(1);
});

test('on the third, one picture stands on another; on the fourth, a lamp is screwed in', () => {
  const pair = evening(2, [1]);
  switchAlone(pair, 3);
  const stands = live(pair, stepLamps, 12).find((event) => event.what === 'joined');
  expect(stands).toMatchObject({ stands: true, picture: pictureOf(3, 2, BULBS) });

  const loose = evening(3, [LOOSE]);
  live(loose, stepLamps, 2);
  expect(loose.bulbs[LOOSE].heat).toBe(0);
  const home = glassOf(loose.bulbs[LOOSE]);
  settle(loose, stepLamps, resting);
  touchLamps(loose, 1, loose.stray?.x ?? 0, loose.stray?.y ?? 0);
  expect(resting(loose)).toBe(false);
  moveLamps(loose, 1, home.x, home.y);
  const events = live(loose, stepLamps, 0.2);
  for (let n = 0; n < 6; n++) moveLamps(loose, 1, home.x + (n % 2 ? 0 : 60), home.y);
  leaveLamps(loose, 1);
  events.push(...live(loose, stepLamps, 5));
  expect(events.map(({ what }) => what)).toEqual(expect.arrayContaining(['seats', 'turns', 'fits', 'joined']));
  expect(joinedIn(events)).toEqual([SWALLOW]);
});

test('a moth comes to rest, and two fingers in the light are a rabbit for which others look round', () => {
  const moth = evening(4, [2]);
  settle(moth, stepLamps, resting, 90);
  expect(Math.hypot((moth.moth?.x ?? 0) - glassOf(moth.bulbs[2]).x, (moth.moth?.y ?? 0) - glassOf(moth.bulbs[2]).y)).toBeLessThan(60);

  const lamps = evening(5, [3]);
  live(lamps, stepLamps, 4);
  touchLamps(lamps, 1, 50, 560);
  touchLamps(lamps, 2, 90, 550);
  const events = live(lamps, stepLamps, 1.5);
  expect(events.map(({ what }) => what)).toContain('rabbit');
  expect(lamps.looks).toBe(-1);
  leaveLamps(lamps, 1);
  leaveLamps(lamps, 2);
  settle(lamps, stepLamps, resting);
});

test('forty pictures, each with a name and a height, and words for every evening', () => {
  expect([CAT - 1, TOPS.length]).toEqual([40, SHADOWS.length]);
  const seen = new Set(Array.from({ length: 42 }, (_, n) => pictureOf(n % BULBS, Math.floor(n / BULBS), BULBS)));
  expect(seen.size).toBeGreaterThanOrEqual(40);
  expect([thrown(8), thrown(7), thrown(SWALLOW)]).toEqual(['a lighthouse', 'an elephant', 'a swallow']);
  EVENINGS.forEach((_, n) => {
    expect(night(n)).toMatch(/^All dark\./);
    expect(beginning(n)?.length ?? 0).toBeLessThan(70);
  });
});
