/*
 * Paints the outside of a house or of a round tower as two pictures of the same extent: `house`
 * with all its detail, and `shade`, a plain outline under one dark colour. Both painters work out
 * their measures from the places they get and hand one `draw` to `paintStill` twice, with `plain`
 * telling the two apart. A house waits for the picture of its roof, while a tower draws its roof
 * as a path and returns at once. Order matters within `draw`, as what comes later covers what came
 * before: ground shadow, wall, roof, then what stands in front.
 */
import { ClipOp, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, fill, line, mottle, newPaint, onto } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawStill, paintStill, stillOf } from '@/kit/canvas/still';
import { mix, WHITE } from '@/kit/numbers/colour';
import { CONE, type Places, type Shape } from './house';
import { FEWEST, PLASTER, ROOF, roofRoom, roofWide, SLATED } from './looks';

/**
 * In the order of columns from `FEWEST` on: 3 columns take entry 0 and 5 take entry 2. Six would
 * find none, but they belong to the tower, which needs no picture.
 */
const ROOFS = ['lights-out-roof-3', 'lights-out-roof-4', 'lights-out-roof-5'] as const;

/** Of the same clay, at both corners. */
function drawBushes(canvas: SkCanvas, left: number, right: number, foot: number, cell: number) {
  // The middle, then half the width and half the height in cells; two bushes at either corner of
  // the wall.
  for (const [x, wide, high] of [
    [left - 0.04 * cell, 0.25, 0.3],
    [left + 0.2 * cell, 0.17, 0.17],
    [right + 0.02 * cell, 0.2, 0.21],
    [right - 0.17 * cell, 0.26, 0.26],
  ]) {
    const [rx, ry] = [wide * cell, high * cell];
    // From x - rx to x + 1.4 rx: the shadow falls further to the right, away from the light.
    canvas.drawOval(Skia.XYWHRect(x - rx, foot - 5, 2.4 * rx, 11), fill('#0D0E2A', 0.5, 4));
    canvas.save();
    // Cuts the bush off 3 below the foot, so that it stands flat: with `ry` 30 the circle would
    // reach 13.5 below. This has to come before the scaling, as it is measured in the units of the
    // house.
    canvas.clipRect(Skia.XYWHRect(x - 2 * rx, foot - 3 * ry, 4 * rx, 3 * ry + 3), ClipOp.Intersect, true);
    canvas.translate(x, foot - 0.55 * ry);
    // From here on the bush is a circle of radius 1, and one gradient fits all four sizes.
    canvas.scale(rx, ry);
    canvas.drawCircle(
      0,
      0,
      1,
      around([-0.4, -0.5], 1.7, [
        [0, '#8FC3A4'],
        [0.4, '#5E9A88'],
        [1, '#35577A'],
      ]),
    );
    canvas.drawCircle(0, 0, 1, mottle('#24476A', [0.5, 0.5], 0.22, 4));
    canvas.restore();
  }
}

/** Slate has the light and shade of the tiles. */
function slate() {
  const paint = newPaint();
  const light = [0.3, 0.59, 0.11];
  const row = (share: number) => [...light.map((part) => part * share), 0, 0];
  // Each row takes the brightness, whose three weights add up to 1, times its own share: a grey of
  // 0.5 becomes 0.47, 0.53 and 0.72, which is bluish. The last row leaves alpha alone.
  paint.setColorFilter(Skia.ColorFilter.MakeMatrix([...row(0.94), ...row(1.06), ...row(1.44), 0, 0, 0, 1, 0]));
  return paint;
}

/** Walls of clay with a light from the upper left, and a roof that was shipped. */
export async function paintHouse({ x, y, cell, foot }: Places, { kind, columns }: Pick<Shape, 'kind' | 'columns'>) {
  const plaster = PLASTER[kind];
  const roof = await loadImage(artPictures[ROOFS[columns - FEWEST]]);
  // Reaches 0.1 of a cell past the windows on both sides and 0.2 above them, and ends at the foot.
  const wall = Skia.XYWHRect(x - 0.1 * cell, y - 0.2 * cell, (columns + 0.2) * cell, foot - y + 0.2 * cell);
  const wide = roofWide(columns);
  // Left, top, width and height. There is 8 to spare left of the roof and 52 right of it, where
  // the ground shadow falls.
  const space = [
    x - ROOF.side * cell - 8,
    y - (roofRoom(columns) + 0.1) * cell,
    wide * cell + 60,
    foot - y + (roofRoom(columns) + 0.1) * cell + 30,
  ] as const;
  // Roof and bushes are drawn either way, so that both pictures keep the same outline.
  const draw = (canvas: SkCanvas, plain: boolean) => {
    const shape = Skia.RRectXY(wall, 0.1 * cell, 0.1 * cell);
    if (!plain) {
      // A wide, fainter shadow, then a narrow, darker one where the wall meets the ground.
      canvas.drawOval(Skia.XYWHRect(wall.x + 6, foot - 9, wall.width + 34, 20), fill('#0D0E2A', 0.55, 8));
      canvas.drawOval(Skia.XYWHRect(wall.x + 1, foot - 6, wall.width + 4, 10), fill('#0D0E2A', 0.7, 3));
    }
    canvas.drawRRect(
      shape,
      across(
        [wall.x, wall.y],
        [wall.x + wall.width, foot],
        [
          [0, mix(plaster, WHITE, 0.2)],
          [0.5, plaster],
          [1, mix(plaster, [70, 66, 130], 0.42)],
        ],
      ),
    );
    if (!plain) {
      canvas.save();
      // The two outlines below are larger or shifted, and lose the sides that fall outside this
      // clip.
      canvas.clipRRect(shape, ClipOp.Intersect, true);
      canvas.drawPaint(onto(mottle('#FFFFFF', [0.9 * cell, 0.7 * cell], 0.05, 3)));
      canvas.drawPaint(onto(mottle('#4C4690', [14, 10], 0.03, 8)));
      // Its right and bottom edges lie 7 and 6 outside the wall, so the light shows at the left
      // and the top.
      canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(wall.x + 1, wall.y, wall.width + 6, wall.height + 6), 9, 9), line(WHITE, 5, 0.42, 2.5));
      // The other way round: left and top fall outside, and the dark line stays 1 inside the right
      // and the bottom.
      canvas.drawRRect(
        Skia.RRectXY(Skia.XYWHRect(wall.x - 7, wall.y - 6, wall.width + 6, wall.height + 5), 9, 9),
        line('#3B3678', 7, 0.42, 4),
      );
      // the roof's shadow
      canvas.drawRect(Skia.XYWHRect(wall.x, wall.y, wall.width, 0.24 * cell), fill('#2C2866', 0.55, 0.07 * cell));
      canvas.restore();
    }
    // Pixels to cells: a picture 208 pixels high would be 2 cells.
    const high = roof.height() / ROOF.detail;
    const place = Skia.XYWHRect(x - ROOF.side * cell, y - 0.04 * cell - roofRoom(columns) * cell, wide * cell, high * cell);
    drawStill(canvas, stillOf(roof, [place.x, place.y, place.width, place.height]), SLATED.includes(kind) ? slate() : newPaint());
    drawBushes(canvas, wall.x, wall.x + wall.width, foot, cell);
  };
  const house = paintStill([...space], (canvas) => draw(canvas, false), 2.4);
  const shade = paintStill(
    [...space],
    (canvas) => {
      draw(canvas, true);
      canvas.drawPaint(onto(fill('#14143A')));
    },
    1.4,
  );
  // Not earlier, since `draw` needs the roof for both pictures.
  roof.dispose();
  return { house, shade };
}

/** A round one, with a pointed roof; its windows turn past. */
export function paintTower({ width, foot, cell, radius, y }: Places) {
  const middle = width / 2;
  const [left, right] = [middle - radius, middle + radius];
  const [eaves, over] = [y - 0.02 * cell, 0.24 * cell];
  const top = eaves - (CONE - 0.08) * cell;
  // How far the curves are pulled down to make the wall look round. Such a curve goes half as far
  // as its control point: radius 100 gives 16, and the foot sags by 8 in the middle.
  const bend = 0.16 * radius;
  // The 16 above the tip hold the ball, which rises 0.085 of a cell over `top`: about 10.5 when a
  // cell is 124.
  const space = [left - over - 12, top - 16, 2 * (radius + over) + 60, foot - top + 50] as const;
  // Begins 0.2 of a cell above the eaves, so that the roof overlaps it and no gap is left.
  const wall = Skia.PathBuilder.Make()
    .moveTo(left, eaves - 0.2 * cell)
    .lineTo(right, eaves - 0.2 * cell)
    .lineTo(right, foot - 6)
    .quadTo(middle, foot - 6 + bend, left, foot - 6)
    .close()
    .detach();
  // Two sides that curve inwards, a blunt tip 0.06 of a cell wide, and a lower edge that dips a
  // little over one `bend`.
  const roof = Skia.PathBuilder.Make()
    .moveTo(left - over, eaves)
    .quadTo(middle - 0.3 * radius, eaves - 0.72 * cell, middle - 0.03 * cell, top)
    .quadTo(middle, top - 0.06 * cell, middle + 0.03 * cell, top)
    .quadTo(middle + 0.3 * radius, eaves - 0.72 * cell, right + over, eaves)
    .quadTo(middle, eaves + 2.1 * bend, left - over, eaves)
    .close()
    .detach();
  const draw = (canvas: SkCanvas, plain: boolean) => {
    if (!plain) {
      canvas.drawOval(Skia.XYWHRect(left, foot - 14, 2 * radius + 30, 30), fill('#0D0E2A', 0.55, 9));
    }
    // Brightest at 0.36 instead of the middle and darkest at the right edge, which makes the flat
    // shape look round.
    canvas.drawPath(
      wall,
      across(
        [left, 0],
        [right, 0],
        [
          [0, mix(PLASTER.tower, [90, 84, 150], 0.3)],
          [0.2, mix(PLASTER.tower, WHITE, 0.16)],
          [0.36, mix(PLASTER.tower, WHITE, 0.24)],
          [0.66, PLASTER.tower],
          [1, mix(PLASTER.tower, [62, 58, 122], 0.74)],
        ],
      ),
    );
    if (!plain) {
      canvas.save();
      canvas.clipPath(wall, ClipOp.Intersect, true);
      canvas.drawPaint(onto(mottle('#FFFFFF', [0.9 * cell, 0.7 * cell], 0.05, 3)));
      canvas.drawPaint(onto(mottle('#4C4690', [14, 10], 0.03, 8)));
      // the roof's shadow bends with the wall
      canvas.drawOval(
        Skia.XYWHRect(left - 20, eaves - 0.5 * cell, 2 * radius + 40, 0.5 * cell + 2.4 * bend),
        fill('#2C2866', 0.6, 0.07 * cell),
      );
      canvas.restore();
    }
    canvas.drawPath(
      roof,
      across(
        [left - over, 0],
        [right + over, 0],
        [
          [0, '#A9524E'],
          [0.24, '#DD7D6C'],
          [0.42, '#C9645A'],
          [1, '#6E3348'],
        ],
      ),
    );
    // The shade ends here, without the grain of the roof and the ball on its tip.
    if (plain) return;
    canvas.save();
    canvas.clipPath(roof, ClipOp.Intersect, true);
    canvas.drawPaint(onto(mottle('#5E2436', [0.5 * cell, 0.3 * cell], 0.1, 5)));
    // The clip leaves the inner half of this line.
    canvas.drawPath(roof, line('#FFC9B4', 3, 0.35, 1.6));
    canvas.restore();
    canvas.drawCircle(
      middle,
      top - 0.02 * cell,
      0.065 * cell,
      around([middle - 2, top - 4], 0.12 * cell, [
        [0, '#FFF0C0'],
        [0.5, '#E3B765'],
        [1, '#8A5B34'],
      ]),
    );
  };
  const house = paintStill([...space], (canvas) => draw(canvas, false), 2.4);
  const shade = paintStill(
    [...space],
    (canvas) => {
      draw(canvas, true);
      canvas.drawPaint(onto(fill('#14143A')));
    },
    1.4,
  );
  return { house, shade };
}
