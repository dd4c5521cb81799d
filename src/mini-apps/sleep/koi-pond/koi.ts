import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkPoint,
  type SkRuntimeEffect,
  type SkShader,
  type SkVertices,
  TileMode,
  VertexMode,
} from '@shopify/react-native-skia';
import { fill, newPaint } from '@/kit/canvas/brush';
import { compile } from '@/kit/canvas/shader';
import { lerp, smoothstep } from '@/kit/numbers/random';
import { bodyWidth, CELL, FIN_ROOT, SHADOW_CELL, SHEET } from './pictures';
import { KOI } from './shaders';
import { type Koi, type PondState, ROSTER, SPINE, VARIETIES, wrapAngle } from './sim';
import type { WaterLight } from './water';

// Every koi is painted stretched out, and is bent along its spine like a ribbon.

export type KoiArt = {
  live: SkRuntimeEffect;
  /** By their places in the roster. */
  skins: SkShader[];
  relief: SkShader;
  shadow: SkPaint;
  paint: SkPaint;
  mouth: SkPaint;
  texture: SkPoint[];
  order: number[];
};

const SIDES = [-1, 0, 1];
const REACH = 0.2;
/** Cuts across the sheet: before the head, along the spine in half steps (so that a bent back is round), through the tail. */
const HALVES = 2 * SPINE - 1;
const CUTS = [-0.19, ...Array.from({ length: HALVES }, (_, i) => i / (HALVES - 1)), 1.05, 1.11, 1.18, 1.26, 1.38];
/**
 * Which joints a cut lies between and is turned by: two to each side, so that the ribbon's cuts turn evenly and never cross. The cut before
 * the head goes by its first joint.
 */
const JOINTS = Array.from({ length: HALVES + 1 }, (_, cut) => {
  const half = Math.max(0, cut - 1);
  const [on, next] = [Math.floor(half / 2), Math.ceil(half / 2)];
  const ahead = (joint: number) => Math.max(0, joint - 2);
  const behind = (joint: number) => Math.min(SPINE - 1, joint + 2);
  return {
    on,
    next,
    before: Math.max(0, on - 1),
    ahead: ahead(on),
    behind: behind(on),
    aheadOfNext: ahead(next),
    behindNext: behind(next),
  };
});
const FIN_CUTS = [-0.05, 0.06, 0.14, 0.27];
const FIN_REACH = 0.12;

function newMesh() {
  const texture: SkPoint[] = [];
  /** One strip for all: where a place is named twice, it goes over to the next column. */
  const order: number[] = [];
  // What never changes is made of native points: a phone reads those far faster than plain ones, and it reads all of them for each koi.
  const add = (x: number, y: number) => texture.push(Skia.Point((x - SHEET.left) * SHEET.unit, (y - SHEET.top) * SHEET.unit));
  const strip = (first: number, cuts: number, columns: number) => {
    for (let column = first; column < first + columns - 1; column++) {
      if (order.length) order.push(order[order.length - 1], column);
      for (let cut = 0; cut < cuts; cut++) order.push(column + cut * columns, column + cut * columns + 1);
    }
  };
  for (let fin = 0; fin < 2; fin++) {
    strip(texture.length, FIN_CUTS.length, 2);
    for (const x of FIN_CUTS) for (const y of [-1, 1]) add(FIN_ROOT.x + x, FIN_ROOT.y + y * FIN_REACH);
  }
  strip(texture.length, CUTS.length, SIDES.length);
  for (const x of CUTS) for (const y of SIDES) add(x, y * REACH);
  return { texture, order };
}

/** `skins` holds the sheets of all koi. Both images have to outlive the art. */
export function newKoiArt(skins: SkImage, relief: SkImage): KoiArt {
  const sheet = (cell: number) => {
    const corner = Skia.Matrix().translate(-(cell % SHEET.columns) * CELL.width, -Math.floor(cell / SHEET.columns) * CELL.height);
    return skins.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None, corner);
  };
  const shadow = newPaint();
  shadow.setShader(sheet(SHADOW_CELL));
  shadow.setAlphaf(0.3);
  return {
    live: compile(KOI),
    skins: ROSTER.map((_, idx) => sheet(idx)),
    relief: relief.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None),
    shadow,
    paint: newPaint(),
    mouth: fill('#3A1A14'),
    ...newMesh(),
  };
}

/** The water over a koi: its slow swell, and the rings that run there. `far` is how far a ring has come, `bends` how much it bends. */
type Over = { swell: number; across: number; down: number; t: number; wide: number; rings: Ring[] };
type Ring = { x: number; y: number; far: number; bends: number };

/** Most rings are elsewhere. Looking at each of them for each cut through each koi took more than half of a frame. */
function waterOver({ x, y, len, depth }: Koi, { ripples, s, t }: PondState): Over {
  'worklet';
  const wide = 9 * s;
  const rings: Ring[] = [];
  for (const ripple of ripples) {
    if (ripple.age >= ripple.life) continue;
    const k = ripple.age / ripple.life;
    const far = ripple.R * k ** 0.6;
    // No part of it, hem and fins included, is further than its length from the middle of its back.
    const off = Math.abs(Math.hypot(x[SPINE >> 1] - ripple.x, y[SPINE >> 1] - ripple.y) - far);
    if (off < len + wide) rings.push({ x: ripple.x, y: ripple.y, far, bends: (1 - k) * 3 * s });
  }
  return { swell: (0.5 + depth) * 1.3 * s, across: 0.055 / s, down: 0.048 / s, t, wide, rings };
}

/** Where water bends the look of a point below it. */
function refract({ swell, across, down, t, wide, rings }: Over, x: number, y: number, to: { x: number; y: number }) {
  'worklet';
  to.x = Math.sin(y * across + t * 1.3) * swell;
  to.y = Math.sin(x * down - t * 1.1) * swell;
  for (let i = 0; i < rings.length; i++) {
    const ring = rings[i];
    const dx = x - ring.x;
    const dy = y - ring.y;
    const far = Math.sqrt(dx * dx + dy * dy);
    const off = (far - ring.far) / wide;
    if (off < -1 || off > 1) continue;
    const push = (Math.sin(off * Math.PI) * ring.bends) / (far + 0.001);
    to.x += dx * push;
    to.y += dy * push;
  }
}

/** How far from its spine a koi's fins begin, for a length of 1. */
const FIN_ROOT_OFF = 0.75 * 0.125 * bodyWidth(3 / (SPINE - 1));

/** Breast fins sit at the third joint and beat; their hems follow a little late. Theirs are the first points. */
function addFins(points: SkPoint[], { x, y, len, ph }: Koi, over: Over) {
  'worklet';
  const off = { x: 0, y: 0 };
  const far = Math.hypot(x[2] - x[4], y[2] - y[4]) || 1;
  const fx = (x[2] - x[4]) / far;
  const fy = (y[2] - y[4]) / far;
  const root = FIN_ROOT_OFF * len;
  const wide = FIN_REACH * len;
  let at = 0;
  for (const side of [-1, 1]) {
    const ex = -fy * side;
    const ey = fx * side;
    let px = x[3] + ex * root;
    let py = y[3] + ey * root;
    refract(over, px, py, off);
    px += off.x;
    py += off.y;
    for (let i = 0; i < FIN_CUTS.length; i++) {
      const angle = 0.95 + 0.28 * Math.sin(0.6 * ph + side - i * 0.55) + 0.06 * i;
      const cos = Math.cos(angle);
      const sin = Math.sin(angle);
      const gone = (i === 0 ? FIN_CUTS[0] : FIN_CUTS[i] - FIN_CUTS[i - 1]) * len;
      px += (ex * sin - fx * cos) * gone;
      py += (ey * sin - fy * cos) * gone;
      const mx = (fx * sin + ex * cos) * wide;
      const my = (fy * sin + ey * cos) * wide;
      points[at++] = { x: px - mx, y: py - my };
      points[at++] = { x: px + mx, y: py + my };
    }
  }
}

/** How far a body bends at most from head to tail, in radians. */
const MOST_BENT = 1.5;

/**
 * The koi as it is seen. Its spine follows the way of its head, which in a sharp turn would make a ring of it: a fish turns with its
 * whole body, and its tail slides out.
 */
export function straighten(koi: Koi): Koi {
  'worklet';
  const { x, y, len } = koi;
  let angle = Math.atan2(y[0] - y[1], x[0] - x[1]);
  const turns = [0];
  let whole = 0;
  for (let j = 1; j < SPINE - 1; j++) {
    const next = Math.atan2(y[j] - y[j + 1], x[j] - x[j + 1]);
    turns.push(wrapAngle(next - angle));
    whole += turns[j];
    angle = next;
  }
  const kept = 1 / Math.hypot(1, whole / MOST_BENT);
  const seen = { ...koi, x: [x[0]], y: [y[0]] };
  const segment = len / (SPINE - 1);
  angle = Math.atan2(y[0] - y[1], x[0] - x[1]);
  for (let j = 0; j < SPINE - 1; j++) {
    angle += turns[j] * kept;
    seen.x.push(seen.x[j] - Math.cos(angle) * segment);
    seen.y.push(seen.y[j] - Math.sin(angle) * segment);
  }
  return seen;
}

/** The koi's ribbon as it lies in the water now. */
export function bendKoi(koi: Koi, st: PondState, art: KoiArt): SkVertices {
  'worklet';
  const { x, y, len, ph } = koi;
  const points = new Array<SkPoint>(art.texture.length);
  const over = waterOver(koi, st);
  addFins(points, koi, over);

  const off = { x: 0, y: 0 };
  const last = SPINE - 1;
  const root = Math.hypot(x[last] - x[last - 1], y[last] - y[last - 1]) || 1;
  const rootX = (x[last] - x[last - 1]) / root;
  const rootY = (y[last] - y[last - 1]) / root;
  let bx = 0;
  let by = 0;
  let px = 0;
  let py = 0;
  for (let i = 0; i < CUTS.length; i++) {
    if (i <= HALVES) {
      const { on, next, before, ahead, behind, aheadOfNext, behindNext } = JOINTS[i];
      const dx = x[behind] + x[behindNext] - x[ahead] - x[aheadOfNext];
      const dy = y[behind] + y[behindNext] - y[ahead] - y[aheadOfNext];
      const length = Math.sqrt(dx * dx + dy * dy) || 1;
      bx = dx / length;
      by = dy / length;
      // A point between two joints lies a little outside of their line.
      px = on < next ? (9 * (x[on] + x[next]) - x[before] - x[behind]) / 16 : x[on];
      py = on < next ? (9 * (y[on] + y[next]) - y[before] - y[behind]) / 16 : y[on];
      if (i === 0) {
        px += CUTS[0] * len * bx;
        py += CUTS[0] * len * by;
      }
    } else {
      // The tail swings behind the body, its hem last.
      const late = i - HALVES;
      const swing = 0.42 * Math.sin(ph - 2.6 - 0.3 * late) * Math.min(1, 0.36 * late);
      bx = rootX * Math.cos(swing) - rootY * Math.sin(swing);
      by = rootX * Math.sin(swing) + rootY * Math.cos(swing);
      px += bx * (CUTS[i] - CUTS[i - 1]) * len;
      py += by * (CUTS[i] - CUTS[i - 1]) * len;
    }
    refract(over, px, py, off);
    const seenX = px + off.x;
    const seenY = py + off.y;
    const wideX = by * REACH * len;
    const wideY = -bx * REACH * len;
    const at = points.length - SIDES.length * (CUTS.length - i);
    points[at] = { x: seenX - wideX, y: seenY - wideY };
    points[at + 1] = { x: seenX, y: seenY };
    points[at + 2] = { x: seenX + wideX, y: seenY + wideY };
  }
  return Skia.MakeVertices(VertexMode.TriangleStrip, points, art.texture, undefined, art.order);
}

export function drawKoiShadow(canvas: SkCanvas, koi: Koi, ribbon: SkVertices, st: PondState, art: KoiArt) {
  'worklet';
  const far = (3 + 12 * (1 - koi.depth)) * st.s;
  canvas.save();
  canvas.translate(0.6 * far, far);
  canvas.drawVertices(ribbon, BlendMode.SrcOver, art.shadow);
  canvas.restore();
}

/** Light falls in from the upper left of the screen. */
export const SUN = { x: -0.64, y: -0.77 };

/** Where the light is as seen from a part of the koi: along its body to the tail, and across. */
function sunFrom(koi: Koi, a: number, b: number) {
  'worklet';
  const dx = koi.x[b] - koi.x[a];
  const dy = koi.y[b] - koi.y[a];
  const length = Math.hypot(dx, dy) || 1;
  return [(SUN.x * dx + SUN.y * dy) / length, (SUN.x * dy - SUN.y * dx) / length];
}

function newLight(koi: Koi, st: PondState, art: KoiArt, { tint, sky, strength, drift, scale }: WaterLight, net: SkShader) {
  'worklet';
  const { x, y, len } = koi;
  const depth = koi.depth + 0.12 * Math.sin(0.1 * st.t + koi.idx);
  const veil = depth > 0.05 ? Math.min(0.4, 0.5 * depth) : 0;
  const thin = 1 - 0.25 * Math.max(0, depth);
  const moon = st.night === 2 ? 1 - 0.6 * koi.depth : 0;
  const uniforms = [...sunFrom(koi, 0, 4), ...sunFrom(koi, 8, 13), koi.ph % (2 * Math.PI), VARIETIES[koi.kind].metal, veil, thin, moon];
  const across = Math.hypot(x[9] - x[0], y[9] - y[0]) || 1;
  const step = (len * scale) / SHEET.unit / across;
  uniforms.push(...tint, x[0] * scale + drift[0], y[0] * scale + drift[1], (x[9] - x[0]) * step, (y[9] - y[0]) * step);
  const down = smoothstep(0, 0.8, y[0] / st.H);
  for (let i = 0; i < 3; i++) uniforms.push(lerp(sky[i], sky[i + 3], down) * sky[6]);
  uniforms.push(strength);
  return art.live.makeShaderWithChildren(uniforms, [art.skins[koi.idx], art.relief, net]);
}

export function drawKoi(canvas: SkCanvas, koi: Koi, ribbon: SkVertices, st: PondState, art: KoiArt, light: WaterLight, net: SkShader) {
  'worklet';
  const shader = newLight(koi, st, art, light, net);
  art.paint.setShader(shader);
  canvas.drawVertices(ribbon, BlendMode.SrcOver, art.paint);
  shader.dispose();
  if (koi.gulp <= 0) return;
  const wide = 0.125 * bodyWidth(0) * koi.len;
  const length = Math.hypot(koi.x[0] - koi.x[1], koi.y[0] - koi.y[1]) || 1;
  const x = koi.x[0] + (wide * (koi.x[0] - koi.x[1])) / length;
  const y = koi.y[0] + (wide * (koi.y[0] - koi.y[1])) / length;
  art.mouth.setAlphaf(0.6 * Math.sin((Math.PI * koi.gulp) / 0.35));
  canvas.drawCircle(x, y, 0.3 * wide, art.mouth);
}
