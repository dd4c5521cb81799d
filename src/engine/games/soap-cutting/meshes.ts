import { type SkColor, Skia, type SkPoint, type SkVertices, VertexMode } from '@shopify/react-native-skia';
import { joined } from '@/kit/canvas/corners';
import { BACK, BAR, COLUMNS, type Curl, curlSize } from './bar';
import { DETAIL } from './slab';
import { type Crumb, PIECES, type Slit } from './world';

const ROWS = 3;
/** So many columns lie in the innermost turns of a curl; they are halved, to keep it round. */
const HEART = 16;
const FADE = 1.1;

type Mesh = { corners: SkPoint[]; texture: SkPoint[]; colours: Float32Array[]; order: number[] };

function newMesh(): Mesh {
  'worklet';
  return { corners: [], texture: [], colours: [], order: [] };
}

/** Light shines a little way into soap: its shadows stay full of colour. From dark to bright, made once, as a cut takes hundreds a frame. */
const TONES = Array.from({ length: 513 }, (_, n) => Float32Array.of((n / 512) ** 0.72, n / 512, (n / 512) ** 0.78, 1));

function addCorner({ corners, texture, colours }: Mesh, x: number, y: number, tookX: number, tookY: number, light: number) {
  'worklet';
  const at = corners.length;
  corners[at] = { x, y };
  texture[at] = { x: tookX * DETAIL, y: (BAR.high - tookY) * DETAIL };
  colours[at] = TONES[light > 1 ? 512 : Math.round(512 * light)];
}

function addQuad({ corners, order }: Mesh) {
  'worklet';
  const last = corners.length - 1;
  order.push(last - 3, last - 2, last - 1, last - 3, last - 1, last);
}

/** A mesh has hard edges: along its outline, given as corners and their ways out, it fades within about a pixel. */
function soften({ corners, texture, colours, order }: Mesh, outline: { corner: number; x: number; y: number }[]) {
  'worklet';
  for (const [i, { corner, x, y }] of outline.entries()) {
    const [red, green, blue] = colours[corner];
    corners.push({ x: corners[corner].x + x * FADE, y: corners[corner].y + y * FADE });
    texture.push(texture[corner]);
    colours.push(Float32Array.of(red, green, blue, 0));
    const last = corners.length - 1;
    if (i > 0) order.push(outline[i - 1].corner, corner, last, outline[i - 1].corner, last, last - 1);
  }
}

/** Leaves out the corners that nothing needs. */
function lean({ corners, texture, colours, order }: Mesh): Mesh {
  'worklet';
  const less = newMesh();
  const places: number[] = Array(corners.length).fill(-1);
  for (const corner of order) {
    if (places[corner] < 0) {
      places[corner] = less.corners.length;
      less.corners.push(corners[corner]);
      less.texture.push(texture[corner]);
      less.colours.push(colours[corner]);
    }
    less.order.push(places[corner]);
  }
  return less;
}

function verticesOf({ corners, texture, colours, order }: Mesh): SkVertices {
  'worklet';
  return Skia.MakeVertices(VertexMode.Triangles, corners, texture, joined(colours), order);
}

/** How far the lower corners are worn. */
function footAt(x: number) {
  'worklet';
  const worn = Math.max(0, 7 - Math.min(x, BAR.long - x));
  return 7 - Math.sqrt(49 - worn * worn);
}

/** The right end, in the shade. */
function addEnd(mesh: Mesh, high: number) {
  'worklet';
  const { long } = BAR;
  const foot = Math.min(7, high);
  addCorner(mesh, long, -high, long, high, 0.68);
  addCorner(mesh, long + BACK.x, -high + BACK.y, long + 40, high + 4, 0.6);
  addCorner(mesh, long + BACK.x, BACK.y - Math.min(3, high), long + 40, 4, 0.44);
  addCorner(mesh, long, -foot, long, foot, 0.48);
  addQuad(mesh);
}

/** A piece of the bar, column by column from the left, so that what stands nearer covers what lies behind. */
export function shapePiece(heights: number[], piece: number): SkVertices {
  'worklet';
  const mesh = newMesh();
  const last = ((piece + 1) * COLUMNS) / PIECES;
  for (let i = (piece * COLUMNS) / PIECES; i < last; i++) {
    const x = i * BAR.step;
    const next = x + BAR.step;
    const left = heights[i];
    const right = heights[i + 1];
    const slope = (right - left) / BAR.step;
    const top = 0.985 + Math.max(-0.3, Math.min(0.015, slope * 0.2)) - 0.006 * ((i * 7) % 3);
    for (let row = ROWS - 1; row >= 0; row--) {
      const near = row / ROWS;
      const far = near + 1 / ROWS;
      // Layers are never quite level from front to back: that draws long lines into a cut.
      const swayNear = 5.5 * Math.sin(near * 3.4 + x * 0.011) * near;
      const swayFar = 5.5 * Math.sin(far * 3.4 + x * 0.011) * far;
      addCorner(mesh, x + BACK.x * near, -left + BACK.y * near, x + 9 * near, left + swayNear, top - 0.06 * near);
      addCorner(mesh, next + BACK.x * near, -right + BACK.y * near, next + 9 * near, right + swayNear, top - 0.06 * near);
      addCorner(mesh, next + BACK.x * far, -right + BACK.y * far, next + 9 * far, right + swayFar, top - 0.06 * far);
      addCorner(mesh, x + BACK.x * far, -left + BACK.y * far, x + 9 * far, left + swayFar, top - 0.06 * far);
      addQuad(mesh);
    }
    const lightAt = (at: number) =>
      0.93 + 0.07 * Math.max(0, 1 - at / 14) - 0.12 * Math.max(0, 1 - (BAR.long - at) / 14) - 0.05 * (at / BAR.long);
    const lit = [lightAt(x), lightAt(next)];
    // From the top: the worn edge that catches the light, the front, and the shade at its foot.
    const downLeft = [left, Math.max(0, left - 5), Math.min(22, Math.max(0, left - 5)), Math.min(left, footAt(x))];
    const downRight = [right, Math.max(0, right - 5), Math.min(22, Math.max(0, right - 5)), Math.min(right, footAt(next))];
    for (let band = 0; band < 3; band++) {
      const above = band === 0 ? 0.07 : band === 1 ? 0 : -0.07;
      const below = band === 0 ? 0 : band === 1 ? -0.07 : -0.3;
      addCorner(mesh, x, -downLeft[band], x, downLeft[band], lit[0] + above);
      addCorner(mesh, next, -downRight[band], next, downRight[band], lit[1] + above);
      addCorner(mesh, next, -downRight[band + 1], next, downRight[band + 1], lit[1] + below);
      addCorner(mesh, x, -downLeft[band + 1], x, downLeft[band + 1], lit[0] + below);
      addQuad(mesh);
    }
  }
  if (piece === PIECES - 1) addEnd(mesh, heights[COLUMNS]);
  return verticesOf(mesh);
}

export const CRUMB = 1.6;

/** Which of the two tones of its soap a crumb has, by where it comes to lie. */
export function toneOf(restY: number) {
  'worklet';
  return Math.abs(Math.round(1000 * restY)) % 2;
}

/** Hexagons: they are no larger than a dot. */
export function shapeCrumbs(crumbs: readonly Crumb[], tones: readonly SkColor[]): SkVertices {
  'worklet';
  const corners: SkPoint[] = [];
  const colours: SkColor[] = [];
  const order: number[] = [];
  for (const { x, restY } of crumbs) {
    const first = corners.length;
    const tone = tones[toneOf(restY)];
    for (let side = 0; side < 6; side++) {
      corners.push({ x: x + CRUMB * Math.cos((side * Math.PI) / 3), y: CRUMB * Math.sin((side * Math.PI) / 3) - restY });
      colours.push(tone);
      if (side > 1) order.push(first, first + side - 1, first + side);
    }
  }
  return Skia.MakeVertices(VertexMode.Triangles, corners, null, joined(colours), order);
}

/** The light on the front edge, and how far it reaches up and down. */
const RIM = 1.7;

/** It catches the light from one end to the other; a level edge needs no corners on its way. */
export function shapeRim(heights: number[]): SkVertices {
  'worklet';
  const corners: SkPoint[] = [];
  const colours: Float32Array[] = [];
  const order: number[] = [];
  for (let i = 0; i <= COLUMNS; i++) {
    if (i > 0 && i < COLUMNS && Math.abs(heights[i - 1] + heights[i + 1] - 2 * heights[i]) < 0.02) continue;
    const x = Math.max(1, i * BAR.step);
    const last = corners.length - 3;
    corners.push({ x, y: -heights[i] - RIM }, { x, y: -heights[i] }, { x, y: RIM - heights[i] });
    colours.push(Float32Array.of(1, 1, 1, 0), Float32Array.of(1, 1, 1, 1), Float32Array.of(1, 1, 1, 0));
    if (last < 0) continue;
    for (const at of [last, last + 1]) order.push(at, at + 1, at + 4, at, at + 4, at + 3);
  }
  return Skia.MakeVertices(VertexMode.Triangles, corners, null, joined(colours), order);
}

/** Half of how wide it stands open at the top. */
export function openingOf({ level, apart }: Slit, high: number) {
  'worklet';
  return 0.6 + (0.8 * (high - level)) / BAR.high + 2.4 * apart * (2 - apart);
}

/** A cut straight down, over the top and down the front: through it one sees the shaded side of what stands on its left. */
export function shapeSlit(slit: Slit, high: number): SkVertices {
  'worklet';
  const { column, level, apart } = slit;
  const mesh = newMesh();
  const x = column * BAR.step;
  const half = openingOf(slit, high);
  // They lean away from each other.
  const foot = 0.4 * half * apart;
  addCorner(mesh, x - half, -high, x + 20, high, 0.74);
  addCorner(mesh, x + half, -high, x + 26, high - 9, 0.46);
  addCorner(mesh, x + half + BACK.x, BACK.y - high, x + 40, high - 9, 0.5);
  addCorner(mesh, x - half + BACK.x, BACK.y - high, x + 34, high, 0.76);
  addQuad(mesh);
  addCorner(mesh, x - half, -high, x + 20, high, 0.74);
  addCorner(mesh, x + half, -high, x + 26, high, 0.46);
  addCorner(mesh, x + foot, -level, x + 26, level, 0.3);
  addCorner(mesh, x - foot, -level, x + 20, level, 0.5);
  addQuad(mesh);
  soften(mesh, [
    { corner: 7, x: -0.6, y: 0 },
    { corner: 0, x: -0.7, y: 0 },
    { corner: 3, x: -0.6, y: -0.4 },
    { corner: 2, x: 0.6, y: 0 },
    { corner: 1, x: 0.7, y: 0 },
    { corner: 6, x: 0.6, y: 0 },
  ]);
  return verticesOf(mesh);
}

/** A piece between two slits: a block, its foot in the middle at 0, 0. It breaks in the middle as it falls. */
function shapeBlock({ first, last, level, thick }: Curl, whole: boolean): SkVertices {
  'worklet';
  const mesh = newMesh();
  const from = Math.min(first, last) * BAR.step;
  const half = (Math.abs(last - first) * BAR.step) / 2 - 0.7;
  const to = from + 2 * half;
  const high = level + thick;
  const [backX, backY] = whole ? [BACK.x, BACK.y] : [BACK.x * 0.55, BACK.y * 0.55];
  addCorner(mesh, -half, -thick, from, high, 1);
  addCorner(mesh, half, -thick, to, high, 0.98);
  addCorner(mesh, half + backX, backY - thick, to + 9, high + 5, 0.92);
  addCorner(mesh, -half + backX, backY - thick, from + 9, high + 5, 0.94);
  addQuad(mesh);
  addCorner(mesh, half, -thick, to, high, 0.68);
  addCorner(mesh, half + backX, backY - thick, to + 40, high + 4, 0.6);
  addCorner(mesh, half + backX, backY, to + 40, level + 4, 0.5);
  addCorner(mesh, half, 0, to, level, 0.54);
  addQuad(mesh);
  addCorner(mesh, -half, -thick, from, high, 0.93);
  addCorner(mesh, half, -thick, to, high, 0.9);
  addCorner(mesh, half, 0, to, level, 0.76);
  addCorner(mesh, -half, 0, from, level, 0.8);
  addQuad(mesh);
  // Once around: the front's lower left, the top's left side and back, the end's far side, and along the foot.
  const outline = [
    { corner: 11, x: -0.7, y: 0.7 },
    { corner: 8, x: -1, y: 0 },
    { corner: 3, x: -0.7, y: -0.8 },
    { corner: 2, x: 0.5, y: -0.9 },
    { corner: 6, x: 1, y: 0.3 },
    { corner: 10, x: 0.4, y: 0.9 },
    { corner: 11, x: -0.7, y: 0.7 },
  ];
  soften(mesh, outline);
  return verticesOf(mesh);
}

/** A curl rolls up from its first cut. Its foot lies at 0, 0. */
export function shapeCurl(curl: Curl, onKnife: boolean): SkVertices {
  'worklet';
  if (curl.flat) return shapeBlock(curl, onKnife);
  const { first, last, level, thick, way } = curl;
  const pitch = thick + 1.2;
  const inner = 3.5 + 1.4 * thick;
  const count = Math.abs(last - first);
  const took: number[] = [];
  const turns: number[] = [];
  let turn = 0;
  for (let i = 0, part = 0; ; i += part) {
    took.push((first + i * way) * BAR.step);
    turns.push(turn);
    if (i >= count) break;
    const radius = inner + (pitch * turn) / (2 * Math.PI);
    // Among many others in the dish it is smaller, and its wide turns need half as many parts.
    part = Math.min(count - i, i < HEART ? 0.5 : onKnife || radius < 20 ? 1 : 2);
    turn += (part * BAR.step) / radius;
  }
  const outer = curlSize(curl);
  const shift = 0.55 * Math.PI - turn;
  const mesh = newMesh();
  const depth: number[] = [];
  const outline: Parameters<typeof soften>[1] = [];
  // Where each part has its pairs of corners: its skin in front and at the back, the cut edge inside and outside, and its hollow side.
  // Only the first and the last time round can be seen from outside, and into the hollow only the first.
  const skins: number[] = [];
  const edges: number[] = [];
  const hollows: number[] = [];
  const { corners, order } = mesh;
  for (let i = 0; i < turns.length; i++) {
    const before = turns[Math.max(0, i - 1)];
    const radius = inner + (pitch * turns[i]) / (2 * Math.PI);
    const across = -way * Math.cos(turns[i] + shift);
    const down = Math.sin(turns[i] + shift);
    const x = across * (radius + thick);
    const y = down * (radius + thick) - outer - thick;
    const light = 0.76 - 0.27 * (0.62 * across + 0.78 * down);
    skins[i] = corners.length;
    if (before < 6.6 || turns[i] > turn - 6.6) {
      addCorner(mesh, x, y, took[i], level, light);
      addCorner(mesh, x + BACK.x * 0.96, y + BACK.y * 0.96, took[i] + 9, level + 5, light - 0.06);
    }
    edges[i] = corners.length;
    addCorner(mesh, x - across * thick, y - down * thick, took[i], level + thick, 0.8);
    addCorner(mesh, x, y, took[i], level, 1);
    hollows[i] = corners.length;
    if (before < 6.6) {
      const hollowX = x - across * thick;
      const hollowY = y - down * thick;
      const hollow = 0.5 + 0.14 * (0.62 * across + 0.78 * down);
      addCorner(mesh, hollowX, hollowY, took[i], level + thick, hollow);
      addCorner(mesh, hollowX + BACK.x * 0.96, hollowY + BACK.y * 0.96, took[i] + 9, level + thick, hollow - 0.16);
    }
    depth.push(across * BACK.x + down * BACK.y);
    if (turns[i] > turn - 6.5) outline.push({ corner: skins[i] + (depth[i] < 0 ? 0 : 1), x: across, y: down });
  }
  const parts = turns.length - 1;
  const skin: number[] = [];
  for (let i = 0; i < parts; i++) if (turns[i] < 6.6 || turns[i] > turn - 6.6) skin.push(i);
  skin.sort((a, b) => depth[a] - depth[b]);
  soften(mesh, outline);
  const strip = (part: number, pairs: number[]) => {
    const here = pairs[part];
    const next = pairs[part + 1];
    order.push(here, next, next + 1, here, next + 1, here + 1);
  };
  // What turns away from the eye, the hollow inside it, and then what bulges towards the eye.
  for (const i of skin) if (depth[i] < 0) strip(i, skins);
  for (let i = 0; i < parts && turns[i] < 6.6; i++) if (depth[i] < 0) strip(i, hollows);
  for (const i of skin) if (depth[i] >= 0 && turns[i] > turn - 6.6) strip(i, skins);
  for (let i = 0; i < parts; i++) strip(i, edges);
  return verticesOf(onKnife ? mesh : lean(mesh));
}
