import { live, settle } from '../../shared/stage/live.testing';
import { BELL_AT } from './bell';
import { catAt, FIRE, ghostAt, SEAT } from './company';
import { SONGS, THROATS } from './frogs';
import { guideAt, isShown } from './guide';
import { type Film, filmOf, nextLand, UNEXPOSED, written } from './kept';
import { NIGHTS, type PlaceName, STANDS } from './looks';
import { moonIn } from './moon';
import { LANTERN } from './moths';
import { inAir, type Night, newNight, placeIn, releaseAt, walkerAt } from './night';
import { HUB, RAILS } from './rides';
import { FUSE } from './rocket';
import { MOUSE } from './shadow';
import { closeShutter, leaveTorch, moveTorch, resting, shineOn, stepNight, touchNight, undoSweep } from './sim';
import { WINDOWS } from './street';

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

type Way = readonly (readonly number[])[];
const way = (text: string): Way => text.split(', ').map((place) => place.split(' ').map(Number));
const circle = (x: number, y: number, far: number): Way =>
  Array.from({ length: 25 }, (_, n) => [x + far * Math.cos((n / 12) * Math.PI), y + far * Math.sin((n / 12) * Math.PI)]);

/** A finger that goes through all these places, and is gone at the end. */
function along(night: Night, places: Way, seconds: number) {
  const at = (gone: number): [number, number] => {
    const share = (gone / seconds) * (places.length - 1);
    const n = Math.max(0, Math.min(places.length - 2, Math.floor(share)));
    const [[fromX, fromY], [toX, toY] = places[n]] = places.slice(n);
    const [x, y] = [fromX + (toX - fromX) * (share - n), fromY + (toY - fromY) * (share - n)];
    return [night.place.left + x * night.place.size, night.place.corner + y * night.place.size];
  };
  touchNight(night, 1, ...at(0));
  live(night, stepNight, seconds, { each: (gone) => moveTorch(night, 1, ...at(gone)) });
  leaveTorch(night, 1);
}

const tapAll = (night: Night, places: readonly { x: number; y: number }[], order: readonly number[]) => {
  for (const n of order) along(night, [[places[n].x, places[n].y]], 0.2);
};
const throwAll = (night: Night, seconds: number) => {
  for (let n = 0; n < 24 && night.gone < 1; n++) {
    along(night, way(`60 560, 130 ${440 - 4 * n}`), seconds);
    live(night, stepNight, 1.5);
  }
};
const besideMouse = `${MOUSE.x - 18} ${MOUSE.y + 12}`;

/** What a hand does at each place that waits for something, and what must not be taken for it. */
const HANDS: Partial<Record<PlaceName, readonly [does: (night: Night) => void, not: (night: Night) => void]>> = {
  sea: [
    (night) => [110, 206, 300].map((x) => along(night, circle(x, 300, 46), 1.2)),
    (night) => along(night, way('60 300, 340 260, 80 340'), 2),
  ],
  // who is touched again goes back to sleep
  street: [(night) => tapAll(night, WINDOWS, [0, 8, 15, 22, 10]), (night) => tapAll(night, WINDOWS, [0, 8, 15, 8, 15, 0])],
  square: [(night) => throwAll(night, 0.28), (night) => throwAll(night, 3)],
  barn: [
    (night) => along(night, way(`60 600, ${besideMouse}, ${besideMouse}, ${besideMouse}`), 6),
    (night) => along(night, way('60 600, 330 600'), 6),
  ],
  pass: [
    (night) =>
      along(
        night,
        Array.from({ length: 201 }, (_, n) => [BELL_AT.x + 80 * Math.sin((n / 10) * Math.PI), BELL_AT.y + 110]),
        20,
      ),
    (night) => along(night, [[BELL_AT.x, BELL_AT.y + 100]], 12),
  ],
  patch: [
    (night) => along(night, way('212 540, 260 440, 160 340, 250 240, 160 160, 300 120, 340 300'), 14),
    (night) => along(night, way('212 560'), 5),
  ],
  launch: [(night) => along(night, [...FUSE, [270, 570]], 8), (night) => along(night, way('265 560, 265 300'), 5)],
  // a sun does not come from above
  field: [
    (night) => along(night, way('150 446, 200 330, 270 210, 272 208'), 7),
    (night) => along(night, way('270 210, 200 330, 150 380'), 7),
  ],
  pond: [(night) => SONGS.map((song) => tapAll(night, THROATS, song)), (night) => tapAll(night, THROATS, [2, 0, 3, 1, 2])],
};

test.each(Object.keys(HANDS) as PlaceName[])('%s answers one movement and no other, and is found so again', (name) => {
  const [night, other] = (HANDS[name] ?? []).map((does) => {
    const one = nightOf(name);
    does(one);
    settle(one, stepNight, resting, 90);
    return one;
  });
  expect([name, night.gone, other.gone < 1]).toEqual([name, 1, true]);
  const film: Film = JSON.parse(
    JSON.stringify({ ...UNEXPOSED, land: NIGHTS.indexOf(name), high: night.place.high, gone: 1, ...written(night) }),
  );
  const again = nightOf(name, film);
  expect(again.own.length).toBe(night.own.length);
  expect(again.own.every((value, i) => Math.abs(value - night.own[i]) < 1)).toBe(true);
});

test.each([SMALL, TALL])('a firefly shows in a window of $width × $height what to do, until it is done', (room) => {
  for (const [land, name] of NIGHTS.entries()) {
    const night = nightAt(land, room);
    // glow-worms come by themselves, and frogs sing
    if (name === 'oak' || name === 'pond') continue;
    const seen: boolean[] = [];
    live(night, stepNight, 9, {
      each() {
        const at = guideAt(night);
        if (at) seen.push(at.x >= 0 && at.x <= 412 && at.y < 612 && at.y > 720 - night.place.high + room.top / night.place.size);
      },
    });
    expect([name, seen.length > 60, seen.every((one) => one)]).toEqual([name, true, true]);
    settle(night, stepNight, resting);
    expect([name, isShown(night)]).toEqual([name, false]);
  }
});

test.each<[PlaceName, string, string]>([
  ['patch', '212 540, 260 440, 200 300', '200 300, 120 200'],
  ['street', '30 330, 380 330', '30 270, 380 270'],
  ['square', '60 620, 100 620', '40 400, 224 400, 224 401'],
  ['field', '30 600, 380 600', '150 446, 200 330, 270 210'],
])('in the %s a sweep that is taken back takes along what it has made', (name, first, second) => {
  const night = nightOf(name);
  along(night, way(first), 4);
  const long = night.own.length;
  along(night, way(second), 4);
  live(night, stepNight, 0.1);
  expect(night.own.length).toBeGreaterThan(long);
  undoSweep(night);
  expect(night.own).toHaveLength(long);
  expect(night.gone).toBeLessThan(1);
});

test('the next night is at a place without a photograph', () => {
  const works = [0, 1, 3].map((land) => ({ ...UNEXPOSED, land }));
  expect([
    nextLand(works, 0),
    nextLand(works, 3),
    nextLand(
      NIGHTS.map((_, land) => ({ ...UNEXPOSED, land })),
      23,
    ),
  ]).toEqual([2, 4, 0]);
});

test('a film from when there were fewer places is still of the same place', () => {
  const { gone, nights, ...old } = { ...UNEXPOSED, land: 6 };
  const placeOf = (film: Partial<Film>) => NIGHTS[filmOf(film as Film).land];
  expect([placeOf(old), placeOf({ ...old, gone }), placeOf({ ...old, gone, land: 11 })]).toEqual(['lake', 'hilltop', 'lake']);
  expect([placeOf({ ...old, gone, nights: 15 }), filmOf({ ...old, gone, nights }).land]).toEqual(['polar', 6]);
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
  const black = nightAt(3);
  sweep(black, [100, 600], [300, 600], 1);
  closeShutter(black);
  undoSweep(black);
  expect(black.sweeps).toHaveLength(1);
});
