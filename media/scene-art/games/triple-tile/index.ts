import { ClipOp, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { ASLEEP, BOWL, CHEWED, CUSHION, EAR, HEAD, KINDS, MORE, PAW, SHELF, SITTING, TAIL, TILE } from '@/engine/games/triple-tile/looks';
import { fill, line } from '@/kit/canvas/brush';
import { hash01 } from '@/kit/numbers/random';
import { paintAsleep, paintEar, paintHead, paintPaw, paintSitting, paintTail } from './dog';
import { paintBowl, paintCushion, paintShelf } from './room';
import { paintSign, SIGNS, tileBody } from './tiles';

const part = (
  { width, height, detail }: { width: number; height: number; detail: number },
  quality: number,
  draw: (canvas: SkCanvas) => void,
) => ({
  width: Math.round(width * detail),
  height: Math.round(height * detail),
  quality,
  draw,
});

/** The tile's face, wider by `grow` and with so much of its front. */
const outline = (grow: number, front: number) => {
  const half = 0.485 * TILE.detail + grow;
  return Skia.RRectXY(Skia.XYWHRect(TILE.x - half, TILE.y - half, 2 * half, 2 * half + front), 16, 16);
};

export const pictures = {
  'triple-tile-tiles': {
    width: TILE.columns * TILE.width,
    height: (KINDS / TILE.columns + 1) * TILE.height,
    quality: 80,
    draw(canvas: SkCanvas) {
      const body = tileBody();
      const cell = (n: number, draw: () => void) => {
        canvas.save();
        canvas.translate((n % TILE.columns) * TILE.width, Math.floor(n / TILE.columns) * TILE.height);
        canvas.clipRect(Skia.XYWHRect(0, 0, TILE.width, TILE.height), ClipOp.Intersect, false);
        draw();
        canvas.restore();
      };
      SIGNS.forEach((sign, n) => {
        cell(n, () => {
          canvas.drawImage(body, 0, 0);
          paintSign(canvas, sign);
        });
      });
      cell(CHEWED, () => {
        canvas.drawImage(body, 0, 0);
        // Two rows of small teeth.
        for (let n = 0; n < 14; n++) {
          const angle = (n % 7) * 0.3 + (n < 7 ? 3.6 : 0.5);
          const [x, y] = [TILE.x + 44 * Math.cos(angle), TILE.y + 38 * Math.sin(angle)];
          const dent = Skia.XYWHRect(x - 8, y - 6, 15, 11);
          canvas.drawOval(dent, fill([124, 78, 52], 0.95, 1.2));
          canvas.drawOval(Skia.XYWHRect(x - 4, y + 2, 11, 6), fill([255, 252, 240], 0.6, 1));
        }
      });
      cell(MORE.shade, () => canvas.drawRRect(outline(-7, 10), fill([20, 10, 16], 0.85, 8)));
      cell(MORE.veil, () => canvas.drawRRect(outline(0, 24), fill([70, 36, 30], 0.25)));
      cell(MORE.edge, () => {
        canvas.drawRRect(outline(-3, 0), line([255, 206, 110], 9, 0.7, 4));
        canvas.drawRRect(outline(-3, 0), line([255, 246, 214], 3.4, 1, 0.6));
      });
      cell(MORE.hair, () => {
        for (let n = 0; n < 16; n++) {
          const [x, y] = [TILE.x + 34 * (hash01(n) - 0.5), TILE.y + 20 * (hash01(n + 40) - 0.5)];
          const tone = 0.7 + 0.6 * hash01(n + 80);
          const hair = Skia.PathBuilder.Make()
            .moveTo(x, y)
            .quadTo(x + 14, y - 9, x + 34, y + 8 * hash01(n + 7))
            .detach();
          canvas.drawPath(hair, line([150 * tone, 96 * tone, 62 * tone], 2.4));
        }
      });
    },
  },
  'triple-tile-shelf': part(SHELF, 72, paintShelf),
  'triple-tile-bowl': part(BOWL, 74, paintBowl),
  'triple-tile-cushion': part(CUSHION, 62, paintCushion),
  'triple-tile-asleep': part(ASLEEP, 50, paintAsleep),
  'triple-tile-sitting': part(SITTING, 50, paintSitting),
  'triple-tile-head': part(HEAD, 60, paintHead),
  'triple-tile-ear': part(EAR, 60, paintEar),
  'triple-tile-tail': part(TAIL, 60, paintTail),
  'triple-tile-paw': part(PAW, 60, paintPaw),
};
