import type { Rand } from '@/kit/numbers/random';
import { conclude } from '../thinking/think';
import type { Rival } from './rivals';
import type { MatchRules, Side } from './rules';

/** Finds a move for whoever sits opposite. */
type Player<Move, Table> = (game: { moves: readonly Move[]; first: Side; table: Table }) => Move;

/** Somebody who thinks as they do in the game. */
export const thinker =
  <Move, Table>({ mind }: Pick<MatchRules<Move, Table>, 'mind'>, who: Rival, random: Rand): Player<Move, Table> =>
  (game) =>
    conclude(mind(who, game, random));

/** Lets `far` sit opposite and `near` on your side, for so many games; how many of them `far` has won and lost. They begin in turn. */
export function contest<Move, Table>(
  { begin, after, turnOf, winnerOf }: MatchRules<Move, Table>,
  near: Player<Move, Table>,
  far: Player<Move, Table>,
  games: number,
) {
  const result = { won: 0, lost: 0 };
  for (let n = 0; n < games; n++) {
    const first = (n % 2) as Side;
    const moves: Move[] = [];
    let table = begin(first);
    // Each thinks of itself as sitting opposite, so one of them sees the same game from the other side.
    let mirrored = begin(first ? 0 : 1);
    for (let turn = turnOf(table); turn !== undefined; turn = turnOf(table)) {
      const move = turn ? far({ moves, first, table }) : near({ moves, first: first ? 0 : 1, table: mirrored });
      const [next, other] = [after(table, move), after(mirrored, move)];
      if (next === undefined || other === undefined) throw new Error(`Not allowed: ${JSON.stringify(move)}`);
      [table, mirrored] = [next, other];
      moves.push(move);
    }
    const winner = winnerOf(table);
    if (winner === 1) result.won++;
    if (winner === 0) result.lost++;
  }
  return result;
}
