import {
  ClipOp,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  type SkPath,
  type SkShader,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { around, newPaint } from '@/kit/canvas/brush';
import type { Dots } from '@/kit/canvas/dots';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, drawStill, paintStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { drawCandles } from './candles';
import type { Fireplace } from './fireplace';
import { drawFlames, FLAMES, LIGHTS } from './flames';
import { fireboxPath, paintRoom, roomGlow } from './room';
import { makeLayout } from './sim';
import { drawSparks, newSparks } from './sparks';
import { drawEmbers, drawLogs, type Sheets } from './wood';

/** What the fireplace is drawn with, made once for each size. */
export type FireArt = {
  /** The room in the dark, and what a white fire adds to it. */
  dark: Still;
  light: Still;
  opening: SkPath;
  sheets: Sheets;
  smoke: SkImage;
  air: SkShader;
  sparks: Dots;
};

/** Pixels a point are enough for stones by firelight. */
const SOFT = 1.5;

export async function paintFireplace({ width, height }: PlayArea, pixelRatio: number): Promise<FireArt> {
  const [room, light, things, glow, smoke] = await Promise.all(
    (['fire-room', 'fire-light', 'fire-things', 'fire-glow', 'fire-smoke'] as const).map((name) => loadImage(artPictures[name])),
  );
  const L = makeLayout(width, height);
  const detail = Math.min(SOFT, pixelRatio);
  const art = {
    dark: paintRoom(L, room, false, detail),
    light: paintRoom(L, light, true, detail),
    opening: fireboxPath(L),
    sheets: { things, glow },
    smoke,
    air: smoke.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.None),
    sparks: newSparks(),
  };
  room.dispose();
  light.dispose();
  return art;
}

export function freeFireplace({ dark, light, sheets, smoke, sparks }: FireArt) {
  'worklet';
  for (const image of [dark.image, light.image, sheets.things, sheets.glow, smoke, sparks.image]) image.dispose();
}

const PLAIN = newPaint();
/** Hot air over the coals. It is so large that a gradient would cost more than an image. */
const HAZE = paintStill(
  [-1, -1, 2, 2],
  (canvas) =>
    canvas.drawPaint(
      around([0, 0], 1, [
        [0, [255, 204, 153], 0.34],
        [0.5, [153, 77, 51], 0.14],
        [1, '#000000', 0],
      ]),
    ),
  64,
);

export function drawFireplace(canvas: SkCanvas, fire: Fireplace, { width, height }: PlayArea, art: FireArt) {
  'worklet';
  const L = makeLayout(width, height);
  const { fbX, fbW, grate } = L;
  const flame = FLAMES[fire.flame];
  const lights = LIGHTS[fire.flame];
  const { room, embers } = lights;
  drawStill(canvas, art.dark, PLAIN);
  room.setAlphaf(roomGlow(fire));
  drawStill(canvas, art.light, room);

  canvas.save();
  canvas.clipPath(art.opening, ClipOp.Intersect, true);
  room.setAlphaf(Math.min(1, 0.9 * fire.heat + 0.3 * fire.embers + 0.2 * fire.flare));
  drawStamp(canvas, HAZE, fbX + fbW / 2, grate, 0.7 * fbW, room);
  drawEmbers(canvas, fire, L, art.sheets, lights);
  drawFlames(canvas, fire, L, flame, art.air, 'back');
  drawLogs(canvas, fire, L, art.sheets, embers);
  drawFlames(canvas, fire, L, flame, art.air, 'front');
  canvas.restore();

  drawCandles(canvas, L, fire.t, fire.candles, art.sheets);
  drawSparks(canvas, fire, art.sparks);
}
