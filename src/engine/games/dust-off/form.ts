import type { measure } from './vessel';

/** How far the eye looks down on a vessel, in radians: rims and bands are seen as ovals. */
export const PITCH = 0.24;

/** How steep an outline may be in its table, and how finely that is written. */
export const STEEPEST = 4;

/**
 * An outline as a strip of pixels, one for each point from its foot up: red and green are its radius, as the heights of sand, and blue is
 * how fast it grows. A shader looks it up in a fraction of the time that it takes to work it out.
 */
export function stripOf({ radii }: ReturnType<typeof measure>) {
  const bytes = new Uint8Array(4 * radii.length).fill(255);
  for (const [n, radius] of radii.entries()) {
    const [before, after] = [Math.max(0, n - 1), Math.min(radii.length - 1, n + 1)];
    const grows = (radii[after] - radii[before]) / (after - before);
    bytes[4 * n] = radius;
    bytes[4 * n + 1] = 255 * (radius - Math.floor(radius));
    bytes[4 * n + 2] = 127.5 * (1 + Math.min(1, Math.max(-1, grows / STEEPEST)));
  }
  return bytes;
}
