import { shapeOf } from './castles';
import { FINDS } from './pictures';
import type { Kept } from './world';

/** What is said of a thing when the crab holds it up for the first time. */
const FOUND = [
  'The crab has found a button.',
  'A flag. The crab takes over the heap.',
  'A bottle top.\nIt fits the crab like a hat.',
  'A marble. The crab had to fetch it twice.',
  'A die. The crab has thrown a five.',
  'A key.\nThe crab locks up for the night.',
  'A thimble. One claw is safe from now on.',
  'A cocktail umbrella.\nThe crab hopes for rain.',
] as const;

const HINTS = {
  wall: 'A long wall. Slices hold each other up:\nbegin in the middle.',
  gate: 'A gate. What has no ground below it\ndoes not wait.',
} as const;

export const EARLY = 'Let the finger rest\nuntil the mould is down.';

/** No castle is shorter. */
const WHOLE = 200;

const HIDES = ['heart', 'star', 'moon'] as const;
export const middleOf = (castle: number) => `Right through the middle of the ${HIDES[castle % HIDES.length]}.`;

const NUMBERS = ['Five', 'Six', 'Seven', 'Eight', 'Nine', 'Ten', 'Eleven', 'Twelve'];
const LONG_ROW = 5;

export const inARow = (row: number) => (row < LONG_ROW ? undefined : `${NUMBERS[row - LONG_ROW] ?? row} in a row.`);

/** What is to be read over a castle that has just come, or over its heap. */
export function wordsFor({ castle, pieces }: Kept) {
  if (!pieces.length)
    return castle === 0 ? `${FOUND[0]}\nRest a finger on the sand.` : (FOUND[castle] ?? `Only a heap, and ${findOf(castle)}.`);
  const [[from, to]] = pieces;
  if (pieces.length > 1 || to - from < WHOLE) return;
  const shape = shapeOf(castle);
  if (castle === 0) return 'Press the blade into the sand.';
  if (castle === 1) return 'A layer of wet sand.\nLean on the blade.';
  if (castle < FOUND.length && (shape === 'wall' || shape === 'gate')) return HINTS[shape];
}

export const findOf = (castle: number) => FINDS[castle % FINDS.length];

/** For people who can't see it. */
export function toldOf({ castle, pieces }: Kept) {
  if (!pieces.length) return `Only a heap of sand is left. The crab holds up ${findOf(castle)}`;
  const parts = pieces.length === 1 ? 'in one piece' : `in ${pieces.length} pieces`;
  return `Sand castle ${castle + 1}, ${parts}`;
}
