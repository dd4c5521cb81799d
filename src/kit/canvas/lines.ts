/** The words of one paragraph in lines that fit. A word too long for a line is cut, but never within a character. */
export function breakLines(paragraph: string, fits: (line: string) => boolean) {
  const lines: string[] = [];
  let line = '';
  for (const word of paragraph.split(/\s+/).filter(Boolean)) {
    let rest = word;
    while ([...rest].length > 1 && !fits(rest)) {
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

/** At least one character of a word that is too long. */
function longestStart(word: string, fits: (line: string) => boolean) {
  let start = '';
  for (const character of word) {
    if (start && !fits(start + character)) break;
    start += character;
  }
  return start;
}
