import type { MatchNow } from '../../shared/rival/match';
import type { MatchRules } from '../../shared/rival/rules';
import { hide, hunt } from './minds';
import { after, DUCK, type Fleet, isFleetFound, type Move, newTable, SIDE, type Table } from './rules';
import { FLEET } from './sheet';

/** What is kept besides the moves: where your ships are while you still push them about, and what came to light so far. */
export type Own = {
  plan: Fleet | null;
  pulled: boolean;
  drained: number;
  /** Corks of yours in this game that were taken back: they have seen what they saw, and count. */
  back: number;
};
export const OWN: Own = { plan: null, pulled: false, drained: 0, back: 0 };
export type Now = MatchNow<Move, Table, Own>;

/** How many corks you have thrown, with those that were taken back. */
export const corksOf = ({ table, own }: Pick<Now, 'table' | 'own'>) => table.corks[0] + own.back;

/** How many of them count besides, after something was done. */
export function backAfter({ by, table, moves, own }: Now, before: Now) {
  if (by === 'undo') return own.back + Math.max(0, before.table.corks[0] - table.corks[0]);
  return moves.length === 1 ? 0 : own.back;
}

const SHIPS = ['the long ship', 'a ferry', 'a steamer', 'a tug', 'a launch'] as const;
export const shipName = (ship: number) => SHIPS[ship];
export const cellName = (cell: number) => `${'abcdefgh'[cell % SIDE]}${Math.floor(cell / SIDE) + 1}`;

export const SEA: MatchRules<Move, Table> = {
  begin: newTable,
  after,
  turnOf: ({ turn }) => turn,
  winnerOf: ({ fleets, open }) => (isFleetFound(fleets[1], open[1]) ? 0 : 1),
  // biome-ignore lint/correctness/useYield: they make up their minds at once
  *mind(who, { table }, random) {
    const { turn = 1, fleets } = table;
    return fleets[turn] ? hunt(who, table, turn, random) : hide(who, random);
  },
  tell(who, _, { last, turn }) {
    if (!last) return `${who}: all ships are hidden.`;
    const { cell, hit, found } = last;
    const what = hit === DUCK ? 'A duck! Its foam flies off.' : hit < 0 ? 'Water.' : 'Tin.';
    const all = found.map((ship) => `Found ${shipName(ship)}, ${FLEET[ship]} long. Its foam flies off.`);
    return [`${who}: ${cellName(cell)}.`, what, ...all, ...(turn === undefined ? ['That was the last one. Pull the plug.'] : [])].join(' ');
  },
  sides: ['You', 'Your friend'],
  fresh: 'Two tubs of foam.',
};
