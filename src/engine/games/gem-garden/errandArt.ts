/*
 * Paints the pictures for the garden's errands ahead of time and then draws the world with them.
 * paintErrands makes the set of stills, paints and batches, the three draw functions read the
 * Garden state and stamp from that set, and freeErrands disposes its images. The draw functions
 * change shared paints as they go: drawGround alters the alpha of the clear paint and puts it back
 * to 1, because the others draw with the same paint. Stills are painted in small units and brought
 * to the size of a place when drawn.
 */
import { FilterMode, MipmapMode, type SkCanvas, type SkHostRect, type SkImage, Skia, type SkPaint } from '@shopify/react-native-skia';
import { across, around, fill, line, lit, newPaint, shape } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { drawStamp, drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { lerp } from '@/kit/numbers/random';
import { type Batch, flush, newBatch, put } from '../../shared/atlas/batch';
import { SEED_FLIES, tipOf } from './errands';
import { BOX, COLUMNS, ROWS } from './looks';
import { columnOf, rowOf } from './rules';
import { type Garden, isEarth, type Place } from './world';

/** What is needed besides stones and flowers: a can, a pond, bindweed, dry earth and seeds. */
export type ErrandArt = {
  can: SkImage;
  shadow: SkPaint;
  pond: Still;
  ripple: Still;
  dry: Still;
  dryness: Batch;
  drop: Still;
  /**
   * The step that pours adds two drops while fewer than 60 are falling, so at most 61 are there at
   * once, which stays under the 80 asked for here.
   */
  rain: Batch;
  seed: Still;
  leaf: Still;
  /**
   * Taken by position in drawWeed: shade, green, pale. Their widths are set there, since they
   * depend on the cell.
   */
  stems: SkPaint[];
  root: SkPaint;
  clear: SkPaint;
  /** All of the pictures of dry earth and of a drop. */
  dryWhole: SkHostRect;
  dropWhole: SkHostRect;
};

/** Three places wide and two high, in places. */
const [WIDE, HIGH] = [3, 2];

function paintPond(canvas: SkCanvas, dark: boolean) {
  const water = Skia.RRectXY(Skia.XYWHRect(0.05, 0.05, WIDE - 0.1, HIGH - 0.1), 0.5, 0.5);
  // Leaves a rim of 0.1 at the sides, 0.11 above and 0.09 below, because the outer shape runs from
  // 0.05 to 2.95 across and from 0.05 to 1.95 down.
  const inner = Skia.RRectXY(Skia.XYWHRect(0.15, 0.16, WIDE - 0.3, HIGH - 0.3), 0.42, 0.42);
  canvas.drawRRect(water, fill('#1C0E0A', 0.6, 0.05));
  // a rim of fired clay, lit from the upper left
  canvas.drawRRect(
    water,
    across(
      [0, 0],
      [WIDE, HIGH],
      [
        [0, '#F0B088'],
        [0.5, '#C97A50'],
        [1, '#8E4A2C'],
      ],
    ),
  );
  canvas.drawRRect(
    inner,
    across(
      [0.2, 0],
      [WIDE - 0.6, HIGH],
      [
        [0, dark ? '#1D4A5C' : '#3C8AA0'],
        [0.45, dark ? '#2E7388' : '#62B7C4'],
        [1, dark ? '#62A6B4' : '#A8E2E2'],
      ],
    ),
  );
  // The dark edge is a wide stroke near the border of the water; without the clip it would spill
  // onto the clay.
  canvas.save();
  canvas.clipRRect(inner, 1, true);
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(0.1, 0.1, WIDE - 0.2, HIGH - 0.2), 0.42, 0.42), line('#0A2630', 0.16, 0.5, 0.07));
  // the window, and what of it lies on the water
  for (const [x, y, wide] of [
    [0.55, 0.42, 0.5],
    [0.72, 0.56, 0.3],
    [1.9, 1.4, 0.6],
  ])
    canvas.drawLine(x, y, x + wide, y, line('#FFFFFF', 0.045, 0.55, 0.012));
  canvas.restore();
}

const wholeOf = ({ image }: Still) => Skia.XYWHRect(0, 0, image.width(), image.height());

/**
 * A heart with its point at the origin and its notch at 0, -0.56.
 */
const LEAF = shape(
  'M0 0 C-0.5 -0.1 -0.62 -0.62 -0.3 -0.72 C-0.16 -0.76 -0.04 -0.66 0 -0.56 C0.04 -0.66 0.16 -0.76 0.3 -0.72 C0.62 -0.62 0.5 -0.1 0 0Z',
);

/**
 * The result takes over the can, which freeErrands disposes with the rest. The pond depends on
 * cell and dark, and the shadow on dark, so a change of either shows only in a newly painted set.
 */
export function paintErrands({ cell }: Place, can: SkImage, dark: boolean): ErrandArt {
  // The box is 1.12 wide for a place of 1, so it reaches 0.06 past every side and neighbouring dry
  // places run into one another.
  const dry = paintStill(
    [-0.56, -0.56, 1.12, 1.12],
    (canvas) => {
      canvas.drawPaint(
        around([0, 0], 0.66, [
          [0, '#E2C49C', 0.58],
          [0.7, '#D8B58A', 0.5],
          [1, '#D8B58A', 0],
        ]),
      );
      for (const [x0, y0, x1, y1] of [
        [-0.4, -0.1, -0.1, 0.06],
        [-0.1, 0.06, 0.06, -0.3],
        [-0.1, 0.06, 0.12, 0.36],
        [0.04, 0.2, 0.4, 0.1],
      ])
        canvas.drawLine(x0, y0, x1, y1, line('#4A2A18', 0.022, 0.5));
    },
    60,
  );
  const drop = paintStill(
    [-1, -1.6, 2, 2.8],
    (canvas) => canvas.drawOval(Skia.XYWHRect(-0.6, -1.4, 1.2, 2.4), lit(0, -0.2, 1.2, ['#FFFFFF', '#C4E8F4', '#7CC0DC', '#4C94BC'])),
    12,
  );
  return {
    can,
    shadow: softLight(dark ? '#020604' : '#10201A'),
    pond: paintStill([0, 0, WIDE, HIGH], (canvas) => paintPond(canvas, dark), 3 * cell),
    ripple: paintStill([-1, -1, 2, 2], (canvas) => canvas.drawCircle(0, 0, 0.86, line('#FFFFFF', 0.09, 0.9, 0.03)), 40),
    dry,
    dryWhole: wholeOf(dry),
    dryness: newBatch(COLUMNS * ROWS),
    drop,
    dropWhole: wholeOf(drop),
    rain: newBatch(80),
    seed: paintStill(
      [-1.2, -1.2, 2.4, 2.4],
      (canvas) => {
        // The shadow goes first and lies lower and further right, so the seed leaves just its edge
        // showing.
        canvas.drawOval(Skia.XYWHRect(-0.5, -0.5, 1.3, 1.6), fill('#20100A', 0.4, 0.16));
        canvas.drawOval(Skia.XYWHRect(-0.62, -0.85, 1.24, 1.6), lit(0, -0.1, 0.9, ['#F2D2A0', '#B98A54', '#7A5230', '#4E3018']));
      },
      24,
    ),
    leaf: paintStill(
      [-0.7, -0.85, 1.4, 0.95],
      (canvas) => {
        canvas.drawPath(
          LEAF,
          across(
            [-0.5, -0.7],
            [0.5, 0],
            [
              [0, '#B8E890'],
              [0.5, '#6DB85C'],
              [1, '#3C7E40'],
            ],
          ),
        );
        canvas.drawLine(0, -0.04, 0, -0.5, line('#2F6A38', 0.035, 0.7));
      },
      60,
    ),
    stems: [line('#20401F', 1, 0.5, 1.6), line('#3F7F3E', 1), line('#A4DC84', 1, 0.9)],
    root: line('#D8B08A', 2.2),
    clear: newPaint(),
  };
}

export function freeErrands({ can, pond, ripple, dry, drop, seed, leaf }: ErrandArt) {
  'worklet';
  can.dispose();
  for (const { image } of [pond, ripple, dry, drop, seed, leaf]) image.dispose();
}

/** Dry earth, and the pond with its rings. */
export function drawGround(canvas: SkCanvas, world: Garden, art: ErrandArt) {
  'worklet';
  const { place, pond, dry, wet, ripples } = world;
  const { cell } = place;
  if (dry) {
    const { image } = art.dry;
    const middle = image.width() / 2;
    // The index in wet is also the index of the place. The scale makes the whole picture 1.12
    // cells wide: with a cell of 50 and an image of 112 pixels it is 0.5. The picture is square,
    // so one middle serves both directions.
    for (let n = 0; n < wet.length; n++)
      if (!wet[n] && isEarth(world, n))
        put(
          art.dryness,
          art.dryWhole,
          (1.12 * cell) / image.width(),
          0,
          middle,
          middle,
          place.x + (columnOf(n) + 0.5) * cell,
          place.y + (rowOf(n) + 0.5) * cell,
        );
    flush(canvas, image, art.dryness, art.clear);
  }
  if (!pond.length) return;
  canvas.save();
  // pond[0] has to be the upper left place of the pond, as the picture stretches three places
  // right and two down from it.
  canvas.translate(place.x + columnOf(pond[0]) * cell, place.y + rowOf(pond[0]) * cell);
  canvas.scale(cell, cell);
  drawStill(canvas, art.pond, art.clear);
  canvas.restore();
  for (const { x, y, age } of ripples) {
    const far = age / 1.1;
    // The ring fades as it widens: at age 0.55, far is 0.5, the alpha about 0.28 and the size
    // 0.525 of a cell.
    art.clear.setAlphaf(0.8 * (1 - far) ** 1.5);
    drawStamp(canvas, art.ripple, place.x + (x + 0.5) * cell, place.y + (y + 0.5) * cell, (0.15 + 0.75 * far) * cell, art.clear);
  }
  // Later stamps share this paint and would come out faint if the last ring's alpha stayed in it.
  art.clear.setAlphaf(1);
}

/** Bindweed runs over the stones; what has been pulled out follows the finger, and at last it comes with its root. */
export function drawWeed(canvas: SkCanvas, world: Garden, art: ErrandArt) {
  'worklet';
  const { place, weed, torn, thrown, errand } = world;
  if (!weed.length || thrown >= 1) return;
  const { cell } = place;
  // May be a fraction. With 5 places and 1.4 torn, 3.6 are left, the loop below lays spots 0 to 3,
  // and tipOf also picks place 3, so the stem in the earth ends where the finger can take it.
  const left = Math.max(0, weed.length - torn);
  const tip = tipOf(world);
  const hand = errand?.does === 'weeds' ? errand : undefined;
  const path = Skia.PathBuilder.Make();
  const spots: { x: number; y: number }[] = [];
  // Squared, so the throw starts slowly and gathers speed: halfway through, a quarter of the
  // height is reached.
  const high = thrown * thrown * (place.y + 9 * cell);
  for (let n = 0; n < left; n++) {
    // Depends on n alone, so the bends stay still from one drawing to the next.
    const aside = 0.2 * Math.sin(2.1 * n) * cell;
    spots.push({ x: place.x + (columnOf(weed[n]) + 0.5) * cell + aside, y: place.y + (rowOf(weed[n]) + 0.5) * cell });
  }
  // the free end hangs from the finger, as long as what is out of the earth
  const end = hand ?? { x: tip.x + 0.3 * cell, y: tip.y - 0.3 * cell };
  // Half a cell of slack for each place torn, up to three cells.
  const free = Math.min(torn, 6) * 0.5 * cell;
  const out = thrown > 0 || left < 0.5;
  if (out) {
    // all of it hangs there, with a root as long as the bed
    const top = hand ?? { x: world.dropped.x, y: world.dropped.y - high };
    // The spots along the bed give way to a hanging stem, 0.62 of a cell between spots. The factor
    // n / 3 holds the first spot at the top and lets the sway reach full width from the fourth.
    spots.length = 0;
    for (let n = 0; n <= weed.length; n++)
      spots.push({ x: top.x + 0.28 * cell * Math.sin(1.3 * n + 9 * thrown) * Math.min(1, n / 3), y: top.y + 0.62 * n * cell });
  } else {
    // Pushes the middle between tip and end down by the slack, so the loose stem sags.
    if (torn > 0.5) spots.push({ x: (tip.x + end.x) / 2 + 0.3 * free, y: (tip.y + end.y) / 2 + free });
    spots.push({ x: end.x, y: end.y });
  }
  if (spots.length < 2) {
    path.detach().dispose();
    return;
  }
  path.moveTo(spots[0].x, spots[0].y);
  // Inner spots are control points and the curves meet halfway between them, which keeps the joins
  // smooth. For spots at 0, 2, 4 and 6, the curves end at 3 and 5 and the line closes at 6.
  for (let n = 1; n < spots.length - 1; n++)
    path.quadTo(spots[n].x, spots[n].y, (spots[n].x + spots[n + 1].x) / 2, (spots[n].y + spots[n + 1].y) / 2);
  path.lineTo(spots[spots.length - 1].x, spots[spots.length - 1].y);
  const stem = path.detach();
  const [shade, green, pale] = art.stems;
  shade.setStrokeWidth(0.2 * cell);
  green.setStrokeWidth(0.17 * cell);
  pale.setStrokeWidth(0.05 * cell);
  canvas.save();
  // Shade shifts down and right, the pale stripe up and left, matching light from the upper left.
  canvas.translate(0.05 * cell, 0.09 * cell);
  canvas.drawPath(stem, shade);
  canvas.restore();
  canvas.drawPath(stem, green);
  canvas.save();
  canvas.translate(-0.025 * cell, -0.03 * cell);
  canvas.drawPath(stem, pale);
  canvas.restore();
  stem.dispose();
  if (out) {
    const { x, y } = spots[spots.length - 1];
    // Five strands fan out, the middle one 0.7 of a cell deep and the outer ones 0.46. They start
    // 4 above the end so that they overlap the stem.
    for (let n = -2; n <= 2; n++) canvas.drawLine(x, y - 4, x + 0.16 * n * cell, y + (0.7 - 0.12 * Math.abs(n)) * cell, art.root);
  }
  for (let n = 0; n < spots.length; n++)
    drawStamp(canvas, art.leaf, spots[n].x, spots[n].y, 0.62 * cell, art.clear, n % 2 ? 70 + 20 * Math.sin(n) : -60 + 20 * Math.sin(n));
}

/** The can where it stands, or over the bed; and the seeds that are left of yesterday, on the rim. */
export function drawCan(canvas: SkCanvas, world: Garden, art: ErrandArt) {
  'worklet';
  const { place, can, drops, seeds } = world;
  const { x, y, size } = place.can;
  // 0 where the can stands, 1 once it is a full size away vertically.
  const up = Math.min(1, Math.abs(can.y.at) / size);
  const { image } = art.drop;
  // The picture is 9 wide with its margin, so the drop itself measures 5.4 by 10.8. Drops are
  // drawn before the can, which covers them at the rose.
  for (const drop of drops) put(art.rain, art.dropWhole, 9 / image.width(), 0, image.width() / 2, image.height() / 2, drop.x, drop.y);
  flush(canvas, image, art.rain, art.clear);
  drawLight(
    canvas,
    x + can.x.at + (0.08 + 0.3 * up) * size,
    y + can.y.at - (0.02 - 0.4 * up) * size,
    0.5 * size,
    0.55 - 0.25 * up,
    art.shadow,
  );
  canvas.save();
  // Moves the origin to the middle of the can, so it tilts about its centre. takeUp tests the
  // finger against the same 0.28 offset; change both together.
  canvas.translate(x + can.x.at, y + can.y.at - 0.28 * size);
  // Full lean dips the left side, where the drops come out.
  canvas.rotate(-32 * can.lean.at, 0, 0);
  const from = { x: 0, y: 0, width: art.can.width(), height: art.can.height() };
  canvas.drawImageRectOptions(
    art.can,
    from,
    { x: -size / 2, y: -size / 2, width: size, height: size },
    FilterMode.Linear,
    MipmapMode.Linear,
    art.clear,
  );
  canvas.restore();
  const { cell } = place;
  for (const { from, to, age } of world.seedlings) {
    // Stays below 1, since stepErrands removes a seedling once its age reaches SEED_FLIES.
    const t = age / SEED_FLIES;
    const high = 1.3 * Math.sin(Math.PI * t);
    const left = place.x + (lerp(columnOf(from), columnOf(to), t) + 0.5) * cell;
    const top = place.y + (lerp(rowOf(from), rowOf(to), t) + 0.5 - high) * cell;
    // Adding back 1.1 times the height keeps the shadow near the ground while the seed rises; at
    // the peak of 1.3 places it lies 0.39 of a cell to the right.
    drawLight(canvas, left + 0.3 * high * cell, top + 1.1 * high * cell, 0.2 * cell, 0.4, art.shadow);
    drawStamp(canvas, art.seed, left, top, (0.13 + 0.05 * high) * cell, art.clear, 400 * t);
  }
  // Sowing lowers the count, so the rightmost seed vanishes and the others keep their place and
  // turn.
  for (let n = 0; n < seeds; n++)
    drawStamp(
      canvas,
      art.seed,
      place.x + (0.5 + 0.75 * n) * cell,
      place.y + (ROWS + BOX.rim + 0.1) * cell,
      0.13 * cell,
      art.clear,
      40 * Math.sin(3 * n),
    );
}
