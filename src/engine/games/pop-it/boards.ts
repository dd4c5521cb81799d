import { BOARDS, type Spot } from './shapes';

export type Dome = {
  /** Its middle, from that of the board. */
  x: number;
  y: number;
  radius: number;
  colour: number;
  /** Which of the notes it sounds, 0 is the lowest. */
  note: number;
};

/** A board in points. `width` and `height` are those of its picture, which has some room around. */
export type Board = { index: number; name: string; width: number; height: number; domes: Dome[] };

/** From the lowest dome to the highest. */
export const NOTES = 16;

/** What a board reaches beyond the middles of its outermost domes, and its picture beyond that, in their distance. */
export const MARGIN = 0.62;
const ROOM = 0.1;
/** A dome's radius, in their distance. */
export const DOME = 0.365;

/** The middle and the size of a board, with its margin, in the distance of its domes. */
export function sizeOf(spots: readonly Spot[]) {
  const reach = (way: 'x' | 'y', side: 1 | -1) => Math.max(...spots.map((spot) => side * spot[way] + (spot.size ?? 1) * MARGIN)) + ROOM;
  const [left, right, top, bottom] = [reach('x', -1), reach('x', 1), reach('y', -1), reach('y', 1)];
  return { x: (right - left) / 2, y: (bottom - top) / 2, width: left + right, height: top + bottom };
}

/** Lays a board into a room, as large as it can be. Turned over, left is right. */
export function layBoard(index: number, room: { width: number; height: number }, turned = false): Board {
  const { name, spots, colourAt } = BOARDS[index];
  const size = sizeOf(spots);
  const pitch = Math.min(room.width / size.width, room.height / size.height);
  const way = turned ? -1 : 1;
  // Low in the bottom row, and rising to the right. From behind a dome keeps its note, so that a tune comes back as it was.
  const rising = spots.map((_, n) => n).sort((a, b) => spots[b].y - spots[a].y || spots[a].x - spots[b].x);
  const domes = spots.map((spot, n) => ({
    x: way * (spot.x - size.x) * pitch,
    y: (spot.y - size.y) * pitch,
    radius: (spot.size ?? 1) * DOME * pitch,
    colour: spot.colour ?? colourAt(spot.x, spot.y),
    note: Math.round(((NOTES - 1) * rising.indexOf(n)) / (spots.length - 1)),
  }));
  return { index, name, width: size.width * pitch, height: size.height * pitch, domes };
}
