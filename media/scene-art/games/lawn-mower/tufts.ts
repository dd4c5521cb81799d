import type { SkCanvas } from '@shopify/react-native-skia';
import { TUFT } from '@/engine/games/lawn-mower/looks';
import { across, fill, line, shape } from '@/kit/canvas/brush';
import { mix } from '@/kit/numbers/colour';
import { hash01 } from '@/kit/numbers/random';

const ROOT = [30, 82, 34] as const;
const BODY = [74, 142, 50] as const;
const TIP = [172, 214, 92] as const;

/** A thick blade that rises and bows outwards. */
function blade(canvas: SkCanvas, x: number, y: number, toX: number, toY: number, wide: number, tone: number) {
  const [mx, my] = [x + 0.32 * (toX - x), y + 0.72 * (toY - y) - 2];
  const path = shape(
    `M${x - wide} ${y} C${mx - wide} ${my} ${toX - 0.9} ${toY - 0.4} ${toX} ${toY} C${toX + 0.9} ${toY + 0.7} ${mx + 1.15 * wide} ${my + 1} ${x + wide} ${y} Z`,
  );
  const shade = (ink: readonly [number, number, number]) => mix(ink, tone > 0 ? [226, 240, 130] : [22, 70, 34], Math.abs(tone));
  canvas.drawPath(path, line('#1B4A20', 0.8, 0.34));
  canvas.drawPath(
    path,
    across(
      [x, y],
      [toX, toY],
      [
        [0.05, shade(ROOT)],
        [0.5, shade(BODY)],
        [1, shade(TIP)],
      ],
    ),
  );
  // the light on its left side
  canvas.drawPath(shape(`M${x - 0.3 * wide} ${y - 3} Q${mx - 0.5 * wide} ${my} ${toX - 0.3} ${toY + 0.6}`), line('#F2FFC2', 0.6, 0.3));
}

function daisy(canvas: SkCanvas, x: number, y: number, yellow: boolean) {
  canvas.drawCircle(x + 0.8, y + 1.2, 3.6, fill('#173F1C', 0.35, 0.8));
  if (yellow) {
    for (let i = 0; i < 11; i++)
      canvas.drawCircle(x + 2.4 * Math.cos(i * 0.571), y + 2 * Math.sin(i * 0.571), 1.25, fill(i % 2 ? '#FFD23F' : '#F7B92C'));
    canvas.drawCircle(x - 0.3, y - 0.3, 1.9, fill('#FFE47A'));
    return;
  }
  for (let i = 0; i < 9; i++)
    canvas.drawCircle(x + 2.7 * Math.cos(i * 0.698), y + 2.3 * Math.sin(i * 0.698), 1.35, fill(i < 4 ? '#E9EEF2' : '#FFFFFF'));
  canvas.drawCircle(x, y, 1.55, fill('#FFC93C'));
}

/** What a dandelion becomes: a ball of small parachutes. */
function clock(canvas: SkCanvas, x: number, y: number) {
  canvas.drawCircle(x + 0.8, y + 1.4, 5, fill('#173F1C', 0.3, 1));
  canvas.drawCircle(x, y, 5.6, fill('#F4F7F2', 0.62, 0.8));
  for (let i = 0; i < 48; i++) {
    const [turn, far] = [2.4 * i, 5.8 * Math.sqrt((i + 1) / 48)];
    const [toX, toY] = [x + far * Math.cos(turn), y + far * Math.sin(turn)];
    canvas.drawLine(x, y, toX, toY, line('#FFFFFF', 0.4, 0.6));
    canvas.drawCircle(toX, toY, 0.55, fill('#FFFFFF', 0.85));
  }
  canvas.drawCircle(x, y, 0.8, fill('#B9A27E'));
}

export const tufts = {
  width: TUFT.width * TUFT.detail * TUFT.kinds,
  height: TUFT.height * TUFT.detail,
  quality: 82,
  draw(canvas: SkCanvas) {
    canvas.scale(TUFT.detail, TUFT.detail);
    for (let kind = 0; kind < TUFT.kinds; kind++) {
      canvas.save();
      canvas.clipRect({ x: kind * TUFT.width, y: 0, width: TUFT.width, height: TUFT.height }, 1, false);
      canvas.translate(kind * TUFT.width - TUFT.x, -TUFT.y);
      canvas.drawOval({ x: -9, y: -4, width: 19, height: 10 }, fill('#12361A', 0.42, 2));
      const blades = 11;
      for (let i = 0; i < blades; i++) {
        const own = hash01(31 * kind + i);
        // those behind come first
        const turn = (2.4 * i + own + kind) % (2 * Math.PI);
        const order = i / (blades - 1);
        const out = Math.cos(turn) * (7 + 4.5 * own);
        const near = -3.5 + 8.5 * order;
        blade(
          canvas,
          0.32 * out,
          0.4 * near,
          out,
          near - 15.5 - 5 * hash01(7 * kind + i),
          2.05 + 0.8 * own,
          0.07 * (kind % 6) - 0.24 + 0.2 * (hash01(kind + 3 * i) - 0.5),
        );
      }
      if (kind === 8) {
        clock(canvas, -5, -20);
        clock(canvas, 5.5, -23.5);
      } else if (kind >= 6) {
        daisy(canvas, -4, -19.5, kind === 7);
        daisy(canvas, 5, -22, kind === 7);
      }
      canvas.restore();
    }
  },
};
