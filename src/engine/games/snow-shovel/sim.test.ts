import { live, settle } from '../../shared/stage/live.testing';
import { kindOf } from './houses';
import { pathAt, placeYard, SILL } from './place';
import { help, leaveYard, moveYard, resting, stepYard, touchYard } from './sim';
import { FIRST, type Kept, makeYard, none, type SnowEvent, type Yard } from './yard';

const ROOMS = [
  { width: 412, height: 915, top: 60, bottom: 899, still: false },
  { width: 360, height: 640, top: 60, bottom: 624, still: false },
];
const open = (kept: Partial<Kept> = {}, room = ROOMS[0], today = 'today') =>
  makeYard({ ...FIRST, ...kept }, placeYard(room, kindOf(kept.round ?? 0) === 'tracks' ? 96 : undefined), today);
/** What has changed has been drawn. */
const drawn = (yard: Yard) => Object.assign(yard.changed, none());
const step = (yard: Yard, dt: number) => {
  stepYard(yard, dt);
  drawn(yard);
};
const happens = (events: SnowEvent[], what: SnowEvent['what']) => events.some((event) => event.what === what);

/** Pushes a load up the path from `y`, and flicks it aside. The edge stands above the finger. */
function dig(yard: Yard, y: number, { rate = 60, far = 62, side = 1 } = {}) {
  const { scale } = yard;
  const at = (up: number) => [pathAt(y - up, yard) * scale, (y - up + 66) * scale] as const;
  touchYard(yard, 1, ...at(0));
  const events = live(yard, step, 0.5, { rate, each: (time) => moveYard(yard, 1, ...at((far * time) / 0.5)) });
  const [x, top] = at(far);
  events.push(...live(yard, step, 0.16, { rate, each: (time) => moveYard(yard, 1, x + side * 900 * time * scale, top) }));
  leaveYard(yard, 1);
  return [...events, ...live(yard, step, 0.9, { rate })];
}

test('load by load one gets to the door, in any window, and somebody opens it', () => {
  for (const room of ROOMS) {
    const yard = open({}, room);
    const events: SnowEvent[] = [];
    for (let pass = 0; pass < 4 && !yard.ended; pass++)
      for (let y = yard.gate - 10, n = 0; y > SILL && !yard.ended; y -= 50, n++) events.push(...dig(yard, y, { side: n % 2 ? 1 : -1 }));
    events.push(...settle(yard, step, resting));
    expect(['thrown', 'thump', 'opens', 'stands'].map((what) => happens(events, what as 'opens'))).toEqual([true, true, true, true]);
    // nothing lies in the way of whoever comes out, also after a return
    const kept = events.findLast((event) => event.what === 'lies');
    for (const now of [yard, open({ done: true, ...(kept?.what === 'lies' && kept.kept) }, room)])
      for (let y = SILL; y < now.gate - 20; y += 6)
        expect(now.heights[Math.round((y - SILL) / 6) * now.cols + Math.round(pathAt(y, now) / 6)]).toBeLessThan(4);
  }
});

test('a load weighs as much at any number of frames, and no snow gets lost', () => {
  const sums = [30, 60, 120].map((rate) => {
    const yard = open();
    const sum = () => yard.heights.reduce((all, one) => all + one, 0);
    const before = sum();
    dig(yard, yard.gate - 40, { rate });
    return sum() / before;
  });
  for (const share of sums) expect(Math.abs(share - 1)).toBeLessThan(0.02);
});

test('each yard can be finished without a finger, and is found as it was left', () => {
  for (let round = 0; round < 6; round++) {
    const yard = open({ round });
    help(yard);
    const events = [...live(yard, step, 2)];
    const kept = events.findLast((event) => event.what === 'lies');
    const again = open({ round, ...(kept?.what === 'lies' && kept.kept) }, ROOMS[round % 2]);
    step(again, 0.02);
    for (let n = 0; n < 12 && !again.ended; n++) {
      help(again);
      events.push(...live(again, step, 5));
    }
    events.push(...settle(again, step, resting));
    expect([kindOf(round), happens(events, 'opens'), happens(events, 'stands')]).toEqual([kindOf(round), true, true]);
  }
});

test('three balls make a snowman, also where hardly any snow is left for the last', () => {
  const yard = open({ round: 1 });
  const events: SnowEvent[] = [];
  const { scale, gate } = yard;
  for (let n = 0; n < 9 && !yard.ended; n++) {
    const x = [206, 150, 206, 260][n % 4];
    touchYard(yard, 1, x * scale, (gate + 40) * scale);
    const to = (time: number) => [(x + (206 - x) * Math.max(0, time - 0.8)) * scale, (gate + 40 - 150 * time) * scale] as const;
    events.push(...live(yard, step, 1.8, { each: (time) => moveYard(yard, 1, ...to(time)) }));
    leaveYard(yard, 1);
    events.push(...live(yard, step, 0.8));
  }
  expect([happens(events, 'snowman'), happens(events, 'opens')]).toEqual([true, true]);
});

test('balls that were left by the house and at the fence are rolled together by hand', () => {
  const yard = open({ round: 1, balls: [34, 0.33, 30, -1, 200, 0.33, 30, -1, 378, 0.33, 30, -1] });
  const { scale } = yard;
  const events: SnowEvent[] = [];
  for (const from of [0, 2]) {
    const [x, y, to] = [yard.balls[from].x, yard.balls[from].y, yard.balls[1].x];
    touchYard(yard, 1, x * scale, y * scale);
    events.push(...live(yard, step, 1.2, { each: (time) => moveYard(yard, 1, (x + ((to - x) * time) / 1.2) * scale, y * scale) }));
    leaveYard(yard, 1);
    events.push(...live(yard, step, 0.8));
  }
  expect([happens(events, 'hop'), happens(events, 'snowman'), happens(events, 'opens')]).toEqual([true, true, true]);
});

test('a crust holds until it is tapped', () => {
  const yard = open({ round: 2 });
  const { scale } = yard;
  const y = yard.gate - 40;
  touchYard(yard, 1, 200 * scale, (y + 66) * scale);
  const events = live(yard, step, 1.2, { each: (time) => moveYard(yard, 1, 200 * scale, (y + 66 - 200 * time) * scale) });
  leaveYard(yard, 1);
  expect([happens(events, 'cracks'), happens(events, 'holds')]).toEqual([true, true]);
});

test('the plough comes when one is nearly there, and its wall makes an igloo', () => {
  const yard = open({ round: 3 });
  const events: SnowEvent[] = [];
  for (let n = 0; n < 3; n++) {
    help(yard);
    events.push(...live(yard, step, 2));
  }
  events.push(...live(yard, step, 5));
  expect(happens(events, 'plough')).toBe(true);
  for (let n = 0; n < 40 && yard.blocks < 7; n++) events.push(...dig(yard, yard.gate - 20 - 11 * (n % 8), { far: 16 }));
  expect([happens(events, 'igloo'), yard.blocks]).toEqual([true, 7]);
});

test('under fresh snow the path of yesterday is a dent, and the snowman still stands', () => {
  const lane = Array.from({ length: 24 }, () => 200);
  const kept = { round: 3, lane, man: [100, 0.7], day: 'yesterday' };
  const [yard, fresh] = [open(kept), open({ ...kept, day: 'today' })];
  const at = 60 * yard.cols + Math.round(200 / 6);
  expect(yard.heights[at]).toBeLessThan(0.7 * fresh.heights[at]);
  expect([yard.old, yard.balls.length, fresh.balls.length]).toEqual([true, 3, 0]);
});

test('what was kept badly opens all the same', () => {
  for (const bad of [{ snow: 7 }, { snow: 'abc', rows: 4 }, { balls: null, lane: ['x'], day: 'a' }] as unknown as Partial<Kept>[])
    settle(open(bad), step, resting);
});
