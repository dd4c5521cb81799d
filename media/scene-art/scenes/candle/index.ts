import { readFileSync } from 'node:fs';
import { FilterMode, MipmapMode, type SkCanvas, Skia, type SkPaint, type SkShader, TileMode } from '@shopify/react-native-skia';
import { channels, newPaint } from '@/kit/canvas/brush';
import { textureArt } from '@/kit/look/art';
import { ROOM, WAX, WAXES } from '@/mini-apps/meditation/candle-gaze/geometry';
import { CANDLE, FOOT, type Part, TABLE, TALL, WALL } from '@/mini-apps/meditation/candle-gaze/pictures';
import * as shaders from './shaders';

const rgb = (colour: string) => channels(colour).map((channel) => channel / 255);

function painted(shader: SkShader): SkPaint {
  const paint = newPaint();
  paint.setShader(shader);
  return paint;
}

const sized = ({ left, top, width, height, detail }: Part, paint: () => SkPaint, quality = 90) => ({
  width: Math.round(width * detail),
  height: Math.round(height * detail),
  quality,
  draw(canvas: SkCanvas) {
    canvas.scale(detail, detail);
    canvas.translate(-left, -top);
    canvas.drawPaint(paint());
  },
});

const walnut = () =>
  [textureArt.walnut.map, textureArt.walnut.normal].map((file) => {
    // In this workshop a picture of the app is the name of its file.
    const image = Skia.Image.MakeImageFromEncoded(Skia.Data.fromBytes(new Uint8Array(readFileSync(String(file)))));
    if (!image) throw new Error(`${file} cannot be read`);
    return image.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.None);
  });

/** Where along the rim a run of wax begins (-1 left, 1 right), how far down it went, and how wide it is. */
const RUNS = [
  [-0.68, 0.22, 0.085],
  [-0.24, 0.4, 0.066],
  [0.42, 0.16, 0.09],
  [0.72, 0.31, 0.06],
  [0.52, 0.09, 0.07],
];

/** Each wax, then the light alone. */
function drawCandles(canvas: SkCanvas) {
  const { left, top, width, height, detail } = CANDLE;
  canvas.scale(detail, detail);
  canvas.translate(-left, -top);
  for (const wax of [...WAXES, undefined]) {
    const { light, mid, dark } = WAX[wax ?? 'ivory'];
    const look = [TALL, wax ? 0 : 1, ...rgb(light), ...rgb(mid), ...rgb(dark), ...RUNS.flat()];
    canvas.drawRect(Skia.XYWHRect(left, top, width, height), painted(shaders.CANDLE.makeShader(look)));
    canvas.translate(width, 0);
  }
}

export const pictures = {
  'candle-wall': sized(WALL, () => painted(shaders.WALL.makeShader(rgb(ROOM)))),
  'candle-table': sized(TABLE, () => painted(shaders.TABLE.makeShaderWithChildren([...rgb(ROOM), FOOT], walnut()))),
  'candle-wax': {
    width: Math.round(CANDLE.width * CANDLE.detail) * (WAXES.length + 1),
    height: Math.round(CANDLE.height * CANDLE.detail),
    quality: 92,
    draw: drawCandles,
  },
};
