import { counted } from '@/kit/numbers/counted';
import type { Kind } from './chandeliers';
import type { Kept } from './world';

const BEGINS: Record<Kind, string> = {
  glass: 'The top two bubbles hold it all.',
  soap: 'Hold the brass ring to blow, and let go.',
  string: 'One long string. Tap the ball to swap it.',
  soft: 'The glass is soft. Blue and yellow make green,\npink and yellow make orange.',
  hang: 'Today you hang your own.\nThree alike light up.',
};
export const AIM = 'Drag up from the ball to aim, and let go.\nThree alike burst.';
export const DUSTY = 'This ball rolled away yesterday. Rub it clean.';
export const MINE = 'This one is yours. It has to come down, too.';
export const beginning = (kind: Kind) => BEGINS[kind];
export const fellLine = (count: number) => `${count} with one ball.`;

export function result(kind: Kind, best: number) {
  if (kind === 'hang') return 'It hangs. For now.';
  if (best > 14) return `${best} came down with one ball. The rest is light.`;
  return 'It was a chandelier all along.';
}

const NAMES = ['blue', 'pink', 'green', 'orange', 'yellow'];

export function describe(kind: Kind, { over, hanging, queue }: Pick<Kept, 'over' | 'hanging' | 'queue'>) {
  const left = hanging.filter((colour) => colour >= 0).length;
  if (over) return kind === 'hang' ? `Your chandelier of ${counted(left, 'bubble')} hangs` : 'The bubbles hang on garlands, and shine';
  const balls =
    kind === 'soap'
      ? 'Soap in the ring'
      : queue.length
        ? `Ball: ${NAMES[queue[0]]}${queue.length > 1 ? `, then ${NAMES[queue[1]]}` : ''}`
        : '';
  return `${left ? `A chandelier of ${counted(left, 'bubble')}` : 'A bare rod'}. ${balls}`;
}
