/*
 * Plays whole games against the real rules, solver, hints and spider. One solved deal, `DEAL` with
 * its `WAY`, is worked out once when the tests load and serves both the winning test and the
 * animated ones. The others build their own positions and check the hints, the make-up of a deal
 * and which cards move together.
 */
import { leaveCards, touchCards } from '../../shared/cards/hands';
import type { Move, Piles } from '../../shared/cards/patience';
import { type CardEvent, layCards, newWorld, restingCards, stepCards, type World } from '../../shared/cards/world';
import { settle } from '../../shared/stage/live.testing';
import { conclude, isThought } from '../../shared/thinking/think';
import { fourSuits, nthDealOf } from './deals';
import { newHints } from './hint';
import { placesIn } from './places';
import { COLUMNS, dealIn, gripsOf, isWon, RUNS, runOf, SPIDER, STOCK, tapped, WEB } from './rules';
import { solve } from './solver';
import { WEAVER } from './weaver';
import { ending, ringsOf } from './words';

const last = <Item>(list: readonly Item[]) => list[list.length - 1];
/**
 * `SPIDER.play` gives several steps for a deal or a woven run, and only the last one counts here.
 * A refused move gives undefined.
 */
const play = (piles: Piles, move: Move) => last(SPIDER.play(piles, move) ?? []) as Piles | undefined;

const DEAL = SPIDER.deal(nthDealOf(1, '2027-01-03', 0));
/**
 * If the solver finds nothing, the way is empty and the first test fails, since the deal is then
 * still unwon.
 */
const WAY = solve(DEAL, 1500) ?? [];

test('deals that are promised can be won', () => {
  const past = [DEAL];
  for (const move of WAY) past.push(play(last(past), move) as Piles);
  expect(isWon(last(past))).toBe(true);
  expect(ending(past)).toMatch(/^Eight rings\. She waited longest for the \w+: \d+ moves/);
  expect(solve(SPIDER.deal(nthDealOf(2, '2027-01-03', 1)), 5000)).toBeDefined();
});

test('whoever follows the hints gets there', () => {
  const past = [DEAL];
  const hints = newHints();
  // The limit of 400 positions ends the loop if the hints never get there, and the check below
  // then fails.
  while (!isWon(last(past)) && past.length < 400) {
    const found = hints(past);
    // Hints come either ready or as a thought that still has to be run to its end. `conclude` does
    // that in one go.
    const [{ move }] = isThought(found) ? conclude(found) : found;
    past.push(play(last(past), move as Move) as Piles);
  }
  expect(isWon(last(past))).toBe(true);
});

test('hints never lead in circles, also where no way is seen', () => {
  // Somebody who taps whatever moves, and asks the stock when nothing does.
  const past = [SPIDER.deal(nthDealOf(2, '2027-01-03', 1))];
  for (let n = 0; n < 60; n++) {
    const piles = last(past);
    // Steps of 7 through ten columns reach each of them once in ten turns: 0, 7, 4, 1, 8 and so
    // on.
    const column = COLUMNS[(7 * n) % COLUMNS.length];
    // In an empty column the index is -1, for which `tapped` gives nothing, so the stock is asked
    // instead. With an empty stock as well, `play` gives undefined and the turn is skipped.
    const next = play(piles, tapped(piles, column, piles[column].length - 1) ?? [STOCK, COLUMNS[0], 10]);
    if (next) past.push(next);
  }
  const hints = newHints();
  const seen = new Set<string>();
  for (let n = 0; n < 200; n++) {
    const found = hints(past);
    const [{ move }] = isThought(found) ? conclude(found) : found;
    // A hint without a move ends the test as passed.
    if (!move) return; // it knows when there was a way, or says that there is none
    past.push(play(last(past), move) as Piles);
    // The whole position serves as the key, so coming back to any earlier one that a hint led to
    // fails at once.
    expect(seen.has(JSON.stringify(last(past)))).toBe(false);
    seen.add(JSON.stringify(last(past)));
  }
  expect(isWon(last(past))).toBe(true);
}, 60_000);

test.each([1, 2, 4] as const)('a deal of %i suits has 104 different cards, each run complete', (suits) => {
  // Face-down cards are stored as `~card`, which is negative. Applying `~` again gives back the
  // card.
  const cards = SPIDER.deal(suits === 4 ? fourSuits('2027-01-03', 0) : dealIn(suits, 3))
    .flat()
    .map((card) => (card < 0 ? ~card : card));
  // Equal cards still differ in number, because each further deck adds 52. That is why even a deal
  // of one suit has 104 different ones.
  expect(new Set(cards).size).toBe(104);
  expect(new Set(cards.map((card) => Math.floor(card / 13) % 4)).size).toBe(suits);
  for (let rank = 0; rank < 13; rank++) expect(cards.filter((card) => card % 13 === rank)).toHaveLength(RUNS);
});

test('only one suit clings together, but any lies on the next higher card', () => {
  const [spades, hearts] = [13, 0];
  // Three columns matter; the seven others hold a card that fits nowhere here. Stock and web are
  // empty.
  const piles: Piles = [[spades + 8, hearts + 7, hearts + 6], [hearts + 8], [spades + 7], ...Array(7).fill([40]), [], []];
  expect(runOf(piles[0])).toBe(2);
  expect(play(piles, [0, 1, 2])?.[1]).toEqual([hearts + 8, hearts + 7, hearts + 6]);
  // Three cards are refused, as the uppermost one of them is of another suit than the two that
  // cling.
  expect(play(piles, [0, 1, 3])).toBeUndefined();
  // No host of its own suit is open to this card, so the tap falls back to the other suit in
  // column 1.
  expect(tapped(piles, 2, 0)).toEqual([2, 1, 1]);
});

test.each([
  { name: 'a small phone', room: { width: 360, height: 640, top: 60, bottom: 520 }, rate: 30 },
  { name: 'a tall phone', room: { width: 412, height: 915, top: 60, bottom: 795 }, rate: 120 },
  { name: 'a wide window', room: { width: 1280, height: 800, top: 60, bottom: 680 }, rate: 60 },
])('on $name she weaves each run, and morning comes', ({ room, rate }) => {
  const places = placesIn(room);
  let piles = DEAL;
  const world: World = newWorld(places, piles, gripsOf(piles), [], false);
  const thing = WEAVER.make(piles, places, false);
  // The spider moves after the cards, and the world counts as moving while she is busy, even if
  // the cards already rest.
  const step = (now: World, dt: number) => {
    stepCards(now, dt);
    if (WEAVER.step(thing, dt, now)) now.moving = true;
  };
  const seen: CardEvent[] = [];
  let visited = 0;
  for (const move of WAY) {
    // The stock is touched by hand to see that its place on the table answers. The tap only
    // reports itself; the move is made below. Emptying the events keeps the tap out of `seen`.
    if (move[0] === STOCK) {
      touchCards(world, 1, places.places[STOCK].x + 5, places.places[STOCK].y + 5);
      leaveCards(world, 1);
      expect(last(world.events.splice(0))).toMatchObject({ what: 'tap', pile: STOCK });
    }
    piles = play(piles, move) as Piles;
    layCards(world, piles, gripsOf(piles));
    seen.push(...settle(world, step, restingCards, 30, rate));
    expect(thing.spider.rings).toBe(ringsOf(piles));
    // Keeps the first part of a ring that shows up before any ring is whole.
    if (!thing.spider.rings && thing.spider.ring) visited = visited || thing.spider.ring;
    for (const { pile, x, y } of world.cards) {
      if (pile < 0 || pile === WEB) continue;
      // Cards in the columns and the stock must stay inside the room, with 1.4 widths taken as a
      // card's height.
      expect([x >= 0, x + places.width <= room.width, y > room.top, y + 1.4 * places.width <= room.bottom]).toEqual([
        true,
        true,
        true,
        true,
      ]);
    }
  }
  // Rings are counted in order and without gaps, also where one move completes more than one run.
  expect(seen.flatMap((event) => (event.what === 'scene' && event.does === 'ring' ? event.n : []))).toEqual([1, 2, 3, 4, 5, 6, 7, 8]);
  const does = new Set(seen.map((event) => event.what === 'scene' && event.does));
  expect([does.has('roll'), does.has('loop')]).toEqual([true, true]); // not always the same way
  expect(last(seen)).toEqual({ what: 'stands' });
  expect(visited).toBe(0.25); // long before the first run was complete
  expect(COLUMNS.every((column) => !piles[column].length)).toBe(true);

  // Another deal: she begins anew.
  layCards(world, DEAL, gripsOf(DEAL), [], [], true);
  settle(world, step, restingCards, 30, rate);
  expect([thing.spider.rings, thing.end]).toEqual([0, undefined]);

  // What she had begun is gone when all is taken back.
  piles = DEAL;
  // Twenty moves are enough to have a ring begun, which the check after the loop makes sure of.
  // Otherwise the final zero would prove nothing.
  for (const move of WAY.slice(0, 20)) {
    piles = play(piles, move) as Piles;
    layCards(world, piles, gripsOf(piles));
    settle(world, step, restingCards, 30, rate);
  }
  expect(thing.spider.ring).toBeGreaterThan(0);
  layCards(world, DEAL, gripsOf(DEAL));
  settle(world, step, restingCards, 30, rate);
  expect(thing.spider.ring).toBe(0);
});
