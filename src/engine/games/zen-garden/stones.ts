import { clamp } from '@/kit/numbers/random';

export type Stone = {
  x: number;
  y: number;
  radius: number;
  /** 1 while a hand holds it over the sand. */
  lift: number;
};

/** Three stones and two, as in old gardens: places as shares of the sand, radii in points of a garden 364 wide. */
const FIRST = [
  [0.35, 0.3, 39],
  [0.525, 0.338, 23],
  [0.295, 0.388, 15],
  [0.68, 0.72, 32],
  [0.555, 0.768, 17],
] as const;

export const sizeOf = (stone: number, width: number) => FIRST[stone][2] * Math.min(1.3, width / 364);

export const firstStones = (width: number, height: number): Stone[] =>
  FIRST.map(([x, y], n) => ({ x: x * width, y: y * height, radius: sizeOf(n, width), lift: 0 }));

/** The stone under a finger: small ones are easier to hit than they look. */
export function stoneAt(stones: readonly Stone[], x: number, y: number) {
  'worklet';
  let found = -1;
  let nearest = 0;
  stones.forEach((stone, n) => {
    const outside = Math.hypot(stone.x - x, stone.y - y) - Math.max(24, stone.radius + 4);
    if (outside >= nearest) return;
    nearest = outside;
    found = n;
  });
  return found;
}

/** Sets a stone down where there is room for it, as near as can be. */
export function settleStone(stones: readonly Stone[], n: number, width: number, height: number) {
  'worklet';
  const stone = stones[n];
  for (let tries = 0; tries < 40; tries++) {
    let free = true;
    for (const other of stones) {
      const gap = stone.radius + other.radius + 1;
      const [dx, dy] = [stone.x - other.x, stone.y - other.y];
      const far = Math.hypot(dx, dy);
      if (other === stone || far >= gap - 0.5) continue;
      free = false;
      // Right on top of another it rolls off to the side.
      stone.x = other.x + (far ? (dx / far) * gap : gap);
      stone.y = other.y + (far ? (dy / far) * gap : 0);
    }
    stone.x = clamp(stone.x, stone.radius, width - stone.radius);
    stone.y = clamp(stone.y, stone.radius, height - stone.radius);
    if (free) return;
  }
}
