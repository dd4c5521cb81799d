import { Skia, type SkPoint, VertexMode } from '@shopify/react-native-skia';
import { ahead, PLAIN, placeOn, RADIUS, STEP, STRIPE, TIP } from './body';
import type { Drawn } from './world';

/** The mesh is wider than the body, for its shadow; but not at its ends, where it would fold. */
const WIDER = 0.45;
/** Stripes that are lit have colours of their own. */
export const LIT = 5;

/** Half of the snake's width: a round head, a neck, a body, a tail that ends round. */
function girth(world: Drawn, s: number) {
  'worklet';
  const { length } = world.body;
  const at = s / RADIUS;
  const left = (length - s) / RADIUS;
  let wide = 1;
  if (at < 8) {
    const nose = at < 1.5 ? Math.sqrt(Math.max(0, 1 - (1 - at / 1.5) ** 2)) : 1;
    const neck = Math.min(1, Math.max(0, (at - 1.5) / 2.2));
    const head = 1.34 + 0.1 * world.gape;
    const chest = Math.min(1, Math.max(0, (at - 3.7) / 4));
    wide = nose * (head + (0.88 - head) * neck * neck * (3 - 2 * neck)) + 0.12 * chest * chest * (3 - 2 * chest);
  }
  for (const { at: lump } of world.lumps) {
    const off = (s - lump) / (1.05 * RADIUS);
    if (off * off < 9) wide += 0.5 * Math.exp(-off * off) * Math.min(1, Math.max(0, lump / 20));
  }
  if (left < 9) wide *= 0.5 + 0.5 * Math.sin((left / 9) * (Math.PI / 2));
  if (left < 0.5) wide *= Math.sqrt(Math.max(0, 1 - (1 - left / 0.5) ** 2));
  return wide * RADIUS;
}

type Mesh = {
  places: SkPoint[];
  skin: SkPoint[];
  facing: SkPoint[];
  /** How far the nose is beyond the last point of its way. */
  over: number;
};

/** Between two numbers of a list. */
function along(list: number[], at: number) {
  'worklet';
  const i = Math.max(0, Math.min(list.length - 2, Math.floor(at)));
  return list[i] + (list[i + 1] - list[i]) * (at - i);
}

/** `plain` is where neither an end nor an apple makes the body thicker or thinner: most of a long snake. */
function addRow({ places, skin, facing, over }: Mesh, world: Drawn, s: number, dye: number, plain = false) {
  'worklet';
  const { body } = world;
  let { x, y } = body;
  let tx = 0;
  let ty = 0;
  if (s > over + 3) {
    const at = body.xs.length - 1 - (s - over) / STEP;
    x = along(body.xs, at);
    y = along(body.ys, at);
    tx = along(body.xs, at + 0.75) - along(body.xs, at - 0.75);
    ty = along(body.ys, at + 0.75) - along(body.ys, at - 0.75);
  } else {
    const before = placeOn(body, Math.max(0, s - 3));
    const behind = placeOn(body, s + 3);
    tx = before.x - behind.x;
    ty = before.y - behind.y;
    ({ x, y } = placeOn(body, s));
  }
  const span = Math.sqrt(tx * tx + ty * ty) || 1;
  tx /= span;
  ty /= span;
  const half = plain ? RADIUS : girth(world, s);
  const slope = plain ? 0 : (girth(world, Math.min(body.length, s + 0.4)) - girth(world, Math.max(0, s - 0.4))) / 0.8;
  const flat = 1 / Math.sqrt(1 + slope * slope);
  const tilt = slope * flat;
  const room = half * (1 + WIDER * Math.min(1, Math.max(0, Math.min(s, body.length - s) / RADIUS - 0.6))) + 1;
  const v = room / Math.max(half, 0.5);
  for (let side = -1; side <= 1; side += 2) {
    places.push({ x: x - side * ty * room, y: y + side * tx * room });
    skin.push({ x: dye, y: side * v });
    facing.push({ x: -side * v * flat * ty + tilt * tx, y: side * v * flat * tx + tilt * ty });
  }
}

/**
 * The whole snake as one strip, from its nose to its tail. Its skin is told by ten times the stripe's dye, and how far along it is;
 * without a dye, by how much shadow it has: none at its ends.
 */
export function snakeMesh(world: Drawn) {
  'worklet';
  const mesh: Mesh = { places: [], skin: [], facing: [], over: ahead(world.body) };
  const { bands, body, lit } = world;
  let s = 0;
  while (s < PLAIN) {
    addRow(mesh, world, s, Math.min(1, s / (3 * RADIUS)));
    s += s < 0.5 * RADIUS ? 0.7 : s < 4 * RADIUS ? 1.6 : 2.6;
  }
  s = PLAIN;
  addRow(mesh, world, s, 1);
  // The last apple that was swallowed is still round there.
  const thick = PLAIN + 4 * RADIUS;
  for (let i = bands.length - 1; i >= 0; i--) {
    const { kind, grown } = bands[i];
    const dye = 10 * (1 + kind + (lit === i ? LIT : 0));
    const long = STRIPE * grown;
    const plain = s > thick && s + long < body.length - 9 * RADIUS;
    addRow(mesh, world, s, dye + 1, plain);
    if (long > 4) addRow(mesh, world, s + long / 2, dye + 0.5, plain);
    addRow(mesh, world, s + long, dye, plain);
    s += long;
  }
  for (let left = TIP; left > 0; left -= left < 0.5 * RADIUS ? 0.7 : 2.5) addRow(mesh, world, body.length - left, left / TIP);
  addRow(mesh, world, body.length, 0);
  for (const list of [mesh.places, mesh.skin, mesh.facing]) list.reverse(); // a head that slips over its tail lies on top
  return {
    skin: Skia.MakeVertices(VertexMode.TriangleStrip, mesh.places, mesh.skin),
    gloss: Skia.MakeVertices(VertexMode.TriangleStrip, mesh.places, mesh.facing),
  };
}
