import { ClipOp, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { placeGlows, THROWN } from '@/engine/games/switch-board/glows';
import { KNIFE_PLATE, PLATE, SLATE, SMALL } from '@/engine/games/switch-board/sheet';
import { around, fill, line } from '@/kit/canvas/brush';

/** The opening that each switch sits in: width, height, corner. The lamp shows there most. */
const OPENINGS = { lever: [17, 54, 8.5], rocker: [42, 62, 7], slide: [58, 17, 8.5], button: [44, 44, 22], knob: [54, 54, 27] } as const;
const GAP = [SLATE.width, SLATE.height, SLATE.corner] as const;

const rounded = (width: number, height: number, corner: number, x = 0, y = 0) =>
  Skia.RRectXY(Skia.XYWHRect(x - width / 2, y - height / 2, width, height), corner, corner);

function clipped(canvas: SkCanvas, width: number, height: number, corner: number, op: ClipOp, draw: () => void) {
  canvas.save();
  canvas.clipRRect(rounded(width, height, corner), op, true);
  draw();
  canvas.restore();
}

/** Wells up round the edge of a plate. */
function wellUp(canvas: SkCanvas, size: number) {
  canvas.drawRRect(rounded(size + 12, size + 12, 17), fill('#fff', 0.42, 7));
  canvas.drawRRect(rounded(size + 5, size + 5, 13), fill('#fff', 0.55, 3.4));
  canvas.drawRRect(rounded(size + 1.4, size + 1.4, 11), fill('#fff', 0.9, 1.1));
}

function darken(canvas: SkCanvas, size: number) {
  canvas.drawRRect(rounded(size, size, 10, 3.4, 5.6), fill('#fff', 0.6, 5));
  canvas.drawRRect(rounded(size + 1, size + 1, 11, 0.8, 1.6), fill('#fff', 0.55, 1.3));
}

/** Comes out of the opening, and a little of it through the plate. */
function shineOut(canvas: SkCanvas, size: number, [width, height, corner]: readonly [number, number, number], core = 0, y = 0) {
  clipped(canvas, size, size, 10, ClipOp.Intersect, () => {
    const through = [
      [0, '#fff', 0.14],
      [0.6, '#fff', 0.05],
      [1, '#fff', 0],
    ] as const;
    canvas.drawRect(Skia.XYWHRect(-size / 2, -size / 2, size, size), around([0, 0], size * 0.7, through));
    canvas.drawRRect(rounded(size, size, 10), line('#fff', 1.6, 0.4, 0.9));
    canvas.translate(0, y);
    const draw = () => {
      canvas.drawRRect(rounded(width, height, corner), fill('#fff', 0.5, 9));
      canvas.drawRRect(rounded(width + 1, height + 1, corner), fill('#fff', 0.5, 3));
      canvas.drawRRect(rounded(width, height, corner), fill('#fff', 0.96));
    };
    if (core) clipped(canvas, width - core, height - core, corner - core / 2, ClipOp.Difference, draw);
    else draw();
  });
}

const FADING = [
  [0, '#fff', 1],
  [0.25, '#fff', 0.7],
  [0.6, '#fff', 0.2],
  [1, '#fff', 0],
] as const;

type Paint = (canvas: SkCanvas) => void;

const ROWS: Paint[][] = [
  [
    (canvas) => wellUp(canvas, PLATE),
    (canvas) => darken(canvas, PLATE),
    (canvas) => canvas.drawCircle(0, 0, 48, around([0, 0], 48, FADING)),
    ...SMALL.map(
      (kind): Paint =>
        (canvas) =>
          shineOut(canvas, PLATE, OPENINGS[kind]),
    ),
  ],
  [
    (canvas) => wellUp(canvas, KNIFE_PLATE),
    (canvas) => darken(canvas, KNIFE_PLATE),
    (canvas) => shineOut(canvas, KNIFE_PLATE, GAP, 5, SLATE.y),
  ],
  SMALL.map((kind): Paint => {
    const [width, height, corner, soft] = THROWN[kind];
    return (canvas) => canvas.drawRRect(rounded(width, height, corner), fill('#fff', 1, soft));
  }),
];

export function paintGlows(canvas: SkCanvas) {
  placeGlows().places.forEach((row, at) => {
    row.forEach(({ x, y, size }, n) => {
      canvas.save();
      canvas.clipRect(Skia.XYWHRect(x, y, size, size), ClipOp.Intersect, false);
      canvas.translate(x + size / 2, y + size / 2);
      ROWS[at][n](canvas);
      canvas.restore();
    });
  });
}
