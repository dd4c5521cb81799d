import type { SkCanvas } from '@shopify/react-native-skia';
import { GUESTS, handAt, POSES, SHEET, sleeveAt } from '@/engine/shared/arms/sheet';
import { drawHand } from './hands';
import { paintSleeve } from './sleeves';

export const pictures = {
  'guest-arms': {
    ...SHEET,
    quality: 84,
    draw(canvas: SkCanvas) {
      for (let guest = 0; guest < GUESTS; guest++) {
        const { x, y } = sleeveAt(guest);
        canvas.drawImage(paintSleeve(guest), x, y);
        for (const pose of POSES) {
          for (const part of ['hand', 'fingers'] as const) {
            const at = handAt(pose, guest, part);
            canvas.save();
            canvas.translate(at.x, at.y);
            drawHand(canvas, pose, guest, part === 'fingers');
            canvas.restore();
          }
        }
      }
    },
  },
};
