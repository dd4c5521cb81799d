import type { SkCanvas } from '@shopify/react-native-skia';
import { MOUSE } from '@/engine/games/paper-shredder/looks';
import { type Body, imageOfSolid, type Matter, render } from '../../shared/solids/bodies';

type At = readonly [x: number, y: number, z: number];

const MATTERS: readonly Matter[] = [
  { colour: [0.66, 0.6, 0.64], gloss: 0.12 },
  { colour: [1, 0.72, 0.72], gloss: 0.2 },
  { colour: [0.05, 0.04, 0.08], gloss: 1 },
  { colour: [0.9, 0.86, 0.86], gloss: 0.1 },
];

/** A limb from one place to another, as thick as told at both ends. */
function limb(x: number, y: number, z: number, [ax, ay, az]: At, [bx, by, bz]: At, from: number, to = from) {
  const [dx, dy, dz] = [bx - ax, by - ay, bz - az];
  const along = ((x - ax) * dx + (y - ay) * dy + (z - az) * dz) / (dx * dx + dy * dy + dz * dz + 1e-6);
  const t = Math.min(1, Math.max(0, along));
  return Math.hypot(x - ax - t * dx, y - ay - t * dy, z - az - t * dz) - from - (to - from) * t;
}

/** Joins two bodies as clay is joined. */
function melt(a: number, b: number, soft: number) {
  const h = Math.max(0, soft - Math.abs(a - b)) / soft;
  return Math.min(a, b) - 0.25 * h * h * soft;
}

/** A thin round ear that looks forward and aside. */
function ear(x: number, y: number, z: number, [ax, ay, az]: At, side: number) {
  const [px, py, pz] = [x - ax, y - ay, z - az];
  const out = 0.72 * px + 0.2 * py + 0.66 * side * pz;
  const flat = Math.sqrt(Math.max(0, px * px + py * py + pz * pz - out * out));
  return { shell: Math.max(flat - 0.15, Math.abs(out) - 0.016) - 0.016, inner: flat - 0.115 + (out > 0 ? 0 : 1) };
}

type Pose = { yaw: number; step: number; sleeps?: boolean; peeks?: boolean };

const body =
  ({ step, sleeps, peeks }: Pose): Body =>
  (x, y, z, tell) => {
    tell.matter = 0;
    const head: At = sleeps ? [0.22, 0.17, 0.16] : peeks ? [0.2, 0.36, 0] : [0.24, 0.3, 0];
    const nose: At = sleeps ? [0.02, 0.1, 0.36] : [head[0] + 0.24, head[1] - 0.07, head[2]];
    let near = sleeps
      ? limb(x, y, z, [-0.16, 0.2, 0], [0.12, 0.19, 0], 0.22, 0.2)
      : limb(x, y, z, [-0.22, 0.22, 0], [0.06, 0.24, 0], 0.2, 0.16);
    near = melt(near, limb(x, y, z, head, nose, 0.145, 0.04), 0.16);
    for (const side of [-1, 1]) {
      const swing = step * side * 0.08;
      if (!sleeps) {
        near = melt(near, limb(x, y, z, [0.1, 0.14, 0.1 * side], [0.13 + swing, 0.03, 0.11 * side], 0.04, 0.03), 0.05);
        near = melt(near, limb(x, y, z, [-0.22, 0.12, 0.13 * side], [-0.16 - swing, 0.03, 0.15 * side], 0.06, 0.035), 0.06);
      }
    }
    const feet = !sleeps && y < 0.055;
    let tail = 9;
    for (let i = 0; i < 7; i++) {
      const at = (k: number): At =>
        sleeps
          ? [-0.38 * Math.cos(0.42 * k), 0.05, 0.1 + 0.34 * Math.sin(0.42 * k)]
          : [-0.4 - 0.06 * k, 0.14 - 0.012 * k + 0.03 * Math.sin(1.1 * k + 2 * step), 0.06 * Math.sin(0.8 * k + 2 * step)];
      tail = Math.min(tail, limb(x, y, z, at(i), at(i + 1), 0.028 - 0.003 * i));
    }
    if (feet) tell.matter = 1;
    if (tail < near) tell.matter = 1;
    near = Math.min(near, tail);
    for (const side of [-1, 1]) {
      const { shell, inner } = ear(x, y, z, [head[0] - 0.06, head[1] + 0.16, head[2] + 0.13 * side], side);
      if (shell < near) tell.matter = inner < 0 ? 1 : 0;
      near = Math.min(near, shell);
      // her eyes, shut while she sleeps
      if (!sleeps) {
        const eye = Math.hypot(x - head[0] - 0.1, y - head[1] - 0.045, z - head[2] - 0.1 * side) - 0.034;
        if (eye < near) tell.matter = 2;
        near = Math.min(near, eye);
      }
    }
    const tip = Math.hypot(x - nose[0], y - nose[1], z - nose[2]) - 0.05;
    if (tip < near + 0.004) tell.matter = 1;
    return Math.min(near, tip) * 0.9;
  };

const POSES: readonly Pose[] = [
  { yaw: 0.35, step: 1 },
  { yaw: 0.35, step: -1 },
  { yaw: -1.05, step: 0, peeks: true },
  { yaw: 0.1, step: 0, sleeps: true },
];

export const mouse = {
  width: MOUSE.width * MOUSE.detail * MOUSE.kinds,
  height: MOUSE.height * MOUSE.detail,
  quality: 84,
  draw(canvas: SkCanvas) {
    const { x, y, width, height, detail } = MOUSE;
    /** Points a unit. */
    const size = 56;
    for (const [n, pose] of POSES.entries()) {
      const view = { width: width / size, height: height / size, detail: detail * size, samples: 2, eye: 30, pitch: 0.25, yaw: pose.yaw };
      const middle = { x: (width / 2 - x) / size, y: (y - height / 2) / size };
      canvas.drawImage(imageOfSolid(render({ ...view, ...middle }, body(pose), MATTERS)), n * width * detail, 0);
    }
  },
};
