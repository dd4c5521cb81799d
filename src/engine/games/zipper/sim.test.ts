import { live, settle } from '../../shared/stage/live.testing';
import { downZips, moveZips, upZips } from './hands';
import { placeZips } from './places';
import { EYES, SLEEPERS } from './sheet';
import { FIRST, isWide, newZips, nextJacket, openOf, pullNext, resting, SPLIT, stepZips, type ZipEvent, type Zips } from './sim';
import { TWISTS } from './twists';
import { afterwards, finished } from './words';

const WIDE = placeZips({ width: 412, height: 915, top: 92, bottom: 891, still: true });
const SMALL = placeZips({ width: 360, height: 640, top: 64, bottom: 640, still: true });
const jacket = (round: number, open = 0, place = WIDE) => newZips({ ...FIRST, round, open }, place);

type Way = readonly (readonly [x: number, y: number])[];

/** Fingers go their ways at the same time, in so many seconds. */
function drag(zips: Zips, seconds: number, ...ways: Way[]) {
  const between = (way: Way, t: number) => {
    const at = Math.min(way.length - 1.0001, t * (way.length - 1));
    const [[x0, y0], [x1, y1]] = [way[Math.floor(at)], way[Math.floor(at) + 1]];
    return [x0 + (x1 - x0) * (at % 1), y0 + (y1 - y0) * (at % 1)] as const;
  };
  for (const [id, way] of ways.entries()) downZips(zips, id, ...way[0]);
  const events: ZipEvent[] = [...zips.events];
  zips.events = [];
  for (let t = 0; t <= 1; t += 1 / (60 * seconds)) {
    for (const [id, way] of ways.entries()) moveZips(zips, id, ...between(way, t));
    events.push(...live(zips, stepZips, 1 / 60));
  }
  for (const [id] of ways.entries()) upZips(zips, id);
  return [...events, ...live(zips, stepZips, 0.5)];
}

/** Pulls the slider of a zip to a height, slowly. */
const pull = (zips: Zips, on: number, to: number, seconds = 3) => {
  const { middle, zips: all } = zips.place;
  const grip = 0.6 * all[on].size;
  return drag(zips, seconds, [
    [middle, zips.layers[on].at + grip],
    [middle, to + grip + Math.sign(to - zips.layers[on].at) * 12],
  ]);
};

test.each([WIDE, SMALL])('eight zips are opened by hand and shut again, and then it is night', (place) => {
  const zips = jacket(0, 0, place);
  for (const [n, { to }] of place.zips.entries()) pull(zips, n, to);
  expect([openOf(zips), zips.found]).toEqual([8, true]);
  const events = [7, 6, 5, 4, 3, 2, 1, 0].flatMap((n) => pull(zips, n, place.zips[n].from));
  expect(openOf(zips)).toBe(0);
  expect(events).toContainEqual({ what: 'sleeps', sleeper: 0, kept: { round: 1, open: 0, found: false } });
  settle(zips, stepZips, resting);
  nextJacket(zips);
  expect([zips.round, zips.twist]).toEqual([1, 'strap']);
});

test.each([WIDE, SMALL])('no finger has to go to the rim of the phone: near its end a slider runs on by itself', (place) => {
  const zips = jacket(0, 0, place);
  for (const [n, { from, to }] of place.zips.entries()) {
    pull(zips, n, from + 0.8 * (to - from));
    expect(isWide(zips, n)).toBe(true);
  }
  pull(zips, 7, place.zips[7].from + 0.9 * (place.zips[7].to - place.zips[7].from));
  expect(isWide(zips, 7)).toBe(false);
});

test('a slider whose turn has not come says so', () => {
  const zips = jacket(0, 6);
  const { middle, zips: all } = zips.place;
  for (const on of [0, 1]) {
    const y = zips.layers[on].at + 0.6 * all[on].size;
    expect(
      drag(zips, 0.3, [
        [middle, y],
        [middle, y - 80],
      ]),
    ).toContainEqual(expect.objectContaining({ what: 'refuses' }));
  }
  expect(openOf(zips)).toBe(6);
});

test('a jacket that is shut before the sleeper was seen stays a jacket', () => {
  const zips = jacket(0);
  pull(zips, 0, WIDE.zips[0].to);
  const events = pull(zips, 0, WIDE.zips[0].from);
  expect(events.map(({ what }) => what)).toContain('shut');
  expect(zips.sleeps).toBe(0);
});

test('two sliders part under two fingers, and slowly under one', () => {
  const zips = jacket(2, 1);
  const { middle, zips: all } = WIDE;
  const { from, to, size } = all[1];
  const { at, head } = zips.layers[1];
  const [down, up] = [at + 0.6 * size, head - 0.6 * size];
  const one: Way = [
    [middle, down],
    [middle, down + 100],
  ];
  expect(drag(zips, 1, one)).toContainEqual({ what: 'stops', on: 1 });
  expect(zips.layers[1].at - at).toBeLessThan(40);
  const next = zips.layers[1].at + 0.6 * size;
  drag(
    zips,
    2,
    [
      [middle, next],
      [middle, to + 0.6 * size + 20],
    ],
    [
      [middle, up],
      [middle, from - 0.6 * size - 20],
    ],
  );
  expect(isWide(zips, 1)).toBe(true);
});

test('a jacket in two halves shuts once its pin is in its box, and a rusty zip opens once it was rubbed', () => {
  const halves = jacket(3);
  const { middle, hem, zips: all } = WIDE;
  live(halves, stepZips, 1);
  halves.found = true;
  pullNext(halves, true);
  live(halves, stepZips, 3);
  expect(openOf(halves)).toBe(2);
  const apart = jacket(3);
  drag(apart, 1, [
    [middle - SPLIT, hem],
    [middle + SPLIT, hem],
  ]);
  expect(apart.split.joined).toBe(true);

  const stiff = jacket(4);
  expect(pull(stiff, 0, all[0].to)).toContainEqual({ what: 'stops', on: 0 });
  const stuck = stiff.layers[0].at;
  expect(stuck).toBeLessThan(all[0].to / 2);
  const rub: Way = Array.from({ length: 30 }, (_, n) => [middle, n % 2 ? all[0].to : stuck + 130] as const);
  drag(stiff, 8, rub);
  pull(stiff, 0, all[0].to);
  expect(isWide(stiff, 0)).toBe(true);
});

test.each(TWISTS.map((twist, round) => ({ twist, round })))(
  'a jacket that is $twist can be opened and shut without a finger',
  ({ twist, round }) => {
    const zips = jacket(round);
    const happened: string[] = [];
    const go = (opens: boolean) => {
      for (let n = 0; n < 9; n++) {
        pullNext(zips, opens);
        happened.push(...live(zips, stepZips, 4).map(({ what }) => what));
      }
    };
    go(true);
    expect(openOf(zips)).toBe(8);
    go(false);
    expect(happened).toContain(twist === 'inside' ? 'wakes' : 'sleeps');
  },
);

test('every sleeper has a face and a name, and on another day there are crumbs', () => {
  expect(SLEEPERS).toHaveLength(24);
  SLEEPERS.forEach((name, round) => {
    expect(EYES[name].apart).toBeGreaterThan(20);
    expect(afterwards(round)).toMatch(/\.$/);
  });
  expect([finished(0), finished(5)]).toEqual(['A dormouse, tucked in', 'A cockerel, woken']);
  const found = newZips({ ...FIRST, round: 6, night: true }, WIDE);
  expect([found.crumbs, openOf(found)]).toEqual([true, 1]);
});
