/*
 * Puts the state of a floor into words: its name, its ending, hints for events and a summary for
 * screen readers. The summary works on the kept save alone, through the readers in `world`, so it
 * needs no open floor.
 */
import { counted } from '@/kit/numbers/counted';
import { dustIn, type FloorEvent, type Kept, leftIn, phaseOf } from './world';

/**
 * In the order of `RULES`: floor 1, the Barber, is the one where hair hangs.
 */
export const FLOOR_NAMES = ['Kitchen', 'Barber', 'Workshop', 'Stage', 'Dressmaker', 'Cellar', 'Watchmaker', 'Galley'];

const ENDINGS = [
  'One grain missed the bin. She has a doorstep now.',
  'She took a lock of hair. Now she has a broom, too.',
  'A curl of wood keeps the rain off her door.',
  'Bunting. The mouse is having people round.',
  'One bead rolled to her. Now there is light at her door.',
  'A bean, found in the dark. It makes a good cushion.',
  'She took a spring. Her door shuts by itself now.',
  'One pea went her way. She has been practising headers.',
];
/**
 * Floors past the eighth have no ending of their own and get the general one.
 */
export const endingFor = (floor: number) => ENDINGS[floor] ?? 'One for the larder. She has everything else.';

/** A line for what happens the first time. */
export function lineFor(event: FloorEvent) {
  // Nothing here remembers what was already said, so the caller has to see to the first time.
  // Events without a line give undefined.
  if (event.what === 'lip') return 'A line of dust. It always stays.';
  if (event.what === 'line') return 'Sweep again. It grows thinner each time.';
  if (event.what === 'hangs') return 'Hair hangs in the straw. Shake it over the pan.';
  if (event.what === 'seam') return 'Sand lies in the seams. Sweep along them.';
  if (event.what === 'flies') return 'Paper flies. Gently.';
  if (event.what === 'glides') return 'Beads roll on. Aim at the pan.';
  if (event.what === 'hides') return 'The lantern goes where the broom goes.';
  if (event.what === 'hops') return 'Springs hop. Push them gently.';
  if (event.what === 'leans') return 'The boat rolls. Let it help you.';
  if (event.what === 'clean') return 'Now the bin.';
  // Zero grains is falsy and takes the second text.
  if (event.what === 'left') return event.grains ? `${counted(event.grains, 'bit')} to go.` : 'Only the line of dust is left.';
}

/** What a screen reader hears of the whole floor. */
export function stateOf(kept: Kept) {
  // Has to come first: a floor kept while pouring is already 'done', though its grains may still
  // be in the pan.
  if (phaseOf(kept) === 'done') return 'clean, and the pan is empty';
  const left = leftIn(kept);
  // Dust is not counted here. A save without readable grains counts as all 300 bits.
  if (left) return `${counted(left, 'bit')} on the floor`;
  return dustIn(kept) ? 'a line of dust at the pan' : 'clean, with a full pan';
}
