import { clamp, smoothstep } from '@/kit/numbers/random';
import { CELL, surfaceAt, wake } from './sand';
import { chance, type World } from './world';

/** So much sand has to be swept off before it notices, and so long it runs. */
const ROOF = 7;
const RUNS = 2.1;
const PACE = 92;

/** Somebody lives in the sand. Uncovered, it runs from the brush, leaves its track, and digs itself in somewhere else. */
export function stepScarab(world: World, dt: number) {
  'worklet';
  const { scarab, sand, brush, place } = world;
  const { tray } = place;
  const high = surfaceAt(sand, scarab.x, scarab.y);
  if (scarab.runs <= 0) {
    scarab.out = Math.max(0, scarab.out - 2.2 * dt);
    if (scarab.out > 0) return;
    if (scarab.roof === 0) scarab.roof = high;
    if (high > scarab.roof - ROOF || world.still) return;
    const [dx, dy] = [scarab.x + tray.x - brush.x, scarab.y + tray.y - brush.y];
    scarab.way = Math.atan2(dy, dx);
    scarab.runs = RUNS * (0.8 + 0.5 * chance(world));
    scarab.roof = 0;
    world.events.push({ what: 'scarab' });
    return;
  }
  scarab.runs -= dt;
  scarab.out = Math.min(1, scarab.out + 5 * dt);
  // it hesitates once, and looks back
  const pace = PACE * smoothstep(0, 0.3, Math.abs(scarab.runs - 1.1)) * scarab.out;
  scarab.way += 2.6 * Math.sin(5 * world.time) * dt;
  const [x, y] = [scarab.x + pace * Math.cos(scarab.way) * dt, scarab.y + pace * Math.sin(scarab.way) * dt];
  const edge = 30;
  if (x < edge || x > tray.width - edge) scarab.way = Math.PI - scarab.way;
  if (y < edge || y > tray.height - edge) scarab.way = -scarab.way;
  scarab.x = clamp(x, edge, tray.width - edge);
  scarab.y = clamp(y, edge, tray.height - edge);
  const before = Math.floor(scarab.steps);
  scarab.steps += (pace * dt) / 8;
  if (Math.floor(scarab.steps) === before) return;
  // six feet leave a row of prints to each side
  const side = before % 2 ? 6 : -6;
  const [px, py] = [scarab.x - side * Math.sin(scarab.way), scarab.y + side * Math.cos(scarab.way)];
  const n = clamp(Math.round(py / CELL), 0, sand.rows - 1) * sand.cols + clamp(Math.round(px / CELL), 0, sand.cols - 1);
  if (sand.heights[n] > sand.solid[n] + 2) sand.heights[n] -= 1.1;
  wake(sand, px, py, 10);
}
