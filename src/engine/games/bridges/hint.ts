/*
 * Works out the next hint for a table, as sentences to be shown one after another. A loose isle is
 * dealt with first, then a plank too many, and only then does the solver from the maker reason
 * onwards from what is laid, until it finds a plank that must be added. The list is empty when no
 * such step turns up.
 */
import type { Hint } from '../../shared/puzzle/rules';
import { isNought, type Pool, type Way } from './board';
import { type Known, netOf, nextStep, nothingKnown, type Step, solve, take } from './maker';

/**
 * Isles are given by their index. A 'lay' is one stroke and does not say how many planks result:
 * that depends on what lies there and on the kind of pool.
 */
export type Move = readonly ['lay', from: number, to: number] | readonly ['moor'];
/** A pool with what was laid in it: so many planks on each of its ways. */
export type Table = Pool & { ways: readonly Way[]; planks: readonly number[]; moored: boolean };
/** The isles that a sentence of a hint means. */
export type Lit = readonly number[];
type Sentence = Hint<Move, Lit>;

/** How many planks an isle has. */
export const planksAt = ({ ways, planks }: Pick<Table, 'ways' | 'planks'>, isle: number) =>
  ways.reduce((all, { a, b }, n) => (a === isle || b === isle ? all + planks[n] : all), 0);

const many = (planks: number) => (planks === 1 ? 'one more plank' : `${planks} more planks`);

/** Why an isle has no other way to go, said in one sentence. */
function explain({ isles, ways }: Table, { way, why }: Step): Sentence {
  const { a, b } = ways[way];
  if (why.what === 'crossed') return { say: 'No bridge can go here: it would cross another one.', lit: [a, b] };
  if (why.what === 'cut') return { say: 'More planks here would cut these off from all others.', lit: why.isles };
  if (why.what === 'full') return { say: `The ${isles[why.isle][2]} here has no room for more.`, lit: [why.isle] };
  return { say: `The ${isles[why.isle][2]} here needs this bridge.`, lit: [why.isle] };
}

/** Where to look, then why, then what. A plank too many comes first: nothing can be reasoned from it. */
export function hintsFor(table: Table): Sentence[] {
  const { isles, ways, planks, loose, moored, kind } = table;
  if (loose && !moored) {
    return [{ say: 'This isle has broken loose. Pull it to the ring of buoys.', lit: [loose[0]], move: ['moor'] }];
  }
  // Without a solution the planks are compared with themselves, so none counts as wrong.
  const answer = solve(isles, ways)?.planks ?? planks;
  // Too few planks are no mistake, only more than the solution has on that way.
  const wrong = planks.findIndex((laid, n) => laid > answer[n]);
  if (wrong >= 0) {
    const { a, b } = ways[wrong];
    // An isle over its number shows the mistake plainly, say a 3 with 4 planks. If neither end is
    // over, only the way itself can be pointed out.
    const heavy = [a, b].find((isle) => planksAt(table, isle) > isles[isle][2]);
    const first =
      heavy === undefined
        ? { say: 'There is a plank too many between these two.', lit: [a, b] }
        : { say: `This ${isles[heavy][2]} has ${planksAt(table, heavy)} planks.`, lit: [heavy] };
    // Outside a storm a stroke on 2 planks clears them, while a single plank first becomes 2 and
    // then none.
    const more = planks[wrong] === 2 ? 'One more stroke, and they are gone.' : 'Stroke twice more, and they are gone.';
    return [first, { say: kind === 'storm' ? 'Take one away here.' : more, lit: [a, b], move: ['lay', a, b] }];
  }
  const net = netOf(isles, ways);
  const known: Known = nothingKnown(ways);
  // Reasoning starts from the planks already laid, in a copy, so that the table's own list stays
  // untouched.
  known.least = [...planks];
  let last: Step | undefined;
  for (let step = nextStep(net, known); step; step = nextStep(net, known)) {
    const { way, least, why } = step;
    if (!take(known, step)) return [];
    // Such a step gives no plank to draw. It is kept because it may explain why the next one is
    // forced.
    if (!least) {
      last = step;
      continue;
    }
    const { a, b } = ways[way];
    const lay: Sentence = { say: 'So a plank goes from here to here.', lit: [a, b], move: ['lay', a, b] };
    if (why.what === 'cut') return [{ say: 'These would be cut off without one more bridge.', lit: why.isles }, lay];
    if (why.what !== 'needs') return [lay];
    const [, , wants] = isles[why.isle];
    // Counts what is really laid: a 4 with 2 planks needs 2 more.
    const lacks = wants - planksAt(table, why.isle);
    // The last step is told only if its way ends at this very isle; otherwise it would explain
    // nothing about it.
    const reason = last && [ways[last.way].a, ways[last.way].b].includes(why.isle) ? [explain(table, last)] : [];
    return [{ say: `Look at this ${wants}: it needs ${many(lacks)}, and has few ways to go.`, lit: [why.isle] }, ...reason, lay];
  }
  return [];
}

/**
 * The number must be met exactly, so an isle with too many planks is not full either.
 */
export const isFull = (table: Table) => table.isles.every((isle, n) => isNought(isle) || planksAt(table, n) === isle[2]);
