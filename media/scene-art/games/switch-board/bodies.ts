import type { Body, Vec } from './march';

export const box =
  (width: number, height: number, from: number, to: number, corner: number, edge = 1): Body =>
  (x, y, z) => {
    // rounded in its outline first, then along its edges
    const [qx, qy] = [Math.abs(x) - width / 2 + corner, Math.abs(y) - height / 2 + corner];
    const flat = Math.hypot(Math.max(qx, 0), Math.max(qy, 0)) + Math.min(Math.max(qx, qy), 0) - corner;
    return slab(flat, z, from, to, edge);
  };

export const disc =
  (radius: number, from: number, to: number, edge = 1, teeth = 0): Body =>
  (x, y, z) =>
    slab(Math.hypot(x, y) - radius - (teeth ? 0.5 * Math.cos(teeth * Math.atan2(y, x)) : 0), z, from, to, edge);

/** An outline as a body between two heights. */
function slab(flat: number, z: number, from: number, to: number, edge: number) {
  const [a, b] = [flat + edge, Math.abs(z - (from + to) / 2) - (to - from) / 2 + edge];
  return Math.hypot(Math.max(a, 0), Math.max(b, 0)) + Math.min(Math.max(a, b), 0) - edge;
}

/** From one ball to another, along the line between them. */
export function bat([ax, ay, az]: Vec, near: number, [bx, by, bz]: Vec, far: number): Body {
  const [dx, dy, dz] = [bx - ax, by - ay, bz - az];
  const length = Math.hypot(dx, dy, dz);
  const lean = (near - far) / length;
  const along = Math.sqrt(1 - lean * lean);
  return (x, y, z) => {
    const [px, py, pz] = [x - ax, y - ay, z - az];
    const v = (px * dx + py * dy + pz * dz) / length;
    const u = Math.sqrt(Math.max(0, px * px + py * py + pz * pz - v * v));
    const k = -lean * u + along * v;
    if (k < 0) return Math.hypot(u, v) - near;
    if (k > along * length) return Math.hypot(u, v - length) - far;
    return u * along + v * lean - near;
  };
}

export const without =
  (body: Body, ...holes: Body[]): Body =>
  (x, y, z) => {
    let far = body(x, y, z);
    for (const hole of holes) far = Math.max(far, -hole(x, y, z));
    return far;
  };

export const union =
  (...bodies: Body[]): Body =>
  (x, y, z) => {
    let far = 1e9;
    for (const body of bodies) far = Math.min(far, body(x, y, z));
    return far;
  };

/** Two bodies that melt into each other. */
export const melted =
  (soft: number, one: Body, other: Body): Body =>
  (x, y, z) => {
    const [a, b] = [one(x, y, z), other(x, y, z)];
    const h = Math.max(0, soft - Math.abs(a - b)) / soft;
    return Math.min(a, b) - h * h * soft * 0.25;
  };

export const at =
  (dx: number, dy: number, dz: number, body: Body): Body =>
  (x, y, z) =>
    body(x - dx, y - dy, z - dz);

/** Turned clockwise, in radians. */
export const turned = (angle: number, body: Body): Body => {
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  return (x, y, z) => body(x * cos + y * sin, y * cos - x * sin, z);
};

/** Leant about the line from left to right: its top goes back, its bottom comes forward. */
export const tipped = (angle: number, body: Body): Body => {
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  return (x, y, z) => body(x, y * cos + z * sin, z * cos - y * sin);
};
