import { FINDS } from './finds';

/** Lines are the rows from above, and then the columns from the left. */
export type Clues = readonly (readonly number[])[];

export const EMPTY = 0;
export const FULL = 1;
export const PIN = 2;

/** The squares of a line. */
export function squareAt(side: number, line: number, n: number) {
  'worklet';
  return line < side ? line * side + n : n * side + line - side;
}

/** Which squares of a find are full. */
export const goalOf = (find: number) => FINDS[find].rows.flatMap((row) => [...row].map((tone) => tone !== '.'));

/** How many squares lie together, from the beginning of a line to its end. */
export function runsOf(side: number, line: number, isFull: (square: number) => boolean) {
  const runs: number[] = [];
  let run = 0;
  for (let n = 0; n <= side; n++) {
    if (n < side && isFull(squareAt(side, line, n))) run++;
    else if (run) {
      runs.push(run);
      run = 0;
    }
  }
  return runs.length ? runs : [0];
}

export function cluesOf(find: number): Clues {
  const goal = goalOf(find);
  const side = FINDS[find].rows.length;
  return Array.from({ length: 2 * side }, (_, line) => runsOf(side, line, (square) => goal[square]));
}

/**
 * What is sure in a line, wherever its runs may lie: each square as it is, or as it has to be. `ways` is in how many ways they fit;
 * with none, something in the line is wrong.
 */
export function sureOf(clue: readonly number[], squares: readonly number[]) {
  const side = squares.length;
  const runs = clue[0] ? clue : [];
  const full = Array<number>(side).fill(0);
  const now: boolean[] = Array(side).fill(false);
  let ways = 0;
  const place = (run: number, from: number) => {
    if (run === runs.length) {
      for (let n = from; n < side; n++) if (squares[n] === FULL) return;
      ways++;
      for (let n = 0; n < side; n++) if (now[n]) full[n]++;
      return;
    }
    const rest = runs.slice(run).reduce((sum, long) => sum + long + 1, -1);
    for (let start = from; start + rest <= side; start++) {
      const end = start + runs[run];
      if (!squares.slice(start, end).includes(PIN) && squares[end] !== FULL) {
        now.fill(true, start, end);
        place(run + 1, end + 1);
        now.fill(false, start, end);
      }
      if (squares[start] === FULL) return;
    }
  };
  place(0, 0);
  return { ways, sure: squares.map((is, n) => (is !== EMPTY || !ways ? is : full[n] === ways ? FULL : full[n] ? EMPTY : PIN)) };
}

/** Solves it line by line, as one does by hand, and says in how many rounds; none if that is not enough. */
export function roundsOf(clues: Clues, covered: readonly number[] = []) {
  const side = clues.length / 2;
  const squares = Array<number>(side * side).fill(EMPTY);
  for (let rounds = 1; ; rounds++) {
    let found = false;
    for (let line = 0; line < clues.length; line++) {
      if (covered.includes(line)) continue;
      const at = squares.slice(0, side).map((_, n) => squareAt(side, line, n));
      const { sure } = sureOf(
        clues[line],
        at.map((square) => squares[square]),
      );
      at.forEach((square, n) => {
        if (squares[square] === sure[n]) return;
        squares[square] = sure[n];
        found = true;
      });
    }
    if (!squares.includes(EMPTY)) return rounds;
    if (!found) return;
  }
}
