import { readFileSync } from 'node:fs';
import { FilterMode, MipmapMode, type SkCanvas, Skia, type SkShader, TileMode } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { textureArt } from '@/kit/look/art';
import { STONE_IDS, STONES } from '@/mini-apps/meditation/mala-beads/beads';
import { SKIN, TASSEL } from '@/mini-apps/meditation/mala-beads/pictures';
import * as shaders from './shaders';
import { drawTassel } from './tassel';

const linen = () =>
  [textureArt.linen.map, textureArt.linen.normal].map((file) => {
    // In this workshop a picture of the app is the name of its file.
    const image = Skia.Image.MakeImageFromEncoded(Skia.Data.fromBytes(new Uint8Array(readFileSync(String(file)))));
    if (!image) throw new Error(`${file} cannot be read`);
    return image.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.Linear);
  });

function shade(canvas: SkCanvas, shader: SkShader, width: number, height: number) {
  const paint = newPaint();
  paint.setShader(shader);
  canvas.drawRect(Skia.XYWHRect(0, 0, width, height), paint);
}

const CLOTH_PIXELS = 800;

export const pictures = {
  'mala-cloth': {
    width: CLOTH_PIXELS,
    height: CLOTH_PIXELS,
    quality: 80,
    draw(canvas: SkCanvas) {
      canvas.scale(CLOTH_PIXELS / 1024, CLOTH_PIXELS / 1024);
      shade(canvas, shaders.CLOTH.makeShaderWithChildren([], linen()), 1024, 1024);
    },
  },
  'mala-skins': {
    width: 2 * SKIN,
    height: 2 * SKIN,
    quality: 100, // its colours are measures
    draw(canvas: SkCanvas) {
      for (const clear of [0, 1]) {
        shade(canvas, shaders.SKIN.makeShader([SKIN, clear]), 2 * SKIN, SKIN);
        canvas.translate(0, SKIN);
      }
    },
  },
  'mala-tassels': {
    width: Math.round(TASSEL.width * TASSEL.detail),
    height: Math.round(TASSEL.height * TASSEL.detail) * STONE_IDS.length,
    quality: 92,
    draw(canvas: SkCanvas) {
      canvas.scale(TASSEL.detail, TASSEL.detail);
      canvas.translate(-TASSEL.left, TASSEL.height / 2);
      for (const stone of STONE_IDS) {
        drawTassel(canvas, STONES[stone].tassel);
        canvas.translate(0, TASSEL.height);
      }
    },
  },
};
