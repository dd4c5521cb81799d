import { type Trial, WON } from '../../shared/rival/weigh';

/** Pawn, knight, bishop, rook, queen, king, as they stand in their picture. */
export const [PAWN, KNIGHT, BISHOP, ROOK, QUEEN, KING] = [0, 1, 2, 3, 4, 5];
export type Colour = 0 | 1;
/** White begins. */
export const [WHITE, BLACK] = [0, 1] as const;

/** How it stands: 64 squares from a1 to h8, each with 1 to 6 for white's pieces, 9 to 14 for black's, or 0. */
export type Position = {
  cells: readonly number[];
  turn: Colour;
  /** Who may still castle: 1 and 2 are white's short and long side, 4 and 8 black's. */
  castling: number;
  /** The square that a pawn has just passed, where it can be taken; or -1. */
  passed: number;
  /** Moves of either side since a pawn moved or something was taken. */
  quiet: number;
};

export const pieceOf = (colour: Colour, kind: number) => kind + 1 + 8 * colour;
export const kindOf = (piece: number) => (piece & 7) - 1;
export const colourOf = (piece: number) => (piece >> 3) as Colour;

// Inside, a row is 16 squares long and only 8 of them exist: whatever leaves the board is then found by a single bit.
const wide = (square: number) => ((square >> 3) << 4) | (square & 7);
const narrow = (square: number) => ((square >> 4) << 3) | (square & 7);
const OFF = 0x88;

/** A move in one number. It says where from, where to, and what a pawn becomes. */
const pack = (from: number, to: number, becomes = 0) => from | (to << 7) | (becomes << 14);

const LEAPS = [31, 33, 14, 18, -31, -33, -14, -18];
const SLANTED = [15, 17, -15, -17];
const STRAIGHT = [1, -1, 16, -16];
const AROUND = [...SLANTED, ...STRAIGHT];
const WAYS = [[], LEAPS, SLANTED, STRAIGHT, AROUND, AROUND];
/** Rights that are lost when something leaves a square or comes there. */
const RIGHTS = new Array<number>(128).fill(15);
for (const [square, lost] of [
  [0, 2],
  [4, 3],
  [7, 1],
  [0x70, 8],
  [0x74, 12],
  [0x77, 4],
])
  RIGHTS[square] = 15 - lost;

/** A slight advantage, where a pawn is worth 100. */
export const SLIGHT = 16;
const WORTH = [100, 325, 335, 500, 940, 0];

/** What a place is worth for a kind, seen from its own side. The last row is for a king when little is left on the board. */
const placed = (kind: number, file: number, rank: number) => {
  const middle = 7 - Math.abs(2 * file - 7) / 2 - Math.abs(2 * rank - 7) / 2;
  if (kind === PAWN) {
    const centre = file === 3 || file === 4 ? [0, -14, 4, 20, 14, 8, 0, 0][rank] : 0;
    return [0, 0, 2, 6, 14, 34, 66, 0][rank] + centre;
  }
  if (kind === KNIGHT) return 9 * middle - 34;
  if (kind === BISHOP) return 5 * middle - 18 - (rank === 0 ? 10 : 0);
  if (kind === ROOK) return (rank === 6 ? 16 : 0) + (file === 3 || file === 4 ? 6 : 0);
  if (kind === QUEEN) return 2 * middle - 8;
  if (kind === KING) return (file === 6 || file === 2 || file === 1 ? 26 : file === 3 || file === 5 ? -12 : 4) - 24 * rank;
  return 9 * middle - 30;
};
/** For each piece and square, and with a plus for white: all that it adds. `LATE` is the difference once the queens have gone. */
const VALUE = Array.from({ length: 15 }, (_, piece) =>
  Array.from({ length: 128 }, (_, square) => {
    const [kind, rank] = [kindOf(piece), piece & 8 ? 7 - (square >> 4) : square >> 4];
    return (piece & 7) === 0 || square & OFF ? 0 : (piece & 8 ? -1 : 1) * Math.round(WORTH[kind] + placed(kind, square & 7, rank));
  }),
);
/** What stands there besides pawns and kings. */
const FORCE = Array.from({ length: 15 }, (_, piece) => ((piece & 7) > 1 ? WORTH[kindOf(piece)] : 0));
const LATE = Array.from({ length: 128 }, (_, square) => {
  const [file, rank] = [square & 7, square >> 4];
  return square & OFF ? [0, 0] : [WHITE, BLACK].map((side) => placed(6, file, rank) - placed(KING, file, side ? 7 - rank : rank));
});

/** Numbers that make a name for each position, without dice: the same every time. */
let seed = 0x2545f491;
const scramble = () => {
  seed ^= seed << 13;
  seed ^= seed >>> 17;
  seed ^= seed << 5;
  return seed;
};
const NAMES = Array.from({ length: 15 }, () => Array.from({ length: 128 }, scramble));
const TURNED = scramble();

export type Board = ReturnType<typeof newBoard>;
/** Somebody who is fond of a kind holds it for worth more than it is, and may not see another kind coming. */
export type Eyes = { fond?: number; blind?: number };

/** A board on which moves are tried, and taken back. */
export function newBoard(position: Position, eyes: Eyes = {}) {
  const cells = new Array<number>(128).fill(0);
  const kings = [0, 0];
  /** What stands there besides pawns and kings, for each side. */
  const force = [0, 0];
  let { turn, castling, quiet } = position;
  let passed = position.passed < 0 ? -1 : wide(position.passed);
  let score = 0;
  let name = 0;
  let repeats = false;
  /** What each move has changed, in lists that only grow. */
  let count = 0;
  const played: number[] = [];
  const taking: number[] = [];
  const before: number[] = [];
  const names: number[] = [];
  const scores: number[] = [];

  // The engine of a phone compiles nothing while it runs: what is called for each position is written for that.
  const fond = eyes.fond === undefined ? -1 : eyes.fond + 1;
  const put = (square: number, piece: number) => {
    const old = cells[square];
    if (old) {
      score -= VALUE[old][square];
      name ^= NAMES[old][square];
      force[old >> 3] -= FORCE[old];
      if ((old & 7) === fond) score += old & 8 ? 90 : -90;
    }
    cells[square] = piece;
    if (!piece) return;
    score += VALUE[piece][square];
    name ^= NAMES[piece][square];
    force[piece >> 3] += FORCE[piece];
    if ((piece & 7) === 6) kings[piece >> 3] = square;
    if ((piece & 7) === fond) score += piece & 8 ? -90 : 90;
  };
  for (let square = 0; square < 64; square++) if (position.cells[square]) put(wide(square), position.cells[square]);
  if (turn) name ^= TURNED;

  /** Whether a side reaches a square. */
  const reached = (square: number, side: number) => {
    const own = side << 3;
    const back = side ? 16 : -16;
    const pawn = own | 1;
    if (cells[square + back - 1] === pawn && !((square + back - 1) & OFF)) return true;
    if (cells[square + back + 1] === pawn && !((square + back + 1) & OFF)) return true;
    const knight = own | 2;
    for (let n = 0; n < 8; n++) {
      const at = square + LEAPS[n];
      if (!(at & OFF) && cells[at] === knight) return true;
    }
    for (let n = 0; n < 8; n++) {
      const step = AROUND[n];
      let at = square + step;
      if (at & OFF) continue;
      if (cells[at] === (own | 6)) return true;
      while (!(at & OFF) && !cells[at]) at += step;
      if (at & OFF) continue;
      const piece = cells[at];
      if (piece === (own | 5) || piece === (own | (n < 4 ? 3 : 4))) return true;
    }
    return false;
  };
  const isCheck = () => reached(kings[turn], turn ^ 1);

  /** Moves and captures that pieces can make, whatever becomes of their king: the best captures first, then what brings something forward. */
  const reach = (captures: boolean) => {
    const good: number[] = [];
    const ranks: number[] = [];
    const fair: number[] = [];
    const poor: number[] = [];
    const own = turn << 3;
    /** The better what is taken and the smaller who takes it, the earlier it is looked at. */
    const add = (move: number, rank: number) => {
      let at = good.length;
      for (; at > 0 && ranks[at - 1] < rank; at--) {
        good[at] = good[at - 1];
        ranks[at] = ranks[at - 1];
      }
      good[at] = move;
      ranks[at] = rank;
    };
    for (let from = 0; from < 120; from++) {
      if (from & 8) {
        from += 7;
        continue;
      }
      const piece = cells[from];
      if (!piece || (piece & 8) !== own) continue;
      const kind = (piece & 7) - 1;
      if (kind === eyes.blind && turn === blindTo && count > thinksFrom) continue;
      if (kind === PAWN) {
        const on = turn ? -16 : 16;
        const one = from + on;
        const last = one >> 4 === (turn ? 0 : 7);
        for (let to = one - 1; to <= one + 1; to += 2) {
          if (to & OFF) continue;
          const other = cells[to];
          if (other ? (other & 8) === own : to !== passed) continue;
          if (last) promote(from, to, captures, add);
          else add(pack(from, to), other ? 10 * WORTH[(other & 7) - 1] : 1000);
        }
        if (cells[one]) continue;
        if (last) promote(from, one, captures, add);
        else if (!captures) {
          const middle = (from & 7) === 3 || (from & 7) === 4;
          (middle ? fair : poor).push(pack(from, one));
          if (from >> 4 === (turn ? 6 : 1) && !cells[one + on]) (middle ? fair : poor).push(pack(from, one + on));
        }
        continue;
      }
      const ways = WAYS[kind];
      const value = VALUE[piece];
      const here = value[from];
      const slides = kind !== KNIGHT && kind !== KING;
      for (let n = 0; n < ways.length; n++) {
        const step = ways[n];
        for (let to = from + step; !(to & OFF); to += step) {
          const other = cells[to];
          if (other) {
            if ((other & 8) !== own) add(from | (to << 7), 10 * WORTH[(other & 7) - 1] - WORTH[kind]);
            break;
          }
          if (!captures) ((turn ? here - value[to] : value[to] - here) > 6 ? fair : poor).push(from | (to << 7));
          if (!slides) break;
        }
      }
      if (kind === KING && !captures && castling & (turn ? 12 : 3)) castle(from, fair);
    }
    if (captures) return good;
    for (let n = 0; n < fair.length; n++) good.push(fair[n]);
    for (let n = 0; n < poor.length; n++) good.push(poor[n]);
    return good;
  };
  const promote = (from: number, to: number, captures: boolean, add: (move: number, rank: number) => void) => {
    add(pack(from, to, QUEEN), 9000);
    if (!captures) for (let kind = KNIGHT; kind < QUEEN; kind++) add(pack(from, to, kind), -900);
  };
  const castle = (from: number, moves: number[]) => {
    const other = turn ^ 1;
    const free = (way: number, squares: number) => {
      for (let n = 1; n <= squares; n++) if (cells[from + n * way]) return false;
      return !reached(from, other) && !reached(from + way, other);
    };
    if (castling & (turn ? 4 : 1) && free(1, 2)) moves.push(from | ((from + 2) << 7));
    if (castling & (turn ? 8 : 2) && free(-1, 3)) moves.push(from | ((from - 2) << 7));
  };

  /** Only those that leave the king safe. Most can't open a line to him, and need no look. */
  const allowed = (captures: boolean) => {
    const moves = reach(captures);
    if (!moves.length) return moves;
    const king = kings[turn];
    const file = king & 7;
    const rank = king >> 4;
    const check = isCheck();
    let safe = 0;
    for (let n = 0; n < moves.length; n++) {
      const move = moves[n];
      const from = move & 127;
      const across = (from & 7) - file;
      const up = (from >> 4) - rank;
      if (check || across === 0 || up === 0 || across === up || across === -up || ((move >> 7) & 127) === passed) {
        play(move);
        const lost = reached(kings[turn ^ 1], turn);
        back();
        if (lost) continue;
      }
      moves[safe++] = move;
    }
    moves.length = safe;
    return moves;
  };

  const play = (move: number) => {
    const from = move & 127;
    const to = (move >> 7) & 127;
    const piece = cells[from];
    const taken = cells[to];
    const kind = piece & 7;
    played[count] = move;
    taking[count] = taken;
    before[count] = castling | ((passed + 1) << 4) | (repeats ? 4096 : 0) | (quiet << 13);
    names[count] = name;
    scores[count] = score;
    count++;
    quiet = taken || kind === 1 ? 0 : quiet + 1;
    put(from, 0);
    put(to, move >> 14 ? (turn << 3) + (move >> 14) + 1 : piece);
    if (kind === 1) {
      if (to === passed) put(to + (turn ? 16 : -16), 0);
      passed = to - from === 32 || from - to === 32 ? (from + to) >> 1 : -1;
    } else {
      passed = -1;
      if (kind === 6 && (to - from === 2 || from - to === 2)) {
        const corner = to > from ? to + 1 : to - 2;
        put((from + to) >> 1, cells[corner]);
        put(corner, 0);
      }
    }
    castling &= RIGHTS[from] & RIGHTS[to];
    turn = (turn ^ 1) as Colour;
    name ^= TURNED;
    repeats = false;
    for (let n = count - 4; n >= 0 && n >= count - quiet; n -= 2) if (names[n] === name) repeats = true;
  };

  const back = () => {
    count--;
    const was = before[count];
    quiet = was >> 13;
    repeats = (was & 4096) !== 0;
    passed = ((was >> 4) & 255) - 1;
    castling = was & 15;
    const move = played[count];
    const from = move & 127;
    const to = (move >> 7) & 127;
    turn = (turn ^ 1) as Colour;
    const piece = move >> 14 ? (turn << 3) + 1 : cells[to];
    put(to, taking[count]);
    put(from, piece);
    if ((piece & 7) === 1 && to === passed) put(to + (turn ? 16 : -16), ((turn ^ 1) << 3) + 1);
    if ((piece & 7) === 6 && (to - from === 2 || from - to === 2)) {
      const corner = to > from ? to + 1 : to - 2;
      const beside = (from + to) >> 1;
      put(corner, cells[beside]);
      put(beside, 0);
    }
    name = names[count];
    score = scores[count];
  };

  /** Whether it may be worth it to take something: not if that is small, and somebody looks after it. */
  const pays = (move: number) => {
    const from = move & 127;
    const to = (move >> 7) & 127;
    return move >> 14 !== 0 || WORTH[(cells[from] & 7) - 1] <= WORTH[Math.max(0, (cells[to] & 7) - 1)] + 20 || !reached(to, turn ^ 1);
  };

  /** For whoever stands better when little is left: the other king belongs to the edge, and one's own beside him. */
  const hunt = () => {
    const [white, black] = kings;
    const lead = force[0] - force[1];
    const lost = lead > 0 ? black : white;
    const edge = Math.abs(2 * (lost & 7) - 7) + Math.abs(2 * (lost >> 4) - 7);
    const apart = Math.abs((white & 7) - (black & 7)) + Math.abs((white >> 4) - (black >> 4));
    return (lead > 0 ? 1 : -1) * (6 * edge - 5 * apart);
  };

  /** From here on somebody thinks: up to here it was played. */
  let thinksFrom = 0;
  /** Whose pieces of one kind are not seen. */
  let blindTo = turn ^ 1;

  const trial: Trial<number> = {
    moves: () => allowed(false),
    play,
    back,
    isOver: () => repeats || quiet >= 100,
    worth() {
      if (repeats || quiet >= 100) return 0;
      let all = score;
      if (force[0] + force[1] < 3200) all += LATE[kings[0]][0] - LATE[kings[1]][1];
      if (Math.abs(force[0] - force[1]) > 400 && (force[0] < 600 || force[1] < 600)) all += hunt();
      return turn ? -all : all;
    },
    slight: SLIGHT,
    urgent: () => allowed(true).filter(pays),
    stuck: () => (isCheck() ? -WON : 0),
  };

  return {
    ...trial,
    isCheck,
    captures: () => allowed(true),
    /** Whether a square can be reached by the one whose turn it is. */
    reaches: (square: number) => reached(wide(square), turn),
    /** Plays on from what has been played before, so that it is known what repeats. */
    begin(moves: readonly number[]) {
      moves.forEach(play);
      thinksFrom = count;
      blindTo = turn ^ 1;
    },
    position: (): Position => ({
      cells: Array.from({ length: 64 }, (_, square) => cells[wide(square)]),
      turn,
      castling,
      passed: passed < 0 ? -1 : narrow(passed),
      quiet,
    }),
  };
}

const FILES = 'abcdefgh';
const BECOMES = ' nbrq';
export const nameOfSquare = (square: number) => `${FILES[square & 7]}${(square >> 3) + 1}`;
export const squareOf = (name: string) => FILES.indexOf(name[0]) + 8 * (Number(name[1]) - 1);

/** A move as it is kept: "e2e4", "e7e8q". */
export const nameOf = (move: number) =>
  `${nameOfSquare(narrow(move & 127))}${nameOfSquare(narrow((move >> 7) & 127))}${BECOMES[move >> 14].trim()}`;
export const moveOf = (name: string) => pack(wide(squareOf(name)), wide(squareOf(name.slice(2))), name[4] ? BECOMES.indexOf(name[4]) : 0);
