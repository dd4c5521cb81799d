import { leaveCards, moveCards, touchCards } from '../../shared/cards/hands';
import type { Piles } from '../../shared/cards/patience';
import { layCards, newWorld, restingCards, stepCards, type World } from '../../shared/cards/world';
import { live, settle } from '../../shared/stage/live.testing';
import { dealOf } from './deals';
import { placesIn } from './places';
import { FREECELL, gripsOf, hostsOf, isWon, tapped } from './rules';
import { solve } from './solver';
import { VILLAGE } from './village';

/** What the table does with an event. */
function answer(piles: Piles, { events }: World) {
  const event = events.splice(0).at(-1);
  if (event?.what === 'tap') return tapped(piles, event.pile, event.index);
  if (event?.what !== 'drop') return;
  const to = event.over.find((pile) => hostsOf(piles, event.from, event.count).includes(pile));
  return to === undefined ? undefined : ([event.from, to, event.count] as const);
}

describe.each([
  { name: 'a small phone', room: { width: 360, height: 640, top: 60, bottom: 580 } },
  { name: 'a tall phone', room: { width: 412, height: 915, top: 60, bottom: 855 } },
  { name: 'a wide window', room: { width: 1280, height: 800, top: 60, bottom: 740 } },
])('on $name', ({ room }) => {
  const places = placesIn(room);

  test('all cards lie inside the room', () => {
    const piles = FREECELL.deal(dealOf('2027-01-03'));
    for (const { x, y } of newWorld(places, piles, gripsOf(piles), [], false).cards) {
      expect(x).toBeGreaterThanOrEqual(0);
      expect(x + places.width).toBeLessThanOrEqual(room.width);
      expect(y).toBeGreaterThan(room.top);
      expect(y + places.height).toBeLessThanOrEqual(room.bottom);
    }
  });

  test('a whole deal is won by hand: cards hang where the finger is, and go where it lets them go', () => {
    let piles = FREECELL.deal(dealOf('2027-01-03'));
    const world = newWorld(places, piles, gripsOf(piles), [], false);
    const village = VILLAGE.make(piles, places, false);
    for (const [from, to, count] of solve(piles, 4000) ?? []) {
      const card = piles[from][piles[from].length - count];
      const lying = world.cards[card];
      const under = piles[to].at(-1);
      const goal = under === undefined ? places.places[to] : world.cards[under];
      // A finger takes it near its upper edge, where it can be seen below others.
      const [x, y] = [lying.x + 0.3 * places.width, lying.y + 0.2 * places.width];
      const [dx, dy] = [goal.x - lying.x, goal.y - lying.y];
      touchCards(world, 1, x, y);
      for (let step = 1; step <= 5; step++) {
        moveCards(world, 1, x + (step / 5) * dx, y + (step / 5) * dy);
        live(world, stepCards, 0.05);
      }
      expect([lying.x, lying.y].map(Math.round)).toEqual([goal.x, goal.y].map(Math.round));
      leaveCards(world, 1);
      const move = answer(piles, world);
      expect(move).toEqual([from, to, count]);
      piles = (move && FREECELL.play(piles, move)?.at(-1)) ?? piles;
      layCards(world, piles, gripsOf(piles));
      settle(world, stepCards, restingCards);
    }
    expect(isWon(piles)).toBe(true);
    const seen: string[] = [];
    for (let frame = 0; frame < 120; frame++) {
      VILLAGE.step(village, 1 / 60, world);
      seen.push(...world.events.splice(0).map(({ what }) => what));
    }
    expect(seen).toEqual(['stands']);
  });

  test('a tap finds the card that is seen there, also below others', () => {
    const piles = FREECELL.deal(dealOf('2027-01-03'));
    const world = newWorld(places, piles, gripsOf(piles), [], false);
    for (const pile of [8, 11, 15]) {
      piles[pile].forEach((card, index) => {
        const { x, y } = world.cards[card];
        touchCards(world, 1, x + 0.5 * places.width, y + 0.2 * places.width);
        leaveCards(world, 1);
        expect(world.events.splice(0).at(-1)).toEqual({ what: 'tap', pile, index });
        layCards(world, piles, gripsOf(piles));
        settle(world, stepCards, restingCards);
      });
    }
  });
});
