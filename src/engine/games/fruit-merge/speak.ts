import { BOWL, landing } from './bowl';
import { KINDS, kilosOf, newFruit, PUMPKIN } from './fruits';
import { inWords, orderFor } from './jars';
import type { FruitEvent, Kept } from './world';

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

export function verdictOn(weight: number, { best, bowls, made }: Kept) {
  if (bowls === 1) return 'Full to the brim: your first bowl!';
  const order = orderFor(bowls - 1);
  if (order && made >= order.count) return `With ${inWords(order)}, as ordered.`;
  if (best - weight < 0.05) return 'Your heaviest bowl so far!';
  return `Your heaviest so far: ${kilos(best)}.`;
}

/** The one line below the scales. */
export function hintFor({ bowls, drops, pots, full, made }: Kept) {
  if (full) return;
  const order = orderFor(bowls);
  if (order && made >= order.count) return `That was the order: ${inWords(order)}.`;
  if (order) return drops < 4 ? `Somebody would like ${inWords(order)}.` : undefined;
  if (drops === 0) return 'Drag the fruit over the bowl, and let go.';
  if (drops > 24 && drops < 30 && pots === 0) return 'Something stuck? Push the scales, or shake the phone.';
  if (drops > 12 && drops < 18) return 'Tap the saucer to swap.';
}

/** For those who follow by ear. */
export function saidOf(event: FruitEvent) {
  if (event.what === 'plop') return `That made a ${nameOf(event.kind)}.`;
  if (event.what === 'burst') return 'Two pumpkins have become a pot of soup, and a handful of currants.';
  if (event.what === 'pop' && event.n === 0) return 'The bowl is boiled down to a jar of jam.';
}
