import { clamp } from '@/kit/numbers/random';

// A glass here is half as wide as 1 and this tall, with a round bottom. Its place is the middle of its rim.
export const SLIM = 5.9;
/** How much of a glass its four portions fill. */
const FULL = 0.83;

const TURNS = 20;
const SHARES = 16;
/** A little more than lying flat, so that the last drop runs out. */
const MOST_TURN = 1.78;
const SLICES = 16;

/** How much of a glass lies deeper than a level. Depth is measured straight down from the middle of the rim, however it is turned. */
function below(depth: number, turn: number) {
  const [sin, cos] = [Math.sin(turn), Math.cos(turn)];
  let area = 0;
  if (cos > 0.7) {
    for (let i = 0; i < SLICES; i++) {
      const x = (2 * (i + 0.5)) / SLICES - 1;
      const floor = SLIM - 1 + Math.sqrt(1 - x * x);
      area += (clamp(floor - (depth - x * sin) / cos, 0, floor) * 2) / SLICES;
    }
    return area;
  }
  for (let i = 0; i < 2 * SLICES; i++) {
    const y = ((i + 0.5) / (2 * SLICES)) * SLIM;
    const half = y < SLIM - 1 ? 1 : Math.sqrt(1 - (y - SLIM + 1) ** 2);
    area += (clamp(half - (depth - y * cos) / sin, 0, 2 * half) * SLIM) / (2 * SLICES);
  }
  return area;
}

const STEPS = 36;
const HIGHEST = -1.1;
const depthAt = (step: number) => HIGHEST + (step / STEPS) * (SLIM - HIGHEST);

/** Depths by turn and share, and by share the turn at which the water reaches the lip. */
export type Levels = { depths: readonly number[]; pours: readonly number[] };

function findLevels(): Levels {
  const depths: number[] = [];
  const whole = below(HIGHEST, 0);
  for (let turn = 0; turn <= TURNS; turn++) {
    const areas = Array.from({ length: STEPS + 1 }, (_, step) => below(depthAt(step), (turn / TURNS) * MOST_TURN));
    let step = STEPS;
    for (let share = 0; share <= SHARES; share++) {
      const wanted = (share / SHARES) * FULL * whole;
      while (step > 1 && areas[step - 1] <= wanted) step--;
      const part = (wanted - areas[step]) / (areas[step - 1] - areas[step] || 1);
      depths.push(depthAt(step - clamp(part, 0, 1)));
    }
  }
  const pours = Array.from({ length: SHARES + 1 }, (_, share) => {
    const over = (turn: number) => Math.sin((turn / TURNS) * MOST_TURN) - depths[turn * (SHARES + 1) + share];
    for (let turn = 1; turn <= TURNS; turn++) {
      if (over(turn) >= 0) return ((turn - over(turn) / (over(turn) - over(turn - 1))) / TURNS) * MOST_TURN;
    }
    return MOST_TURN;
  });
  return { depths, pours };
}

let found: Levels | undefined;

/** Worked out once, then looked up. */
export function levelsOfWater() {
  found ??= findLevels();
  return found;
}

/** How deep the surface lies in a glass that is turned either way. */
export function depthOf({ depths }: Levels, share: number, turn: number) {
  'worklet';
  const across = Math.min(SHARES, Math.max(0, share * SHARES));
  const along = Math.min(TURNS, (Math.abs(turn) / MOST_TURN) * TURNS);
  const [column, row] = [Math.min(SHARES - 1, Math.floor(across)), Math.min(TURNS - 1, Math.floor(along))];
  const [right, down] = [across - column, along - row];
  const at = row * (SHARES + 1) + column;
  const upper = depths[at] * (1 - right) + depths[at + 1] * right;
  const lower = depths[at + SHARES + 1] * (1 - right) + depths[at + SHARES + 2] * right;
  return upper * (1 - down) + lower * down;
}

/** How far a glass is turned when its water stands at the lip. */
export function pourTurn({ pours }: Levels, share: number) {
  'worklet';
  const at = Math.min(SHARES, Math.max(0, share * SHARES));
  const column = Math.min(SHARES - 1, Math.floor(at));
  return pours[column] + (pours[column + 1] - pours[column]) * (at - column);
}
