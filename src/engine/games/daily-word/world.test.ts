import { EMPTY, type Round } from './game';
import { HANDS } from './hands';
import { ERASE, placesIn } from './places';
import { viewOf } from './view';
import { type DailyWordEvent, newWorld, show, stepWorld, type World } from './world';

const PLACES = placesIn({ width: 360, height: 640, top: 58, bottom: 640 });
const seen = (tries: string[], row = EMPTY) => {
  const round: Round = { day: '2027-01-01', answer: 'smile', tries, row };
  return viewOf({ round, at: 0, chosen: false, refused: 0 });
};

/** Lets it live until it rests, and tells what happened. */
function live(world: World, seconds = 30) {
  const events: DailyWordEvent[] = [];
  for (let t = 0; t < seconds && (t === 0 || world.busy); t += 1 / 60) {
    stepWorld(world, 1 / 60);
    events.push(...world.events);
    world.events = [];
  }
  return events.map((event) => ('n' in event ? `${event.what} ${event.n}` : event.what));
}

test.each([true, false])('a try turns over from left to right, then everything rests (no motion: %s)', (still) => {
  const world = newWorld(PLACES, seen([], 'slide'), still);
  live(world);
  show(world, seen(['slide']));
  expect(live(world)).toEqual([0, 1, 2, 3, 4].map((n) => `turn ${n}`));
  expect(world.busy).toBe(false);
  expect(world.tiles.slice(0, 5).map(({ kind, height }) => [kind, height])).toEqual([
    [1, 1],
    [2, 0.5],
    [1, 1],
    [3, 0],
    [1, 1],
  ]);
  expect(world.keys[3].kind).toBe(3);
});

test.each([true, false])('the tries move together on the leaf, which goes with the next word (no motion: %s)', (still) => {
  const world = newWorld(PLACES, seen(['house'], 'smile'), still);
  live(world);
  show(world, seen(['house', 'smile']));
  const events = live(world);
  expect(events.filter((event) => event.startsWith('print'))).toHaveLength(still ? 0 : 10);
  expect(events.at(-1)).toBe('stands');
  show(world, seen([]));
  live(world);
  expect(world.leaf).toBe(0);
  expect(world.tiles.every(({ glyph }) => glyph < 0)).toBe(true);
});

test.each([
  { name: 'a small phone', width: 360, height: 640 },
  { name: 'a wide window', width: 1280, height: 800 },
])('on $name a finger strikes the key that it sees there, and chooses the place under it', ({ width, height }) => {
  const places = placesIn({ width, height, top: 58, bottom: height });
  const world = newWorld(places, seen(['house'], 'sli  '), false);
  const struck = (x: number, y: number) => {
    HANDS.down(world, 1, x, y);
    HANDS.up(world, 1);
    return world.events.splice(0).filter(({ what }) => what !== 'press');
  };
  // Rows of a keyboard, from left to right: each letter lies to the right of the one before.
  for (const row of ['qwertyuiop', 'asdfghjkl', 'zxcvbnm']) {
    const keys = Array.from(row, (letter) => places.keys[letter.charCodeAt(0) - 97]);
    const [left, right] = [keys[0].x, keys[keys.length - 1].x];
    Array.from(row).forEach((letter, n) => {
      const x = left + (n / (row.length - 1)) * (right - left);
      expect(struck(x, keys[0].y + 0.3 * places.keyHigh)).toEqual([{ what: 'key', n: letter.charCodeAt(0) - 97 }]);
    });
  }
  const second = places.y + (1.5 / 6) * places.board.height;
  for (let n = 0; n < 5; n++) {
    expect(struck(places.x + ((n + 0.5) / 5) * places.board.width, second)).toEqual([{ what: 'cell', n }]);
  }
});

test('two thumbs type in the order in which they came, a finger may slide, and a held one takes back', () => {
  const world = newWorld(PLACES, seen([], 'slide'), false);
  live(world);
  const at = (key: number) => [PLACES.keys[key].x, PLACES.keys[key].y] as const;
  const { down, move, up } = HANDS;
  const [a, b, c] = [0, 1, 2];
  down(world, 1, ...at(a));
  down(world, 2, ...at(b));
  up(world, 2);
  up(world, 1);
  down(world, 1, ...at(a));
  move(world, 1, ...at(c));
  up(world, 1);
  expect(live(world).filter((event) => event !== 'press')).toEqual(['key 0', 'key 1', 'key 2']);
  down(world, 1, ...at(ERASE));
  const held = live(world, 1).filter((event) => event !== 'press');
  expect(held.length).toBeGreaterThan(2);
  up(world, 1);
  expect(live(world)).toEqual([]);
  for (const finger of [1, 2, 3, 4]) down(world, finger, ...at(finger + 3));
  for (const finger of [1, 2, 3, 4]) up(world, finger);
  expect(live(world).filter((event) => event.startsWith('key')).length).toBeLessThan(3);
});
