import { swing } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';

/** Something that a finger holds and moves. Let go, it returns to a place of its own, and covers nothing. */
export type Tool = {
  x: number;
  y: number;
  /** How far it leans after the hand, from -1 to 1. */
  lean: number;
  /** Points a second, smoothed: for its sound and its traces. */
  speed: number;
  finger?: number;
  swings: { x: { at: number; speed: number }; y: { at: number; speed: number }; lean: { at: number; speed: number } };
};

export function newTool(x: number, y: number): Tool {
  'worklet';
  return {
    x,
    y,
    lean: 0,
    speed: 0,
    finger: undefined,
    swings: { x: { at: x, speed: 0 }, y: { at: y, speed: 0 }, lean: { at: 0, speed: 0 } },
  };
}

/** Speed at which it leans over as far as it can. */
const FAST = 900;

/**
 * Moves it on: after the hand at `x`, `y` while a finger holds it, else back to where it rests. Held, it is where the finger is within
 * two frames. Tells whether it still moves.
 */
export function stepTool(tool: Tool, dt: number, x: number, y: number, still = false) {
  'worklet';
  const { swings } = tool;
  const [fromX, fromY] = [tool.x, tool.y];
  const held = tool.finger !== undefined;
  const quick = held ? 90 : 11;
  if (still && !held) {
    swings.x = { at: x, speed: 0 };
    swings.y = { at: y, speed: 0 };
  }
  const movesX = swing(swings.x, x, dt, quick, 1);
  const movesY = swing(swings.y, y, dt, quick, 1);
  tool.x = swings.x.at;
  tool.y = swings.y.at;
  const aside = (tool.x - fromX) / dt;
  tool.speed += (Math.sqrt((tool.x - fromX) ** 2 + (tool.y - fromY) ** 2) / dt - tool.speed) * (1 - Math.exp(-dt / 0.05));
  const leans = swing(swings.lean, held && !still ? clamp(aside / FAST, -1, 1) : 0, dt, 14, 0.7);
  tool.lean = swings.lean.at;
  return movesX || movesY || leans;
}
