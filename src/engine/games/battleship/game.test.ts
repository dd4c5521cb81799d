/*
 * Plays whole games against the bath's world and the match without drawing anything. The helper
 * sitDown joins the two as the game's component does: match changes go into the world through
 * takeBath, and the world's events come back as moves or remembered values. Time passes only in
 * steps, with frames and jest's fake timers advanced together. Seeded random numbers make a run
 * repeatable. The tests cover full games, corks taken back, early pulling of the plug, and pushing
 * ships about.
 */
import { pick, rng } from '@/kit/numbers/random';
import { newMatch } from '../../shared/rival/match';
import { backAfter, corksOf, OWN, SEA } from './game';
import { type Places, placesIn } from './room';
import { ALL, chartOf, DUCK, SIDE } from './rules';
import { TILT } from './sheet';
import { changeOf, planOf, standingOf } from './show';
import { BATH_HANDS, type BathEvent, newBath, stepBathHands, takeBath } from './world';

/**
 * Gives the middle of a cell in window units, the reverse of cellAt. Cell 27 is column 3 and row
 * 3, so it lies 3.5 cells to the right and 3.5 flattened cells down.
 */
const pointOf = ({ tubs }: Places, tub: 0 | 1, cell: number) => {
  const { x, y, cell: side } = tubs[tub];
  return [x + ((cell % SIDE) + 0.5) * side, y + (Math.floor(cell / SIDE) + 0.5) * TILT * side] as const;
};

/** Somebody at the tubs without a canvas. */
function sitDown({ width = 360, height = 640, rate = 60, still = false, random = rng(5) } = {}) {
  const match = newMatch(SEA, {}, () => {}, OWN, random);
  const places = placesIn({ width, height, top: 56, bottom: height });
  const world = newBath(places, standingOf(match.now()), still);
  const heard: string[] = [];
  match.listen((now, before) => takeBath(world, changeOf(now, before)));
  match.wake();
  // Stands in for the component's event handler. Without it the world would announce throws and
  // fleets that never become moves.
  const answer = (event: BathEvent) => {
    heard.push(event.what);
    if (event.what === 'throws') match.move(event.cell);
    if (event.what === 'hides') match.move(event.fleet);
    if (event.what === 'plans') match.remember({ plan: event.fleet });
    if (event.what === 'settled') match.settled();
    if (event.what === 'pulls') match.remember({ pulled: true, drained: match.now().own.drained + 1 });
  };
  // Rounds up to whole frames: a quarter second at 30 frames makes 8, not 7.5. Events are taken
  // out of the world before they are answered, so what an answer adds waits for the next frame.
  const live = (seconds: number) => {
    for (let frame = 0; frame < seconds * rate; frame++) {
      stepBathHands(world, 1 / rate, { width, height });
      for (const event of world.events.splice(0)) answer(event);
      jest.advanceTimersByTime(1000 / rate);
    }
  };
  // Gives up after 200 rounds of 0.25 seconds, that is 50 seconds of play, so a world that never
  // rests fails the test instead of hanging it.
  const settle = () => {
    for (let n = 0; n < 200; n++) {
      live(0.25);
      if (!match.now().thinks && BATH_HANDS.resting(world)) return;
    }
    throw new Error('It still moves');
  };
  // The finger stays down for a few frames. None follow the release, so the caller has to run live
  // or settle next.
  const tap = (x: number, y: number) => {
    BATH_HANDS.down(world, 1, x, y);
    live(0.05);
    BATH_HANDS.up(world, 1, x, y);
  };
  return { match, world, places, heard, live, settle, tap };
}

beforeEach(() => jest.useFakeTimers());

test.each([
  { rate: 30, width: 360, height: 640 },
  { rate: 60, width: 1280, height: 800 },
  { rate: 120, width: 412, height: 915 },
  { rate: 60, width: 412, height: 915, still: true },
])('a game by taps at $rate frames a second in $width × $height: hide, throw, pull the plug, and again', (room) => {
  // Match and taps draw from the same generator, so an added draw in either one changes the whole
  // game.
  const random = rng(9);
  const { match, world, places, heard, live, settle, tap } = sitDown({ ...room, random });
  const { tubs, dish, toolsTop } = places;
  for (const { x, y, cell } of tubs) expect(x > 0 && x + SIDE * cell < room.width && y + SIDE * TILT * cell < toolsTop).toBe(true);
  expect(dish.x + dish.width).toBeLessThan(room.width);
  settle();
  tap(...pointOf(places, 1, 27));
  settle();
  // Two moves mean that both sides have hidden their ships.
  expect(match.now()).toMatchObject({ moves: { length: 2 }, turn: 0 });
  for (let n = 0; n < 400 && !match.now().over; n++) {
    const closed = Array.from({ length: ALL }, (_, cell) => cell).filter((cell) => !world.now.open[0][cell]);
    tap(...pointOf(places, 0, pick(random, closed)));
    live(3.5);
  }
  settle();
  // The table counts by owner, the world by place: the large tub shows side 1, the small one side
  // 0.
  expect(world.tubs.map(({ open }) => open)).toEqual([match.now().table.open[1], match.now().table.open[0]]);
  expect(heard).toEqual(expect.arrayContaining(['plop', 'tonk', 'whistle']));
  // Cell 28 is column 4, row 3: its middle lies half a cell right of and above the middle of the
  // tub, where the drain is painted.
  tap(...pointOf(places, 0, 28));
  settle();
  expect([match.now().own.drained, world.tubs[0].drained]).toEqual([1, 1]);
  match.again();
  settle();
  expect(world.tubs[0].drained).toBe(0);
  expect(world.now.hiding).toBe(true);
});

test('a cork that was taken back still counts, until the next game', () => {
  const { match } = sitDown();
  match.listen((now, before) => match.remember({ back: backAfter(now, before) }));
  match.move([0, 16, 32, 48, 64, 44]);
  match.settled();
  jest.advanceTimersByTime(9000);
  match.settled();
  expect(match.now().turn).toBe(0);
  jest.advanceTimersByTime(1000);
  match.move(9);
  expect(corksOf(match.now())).toBe(1);
  match.undo();
  // Undoing lowers the table's corks from 1 to 0 and raises those taken back from 0 to 1, so the
  // sum stays 1.
  expect([match.now().table.corks[0], corksOf(match.now())]).toEqual([0, 1]);
  match.again();
  match.settled();
  jest.advanceTimersByTime(1000);
  // The first move of a new game brings the move count to 1, at which backAfter returns to 0.
  match.move([0, 16, 32, 48, 64, 44]);
  expect(corksOf(match.now())).toBe(0);
});

test('whoever takes all back finds the ships where they were hidden', () => {
  const { match } = sitDown();
  const fleet = [0, 16, 32, 48, 64, 44];
  match.move(fleet);
  // No frame has run, so no event has stored a plan; planOf has to find the fleet through the
  // match alone.
  match.undo();
  expect(match.now().moves).toHaveLength(0);
  expect(planOf(match.now())).toEqual(fleet);
});

test('the plug may be pressed while the last ship is still on its way', () => {
  const { match, world, live, settle } = sitDown();
  settle();
  match.move([0, 16, 32, 48, 64, 44]);
  settle();
  const { fleets } = match.now().table;
  // Collects the cells of the other side's ships, leaving out water and the duck.
  const tin = (chartOf(fleets[1] ?? []) ?? []).flatMap((ship, cell) => (ship >= 0 && ship < DUCK ? [cell] : []));
  for (const cell of tin.slice(0, -1)) {
    match.move(cell);
    settle();
  }
  match.move(tin.at(-1) as number);
  // Just 12 frames pass, in place of settle, so that the pull comes before the world is at rest.
  live(0.2);
  takeBath(world, { how: 'pull' });
  settle();
  expect(world.tubs[0].drained).toBe(1);
});

test('ships that are pushed about never lie on each other, nor outside', () => {
  const random = rng(4);
  const { match, world, places, live, settle, tap } = sitDown();
  for (let n = 0; n < 80; n++) {
    const [from, to] = [pointOf(places, 0, Math.floor(ALL * random())), pointOf(places, 0, Math.floor(ALL * random()))];
    // One round in three drags, the other two tap; the short random pause lets the next touch come
    // while ships still move.
    if (n % 3) tap(...from);
    else {
      BATH_HANDS.down(world, 1, ...from);
      live(0.03);
      BATH_HANDS.move(world, 1, ...to);
      live(0.03);
      BATH_HANDS.up(world, 1, ...to);
    }
    live(0.2 * random());
    expect(chartOf(planOf(match.now()))).toBeDefined();
  }
  settle();
  tap(...pointOf(places, 1, 3));
  settle();
  // What was hidden must be the very fleet that was last planned.
  expect(match.now().table.fleets[0]).toEqual(planOf(match.now()));
});
