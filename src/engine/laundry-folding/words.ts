import { fabricOf, PIECES } from './pieces';
import type { News } from './world';

/** What is said to those who fold their first basket, and when a piece is small but not neat. */
export function wordsFor({ kept, done, loose }: Omit<News, 'layers'>, opened: boolean) {
  const { basket, piece, creases, ball, paired } = kept;
  const one = PIECES[piece];
  if (loose) return 'Once more. A tap opens the last fold.';
  if (one?.what === 'cloth' && creases.length > 2 && !done) return 'Nearly. One more fold.';
  if (basket > 0 || !one) return undefined;
  if (piece === 0) return creases.length ? undefined : 'Take an edge and lay it over.';
  if (piece === 1 && creases.length && !opened) return 'A tap opens the last fold.';
  if (piece === 5 && creases.length === 2) return 'A large one. Once more.';
  if (piece === 3 && !paired.length) return 'Every sock has a twin.';
  if (one.what !== 'sheet') return undefined;
  return ball >= 1 ? 'A ball. That counts.' : ball > 0.4 ? 'Nobody can fold these.' : undefined;
}

const COLOURS: Record<string, string> = {
  '#E4788A': 'rose',
  '#F5ECDA': 'cream',
  '#F0A850': 'honey',
  '#F3EADB': 'pale',
  '#8DB79B': 'sage',
  '#9DB8D6': 'blue',
  '#C9A5CF': 'lilac',
};

/** The piece on the table, as it is read aloud. */
export function describe({ kept: { basket, piece, creases, ball, paired }, layers, done }: News) {
  const one = PIECES[piece];
  if (!one) return 'All is folded. The grey cat sleeps on the pile.';
  const left = `Piece ${piece + 1} of ${PIECES.length}`;
  if (one.what === 'socks') return `${left}, ${one.name}: ${paired.length} of 3 pairs found`;
  if (one.what === 'sheet')
    return `${left}, ${one.name}: ${ball >= 1 ? 'a ball, and that counts' : ball > 0 ? 'it sprang open again' : 'flat'}`;
  const colour = one.weave === 'terry' ? COLOURS[fabricOf(piece, basket).colour] : one.weave === 'shirt' ? 'striped' : 'checked';
  return `${left}, ${colour} ${one.name}: ${done ? 'folded' : creases.length ? `${layers} layers` : 'flat'}`;
}
