import { newPuzzle } from '../../shared/puzzle/puzzle';
import { hintsFor, MINES, opening, wokenIn } from './game';
import { crossesOf, type Kind, layDown, walk } from './ground';
import { pictureOf } from './pictures';

const GARDENS = 200;

test('nobody ever has to guess, and grades ask for different thoughts', () => {
  const asked = (['ten', 'pairs', 'crosses', 'picture'] as const).map((kind: Kind) => {
    const seen = { two: 0, partner: 0 };
    for (let n = 0; n < GARDENS; n++) {
      const crosses = crossesOf(kind, `${n}`);
      const first = (n * 37) % 80;
      const steps = walk({ kind, crosses, bees: layDown(kind, `${n}`, crosses, first) }, first);
      if (!steps) throw new Error(`${kind} ${n} needs a guess`);
      if (steps.has('two')) seen.two++;
      if (steps.has('partner')) seen.partner++;
    }
    return seen;
  });
  expect(asked[0]).toEqual({ two: 0, partner: 0 });
  expect(asked[1].partner).toBe(GARDENS);
  expect(asked[2].two).toBeGreaterThan(0.9 * GARDENS);
});

test('wherever one begins, bees can lie in a picture, and not always in the same', () => {
  const seen = new Set<string | undefined>();
  for (let first = 0; first < 80; first++) for (const seed of ['a', 'b']) seen.add(pictureOf(layDown('picture', seed, [], first)));
  expect(seen).not.toContain(undefined);
  expect(seen.size).toBeGreaterThan(3);
});

const open = (kind: Kind = 'ten', kept = {}) => newPuzzle(MINES, { kind, ...kept }, () => {}, { jars: [] });

test.each<Kind>(['ten', 'pairs', 'crosses', 'picture'])('hints alone lead to the morning: %s', (kind) => {
  const puzzle = open(kind);
  puzzle.move(opening(puzzle.now().table, 33));
  for (let n = 0; n < 200 && !puzzle.now().done; n++) {
    const move = hintsFor(puzzle.now().table).at(-1)?.move;
    if (!move || !puzzle.move(move)) throw new Error('no way on');
  }
  expect(puzzle.now().done).toBe(true);
  expect(wokenIn(puzzle.now().table)).toEqual([]);
});

test('a woken bee is no end, a flag holds its sod, a wrong flag is found, and all of it can be taken back', () => {
  const puzzle = open();
  puzzle.move(opening(puzzle.now().table, 0));
  const { bees, open: first } = puzzle.now().table;
  puzzle.move(['flag', bees[0]]);
  expect(puzzle.move(['open', bees[0]])).toBe(false);
  puzzle.move(['open', bees[1]]);
  expect(wokenIn(puzzle.now().table)).toEqual([bees[1]]);
  expect(puzzle.now().done).toBe(false);
  const free = first.findIndex((is, cell) => !is && !bees.includes(cell));
  puzzle.move(['flag', free]);
  expect(hintsFor(puzzle.now().table).at(-1)?.move).toEqual(['flag', free]);
  puzzle.undo(4);
  expect(puzzle.now().table.bees).toEqual([]);
});

test('a broken save opens', () => {
  const begun = { ten: { kind: 'ten', n: 0, day: '', start: { kind: 'ten' }, moves: [['open', 3]] } };
  expect(open('ten', { begun }).now().table.open).not.toContain(true);
});
