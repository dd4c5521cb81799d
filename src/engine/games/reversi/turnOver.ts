import { clamp } from '@/kit/numbers/random';
import type { Place } from '../../shared/boards/carry';

/** How a disc shows its sides. */
export type Face = {
  /** Which one is up when it lies: 0 is pale. */
  side: number;
  /** How far it has turned over, from 0 to 1, how fast, and which of eight ways it falls; 0 is to the right, 2 towards you. */
  turned: number;
  speed: number;
  way: number;
  does: 'lies' | 'waits' | 'turns';
  /** Which one it is of those that turn with it. */
  rank: number;
  /** In how many seconds it turns by itself; less than 0 if it waits for a finger. */
  due: number;
  /** Whether it would turn, if the disc in the hand were set. */
  peeks: boolean;
  /** How far its golden rim shines, from 0 to 1: nobody can turn it any more. */
  gilt: number;
};

/** The n-th disc of this move lies on its other side: each is a tone higher. */
export type TurnEvent = { what: 'click'; n: number; speed: number };

export const newFace = (side: number, gilt = 0): Face => ({
  side,
  turned: 0,
  speed: 0,
  way: 0,
  does: 'lies',
  rank: 0,
  due: -1,
  peeks: false,
  gilt,
});

/** So far up is the edge of a disc that waits, or would turn. */
const EDGE = 0.075;

/** A finger strokes over the board, from one place to the next: what it passes turns over like a row of shutters. */
export function press(face: Face, disc: Place, from: Place, to: Place, still: boolean) {
  'worklet';
  const angle = (face.way * Math.PI) / 4;
  const [dx, dz] = [Math.cos(angle), Math.sin(angle)];
  const along = (to.x - disc.x) * dx + (to.z - disc.z) * dz;
  const before = (from.x - disc.x) * dx + (from.z - disc.z) * dz;
  const aside = Math.abs((to.x - disc.x) * dz - (to.z - disc.z) * dx);
  if (aside > 0.75 || (along < -0.5 && before < -0.5) || (before > 0.6 && along > 0.6)) return;
  // Its near edge goes down with the finger; past the middle it falls by itself.
  const crosses =
    Math.abs(along - before) < 0.5 * Math.hypot(to.x - from.x, to.z - from.z) && Math.hypot(to.x - disc.x, to.z - disc.z) < 0.45;
  const pressed = crosses ? 0.5 : clamp(along + 0.5, 0, 1) * 0.5;
  face.speed = Math.max(face.speed, (pressed - face.turned) * 14);
  if (pressed < 0.42 && !still) return;
  face.does = 'turns';
  face.speed = clamp(Math.hypot(to.x - from.x, to.z - from.z) * 22, 3.2, 7);
}

/** Returns true when it has come down on its other side. */
export function stepFace(face: Face, dt: number, still: boolean) {
  'worklet';
  if (face.does === 'turns') {
    face.speed += (face.turned > 0.5 ? 22 : -4) * dt;
    face.turned += Math.max(1.5, face.speed) * dt;
    if (face.turned < 1 && !still) return false;
    face.side = face.side ? 0 : 1;
    [face.turned, face.does, face.due] = [0, 'lies', -1];
    return true;
  }
  if (face.does === 'waits' && face.due >= 0) {
    face.due -= dt;
    if (face.due <= 0) [face.does, face.speed] = ['turns', 4.4];
  }
  const rest = !still && (face.peeks || face.does === 'waits') ? EDGE : 0;
  if (Math.abs(rest - face.turned) + Math.abs(face.speed) < 0.002) {
    [face.turned, face.speed] = [rest, 0];
    return false;
  }
  const part = Math.min(dt, 0.05);
  face.speed += (190 * (rest - face.turned) - 17 * face.speed) * part;
  face.turned = clamp(face.turned + face.speed * part, 0, 0.46);
  return false;
}
