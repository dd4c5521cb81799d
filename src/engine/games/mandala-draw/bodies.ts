import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { evenly, lengthOf } from '../../shared/strokes/line';

// The disc has a radius of 1, and its middle is at (0, 0).

export type Shape = 'bead' | 'petal' | 'coil' | 'cushion';

/** Twice the surface of a closed line. */
function surfaceOf(points: readonly number[]) {
  'worklet';
  let sum = 0;
  for (let i = 0; i < points.length; i += 3) {
    const next = (i + 3) % points.length;
    sum += points[i] * points[next + 1] - points[next] * points[i + 1];
  }
  return sum;
}

/** Whether a closed line goes round the middle of the disc. Clay in it would bury all the rest. */
function holdsMiddle(points: readonly number[]) {
  'worklet';
  let turn = 0;
  for (let i = 0; i < points.length; i += 3) {
    const next = (i + 3) % points.length;
    turn += Math.atan2(
      points[i] * points[next + 1] - points[next] * points[i + 1],
      points[i] * points[next] + points[i + 1] * points[next + 1],
    );
  }
  return Math.abs(turn) > Math.PI;
}

export const TAP = 0.045;

/** What a line becomes when the hand lets go of it. */
export function shapeOf(points: readonly number[]): Shape {
  'worklet';
  const last = points.length - 3;
  const length = lengthOf(points);
  if (length < TAP) return 'bead';
  const open = Math.hypot(points[last] - points[0], points[last + 1] - points[1]);
  if (length > 0.16 && open < 0.2 * length && Math.abs(surfaceOf(points)) > 0.06 * length * length && !holdsMiddle(points))
    return 'cushion';
  return length < 1 && open > 0.8 * length ? 'petal' : 'coil';
}

/**
 * Sections through a body along its spine, six numbers each: x, y, half the width, the way there (one long), and how far the surface
 * leans along it, from -1 to 1.
 */
export type Sections = number[];

const CAP = 4;

function cap(to: Sections, x: number, y: number, width: number, dx: number, dy: number, end: 1 | -1) {
  'worklet';
  for (let step = 1; step <= CAP; step++) {
    const angle = ((end > 0 ? step : CAP + 1 - step) * Math.PI) / 2 / CAP;
    const out = end * width * Math.sin(angle);
    to.push(x + dx * out, y + dy * out, width * Math.cos(angle), dx, dy, end * Math.sin(angle));
  }
}

const ROUND = 24;

/** A ball round the middle. */
export function globe(size: number): Sections {
  const sections: Sections = [];
  for (let step = 0; step <= ROUND; step++) {
    const angle = (step / ROUND - 0.5) * Math.PI;
    sections.push(size * Math.sin(angle), 0, size * Math.cos(angle), 1, 0, Math.sin(angle));
  }
  return sections;
}

/** Where a line goes at one of its points. */
function wayAt(points: readonly number[], at: number): [number, number] {
  'worklet';
  const [before, after] = [Math.max(0, at - 3), Math.min(points.length - 3, at + 3)];
  const dy = points[after + 1] - points[before + 1];
  const dx = points[after] - points[before] || (dy ? 0 : 1); // a ball has no way of its own
  const way = Math.hypot(dx, dy);
  return [dx / way, dy / way];
}

/** Clay does not fold: where the line turns sharply, its outer side goes round. */
function bend(to: Sections, points: readonly number[], at: number, dx: number, dy: number) {
  'worklet';
  const [x, y, width] = [points[at], points[at + 1], points[at + 2]];
  const [inX, inY, outX, outY] = [x - points[at - 3], y - points[at - 2], points[at + 3] - x, points[at + 4] - y];
  const turn = Math.atan2(inX * outY - inY * outX, inX * outX + inY * outY);
  const steps = Math.min(8, Math.floor(Math.abs(turn) / 0.35));
  if (steps === 0) {
    to.push(x, y, width, dx, dy, 0);
    return;
  }
  const from = Math.atan2(inY, inX);
  for (let step = 0; step <= steps; step++) {
    const angle = from + (turn * step) / steps;
    to.push(x, y, width, Math.cos(angle), Math.sin(angle), 0);
  }
}

/** A coil as thick as the line was drawn, with round ends, or a part of one. */
export function coil(points: readonly number[], from = 0, to = points.length - 3): Sections {
  'worklet';
  const last = points.length - 3;
  const sections: Sections = [];
  for (let i = from; i <= to; i += 3) {
    const [x, y, width] = [points[i], points[i + 1], points[i + 2]];
    const [dx, dy] = wayAt(points, i);
    if (i === 0) cap(sections, x, y, width, dx, dy, -1);
    if (i === 0 || i === last) sections.push(x, y, width, dx, dy, 0);
    else bend(sections, points, i, dx, dy);
    if (i === last) cap(sections, x, y, width, dx, dy, 1);
  }
  return sections;
}

const PETAL = 26;

/** How far a body may reach to its sides before it touches its copies. */
function room(x: number, y: number, dx: number, dy: number, copies: number) {
  'worklet';
  const far = Math.hypot(x, y);
  const outwards = far > 0 ? Math.abs(x * dx + y * dy) / far : 0;
  return lerp(0.075, 0.98 * far * Math.sin(Math.PI / copies), smoothstep(0.3, 0.8, outwards));
}

/** The way of a petal in so many steps: more would follow each tremble of the hand. */
const WAY = 12;

/** A petal on the way of a line: as `swell` goes from 0 to 1, it grows from the coil that was drawn. */
export function petal(points: readonly number[], copies: number, swell: number): Sections {
  'worklet';
  const length = lengthOf(points);
  const way = evenly(points, length / WAY);
  const spine: Sections = [];
  for (let i = 0; i < way.length; i += 3) spine.push(way[i], way[i + 1], way[i + 2], ...wayAt(way, i), 0);
  const last = spine.length / 6 - 1;
  const thin = points[Math.floor(points.length / 6) * 3 + 2];
  const [dx, dy] = [way[3 * last] - way[0], way[3 * last + 1] - way[1]];
  const open = Math.hypot(dx, dy) || 1;
  const straight = smoothstep(0.8, 0.96, open / length);
  const middle = 6 * Math.round(last / 2);
  const most = Math.min(lerp(0.1, 0.27, straight) * (length + thin), room(spine[middle], spine[middle + 1], dx / open, dy / open, copies));
  const wide = lerp(thin, Math.max(thin, most), swell);
  // Its ends stand out less than those of the coil: it is round all along.
  const out = 0.6 * thin;
  const half = length / 2 + out;
  const sections: Sections = [];
  for (let n = 0; n <= PETAL; n++) {
    const angle = (n * Math.PI) / PETAL;
    const along = half * (1 - Math.cos(angle)) - out;
    const at = clamp(along / length, 0, 1) * last;
    const i = 6 * Math.min(last - 1, Math.floor(at));
    const x = lerp(spine[i], spine[i + 6], at - i / 6);
    const y = lerp(spine[i + 1], spine[i + 7], at - i / 6);
    const wayX = lerp(spine[i + 3], spine[i + 9], at - i / 6);
    const wayY = lerp(spine[i + 4], spine[i + 10], at - i / 6);
    const step = Math.hypot(wayX, wayY) || 1;
    const ux = wayX / step;
    const uy = wayY / step;
    const over = Math.min(along, 0) + Math.max(0, along - length);
    const round = Math.sin(angle);
    const slope = wide * Math.cos(angle);
    sections.push(x + ux * over, y + uy * over, wide * round, ux, uy, -slope / (Math.hypot(half * round, slope) || 1));
  }
  return sections;
}
