/*
 * Works out the strokes that lie in the sand before a hand has touched it. Every stroke is a list
 * of poses a few points apart, in the same form as a mark made by raking. The lanes come first and
 * the rings after them, since a later mark covers an earlier one.
 */
import type { Pose } from '../../shared/heights/tracks';
import type { Mark } from './marks';
import type { Stone } from './stones';
import { TOOLS } from './tools';

const STEP = 7;
/** Long lines swing from side to side. */
const SWING = 5;

/** A garden that somebody has raked with care: lines from side to side, and rings round both groups of stones. */
export function firstMarks(stones: readonly Stone[], width: number, height: number): Mark[] {
  const lanes = Math.round(height / TOOLS.rake.width);
  const across = height / lanes;
  // Two lanes more than fit: the first runs half a lane above the sand and the last half a lane
  // below it, to cover what the swing bares at the edges.
  const marks = Array.from({ length: lanes + 2 }, (_, lane): Mark => {
    const poses: Pose[] = [];
    for (let x = -STEP; x < width + 2 * STEP; x += STEP) {
      const turn = (x / width) * 2 * Math.PI;
      const slope = ((SWING * 2 * Math.PI) / width) * Math.cos(turn);
      poses.push({ x, y: (lane - 0.5) * across + SWING * Math.sin(turn), angle: Math.atan(slope), along: x + (lane + 1) * 83 });
    }
    return { by: 'rake', poses };
  });
  return [...marks, ...rings(stones.slice(0, 3)), ...rings(stones.slice(3))];
}

/** From the outermost ring inwards, so that each is whole. */
function rings(group: readonly Stone[]): Mark[] {
  const { width } = TOOLS.rake;
  const weight = group.reduce((sum, { radius }) => sum + radius, 0);
  // The middle is weighted by radius, so a large stone draws the rings towards itself.
  const x = group.reduce((sum, stone) => sum + stone.x * stone.radius, 0) / weight;
  const y = group.reduce((sum, stone) => sum + stone.y * stone.radius, 0) / weight;
  const reach = Math.max(...group.map((stone) => Math.hypot(stone.x - x, stone.y - y) + 0.8 * stone.radius));
  const marks: Mark[] = [];
  // With a width of 20 and a reach of 50 the radii are 60, 40 and 20. The next would be 0, which
  // is not above 0.4 of the width, so the loop ends.
  for (let ring = 0; reach + (ring + 0.5) * width > 0.4 * width; ring--) {
    const radius = reach + (ring + 0.5) * width;
    const parts = Math.ceil((2 * Math.PI * radius) / STEP);
    const poses = Array.from({ length: parts + 1 }, (_, n): Pose => {
      const turn = (n / parts) * 2 * Math.PI + ring;
      const along = 230 + (n / parts) * Math.round((2 * Math.PI * radius) / 230 || 1) * 230;
      return { x: x + radius * Math.cos(turn), y: y + radius * Math.sin(turn), angle: turn + Math.PI / 2, along };
    });
    marks.push({ by: 'rake', poses });
  }
  return marks;
}
