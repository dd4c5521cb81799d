import { clamp } from '@/kit/numbers/random';

/** The colours of the five moods, from the lowest: where the light falls, the body, the shaded edge. */
export const FACE_LIGHT = ['#D9E2EA', '#D7EAEC', '#F4EAD6', '#E1EFD2', '#FFEDC4'];
export const FACE_BASE = ['#8FA2B6', '#8DBAC0', '#D8C6A2', '#A6CB92', '#F2C565'];
export const FACE_DEEP = ['#5C7088', '#4F8C94', '#A9926A', '#6E9C5C', '#D0962E'];

export const FACE_INK = '#2E2620';
export const BLUSH = '#E8907A';

/** The features of a face for a mood from 1 to 5, in face radii from its centre. */
export function geom(m: number) {
  'worklet';
  const k = 0.11 * (m - 3);
  return {
    /** How the mouth curves: up for a smile. */
    k,
    /** Half of the mouth's width. */
    w: 0.27 + 0.05 * (m - 1),
    /** The mouth's height. */
    y0: 0.38 - 0.2 * k,
    open: clamp(m - 4, 0, 1),
    brow: Math.min(1, Math.max(0, 3 - m) / 1.6),
    eyeH: 0.55 + 0.45 * clamp(m - 1, 0, 1),
    cheek: clamp((m - 3) / 2, 0, 1),
    tear: Math.min(1, Math.max(0, 1.7 - m) / 0.7),
  };
}
