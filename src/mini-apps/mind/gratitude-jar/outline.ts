import type { SkPathBuilder } from '@shopify/react-native-skia';

/** A star's notches, as a part of its radius. */
const INNER = 0.56;

/** From the top clockwise: a point, a notch, a point … */
const DIRECTIONS = Array.from({ length: 10 }, (_, k) => -Math.PI / 2 + (k * Math.PI) / 5);
const COS = DIRECTIONS.map(Math.cos);
const SIN = DIRECTIONS.map(Math.sin);

const starRadius = (k: number, radius: number) => {
  'worklet';
  return k % 2 === 0 ? radius : radius * INNER;
};

/** A square with half a side `half` at t = 0, a star at t = 1. `angle` is in radians. */
export function addMorph(path: SkPathBuilder, cx: number, cy: number, half: number, radius: number, t: number, angle: number) {
  'worklet';
  const c = Math.cos(angle);
  const s = Math.sin(angle);
  for (let k = 0; k < 10; k++) {
    const square = half / Math.max(Math.abs(COS[k]), Math.abs(SIN[k]));
    const r = square + (starRadius(k, radius) - square) * t;
    const x = cx + r * (COS[k] * c - SIN[k] * s);
    const y = cy + r * (COS[k] * s + SIN[k] * c);
    if (k === 0) path.moveTo(x, y);
    else path.lineTo(x, y);
  }
  path.close();
}

/** The facets of a star that face the light (side 1), or those that turn away from it (side −1). */
export function addFacets(path: SkPathBuilder, cx: number, cy: number, radius: number, angle: number, side: number) {
  'worklet';
  const c = Math.cos(angle);
  const s = Math.sin(angle);
  for (let k = 0; k < 10; k++) {
    const next = (k + 1) % 10;
    const mx = COS[k] + COS[next];
    const my = SIN[k] + SIN[next];
    // The light comes from the upper left.
    const facing = -0.6 * (mx * c - my * s) - 0.8 * (mx * s + my * c);
    if (side > 0 ? facing < 0.25 : facing > -0.25) continue;
    path.moveTo(cx, cy);
    for (const corner of [k, next]) {
      const r = starRadius(corner, radius);
      path.lineTo(cx + r * (COS[corner] * c - SIN[corner] * s), cy + r * (COS[corner] * s + SIN[corner] * c));
    }
    path.close();
  }
}
