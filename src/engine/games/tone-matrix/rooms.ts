import { ClipOp, type SkCanvas, Skia, type SkPaint } from '@shopify/react-native-skia';
import { around, fill, line, oval, shape } from '@/kit/canvas/brush';

/** A room is a hundred units wide and high; its sill lies here. */
const SILL = 86;

type Brush = { dark: SkPaint; thin: SkPaint; pale: SkPaint };
type Room = (canvas: SkCanvas, brush: Brush) => void;

const draw = (canvas: SkCanvas, path: string, paint: SkPaint) => canvas.drawPath(shape(path), paint);
const dot = (canvas: SkCanvas, x: number, y: number, r: number, paint: SkPaint, high = r) => canvas.drawOval(oval(x, y, r, high), paint);

const cat: Room = (canvas, { dark, thin }) => {
  draw(canvas, 'M31 86 C28 62 38 50 49 50 C62 50 70 64 68 86Z', dark);
  draw(canvas, 'M36 32 L35 15 L46 24 Q50 23 54 24 L65 15 L64 32 C66 45 59 53 50 53 C41 53 34 45 36 32Z', dark);
  draw(canvas, 'M66 82 C82 84 84 70 77 64', thin);
};

const plant: Room = (canvas, { dark, thin }) => {
  draw(canvas, 'M36 66 H64 L60 86 H40Z', dark);
  draw(canvas, 'M50 66 C50 48 52 40 50 28', thin);
  draw(canvas, 'M50 60 C34 60 24 50 22 36 C38 36 48 44 50 60Z', dark);
  draw(canvas, 'M50 54 C66 54 77 44 79 29 C62 30 52 39 50 54Z', dark);
  draw(canvas, 'M50 38 C40 34 37 24 42 14 C53 18 57 28 50 38Z', dark);
};

const reader: Room = (canvas, { dark, pale }) => {
  dot(canvas, 40, 37, 13, dark, 14);
  draw(canvas, 'M27 30 C27 18 40 16 49 22 C46 28 36 28 33 36Z', dark);
  draw(canvas, 'M16 86 C16 62 28 53 41 53 C54 53 62 62 64 76 L60 86Z', dark);
  draw(canvas, 'M54 62 L70 70 L70 88 L54 80Z M70 70 L86 62 L86 80 L70 88Z', pale);
  draw(canvas, 'M52 60 L70 69 L88 60 L88 64 L70 73 L52 64Z', dark);
};

const tea: Room = (canvas, { dark, thin, pale }) => {
  dot(canvas, 44, 36, 13, dark, 15);
  dot(canvas, 44, 17, 7, dark); // a bun
  draw(canvas, 'M18 86 C18 64 30 54 44 54 C58 54 70 64 70 86Z', dark);
  draw(canvas, 'M62 60 H80 C80 72 77 75 71 75 C65 75 62 72 62 60Z', pale);
  draw(canvas, 'M68 53 C64 46 72 43 68 35 M75 53 C71 46 79 43 75 35', thin);
};

const dancers: Room = (canvas, { dark, thin }) => {
  dot(canvas, 39, 33, 11, dark, 12);
  dot(canvas, 61, 38, 10, dark, 11);
  draw(canvas, 'M22 86 C22 60 28 47 41 47 C48 47 51 54 52 60 C53 54 57 50 63 50 C75 50 80 66 79 86Z', dark);
  draw(canvas, 'M60 62 C74 58 80 48 84 34', thin);
};

const cage: Room = (canvas, { dark, thin }) => {
  draw(canvas, 'M50 8 V16 M26 76 V44 C26 26 36 17 50 17 C64 17 74 26 74 44 V76 M38 76 V24 M50 17 V40 M62 76 V24', thin);
  draw(canvas, 'M22 75 H78 V82 H22Z', dark);
  draw(canvas, 'M36 60 C36 49 44 45 51 46 C55 40 64 42 64 49 L69 51 L64 53 C63 62 56 66 48 66 L34 70Z', dark);
};

const giraffe: Room = (canvas, { dark, thin }) => {
  draw(canvas, 'M86 86 C80 62 70 44 60 31 L47 35 C57 50 58 70 58 86Z', dark);
  draw(canvas, 'M64 28 C58 19 48 19 42 25 L20 38 C17 45 25 49 32 46 L52 42 C62 42 67 36 64 28Z', dark);
  draw(canvas, 'M55 21 L54 9 M62 23 L65 11 M66 29 L77 24', thin);
};

const trumpet: Room = (canvas, { dark, thin }) => {
  dot(canvas, 32, 38, 12, dark, 13);
  draw(canvas, 'M10 86 C10 64 18 54 32 54 C46 54 54 64 55 86Z', dark);
  draw(canvas, 'M41 43 H74 M52 43 V54 H66 V43 M38 62 L56 52', thin);
  draw(canvas, 'M70 41 C79 41 83 37 88 29 V57 C83 49 79 45 70 45Z', dark);
};

/** Who lives in this house. */
const ROOMS: readonly Room[] = [plant, reader, cage, tea, trumpet, dancers, giraffe, cat];
export const ROOM_COUNT = ROOMS.length;
/** The cat is the last, also when all others sleep. */
export const CAT = ROOM_COUNT - 1;

/** People behind their windows, side by side, each in a square of 1 × 1. */
export function paintRooms(canvas: SkCanvas) {
  const brush = { dark: fill('#7C4B24'), thin: line('#7C4B24', 4.5), pale: fill('#FFF3CF', 0.95) };
  const curtain = fill('#F09A3C', 0.5);
  const light = around([42, 40], 75, [
    [0, '#FFE9A4'],
    [0.6, '#FFD368'],
    [1, '#F2AE48'],
  ]);
  const edge = line('#FFF1C4', 2.2, 0.8);
  const pane = Skia.RRectXY(Skia.XYWHRect(6, 7, 88, 86), 17, 17);
  canvas.scale(0.01, 0.01);
  for (const room of ROOMS) {
    canvas.save();
    canvas.drawRRect(pane, light);
    canvas.save();
    canvas.clipRRect(pane, ClipOp.Intersect, true);
    draw(canvas, 'M0 0 H34 C30 34 22 56 0 66Z M100 0 H66 C70 34 78 56 100 66Z', curtain);
    room(canvas, brush);
    canvas.drawRect(Skia.XYWHRect(0, SILL, 100, 20), brush.dark);
    canvas.restore();
    canvas.drawRRect(pane, edge);
    canvas.restore();
    canvas.translate(100, 0);
  }
}

/** All that is seen of a cat at night, in a square of 1 × 1: its eyes. */
export function paintEyes(canvas: SkCanvas) {
  canvas.scale(0.01, 0.01);
  for (const x of [37, 63]) {
    dot(canvas, x, 38, 13, fill('#C9F27C', 0.3, 4));
    dot(canvas, x, 38, 8.5, fill('#D8F58A'));
    dot(canvas, x, 38, 2.6, fill('#1B1740'), 7);
  }
}
