import type { SkCanvas } from '@shopify/react-native-skia';
import { BLOCK, BOX, DEEP, DISH, HALF, LEAN, THINGS, type Thing, TURN } from '@/engine/games/ice-melt/looks';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { noise } from '../../noise';
import { imageOf } from '../../pixels';
import { disc, type Look, march, shadows, type Vec } from '../../shared/solids/glazed';
import { butterfly, chameleon, dinosaur, elephant, penguin, robin, snail, star, swan } from './guests';
import { EYE, egg, floe, join, type Part, smaller, turned } from './solids';

const COS = Math.sqrt(1 - LEAN * LEAN);
const [TC, TS] = [Math.sqrt(1 - TURN * TURN), TURN];

/** The block, as round as it comes out of its mould. */
function ice(x: number, y: number, z: number) {
  const slim = 1 + HALF.taper * (y / HALF.y);
  const a = Math.abs((TC * x + TS * z) / slim) - HALF.x + HALF.round;
  const b = Math.abs(y) - HALF.y + HALF.round;
  const c = Math.abs((-TS * x + TC * z) / slim) - HALF.z + HALF.round;
  return Math.hypot(Math.max(a, 0), Math.max(b, 0), Math.max(c, 0)) + Math.min(Math.max(a, b, c), 0) - HALF.round;
}

function walk(x: number, y: number, z: number, dx: number, dy: number, dz: number) {
  for (let i = 0, t = 0; i < 90 && t < 7; i++) {
    const near = ice(x + dx * t, y + dy * t, z + dz * t);
    if (near < 0.0015) return t;
    t += near * 0.92;
  }
  return undefined;
}

function normal(x: number, y: number, z: number): Vec {
  const e = 0.012;
  const n: Vec = [ice(x + e, y, z) - ice(x - e, y, z), ice(x, y + e, z) - ice(x, y - e, z), ice(x, y, z + e) - ice(x, y, z - e)];
  const long = Math.hypot(...n) || 1;
  return [n[0] / long, n[1] / long, n[2] / long];
}

/** Needles of frost that grow from many points. */
function frost(x: number, y: number) {
  let most = 0;
  const size = 0.34;
  const [i0, j0] = [Math.floor(x / size), Math.floor(y / size)];
  for (let i = i0 - 1; i <= i0 + 1; i++) {
    for (let j = j0 - 1; j <= j0 + 1; j++) {
      const [a, b] = [noise(i * 7.3 + 0.5, j * 3.1), noise(i * 2.9, j * 5.7 + 0.5)];
      const [dx, dy] = [x - (i + a) * size, y - (j + b) * size];
      const far = Math.hypot(dx, dy) / size;
      const turn = Math.atan2(dy, dx) + 6 * a;
      const arms = Math.abs(Math.cos(3 * turn)) ** (9 + 20 * far);
      const feather = 0.5 + 0.5 * Math.cos(far * 34 + 7 * Math.abs(Math.sin(3 * turn)));
      most = Math.max(most, (arms * 0.75 + 0.45 * feather * Math.abs(Math.cos(3 * turn)) ** 3) * clamp(1.25 - far, 0, 1));
    }
  }
  return clamp(0.25 * noise(x * 9, y * 9) + 0.2 * noise(x * 30, y * 30) + 0.75 * most, 0, 1);
}

/** Six pictures in grey: which way its surface looks, across and up, and how deep it is there; its far edges, frost, and bubbles. */
const block = {
  width: 3 * Math.round(BLOCK.width * BLOCK.detail),
  height: 2 * Math.round(BLOCK.height * BLOCK.detail),
  quality: 88,
  draw(canvas: SkCanvas) {
    const [columns, rows] = [block.width / 3, block.height / 2];
    const pixels = new Uint8Array(24 * columns * rows).fill(255);
    const middle = BLOCK.y + BLOCK.height / 2;
    for (let row = 0; row < rows; row++) {
      for (let column = 0; column < columns; column++) {
        const sx = (BLOCK.x + (column + 0.5) / BLOCK.detail) / 100;
        const sy = (BLOCK.y + (row + 0.5) / BLOCK.detail - middle) / 100;
        const [x, y, z] = [sx, -sy * COS + LEAN * 3, -sy * LEAN - COS * 3];
        const near = walk(x, y, z, 0, -LEAN, COS);
        const put = (greys: number[], down: number) =>
          greys.forEach((grey, i) => {
            const at = 4 * ((row + down * rows) * 3 * columns + column + i * columns);
            pixels.fill(clamp(grey, 0, 255), at, at + 3);
          });
        put([128, 128, 0], 0);
        put([0, 0, 0], 1);
        if (near === undefined) continue;
        const far = 6 - (walk(x, y - LEAN * 6, z + COS * 6, 0, LEAN, -COS) ?? 0);
        const [nx, ny, nz] = normal(x, y - LEAN * near, z + COS * near);
        const back = normal(x, y - LEAN * far, z + COS * far);
        // as we see it: to the right, and up
        const up = ny * COS + nz * LEAN;
        put([128 + 127 * nx, 128 + 127 * up, (255 * (far - near)) / DEEP], 0);
        const edge = 1 - Math.max(Math.abs(back[1]), Math.abs(TC * back[0] + TS * back[2]), Math.abs(-TS * back[0] + TC * back[2]));
        const [px, py, pz] = [x, y - LEAN * near, z + COS * near];
        const [u, v] = Math.abs(ny) > 0.7 ? [px, pz] : [TC * px + TS * pz - TS * px + TC * pz, py];
        const bubble = (size: number, seed: number) => {
          const [i, j] = [Math.floor(sx / size), Math.floor(sy / size)];
          const [a, b, c] = [noise(i * 3.7 + seed, j * 9.1), noise(i * 8.3, j * 2.3 + seed), noise(i * 5.1 + seed, j * 6.7)];
          const r = Math.hypot(sx / size - i - 0.25 - 0.5 * a, (sy / size - j - 0.25 - 0.5 * b) * 0.7);
          const wide = 0.2 * Math.max(0, c - 0.45);
          if (wide < 0.03) return 0;
          return smoothstep(wide, wide * 0.6, r) * (0.4 + 0.6 * smoothstep(wide * 0.2, wide * 0.8, r));
        };
        const core = Math.exp(-((sx / 0.5) ** 2) - ((sy - 0.1) / 0.9) ** 2);
        put([edge * 620, 255 * frost(u + 5, v + 5), 255 * (bubble(0.13, 3) * core + bubble(0.24, 8) * 0.8)], 1);
      }
    }
    canvas.drawImage(imageOf(pixels, 3 * columns, 2 * rows), 0, 0);
  },
};

const ROOM: Look = {
  lean: 0.46,
  room: [
    [0.4, 0.6, 0.76],
    [0.88, 0.96, 1],
  ],
  dusk: [0.42, 0.52, 0.66],
};

const dish = {
  width: Math.round(DISH.width * DISH.detail),
  height: Math.round(DISH.height * DISH.detail),
  quality: 84,
  draw(canvas: SkCanvas) {
    const { x, y, detail } = DISH;
    canvas.save();
    canvas.scale(detail, detail);
    shadows(
      canvas,
      [0.06, 0.17, 0.32],
      [-x, -y],
      [194, 92],
      [
        [13, 0.4, 9, 20, -6],
        [5, 0.35, 3, 12, -6],
      ],
    );
    canvas.restore();
    const solid = (px: number, py: number, pz: number) => {
      const r = Math.hypot(px, pz);
      return 0.9 * (disc(r, py + 0.15, 1.97, 0.16, 0.15) + 0.1 * smoothstep(1.8, 1.66, r) * smoothstep(-0.12, 0, py));
    };
    march(dish.width, dish.height, [-x * detail, -y * detail], detail, solid, () => [0.5, 0.73, 0.9], ROOM)(canvas);
  },
};

const PARTS: readonly Part[] = [
  [
    [1, 0.83, 0.27],
    (x, y, z) => {
      const [tx, ty] = turned(x - 0.58, y + 0.02, -0.6);
      const body = join(egg(x - 0.08, y + 0.2, z, 0.6, 0.35, 0.42), egg(tx, ty, z, 0.26, 0.12, 0.17), 0.22);
      return join(body, egg(x + 0.34, y - 0.33, z, 0.3, 0.3, 0.29), 0.1);
    },
  ],
  [
    [1, 0.77, 0.2],
    (x, y, z) => {
      const [wx, wy] = turned(x - 0.22, y + 0.1, -0.22);
      return egg(wx, wy, Math.abs(z) - 0.37, 0.33, 0.17, 0.11);
    },
  ],
  [[0.96, 0.42, 0.2], (x, y, z) => join(egg(x + 0.67, y - 0.33, z, 0.15, 0.05, 0.13), egg(x + 0.64, y - 0.27, z, 0.12, 0.045, 0.1), 0.03)],
  [[0.13, 0.15, 0.24], (x, y, z) => Math.hypot(x + 0.48, y - 0.42, Math.abs(z) - 0.235) - 0.052],
];

const duckLook: Look = {
  lean: 0.2,
  room: [
    [0.42, 0.56, 0.66],
    [1, 0.98, 0.9],
  ],
  dusk: [0.92, 0.74, 0.5],
};

/** Light goes through petals, and into their corners. */
const petalLook: Look = { ...duckLook, dusk: [1, 0.82, 0.86], least: 0.82, stride: 2.5 };

const GREEN: Vec = [0.36, 0.68, 0.42];

/** A flat leaf on the water, with its notch. */
const pad: Part = [
  GREEN,
  (x, y, z) => {
    const notch = Math.max(0, 0.2 - Math.abs(Math.atan2(z, x) - 0.5)) * 0.5;
    return Math.max(disc(Math.hypot(x, z), y + 0.44, 0.8, 0.04, 0.035), notch - 0.02) * 0.8;
  },
];

const lantern: Part[] = [
  [[0.5, 0.31, 0.2], (x, y, z) => disc(Math.hypot(x, z), y + 0.4, 0.64, 0.1, 0.06)],
  [
    [1, 0.9, 0.7],
    (x, y, z) => {
      const r = Math.hypot(x, z) - 0.4 - 0.07 * Math.cos(2.6 * y) - 0.012 * Math.cos(34 * y);
      return Math.max(r, Math.abs(y - 0.1) - 0.4) * 0.7;
    },
  ],
  [
    [0.78, 0.3, 0.24],
    (x, y, z) => Math.min(disc(Math.hypot(x, z), y - 0.52, 0.36, 0.05, 0.04), disc(Math.hypot(x, z), y + 0.3, 0.42, 0.045, 0.04)),
  ],
];

const frog = (full: number): Part[] => [
  pad,
  [
    [0.5, 0.78, 0.3],
    (x, y, z) => {
      const side = Math.abs(z);
      const [tx, ty] = turned(x, y + 0.06, 0.42);
      const body = join(egg(tx - 0.05, ty, z, 0.46, 0.29, 0.34), egg(x + 0.3, y - 0.16, z, 0.28, 0.2, 0.29), 0.12);
      const eyes = Math.hypot(x + 0.28, y - 0.33, side - 0.17) - 0.115;
      const thigh = egg(x - 0.24, y + 0.2, side - 0.32, 0.28, 0.17, 0.12);
      const foot = egg(x - 0.02, y + 0.37, side - 0.46, 0.26, 0.045, 0.09);
      const hand = join(egg(x + 0.26, y + 0.2, side - 0.24, 0.07, 0.2, 0.07), egg(x + 0.34, y + 0.37, side - 0.28, 0.15, 0.04, 0.08), 0.06);
      return join(join(body, eyes, 0.08), Math.min(thigh, foot, hand), 0.05);
    },
  ],
  [[0.93, 0.92, 0.62], (x, y, z) => egg(x + 0.34 + 0.06 * full, y + 0.02, z, 0.18 + 0.13 * full, 0.13 + 0.12 * full, 0.2 + 0.08 * full)],
  [[0.98, 0.86, 0.36], (x, y, z) => Math.hypot(x + 0.315, y - 0.35, Math.abs(z) - 0.21) - 0.09],
  [[0.1, 0.12, 0.12], (x, y, z) => egg(x + 0.35, y - 0.355, Math.abs(z) - 0.262, 0.05, 0.04, 0.05)],
];

/** Its paper shows through the glass. */
const bottle = (open: number): Part[] => {
  const lying = (x: number, y: number) => turned(x, y + 0.16, 0.2);
  return [
    [
      [0.56, 0.82, 0.74],
      (x, y, z) => {
        const [u, v] = lying(x, y);
        const r = Math.hypot(v, z);
        const wide = 0.255 - 0.155 * smoothstep(0.2, 0.5, u);
        const glass = Math.max(Math.abs(u) - 0.68, r - wide) * 0.7;
        return Math.min(
          join(glass, Math.hypot(Math.max(0, Math.abs(u + 0.2) - 0.36), r) - 0.262, 0.05),
          disc(r, u - 0.64, 0.125, 0.035, 0.03),
        );
      },
    ],
    [
      [0.98, 0.93, 0.78],
      (x, y, z) => {
        const [u, v] = lying(x, y);
        return Math.max(Math.abs(u + 0.2) - 0.29, Math.hypot(v, z) - 0.274) * 0.8;
      },
    ],
    [
      [0.85, 0.34, 0.3],
      (x, y, z) => {
        const [u, v] = lying(x, y);
        return Math.max(Math.abs(u + 0.2) - 0.035, Math.hypot(v, z) - 0.285) * 0.8;
      },
    ],
    [
      [0.74, 0.52, 0.32],
      (x, y, z) => {
        const [u, v] = lying(x, y);
        return open ? 9 : disc(Math.hypot(v, z), u - 0.74, 0.09, 0.075, 0.02);
      },
    ],
  ];
};

/** Petals in three rings, which lean out as it opens. */
const lily = (open: number): Part[] => {
  const ring = (count: number, first: number, lean: number, long: number, wide: number) => (x: number, y: number, z: number) => {
    const one = (2 * Math.PI) / count;
    const at = Math.atan2(z, x) + first;
    const turn = at - one * Math.round(at / one);
    const r = Math.hypot(x, z);
    const [out, side] = [r * Math.cos(turn), r * Math.sin(turn)];
    const [u, v] = turned(out - 0.07, y + 0.32, Math.PI / 2 - lean * open - 0.1);
    const bend = v - 0.32 * u * u * (0.4 + 0.6 * open);
    return egg(u - long / 2, bend, side, long / 2, 0.05, wide * (0.86 + 0.2 * open)) * 0.55;
  };
  return [
    pad,
    [[0.97, 0.7, 0.8], ring(8, 0, 1.25, 0.74, 0.17)],
    [[0.99, 0.82, 0.88], ring(7, 0.4, 0.86, 0.72, 0.16)],
    [[1, 0.92, 0.94], ring(5, 0.2, 0.46, 0.64, 0.15)],
    [[0.99, 0.78, 0.26], (x, y, z) => egg(x, y + 0.16, z, 0.12, 0.12 + 0.05 * open, 0.12)],
  ];
};

/** Its tail is up, as in every picture of a whale. */
const whale: Part[] = [
  [
    [0.36, 0.56, 0.82],
    (x, y, z) => {
      const [bx, by] = turned(x - 0.42, y + 0.06, 0.62);
      const body = join(egg(x + 0.14, y + 0.12, z, 0.56, 0.4, 0.44), egg(bx, by, z, 0.36, 0.13, 0.15), 0.24);
      const [fx, fy] = turned(x - 0.7, y - 0.22, 0.5);
      const tail = egg(fx + 0.5 * Math.abs(z) - 0.1, fy, Math.abs(z) - 0.17, 0.15, 0.045, 0.2);
      const [wx, wy] = turned(x + 0.1, y + 0.26, -0.5);
      const fin = egg(wx - 0.08, wy, Math.abs(z) - 0.48, 0.2, 0.045, 0.13);
      return join(join(body, tail, 0.08), fin, 0.04);
    },
  ],
  [[0.95, 0.95, 0.9], (x, y, z) => Math.max(egg(x + 0.15, y + 0.14, z, 0.575, 0.4, 0.452), y + 0.2 - 0.1 * x) * 0.9],
  [[0.12, 0.14, 0.22], (x, y, z) => Math.hypot(x + 0.43, y + 0.02, Math.abs(z) - 0.355) - 0.052],
  [[0.22, 0.36, 0.58], (x, y, z) => disc(Math.hypot(x + 0.14, z), y - 0.275, 0.055, 0.02, 0.015)],
];

/** A bell under a little roof, on a float with a white band. */
const buoy: Part[] = [
  [[0.9, 0.33, 0.26], (x, y, z) => disc(Math.hypot(x, z), y + 0.34, 0.56, 0.14, 0.1)],
  [[0.98, 0.96, 0.9], (x, y, z) => disc(Math.hypot(x, z), y + 0.34, 0.572, 0.045, 0.03)],
  [
    [0.98, 0.96, 0.9],
    (x, y, z) => {
      const lean = 0.36 - 0.22 * (y + 0.2);
      const leg = Math.hypot(Math.abs(x) - lean, Math.abs(z) - lean) - 0.035;
      return Math.max(leg, Math.abs(y - 0.16) - 0.4) * 0.9;
    },
  ],
  [[0.9, 0.33, 0.26], (x, y, z) => Math.max(Math.hypot(x, z) - 0.44 + 0.9 * (y - 0.52), 0.52 - y, y - 0.8) * 0.6],
  [
    [0.96, 0.74, 0.28],
    (x, y, z) => {
      const r = Math.hypot(x, z);
      const cup = Math.max(r - 0.13 - 0.1 * smoothstep(0.3, 0, y) - 0.04 * smoothstep(0.08, -0.02, y), Math.abs(y - 0.18) - 0.2) * 0.6;
      return Math.min(cup, Math.hypot(r, y + 0.06) - 0.065, Math.max(r - 0.03, Math.abs(y - 0.42) - 0.1));
    },
  ],
];

/** Round, with a tail like a skirt. */
const fish: Part[] = [
  [[0.99, 0.5, 0.2], (x, y, z) => join(egg(x + 0.12, y + 0.06, z, 0.46, 0.34, 0.27), egg(x - 0.34, y + 0.04, z, 0.22, 0.13, 0.1), 0.2)],
  [
    [1, 0.7, 0.34],
    (x, y, z) => {
      const lobe = (turn: number, up: number) => {
        const [u, v] = turned(x - 0.5, y + 0.02 - up, turn);
        return egg(u - 0.14, v, z, 0.26, 0.12, 0.04);
      };
      const [u, v] = turned(x - 0.02, y + 0.2, -0.5);
      const [bx, by] = turned(x - 0.06, y - 0.26, -0.35);
      const tail = join(lobe(0.75, 0.03), lobe(-0.75, -0.03), 0.08);
      return Math.min(tail, egg(u - 0.06, v, Math.abs(z) - 0.3, 0.17, 0.05, 0.09), egg(bx, by, z, 0.25, 0.12, 0.04));
    },
  ],
  [[1, 0.9, 0.72], (x, y, z) => Math.max(egg(x + 0.12, y + 0.065, z, 0.463, 0.345, 0.275), y + 0.2) * 0.9],
  [[1, 0.98, 0.92], (x, y, z) => Math.hypot(x + 0.36, y - 0.06, Math.abs(z) - 0.19) - 0.085],
  [EYE, (x, y, z) => Math.hypot(x + 0.4, y - 0.065, Math.abs(z) - 0.235) - 0.055],
  [[0.86, 0.32, 0.16], (x, y, z) => egg(x + 0.575, y + 0.06, z, 0.04, 0.05, 0.07)],
];

/** Its head is up, as if somebody had a fish. */
const seal: Part[] = [
  [
    [0.5, 0.56, 0.68],
    (x, y, z) => {
      const side = Math.abs(z);
      const [nx, ny] = turned(x + 0.3, y - 0.08, -0.95);
      const body = join(egg(x - 0.14, y + 0.2, z, 0.58, 0.27, 0.34), egg(nx, ny, z, 0.36, 0.22, 0.24), 0.22);
      const head = egg(x + 0.42, y - 0.34, z, 0.24, 0.215, 0.225);
      const [tx, ty] = turned(x - 0.68, y + 0.14, 0.5);
      const tail = egg(tx - 0.1, ty, side - 0.1, 0.18, 0.045, 0.09);
      const [fx, fy] = turned(x + 0.06, y + 0.34, 0.25);
      const fin = egg(fx, fy, side - 0.4, 0.12, 0.045, 0.2);
      return join(join(join(body, head, 0.1), tail, 0.1), fin, 0.05);
    },
  ],
  [[0.88, 0.9, 0.94], (x, y, z) => egg(x + 0.6, y - 0.285, Math.abs(z) - 0.055, 0.09, 0.075, 0.085)],
  [EYE, (x, y, z) => Math.min(Math.hypot(x + 0.57, y - 0.41, Math.abs(z) - 0.135) - 0.047, egg(x + 0.68, y - 0.345, z, 0.04, 0.035, 0.05))],
];

/** On a floe of his own. */
const snowman: Part[] = [
  floe,
  [[0.98, 0.98, 1], (x, y, z) => join(egg(x, y + 0.12, z, 0.36, 0.32, 0.35), egg(x, y - 0.33, z, 0.25, 0.24, 0.25), 0.05)],
  [
    [0.86, 0.27, 0.25],
    (x, y, z) => Math.min(Math.hypot(Math.hypot(x, z) - 0.21, y - 0.14) - 0.062, egg(x + 0.22, y - 0.02, z + 0.12, 0.06, 0.17, 0.05)),
  ],
  [
    [0.22, 0.24, 0.36],
    (x, y, z) => {
      const r = Math.hypot(x, z);
      return Math.min(disc(r, y - 0.53, 0.27, 0.025, 0.02), disc(r, y - 0.66, 0.17, 0.12, 0.03));
    },
  ],
  [
    [0.97, 0.5, 0.16],
    (x, y, z) => Math.max(Math.hypot(y - 0.33, z) - 0.055 * (1 - clamp((-x - 0.22) / 0.3, 0, 1)), -x - 0.52, x + 0.15) * 0.7,
  ],
  [
    EYE,
    (x, y, z) =>
      Math.min(
        Math.hypot(x + 0.21, y - 0.41, Math.abs(z) - 0.09) - 0.034,
        Math.hypot(x + 0.345, y + 0.02, z) - 0.034,
        Math.hypot(x + 0.355, y + 0.16, z) - 0.034,
      ),
  ],
];

const SHAPES: Record<Thing, (view: number) => { parts: readonly Part[]; turn: number }> = {
  duck: (view) => ({ parts: PARTS, turn: (2 * Math.PI * view) / THINGS.duck.views }),
  lantern: () => ({ parts: lantern, turn: Math.PI }),
  frog: (view) => ({ parts: frog(view), turn: Math.PI + 0.5 }),
  bottle: (view) => ({ parts: bottle(view), turn: Math.PI + 0.25 }),
  lily: (view) => ({ parts: lily(view / (THINGS.lily.views - 1)), turn: Math.PI }),
  whale: () => ({ parts: smaller(whale, 0.86), turn: Math.PI + 0.45 }),
  buoy: () => ({ parts: smaller(buoy, 0.82), turn: Math.PI + 0.35 }),
  fish: () => ({ parts: fish, turn: Math.PI + 0.45 }),
  seal: () => ({ parts: smaller(seal, 0.94), turn: Math.PI + 0.5 }),
  snowman: () => ({ parts: smaller(snowman, 0.8), turn: Math.PI + 0.7 }),
  penguin: () => ({ parts: smaller(penguin, 0.9), turn: Math.PI + 0.75 }),
  butterfly: (view) => ({ parts: butterfly(view / (THINGS.butterfly.views - 1)), turn: Math.PI }),
  snail: () => ({ parts: snail, turn: Math.PI + 0.4 }),
  star: () => ({ parts: star, turn: Math.PI }),
  dinosaur: () => ({ parts: smaller(dinosaur, 0.92), turn: Math.PI + 0.45 }),
  chameleon: (view) => ({ parts: chameleon(view), turn: Math.PI + 0.35 }),
  swan: () => ({ parts: swan, turn: Math.PI + 0.4 }),
  robin: () => ({ parts: robin, turn: Math.PI + 0.55 }),
  elephant: () => ({ parts: smaller(elephant, 0.94), turn: Math.PI + 0.5 }),
};

/** Ice, and what is grey, is blue in the shade. */
const coldLook: Look = { ...duckLook, dusk: [0.6, 0.76, 0.96] };
const LOOKS: Partial<Record<Thing, Look>> = {
  lily: petalLook,
  butterfly: petalLook,
  star: petalLook,
  swan: { ...coldLook, least: 0.72 },
  elephant: coldLook,
  penguin: coldLook,
};

const thingPicture = (thing: Thing) => {
  const { views, detail, row } = THINGS[thing];
  const [wide, high] = [BOX.width * detail, BOX.height * detail];
  return {
    width: row * wide,
    height: Math.ceil(views / row) * high,
    quality: 82,
    draw(canvas: SkCanvas) {
      for (let view = 0; view < views; view++) {
        const { parts, turn } = SHAPES[thing](view);
        const [c, s] = [-Math.cos(turn), -Math.sin(turn)];
        // what sits on a leaf needs room below
        const low = thing === 'duck' ? 0 : 0.13;
        const nearest = ([px, py, pz]: Vec) => {
          const [x, y, z] = [c * px + s * pz, py - low, -s * px + c * pz];
          let best = parts[0];
          for (const part of parts) if (part[1](x, y, z) < best[1](x, y, z)) best = part;
          return best[0];
        };
        const solid = (px: number, py: number, pz: number) => {
          let near = 9;
          for (const [, at] of parts) near = Math.min(near, at(c * px + s * pz, py - low, -s * px + c * pz));
          return near * 0.8;
        };
        const paint = march(wide, high, [-BOX.x * detail, -BOX.y * detail], detail, solid, nearest, LOOKS[thing] ?? duckLook);
        paint(canvas, (view % row) * wide, Math.floor(view / row) * high);
      }
    },
  };
};

export const pictures = {
  'ice-block': block,
  'ice-dish': dish,
  'ice-duck': thingPicture('duck'),
  'ice-lantern': thingPicture('lantern'),
  'ice-frog': thingPicture('frog'),
  'ice-bottle': thingPicture('bottle'),
  'ice-lily': thingPicture('lily'),
  'ice-whale': thingPicture('whale'),
  'ice-buoy': thingPicture('buoy'),
  'ice-fish': thingPicture('fish'),
  'ice-seal': thingPicture('seal'),
  'ice-snowman': thingPicture('snowman'),
  'ice-penguin': thingPicture('penguin'),
  'ice-butterfly': thingPicture('butterfly'),
  'ice-snail': thingPicture('snail'),
  'ice-star': thingPicture('star'),
  'ice-dinosaur': thingPicture('dinosaur'),
  'ice-chameleon': thingPicture('chameleon'),
  'ice-swan': thingPicture('swan'),
  'ice-robin': thingPicture('robin'),
  'ice-elephant': thingPicture('elephant'),
};
