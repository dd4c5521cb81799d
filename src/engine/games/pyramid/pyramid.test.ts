/*
 * Plays the pyramid without a screen: first the bare rules and hints, then whole games through the
 * card world and the chamber, by touches as a player would make them. Deals come from a fixed day,
 * so each run sees the same games. The helpers rest on piles never being changed in place, since a
 * game is kept as a list of all its positions.
 */
import { leaveCards, touchCards } from '../../shared/cards/hands';
import type { Move, Piles } from '../../shared/cards/patience';
import { type CardEvent, layCards, newWorld, restingCards, stepCards, type World } from '../../shared/cards/world';
import { settle } from '../../shared/stage/live.testing';
import { conclude, isThought } from '../../shared/thinking/think';
import { CHAMBER } from './chamber';
import { nthDealOf } from './deals';
import { placesIn } from './places';
import { DARK, FOURTEEN, isFree, isStuck, isWon, PYRAMID, STOCK, TURNED, tapped, whyNotThere } from './rules';
import { solve } from './solver';
import { newHints, roundsOf } from './words';

const last = <Item>(list: readonly Item[]) => list[list.length - 1];
/**
 * A move may give two positions, the second with slabs turned up, and the last one counts. A
 * refused move gives undefined in spite of the cast, and a test below relies on that.
 */
const play = (piles: Piles, move: Move) => last(PYRAMID.play(piles, move) ?? []) as Piles;
const grips = (piles: Piles) => piles.map((pile) => pile.length);

/**
 * Plays a deal by its hints alone. The limit of 500 positions ends the loop if the hints go in
 * circles, and the caller then finds the game not won.
 */
function movesThrough(deal: number) {
  const past = [PYRAMID.deal(deal)];
  const moves: Move[] = [];
  const hints = newHints();
  while (!isWon(last(past)) && past.length < 500) {
    const found = hints(past);
    const [{ move }] = isThought(found) ? conclude(found) : found;
    moves.push(move as Move);
    past.push(play(last(past), move as Move));
  }
  return { past, moves };
}

test.each([0, 1, 2])('whoever follows the hints opens the %i. chamber of a day, of each kind', (n) => {
  for (const deal of [
    nthDealOf('bright', '2027-01-03', n),
    DARK + nthDealOf('dark', '2027-01-03', n),
    FOURTEEN + nthDealOf('fourteen', '2027-01-03', n),
  ]) {
    const { past } = movesThrough(deal);
    expect(isWon(last(past))).toBe(true);
    expect(roundsOf(past)).toBeGreaterThan(0);
  }
});

test('only free stones that make thirteen give way, and the stock turns as often as one likes', () => {
  // A card's count is its number modulo 13, plus one: 8 is a nine, 16 a four, 38 a thirteen and 30
  // a five.
  const [nine, four, king, five] = [8, 16, 38, 30];
  // Slab 15 begins the sixth row, and 21 and 22 lie on it, so the five is free only once the nine
  // and the four have gone.
  const piles: Piles = Array.from({ length: 30 }, (_, n) =>
    n === 21 ? [nine] : n === 22 ? [four] : n === 23 ? [king] : n === 15 ? [five] : [],
  );
  expect([isFree(piles, 15), isFree(piles, 21)]).toEqual([false, true]);
  expect([tapped(piles, 23), tapped(piles, 21)]).toEqual([[23, 23, 1], undefined]);
  expect(play(piles, [21, 22, 1])[15]).toEqual([five]);
  expect(play(piles, [21, 15, 1])).toBeUndefined();
  expect(whyNotThere(piles, [21, 23, 1])).toBe('9 and 13 make 22.');
  // At the end only the five is left. It needs an eight, and the stock is empty.
  expect([isStuck(piles), isStuck(play(play(piles, [21, 22, 1]), [23, 23, 1]))]).toEqual([false, true]);

  // With the second deck two make fourteen: a lone seven has nobody, and a thirteen does not go alone.
  const seven = 52 + 6;
  const others = piles.map((_, n) => (n === 21 || n === 22 ? [seven + 13 * (n - 21)] : n === 23 ? [52 + 12] : []));
  expect(play(others, [21, 22, 1])[21]).toEqual([]);
  expect([tapped(others, 23), isStuck(others), isStuck(play(others, [21, 22, 1]))]).toEqual([undefined, false, true]);
  // The lone seven must not count itself as its partner, and the thirteen would need a one.
  expect(isStuck(others.map((pile, n) => (n === 22 ? [] : pile)))).toBe(true);

  let stock = PYRAMID.deal(3);
  const first = stock[STOCK];
  // 24 turns empty the stock, and the 25th puts everything back in its first order.
  for (let n = 0; n < 25; n++) stock = play(stock, tapped(stock, STOCK) as Move);
  expect([stock[STOCK], stock[TURNED]]).toEqual([first, []]);
});

test.each([
  { name: 'a small phone', room: { width: 360, height: 640, top: 60, bottom: 520 }, rate: 30, still: false },
  { name: 'a tall phone', room: { width: 412, height: 915, top: 60, bottom: 795 }, rate: 120, still: false },
  { name: 'a wide window', room: { width: 1280, height: 800, top: 60, bottom: 680 }, rate: 60, still: true },
])('on $name slabs grate aside until the king is seen', ({ room, rate, still }) => {
  const places = placesIn(room);
  const { past, moves } = movesThrough(nthDealOf('bright', '2027-01-03', 1));
  let piles = past[0];
  const world: World = newWorld(places, piles, grips(piles), [], still);
  const thing = CHAMBER.make(piles, places, still);
  // The chamber steps after the cards, and as long as it is busy the world counts as moving too.
  const step = (now: World, dt: number) => {
    stepCards(now, dt);
    if (CHAMBER.step(thing, dt, now)) now.moving = true;
  };
  const seen: CardEvent[] = [];
  const looksFrom = new Set<number>();
  for (const move of moves) {
    // Turns a move into taps. The set makes one tap of a slab that goes alone, as its move names
    // the same pile twice. Turning the stock or putting it back is a tap on the stock only, so the
    // turned pile is left out in both directions.
    for (const pile of new Set(move.slice(0, 2).filter((pile) => pile !== TURNED || move[0] !== STOCK))) {
      if (pile === TURNED && move[1] === STOCK) continue;
      const { x, y } = places.places[pile];
      touchCards(world, 1, x + places.width / 2, y + places.height * 0.8);
      leaveCards(world, 1);
      expect(last(world.events.splice(0))).toMatchObject({ what: 'tap', pile });
    }
    piles = play(piles, move);
    layCards(world, piles, grips(piles));
    seen.push(...settle(world, step, restingCards, 30, rate));
    looksFrom.add(thing.peer.row);
  }
  // A set keeps the order in which rows were first added, so this also checks that he never skips
  // a row on his way up.
  expect([...looksFrom]).toEqual([0, 5, 4, 3, 2, 1]); // he looks out higher and higher
  expect(seen.filter(({ what }) => what === 'stands')).toHaveLength(1);
  const fell = seen.filter((event) => event.what === 'scene' && event.does === 'thud').length;
  // All 28 slabs of the pyramid have to land, besides those that went from the stock.
  if (!still) expect(fell).toBeGreaterThan(27);
  // Each row wakes once, from the river up.
  const woken = seen.flatMap((event) => (event.what === 'scene' && event.does === 'wake' ? event.n : []));
  expect(woken).toEqual(still ? [] : [1, 2, 3, 4, 5, 6]);
  for (const { x, y } of places.places)
    expect([x >= 0, x + places.width <= room.width, y > room.top, y + places.height <= room.bottom]).toEqual([true, true, true, true]);
});

test('whoever went astray is led back to the last place with a way, however long they have turned the stock since', () => {
  const past = [PYRAMID.deal(nthDealOf('bright', '2027-01-03', 1))];
  const turnStock = () => past.push(play(last(past), tapped(last(past), STOCK) as Move));
  /** The first two that fit, without a thought. */
  const careless = (piles: Piles): Move | undefined => {
    // Both loops run over the same piles, so a thirteen is also tried with itself and goes alone.
    const free = piles.flatMap((_, pile) => (isFree(piles, pile) ? pile : []));
    for (const one of free) for (const other of free) if (PYRAMID.play(piles, [one, other, 1])) return [one, other, 1];
  };
  // A full round of the stock is at most 25 moves, so after 60 turns in a row without a fit
  // nothing can fit any more.
  for (let idle = 0; idle < 60; ) {
    const move = careless(last(past));
    if (move) past.push(play(last(past), move));
    else turnStock();
    idle = move ? 0 : idle + 1;
  }
  // The position that fresh hints lead to: `back` says how many positions to undo, and 0 means the
  // present one will do.
  const ledTo = () => {
    const found = newHints()(past);
    const [{ back = 0 }] = isThought(found) ? conclude(found) : found;
    return past.length - 1 - back;
  };
  const place = ledTo();
  for (let n = 0; n < 14; n++) turnStock();
  // The 14 turns made the past longer, so `back` has to grow by 14 for the place to stay the same.
  expect(ledTo()).toBe(place);
  expect(solve(past[place], 3000)).toBeDefined();
  // One step later the solver finds no way among 3000 positions, so the place is the last good
  // one.
  expect(solve(past[place + 1], 3000)).toBeUndefined();
  expect(place).toBeGreaterThan(0);
});
