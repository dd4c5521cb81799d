import { type Trial, WON } from '../../shared/rival/weigh';

/** A move: the squares where a disc comes down, the first of them where it stood. They count from the far left corner, row by row. */
export type Move = readonly number[];

/** What stands on a square: a man or a king of one side (1, 2) or of the other (-1, -2). */
const [MAN, KING] = [1, 2];
/** To the right and back, to the left and back, and the same two forth: near men go back, away from you. */
const WAYS = [-7, -9, 9, 7];
const ACROSS = [1, -1, 1, -1];

/** Where a step or a jump leads from each square, each way; or -1. */
const steps = (far: number) =>
  Array.from({ length: 64 }, (_, square) =>
    WAYS.map((way, n) => {
      const [column, to] = [(square % 8) + far * ACROSS[n], square + far * way];
      return column < 0 || column > 7 || to < 0 || to > 63 ? -1 : to;
    }),
  );
const STEP = steps(1);
const JUMP = steps(2);

/** What a square adds to somebody who stands there, for the near side: forward is good, the own edge is a shelter, and so are the sides. */
const PLACE = Array.from({ length: 64 }, (_, square) => {
  const [column, row] = [square % 8, square >> 3];
  return 3 * (7 - row) + (row === 7 ? 9 : 0) + (column > 1 && column < 6 ? 2 : 0);
});
const worthAt = (piece: number, square: number) => {
  if (!piece) return 0;
  if (piece > 0) return piece === MAN ? 100 + PLACE[square] : 160 + (PLACE[square] % 3);
  return piece === -MAN ? -100 - PLACE[63 - square] : -160 - (PLACE[63 - square] % 3);
};

/** So many moves without a capture are a draw; and so many where as many kings stand on each side, and nobody else: they would walk round each other. */
const QUIET = 80;
const ROUND = 24;
/** Where neither side is ahead by more than a disc, nobody waits for that long. */
const EVEN = 40;
/** With so few discs on the board the end is a hunt. */
const FEW = 5;

export type Position = { cells: readonly number[]; turn: 0 | 1; quiet: number };

/** Whether nobody has jumped for so long that nobody will. */
export function isDrawn({ cells, quiet }: Pick<Position, 'cells' | 'quiet'>) {
  if (quiet < ROUND) return false;
  const lead = Math.abs(cells.reduce((all, piece) => all + piece, 0));
  return quiet >= QUIET || (quiet >= EVEN && lead < 2) || (!lead && cells.every((piece) => piece * piece !== 1));
}

/** A board on which moves are tried, and taken back. */
export function newBoard(position: Position): Trial<Move> & { position: () => Position } {
  const cells = [...position.cells];
  let { turn, quiet } = position;
  let score = cells.reduce((all, piece, square) => all + worthAt(piece, square), 0);
  /** How many stand there, and by how many one side is ahead. */
  let left = cells.filter(Boolean).length;
  /** What each move has changed: the disc before, those that it took, and the quiet moves. */
  const done: { move: Move; piece: number; taken: number[]; quiet: number; score: number }[] = [];

  const put = (square: number, piece: number) => {
    score += worthAt(piece, square) - worthAt(cells[square], square);
    cells[square] = piece;
  };

  const jumpsFrom = (square: number, piece: number, way: number[], moves: Move[]) => {
    const [first, last] = piece * piece === 4 ? [0, 4] : piece > 0 ? [0, 2] : [2, 4];
    let goesOn = false;
    for (let n = first; n < last; n++) {
      const to = JUMP[square][n];
      const over = STEP[square][n];
      if (to < 0 || cells[to] || cells[over] * piece >= 0) continue;
      goesOn = true;
      const next = [...way, to];
      // Who gets across stays there, to be crowned.
      if (piece * piece === 1 && (to < 8 || to > 55)) {
        moves.push(next);
        continue;
      }
      const taken = cells[over];
      cells[over] = 0;
      jumpsFrom(to, piece, next, moves);
      cells[over] = taken;
    }
    if (!goesOn && way.length > 1) moves.push(way);
  };

  const jumps = () => {
    const moves: Move[] = [];
    const side = turn ? -1 : 1;
    for (let square = 0; square < 64; square++) {
      const piece = cells[square];
      if (piece * side <= 0) continue;
      cells[square] = 0; // it may come back to where it began
      jumpsFrom(square, piece, [square], moves);
      cells[square] = piece;
    }
    return moves;
  };

  /** With so few left, whoever is ahead goes after the others: those hide in the two corners from which one can leave both ways. After the
   * last one each step counts for more than the careless overlook, or they would walk in circles. */
  const hunt = () => {
    const hunted: number[] = [];
    const hunters: number[] = [];
    for (let square = 0; square < 64; square++) if (cells[square]) (cells[square] * score > 0 ? hunters : hunted).push(square);
    const eager = hunted.length === 1 ? 3 : 1;
    let all = 0;
    for (const one of hunted) {
      const [column, row] = [one % 8, one >> 3];
      all += 4 * eager * Math.min(column + row, 14 - column - row);
      for (const other of hunters) all -= 5 * eager * Math.max(Math.abs((other % 8) - column), Math.abs((other >> 3) - row));
    }
    return score > 0 ? all : -all;
  };

  return {
    moves() {
      const moves = jumps();
      if (moves.length) return moves;
      const side = turn ? -1 : 1;
      for (let square = 0; square < 64; square++) {
        const piece = cells[square];
        if (piece * side <= 0) continue;
        const [first, last] = piece * piece === 4 ? [0, 4] : piece > 0 ? [0, 2] : [2, 4];
        for (let n = first; n < last; n++) {
          const to = STEP[square][n];
          if (to >= 0 && !cells[to]) moves.push([square, to]);
        }
      }
      return moves;
    },
    play(move) {
      const [from, to] = [move[0], move[move.length - 1]];
      const piece = cells[from];
      const taken: number[] = [];
      done.push({ move, piece, taken, quiet, score });
      put(from, 0);
      quiet++;
      if (Math.abs(move[1] - from) > 9) {
        for (let n = 1; n < move.length; n++) {
          const over = (move[n - 1] + move[n]) >> 1;
          taken.push(cells[over]);
          put(over, 0);
        }
        left -= taken.length;
        quiet = 0;
      }
      put(to, piece * piece === 1 && (to < 8 || to > 55) ? KING * piece : piece);
      turn = turn ? 0 : 1;
    },
    back() {
      const last = done.pop();
      if (!last) return;
      const { move, piece, taken } = last;
      cells[move[move.length - 1]] = 0;
      cells[move[0]] = piece;
      for (let n = 0; n < taken.length; n++) cells[(move[n] + move[n + 1]) >> 1] = taken[n];
      left += taken.length;
      quiet = last.quiet;
      score = last.score;
      turn = turn ? 0 : 1;
    },
    isOver: () => isDrawn({ cells, quiet }),
    // Whoever is ahead gains by each exchange.
    worth() {
      if (isDrawn({ cells, quiet })) return 0;
      const hunts = left <= FEW && Math.abs(score) > 60 ? hunt() : 0;
      return Math.round((turn ? -1 : 1) * (score * (1 + 1.5 / (left + 1)) + hunts));
    },
    slight: 14,
    urgent: jumps,
    must: true,
    stuck: () => -WON,
    position: () => ({ cells: [...cells], turn, quiet }),
  };
}
