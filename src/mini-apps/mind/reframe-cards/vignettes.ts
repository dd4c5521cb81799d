/**
 * A small picture for each thinking trap, printed in one ink. Its measure is the radius of the medal in its middle, which always has a
 * part in it: as a sun, a lens, a label.
 */

/** An area, or a line of some width; above 0 in ink of that strength, below 0 in the paper's own colour. */
export type Mark = readonly [svg: string, strength: number, width?: number];

/** The window through which one sees it, with an arch. */
export const WINDOW = 'M-2.3 1.95V-.55C-2.3 -1.5 -1.3 -1.92 0 -1.92C1.3 -1.92 2.3 -1.5 2.3 -.55V1.95Z';

const n = (value: number) => value.toFixed(3);
const spots = <T>(count: number, draw: (i: number) => T) => Array.from({ length: count }, (_, i) => draw(i));
const disc = (x: number, y: number, r: number) => `M${n(x - r)} ${n(y)}a${r} ${r} 0 1 1 ${2 * r} 0a${r} ${r} 0 1 1 ${-2 * r} 0Z`;
const star = (x: number, y: number, r: number) =>
  `M${n(x)} ${n(y - r)}Q${n(x)} ${n(y)} ${n(x + r)} ${n(y)}Q${n(x)} ${n(y)} ${n(x)} ${n(y + r)}Q${n(x)} ${n(y)} ${n(x - r)} ${n(y)}Q${n(x)} ${n(y)} ${n(x)} ${n(y - r)}Z`;
/** A path in units of its own, at a place; a negative width mirrors it. Its commands are absolute, and name both x and y. */
const put = (svg: string, x: number, y: number, width: number, height = Math.abs(width)) => {
  let across = false;
  return svg.replace(/-?\d*\.?\d+/g, (number) => {
    across = !across;
    return across ? ` ${n(x + width * Number(number))}` : ` ${n(y + height * Number(number))}`;
  });
};

const CLOUD =
  'M-1 .3C-1.25 .3 -1.3 -.12 -.95 -.14C-.98 -.5 -.5 -.62 -.34 -.36C-.2 -.85 .55 -.8 .56 -.26C.95 -.42 1.25 .02 1.02 .18C1.05 .28 .95 .3 .85 .3Z';
const RAIN = 'M-.7 .5L-.82 .86M-.3 .5L-.42 .96M.1 .5L-.02 .86M.5 .5L.38 .96M.85 .5L.73 .82';
const CROWN = 'M-.1 1L-.06 .3C-.6 .42 -.86 .02 -.62 -.24C-.8 -.66 -.3 -.94 0 -.78C.36 -1 .84 -.62 .62 -.22C.86 .08 .56 .42 .06 .3L.1 1Z';
const BARE =
  'M0 1L0 -.1M0 .3L-.42 -.3M-.24 -.04L-.62 -.12M0 .1L.4 -.42M.22 -.18L.58 -.2M0 -.1L-.16 -.8M0 -.1L.2 -.86M-.42 -.3L-.5 -.66M.4 -.42L.46 -.76';
const FIGURE = 'M-.2 1L-.16 .36C-.34 .3 -.3 -.18 -.2 -.26C-.1 -.34 .1 -.34 .2 -.26C.3 -.18 .34 .3 .16 .36L.2 1Z';
const HEAD = 'M-.17 -.55C-.17 -.8 .17 -.8 .17 -.55C.17 -.32 -.17 -.32 -.17 -.55Z';
/** Looks to the right. */
const PROFILE =
  'M-.6 1.3C-.56 .9 -.5 .66 -.6 .42C-.94 .02 -.84 -.82 -.14 -.9C.4 -.96 .66 -.66 .62 -.32C.6 -.24 .62 -.2 .66 -.12C.74 .04 .86 .16 .92 .24C.94 .32 .82 .34 .74 .34C.72 .4 .8 .44 .78 .5C.76 .54 .72 .55 .72 .56C.78 .6 .76 .66 .72 .69C.7 .9 .46 .94 .24 .88C.18 1 .22 1.16 .3 1.3Z';
const DAISY = 'M0 0L0 1';
const person = (x: number, y: number, size: number) => put(FIGURE, x, y, size) + put(HEAD, x, y, size);
const petals = (x: number, y: number, r: number) =>
  spots(7, (i) => disc(x + r * Math.cos(0.9 * i), y + r * Math.sin(0.9 * i), 0.42 * r)).join('');
const hill = (left: number, top: number, right: number) => `M-3 ${left}Q-1.5 ${top} 0 ${(left + right) / 2}T3 ${right}V3H-3Z`;
const rays = (from: number, to: number, r: number, long: number, count: number) =>
  spots(count, (i) => {
    const a = from + ((to - from) * i) / (count - 1);
    const far = r + long * (i % 2 ? 0.6 : 1);
    return `M${n(r * Math.cos(a))} ${n(r * Math.sin(a))}L${n(far * Math.cos(a))} ${n(far * Math.sin(a))}`;
  }).join('');

const ALL_OR_NOTHING: Mark[] = [
  ['M-3 -3H0V3H-3Z', 0.62],
  [
    [star(-1.8, -0.6, 0.13), star(-1.25, -1.25, 0.16), star(-0.55, -1.45, 0.1), star(-1.95, 0.1, 0.08), star(-1.4, -0.25, 0.08)].join(''),
    -0.9,
  ],
  [rays(-1.48, 0.5, 1.16, 0.5, 12), 0.5, 0.045],
  ['M0 .95Q1.4 .6 3 1V3H0Z', 0.24],
  ['M0 .95Q-1.4 1.25 -3 .9V3H0Z', 0.5],
  [put(BARE, -1.55, 0.86, 0.62), -0.75, 0.05],
  [put(CROWN, 1.6, 0.7, 0.6), 0.55],
];

const OVERGENERALIZING: Mark[] = [
  [hill(1.25, 1, 1.2), 0.2],
  ...[
    [-1.55, -0.85, 0.42],
    [-0.52, -1.42, 0.34],
    [0.52, -1.42, 0.34],
    [1.55, -0.85, 0.42],
    [-1.72, 0.16, 0.42],
    [1.72, 0.16, 0.42],
  ].flatMap(([x, y, size]): Mark[] => [
    [put(CLOUD, x, y, size), 0.4],
    [put(RAIN, x, y, size), 0.5, 0.035],
  ]),
  ['M-.62 1.46C-.5 1.02 .5 1.02 .62 1.46C.42 1.38 .28 1.38 .2 1.46C.1 1.38 -.1 1.38 -.2 1.46C-.28 1.38 -.42 1.38 -.62 1.46Z', 0.75],
  ['M0 1.1V1.9', 0.75, 0.05],
];

const MENTAL_FILTER: Mark[] = [
  [hill(0.1, -0.2, 0), 0.12],
  ...[
    [-1.8, -0.5],
    [-1.35, -1.05],
    [1.4, -1],
    [1.85, -0.35],
    [-1.95, 0.45],
    [1.9, 0.5],
    [-1.5, 1.1],
    [-0.75, 1.45],
    [0.1, 1.5],
    [-0.2, -1.5],
  ].flatMap(([x, y]): Mark[] => [
    [put(DAISY, x, y, 0.4), 0.4, 0.035],
    [petals(x, y, 0.14), 0.5],
    [disc(x, y, 0.06), -1],
  ]),
  ['M.84 .84L1.72 1.72', 0.85, 0.27],
  ['M.98 .9L1.66 1.58', -0.3, 0.05],
  [disc(0, 0, 1.13), 0.85, 0.17],
];

const DISCOUNTING: Mark[] = [
  [hill(1.3, 1.05, 1.35), 0.22],
  [put(CLOUD, -1.55, -0.9, 0.4) + put(CLOUD, 1.5, 0.2, 0.34), 0.14],
  ['M0 1.02L-.1 1.16H.1ZM0 1.14C.16 1.35 -.14 1.5 .04 1.9', 0.7, 0.045],
  [disc(1.35, -0.95, 0.36), 0.5],
  ['M1.35 -.59C1.45 -.35 1.25 -.2 1.36 .1', 0.5, 0.035],
  [disc(-1.45, 0.1, 0.3), 0.34],
  ['M-1.45 .4C-1.35 .62 -1.56 .76 -1.44 1', 0.4, 0.035],
  ['M-1.95 1.2H-1.15V1.75H-1.95Z', 0.6],
  ['M-1.55 1.2V1.75M-1.95 1.4H-1.15M-1.55 1.2C-1.95 .9 -1.85 1.2 -1.55 1.2C-1.25 1.2 -1.15 .9 -1.55 1.2', -0.9, 0.05],
  [person(1.45, 1.3, 0.5), 0.75],
  ['M1.4 1.18L1.12 .92', 0.75, 0.07],
];

const MIND_READING: Mark[] = [
  [spots(9, (i) => disc(1.12 * Math.cos((2 * Math.PI * i) / 9), 1.12 * Math.sin((2 * Math.PI * i) / 9) - 0.05, 0.4)).join(''), 0.2],
  [disc(-1.42, 0.2, 0.1) + disc(1.42, 0.2, 0.1), 0.4],
  [disc(-1.5, -0.1, 0.15) + disc(1.5, -0.1, 0.15), 0.3],
  [put(PROFILE, -1.5, 1.12, 0.78), 0.7],
  [put(PROFILE, 1.5, 1.12, -0.78, 0.78), 0.46],
  [star(-1.75, -0.9, 0.1) + star(1.75, -0.9, 0.1) + star(-1.35, -1.35, 0.07) + star(1.35, -1.35, 0.07), 0.5],
];

const FORTUNE_TELLING: Mark[] = [
  ['M-3 -3H3V3H-3Z', 0.14],
  ['M-2.4 -2C-1.2 -1.9 -1.5 -.4 -2.4 .5ZM2.4 -2C1.2 -1.9 1.5 -.4 2.4 .5Z', 0.5],
  ['M-2.2 -1.4C-1.75 -1.2 -1.85 -.5 -2.2 0M2.2 -1.4C1.75 -1.2 1.85 -.5 2.2 0', -0.35, 0.05],
  [star(-1.35, 0.55, 0.12) + star(1.4, 0.45, 0.15) + star(-0.75, -1.4, 0.13) + star(0.8, -1.35, 0.1) + star(0, -1.55, 0.08), 0.6],
  [hill(1.45, 1.3, 1.45), 0.42],
  ['M-.62 1.55L-.42 1.02C-.2 1.14 .2 1.14 .42 1.02L.62 1.55Z', 0.85],
  ['M-.5 1.4H.5', -0.5, 0.05],
  [disc(0, 0, 1.09), 0.6, 0.07],
];

const CATASTROPHIZING: Mark[] = [
  ['M-3 1.1Q-1.5 .95 0 1.15T3 1V3H-3Z', 0.3],
  [
    'M2.6 -1.3C1.5 -1.7 .5 -1.62 -.5 -1.1C-1.1 -.8 -1.5 -.2 -1.28 .22C-1.2 -.1 -1 -.2 -.86 -.12C-.96 -.62 -.2 -1.1 .5 -.95C1.6 -.7 1.5 .8 -.2 1.3L2.6 1.9Z',
    0.55,
  ],
  [
    'M2.4 -.95C1.6 -1.35 .7 -1.36 0 -1.1M2.4 -.4C1.9 -.85 1.6 -.95 1.2 -1M2.4 .3C2.2 -.1 1.95 -.4 1.7 -.55M2.4 1C2 1 1.3 1.15 .7 1.3',
    -0.6,
    0.05,
  ],
  [disc(-1.34, 0.36, 0.06) + disc(-1.12, 0.06, 0.05) + disc(-1.5, 0.16, 0.04) + disc(-0.98, 0.3, 0.04), 0.6],
  ['M-1.95 1.12H-1.2L-1.34 1.34H-1.8Z', 0.9],
  ['M-1.58 1.1V.62L-1.28 1Z', 0.7],
  ['M-2.2 1.55C-1.9 1.45 -1.7 1.65 -1.4 1.55C-1.1 1.45 -.9 1.65 -.6 1.55M-.2 1.7C.1 1.6 .3 1.8 .6 1.7C.9 1.6 1.1 1.8 1.4 1.7', -0.7, 0.045],
];

const EMOTIONAL_REASONING: Mark[] = [
  [hill(1.55, 1.35, 1.6), 0.24],
  [put(CLOUD, -1.7, 0.5, 0.42) + put(CLOUD, 1.7, -0.3, 0.46) + put(CLOUD, -1.5, -1.05, 0.3), 0.18],
  ['M0 1.34C-.5 1 -1.4 .75 -1.4 -.2C-1.4 -1.05 -.62 -1.5 0 -1.5C.62 -1.5 1.4 -1.05 1.4 -.2C1.4 .75 .5 1 0 1.34Z', 0.4],
  [
    'M-.5 -1.42C-1.05 -.9 -1.1 .3 -.42 1.06L-.2 1.2C-.6 .5 -.6 -1 -.2 -1.48ZM.5 -1.42C1.05 -.9 1.1 .3 .42 1.06L.2 1.2C.6 .5 .6 -1 .2 -1.48Z',
    0.4,
  ],
  ['M-.3 1.12L-.17 1.5M.3 1.12L.17 1.5', 0.7, 0.035],
  ['M-.22 1.5H.22L.17 1.8H-.17Z', 0.85],
  ['M-2.2 -.25C-1.9 -.4 -1.75 -.1 -1.5 -.25M1.5 .75C1.75 .6 1.9 .9 2.2 .75M1.45 1C1.6 .92 1.75 1.08 1.95 1', 0.4, 0.04],
];

const sign = (x: number, y: number, long: number, way: number) => put('M0 -.5L.84 -.5L1 0L.84 .5L0 .5Z', x, y, way * long, 0.36);
const SHOULD: Mark[] = [
  [hill(1.2, 0.85, 1.1), 0.2],
  ['M-.5 3C-.3 1.9 -.2 1.6 -.08 1.2H.08C.2 1.6 .3 1.9 .5 3Z', -0.8],
  ['M-.09 -1.8H.09V1.7H-.09Z', 0.75],
  [sign(-0.2, -1.32, 1.25, 1) + sign(0.2, -1.32, 1.2, -1) + sign(0.85, -0.5, 1.15, 1) + sign(-0.85, -0.3, 1.2, -1), 0.5],
  [sign(0.85, 0.55, 1.2, 1) + sign(-0.7, 0.75, 1.3, -1) + sign(0.05, 1.28, 1.3, 1), 0.62],
  ['M.15 -1.32H.8M-.75 -1.32H-.15M1.1 -.5H1.7M-1.75 -.3H-1.1M1.1 .55H1.75M-1.7 .75H-1.05M.3 1.28H1', -0.8, 0.05],
];

const jar = (x: number, y: number, size: number) =>
  put(
    'M-.52 -.8L.52 -.8L.52 -.62C.8 -.5 .8 -.4 .8 -.2L.8 .8C.8 .95 .7 1 .6 1L-.6 1C-.7 1 -.8 .95 -.8 .8L-.8 -.2C-.8 -.4 -.8 -.5 -.52 -.62Z',
    x,
    y,
    size,
  );
const LABELING: Mark[] = [
  ['M-3 1.5H3V1.66H-3Z', 0.7],
  ['M-3 1.66H3V3H-3Z', 0.22],
  [jar(0, 0, 1.5), 0.26],
  ['M-.9 -1.5H.9V-1.18H-.9Z', 0.7],
  ['M-1 -.4V1.1', -0.8, 0.08],
  [jar(-1.8, 0.92, 0.56) + jar(1.8, 0.92, 0.56), 0.36],
  ['M-2.13 .32H-1.47V.48H-2.13ZM1.47 .32H2.13V.48H1.47Z', 0.7],
  ['M-2.1 .86H-1.5V1.2H-2.1ZM1.5 .86H2.1V1.2H1.5Z', -0.95],
  ['M-2.02 .98H-1.58M-2.02 1.08H-1.7M1.58 .98H2.02M1.58 1.08H1.9', 0.6, 0.035],
];

const PERSONALIZATION: Mark[] = [
  [rays(-2.75, -0.4, 1.18, 0.34, 13), 0.4, 0.045],
  [hill(1.15, 0.95, 1.2), 0.22],
  [person(-1.9, 1.1, 0.42) + person(-1.5, 1.2, 0.44) + person(-1.05, 1.32, 0.42), 0.4],
  [put(CLOUD, 1.5, 0.02, 0.56), 0.72],
  [put(RAIN, 1.5, 0.06, 0.56, 0.6), 0.6, 0.04],
  [person(1.5, 1.22, 0.52), 0.85],
  ['M1 1.8C1.2 1.7 1.8 1.7 2 1.8C1.8 1.88 1.2 1.88 1 1.8Z', 0.4],
];

const pan = (x: number, y: number): Mark[] => [
  [`M${x} ${y - 0.85}L${x - 0.48} ${y}M${x} ${y - 0.85}L${x + 0.48} ${y}`, 0.6, 0.035],
  [`M${x - 0.56} ${y}H${x + 0.56}C${x + 0.4} ${y + 0.3} ${x - 0.4} ${y + 0.3} ${x - 0.56} ${y}Z`, 0.8],
];
const BLAMING: Mark[] = [
  ['M-3 1.62H3V3H-3Z', 0.2],
  ['M-.08 .9H.08V1.5H-.08ZM-.62 1.7C-.5 1.45 .5 1.45 .62 1.7Z', 0.8],
  ['M-1.66 .12L1.66 -.92', 0.8, 0.1],
  ...pan(-1.62, 1),
  ...pan(1.62, -0.05),
  ['M-1.98 1V.72H-1.86C-1.86 .5 -1.38 .5 -1.38 .72H-1.26V1Z', 0.55],
  ['M1.4 -.1C1.5 -.36 1.8 -.42 1.98 -.4C1.9 -.2 1.7 -.06 1.4 -.1L1.3 -.04', 0.45],
];

/** By a trap's place in the deck. */
export const VIGNETTES: readonly (readonly Mark[])[] = [
  ALL_OR_NOTHING,
  OVERGENERALIZING,
  MENTAL_FILTER,
  DISCOUNTING,
  MIND_READING,
  FORTUNE_TELLING,
  CATASTROPHIZING,
  EMOTIONAL_REASONING,
  SHOULD,
  LABELING,
  PERSONALIZATION,
  BLAMING,
];
