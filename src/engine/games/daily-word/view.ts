import { noonOf } from '@/kit/time/days';
import { EMPTY, isOver, wordsOf } from './game';
import type { Play } from './play';
import { poemOf, printed } from './poem';
import { knownOf, LETTERS, marksOf, TRIES, TYPED } from './rules';
import type { View } from './world';

const glyphOf = (letter: string) => (letter === ' ' ? -1 : letter.charCodeAt(0) - 97);

const dateOf = (day: string) => noonOf(day).toLocaleDateString(undefined, { weekday: 'long', day: 'numeric', month: 'long' });

/** What is to be seen, as the player's last move left it. */
export function viewOf({ round, at, chosen, refused }: Pick<Play, 'round' | 'at' | 'chosen' | 'refused'>): View {
  const { answer, tries, row, day } = round;
  const over = isOver(round);
  const rows = [...tries, ...(over ? [] : [row])];
  const letters = rows.join('').padEnd(LETTERS * TRIES);
  const known = knownOf(answer, tries);
  return {
    glyphs: Array.from(letters, glyphOf),
    kinds: Array.from(letters, (_, cell) => {
      const word = tries[Math.floor(cell / LETTERS)];
      return word ? marksOf(answer, word)[cell % LETTERS] : TYPED;
    }),
    keys: Array.from('abcdefghijklmnopqrstuvwxyz', (letter) => known[letter] ?? TYPED),
    ready: !over && row !== EMPTY && !row.includes(' '),
    chosen: chosen && !over ? at : -1,
    row: Math.min(tries.length, TRIES - 1),
    refused,
    poem: over ? printed(poemOf(wordsOf(round)), tries.length) : [],
    date: over && day ? dateOf(day).replaceAll(' ', '  ') : '', // the font's own space hardly shows in writing so small
  };
}
