import { clamp } from '@/kit/numbers/random';
import { CELL, COLS, type Ice, ROWS, SHELL } from '../ice';
import { BLOCK } from '../looks';
import type { Way } from './way';

/** The cut goes from the top to the foot, in so many parts of this height. */
export const CUTS = 12;
export const CUT = { x: 6, y: -226, each: 22 };
/** So many of them are deep enough: the rest cracks by itself, and nobody has to cut beyond what is seen. */
const THROUGH = 7;
/** How much one passing finger cuts, and how far aside it may be. */
const DEEPER = 0.13;
const WIDE = 60;

function cut(ice: Ice, at: number, much: number) {
  'worklet';
  const { marks, gone, depth, frost } = ice;
  if (marks[at] >= 1) return;
  marks[at] = Math.min(1, marks[at] + much);
  if (marks[at] === 1) ice.events.push({ what: 'cuts', strength: marks.reduce((sum, one) => sum + (one === 1 ? 1 : 0), 0) / CUTS });
  const middle = (CUT.x - BLOCK.x) / CELL.x - 0.5;
  const from = Math.floor((CUT.y + CUT.each * at - BLOCK.y) / CELL.y);
  for (let row = Math.max(0, from); row < Math.min(ROWS, from + 3); row++) {
    for (let col = Math.ceil(middle - 3); col <= middle + 3; col++) {
      const n = row * COLS + col;
      if (depth[n] <= 0) continue;
      const near = 1 - Math.abs(col - middle) / 3.2;
      gone[n] = Math.max(gone[n], Math.min(depth[n] - SHELL, 1.5 * near * marks[at]));
      frost[n] = Math.min(frost[n], 1 - near * marks[at]);
    }
  }
  ice.done = marks.reduce((sum, one) => sum + (one >= 1 ? 1 : 0), 0) >= THROUGH;
}

/** A warm finger that goes up and down makes a cut, and the block falls in two. */
export const halve: Way = {
  move(ice, { x, y }, dx, dy) {
    'worklet';
    if (Math.abs(x - CUT.x) > WIDE || Math.abs(dy) < 0.4 * Math.abs(dx)) return;
    const [from, to] = [Math.min(y, y - dy), Math.max(y, y - dy)];
    for (let at = 0; at < CUTS; at++) {
      const top = CUT.y + CUT.each * at;
      // the last parts need no finger beyond the block
      const low = at === CUTS - 1 ? top + 60 : top + CUT.each;
      const high = at === 0 ? top - 40 : top;
      const inside = clamp(Math.min(to, low) - Math.max(from, high), 0, CUT.each);
      if (inside > 0) cut(ice, at, (DEEPER * inside) / CUT.each);
    }
    ice.awake = 0.3;
  },
  step() {
    'worklet';
  },
  help(ice) {
    'worklet';
    for (let at = 0; at < CUTS; at++) cut(ice, at, 0.26);
  },
};
