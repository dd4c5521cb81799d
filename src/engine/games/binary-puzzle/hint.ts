import type { Hint } from '../../shared/puzzle/rules';
import { type Cells, lineOf, NONE, nextStep, type Puzzle, type Step, think } from './maker';

/** The cells at which a sentence of a hint points. */
export type Lit = { cells: readonly number[] };
type Sentence = Hint<never, Lit>;

const NAMES = ['0', '1'];
const kindOf = (line: number, side: number) => (line < side ? 'row' : 'column');

function explain({ why, line, is, cells }: Step, side: number): Sentence {
  const [other, mine] = [`${NAMES[1 - is]}s`, `${NAMES[is]}s`];
  const kind = kindOf(line, side);
  if ('by' in why) {
    const where = why.how === 'gap' ? `A gap between two ${other}.` : `Two ${other} side by side.`;
    return { say: `${where} A third would be too many.`, lit: { cells: why.by } };
  }
  if (why.how === 'count') return { say: `It has all its ${side / 2} ${other}. What is left are ${mine}.`, lit: { cells } };
  return {
    say: `This other ${kind} is full, and so far the same. No two may be alike.`,
    lit: { cells: [...lineOf(side, line), ...lineOf(side, why.with)] },
  };
}

/** Where to look, then why, then what. What is wrong comes first: nothing can be reasoned from it. */
export function hintsFor({ side, cells, solution }: Puzzle & { cells: Cells }): Sentence[] {
  const wrong = cells.findIndex((is, cell) => is !== NONE && is !== solution[cell]);
  if (wrong >= 0) {
    return [
      { say: 'One in this row belongs elsewhere.', lit: { cells: lineOf(side, Math.floor(wrong / side)) } },
      { say: `It is this ${NAMES[cells[wrong]]}.`, lit: { cells: [wrong] } },
    ];
  }
  const step = nextStep(think(side, cells));
  if (!step) return [];
  const { line, is } = step;
  const what = step.cells.length > 1 ? `These are ${NAMES[is]}s.` : `Here goes a ${NAMES[is]}.`;
  return [
    { say: line < side ? 'Look along this row.' : 'Look down this column.', lit: { cells: lineOf(side, line) } },
    explain(step, side),
    { say: what, lit: { cells: step.cells } },
  ];
}
