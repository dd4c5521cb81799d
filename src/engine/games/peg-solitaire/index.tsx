import { dayKey } from '@/kit/time/days';
import type { OpenGame } from '../../open';
import { type Playing, type Puzzle, PuzzleGame } from '../../shared/puzzle/PuzzleGame';
import { useThought } from '../../shared/thinking/useThought';
import { type BoardArt, drawBoard, freeBoard, paintBoard } from './art';
import { describe, MARBLES, NO_GOLD, type Own } from './game';
import { KNOWN } from './hint';
import { HOLLOWS, MIDDLE, NEAR_CUP } from './hollows';
import { hopsOf, type Kind, type Move, type Table } from './rules';
import { choose, drop, gild, grieve, hands, lay, stepBoard, throwIn, tip, turn } from './sim';
import { noWay } from './solver';
import { answer, PEG_SOUNDS } from './sounds';
import { BOARDS, INK, wordsFor } from './words';
import { type Board, CUP_AT, newBoard, type Place, placeBoard } from './world';

/** `lost`: no way leads to the last one any more. `picked`: chosen by a tap. */
type Seen = { lost: boolean; picked?: number };

/** Where one is left, and the others can be tipped out of the groove. */
const isTipped = (kind: Kind) => kind !== 'back' && kind !== 'tea';

/** After the hollows there are three things more that a hand can do. */
const [GATE, LEFT, RIGHT, TEA, BOARD] = [33, 34, 35, 36, 37];

/** The board after it was tipped: all that were there have leapt back. */
const full = ({ on, waiting, ...table }: Table): Table => ({
  ...table,
  on: HOLLOWS.map((_, n) => n)
    .filter((n) => n !== MIDDLE)
    .slice(0, on.length + waiting),
  waiting: 0,
});

/** Marbles that hop over each other until one is left. */
const PEGS: Puzzle<typeof MARBLES, Place, Board, BoardArt, Own, Seen> = {
  rules: MARBLES,
  own: NO_GOLD,
  seen: { lost: false },
  sounds: PEG_SOUNDS,
  place: placeBoard,
  busy: ({ y, unit, toolsTop }) => ({ top: y - 4.7 * unit, bottom: Math.min(toolsTop, y + 4.9 * unit) }),
  paint: paintBoard,
  artOf: () => 'board',
  free: freeBoard,
  make({ table, done, own }, place, still) {
    const { kind } = table;
    const tipped = done && isTipped(kind) && own.tipped;
    const board = newBoard(tipped ? full(table) : table, own.gold, place, still);
    const long = 9; // all that follows the last hop is over
    if (tipped) board.tipped = long;
    else if (done && isTipped(kind)) board.last = long;
    else if (done) board.ends = long;
    return board;
  },
  step: stepBoard,
  draw: drawBoard,
  hands,
  hear(event, { tell, move, layBack, stands, see, remember }, { table, own }) {
    answer(event, tell);
    const did = (what: Move) => move(what) || layBack();
    if (event.what === 'hops') did(['hop', event.from, event.to]);
    if (event.what === 'gate') did(['throw']);
    if (event.what === 'turned') did(['turn', event.way]);
    if (event.what === 'plops') did(['drop']);
    if (event.what === 'picked') see({ picked: event.hollow });
    if (event.what !== 'over') return;
    if (isTipped(table.kind) && !own.tipped) remember({ tipped: true });
    stands();
  },
  show({ table, by, moves }, { act, tell }, byHand) {
    if (table.kind === 'cross' && !hopsOf(table).length) tell.best({ score: table.on.length, lower: true });
    if (byHand || by === 'open') return;
    if (by === 'move' && moves[moves.length - 1][0] === 'drop') act(drop);
    else act(lay, table.on, table.rosy);
  },
  finish({ table, own }, { act, remember }) {
    const today = dayKey();
    const gilds = isTipped(table.kind) && own.day !== today;
    if (gilds) act(gild);
    remember({ tipped: false, ...(gilds ? { gold: own.gold + 1, day: today } : {}) });
  },

  spots({ table, done, own, seen: { picked } }, { x, y, unit }) {
    const at = (across: number, down: number) => ({ x: x + across * unit, y: y + down * unit, width: unit });
    if (done) return isTipped(table.kind) && !own.tipped ? [{ n: BOARD, label: 'Tip the board', x, y, width: 8 * unit }] : [];
    const more = {
      gate: [{ n: GATE, label: 'Throw a marble through the gate', ...at(0, -4.1) }],
      disc: [
        { n: LEFT, label: 'Turn the middle to the left', ...at(-2.6, -2.6) },
        { n: RIGHT, label: 'Turn the middle to the right', ...at(2.6, -2.6) },
      ],
      tea: [{ n: TEA, label: 'Flick the last one into the tea', ...at(CUP_AT.x, CUP_AT.y) }],
    };
    const hollows = HOLLOWS.map((hollow, n) => ({ label: describe(table, n), selected: n === picked, ...at(hollow.x, hollow.y) }));
    return [...hollows, ...(more[table.kind as keyof typeof more] ?? [])];
  },
  press(n, { act, say }, { table: { on } }) {
    if (n < GATE) act(choose, n);
    else if (n === GATE) act(throwIn);
    else if (n === BOARD) act(tip);
    else if (n !== TEA) act(turn, n === LEFT ? -1 : 1);
    else if (on.length === 1 && on[0] === NEAR_CUP) act(drop);
    else say('It has to be the last one, in row 1, column 5.');
  },
  ink: (dark) => INK[dark ? 'dark' : 'light'],
  lesson: 'Pull a marble over its neighbour. One should be left.',
  words: ({ table, done, past, n, own, seen }) =>
    done && isTipped(table.kind) && !own.tipped ? undefined : wordsFor(table, done, past.length === 1, n, seen.lost, !hopsOf(table).length),
  asks: ({ table, done, own }) => (done && isTipped(table.kind) && !own.tipped ? 'Now tip the board: drag its rim.' : undefined),
  another: 'New board',
  kinds: BOARDS,
};

/** Looks ahead after each hop: the rosy one goes dull as soon as nobody can be the last any more. */
function Foresight({ table, done, act, see }: { table: Table; done: boolean } & Pick<Playing<Move, Board, Own, Seen>, 'act' | 'see'>) {
  useThought(
    table,
    () => (done || (table.kind === 'cross' && table.on.length > KNOWN) ? undefined : noWay(table)),
    (lost = false) => {
      see({ lost });
      act(grieve, lost);
    },
  );
  return null;
}

export default function PegSolitaire(game: OpenGame) {
  return (
    <PuzzleGame game={game} puzzle={PEGS}>
      {({ act, see }, { table, done }) => <Foresight table={table} done={done} act={act} see={see} />}
    </PuzzleGame>
  );
}
