import { pick } from '@/kit/numbers/random';
import type { Place } from '../../shared/boards/carry';
import { MANCALA as GRID, HOLLOWS } from '../../shared/boards/grids';
import type { Way } from '../../shared/boards/play';
import type { Carrying } from '../../shared/boards/standing';
import { MINDS, type Rival } from '../../shared/rival/rivals';
import type { MatchRules, Side } from '../../shared/rival/rules';
import { findTipped } from '../../shared/rival/tipped';
import { weigh } from '../../shared/rival/weigh';
import { ALL, COUNT, EACH, hollowsOf, isOwn, type Sown, sow, storeOf, trialOf } from './board';

export type Table = {
  /** The hollow in which each seed lies. */
  at: readonly number[];
  counts: readonly number[];
  turn?: Side;
  /** The handful that led to this. */
  last?: Sown & { from: number; side: Side };
  /** How many handfuls the one who sowed last has sown in one go, and the hollows into which their seeds fell. */
  row: number;
  tune: readonly number[];
  /** The longest of yours: at the end, the flowers open to it. */
  song: readonly number[];
};

const countsOf = (at: readonly number[]) => {
  const counts = Array.from({ length: COUNT }, () => 0);
  for (const hollow of at) counts[hollow]++;
  return counts;
};

const START = Array.from({ length: ALL }, (_, seed) => [...hollowsOf(0), ...hollowsOf(1)][seed >> 2]);

/** After so many handfuls the board is as it is now; it can't be walked back from, so it is made anew. */
function tableAfter(moves: readonly number[], first: Side) {
  let table: Table = MANCALA.begin(first);
  for (const move of moves) table = MANCALA.after(table, move) as Table;
  return table;
}

/** So often the dog takes any hollow. */
const DREAMS = 0.25;
/** Behind by so much, a game is lost. */
const LOST = -70;

/** A move is the place of a hollow on its own side, from 0 to 5. */
export const MANCALA: MatchRules<number, Table> = {
  begin: (first) => ({ at: START, counts: countsOf(START), turn: first, row: 0, tune: [], song: [] }),
  after({ at, counts, turn, row, last, tune, song }, n) {
    if (turn === undefined || !Number.isInteger(n) || n < 0 || n >= EACH) return;
    const hollow = n + 7 * turn;
    if (!counts[hollow]) return;
    const next = [...counts];
    const sown = sow(next, hollow, turn);
    // The first seed of a handful falls first.
    let nth = 0;
    const fallen = at.map((one) => (one === hollow ? sown.falls[nth++] : one));
    const after = fallen.map((one) => {
      if (sown.takes.includes(one)) return storeOf(turn);
      return sown.keeps.includes(one) ? storeOf(isOwn(one, 0) ? 0 : 1) : one;
    });
    const again = last?.side === turn;
    const run = again ? [...tune, ...sown.falls] : sown.falls;
    return {
      at: after,
      counts: next,
      turn: sown.turn,
      last: { ...sown, from: hollow, side: turn },
      row: again ? row + 1 : 1,
      tune: run,
      song: !turn && run.length > song.length ? run : song,
    };
  },
  turnOf: ({ turn }) => turn,
  winnerOf({ counts }) {
    const ahead = counts[storeOf(0)] - counts[storeOf(1)];
    return ahead ? (ahead > 0 ? 0 : 1) : undefined;
  },
  *mind(who: Rival, { table: { counts, turn = 1 } }, random) {
    if (who === 'dog') {
      // The dog takes the fullest, or whatever smells best. But he can count to two, and so he sees when a small handful ends in his store.
      const own = hollowsOf(turn);
      const full = own.filter((n) => counts[n] > 0);
      if (random() < DREAMS) return pick(random, full) - 7 * turn;
      const ends = own.findLast((n) => counts[n] > 0 && counts[n] <= 2 && n + counts[n] === storeOf(turn));
      const most = Math.max(...own.map((n) => counts[n]));
      const fullest = own.filter((n) => counts[n] === most);
      return (ends ?? pick(random, fullest)) - 7 * turn;
    }
    return yield* weigh(trialOf(counts, turn), MINDS[who], random);
  },
  *tipped({ moves, first }) {
    const tables = moves.map((_, n) => tableAfter(moves.slice(0, n), first));
    return yield* findTipped(
      moves.length,
      (n) => tables[n].turn === 0,
      (n) => trialOf(tables[n].counts, 0),
      LOST,
    );
  },
  tell(who, _, { last, turn, counts }) {
    if (!last) return '';
    const { from, falls, takes, side } = last;
    const [seeds, end] = [falls.length, falls[falls.length - 1]];
    const sown = `${who}: ${seeds === 1 ? 'one seed' : `${seeds} seeds`} from ${nameOf(from)}.`;
    const taken = takes.length ? ' That takes those opposite.' : '';
    const again = end === storeOf(side) && turn !== undefined ? ' The last one fell into the store: once more.' : '';
    return `${sown}${taken}${again}${turn === undefined ? ` It is over, ${counts[6]} to ${counts[13]}.` : ''}`;
  },
  sides: ['You', 'Your friend'],
  fresh: 'Four seeds in each hollow.',
};

/** What a hollow is called, counted in the order in which one sows. */
export function nameOf(hollow: number) {
  if (hollow === 6) return 'your store';
  if (hollow === 13) return 'the far store';
  return hollow < EACH ? `your hollow ${hollow + 1}` : `far hollow ${hollow - 6}`;
}

/** Where the seeds of a hollow would fall. */
export const wayFrom = ({ counts }: Table, hollow: number) => sow([...counts], hollow, hollow < 7 ? 0 : 1).falls;

const placeOf = (hollow: number): Place => ({ x: HOLLOWS[hollow].x, z: HOLLOWS[hollow].y });

function wayOf(table: Table, n: number): Way {
  const hollow = n + 7 * (table.turn ?? 0);
  return { thing: table.at.indexOf(hollow), stops: wayFrom(table, hollow).map(placeOf), takes: [] };
}

/** Seeds are no things that are carried one by one: of each, a board only has to know in which hollow it lies. */
export const SEEDS: Carrying<number, Table> = {
  rules: MANCALA,
  grid: GRID,
  things: { things: [], tall: 0 },
  standsOf: ({ at }) => at.map((hollow) => ({ ...placeOf(hollow), kind: hollow })),
  waysOf: (table) => {
    const { turn, counts } = table;
    if (turn === undefined) return [];
    return [0, 1, 2, 3, 4, 5].filter((n) => counts[n + 7 * turn]).map((move) => ({ move, way: wayOf(table, move) }));
  },
  wayOf,
  callsOf: () => [],
  lastOf: () => [],
};
