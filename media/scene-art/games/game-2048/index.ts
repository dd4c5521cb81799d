import type { SkCanvas } from '@shopify/react-native-skia';
import { BLOCKS, CUBES, newSheet, SHEET } from '@/engine/games/game-2048/blocks';
import { typefaceOf } from '../../typeface';
import { drawBlock, drawCube } from './face';

export const pictures = {
  'number-blocks': {
    ...SHEET,
    quality: 84,
    draw(canvas: SkCanvas) {
      const typeface = typefaceOf('Manrope_800ExtraBold');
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
