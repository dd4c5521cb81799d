import list from './struck.json';

const plain = list.struck.replace(/[a-z]/g, (letter) => String.fromCharCode(97 + ((letter.charCodeAt(0) - 84) % 26)));
const STRUCK = new RegExp(`(?=(${plain.replace(/ /g, '|')}))`, 'g');

/** Where a row of letters reads as what nobody wants to meet at night: from which letter, and how many. */
export function struckIn(letters: string) {
  const found: { from: number; length: number }[] = [];
  for (const { index, 1: word } of letters.matchAll(STRUCK)) found.push({ from: index, length: word.length });
  return found;
}
