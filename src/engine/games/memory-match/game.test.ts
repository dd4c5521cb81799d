import { settle } from '../../shared/stage/live.testing';
import { MEMORY, type Start, type Table } from './game';
import { layCards } from './places';
import { isStill, leaveCards, newMemory, pairUp, stepMemory, touchCards } from './sim';

test.each(MEMORY.kinds)('%s: every card has one twin, and all fly', (kind) => {
  let table = MEMORY.begin(MEMORY.make(kind, 3, '') as Start) as Table;
  for (const [n, card] of table.cards.entries()) {
    const twin = table.cards.indexOf(card, n + 1);
    if (twin > 0) for (const one of [n, twin]) table = MEMORY.after(table, one) as Table;
  }
  expect([MEMORY.isDone(table), table.turns]).toEqual([true, table.cards.length / 2]);
});

test.each([30, 120])('at %d steps a second twins fly to the vine, and then all rests', (rate) => {
  const world = newMemory([0, 0, 1, 1, 2, 2, 3, 3, 4, 4, 5, 5], layCards(12, { width: 360, height: 640 }));
  for (const n of [0, 1]) {
    touchCards(world, 1, world.cards[n].x, world.cards[n].y);
    leaveCards(world);
  }
  expect(world.events.filter(({ what }) => what === 'turned')).toHaveLength(2);
  pairUp(world, 0, 1);
  expect(settle(world, stepMemory, isStill, 60, rate).map(({ what }) => what)).toContain('bloom');
});
