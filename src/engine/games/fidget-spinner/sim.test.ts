import { live, settle } from '../../shared/stage/live.testing';
import { flickAll, HANDS, stopAll } from './hands';
import { beginAnew, flick, resting, setNext, stepSpinners } from './sim';
import { FIRST, type Kept, newWorld, placeSpinner, SIZES, type World } from './spinners';
import { beginningOf, lineFor } from './words';

const PLACE = placeSpinner({ width: 412, height: 915, top: 60, bottom: 895, still: false });
const open = (kept: Partial<Kept> = {}, still = false) => newWorld({ ...FIRST, ...kept }, PLACE, still);
const names = (events: { what: string }[]) => events.map(({ what }) => what);
const five = (speed = 0) => open({ turns: SIZES.map(() => 1), speeds: SIZES.map(() => speed) });

test('a good flick runs for two minutes, alike at 30, 60 and 120 steps a second', () => {
  const runs = [30, 60, 120].map((rate) => {
    const world = open();
    flick(world, 0, 14);
    const events = settle(world, stepSpinners, resting, 200, rate);
    expect(names(events)).toEqual(expect.arrayContaining(['swish', 'all', 'petal', 'sits']));
    return events.flatMap((event) => (event.what === 'rest' ? event.seconds : []));
  });
  for (const run of runs) expect(run).toEqual([expect.closeTo(runs[1][0], -0.7)]);
  expect(runs[1][0]).toBeGreaterThan(100);
  expect(runs[1][0]).toBeLessThan(180);
});

test('within half a minute one flick opens a flower of light, which folds when it gets slow', () => {
  const world = open();
  flick(world, 0, 14);
  const events = live(world, stepSpinners, 20);
  expect(events.flatMap((event) => (event.what === 'opens' ? event.petal : []))).toEqual([...Array(18).keys()]);
  stopAll(world);
  live(world, stepSpinners, 2.1);
  expect(world.whirl).toBe(0);
});

test.each([
  { when: 'it is only pushed round', speed: 1, says: 'Flick an arm.' },
  { when: 'it runs', speed: 20, says: 'Another one goes on top.' },
])('says "$says" when $when, and the next one lies there', ({ speed, says }) => {
  const world = open();
  world.spinners[0].speed = speed;
  const told = live(world, stepSpinners, 2.5).find(({ what }) => what === 'kept');
  expect(told && lineFor(told, { ...FIRST, ...told.kept })).toBe(says);
  expect(world.offers).toBe(true);
});

test('five on one axle rise, land, and are a flower that plays the order in which they stood', () => {
  const world = open();
  for (let more = 1; more < 5; more++) setNext(world);
  setNext(world); // there are no more
  live(world, stepSpinners, 0.5);
  expect(world.spinners).toHaveLength(5);
  for (let i = 0; i < 5; i++) flick(world, i, 12);
  expect(names(live(world, stepSpinners, 8))).toContain('off');
  expect(world.lift).toBeGreaterThan(0.8);
  stopAll(world);
  const events = settle(world, stepSpinners, resting, 90);
  expect(names(events)).toContain('down');
  const rested = events.flatMap((event) => (event.what === 'rest' ? event.spinner : []));
  expect(events.flatMap((event) => (event.what === 'petal' ? event.spinner : []))).toEqual([...new Set(rested.reverse())].reverse());
  expect(events.findLast((event) => event.what === 'flower')?.kept?.wreath).toEqual([0]);
});

test('who sits on an arm is slung off, staggers, and waits in its corner until all is still', () => {
  const world = open({ speeds: [1] });
  settle(world, stepSpinners, resting, 60);
  expect(world.guest.does).toBe('sits');
  flick(world, 0, 8);
  const inside = () => expect([Math.abs(world.guest.x) < 190, Math.abs(world.guest.y) < 310]).toEqual([true, true]);
  expect(names(live(world, stepSpinners, 30, { each: inside }))).toContain('dizzy');
  expect(world.guest.does).toBe('waits');
  stopAll(world);
  settle(world, stepSpinners, resting, 60);
  expect(world.guest.does).toBe('sits');
});

test('the second set has springs: pulled round slowly and let go, one runs back', () => {
  const world = open({ set: 1 });
  const at = (turn: number) => [PLACE.x + 120 * Math.cos(turn), PLACE.y + 120 * Math.sin(turn)] as const;
  HANDS.down?.(world, 1, ...at(0));
  const events = live(world, stepSpinners, 2, { each: (now) => HANDS.move?.(world, 1, ...at(Math.PI * now)) });
  HANDS.up?.(world, 1, ...at(2 * Math.PI));
  expect(names(events).filter((what) => what === 'winds').length).toBeGreaterThan(10);
  live(world, stepSpinners, 0.1);
  expect(world.spinners[0].speed).toBeLessThan(-40);
});

test.each([
  { way: 1, rub: true },
  { way: -1, rub: false },
])('two of the third set, the upper one with speed * $way, rub: $rub', ({ way, rub }) => {
  const world = open({ set: 2, turns: [1, 1], speeds: [50, 50 * way] });
  const events = live(world, stepSpinners, 5);
  expect(events.some((event) => event.what === 'runs' && event.rub)).toBe(rub);
  expect(Math.abs(world.spinners[1].speed) < 30).toBe(rub);
});

test('others say how they begin until one of them is flicked', () => {
  const world = open({ wreath: [0] });
  beginAnew(world);
  const events = live(world, stepSpinners, 1);
  const kept = { ...FIRST, ...events.findLast((event) => event.kept)?.kept };
  expect(events.map((event) => lineFor(event, kept)).filter((line) => line !== undefined)).toEqual([]);
  expect(beginningOf(kept)).toMatch(/spring/);
});

test('left in the middle of a run, it goes on running', () => {
  const world = five(40);
  const { kept } = live(world, stepSpinners, 5).findLast((event) => event.kept) ?? {};
  const again = open(kept);
  expect(again.spinners.map(({ speed }) => Math.round(speed))).toEqual(world.spinners.map(({ speed }) => expect.closeTo(speed, -0.7)));
  flickAll(again);
  expect(live(again, stepSpinners, 1).length).toBeGreaterThan(0);
});

test.each([
  [360, 640],
  [1100, 620],
])('in a window of %d × %d one finger flicks, brakes, and sets the next one on top', (width, height) => {
  const place = placeSpinner({ width, height, top: 56, bottom: height - 16, still: false });
  const world: World = newWorld(FIRST, place, false);
  const at = (x: number, y: number) => [place.x + x * place.scale, place.y + y * place.scale] as const;
  const drag = (from: readonly [number, number], to: readonly [number, number], seconds: number) => {
    HANDS.down?.(world, 1, ...at(...from));
    live(world, stepSpinners, seconds, {
      each: (now) =>
        HANDS.move?.(world, 1, ...at(from[0] + ((to[0] - from[0]) * now) / seconds, from[1] + ((to[1] - from[1]) * now) / seconds)),
    });
    HANDS.up?.(world, 1, ...at(...to));
    live(world, stepSpinners, 0.3);
  };
  for (const [x, y] of [at(0, -200), at(0, 330), at(-200, 0), at(200, 0)]) {
    expect([x >= -1, x <= width + 1, y >= 56, y <= height]).toEqual([true, true, true, true]);
  }
  drag([0, -110], [90, -60], 0.12);
  expect(world.spinners[0].speed).toBeGreaterThan(15);
  drag([110, 0], [110, 0], 2.5);
  expect(Math.abs(world.spinners[0].speed)).toBeLessThan(1);
  drag([0, 272], [0, 20], 0.4);
  expect(world.spinners).toHaveLength(2);
  drag([0, 272], [0, 272], 0.1); // a tap is enough, too
  expect(world.spinners).toHaveLength(3);
  drag([0, 272], [0, 260], 1); // and whoever thinks better of it puts it back
  expect(world.spinners).toHaveLength(3);
});
