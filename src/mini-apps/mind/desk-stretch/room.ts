/*
 * Paints the still backdrop of the stretching figure on a Skia canvas, from the wall and floor to
 * the chair. One body unit, derived from the canvas height, places the seat, the floor line, the
 * rug, the plant and the chair, so they keep their proportions to the figure's rig. The window and
 * the picture follow the canvas width instead, up to a fixed size. Nothing is kept between calls,
 * and the order of drawing decides what covers what.
 */
import type { SkCanvas } from '@shopify/react-native-skia';
import { across, around, evenly, fill, inside, line, oval, type Point, placed, polygon, type Stop, shape } from '@/kit/canvas/brush';
import { CHAIR_BACK, FLOOR } from './rig';

export const WALL = '#F7F0E6';
export const WOOD = '#D8BC9A';

export type Size = { width: number; height: number };

/** Where things stand: `s` is one body unit, (`ox`, `oy`) the middle of the seat, and `floor` the line where the wall ends. */
export function roomOf({ width, height }: Size) {
  // Only the height sets the scale. At a height of 340, `s` is 100, the seat is at y 217 and the
  // floor line at 217 + 95 = 312, which leaves 28 for the floor.
  const s = height / 3.4;
  const oy = 2.17 * s;
  return { s, ox: width / 2, oy, floor: oy + FLOOR * s };
}

type Box = { x: number; y: number; width: number; height: number };

const box = (x: number, y: number, width: number, height: number): Box => ({ x, y, width, height });
/**
 * The corner moves out by `by` and each side grows by twice that, so the middle stays put: 100
 * wide grown by 5 is 110 wide.
 */
const grown = ({ x, y, width, height }: Box, by: number) => box(x - by, y - by, width + 2 * by, height + 2 * by);
const rounded = (rect: Box, r: number) => ({ rect, rx: r, ry: r });

/** A sunny room with a chair in it. Wall and floor are there already. */
export function drawRoom(canvas: SkCanvas, size: Size) {
  const { width, height } = size;
  const { floor } = roomOf(size);
  // The caps keep wide screens from getting a huge window: a width of 400 gives 120, but 600 gives
  // 140 and not 180.
  const ww = Math.min(0.3 * width, 140);
  const pw = Math.min(0.2 * width, 90);
  const pane = box(0.08 * width, 0.08 * height, ww, 1.15 * ww);

  canvas.drawRect(box(0, 0, width, floor), fill(WALL, 0.78)); // bare plaster would be livelier than the figure
  canvas.drawRect(box(0, 0, width, floor), across([0, 0], [width, floor], evenly(['rgba(255,244,220,0.18)', 'rgba(120,80,40,0.12)'])));
  canvas.drawRect(
    box(0, floor, width, height - floor),
    across([0, floor], [0, height], evenly(['rgba(60,35,15,0.28)', 'rgba(60,35,15,0.05)'])),
  );
  // The skirting board lies across the seam, 3 above and 3 below the floor line, so it has to come
  // after wall and floor. Its shadow starts where it ends.
  canvas.drawRect(box(0, floor - 3, width, 6), fill('#F4E8DA'));
  canvas.drawRect(box(0, floor + 3, width, 2), fill('rgba(70,45,20,0.18)'));
  drawWindow(canvas, pane);
  // The light falls over the wall, the skirting board and the floor, but the rug, the plant and
  // the chair are painted later and stay untinted.
  drawSunlight(canvas, pane, size);
  drawPicture(canvas, box(0.72 * width, 0.1 * height, pw, 0.78 * pw));
  drawRug(canvas, size);
  drawPlant(canvas, size);
  drawChair(canvas, size);
}

/** What hangs on the wall stands off it a little. */
function drawFrame(canvas: SkCanvas, inner: Box, r: number, colour: string) {
  // The frame is a full rectangle, not a ring, so callers must paint the inside after this. Its
  // shadow goes first, 2 to the right and 4 down, and only that offset shows.
  const frame = grown(inner, 5);
  canvas.drawRRect(rounded({ ...frame, x: frame.x + 2, y: frame.y + 4 }, r), fill('rgba(90,60,30,0.28)', 1, 4));
  canvas.drawRRect(rounded(frame, r), fill(colour));
}

function drawWindow(canvas: SkCanvas, pane: Box) {
  const { x, y, width, height } = pane;
  drawFrame(canvas, pane, 10, '#FFFFFF');
  canvas.drawRRect(rounded(pane, 6), across([0, y], [0, y + height], evenly(['#BFE0F5', '#FCE6D2'])));
  const sun: Point = [x + 0.7 * width, y + 0.32 * height];
  // The last stop is the colour of the middle one with no opacity, and it falls on the rim of the
  // circle, so the sun fades out without an edge or a change of hue.
  const light: Stop[] = [
    [0, '#FFF6DE'],
    [0.5, '#FFF4D8'],
    [1, 'rgba(255,244,216,0)'],
  ];
  canvas.drawCircle(...sun, 0.24 * width, around(sun, 0.24 * width, light));
  const cloud = fill('rgba(255,255,255,0.8)');
  canvas.drawOval(box(x + 0.1 * width, y + 0.55 * height, 0.5 * width, 0.12 * height), cloud);
  canvas.drawOval(box(x + 0.2 * width, y + 0.5 * height, 0.24 * width, 0.13 * height), cloud);
  const bars = line('#FFFFFF', 4);
  canvas.drawLine(x + width / 2, y, x + width / 2, y + height, bars);
  canvas.drawLine(x, y + height / 2, x + width, y + height / 2, bars);
}

function drawSunlight(canvas: SkCanvas, { x, y, width: ww, height: wh }: Box, { width, height }: Size) {
  // The beam starts as wide as the pane and slants right down to the canvas edge, where it is
  // wider by 0.2 of the canvas width (0.32 on the right less 0.12 on the left).
  const beam = polygon([
    [x, y + wh],
    [x + ww, y + wh],
    [x + ww + 0.32 * width, height],
    [x + 0.12 * width, height],
  ]);
  const paint = across([x, y], [x + 2.2 * ww, height], evenly(['rgba(255,244,214,0.4)', 'rgba(255,244,214,0)']));
  canvas.drawPath(beam, paint);
}

function drawPicture(canvas: SkCanvas, picture: Box) {
  const { x, y, width, height } = picture;
  drawFrame(canvas, picture, 4, '#B98B62');
  canvas.drawRect(picture, across([0, y], [0, y + height], evenly(['#FCD9B8', '#F6B6A0'])));
  canvas.drawCircle(x + 0.66 * width, y + 0.4 * height, 0.12 * width, fill('#FFF3D9'));
  // The outline runs down to 1 and back to 0 at the end, so the hills fill the picture to its
  // lower edge.
  const hills = shape('M0 .75 Q.3 .45 .6 .7 Q.8 .55 1 .62 V1 H0 Z', width, height);
  placed(canvas, [x, y], 0, () => canvas.drawPath(hills, fill('#8DBFA4')));
}

function drawRug(canvas: SkCanvas, size: Size) {
  const { s, ox, floor } = roomOf(size);
  const middle: Point = [ox, floor + 0.13 * s];
  canvas.drawOval(oval(...middle, 1.15 * s, 0.21 * s), around(middle, 1.15 * s, evenly(['#E9B8A6', '#D99A86', '#C98472'])));
  canvas.drawOval(oval(...middle, 0.95 * s, 0.15 * s), line('rgba(255,240,225,0.55)', 0.025 * s));
}

/**
 * Angles in radians, where about -1.57 points straight up: the leaves fan out from the far left to
 * the right.
 */
const LEAVES = [-2.6, -2.1, -1.75, -1.4, -1.05, -0.55];
/**
 * One unit long and pointing right from its stalk at the origin, so that turning and scaling are
 * enough to place it.
 */
const LEAF = shape('M0 0 Q.5 .22 1 0 Q.5 -.22 0 0 Z');

function drawPlant(canvas: SkCanvas, size: Size) {
  const { s, floor } = roomOf(size);
  const x = 0.86 * size.width;
  const top = floor - 0.62 * s;
  // The curves reach half the height of their control points, 0.22 / 2 = 0.11, so the gradient
  // spans exactly the width of a leaf.
  const green = across([0, -0.11], [0, 0.11], evenly(['#95CB9D', '#7DB88A', '#6AA87A']));
  LEAVES.forEach((turn, i) => {
    // Lengths repeat in threes: 0.55, 0.67 and 0.79 body units.
    const length = s * (0.55 + 0.12 * (i % 3));
    placed(canvas, [x, top], turn, () => {
      canvas.scale(length, length);
      canvas.drawPath(LEAF, green);
      // The canvas is scaled by `length`, and strokes with it. Dividing first keeps the outline
      // 1.2 thick on leaves of different lengths.
      canvas.drawPath(LEAF, line('#5E9A6E', 1.2 / length));
      canvas.drawLine(0, 0, 0.86, 0, line('#5E9A6E', 0.8 / length, 0.7));
    });
  });
  canvas.drawOval(oval(x, floor + 0.02 * s, 0.28 * s, 0.05 * s), fill('rgba(70,45,20,0.25)'));
  const pot = polygon([
    [x - 0.28 * s, top],
    [x + 0.28 * s, top],
    [x + 0.2016 * s, floor],
    [x - 0.2016 * s, floor],
  ]);
  canvas.drawPath(pot, across([x - 0.28 * s, 0], [x + 0.28 * s, 0], evenly(['#E39A78', '#C9765A'])));
  // The light band is a plain rectangle wider than the pot, and clipping gives it the pot's
  // slanting sides.
  inside(canvas, pot, () => canvas.drawRect(box(x - s, top, 2 * s, 0.09 * s), fill('rgba(255,235,215,0.22)')));
}

function drawChair(canvas: SkCanvas, size: Size) {
  const { s, ox, oy } = roomOf(size);
  placed(canvas, [ox, oy], 0, () => {
    // From here on one unit is a body unit and the origin is the middle of the seat, so
    // `CHAIR_BACK` and `FLOOR` fit without conversion.
    canvas.scale(s, s);
    canvas.drawOval(box(-0.55, FLOOR + 0.05, 1.1, 0.1), fill('rgba(50,30,12,0.18)'));
    canvas.drawRRect(rounded(CHAIR_BACK, 0.16), across([-0.5, -1.1], [0.5, 0], evenly(['#6FA09D', '#5E8E8C', '#4E7C7A'])));
    canvas.drawRRect(rounded(box(-0.4, -1.02, 0.8, 0.5), 0.12), fill('rgba(255,255,255,0.12)'));
    for (const side of [-1, 1]) canvas.drawLine(0.42 * side, 0, 0.48 * side, FLOOR, line('#456C6A', 0.05));
    // The seat comes last because it hides the lower edge of the back and the upper ends of the
    // legs, which all stop at 0.
    canvas.drawRRect(rounded(box(-0.56, -0.02, 1.12, 0.16), 0.07), across([0, -0.02], [0, 0.14], evenly(['#5F8C89', '#456C6A'])));
  });
}
