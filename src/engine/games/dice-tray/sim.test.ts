import { upper } from '../../shared/solids/tumbling';
import { live, settle } from '../../shared/stage/live.testing';
import { adds, anyFits, BOXES, boxAt, FIRST, fits, type Kept, standing } from './boxes';
import { downTray, moveTray, pickDie, pressFlap, throwAll, upTray } from './hands';
import { FELT, placeTray, seenAt } from './places';
import { bring, bringHome, resting, stepTray } from './sim';
import { newTray, type Tray, type TrayEvent } from './tray';

const WINDOWS = [
  { width: 360, height: 640, top: 60, bottom: 620, still: false },
  { width: 412, height: 915, top: 88, bottom: 890, still: false },
];
const tray = (kept: Partial<Kept> = {}, window = 0) => newTray({ ...FIRST, ...kept }, placeTray(WINDOWS[window]));
const box = (round: number) => tray(boxAt(FIRST, round));
const find = <What extends TrayEvent['what']>(events: TrayEvent[], what: What) =>
  events.findLast((event): event is Extract<TrayEvent, { what: What }> => event.what === what);

function roll(world: Tray, chance: number) {
  throwAll(world, chance);
  return settle(world, stepTray, resting, 30);
}

/** A finger at a place of the tray. */
const touch = (world: Tray, x: number, z: number) => {
  const [px, py] = seenAt(world, x, -1, z);
  downTray(world, 1, px, py);
  upTray(world, 1, px, py);
};

test('the dice are fair, and none leaves the tray', () => {
  for (const sides of [6, 8, 12, 20]) {
    const world = tray({ free: [sides, sides] });
    const seen = Array.from({ length: sides }, () => 0);
    const throws = 16 * sides;
    for (let n = 0; n < throws; n++) {
      for (const value of find(roll(world, 77 * n + sides), 'thrown')?.values ?? []) seen[value - 1]++;
      for (const { at } of world.dice) expect(Math.hypot(at[0], at[2])).toBeLessThan(FELT);
    }
    const each = (2 * throws) / sides;
    const chi = seen.reduce((sum, times) => sum + (times - each) ** 2 / each, 0);
    // less than one fair die in a thousand is as far off
    expect(chi).toBeLessThan({ 6: 20.5, 8: 24.3, 12: 31.3, 20: 43.8 }[sides] as number);
  }
});

test.each([
  { flat: [0, 0, 0, 0, 0, 0, 0, 0, 0], sum: 12, can: [1, 2, 3, 4, 5, 6, 7, 8, 9] },
  { flat: [0, 1, 1, 1, 1, 1, 1, 1, 0], sum: 10, can: [1, 9] },
  { flat: [0, 1, 1, 1, 1, 1, 1, 1, 0], sum: 8, can: [] },
  { flat: [1, 0, 0, 1, 0, 1, 1, 1, 1], sum: 7, can: [2, 5] },
])('of a throw of $sum one may lay $can', ({ flat, sum, can }) => {
  expect(flat.flatMap((_, n) => (fits(flat, sum, n) ? [n + 1] : []))).toEqual(can);
  expect(adds(flat, sum)).toBe(can.length > 0);
});

test('a careful player comes to an end in each box, and can begin it again', () => {
  const left: number[] = [];
  for (const [round, kind] of BOXES.entries()) {
    for (let seed = 1; seed < 6; seed++) {
      const world = box(round);
      // always nine: whoever presses dots cleverly shuts the box
      if (kind === 'own') world.kept.dots = [Array(6).fill(4), Array(6).fill(5)];
      for (let n = 0; n < 40 && world.kept.over < 0; n++) {
        roll(world, 1000 * seed + n);
        const { kept } = world;
        const one = kept.shows.findIndex((value) => adds(kept.flat, value));
        if (kind === 'solids' && one >= 0) pickDie(world, one);
        for (let die = 0; kind === 'handful' && die < 6 && !anyFits(kept.flat, [kept.left], false); die++) pickDie(world, die);
        for (let flap = 8; flap >= 0; flap--) if (fits(kept.flat, kept.left, flap)) pressFlap(world, flap);
        settle(world, stepTray, resting, 60);
        // a tower that does not fit is knocked over
        const top = world.dice.find(({ cupped }) => cupped);
        if (top && kept.left === 0) touch(world, top.at[0], top.at[2]);
        settle(world, stepTray, resting, 60);
      }
      expect([kind, seed, world.kept.over]).toEqual([kind, seed, standing(world.kept.flat)]);
      left.push(world.kept.over);
      if (kind === 'own') expect(world.kept.over).toBe(0);
      throwAll(world, 5);
      expect(standing(world.kept.flat)).toBe(45);
    }
  }
  expect(Math.min(...left)).toBe(0);
});

test('no die keeps what it showed: a hand takes all along, and a quick one throws them over', () => {
  for (const seconds of [0.1, 0.6]) {
    const changed = [false, false];
    for (let n = 1; n < 12; n++) {
      const world = box(0);
      roll(world, 17 * n);
      const before = world.dice.map(({ at }) => [...at]);
      const [x, y] = seenAt(world, -4, -3, 2);
      downTray(world, 1, x, y);
      live(world, stepTray, seconds, { each: (at) => moveTray(world, 1, x + (180 * at) / seconds, y) });
      upTray(world, 1, x + 180, y);
      expect(find(settle(world, stepTray, resting, 30), 'thrown')).toBeDefined();
      for (const die of [0, 1]) changed[die] ||= world.dice[die].at[0] !== before[die][0];
    }
    expect(changed).toEqual([true, true]);
  }
  const world = box(0);
  roll(world, 3);
  expect(world.flaps.some(({ leans, at }) => leans && at > 0.1)).toBe(true);
});

test('a tap tips a die over by one side, once a throw', () => {
  let tipped = 0;
  for (let n = 1; n < 40; n++) {
    const world = box(1);
    roll(world, 31 * n);
    const [die] = world.dice;
    const before = upper(die).face;
    touch(world, die.at[0] + 0.5, die.at[2]);
    settle(world, stepTray, resting, 30);
    const after = upper(die).face;
    // beside the rim it may fall back, and is tipped again
    expect(world.kept.tipped).toBe(after !== before);
    if (after === before) continue;
    tipped++;
    expect(die.shape.values[after] + die.shape.values[before]).not.toBe(7);
    touch(world, die.at[0], die.at[2]);
    settle(world, stepTray, resting, 30);
    expect(upper(die).face).toBe(after);
  }
  expect(tipped).toBeGreaterThan(30);
});

test('a quick cup sweeps dice up into a tower, a slow one only pushes them', () => {
  const swing = (seconds: number) => {
    const world = box(5);
    const [x, y] = seenAt(world, 0, 0, 3.7);
    downTray(world, 1, x, y);
    const way = [[0, 3.7], ...world.dice.map(({ at }) => [at[0], at[2]])].map(([px, pz]) => seenAt(world, px, -3, pz));
    live(world, stepTray, seconds, {
      each: (at) => {
        const step = (at / seconds) * (way.length - 1);
        const n = Math.min(way.length - 2, Math.floor(step));
        const [[ax, ay], [bx, by]] = [way[n], way[n + 1]];
        moveTray(world, 1, ax + (step - n) * (bx - ax), ay + (step - n) * (by - ay));
      },
    });
    upTray(world, 1, x, y);
    return { world, swept: find(live(world, stepTray, 0.1), 'down')?.dice ?? 0 };
  };
  const { world, swept } = swing(0.5);
  expect(swept).toBeGreaterThan(1);
  expect(swing(8).swept).toBe(0);
  touch(world, world.cup?.x ?? 0, world.cup?.z ?? 0);
  expect(find(settle(world, stepTray, resting, 30), 'thrown')?.tower).toBe(swept);
});

test('what was thrown lies there the next time, and yesterday’s dots come home', () => {
  const world = tray();
  const thrown = find(roll(world, 9), 'thrown');
  const again = tray(thrown?.kept);
  expect(again.dice.map((die) => die.shape.values[upper(die).face])).toEqual(thrown?.values);
  const next = tray();
  bringHome(next, [[1, 2, 3, 4, 5, 7]]);
  settle(next, stepTray, resting, 40);
  expect(next.beetles).toEqual([]);
  bring(next, boxAt(next.kept, 2));
  settle(next, stepTray, resting, 20);
  expect(next.dice.map(({ sides }) => sides)).toEqual([8, 12, 20]);
});
