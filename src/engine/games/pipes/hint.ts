/*
 * Solves the present board anew for each request and compares the solution with how the pipes lie.
 * The first pipe that differs gives two hints: the reason, then the move itself. A stuck pipe has
 * to be freed before a hint can turn it.
 */
import type { Hint } from '../../shared/puzzle/rules';
import { type Board, beyond, STEPS, turned } from './board';
import { type Settled, solve } from './maker';

export type Move = readonly ['turn', cell: number, quarters: number] | readonly ['free', cell: number];
/** The cells that a sentence of a hint means. */
export type Lit = readonly number[];

const REASONS: Record<Settled['why'], readonly [string, string]> = {
  wall: ['Look at the rim: no pipe may open to the wall.', 'So this one can only lie one way.'],
  neighbours: ['All around this pipe it is clear what is open.', 'So it can only lie one way.'],
  whole: ['Any other way, a part would be cut off from the tap.', 'So this one can only lie like this.'],
};

/** Where to look, then why, then what: the first pipe from the rim inwards that does not lie as it must. */
export function hintsFor(board: Board): Hint<Move, Lit>[] {
  const { sides, stuck, columns, rows } = board;
  // The order in which pipes were settled matters: a reason may rest on pipes settled earlier, and
  // those already lie right when this one is picked.
  const next = solve(board)?.find(({ cell, sides: must }) => sides[cell] !== must);
  if (!next) return [];
  const { cell, why } = next;
  if (stuck.includes(cell)) {
    return [
      { say: 'Verdigris holds this one, and it has to turn.', lit: [cell] },
      { say: 'Hold it and work it to and fro, until it crumbles free.', lit: [cell], move: ['free', cell] },
    ];
  }
  // Sides of 3 that must become 12 give 6 after one quarter and 12 after two, so the move is 2.
  const quarters = [1, 2, 3].find((by) => turned(sides[cell], by) === next.sides) ?? 1;
  const around = STEPS.map((step) => beyond(columns, rows, cell, step)).filter((near) => near >= 0);
  const [look, so] = REASONS[why];
  return [
    { say: look, lit: why === 'neighbours' ? around : [cell] },
    { say: so, lit: [cell], move: ['turn', cell, quarters] },
  ];
}
