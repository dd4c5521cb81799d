import { live, settle } from '../../shared/stage/live.testing';
import { BALL, type BallEvent, FIRST, type Kept, moodOf, placeBall, SPOKES, startOf, type World } from './foam';
import { helpBall, leaveBall, moveBall, touchBall, wakeBall } from './hands';
import { bulges } from './matter';
import { newBall, resting, stepBall } from './sim';
import { deedsFor, labelFor } from './words';

const PLACE = placeBall({ width: 412, top: 56, bottom: 895 });
const open = (kept: Partial<Kept> = {}, still = false) => newBall({ ...FIRST, heat: startOf(kept.round ?? 0), ...kept }, PLACE, still);
const at = (x: number, y: number) => [PLACE.x + x * PLACE.scale, PLACE.y + y * PLACE.scale] as const;
const told = (events: BallEvent[], what: BallEvent['what']) => events.filter((event) => event.what === what).length;

/** Two thumbs from both sides. */
function squeeze(world: World, seconds: number, rate = 60) {
  touchBall(world, 1, ...at(-130, 10));
  touchBall(world, 2, ...at(130, 10));
  moveBall(world, 1, ...at(-50, 10));
  moveBall(world, 2, ...at(50, 10));
  const events = live(world, stepBall, seconds, { rate });
  leaveBall(world, 1);
  leaveBall(world, 2);
  return [...events, ...live(world, stepBall, 1, { rate })];
}

/** Round and round, some three times in two seconds. */
function rub(world: World, x: number, y: number, seconds: number) {
  const place = (now: number) => at(x + 18 * Math.cos(10 * now), y + 18 * Math.sin(10 * now));
  touchBall(world, 1, ...place(0));
  const events = live(world, stepBall, seconds, { each: (now) => moveBall(world, 1, ...place(now)) });
  leaveBall(world, 1);
  return events;
}

test('squeezed, he cools down alike at any number of steps, sleeps after some fifteen times, and lies still in the end', () => {
  const squeezes = [30, 60, 120].map((rate) => {
    const world = open();
    let count = 0;
    while (world.sleep < 1 && count < 30) {
      squeeze(world, 2.6, rate);
      for (const out of bulges(world)) expect(Math.abs(out)).toBeLessThan(65);
      expect(bulges(world)).toHaveLength(SPOKES);
      count++;
      live(world, stepBall, world.heat > 0 ? 1 : 6, { rate });
    }
    const events = settle(world, stepBall, resting, 300, rate);
    expect(world.dents).toEqual([]);
    expect(events.at(-1)).toMatchObject({ what: 'kept', kept: { asleep: true, heat: 0 } });
    expect(world.stars.length).toBeGreaterThan(count - 3);
    return count;
  });
  expect(Math.max(...squeezes) - Math.min(...squeezes)).toBeLessThan(2);
  expect(squeezes[0]).toBeGreaterThan(9);
  expect(squeezes[0]).toBeLessThan(18);
});

test('pressed where he glows, he cools sooner than squeezed just anywhere', () => {
  const [aimed, blind] = [true, false].map((aims) => {
    const world = open();
    live(world, stepBall, 2);
    let cooled = 0;
    for (let n = 0; n < 6; n++) {
      const { x, y } = world.ember;
      touchBall(world, 1, ...at(aims ? x : 0, aims ? y : 100));
      // now and then it glows on both sides
      if (aims) touchBall(world, 2, ...at(-x, y));
      const each = () => {
        if (!aims) return;
        moveBall(world, 1, ...at(world.ember.x, world.ember.y));
        moveBall(world, 2, ...at(-world.ember.x, world.ember.y));
      };
      cooled += told(live(world, stepBall, 1.2, { each }), 'cools');
      leaveBall(world, 1);
      leaveBall(world, 2);
      live(world, stepBall, 1);
    }
    return { cooled, heat: world.heat };
  });
  expect([aimed.cooled, blind.cooled]).toEqual([7, 0]);
  expect(aimed.heat).toBeLessThan(blind.heat - 0.3);
});

test('where he glows on both sides, one finger does it as well, one after the other', () => {
  const world = open();
  world.ember.count = 3;
  live(world, stepBall, 2);
  const { x, y } = world.ember;
  const cooled = [x, -x].map((side) => {
    touchBall(world, 1, ...at(side, y));
    const events = live(world, stepBall, 1);
    leaveBall(world, 1);
    return told(events, 'cools');
  });
  expect(cooled).toEqual([1, 1]);
});

test('after his last yawn he drops off by himself', () => {
  const world = open({ heat: 0.17 });
  squeeze(world, 1);
  expect(world.heat).toBeGreaterThan(0.1);
  expect(told(live(world, stepBall, 16), 'sleeps')).toBe(1);
});

test('a light hand takes his hiccups away, a tight one loses him', () => {
  const world = open({ round: 1 });
  const tight = squeeze(world, 5);
  expect(tight).toContainEqual(expect.objectContaining({ what: 'hic', held: false, tight: true }));
  touchBall(world, 1, ...at(0, -90));
  const calm = live(world, stepBall, 22);
  leaveBall(world, 1);
  expect(calm.filter((event) => event.what === 'hic' && event.held).length).toBeGreaterThan(4);
  expect(world.heat).toBe(0);
  expect(told([...calm, ...live(world, stepBall, 12)], 'sleeps')).toBe(1);
});

test('four fingers at once startle him out of them, for a moment', () => {
  const world = open({ round: 1 });
  for (const finger of [1, 2, 3, 4]) touchBall(world, finger, ...at(-100 + 40 * finger, -70));
  expect(told(world.events, 'startled')).toBe(1);
  for (const finger of [1, 2, 3, 4]) leaveBall(world, finger);
  expect(told(live(world, stepBall, 4.4), 'hic')).toBe(0);
  expect(told(live(world, stepBall, 1), 'hic')).toBe(1);
});

test('a knot slips away from who only presses, and is gone when it is rubbed', () => {
  const world = open({ round: 2 });
  const [{ x, y }] = world.knots;
  touchBall(world, 1, ...at(x, y));
  expect(told(live(world, stepBall, 1.5), 'slips')).toBe(1);
  leaveBall(world, 1);
  for (const left of [2, 1, 0]) {
    const [knot] = world.knots;
    expect(rub(world, knot.x, knot.y, 5)).toContainEqual({ what: 'loosened', left });
    live(world, stepBall, 1);
  }
  expect(told(live(world, stepBall, 12), 'sleeps')).toBe(1);
});

test.each([
  { seconds: 1, sleeps: 1, hasty: false },
  { seconds: 0.3, sleeps: 0, hasty: true },
])('wide awake, he is rocked to sleep, but not $seconds seconds a swing: $hasty', ({ seconds, sleeps, hasty }) => {
  const world = open({ round: 3 });
  const place = (now: number) => at(70 * Math.sin((Math.PI * now) / seconds), -60);
  touchBall(world, 1, ...place(0));
  const events = live(world, stepBall, 18, { each: (now) => moveBall(world, 1, ...place(now)) });
  leaveBall(world, 1);
  events.push(...live(world, stepBall, 12));
  expect(told(events, 'sleeps')).toBe(sleeps);
  expect(events.some((event) => event.what === 'rocks' && !event.slow)).toBe(hasty);
});

test('a hand that only holds on closes more and more', () => {
  const world = open();
  const aside = [0.5, 2.5].map((seconds) => {
    touchBall(world, 1, ...at(130, 10));
    live(world, stepBall, seconds);
    const [dent] = world.dents;
    leaveBall(world, 1);
    live(world, stepBall, 4);
    return dent.asideX;
  });
  expect(world.dents).toEqual([]);
  expect(aside[1]).toBeLessThan(aside[0]);
});

test.each([
  { window: [360, 640], touched: [250, 330], beside: [30, 200] },
  { window: [1000, 600], touched: [600, 330], beside: [200, 330] },
])('in a window of $window points he is where one presses him', ({ window: [width, height], touched, beside }) => {
  const world = newBall(FIRST, placeBall({ width, top: 56, bottom: height - 10 }), false);
  touchBall(world, 1, beside[0], beside[1]);
  expect(world.dents).toHaveLength(0);
  touchBall(world, 2, touched[0], touched[1]);
  expect(world.dents).toHaveLength(1);
  expect(Math.hypot(world.dents[0].x / BALL.x, world.dents[0].y / BALL.y)).toBeLessThan(1);
});

test('each mood can be helped without seeing it, goes on after a reload, and gives way to the next one', () => {
  let world = open({}, true);
  let kept: Kept = FIRST;
  for (let round = 0; round < 5; round++) {
    for (let time = 0; !kept.asleep && time < 80; time++) {
      if (time % 6 === 0) expect([round, deedsFor(kept)[0].label]).not.toContain('Wake him');
      helpBall(world);
      for (const event of live(world, stepBall, 6)) if (event.what === 'kept') kept = { ...kept, ...event.kept };
      if (time === 2) world = newBall(kept, PLACE, true);
    }
    expect([moodOf(round), kept.asleep, kept.round]).toEqual([moodOf(round), true, round]);
    expect(labelFor(kept)).toMatch(/under \d+ stars/);
    wakeBall(world);
    for (const event of live(world, stepBall, 4)) if (event.what === 'kept') kept = { ...kept, ...event.kept };
    expect(kept.asleep).toBe(false);
  }
});
