import { rng } from '@/kit/numbers/random';
import { newPose, type Pose, spinPose, squarePose, toRoom, toSolid, turnTo, type Vec } from './turns';

const long = (way: readonly number[]) => Math.hypot(...way);
const dot = (a: readonly number[], b: readonly number[]) => a[0] * b[0] + a[1] * b[1] + a[2] * b[2];

test('after an hour of turning, a solid is still square, and not a mirror picture of itself', () => {
  const rand = rng(5);
  const pose = newPose();
  for (let frame = 0; frame < 60 * 60 * 60; frame++) {
    spinPose(pose, 0.2 * rand(), 0.2 * rand() - 0.1, 0.1);
    squarePose(pose);
  }
  const [right, down, front] = [pose.slice(0, 3), pose.slice(3, 6), pose.slice(6)];
  for (const way of [right, down, front]) expect(long(way)).toBeCloseTo(1, 9);
  expect(dot(right, down)).toBeCloseTo(0, 9);
  expect(
    dot([right[1] * down[2] - right[2] * down[1], right[2] * down[0] - right[0] * down[2], right[0] * down[1] - right[1] * down[0]], front),
  ).toBeCloseTo(1, 9);
});

test('a way of the room and a way of the solid lead to each other', () => {
  const pose = newPose();
  spinPose(pose, 0.7, -1.2, 2);
  const way: Vec = [0.3, -0.5, 0.8];
  toSolid(pose, toRoom(pose, way)).forEach((part, i) => void expect(part).toBeCloseTo(way[i], 9));
  // y counts down: a quarter turn around the way towards the eye brings the right side down
  const quarter = newPose();
  spinPose(quarter, 0, 0, Math.PI / 2);
  toRoom(quarter, [1, 0, 0]).forEach((part, i) => void expect(part).toBeCloseTo([0, 1, 0][i], 9));
});

test('what is left to turn leads there', () => {
  const pose = newPose();
  const to: Pose = newPose();
  spinPose(to, 1.1, 0.4, -0.9);
  for (let n = 0; n < 40; n++) spinPose(pose, ...turnTo(pose, to));
  for (let i = 0; i < 9; i++) expect(pose[i]).toBeCloseTo(to[i], 6);
});
