import type { Room } from '../../shared/stage/room';

/** The yard is 412 points of its own wide, however wide the window is. */
export const WIDE = 412;
/** From where snow lies: the foot of the house. */
export const SILL = 204;
/** For a line of words, in points of the window. */
const WORDS = 92;

/** `bend` is how far the path swings out: a straight one is soon found. */
export type Place = Room & { scale: number; tall: number; gate: number; bend: number };

export function placeYard(room: Room, bend = 34): Place {
  const scale = Math.max(0.1, room.width / WIDE);
  return { ...room, scale, tall: room.height / scale, gate: (room.height - WORDS) / scale, bend };
}

/** The middle of the path: it comes from the gate in a soft bend, or winds about. */
export function pathAt(y: number, { gate, bend }: Pick<Place, 'gate' | 'bend'>) {
  'worklet';
  const t = Math.min(1, Math.max(0, (y - SILL) / (gate - SILL)));
  return WIDE / 2 + (bend > 60 ? bend * Math.sin(6.283 * t) * Math.sin(Math.PI * t) : bend * Math.sin(3.1 * t) * t);
}
