import { ClipOp, type SkCanvas, type SkImage, Skia } from '@shopify/react-native-skia';
import { around, fill, line } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { type Piece, pieceOf } from './pieces';
import { KNIFE_PLATE, PLATE, SMALL } from './sheet';

/** The opening that each switch sits in: width, height, corner. The lamp shows there most. */
const OPENINGS = { lever: [17, 54, 8.5], rocker: [42, 62, 7], slide: [58, 17, 8.5], button: [44, 44, 22], knob: [54, 54, 27] } as const;
const GAP = [KNIFE_PLATE - 40, KNIFE_PLATE - 40, 18] as const;
/** So far light and shadow reach beyond a plate. */
const REACH = 19;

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

/** Comes out of the opening, and a little of it through the plate. */
function shineOut(canvas: SkCanvas, size: number, [width, height, corner]: readonly [number, number, number], core: number) {
  clipped(canvas, size, size, 10, ClipOp.Intersect, () => {
    const through = [
      [0, '#fff', 0.14],
      [0.6, '#fff', 0.05],
      [1, '#fff', 0],
    ] as const;
    canvas.drawRect(Skia.XYWHRect(-size / 2, -size / 2, size, size), around([0, 0], size * 0.7, through));
    canvas.drawRRect(rounded(size, size, 10), line('#fff', 1.6, 0.4, 0.9));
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

type Painted = readonly [size: number, paint: (canvas: SkCanvas) => void];

/** What a switch throws on its plate: width, height, corner, and how soft. */
const THROWN = {
  lever: [21, 21, 10.5, 2.6],
  rocker: [39, 59, 6, 1.8],
  slide: [26, 34, 7, 2.4],
  button: [41, 41, 20.5, 2],
  knob: [50, 50, 25, 2.4],
} as const;

const OF_SMALL: Painted[] = SMALL.map((kind) => [PLATE, (canvas) => shineOut(canvas, PLATE, OPENINGS[kind], 0)]);
const THROWS: Painted[] = SMALL.map((kind) => {
  const [width, height, corner, soft] = THROWN[kind];
  return [Math.ceil(height + 5 * soft), (canvas) => canvas.drawRRect(rounded(width, height, corner), fill('#fff', 1, soft))];
});
const PAINTED: Painted[] = [
  [PLATE + 2 * REACH, (canvas) => wellUp(canvas, PLATE)],
  [PLATE + 2 * REACH, (canvas) => darken(canvas, PLATE)],
  [24 * 4, (canvas) => canvas.drawCircle(0, 0, 48, around([0, 0], 48, FADING))],
  ...OF_SMALL,
  [KNIFE_PLATE + 2 * REACH, (canvas) => wellUp(canvas, KNIFE_PLATE)],
  [KNIFE_PLATE + 2 * REACH, (canvas) => darken(canvas, KNIFE_PLATE)],
  [KNIFE_PLATE, (canvas) => shineOut(canvas, KNIFE_PLATE, GAP, 5)],
  ...THROWS,
];
const [SECOND_ROW, THIRD_ROW] = [8, 11];
/** Between two of them, so that none shows at the edge of the next. */
const APART = 3;

function darken(canvas: SkCanvas, size: number) {
  canvas.drawRRect(rounded(size, size, 10, 3.4, 5.6), fill('#fff', 0.6, 5));
  canvas.drawRRect(rounded(size + 1, size + 1, 11, 0.8, 1.6), fill('#fff', 0.55, 1.3));
}

export type Glows = {
  image: SkImage;
  halo: Piece;
  shadow: Piece;
  spot: Piece;
  /** By kind: the light from the opening, and the shadow of the switch. */
  inner: Piece[];
  thrown: Piece[];
  knife: { halo: Piece; shadow: Piece; inner: Piece };
};

/** White light and white shadows, to be drawn in any colour. They are soft, so that a pixel for each unit is enough. */
export function paintGlows(): Glows {
  const [small, big] = [PLATE + 2 * REACH, KNIFE_PLATE + 2 * REACH];
  const pieces: Piece[] = [];
  const image = paintImage(3 * (big + APART), small + big + PLATE + 2 * APART, (canvas) => {
    let [x, y] = [0, 0];
    for (const [index, [size, paint]] of PAINTED.entries()) {
      if (index === SECOND_ROW) [x, y] = [0, small + APART];
      if (index === THIRD_ROW) [x, y] = [0, small + big + 2 * APART];
      canvas.save();
      canvas.clipRect(Skia.XYWHRect(x, y, size, size), ClipOp.Intersect, false);
      canvas.translate(x + size / 2, y + size / 2);
      paint(canvas);
      canvas.restore();
      pieces.push(pieceOf(x, y, size, size, 1));
      x += size + APART;
    }
  });
  const [halo, shadow, spot] = pieces;
  const [knifeHalo, knifeShadow, knifeInner] = pieces.slice(SECOND_ROW);
  return {
    image,
    halo,
    shadow,
    spot,
    inner: pieces.slice(3, SECOND_ROW),
    thrown: pieces.slice(THIRD_ROW),
    knife: { halo: knifeHalo, shadow: knifeShadow, inner: knifeInner },
  };
}
