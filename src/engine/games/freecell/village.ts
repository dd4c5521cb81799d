/*
 * Brings a picture onto the table once all four homes are full, with its shadow beneath it and a
 * second layer on top that depends on the deal. `make` sets up the state, `step` moves `way` from
 * 0 to 1, and both drawing methods work out the same flight from that state, so the layers stay
 * together. A home that is no longer full takes the picture away at once.
 */
import type { SkCanvas, SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { colourShare, fill, newPaint } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import type { Scenery } from '../../shared/cards/scenery';
import type { Places } from './places';
import { paintNews, paintParty } from './postcards';
import { COLUMNS, HOMES, isWon } from './rules';

/** Where they all live: a picture that is dealt onto the empty table once everybody is home. */
export type Village = {
  /**
   * The middle of the picture once it has arrived.
   */
  x: number;
  y: number;
  /** From where it comes, and how far it has come, from 0 to 1. */
  below: number;
  way: number;
  /** Whether the kings sleep: then more can be offered. */
  ended: boolean;
  /** Whether somebody was home in time for their birthday. */
  party: boolean;
  /**
   * Whether it appears at once instead of flying in.
   */
  still: boolean;
};
export type VillageArt = { picture: Still; shade: Still; paper: SkPaint; over: SkPaint };

/** What is painted over it: what is up there today, and a birthday. */
export type News = { news: Still; party: Still };

/** Its height as a part of its width. */
const SHAPE = 0.7;
const SECONDS = 0.7;
const TURN = -1.5;

/**
 * As wide as 7.4 columns, unless its height would then take more than 94% of the space down to the
 * floor. Of the height left over, 36% stays above it. With a pitch of 40 and 400 of space it is
 * 296 wide and about 207 high, with some 69 above.
 */
function placeOf({ places, pitch, floor }: Places) {
  const { x, y } = places[COLUMNS[0]];
  const width = Math.min(7.4 * pitch, (0.94 * (floor - y)) / SHAPE);
  return { x: x + 4 * pitch, y: y + 0.5 * SHAPE * width + 0.36 * (floor - y - SHAPE * width), width };
}

/** Where the picture is on its way, and how it is turned. */
function flightOf({ x, y, below, way }: Village) {
  'worklet';
  // Fast at first, then slower: halfway through, only an eighth of the distance is left. The lift
  // is greatest at that moment and zero at both ends.
  const left = (1 - way) ** 3;
  return { x, y: y + (below - y) * left, high: Math.sin(Math.PI * way) ** 2, turn: TURN - 14 * left };
}

export const VILLAGE: Scenery<Places, Village, VillageArt, News> = {
  async paint(places, { dark, pixelRatio }) {
    const { width } = placeOf(places);
    // All pictures are laid out around their own middle, which is the point the flight moves.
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
  later: {
    paint(places, { pixelRatio }, deal) {
      const { width } = placeOf(places);
      // The same frame as the picture's, so that the two layers cover each other exactly.
      const half = width / 2;
      const paint = (draw: (canvas: SkCanvas) => void) =>
        paintStill([-half, -SHAPE * half, width, SHAPE * width], draw, Math.min(2, pixelRatio));
      return {
        news: paint((canvas) => paintNews(canvas, deal, width)),
        party: paint((canvas) => paintParty(canvas, width)),
      };
    },
    free({ news, party }) {
      'worklet';
      news.image.dispose();
      party.image.dispose();
    },
  },
  make(piles, places, still) {
    const { x, y, width } = placeOf(places);
    // A table that is already won starts with the picture in place, and `step` then announces
    // nothing.
    const home = isWon(piles);
    return { x, y, below: places.deck.y + SHAPE * width, way: home ? 1 : 0, ended: home, party: false, still };
  },
  step(village, dt, { piles, cards, events, wish }) {
    'worklet';
    village.party = wish === true;
    for (const home of HOMES) {
      if (piles[home].length === 13) continue;
      village.way = 0;
      village.ended = false;
      // After a move is taken back from a won table, the picture has to fly in anew.
      return false;
    }
    if (village.ended) return false;
    let awake = false;
    for (const { flight, tired, tiring } of cards) {
      // The picture waits until the last card has landed.
      if (flight !== undefined) return true;
      // Cards still falling asleep don't hold the picture up, but they put off the end.
      if (tired < tiring) awake = true;
    }
    village.way = village.still ? 1 : Math.min(1, village.way + dt / SECONDS);
    if (village.way < 1 || awake) return true;
    village.ended = true;
    // Reached once for each win, as `ended` stops the next step before it gets here.
    events.push({ what: 'stands' });
    return false;
  },
  below(canvas, village, { picture, shade, paper, over }) {
    'worklet';
    if (village.way === 0) return;
    const { x, y, high, turn } = flightOf(village);
    // The higher the picture, the further its shadow slips away: from 3 and 7 at rest to 11 and 23
    // halfway.
    drawStamp(canvas, shade, x + 3 + 8 * high, y + 7 + 16 * high, 1, over, turn);
    drawStamp(canvas, picture, x, y, 1 + 0.04 * high, paper, turn);
  },
  above(canvas, village, { paper }, later) {
    'worklet';
    // The later pictures may not be there yet; until then the village shows without them.
    if (village.way === 0 || !later) return;
    const { x, y, high, turn } = flightOf(village);
    drawStamp(canvas, village.party ? later.party : later.news, x, y, 1 + 0.04 * high, paper, turn);
  },
};
