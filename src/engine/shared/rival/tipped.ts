import { judge, type Trial } from './weigh';

/** So much is thought about each of your moves. */
const LOOK = { weighs: 700, careless: 0, hasty: 0 };

/**
 * Your last move before which a lost game was not lost yet, as its place in the list. `boardAt` gives the board after so many moves,
 * `yours` says whose move came next, and what is worth less than `lost` is lost.
 */
export function* findTipped<Move>(
  moves: number,
  yours: (n: number) => boolean,
  boardAt: (n: number) => Trial<Move>,
  lost: number,
): Generator<undefined, number | undefined> {
  for (let n = moves - 1; n >= 0; n--) {
    if (!yours(n)) continue;
    const [best, other] = yield* judge(boardAt(n), LOOK, () => 1);
    yield;
    // Where there was only one move, there was nothing better.
    if (other && best.value > lost) return n;
  }
}
