import { paintImage } from '@/kit/canvas/paint';
import { toAddress } from '../../shared/strokes/address';
import { SHARED_WIDTH } from '../../shared/strokes/Shared';
import type { Art } from './art';
import { drawPoemAlone } from './draw';
import type { Places } from './places';
import { newWorld, type View } from './world';

/** So much of the table is seen around the leaf, in points. */
const AROUND = 18;

export const sharedShape = ({ leaf: { width, height } }: Places) => (height + 2 * AROUND) / (width + 2 * AROUND);

/** The leaf with the poem, alone on its table, as the address of a picture. */
export function pictureOfLeaf(places: Places, view: View, art: Art) {
  const { x, y, width } = places.leaf;
  const scale = SHARED_WIDTH / (width + 2 * AROUND);
  const picture = paintImage(SHARED_WIDTH, Math.round(SHARED_WIDTH * sharedShape(places)), (canvas) => {
    canvas.scale(scale, scale);
    canvas.translate(AROUND - x, AROUND - y);
    drawPoemAlone(canvas, newWorld(places, view, true), art);
  });
  return toAddress(picture, 92);
}
