import type { SkCanvas } from '@shopify/react-native-skia';
import { clamp } from '@/kit/numbers/random';
import { type Arms, drawFingers, drawArm as drawWhole } from '../arms/arms';
import type { Reach } from '../arms/bones';
import { WRIST } from '../arms/sheet';
import type { Places } from './table';

/** So far above the screen an arm begins: whoever it belongs to sits there. */
const BEHIND = 40;

/** The far edge of the table above a place. */
function rimAt({ x, y, rx, ry }: Places['table'], at: number) {
  'worklet';
  const across = Math.min(0.98, Math.abs(at - x) / rx);
  return y - ry * Math.sqrt(1 - across * across);
}

/** Whoever sits behind the far edge of the table leans over it: the arm comes from above, a little to the right, and the hand lies open. */
function reachTo(x: number, y: number, table: Places['table'], size: number): Reach {
  'worklet';
  // What lies near that edge is reached from right behind it: else the arm would lie along it.
  const near = clamp((y - rimAt(table, x)) / (0.5 * table.ry), 0, 1);
  const from = x + near * (table.x + 0.16 * table.rx + 0.3 * (x - table.x) - x);
  return {
    x,
    y,
    from: { x: from, y: Math.min(-BEHIND, y - 1.5 * WRIST * size) },
    long: 1.16 * table.ry + table.y - table.ry,
    pose: 'open',
  };
}

/** Beside the table it comes from the right: the same arm, turned. */
const ROUND = 82;

function reachRound(x: number, y: number, { rx }: Places['table'], size: number): Reach {
  'worklet';
  return { x, y, from: { x, y: y - 1.2 * rx - 2 * WRIST * size }, long: 2.4 * rx, pose: 'open' };
}

/** Draws an arm whose palm is at a place on the screen, so many points above the ground. `aside`: it comes round the table. */
export function drawArm(
  canvas: SkCanvas,
  arms: Arms,
  guest: number,
  x: number,
  y: number,
  table: Places['table'],
  high = 14,
  aside = false,
) {
  'worklet';
  if (y < -90 * arms.size) return;
  const far = clamp(high, 4, 60);
  const [dx, dy] = [0.5 * far + 3, 0.9 * far + 3];
  if (!aside) {
    drawWhole(canvas, arms, guest, reachTo(x, y, table, arms.size), dx, dy);
    return;
  }
  canvas.save();
  canvas.rotate(ROUND, x, y);
  drawWhole(canvas, arms, guest, reachRound(x, y, table, arms.size), dy, 0);
  canvas.restore();
}

/** What closes over the foot of a thing that it carries. */
export function drawToes(canvas: SkCanvas, arms: Arms, guest: number, x: number, y: number, table: Places['table'], aside = false) {
  'worklet';
  if (y < -90 * arms.size) return;
  canvas.save();
  if (aside) canvas.rotate(ROUND, x, y);
  drawFingers(canvas, arms, guest, (aside ? reachRound : reachTo)(x, y, table, arms.size));
  canvas.restore();
}
