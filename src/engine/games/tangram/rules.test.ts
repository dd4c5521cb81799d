import { conclude } from '../../shared/thinking/think';
import { FIGURES } from './figures';
import { canBeFilled } from './fitting';
import { cornersOf, EIGHTH, KINDS as PIECES } from './pieces';
import { type Kind, type Move, type Start, TANGRAM, type Table } from './rules';
import { liesIn, meet } from './touching';

const begin = (kind: Kind, n: number) => TANGRAM.begin(TANGRAM.make(kind, n, '') as Start) as Table;

test.each(FIGURES.map((figure) => [figure.name, figure] as const))(
  'the seven lie side by side in the %s, and hang together',
  (_, { lying }) => {
    const outlines = lying.map(([x, y, eighth, over = false], kind) => cornersOf(PIECES[kind], x, y, eighth * EIGHTH, over, 1, []));
    const meeting = { deep: 0, x: 0, y: 0 };
    const near = outlines.map((one, n) => outlines.flatMap((other, m) => (n !== m && touches(one, other) ? [m] : [])));
    for (let n = 0; n < 7; n++)
      for (let m = 0; m < n; m++) expect(meet(outlines[n], outlines[m], meeting) && meeting.deep > 0.02).toBe(false);
    const found = [0];
    for (const one of found) for (const next of near[one]) if (!found.includes(next)) found.push(next);
    expect(found).toHaveLength(7);
  },
);

/** Whether a corner of one lies on the other. */
function touches(one: readonly number[], other: readonly number[]) {
  const lies = (a: readonly number[], b: readonly number[]) =>
    a.some((x, n) => n % 2 === 0 && liesIn([b], [x, a[n + 1]], x, a[n + 1], 0.03));
  return lies(one, other) || lies(other, one);
}

test('whoever follows the hints fills two hundred shadows, also after a piece was laid elsewhere', () => {
  for (let n = 0; n < 200; n++) {
    let table = begin('shadow', n);
    if (n % 2) table = TANGRAM.after(table, ['lay', 3, [0.3, 0.4, 2]]) as Table;
    for (let moves = 0; moves < 12 && !TANGRAM.isDone(table); moves++) {
      const hints = TANGRAM.hints?.([table]) as readonly { move?: Move }[];
      table = TANGRAM.after(table, hints[hints.length - 1].move as Move) as Table;
    }
    expect(TANGRAM.isDone(table)).toBe(true);
  }
});

test('it is noticed when the last ones do not fit any more', () => {
  const table = begin('shadow', 0);
  const { lying } = FIGURES[0];
  const laid = lying.map((at, kind) => (kind < 5 ? at : null));
  expect(conclude(canBeFilled({ ...table, laid }))).toBe(true);
  // The small one lies where the square has to be.
  const wrong = laid.map((at, kind) => (kind === 3 ? ([0, -10 / 3, 0] as const) : at));
  expect(conclude(canBeFilled({ ...table, laid: wrong }))).toBe(false);
});

test('every fifth shadow is followed by one’s own figure', () => {
  let [kind, shadows]: [Kind, number] = ['shadow', 0];
  const rounds = Array.from({ length: 12 }, () => {
    const now = kind;
    kind = TANGRAM.kindAfter?.(kind, kind === 'shadow' ? shadows++ : 0) ?? kind;
    return now === 'own';
  });
  expect(rounds.flatMap((own, n) => (own ? [n + 1] : []))).toEqual([6, 12]);
});
