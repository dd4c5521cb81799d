import type { SkImage } from '@shopify/react-native-skia';
import { type Piece, pieceOf } from './pieces';
import { KNIFE_PLATE, PLATE, SMALL } from './sheet';

/** So far light and shadow reach beyond a plate. */
const REACH = 19;
/** What a switch throws on its plate: width, height, corner, and how soft. */
export const THROWN = {
  lever: [21, 21, 10.5, 2.6],
  rocker: [39, 59, 6, 1.8],
  slide: [26, 34, 7, 2.4],
  button: [41, 41, 20.5, 2],
  knob: [50, 50, 25, 2.4],
} as const;

const [SMALL_ROOM, BIG_ROOM] = [PLATE + 2 * REACH, KNIFE_PLATE + 2 * REACH];
/** Between two of them, so that none shows at the edge of the next. */
const APART = 3;

/** The sides of all, row by row: they are soft, so that a pixel for each unit is enough. */
const ROWS = [
  [SMALL_ROOM, SMALL_ROOM, 96, ...SMALL.map(() => PLATE)],
  [BIG_ROOM, BIG_ROOM, KNIFE_PLATE],
  SMALL.map((kind) => Math.ceil(THROWN[kind][1] + 5 * THROWN[kind][3])),
];

/** Where each lies in their picture. */
export function placeGlows() {
  let y = 0;
  const places = ROWS.map((sides) => {
    let x = 0;
    const row = sides.map((size) => {
      const place = { x, y, size };
      x += size + APART;
      return place;
    });
    y += Math.max(...sides) + APART;
    return row;
  });
  return { places, width: 3 * (BIG_ROOM + APART), height: y };
}

export type Glows = {
  image: SkImage;
  halo: Piece;
  shadow: Piece;
  spot: Piece;
  /** By kind: the light from the opening, and the shadow of the switch. */
  inner: Piece[];
  thrown: Piece[];
  knife: { halo: Piece; shadow: Piece; inner: Piece };
};

/** White light and white shadows, to be drawn in any colour. */
export function cutGlows(image: SkImage): Glows {
  const cut = placeGlows().places.map((row) => row.map(({ x, y, size }) => pieceOf(x, y, size, size, 1)));
  const [[halo, shadow, spot, ...inner], [knifeHalo, knifeShadow, knifeInner], thrown] = cut;
  return { image, halo, shadow, spot, inner, thrown, knife: { halo: knifeHalo, shadow: knifeShadow, inner: knifeInner } };
}
