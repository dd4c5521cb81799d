/*
 * Plays the whole way from a finger to the marks that are kept, with no screen. Each table joins
 * one disc and one game: what the disc reports goes to the game, which lays clay back on the disc
 * and hands over what is to be kept. Time passes only in `live`, so the game hears of a touch only
 * when frames have followed it. Places are those on the glass, by default with the middle at (0,
 * 0) and a radius of 100, while beads and marks are measured in radii: a finger at (0, -50) is 0.5
 * out.
 */
import type { SkImage } from '@shopify/react-native-skia';
import { coil } from './bodies';
import { type DiscEvent, lay, newDisc, PEN, turned } from './disc';
import type { Mark } from './marks';
import { placesIn } from './places';
import { type Kept, marksOf, NEW, newPlay } from './play';
import { dropTouch, leaveDisc, moveDisc, resting, stepBack, stepDisc, touchDisc } from './sim';
import { play as playDisc } from './turning';

// A disc and what is kept of it, as the game joins them; a picture is the list of what is on it.
function newTable(kept: Partial<Kept> = {}, place = { x: 0, y: 0, radius: 100 }) {
  const table = {
    kept: { ...NEW, ...kept },
    disc: newDisc({ ...place, still: false, colour: 0, copies: 12 }),
    heard: [] as DiscEvent[],
  };
  const { disc, heard } = table;
  const sheet = {
    show: (marks: readonly Mark[], most = 99) => ({ image: { dispose() {} } as SkImage, count: Math.min(marks.length, most) }),
    free() {},
  };
  const game = newPlay(table.kept, {
    sheet,
    onLay: (laid) => lay(disc, laid),
    // Keeping puts a new object in place of the old one, so a test has to read `table.kept` afresh
    // each time.
    onKeep: (now) => {
      table.kept = now;
    },
    onTint: () => dropTouch(disc),
  });
  const live = (seconds: number) => {
    for (let frame = 0; frame < seconds * 60; frame++) {
      stepDisc(disc, 1 / 60);
      // The queue is emptied before the game hears of it: what the game sets off on the disc while
      // it listens waits for the next frame.
      for (const event of disc.events.splice(0)) {
        heard.push(event);
        game.hear(event);
      }
    }
  };
  // `rests` is how many seconds the finger lies still before it moves. Each further place gets a
  // frame of its own, and one more follows the lift, so that the game has heard of the finished
  // line when this returns.
  const draw = (places: [number, number][], lift = true, rests = 0) => {
    touchDisc(disc, 1, ...places[0]);
    live(rests);
    for (const place of places.slice(1)) {
      moveDisc(disc, 1, ...place);
      live(1 / 60);
    }
    if (lift) leaveDisc(disc, 1);
    live(1 / 60);
  };
  game.open();
  const shapes = () => marksOf(table.kept.works[table.kept.open]).map(({ mark }) => mark.shape);
  // Adds to `table` itself and not to a copy, because `onKeep` writes there: with a copy, tests
  // would go on seeing the first `kept`.
  return Object.assign(table, { game, live, draw, shapes });
}

/**
 * Both ends are included, so 12 steps give 13 places.
 */
const along = (from: [number, number], to: [number, number], steps = 12) =>
  Array.from({ length: steps + 1 }, (_, i) => from.map((value, of) => value + ((to[of] - value) * i) / steps) as [number, number]);
/**
 * The last angle is 24 / 4 = 6, a little short of a full turn. With a radius of 12 the ends lie
 * about 3.4 apart on a line of about 72, well within the fifth that `shapeOf` allows a cushion.
 */
const round = (x: number, y: number, r: number) =>
  Array.from({ length: 25 }, (_, i): [number, number] => [x + r * Math.cos(i / 4), y + r * Math.sin(i / 4)]);

// No test moves these timers on, so nothing expected here may depend on one that fires.
beforeEach(() => jest.useFakeTimers());

test.each([
  { drawn: 'a tap', places: [[0, -50]], shape: 'bead' },
  { drawn: 'a line outwards', places: along([0, -20], [0, -70]), shape: 'petal' },
  { drawn: 'a loop', places: round(0, -55, 12), shape: 'cushion' },
  { drawn: 'a loop round the middle, which would bury the rest', places: round(0, 0, 50), shape: 'coil' },
  { drawn: 'a long wave', places: [...along([0, -20], [30, -50]), ...along([30, -50], [-10, -80])], shape: 'coil' },
])('$drawn becomes a $shape', ({ places, shape }) => {
  const { draw, shapes } = newTable();
  draw(places as [number, number][]);
  expect(shapes()).toEqual([shape]);
});

test('every step goes back down to the first, also of a bead that was moved, and of half a line', () => {
  const { disc, draw, live, shapes, ...table } = newTable();
  const back = () => {
    stepBack(disc);
    live(0.1);
  };
  draw(along([0, -20], [0, -70]));
  draw([[40, -40]]);
  live(1);
  draw(along([-40, -40], [-55, -55]), true, 0.3); // by another of its twelve copies
  // From (-55, -55) the distance is 77.8, so 0.78; before the move it was 56.6 at (40, -40), the
  // 0.57 that comes back below.
  expect(Math.hypot(disc.beads[0].x, disc.beads[0].y)).toBeCloseTo(0.78, 1);
  expect(shapes()).toEqual(['petal', 'bead']);
  // The finger stays down, so the step back takes only this unfinished line, and the lift after it
  // must not add a mark.
  draw(along([10, 30], [10, 80]), false);
  back();
  leaveDisc(disc, 1);
  live(0.1);
  expect(shapes()).toEqual(['petal', 'bead']);
  back();
  expect(Math.hypot(disc.beads[0].x, disc.beads[0].y)).toBeCloseTo(0.57, 1);
  back();
  expect(disc.beads).toEqual([]);

  // Two fingers do the same, and leave nothing of their own.
  touchDisc(disc, 1, 0, 40);
  // The petal is still there at this point, and the second finger is what takes it off.
  touchDisc(disc, 2, 30, 40);
  leaveDisc(disc, 1);
  leaveDisc(disc, 2);
  live(0.1);
  expect(shapes()).toEqual([]);
  back();
  live(3);
  expect(disc.fresh).toEqual([]);
  expect(resting(disc)).toBe(true);
  expect(table.game).toBeDefined();
});

test('a line that begins on a bead is a line; a bead comes along with a finger that rests on it, or at once while the disc plays', () => {
  const { disc, draw, live, shapes } = newTable();
  const far = () => Math.hypot(disc.beads[0].x, disc.beads[0].y);
  draw([[0, -50]]);
  draw(along([0, -50], [0, -80]));
  expect([shapes(), far()]).toEqual([['bead', 'petal'], expect.closeTo(0.5, 1)]);
  draw(along([0, -50], [0, -80]), true, 0.3);
  expect(far()).toBeCloseTo(0.8, 1);
  playDisc(disc);
  live(0.1);
  // The disc is turning, so the bead's own place has to be turned along with it to find where it
  // is below the finger.
  const { x, y } = turned(100 * disc.beads[0].x, 100 * disc.beads[0].y, disc.turn);
  draw(along([x, y], [0.5 * x, 0.5 * y]));
  expect(shapes()).toEqual(['petal', 'bead']);
  expect(far()).toBeLessThan(0.5);
});

test('a ring takes the chosen colour from a finger that rests on it, stays where it lay, and gets its old one back', () => {
  const table = newTable();
  const { draw, live, game } = table;
  const colours = () => marksOf(table.kept.works[0]).map(({ mark }) => [mark.shape, mark.colour]);
  draw(along([0, -20], [0, -70]));
  live(1);
  draw(round(0, -80, 9));
  live(1);
  game.choose({ colour: 4 });
  const { x, y } = turned(0, -45, Math.PI / 2); // on one of the copies
  draw([[x, y]], true, 0.6);
  expect(colours()).toEqual([
    ['petal', 4],
    ['cushion', 0],
  ]);
  draw([[3, -8]], true, 0.6); // on bare clay a finger that rests leaves a large bead
  expect(colours().map(([shape]) => shape)).toEqual(['petal', 'cushion', 'bead']);
  // The first step takes the large bead away, the second the new colour, so the order of these two
  // matters.
  game.hear({ what: 'back' });
  game.hear({ what: 'back' });
  expect(colours()[0]).toEqual(['petal', 0]);
});

test.each([
  { window: 'a small', room: { width: 360, height: 640, top: 56, bottom: 640 } },
  { window: 'a wide', room: { width: 1180, height: 820, top: 60, bottom: 800 } },
])('in $window window clay lies where the finger was, and words lie between disc and colours', ({ room }) => {
  const place = placesIn(room);
  const table = newTable({}, place);
  table.draw(along([place.x + 0.2 * place.radius, place.y], [place.x + 0.7 * place.radius, place.y + 0.1 * place.radius]));
  const [{ mark }] = marksOf(table.kept.works[0]);
  // Points are x, y and width in turn: the first two numbers are where the line begins, and the
  // slice below leaves out the last width.
  expect(mark.points.slice(0, 2)).toEqual([expect.closeTo(0.2, 1), expect.closeTo(0, 1)]);
  expect(mark.points.slice(-3, -1)).toEqual([expect.closeTo(0.7, 1), expect.closeTo(0.1, 1)]);
  expect(place.colours - place.y - place.radius).toBeGreaterThan(room.width > room.height ? 15 : 48);
});

test('a hand laid flat on the glass changes nothing', () => {
  const { disc, live, shapes, draw } = newTable();
  draw(along([0, -20], [0, -70]));
  // Two of these fingers alone would be a step back, so the petal also shows that more of them are
  // not taken for one.
  for (const id of [1, 2, 3, 4]) touchDisc(disc, id, 20 * id, 10);
  live(0.5);
  for (const id of [1, 2, 3, 4]) leaveDisc(disc, id);
  live(0.5);
  expect(shapes()).toEqual(['petal']);
});

test('a line that was half drawn when the game closed is there the next time, once', () => {
  const first = newTable();
  first.draw(along([0, -20], [0, -70], 60), false);
  expect(first.shapes()).toEqual([]);
  const next = newTable(first.kept);
  // The third table opens what the second kept: a half line that was not cleared once it became a
  // mark would show up there as a second petal.
  expect(next.shapes()).toEqual(['petal']);
  expect(newTable(next.kept).shapes()).toEqual(['petal']);
});

test('the disc goes round once, the needle hears each pattern twelve times, and all comes to rest', () => {
  const { disc, draw, live, heard } = newTable();
  draw([[0, -50]]);
  draw(along([0, -60], [0, -90]));
  draw([[0, 0]]); // the middle is never below the needle
  live(1);
  playDisc(disc);
  live(40);
  const notes = heard.filter((event) => event.what === 'heard');
  // Twelve copies pass the needle in one round, once for the bead and once for the line; the bead
  // in the middle would make it more.
  expect(notes.filter(({ bead }) => bead)).toHaveLength(12);
  expect(notes.filter(({ bead }) => !bead)).toHaveLength(12);
  expect(new Set(notes.map(({ pitch }) => pitch)).size).toBe(2);
  expect(heard.filter(({ what }) => what === 'round')).toHaveLength(1);
  expect(disc.turn).toBe(0);
  expect(resting(disc)).toBe(true);
});

test('within the rim a finger that goes along it pushes the disc; one that taps or goes inwards draws', () => {
  const { disc, draw, shapes } = newTable();
  draw(along([0, -92], [0, -40]));
  draw([[92, 0]]);
  expect([disc.speed, shapes()]).toEqual([0, ['petal', 'bead']]);
  // Both ends are about 94 to 95 from the middle, so the finger hardly goes inwards, unlike the
  // first line, which goes from 92 to 40.
  draw(along([-20, -92], [30, -90]));
  expect(disc.speed).toBeGreaterThan(1);
  expect(shapes()).toEqual(['petal', 'bead']);
});

test('a push at the rim sets the disc going, and a finger that rests on it draws a ring', () => {
  const { disc, draw, live, shapes, heard } = newTable();
  const rim = (degrees: number): [number, number] => [110 * Math.cos((degrees * Math.PI) / 180), 110 * Math.sin((degrees * Math.PI) / 180)];
  draw(Array.from({ length: 8 }, (_, i) => rim(4 * i)));
  expect(disc.speed).toBeGreaterThan(1);
  live(2);
  // The finger lies still while the disc turns below it, so on the clay its line goes round the
  // middle and cannot become a cushion.
  draw([[0, -50]], false);
  live(15);
  leaveDisc(disc, 1);
  live(0.1);
  expect(shapes()).toEqual(['coil']);
  live(60);
  playDisc(disc); // once more, and it comes to rest at once
  live(2);
  playDisc(disc);
  live(1.5);
  expect([disc.turn, disc.speed]).toEqual([0, 0]);
  expect(heard.filter(({ what }) => what === 'rested')).toHaveLength(2);
});

test('a hand that rests before it draws leaves no knob, and a sharp turn has no fold', () => {
  const table = newTable();
  const { disc, live } = table;
  touchDisc(disc, 1, 0, -20);
  live(0.8);
  for (const place of [...along([0, -20], [40, -40]), ...along([40, -40], [0, -70])]) {
    moveDisc(disc, 1, ...place);
    live(1 / 60);
  }
  leaveDisc(disc, 1);
  live(1 / 60);
  const [{ mark }] = marksOf(table.kept.works[0]);
  const widths = mark.points.filter((_, i) => i % 3 === 2);
  expect(Math.max(...widths)).toBeLessThanOrEqual(PEN.slow + 0.002);

  // The line turns by about 2.68 at its second point, which `bend` splits into 7 steps of 0.38.
  // Neighbouring ways then have a product of cos 0.38, about 0.93; without the split it would be
  // negative.
  const sections = coil([0, 0, 0.03, 0.2, 0, 0.03, 0, 0.1, 0.03]);
  // Sections have six numbers, with the way at 3 and 4, so this compares each one with the section
  // before it and starts at the second.
  for (let i = 6; i < sections.length; i += 6) {
    const turn = sections[i + 3] * sections[i - 3] + sections[i + 4] * sections[i - 2];
    expect(turn).toBeGreaterThan(0.9);
  }
});
