import { clamp } from '@/kit/numbers/random';
import { creaseBetween, foldOver, layFlat, type Point } from '../../shared/folding/layers';

/** A note that somebody has stuck to the glass. It is peeled off by a corner, and its own points begin at its upper left one. */
export type Note = {
  /** Where that corner is on the glass, how large a point of the note is there, and how crooked it hangs, in radians. */
  x: number;
  y: number;
  scale: number;
  turn: number;
  /** The corner that comes up, and where it is now. */
  from: Point;
  at: Point;
  /** The finger that peels, and where it took hold. */
  finger?: number;
  start: Point;
  /** Seconds since it came off: it flutters down. */
  off?: number;
};

export const NOTE = { width: 118, height: 86 };
const OUTLINE = [0, 0, NOTE.width, 0, NOTE.width, NOTE.height, 0, NOTE.height];
/** A corner that stands off a little asks to be pulled. */
const CURL = 15;
/** Pulled so far, the rest lets go, too. */
const PEELED = 118;
export const FLUTTERS = 1.6;

const corner = (right: boolean, low: boolean): Point => {
  'worklet';
  return { x: right ? NOTE.width : 0, y: low ? NOTE.height : 0 };
};

/** Where a corner rests: a little nearer to the middle. */
function curled({ x, y }: Point, curl: number): Point {
  'worklet';
  return { x: x ? x - curl : curl, y: y ? y - 0.8 * curl : 0.8 * curl };
}

export function newNote(paneWidth: number): Note {
  const from = corner(false, true);
  const scale = paneWidth / 330;
  return { x: 0.56 * paneWidth, y: 0.085 * paneWidth, scale, turn: 0.045, from, at: curled(from, CURL), start: from };
}

/** A place on the glass in the note's own points. */
export function onNote({ x: left, y: top, scale, turn }: Note, x: number, y: number): Point {
  'worklet';
  const [dx, dy] = [(x - left) / scale, (y - top) / scale];
  return { x: dx * Math.cos(turn) + dy * Math.sin(turn), y: dy * Math.cos(turn) - dx * Math.sin(turn) };
}

/** Takes hold of the corner next to a finger, if that is on the note. */
export function takeNote(note: Note, id: number, x: number, y: number) {
  'worklet';
  const at = onNote(note, x, y);
  if (note.off !== undefined || note.finger !== undefined) return false;
  if (at.x < -8 || at.y < -8 || at.x > NOTE.width + 8 || at.y > NOTE.height + 8) return false;
  note.from = corner(at.x > NOTE.width / 2, at.y > NOTE.height / 2);
  note.finger = id;
  note.start = at;
  note.at = curled(note.from, 1.6 * CURL);
  return true;
}

/** Tells whether it has just come off. */
export function pullNote(note: Note, x: number, y: number) {
  'worklet';
  const to = onNote(note, x, y);
  const rest = curled(note.from, 1.6 * CURL);
  note.at = { x: rest.x + to.x - note.start.x, y: rest.y + to.y - note.start.y };
  if (Math.hypot(note.at.x - note.from.x, note.at.y - note.from.y) < PEELED) return false;
  note.off = 0;
  note.finger = undefined;
  return true;
}

/** Tells whether it still moves: let go, it sticks again. `wags` is how much the corner stirs by itself. */
export function stepNote(note: Note, dt: number, wags: number) {
  'worklet';
  if (note.off !== undefined) {
    note.off += dt;
    return true;
  }
  if (note.finger !== undefined) return true;
  const rest = curled(note.from, CURL * (1 + wags));
  const near = clamp(12 * dt, 0, 1);
  note.at = { x: note.at.x + (rest.x - note.at.x) * near, y: note.at.y + (rest.y - note.at.y) * near };
  return Math.abs(rest.x - note.at.x) + Math.abs(rest.y - note.at.y) > 0.3;
}

/** How it lies: what still sticks, and what is turned over. */
export function layersOf({ from, at }: Note) {
  'worklet';
  const flat = [layFlat(OUTLINE)];
  const crease = creaseBetween(from, at);
  return crease ? { ...foldOver(flat, crease), crease } : { layers: flat, rest: 1, crease: undefined };
}
