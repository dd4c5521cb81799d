/*
 * Plays the game without a screen: fingers go in through touchToy, moveToy and leaveToy, time
 * passes through stepToy, and the tests look at the events and the state that result. The helpers
 * share one layout, `places`, so a toy laid out for another window has to work out its own points.
 * Time passes only where a test calls `live` or `stepToy`; a touch alone moves no clock.
 */
import { NOTES } from './boards';
import { leaveToy, moveToy, touchToy } from './hands';
import { layOut } from './places';
import { type Kept, NEW_KEPT, newToy, type PopEvent, resting, stepToy, type Toy } from './sim';
import { tuneOf } from './tune';

const places = layOut({ width: 412, height: 915, top: 73, bottom: 888, still: false });
/**
 * Cloned, since a toy changes what it keeps, and NEW_KEPT is shared by all tests.
 */
const open = (kept: Kept = NEW_KEPT, still = false) => newToy(structuredClone(kept), places, still);

/**
 * Empties the list of events as well, so each call returns only what happened since the one
 * before, touches included.
 */
function live(toy: Toy, seconds: number) {
  for (let frame = 0; frame < 60 * seconds; frame++) stepToy(toy, 1 / 60);
  return toy.events.splice(0);
}

const at = ({ board }: Toy, n: number) => [places.x + board.domes[n].x, places.y + board.domes[n].y] as const;

function tap(toy: Toy, x: number, y: number) {
  touchToy(toy, 1, x, y);
  leaveToy(toy, 1, x, y);
}

/** One finger over all domes, as fast as it can. */
function sweep(toy: Toy) {
  // The finger also presses what lies on its straight way to the next dome, so the order of the
  // pushes need not be that of the numbers. 0.02 seconds round up to two frames for each dome.
  const heard = toy.board.domes.flatMap((_, n) => {
    if (n === 0) touchToy(toy, 1, ...at(toy, n));
    else moveToy(toy, 1, ...at(toy, n));
    return live(toy, 0.02);
  });
  leaveToy(toy, 1, 0, 0);
  return heard;
}

/**
 * Events of one kind that carry no note are dropped.
 */
const notes = (events: PopEvent[], what: PopEvent['what']) =>
  events.flatMap((event) => (event.what === what && 'note' in event ? event.note : []));

/**
 * Needs a full board: only then does a touch take hold at once. On another one the finger would
 * have to rest first, and no time passes here. It lets go far from where it took hold, so this
 * does not count as a tap.
 */
function turn(toy: Toy) {
  const edge = places.x + toy.board.width / 2 - 5;
  touchToy(toy, 1, edge, places.y);
  for (let x = edge; x > edge - toy.board.width; x -= 12) moveToy(toy, 1, x, places.y);
  leaveToy(toy, 1, 0, places.y);
}

const pushedIn = ({ domes }: Toy) => domes.filter(({ pushed }) => pushed).length;

test('a dome that is in answers a touch and stays in', () => {
  const toy = open();
  tap(toy, ...at(toy, 5));
  // Also clears the events of the first tap, so that only the answer to the second is left below.
  live(toy, 1);
  tap(toy, ...at(toy, 5));
  expect([live(toy, 2).map(({ what }) => what), pushedIn(toy), resting(toy)]).toEqual([['prod'], 1, true]);
});

test.each(places.boards.map(([{ name, index }]) => ({ name, index })))(
  'the $name can be pushed, dome by dome and at a stroke',
  ({ index }) => {
    const toy = open({ ...NEW_KEPT, at: index });
    toy.board.domes.forEach((_, n) => {
      tap(toy, ...at(toy, n));
      // A tap reaches 1.5 radii, where a neighbour may be in range as well; the count shows that
      // only the nearest dome goes in.
      expect([toy.domes[n].pushed, pushedIn(toy)]).toEqual([true, n + 1]);
    });
    const other = open({ ...NEW_KEPT, at: index });
    sweep(other);
    expect(pushedIn(other)).toBe(toy.domes.length);
    const notes = toy.board.domes.map(({ note }) => note);
    // Every board uses the whole range of notes, from the lowest to the highest.
    expect([Math.min(...notes), Math.max(...notes)]).toEqual([0, NOTES - 1]);
  },
);

test('a tune keeps its order and rhythm, twice as fast, and what was left out follows', () => {
  // Each pair is a dome and the milliseconds since the push before it. Domes 5 and 6 were never
  // pushed, and come last.
  const tune = tuneOf(
    [
      [3, 0],
      [1, 500],
      [0, 6], // a second finger
      [4, 250],
      [2, 900],
    ],
    7,
  );
  expect(tune.map(({ dome }) => dome)).toEqual([3, 1, 0, 4, 2, 5, 6]);
  const [start, ...rest] = tune.slice(0, 5).map(({ at: moment }) => moment);
  // The 6 ms count as none, so the two sound together. The pushes then lie at 500, 500, 750 and
  // 1650 ms after the first, and half of that is 250, 250, 375 and 825.
  expect(rest.map((moment) => Math.round(1000 * (moment - start)))).toEqual([250, 250, 375, 825]);
});

test('a full board follows the hand, tips over, and plays; after its other side the next one comes', () => {
  const toy = open();
  const pushed = sweep(toy);
  expect(pushed).toContainEqual({ what: 'full' });
  live(toy, 2);
  expect(resting(toy)).toBe(true);

  const edge = places.x + 180;
  touchToy(toy, 1, edge, places.y);
  moveToy(toy, 1, edge - 90, places.y);
  expect(toy.turn).toBeGreaterThan(0.2);
  leaveToy(toy, 1, edge - 90, places.y);
  live(toy, 1);
  // Let go before the half, the board falls back and keeps all its domes in.
  expect([toy.turn, pushedIn(toy), toy.kept.boards[0].turned]).toEqual([0, 16, false]);

  turn(toy);
  const heard = live(toy, 4);
  expect(heard).toContainEqual({ what: 'tip', full: true });
  expect(notes(heard, 'jump')).toEqual(notes(pushed, 'push'));
  expect([pushedIn(toy), toy.kept.at, toy.kept.boards[0].turned]).toEqual([0, 0, true]);

  sweep(toy);
  turn(toy);
  live(toy, 6);
  // With both sides played, the next board comes by itself and the first lies on its front again.
  expect([toy.kept.at, toy.kept.boards[0].turned, pushedIn(toy), resting(toy)]).toEqual([1, false, 0, true]);
});

test.each([16, 100])('a tap turns a full board as well, at frames of %d ms; one that comes in haste only lets it swing', (frame) => {
  const toy = open();
  sweep(toy);
  const wait = (seconds: number) => {
    for (let passed = 0; passed < 1000 * seconds; passed += frame) stepToy(toy, frame / 1000);
  };
  // No time has passed since the sweep, so this tap is within the 0.6 seconds in which it gives
  // only a nudge. The same tap a second later turns the board.
  tap(toy, places.x + 100, places.y);
  wait(1);
  expect([toy.turn, toy.kept.boards[0].turned]).toEqual([0, false]);
  tap(toy, places.x + 100, places.y);
  wait(1);
  expect([toy.turn, toy.kept.boards[0].turned]).toEqual([0, true]);
});

test('goes on where it was, each board for itself; a board turned untouched plays its last tune again', () => {
  const toy = open();
  for (const n of [5, 9, 2]) {
    tap(toy, ...at(toy, n));
    live(toy, 0.4);
  }
  tap(toy, places.row.xs[3], places.row.y);
  live(toy, 1);
  expect(toy.board.name).toBe('rainbow');
  tap(toy, ...at(toy, 7));
  live(toy, 0.1);
  // Through JSON, as only plain data outlives a save.
  const again = open(JSON.parse(JSON.stringify(toy.kept)));
  expect([again.board.name, pushedIn(again)]).toEqual(['rainbow', 1]);
  tap(again, places.row.xs[0], places.row.y);
  live(again, 1);
  expect(pushedIn(again)).toBe(3);
  // The first turn plays the three pushes. By the second nothing is in, so the same order can only
  // come from the tune that was kept. As the board was never full, it also stays in hand.
  for (let times = 0; times < 2; times++) {
    tap(again, places.row.xs[0], places.row.y);
    live(again, 0.25);
    expect(again.tune?.jumps.slice(0, 3).map(({ dome }) => dome)).toEqual([5, 9, 2]);
    live(again, 5);
  }
  expect([pushedIn(again), again.kept.at]).toEqual([0, 0]);
});

test.each([
  { window: 'a small', room: { width: 360, height: 640, top: 56, bottom: 640, still: false } },
  { window: 'a wide', room: { width: 1180, height: 820, top: 60, bottom: 820, still: false } },
])('in $window window a board that is not full is turned by its edge, which stays under the finger', ({ room }) => {
  const small = layOut(room);
  const toy = newToy(structuredClone(NEW_KEPT), small, false);
  const { x, y, radius } = toy.board.domes[6];
  // Off the middle by 0.8 of its radius, and still this dome alone goes in.
  tap(toy, small.x + x + 0.8 * radius, small.y + y);
  expect(toy.domes.map(({ pushed }, n) => (pushed ? n : -1)).filter((n) => n >= 0)).toEqual([6]);
  live(toy, 1);

  const edge = small.x + toy.board.width / 2 - 2;
  touchToy(toy, 1, edge, small.y);
  live(toy, 0.1);
  moveToy(toy, 1, edge - 60, small.y); // whoever goes on at once means the domes
  expect(toy.turn).toBe(0);
  leaveToy(toy, 1, edge - 60, small.y);
  touchToy(toy, 1, edge, small.y);
  // Rested this long, the finger takes hold of the edge, though the board is not full.
  live(toy, 0.4);
  moveToy(toy, 1, edge - 0.3 * toy.board.width, small.y);
  // The cosine is the part of the half width still seen, so this is where the held edge now
  // stands. A precision of -1.3 allows a difference of about 10 points.
  const seen = Math.cos(Math.PI * toy.turn) * (edge - small.x);
  expect(seen).toBeCloseTo(edge - 0.3 * toy.board.width - small.x, -1.3);
  moveToy(toy, 1, edge - 0.6 * toy.board.width, small.y);
  const heard = live(toy, 3);
  expect(heard).toContainEqual({ what: 'tip', full: false });
  expect(pushedIn(toy)).toBe(0);
});

test.each(places.boards.map(([{ name, index }]) => ({ name, index })))(
  'the $name answers in its own way, and comes to rest',
  ({ name, index }) => {
    const toy = open({ ...NEW_KEPT, at: index });
    const heard = sweep(toy);
    // Taken before more time passes, as all of this dies down within the next 6 seconds.
    const there = { bubbles: toy.bits.length, rain: toy.rain, bee: toy.bee, bow: toy.bow };
    if (name === 'fish') expect(there.bubbles).toBeGreaterThan(9);
    if (name === 'cloud') expect(there.rain).toBeGreaterThan(0);
    if (name === 'rainbow') expect(Math.min(...there.bow)).toBeGreaterThan(0.2);
    if (name === 'flower') expect(there.bee).toMatchObject({ flies: true });
    live(toy, 6);
    expect([toy.bits, toy.bee?.flies ?? false, resting(toy)]).toEqual([[], false, true]);
    turn(toy);
    const played = notes(live(toy, 12), 'jump');
    // The ring plays its tune twice: 21 + 15 = 36 domes give 72 notes.
    expect(played).toHaveLength((name === 'ring' ? 2 : 1) * toy.domes.length);
    expect(played.slice(0, 3)).toEqual(notes(heard, 'push').slice(0, 3));
  },
);

test('a save from elsewhere opens all the same', () => {
  // There is no board 40 and no dome 99, and only one board has an entry; the last board opens
  // instead.
  expect(open({ at: 40, boards: [{ turned: true, pushes: [[99, 3]], last: [] }] }).board.name).toBe('ring');
});
