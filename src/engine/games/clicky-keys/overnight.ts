import { setPage } from './page';
import type { KeptTyping } from './sim';

/** Signs that have to be left for the morning. */
const LEFT = 45;
/** So much of the next line, at least. */
const SOME = 9;
/** Columns from one sign to the next in a word, however far its line is spread. */
const ADJACENT = 1.7;
/** Another hand: little ink, and it leans the other way. */
const OTHER = 'E';

/** The sheet as it is found on another day: with one line more, which breaks off in the middle of a word. */
export function overnight<Kept extends KeptTyping & { day: string }>(kept: Kept, today: string): Kept {
  const { day, typed } = kept;
  const { signs, strokes, way } = setPage(kept);
  if (!day || day >= today || !typed || way === 'strips' || strokes - typed < LEFT) return kept;
  const inWord = (n: number) => signs[n].row === signs[n - 1].row && signs[n].column - signs[n - 1].column < ADJACENT;
  let more = signs.findIndex(({ row }) => row > signs[typed].row) + SOME;
  while (more < strokes - 2 && !(inWord(more) && inWord(more + 1))) more++;
  return { ...kept, typed: more, hand: kept.hand + OTHER.repeat(Math.max(0, more - kept.hand.length)) };
}
