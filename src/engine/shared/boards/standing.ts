import type { MatchNow } from '../rival/match';
import type { Guest } from '../rival/rivals';
import type { MatchRules } from '../rival/rules';
import type { Place } from './carry';
import type { Begun, Change, Stand, Standing, Things, Way } from './play';
import type { Grid } from './table';

/** What the games on boards keep besides their moves: whether hands have been shaken on a game, who has left wool on the rim, a row of hops that is not at its end, and whether the ring on the thread was ever slid. */
export type Shaken = { shaken: boolean; wool: readonly number[]; begun?: Begun; slid?: boolean };
/** So much wool finds room there; the oldest makes way. */
export const MOST_WOOL = 21;
export const UNSHAKEN: Shaken = { shaken: false, wool: [] };
export type Now<Move, Table> = MatchNow<Move, Table, Shaken>;

/** How the moves of a game are things that are carried over a board. */
export type Carrying<Move, Table> = {
  rules: MatchRules<Move, Table>;
  grid: Grid;
  things: Things;
  /** Where each thing is. */
  standsOf: (table: Table) => readonly Stand[];
  /** What the one whose turn it is may do. */
  waysOf: (table: Table) => readonly { move: Move; way: Way }[];
  /** How a move is carried out. */
  wayOf: (table: Table, move: Move) => Way;
  /** Things that something is up with. */
  callsOf: (table: Table) => readonly number[];
  /** Where the last move began and ended. */
  lastOf: (table: Table) => readonly Place[];
};

const ARMS: readonly Guest[] = ['dog', 'cat', 'owl'];

/** `knot` is where a lost game tipped, or -1. */
export function standingOf<Move, Table>(game: Carrying<Move, Table>, now: Now<Move, Table>, knot: number): Standing {
  const { table, line, past, thinks, over, winner, seat, own } = now;
  return {
    stands: game.standsOf(table),
    ways: thinks || over ? [] : game.waysOf(table).map(({ way }) => way),
    calls: over ? [] : game.callsOf(table),
    last: game.lastOf(table),
    line: line.length - 1,
    ahead: line.length - past.length,
    knot,
    guest: ARMS.indexOf(seat.guest),
    thinks,
    over,
    shaken: over && own.shaken,
    begun: Array.isArray(own.begun?.path) ? own.begun : undefined,
    won: over && winner !== undefined,
    wool: Array.isArray(own.wool) ? own.wool.filter((who) => who >= 0 && who < 4).slice(-MOST_WOOL) : [],
  };
}

/** What the board has to show of what was done. */
export function changeOf<Move, Table>(game: Carrying<Move, Table>, now: Now<Move, Table>, before: Now<Move, Table>, knot: number): Change {
  const next = standingOf(game, now, knot);
  if (now.by !== 'move') return { how: 'stand', next };
  const paw = before.turn === 1 && now.seat.guest !== 'friend';
  return { how: 'move', way: game.wayOf(before.table, now.moves[now.moves.length - 1]), paw, next };
}

/** What the board shows while the thread runs: the game goes back as quickly as it does. */
export function lookOf<Move, Table>(
  game: Carrying<Move, Table>,
  { line, past }: Now<Move, Table>,
  move: number,
  led: boolean,
): Change | undefined {
  if (!line[move] || (!led && line.length === past.length)) return;
  return { how: 'look', stands: game.standsOf(line[move]) };
}
