// The houses of the town, in metres from the left foot of each. They are modelled from these measures, shipped as one picture, and
// bumped into by the plane.

type Spot = readonly [x: number, y: number];
type Pane = readonly [x: number, y: number, width: number, height: number];

export type House = {
  /** Its outline above the street: left wall, roof, right wall. */
  outline: readonly Spot[];
  panes: readonly Pane[];
  /** The middle of its chimney, and how high that reaches. */
  chimney?: Spot;
  wall: string;
  roof: string;
  /** A room without a front wall, like in a doll's house. */
  room?: Pane;
};

/** Of one house in the picture. */
export const CELL = { width: 8, height: 16 };
/** Pixels for each metre. */
export const DETAIL = 52;
/** Left of the house in its cell. */
export const MARGIN = 0.8;

const CREAM = '#F3EBDA';
const PALE = '#A9CDDC';
const BLUE = '#5FA0BE';
const DEEP = '#3A7593';
const ROSE = '#DDA78E';

const rows = (xs: number[], ys: number[], width = 0.85, height = 1.15): Pane[] =>
  ys.flatMap((y) => xs.map((x) => [x, y, width, height] as const));

/** The house with the lit room, and one's own. */
export const ROOM = 6;
export const HOME = 7;
/** Plain houses come first. */
export const PLAIN = 6;

export const HOUSES: readonly House[] = [
  {
    outline: [
      [0, 0],
      [0, 6.4],
      [2.9, 9.3],
      [5.8, 6.4],
      [5.8, 0],
    ],
    panes: [...rows([0.8, 2.47, 4.15], [1.6, 4.2]), [2.4, 6.7, 1, 1.1]],
    chimney: [4.6, 9.2],
    wall: CREAM,
    roof: DEEP,
  },
  {
    outline: [
      [0, 0],
      [0, 7.6],
      [6.2, 7.6],
      [6.2, 0],
    ],
    panes: rows([0.7, 2.05, 3.4, 4.75], [1.5, 3.6, 5.7], 0.75, 1.2),
    chimney: [1.5, 9],
    wall: BLUE,
    roof: CREAM,
  },
  {
    outline: [
      [0, 0],
      [0, 8.2],
      [2.2, 11.6],
      [4.4, 8.2],
      [4.4, 0],
    ],
    panes: [...rows([0.75, 2.8], [1.7, 4.1, 6.4]), [1.75, 8.7, 0.9, 1.2]],
    chimney: [3.6, 11],
    wall: PALE,
    roof: DEEP,
  },
  {
    outline: [
      [0, 0],
      [0, 5.4],
      [1.6, 7.5],
      [3.2, 5.4],
      [4.8, 7.5],
      [6.4, 5.4],
      [6.4, 0],
    ],
    panes: [...rows([0.6, 1.95, 3.6, 4.95], [1.5, 3.6]), [1.2, 5.5, 0.8, 0.9], [4.4, 5.5, 0.8, 0.9]],
    chimney: [3.2, 7.7],
    wall: CREAM,
    roof: ROSE,
  },
  {
    outline: [
      [0, 0],
      [0, 6.6],
      [0.9, 8.9],
      [5.1, 8.9],
      [6, 6.6],
      [6, 0],
    ],
    panes: [...rows([0.75, 2.55, 4.35], [1.6, 4.2], 0.9, 1.3), ...rows([1.6, 3.6], [7], 0.8, 1)],
    chimney: [4.3, 10.1],
    wall: PALE,
    roof: BLUE,
  },
  {
    outline: [
      [0, 0],
      [0, 5.2],
      [5.6, 8.2],
      [5.6, 0],
    ],
    panes: [...rows([0.8, 2.4, 4], [1.5, 3.7], 0.9, 1.2), [4, 5.7, 0.9, 1.1]],
    chimney: [4.4, 9.1],
    wall: BLUE,
    roof: DEEP,
  },
  {
    outline: [
      [0, 0],
      [0, 9.6],
      [3.1, 12.2],
      [6.2, 9.6],
      [6.2, 0],
    ],
    panes: rows([0.75, 2.65, 4.55], [1.4, 3.5], 0.9, 1.2),
    wall: CREAM,
    roof: ROSE,
    room: [-0.5, 5.6, 6.35, 3.8],
  },
  {
    outline: [
      [0, 0],
      [0, 12.6],
      [2.8, 15],
      [5.6, 12.6],
      [5.6, 0],
    ],
    panes: [...rows([0.8, 2.4], [1.8, 4.4, 7], 0.9, 1.2), ...rows([4], [1.8, 4.4, 7], 0.9, 1.2), [0.9, 10, 1, 1.3]],
    wall: CREAM,
    roof: DEEP,
    room: [3.1, 9.7, 3, 2.6],
  },
];
