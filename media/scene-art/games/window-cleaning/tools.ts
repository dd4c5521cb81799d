import type { SkCanvas } from '@shopify/react-native-skia';
import { BLADE } from '@/engine/games/window-cleaning/shipped';
import { block } from '@/engine/shared/outdoors/scenery';
import { across, fill, inside, line, oval, shape } from '@/kit/canvas/brush';
import { rng } from '@/kit/numbers/random';

const RED = { deep: '#A5362B', base: '#E8604C', lit: '#FFA48E' };

/** The squeegee, with its blade at (0, 0) and the finger's place on the handle below. */
export function drawSqueegee(canvas: SkCanvas) {
  const { width, reach } = BLADE;
  const [left, long] = [-width / 2, reach + 46];
  const grip = shape(
    `M-7 -8 H7 L8.5 22 Q14 34 13.5 56 L12 ${long - 13} Q11 ${long} 0 ${long} T-12 ${long - 13} L-13.5 56 Q-14 34 -8.5 22Z`,
  );
  canvas.save();
  canvas.translate(7, 11);
  canvas.drawPath(grip, fill('#101828', 0.34, 5));
  canvas.drawPath(block(left, -16, width, 18, 7), fill('#101828', 0.36, 5));
  canvas.restore();
  canvas.drawPath(
    block(left + 2, -4, width - 4, 9, 2),
    across(
      [0, -4],
      [0, 5],
      [
        [0, '#14201C'],
        [0.6, '#33473F'],
        [0.8, '#6E8A7E'],
        [1, '#20302A'],
      ],
    ),
  );
  canvas.drawPath(
    grip,
    across(
      [-14, 0],
      [14, 0],
      [
        [0, RED.base],
        [0.24, RED.lit],
        [0.46, RED.base],
        [1, RED.deep],
      ],
    ),
  );
  for (let n = 0; n < 6; n++) {
    const y = reach - 22 + 9 * n;
    canvas.drawLine(-7, y, 7, y, line(RED.deep, 2.6, 0.6));
    canvas.drawLine(-7, y + 1.7, 7, y + 1.7, line(RED.lit, 0.9, 0.6));
  }
  canvas.drawPath(
    block(left, -21, width, 20, 8),
    across(
      [0, -21],
      [0, -1],
      [
        [0, RED.lit],
        [0.24, RED.base],
        [0.68, RED.base],
        [1, RED.deep],
      ],
    ),
  );
  canvas.drawPath(block(left + 9, -18, 0.62 * width, 3, 1.5), fill('#FFFFFF', 0.6));
  canvas.drawPath(
    block(-14, -24, 28, 32, 9),
    across(
      [-14, -24],
      [14, 8],
      [
        [0, RED.lit],
        [0.34, RED.base],
        [1, RED.deep],
      ],
    ),
  );
  canvas.drawPath(block(-9, -21, 11, 4, 2), fill('#FFFFFF', 0.55));
}

/** A thick sponge, seen from above, around (0, 0). */
export function drawSponge(canvas: SkCanvas, size: number) {
  const [w, h] = [1.5 * size, size];
  const outline = block(-w / 2, -h / 2, w, h, 0.26 * size);
  canvas.drawPath(block(-w / 2 + 5, -h / 2 + 9, w, h, 0.26 * size), fill('#101828', 0.36, 5));
  canvas.drawPath(
    block(-w / 2, -h / 2 + 4, w, h, 0.26 * size),
    across(
      [0, 0],
      [0, h / 2 + 4],
      [
        [0, '#7DBE93'],
        [1, '#3F8060'],
      ],
    ),
  );
  canvas.drawPath(
    outline,
    across(
      [-w / 2, -h / 2],
      [w / 3, h / 2],
      [
        [0, '#FFE88E'],
        [0.5, '#FBCB57'],
        [1, '#E09A34'],
      ],
    ),
  );
  const rand = rng(4);
  inside(canvas, outline, () => {
    for (let n = 0; n < 60; n++) {
      const [x, y, r] = [(rand() - 0.5) * 0.92 * w, (rand() - 0.5) * 0.86 * h, 0.6 + 2.4 * rand() ** 2];
      canvas.drawOval(oval(x, y, r, 0.78 * r), fill('#A8661A', 0.42));
      canvas.drawOval(oval(x + 0.25 * r, y + 0.5 * r, 0.8 * r, 0.4 * r), fill('#FFF4C4', 0.55));
    }
  });
  canvas.drawPath(block(-w / 2 + 1.5, -h / 2 + 1.5, w - 3, h - 3, 0.24 * size), line('#FFF8D8', 1.4, 0.5));
}

/** A folded cloth around (0, 0). */
export function drawCloth(canvas: SkCanvas, size: number) {
  const [w, h] = [1.5 * size, 1.16 * size];
  const cloth = shape(
    `M${-0.48 * w} ${-0.42 * h} Q${-0.2 * w} ${-0.53 * h} ${0.1 * w} ${-0.46 * h} T${0.49 * w} ${-0.4 * h} Q${0.53 * w} ${-0.05 * h} ${0.47 * w} ${0.4 * h} Q${0.2 * w} ${0.53 * h} ${-0.08 * w} ${0.45 * h} T${-0.48 * w} ${0.42 * h} Q${-0.53 * w} ${0.05 * h} ${-0.48 * w} ${-0.42 * h}Z`,
  );
  canvas.save();
  canvas.translate(5, 9);
  canvas.drawPath(cloth, fill('#101828', 0.34, 5));
  canvas.restore();
  canvas.drawPath(
    cloth,
    across(
      [-w / 2, -h / 2],
      [w / 2, h / 2],
      [
        [0, '#E4F2FA'],
        [0.45, '#A5CDE6'],
        [1, '#6596BC'],
      ],
    ),
  );
  inside(canvas, cloth, () => {
    for (let n = -9; n < 10; n++) {
      canvas.drawLine(n * 0.06 * w, -h, n * 0.06 * w + 0.03 * w, h, line('#3E7098', 0.8, 0.13));
      canvas.drawLine(-w, n * 0.07 * h, w, n * 0.07 * h + 0.03 * h, line('#FFFFFF', 0.8, 0.2));
    }
    canvas.drawPath(shape(`M${-0.5 * w} ${0.27 * h} Q0 ${0.4 * h} ${0.5 * w} ${0.24 * h}`), line('#FFFFFF', 4, 0.8));
    canvas.drawPath(shape(`M${-0.5 * w} ${0.36 * h} Q0 ${0.49 * h} ${0.5 * w} ${0.33 * h}`), line('#E8604C', 2.4, 0.7));
    canvas.drawPath(
      shape(
        `M${-0.16 * w} ${-0.5 * h} Q${-0.1 * w} ${-0.1 * h} ${-0.24 * w} ${0.5 * h} M${0.2 * w} ${-0.5 * h} Q${0.16 * w} 0 ${0.28 * w} ${0.5 * h}`,
      ),
      line('#2F5F86', 7, 0.16, 3),
    );
    canvas.drawPath(
      shape(
        `M${-0.12 * w} ${-0.5 * h} Q${-0.06 * w} ${-0.1 * h} ${-0.2 * w} ${0.5 * h} M${0.24 * w} ${-0.5 * h} Q${0.2 * w} 0 ${0.32 * w} ${0.5 * h}`,
      ),
      line('#FFFFFF', 4, 0.3, 2),
    );
  });
}
