import { seenFrom } from './looks';

const TIP = seenFrom(0.25, 4.5, 6.6);
/** The fir on the square: its tip, its foot, and half its width there, in points. */
export const FIR = { x: TIP.x, top: TIP.y, foot: seenFrom(0.25, 0.5, 6.6).y, wide: 1.34 * TIP.size };

/** Whether a point is on its branches. */
export const onFir = (x: number, y: number) => {
  'worklet';
  const down = (y - FIR.top) / (FIR.foot - FIR.top);
  return down > 0.04 && down < 1 && Math.abs(x - FIR.x) < 0.86 * FIR.wide * down;
};

/** Chains of small lights, from the highest down: each hangs from one side to the other. */
export const CHAINS = [0.2, 0.34, 0.48, 0.62, 0.76, 0.9].map((down, row) =>
  Array.from({ length: 4 + row }, (_, n) => {
    const side = (2 * n) / (3 + row) - 1;
    const sags = 0.05 * (1 - side * side) + (row % 2 ? 0.012 : -0.012) * side;
    return { x: FIR.x + 0.8 * FIR.wide * down * side, y: FIR.top + (FIR.foot - FIR.top) * (down + sags) };
  }),
);
