import type { Busy, Room } from '../../shared/stage/room';
import { pitchOf } from '../../shared/voice/notes';

/** The middle first, then the ring from its lowest note: left and right in turn. */
export const NOTES = ['D3', 'A3', 'C4', 'D4', 'F4', 'G4', 'A4', 'C5', 'D5'];
export const PITCHES = NOTES.map(pitchOf);

export type Field = { x: number; y: number; r: number };

const RING = 0.628;

/** All in radii of the shell, from its middle; down is positive. A low note needs more steel. */
export const FIELDS: Field[] = NOTES.map((_, at) => {
  if (at === 0) return { x: 0, y: 0, r: 0.252 };
  const step = Math.floor((at - 1) / 2);
  const side = at % 2 ? -1 : 1;
  const turn = ((22.5 + 45 * step) * Math.PI) / 180;
  return { x: side * RING * Math.sin(turn), y: RING * Math.cos(turn), r: 0.205 - 0.0072 * (at - 1) };
});

/** What a note wakes: an octave most, then a fifth, then a fourth. */
const KIN: Readonly<Record<number, number>> = { 0: 0.5, 7: 0.42, 5: 0.24 };
export const KINSHIP = PITCHES.map((one, a) => PITCHES.map((other, b) => (a === b ? 0 : (KIN[Math.abs(one - other) % 12] ?? 0))));

/** The pictures: their room around the middle in radii, and pixels a radius. */
export const SHELL = { x: -1.03, y: -1.03, width: 2.06, height: 2.06, detail: 500 };
export const STAND = { x: -0.9, y: 0.5, width: 1.8, height: 0.8, detail: 400 };

export type Place = { x: number; y: number; r: number };

/** The shell is as wide as the window; a line of words has room below. */
export function placePan({ width, height, top, bottom }: Pick<Room, 'width' | 'height' | 'top' | 'bottom'>): Place {
  const room = Math.min(height, bottom + 8) - top;
  const r = Math.max(1, Math.min(width / 2 - 9, (room - 74) / 2.3));
  return { x: width / 2, y: top + 10 + r + 0.54 * (room - 74 - 2.3 * r), r };
}

export const busyOn = ({ y, r }: Place): Busy => ({ top: y - r, bottom: y + 1.28 * r });

/** Where the light stands for the octave: on the edge that looks to the rim. */
export function edgeOf(at: number) {
  'worklet';
  const { x, y, r } = FIELDS[at];
  const out = at === 0 ? 1 : Math.hypot(x, y);
  return { x: x + (0.86 * r * (at === 0 ? 0.7 : x)) / out, y: y + (0.86 * r * (at === 0 ? -0.7 : y)) / out };
}
