import { live, settle } from '../../shared/stage/live.testing';
import { fetchStray, leaveSlime, moveSlime, openJar, pourOut, takeThing, tearOff, touchSlime } from './hands';
import { FIELD, MOUTH } from './looks';
import { newSlime, resting, stepSlime } from './sim';
import { FIRST, type Kept, placeSlime, radiusOf, type SlimeEvent, type World } from './slime';
import { deedsFor } from './words';

const PLACE = placeSlime({ width: 412, top: 56, bottom: 895 });
const open = (kept: Partial<Kept> = {}, still = false) => newSlime({ ...FIRST, ...kept }, PLACE, still);
const POURED: Partial<Kept> = { inside: 0, lumps: [[34, 24, 1]] };

/** Places are those of the plate. */
function drag(world: World, from: readonly [number, number], to: readonly [number, number], seconds = 0.9, rate = 60) {
  const { x, y, scale } = world.place;
  const at = ([px, py]: readonly [number, number]) => [x + px * scale, y + py * scale] as const;
  touchSlime(world, 1, ...at(from));
  const events = live(world, stepSlime, seconds, {
    rate,
    each: (now) =>
      moveSlime(world, 1, ...at([from[0] + ((to[0] - from[0]) * now) / seconds, from[1] + ((to[1] - from[1]) * now) / seconds])),
  });
  leaveSlime(world, 1);
  return [...events, ...live(world, stepSlime, 0.5, { rate })];
}

const much = ({ lumps, inside, late }: World) => lumps.reduce((sum, { size }) => sum + size, inside + (late?.size ?? 0));
const told = (events: SlimeEvent[], what: SlimeEvent['what']) => events.filter((event) => event.what === what).length;

test.each([30, 60, 120])('at %i steps a second what is torn goes home by itself, and nothing is lost on the way', (rate) => {
  for (const round of [0, 1, 2]) {
    const world = open({ ...POURED, round, holds: -1, thing: round === 2 ? [0, 50, 40, 0] : null });
    const events = [
      ...drag(world, [70, 60], [170, 120], 0.9, rate),
      ...drag(world, [0, 50], [-120, 90], 0.9, rate),
      ...drag(world, [30, 70], [20, 170], 0.9, rate),
      ...drag(world, [80, 0], [190, -40], 0.9, rate),
    ];
    expect(told(events, 'parted')).toBe(4);
    const check = (_: number, { lumps, home }: World) => {
      for (const { x, y } of lumps) expect((x / FIELD.x) ** 2 + (y / FIELD.y) ** 2).toBeLessThan(1.3);
      if (!home) expect(much(world)).toBeCloseTo(1, 1);
    };
    events.push(...live(world, stepSlime, 80, { rate, each: check }));
    expect(told(events, 'hums')).toBe(4);
    expect(events.at(-1)).toMatchObject({ what: 'kept', kept: { shut: true, inside: 1, lumps: [] } });
    expect(resting(world)).toBe(true);
    expect(told(events, round === 1 ? 'hides' : 'strays')).toBe(1);
    expect(world.finds).toBe(round === 2 ? 1 : 0);
  }
});

test.each([
  { window: [360, 640], from: [97, 258] },
  { window: [1000, 600], from: [406, 210] },
])(
  'in a window of $window points the jar is where it is lifted, and slime where it is pulled',
  ({ window: [width, height], from: [x, y] }) => {
    const place = placeSlime({ width, top: 56, bottom: height - 10 });
    const world = newSlime(FIRST, place, false);
    touchSlime(world, 1, x, y);
    moveSlime(world, 1, x, y - 120);
    live(world, stepSlime, 3);
    leaveSlime(world, 1);
    expect(world.inside).toBe(0);
    const [{ x: from, y: low }] = world.lumps;
    expect(told(drag(world, [from + 40, low + 20], [from + 150, low + 60]), 'parted')).toBe(1);
  },
);

test('an empty plate is filled by resting a finger anywhere on it, within four seconds', () => {
  const world = open();
  touchSlime(world, 1, PLACE.x + 40, PLACE.y + 90);
  expect(told(live(world, stepSlime, 4.5), 'pours')).toBeGreaterThan(0);
  expect(world.inside).toBe(0);
});

test('all come to a finger that rests on the plate, but for the one that has its own way, and follow it', () => {
  const world = open(POURED);
  for (const to of [
    [170, 120],
    [-120, 90],
    [20, 170],
    [190, -40],
  ] as const)
    drag(world, [34 + 0.4 * to[0], 24 + 0.4 * to[1]], to);
  const much = world.lumps.length;
  expect(much).toBeGreaterThan(3);
  const [x, y] = [PLACE.x + 80 * PLACE.scale, PLACE.y + 120 * PLACE.scale];
  touchSlime(world, 1, x, y);
  const events = live(world, stepSlime, 8);
  expect(told(events, 'strays')).toBe(1);
  const [big, ...others] = world.lumps;
  expect(others).toHaveLength(1);
  expect(Math.hypot(big.x - 80, big.y - 120)).toBeLessThan(radiusOf(big.size));
  leaveSlime(world, 1);
});

test('who was forgotten outside can be carried to bed', () => {
  const world = open(POURED);
  drag(world, [70, 60], [170, 120]);
  for (let seconds = 0; world.lumps[0]?.size !== 0.013 && seconds < 60; seconds += 0.1) live(world, stepSlime, 0.1);
  const [{ x, y }] = world.lumps;
  const before = world.lid;
  expect(before).toBe(1);
  expect(told(drag(world, [x, y], [MOUTH.x + 18, MOUTH.y + 12], 0.6), 'shut')).toBe(0);
  expect(told(live(world, stepSlime, 8), 'shut')).toBe(1);
});

test('in the middle of a round it goes on where it was', () => {
  const world = open(POURED);
  const events = [...drag(world, [70, 60], [170, 120]), ...drag(world, [0, 50], [-120, 90]), ...live(world, stepSlime, 2)];
  const last = events.findLast((event) => event.what === 'kept');
  const again = open(last?.what === 'kept' ? last.kept : {});
  expect(again.lumps).toHaveLength(3);
  expect(much(again)).toBeCloseTo(1, 1);
  expect(again.tears).toHaveLength(2);
  expect(told(live(again, stepSlime, 60), 'shut')).toBe(1);
});

test('a whole round can be played without seeing it, and without motion', () => {
  const world = open({}, true);
  let kept: Kept = FIRST;
  const wait = (seconds: number) => {
    for (const event of live(world, stepSlime, seconds)) if (event.what === 'kept') kept = event.kept;
  };
  const deeds = { activate: tearOff, fetch: fetchStray, take: takeThing, pour: pourOut };
  for (let round = 0; round < 3; round++) {
    expect(deedsFor(kept)[0].label).toBe('Pour it out');
    pourOut(world);
    wait(6);
    for (let n = 0; n < 5; n++) {
      expect(deedsFor(kept)[0].label).toBe('Tear off a lump');
      tearOff(world);
      wait(0.5);
    }
    for (let seconds = 0; !world.shut && seconds < 90; seconds++) {
      const deed = deedsFor(kept)[1]?.name as keyof typeof deeds;
      if (deed) deeds[deed](world);
      wait(1);
    }
    wait(2);
    expect(kept).toMatchObject({ shut: true, round });
    openJar(world);
    wait(2);
  }
  expect(kept.finds).toBe(1);
});

test('however wildly five fingers pull, it is all there in the end', () => {
  const world = open(POURED);
  for (let time = 0; time < 400; time++) {
    const finger = time % 5;
    const [x, y] = [206 + 200 * Math.sin(1.7 * time), 500 + 260 * Math.sin(2.3 * time + 1)];
    if (time % 25 < 5) touchSlime(world, finger, x, y);
    else if (time % 25 > 19) leaveSlime(world, finger);
    else moveSlime(world, finger, x, y);
    live(world, stepSlime, 0.05);
    for (const { drops, size } of world.lumps) for (const drop of drops) expect(Math.abs(drop.x) + radiusOf(size)).toBeLessThan(900);
  }
  for (let finger = 0; finger < 5; finger++) leaveSlime(world, finger);
  expect(much(world)).toBeCloseTo(1, 1);
  settle(world, stepSlime, resting, 120);
  expect(world.shut).toBe(true);
});
