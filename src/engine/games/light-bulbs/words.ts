import { type Evening, eveningOf, LOOSE, thrown } from './evenings';

/** Said when an evening begins that wants something new. */
const BEGINNINGS: Record<Evening, string | undefined> = {
  straight: undefined,
  aside: undefined,
  pair: 'Tonight two may burn at once.',
  loose: 'One lamp is out. Lift it into its socket, and turn it.',
  moth: undefined,
  rabbit: 'Light one, then hold two fingers into its light.',
};
export const beginning = (evening: number) => (evening === 0 ? 'Pull a cord.' : BEGINNINGS[eveningOf(evening)]);

/** When the loose lamp hangs in its socket. */
export const TURN = 'Stroke it to the left and right to turn it in.';

/** When there have been only shadows for a while. */
export const puzzled = (evening: number, lit: number) =>
  lit > (eveningOf(evening) === 'pair' ? 2 : 1)
    ? 'Let one burn alone, and watch the wall.'
    : eveningOf(evening) === 'aside'
      ? 'Lead the lamp itself aside, slowly.'
      : undefined;

/** After enough pictures of the first evening, and after all of any other. */
export const SEEN = 'Seen enough? Put out the last light.';

/** When it gets dark before that. */
export const MORE = 'Light another one. Each lamp has its own picture.';

export const CAT_IN = 'The cat has come in. It shows.';

/** One line for each evening, when all is dark. */
const NIGHTS: Record<Evening, string> = {
  straight: 'All dark. The cat has been waiting for this.',
  aside: 'All dark. The shadows have gone home together.',
  pair: 'All dark. Whoever stood on top may climb down now.',
  loose: 'All dark. The swallow has gone south, by way of the ceiling.',
  moth: 'All dark. The moth has seen the moon, and left us for it.',
  rabbit: 'All dark. You may have your fingers back.',
};
export const night = (evening: number) => NIGHTS[eveningOf(evening)];

const capital = (words: string) => words[0].toUpperCase() + words.slice(1);
/** What was finished, as people call it. */
export const finished = (picture: number) => `${capital(thrown(picture))} on the wall`;

export const lampLabel = (n: number, on: boolean, stray: boolean) =>
  `Lamp ${n + 1}, ${stray && n === LOOSE ? 'out of its socket' : on ? 'on' : 'off'}`;

export const wallLabel = (lit: number, shown: readonly number[]) =>
  shown.length
    ? `On the wall: ${shown.map(thrown).join(', and on it ')}`
    : lit
      ? 'On the wall: only shadows'
      : 'A dark room with seven lamps';
