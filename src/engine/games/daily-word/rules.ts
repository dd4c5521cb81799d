/** What a letter turned out to be; each kind has a tile of its own. */
export type Mark = typeof RIGHT | typeof ELSEWHERE | typeof ABSENT;
export const TYPED = 0;
export const RIGHT = 1;
export const ELSEWHERE = 2;
export const ABSENT = 3;

export const LETTERS = 5;
export const TRIES = 6;

/** Each letter of the answer is spoken for once: by one in its place, then by the first one elsewhere. */
export function marksOf(answer: string, word: string): Mark[] {
  const left = Array.from(answer, (letter, at) => (word[at] === letter ? '' : letter));
  return Array.from(word, (letter, at) => {
    if (answer[at] === letter) return RIGHT;
    const found = left.indexOf(letter);
    if (found < 0) return ABSENT;
    left[found] = '';
    return ELSEWHERE;
  });
}

/** The best that is known of each letter tried so far. */
export function knownOf(answer: string, tries: readonly string[]) {
  const known: Partial<Record<string, Mark>> = {};
  for (const word of tries) {
    marksOf(answer, word).forEach((mark, at) => {
      known[word[at]] = Math.min(mark, known[word[at]] ?? ABSENT) as Mark;
    });
  }
  return known;
}

/** Whether a word could be the answer, after all that the tries have told. */
export const fits = (answer: string, tries: readonly string[], word: string) =>
  tries.every((tried) => tried !== word && String(marksOf(word, tried)) === String(marksOf(answer, tried)));
