import { rng } from '@/kit/numbers/random';
import { live, settle } from '../../shared/stage/live.testing';
import { type Evening, eveningOf } from './evenings';
import { ask, begin, HANDS, say } from './hands';
import { placeOf, seenX, seenY } from './place';
import { resting, stepWorld } from './sim';
import { NEAR } from './strokes';
import { FIRST, type Kept, newWorld, type World } from './world';

const WIDE = { width: 412, height: 915, top: 60, bottom: 880, still: false };
const SMALL = { width: 360, height: 640, top: 56, bottom: 616, still: false };
const eveningWith = (evening: Evening = 'plain', kept: Partial<Kept> = {}, room = WIDE) =>
  newWorld({ ...FIRST, ...kept }, evening, false, placeOf(room));

/** Where a finger has to be for the bat to be there, in centimetres. */
const finger = ({ place }: World, x: number, y: number) =>
  [place.left + seenX(x, NEAR) * place.scale, (seenY(place, y, NEAR) + 46) * place.scale] as const;

/** Somebody who follows the ball, sees it late, and is beside it by as much; they lift the bat as they strike. */
function playFor(world: World, seconds: number, { beside, lifts = true, rate = 30 }: { beside: number; lifts?: boolean; rate?: number }) {
  const chance = rng(5);
  let [x, flight, off] = [0, 0, 0];
  HANDS.down(world, 1, ...finger(world, 0, 20));
  let frames = 0;
  return live(world, stepWorld, seconds, {
    rate,
    each: () => {
      if (frames++ % (rate / 30)) return;
      const { mine, t, flight: way, ball, phase } = world;
      if (mine || t < flight) off = (chance() + chance() - 1) * beside;
      flight = t;
      const aim = phase !== 'plays' || mine ? 0 : t < 0.35 ? ball.x : way.to.x + off;
      x += Math.max(-12, Math.min(12, aim - x));
      const striking = lifts && !mine && t > 0.95;
      HANDS.move(world, 1, ...finger(world, x, striking ? 8 + 130 * (t - 0.95) : 14));
    },
  });
}
test.each([
  { who: 'somebody who often misses', beside: 40 },
  { who: 'a good hand', beside: 12 },
])('$who sees the ball become the moon within four minutes, on each evening', ({ beside }) => {
  for (const evening of ['plain', 'tall', 'wet', 'cub'] as const) {
    const world = eveningWith(evening, {}, evening === 'tall' ? SMALL : WIDE);
    const events = playFor(world, 240, { beside });
    expect(events.map(({ what }) => what)).toEqual(expect.arrayContaining(['joins', 'rises', 'stands']));
    expect(world.joined).toBeGreaterThan(3);
    expect(resting(world)).toBe(true);
  }
});

test('the same touches end the same at 30, 60 and 120 steps a second', () => {
  const [one, ...others] = [30, 60, 120].map((rate) => {
    const world = eveningWith();
    playFor(world, 30, { beside: 40, rate });
    return { ball: world.ball, rally: world.rally, strokes: world.strokes };
  });
  for (const other of others) expect(other).toEqual(one);
});

test('over a high net goes only what was lifted', () => {
  const nets = (lifts: boolean) => playFor(eveningWith('tall'), 20, { beside: 6, lifts }).filter(({ what }) => what === 'net').length;
  expect(nets(true)).toBe(0);
  expect(nets(false)).toBeGreaterThan(2);
});

test('a ball stays in a puddle until the table is wiped', () => {
  const wet = playFor(eveningWith('wet'), 120, { beside: 6 });
  expect(wet.filter(({ what }) => what === 'splash').length).toBeGreaterThan(2);

  const world = eveningWith('wet');
  const { place } = world;
  HANDS.down(world, 1, ...finger(world, 0, 14));
  const events = live(world, stepWorld, 9, {
    each: (t) => {
      const z = 44 + 60 * ((t / 9) % 1);
      HANDS.move(world, 1, place.left + seenX(62 * Math.sin(9 * t), z) * place.scale, (seenY(place, 0, z) + 30) * place.scale);
    },
  });
  expect(events.some(({ what }) => what === 'dry')).toBe(true);
  expect(world.puddles.every((puddle) => puddle.wet === 0)).toBe(true);
});

test('she gets every second ball, and fetches what was too low for her', () => {
  const high = playFor(eveningWith('cub'), 30, { beside: 6 });
  expect(high.some(({ what }) => what === 'fetches')).toBe(false);
  const world = eveningWith('cub');
  const low = playFor(world, 30, { beside: 6, lifts: false });
  expect(low.filter(({ what }) => what === 'fetched').length).toBeGreaterThan(2);
  expect(low.some(({ what }) => what === 'missed')).toBe(false);
  expect(world.rally).toBe(world.strokes);
});

test('a match goes to seven, and the better he plays the longer it takes', () => {
  const seconds = [0, 2].map((strength) => {
    const world = eveningWith('plain', { strength });
    ask(world);
    playFor(world, 500, { beside: 25 });
    expect(Math.max(...world.points)).toBe(7);
    return world.seconds;
  });
  expect(seconds[1]).toBeGreaterThan(1.3 * seconds[0]);
});

test('he waits for a hand, and without one the ball waits for a word', () => {
  const world = eveningWith();
  settle(world, stepWorld, resting);
  expect(world.phase).toBe('waits');
  say(world, 'back');
  for (const word of ['back', 'high', 'back'] as const) {
    settle(world, stepWorld, resting);
    say(world, word);
  }
  settle(world, stepWorld, resting);
  expect(world.strokes).toBe(3);
});

test('another day the table is folded, and the rally goes on from its number', () => {
  const world = newWorld({ ...FIRST, rally: 12, strokes: 12 }, 'plain', true, placeOf(SMALL));
  live(world, stepWorld, 2);
  expect(world.folded).toBe(1);
  HANDS.down(world, 1, ...finger(world, 0, 14));
  live(world, stepWorld, 2);
  expect([world.folded, world.rally]).toEqual([0, 12]);
});

test('the moon comes down for another evening', () => {
  const world = eveningWith('plain', { over: true, joined: 6, strokes: 60 });
  expect(resting(world)).toBe(true);
  begin(world, eveningOf(1), 0);
  settle(world, stepWorld, resting);
  expect([world.phase, world.evening, world.joined, world.strokes]).toEqual(['waits', 'tall', 0, 0]);
  expect(world.sights.every((come) => come === 0)).toBe(true);
});

test('he serves to somebody who only taps', () => {
  const world = eveningWith();
  live(world, stepWorld, 1);
  expect(world.phase).toBe('waits');
  HANDS.down(world, 1, ...finger(world, 0, 24));
  live(world, stepWorld, 0.06);
  HANDS.up(world, 1);
  live(world, stepWorld, 1);
  expect(world.phase).toBe('plays');
});

test('a hand that is there before the next evening has the bat', () => {
  const world = eveningWith('plain', { over: true });
  begin(world, 'plain', 0);
  live(world, stepWorld, 0.2);
  HANDS.down(world, 1, ...finger(world, 0, 24));
  live(world, stepWorld, 2);
  expect(world.phase).toBe('plays');
});
