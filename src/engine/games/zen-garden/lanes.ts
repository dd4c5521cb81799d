import { clamp } from '@/kit/numbers/random';
import type { Pose } from '../../shared/heights/tracks';

/** The newest lines in the sand, field by field: a rake that comes near goes along them, so that they lie side by side. */
export type Lanes = { cols: number; rows: number; last: (Lane | undefined)[] };
type Lane = { x: number; y: number; angle: number; half: number };

const FIELD = 16;
/** Lines that cross at a larger angle have nothing to do with each other. */
const ALIKE = 0.3;
/** So far off a rake is drawn all the way to its neighbour, and so far not at all. */
const DRAWN = 15;
const FREE = 24;

export const newLanes = (width: number, height: number): Lanes => {
  const [cols, rows] = [Math.ceil(width / FIELD), Math.ceil(height / FIELD)];
  return { cols, rows, last: Array.from({ length: cols * rows }, () => undefined) };
};

/** `half` is half as wide as the tool; nothing for a board, behind which no line is left. */
export function noteLane({ cols, rows, last }: Lanes, { x, y, angle }: Pose, half?: number) {
  'worklet';
  const [col, row] = [Math.floor(x / FIELD), Math.floor(y / FIELD)];
  if (col < 0 || row < 0 || col >= cols || row >= rows) return;
  last[row * cols + col] = half === undefined ? undefined : { x, y, angle, half };
}

/** How far to the right of its way a tool has to go to lie beside the line that is there already. */
export function toNeighbour({ cols, rows, last }: Lanes, x: number, y: number, angle: number, half: number) {
  'worklet';
  const [acrossX, acrossY] = [-Math.sin(angle), Math.cos(angle)];
  let least = FREE;
  for (const side of [-1, 1]) {
    const col = Math.floor((x + acrossX * side * 2 * half) / FIELD);
    const row = Math.floor((y + acrossY * side * 2 * half) / FIELD);
    for (let at = Math.max(0, row - 1); at <= Math.min(rows - 1, row + 1); at++) {
      for (let over = Math.max(0, col - 1); over <= Math.min(cols - 1, col + 1); over++) {
        const lane = last[at * cols + over];
        if (!lane || Math.abs(Math.sin(lane.angle - angle)) > ALIKE) continue;
        const away = (lane.x - x) * acrossX + (lane.y - y) * acrossY;
        const off = away - side * (half + lane.half);
        if (Math.abs(off) < Math.abs(least)) least = off;
      }
    }
  }
  return least * clamp((FREE - Math.abs(least)) / (FREE - DRAWN), 0, 1);
}
