import { BlurStyle, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, line, type Point, polygon, type Stop, shape, stroke } from '@/kit/canvas/brush';
import { BOWL } from './bowl';

/** Half of the height in which the round rim is seen. */
const RIM = 10;
const { half, rim, corner } = BOWL;
const LEFT: Point = [-half, 0];
const RIGHT: Point = [half, 0];

/** What the glass needs on the canvas. */
export const GLASS_BOX = [-half - 12, rim - 16, 2 * half + 24, 34 - rim] as const;

function outline(grow: number, foot: number) {
  const [w, r] = [half + grow, corner + grow];
  return `M${-w} ${rim}V${foot - r}A${r} ${r} 0 0 0 ${r - w} ${foot}H${w - r}A${r} ${r} 0 0 0 ${w} ${foot - r}V${rim}`;
}

const glass = (stops: Stop[], width: number) => stroke(across(LEFT, RIGHT, stops), width);

const arc = (sweep: 0 | 1) => shape(`M${-half - 4} ${rim}A${half + 4} ${RIM} 0 0 ${sweep} ${half + 4} ${rim}`);

/** What of the bowl is seen behind the fruit. */
export function paintBack(canvas: SkCanvas) {
  const body = shape(`${outline(6, 12)}A${half + 6} ${RIM} 0 0 0 ${-half - 6} ${rim}Z`);
  const pale = '#FFF0FA';
  canvas.drawPath(
    body,
    across(LEFT, RIGHT, [
      [0, pale, 0.26],
      [0.1, pale, 0.1],
      [0.5, '#3C1E46', 0.1],
      [0.92, '#281032', 0.2],
      [1, pale, 0.16],
    ]),
  );
  canvas.drawPath(
    shape(outline(0, 0)),
    across(
      [0, -190],
      [0, 0],
      [
        [0, '#1E0A28', 0],
        [1, '#1E0A28', 0.3],
      ],
    ),
  );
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
export function paintFront(canvas: SkCanvas) {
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

/** The rim that begins to shine: there is not much room left. */
export function paintBrim(canvas: SkCanvas) {
  for (const [width, opacity] of [
    [16, 0.16],
    [9, 0.3],
    [3.5, 0.9],
  ]) {
    for (const sweep of [0, 1] as const) canvas.drawPath(arc(sweep), line('#FFD98A', width, opacity, width > 4 ? 0.3 * width : 0));
  }
}
