import { Skia, VertexMode } from '@shopify/react-native-skia';
import { clamp } from '@/kit/numbers/random';
import type { Shard } from './world';

/** The picture of glass: what its faces reflect, and beside it a ramp for edges, from those in shade to those in the light. */
export const GLASS = { wide: 500, high: 500, ramp: 508, all: 516, x: 250, y: 488 };

type Place = { x: number; y: number };
/** Written over at each frame: no point is made twice. */
export type Mesh = { points: Place[]; looks: Place[]; triangles: number[]; count: number; corners: number };

export const newMesh = (): Mesh => ({ points: [], looks: [], triangles: [], count: 0, corners: 0 });

function put(mesh: Mesh, x: number, y: number, u: number, v: number) {
  'worklet';
  const index = mesh.count++;
  const point = mesh.points[index];
  if (!point) {
    mesh.points.push({ x, y });
    mesh.looks.push({ x: u, y: v });
    return index;
  }
  const look = mesh.looks[index];
  point.x = x;
  point.y = y;
  look.x = u;
  look.y = v;
  return index;
}

function corner(mesh: Mesh, a: number, b: number, c: number) {
  'worklet';
  const { triangles, corners } = mesh;
  triangles[corners] = a;
  triangles[corners + 1] = b;
  triangles[corners + 2] = c;
  mesh.corners = corners + 3;
}

/** For each corner, the way inwards between its two edges. */
function inwardsOf(shape: readonly number[]) {
  'worklet';
  const inwards: number[] = [];
  let [bx, by] = [shape[0] - shape[shape.length - 2], shape[1] - shape[shape.length - 1]];
  let long = Math.sqrt(bx * bx + by * by) + 0.01;
  bx /= long;
  by /= long;
  for (let k = 0; k < shape.length; k += 2) {
    const after = k + 2 < shape.length ? k + 2 : 0;
    const [ax, ay] = [bx, by];
    bx = shape[after] - shape[k];
    by = shape[after + 1] - shape[k + 1];
    long = Math.sqrt(bx * bx + by * by) + 0.01;
    bx /= long;
    by /= long;
    const share = 1 / Math.max(0.35, 1 + ax * bx + ay * by);
    inwards.push(-(ay + by) * share, (ax + bx) * share);
  }
  return inwards;
}

/** A splinter in the air is one glint. */
function putSplinter(mesh: Mesh, { shape, x, y, turn, tilt }: Shard) {
  'worklet';
  const cos = Math.cos(turn);
  const sin = Math.sin(turn);
  const high = Math.max(0.3, Math.abs(Math.cos(tilt)));
  const lit = 250 + 200 * Math.sin(2 * tilt + turn);
  const first = mesh.count;
  for (let k = 0; k < shape.length; k += 2)
    put(mesh, x + shape[k] * cos - shape[k + 1] * sin, y + (shape[k] * sin + shape[k + 1] * cos) * high, GLASS.ramp, lit);
  for (let i = first + 1; i < mesh.count - 1; i++) corner(mesh, first, i, i + 1);
}

/** Smaller than this they are splinters, in square points. */
const SPLINTER = 150;
const SLIM = 900;

/** A piece with its thickness, its cut edges, and the part of the room that it mirrors. `fine` gives each edge a light of its own. */
export function putShard(mesh: Mesh, shard: Shard, thick: number, fine: boolean) {
  'worklet';
  const { shape, x, y, turn, tilt, lean, area, cracked, leap } = shard;
  if (area < SPLINTER && tilt !== 0 && shard.wait <= 0 && !fine && shard.vy !== 0) return putSplinter(mesh, shard);
  const count = shape.length / 2;
  const close = leap > 0 ? 1 + leap * Math.sin(Math.PI * Math.min(1, shard.age / shard.flight)) : 1;
  const cos = close * Math.cos(turn);
  const sin = close * Math.sin(turn);
  const flat = Math.cos(tilt);
  const high = flat < 0 ? Math.min(-0.1, flat) : Math.max(0.1, flat);
  const away = Math.sin(tilt);
  // in the air nobody sees how thick the small ones are
  const deep = !fine && area < SLIM && shard.vy !== 0 ? 0 : thick * Math.abs(away);
  const size = Math.sqrt(area);
  const least = high < 0 ? -high : high;
  const bevel = Math.min(tilt === 0 ? 2 : 2.4, 0.1 * size) / Math.max(0.5, least);
  const apart = cracked && deep <= 0.4 ? Math.min(0.5, 0.03 * size) : 0;
  // a tumbling piece lets the window's light run over it
  const u = GLASS.x + 70 * lean + 40 * Math.sin(2 * tilt + turn) + x;
  const v = GLASS.y + 46 * lean - 190 * away * away + (tilt === 0 ? y : -170);
  const first = mesh.count;
  if (!shard.inwards.length) shard.inwards = inwardsOf(shape);
  const { inwards } = shard;
  // its faces, drawn in from the edges
  for (let k = 0; k < shape.length; k += 2) {
    const nx = inwards[k];
    const ny = inwards[k + 1];
    const ox = shape[k] + nx * apart;
    const oy = shape[k + 1] + ny * apart;
    const light = 0.5 + 0.275 * (nx * cos - ny * sin) + 0.415 * (nx * sin + ny * cos);
    put(mesh, x + ox * cos - oy * sin, y + (ox * sin + oy * cos) * high, GLASS.ramp, 20 + 460 * clamp(light, 0, 1));
    const ix = ox + nx * bevel;
    const iy = oy + ny * bevel;
    const px = ix * cos - iy * sin;
    const py = (ix * sin + iy * cos) * high;
    const [atX, atY] = [u + px, v + py];
    put(mesh, x + px, y + py, clamp(atX, 4, GLASS.wide - 4), clamp(atY, 4, GLASS.high - 4));
  }
  const { points, looks } = mesh;
  if (deep > 0.4) {
    // the side that faces the eye
    const low = mesh.count;
    for (let i = 0; i < count; i++) {
      const { x: px, y: py } = points[first + 2 * i];
      put(mesh, px, py + deep, GLASS.ramp, 120 - (px - x > 0 ? 60 : -60));
    }
    for (let i = 0; i < count; i++) {
      const next = i + 1 < count ? i + 1 : 0;
      const [a, b] = [first + 2 * i, first + 2 * next];
      // those behind are hidden
      if ((points[b].x - points[a].x) * high > 0) continue;
      corner(mesh, a, b, low + next);
      corner(mesh, a, low + next, low + i);
    }
  }
  for (let i = 1; i < count - 1; i++) corner(mesh, first + 1, first + 2 * i + 1, first + 2 * i + 3);
  for (let i = 0; i < count; i++) {
    const k = first + 2 * i;
    const l = i + 1 < count ? k + 2 : first;
    if (!fine) {
      corner(mesh, k, l, l + 1);
      corner(mesh, k, l + 1, k + 1);
      continue;
    }
    const [one, two] = [points[k], points[l]];
    const ex = two.x - one.x;
    const ey = two.y - one.y;
    const lit = 20 + 460 * (0.5 + (0.5 * (-0.55 * ey + 0.83 * ex)) / (Math.sqrt(ex * ex + ey * ey) + 0.01));
    const a = put(mesh, one.x, one.y, looks[k].x, lit);
    put(mesh, two.x, two.y, GLASS.ramp, lit);
    put(mesh, points[l + 1].x, points[l + 1].y, GLASS.ramp, lit);
    put(mesh, points[k + 1].x, points[k + 1].y, GLASS.ramp, lit);
    corner(mesh, a, a + 1, a + 2);
    corner(mesh, a, a + 2, a + 3);
  }
}

/** The pieces that were put, and an empty mesh for the next. */
export function take(mesh: Mesh) {
  'worklet';
  const { points, looks, triangles, count, corners } = mesh;
  mesh.count = 0;
  mesh.corners = 0;
  if (!count) return;
  return Skia.MakeVertices(VertexMode.Triangles, points.slice(0, count), looks.slice(0, count), undefined, triangles.slice(0, corners));
}
