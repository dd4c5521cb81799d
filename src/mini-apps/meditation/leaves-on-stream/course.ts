import { rng } from '@/kit/numbers/random';

/** The x of the middle of the water at a height `y`. */
export function streamCenter(y: number, width: number, height: number) {
  'worklet';
  return 0.5 * width + 0.1 * width * Math.sin((3 * y) / height + 0.6);
}

/** Half the water's width. */
export function streamHalf(y: number, width: number, height: number) {
  'worklet';
  return 0.33 * width + 0.03 * width * Math.sin((5 * y) / height + 1);
}

/** The left bank is -1, the right one 1. */
export type Side = -1 | 1;

/** Where water and bank meet: nowhere quite along the course. */
export function edgeOf(side: Side, y: number, width: number, height: number) {
  const [long, short] = side < 0 ? [0, 0] : [2.1, 1];
  const strays = 4 * Math.sin(0.045 * y + long) + 2.2 * Math.sin(0.13 * y + short);
  return streamCenter(y, width, height) + side * streamHalf(y, width, height) + strays;
}

export type Rock = { x: number; y: number; width: number; height: number };
/** The places of its blades are seen from its own. */
export type Tuft = { x: number; y: number; blades: { x: number; bend: number; long: number }[] };

/** What stands along the water. The same at every visit: the order of the draws decides it. */
export function newBanks(width: number, height: number) {
  const rand = rng(7);
  const rocks = [0, 1, 2, 3].map((i): Rock => {
    const y = height * (0.15 + 0.24 * i + 0.06 * rand());
    const side = i % 2 ? 1 : -1;
    const x = streamCenter(y, width, height) + side * streamHalf(y, width, height) * (0.86 + 0.08 * rand());
    const wide = 26 + 22 * rand();
    return { x, y, width: wide, height: wide * (0.55 + 0.2 * rand()) };
  });
  const tufts = Array.from({ length: 70 }, (): Tuft => {
    const y = rand() * height;
    const side = rand() < 0.5 ? -1 : 1;
    const x = streamCenter(y, width, height) + side * (streamHalf(y, width, height) + 14 + 26 * rand());
    const blades = Array.from({ length: 5 }, () => {
      const bend = 18 * (rand() - 0.5) - 6 * side;
      const long = 10 + 16 * rand();
      return { x: 10 * (rand() - 0.5), bend, long };
    });
    return { x, y, blades };
  });
  // Those in front cover those behind them.
  return { rocks, tufts: tufts.sort((a, b) => a.y - b.y) };
}
