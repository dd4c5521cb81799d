import { SHARP } from '@/kit/canvas/still';
import { newSurface } from '@/kit/canvas/surface';
import type { Film } from './kept';
import { LAND } from './looks';
import { type Night, newNight, type Place, skyEnd } from './night';

/** The light is soft, so four points share a pixel. To the left lies what falls on things, to the right what glows in the air. */
export const COARSE = 0.25;
export const COLUMNS = Math.ceil(LAND.width * COARSE);
/** The ways of the torch in the air have edges. */
export const FINE = Math.min(2, SHARP);

/** A night with a film in its camera: a world of its own has a film of its own, also for a mere picture of it. */
export function loadedNight(film: Film, place: Place): Night {
  const night = newNight(film, place);
  night.drawn.film = newSurface(2 * COLUMNS, Math.max(1, Math.ceil(place.high * COARSE))) ?? undefined;
  const sky = place.high - LAND.height + skyEnd(night.land);
  night.drawn.ways = newSurface(LAND.width * FINE, Math.max(1, Math.ceil(sky * FINE))) ?? undefined;
  return night;
}

export function unload({ drawn }: Night) {
  'worklet';
  for (const used of [drawn.glowing, drawn.hanging, drawn.film, drawn.ways]) used?.dispose();
  drawn.glowing = undefined;
  drawn.hanging = undefined;
  drawn.film = undefined;
  drawn.ways = undefined;
}
