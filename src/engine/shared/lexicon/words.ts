/** Words of one length, made by media/words: one text in the order of the alphabet, searched as it lies. */
export type Lexicon = {
  length: number;
  /** Everybody knows these. */
  common: string;
  /** These may be played as well. */
  rare: string;
};

function holds(list: string, length: number, word: string) {
  let [from, to] = [0, list.length / length];
  while (from < to) {
    const middle = (from + to) >> 1;
    const found = list.substr(middle * length, length);
    if (found === word) return true;
    if (found < word) from = middle + 1;
    else to = middle;
  }
  return false;
}

export const isCommon = ({ common, length }: Lexicon, word: string) => holds(common, length, word);

/** Rude words are unknown. */
export const isWord = (lexicon: Lexicon, word: string) => isCommon(lexicon, word) || holds(lexicon.rare, lexicon.length, word);
