/** The side of a bubble's square. */
export const BUBBLE = 76;

/** The bubble of one note. Places and ways are in px. */
export type BubbleRecord = {
  id: string;
  /** Its label. */
  l: number;
  /** Its middle when it is born, and how far it climbs. */
  x: number;
  y: number;
  rise: number;
  /** From 0 to 1: no two sway alike. */
  seed: number;
  /** Milliseconds on the clock that only goes forward. */
  at: number;
};

const LIFE_MS = 5600;
const MOST = 15;

/** The bubbles in the air with a new one. Those that have gone are cleared away only now: nobody sees them. */
export const withBubble = (bubbles: readonly BubbleRecord[], bubble: BubbleRecord) => [
  ...bubbles.filter(({ at }) => bubble.at - at < LIFE_MS).slice(1 - MOST),
  bubble,
];

/** Where a bubble is when so much of its way, from 0 to 1, lies behind it. */
export function driftOf({ x, y, rise, seed }: BubbleRecord, way: number) {
  'worklet';
  return {
    opacity: way < 0.08 ? way / 0.08 : 1 - Math.max(0, (way - 0.55) / 0.45),
    x: x - BUBBLE / 2 + Math.sin(7 * way + 6 * seed) * 16 * way,
    y: y - BUBBLE / 2 - way * rise,
    scale: 0.45 + 0.55 * Math.min(1, 5 * way) + 0.12 * way,
  };
}
