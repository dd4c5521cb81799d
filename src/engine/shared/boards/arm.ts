import { ClipOp, type SkCanvas } from '@shopify/react-native-skia';
import { clamp } from '@/kit/numbers/random';
import { type Arms, drawFingers, drawArm as drawWhole } from '../arms/arms';
import type { Reach } from '../arms/bones';
import { WRIST } from '../arms/sheet';
import type { Places } from './table';

/** So far above the table's rim an arm is seen that comes over it, in points. */
const OVER = 9;

/** The far edge of the table above a place. */
function rimAt({ x, y, rx, ry }: Places['table'], at: number) {
  'worklet';
  const across = Math.min(0.98, Math.abs(at - x) / rx);
  return y - ry * Math.sqrt(1 - across * across);
}

/** Somebody small sits behind the far edge of the table: his arm comes over it, a little to the right, and his hand lies open. */
function reachTo(x: number, y: number, table: Places['table'], size: number, aside: boolean): Reach {
  'worklet';
  // What lies near that edge is reached from right behind it: else the arm would lie along it.
  const near = aside ? 0 : clamp((y - rimAt(table, x)) / (0.5 * table.ry), 0, 1);
  const from = x + near * (table.x + 0.16 * table.rx + 0.3 * (x - table.x) - x);
  return { x, y, from: { x: from, y: Math.min(rimAt(table, from), y - 1.5 * WRIST * size) }, long: 1.16 * table.ry, pose: 'open' };
}

/** Only what has come over the edge is seen. */
function clipToTable(canvas: SkCanvas, { x, y, rx, ry }: Places['table']) {
  'worklet';
  const rect = { x: x - rx, y: y - ry - OVER, width: 2 * rx, height: 2 * ry + OVER };
  canvas.clipRRect({ rect, rx, ry }, ClipOp.Intersect, true);
}

/** Draws an arm whose palm is at a place on the screen, so many points above the ground. `aside`: it comes from straight behind that place. */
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
  if (y < rimAt(table, x) - 90 * arms.size) return;
  canvas.save();
  clipToTable(canvas, table);
  const far = clamp(high, 4, 60);
  drawWhole(canvas, arms, guest, reachTo(x, y, table, arms.size, aside), 0.5 * far + 3, 0.9 * far + 3);
  canvas.restore();
}

/** What closes over the foot of a thing that it carries. */
export function drawToes(canvas: SkCanvas, arms: Arms, guest: number, x: number, y: number, table: Places['table'], aside = false) {
  'worklet';
  if (y < rimAt(table, x) - 90 * arms.size) return;
  canvas.save();
  clipToTable(canvas, table);
  drawFingers(canvas, arms, guest, reachTo(x, y, table, arms.size, aside));
  canvas.restore();
}
