import type { SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { colourShare, fill, newPaint } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import type { Scenery } from '../../shared/cards/scenery';
import type { Places } from './places';
import { COLUMNS, HOMES, isWon } from './rules';

/** Where they all live: a picture that is dealt onto the empty table once everybody is home. */
export type Village = {
  x: number;
  y: number;
  /** From where it comes, and how far it has come, from 0 to 1. */
  below: number;
  way: number;
  /** Whether the kings sleep: then more can be offered. */
  ended: boolean;
  still: boolean;
};
export type VillageArt = { picture: Still; shade: Still; paper: SkPaint; over: SkPaint };

/** Its height as a part of its width. */
const SHAPE = 0.7;
const SECONDS = 0.7;
const TURN = -1.5;

function placeOf({ places, pitch, floor }: Places) {
  const { x, y } = places[COLUMNS[0]];
  const width = Math.min(7.4 * pitch, (0.94 * (floor - y)) / SHAPE);
  return { x: x + 4 * pitch, y: y + 0.5 * SHAPE * width + 0.36 * (floor - y - SHAPE * width), width };
}

export const VILLAGE: Scenery<Places, Village, VillageArt> = {
  async paint(places, { dark, pixelRatio }) {
    const { width } = placeOf(places);
    const [left, high] = [-width / 2, SHAPE * width];
    const paper = newPaint();
    if (dark) paper.setColorFilter(colourShare(0.86, 0.8, 0.74));
    const around = 0.08 * width;
    return {
      picture: stillOf(await loadImage(artPictures['freecell-village']), [left, -high / 2, width, high]),
      shade: paintStill(
        [left - around, -high / 2 - around, width + 2 * around, high + 2 * around],
        (canvas) =>
          canvas.drawRect({ x: left + 4, y: 4 - high / 2, width: width - 8, height: high - 8 }, fill([12, 18, 20], 0.5, 0.025 * width)),
        Math.min(1, pixelRatio),
      ),
      paper,
      over: newPaint(),
    };
  },
  free({ picture, shade }) {
    'worklet';
    picture.image.dispose();
    shade.image.dispose();
  },
  make(piles, places, still) {
    const { x, y, width } = placeOf(places);
    const home = isWon(piles);
    return { x, y, below: places.deck.y + SHAPE * width, way: home ? 1 : 0, ended: home, still };
  },
  step(village, dt, { piles, cards, events }) {
    'worklet';
    for (const home of HOMES) {
      if (piles[home].length === 13) continue;
      village.way = 0;
      village.ended = false;
      return false;
    }
    if (village.ended) return false;
    let awake = false;
    for (const { flight, tired, tiring } of cards) {
      if (flight !== undefined) return true;
      if (tired < tiring) awake = true;
    }
    village.way = village.still ? 1 : Math.min(1, village.way + dt / SECONDS);
    if (village.way < 1 || awake) return true;
    village.ended = true;
    events.push({ what: 'stands' });
    return false;
  },
  below(canvas, { x, y, below, way }, { picture, shade, paper, over }) {
    'worklet';
    if (way === 0) return;
    const left = (1 - way) ** 3;
    const high = Math.sin(Math.PI * way) ** 2;
    const turn = TURN - 14 * left;
    const at = y + (below - y) * left;
    drawStamp(canvas, shade, x + 3 + 8 * high, at + 7 + 16 * high, 1, over, turn);
    drawStamp(canvas, picture, x, at, 1 + 0.04 * high, paper, turn);
  },
};
