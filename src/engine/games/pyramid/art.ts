import { ClipOp, FilterMode, MipmapMode, type SkCanvas } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { colourShare, fill, line, newPaint } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawSprites, newSprites, putSprite, square } from '@/kit/canvas/sprites';
import { drawStamp, drawStill, paintStill, stillOf } from '@/kit/canvas/still';
import { smoothstep } from '@/kit/numbers/random';
import { litBy, pressPlace } from '../../shared/cards/cloth';
import type { TableLooks } from '../../shared/cards/scenery';
import { BACK, CARD_HEIGHT, CELLS, MARGIN } from '../../shared/cards/sheet';
import type { Grating } from './grate';
import { newPeerArt } from './peer';
import { DROP, PITCH, type Places } from './places';
import { STOCK, TURNED } from './rules';

/** The blue of the game's picture. */
const CLOTH = '#2E6F86';
export const clothOf = ({ top }: Places) => ({ ink: CLOTH, rim: Math.max(30, top - 34) });

/** Sand around the pyramid's foot, and hollows for the stock. */
export function paintPlaces(canvas: SkCanvas, { width, height, places }: Places, dark: boolean) {
  const foot = places[21];
  const wide = 7 * PITCH * width;
  canvas.save();
  canvas.translate(foot.x + 3 * PITCH * width + width / 2, foot.y + height);
  canvas.drawOval({ x: -wide * 0.53, y: -16, width: wide * 1.08, height: 36 }, fill([8, 16, 24], dark ? 0.6 : 0.4, 9));
  canvas.drawOval({ x: -wide * 0.52, y: -11, width: wide * 1.04, height: 20 }, fill(litBy(dark, '#D9B56C'), 0.95, 2.5));
  canvas.drawOval({ x: -wide * 0.5, y: -11, width: wide * 0.8, height: 12 }, fill(litBy(dark, '#F0D69A'), 0.6, 3));
  canvas.restore();
  for (const pile of [STOCK, TURNED]) {
    canvas.save();
    canvas.translate(places[pile].x, places[pile].y);
    pressPlace(canvas, width, CLOTH, dark);
    canvas.restore();
  }
  // A ring in the empty stock: tap, and it begins anew.
  canvas.save();
  canvas.translate(places[STOCK].x + width / 2, places[STOCK].y + height / 2);
  const r = width * 0.2;
  canvas.drawArc({ x: -r, y: -r, width: 2 * r, height: 2 * r }, -60, 300, false, line(litBy(dark, '#8FC4D2'), 2.4, 0.6));
  canvas.restore();
}

/** The painted wall that the slabs hide, and what they are drawn with while they grate aside. */
export async function newChamberArt({ width, height, places }: Places, { deck, dark }: TableLooks) {
  const paper = newPaint();
  if (dark) paper.setColorFilter(colourShare(0.72, 0.64, 0.56));
  const foot = places[21];
  const wall = stillOf(await loadImage(artPictures['pyramid-chamber']), [
    foot.x + width / 2 - (PITCH * width) / 2,
    places[0].y,
    7 * PITCH * width,
    foot.y + height - places[0].y,
  ]);
  return {
    wall,
    lit: paper,
    slabs: deck.cards,
    paper: deck.paper,
    width,
    over: newPaint(),
    peer: newPeerArt(dark),
    shadow: paintStill(
      [-0.4, -0.4, 1.8, 2.2],
      (canvas) => canvas.drawRect({ x: 0, y: 0, width: 1, height: CARD_HEIGHT / 100 }, fill([20, 10, 6], 0.6, 0.07)),
      60,
    ),
    grains: newSprites(2, square(12), 80, (canvas, kind) => {
      canvas.drawCircle(0.6, 1, 3.4, fill('#4A2E16', 0.4, 1));
      canvas.drawCircle(0, 0, 3.2, fill(litBy(dark, kind ? '#E6C686' : '#C99B50')));
      canvas.drawCircle(-1, -1, 1.2, fill(litBy(dark, '#FFF0C8'), 0.8));
    }),
  };
}

export type ChamberArt = Awaited<ReturnType<typeof newChamberArt>>;

export function freeChamber({ wall, shadow, grains }: ChamberArt) {
  'worklet';
  for (const image of [wall.image, shadow.image, grains.dots.image]) image.dispose();
}

export function drawWall(canvas: SkCanvas, { wall, lit }: ChamberArt) {
  'worklet';
  drawStill(canvas, wall, lit);
}

/** Seconds until all that is painted in a row has moved on to where it was. */
export const PROCESSION = 5;

/** Fishes swim on, boats sail: what leaves a row on one side comes back on the other. */
export function drawProcession(canvas: SkCanvas, { places, width, height }: Places, art: ChamberArt, row: number, since: number) {
  'worklet';
  const first = places[(row * (row + 1)) / 2];
  // Without the dark edges at both sides.
  const [left, high] = [first.x + 0.07 * width, DROP * width];
  const wide = (row * PITCH + 0.86) * width;
  const part = smoothstep(0, PROCESSION, since);
  const seam = wide * (row % 2 ? part : 1 - part);
  for (let side = 0; side < 2; side++) {
    canvas.save();
    const strip = { x: left + side * seam, y: first.y + height - high, width: side ? wide - seam : seam, height: high };
    canvas.clipRect(strip, ClipOp.Intersect, true);
    canvas.translate(side ? seam : seam - wide, 0);
    drawWall(canvas, art);
    canvas.restore();
  }
}

export function drawGrating(canvas: SkCanvas, { slabs, grains }: Grating, art: ChamberArt) {
  'worklet';
  const { width, shadow, over, paper } = art;
  const [margin, high] = [MARGIN / 100, CARD_HEIGHT / 100];
  const place = { x: -0.5 - margin, y: -high / 2 - margin, width: 1 + 2 * margin, height: high + 2 * margin };
  for (const slab of slabs) {
    const near = 1 + 0.05 * Math.min(1, slab.at) + 0.12 * Math.min(1, slab.down);
    canvas.save();
    canvas.translate(slab.x + (0.5 + slab.way * slab.at) * width, slab.y + (high / 2 + slab.down) * width);
    canvas.rotate(slab.tilt, 0, 0);
    canvas.scale(width * near, width * near);
    drawStamp(canvas, shadow, -0.42, -high / 2 + 0.1, 1, over);
    canvas.drawImageRectOptions(art.slabs, CELLS[slab.card % BACK], place, FilterMode.Linear, MipmapMode.None, paper);
    canvas.restore();
  }
  for (let n = 0; n < grains.length; n++) putSprite(art.grains, n % 2, grains[n].x, grains[n].y, grains[n].size * 0.55, grains[n].left * 2);
  drawSprites(canvas, art.grains);
}
