/** The words of one paragraph in lines that fit. A word too long for a line is cut, but never within a character. */
export function breakLines(paragraph: string, fits: (line: string) => boolean) {
  const lines: string[] = [];
  let line = '';
  for (const word of paragraph.split(/\s+/).filter(Boolean)) {
    let rest = word;
    while (characters(rest).length > 1 && !fits(rest)) {
      if (line) lines.push(line);
      line = '';
      const piece = longestStart(rest, fits);
      lines.push(piece);
      rest = rest.slice(piece.length);
    }
    const longer = line ? `${line} ${rest}` : rest;
    if (line && !fits(longer)) {
      lines.push(line);
      line = rest;
    } else {
      line = longer;
    }
  }
  return [...lines, line];
}

/** At least one character of a word that is too long. In some scripts a whole text is one word: few lengths are tried. */
function longestStart(word: string, fits: (line: string) => boolean) {
  const signs = characters(word);
  const start = (count: number) => signs.slice(0, count).join('');
  let [fitting, tooLong] = [1, signs.length];
  while (tooLong - fitting > 1) {
    const middle = (fitting + tooLong) >> 1;
    if (fits(start(middle))) fitting = middle;
    else tooLong = middle;
  }
  return start(fitting);
}

/** Accents, skin tones, flags, and what joins several emoji belong to the sign before them. */
const BELONGS = /(?:[\u0300-\u036F]|\u200D.?|\u20E3|\uFE0E|\uFE0F|[\u{1F3FB}-\u{1F3FF}]|^[\u{1F1E6}-\u{1F1FF}]{2})$/u;

/** As a reader counts them: a family of emoji is one. */
export function characters(text: string) {
  const found: string[] = [];
  for (const sign of text) {
    const last = found.at(-1);
    if (last && BELONGS.test(last + sign)) found[found.length - 1] = last + sign;
    else found.push(sign);
  }
  return found;
}
