import { BOWL, landing } from './bowl';
import { KINDS, kilosOf, newFruit, PUMPKIN } from './fruits';
import type { Kept } from './world';

/** Where one can drop without seeing the bowl. */
export const SPOTS = [
  { name: 'Far left', x: -136 },
  { name: 'Left', x: -68 },
  { name: 'Middle', x: 0 },
  { name: 'Right', x: 68 },
  { name: 'Far right', x: 136 },
] as const;

export const nameOf = (kind: number) => KINDS[kind].name;

export const kilosIn = ({ fruits, pots }: Pick<Kept, 'fruits' | 'pots'>) =>
  fruits.reduce((sum, [kind]) => sum + kilosOf(kind), 2 * pots * kilosOf(PUMPKIN));

/** A few currants weigh something too. */
export const kilos = (weight: number) => (weight < 0.995 ? `${Math.round(100 * weight) * 10}\u00A0g` : `${weight.toFixed(1)}\u00A0kg`);

/** What the fruit in the hand would fall on, and how much room is left above that. */
export function under({ fruits, hand }: Pick<Kept, 'fruits' | 'hand'>, x: number) {
  const heap = fruits.map(([kind, at, y, turn]) => newFruit(kind, at, y, turn));
  const y = landing(heap, hand, x);
  const below = heap.find((one) => Math.hypot(one.x - x, one.y - y) < one.radius + KINDS[hand].radius + 1);
  const room = y - KINDS[hand].radius < BOWL.rim + 60 ? ', nearly full' : '';
  return `${below ? `onto a ${nameOf(below.kind)}` : 'onto the bottom of the bowl'}${room}`;
}
