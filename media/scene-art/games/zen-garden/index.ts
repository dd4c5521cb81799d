import type { SkCanvas } from '@shopify/react-native-skia';
import { DETAIL, SHEET, THINGS, type Thing } from '@/engine/games/zen-garden/pictures';
import { candle } from './candle';
import { petal } from './petal';
import { sand } from './sand';
import { sparrow } from './sparrow';
import { shade, stone } from './stones';
import { head, plank, pole } from './wood';

const PAINTED: Record<Thing, (canvas: SkCanvas) => void> = {
  stone0: (canvas) => stone(canvas, { radius: 39, seed: 1.7, flat: 0.95, rock: [0.37, 0.365, 0.36] }),
  stone1: (canvas) => stone(canvas, { radius: 23, seed: 4.2, flat: 0.92, rock: [0.66, 0.635, 0.6] }),
  stone2: (canvas) => stone(canvas, { radius: 15, seed: 2.9, flat: 0.88, rock: [0.5, 0.47, 0.44] }),
  stone3: (canvas) => stone(canvas, { radius: 32, seed: 5.6, flat: 1.04, rock: [0.45, 0.455, 0.46] }),
  stone4: (canvas) => stone(canvas, { radius: 17, seed: 0.6, flat: 0.93, rock: [0.8, 0.775, 0.73] }),
  shade,
  candle: (canvas) => candle(canvas, false),
  lit: (canvas) => candle(canvas, true),
  petal0: (canvas) => petal(canvas, 0),
  petal1: (canvas) => petal(canvas, 1),
  petal2: (canvas) => petal(canvas, 2),
  bird: (canvas) => sparrow(canvas, false),
  wings: (canvas) => sparrow(canvas, true),
  rake: (canvas) => head(canvas, 'rake'),
  wide: (canvas) => head(canvas, 'wide'),
  fine: (canvas) => head(canvas, 'fine'),
  board: (canvas) => head(canvas, 'board'),
  pole,
  plank,
};

const things = {
  width: SHEET.width * DETAIL,
  height: SHEET.height * DETAIL,
  quality: 82,
  draw(canvas: SkCanvas) {
    canvas.scale(DETAIL, DETAIL);
    for (const [name, paint] of Object.entries(PAINTED)) {
      const { x, y, atX, atY } = THINGS[name as Thing];
      canvas.save();
      canvas.translate(x + atX, y + atY);
      paint(canvas);
      canvas.restore();
    }
  },
};

export const pictures = { 'zen-garden': things, ...sand };
