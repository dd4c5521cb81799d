/*
 * Lets a hand put five broken pieces together. `marks` holds three numbers for each piece, laid
 * out as in `LYING`: its shift in x and y from where it belongs, and the number of its group. A
 * finger takes a piece and moves its whole group. When one of them comes near a neighbour from
 * another group, `freeze` makes the two groups one, and the ice is done when a single group is
 * left. Hits and distances go by `marks`, while `step` lets `at`, the places drawn, follow.
 */
import { approach } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';
import { type Ice, ripple } from '../ice';
import { POND } from '../looks';
import { letGo, takeHold, type Way } from './way';

/** So much larger it lies there in pieces. */
export const LARGE = 1.36;
type Corner = readonly [x: number, y: number];
/** A piece: its corners in the picture, its middle, how it lies there, and which pieces come next to it. */
type Piece = { corners: readonly Corner[]; middle: Corner; turn: number; lies: Corner; next: readonly number[] };
// biome-ignore format: a table
export const PIECES: readonly Piece[] = [
  { corners: [[-84, -84], [-8, -84], [-14, -30], [-84, -26]], middle: [-42, -54], turn: 0.7, lies: [-74, 44], next: [1, 2] },
  { corners: [[-84, -26], [-14, -30], [-6, 4], [-16, 58], [-84, 58]], middle: [-36, 2], turn: -0.6, lies: [108, -16], next: [0, 2, 4] },
  { corners: [[-8, -84], [34, -84], [30, -2], [-6, 4], [-14, -30]], middle: [10, -22], turn: 0.5, lies: [-112, -22], next: [0, 1, 3, 4] },
  { corners: [[34, -84], [84, -84], [84, 58], [44, 58], [30, -2]], middle: [48, -8], turn: -0.8, lies: [-34, -54], next: [2, 4] },
  { corners: [[-6, 4], [30, -2], [44, 58], [-16, 58]], middle: [12, 17], turn: 0.9, lies: [44, 46], next: [1, 2, 3] },
];
/** Where each is, seen from where it belongs, and what it is frozen to. */
export const LYING = PIECES.flatMap(({ middle, lies }, n) => [lies[0] - LARGE * middle[0], lies[1] - LARGE * middle[1], n]);
/** Where they are drawn: they glide to where they are. */
export const seenAt = (marks: readonly number[]) => PIECES.flatMap((_, n) => [marks[3 * n], marks[3 * n + 1]]);
/** So near they freeze together. */
const NEAR = 27;

/** How far a piece is from those that come next to it. */
export function loneliness(marks: readonly number[], n: number) {
  'worklet';
  // Compares shifts, not middles: pieces that fit have the same shift, so 0 means joined or
  // exactly in place, however far apart their middles are.
  let near = 999;
  for (const other of PIECES[n].next)
    near = Math.min(near, Math.hypot(marks[3 * n] - marks[3 * other], marks[3 * n + 1] - marks[3 * other + 1]));
  return near;
}

/**
 * Moves the whole group of `n` onto `to`, which stays where it is, and gives it the group number
 * of `to`.
 */
function freeze(ice: Ice, n: number, to: number) {
  'worklet';
  const { marks } = ice;
  // Read before the loop, which overwrites them. Once `n` itself had moved, the difference would
  // be 0 and the rest of its group would stay behind.
  const [dx, dy] = [marks[3 * to] - marks[3 * n], marks[3 * to + 1] - marks[3 * n + 1]];
  const [from, group] = [marks[3 * n + 2], marks[3 * to + 2]];
  for (let one = 0; one < PIECES.length; one++) {
    if (marks[3 * one + 2] !== from) continue;
    marks[3 * one] += dx;
    marks[3 * one + 1] += dy;
    marks[3 * one + 2] = group;
  }
  const whole = PIECES.every((_, one) => marks[3 * one + 2] === group);
  // `step` adds the time passed to this, so each freeze starts the count again.
  ice.calls = 0;
  ice.events.push({ what: 'freezes', strength: whole ? 1 : 0.5 });
  ripple(ice, marks[3 * n] + LARGE * PIECES[n].middle[0], clamp(marks[3 * n + 1] + 20, -50, 50), 0.8);
  if (!whole) return;
  ice.done = true;
  // All shifts are the same by now, so the first piece speaks for the whole.
  ice.thing.x = marks[0];
  ice.thing.y = clamp(marks[1], -30, 30);
}

/**
 * The nearest piece whose middle lies less than 62 from the finger, or -1. Middles are scaled by
 * `LARGE` before the shift is added: piece 0 starts at -16.88 - 57.12 = -74, just its `lies`.
 */
const pieceAt = (marks: readonly number[], x: number, y: number) => {
  'worklet';
  let [best, near] = [-1, 62];
  for (let n = 0; n < PIECES.length; n++) {
    const [mx, my] = PIECES[n].middle;
    const far = Math.hypot(marks[3 * n] + LARGE * mx - x, marks[3 * n + 1] + LARGE * my - y);
    if (far < near) [best, near] = [n, far];
  }
  return best;
};

/** Here nothing is melted: what is broken freezes together where it fits. `hold.x` is the piece. */
export const join: Way = {
  down(ice, finger) {
    'worklet';
    const piece = pieceAt(ice.marks, finger.x, finger.y);
    // One finger holds at a time; a second one changes nothing until the first lets go.
    if (piece < 0 || ice.hold.id >= 0) return;
    takeHold(ice, finger);
    ice.hold.x = piece;
    ice.events.push({ what: 'knock', strength: 0.3 });
  },
  move(ice, finger, dx, dy) {
    'worklet';
    const { hold, marks } = ice;
    if (hold.id !== finger.id) return;
    const group = marks[3 * hold.x + 2];
    for (let n = 0; n < PIECES.length; n++) {
      if (marks[3 * n + 2] !== group) continue;
      marks[3 * n] += dx;
      marks[3 * n + 1] += dy;
    }
    ice.awake = 0.3;
    for (let n = 0; n < PIECES.length; n++) {
      if (marks[3 * n + 2] !== group) continue;
      // Only neighbours in the finished picture can join, so wrong pieces may lie on each other
      // without freezing.
      for (const other of PIECES[n].next) {
        if (marks[3 * other + 2] === group) continue;
        const far = Math.hypot(marks[3 * n] - marks[3 * other], marks[3 * n + 1] - marks[3 * other + 1]);
        // Stops at once, because `group` and the shifts are out of date after a freeze. The finger
        // keeps its hold and carries the larger group from the next move on; another near piece
        // joins then.
        if (far < NEAR) return freeze(ice, n, other);
      }
    }
  },
  up(ice, finger) {
    'worklet';
    const { hold, marks } = ice;
    if (hold.id !== finger.id) return;
    // nothing is left lying beside the dish
    const [mx, my] = PIECES[hold.x].middle;
    const [x, y] = [marks[3 * hold.x] + LARGE * mx, marks[3 * hold.x + 1] + LARGE * my];
    // How far out the held piece's middle is in an ellipse around (0, -20), where 1 is the rim.
    // Less counts as 1, so a piece inside stays put. At 1.25 an x of 100 is brought back to 80.
    const far = Math.max(1, Math.hypot(x / (POND.x - 10), (y + 20) / (POND.y + 40)));
    const group = marks[3 * hold.x + 2];
    // The whole group takes the same step back, or its pieces would no longer fit each other.
    for (let n = 0; n < PIECES.length; n++) {
      if (marks[3 * n + 2] !== group) continue;
      marks[3 * n] += x / far - x;
      marks[3 * n + 1] += (y + 20) / far - 20 - y;
    }
    letGo(ice, finger);
  },
  step(ice, dt) {
    'worklet';
    const { marks, at } = ice;
    for (let n = 0; n < at.length; n++) {
      // `at` has two numbers for a piece and `marks` three: n = 5 is the y of piece 2 and reads
      // `marks[7]`.
      const to = marks[3 * (n >> 1) + (n & 1)];
      if (at[n] === to) continue;
      // The last 0.3 is taken in one step, so that the test above holds and the ice is no longer
      // kept awake from here.
      at[n] = Math.abs(at[n] - to) < 0.3 ? to : approach(at[n], to, dt, ice.hold.id < 0 ? 0.22 : 0.05);
      ice.awake = 0.3;
    }
    ice.calls += dt;
  },
  show(ice) {
    'worklet';
    // two find each other alone
    if (ice.marks[14] === 4 && ice.marks[8] === 2) freeze(ice, 2, 4);
  },
  help(ice) {
    'worklet';
    // Joins the first neighbours found in different groups, one freeze a call. Five loose pieces
    // need four calls, and after that nothing happens.
    const { marks } = ice;
    for (let n = 0; n < PIECES.length; n++)
      for (const other of PIECES[n].next) if (marks[3 * n + 2] !== marks[3 * other + 2]) return freeze(ice, n, other);
  },
};
