import { live, settle } from '../../shared/stage/live.testing';
import { catAt, FIRE, ghostAt, SEAT } from './company';
import { type Film, filmOf, UNEXPOSED, written } from './kept';
import { NIGHTS, type PlaceName, STANDS } from './looks';
import { moonIn } from './moon';
import { LANTERN } from './moths';
import { inAir, type Night, newNight, placeIn, releaseAt, walkerAt } from './night';
import { HUB, RAILS } from './rides';
import { closeShutter, leaveTorch, moveTorch, resting, shineOn, stepNight, touchNight, undoSweep } from './sim';

const TALL = { width: 412, height: 915, top: 100, bottom: 880, still: false };
const SMALL = { width: 360, height: 640, top: 73, bottom: 617, still: false };
const WIDE = { width: 900, height: 600, top: 70, bottom: 580, still: false };

const nightAt = (land: number, room = TALL, film: Partial<Film> = {}) => newNight({ ...UNEXPOSED, land, ...film }, placeIn(room, land));

/** A finger that shines from one place of the land to another. */
function sweep(night: Night, from: readonly [number, number], to: readonly [number, number], seconds: number, rate = 60) {
  const at = (x: number, y: number) => [night.place.left + x * night.place.size, night.place.corner + y * night.place.size] as const;
  touchNight(night, 1, ...at(...from));
  const events = live(night, stepNight, seconds, {
    rate,
    each: (gone) =>
      moveTorch(night, 1, ...at(from[0] + ((to[0] - from[0]) * gone) / seconds, from[1] + ((to[1] - from[1]) * gone) / seconds)),
  });
  leaveTorch(night, 1);
  return events;
}
const sum = (night: Night) => night.flashes.reduce((all, value, i) => (i % 3 === 2 ? all + value : all), 0);

test('the film takes as much light at 30, 60 and 120 steps a second, and of a quick hand less', () => {
  const [slow, usual, quick] = [30, 60, 120].map((rate) => {
    const night = nightAt(0);
    sweep(night, [60, 560], [360, 520], 2, rate);
    return sum(night);
  });
  expect(Math.abs(slow - usual) / usual).toBeLessThan(0.12);
  expect(Math.abs(quick - usual) / usual).toBeLessThan(0.12);
  const hasty = nightAt(0);
  sweep(hasty, [60, 560], [360, 520], 0.3);
  expect(sum(hasty)).toBeLessThan(usual / 2);
});

test('who is seen keeps still, and goes elsewhere as soon as nobody looks', () => {
  const night = nightAt(1);
  const [[x, foot]] = STANDS;
  const stared = sweep(night, [x, foot - 90], [x, foot - 80], 4);
  expect(stared.some(({ what }) => what === 'steps')).toBe(false);
  expect(settle(night, stepNight, resting)).toContainEqual({ what: 'steps', stand: 2 });
});

test('what was passed in a single sweep was seen: a tower also by its foot, and without waking it', () => {
  const night = nightAt(0);
  const events = sweep(night, [60, 330], [340, 380], 1);
  expect(events).toContainEqual({ what: 'found', thing: 0, name: 'a lighthouse' });
  expect(night.woken).toBe(false);
});

const nightOf = (name: PlaceName, film: Partial<Film> = {}) => nightAt(NIGHTS.indexOf(name), TALL, film);

test('a balloon rises while the torch stays below it, sinks when it is left, and flies once it was led to the top', () => {
  const night = nightOf('pasture');
  const { x, y } = walkerAt(night);
  sweep(night, [x, y - 90], [x, y - 90], 2);
  const risen = night.gone;
  expect(risen).toBeGreaterThan(0.1);
  settle(night, stepNight, resting);
  expect(night.gone).toBe(0);
  const at = (left: number, top: number) =>
    [night.place.left + left * night.place.size, night.place.corner + top * night.place.size] as const;
  touchNight(night, 1, ...at(x, y - 90));
  const events = live(night, stepNight, 9, {
    each() {
      const now = walkerAt(night);
      moveTorch(night, 1, ...at(now.x, now.y - 90 * now.size));
    },
  });
  expect(events).toContainEqual({ what: 'flies' });
  leaveTorch(night, 1);
  settle(night, stepNight, resting);
  expect(night.gone).toBe(1);
});

test('a ship gives back as many flashes as it has seen, comes nearer with each answer, and is found where it was', () => {
  const night = nightOf('harbour');
  const answersTo = (flashes: number) => {
    for (let n = 0; n < flashes; n++) {
      sweep(night, [200, 600], [200, 600], 0.15);
      live(night, stepNight, 0.2);
    }
    return settle(night, stepNight, resting).filter(({ what }) => what === 'answers').length;
  };
  expect([3, 1].map(answersTo)).toEqual([3, 1]);
  expect(nightOf('harbour', { gone: night.gone }).gone).toBeCloseTo(2 / 3);
  answersTo(2);
  expect(night.gone).toBe(1);
});

test('moths follow a slow hand into the lantern, and lose a hasty one', () => {
  const led = [8, 0.5].map((seconds) => {
    const night = nightOf('garden');
    const [{ x, y }] = night.moths.slice(2);
    sweep(night, [x, y], [LANTERN.x, LANTERN.y], seconds);
    settle(night, stepNight, resting);
    return night.gone;
  });
  expect(led[0]).toBeGreaterThan(0);
  expect(led[1]).toBe(0);
  expect(nightOf('garden', { gone: 0.5 }).moths.filter(({ home }) => home)).toHaveLength(3);
});

test('stars are joined in one go, or fade again', () => {
  const night = nightOf('hilltop');
  const [first, second, third, fourth, last] = night.stars as [number, number][];
  sweep(night, first, second, 1);
  expect(night.linked.filter((one) => one)).toHaveLength(2);
  settle(night, stepNight, resting);
  expect(night.linked).not.toContain(true);
  const at = ([x, y]: [number, number]) => [night.place.left + x * night.place.size, night.place.corner + y * night.place.size] as const;
  touchNight(night, 1, ...at(first));
  for (const star of [second, third, fourth, last]) {
    moveTorch(night, 1, ...at(star));
    live(night, stepNight, 0.5);
  }
  leaveTorch(night, 1);
  settle(night, stepNight, resting);
  expect(night.gone).toBe(1);
  expect(nightOf('hilltop', { gone: 1 }).linked).not.toContain(false);
});

test('a cat takes any line of light from its roof to the moon, and goes back when it is taken away', () => {
  const night = nightOf('roofs');
  const moon = moonIn(night.place.high);
  sweep(night, [SEAT.x, SEAT.y], [300, 200], 1);
  expect(settle(night, stepNight, resting)).not.toContainEqual({ what: 'climbs' });
  sweep(night, [moon.x, moon.y], [SEAT.x, SEAT.y - 10], 1.5);
  expect(settle(night, stepNight, resting)).toContainEqual({ what: 'sits' });
  const film = JSON.parse(JSON.stringify({ ...written(night), high: night.place.high, gone: 0.5 }));
  const half = catAt(nightOf('roofs', film));
  expect([half.x > moon.x + 20, half.x < SEAT.x - 20, half.y < SEAT.y - 60]).toEqual([true, true, true]);
  undoSweep(night);
  expect(catAt(night)).toMatchObject(SEAT);
});

test('wood burns when it is rubbed quickly, not when it is shone on; a swan wants the opposite', () => {
  const rubbed = (name: PlaceName, reach: number) => {
    const night = nightOf(name);
    for (let n = 0; n < 26; n++) sweep(night, [FIRE.x - reach, FIRE.y], [FIRE.x + reach, FIRE.y], 0.25);
    return night.gone;
  };
  expect([rubbed('camp', 50), rubbed('camp', 2)]).toEqual([1, 0]);
  expect(rubbed('lake', 50)).toBeLessThan(0.05);
  expect(rubbed('lake', 2)).toBeGreaterThan(0.5);
});

test('a big wheel shines after two rounds; a train comes as far as its rails were lit', () => {
  const fair = nightOf('fair');
  const at = (turn: number) => [HUB.x + 90 * Math.cos(turn), HUB.y + 90 * Math.sin(turn)] as const;
  for (let n = 0; n < 30; n++) sweep(fair, at(n), at(n + 1), 0.3);
  expect(fair.gone).toBe(1);
  settle(fair, stepNight, resting, 40);

  const valley = nightOf('valley');
  sweep(valley, [4, RAILS.y], [180, RAILS.y], 1);
  settle(valley, stepNight, resting);
  expect(valley.gone).toBeGreaterThan(0.4);
  expect(valley.gone).toBeLessThan(0.7);
  sweep(valley, [170, RAILS.y], [400, RAILS.y], 1);
  expect(settle(valley, stepNight, resting)).toContainEqual({ what: 'arrives' });
});

test('a ghost comes to whoever keeps it in the light; a sky is hung with veils by whoever paints it, not the ground', () => {
  const castle = nightOf('castle');
  const { place } = castle;
  const at = () => {
    const { x, y } = ghostAt(castle);
    return [place.left + x * place.size, place.corner + (y - 28) * place.size] as const;
  };
  touchNight(castle, 1, ...at());
  expect(live(castle, stepNight, 7, { each: () => moveTorch(castle, 1, ...at()) })).toContainEqual({ what: 'waves' });
  leaveTorch(castle, 1);
  settle(castle, stepNight, resting);
  expect(ghostAt(nightOf('castle', { gone: 1 }))).toEqual(ghostAt(castle));

  const painted = [600, 200].map((y) => {
    const night = nightOf('polar');
    for (let n = 0; n < 6; n++) sweep(night, [20, y], [390, y], 0.8);
    return night.gone;
  });
  expect(painted).toEqual([0, 1]);
});

test('glow-worms go out where somebody shines, and dare to shine again in the dark', () => {
  const night = nightOf('oak');
  sweep(night, [250, 240], [330, 240], 1.5);
  expect(night.gone).toBeLessThan(0.6);
  expect(settle(night, stepNight, resting)).toContainEqual({ what: 'dare' });
  expect(night.gone).toBe(1);
});

test('a film from when there were fewer places is still of the same place', () => {
  const { gone, nights, ...old } = { ...UNEXPOSED, land: 6 };
  const placeOf = (film: Partial<Film>) => NIGHTS[filmOf(film as Film).land];
  expect([placeOf(old), placeOf({ ...old, gone }), placeOf({ ...old, gone, land: 11 })]).toEqual(['lake', 'hilltop', 'lake']);
  expect(filmOf({ ...old, gone, nights }).land).toBe(6);
});

test('a lighthouse that gets enough light goes on by itself, and rests when nobody is there any more', () => {
  const night = nightAt(0);
  expect(sweep(night, [286, 210], [286, 199], 4).some(({ what }) => what === 'wakes')).toBe(true);
  const before = sum(night);
  settle(night, stepNight, resting);
  expect(sum(night)).toBeGreaterThan(before + 1);
});

test.each([SMALL, TALL, WIDE])('every place is found and photographed in a window of $width × $height, also without a finger', (room) => {
  NIGHTS.forEach((name, land) => {
    const night = nightAt(land, room);
    for (const [, x, y] of night.land.things) {
      shineOn(night, x, y);
      live(night, stepNight, 0.3);
    }
    const moon = moonIn(night.place.high);
    shineOn(night, moon.x + 80, moon.y);
    expect([name, inAir(name, moon.x, moon.y), night.found]).toEqual([name, true, night.land.things.map(() => true)]);
    const { x, y } = releaseAt(night.place);
    touchNight(night, 1, x, y);
    expect(settle(night, stepNight, resting)).toContainEqual({ what: 'printed' });
    expect(night.stage).toBe('photograph');
  });
});

test('a sweep can be taken back, and the film goes on where it was, at the moon also in another window', () => {
  const night = nightAt(2);
  const moon = moonIn(night.place.high);
  sweep(night, [100, 560], [300, 540], 1);
  sweep(night, [300, 430], [moon.x, moon.y], 1);
  const both = sum(night);
  sweep(night, [100, 600], [200, 600], 1);
  undoSweep(night);
  expect(sum(night)).toBe(both);
  const film: Film = JSON.parse(JSON.stringify({ ...UNEXPOSED, land: 2, high: night.place.high, ...written(night) }));
  const again = nightAt(2, TALL, film);
  expect(sum(again)).toBeCloseTo(both, 0);
  const small = nightAt(2, SMALL, film);
  const [x, y] = small.sweeps[1].points.slice(-2);
  const there = moonIn(small.place.high);
  expect(Math.hypot(x - there.x, y - there.y)).toBeLessThan(30);
  expect(nightAt(2, TALL, { sweeps: ['?', ':', '9:zz'], light: '!' }).flashes).toEqual([]);
});

test('nothing happens to a film without light, nor to a photograph', () => {
  const night = nightAt(3);
  closeShutter(night);
  expect(night.stage).toBe('waiting');
  const taken = nightAt(3, TALL, { taken: '2027-01-01', sweeps: [] });
  touchNight(taken, 1, 200, 400);
  undoSweep(taken);
  expect(taken.stage).toBe('photograph');
  expect(settle(taken, stepNight, resting, 1)).toEqual([]);
});
