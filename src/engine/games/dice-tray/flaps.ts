/*
 * Paints the nine numbered boards once as still pictures, and then places these in each frame by a
 * matrix instead of drawing the wood again. A flap's `at` is its only moving part: it sets how far
 * the board has fallen, and from that follow its upward direction, its shadow and the visible
 * edge. Boards are drawn with the foot at zero and the top at `-high`, so they turn about the
 * foot.
 */
import { type SkCanvas, Skia, type SkPaint, type SkTypeface } from '@shopify/react-native-skia';
import { across, fill, inside, line, shape } from '@/kit/canvas/brush';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { textWidth } from '@/kit/canvas/textWidth';
import { hash01 } from '@/kit/numbers/random';
import { FLAP, FLAPS, flapTurn, LOOK, RIM } from './places';
import type { Tray } from './tray';

export type FlapArt = { faces: Still[]; body: Still; shade: Still };

const { wide, high } = FLAP;
/**
 * Left, top, width and height, with 0.1 to spare on each side of the board.
 */
const BOX = [-wide / 2 - 0.1, -high - 0.1, wide + 0.2, high + 0.2] as const;
const r = 0.3;
/** A small board with a round top, standing on its edge. */
const BOARD = shape(
  `M${-wide / 2} 0 V${-high + 2 * r} Q${-wide / 2} ${-high} ${-wide / 2 + 2 * r} ${-high} H${wide / 2 - 2 * r} Q${wide / 2} ${-high} ${wide / 2} ${-high + 2 * r} V0Z`,
);

function paintFace(canvas: SkCanvas, n: number, typeface: SkTypeface) {
  canvas.drawPath(
    BOARD,
    across(
      [-0.5, -high],
      [0.5, 0],
      [
        [0, '#F0CFA2'],
        [0.5, '#E0B582'],
        [1, '#C99765'],
      ],
    ),
  );
  inside(canvas, BOARD, () => {
    // each was sawn from another place of the same trunk
    for (let k = 0; k < 11; k++) {
      // Eleven lines at steps of a tenth of the width, each moved by less than a step, so they
      // keep their order. The flap's number goes into the hash, so a flap gets the same grain
      // whenever it is painted.
      const x = -wide / 2 + (k + 0.8 * hash01(9 * n + k)) * (wide / 10);
      const bow = 0.22 * (hash01(n + 40) - 0.5);
      canvas.drawPath(
        shape(`M${x} 0.1 Q${x + bow + 0.06 * (hash01(k + n) - 0.5)} ${-high / 2} ${x + 0.1 * (hash01(3 * k + n) - 0.5)} ${-high - 0.1}`),
        line('#9C6238', 0.02 + 0.035 * hash01(5 * k + n), 0.16 + 0.3 * hash01(7 * k + 3 * n), 0.008),
      );
    }
    canvas.drawPath(BOARD, line('#FFF1D8', 0.1, 0.75, 0.025));
    canvas.translate(-0.06, -0.06);
    canvas.drawPath(BOARD, line('#7A4526', 0.07, 0.35, 0.03));
    canvas.translate(0.06, 0.06);
  });
  // the widths of letters come in whole units
  const font = Skia.Font(typeface, 124);
  const text = `${n + 1}`;
  const x = -textWidth(font, text) / 2;
  // At a hundredth of its size the font of 124 is 1.24 units high, and the offsets below count in
  // hundredths: -60 is 0.6 above the foot.
  canvas.save();
  canvas.scale(0.01, 0.01);
  // burnt in: dark, with light on its lower edge
  canvas.drawText(text, x + 3.5, -56, fill('#FFF4DF', 0.8), font);
  canvas.drawText(text, x, -60, fill('#4A2616', 0.95), font);
  canvas.restore();
}

export const paintFlaps = (typeface: SkTypeface, size: number): FlapArt => ({
  faces: Array.from({ length: FLAPS }, (_, n) => paintStill(BOX, (canvas) => paintFace(canvas, n, typeface), 3 * size)),
  body: paintStill(
    BOX,
    (canvas) => {
      canvas.drawPath(BOARD, fill('#9A6238'));
      canvas.drawPath(BOARD, line('#B98050', 0.08, 0.6, 0.02));
    },
    2 * size,
  ),
  shade: paintStill([-wide, -high - 0.5, 2 * wide, high + 1], (canvas) => canvas.drawPath(BOARD, fill('#0D2119', 0.42, 0.12)), size),
});

/** Lays a flat picture into the room: its ways to the right and up, as seen from above. */
function lay(canvas: SkCanvas, still: Still, x: number, y: number, size: number, right: number[], up: number[], over: SkPaint) {
  'worklet';
  canvas.save();
  // The picture's own second axis points down, hence the minus: its top at (0, -high) lands `size
  // * high` along `up` from the foot.
  canvas.concat([size * right[0], -size * up[0], x, size * right[1], -size * up[1], y, 0, 0, 1]);
  drawStill(canvas, still, over);
  canvas.restore();
}

export function drawFlaps(canvas: SkCanvas, { x, y, size, flaps }: Tray, art: FlapArt, over: SkPaint) {
  'worklet';
  over.setAlphaf(1);
  // All shadows first, then all boards, or a shadow would darken the flap painted before it.
  for (let pass = 0; pass < 2; pass++) {
    for (let number = 0; number < FLAPS; number++) {
      const turn = flapTurn(number);
      const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
      // From 0, standing, to 1, a quarter turn outwards. Standing gives `up` = [0, -LOOK.flat],
      // straight up the canvas; lying gives [cos, sin * LOOK.down], away from the middle along the
      // ground.
      const fall = (flaps[number].at * Math.PI) / 2;
      const [rises, leans] = [Math.cos(fall), Math.sin(fall)];
      const right = [-sin, cos * LOOK.down];
      const up = [leans * cos, leans * sin * LOOK.down - rises * LOOK.flat];
      const footX = x + RIM.middle * cos * size;
      const footY = y + (RIM.middle * sin * LOOK.down - 0.78 * LOOK.flat) * size;
      if (pass === 0) {
        // The shadow lies on the ground even when the board stands, drifting by 0.58 and -0.4 for
        // its height as those of the dice do. When the board lies flat, it runs the same way as
        // `up`.
        const fallen = [up[0] + 0.58 * rises, (leans * sin - 0.4 * rises) * LOOK.down];
        lay(canvas, art.shade, footX + 0.1 * size, footY + 0.25 * size * leans, size, right, fallen, over);
        continue;
      }
      // its back, seen through its thickness
      const back = [FLAP.thick * rises * cos, FLAP.thick * (rises * sin * LOOK.down + leans * LOOK.flat)];
      // Two copies of the body, at full and at half thickness behind the face, close the gap that
      // would show between back and front.
      lay(canvas, art.body, footX + back[0] * size, footY + back[1] * size, size, right, up, over);
      lay(canvas, art.body, footX + 0.5 * back[0] * size, footY + 0.5 * back[1] * size, size, right, up, over);
      lay(canvas, art.faces[number], footX, footY, size, right, up, over);
    }
  }
}
