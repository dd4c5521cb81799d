import {
  BlendMode,
  ClipOp,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRect,
  type SkShader,
  type SkVertices,
  TileMode,
  VertexMode,
} from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { joined } from '@/kit/canvas/corners';
import { paintImage } from '@/kit/canvas/paint';
import { compile } from '@/kit/canvas/shader';
import type { Colour } from '@/kit/numbers/colour';
import type { Sections } from './bodies';

/**
 * Clay in a light from the upper left. `n` is how far its surface leans, across and down: `shine` gives how bright it is there, and
 * what it mirrors.
 */
const SHINE = `
half2 shine(float2 n) {
  float3 up = float3(n, sqrt(max(0.02, 1.0 - dot(n, n))));
  float sheen = max(0.0, dot(up, float3(-0.24, -0.32, 0.917)));
  return half2(half(smoothstep(-0.6, 1.0, dot(up, float3(-0.42, -0.56, 0.71)))), half(pow(sheen, 22.0)));
}`;

/** In its shade clay is deeper and a little violet, never grey. */
const SHADE = [0.2, 0.16, 0.24];
const MIRRORED = 0.07;

const shadeOf = (c: number, i: number) => c * c * 0.5 + c * SHADE[i];

/** How much of that is left in a shadow on what lies below. */
const CAST = 0.35;

/** From what `shine` gives to a colour: as parts of red, of green, and what is always there. */
const partsOf = (colour: Colour, lamp: Colour) =>
  colour.map((channel, i) => {
    const [c, lit] = [channel / 255, lamp[i] / 255];
    const shade = shadeOf(c, i);
    return [(c * 1.05 + 0.015 - shade) * lit, MIRRORED * lit, shade * lit] as const;
  });

/** The same for a shader. */
export const CLAY_OF = `
${SHINE}
half3 clay(float2 n, half3 c, half3 lamp) {
  half2 look = shine(n);
  half3 shade = c * c * 0.5 + c * half3(${SHADE.join(', ')});
  return (mix(shade, c * 1.05 + 0.015, look.x) + ${MIRRORED} * look.y) * lamp;
}`;

/**
 * All that clay can look like in this light, by how it leans: within 1 it is the clay itself, up to 1.25 lies the one pixel that smooths
 * its edge, and up to 2.25 its shadow on what is below. So a phone only has to look it up.
 */
const LOOKS = compile(`
${SHINE}
half4 main(float2 at) {
  float far = length(at);
  half cover = half(clamp((1.25 - far) * 4.0, 0.0, 1.0));
  float2 n = at / max(1.0, far);
  float near = clamp(2.25 - far, 0.0, 1.0);
  float away = 0.5 + 0.5 * dot(n / max(0.01, length(n)), float2(0.6, 0.8));
  half shadow = half(near * near * (0.1 + 0.34 * away));
  return half4(half3(shine(n) * cover, shadow * (1.0 - cover)), mix(shadow, 1.0, cover));
}`);

const REACH = 2.3;
const SIDE = 144;

/** So many copies has a line at most. */
const MOST = 24;

/** Clay of each colour, and the light on it. `lights` are for each place of a copy on a disc that lies still. */
export type Clay = { looks: SkImage; paints: SkPaint[]; lights: SkShader[] };

export function newClay(colours: readonly Colour[], lamp: Colour): Clay {
  const looks = paintImage(SIDE, SIDE, (canvas) => {
    const paint = newPaint();
    paint.setShader(LOOKS.makeShader([]));
    canvas.translate(SIDE / 2, SIDE / 2);
    canvas.scale(SIDE / 2 / REACH, SIDE / 2 / REACH);
    canvas.drawPaint(paint);
  });
  const paints = colours.map((colour) => {
    const paint = newPaint();
    const rows = partsOf(colour, lamp).flatMap(([bright, mirrored, always]) => [bright, mirrored, (CAST - 1) * always, 0, always]);
    paint.setColorFilter(Skia.ColorFilter.MakeMatrix([...rows, 0, 0, 0, 1, 0]));
    return paint;
  });
  const lights = Array.from({ length: MOST }, (_, n) => lightOn(looks, (n * 2 * Math.PI) / MOST));
  return { looks, paints, lights };
}

export function freeClay({ looks, paints, lights }: Clay) {
  'worklet';
  for (const used of [looks, ...paints, ...lights]) used.dispose();
}

type Point = { x: number; y: number };

/** A skin as triangles, whose corners bring their directions along. */
export type Skin = { places: Point[]; leans: Point[]; corners: number[] };

/** How far a shadow reaches. */
const HALO = 0.04;
const RINGS = [2.25, 1.25, 1] as const;

/** Triangles between rows of places that lie side by side. Shadows come first, so that none falls on its own body. */
function weave(rows: number, across: number, shadows: (n: number) => boolean) {
  'worklet';
  const corners = new Array<number>(6 * (rows - 1) * (across - 1));
  let at = 0;
  for (const pass of [true, false]) {
    for (let row = 1; row < rows; row++) {
      for (let n = 1; n < across; n++) {
        if (shadows(n) !== pass) continue;
        const corner = row * across + n;
        corners[at] = corner - across - 1;
        corners[at + 1] = corners[at + 3] = corner - across;
        corners[at + 2] = corners[at + 4] = corner - 1;
        corners[at + 5] = corner;
        at += 6;
      }
    }
  }
  return corners;
}

/** The skin over sections. `pixel` is what smooths the edge, `halo` how far its shadow reaches. */
export function skin(sections: Sections, pixel: number, halo?: number): Skin {
  'worklet';
  const count = (sections.length / 6) * 7;
  const places = new Array<Point>(count);
  const leans = new Array<Point>(count);
  const out = [halo ?? HALO, pixel / 2, -pixel / 2];
  for (let i = 0, at = 0; i < sections.length; i += 6) {
    const x = sections[i];
    const y = sections[i + 1];
    const width = sections[i + 2];
    const dx = sections[i + 3];
    const dy = sections[i + 4];
    const lean = sections[i + 5];
    const aside = Math.sqrt(Math.max(0, 1 - lean * lean));
    for (let n = 0; n < 7; n++, at++) {
      const side = n < 3 ? -1 : n > 3 ? 1 : 0;
      const ring = n < 3 ? n : 6 - n;
      const nx = lean * dx - side * aside * dy;
      const ny = lean * dy + side * aside * dx;
      const far = side ? out[ring] : 0;
      const steep = side ? RINGS[ring] : 1;
      places[at] = { x: x - side * width * dy + nx * far, y: y + side * width * dx + ny * far };
      leans[at] = { x: nx * steep, y: ny * steep };
    }
  }
  const shadows = (n: number) => {
    'worklet';
    return n === 1 || n === 6;
  };
  return { places, leans, corners: weave(sections.length / 6, 7, shadows) };
}

/** From the middle of a cushion to its rim: how far out, and how far it leans there. */
const DOME = [
  [0, 0],
  [0.45, 0.2],
  [0.75, 0.48],
  [0.92, 0.8],
] as const;

/** The skin over a closed line that is filled. `full` goes from 0, only its rim, to 1. */
export function cushion(outline: readonly number[], full: number, pixel: number): Skin {
  'worklet';
  const places: Point[] = [];
  const leans: Point[] = [];
  const count = outline.length / 3;
  let [mx, my, area] = [0, 0, 0];
  for (let i = 0; i < count; i++) {
    const [a, b] = [3 * i, 3 * ((i + 1) % count)];
    const cross = outline[a] * outline[b + 1] - outline[b] * outline[a + 1];
    area += cross;
    mx += ((outline[a] + outline[b]) * cross) / 3;
    my += ((outline[a + 1] + outline[b + 1]) * cross) / 3;
  }
  const way = Math.sign(area);
  for (let n = 0; n <= count; n++) {
    const [i, before, after] = [n % count, (n + count - 1) % count, (n + 1) % count].map((at) => 3 * at);
    const [dx, dy] = [outline[after] - outline[before], outline[after + 1] - outline[before + 1]];
    const step = Math.hypot(dx, dy) || 1;
    const [nx, ny] = [(way * dy) / step, (-way * dx) / step];
    const [x, y] = [outline[i] + nx * outline[i + 2], outline[i + 1] + ny * outline[i + 2]];
    for (const [out, lean] of DOME) {
      const from = 1 - full * (1 - out);
      places.push({ x: mx / area + (x - mx / area) * from, y: my / area + (y - my / area) * from });
      leans.push({ x: nx * lean, y: ny * lean });
    }
    for (const [far, ring] of [
      [-pixel / 2, 1],
      [pixel / 2, 1.25],
      [HALO, 2.25],
    ]) {
      places.push({ x: x + nx * far, y: y + ny * far });
      leans.push({ x: nx * ring, y: ny * ring });
    }
  }
  const shadows = (n: number) => {
    'worklet';
    return n === 6;
  };
  return { places, leans, corners: weave(count + 1, 7, shadows) };
}

/** The halves of the disc to both sides of a body. */
const AFTER = Skia.XYWHRect(-2, 0, 4, 2);
const BEFORE = Skia.XYWHRect(-2, -2, 4, 2);

/** Draws something and its copies round the middle. Each lies on the one before, also the first, at the angle `at`, on the last. With a `step` only that one, from 0 to `copies`. */
function round(canvas: SkCanvas, copies: number, at: number, one: (angle: number) => void, step?: number) {
  'worklet';
  const copy = (n: number, side?: SkRect) => {
    'worklet';
    const angle = (n * 2 * Math.PI) / copies;
    canvas.save();
    if (side) {
      canvas.rotate((at * 180) / Math.PI, 0, 0);
      canvas.clipRect(side, ClipOp.Intersect, false);
      canvas.rotate((-at * 180) / Math.PI, 0, 0);
    }
    canvas.rotate((angle * 180) / Math.PI, 0, 0);
    one(angle);
    canvas.restore();
  };
  if (copies < 2) return copy(0);
  for (let n = step ?? 0; n <= (step ?? copies); n++) copy(n % copies, n === 0 ? AFTER : n === copies ? BEFORE : undefined);
}

/** A skin for `drawLit`, which has to be disposed of. */
export function bodyOf({ places, leans, corners }: Skin): SkVertices {
  'worklet';
  return Skia.MakeVertices(VertexMode.Triangles, places, leans, undefined, corners);
}

/** What clay looks like on a canvas that has been turned: the light stays where it is. */
function lightOn(looks: SkImage, turn: number) {
  'worklet';
  const place = Skia.Matrix()
    .rotate(-turn)
    .scale((2 * REACH) / SIDE, (2 * REACH) / SIDE)
    .translate(-SIDE / 2, -SIDE / 2);
  const shader = looks.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None, place);
  place.dispose();
  return shader;
}

/** Clay in the light, in one part or several. `turn` is how far the canvas has been turned already. */
export function drawLit(
  canvas: SkCanvas,
  { looks, paints, lights }: Clay,
  colour: number,
  body: readonly SkVertices[],
  copies: number,
  at: number,
  turn = 0,
) {
  'worklet';
  const paint = paints[colour];
  round(canvas, copies, at, (angle) => {
    'worklet';
    const light = turn === 0 ? lights[Math.round((angle * MOST) / (2 * Math.PI)) % MOST] : lightOn(looks, angle + turn);
    paint.setShader(light);
    for (const part of body) canvas.drawVertices(part, BlendMode.Dst, paint);
    if (turn !== 0) light.dispose();
  });
}

/** What is left of a shadow at the edge of its body. */
const SHADOW = 0.17;
const PLAIN = newPaint();

/** The copies of a body, and the angle at which it lies; or only one `step` of drawing them. */
export type Ring = { copies: number; at: number; step?: number };

/** A body with coloured corners is made once for all its copies. */
function drawPainted(canvas: SkCanvas, { places, corners }: Skin, colours: Float32Array[], { copies, at, step }: Ring, turned?: SkPaint) {
  const body = Skia.MakeVertices(VertexMode.Triangles, places, undefined, joined(colours), corners);
  const one = (angle: number) => {
    if (turned) {
      const filter = turnLean(angle);
      turned.setColorFilter(filter);
      filter.dispose();
    }
    canvas.drawVertices(body, BlendMode.Dst, turned ?? PLAIN);
  };
  round(canvas, copies, at, one, step);
  body.dispose();
}

/** The colour of clay alone, with its shadow. Its corners are coloured: without a graphics card that is far quicker than a shader. */
export function drawColour(canvas: SkCanvas, body: Skin, ring: Ring, colour: Colour) {
  const clay = colour.map((channel) => channel / 255);
  const shade = clay.map((channel, i) => CAST * shadeOf(channel, i));
  const [full, edge, none] = [Float32Array.of(...clay, 1), Float32Array.of(...shade, SHADOW), Float32Array.of(...shade, 0)];
  const colours = body.leans.map(({ x, y }) => {
    const far = Math.hypot(x, y);
    return far < 1.1 ? full : far < 1.5 ? edge : none;
  });
  drawPainted(canvas, body, colours, ring);
}

const LEANING = newPaint();

/** Turns the lean that a colour holds: its red across, its green down, both around a half. */
function turnLean(angle: number) {
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  const rows = [cos, -sin, 0, 0, 0.5 * (1 - cos + sin), sin, cos, 0, 0, 0.5 * (1 - sin - cos)];
  return Skia.ColorFilter.MakeMatrix([...rows, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0]);
}

/** How clay leans, as a colour. What lies below it leans a little too, and so gets a shadow away from the light. */
export function drawLean(canvas: SkCanvas, body: Skin, ring: Ring) {
  const colours = body.leans.map(({ x, y }) => {
    const far = Math.hypot(x, y);
    const lean = far < 1.1 ? 0.5 / Math.max(1, far) : 0.26 / far;
    return Float32Array.of(0.5 + lean * x, 0.5 + lean * y, 0, far < 1.1 ? 1 : far < 1.5 ? 0.5 : 0);
  });
  drawPainted(canvas, body, colours, ring, LEANING);
}
