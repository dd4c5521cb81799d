import { Skia } from '@shopify/react-native-skia';
import { newSurface } from '@/kit/canvas/surface';
import { toAddress } from '../../shared/strokes/address';
import type { NightArt } from './art';
import { drawPrint } from './draw';
import { loadedNight, unload } from './film';
import type { Film } from './kept';
import { LAND } from './looks';
import type { Place } from './night';

/** Pixels across, for the album. */
const SMALL = 84;

/** A photograph as the address of an image: as it lies on the desk, without its desk. */
export function pictureOf(film: Film, place: Place, art: NightArt, width = SMALL) {
  const high = Math.round((width * place.high) / LAND.width);
  const surface = width > SMALL ? Skia.Surface.MakeOffscreen(width, high) : newSurface(width, high);
  if (!surface) return '';
  const night = loadedNight(film, place);
  const canvas = surface.getCanvas();
  canvas.scale(width / LAND.width, width / LAND.width);
  drawPrint(canvas, night, art);
  surface.flush();
  const address = toAddress(surface.makeImageSnapshot(), width > SMALL ? 92 : 72);
  surface.dispose();
  unload(night);
  return address;
}
