import { ClipOp, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { DOG } from '@/engine/games/leaf-raking/looks';
import { blend } from '../../shared/solids/bodies';
import { type Look, march, type Vec } from '../../shared/solids/glazed';

const LOOK: Look = {
  lean: 0.4,
  room: [
    [0.5, 0.42, 0.3],
    [1, 0.98, 0.92],
  ],
  dusk: [0.56, 0.5, 0.48],
  least: 0.55,
  stride: 0.6,
};

function rod([x, y, z]: Vec, [ax, ay, az]: Vec, [bx, by, bz]: Vec, from: number, to = from) {
  const [dx, dy, dz] = [bx - ax, by - ay, bz - az];
  const [px, py, pz] = [x - ax, y - ay, z - az];
  const t = Math.min(1, Math.max(0, (px * dx + py * dy + pz * dz) / (dx * dx + dy * dy + dz * dz)));
  return Math.hypot(px - t * dx, py - t * dy, pz - t * dz) - from - (to - from) * t;
}
/** Seen from the side, looking to the left: hips, chest and neck, head, where each of the four feet is, and the tip of his tail. */
type Pose = { hips: Vec; chest: Vec; head: Vec; front: [Vec, Vec]; back: [Vec, Vec]; tail: Vec };
const POSES: Pose[] = [
  {
    hips: [0.16, 0.16, 0],
    chest: [-0.06, 0.34, 0],
    head: [-0.13, 0.56, 0],
    front: [
      [-0.15, 0.04, -0.08],
      [-0.11, 0.04, 0.08],
    ],
    back: [
      [0, 0.04, -0.15],
      [0.02, 0.04, 0.15],
    ],
    tail: [0.44, 0.2, -0.04],
  },
  {
    hips: [0.2, 0.3, 0],
    chest: [-0.12, 0.31, 0],
    head: [-0.3, 0.47, 0],
    front: [
      [-0.38, 0.1, -0.07],
      [-0.28, 0.05, 0.07],
    ],
    back: [
      [0.42, 0.1, -0.07],
      [0.34, 0.05, 0.07],
    ],
    tail: [0.44, 0.48, 0],
  },
  {
    hips: [0.16, 0.33, 0],
    chest: [-0.12, 0.35, 0],
    head: [-0.29, 0.51, 0],
    front: [
      [-0.02, 0.06, -0.07],
      [-0.1, 0.05, 0.07],
    ],
    back: [
      [0.0, 0.05, -0.07],
      [0.1, 0.06, 0.07],
    ],
    tail: [0.42, 0.5, 0],
  },
  {
    hips: [0.2, 0.32, 0],
    chest: [-0.1, 0.46, 0],
    head: [-0.24, 0.64, 0],
    front: [
      [-0.42, 0.5, -0.07],
      [-0.38, 0.4, 0.07],
    ],
    back: [
      [0.44, 0.12, -0.07],
      [0.38, 0.06, 0.07],
    ],
    tail: [0.42, 0.52, 0],
  },
  {
    hips: [0.2, 0.14, 0],
    chest: [-0.1, 0.15, 0],
    head: [-0.25, 0.2, 0],
    front: [
      [-0.38, 0.04, -0.11],
      [-0.36, 0.04, 0.11],
    ],
    back: [
      [0.06, 0.04, -0.17],
      [0.08, 0.04, 0.17],
    ],
    tail: [0.47, 0.07, -0.1],
  },
];

/** Coat, ears, nose and eyes, muzzle, collar. */
function side({ hips, chest, head, front, back, tail }: Pose) {
  const sits = hips[1] < 0.2;
  return (x: number, y: number, z: number) => {
    const p: Vec = [x, y, z];
    const [hx, hy] = head;
    let coat = blend(rod(p, hips, chest, sits ? 0.165 : 0.125, 0.12), rod(p, chest, [hx + 0.02, hy - 0.04, 0], 0.095, 0.085), 0.1);
    coat = blend(coat, Math.hypot(x - hx, y - hy, z) - 0.125, 0.05);
    for (let i = 0; i < 2; i++) {
      const out = i ? 0.075 : -0.075;
      coat = blend(coat, rod(p, [chest[0], chest[1] - 0.05, out], front[i], 0.05, 0.04), 0.05);
      const knee: Vec = sits ? [hips[0] - 0.08, 0.14, 1.5 * out] : [hips[0] + 0.03, hips[1] - 0.08, out];
      coat = blend(coat, Math.min(rod(p, hips, knee, 0.08, 0.075), rod(p, knee, back[i], 0.055, 0.04)), 0.05);
    }
    coat = blend(coat, rod(p, [hips[0] + 0.1, hips[1] + 0.02, 0], tail, 0.04, 0.022), 0.05);
    const muzzle = blend(rod(p, [hx - 0.08, hy - 0.035, 0], [hx - 0.185, hy - 0.055, 0], 0.068, 0.05), coat + 0.03, 0.02);
    const ear = (out: number) => rod([x, y, z], [hx + 0.05, hy + 0.07, out], [hx + 0.1, hy - 0.09, 1.35 * out], 0.035, 0.052);
    const nose = Math.hypot(x - hx + 0.23, y - hy + 0.025, z) - 0.032;
    const eye = Math.hypot(x - hx + 0.088, y - hy - 0.03, Math.abs(z) - 0.082) - 0.021;
    const neck = Math.hypot(x - 0.45 * chest[0] - 0.55 * hx, y - 0.45 * chest[1] - 0.55 * hy, z);
    const collar = Math.max(
      Math.abs((x - 0.45 * chest[0] - 0.55 * hx) * (hx - chest[0]) + (y - 0.45 * chest[1] - 0.55 * hy) * (hy - chest[1])) * 4 - 0.022,
      neck - 0.112,
    );
    return [coat, Math.min(ear(-0.105), ear(0.105)), Math.min(nose, eye), muzzle, collar];
  };
}

/** Only his head, looking at us; leaves hide the rest. */
function peeps(x: number, y: number, z: number) {
  const p: Vec = [x, y, z];
  const out = Math.abs(x);
  const coat = blend(Math.hypot(x, (y - 0.34) * 1.05, z) - 0.165, rod(p, [0, 0.3, 0.04], [0, 0, 0.1], 0.13, 0.16), 0.08);
  const ear = rod([out, y, z], [0.12, 0.43, 0.02], [0.21, 0.24, -0.02], 0.045, 0.062);
  const muzzle = rod(p, [0, 0.27, -0.1], [0, 0.255, -0.2], 0.08, 0.062);
  const nose = Math.hypot(x * 0.8, y - 0.295, z + 0.255) - 0.034;
  const eye = Math.hypot(out - 0.066, y - 0.385, z + 0.138) - 0.024;
  return [coat, ear, Math.min(nose, eye), muzzle, 9];
}

const GLAZE: readonly Vec[] = [
  [0.74, 0.47, 0.28],
  [0.46, 0.27, 0.17],
  [0.12, 0.09, 0.09],
  [0.95, 0.8, 0.6],
  [0.9, 0.34, 0.3],
];

export const dog = {
  width: DOG.width * DOG.detail * DOG.poses,
  height: DOG.height * DOG.detail,
  quality: 82,
  draw(canvas: SkCanvas) {
    const { x, y, detail, poses } = DOG;
    const [width, height] = [DOG.width * detail, DOG.height * detail];
    for (let i = 0; i < poses; i++) {
      const parts = i < POSES.length ? side(POSES[i]) : peeps;
      canvas.save();
      canvas.clipRect(Skia.XYWHRect(i * width, 0, width, height), ClipOp.Intersect, false);
      march(
        width,
        height,
        [-x * detail, -y * detail],
        detail,
        (a, b, c) => 0.85 * Math.min(...parts(a, b, c)),
        ([a, b, c]) => {
          const near = parts(a, b, c);
          return GLAZE[near.indexOf(Math.min(...near))];
        },
        LOOK,
      )(canvas, i * width, 0);
      canvas.restore();
    }
  },
};
