import { ASIDE, LETTERS, wayOf } from './letters';
import type { Written } from './page';

/** What stands on a sheet, for those who hear it. */
export function readPage({ letter, aside }: Pick<Written, 'letter' | 'aside'>, typed = Number.POSITIVE_INFINITY) {
  const words = LETTERS[letter % LETTERS.length].text.split(' ');
  if (aside > 0) words.splice(aside, 0, ASIDE);
  const text = words.join(' ');
  const strips = wayOf(letter) === 'strips';
  const goes = [...text].map((sign, n) => /[^\s[\]]/.test(sign) && !(strips && text.lastIndexOf('[', n) > text.lastIndexOf(']', n)));
  // whatever is taken off goes from the end
  const left = strips ? goes.filter(Boolean).length - typed : typed;
  let passed = 0;
  const read = [...text].filter((sign, n) => {
    if (goes[n]) return passed++ < left;
    return !/[[\]]/.test(sign) && (strips || passed < left);
  });
  return read.join('').replace(/\s+/g, ' ').replaceAll("'", '’').trim();
}

export const labelOf = (on: string) => (on ? `On the sheet: ${on}` : 'Keyboard with an empty sheet');

export const nameOf = (letter: number) => `A letter from ${LETTERS[letter % LETTERS.length].from}`;

/** What helps when a stroke does nothing. */
export const WAITS = { ball: 'Push the ball back to the left.', knob: 'The roller sticks. Turn a green knob upwards.' };

export const BEGIN = 'Press any keys.';
export const FULL = 'This one came full. Press keys, and see what is left.';
export const OVERNIGHT = 'The sheet has one line more than you left on it. It breaks off in the mid';

/** After the first letter of each kind. */
const AFTER: readonly (string | undefined)[] = [
  'You pressed. The keyboard wrote.',
  undefined,
  undefined,
  'No hands. Well, hardly any.',
  undefined,
  'It was in there all along.',
];
export const afterwards = (letter: number) => AFTER[letter];
