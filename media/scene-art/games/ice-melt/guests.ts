import { smoothstep } from '@/kit/numbers/random';
import type { Vec } from '../../shared/solids/glazed';
import { EYE, egg, floe, join, limb, type Part, turned } from './solids';

const RED: Vec = [0.86, 0.27, 0.25];
const BEAK: Vec = [0.97, 0.56, 0.16];

/** On a floe, in the scarf that hung out of his ice. */
export const penguin: Part[] = [
  floe,
  [
    [0.2, 0.24, 0.36],
    (x, y, z) => {
      const side = Math.abs(z);
      const body = join(egg(x, y + 0.02, z, 0.3, 0.37, 0.3), egg(x, y - 0.44, z, 0.215, 0.205, 0.215), 0.1);
      const [wx, wy] = turned(side - 0.31, y - 0.02, -0.42);
      return join(
        join(body, egg(wx, wy, x - 0.02, 0.055, 0.24, 0.11), 0.04),
        limb(x, y, z, [0.22, -0.28, 0], [0.36, -0.33, 0], 0.07, 0.02),
        0.06,
      );
    },
  ],
  [
    [0.98, 0.98, 0.96],
    (x, y, z) => {
      const belly = egg(x + 0.075, y + 0.05, z, 0.245, 0.31, 0.25);
      return Math.min(belly, egg(x + 0.085, y - 0.425, Math.abs(z) - 0.075, 0.142, 0.125, 0.1));
    },
  ],
  [
    BEAK,
    (x, y, z) => Math.min(egg(x + 0.255, y - 0.395, z, 0.105, 0.042, 0.06), egg(x + 0.12, y + 0.35, Math.abs(z) - 0.13, 0.17, 0.04, 0.09)),
  ],
  [
    RED,
    (x, y, z) => {
      const [u, v] = turned(x, y - 0.24, 0.08);
      const ring = Math.hypot(Math.hypot(u, z) - 0.2, 0.8 * v) - 0.066;
      return Math.min(ring, limb(x, y, z, [-0.2, 0.2, -0.14], [-0.3, -0.06, -0.2], 0.055, 0.062));
    },
  ],
  [EYE, (x, y, z) => Math.hypot(x + 0.2, y - 0.46, Math.abs(z) - 0.085) - 0.034],
];

/** From shut to spread; its wings turn round its body, which stands upright. */
export const butterfly = (open: number): Part[] => {
  const turn = 1.36 - 1.2 * open;
  const [c, s] = [Math.cos(turn), Math.sin(turn)];
  const wing = (grow: number, thin: number, at: (u: number, v: number) => number) => (x: number, y: number, z: number) => {
    const [u, w] = [Math.abs(x) * c + z * s, -Math.abs(x) * s + z * c];
    return Math.max(at(u, y) - grow, Math.abs(w) - thin) * 0.7;
  };
  const lobes = (u: number, v: number) => {
    const [fu, fv] = turned(u - 0.36, v - 0.24, 0.62);
    const [hu, hv] = turned(u - 0.25, v + 0.2, -0.5);
    return join(egg(fu, fv, 0, 0.36, 0.2, 1), egg(hu, hv, 0, 0.27, 0.18, 1), 0.05);
  };
  const dots = (u: number, v: number) => {
    let near = 9;
    for (const [a, b, r] of [
      [0.6, 0.46, 0.032],
      [0.655, 0.35, 0.027],
      [0.64, 0.24, 0.022],
      [0.49, -0.3, 0.024],
      [0.4, -0.375, 0.022],
    ])
      near = Math.min(near, Math.hypot(u - a, v - b) - r);
    return near;
  };
  return [
    [[0.34, 0.17, 0.2], wing(0, 0.014, lobes)],
    [
      [1, 0.7, 0.2],
      wing(-0.062, 0.02, (u, v) => {
        // its veins are what lies below
        const fan = Math.atan2(v - 0.02, u + 0.12);
        const vein = 0.011 - Math.abs(fan - Math.round(fan / 0.3) * 0.3) * Math.hypot(u + 0.12, v - 0.02);
        return Math.max(lobes(u, v), vein - 0.062);
      }),
    ],
    [[1, 0.96, 0.88], wing(0, 0.021, dots)],
    [
      [0.3, 0.18, 0.2],
      (x, y, z) => {
        const body = join(egg(x, y - 0.02, z, 0.05, 0.16, 0.05), egg(x, y + 0.2, z, 0.036, 0.17, 0.036), 0.03);
        const feeler = limb(Math.abs(x), y, z, [0.015, 0.22, 0], [0.13, 0.42, -0.02], 0.011, 0.016);
        return Math.min(join(body, Math.hypot(x, y - 0.2, z) - 0.058, 0.02), feeler);
      },
    ],
  ];
};

/** On a floe that slides as fast as any. */
export const snail: Part[] = [
  floe,
  [
    [0.93, 0.8, 0.58],
    (x, y, z) => {
      const side = Math.abs(z);
      const foot = join(egg(x - 0.02, y + 0.29, z, 0.56, 0.09, 0.17), limb(x, y, z, [-0.36, -0.24, 0], [-0.46, 0.1, 0], 0.12, 0.115), 0.12);
      return join(foot, limb(x, y, side, [-0.47, 0.14, 0.045], [-0.55, 0.37, 0.12], 0.03, 0.026), 0.04);
    },
  ],
  [[0.84, 0.42, 0.34], (x, y, z) => egg(x - 0.1, y - 0.08, z, 0.37, 0.36, 0.235)],
  [
    [0.98, 0.85, 0.66],
    (x, y, z) => {
      const [u, v] = [x - 0.1, y - 0.08];
      const r = Math.hypot(u, v);
      const turn = Math.atan2(v, u) / (2 * Math.PI);
      const arm = r / 0.115 - turn;
      const off = Math.abs(arm - Math.round(arm)) * 0.115;
      return Math.max(egg(u, v, z, 0.378, 0.368, 0.243), off - 0.019) * 0.7;
    },
  ],
  [EYE, (x, y, z) => Math.hypot(x + 0.57, y - 0.4, Math.abs(z) - 0.125) - 0.046],
];

/** Puffed up, with a face. */
export const star: Part[] = [
  [
    [1, 0.86, 0.36],
    (x, y, z) => {
      const [u, v, w] = [x, y - 0.02, 1.25 * z];
      let near = egg(u, v, w, 0.3, 0.3, 0.24);
      for (let n = 0; n < 5; n++) {
        const turn = Math.PI / 2 + (2 * Math.PI * n) / 5;
        const [c, s] = [Math.cos(turn), Math.sin(turn)];
        near = join(near, limb(u, v, w, [0.2 * c, 0.2 * s, 0], [0.57 * c, 0.57 * s, 0], 0.215, 0.075), 0.07);
      }
      return near * 0.8;
    },
  ],
  [EYE, (x, y, z) => (z > 0 ? 9 : egg(Math.abs(x) - 0.105, y - 0.06, z + 0.185, 0.036, 0.054, 0.05))],
  [[0.98, 0.6, 0.36], (x, y, z) => (z > 0 ? 9 : egg(Math.abs(x) - 0.19, y + 0.03, z + 0.15, 0.052, 0.036, 0.05))],
  [
    [0.62, 0.3, 0.22],
    (x, y, z) => {
      const r = Math.hypot(x, y - 0.015);
      return z > 0 ? 9 : Math.max(Math.hypot(r - 0.06, z + 0.195) - 0.016, y + 0.02) * 0.9;
    },
  ],
];

/** With a neck that has seen much. */
export const dinosaur: Part[] = [
  [
    [0.3, 0.66, 0.6],
    (x, y, z) => {
      const side = Math.abs(z);
      const body = join(egg(x - 0.14, y + 0.2, z, 0.44, 0.25, 0.3), limb(x, y, z, [0.44, -0.2, 0], [0.8, -0.06, 0], 0.13, 0.025), 0.14);
      const low = join(body, limb(x, y, z, [-0.16, -0.14, 0], [-0.42, 0.16, 0], 0.15, 0.1), 0.14);
      const neck = join(low, limb(x, y, z, [-0.42, 0.16, 0], [-0.36, 0.5, 0], 0.1, 0.085), 0.05);
      const head = join(egg(x + 0.4, y - 0.56, z, 0.15, 0.115, 0.12), egg(x + 0.54, y - 0.535, z, 0.12, 0.07, 0.09), 0.06);
      const [fx, fy] = turned(x + 0.06, y + 0.32, 0.4);
      return join(join(neck, head, 0.05), egg(fx, fy, side - 0.36, 0.12, 0.04, 0.2), 0.05);
    },
  ],
  [
    [0.98, 0.74, 0.36],
    (x, y, z) => {
      let near = 9;
      for (const [a, b, r] of [
        [0.36, 0.03, 0.075],
        [0.2, 0.08, 0.09],
        [0.03, 0.07, 0.085],
        [-0.12, 0.02, 0.07],
        [0.52, -0.05, 0.058],
      ])
        near = Math.min(near, egg(x - a, y - b + 0.02, z, r, r, 0.035));
      return near;
    },
  ],
  [[0.9, 0.94, 0.8], (x, y, z) => Math.max(egg(x - 0.13, y + 0.21, z, 0.452, 0.252, 0.308), y + 0.25) * 0.9],
  [EYE, (x, y, z) => Math.hypot(x + 0.43, y - 0.585, Math.abs(z) - 0.1) - 0.035],
];

/** On a log, and never for long in one colour. */
const SKINS: readonly (readonly [skin: Vec, stripe: Vec])[] = [
  [
    [0.46, 0.78, 0.36],
    [0.98, 0.86, 0.4],
  ],
  [
    [0.98, 0.72, 0.24],
    [0.94, 0.42, 0.3],
  ],
  [
    [0.94, 0.44, 0.56],
    [0.99, 0.78, 0.72],
  ],
  [
    [0.5, 0.46, 0.86],
    [0.5, 0.84, 0.92],
  ],
];
export const chameleon = (view: number): Part[] => {
  const [skin, stripe] = SKINS[view];
  const back = (x: number, y: number, z: number) => egg(x - 0.06, y - 0.05, z, 0.36, 0.235, 0.19);
  return [
    [
      [0.56, 0.36, 0.24],
      (x, y, z) => Math.max(Math.hypot(y + 0.36, z) - 0.13 - 0.01 * Math.sin(7 * Math.atan2(y + 0.36, z)), Math.abs(x) - 0.76) * 0.8,
    ],
    [[0.88, 0.7, 0.48], (x, y, z) => Math.max(Math.hypot(y + 0.36, z) - 0.1, Math.abs(x) - 0.768)],
    [
      skin,
      (x, y, z) => {
        const side = Math.abs(z);
        const head = join(egg(x + 0.38, y - 0.16, z, 0.2, 0.145, 0.14), egg(x + 0.26, y - 0.32, z, 0.1, 0.15, 0.05), 0.1);
        const legs = Math.min(
          limb(x, y, side, [-0.16, -0.04, 0.12], [-0.2, -0.24, 0.13], 0.06, 0.05),
          limb(x, y, side, [0.26, -0.04, 0.12], [0.2, -0.24, 0.13], 0.06, 0.05),
        );
        // its tail is rolled up
        const [u, v] = [x - 0.58, y + 0.05];
        const r = Math.hypot(u, v);
        const arm = r / 0.1 + Math.atan2(v, u) / (2 * Math.PI) + 0.36;
        const roll = Math.hypot(r > 0.2 ? r - 0.2 : Math.abs(arm - Math.round(arm)) * 0.1, z) - 0.036;
        const tail = Math.min(roll * 0.7, limb(x, y, z, [0.34, 0.08, 0], [0.55, 0.145, 0], 0.09, 0.045));
        return join(join(join(back(x, y, z), head, 0.12), legs, 0.05), tail, 0.05);
      },
    ],
    [
      stripe,
      (x, y, z) => {
        const lean = x + 0.25 * y;
        const band = Math.abs(lean - 0.15 * Math.round(lean / 0.15)) - 0.026;
        return Math.max(back(x, y, z) - 0.006, band, -0.16 - y, Math.abs(x - 0.06) - 0.28) * 0.8;
      },
    ],
    [stripe, (x, y, z) => Math.hypot(x + 0.42, y - 0.2, Math.abs(z) - 0.115) - 0.078],
    [EYE, (x, y, z) => Math.hypot(x + 0.445, y - 0.21, Math.abs(z) - 0.18) - 0.03],
  ];
};

/** Of ice from beak to tail. */
export const swan: Part[] = [
  [
    [0.84, 0.95, 1],
    (x, y, z) => {
      const side = Math.abs(z);
      const body = join(egg(x - 0.12, y + 0.2, z, 0.5, 0.24, 0.3), limb(x, y, z, [0.48, -0.14, 0], [0.72, 0.08, 0], 0.12, 0.02), 0.16);
      const breast = join(body, limb(x, y, z, [-0.26, -0.14, 0], [-0.46, 0.08, 0], 0.17, 0.085), 0.14);
      const neck = join(breast, limb(x, y, z, [-0.46, 0.08, 0], [-0.32, 0.36, 0], 0.085, 0.068), 0.05);
      const top = join(neck, limb(x, y, z, [-0.32, 0.36, 0], [-0.42, 0.53, 0], 0.07, 0.085), 0.05);
      const [wx, wy] = turned(x - 0.2, y + 0.02, 0.42);
      const wing = egg(wx, wy, side - 0.27 + 0.1 * wy, 0.42, 0.23, 0.07);
      const feathers = 0.012 * Math.sin(26 * (wy - 0.35 * wx)) * smoothstep(-0.2, 0.25, wx);
      return join(join(top, egg(x + 0.46, y - 0.54, z, 0.13, 0.095, 0.09), 0.04), wing + feathers, 0.05);
    },
  ],
  [[0.62, 0.82, 0.95], (x, y, z) => limb(x, y, z, [-0.56, 0.52, 0], [-0.72, 0.46, 0], 0.052, 0.022)],
  [[0.3, 0.48, 0.66], (x, y, z) => Math.hypot(x + 0.5, y - 0.565, Math.abs(z) - 0.075) - 0.026],
];

/** In half a walnut. */
export const robin: Part[] = [
  [
    [0.66, 0.44, 0.27],
    (x, y, z) => {
      const bowl = egg(x, y + 0.14, z, 0.66, 0.36, 0.46);
      const grain = 0.012 * Math.sin(17 * Math.atan2(z, x) + 5 * Math.sin(9 * y));
      return Math.max(bowl + grain, y + 0.2, -egg(x, y + 0.14, z, 0.6, 0.3, 0.4)) * 0.8;
    },
  ],
  [
    [0.56, 0.42, 0.32],
    (x, y, z) => {
      const body = join(egg(x - 0.04, y - 0.02, z, 0.32, 0.28, 0.27), egg(x + 0.1, y - 0.28, z, 0.215, 0.2, 0.2), 0.14);
      const [wx, wy] = turned(x - 0.14, y - 0.02, 0.3);
      const tail = limb(x, y, z, [0.26, 0.04, 0], [0.58, 0.2, 0], 0.08, 0.045);
      return join(join(body, egg(wx, wy, Math.abs(z) - 0.25, 0.25, 0.13, 0.05), 0.02), tail, 0.08);
    },
  ],
  [
    [0.96, 0.42, 0.2],
    (x, y, z) => join(egg(x + 0.1, y - 0.06, z, 0.245, 0.24, 0.235), egg(x + 0.165, y - 0.27, z, 0.165, 0.155, 0.165), 0.12),
  ],
  [[0.97, 0.93, 0.86], (x, y, z) => egg(x + 0.06, y + 0.12, z, 0.27, 0.17, 0.24)],
  [[0.25, 0.22, 0.24], (x, y, z) => limb(x, y, z, [-0.3, 0.27, 0], [-0.43, 0.26, 0], 0.036, 0.008)],
  [EYE, (x, y, z) => Math.hypot(x + 0.215, y - 0.355, Math.abs(z) - 0.14) - 0.037],
];

/** Its trunk is up: it means to use it. */
export const elephant: Part[] = [
  [
    [0.6, 0.64, 0.78],
    (x, y, z) => {
      const side = Math.abs(z);
      const body = egg(x - 0.2, y + 0.1, z, 0.44, 0.34, 0.36);
      const head = egg(x + 0.2, y - 0.16, z, 0.27, 0.27, 0.25);
      const trunk = join(
        limb(x, y, z, [-0.4, 0.06, 0], [-0.63, 0.04, 0], 0.125, 0.085),
        join(
          limb(x, y, z, [-0.63, 0.04, 0], [-0.73, 0.26, 0], 0.085, 0.066),
          limb(x, y, z, [-0.73, 0.26, 0], [-0.66, 0.46, 0], 0.066, 0.06),
          0.04,
        ),
        0.05,
      );
      const legs = Math.min(
        limb(x, y, side, [-0.02, -0.2, 0.19], [-0.05, -0.42, 0.19], 0.12, 0.125),
        limb(x, y, side, [0.42, -0.2, 0.19], [0.44, -0.42, 0.19], 0.12, 0.125),
      );
      const tail = limb(x, y, z, [0.6, 0.06, 0], [0.74, -0.14, 0], 0.03, 0.03);
      return join(Math.min(join(join(body, head, 0.12), trunk, 0.08), tail), legs, 0.06);
    },
  ],
  [
    [0.52, 0.56, 0.72],
    (x, y, z) => {
      const [u, v] = turned(x - 0.03, Math.abs(z) - 0.32, -0.5);
      return egg(u, y - 0.1, v, 0.27, 0.29, 0.045);
    },
  ],
  [
    [0.95, 0.7, 0.72],
    (x, y, z) => {
      const [u, v] = turned(x - 0.015, Math.abs(z) - 0.34, -0.5);
      return egg(u, y - 0.09, v, 0.19, 0.21, 0.045);
    },
  ],
  [EYE, (x, y, z) => Math.hypot(x + 0.37, y - 0.25, Math.abs(z) - 0.155) - 0.036],
];
