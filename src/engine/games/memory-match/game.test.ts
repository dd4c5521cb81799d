import { live, settle } from '../../shared/stage/live.testing';
import { MEMORY, nameOf, RHYTHMS, type Start, type Table } from './game';
import { layCards, perchOf, placeOf } from './places';
import { isStill, leaveCards, newMemory, openCard, pairUp, stepMemory, touchCards, tremble } from './sim';

test.each(MEMORY.kinds)('%s: every card has one twin, is called as no other pair, and all fly', (kind) => {
  for (let n = 0; n < 20; n++) {
    let table = MEMORY.begin(MEMORY.make(kind, n, '') as Start) as Table;
    expect(new Set(table.cards.map((_, card) => nameOf(table, card))).size).toBe(table.cards.length / 2);
    for (const [at, card] of table.cards.entries()) {
      const twin = table.cards.indexOf(card, at + 1);
      if (twin > 0) for (const one of [at, twin]) table = MEMORY.after(table, one) as Table;
    }
    expect([MEMORY.isDone(table), table.turns]).toEqual([true, table.cards.length / 2]);
  }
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

describe.each([
  [360, 640],
  [412, 915],
  [915, 412],
])('in a window of %d by %d', (width, height) => {
  test.each([12, 16, 20])('%d cards are as wide as a thumb, and lie between the vine and the words', (count) => {
    const places = layCards(count, { width, height });
    expect(places.size).toBeGreaterThan(height > width ? 56 : 30);
    for (let n = 0; n < count; n++) {
      const { x, y } = placeOf(places, n);
      const half = places.size / 2;
      expect(x - half > 0 && x + half < width && y + half < height - 56).toBe(true);
      expect(y - half).toBeGreaterThan(perchOf(places, 0, count / 2).y);
      const world = newMemory(Array(count).fill(0), places);
      touchCards(world, 1, x, y);
      leaveCards(world);
      expect(world.events).toEqual([{ what: 'turned', n }]);
    }
  });
});

test('each card trembles in its own way, with pauses that a hand can feel', () => {
  const felt = RHYTHMS.map((rhythm) => {
    const world = newMemory([0, 0], layCards(12, { width: 360, height: 640 }));
    tremble(world, 0, rhythm);
    let last = -1;
    const gaps: string[] = [];
    for (let frame = 0; frame < 180; frame++) {
      for (const event of live(world, stepMemory, 1 / 60)) {
        if (event.what !== 'tick') continue;
        const gap = (frame - last) / 60;
        // The phone's motor leaves out what comes within 70 ms, and takes what comes within 300 for one run.
        if (last >= 0) expect(event.first ? gap > 0.3 : gap > 0.07).toBe(true);
        last = frame;
        gaps.push(event.first ? '|' : '~');
      }
    }
    return gaps.join('');
  });
  expect(new Set(felt).size).toBe(RHYTHMS.length);
});

test('an open card says again what it has said, and that is no turn', () => {
  const world = newMemory([0, 1], layCards(12, { width: 360, height: 640 }));
  openCard(world, 0);
  live(world, stepMemory, 1);
  touchCards(world, 1, world.cards[0].x, world.cards[0].y);
  leaveCards(world);
  expect(world.events).toEqual([{ what: 'again', n: 0 }]);
});

test.each([
  ['stray', []],
  ['turn', []],
  ['file', []],
  ['choir', [0, 1, 2, 3, 4, 5]],
  ['breathe', [0, 1, 2, 3, 4, 5]],
] as const)('when all have flown they dance in sight: %s', (dance, singers) => {
  const kinds = [0, 0, 1, 1, 2, 2, 3, 3, 4, 4, 5, 5];
  const world = newMemory(kinds, layCards(12, { width: 360, height: 640 }), false, kinds, dance);
  for (const n of [0, 2, 4, 6, 8, 10]) pairUp(world, n, n + 1);
  for (const card of world.cards) Object.assign(card, { open: true, angle: Math.PI });
  const events = settle(world, stepMemory, ({ flown }) => flown > 2.5, 40);
  for (let frame = 0; frame < 720; frame++) {
    events.push(...live(world, stepMemory, 1 / 60));
    for (const { x, y } of world.flutters) expect(x > 0 && x < 360 && y > 60 && y < 580).toBe(true);
  }
  expect(events.flatMap((event) => (event.what === 'sings' ? [event.n] : []))).toEqual(singers);
});
