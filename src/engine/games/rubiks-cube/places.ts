import { TOOLS } from '../../shared/cells/layout';
import { newPose, type Pose, toRoom, turnPose, type Vec } from '../../shared/solids/turns';
import type { Room } from '../../shared/stage/room';

/** How far away the eye is, where the cube's middle is 1 from its faces. */
export const EYE = 6.4;
const LEAN = -0.5;
const ASIDE = -0.66;

/** Lengths of the cube's own world are in halves of its edge; `size` says how many points that is. */
export type CubePlace = Room & { toolsTop: number; x: number; y: number; size: number; row: { x: number; y: number; apart: number } };

export function placeCube(room: Room): CubePlace {
  const { width, top, bottom } = room;
  const toolsTop = bottom - TOOLS;
  const size = Math.min(0.25 * width, 0.19 * (toolsTop - top));
  // the cube, the row of balls, and as much floor above as between and below
  const free = toolsTop - top - 4.1 * size;
  const y = top + 1.6 * size + 0.46 * free;
  return { ...room, toolsTop, x: 0.5 * width, y, size, row: { x: 0.5 * width, y: y + 2.1 * size + 0.27 * free, apart: 0.52 * size } };
}

/** How the room itself is turned: we look down on its floor. */
export const ROOM_POSE = newPose();
turnPose(ROOM_POSE, 1, 0, 0, LEAN);

/** How a cube rests: three of its sides can be seen. */
export const REST_POSE = newPose();
turnPose(REST_POSE, 0, 1, 0, ASIDE);
turnPose(REST_POSE, 1, 0, 0, LEAN);

/** How the cube lies: along which way of a resting one each of its own points, from 1 to 3, and below 0 if it points back. */
export type View = number[];
export const FIRST_VIEW: View = [1, 2, 3];

export function poseOf(view: View): Pose {
  'worklet';
  const pose: Pose = [];
  for (const way of view) for (let c = 0; c < 3; c++) pose.push(Math.sign(way) * REST_POSE[3 * (Math.abs(way) - 1) + c]);
  return pose;
}

export function viewOf(pose: Pose): View {
  'worklet';
  const view: View = [];
  for (let i = 0; i < 9; i += 3)
    for (let j = 0; j < 9; j += 3) {
      const along = pose[i] * REST_POSE[j] + pose[i + 1] * REST_POSE[j + 1] + pose[i + 2] * REST_POSE[j + 2];
      if (Math.abs(along) > 0.8) view.push(Math.sign(along) * (j / 3 + 1));
    }
  return view;
}

/** Where something is seen, in points around the middle of the cube, and how much larger than there. */
export function seen([x, y, z]: readonly number[], size: number): Vec {
  'worklet';
  const near = EYE / Math.max(0.5, EYE - z);
  return [x * near * size, y * near * size, near];
}

/** The resting pose that is nearest: a cube has 24, all alike to the eye. */
export function restNear(pose: Pose): Pose {
  'worklet';
  const rest: Pose = [0, 0, 0, 0, 0, 0, 0, 0, 0];
  // how each way of the cube lies along those of the resting one
  const along: number[] = [];
  for (let i = 0; i < 9; i += 3)
    for (let j = 0; j < 9; j += 3) along.push(pose[i] * REST_POSE[j] + pose[i + 1] * REST_POSE[j + 1] + pose[i + 2] * REST_POSE[j + 2]);
  const taken = [false, false, false];
  const given = [false, false, false];
  for (let n = 0; n < 2; n++) {
    let best = 0;
    let most = -1;
    for (let k = 0; k < 9; k++) {
      if (taken[Math.floor(k / 3)] || given[k % 3] || Math.abs(along[k]) <= most) continue;
      most = Math.abs(along[k]);
      best = k;
    }
    const [way, to, sign] = [Math.floor(best / 3), best % 3, Math.sign(along[best]) || 1];
    taken[way] = true;
    given[to] = true;
    for (let c = 0; c < 3; c++) rest[3 * way + c] = sign * REST_POSE[3 * to + c];
  }
  // the third follows from the other two
  const last = 3 * taken.indexOf(false);
  const [a, b] = [(last + 3) % 9, (last + 6) % 9];
  rest[last] = rest[a + 1] * rest[b + 2] - rest[a + 2] * rest[b + 1];
  rest[last + 1] = rest[a + 2] * rest[b] - rest[a] * rest[b + 2];
  rest[last + 2] = rest[a] * rest[b + 1] - rest[a + 1] * rest[b];
  return rest;
}

/** A place on the floor, seen from the middle of the cube: to the right, and towards us. */
export const onFloor = (x: number, z: number, size: number) => {
  const [sx, sy] = seen(toRoom(ROOM_POSE, [x, 1, z]), size);
  return [sx, sy] as const;
};
