import { clamp } from '@/kit/numbers/random';

/** How far the outline is from the axis at some heights, from the foot up. Heights rise from knot to knot. */
export type Outline = readonly (readonly [y: number, radius: number])[];
export type Vessel = {
  name: string;
  outline: Outline;
  /** The middle line of a handle: its distance from the axis, and its height. Always four points. */
  handle: readonly (readonly [far: number, y: number])[];
  thick: number;
  /** It has a single one. */
  single?: boolean;
  /** Where the painted band begins and ends, from above. */
  band: readonly [top: number, bottom: number];
};

export const VESSELS: readonly Vessel[] = [
  {
    name: 'jar',
    outline: [
      [-152, 42],
      [-146, 46],
      [-134, 38],
      [-112, 50],
      [-72, 82],
      [-26, 107],
      [22, 112],
      [64, 92],
      [92, 60],
      [106, 47],
      [140, 44],
      [152, 54],
      [160, 60],
      [172, 60],
      [176, 55],
    ],
    handle: [
      [42, 132],
      [100, 140],
      [124, 108],
      [99, 52],
    ],
    thick: 11,
    band: [82, -58],
  },
  {
    name: 'bowl',
    outline: [
      [-100, 48],
      [-94, 52],
      [-84, 36],
      [-72, 40],
      [-58, 76],
      [-34, 106],
      [8, 118],
      [50, 115],
      [72, 118],
      [82, 130],
      [92, 132],
      [96, 128],
    ],
    handle: [
      [114, 44],
      [150, 62],
      [152, 24],
      [112, 0],
    ],
    thick: 10,
    band: [70, -56],
  },
  {
    name: 'jug',
    outline: [
      [-128, 56],
      [-122, 60],
      [-112, 52],
      [-90, 74],
      [-50, 106],
      [-4, 116],
      [42, 102],
      [78, 70],
      [102, 50],
      [124, 46],
      [140, 54],
      [149, 62],
      [153, 59],
    ],
    handle: [
      [48, 130],
      [112, 140],
      [134, 86],
      [102, 24],
    ],
    thick: 11,
    single: true,
    band: [62, -74],
  },
  {
    name: 'amphora',
    outline: [
      [-172, 24],
      [-165, 30],
      [-154, 26],
      [-126, 44],
      [-76, 74],
      [-16, 94],
      [46, 96],
      [90, 76],
      [114, 48],
      [130, 36],
      [158, 34],
      [168, 42],
      [176, 47],
      [180, 43],
    ],
    handle: [
      [36, 152],
      [88, 154],
      [102, 122],
      [72, 92],
    ],
    thick: 9,
    band: [74, -56],
  },
  {
    name: 'mixing bowl',
    outline: [
      [-120, 60],
      [-113, 64],
      [-103, 42],
      [-90, 42],
      [-74, 68],
      [-40, 96],
      [10, 106],
      [58, 110],
      [88, 122],
      [102, 134],
      [109, 134],
      [113, 130],
    ],
    handle: [
      [98, -14],
      [138, 0],
      [142, 38],
      [110, 46],
    ],
    thick: 10,
    band: [70, -56],
  },
];

export const topOf = ({ outline }: Vessel) => outline[outline.length - 1];

/** How steeply the outline runs through each knot, without swinging over. */
function slopes(outline: Outline) {
  const steps = outline.slice(1).map(([y, r], i) => (r - outline[i][1]) / (y - outline[i][0]));
  return outline.map((_, i) => {
    const [before, after] = [steps[i - 1] ?? steps[0], steps[i] ?? steps[steps.length - 1]];
    return before * after <= 0 ? 0 : (2 * before * after) / (before + after);
  });
}

/** The outline's radius for every whole height from its foot, for those who ask often. */
export function measure({ outline }: Vessel) {
  const bends = slopes(outline);
  const [foot, top] = [outline[0][0], outline[outline.length - 1][0]];
  const radii = Float32Array.from({ length: top - foot + 1 }, (_, n) => {
    const y = foot + n;
    const i = clamp(outline.findIndex(([at]) => at > y) - 1, 0, outline.length - 2);
    const last = y >= top ? outline.length - 2 : i;
    const [[y0, r0], [y1, r1]] = [outline[last], outline[last + 1]];
    const [long, t] = [y1 - y0, (y - y0) / (y1 - y0)];
    return (
      r0 * (1 + 2 * t) * (1 - t) ** 2 +
      bends[last] * long * t * (1 - t) ** 2 +
      r1 * t * t * (3 - 2 * t) -
      bends[last + 1] * long * t * t * (1 - t)
    );
  });
  return { foot, radii };
}

/** For a shader: `float2 outline(float y)` gives the radius, and how fast it grows. */
export function outlineShader({ outline }: Vessel) {
  const bends = slopes(outline);
  const number = (x: number) => x.toFixed(5);
  const parts = outline.slice(1).map(([y1, r1], i) => {
    const [y0, r0] = outline[i];
    const long = y1 - y0;
    // a + b t + c t² + d t³, t in points
    const [a, b] = [r0, bends[i]];
    const c = (3 * (r1 - r0)) / long ** 2 - (2 * bends[i] + bends[i + 1]) / long;
    const d = (2 * (r0 - r1)) / long ** 3 + (bends[i] + bends[i + 1]) / long ** 2;
    return { y0, text: `k = float4(${[a, b, c, d].map(number).join(', ')}); t = y - (${number(y0)});` };
  });
  const chain = parts.map(({ y0, text }, i) => (i ? `if (y > ${number(y0)}) { ${text} }` : text));
  const [foot, top] = [outline[0][0], outline[outline.length - 1][0]];
  return `
const float FOOT = ${number(foot)};
const float TOP = ${number(top)};
const float MOUTH = ${number(outline[outline.length - 1][1])};
float2 outline(float y) {
  y = clamp(y, FOOT, TOP);
  float4 k;
  float t;
  ${chain.join('\n  ')}
  return float2(k.x + t * (k.y + t * (k.z + t * k.w)), k.y + t * (2.0 * k.z + 3.0 * t * k.w));
}`;
}
