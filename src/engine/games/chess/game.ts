import { clamp, pick } from '@/kit/numbers/random';
import type { Place } from '../../shared/boards/carry';
import { CHESS as GRID } from '../../shared/boards/grids';
import type { Stand, Way } from '../../shared/boards/play';
import type { Carrying } from '../../shared/boards/standing';
import { MINDS } from '../../shared/rival/rivals';
import type { MatchRules, Side } from '../../shared/rival/rules';
import { findTipped } from '../../shared/rival/tipped';
import { judge, type Mind, WON, weigh } from '../../shared/rival/weigh';
import {
  BISHOP,
  type Colour,
  colourOf,
  type Eyes,
  KING,
  KNIGHT,
  kindOf,
  moveOf,
  nameOf,
  nameOfSquare,
  newBoard,
  PAWN,
  type Position,
  pieceOf,
  ROOK,
  SLIGHT,
  squareOf,
} from './board';

/** One of the 32: where it stands, or less than 0 once it is taken; and what it is by now. */
type Man = { at: number; kind: number };
type End = 'mate' | 'stuck' | 'repeated' | 'quiet' | 'bare';
export type Table = {
  position: Position;
  /** White's 16, then black's. */
  men: readonly Man[];
  /** Who has white, and begins. */
  white: Side;
  /** What stood there since the last move that can't be undone: the third time is a draw. */
  seen: readonly string[];
  check: boolean;
  end?: End;
  last?: string;
};

/** Here it takes longer to look at a position than at other tables: the owl would keep you waiting. */
const MOST = 15_000;

const ROW = [ROOK, KNIGHT, BISHOP, 4, KING, BISHOP, KNIGHT, ROOK];
export const MEN: readonly Man[] = [0, 1].flatMap((colour) => [
  ...ROW.map((kind, file) => ({ at: colour ? 56 + file : file, kind })),
  ...ROW.map((_, file) => ({ at: (colour ? 48 : 8) + file, kind: PAWN })),
]);
export const colourOfMan = (man: number): Colour => (man < 16 ? 0 : 1);

const START: Position = {
  cells: Array.from({ length: 64 }, (_, square) => {
    const man = MEN.findIndex(({ at }) => at === square);
    return man < 0 ? 0 : pieceOf(colourOfMan(man), MEN[man].kind);
  }),
  turn: 0,
  castling: 15,
  passed: -1,
  quiet: 0,
};

/** Two positions are the same if everybody could do the same in them. */
function nameOfPosition({ cells, turn, castling, passed }: Position, board: ReturnType<typeof newBoard>) {
  const taking = passed >= 0 && board.moves().some((move) => nameOf(move).slice(2) === nameOfSquare(passed) && isPawn(cells, move));
  return `${cells.join('')}${turn}${castling}${taking ? passed : ''}`;
}
const isPawn = (cells: readonly number[], move: number) => kindOf(cells[squareOf(nameOf(move))]) === PAWN;

/** With so little left nobody can be mated. */
function isBare(cells: readonly number[]) {
  const left = cells.flatMap((piece, square) => (piece && kindOf(piece) !== KING ? [{ kind: kindOf(piece), square }] : []));
  const shade = ({ square }: { square: number }) => ((square >> 3) + square) % 2;
  if (left.length < 2) return left.every(({ kind }) => kind === KNIGHT || kind === BISHOP);
  return left.every((one) => one.kind === BISHOP && shade(one) === shade(left[0]));
}

function tableOf(board: ReturnType<typeof newBoard>, men: readonly Man[], white: Side, before: readonly string[], last?: string): Table {
  const position = board.position();
  const name = nameOfPosition(position, board);
  const seen = position.quiet ? [...before, name] : [name];
  const check = board.isCheck();
  const end: End | undefined = !board.moves().length
    ? check
      ? 'mate'
      : 'stuck'
    : seen.filter((one) => one === name).length > 2
      ? 'repeated'
      : position.quiet >= 100
        ? 'quiet'
        : isBare(position.cells)
          ? 'bare'
          : undefined;
  return { position, men, white, seen, check, end, last };
}

/** Where a pawn is taken that has passed the square where it could have been. */
const preyOf = ({ cells, passed }: Position, from: number, to: number) =>
  kindOf(cells[from]) === PAWN && to === passed ? to + (to < 32 ? 8 : -8) : to;

/** All that a move changes: who goes where, who is taken, and what a pawn becomes. */
function movedMen({ men, position }: Table, move: string): readonly Man[] {
  const [from, to] = [squareOf(move), squareOf(move.slice(2))];
  const prey = preyOf(position, from, to);
  const kind = move[4] ? ' nbrq'.indexOf(move[4]) : undefined;
  const castles = kindOf(position.cells[from]) === KING && Math.abs(to - from) === 2;
  const [corner, beside] = to > from ? [to + 1, to - 1] : [to - 2, to + 1];
  const taken = men.filter((man, n) => man.at < 0 && colourOfMan(n) !== position.turn).length;
  return men.map((man) => {
    if (man.at === from) return { at: to, kind: kind ?? man.kind };
    if (man.at === prey) return { ...man, at: -1 - taken };
    return castles && man.at === corner ? { ...man, at: beside } : man;
  });
}

/** For the dog, moves that are worse by so much are just as good. */
const HAPPY = 55;
/** The cat looks less far than at other tables: between the dog and the owl there has to be somebody whom one can beat. */
const CAT: Mind = { weighs: 250, careless: 2.5, hasty: 0.1 };
/** Ahead by so much, she gives it back, as she would let a mouse run; after so many moves she has had enough of that. */
const [PREY, ENOUGH] = [120, 70];
/** Behind by so much, a game is lost. */
const LOST = -260;

function boardAfter(moves: readonly string[], eyes?: Eyes) {
  const board = newBoard(START, eyes);
  board.begin(moves.map(moveOf));
  return board;
}

/** Those moves after which nobody can mate at once; all of them, if there is no such move. */
function* withoutMates(moves: readonly string[], ideas: readonly string[]): Generator<undefined, readonly string[]> {
  const board = boardAfter(moves);
  const safe: string[] = [];
  for (const idea of ideas) {
    const one = board.moves().find((move) => nameOf(move) === idea);
    if (one === undefined) continue;
    board.play(one);
    let mated = false;
    for (const answer of board.moves()) {
      board.play(answer);
      mated ||= !board.moves().length && board.stuck?.() !== 0;
      board.back();
      if (mated) break;
      yield;
    }
    board.back();
    if (!mated) safe.push(idea);
  }
  return safe.length ? safe : ideas;
}

export const CHESS: MatchRules<string, Table> = {
  begin: (first) => tableOf(newBoard(START), MEN, first, []),
  after(table, move) {
    if (typeof move !== 'string') return;
    const board = newBoard(table.position);
    const one = board.moves().find((other) => nameOf(other) === move);
    if (one === undefined) return;
    board.play(one);
    return tableOf(board, movedMen(table, move), table.white, table.seen, move);
  },
  turnOf: ({ position: { turn }, white, end }) => (end ? undefined : ownerOf(turn, white)),
  winnerOf: ({ position: { turn }, white, end }) => (end === 'mate' ? ownerOf((turn ^ 1) as Colour, white) : undefined),
  *mind(who, { moves, table, on }, random) {
    if (who === 'owl') return nameOf(yield* weigh(boardAfter(moves), { ...MINDS.owl, weighs: MOST }, random));
    if (who === 'cat') {
      const ideas = yield* judge(boardAfter(moves), CAT, random);
      const [{ value }] = ideas;
      const plays = value > PREY && moves.length < ENOUGH;
      // Even a mate can wait; but then it comes at once.
      const least = plays ? clamp(value - 400, 0, 500) : value > WON / 2 ? value : value - CAT.careless * SLIGHT;
      return nameOf(
        pick(
          random,
          ideas.filter((idea) => idea.value >= least),
        ).move,
      );
    }
    // The dog never sees a bishop coming. Of what seems good to him, he likes best to ride a horse.
    const ideas = yield* judge(boardAfter(moves, { fond: KNIGHT, blind: BISHOP }), MINDS.dog, random);
    const happy = ideas.filter(({ value }) => value > ideas[0].value - HAPPY).map(({ move }) => nameOf(move));
    // One quick mate is funny; for the next game he has learnt it.
    const good = on ? yield* withoutMates(moves, happy) : happy;
    const rides = good.filter((move) => kindOf(table.position.cells[squareOf(move)]) === KNIGHT);
    return pick(random, rides.length && random() < 0.4 ? rides : good);
  },
  tipped: ({ moves, first }) =>
    findTipped(
      moves.length,
      (n) => n % 2 === first,
      (n) => boardAfter(moves.slice(0, n)),
      LOST,
    ),
  tell(who, move, { men, end, check }) {
    const to = squareOf(move.slice(2));
    const { kind } = men.find(({ at }) => at === to) ?? { kind: PAWN };
    const what = move[4] ? `pawn to ${move.slice(2, 4)}, now a ${KINDS[kind]}` : `${KINDS[kind]} to ${move.slice(2)}`;
    return `${who}: ${what}.${end ? ` ${ENDS[end]}` : check ? ' Check.' : ''}`;
  },
  sides: ['You', 'Your friend'],
  fresh: 'The pieces are set up.',
};

export const ownerOf = (colour: Colour, white: Side): Side => (colour === 0 ? white : white ? 0 : 1);

export const KINDS = ['pawn', 'knight', 'bishop', 'rook', 'queen', 'king'];
export const ENDS: Record<End, string> = {
  mate: 'Checkmate.',
  stuck: 'Stalemate: no move left.',
  repeated: 'The same position, three times.',
  quiet: 'Fifty moves, and nothing taken.',
  bare: 'Too few pieces to win.',
};

/** White sits on your side when you begin; else the board is turned. */
const placeOf = (square: number, white: Side): Place =>
  white ? { x: 7.5 - (square & 7), z: (square >> 3) + 0.5 } : { x: (square & 7) + 0.5, z: 7.5 - (square >> 3) };
export const squareAt = ({ x, z }: Place, white: Side) =>
  white ? 7 - Math.floor(x) + 8 * Math.floor(z) : Math.floor(x) + 8 * (7 - Math.floor(z));

/** Those who are taken sit down in a row beside the board, on the side of whoever took them, and watch. */
const seatOf = (nth: number, taker: Side): Place => (taker ? { x: 0.35 + 0.5 * nth, z: -0.72 } : { x: 0.35 + 0.5 * nth, z: 8.92 });

const standOf = ({ at }: Man, man: number, white: Side) =>
  at < 0 ? seatOf(-1 - at, ownerOf((colourOfMan(man) ^ 1) as Colour, white)) : placeOf(at, white);

export const standsOf = ({ men, white, end, position }: Table): readonly Stand[] =>
  men.map((man, n) => ({
    ...standOf(man, n, white),
    kind: man.kind,
    lies: end === 'mate' && man.kind === KING && colourOfMan(n) === position.turn,
  }));

export function wayOf(table: Table, move: string): Way {
  const { men, position, white } = table;
  const [from, to] = [squareOf(move), squareOf(move.slice(2))];
  const prey = preyOf(position, from, to);
  const taken = men.findIndex(({ at }) => at === prey);
  const seat =
    taken < 0
      ? undefined
      : seatOf(men.filter((man, n) => man.at < 0 && colourOfMan(n) !== position.turn).length, ownerOf(position.turn, white));
  return { thing: men.findIndex(({ at }) => at === from), stops: [placeOf(to, white)], takes: [seat && { thing: taken, ...seat }] };
}

const WORTH = [1, 3, 3, 5, 9, 99];

/** Whether a piece would be lost there: taken by something smaller, or for nothing. */
function isLost(board: ReturnType<typeof newBoard>, to: string, worth: number) {
  for (const taker of board.captures()) {
    if (nameOf(taker).slice(2, 4) !== to) continue;
    const { cells } = board.position();
    const cost = WORTH[kindOf(cells[squareOf(nameOf(taker))])];
    if (cost < worth) return true;
    board.play(taker);
    const avenged = board.captures().some((move) => nameOf(move).slice(2, 4) === to);
    board.back();
    if (!avenged) return true;
  }
  return false;
}

/** What the one whose turn it is may do. A pawn that gets across is asked later what it becomes. */
export function waysOf(table: Table) {
  const { cells } = table.position;
  const board = newBoard(table.position);
  const ways: { move: string; way: Way }[] = [];
  for (const one of board.moves()) {
    const move = nameOf(one);
    if (move[4] && move[4] !== 'q') continue;
    const [from, to] = [squareOf(move), squareOf(move.slice(2))];
    board.play(one);
    const gain = cells[to] ? WORTH[kindOf(cells[to])] : 0;
    const worth = WORTH[kindOf(cells[from])];
    const dread = worth < 99 && worth > gain && isLost(board, move.slice(2, 4), worth);
    board.back();
    ways.push({ move, way: { ...wayOf(table, move), dread } });
  }
  return ways;
}

const BECOMES = [
  { sign: 'q', name: 'A queen', about: 'Nearly always.' },
  { sign: 'n', name: 'A knight', about: 'Checks where no queen could.' },
  { sign: 'r', name: 'A rook', about: 'Modest, and straight ahead.' },
  { sign: 'b', name: 'A bishop', about: 'Somebody has to like them.' },
];

/** A pawn that gets across becomes somebody else. */
export const choicesOf = (_: Table, move: string) =>
  move[4]
    ? { title: 'What does it become?', offers: BECOMES.map(({ sign, ...offer }) => ({ ...offer, move: move.slice(0, 4) + sign })) }
    : undefined;

export const callsOf = ({ men, check, end, position: { turn } }: Table) =>
  check && !end ? [men.findIndex(({ kind }, n) => kind === KING && colourOfMan(n) === turn)] : [];
export const lastOf = ({ last, white }: Table): readonly Place[] =>
  last ? [placeOf(squareOf(last), white), placeOf(squareOf(last.slice(2)), white)] : [];

/** What a screen reader says of a square. */
export function describe({ position: { cells }, white }: Table, place: Place) {
  const square = squareAt(place, white);
  const piece = cells[square];
  return `${nameOfSquare(square)}${piece ? `: ${colourOf(piece) ? 'dark' : 'white'} ${KINDS[kindOf(piece)]}` : ', empty'}`;
}

/** What is tall is heavy. */
const WEIGHTS = [1, 1.5, 1.5, 1.7, 2.2, 2.4];

export const PIECES: Carrying<string, Table> = {
  rules: CHESS,
  grid: GRID,
  things: { things: MEN.map(({ kind }, man) => ({ side: colourOfMan(man), weight: WEIGHTS[kind] })), tall: 0.8, telling: true },
  standsOf,
  waysOf,
  wayOf,
  callsOf,
  lastOf,
};
