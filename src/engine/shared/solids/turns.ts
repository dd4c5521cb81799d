/**
 * How a solid is turned: where its own three ways point in the room, one after the other, as nine numbers. The room's ways are the
 * window's: to the right, down, and out of it towards the eye.
 */
export type Pose = number[];
export type Vec = [x: number, y: number, z: number];

export const newPose = (): Pose => {
  'worklet';
  return [1, 0, 0, 0, 1, 0, 0, 0, 1];
};

/** Turns a solid, or a single way, further around a way of the room that is one long. */
export function turnPose(pose: Pose, x: number, y: number, z: number, angle: number) {
  'worklet';
  const cos = Math.cos(angle);
  const sin = Math.sin(angle);
  for (let i = 0; i < pose.length; i += 3) {
    const [a, b, c] = [pose[i], pose[i + 1], pose[i + 2]];
    const along = (x * a + y * b + z * c) * (1 - cos);
    pose[i] = a * cos + (y * c - z * b) * sin + x * along;
    pose[i + 1] = b * cos + (z * a - x * c) * sin + y * along;
    pose[i + 2] = c * cos + (x * b - y * a) * sin + z * along;
  }
}

/** Turns it by a way whose length is the angle, as a speed for a moment gives it. */
export function spinPose(pose: Pose, x: number, y: number, z: number) {
  'worklet';
  const angle = Math.sqrt(x * x + y * y + z * z);
  if (angle > 1e-7) turnPose(pose, x / angle, y / angle, z / angle, angle);
}

/** After thousands of turns its ways would no longer stand square. */
export function squarePose(pose: Pose) {
  'worklet';
  let [a, b, c, d, e, f] = pose;
  let long = Math.sqrt(a * a + b * b + c * c);
  a /= long;
  b /= long;
  c /= long;
  const lean = a * d + b * e + c * f;
  d -= lean * a;
  e -= lean * b;
  f -= lean * c;
  long = Math.sqrt(d * d + e * e + f * f);
  d /= long;
  e /= long;
  f /= long;
  pose[0] = a;
  pose[1] = b;
  pose[2] = c;
  pose[3] = d;
  pose[4] = e;
  pose[5] = f;
  pose[6] = b * f - c * e;
  pose[7] = c * d - a * f;
  pose[8] = a * e - b * d;
}

/** A way of the solid, as it points in the room. */
export function toRoom(pose: Readonly<Pose>, [x, y, z]: readonly number[]): Vec {
  'worklet';
  return [x * pose[0] + y * pose[3] + z * pose[6], x * pose[1] + y * pose[4] + z * pose[7], x * pose[2] + y * pose[5] + z * pose[8]];
}

/** A way of the room, as the solid sees it. */
export function toSolid(pose: Readonly<Pose>, [x, y, z]: readonly number[]): Vec {
  'worklet';
  return [x * pose[0] + y * pose[1] + z * pose[2], x * pose[3] + y * pose[4] + z * pose[5], x * pose[6] + y * pose[7] + z * pose[8]];
}

/** What still turns one pose into another: a way around which to turn, as long as the sine of the angle. */
export function turnTo(pose: Pose, to: Pose): Vec {
  'worklet';
  const turn: Vec = [0, 0, 0];
  for (let i = 0; i < 9; i += 3) {
    turn[0] += 0.5 * (pose[i + 1] * to[i + 2] - pose[i + 2] * to[i + 1]);
    turn[1] += 0.5 * (pose[i + 2] * to[i] - pose[i] * to[i + 2]);
    turn[2] += 0.5 * (pose[i] * to[i + 1] - pose[i + 1] * to[i]);
  }
  return turn;
}
