import { type JellyEvent, type Kept, MOST } from './cubes';
import { TASTES, tasteAt } from './tastes';

const NUMBERS =
  'No One Two Three Four Five Six Seven Eight Nine Ten Eleven Twelve Thirteen Fourteen Fifteen Sixteen Seventeen Eighteen Nineteen Twenty'.split(
    ' ',
  );

export const somersaults = (turns: number) => `${NUMBERS[turns] ?? turns} somersault${turns === 1 ? '' : 's'}`;

export const labelFor = (cubes: number, calm: boolean) => `Tower of ${cubes} jelly cubes, ${calm ? 'standing still' : 'wobbling'}`;

/** What there is to say of what has happened, if it was something to remember. */
export function lineFor(event: JellyEvent, { cubes, taste, leaps }: Kept) {
  if (event.what === 'more' && event.cubes === MOST) return 'That is all seven. Now send them all flying.';
  if (event.what !== 'landed') return;
  const { turns, before, fell, clean, wanted } = event;
  if (clean) return `${somersaults(turns)}, and not one fell off. Now they are ${TASTES[tasteAt(taste)].name}.`;
  if (before === 0) return `${somersaults(turns)}! Press a little off-centre for more.`;
  if (leaps === 10) return 'Press again just as they land, and they go on turning.';
  if (cubes === MOST && !fell) return `${somersaults(turns)}. ${NUMBERS[wanted]} in one leap change the taste: tap them as they fly.`;
  if (turns > before) return `${somersaults(turns)} in one go: your most so far.`;
  if (cubes === MOST && turns >= wanted) return `${somersaults(turns)}, but one fell off: the taste stays.`;
}
