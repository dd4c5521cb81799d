import { leaveCards, touchCards } from '../../shared/cards/hands';
import type { Move, Piles } from '../../shared/cards/patience';
import { type CardEvent, layCards, newWorld, restingCards, stepCards, type World } from '../../shared/cards/world';
import { settle } from '../../shared/stage/live.testing';
import { conclude, isThought } from '../../shared/thinking/think';
import { CLIMB } from './climb';
import { nthDealOf } from './deals';
import { placesIn } from './places';
import { brought, climbed, gripsOf, hostsOf, isStuck, isWon, OPEN, PACKED, SACK, SEEN, STOCK, TRIPEAKS, tapped } from './rules';
import { solve } from './solver';
import { climbsOf, describe, newHints } from './words';

const last = <Item>(list: readonly Item[]) => list[list.length - 1];
const play = (piles: Piles, move: Move) => last(TRIPEAKS.play(piles, move) ?? []) as Piles;

/** A table with few cards: by their places, and the open one. */
const table = (cards: Record<number, number>, open: number): Piles =>
  Array.from({ length: 30 }, (_, pile) => (pile === OPEN ? [open] : pile in cards ? [cards[pile]] : []));

test('king and ace are neighbours, and while a bell rings any card fits', () => {
  const [ace, two, nine, king] = [0, 14, 21, 12];
  const piles = table({ 18: ace, 19: nine, 9: ~two, 20: 5, 21: 6, 22: 7 }, king);
  expect([tapped(piles, 18), tapped(piles, 19), tapped(piles, 9)]).toEqual([[18, OPEN, 1], undefined, undefined]);
  expect(play(play(piles, [18, OPEN, 1]), [19, OPEN, 1])).toBeUndefined();

  const nearly = table(Object.fromEntries([0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10].map((n) => [n, n === 9 || n === 10 ? n + 20 : ~(n + 20)])), 3);
  expect(climbed(nearly)).toBe(17);
  const ringing = play(nearly, [10, OPEN, 1]);
  expect([climbed(ringing), tapped(ringing, 9)]).toEqual([18, [9, OPEN, 1]]);
});

test('two cards go into the rucksack, whichever is chosen first, and only in deals that have one', () => {
  const [nine, king, two, six] = [21, 12, 14, 5];
  const piles = [...table({ 18: nine, 19: king, 20: two, 9: ~six }, 7), []];
  expect([brought(piles, 19, SACK), brought(piles, SACK, 19), brought(piles, 9, SACK)]).toEqual([[19, SACK, 1], [19, SACK, 1], undefined]);
  expect(hostsOf(piles, 18)).toEqual([OPEN, SACK]);
  const full = play(play(piles, [19, SACK, 1]), [18, SACK, 1]);
  expect([full[SACK], full[9], climbed(full) - climbed(piles)]).toEqual([[king, nine], [six], 2]);
  expect([isStuck(play(piles, [19, SACK, 1])), isStuck(full), play(full, [20, SACK, 1])]).toEqual([false, true, undefined]);
  const without = piles.slice(0, SACK);
  expect([play(without, [19, SACK, 1]), describe(without, SACK), describe(full, SACK)]).toEqual([undefined, undefined, 'Rucksack: full']);
});

test('where nothing fits any more evening comes, and whoever goes back finds the day', () => {
  const room = { width: 360, height: 640, top: 60, bottom: 520 };
  const [nine, king, two] = [21, 12, 14];
  const before = table({ 18: nine, 19: king }, 7);
  const stuck = table({ 19: king }, nine);
  expect([isStuck(before), isStuck(stuck), isStuck(table({ 19: king, 20: two }, 0))]).toEqual([false, true, false]);
  const places = placesIn(room);
  const world: World = newWorld(places, before, gripsOf(before), [], false);
  const thing = CLIMB.make(before, places, false);
  const step = (now: World, dt: number) => {
    stepCards(now, dt);
    if (CLIMB.step(thing, dt, now)) now.moving = true;
  };
  for (const [piles, evening] of [
    [stuck, 1],
    [before, 0],
  ] as const) {
    layCards(world, piles, gripsOf(piles));
    settle(world, step, restingCards, 60);
    expect(thing.evening).toBe(evening);
  }
  expect(CLIMB.make(stuck, places, false).evening).toBe(1);
});

test.each([0, 1, 2])('whoever follows the hints climbs the %i. deal of a day, hidden, open or with a rucksack', (n) => {
  for (const [from, kind] of [
    [0, 'hidden'],
    [SEEN, 'hidden'],
    [PACKED, 'packed'],
  ] as const) {
    const first = from + nthDealOf(kind, '2027-01-03', n);
    expect(Number.isInteger(first)).toBe(true);
    const past = [TRIPEAKS.deal(first)];
    const hints = newHints();
    while (!isWon(last(past)) && past.length < 60) {
      const found = hints(past);
      const [{ move }] = isThought(found) ? conclude(found) : found;
      past.push(play(last(past), move as Move));
    }
    expect(isWon(last(past))).toBe(true);
    expect(climbsOf(past).longest).toBeGreaterThan(2);
  }
});

test.each([
  { name: 'a small phone', room: { width: 360, height: 640, top: 60, bottom: 520 }, rate: 30, still: false },
  { name: 'a tall phone', room: { width: 412, height: 915, top: 60, bottom: 795 }, rate: 120, still: false },
  { name: 'a wide window', room: { width: 1280, height: 800, top: 60, bottom: 680 }, rate: 60, still: true },
])('on $name each card is a step, three bells ring, and the view opens', ({ room, rate, still }) => {
  const places = placesIn(room);
  let piles = TRIPEAKS.deal(nthDealOf('hidden', '2027-01-03', 1));
  const world: World = newWorld(places, piles, gripsOf(piles), [], still);
  const thing = CLIMB.make(piles, places, still);
  const step = (now: World, dt: number) => {
    stepCards(now, dt);
    if (CLIMB.step(thing, dt, now)) now.moving = true;
  };
  const seen: CardEvent[] = [];
  for (const move of solve(piles, 4000) ?? []) {
    const { x, y } = places.places[move[0]];
    // Of a card that lies half under others, or over them, the middle of its lower edge is its own.
    touchCards(world, 1, x + places.width / 2, y + places.height * (move[0] === STOCK ? 0.5 : 0.9));
    leaveCards(world, 1);
    const event = last(world.events.splice(0)) as Extract<CardEvent, { what: 'tap' }>;
    expect(tapped(piles, event.pile)).toEqual(move);
    piles = play(piles, move);
    layCards(world, piles, gripsOf(piles));
    seen.push(...settle(world, step, restingCards, 30, rate));
  }
  expect(isWon(piles)).toBe(true);
  const bells = seen.flatMap((event) => (event.what === 'scene' && event.does === 'bell' ? event.n : []));
  expect(new Set(bells)).toEqual(new Set([0, 1, 2]));
  expect(seen.filter(({ what }) => what === 'stands')).toHaveLength(1);
  for (const { x, y } of places.places)
    expect([x >= 0, x + places.width <= room.width, y > room.top, y + places.height <= room.bottom]).toEqual([true, true, true, true]);

  // Taken back, he is on his way again, and nobody sees the view.
  const before = TRIPEAKS.deal(nthDealOf('hidden', '2027-01-03', 2));
  layCards(world, before, gripsOf(before), [], [], true);
  settle(world, step, restingCards, 30, rate);
  expect([thing.man.at, thing.view]).toEqual([0, undefined]);
});
