import type { SkCanvas } from '@shopify/react-native-skia';
import { DETAIL, HAND, type Pose } from '@/engine/shared/arms/sheet';
import { type Colour, mix } from '@/kit/numbers/colour';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { type Far, grain, limb, meltInto, type Part, render } from '../solids/waxen';

// A hand in its own measure: x goes across, y to the fingertips, z out of the palm. What it holds lies on the palm, 0.43 wide.

const egg = (x: number, y: number, z: number, rx: number, ry: number, rz: number) => {
  const [a, b, c] = [x / rx, y / ry, z / rz];
  const near = Math.sqrt(a * a + b * b + c * c);
  const slope = Math.sqrt((a / rx) ** 2 + (b / ry) ** 2 + (c / rz) ** 2);
  return near < 1e-5 ? -Math.min(rx, ry, rz) : Math.max(-Math.min(rx, ry, rz), (near * (near - 1)) / slope);
};

/** Short fur lies along the arm, in strands that are combed this way and that. */
function fur(x: number, y: number, z: number) {
  const across = x + 0.1 * y + 0.035 * Math.sin(7 * y + 3 * x);
  return 0.6 * grain(30 * across, 5 * y, 30 * z) + 0.4 * grain(66 * across, 10 * y + 7, 66 * z);
}

/** Rough only near its skin: far away nobody sees it, and it would take long. */
const rough = (d: number, x: number, y: number, z: number, by: number) => (d > 0.06 ? d - by : d - by * fur(x, y, z));

type Coat = { fur: Colour; deep: Colour; toe: Colour; pad: Colour; wide: number; toes: number; stripes: boolean };
const DOG: Coat = {
  fur: [198, 138, 84],
  deep: [128, 76, 44],
  toe: [236, 198, 150],
  pad: [112, 74, 70],
  wide: 1,
  toes: 0.17,
  stripes: false,
};
const CAT: Coat = {
  fur: [158, 166, 186],
  deep: [84, 92, 116],
  toe: [246, 244, 246],
  pad: [238, 156, 160],
  wide: 0.9,
  toes: 0.158,
  stripes: true,
};

function paw({ fur: coat, deep, toe, pad, wide, toes: thick, stripes }: Coat, fingers: boolean): Part[] {
  // Four toes that bend round the edge of what lies on the palm.
  const bones = [-1.5, -0.5, 0.5, 1.5].map((n) => {
    const [a, far] = [0.58 * n, Math.abs(n)];
    const [x, y, r] = [wide * Math.sin(a), Math.cos(a), thick - 0.012 * far];
    const [root, knuckle, tip] = [0.36, 0.545 - 0.018 * far, 0.465];
    return [
      limb(x * root, y * root, -0.1, r - 0.01, x * knuckle, y * knuckle, 0.02, r),
      limb(x * knuckle, y * knuckle, 0.02, r, x * tip, y * tip, 0.13, r - 0.03),
    ] as const;
  });
  const toes: Far = (x, y, z) => {
    let d = 9;
    for (const [first, second] of bones) d = Math.min(d, meltInto(first(x, y, z), second(x, y, z), 0.05));
    return rough(d, x, y, z, 0.008);
  };
  const ofToes = (x: number, y: number, z: number) =>
    mix(mix(deep, coat, 0.5), toe, smoothstep(0.26, 0.42, Math.hypot(x, y)) * (0.8 + 0.2 * fur(x, y, z)));
  if (fingers) return [{ of: { colour: ofToes, gloss: 0.05, deep: 0.25 }, far: (x, y, z) => Math.max(toes(x, y, z), 0.06 - z) }];
  const arm = limb(0, -0.3, 0, 0.37 * wide, 0, -1.7, 0, 0.34 * wide);
  const palm: Far = (x, y, z) =>
    rough(meltInto(egg(x, y + 0.02, z + 0.13, 0.47 * wide, 0.46, 0.2), 0.6 * arm(x, y, 1.75 * (z + 0.15)), 0.2), x, y, z, 0.016);
  const soles: Far = (x, y, z) => {
    const sides = egg(Math.abs(x) - 0.14, y + 0.17, z - 0.06, 0.12, 0.11, 0.07);
    return meltInto(egg(x, y + 0.06, z - 0.075, 0.2, 0.13, 0.075), sides, 0.08);
  };
  const ofPalm = (x: number, y: number, z: number) => {
    const band = stripes ? smoothstep(0.2, 0.7, Math.sin(15 * y + 0.9 * Math.sin(8 * x))) * smoothstep(-0.34, -0.5, y) : 0;
    return mix(mix(deep, coat, clamp(0.15 + 1.15 * fur(x, y, z), 0, 1)), deep, 0.7 * band);
  };
  return [
    { of: { colour: ofPalm, gloss: 0.04, deep: 0.25 }, far: palm },
    { of: { colour: ofToes, gloss: 0.05, deep: 0.25 }, far: toes },
    { of: { colour: pad, gloss: 0.22, deep: 0.4 }, far: soles },
  ];
}

const STRAW: Colour = [232, 186, 106];
const HORN: Colour = [50, 42, 48];
const DOWN: Colour = [236, 214, 178];
const FLECK: Colour = [146, 98, 62];

/** An owl has no hand, and takes hold with a foot: three long toes with claws, and soft down up to the sleeve. */
function talon(fingers: boolean): Part[] {
  const bones = [-0.78, 0, 0.78].map((turn) => {
    const [x, y] = [Math.sin(turn), Math.cos(turn)];
    const long = turn ? 0.55 : 0.6;
    return {
      along: [x, y],
      toe: [
        limb(0.2 * x, 0.2 * y, -0.1, 0.12, x * long, y * long, 0.0, 0.105),
        limb(x * long, y * long, 0.0, 0.105, x * (long - 0.07), y * (long - 0.07), 0.15, 0.08),
      ],
      claw: [
        limb(x * (long - 0.06), y * (long - 0.06), 0.17, 0.05, x * (long - 0.2), y * (long - 0.2), 0.2, 0.042),
        limb(x * (long - 0.2), y * (long - 0.2), 0.2, 0.042, x * (long - 0.33), y * (long - 0.33), 0.14, 0.008),
      ],
    };
  });
  /** Scales lie across each toe. */
  const toes: Far = (x, y, z) => {
    let d = 9;
    for (const {
      along: [ax, ay],
      toe: [first, second],
    } of bones) {
      const one = meltInto(first(x, y, z), second(x, y, z), 0.05);
      d = Math.min(d, one > 0.05 ? one : one - 0.011 * Math.abs(Math.sin(34 * (x * ax + y * ay) + 10 * z)));
    }
    return 0.85 * d;
  };
  const claws: Far = (x, y, z) => {
    let d = 9;
    for (const {
      claw: [first, second],
    } of bones)
      d = Math.min(d, meltInto(first(x, y, z), second(x, y, z), 0.02));
    return d;
  };
  const ofToes = (x: number, y: number, z: number) =>
    mix(STRAW, FLECK, 0.34 * smoothstep(0.34, 0.1, Math.hypot(x, y)) + 0.16 * grain(20 * x, 20 * y, 20 * z));
  const front =
    (far: Far, from: number): Far =>
    (x, y, z) =>
      Math.max(far(x, y, z), from - z);
  const horn: Part = { of: { colour: HORN, gloss: 0.5, deep: 0.1 }, far: claws };
  if (fingers) return [{ of: { colour: ofToes, gloss: 0.14, deep: 0.3 }, far: front(toes, 0.06) }, horn];
  /** Soft tufts, each between four others, with a dark fleck on it. */
  const tuft = (x: number, y: number) => {
    const [a, b] = [9.5 * x + 0.5 * Math.sin(4 * y + 1), 8 * y + 0.4 * Math.sin(5 * x)];
    return 0.5 + 0.5 * Math.cos(a + b) * Math.cos(a - b);
  };
  const leg = limb(0, -0.3, -0.05, 0.4, 0, -1.7, -0.05, 0.36);
  const down: Far = (x, y, z) => {
    const d = meltInto(egg(x, y + 0.2, z + 0.14, 0.44, 0.42, 0.24), 0.7 * leg(x, y, 1.5 * (z + 0.12)), 0.2);
    return d > 0.08 ? 0.8 * d : 0.8 * (d - 0.04 * tuft(x, y) - 0.022 * fur(x, y, z));
  };
  const ofDown = (x: number, y: number, z: number) => {
    const high = tuft(x, y);
    const light = clamp(0.2 + 0.55 * high + 0.5 * fur(x, y, z), 0, 1);
    return mix(mix(FLECK, DOWN, light), HORN, 0.5 * smoothstep(0.86, 0.97, high));
  };
  return [
    { of: { colour: ofDown, gloss: 0.03, deep: 0.3 }, far: down },
    { of: { colour: ofToes, gloss: 0.14, deep: 0.3 }, far: toes },
    horn,
  ];
}

const partsOf = (guest: number, fingers: boolean) => (guest === 2 ? talon(fingers) : paw(guest ? CAT : DOG, fingers));

/** One looks at the palm of a hand that reaches up; an open one lies on the table, and points towards whoever looks. */
export function drawHand(canvas: SkCanvas, pose: Pose, guest: number, fingers: boolean, fine = 2) {
  const way = pose === 'up' ? -1 : 1;
  const lie =
    (far: Far): Far =>
    (x, y, z) =>
      far(x, way * z, y);
  const parts = partsOf(guest, fingers).map(({ of, far }): Part => {
    const { colour } = of;
    return { of: { ...of, colour: typeof colour === 'function' ? (x, y, z) => colour(x, way * z, y) : colour }, far: lie(far) };
  });
  const { width, height, x, y } = HAND[pose];
  const view = { width: width * DETAIL, height: height * DETAIL, x: x * DETAIL, y: y * DETAIL, detail: 100 * DETAIL };
  const steep = pose === 'up' ? 1.4 : 0.92;
  canvas.drawImage(render(parts, { ...view, steep, low: -0.62, high: 0.34, fine, before: -0.42, ground: [120, 130, 160] }), 0, 0);
}
