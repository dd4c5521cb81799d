import { type KeptMatch, newMatch } from './match';
import { type MatchRules, sideOpposite } from './rules';

type Heap = { left: number; turn: 0 | 1 };

/** Take one to three; who takes three may go on, and who takes the last has won. */
const HEAP: MatchRules<number, Heap> = {
  begin: (first) => ({ left: 9, turn: first }),
  after: ({ left, turn }, taken) =>
    taken > 0 && taken <= Math.min(3, left) ? { left: left - taken, turn: taken === 3 && left > 3 ? turn : sideOpposite(turn) } : undefined,
  turnOf: ({ left, turn }) => (left ? turn : undefined),
  winnerOf: ({ turn }) => sideOpposite(turn),
  *mind() {
    yield;
    return 1;
  },
  *tipped() {
    yield;
    return 3;
  },
  tell: (who, taken) => `${who}: ${taken}.`,
  sides: ['Left', 'Right'],
  fresh: 'A new heap.',
};

type Kept = Partial<KeptMatch<number, { shaken: number }>>;
let kept: Kept;

function sit(saved: Kept = {}, rules = HEAP) {
  kept = saved;
  const match = newMatch(
    rules,
    saved,
    (next) => (kept = JSON.parse(JSON.stringify(next))),
    { shaken: 0 },
    () => 0,
  );
  match.wake();
  return match;
}

beforeEach(() => jest.useFakeTimers());

test('the one opposite answers after half a second, once your move has come to rest, and then your next one is played', () => {
  const match = sit();
  expect(match.move(2)).toBe(true);
  expect(match.now()).toMatchObject({ thinks: true, says: 'You: 2.' });
  expect(match.move(1)).toBe(true); // the second tap of a double tap
  jest.advanceTimersByTime(450);
  expect(match.move(1)).toBe(false);
  jest.advanceTimersByTime(5000);
  expect(match.now().moves).toEqual([2]);
  match.settled();
  expect(match.now()).toMatchObject({ moves: [2, 1], thinks: false, says: 'The dog: 1.' });

  expect([match.move(9), match.move(3)]).toEqual([false, true]);
  expect(match.now()).toMatchObject({ moves: [2, 1], waits: 3 });
  match.settled();
  expect(match.now()).toMatchObject({ moves: [2, 1, 3], turn: 0, waits: undefined });
});

test('an undo goes back to your turn, also after a reload and to the first move, and then to the game before', () => {
  const seat = { guest: 'dog', won: 0 } as const;
  sit({ game: { moves: [1, 1, 3], first: 0 }, seat }).again();
  const match = sit(kept);
  expect(match.now()).toMatchObject({ moves: [], canUndo: true });
  for (const left of [[1, 1, 3], [1, 1], []]) {
    match.undo();
    expect(match.now().moves).toEqual(left);
  }
  expect(match.now().canUndo).toBe(false);
});

test('what was taken back can be gone to again, also after a reload, until another move is made', () => {
  const moves = [1, 1, 1, 1, 3];
  const match = sit({ game: { moves, first: 0 }, seat: { guest: 'dog', won: 0 } });
  match.goTo(1); // there it was the dog's turn: one stands where one can go on
  expect(match.now()).toMatchObject({ moves: [], turn: 0, line: { length: 6 } });
  const again = sit(kept);
  again.goTo(4);
  expect(again.now()).toMatchObject({ moves: [1, 1, 1, 1], table: { left: 5 }, line: { length: 6 } });
  again.move(2);
  expect(again.now()).toMatchObject({ moves: [1, 1, 1, 1, 2], line: { length: 6 } });
  again.undo();
  expect(again.now().line.map(({ left }) => left)).toEqual([9, 8, 7, 6, 5, 3]);
  expect(sit({ ...kept, ahead: [9] }).now().line).toHaveLength(5);
});

test('a lost game goes back to where it tipped, once that is found', () => {
  const match = sit({ game: { moves: [1, 1, 1, 1, 3, 2], first: 1 }, seat: { guest: 'cat', won: 1 } });
  expect(match.now()).toMatchObject({ over: true, winner: 1 });
  expect(match.now().tipped).toBeUndefined();
  jest.runAllTimers();
  expect(match.now().tipped).toBe(3);
  match.undo();
  expect(match.now()).toMatchObject({ moves: [1, 1, 1], turn: 0, tipped: undefined });
});

test('who is beaten twice makes room for the next, who has lost begins, and whoever is asked over waits until then', () => {
  const won = { moves: [1, 3, 3, 2], first: 1 } as const;
  const match = sit({ game: won, seat: { guest: 'dog', won: 1 } });
  expect(match.now().winner).toBe(0);
  match.again();
  expect(match.now()).toMatchObject({ first: 1, seat: { guest: 'cat', won: 0 }, says: 'A new heap. The cat sits down.' });

  const other = sit({ game: won, seat: { guest: 'dog', won: 0 } });
  other.invite('friend');
  expect(other.now().seat.guest).toBe('dog');
  other.again();
  expect(other.now()).toMatchObject({ seat: { guest: 'friend', won: 0 }, thinks: false });
  other.move(1);
  expect(other.now().says).toBe('Right: 1.');
});

test.each<[string, unknown]>([
  ['nothing', {}],
  ['a move that is not allowed', { game: { moves: [1, 7], first: 0 } }],
  ['moves after the end', { game: { moves: [3, 3, 3, 1], first: 0 } }],
  ['no game at all', { game: 'x', seat: 7, left: { game: { moves: 3, first: 0 } }, own: null }],
])('it opens after %s was kept', (_, saved) => {
  expect(sit(saved as Kept).now()).toMatchObject({ moves: [], seat: { guest: 'dog' }, canUndo: false, own: { shaken: 0 } });
});
