import { CONSTELLATIONS } from './constellations';

export type Vec = readonly [x: number, y: number, z: number];

/** A direction: x towards the March equinox, y six hours further east, z towards the celestial north pole. */
export function toVec(ra: number, dec: number): Vec {
  'worklet';
  return [Math.cos(dec) * Math.cos(ra), Math.cos(dec) * Math.sin(ra), Math.sin(dec)];
}

export const HOUR = Math.PI / 12;
export const DEGREE = Math.PI / 180;

/** Its place as angles in radians and as a direction, its magnitude, its colour in `STAR_RGB`, and the constellation that lists it. */
export type Star = { name: string; ra: number; dec: number; mag: number; cls: number; con: number; x: number; y: number; z: number };

export const STARS: readonly Star[] = CONSTELLATIONS.flatMap(({ stars }, con) =>
  stars.map(([name, hours, degrees, mag, cls]) => {
    const [ra, dec] = [hours * HOUR, degrees * DEGREE];
    const [x, y, z] = toVec(ra, dec);
    return { name, ra, dec, mag, cls, con, x, y, z };
  }),
);

const placeOf = new Map(STARS.map(({ name }, place) => [name, place]));

/** Three numbers a line: where its two stars stand in `STARS`, and the constellation that draws it. */
export const LINES: readonly number[] = CONSTELLATIONS.flatMap(({ lines }, con) =>
  lines.flatMap(([from, to]) => {
    const [a, b] = [placeOf.get(from), placeOf.get(to)];
    return a === undefined || b === undefined ? [] : [a, b, con];
  }),
);

/** The middle of each constellation's own stars. */
export const CENTERS = CONSTELLATIONS.map((_, con) => {
  const sum = [0, 0, 0];
  for (const star of STARS) {
    if (star.con !== con) continue;
    sum[0] += star.x;
    sum[1] += star.y;
    sum[2] += star.z;
  }
  const length = Math.hypot(...sum) || 1;
  const [x, y, z] = sum.map((part) => part / length);
  return { x, y, z, ra: Math.atan2(y, x), dec: Math.asin(z) };
});

/** Red, green and blue from 0 to 1, from the hottest stars to the coolest. */
export const STAR_RGB: readonly Vec[] = [
  [0.72, 0.82, 1],
  [0.9, 0.94, 1],
  [1, 0.98, 0.9],
  [1, 0.93, 0.74],
  [1, 0.8, 0.58],
  [1, 0.66, 0.5],
];

export const GAL_POLE = toVec(12.8574 * HOUR, 27.128 * DEGREE);
export const GAL_CENTER = toVec(17.761 * HOUR, -29.008 * DEGREE);
