import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, around, fill, inside, line, oval, type Stop } from '@/kit/canvas/brush';
import { paintStill, type Still } from '@/kit/canvas/still';
import { BLACK, type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { SLIM } from './level';

// Measured in half widths of a glass, from the middle of its rim.

/** How low an ellipse is that lies level in the glass. */
export const FLAT = 0.17;
/** Of the porcelain ring around the mouth. */
const RIM = { x: 1.02, y: 0.19, thick: 0.15 };
const ROOM = [-1.12, -0.34, 2.24, SLIM + 0.4] as const;

/** The shape of a glass, or of what it holds. */
const outline = (inset = 0) =>
  Skia.PathBuilder.Make()
    .moveTo(-1 + inset, 0)
    .lineTo(-1 + inset, SLIM - 1)
    .arcToOval({ x: -1 + inset, y: SLIM - 2 + inset, width: 2 - 2 * inset, height: 2 - 2 * inset }, 180, -180, false)
    .lineTo(1 - inset, 0)
    .close()
    .detach();

/** Light that hugs a glass from behind, and leaves its inside clear. */
export function paintHalo(light: Colour, detail: number): Still {
  const around = Skia.PathBuilder.Make()
    .moveTo(-1.09, 0)
    .lineTo(-1.04, 0.3)
    .lineTo(-1.04, SLIM - 1)
    .arcToOval({ x: -1.04, y: SLIM - 2.04, width: 2.08, height: 2.08 }, 180, -180, false)
    .lineTo(1.04, 0.3)
    .lineTo(1.09, 0)
    .arcToOval(oval(0, 0, 1.09, 0.26), 0, -180, false)
    .close()
    .detach();
  return paintStill(
    [-1.8, -1, 3.6, SLIM + 1.8],
    (canvas) => {
      canvas.drawPath(around, line(light, 0.34, 0.6, 0.2));
      canvas.drawPath(around, line(light, 0.13, 0.9, 0.035));
    },
    detail,
  );
}

function drawRim(canvas: SkCanvas, from: number, sweep: number, glow: number) {
  const porcelain = (part: number): Colour => mix(BLACK, mix([176, 150, 140], WHITE, part), glow);
  const ring = oval(0, 0, RIM.x, RIM.y);
  const arc = (paint: ReturnType<typeof line>, dy = 0) => {
    canvas.save();
    canvas.translate(0, dy);
    canvas.drawArc(ring, from, sweep, false, paint);
    canvas.restore();
  };
  arc(line(porcelain(0.15), RIM.thick), 0.05);
  arc(line(porcelain(0.88), RIM.thick));
  arc(line(porcelain(1), RIM.thick * 0.45), -0.025);
}

/** What of an empty glass lies behind its water, and what before it. */
export function paintTube(glow: number, detail: number): { back: Still; front: Still } {
  const light = mix(BLACK, WHITE, 0.4 + 0.6 * glow);
  const back = (canvas: SkCanvas) => {
    canvas.drawPath(outline(), fill(light, 0.1));
    const depth: Stop[] = [
      [0, BLACK, 0.1],
      [1, BLACK, 0],
    ];
    canvas.drawOval(oval(0, 0, 1, 0.18), fill(BLACK, 0.12));
    inside(canvas, outline(), () => canvas.drawPaint(across([0, 0], [0, 0.8], depth)));
    drawRim(canvas, 180, 180, glow);
  };
  const front = (canvas: SkCanvas) => {
    inside(canvas, outline(), () => {
      // Glass is thick where one looks along it.
      canvas.drawPaint(
        across(
          [-1, 0],
          [1, 0],
          [
            [0, light, 0.5],
            [0.03, light, 0.3],
            [0.1, light, 0.04],
            [0.9, light, 0.03],
            [0.97, light, 0.2],
            [1, light, 0.36],
          ],
        ),
      );
      canvas.drawPath(outline(0.035), line(light, 0.05, 0.2));
      // A window stands in it, bent.
      const pane = Skia.RRectXY(Skia.XYWHRect(0.24, 0.55, 0.25, SLIM - 1.75), 0.1, 0.1);
      canvas.drawRRect(
        pane,
        across(
          [0, 0.5],
          [0, SLIM - 1],
          [
            [0, light, 0.18],
            [0.25, light, 0.42],
            [0.8, light, 0.3],
            [1, light, 0.12],
          ],
        ),
      );
      canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-0.8, 0.6, 0.055, SLIM - 2.1), 0.03, 0.03), fill(light, 0.5));
      canvas.drawOval(
        oval(-0.34, SLIM - 0.33, 0.3, 0.09),
        around([-0.34, SLIM - 0.33], 0.3, [
          [0, light, 0.34],
          [1, light, 0],
        ]),
      );
    });
    drawRim(canvas, 0, 180, glow);
  };
  return { back: paintStill(ROOM, back, detail), front: paintStill(ROOM, front, detail) };
}
