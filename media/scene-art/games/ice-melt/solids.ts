import { disc, type Vec } from '../../shared/solids/glazed';

export type Part = readonly [ink: Vec, at: (x: number, y: number, z: number) => number];

export const egg = (x: number, y: number, z: number, a: number, b: number, c: number) => {
  const k = Math.hypot(x / a, y / b, z / c);
  return ((k - 1) * k) / (Math.hypot(x / (a * a), y / (b * b), z / (c * c)) || 1);
};
export const join = (a: number, b: number, soft: number) => {
  const h = Math.max(soft - Math.abs(a - b), 0) / soft;
  return Math.min(a, b) - h * h * soft * 0.25;
};
export const turned = (x: number, y: number, turn: number) => [
  x * Math.cos(turn) + y * Math.sin(turn),
  -x * Math.sin(turn) + y * Math.cos(turn),
];

/** A limb from one place to another, thicker at its first end or its second. */
export function limb(x: number, y: number, z: number, [ax, ay, az]: Vec, [bx, by, bz]: Vec, from: number, to: number) {
  const [dx, dy, dz] = [bx - ax, by - ay, bz - az];
  const t = Math.max(0, Math.min(1, ((x - ax) * dx + (y - ay) * dy + (z - az) * dz) / (dx * dx + dy * dy + dz * dz)));
  return Math.hypot(x - ax - t * dx, y - ay - t * dy, z - az - t * dz) - from - t * (to - from);
}

export const EYE: Vec = [0.1, 0.12, 0.2];

/** A small one, to stand on. */
export const floe: Part = [
  [0.78, 0.9, 0.98],
  (x, y, z) => disc(Math.hypot(x, z) + 0.04 * Math.sin(3 * Math.atan2(z, x)), y + 0.42, 0.76, 0.075, 0.06),
];

/** What would not fit into its picture stands on the same ground, smaller. */
export const smaller = (parts: readonly Part[], size: number): Part[] =>
  parts.map(([ink, at]) => [ink, (x, y, z) => size * at(x / size, (y + 0.48) / size - 0.48, z / size)]);
