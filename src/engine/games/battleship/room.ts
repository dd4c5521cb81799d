/*
 * Works out where the tubs, the dish and the tools stand, and paints the parts that stay still.
 * placesIn turns the window's size into one set of places, and the painters here take their
 * measures from it, so picture and touch agree. berthIn and cellAt convert between those places
 * and ships or cells. paintRoom layers floor, light and shadow, tubs and dish into one still
 * image, while water and candle light are stills of their own. Heights within the tubs are
 * multiplied by TILT, widths are not.
 */
import { BlendMode, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, around, fill, inside, line, mottle } from '@/kit/canvas/brush';
import { paintStill, SHARP, spreadLight } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { BLACK, type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { hash01 } from '@/kit/numbers/random';
import { TOOLS } from '../../shared/cells/layout';
import type { Room } from '../../shared/stage/room';
import { SIDE } from './rules';
import { FLEET, TILT } from './sheet';

/** Where a tub's water begins, and how wide a cell is. */
export type Place = { x: number; y: number; cell: number };
export type Places = {
  /**
   * The whole window, including the strips under the header and the tools.
   */
  area: PlayArea;
  /** The large tub, at which hands work, and the small one. */
  tubs: readonly [Place, Place];
  /**
   * Stands to the right of the small tub, and shrinks with it.
   */
  dish: { x: number; y: number; width: number; height: number };
  /**
   * The height at which the tools begin; the tubs are laid out above it.
   */
  toolsTop: number;
};

/** Between header and tools: around the tubs, between them, and below. */
const GAPS = 104;

/**
 * Sizes come first, the large tub before the small one, and then the height left over is shared
 * out as gaps.
 */
export function placesIn({ width, height, top, bottom }: Pick<Room, 'width' | 'height' | 'top' | 'bottom'>): Places {
  const toolsTop = bottom - TOOLS;
  // At least 1, as are both cell sizes below, so that a tiny window never gives a zero or negative
  // size to divide by.
  const room = Math.max(1, toolsTop - top);
  // The narrower limit wins. At a width of 360 the sides allow (360 - 46) / 8 = 39.25; in a wide,
  // low window the 53 percent share of the height decides.
  const cell = Math.max(1, Math.min((width - 46) / SIDE, (0.53 * room) / (SIDE * TILT)));
  // Takes what height the large tub and the gaps leave, but at most 56 percent of the width, which
  // is 25.2 a cell at 360.
  const small = Math.max(1, Math.min((0.56 * width) / SIDE, (room - SIDE * TILT * cell - GAPS) / (SIDE * TILT)));
  // Zero when height decided the small tub's size, positive when width did. It can fall below zero
  // where a cell was held at 1.
  const free = room - SIDE * TILT * (cell + small) - GAPS;
  // Of the 104 in GAPS, 18 go above the tubs and 54 between them, which leaves 32 below. Free
  // height is split 0.3, 0.35 and 0.35 in the same order, so a change to one number must be
  // balanced in the others.
  const first = top + 18 + 0.3 * free;
  const second = first + SIDE * TILT * cell + 54 + 0.35 * free;
  // In a wide window all stands in the middle.
  const middle = Math.min(width, 1.9 * SIDE * cell);
  // Zero on a narrow screen. With a width of 1280 and cells of 40, the middle is 608 wide and 336
  // stay free on either side.
  const side = (width - middle) / 2;
  // The small tub starts 20 in from the side, so the dish follows 24 after its water ends, which
  // leaves room for the rim.
  const left = side + 44 + SIDE * small;
  // The dish ends at least 12 before the right edge of the middle part. At a width of 360 with
  // small cells of 25.2 it starts at 245.6 and is 102.4 wide, not the 226.8 that nine cells would
  // give.
  return {
    area: { width, height },
    tubs: [
      { x: (width - SIDE * cell) / 2, y: first, cell },
      { x: side + 20, y: second, cell: small },
    ],
    dish: { x: left, y: second - 2, width: Math.min(width - side - left - 12, 9 * small), height: SIDE * TILT * small + 8 },
    toolsTop,
  };
}

/** Where each found ship lies on the soap: the long one in the middle, a longer and a shorter one on either side. */
const BERTHS = [
  [0, 0],
  [-1, -1.1],
  [1, -1.1],
  [-1, 1.6],
  [1, 1.6],
] as const;

/** The middle of a ship's place on the soap, and how wide a cell is there. */
export function berthIn({ x, y, width, height }: Places['dish'], ship: number) {
  'worklet';
  // The tighter of width and height decides, so that all five berths fit. A dish 102.4 wide allows
  // at most 68.4 / 2.9, about 23.6.
  const cell = Math.min((width - 34) / 2.9, (height - 38) / (5.4 * TILT));
  const [right, down] = BERTHS[ship];
  // The soap is drawn from 8 below the dish's top and is 21 less high, so its middle lies 2.5
  // above that of the dish.
  return { x: x + width / 2 + 0.95 * right * cell, y: y + height / 2 - 2.5 + down * TILT * cell, cell };
}

/** The cell under a finger, with its fraction; outside the tub it lies beyond 0 to 8. */
export function cellAt({ x, y, cell }: Place, left: number, top: number) {
  'worklet';
  // Neither rounded nor held within bounds: the caller must check the range before making a cell
  // number of it. With water starting at 23 and cells of 39.25, a finger at 160.375 gives 3.5, the
  // middle of column 3.
  return { x: (left - x) / cell, y: (top - y) / (cell * TILT) };
}

const TILE: Colour = [66, 138, 168];
const DEEP: Colour = [22, 60, 88];
const ENAMEL: Colour = [240, 246, 245];
const box = (x: number, y: number, width: number, height: number, r: number) => Skia.RRectXY(Skia.XYWHRect(x, y, width, height), r, r);

function paintTub(canvas: SkCanvas, { x, y, cell }: Place, night: (ink: Colour) => Colour) {
  const [wide, high] = [SIDE * cell, SIDE * TILT * cell];
  // The outer radius is the inner one plus the rim, which keeps the rim equally wide round the
  // corners. A cell of 40 gives a rim of 13, a front of 24 and a radius of 37.8.
  const rim = 0.2 * cell + 5;
  const front = 0.5 * cell + 4;
  const r = 0.62 * cell + rim;
  const body = (down: number) => box(x - rim, y - rim + down, wide + 2 * rim, high + 2 * rim, r);
  // The front, round below.
  for (let n = Math.ceil(front); n > 0; n--) {
    // Slices go from the lowest up, so that each covers the one below but for a thin edge. The
    // fourth power keeps the front almost straight and rounds it near the floor: the inset is 0.3
    // halfway down and 5 at the bottom.
    const share = n / front;
    const inset = 5 * share ** 4;
    const shade = night(mix(mix(ENAMEL, [112, 176, 200], 0.25 + 0.35 * share), DEEP, 0.5 * share ** 3));
    canvas.drawRRect(box(x - rim + inset, y - rim + n, wide + 2 * (rim - inset), high + 2 * rim, r), fill(shade));
  }
  canvas.drawRRect(
    body(0),
    across(
      [x, y],
      [x + wide, y + high],
      [
        [0, night(WHITE)],
        [0.5, night(ENAMEL)],
        [1, night([198, 220, 228])],
      ],
    ),
  );
  canvas.drawRRect(box(x - rim + 2, y - rim + 1.6, wide + 2 * rim - 4, high + 2 * rim - 4, r - 2), line(night(WHITE), 1.6, 0.9));
  canvas.drawRRect(box(x - 3, y - 3, wide + 6, high + 6, 0.62 * cell + 3), line(night([150, 190, 206]), 2, 0.7));
  // Inside: the far wall lies in shade, the near one in light.
  const hollow = box(x - 1, y - 1, wide + 2, high + 2, 0.62 * cell);
  canvas.drawRRect(
    hollow,
    across(
      [x, y],
      [x + 0.4 * wide, y + high],
      [
        [0, night([136, 174, 190])],
        [0.2, night([190, 214, 222])],
        [1, night([236, 243, 243])],
      ],
    ),
  );
  // All that follows is clipped to the hollow, so blurred edges cannot spill over the rim.
  inside(canvas, Skia.PathBuilder.Make().addRRect(hollow).detach(), () => {
    // One sees more of the far wall than of the near one.
    canvas.drawRRect(
      box(x + 0.36 * cell, y + 0.8 * cell, wide - 0.72 * cell, high - 1.0 * cell, 0.9 * cell),
      fill(night([104, 150, 172]), 0.75, 0.12 * cell),
    );
    // The floor is lighter than the wall drawn before it and a little smaller, which leaves the
    // wall showing as a soft band.
    canvas.drawRRect(
      box(x + 0.42 * cell, y + 0.9 * cell, wide - 0.84 * cell, high - 1.14 * cell, 0.9 * cell),
      across(
        [x, y],
        [x + 0.7 * wide, y + high],
        [
          [0, night([206, 224, 230])],
          [0.6, night([238, 244, 244])],
          [1, night([222, 234, 237])],
        ],
      ),
    );
    canvas.drawRRect(
      box(x + 0.46 * cell, y + 0.94 * cell, wide - 0.92 * cell, high - 1.22 * cell, 0.86 * cell),
      line(night([255, 255, 255]), 0.16 * cell, 0.6, 0.08 * cell),
    );
    // Half of this line falls outside the clip, so the shade lies just on the inner side.
    canvas.drawRRect(hollow, line(night([60, 104, 130]), 5, 0.5, 4));
  });
  const [mx, my] = [x + wide / 2, y + high / 2];
  // Flattened by TILT like the cells, and centred where the four middle cells meet. Three ovals,
  // from large to small, make ring, edge and hole.
  const drain = (size: number) => ({
    x: mx - size * cell,
    y: my - size * TILT * cell,
    width: 2 * size * cell,
    height: 2 * size * TILT * cell,
  });
  canvas.drawOval(drain(0.47), fill(night([196, 190, 172])));
  canvas.drawOval(drain(0.4), fill(night([120, 112, 100])));
  canvas.drawOval(drain(0.36), fill(night([18, 32, 44])));
}

/** Floor, tubs and dish: all that never changes. */
export function paintRoom({ area, tubs, dish }: Places, dark: boolean) {
  const { width, height } = area;
  // Red loses most and blue least, so white turns to a bluish 117, 143, 173. By day colours pass
  // through unchanged.
  const night = (ink: Colour) => (dark ? ([ink[0] * 0.46, ink[1] * 0.56, ink[2] * 0.68] as Colour) : ink);
  const ground = dark ? mix(TILE, [10, 26, 46], 0.66) : mix(TILE, WHITE, 0.12);
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      canvas.drawPaint(fill(mix(ground, DEEP, 0.42)));
      // Seven tiles fill the width, and rows go on until the height is covered; the last one may
      // be cut off.
      const size = width / 7;
      for (let row = 0; row * size * TILT < height; row++) {
        for (let col = 0; col < 7; col++) {
          // The tone hangs on row and column instead of a random draw, so a repaint gives the same
          // floor. One hash picks lighter or darker, the other how strongly.
          const tone = mix(ground, hash01(row * 31 + col * 7) > 0.5 ? WHITE : DEEP, 0.09 * hash01(row * 13 + col));
          const [x, y] = [col * size + 1.2, row * size * TILT + 1.2];
          // Three boxes make a raised tile: the dark one shows at the right and below, the light
          // one at the left and above, and the face covers the rest.
          canvas.drawRRect(box(x, y, size - 2.4, size * TILT - 2.4, 4), fill(mix(tone, DEEP, 0.25)));
          canvas.drawRRect(box(x, y, size - 3.4, size * TILT - 3.6, 4), fill(mix(tone, WHITE, dark ? 0.1 : 0.25)));
          canvas.drawRRect(box(x + 1, y + 1.2, size - 4.4, size * TILT - 4.8, 3.4), fill(tone));
        }
      }
      // Shadows come before the tubs and the dish, which then cover them except where they reach
      // out to the right and below.
      spreadLight(canvas, width, height, 0.3, (small) => {
        small.drawPaint(
          around([0.15 * width, 0.1 * height], 0.95 * height, [
            [0, dark ? [150, 200, 236] : WHITE, dark ? 0.2 : 0.42],
            [0.45, dark ? [150, 200, 236] : WHITE, 0.05],
            [0.5, DEEP, 0],
            [1, mix(DEEP, BLACK, 0.4), 0.55],
          ]),
        );
        for (const { x, y, cell } of tubs) {
          const [wide, high] = [SIDE * cell, SIDE * TILT * cell];
          small.drawRRect(box(x - 2, y + 8, wide + 0.5 * cell, high + 0.95 * cell, cell), fill(mix(DEEP, BLACK, 0.5), 0.75, 0.22 * cell));
        }
        small.drawRRect(box(dish.x + 6, dish.y + 10, dish.width, dish.height, 22), fill(mix(DEEP, BLACK, 0.5), 0.7, 6));
      });
      for (const place of tubs) paintTub(canvas, place, night);
      // At night the soap keeps 0.74 of its red, where other things keep 0.46, and so still looks
      // orange.
      paintDish(canvas, dish, night, dark ? ([r, g, b]) => [0.74 * r, 0.66 * g, 0.66 * b] : night);
    },
    Math.min(2.4, SHARP),
  );
}

/** A bar of orange soap in its dish: there the found ships come to lie. */
function paintDish(
  canvas: SkCanvas,
  { x, y, width, height }: Places['dish'],
  night: (ink: Colour) => Colour,
  soapy: (ink: Colour) => Colour,
) {
  for (let n = 9; n > 0; n--) canvas.drawRRect(box(x, y + n, width, height, 24), fill(night(mix([150, 196, 212], DEEP, 0.04 * n))));
  canvas.drawRRect(box(x, y, width, height, 24), fill(night(ENAMEL)));
  canvas.drawRRect(box(x + 1.5, y + 1.5, width - 3, height - 3, 22), line(night(WHITE), 2));
  canvas.drawRRect(box(x + 6, y + 6, width - 12, height - 12, 18), fill(night([160, 194, 208])));
  // A larger inset shrinks the soap on all sides and its corner radius with it; down shifts it
  // without changing its size.
  const soap = (inset: number, down: number) =>
    box(x + 9 + inset, y + 8 + inset + down, width - 18 - 2 * inset, height - 21 - 2 * inset, 18 - inset);
  // Six darker copies, the lowest first, give the soap its thickness before the top is drawn over
  // them.
  for (let n = 6; n > 0; n--) canvas.drawRRect(soap(0, n), fill(soapy(mix([214, 116, 50], [120, 50, 30], 0.07 * n))));
  canvas.drawRRect(
    soap(0, 0),
    across(
      [x, y],
      [x + width, y + height],
      [
        [0, soapy([255, 196, 128])],
        [0.5, soapy([246, 162, 86])],
        [1, soapy([226, 128, 60])],
      ],
    ),
  );
  canvas.drawRRect(soap(2, 0), line(soapy([255, 226, 180]), 2, 0.7, 1));
  // Whoever is looked for has left a print in it, as long as they are.
  for (let n = 0; n < FLEET.length; n++) {
    // Takes its place and size from berthIn, so the prints follow when the berths change.
    const { x: left, y: top, cell } = berthIn({ x, y, width, height }, n);
    // Each end stops 2 short of the ship's full length: a ship of 3 cells gets half a length of
    // 1.5 flattened cells, less 2.
    const print = (off: number) => hull(left + off, top + off, 0.34 * cell, 0.5 * FLEET[n] * TILT * cell - 2);
    // Drawn first and shifted by 1.3, so a lit edge stays visible at the lower right once the
    // print covers the rest.
    canvas.drawPath(print(1.3), line(soapy([255, 222, 172]), 1.6, 0.85, 0.4));
    canvas.drawPath(print(0), fill(soapy([206, 104, 46]), 0.6));
    inside(canvas, print(0), () => canvas.drawPath(print(0), line(soapy([140, 58, 24]), 5, 0.5, 1.6)));
  }
}

/** A ship from above, with its bow towards you: half as wide and half as long. */
function hull(x: number, y: number, wide: number, long: number) {
  // The sides run straight until 1.9 half widths before the bow. The half length must exceed 1.2
  // half widths, or they would turn back on themselves.
  const [stern, bow, round] = [y - long, y + long, 0.5 * wide];
  return Skia.PathBuilder.Make()
    .moveTo(x - wide, stern + round)
    .quadTo(x - wide, stern, x - wide + round, stern)
    .lineTo(x + wide - round, stern)
    .quadTo(x + wide, stern, x + wide, stern + round)
    .lineTo(x + wide, bow - 1.9 * wide)
    .quadTo(x + 0.8 * wide, bow - 0.6 * wide, x, bow)
    .quadTo(x - 0.8 * wide, bow - 0.6 * wide, x - wide, bow - 1.9 * wide)
    .close()
    .detach();
}

/** The water of a tub, with the net of light on it. */
export function paintWater({ x, y, cell }: Place, dark: boolean) {
  const [wide, high] = [SIDE * cell, SIDE * TILT * cell];
  const night = (ink: Colour) => (dark ? mix(ink, [8, 30, 52], 0.45) : ink);
  return paintStill(
    [x - 1, y - 1, wide + 2, high + 2],
    (canvas) => {
      // Starts 1 lower than the cells do, while the still itself reaches 1 beyond them for the
      // soft edge.
      const water = box(x, y + 1, wide, high - 1, 0.6 * cell);
      canvas.drawRRect(
        water,
        across(
          [x, y],
          [x + wide, y + high],
          [
            [0, night([34, 128, 160])],
            [1, night([62, 172, 196])],
          ],
        ),
      );
      inside(canvas, Skia.PathBuilder.Make().addRRect(water).detach(), () => {
        const net = mottle(night([190, 240, 246]), [0.7 * cell, 0.5 * cell], 0.55, 4, 2);
        // Set after mottle has made the paint, so it replaces whatever blending that chose and
        // lays the net plainly over the water.
        net.setBlendMode(BlendMode.SrcOver);
        canvas.drawRRect(water, net);
        // The clip cuts the outer half away: with cells of 40 the line is 12 wide, and about 6 of
        // it darken the water's edge.
        canvas.drawRRect(water, line(night([12, 62, 92]), 0.3 * cell, 0.55, 0.12 * cell));
      });
    },
    Math.min(1.6, SHARP),
  );
}

/** The light of a candle, over all of it: warm where it stands, and dark where it does not reach. */
export const paintCandle = ({ width, height }: PlayArea) =>
  paintStill(
    [0, 0, width, height],
    (canvas) =>
      canvas.drawPaint(
        around([0.16 * width, 0.2 * height], 0.95 * height, [
          [0, [255, 176, 96], 0.34],
          [0.2, [250, 160, 90], 0.17],
          [0.42, [120, 90, 90], 0.05],
          [0.6, [10, 22, 44], 0.16],
          [1, [6, 14, 32], 0.5],
        ]),
      ),
    0.25,
  );
