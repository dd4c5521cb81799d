import { WINDOWS } from '@/engine/shared/cards/sheet';
import { INKS, suitAt } from '@/engine/shared/cards/suits';
import { type Brush, box, disc, leaf } from './clay';

/** Puffs over the chimney: where, and how large. */
const SMOKE = [
  [0.4, -4.4, 1.7],
  [-1.6, -7.4, 2.2],
  [-4.6, -9.6, 2.6],
] as const;

const CHIMNEYS = [
  [72, 42],
  [68, 56],
  [64, 54],
  [67, 46],
] as const;
/** How low each home stands. */
export const FLOORS = [108, 110, 106, 108];

/** An ace is where its suit is at home: somebody has left the light on. */
export function paintHome(brush: Brush, suit: number) {
  const { clay, press, flat, line } = brush;
  const y = suit === 0 ? 86 : 84;
  const [chimney, top] = CHIMNEYS[suit];
  for (const [dx, dy, r] of SMOKE) flat(disc(chimney + dx, top + dy, r), '#B9B3AC', 0.34, 0.7);
  clay(box(chimney - 4, top, 8, 30, 1), '#A25A3E', { thick: 1.2 });
  clay(box(chimney - 5.2, top - 1.6, 10.4, 3.6, 1), '#C47A56', { thick: 0.8 });
  clay(suitAt(suit, 50, y, 84), INKS[suit], { thick: 3, cast: 0.42, shine: 0.9 });
  const floor = FLOORS[suit];
  const door = `M43 ${floor}V${floor - 15}a7 7 0 0 1 14 0V${floor}Z`;
  press(door, '#F6C667', 1.4);
  flat(disc(50, floor - 8, 16, 16), '#FFCB66', 0.25, 6);
  line(`M50 ${floor}V${floor - 21.6}`, 0.8, '#8A4A1E', 0.7);
  clay(disc(53, floor - 8, 0.9), '#8A4A1E', { thick: 0.3 });
  for (const [x, at] of WINDOWS[suit].slice(0, -1)) {
    flat(disc(x, at, 11, 11), '#FFCB66', 0.22, 5);
    press(disc(x, at, 5.4), '#F9D27C', 1.2);
    line(`M${x - 5} ${at}h10M${x} ${at - 5}v10`, 0.9, '#8A4A1E', 0.75);
  }
  clay(box(40, floor, 20, 2.6, 1.2), '#D9C4A0', { thick: 0.8 });
  for (const side of [-1, 1]) clay(leaf(50 + side * 13, floor + 3, 8, side * 14), '#7FA860', { thick: 0.6 });
}
