import type { Rival } from '../../shared/rival/rivals';
import type { Side } from '../../shared/rival/rules';
import { type Trial, WON } from '../../shared/rival/weigh';

/** Whose disc lies on each square, row by row from the far left corner: yours is 1, the other side's is -1, 0 is nobody's. */
export type Cells = readonly number[];
const SQUARES = 64;

/** From right round to below right, as a disc falls when it is turned from there: right, near right, near, … */
export const WAYS = [
  [1, 0],
  [1, 1],
  [0, 1],
  [-1, 1],
  [-1, 0],
  [-1, -1],
  [0, -1],
  [1, -1],
] as const;

/** The squares from each one, each way, to the edge. */
const RAYS = Array.from({ length: SQUARES }, (_, square) =>
  WAYS.map(([dx, dz]) => {
    const ray: number[] = [];
    let [x, z] = [(square % 8) + dx, (square >> 3) + dz];
    for (; x >= 0 && z >= 0 && x < 8 && z < 8; x += dx, z += dz) ray.push(z * 8 + x);
    return ray;
  }),
);

/** How many lie trapped from a square that way. */
function trapped(cells: Cells, square: number, way: number, own: number) {
  const ray = RAYS[square][way];
  let n = 0;
  while (n < ray.length && cells[ray[n]] === -own) n++;
  return n && n < ray.length && cells[ray[n]] === own ? n : 0;
}

/** The discs that turn over if `own` sets there, line by line from the new one, and which way each falls. */
export function turnsAt(cells: Cells, square: number, own: number) {
  const turns: { square: number; way: number }[] = [];
  if (cells[square]) return turns;
  for (let way = 0; way < 8; way++) {
    const many = trapped(cells, square, way, own);
    for (let n = 0; n < many; n++) turns.push({ square: RAYS[square][way][n], way });
  }
  return turns;
}

/** The four lines through a square, each with both of its ways. */
const LINES = [0, 1, 2, 3];

/** The discs that nobody can turn over any more: along each line they lean on the edge, on others such as them, or the line is full. */
export function firmOf(cells: Cells): readonly boolean[] {
  const firm = cells.map(() => false);
  const leans = (square: number, way: number) => {
    const [next] = RAYS[square][way];
    return next === undefined || (firm[next] && cells[next] === cells[square]);
  };
  const isFull = (square: number, way: number) => [way, way + 4].every((one) => RAYS[square][one].every((other) => cells[other]));
  for (let more = true; more; ) {
    more = false;
    for (const square of ORDER) {
      if (!cells[square] || firm[square]) continue;
      firm[square] = LINES.every((way) => leans(square, way) || leans(square, way + 4) || isFull(square, way));
      more ||= firm[square];
    }
  }
  return firm;
}

function opens(cells: Cells, square: number, own: number) {
  if (cells[square]) return false;
  for (let way = 0; way < 8; way++) if (trapped(cells, square, way, own)) return true;
  return false;
}

/** What a square is worth for good: a corner is never turned again, and beside it one gives it away. */
const CORNER = [
  [100, -22, 9, 6],
  [-22, -42, -2, -1],
  [9, -2, 3, 2],
  [6, -1, 2, 1],
];
const PLACE = Array.from({ length: SQUARES }, (_, square) => {
  const [x, z] = [square % 8, square >> 3];
  return CORNER[Math.min(z, 7 - z)][Math.min(x, 7 - x)];
});
/** Corners first: then there is less to look at. */
const ORDER = Array.from({ length: SQUARES }, (_, square) => square).sort((a, b) => PLACE[b] - PLACE[a]);
/** The corners, and what lies beside them. */
const CORNERS = [0, 7, 56, 63].map((corner) => {
  const [dx, dz] = [corner % 8 ? -1 : 1, corner > 7 ? -8 : 8];
  return [corner, corner + dx, corner + dz, corner + dx + dz] as const;
});

export function movesOf(cells: Cells, own: number) {
  const moves: number[] = [];
  for (const square of ORDER) if (opens(cells, square, own)) moves.push(square);
  return moves;
}

export const sumOf = (cells: Cells) => cells.reduce((all, one) => all + one, 0);
/** Who has nowhere to set lets the other one go on. */
const PASS = -1;

/** An end is worth all, and a little more with a higher tower. */
const atEnd = (ahead: number) => Math.sign(ahead) * (WON - 800 + 10 * Math.abs(ahead));

/** A board on which moves are tried. The cat looks at places only; the owl counts the moves that she leaves you, too. */
export function newBoard(from: Cells, turn: Side, who: Rival): Trial<number> {
  const cells = [...from];
  let own = turn ? -1 : 1;
  let free = cells.filter((one) => !one).length;
  const done: { square: number; turned: readonly { square: number }[] }[] = [];

  const worth = () => {
    if (!free) return atEnd(own * sumOf(cells));
    let score = 0;
    for (let square = 0; square < SQUARES; square++) score += cells[square] * PLACE[square];
    for (const [corner, ...beside] of CORNERS) {
      // Once it is taken there is nothing left to give away.
      if (cells[corner]) for (const square of beside) score += cells[square] * (6 - PLACE[square]);
    }
    if (who !== 'owl') return own * score;
    let room = 0;
    for (let square = 0; square < SQUARES; square++) {
      if (cells[square]) continue;
      if (opens(cells, square, 1)) room++;
      if (opens(cells, square, -1)) room--;
    }
    return own * (score + 9 * room);
  };
  return {
    moves() {
      const moves = movesOf(cells, own);
      return moves.length || !movesOf(cells, -own).length ? moves : [PASS];
    },
    play(square) {
      const turned = square === PASS ? [] : turnsAt(cells, square, own);
      done.push({ square, turned });
      if (square !== PASS) {
        cells[square] = own;
        free--;
      }
      for (const one of turned) cells[one.square] = own;
      own = -own;
    },
    back() {
      const last = done.pop();
      if (!last) return;
      own = -own;
      for (const one of last.turned) cells[one.square] = -own;
      if (last.square === PASS) return;
      cells[last.square] = 0;
      free++;
    },
    isOver: () => !free,
    worth,
    slight: 14,
    stuck: () => atEnd(own * sumOf(cells)),
  };
}

/** From here on the owl sees the end. */
export const LAST = 10;
/** So few free squares are looked at in one go. */
const GLANCE = 4;

/** The best move for the last squares, looked at to the very end. There has to be one. */
export function* finish(from: Cells, turn: Side): Generator<undefined, number> {
  const cells = [...from];
  const ends = (own: number, passed: boolean, look: () => number) => (passed ? own * sumOf(cells) : look());
  const set = (square: number, own: number) => {
    const turned = turnsAt(cells, square, own);
    cells[square] = own;
    for (const one of turned) cells[one.square] = own;
    return turned;
  };
  const unset = (square: number, own: number, turned: ReturnType<typeof set>) => {
    cells[square] = 0;
    for (const one of turned) cells[one.square] = -own;
  };

  function glance(own: number, least: number, most: number, passed: boolean): number {
    let best = -SQUARES - 1;
    for (const square of movesOf(cells, own)) {
      const turned = set(square, own);
      best = Math.max(best, -glance(-own, -most, -Math.max(least, best), false));
      unset(square, own, turned);
      if (best >= most) break;
    }
    return best < -SQUARES ? ends(own, passed, () => -glance(-own, -most, -least, true)) : best;
  }
  function* look(own: number, free: number, least: number, most: number, passed: boolean): Generator<undefined, number> {
    if (free <= GLANCE) return glance(own, least, most, passed);
    yield;
    let best = -SQUARES - 1;
    for (const square of movesOf(cells, own)) {
      const turned = set(square, own);
      best = Math.max(best, -(yield* look(-own, free - 1, -most, -Math.max(least, best), false)));
      unset(square, own, turned);
      if (best >= most) break;
    }
    if (best >= -SQUARES) return best;
    return passed ? own * sumOf(cells) : -(yield* look(-own, free, -most, -least, true));
  }

  const own = turn ? -1 : 1;
  const free = cells.filter((one) => !one).length;
  const moves = movesOf(cells, own);
  let [chosen, best] = [moves[0], -SQUARES - 1];
  for (const square of moves) {
    const turned = set(square, own);
    const value = -(yield* look(-own, free - 1, -SQUARES, -best, false));
    unset(square, own, turned);
    if (value > best) [chosen, best] = [square, value];
  }
  return chosen;
}
