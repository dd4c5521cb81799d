import { live, settle } from '../../shared/stage/live.testing';
import { sharedGap } from './bubbles';
import { sendOne } from './company';
import { touchDown, touchMove, touchUp } from './hands';
import { CACTUS, CLOTHS, placeGarden, WALL } from './place';
import { leaveMoon, resting, stepGarden } from './sim';
import { FIRST, type Kept, newGarden, VISITS, type World } from './world';

const WINDOWS = [
  { width: 360, height: 640, top: 60, bottom: 616, still: false },
  { width: 412, height: 915, top: 88, bottom: 891, still: false },
  { width: 800, height: 1280, top: 88, bottom: 1250, still: false },
];
const garden = (kept: Partial<Kept> = {}, window = 1) => newGarden({ ...FIRST, ...kept }, placeGarden(WINDOWS[window]), false);
const names = (events: { what: string }[]) => events.map(({ what }) => what);
const onGlass = ({ place, view }: World, x: number, y: number) => [(x - view) * place.scale, place.ground + y * place.scale] as const;

/** Draws the wand to the right, from its bottle. */
function draw(world: World, speed: number, seconds: number) {
  const [x, y] = onGlass(world, world.wand.x, world.wand.y + 58);
  touchDown(world, 1, x, y);
  const events = live(world, stepGarden, seconds, { each: (now) => touchMove(world, 1, x + speed * now, y - 60 * Math.min(1, now)) });
  touchUp(world, 1);
  return [...events, ...live(world, stepGarden, 0.2)];
}

test('drawn slowly, a large one; drawn quickly, a string of small ones', () => {
  const slow = garden();
  const quick = garden();
  draw(slow, 110, 2.2);
  draw(quick, 900, 0.45);
  expect(Math.max(...slow.bubbles.map(({ radius }) => radius))).toBeGreaterThan(40);
  expect(quick.bubbles.length).toBeGreaterThan(2);
  expect(Math.max(...quick.bubbles.map(({ radius }) => radius))).toBeLessThan(30);
});

test.each(VISITS.flatMap((name, round) => WINDOWS.map((_, window) => ({ name, round, window }))))(
  '$name: one gets over the wall, and becomes the moon, in window $window',
  ({ name, round, window }) => {
    const world = garden({ round }, window);
    const events = [];
    for (let seconds = 0; seconds < 110 && world.moon < 1; seconds++) {
      sendOne(world);
      events.push(...live(world, stepGarden, 1));
    }
    expect(names(events).filter((what) => what === 'over')).toHaveLength(1);
    expect(names(events).at(-1)).toBe('stands');
    if (name === 'sock') expect(names(events)).toEqual(expect.arrayContaining(['sock', 'hat']));
    if (name === 'frost') expect(names(events)).toContain('frozen');
    live(world, stepGarden, 50);
    expect(resting(world)).toBe(true);
  },
);

test.each([0, 1])('whoever only swipes on, without haste, gets one over the wall too, in window %i', (window) => {
  const world = garden({}, window);
  draw(world, 90, 2.2);
  const events = [];
  for (let n = 0; n < 24 && world.lead; n++) {
    const { x, y } = world.lead;
    touchDown(world, 2, ...onGlass(world, x - 100, y));
    events.push(...live(world, stepGarden, 0.2, { each: (now) => touchMove(world, 2, ...onGlass(world, x - 100 + 750 * now, y)) }));
    touchUp(world, 2);
    events.push(...live(world, stepGarden, 1.5));
  }
  expect(names(events)).toContain('over');
});

test('a breath moves a small one further than a large one, and the cactus ends it', () => {
  const gone = [18, 60].map((radius) => {
    const world = garden();
    draw(world, 110, 2.2);
    live(world, stepGarden, 2);
    world.bubbles = world.bubbles.slice(0, 1);
    const [bubble] = world.bubbles;
    Object.assign(bubble, { radius, x: 250, y: -200, vx: 0, vy: 0 });
    world.lead = undefined;
    const [x, y] = onGlass(world, 200, -200);
    touchDown(world, 1, x, y);
    for (let n = 1; n <= 10; n++) touchMove(world, 1, x + 9 * n, y);
    touchUp(world, 1);
    live(world, stepGarden, 0.6);
    return bubble.x - 250;
  });
  expect(gone[0]).toBeGreaterThan(1.2 * gone[1]);
  expect(gone[1]).toBeGreaterThan(3);

  const world = garden();
  draw(world, 110, 2.2);
  Object.assign(world.bubbles[0], { x: CACTUS.x - 120, y: -100, vx: 90, vy: 0 });
  const push = () => {
    for (const bubble of world.bubbles) bubble.vx = 90;
  };
  expect(names(live(world, stepGarden, 3, { each: push }))).toContain('burst');
});

test('two share a wall, and one of them goes on alone', () => {
  const world = garden({ round: 1 });
  draw(world, 110, 2.2);
  live(world, stepGarden, 2);
  const large = world.bubbles.find(({ twin }) => twin);
  if (!large?.twin) throw new Error('There are no two');
  const { twin } = large;
  expect(Math.hypot(large.x - twin.x, large.y - twin.y)).toBeCloseTo(sharedGap(large.radius, twin.radius), -1);
  touchDown(world, 1, ...onGlass(world, twin.x, twin.y - 0.5 * twin.radius));
  touchUp(world, 1);
  const left = world.bubbles.filter(({ radius }) => radius > 16);
  expect(left.some((one) => one.twin)).toBe(false);
});

test('ice is taken up with the wand, and slides over the cactus', () => {
  const world = garden({ round: 3 });
  draw(world, 110, 2.2);
  world.bubbles = world.bubbles.slice(0, 1);
  live(world, stepGarden, 14);
  const [ice] = world.bubbles;
  expect(ice.frost).toBe(1);
  Object.assign(ice, { x: CACTUS.x - 150 });
  world.lead = ice;
  live(world, stepGarden, 3);
  const [x, y] = onGlass(world, ice.x, ice.y);
  touchDown(world, 1, x, y);
  const events = live(world, stepGarden, 14, { each: (now) => touchMove(world, 1, Math.min(300, x + 60 * now), y - 25 * now) });
  expect(names(events)).not.toContain('shatters');
  expect(ice.x).toBeGreaterThan(CACTUS.x + 60);
  expect(ice.x).toBeGreaterThan(WALL.x - 500);
});

test('left alone, the moon still rises, and a lost bubble leaves nobody far from the wand', () => {
  const over = garden();
  draw(over, 110, 2.2);
  const [bubble] = over.bubbles;
  over.bubbles = [bubble];
  over.lead = bubble;
  Object.assign(bubble, { x: WALL.x + 100, y: -WALL.high - 100 });
  over.idle = 60;
  expect(names(settle(over, stepGarden, resting, 30))).toEqual(expect.arrayContaining(['over', 'stands']));

  const lost = garden();
  draw(lost, 110, 2.2);
  for (const one of lost.bubbles) one.x += 600;
  live(lost, stepGarden, 8);
  settle(lost, stepGarden, resting, 60);
  expect(lost.view).toBeLessThan(1);
});

test('yesterday’s moon is a bubble, too', () => {
  const world = garden();
  leaveMoon(world);
  const { width, ground, tall, scale } = world.place;
  touchDown(world, 1, 0.45 * width, ground - 0.86 * tall * scale);
  expect(names(live(world, stepGarden, 0.1))).toContain('moonburst');
  expect(world.pale).toBe(0);
});

test('careless hands leave a garden in which one can go on', () => {
  for (const round of VISITS.keys()) {
    const world = garden({ round });
    let seed = 3 + round;
    const dice = () => {
      seed = (seed * 16807 + 11) % 2147483647;
      return seed / 2147483647;
    };
    live(world, stepGarden, 60, {
      each: () => {
        const [x, y] = [412 * dice(), 915 * dice()];
        if (dice() < 0.06) touchDown(world, 1, x, y);
        else if (dice() < 0.5) touchMove(world, 1, x, y);
        else if (dice() < 0.08) touchUp(world, 1);
      },
    });
    expect(world.bubbles.length).toBeLessThan(24);
    for (const { x, y } of world.bubbles) expect(Number.isFinite(x + y)).toBe(true);
    expect(world.taken.length).toBeLessThan(CLOTHS.length);
  }
});
