import type { MatchNow } from '../../shared/rival/match';
import type { MatchRules } from '../../shared/rival/rules';
import { hide, hunt } from './minds';
import { after, DUCK, type Fleet, isFleetFound, type Move, newTable, SIDE, type Table } from './rules';
import { FLEET } from './sheet';

/** What is kept besides the moves: where your ships are while you still push them about, and what came to light so far. */
export type Own = { plan: Fleet | null; pulled: boolean; drained: number };
export const OWN: Own = { plan: null, pulled: false, drained: 0 };
export type Now = MatchNow<Move, Table, Own>;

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
    const all = found.map((ship) => `Found ${shipName(ship)}, ${FLEET[ship]} long.`);
    return [`${who}: ${cellName(cell)}.`, what, ...all, ...(turn === undefined ? ['That was the last one. Pull the plug.'] : [])].join(' ');
  },
  sides: ['You', 'Your friend'],
  fresh: 'Two tubs of foam.',
};
