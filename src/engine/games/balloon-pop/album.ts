import type { Kept, Picture } from './world';
import { MARK, muralOf, PAW } from './world';

/** So many finished walls are kept. */
const MOST = 6;

/** Signs that a saved text takes as they are; each stands for a share. */
const SIGNS = '0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ!#$%&()*+,-./:;<=>?@[]^_{|}~';
const LAST = SIGNS.length - 1;
const sign = (share: number) => SIGNS[Math.round(LAST * Math.min(1, Math.max(0, share)))];
const read = (text: string, at: number) => SIGNS.indexOf(text[at]) / LAST;

/** Powder reaches over the edges of its sheet, and no dab is larger than a third of it. */
const OVER = 0.15;
const LARGEST = 0.5;

/** Four signs a dab: a wall is some two thousand. */
export function writePowder(marks: readonly number[]) {
  let text = '';
  for (let n = 0; n < marks.length; n += MARK) {
    const [x, y, size, , ink] = marks.slice(n, n + MARK);
    text += sign((x + OVER) / (1 + 2 * OVER)) + sign((y + OVER) / (1 + 2 * OVER)) + sign(size / LARGEST) + SIGNS[ink];
  }
  return text;
}

export function readPowder(text: string) {
  const marks: number[] = [];
  for (let n = 0; n + 3 < text.length; n += 4) {
    const [x, y, size] = [read(text, n), read(text, n + 1), read(text, n + 2)];
    const ink = SIGNS.indexOf(text[n + 3]);
    marks.push(x * (1 + 2 * OVER) - OVER, y * (1 + 2 * OVER) - OVER, size * LARGEST, ink >= PAW ? 1.5 : n, ink, 0.85);
  }
  return marks;
}

/** The album with the wall that has just been finished. */
export const hang = ({ album, round, marks }: Pick<Kept, 'album' | 'round' | 'marks'>): Picture[] =>
  [...album, { mural: muralOf(round), powder: writePowder(marks) }].slice(-MOST);
