import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, fill, inside, line, oval, placed, polygon, shape } from '@/kit/canvas/brush';
import { down, drawCut, drawFlap, drawGrain, SHADE } from './card';

const DARK = '#321C0A';

/** The board that stands up behind the slips. */
export function drawLid(canvas: SkCanvas) {
  const corners = [
    [30, 66],
    [190, 66],
    [198, 24],
    [22, 24],
  ] as const;
  drawFlap(canvas, corners, ['#E0B781', '#CFA16A', '#A87C49'], 33);
  canvas.drawRect(
    { x: 30, y: 57, width: 160, height: 9 },
    across(
      [22, 0],
      [198, 0],
      [
        [0, SHADE, 0],
        [0.5, SHADE, 0.2],
        [1, SHADE, 0],
      ],
    ),
  );
  drawCut(canvas, [22, 23], [198, 23], 2.8);
}

/** What lies behind the slips: the shadow on the table, the inside of the box, and the two small flaps at its sides. */
export function drawBack(canvas: SkCanvas) {
  canvas.drawOval(oval(113, 153, 91, 6), fill('#281608', 0.42, 3.6));
  canvas.drawOval(oval(111, 159, 75, 4), fill('#1E1006', 0.5, 1.8));
  const walls = polygon([
    [30, 66],
    [190, 66],
    [196, 84],
    [186, 120],
    [34, 120],
    [24, 84],
  ]);
  canvas.drawPath(
    walls,
    down(66, 112, [
      [0, '#8F673C'],
      [0.5, '#5E4022'],
      [1, '#37240F'],
    ]),
  );
  const back = polygon([
    [30, 66],
    [190, 66],
    [196, 84],
    [24, 84],
  ]);
  inside(canvas, back, () => {
    drawGrain(canvas, 24, 66, 172, 20, 5);
    canvas.drawRect(
      { x: 20, y: 76, width: 180, height: 10 },
      down(74, 86, [
        [0, DARK, 0],
        [1, DARK, 0.5],
      ]),
    );
  });
  const left = [
    [30, 66],
    [24, 85],
    [3, 79],
    [12, 61],
  ] as const;
  drawFlap(canvas, left, ['#D9AE78', '#BE905A'], 9);
  drawCut(canvas, [3, 79], [24, 85], 1.6);
  const right = [
    [190, 66],
    [196, 85],
    [217, 79],
    [208, 61],
  ] as const;
  drawFlap(canvas, right, ['#E2B983', '#C99A63'], 13);
  drawCut(canvas, [196, 85], [217, 79], 1.6);
}

export function drawFront(canvas: SkCanvas) {
  // Whatever goes into the box goes into its shadow.
  const mouth = polygon([
    [28, 70],
    [192, 70],
    [196, 84],
    [24, 84],
  ]);
  canvas.drawPath(
    mouth,
    down(70, 85, [
      [0, DARK, 0],
      [0.5, DARK, 0.16],
      [1, DARK, 0.5],
    ]),
  );
  const front = Skia.PathBuilder.Make().moveTo(24, 84).lineTo(196, 84).lineTo(186, 160).quadTo(110, 166, 34, 160).close().detach();
  canvas.drawPath(
    front,
    down(84, 164, [
      [0, '#E7C597'],
      [0.5, '#DAB07C'],
      [1, '#C99A63'],
    ]),
  );
  inside(canvas, front, () => {
    drawGrain(canvas, 24, 84, 172, 82, 21);
    canvas.drawRect(
      { x: 24, y: 84, width: 172, height: 82 },
      across(
        [24, 0],
        [196, 0],
        [
          [0, SHADE, 0.24],
          [0.2, '#FFECC8', 0.13],
          [0.68, '#FFECC8', 0],
          [1, SHADE, 0.3],
        ],
      ),
    );
    canvas.drawRect(
      { x: 24, y: 138, width: 172, height: 28 },
      down(138, 166, [
        [0, SHADE, 0],
        [1, SHADE, 0.38],
      ]),
    );
    // Corners that have been carried about.
    canvas.drawCircle(30, 158, 7, fill('#FAE2BA', 0.16, 2.5));
    canvas.drawCircle(189, 157, 7, fill('#FAE2BA', 0.16, 2.5));
    drawSeam(canvas);
    canvas.drawRect(
      { x: 24, y: 86, width: 172, height: 8 },
      down(86, 94, [
        [0, SHADE, 0.2],
        [1, SHADE, 0],
      ]),
    );
  });
  drawCut(canvas, [23.6, 83], [196.4, 83], 3.6);
  drawLabel(canvas);
}

function drawSeam(canvas: SkCanvas) {
  const seam = Skia.PathBuilder.Make().moveTo(40, 150).quadTo(110, 156, 180, 150).detach();
  canvas.drawPath(seam, line('#785028', 1.1, 0.3));
  canvas.save();
  canvas.translate(0, 1.1);
  canvas.drawPath(seam, line('#FFECC8', 0.7, 0.22));
  canvas.restore();
}

const rounded = (x: number, y: number, width: number, height: number, corner: number) =>
  Skia.RRectXY(Skia.XYWHRect(x, y, width, height), corner, corner);

/** "later", in one stroke but for the bar of its t. */
const LATER = [
  'M-15.5 1.2C-12 -2.4 -8.8 -9.6 -10.8 -10.2C-13 -10.6 -13.8 1.4 -11 2.9C-9.8 3.4 -8.6 2 -7.8 0.6',
  'C-6.4 -2.6 -3.6 -4 -2.8 -2.2C-5 -3.6 -7.8 -1.4 -7.2 1.2C-6.6 3.8 -3.8 2 -2.8 -2C-3.2 1.2 -2.8 3.4 -1 2',
  'C0.2 1 1.8 -4 2.2 -8C1.6 -3.4 1 3 2.8 3C3.8 3 4.6 1.8 5.2 0.7',
  'C7.2 -0.4 8.8 -2.4 7.8 -3.4C6.2 -4 5 0.2 6 2C7 3.4 8.8 2.2 9.8 0.4',
  'C10.4 -0.8 10.8 -2.2 11 -3.4C11.2 -2.4 12.2 -2.2 13.2 -2.6C12.4 -0.6 12 3 13.6 3C14.6 3 15.2 2 15.8 1.2',
  'M-0.4 -4.4C1.2 -4.6 3 -5 4.8 -5.4',
].join('');

/** Written by hand, and held by two strips of tape. */
function drawLabel(canvas: SkCanvas) {
  placed(canvas, [110, 123], -0.028, () => {
    canvas.drawRRect(rounded(-23.3, -13.5, 48, 30, 2.5), fill('#46280E', 0.4, 1.6));
    const paper = across(
      [-24, 0],
      [24, 0],
      [
        [0, '#FFFAF0'],
        [0.5, '#F8EEDA'],
        [1, '#EFE0C4'],
      ],
    );
    canvas.drawRRect(rounded(-24, -15, 48, 30, 2.5), paper);
    canvas.drawRRect(rounded(-22, -13, 44, 26, 1.5), line('#B58552', 0.5, 0.5));
    canvas.drawPath(shape(LATER), line('#8A5A3C', 1.5));
    canvas.drawPath(shape('M-13 8.6C-5 7.4 5 7.6 13.5 8.2'), line('#C99A63', 0.9));
    for (const side of [-1, 1]) {
      placed(canvas, [24 * side, -14], 0.65 * side, () => {
        canvas.drawRect({ x: -7, y: -2.6, width: 14, height: 5.2 }, fill('#FFF6DE', 0.55));
        canvas.drawRect({ x: -7, y: -2.6, width: 14, height: 0.6 }, fill('#FFFFFF', 0.4));
      });
    }
  });
}
