/** A third of a spinner, unrolled: columns go round it, rows from its axle outwards. Below each other, the same smeared by speed. */
export const SHARP_PICTURE = { columns: 448, rows: 224 };
export const SMEARED = {
  columns: 64,
  rows: 160,
  /** So far each is smeared, as a part of a third of a turn. */ widths: [0.1, 0.22, 0.45, 0.75, 1],
};
/** The edge of the picture, where 1 is the tip of an arm. */
export const EDGE = 1.03;

/** The ladybird: pixels of each of its pictures, and pixels for one unit of its size. It sits, sets one foot, the other, and flies. */
export const GUEST = { side: 96, detail: 64 };
