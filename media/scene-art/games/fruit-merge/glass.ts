import { BlurStyle, ClipOp, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { BOWL } from '@/engine/games/fruit-merge/bowl';
import {
  arc,
  BACK,
  body,
  FINE,
  FOOT,
  FRONT,
  LEFT,
  outline,
  PALE,
  type Part,
  RIGHT,
  SCALES_PARTS,
  TOP,
} from '@/engine/games/fruit-merge/glass';
import { across, line, type Point, polygon, type Stop, shape, stroke } from '@/kit/canvas/brush';
import { paintScales } from './scales';

const { half, rim, corner } = BOWL;

/** Paints bowl and scales part by part. */
export function drawGlass(canvas: SkCanvas, night: number) {
  const draw = ({ whole, place }: Part, paint: (canvas: SkCanvas) => void) => {
    canvas.save();
    canvas.clipRect(whole, ClipOp.Intersect, false);
    canvas.translate(whole.x, whole.y);
    canvas.scale(FINE, FINE);
    canvas.translate(-place.x, -place.y);
    paint(canvas);
    canvas.restore();
  };
  for (const part of BACK) draw(part, drawBack);
  for (const part of FRONT) draw(part, drawFront);
  SCALES_PARTS.forEach((part, dark) => {
    draw(part, () => paintScales(canvas, dark * night));
  });
}

const glass = (stops: Stop[], width: number) => stroke(across(LEFT, RIGHT, stops), width);

/** What of the bowl is seen behind the fruit. */
function drawBack(canvas: SkCanvas) {
  for (const [x, to, opacity] of [
    [-half, 36 - half, 0.26],
    [half, half - 24, 0.16],
  ]) {
    canvas.save();
    canvas.clipRect(Skia.XYWHRect(Math.min(x - 12, to), TOP, Math.abs(x - to) + 12, FOOT - TOP), ClipOp.Intersect, true);
    const edge: Stop[] = [
      [0, PALE, opacity],
      [1, PALE, 0],
    ];
    canvas.drawPath(body(), across([x, 0], [to, 0], edge));
    canvas.restore();
  }
  canvas.drawPath(
    arc(1),
    glass(
      [
        [0, '#FFFAFF', 0.75],
        [0.4, '#FFFAFF', 0.3],
        [1, '#FFFAFF', 0.5],
      ],
      3,
    ),
  );
}

/** The glass in front of the fruit: thick at the foot, and with the window in it. */
function drawFront(canvas: SkCanvas) {
  const white = (...stops: [number, number][]) => stops.map(([at, opacity]): Stop => [at, '#FFFFFF', opacity]);
  canvas.drawPath(shape(outline(3, 5)), glass(white([0, 0.34], [0.5, 0.16], [1, 0.24]), 6));
  canvas.drawPath(shape(outline(6, 12)), glass(white([0, 0.8], [0.3, 0.3], [0.8, 0.2], [1, 0.55]), 1.4));
  canvas.drawPath(
    shape(outline(0, 0)),
    glass(
      [
        [0, '#32143C', 0.32],
        [0.5, '#FFFFFF', 0.3],
        [1, '#32143C', 0.36],
      ],
      1.1,
    ),
  );
  // The foot gathers light.
  const foot = shape(
    `M${corner - half - 24} 3Q${corner - half} 7 ${corner - half + 20} 7H${half - corner - 20}Q${half - corner} 7 ${half - corner + 24} 3`,
  );
  const gathered: Stop[] = [
    [0.22, '#FFECD6', 0],
    [0.4, '#FFF0E0', 0.42],
    [0.66, '#FFDCB4', 0.7],
    [0.8, '#FFD6AA', 0],
  ];
  canvas.drawPath(foot, glass(gathered, 3.4));

  // The window stands in the left side, narrower where the glass turns away, and has a faint echo on the right.
  const shine = across([0, rim + 30], [0, -120], white([0, 0.42], [0.5, 0.2], [1, 0.04]));
  shine.setMaskFilter(Skia.MaskFilter.MakeBlur(BlurStyle.Normal, 0.8, true));
  for (const [x, width] of [
    [13, 5],
    [21, 13],
  ]) {
    for (const [top, bottom] of [
      [rim + 40, rim + 128],
      [rim + 134, -128],
    ]) {
      // Its edges sink towards the middle, as the rim does.
      const [left, right, sink] = [x - half, x + width - half, 0.2 * x];
      const pane: Point[] = [
        [left, top + sink],
        [right, top + sink + 0.24 * width],
        [right, bottom + sink + 0.24 * width],
        [left, bottom + sink],
      ];
      canvas.drawPath(polygon(pane), shine);
    }
  }
  canvas.drawPath(shape(`M${half - 13} ${rim + 64}V-140`), line('#FFFFFF', 4, 0.16, 1.2));

  canvas.drawPath(arc(0), glass(white([0, 0.5], [0.5, 0.26], [1, 0.4]), 5));
  canvas.drawPath(arc(0), glass(white([0, 0.9], [0.12, 0.95], [0.34, 0.35], [0.8, 0.3], [1, 0.8]), 1.5));
}
