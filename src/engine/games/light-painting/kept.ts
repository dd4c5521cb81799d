import { read, thinned, write } from '../../shared/strokes/text';
import { EIGHT_NIGHTS, FIFTEEN_NIGHTS, FIRST_NIGHTS, NIGHTS } from './looks';

/** One way of the torch: x and y, again and again, the first of its flashes, and how much the place already had of its own. */
export type Sweep = { points: number[]; from: number; had: number };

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
  /** What somebody has made there besides light, such as stars on a fir: x, y and one thing more, again and again. */
  own?: string;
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
  if (kept.nights === NIGHTS.length) return kept;
  const { gone, land, nights } = kept;
  const places = nights ? FIFTEEN_NIGHTS : gone === undefined ? FIRST_NIGHTS : EIGHT_NIGHTS;
  return { ...kept, gone: gone ?? 0, land: NIGHTS.indexOf(places[land % places.length]), nights: NIGHTS.length };
}

/** The next night is at a place that nobody has photographed yet, as long as there is one. */
export function nextLand(works: readonly Film[], land: number) {
  const seen = works.map((film) => filmOf(film).land % NIGHTS.length);
  for (let n = 1; n < NIGHTS.length; n++) if (!seen.includes((land + n) % NIGHTS.length)) return (land + n) % NIGHTS.length;
  return (land + 1) % NIGHTS.length;
}

const LINE = { reach: 1200, width: 1 };
const FLASH = { reach: 1200, width: 0.5 };

/** What has fallen on the film, as it leaves its thread. */
export type Exposure = { sweeps: readonly Sweep[]; flashes: readonly number[]; own: readonly number[] };

export const written = ({ sweeps, flashes, own }: Exposure): Pick<Film, 'sweeps' | 'light' | 'own'> => ({
  light: write(flashes, FLASH),
  own: write(own, LINE),
  sweeps: sweeps.map(({ points, from, had }) => {
    const line: number[] = [];
    for (let i = 0; i < points.length; i += 2) line.push(points[i], points[i + 1], 0);
    return `${from}${had ? `/${had}` : ''}:${write(thinned(line, 0.7), LINE)}`;
  }),
});

/** Reads a film for a window so high: what was drawn at the moon is at the moon again. */
export function exposureOf({ sweeps, light, high, own = '' }: Film, fit: (y: number, high: number) => number): Exposure {
  const flashes = read(light, FLASH).map((value, i) => (i % 3 === 1 ? fit(value, high) : value));
  const ways = sweeps.map((text) => {
    const [begins, line = ''] = text.split(':');
    const [from, had = 0] = begins.split('/').map(Number);
    const points = read(line, LINE).filter((_, i) => i % 3 < 2);
    return {
      from: Math.min(flashes.length, from || 0),
      had: had || 0,
      points: points.map((value, i) => (i % 2 ? fit(value, high) : value)),
    };
  });
  return { flashes, own: read(own, LINE), sweeps: ways.filter(({ points }) => points.length > 1) };
}
