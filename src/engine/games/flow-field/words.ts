import { counted } from '@/kit/numbers/counted';
import type { Work } from './kept';
import { INK_NAMES } from './looks';
import { sheetKind } from './things';
import type { FieldEvent } from './world';

export const GIFTS = ['tulips', 'daisies', 'roses', 'a sunflower', 'lavender'] as const;
export const GIFT_PICTURES = ['plant-tulip-5', 'plant-daisy-5', 'plant-rose-5', 'plant-sunflower-5', 'plant-lavender-5'] as const;

const LIES_THERE = {
  snail: 'Comb the clay.',
  seeds: 'Somebody has lost four seeds. They drink paint.',
  marble: 'Flick the marble. It goes where you comb.',
};

/** One line for a sheet, until it was understood. */
export function beginning({ round, strokes, full }: Work) {
  if (full > 0) return undefined;
  if (strokes.length === 0) return LIES_THERE[sheetKind(round)];
  return round > 0 ? 'Now hold a finger still.' : undefined;
}

export function lineFor(event: FieldEvent, { round, full }: Work) {
  // whoever pours has understood: the words leave before the paint gets there
  if (event.what === 'poured' && full === 0) return '';
  if (event.what === 'wells') return 'There is more wherever a finger rests.';
  if (event.what === 'woke' && round === 0) return 'That was not a stone.';
  if (event.what === 'lies') return 'Not yet, then.';
  if (event.what === 'flowers' && round === 1) {
    return event.size < 28 ? 'Small. It likes paint that has come a long way.' : 'The longer the way, the larger the flower.';
  }
}

/** The colours of the flowers that a sheet has grown. */
const flowersOf = ({ round, things }: Work) =>
  sheetKind(round) === 'seeds' ? things.flatMap(([, , look], n) => (n !== STONE_AMONG_SEEDS && look >= 0 ? INK_NAMES[look] : [])) : [];
const STONE_AMONG_SEEDS = 2;

export const ownFlowers = (work: Work) => flowersOf(work).length;

export function ending(work: Work, today: string, gift: number) {
  if (work.set !== today && gift >= 0 && !ownFlowers(work)) return `Somebody has put ${GIFTS[gift]} in it.`;
  const flowers = ownFlowers(work);
  if (flowers) return `It came with ${counted(flowers, 'flower')}.`;
  return sheetKind(work.round) === 'snail' ? 'One vase, with lodger.' : 'It holds water. Not the marble.';
}

const share = (full: number) =>
  full < 0.05 ? 'hardly painted' : full > 0.95 ? 'full of threads' : `${Math.round(10 * full) * 10}% painted`;

/** Those that can be taken back: not the snail's. */
export const strokesOf = ({ strokes }: Work) => strokes.filter((stroke) => stroke[1] !== 's').length;

export function labelFor(work: Work) {
  const flowers = flowersOf(work);
  const grown = flowers.length ? `, with ${flowers.join(', ')} flowers` : '';
  if (work.set) return `Vase of coloured threads${grown}`;
  if (!work.level) return 'Sheet of bare clay';
  const strokes = strokesOf(work);
  return `Sheet of clay${strokes ? `, combed with ${counted(strokes, 'stroke')}` : ''}, ${share(work.full)}${grown}`;
}

const COMBING = [
  { name: 'activate', label: 'Pour paint' },
  { name: 'comb', label: 'Comb a wave' },
  { name: 'whirl', label: 'Comb a whirl' },
];
const ROLLING = { name: 'roll', label: 'Roll the marble' };

export const deedsFor = ({ round, set }: Work) =>
  set ? [{ name: 'turn', label: 'Turn the vase' }] : sheetKind(round) === 'marble' ? [...COMBING, ROLLING] : COMBING;

export const heard = ({ what }: FieldEvent) =>
  what === 'woke'
    ? 'A snail looks out of its shell'
    : what === 'flowers'
      ? 'A seed opens'
      : what === 'rolls up'
        ? 'The sheet rolls up'
        : undefined;
