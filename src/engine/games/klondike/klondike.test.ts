import { leaveCards, moveCards, touchCards } from '../../shared/cards/hands';
import type { Move, Piles } from '../../shared/cards/patience';
import { type CardEvent, layCards, newWorld, restingCards, stepCards, type World } from '../../shared/cards/world';
import { live, settle } from '../../shared/stage/live.testing';
import { conclude, isThought } from '../../shared/thinking/think';
import { nthDealOf } from './deals';
import { newHints } from './hint';
import { placesIn } from './places';
import { COLUMNS, gripsOf, HOMES, hostsOf, isOpen, isWon, KLONDIKE, nextTurn, STOCK, THREES, TURNED, tapped } from './rules';
import { solve } from './solver';
import { STARLINGS } from './starlings';
import { ending, movesOf } from './words';

const last = <Item>(list: readonly Item[]) => list[list.length - 1];
const play = (piles: Piles, move: Move) => KLONDIKE.play(piles, move)?.at(-1);

/** All moves of a deal until no card is hidden, the taps on the stock with them. */
function movesThrough(deal: number) {
  const past = [KLONDIKE.deal(deal)];
  const moves: Move[] = [];
  const go = (move: Move | undefined) => {
    const after = move && play(last(past), move);
    if (!move || !after) throw new Error('The way breaks off');
    moves.push(move);
    past.push(after);
  };
  for (const { turns, move } of solve(past[0], 1000) ?? []) {
    for (let turn = 0; turn < turns; turn++) go(nextTurn(last(past)));
    go(move);
  }
  return { past, moves };
}

test('deals that are promised can be won, each to its end', () => {
  for (const n of [0, 1, 2, 3]) {
    const { past } = movesThrough(nthDealOf('2027-01-03', n));
    expect(isOpen(last(past))).toBe(true);
    const won = play(last(past), tapped(last(past), COLUMNS[0], 0) as Move) as Piles;
    expect(isWon(won)).toBe(true);
    expect(movesOf([...past, won])).toBe(past.length - 1);
    expect(ending([...past, won])).toMatch(/hid longest/);
  }
});

test.each([
  { name: 'one at a time', deal: 7, first: 1 },
  { name: 'three at a time', deal: THREES + 7, first: 3 },
])('the stock gives its cards $name, and lies as before when it begins anew', ({ deal, first }) => {
  const dealt = KLONDIKE.deal(deal);
  let piles = dealt;
  for (let left = 24; left > 0; left -= first) {
    expect(piles[STOCK]).toHaveLength(left);
    piles = play(piles, nextTurn(piles) as Move) as Piles;
    expect(last(piles[TURNED])).toBe(~dealt[STOCK][left - first]);
  }
  expect(play(piles, tapped(piles, STOCK, -1) as Move)).toEqual(dealt);
});

test('whoever follows the hints gets there', () => {
  const past = [KLONDIKE.deal(nthDealOf('2027-01-03', 2))];
  const hints = newHints();
  while (!isOpen(last(past)) && past.length < 400) {
    const found = hints(past);
    const [{ move }] = isThought(found) ? conclude(found) : found;
    past.push(play(last(past), move as Move) as Piles);
  }
  expect(isOpen(last(past))).toBe(true);
});

test('a hidden card can neither be lifted nor lain on', () => {
  const piles = KLONDIKE.deal(nthDealOf('2027-01-03', 0));
  expect(hostsOf(piles, COLUMNS[3], 2)).toEqual([]);
  expect(gripsOf(piles).slice(COLUMNS[0])).toEqual([0, 1, 2, 3, 4, 5, 6]);
});

describe.each([
  { name: 'a small phone', room: { width: 360, height: 640, top: 60, bottom: 520 } },
  { name: 'a wide window', room: { width: 1280, height: 800, top: 60, bottom: 680 } },
])('on $name', ({ room }) => {
  const places = placesIn(room);
  const { past, moves } = movesThrough(nthDealOf('2027-01-03', 1));

  test('all moves are made by hand, and no card ever lies outside the room', () => {
    let piles = past[0];
    const world = newWorld(places, piles, gripsOf(piles), [], false);
    for (const [from, to, count] of moves) {
      const lying = world.cards[piles[from].map((card) => (card < 0 ? ~card : card))[piles[from].length - count]];
      const [x, y] = from === STOCK || to === STOCK ? [places.places[STOCK].x, places.places[STOCK].y] : [lying.x, lying.y];
      const under = last(piles[to]);
      const goal = under === undefined || under < 0 ? places.places[to] : world.cards[under];
      const [right, down] = [0.3 * places.width, 0.15 * places.width];
      const [dx, dy] = from === STOCK || to === STOCK ? [0, 0] : [goal.x - x, goal.y - y];
      touchCards(world, 1, x + right, y + down);
      for (let step = 1; step <= 4; step++) moveCards(world, 1, x + right + (step / 4) * dx, y + down + (step / 4) * dy);
      leaveCards(world, 1);
      const event = world.events.splice(0).at(-1);
      const move =
        event?.what === 'tap' ? tapped(piles, event.pile, event.index) : event?.what === 'drop' && [from, event.over[0], event.count];
      expect(move).toEqual([from, to, count]);
      piles = play(piles, [from, to, count]) as Piles;
      layCards(world, piles, gripsOf(piles));
      settle(world, stepCards, restingCards);
      for (const { pile, x, y } of world.cards) {
        if (pile < 0) continue;
        expect([x >= 0, x + places.width <= room.width, y > room.top, y + places.height <= room.bottom]).toEqual([true, true, true, true]);
      }
    }
  });

  test('whoever goes home flies there, and can be caught', () => {
    const n = moves.findIndex(([from, to]) => from > STOCK && to < HOMES.length);
    const world = newWorld(places, past[n], gripsOf(past[n]), [], false);
    const thing = STARLINGS.make(past[n], places, false);
    const step = (now: World, dt: number) => {
      stepCards(now, dt);
      if (STARLINGS.step(thing, dt, now)) now.moving = true;
    };
    layCards(world, past[n + 1], gripsOf(past[n + 1]));
    live(world, step, 0.2);
    const card = last(past[n + 1][moves[n][1]]);
    expect([thing.alone?.birds.map((bird) => bird.card), world.cards[card].aloft]).toEqual([[card], true]);
    const { x, y } = world.cards[card].to;
    touchCards(world, 1, x + 5, y + 5);
    live(world, step, 0.1);
    expect([thing.alone, world.cards[card].aloft]).toEqual([undefined, false]);
  });

  test.each([30, 60, 120])('a finger lets them rise, and all come home, at %i steps a second', (rate) => {
    const open = last(past);
    const world: World = newWorld(places, open, gripsOf(open), [], false);
    const thing = STARLINGS.make(open, places, false);
    let highest = room.height;
    const step = (now: World, dt: number) => {
      stepCards(now, dt);
      if (STARLINGS.step(thing, dt, now)) now.moving = true;
      for (const { y, up } of thing.flock?.birds ?? []) highest = Math.min(highest, y - 0.3 * up);
    };
    live(world, step, 2, { rate });
    expect(world.taken).toBe(true);
    touchCards(world, 1, 30, room.bottom - 20); // nothing lies there
    const seen: CardEvent[] = [];
    for (let way = 0; way < 20; way++) {
      moveCards(world, 1, 30 + way * 16, places.places[COLUMNS[0]].y + 30);
      seen.push(...live(world, step, 0.05, { rate }));
    }
    leaveCards(world, 1);
    const event = world.events.splice(0).at(-1) as Extract<CardEvent, { what: 'tap' }>;
    const won = play(open, tapped(open, event.pile, event.index) as Move) as Piles;
    layCards(world, won, gripsOf(won));
    seen.push(...settle(world, step, restingCards, 20, rate));
    const out = open.flat().length - open.slice(0, 4).flat().length;
    expect(seen.filter(({ what }) => what === 'land')).toHaveLength(out);
    expect(last(seen)).toEqual({ what: 'stands' });
    expect(highest).toBeGreaterThan(room.top); // above are the window's own words
    expect(world.cards.filter(({ pile, x, to }) => pile >= 0 && x !== to.x)).toEqual([]);
  });
});
