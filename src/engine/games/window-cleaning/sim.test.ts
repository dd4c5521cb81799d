import { type Kind, look, shareOf } from '../../shared/wiping/coat';
import { help, leave, move, touch } from './hands';
import { placesIn } from './places';
import { resting, stepWindow } from './sim';
import { FOAM } from './stuff';
import { WINDOWS } from './windows';
import { homeOf, type Kept, newWindow, type World } from './world';

const PLACES = placesIn({ width: 412, height: 915, top: 55, bottom: 915, still: false });
const { pane } = PLACES;
const open = (kept?: Kept) => newWindow(PLACES, 'smile', false, kept);

function live(world: World, seconds: number) {
  const events = [];
  for (let time = 0; time < seconds; time += 1 / 60) {
    stepWindow(world, 1 / 60);
    events.push(...world.events.splice(0));
  }
  return events;
}

/** One finger along places on the glass, twelve points a frame. */
function stroke(world: World, ...way: [x: number, y: number][]) {
  let [x, y] = way[0];
  touch(world, 1, pane.x + x, pane.y + y);
  for (const [toX, toY] of way) {
    const steps = Math.ceil(Math.hypot(toX - x, toY - y) / 12);
    for (let step = 1; step <= steps; step++) {
      move(world, 1, pane.x + x + ((toX - x) * step) / steps, pane.y + y + ((toY - y) * step) / steps);
      stepWindow(world, 1 / 60);
    }
    [x, y] = [toX, toY];
  }
  leave(world, 1);
  return live(world, 1.5);
}

const soap = (world: World) =>
  stroke(world, ...Array.from({ length: 22 }, (_, n): [number, number] => [n % 2 ? pane.width - 30 : 30, 30 + 28 * n]));
const down = (world: World, x: number) => stroke(world, [x, 40], [x + 3, 300], [x - 3, pane.height + 95]);

test('foam on, squeegee down: with strokes that overlap the glass is clear, and somebody comes', () => {
  const world = open();
  soap(world);
  expect(world.task).toBe('wipe');
  for (const x of [70, 200]) down(world, x);
  expect(world.task).toBe('wipe');
  const events = down(world, 300);
  expect(world.task).toBe('clear');
  expect(events).toContainEqual({ what: 'task', task: 'clear' });
  live(world, 12);
  expect(resting(world)).toBe(true);
  expect(open({ task: 'clear', coat: '' }).task).toBe('clear');
  touch(world, 1, 200, 300);
  expect(world.events).toContainEqual({ what: 'greet' });
});

test('strokes that do not quite meet leave lines of water, and one wipe of the cloth takes them all', () => {
  const world = open();
  soap(world);
  const { half } = world;
  for (const x of [half, 3 * half + 8]) down(world, x);
  expect(world.task).toBe('polish');
  stroke(world, [60, 300], [250, 320]);
  expect(world.task).toBe('clear');
});

test('a hand gets the tool that it takes, and a window in two halves is cleaned as well', () => {
  const world = open();
  const squeegee = homeOf(world, 'wipe');
  const take = (x: number, y: number) => {
    touch(world, 1, pane.x + x, pane.y + y);
    leave(world, 1);
    live(world, 1);
  };
  take(squeegee.x + 30, squeegee.y);
  expect(world.task).toBe('soap'); // nothing to wipe yet
  expect(shareOf(world.coat, FOAM)).toBe(0);
  stroke(world, ...Array.from({ length: 10 }, (_, n): [number, number] => [n % 2 ? pane.width - 30 : 30, 30 + 28 * n]));
  take(squeegee.x + 30, squeegee.y);
  expect(world.task).toBe('wipe');
  for (const x of [70, 200, 300]) down(world, x);
  expect(world.task).toBe('soap'); // the lower half is still dirty
  stroke(world, ...Array.from({ length: 14 }, (_, n): [number, number] => [n % 2 ? pane.width - 30 : 30, 270 + 26 * n]));
  expect(world.task).toBe('wipe');
  expect(look(world.coat, 50, 8, FOAM)).toBe(0); // what was clear has stayed so
  for (const x of [70, 200, 300]) down(world, x);
  expect(world.task).toBe('clear');
});

test('a stroke that ends just above the sill leaves no foam there, one that ends higher does, and no straight bank', () => {
  const world = open();
  soap(world);
  const { coat } = world;
  const foamBelow = (x: number) => look(coat, Math.floor(x / coat.cell), coat.rows - 2, FOAM);
  stroke(world, [80, 40], [80, pane.height - 10]);
  expect(foamBelow(80)).toBe(0);
  stroke(world, [260, 40], [260, pane.height - 140]);
  expect(foamBelow(260)).toBeGreaterThan(0);
  const bank = [215, 240, 265, 290, 305].map((x) => {
    for (let row = 0; ; row++) if (look(coat, Math.floor(x / coat.cell), row, FOAM) > 60) return row;
  });
  expect(Math.max(...bank) - Math.min(...bank)).toBeGreaterThan(2);
  expect(coat.sums[FOAM]).toBe(coat.cells.reduce((sum, amount, at) => sum + (at % 4 === FOAM ? amount : 0), 0));
});

test.each([
  [360, 640],
  [900, 600],
])('in a window of %i x %i points the foam is where the finger was, and a hasty stroke leaves no stripes', (width, height) => {
  const places = placesIn({ width, height, top: 56, bottom: height - 16, still: false });
  const world = newWindow(places, 'smile', false);
  const { coat } = world;
  const lies = (x: number, y: number, kind: Kind) =>
    look(coat, Math.floor((x - places.pane.x) / coat.cell), Math.floor((y - places.pane.y) / coat.cell), kind);
  const [x, y] = [width / 2 - 70, 200];
  touch(world, 1, x, y);
  move(world, 1, x + 8, y);
  leave(world, 1);
  expect([lies(x, y, FOAM) > 60, lies(x + 90, y, FOAM), lies(x, y + 90, FOAM)]).toEqual([true, 0, 0]);
  live(world, 1);
  world.follows = true;
  live(world, 3);
  expect(world.task).toBe('wipe');
  touch(world, 1, width / 2, 90);
  move(world, 1, width / 2, height - 20); // all the way between two frames
  leave(world, 1);
  for (let down = places.pane.y + 12; down < places.pane.y + places.pane.height; down += 3) expect(lies(width / 2, down, FOAM)).toBe(0);
  expect(lies(places.pane.x + 4, 200, FOAM)).toBeGreaterThan(60);
});

test('what is left shows itself after a while; a note comes off by its corner, and the glass waits for that', () => {
  const world = newWindow(PLACES, 'smile', false, undefined, true);
  const events = soap(world);
  expect(world.task).toBe('soap');
  events.push(...live(world, 4));
  expect(events).toContainEqual({ what: 'left', task: 'soap', note: true });
  const [x, y] = [pane.x + 0.62 * pane.width, pane.y + 0.28 * pane.width];
  touch(world, 1, x, y);
  move(world, 1, x + 30, y - 20);
  expect(world.note?.off).toBeUndefined();
  move(world, 1, x + 110, y - 70);
  expect(world.events.at(-1)).toEqual({ what: 'off' });
  leave(world, 1);
  const kept = live(world, 5).findLast((event) => event.what === 'changed');
  expect([world.task, world.note, kept]).toEqual(['wipe', undefined, expect.objectContaining({ bare: true })]);
  expect(newWindow(PLACES, 'smile', false, { task: 'soap', coat: '', bare: true }, true).note).toBeUndefined();
});

test('half a window is there again, with the tool that it needs', () => {
  const world = open();
  soap(world);
  const kept = down(world, 80).findLast((event) => event.what === 'changed');
  const again = open(kept);
  expect(again.task).toBe('wipe');
  expect(shareOf(again.coat, FOAM)).toBeCloseTo(shareOf(world.coat, FOAM), 1);
});

test('every window can be cleaned without a stroke', () => {
  for (const { doodle } of WINDOWS) {
    const world = newWindow(PLACES, doodle, true);
    for (let n = 0; n < 3 && world.task !== 'clear'; n++) {
      help(world);
      live(world, 3);
    }
    expect(world.task).toBe('clear');
  }
});
