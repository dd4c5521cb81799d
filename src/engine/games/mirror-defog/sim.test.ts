import { live, settle } from '../../shared/stage/live.testing';
import { answerTo, begunFor } from './answers';
import { layMirror, outside } from './places';
import { REPLIES, readWord, write } from './reading';
import { clearOf, drawBy, helpForget, helpWipe, leaveMirror, moveMirror, resting, runHot, stepMirror, touchMirror } from './sim';
import { BATHERS, FIRST, type Kept, type MirrorEvent, newWorld, TRACE, type World } from './world';

const ROOMS = [
  { width: 412, height: 915, top: 60, bottom: 899, still: false },
  { width: 360, height: 640, top: 60, bottom: 624, still: false },
  { width: 900, height: 600, top: 60, bottom: 590, still: false },
];
const open = (kept: Partial<Kept> = {}, room = ROOMS[0]) => newWorld({ ...FIRST, ...kept }, layMirror(room));

/** Along a way in shares of the glass, with a second finger beside the first one or without. */
function draw(world: World, way: (t: number) => readonly [number, number], { seconds = 1, rate = 60, two = false } = {}) {
  const { x, y, width, height } = world.place.glass;
  const at = (t: number, aside: number) => [x + way(t)[0] * width + aside, y + way(t)[1] * height] as const;
  touchMirror(world, 1, ...at(0, 0));
  if (two) touchMirror(world, 2, ...at(0, 40));
  const each = (time: number) => {
    moveMirror(world, 1, ...at(time / seconds, 0));
    if (two) moveMirror(world, 2, ...at(time / seconds, 40));
  };
  const events = live(world, stepMirror, seconds, { rate, each });
  leaveMirror(world, 1);
  if (two) leaveMirror(world, 2);
  return [...events, ...live(world, stepMirror, 0.05, { rate })];
}
const ring = (t: number) => [0.5 + 0.25 * Math.cos(6.28 * t), 0.4 + 0.15 * Math.sin(6.28 * t)] as const;
const keptBy = (events: MirrorEvent[]): Partial<Kept> => Object.assign({}, ...events.map((event) => ('kept' in event ? event.kept : {})));

test('a line is as broad at any number of frames, and there again after a reload, in another window too', () => {
  const clear = [30, 60, 120].map((rate) => {
    const world = open();
    draw(world, ring, { rate });
    return clearOf(world);
  });
  expect(Math.max(...clear) / Math.min(...clear)).toBeLessThan(1.15);
  const world = open();
  const kept = keptBy(draw(world, ring));
  for (const room of ROOMS.slice(0, 2)) expect(clearOf(open(kept, room)) / clearOf(world)).toBeGreaterThan(0.7);
  for (const now of [['!'], [7], 'x', null]) expect(clearOf(open({ now: now as string[], past: now as unknown as [] }))).toBe(0);
});

test.each([
  { drawn: 'a ring', way: ring, answer: ['face'] },
  { drawn: 'a line', way: (t: number) => [0.2 + 0.6 * t, 0.6] as const, answer: ['bird', 'boat'] },
  { drawn: 'a slanting line', way: (t: number) => [0.2 + 0.6 * t, 0.65 - 0.14 * t] as const, answer: ['bird', 'boat'] },
  { drawn: 'a stem', way: (t: number) => [0.5, 0.8 - 0.35 * t] as const, answer: ['flower'] },
  { drawn: 'a dot', way: () => [0.5, 0.4] as const, answer: ['petals'] },
])('$drawn gets its answer, which fits on the glass', ({ way, answer }) => {
  for (const room of ROOMS) {
    const world = open({}, room);
    draw(world, way, { seconds: way(0)[1] === way(1)[1] && way(0)[0] === way(1)[0] && answer[0] === 'petals' ? 0.1 : 1 });
    const asks = live(world, stepMirror, 2).find((event) => event.what === 'asks');
    if (asks?.what !== 'asks') throw new Error('Nobody answers.');
    const { what, lines } = answerTo(asks.fresh, asks.all, world.place, asks.seed);
    if (room !== ROOMS[2]) expect(answer).toContain(what);
    for (const line of lines) for (let n = 0; n < line.length; n += 2) expect(outside(world.place, line[n], line[n + 1])).toBeLessThan(-4);
    drawBy(world, lines, what);
    expect(live(world, stepMirror, 12)).toContainEqual({ what: 'answer', answer: what });
  }
});

test('a written word is said aloud or gets a heart, in letters or in one stroke', () => {
  const letters = ['o', 'l', 'o', 'l'].map((kind, n) => {
    const x = 0.3 + 0.12 * n;
    if (kind === 'l') return [x, 0.4, x, 0.46];
    return Array.from({ length: 13 }, (_, m) => [x + 0.035 * Math.cos(m / 2), 0.43 + 0.025 * Math.sin(m / 2)]).flat();
  });
  const joined = [Array.from({ length: 60 }, (_, n) => [0.25 + 0.0075 * n, 0.43 + 0.035 * Math.sin(n)]).flat()];
  const capitals = [
    [0.34, 0.3, 0.34, 0.48],
    [0.34, 0.39, 0.54, 0.39],
    [0.54, 0.3, 0.54, 0.48],
    [0.7, 0.3, 0.7, 0.48],
    [0.62, 0.3, 0.78, 0.3],
  ];
  for (const room of ROOMS.slice(0, 2)) {
    const place = layMirror(room);
    const { width, height } = place.glass;
    for (const written of [letters, joined, capitals]) {
      const lines = written.map((line) => line.map((value, n) => value * (n % 2 ? height : width)));
      expect([1, 2].map((seed) => answerTo(lines, lines, place, seed).what)).toEqual(['says', 'heart']);
    }
  }
});

test('a short word is read, however unsteady the finger, and answered in writing; names and nonsense are not', () => {
  const place = layMirror(ROOMS[1]);
  const shaky = (word: string) => write(word, 150, 150, 45).map((line, k) => line.map((value, n) => value + 2 * Math.sin(7 * n + 3 * k)));
  for (const word of Object.keys(REPLIES)) {
    expect(readWord(shaky(word))).toBe(word);
    expect(answerTo(shaky(word), shaky(word), place, 1).what).toBe(word === 'love' ? 'heart' : 'writes');
  }
  for (const word of ['he', 'anna', 'sam', 'nn', 'hula', 'oo']) expect(readWord(shaky(word))).toBeUndefined();
});

test('a heart is not a face: an arrow goes through it', () => {
  const place = layMirror(ROOMS[1]);
  const heart = [150, 180, 132, 160, 115, 175, 125, 205, 150, 235, 175, 205, 185, 178, 168, 160, 150, 180];
  const apple = Array.from({ length: 30 }, (_, n) => (n % 2 ? 200 + 38 * Math.sin((n - 1) / 4.4) : 150 + 34 * Math.cos(n / 4.4)));
  expect(answerTo([heart], [heart], place, 1).what).toBe('arrow');
  expect(answerTo([apple], [apple], place, 1).what).not.toBe('arrow');
});

test('each further ring becomes something else, and nothing is drawn over what stands there', () => {
  const place = layMirror(ROOMS[0]);
  const { width, height } = place.glass;
  const ringAt = (x: number, y: number) =>
    Array.from({ length: 25 }, (_, n) => [x * width + 34 * Math.cos(n / 4), y * height + 34 * Math.sin(n / 4)]).flat();
  const drawn: number[][] = [];
  const answers = [
    [0.3, 0.3],
    [0.7, 0.35],
    [0.35, 0.7],
  ].map(([x, y], n) => {
    const ring = ringAt(x, y);
    drawn.push(ring);
    const { what, lines } = answerTo([ring], drawn, place, n + 1);
    drawn.push(...lines);
    return what;
  });
  expect(new Set(answers).size).toBe(3);
});

test('six drawings have an answer, each its own', () => {
  const world = open();
  let answers = 0;
  for (let n = 0; n < 6; n++) {
    draw(world, (t) => [0.25 + 0.5 * (n % 2) + 0.09 * Math.cos(6.28 * t), 0.3 + 0.12 * n + 0.05 * Math.sin(6.28 * t)]);
    const asks = live(world, stepMirror, 2).find((event) => event.what === 'asks');
    if (asks?.what !== 'asks') continue;
    const { what, lines } = answerTo(asks.fresh, asks.all, world.place, asks.seed);
    drawBy(world, lines, what);
    answers += live(world, stepMirror, 8).filter((event) => event.what === 'answer').length;
  }
  expect(answers).toBe(6);
});

test('two fingers wipe it, one that rubs does too, and the glass remembers the drawing until the brush is held', () => {
  for (const two of [true, false]) {
    const world = open();
    const events = draw(world, ring);
    const wipe = (t: number) => [0.5 + 0.48 * Math.sin(90 * t), 0.02 + 0.96 * t] as const;
    for (let round = 0; round < 3 && world.clear < 0; round++) events.push(...draw(world, wipe, { seconds: 8, two }));
    expect(events.filter(({ what }) => what === 'clear')).toHaveLength(1);
    const kept = keptBy(events);
    expect(kept).toMatchObject({ clear: true, now: [] });
    expect(kept.past).toHaveLength(1);
    const again = open({ ...kept, clear: false });
    expect(again.coat.sums[TRACE]).toBeGreaterThan(0);
    helpForget(again);
    expect(again.coat.sums[TRACE]).toBe(0);
  }
});

test('hot water brings steam and the next one, and all comes to rest', () => {
  const world = open();
  for (let round = 1; round <= BATHERS.length; round++) {
    helpWipe(world);
    expect(settle(world, stepMirror, resting)).toContainEqual({ what: 'stands' });
    runHot(world, round);
    live(world, stepMirror, 3);
    expect(clearOf(world)).toBeLessThan(0.05);
    expect(world.round).toBe(round);
    for (const line of begunFor(world.place, round))
      for (let n = 0; n < line.length; n += 2) expect(outside(world.place, line[n], line[n + 1])).toBeLessThan(-4);
  }
  settle(world, stepMirror, resting, 120);
});
