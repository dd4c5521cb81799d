import { type SkCanvas, type SkHostRect, type SkImage, Skia, type SkPaint, type SkRSXform } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { SMOOTH } from '@/kit/canvas/still';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { drawLaid, type Laid, lay, newLaid, putAt, show } from '../../shared/atlas/laid';
import { LEAVES } from './gardens';
import { CELL, COLS, ROWS } from './heap';
import { LEAF, RISE } from './looks';
import type { World } from './world';

export type Leaves = {
  laid: Laid;
  shadows: SkRSXform[];
  /** The same picture for every shadow. */
  dark: SkHostRect[];
  /** Where each was drawn the last time. */
  x: Float32Array;
  y: Float32Array;
  z: Float32Array;
  up: Float32Array;
  /** From the lowest to the highest: the first of each layer, and who comes after whom. */
  first: Int16Array;
  next: Int16Array;
  shadow: SkPaint;
};

const LAYERS = 40;
const SHEET = {
  x: -LEAF.size / 2,
  y: -LEAF.size / 2 - 2,
  width: LEAF.size,
  height: LEAF.size,
  detail: LEAF.detail,
  kinds: LEAF.kinds,
} as const;
/** So high a leaf throws no shadow that one would notice. */
const HIGH = 130;
/** Deep in a heap there is no light for one either. */
const DEEP = 11;

export function newLeaves(): Leaves {
  const nowhere = () => new Float32Array(LEAVES).fill(Number.NaN);
  const laid = newLaid(SHEET, LEAVES);
  return {
    laid,
    shadows: Array.from({ length: LEAVES }, () => Skia.RSXform(0, 0, 0, 0)),
    dark: Array.from({ length: LEAVES }, () => laid.kinds[LEAF.kinds - 1]),
    x: nowhere(),
    y: nowhere(),
    z: nowhere(),
    up: nowhere(),
    first: new Int16Array(LAYERS),
    next: new Int16Array(LEAVES),
    shadow: newPaint(),
  };
}

/** A leaf with the light that it gets: the sunny side of the heap, or deep in it. */
function layLeaf({ x, y, z, up, layer, turn, tumble, colour, heights, kind, phase }: World, { laid, shadows }: Leaves, i: number) {
  'worklet';
  const high = up[i];
  const flies = phase === 'flies';
  const tilt = Math.abs(Math.sin(tumble[i]));
  const look = (tilt < 0.5 ? 0 : tilt < 0.88 ? 1 : 2) * LEAF.colours + colour[i];
  let light = 0.97;
  if (!flies || high === 0) {
    const col = clamp(Math.floor(x[i] / CELL + COLS / 2), 1, COLS - 2);
    const at = clamp(Math.floor(y[i] / CELL + ROWS / 2), 1, ROWS - 2) * COLS + col;
    const slope = (heights[at + 1] - heights[at - 1] + 0.8 * (heights[at + COLS] - heights[at - COLS])) / (2 * CELL);
    const deep = smoothstep(6, 26, heights[at]) * (1 - layer[i]);
    light = clamp(0.95 + 0.28 * slope, 0.68, 1) * (1 - 0.42 * deep);
  }
  // out of the crown they come into sight
  const seen = kind === 'shadow' && !flies ? 1 - smoothstep(140, 215, high) : 1;
  // high in the air they are near to us, and all over the window
  const wide = 1 + high / 480;
  const [toX, toY] = [x[i] * wide, y[i] * wide - RISE * (z[i] + 0.4 * high)];
  lay(laid, i, look, toX, toY, 1 + high / 210, turn[i], light, light * (0.94 + 0.06 * light), light * (0.88 + 0.12 * light), seen);
  const size = z[i] > DEEP || high > HIGH ? 0 : 1.04 - high / HIGH;
  putAt(laid, shadows[i], x[i] + 1.6 + 0.5 * high, y[i] + 2.6 + 0.4 * high, size, turn[i]);
}

/** Low ones first: they lie on each other like tiles. */
export function layLeaves(world: World, leaves: Leaves) {
  'worklet';
  const { x, y, z, up, count } = world;
  const { first, next } = leaves;
  first.fill(-1);
  for (let i = count - 1; i >= 0; i--) {
    const level = clamp(Math.floor(0.55 * z[i] + 0.08 * up[i]), 0, LAYERS - 1);
    next[i] = first[level];
    first[level] = i;
    if (up[i] === 0 && leaves.up[i] === 0 && x[i] === leaves.x[i] && y[i] === leaves.y[i] && Math.abs(z[i] - leaves.z[i]) < 0.2) continue;
    layLeaf(world, leaves, i);
    leaves.x[i] = x[i];
    leaves.y[i] = y[i];
    leaves.z[i] = z[i];
    leaves.up[i] = up[i];
  }
}

export function drawShadows(canvas: SkCanvas, { count, kind }: World, { shadows, dark, shadow }: Leaves, tree: SkImage) {
  'worklet';
  if (count === 0) return;
  shadow.setAlphaf(kind === 'pond' ? 0.6 : 0.8);
  const all = count === LEAVES;
  canvas.drawAtlas(tree, all ? dark : dark.slice(0, count), all ? shadows : shadows.slice(0, count), shadow, undefined, undefined, SMOOTH);
}

/** Draws them as leaves of this tree, all or only some. */
export function drawLeaves(canvas: SkCanvas, { laid, first, next }: Leaves, tree: SkImage, only?: (i: number) => boolean) {
  'worklet';
  for (let level = 0; level < LAYERS; level++) for (let i = first[level]; i >= 0; i = next[i]) if (!only || only(i)) show(laid, i);
  drawLaid(canvas, laid, tree);
}
