import { live, settle } from '../../shared/stage/live.testing';
import { ask, begin, HANDS, practise, shoot } from './hands';
import { MALLET, outside, placeOf } from './place';
import { type Habit, type Table, tableOf } from './rounds';
import { SHORT } from './sheet';
import { resting, stepWorld } from './sim';
import { FIRST, GOALS, type Kept, newWorld, type World } from './world';

const WIDE = { width: 412, height: 915, top: 60, bottom: 880, still: false };
const SMALL = { width: 360, height: 640, top: 56, bottom: 616, still: false };

const tableWith = (kept: Partial<Kept> = {}, room = WIDE) => newWorld({ ...FIRST, ...kept }, placeOf(room));

/** A finger that is so far from the middle of the far end, in units of the table. */
const finger = ({ place }: World, x: number, y: number) =>
  [(x + place.x) * place.scale, ((y + 14) * SHORT + place.y) * place.scale] as const;

/** Two minds play until somebody has won; afterwards the world can be asked. */
function playOut(world: World, habit: Habit, seed: number, each?: () => void) {
  world.seed = seed;
  world.me.habit = habit;
  if (world.table.mate) world.me.post = 'field';
  for (let second = 0; second < 900 && world.phase !== 'over'; second++) live(world, stepWorld, 1, { rate: 30, each });
  return world.score;
}

test('a slow hand pushes the puck along, a quick one sends it off', () => {
  const hit = (seconds: number) => {
    const world = tableWith();
    const { y } = world.puck;
    const events = live(world, stepWorld, seconds + 0.2, {
      each: (t) => HANDS[t ? 'move' : 'down'](world, 1, ...finger(world, 0, y + 100 - 90 * Math.min(1, t / seconds))),
    });
    const loudest = Math.max(...events.map((event) => (event.what === 'mallet' ? event.hard : 0)));
    return { loudest, far: y - world.puck.y, speed: -world.puck.vy };
  };
  const [slow, quick] = [hit(1.4), hit(0.1)];
  expect(quick.loudest).toBeGreaterThan(3 * slow.loudest);
  expect(quick.speed).toBeGreaterThan(600);
  expect(slow.speed).toBeLessThan(200);
});

test('a flick that ends before the mallet is there still hits', () => {
  const world = tableWith();
  HANDS.down(world, 1, ...finger(world, 0, world.puck.y + 100));
  HANDS.move(world, 1, ...finger(world, 0, world.puck.y));
  HANDS.up(world, 1);
  live(world, stepWorld, 0.2);
  expect(world.puck.vy).toBeLessThan(-300);
});

test('the same touches end the same at 30, 60 and 120 steps a second', () => {
  const [one, ...others] = [30, 60, 120].map((rate) => {
    const world = tableWith({ table: { them: [2], posts: true } });
    let frames = 0;
    live(world, stepWorld, 20, {
      rate,
      each: () => {
        if (frames++ % (rate / 30)) return;
        const t = Math.floor((frames - 1) / (rate / 30)) / 30;
        HANDS[t ? 'move' : 'down'](world, 1, ...finger(world, 120 * Math.sin(2 * t), 520 + 110 * Math.sin(5 * t)));
      },
    });
    return { puck: world.puck, score: world.score, x: world.others[0].x };
  });
  for (const other of others) expect(other).toEqual(one);
});

const TABLES: [string, Table, typeof WIDE][] = [
  ['one rival', { them: [1] }, SMALL],
  ['soft posts', { them: [2], posts: true }, WIDE],
  ['one who copies', { them: [3] }, WIDE],
  ['one who nods off', { them: [4] }, SMALL],
  ['two against two', { them: [5, 2], mate: 1 }, SMALL],
];
test.each(TABLES)('with %s nothing leaves the table or stays stuck, and the match ends', (_, table, room) => {
  const world = tableWith({ table }, room);
  const { long } = world.place;
  let waits = 0;
  playOut(world, 'excited', 5, () => {
    const { puck, me, others, phase, met, seconds } = world;
    waits = Math.max(waits, phase === 'plays' ? seconds - Math.max(met, seconds - world.since) : 0);
    if (phase === 'plays' && puck.y > 0 && puck.y < long) expect(outside(long, puck.x, puck.y)).toBeLessThan(0);
    for (const { x, y } of [me, ...others]) expect(outside(long, x, y)).toBeLessThan(3 - MALLET);
  });
  expect(world.phase).toBe('over');
  expect(waits).toBeLessThan(16);
});

/** The goals of somebody who sees late, and jabs at the puck when it is slow: out of four matches. */
function beginner(table: Table) {
  const goals = [0, 0];
  for (let match = 0; match < 4; match++) {
    const world = tableWith({ table });
    world.seed = 31 + 977 * match;
    const { long } = world.place;
    const seen: { x: number; y: number; slow: boolean }[] = [];
    const hand = { x: 0, y: long - 100, jabs: 0, aside: 0 };
    HANDS.down(world, 1, ...finger(world, hand.x, hand.y));
    const each = () => {
      const { x, y, vx, vy } = world.puck;
      seen.push({ x, y, slow: Math.hypot(vx, vy) < 350 });
      const puck = seen[Math.max(0, seen.length - 10)];
      const near = puck.slow && puck.y > long / 2;
      if (near && hand.jabs < 0 && Math.abs(hand.x - puck.x) < 14 && Math.abs(hand.y - puck.y - 75) < 20) {
        hand.jabs = 9;
        hand.aside = 50 * Math.sin(seen.length);
      }
      // Nobody goes through the puck to get behind it.
      const around = hand.y < puck.y + 30 ? 75 * (hand.x < puck.x ? -1 : 1) : 0;
      const behind = [puck.x + around, puck.y + 75];
      const [toX, toY] = hand.jabs-- > 0 ? [puck.x + hand.aside, puck.y - 70] : near ? behind : [0.6 * puck.x, long - 90];
      const far = Math.hypot(toX - hand.x, toY - hand.y) || 1;
      const share = Math.min(1, 25 / far);
      hand.x += (toX - hand.x) * share;
      hand.y += (toY - hand.y) * share;
      HANDS.move(world, 1, ...finger(world, hand.x, hand.y));
    };
    for (let second = 0; second < 600 && world.phase !== 'over'; second++) live(world, stepWorld, 1, { rate: 30, each });
    goals[0] += world.score[0];
    goals[1] += world.score[1];
  }
  return goals;
}

test('the first rival is a gentle one, the fifth is good', () => {
  const [first, fifth] = [beginner({ them: [1] }), beginner({ them: [5] })];
  expect(first[0]).toBeGreaterThan(1.3 * first[1]);
  expect(fifth[1]).toBeGreaterThan(1.3 * fifth[0]);
});

test('after the last goal all look at the stars, also after a reload, and then somebody else comes', () => {
  const world = tableWith({ score: [4, 4] });
  world.puck.vy = -900;
  world.puck.x = 0;
  world.puck.y = 120;
  world.others[0].x = 140;
  const events = live(world, stepWorld, 9);
  const goal = events.find((event) => event.what === 'goal');
  expect(goal?.kept.score).toEqual([GOALS, 4]);
  expect(events.map(({ what }) => what)).toEqual(expect.arrayContaining(['over', 'stands']));
  expect(resting(world)).toBe(true);

  const again = tableWith(goal?.kept);
  expect([again.phase, again.night]).toEqual(['stands', 1]);
  expect(again.holes.filter(({ star }) => star).length).toBe(world.holes.filter(({ star }) => star).length);

  begin(again, tableOf({ round: 1, beaten: [1] }), 0);
  settle(again, stepWorld, resting);
  expect([again.phase, again.score, again.others[0].skin, again.posts.length]).toEqual(['plays', [0, 0], 2, 3]);
  expect(again.puck.x).toBe(0);
});

test('without a hand the puck waits for a word, and goes where it was sent', () => {
  const world = tableWith();
  settle(world, stepWorld, resting);
  shoot(world, -1);
  const events = live(world, stepWorld, 30);
  expect(events.filter(({ what }) => what === 'mallet').length).toBeGreaterThan(1);
  expect(world.shot).toBeUndefined();
});

test('whoever is tapped watches, counts no goals, and passes the puck back', () => {
  const world = tableWith();
  const [x, y] = finger(world, world.others[0].x, world.others[0].y);
  HANDS.down(world, 1, x, y);
  HANDS.up(world, 1);
  expect(world.alone).toBe(true);
  live(world, stepWorld, 2);
  world.puck.y = 200;
  live(world, stepWorld, 2.5);
  expect(world.puck.y).toBeGreaterThan(world.place.long / 2);
  expect(world.score).toEqual([0, 0]);
  ask(world);
  expect(world.alone).toBe(false);
});

test('somebody sleeps until it is loud, and the table breathes', () => {
  const world = tableWith({ table: { them: [4] } });
  const events = live(world, stepWorld, 9);
  expect(events.filter(({ what }) => what === 'breath').length).toBeGreaterThan(1);
  expect(world.others[0].x).toBeLessThan(-80);
  world.quiet = 0;
  live(world, stepWorld, 1);
  expect(world.others[0].asleep).toBe(false);
});

test('who has practised your corner shoots there', () => {
  const world = tableWith({ table: { them: [3] } });
  practise(world, -1);
  world.puck.y = 200;
  live(world, stepWorld, 6, { each: () => world.others[0].after && expect(world.others[0].aim).toBeLessThan(0) });
  expect(world.others[0].aim).toBeLessThan(0);
});

test('each of the first five plays once, the sixth match is two against two, and whom you beat first is with you', () => {
  const beaten = [3, 1];
  const tables = Array.from({ length: 24 }, (_, round) => tableOf({ round, beaten }));
  expect(tables.slice(0, 5).map(({ them }) => them)).toEqual([[1], [2], [3], [4], [5]]);
  expect(tables[5].mate).toBe(3);
  for (const { them, mate } of tables) {
    expect(them.every((skin) => skin >= 1 && skin <= 5 && skin !== mate)).toBe(true);
    expect(new Set(them).size).toBe(them.length);
  }
  expect(tables[6].them).toEqual([2]);
});

test('a hand that is there before the next rival leads the mallet', () => {
  const world = tableWith({ score: [GOALS, 1] });
  begin(world, { them: [2] }, 0);
  live(world, stepWorld, 0.3);
  HANDS.down(world, 1, ...finger(world, 0, world.place.long - 60));
  live(world, stepWorld, 1);
  HANDS.move(world, 1, ...finger(world, 90, world.place.long - 60));
  live(world, stepWorld, 0.5);
  expect(world.phase).toBe('plays');
  expect(world.me.x).toBeGreaterThan(80);
});
