import { read, thinned, write } from '../../shared/strokes/text';
import { EIGHT_NIGHTS, FIRST_NIGHTS, NIGHTS } from './looks';

/** One way of the torch: x and y, again and again, and the first of its flashes. */
export type Sweep = { points: number[]; from: number };

/** A film, exposed or still in the camera, in points of the picture of the land. */
export type Film = {
  /** Which of the places, and how many there were then. */
  land: number;
  nights: number;
  /** How high the window was, in its points: the sky of another one is made to fit. */
  high: number;
  sweeps: string[];
  /** All flashes: x, y and how much light. */
  light: string;
  seconds: number;
  /** Where the snowman has stood; how far the lighthouse is awake. */
  stands: number;
  woken: boolean;
  /** How far the place has got with whatever happens there, such as the balloon with rising, from 0 to 1. */
  gone: number;
  found: boolean[];
  /** The day of the photograph, and a small picture of it for the album. */
  taken: string;
  small: string;
};

export const UNEXPOSED: Film = {
  land: 0,
  nights: NIGHTS.length,
  high: 0,
  sweeps: [],
  light: '',
  seconds: 0,
  stands: 1,
  woken: false,
  gone: 0,
  found: [],
  taken: '',
  small: '',
};

/** A film as it was kept, perhaps when there were fewer places. */
export function filmOf(kept: Film | undefined): Film {
  if (!kept) return UNEXPOSED;
  if (kept.nights) return kept;
  const { gone, land } = kept;
  const places = gone === undefined ? FIRST_NIGHTS : EIGHT_NIGHTS;
  return { ...kept, gone: gone ?? 0, land: NIGHTS.indexOf(places[land % places.length]), nights: NIGHTS.length };
}

const LINE = { reach: 1200, width: 1 };
const FLASH = { reach: 1200, width: 0.5 };

/** What has fallen on the film, as it leaves its thread. */
export type Exposure = { sweeps: readonly Sweep[]; flashes: readonly number[] };

export const written = ({ sweeps, flashes }: Exposure): Pick<Film, 'sweeps' | 'light'> => ({
  light: write(flashes, FLASH),
  sweeps: sweeps.map(({ points, from }) => {
    const line: number[] = [];
    for (let i = 0; i < points.length; i += 2) line.push(points[i], points[i + 1], 0);
    return `${from}:${write(thinned(line, 0.7), LINE)}`;
  }),
});

/** Reads a film for a window so high: what was drawn at the moon is at the moon again. */
export function exposureOf({ sweeps, light, high }: Film, fit: (y: number, high: number) => number): Exposure {
  const flashes = read(light, FLASH).map((value, i) => (i % 3 === 1 ? fit(value, high) : value));
  const ways = sweeps.map((text) => {
    const [from, line = ''] = text.split(':');
    const points = read(line, LINE).filter((_, i) => i % 3 < 2);
    return { from: Math.min(flashes.length, Number(from) || 0), points: points.map((value, i) => (i % 2 ? fit(value, high) : value)) };
  });
  return { flashes, sweeps: ways.filter(({ points }) => points.length > 1) };
}
