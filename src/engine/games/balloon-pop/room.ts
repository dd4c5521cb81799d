/*
 * Paints the things that do not move: the room with its table, the paper, the wax drawing, the
 * frame and the scraps of a balloon. Most of it is painted once into a Still of a given size,
 * while drawFrame and paintScrap draw on a canvas that the caller has set up. The wax is a picture
 * of its own, on nothing, so that it can both shine faintly on the paper in paintSheet and be cut
 * out of the powder elsewhere. Later strokes cover earlier ones, so the order within each painter
 * matters.
 */
import { BlendMode, ClipOp, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, around, evenly, fill, line, mottle, onto, oval, shape } from '@/kit/canvas/brush';
import { paintStill, type Still, spreadLight } from '@/kit/canvas/still';
import { MURALS } from './murals';
import type { Place } from './place';

/**
 * Both modes need the same keys, since paintRoom takes them from either one.
 */
const MODES = {
  light: {
    wall: ['#B9D6EA', '#A4C6DF', '#8DB2CE'],
    top: ['#9DC0DA', '#86ADCB'],
    lip: ['#A9CBE3', '#79A2C2', '#5F89AB'],
    light: '#FFF9EA',
    shine: 0.4,
    shade: '#35597A',
  },
  dark: {
    wall: ['#1F3548', '#182B3C', '#10202F'],
    top: ['#274258', '#1E3548'],
    lip: ['#36566F', '#20394D', '#14283A'],
    light: '#A8D4FF',
    shine: 0.07,
    shade: '#050D16',
  },
} as const;

/** A blue wall, and a round table in front of it, on which the rags will lie. */
export function paintRoom({ width, height, floor }: Place, dark: boolean): Still {
  const { wall, top: table, lip, light, shine, shade } = MODES[dark ? 'dark' : 'light'];
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      spreadLight(canvas, width, height, 0.4, (small) => {
        small.drawPaint(across([0, 0], [0.8 * width, height], evenly(wall)));
        small.drawPaint(
          around([0.16 * width, 0.12 * height], 0.8 * height, [
            [0, light, shine],
            [1, light, 0],
          ]),
        );
      });
      // `y` is the far edge of the table, because the middle lies one half-height below it. At a
      // width of 400 the half-width is 296, so the table runs out of the window on both sides.
      const disc = (y: number) => oval(width / 2, y + 0.42 * width, 0.74 * width, 0.42 * width);
      // From back to front: the shadow, a little larger and 4 higher, then the lip 7 lower than
      // the top, which leaves a rim in sight, then the top itself.
      canvas.drawOval(oval(width / 2, floor + 0.42 * width - 4, 0.76 * width, 0.43 * width), fill(shade, 0.28, 12));
      canvas.drawOval(disc(floor + 7), across([0, 0], [width, 0], evenly(lip)));
      canvas.drawOval(disc(floor), across([0, floor], [width, floor + 120], evenly(table)));
      canvas.save();
      // Keeps the light on the far rim: at a width of 400 it ends 80 below the floor line, while
      // the table goes on to 336.
      canvas.clipRect(Skia.XYWHRect(0, 0, width, floor + 0.2 * width), ClipOp.Intersect, true);
      canvas.drawOval(disc(floor + 1), line(light, 1.6, dark ? 0.2 : 0.7, 0.6));
      canvas.restore();
    },
    1,
  );
}

/** Thick paper with a tooth, held by two strips of tape. Where wax has been, it shines a little, for whoever looks closely. */
export function paintSheet({ left, top, wide, high }: Place, wax: Still, dark: boolean): Still {
  // The picture is larger than the sheet, by 30 at the left, 20 above, 46 at the right and 52
  // below, so that the shadow and the turned tape are not cut off.
  return paintStill(
    [left - 30, top - 20, wide + 76, high + 72],
    (canvas) => {
      const sheet = Skia.XYWHRect(left, top, wide, high);
      canvas.drawRect(Skia.XYWHRect(left + 8, top + 12, wide, high), fill(dark ? '#050D16' : '#35597A', 0.34, 12));
      canvas.drawRect(Skia.XYWHRect(left + 1, top + 3, wide, high), fill('#1E3A52', 0.35, 2.5));
      canvas.drawRect(
        sheet,
        across([left, top], [left + wide, top + high], evenly(dark ? ['#EDE9E0', '#D9D6D0'] : ['#FFFEFA', '#F1EEE7'])),
      );
      canvas.save();
      // The grain is laid on with drawPaint, which fills whatever the clip allows; without the
      // clip it would cover the wall around the sheet too.
      canvas.clipRect(sheet, ClipOp.Intersect, true);
      canvas.drawPaint(onto(mottle('#8A8374', [3, 2.6], 0.1, 5, 1)));
      const shine = fill('#FFFFFF', dark ? 0.1 : 0.22);
      // The wax is stretched to the sheet, whatever detail it was painted at, and is not disposed
      // here: it still belongs to the caller.
      canvas.drawImageRect(wax.image, wax.whole, sheet, shine);
      canvas.restore();
      for (const [x, turn] of [
        [left + 4, -24],
        [left + wide - 4, 24],
      ]) {
        canvas.save();
        // The origin is moved to the corner first, so each strip turns around its own place and
        // the rectangles below can be written around 0.
        canvas.translate(x, top + 5);
        canvas.rotate(turn, 0, 0);
        canvas.drawRect(Skia.XYWHRect(-22, -8, 44, 16), fill('#1E3A52', 0.2, 1.6));
        canvas.drawRect(Skia.XYWHRect(-22, -8.6, 44, 16), fill('#FFE9A8', 0.82));
        canvas.drawRect(Skia.XYWHRect(-22, -8.6, 44, 5), fill('#FFFFFF', 0.3));
        canvas.restore();
      }
    },
    1,
  );
}

/** The drawing in wax alone, on nothing: strokes with a grain, as a crayon leaves them on rough paper. */
export function paintWax({ wide, high }: Place, mural: number, detail = 1.25): Still {
  // `mural` has to be an index that MURALS holds, or taking it apart throws.
  const { lines, shapes } = MURALS[mural];
  return paintStill(
    [0, 0, wide, high],
    (canvas) => {
      canvas.save();
      // The drawings are made on a grid of 100 by 160. A sheet of 300 by 400 scales them by 3
      // across and 2.5 down, so they stretch with its shape.
      canvas.scale(wide / 100, high / 160);
      for (const path of shapes) canvas.drawPath(shape(path), fill('#FFFFFF', 0.94));
      for (const [width, path] of lines) {
        canvas.drawPath(shape(path), line('#FFFFFF', width, 0.95));
        // A wider and fainter stroke over the first gives it a soft edge: a width of 2 gets a
        // border of 3.
        canvas.drawPath(shape(path), line('#FFFFFF', 1.5 * width, 0.25, 0.2));
      }
      canvas.restore();
      // DstOut takes wax away where the grain is dense and leaves the empty ground empty. It comes
      // after the restore, so that the grain is not stretched with the grid.
      canvas.drawPaint(onto(mottle('#000000', [4, 3], 0.8, 9, 1), BlendMode.DstOut));
    },
    detail,
  );
}

/**
 * The width of the strips, which lie wholly outside the sheet; whoever makes room for a frame has
 * to add it on each side.
 */
export const FRAME = 15;
/** What makes a picture of it: four mitred strips of pale wood. */
export function drawFrame(canvas: SkCanvas, { left, top, wide, high }: Place) {
  const [right, low] = [left + wide, top + high];
  canvas.save();
  // The shadow must not fall on the sheet, so the sheet is cut out of the clip. The restore after
  // it matters as well: the dark edges at the end are drawn inside the sheet.
  canvas.clipRect(Skia.XYWHRect(left, top, wide, high), ClipOp.Difference, true);
  canvas.drawRect(Skia.XYWHRect(left - FRAME + 6, top - FRAME + 12, wide + 2 * FRAME, high + 2 * FRAME), fill('#12283A', 0.4, 8));
  canvas.restore();
  // Each strip has its outline, its two colours, and the two points between which they run. With
  // the sheet's corner at 50, 100 the outer corner is at 35, 85, and neighbours meet along that
  // slant.
  const strips: [string, string[], [number, number], [number, number]][] = [
    [`M${left - FRAME} ${top - FRAME}H${right + FRAME}L${right} ${top}H${left}Z`, ['#F6D9A8', '#DDB27A'], [0, top - FRAME], [0, top]],
    [
      `M${left - FRAME} ${top - FRAME}L${left} ${top}V${low}L${left - FRAME} ${low + FRAME}Z`,
      ['#F2D2A0', '#D5A66C'],
      [left - FRAME, 0],
      [left, 0],
    ],
    [
      `M${right + FRAME} ${top - FRAME}L${right} ${top}V${low}L${right + FRAME} ${low + FRAME}Z`,
      ['#C8965C', '#E2B985'],
      [right, 0],
      [right + FRAME, 0],
    ],
    [
      `M${left - FRAME} ${low + FRAME}L${left} ${low}H${right}L${right + FRAME} ${low + FRAME}Z`,
      ['#C08D54', '#DDB27A'],
      [0, low],
      [0, low + FRAME],
    ],
  ];
  for (const [path, inks, from, to] of strips) {
    canvas.drawPath(shape(path), across(from, to, evenly(inks)));
    canvas.save();
    canvas.clipPath(shape(path), ClipOp.Intersect, true);
    // The first colour tells which strips lie flat, the upper and the lower one. Whoever changes
    // it in the list has to change it here, or the grain runs across the wood.
    const flat = inks[0] === '#F6D9A8' || inks[0] === '#C08D54';
    canvas.drawPaint(mottle('#8A5A2C', flat ? [120, 3] : [3, 120], 0.16, 4, 1));
    canvas.restore();
    // Drawn after the restore, as the clip would cut off the outer half of the line.
    canvas.drawPath(shape(path), line('#7A4E28', 0.7, 0.5));
  }
  // the sheet lies a little behind it
  canvas.drawRect(
    Skia.XYWHRect(left, top, wide, 5),
    across(
      [0, top],
      [0, top + 5],
      [
        [0, '#2A1A10', 0.4],
        [1, '#2A1A10', 0],
      ],
    ),
  );
  // The same fade along the left edge, from 0.4 to nothing within 5 points.
  canvas.drawRect(
    Skia.XYWHRect(left, top, 5, high),
    across(
      [left, 0],
      [left + 5, 0],
      [
        [0, '#2A1A10', 0.4],
        [1, '#2A1A10', 0],
      ],
    ),
  );
}

export function paintFrame(place: Place): Still {
  const { left, top, wide, high } = place;
  // Twice the strip, 30 on each side, and 14 more below, since the shadow is set off downwards by
  // 12 and is blurred.
  const around4 = 2 * FRAME;
  return paintStill(
    [left - around4, top - around4, wide + 2 * around4, high + 2 * around4 + 14],
    (canvas) => drawFrame(canvas, place),
    1.5,
  );
}

/** Splinters of skin as they fly, drops, and what is left of a balloon. White, for any colour. */
export function paintScrap(canvas: SkCanvas, kind: number) {
  // 0 is a splinter, 1 a drop, and any other number what is left over. All are drawn within about
  // 1 of the origin, so the caller's scale sets their size.
  if (kind === 0) {
    canvas.drawPath(
      shape('M0 -0.9C0.34 -0.6 0.36 0.3 0.2 0.9L0 0.66L-0.2 0.9C-0.36 0.3 -0.34 -0.6 0 -0.9Z'),
      across([-0.3, 0], [0.3, 0], evenly(['#FFFFFF', '#D8D8D8'])),
    );
  } else if (kind === 1) {
    canvas.drawCircle(0, 0, 0.8, around([-0.3, -0.35], 1.3, evenly(['#FFFFFF', '#E4E4E4', '#9A9A9A'])));
  } else {
    canvas.drawPath(
      shape('M-0.8 0.24C-0.66 -0.2 -0.3 0.06 -0.16 -0.34C0 -0.7 0.2 -0.2 0.46 -0.3C0.9 -0.4 0.74 0.1 0.92 0.3C0.4 0.5 -0.4 0.5 -0.8 0.24Z'),
      across([0, -0.5], [0, 0.5], evenly(['#FFFFFF', '#DADADA', '#8E8E8E'])),
    );
    canvas.drawPath(shape('M-0.5 0.16C-0.2 0.02 0.1 0.24 0.5 0'), line('#FFFFFF', 0.07, 0.8));
  }
}
