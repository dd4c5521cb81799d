import { ClipOp, type SkCanvas, Skia } from '@shopify/react-native-skia';
import {
  CELL,
  GARDEN,
  GRASS,
  GROUND,
  IRIS,
  MAPLE,
  NET,
  PEBBLES,
  SHEET,
  STONES,
  THINGS,
  TUFT,
  TUFTS,
} from '@/mini-apps/sleep/koi-pond/pictures';
import { paintGrass, paintIris, paintMaple, paintStone, paintTuft } from './bank';
import { THING_PAINTERS } from './floating';
import { paintGround, paintNet, paintPebbles } from './ground';
import { paintRelief, paintSheet } from './koi';

type Sheet = { width: number; height: number; columns: number; rows: number; quality: number };

/** Cells of one size in rows, each painted from its own corner, and nothing beyond it. */
const sheet = ({ width, height, columns, rows, quality }: Sheet, draw: (canvas: SkCanvas, cell: number) => void) => ({
  width: columns * width,
  height: rows * height,
  quality,
  draw(canvas: SkCanvas) {
    for (let cell = 0; cell < columns * rows; cell++) {
      canvas.save();
      canvas.translate((cell % columns) * width, Math.floor(cell / columns) * height);
      canvas.clipRect(Skia.XYWHRect(0, 0, width, height), ClipOp.Intersect, false);
      draw(canvas, cell);
      canvas.restore();
    }
  },
});

const { size, columns } = THINGS;
const stone = Math.ceil(STONES.size * STONES.detail);

function paintGarden(canvas: SkCanvas) {
  canvas.scale(GARDEN.detail, GARDEN.detail);
  const plant = ({ left, top, width, height, x, y }: typeof IRIS, paint: (canvas: SkCanvas) => void) => {
    canvas.save();
    canvas.clipRect(Skia.XYWHRect(x, y, width, height), ClipOp.Intersect, false);
    canvas.translate(x - left, y - top);
    paint(canvas);
    canvas.restore();
  };
  plant(MAPLE, paintMaple);
  plant(IRIS, paintIris);
  plant(GRASS, paintGrass);
  for (let i = 0; i < TUFTS; i++) {
    const place = { ...TUFT, x: TUFT.x + (i % 2) * TUFT.width, y: TUFT.y + Math.floor(i / 2) * TUFT.height };
    plant(place, (canvas) => paintTuft(canvas, i));
  }
}

export const pictures = {
  'koi-skins': sheet({ ...CELL, columns: SHEET.columns, rows: 5, quality: 90 }, paintSheet),
  // Which way a scale faces is no colour: it is kept as it is.
  'koi-relief': { ...CELL, quality: 100, draw: paintRelief },
  'koi-things': sheet({ width: size, height: size, columns, rows: 2, quality: 90 }, (canvas, cell) => {
    canvas.scale(size / 2, size / 2);
    canvas.translate(1, 1);
    THING_PAINTERS[cell](canvas);
  }),
  'koi-light': { width: NET, height: NET, quality: 92, draw: paintNet },
  'koi-ground': { width: 2 * GROUND.width, height: GROUND.height, quality: 95, draw: paintGround },
  'koi-pebbles': {
    width: PEBBLES.width * PEBBLES.detail,
    height: PEBBLES.height * PEBBLES.detail,
    quality: 85,
    draw: paintPebbles,
  },
  'koi-stones': sheet({ width: stone, height: stone, columns: STONES.kinds, rows: STONES.ways, quality: 82 }, (canvas, cell) => {
    canvas.scale(STONES.detail, STONES.detail);
    canvas.translate(STONES.size / 2, STONES.size / 2);
    paintStone(canvas, cell % STONES.kinds, Math.floor(cell / STONES.kinds));
  }),
  'koi-garden': {
    width: Math.ceil(GARDEN.width * GARDEN.detail),
    height: Math.ceil(GARDEN.height * GARDEN.detail),
    quality: 86,
    draw: paintGarden,
  },
};
