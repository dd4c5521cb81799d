import { PointMode, type SkCanvas, Skia, type SkPath } from '@shopify/react-native-skia';
import { across, evenly, fill, inside, line, type Point, polygon } from '@/kit/canvas/brush';
import { CREAM, type Look, SHADE, TEAL } from './looks';
import { type Place, seenX, seenY, sizeAt, TABLE } from './place';

const at = (place: Place, x: number, y: number, z: number): Point => [seenX(x, z), seenY(place, y, z)];

/** A stripe of paint on the table, from corner to corner. */
const stripe = (place: Place, x0: number, z0: number, x1: number, z1: number) =>
  polygon([at(place, x0, 0, z0), at(place, x1, 0, z0), at(place, x1, 0, z1), at(place, x0, 0, z1)]);

export function paintTable(canvas: SkCanvas, place: Place) {
  const { half, long, thick, high } = TABLE;
  const shade = [
    [-half - 4, 20],
    [half + 46, 6],
    [half + 40, long + 14],
    [-half + 30, long + 10],
  ].map(([x, z]) => at(place, x, -high, z));
  canvas.drawPath(polygon(shade), fill(SHADE, 0.42, 11));
  // Legs of wood stand a little inwards.
  for (const [x, z] of [
    [-half + 14, long - 30],
    [half - 14, long - 30],
    [-half + 12, 34],
    [half - 12, 34],
  ]) {
    const size = sizeAt(z);
    const [[tx, ty], [, fy]] = [at(place, x, -thick, z), at(place, x, -high, z)];
    const wood = across([tx - 4 * size, 0], [tx + 4 * size, 0], evenly(['#E0A566', '#B97535', '#8A5226']));
    canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(tx - 3.4 * size, ty - 6, 6.8 * size, fy - ty + 6), 2.4 * size, 2.4 * size), wood);
  }
  const front = [at(place, -half, 0, 0), at(place, half, 0, 0), at(place, half, -thick, 0), at(place, -half, -thick, 0)];
  const [edgeTop, edgeLow] = [front[0][1], front[2][1]];
  const rim = Skia.RRectXY(Skia.XYWHRect(front[0][0] - 1, edgeTop - 6, front[1][0] - front[0][0] + 2, edgeLow - edgeTop + 6), 7, 7);
  canvas.drawRRect(rim, across([0, edgeTop], [0, edgeLow], evenly([TEAL[1], TEAL[2], '#1D514B'])));

  const top: SkPath = polygon([at(place, -half, 0, long), at(place, half, 0, long), at(place, half, 0, 0), at(place, -half, 0, 0)]);
  canvas.drawPath(top, line(TEAL[1], 3.4));
  canvas.drawPath(top, across(at(place, -half, 0, long), at(place, half, 0, 0), evenly([TEAL[0], TEAL[1], TEAL[1], TEAL[2]])));
  inside(canvas, top, () => {
    // The sky lies on it, long and soft.
    const [mx, my] = at(place, -20, 0, long * 0.7);
    canvas.drawOval(Skia.XYWHRect(mx - 44, my - 70, 88, 260), fill('#D7F0DF', 0.2, 24));
    const paint = fill(CREAM, 0.95);
    for (const part of [
      stripe(place, -half, 0, -half + 3, long),
      stripe(place, half - 3, 0, half, long),
      stripe(place, -half, 0, half, 3),
      stripe(place, -half, long - 5, half, long),
      stripe(place, -0.8, 0, 0.8, long),
    ])
      canvas.drawPath(part, paint);
    const [nx, ny] = at(place, -half, 0, long / 2);
    canvas.drawRect(Skia.XYWHRect(nx, ny, 2 * half * sizeAt(long / 2), 9), fill(SHADE, 0.3, 3.4));
  });
  canvas.drawLine(front[0][0] + 5, edgeTop + 0.6, front[1][0] - 5, edgeTop + 0.6, line('#FFFFFF', 1.1, 0.5, 0.4));
}

/** The net with its posts, seen from its foot in the middle; a tall one is of the same string, with small flags. */
export function paintNet(canvas: SkCanvas, height: number, tall: boolean) {
  const size = sizeAt(TABLE.long / 2);
  const [half, high] = [(TABLE.half + 9) * size, height * size];
  const string = line(CREAM, 0.75, 0.62);
  for (let x = -half; x <= half; x += 5.2) canvas.drawLine(x, 0, x, -high, string);
  for (let y = 3; y < high; y += 5.2) canvas.drawLine(-half, -y, half, -y, string);
  for (const x of [-half, half]) {
    canvas.drawLine(x, 5, x, -high - 2, line('#7D4A20', 5));
    canvas.drawLine(x - 0.6, 4, x - 0.6, -high - 2, line('#D99B58', 3.4));
  }
  canvas.drawLine(-half, -high + 1, half, -high + 1, line(SHADE, 4.2, 0.25, 1));
  canvas.drawLine(-half, -high, half, -high, line(CREAM, 3.6));
  canvas.drawLine(-half, -high - 0.8, half, -high - 0.8, line('#FFFFFF', 1, 0.8));
  if (!tall) return;
  const inks = ['#E0513C', '#FFC94A', '#57AC9F', CREAM];
  for (let n = 0; n < 14; n++) {
    const x = -half + 8 + n * ((2 * half - 16) / 13);
    const flag = polygon([
      [x - 6, -high + 1],
      [x + 6, -high + 1],
      [x, -high + 14],
    ]);
    canvas.drawPath(flag, fill(SHADE, 0.3, 1.6));
    canvas.drawPath(flag, fill(inks[n % 4]));
  }
}

/** Water on the table, one unit wide: flat, with the sky in it, and a dark edge where it ends above. */
export function paintPuddle(canvas: SkCanvas, { sky }: Look) {
  const blot = Skia.PathBuilder.Make();
  for (let n = 0; n <= 40; n++) {
    const way = (n / 40) * 2 * Math.PI;
    const far = 0.9 + 0.07 * Math.sin(3 * way + 1) + 0.04 * Math.sin(5 * way);
    const [x, y] = [far * Math.cos(way), far * Math.sin(way)];
    if (n) blot.lineTo(x, y);
    else blot.moveTo(x, y);
  }
  const path = blot.close().detach();
  canvas.drawPath(path, fill(TEAL[2], 0.7));
  inside(canvas, path, () => {
    canvas.drawRect(
      Skia.XYWHRect(-1, -1, 2, 2),
      across(
        [0, -0.9],
        [0, 0.9],
        [
          [0, sky[1], 0.15],
          [0.5, sky[1], 0.5],
          [1, sky[2], 0.75],
        ],
      ),
    );
    // the far shore, upside down
    canvas.drawOval(Skia.XYWHRect(-1.1, -1.25, 1.5, 0.95), fill(TEAL[2], 0.5, 0.03));
    for (const [x, y, wide] of [
      [-0.5, 0.3, 0.5],
      [0.1, 0.5, 0.6],
      [0.2, 0.02, 0.36],
    ])
      canvas.drawLine(x, y, x + wide, y, line('#FFFFFF', 0.045, 0.65));
  });
  canvas.drawPath(path, line('#FFFFFF', 0.02, 0.35));
}

export const newBoard = () => ({
  under: fill('#7A5230'),
  beam: line('#5E3D22', 7),
  light: line('#B98550', 2, 0.8),
  top: fill(TEAL[1]),
  mark: line(CREAM, 3, 0.95),
  leg: line('#A9723C', 10),
});

/** Our half of the table, which turns about the middle: upright one sees it from below. */
export function drawFolded(
  canvas: SkCanvas,
  place: Place,
  folded: number,
  { under, beam, light, top, mark, leg }: ReturnType<typeof newBoard>,
) {
  'worklet';
  const { half, long } = TABLE;
  const middle = long / 2;
  const turn = folded * 1.45;
  const board = middle - 26 * folded;
  const point = (x: number, share: number) => {
    'worklet';
    const [y, z] = [share * board * Math.sin(turn), middle - share * board * Math.cos(turn)];
    return { x: seenX(x, z), y: seenY(place, y, z) };
  };
  for (const x of [-half + 12, half - 12]) {
    canvas.drawLine(seenX(x, middle), seenY(place, -4, middle), seenX(x, middle), seenY(place, -TABLE.high, middle), leg);
  }
  const corners = [point(-half, 0), point(half, 0), point(half, 1), point(-half, 1)];
  const seenFromAbove = corners[2].y > corners[1].y;
  canvas.drawPath(Skia.PathBuilder.Make().addPoly(corners, true).detach(), seenFromAbove ? top : under);
  const edge = seenFromAbove ? mark : beam;
  canvas.drawPoints(PointMode.Polygon, [...corners, corners[0]], edge);
  for (const x of seenFromAbove ? [0] : [-half * 0.5, half * 0.5]) {
    const [from, to] = [point(x, 0), point(x, 1)];
    canvas.drawLine(from.x, from.y, to.x, to.y, edge);
  }
  if (!seenFromAbove) canvas.drawLine(corners[2].x, corners[2].y - 3, corners[3].x, corners[3].y - 3, light);
}
