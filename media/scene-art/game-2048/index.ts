import { readFileSync } from 'node:fs';
import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { BLOCKS, CUBES, newSheet, SHEET } from '@/engine/game-2048/blocks';
import { drawBlock, drawCube } from './face';

const font = require.resolve('@expo-google-fonts/manrope/800ExtraBold/Manrope_800ExtraBold.ttf');

export const pictures = {
  'number-blocks': {
    ...SHEET,
    quality: 84,
    draw(canvas: SkCanvas) {
      const typeface = Skia.Typeface.MakeFreeTypeFaceFromData(Skia.Data.fromBytes(new Uint8Array(readFileSync(font))));
      if (!typeface) throw new Error('The font cannot be read');
      const { blocks, cubes, middle } = newSheet();
      const each = (places: typeof blocks, first: number, draw: typeof drawBlock) =>
        places.forEach(({ x, y }, n) => {
          canvas.save();
          canvas.translate(x + middle.x, y + middle.y);
          draw(canvas, first + n, typeface);
          canvas.restore();
        });
      each(blocks, BLOCKS.first, drawBlock);
      each(cubes, CUBES.first, drawCube);
    },
  },
};
