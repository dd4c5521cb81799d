import type { Offset } from './rules';

const cells = (...rows: string[]): Offset[] =>
  rows.flatMap((row, y) => [...row].flatMap((sign, x): Offset[] => (sign === '#' ? [[x, y]] : [])));

/** From the smallest to the most crooked. What is kept names them by their place: new ones come last. */
export const SHAPES: readonly (readonly Offset[])[] = [
  cells('#'),
  cells('##'),
  cells('###'),
  cells('##', '#.'),
  cells('##', '##'),
  cells('####'),
  cells('##', '##'),
  cells('###', '#..'),
  cells('###', '..#'),
  cells('###', '.#.'),
  cells('###', '###'),
  cells('#####'),
  cells('##.', '.##'),
  cells('.##', '##.'),
  cells('###', '#..', '#..'),
  cells('##', '#.', '##'),
  cells('.#.', '###', '.#.'),
  cells('###', '###', '###'),
  cells('##.', '.#.', '.##'),
];

export const NAMES = [
  'single block',
  'pair',
  'row of three',
  'small corner',
  'square',
  'row of four',
  'square',
  'L',
  'L',
  'T',
  'brick of six',
  'row of five',
  'Z',
  'S',
  'large corner',
  'U',
  'cross',
  'large square',
  'long Z',
];

const board = (text: string) => [...text].flatMap((sign) => (sign === '.' ? [-1] : '0123'.includes(sign) ? [Number(sign)] : []));

/** A new candle begins with something of wax on the board, which has to melt too. */
export const FIGURES = [
  { name: 'a heart', board: board('........ .33.33.. 3333333. 3333333. .33333.. ..333... ...3.... ........') },
  { name: 'a house', board: board('........ ...33... ..3333.. .333333. .1.11.1. .111111. .11..11. ........') },
  { name: 'a fish', board: board('........ ..222... .22222.2 2.222222 .22222.2 ..222... ........ ........') },
  { name: 'a moon', board: board('...000.. ..000... .000.... .00..... .000.... ..000.0. ...000.. ........') },
  { name: 'a cat', board: board('.1....1. .11..11. .111111. .1.11.1. .111111. ..1331.. ...11... ........') },
];
