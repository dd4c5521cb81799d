import { BlendMode, type SkCanvas, Skia, VertexMode } from '@shopify/react-native-skia';
import { inside, newPaint, type Point, polygon, tint } from '@/kit/canvas/brush';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { fbm1d, noise1d } from '@/mini-apps/sleep/northern-lights/noise';
import { MOUNTAINS } from '@/mini-apps/sleep/northern-lights/pictures';
import type { Light } from '@/mini-apps/sleep/northern-lights/sim';
import { noise } from '../../noise';

/** Lengths are shares of the scene's height. */
type Range = {
  /** How high it stands. */
  height: (u: number) => number;
  seed: number;
  /** So many ribs stand side by side on a stretch as long as the scene is high. */
  ribs: number;
  rock: readonly [Light, Light];
  snow: Light;
  /** How far down it can be seen, as a part of the way from the crest to the lake. */
  seen: number;
  /** Above this part of its height everything is white. */
  snowline: number;
  /** How much air lies before its foot. */
  haze: number;
};

const peaks = (x: number) => 1 - Math.abs(2 * noise1d(x) - 1);

const FAR: Range = {
  height: (u) => 0.06 + 0.1 * fbm1d(2 * u + 11) + 0.045 * peaks(6.5 * u + 2),
  seed: 27.3,
  ribs: 7,
  rock: [
    [0.04, 0.06, 0.11],
    [0.08, 0.11, 0.18],
  ],
  snow: [0.3, 0.35, 0.43],
  seen: 0.65,
  snowline: 0.5,
  haze: 0.85,
};

const NEAR: Range = {
  height: (u) => 0.012 + 0.07 * fbm1d(3.2 * u + 2) + 0.045 * peaks(4.6 * u + 3) + 0.025 * Math.max(0, Math.sin(1.4 * u + 1)),
  seed: 5.6,
  ribs: 7.5,
  rock: [
    [0.018, 0.028, 0.055],
    [0.05, 0.075, 0.12],
  ],
  snow: [0.29, 0.35, 0.46],
  seen: 1,
  snowline: 0.62,
  haze: 0.4,
};

const HAZE: Light = [0.05, 0.085, 0.15];
/** What the shadow leaves of each colour: snow in the shade is blue. */
const SHADOW: Light = [0.2, 0.28, 0.4];

/** Ridges that branch: each finer one stands on the shoulders of the last. */
function relief(x: number, y: number) {
  let [height, share, weight, size] = [0, 0.55, 1, 1];
  for (let octave = 0; octave < 5; octave++) {
    const ridge = (1 - Math.abs(2 * noise(x * size + 17 * octave, y * size + 5 * octave) - 1)) ** 1.6 * weight;
    height += ridge * share;
    weight = clamp(ridge * 2, 0, 1);
    share *= 0.54;
    size *= 2.03;
  }
  return height;
}

const COLUMN = 1 / 700;
const COLUMNS = Math.ceil(MOUNTAINS.across / COLUMN) + 1;
/** Rows from the crest to the lake. */
const ROWS = 48;

/** How high the land is at each column, seen from the other shore: row 0 is the crest, the last one lies at the lake. */
function landOf({ height, seed, ribs, seen }: Range) {
  return Array.from({ length: Math.round(ROWS * seen) + 1 }, (_, j) => {
    const near = j / ROWS;
    return Float32Array.from({ length: COLUMNS }, (_, i) => {
      const rough = relief(ribs * i * COLUMN + seed, 2.6 * near + seed);
      return height(i * COLUMN) * (1 - near ** 1.25) * (0.6 + 0.6 * rough);
    });
  });
}

/** Snow keeps to the heights and to slopes that hold it; the light stands on the left. */
function colourOf({ rock, snow, snowline, haze }: Range, high: number, share: number, rise: number, steep: number) {
  const lit = clamp(0.4 + 0.62 * rise, 0, 1);
  const slides = smoothstep(1, 2.3, Math.abs(rise) + 0.22 * Math.abs(steep));
  const cover = smoothstep(snowline - 0.42, snowline, share + 0.1 * rise) * (1 - 0.62 * slides);
  const air = haze * smoothstep(0.06, 0, high);
  const channel = (c: number) => {
    const ground = lerp(lerp(rock[0][c], rock[1][c], lit), snow[c] * lerp(SHADOW[c], 1.4, lit), cover);
    return 255 * lerp(ground, HAZE[c], air);
  };
  return tint([channel(0), channel(1), channel(2)]);
}

function drawRange(canvas: SkCanvas, range: Range) {
  const land = landOf(range);
  const last = land.length - 1;
  const corners = land.map((row, j) =>
    Array.from(row, (high, i) => {
      const [left, right] = [Math.max(0, i - 1), Math.min(COLUMNS - 1, i + 1)];
      const rise = (row[right] - row[left]) / COLUMN / 2;
      const crest = range.height(i * COLUMN);
      const steep = ((land[Math.max(0, j - 1)][i] - land[Math.min(last, j + 1)][i]) * ROWS) / crest;
      return { place: { x: i * COLUMN, y: -high }, colour: colourOf(range, high, high / crest, rise, steep) };
    }),
  );
  // Triangles have hard edges; a path around what is seen of them gives the skyline a soft one.
  const skyline = Array.from({ length: COLUMNS }, (_, i): Point => [i * COLUMN, -Math.max(...land.map((row) => row[i]))]);
  inside(canvas, polygon([[0, 0], ...skyline, [COLUMNS * COLUMN, 0]]), () => {
    canvas.drawColor(tint([178 * range.snow[0], 178 * range.snow[1], 178 * range.snow[2]]));
    for (let j = 0; j < last; j++) {
      const strip = corners[j].flatMap((corner, i) => [corner, corners[j + 1][i]]);
      const places = strip.map(({ place }) => place);
      const colours = strip.map(({ colour }) => colour);
      canvas.drawVertices(Skia.MakeVertices(VertexMode.TriangleStrip, places, null, colours), BlendMode.Dst, newPaint());
    }
  });
}

/** The night lays the colour of its lights over them, and mirrors them in the lake. */
export function paintMountains(canvas: SkCanvas) {
  canvas.scale(MOUNTAINS.detail, MOUNTAINS.detail);
  canvas.translate(0, MOUNTAINS.above);
  drawRange(canvas, FAR);
  drawRange(canvas, NEAR);
}
