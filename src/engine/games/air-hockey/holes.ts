import { outside, type Place } from './place';

/** The table blows air through many small holes. In the end those over which a puck went into a goal are stars: `star` tells of which goal. */
export type Hole = { x: number; y: number; glow: number; star: number };
/** The way of a puck into a goal. */
export type Way = { x: number; y: number }[];

/** So many seconds before a goal belong to it. */
const TOLD = 1.15;
const EVERY = 0.05;

const APART = 28;
/** So near to a hole the puck has passed it. */
const NEAR = 14.5;

export function newHoles({ long }: Place): Hole[] {
  const rows = Math.round(long / (0.866 * APART)) - 1;
  const holes: Hole[] = [];
  for (let row = 1; row <= rows; row++) {
    for (let column = -7; column <= 7; column++) {
      const x = (column + (row % 2 ? 0.5 : 0)) * APART;
      const y = (row * long) / (rows + 1);
      if (outside(long, x, y) < -13) holes.push({ x, y, glow: 0, star: 0 });
    }
  }
  return holes;
}

export function clearAir(holes: Hole[]) {
  'worklet';
  for (const hole of holes) {
    hole.glow = 0;
    hole.star = 0;
  }
}

/** Those below the puck light up as it glides over them, and fade. */
export function blow(holes: Hole[], x: number, y: number, speed: number, dt: number) {
  'worklet';
  const fade = Math.exp(-dt / 0.55);
  let lit = false;
  for (const hole of holes) {
    const [dx, dy] = [hole.x - x, hole.y - y];
    hole.glow = speed > 25 && dx * dx + dy * dy < NEAR * NEAR ? 1 : hole.glow < 0.02 ? 0 : hole.glow * fade;
    lit ||= hole.glow > 0;
  }
  return lit;
}

/** Goes on with the way of the puck, which it forgets again after a while. */
export function follow(way: Way, x: number, y: number, seconds: number, dt: number) {
  'worklet';
  if (Math.floor(seconds / EVERY) === Math.floor((seconds - dt) / EVERY)) return;
  way.push({ x, y });
  if (way.length > TOLD / EVERY) way.shift();
}

/** How far a place is from a stretch of a way, squared. */
function farFrom(x: number, y: number, from: Way[number], to: Way[number]) {
  'worklet';
  const [dx, dy] = [to.x - from.x, to.y - from.y];
  const along = Math.min(1, Math.max(0, ((x - from.x) * dx + (y - from.y) * dy) / (dx * dx + dy * dy || 1)));
  return (from.x + along * dx - x) ** 2 + (from.y + along * dy - y) ** 2;
}

/** The holes below the ways into the goals become stars. */
export function starsOf(holes: Hole[], ways: readonly Way[]) {
  'worklet';
  for (const hole of holes) {
    hole.star = 0;
    for (let goal = 0; goal < ways.length; goal++) {
      const way = ways[goal];
      for (let n = 1; n < way.length; n++) {
        if (farFrom(hole.x, hole.y, way[n - 1], way[n]) < NEAR * NEAR) hole.star = goal + 1;
      }
    }
  }
}
