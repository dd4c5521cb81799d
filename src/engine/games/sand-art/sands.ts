/** Four trays of six sands. Each has a name, so that colour is not the only difference. */
export const SANDS: readonly (readonly [name: string, colour: string])[] = [
  ['Dune', '#EBC08A'],
  ['Coral', '#DD6A52'],
  ['Sea green', '#4E9C8E'],
  ['Ochre', '#E9A23F'],
  ['Chalk', '#F4EADB'],
  ['Dusk', '#8C6C97'],

  ['Night', '#39526F'],
  ['Sky', '#8DBFCC'],
  ['Rose', '#E9A59A'],
  ['Moss', '#8E9E58'],
  ['Rust', '#A9553A'],
  ['Slate', '#66757C'],

  ['Lagoon', '#5FB7B0'],
  ['Lemon', '#F2D36B'],
  ['Plum', '#6B4468'],
  ['Peach', '#F4B88D'],
  ['Fir', '#3F6B5C'],
  ['Shell', '#F3D9CC'],

  ['Ink', '#2C3550'],
  ['Brick', '#C4553F'],
  ['Mint', '#AED4B8'],
  ['Sun', '#F0B13A'],
  ['Lilac', '#B9A3CE'],
  ['Ash', '#BDB6AC'],
];

/** So many lie ready at once. */
export const READY = 6;
export const TRAYS = SANDS.length / READY;
