import { fabricOf, LOADS, type Piece } from './pieces';
import type { Kept, News } from './world';

/** What is said to those who fold their first basket, and whenever a piece is nearly done: when it is done is no secret. */
export function wordsFor({ kept, layers, done, loose }: News, opened: boolean) {
  const { basket, load, piece, creases, ball, paired } = kept;
  const one = LOADS[load][piece];
  const mishap = one && mishapOf(one, kept);
  if (mishap) return mishap;
  if (one?.what === 'cloth' && creases.length) {
    if (done) return undefined;
    if (layers > 3) return 'Still long. Bring its ends together.';
    if (loose && one.weave !== 'shirt') return 'Nearly. It needs four layers everywhere.';
    if (loose || creases.length > 2) return 'Nearly. One more fold.';
  }
  if (basket > 0 || !one) return undefined;
  if (piece === 0) return creases.length ? 'Four layers, and it goes on the pile.' : 'Take an edge and lay it over.';
  if (piece === 1 && creases.length && !opened) return 'A tap opens the last fold.';
  if (piece === 2) return 'Sleeves in, then the hem to the collar.';
  if (piece === 3 && !paired.length) return 'Every sock has a twin.';
  if (one.what !== 'sheet') return undefined;
  return ball >= 1 ? 'A ball. That counts.' : ball > 0.4 ? 'Nobody can fold these.' : undefined;
}

/** What has gone wrong in the wash. */
function mishapOf(one: Piece, { creases, paired }: Pick<Kept, 'creases' | 'paired'>) {
  if (one.what === 'socks') return one.lone !== undefined && paired.length > 1 ? 'The last one waits.' : undefined;
  if (one.odd === 'shrunk') return 'It went in at sixty.';
  if (one.odd === 'full') return creases.length ? undefined : 'There is something in it.';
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
export function describe({ kept: { basket, load, piece, creases, ball, paired }, layers, done }: News) {
  const one = LOADS[load][piece];
  if (!one) return `Everything is folded. The grey cat sleeps on the pile${load ? ', in a jumper that fits it' : ''}.`;
  const left = `Piece ${piece + 1} of ${LOADS[load].length}`;
  if (one.what === 'socks') return `${left}, ${one.name}: ${paired.length} of ${one.lone === undefined ? 3 : 2} pairs found`;
  if (one.what === 'sheet')
    return `${left}, ${one.name}: ${ball >= 1 ? 'a ball, and that counts' : ball > 0 ? 'it sprang open again' : 'flat'}`;
  const colour = one.weave === 'terry' ? COLOURS[fabricOf(load, piece, basket).colour] : one.weave === 'shirt' ? 'striped' : 'checked';
  return `${left}, ${colour} ${one.name}: ${done ? 'folded' : creases.length ? `${layers} ${layers === 1 ? 'layer' : 'layers'}` : 'flat'}`;
}
