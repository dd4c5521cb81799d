import { toVec, type Vec } from './sky';

/** Where the eye looks, and how the sky lies on the screen: north is up and east is left, as one sees it from below. */
export type SkyBasis = {
  /** The middle of the view, and what is east and north there. */
  c: Vec;
  e: Vec;
  n: Vec;
  /** Points for one unit of the projection. */
  scale: number;
  /** Where the middle of the view stands on the screen. */
  cx: number;
  cy: number;
};

export function makeBasis(ra: number, dec: number, scale: number, cx: number, cy: number): SkyBasis {
  'worklet';
  const [sinRa, cosRa, sinDec, cosDec] = [Math.sin(ra), Math.cos(ra), Math.sin(dec), Math.cos(dec)];
  return { c: toVec(ra, dec), e: [-sinRa, cosRa, 0], n: [-sinDec * cosRa, -sinDec * sinRa, cosDec], scale, cx, cy };
}

/**
 * The stereographic projection, which keeps every figure's shape. Writes the place on the screen and how near to the middle of the
 * view it is (the cosine of the angle); false for what lies too far behind the eye.
 */
export function project({ c, e, n, scale, cx, cy }: SkyBasis, x: number, y: number, z: number, out: number[]) {
  'worklet';
  const d = x * c[0] + y * c[1] + z * c[2];
  if (d < -0.35) return false;
  const k = (2 * scale) / (1 + d);
  out[0] = cx - k * (x * e[0] + y * e[1] + z * e[2]);
  out[1] = cy - k * (x * n[0] + y * n[1] + z * n[2]);
  out[2] = d;
  return true;
}
