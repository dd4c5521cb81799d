import { textWidth } from '@/kit/canvas/textWidth';

/** Breaks a text into lines for a canvas, which has no paragraphs. Where lines are cut off stands "…". */
export function wrapText(font: Parameters<typeof textWidth>[0], text: string, maxWidth: number, maxLines = 99) {
  const fits = (line: string) => textWidth(font, line) <= maxWidth;
  const lines = text.split('\n').flatMap((paragraph) => wrapParagraph(paragraph, fits));
  while (lines.length > 1 && lines.at(-1) === '') lines.pop();
  if (lines.length <= maxLines) return lines;
  const shown = lines.slice(0, maxLines);
  return shown.map((line, i) => (i < maxLines - 1 ? line : `${line.replace(/\s*\S+$/, '')}…`));
}

function wrapParagraph(paragraph: string, fits: (line: string) => boolean) {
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

/** At least one character of a word that is too long, and never half an emoji. */
function longestStart(word: string, fits: (line: string) => boolean) {
  let start = '';
  for (const character of word) {
    if (start && !fits(start + character)) break;
    start += character;
  }
  return start;
}
