import { live, settle } from '../../shared/stage/live.testing';
import { begin, HANDS, shoot } from './hands';
import { placeOf } from './place';
import { SEEDS } from './seeds';
import { bricksOfShot, LOW, TALL } from './shots.testing';
import { resting, stepWorld } from './sim';
import { wallOf } from './walls';
import { type BrickEvent, bricksOf, FIRST, newWorld, type World } from './world';

const wallWith = (nth: number, room = TALL) => newWorld({ ...FIRST, wall: nth }, wallOf(nth), placeOf(room));
const finger = ({ place }: World, x: number, y: number) => [x * place.scale + place.x, y * place.scale] as const;

/** Somebody who plays each wall with its own hand, and is beside the ball by as much. */
function playOut(world: World, beside: number, rate = 30) {
  const { kind, place } = world;
  const events: BrickEvent[] = [];
  const held = [false, false];
  let [off, fell, shots, frames] = [0, false, 0, 0];
  if (kind !== 'sling' && kind !== 'flips') HANDS.down(world, 1, ...finger(world, 206, place.bat + 40));
  const each = () => {
    if (frames++ % (rate / 30)) return;
    const { ball, phase, since } = world;
    if (kind === 'sling') {
      if (phase !== 'lies' || since < 0.5) return;
      HANDS.down(world, 1, ...finger(world, 206, 500));
      HANDS.move(world, 1, ...finger(world, 206 + 50 * Math.sin(7 * ++shots), 545));
      HANDS.up(world, 1);
      return;
    }
    if (kind === 'flips') {
      for (const side of [0, 1]) {
        const near = ball.vy > 0 && ball.y > place.bat - 40 - beside / 3 && (side ? ball.x > 200 : ball.x < 212);
        const flips = phase === 'lies' ? !side : near;
        if (flips === held[side]) continue;
        held[side] = flips;
        if (flips) HANDS.down(world, side + 1, ...finger(world, side ? 300 : 100, place.bat + 60));
        else HANDS.up(world, side + 1);
      }
      return;
    }
    if (fell && ball.vy <= 0) off = beside * Math.sin(99 * world.seconds);
    fell = ball.vy > 0;
    HANDS.move(world, 1, ...finger(world, ball.x + off, place.bat + 40));
  };
  while (world.seconds < 600 && world.phase !== 'stands') events.push(...live(world, stepWorld, 1, { rate, each }));
  return events;
}

test('each of the sixty walls has a shot that takes a dozen, in a tall and in a low window', () => {
  expect(SEEDS).toHaveLength(60);
  SEEDS.forEach(([, tall, low], nth) => {
    const wall = wallOf(nth);
    if (wall.kind === 'arch' || wall.kind === 'curtain') return;
    const kind = wall.kind === 'sling' ? 'sling' : 'wall';
    expect(bricksOfShot({ ...wall, kind }, tall, TALL)).toBeGreaterThan(11);
    expect(bricksOfShot({ ...wall, kind }, low, LOW)).toBeGreaterThan(11);
  });
});

test.each([
  { who: 'a good hand', beside: 30 },
  { who: 'a careless one', beside: 75 },
])('$who brings down the first twelve walls, and sees the house', ({ beside }) => {
  for (let nth = 0; nth < 12; nth++) {
    const world = wallWith(nth, nth % 2 ? TALL : LOW);
    const events = playOut(world, beside);
    expect([nth, world.phase]).toEqual([nth, 'stands']);
    expect(events.filter(({ what }) => what === 'cracks')).toHaveLength(bricksOf(wallOf(nth), world.place).bricks.length);
  }
});

test('the same touches end the same at 30, 60 and 120 steps a second', () => {
  const [one, ...others] = [30, 60, 120].map((rate) => {
    const world = wallWith(0);
    const seconds = playOut(world, 40, rate).length;
    return { seconds, ball: world.ball };
  });
  for (const other of others) expect(other).toEqual(one);
});

test('the keystone holds for two blows, and then nothing holds', () => {
  const world = wallWith(2);
  const events = playOut(world, 30);
  expect(events.filter(({ what }) => what === 'key')).toHaveLength(2);
  expect(events.some(({ what }) => what === 'falls')).toBe(true);
});

test('a missed ball comes back up, and waits for a hand', () => {
  const world = wallWith(0);
  HANDS.down(world, 1, ...finger(world, 206, 700));
  live(world, stepWorld, 0.6);
  HANDS.move(world, 1, ...finger(world, 60, 700));
  HANDS.up(world, 1);
  const events = settle(world, stepWorld, resting);
  expect(events.some(({ what }) => what === 'net' || what === 'bat')).toBe(true);
  expect(world.phase).toBe('waits');
});

test('a tap sends the ball off', () => {
  const world = wallWith(0);
  HANDS.down(world, 1, ...finger(world, 206, 700));
  live(world, stepWorld, 0.06);
  HANDS.up(world, 1);
  expect(resting(world)).toBe(false);
  live(world, stepWorld, 0.5);
  expect(world.phase).toBe('plays');
});

test('without a hand the ball goes where it is sent, and waits again', () => {
  for (const nth of [0, 3, 5]) {
    const world = wallWith(nth);
    for (const side of [0, 1, -1]) {
      settle(world, stepWorld, resting);
      shoot(world, side);
      live(world, stepWorld, 0.5);
    }
    settle(world, stepWorld, resting);
    expect(world.gone.length).toBeGreaterThan(2);
    for (let shot = 0; shot < 150 && world.phase !== 'stands'; shot++) {
      shoot(world, (shot % 3) - 1);
      settle(world, stepWorld, resting);
    }
    expect(world.phase).toBe('stands');
  }
});

test('what is gone stays gone, and the house gets up as the next wall', () => {
  const place = placeOf(LOW);
  const half = newWorld({ ...FIRST, gone: [0, 5, 9] }, wallOf(0), place);
  expect(half.bricks.some(({ n }) => [0, 5, 9].includes(n))).toBe(false);
  expect(half.stones).toHaveLength(9);

  const house = newWorld({ ...FIRST, over: true }, wallOf(0), place);
  expect(resting(house)).toBe(true);
  const { bricks, cords } = bricksOf(wallOf(1), place);
  begin(house, wallOf(1).kind, bricks, cords);
  settle(house, stepWorld, resting);
  expect(house.phase).toBe('waits');
  for (const { x, y, home } of house.bricks) expect(Math.hypot(x - home.x, y - home.y)).toBeLessThan(3);
});

test('a hand that is there before the next wall has the bat', () => {
  const world = newWorld({ ...FIRST, over: true }, wallOf(3), placeOf(TALL));
  const { bricks, cords } = bricksOf(wallOf(4), world.place);
  begin(world, wallOf(4).kind, bricks, cords);
  live(world, stepWorld, 0.3);
  HANDS.down(world, 1, ...finger(world, 206, 700));
  live(world, stepWorld, 3);
  expect(world.phase).toBe('plays');
});
