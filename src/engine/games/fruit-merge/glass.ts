import { BlurStyle, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, line, type Point, shape } from '@/kit/canvas/brush';
import { paintStill } from '@/kit/canvas/still';
import { BOWL } from './bowl';
import { SCALES_BOX } from './scales';

/** Half of the height in which the round rim is seen. */
const RIM = 10;
const { half, rim, corner } = BOWL;
export const LEFT: Point = [-half, 0];
export const RIGHT: Point = [half, 0];

/** What the glass needs on the canvas: left, top, right and bottom. Between these bands it is as clear as air. */
export const [OUT, TOP, FOOT] = [half + 12, rim - 16, 18];
const BANDS = {
  top: [-OUT, TOP, OUT, rim + 20],
  floor: [-OUT, -52, OUT, FOOT],
  left: [-OUT, rim + 20, 42 - half, -52],
  right: [half - 26, rim + 20, OUT, -52],
};

/** A part of the shipped picture, in pixels, and where it belongs. */
export type Part = { whole: Rect; place: Rect };
type Rect = { x: number; y: number; width: number; height: number };

/** Pixels for each point of the bowl. */
export const FINE = 2;

const partAt = ([left, top, right, bottom]: number[], x: number, y: number): Part => ({
  whole: { x: FINE * x, y: FINE * y, width: FINE * (right - left), height: FINE * (bottom - top) },
  place: { x: left, y: top, width: right - left, height: bottom - top },
});

const { top, floor, left, right } = BANDS;
const FLAT = top[3] - top[1] + floor[3] - floor[1];
const SLIM = left[2] - left[0] + right[2] - right[0];
const sideAt = (side: number) => [
  partAt(top, 0, side * FLAT),
  partAt(floor, 0, side * FLAT + top[3] - top[1]),
  partAt(left, side * SLIM, 2 * FLAT),
  partAt(right, side * SLIM + left[2] - left[0], 2 * FLAT),
];
/** What of the bowl is behind the fruit, and what before it. */
export const [BACK, FRONT] = [0, 1].map(sideAt);

const [scalesLeft, scalesTop, scalesWide, scalesHigh] = SCALES_BOX;
/** By day, and when the lamp burns. */
export const SCALES_PARTS = [0, 1].map((night) =>
  partAt([scalesLeft, scalesTop, scalesLeft + scalesWide, scalesTop + scalesHigh], 2 * SLIM + 2, 2 * FLAT + 2 + night * (scalesHigh + 2)),
);

export const GLASS_PICTURE = {
  width: FINE * (2 * SLIM + 4 + scalesWide),
  height: FINE * (2 * FLAT + left[3] - left[1]),
};

export function outline(grow: number, foot: number) {
  const [w, r] = [half + grow, corner + grow];
  return `M${-w} ${rim}V${foot - r}A${r} ${r} 0 0 0 ${r - w} ${foot}H${w - r}A${r} ${r} 0 0 0 ${w} ${foot - r}V${rim}`;
}

export const arc = (sweep: 0 | 1) => shape(`M${-half - 4} ${rim}A${half + 4} ${RIM} 0 0 ${sweep} ${half + 4} ${rim}`);

export const PALE = '#FFF0FA';
export const body = () => shape(`${outline(6, 12)}A${half + 6} ${RIM} 0 0 0 ${-half - 6} ${rim}Z`);

/**
 * How the room darkens behind the bowl. It is painted on the room, and stays there when the bowl is pushed a little: so it has no edges
 * that could be seen then.
 */
export function paintDusk(canvas: SkCanvas) {
  canvas.drawPath(
    body(),
    across(LEFT, RIGHT, [
      [0, PALE, 0],
      [0.1, PALE, 0.1],
      [0.5, '#3C1E46', 0.1],
      [0.92, '#281032', 0.2],
      [1, '#281032', 0],
    ]),
  );
  const deep = across(
    [0, -190],
    [0, 0],
    [
      [0, '#1E0A28', 0],
      [1, '#1E0A28', 0.3],
    ],
  );
  deep.setMaskFilter(Skia.MaskFilter.MakeBlur(BlurStyle.Normal, 2.5, true));
  canvas.drawPath(shape(outline(-2, -2)), deep);
}

/** The rim that begins to shine: there is not much room left. */
export const paintBrim = () => paintStill([-OUT, rim - 22, 2 * OUT, 44], drawBrim, 1);

function drawBrim(canvas: SkCanvas) {
  for (const [width, opacity] of [
    [16, 0.16],
    [9, 0.3],
    [3.5, 0.9],
  ]) {
    for (const sweep of [0, 1] as const) canvas.drawPath(arc(sweep), line('#FFD98A', width, opacity, width > 4 ? 0.3 * width : 0));
  }
}
