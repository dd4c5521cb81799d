import { live, settle } from '../../shared/stage/live.testing';
import { drawSky, leaveSky, nextEvening, sendFor, touchSky } from './hands';
import { DOZEN, FIRST, type Kept, placeShow, type Show, type ShowEvent } from './show';
import { newShow, resting, stepShow } from './sim';
import { PATTERNS } from './stars';
import { deedsFor } from './words';

const PLACE = placeShow({ width: 412, height: 915, top: 56 });
const open = (kept: Partial<Kept> = {}, still = false, place = PLACE) => newShow({ ...FIRST, ...kept }, place, still);
const told = (events: ShowEvent[], what: ShowEvent['what']) => events.filter((event) => event.what === what).length;
const lastKept = (events: ShowEvent[]) => {
  const event = events.findLast(({ what }) => what === 'kept');
  return event?.what === 'kept' ? event.kept : FIRST;
};

/** Places are those of the sky: from the foot of the rocket, up. */
function draw(show: Show, way: readonly (readonly [x: number, y: number])[], rate = 60) {
  const { x, y, scale } = show.place;
  const at = ([px, py]: readonly [number, number]) => [x + px * scale, y - py * scale] as const;
  touchSky(show, 1, ...at(way[0]));
  const events: ShowEvent[] = [];
  for (const place of way.slice(1)) {
    events.push(...live(show, stepShow, 0.1, { rate }));
    drawSky(show, 1, ...at(place));
  }
  leaveSky(show, 1);
  return events;
}

test.each([30, 60, 120])('at %i steps a second a drawing climbs, bursts, thunders later, and is kept', (rate) => {
  for (const place of [PLACE, placeShow({ width: 360, height: 640, top: 56 }), placeShow({ width: 1000, height: 600, top: 56 })]) {
    const show = open({}, false, place);
    const way = [
      [-60, 300],
      [40, 360],
      [80, 300],
    ] as const;
    const events = [...draw(show, way, rate), ...live(show, stepShow, 3, { rate })];
    expect(events.filter(({ what }) => ['climb', 'burst', 'boom'].includes(what)).map(({ what }) => what)).toEqual([
      'climb',
      'burst',
      'boom',
    ]);
    settle(show, stepShow, resting, 40, rate);
    const [again] = open(lastKept(events)).tonight;
    const [first] = show.tonight;
    expect(again.x).toBeCloseTo(first.x, -1);
    expect(again.xs).toHaveLength(first.xs.length);
  }
});

test('taps in a row burst unlike each other, and are the same after a reload', () => {
  const show = open();
  const events: ShowEvent[] = [];
  for (let n = 0; n < 3; n++) events.push(...draw(show, [[20 * n, 400]]), ...live(show, stepShow, 4));
  expect(new Set(show.tonight.map(({ xs }) => xs.join())).size).toBe(3);
  expect(open(lastKept(events)).tonight.map(({ xs }) => xs)).toEqual(show.tonight.map(({ xs }) => xs));
});

test('a dozen make the finale, and the village goes to bed: also without drawing, and without motion', () => {
  for (const still of [false, true]) {
    const show = open({}, still);
    const events: ShowEvent[] = [];
    let kept = FIRST;
    for (let n = 0; n < DOZEN; n++) {
      sendFor(show, deedsFor(kept, false)[0].does);
      events.push(...live(show, stepShow, 1.5));
      kept = lastKept(events);
    }
    events.push(...live(show, stepShow, 4));
    expect(told(events, 'ready')).toBe(1);
    // whoever leaves now finds the fuse again
    expect(open(kept).finale?.phase).toBe('ready');
    sendFor(show, deedsFor(kept, false)[0].does);
    const finale = live(show, stepShow, 75);
    for (const what of ['show', 'hung', 'over'] as const) expect(told(finale, what)).toBe(1);
    expect(show).toMatchObject({ awake: 0, flights: [] });
    expect(lastKept(finale).over).toBe(true);
    expect(JSON.stringify(lastKept(finale)).length).toBeLessThan(20_000);
    nextEvening(show);
    expect(show).toMatchObject({ evening: 1, tonight: [], finale: undefined });
    settle(show, stepShow, resting, 30);
  }
});

test('whoever sends up a few and then only looks on sees the finale, too; one rocket is no evening', () => {
  for (const [rockets, phase] of [
    [1, undefined],
    [5, 'over'],
  ] as const) {
    const show = open();
    for (let n = 0; n < rockets; n++) {
      sendFor(show, 'rocket');
      live(show, stepShow, 1.5);
    }
    settle(show, stepShow, resting, 100);
    expect([rockets, show.finale?.phase]).toEqual([rockets, phase]);
  }
});

test('lines flung side by side are rockets of their own, and those drawn with care are one figure', () => {
  for (const [long, rockets] of [
    [60, 1],
    [220, 4],
  ]) {
    const show = open();
    for (let n = 0; n < 4; n++) {
      const from = -110 + 20 * n;
      draw(show, [
        [from, 400],
        [from + long / 2, 400],
        [from + long, 400],
      ]);
      live(show, stepShow, 0.3);
    }
    expect(show.tonight).toHaveLength(rockets);
  }
});

test('at most three burst in a second, however hastily one taps', () => {
  const show = open();
  const bursts: number[] = [];
  for (let n = 0; n < 300; n++) {
    if (n < 60 && n % 5 === 0) for (const finger of [1, 2]) touchSky(show, finger, 30 + ((n * 97) % 350), 80 + ((n * 61) % 500));
    if (n < 60 && n % 5 === 1) for (const finger of [1, 2]) leaveSky(show, finger);
    for (const event of live(show, stepShow, 0.05)) if (event.what === 'burst') bursts.push(show.seconds);
  }
  expect(bursts.length).toBeGreaterThan(10);
  for (let i = 3; i < bursts.length; i++) expect(bursts[i] - bursts[i - 3]).toBeGreaterThan(0.9);
});

test.each(PATTERNS.map(({ name }, n) => ({ name, n })))('on a later evening the stars of $name can be joined, and stay', ({ n }) => {
  const joined = PATTERNS.map((_, i) => i).filter((i) => i !== n);
  const show = open({
    evening: 1,
    joined,
    tonight: [
      [0, 0, 0, 400],
      [1, 0, 0, 400],
    ],
  });
  const events = live(show, stepShow, 8);
  expect(told(events, 'dots')).toBe(1);
  const pattern = show.patterns[n];
  for (const { x, y } of pattern) {
    expect(Math.abs(x + 16)).toBeLessThan(190);
    expect(y).toBeGreaterThan(200);
    expect(y).toBeLessThan(show.high - 20);
  }
  draw(show, [
    [-150, 250],
    [150, 260],
  ]);
  expect(told(live(show, stepShow, 6), 'joined')).toBe(0);
  draw(
    show,
    [...pattern, pattern[0]].map(({ x, y }) => [x + 9, y - 6]),
  );
  const after = live(show, stepShow, 6);
  expect(told(after, 'joined')).toBe(1);
  expect(lastKept(after).joined).toContain(n);
});
