/*
 * Paints a ladybird in parts and puts her on the cube. The parts are stills in one common box, so
 * that a frame only has to place, turn and fade them. Drawing takes her spot from the tiles,
 * carries it along with a turning layer, then with the pose of the whole cube, and flattens it to
 * the window. It leaves the world as it is, and the stills must not be drawn once they are freed.
 */
import type { SkCanvas, SkPaint } from '@shopify/react-native-skia';
import { around, fill, inside, line, oval, shape } from '@/kit/canvas/brush';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { toRoom, turnPose } from '../../shared/solids/turns';
import { bugAt } from './bug';
import { MELT } from './ending';
import { EYE, seen } from './places';
import type { CubeWorld } from './sim';

/** Seen from above, looking up the window; 1 is half her length. */
const SHELL = shape(
  'M0 -0.62 C0.5 -0.62 0.78 -0.2 0.76 0.18 C0.73 0.66 0.38 0.95 0 1 C-0.38 0.95 -0.73 0.66 -0.76 0.18 C-0.78 -0.2 -0.5 -0.62 0 -0.62Z',
);
/**
 * Only the right half; the left one is the same still mirrored while drawing.
 */
const WING = shape('M0.04 -0.55 C0.55 -0.62 0.8 -0.2 0.78 0.2 C0.75 0.66 0.4 0.95 0.04 1Z');
const BOX = [-1.6, -1.6, 3.2, 3.2] as const;

export type Ladybird = { legs: Still[]; body: Still; shell: Still; wing: Still; shade: Still };

const RED = ['#FF8A70', '#E5432F', '#B2261C', '#7C1713'];

function paintShell(canvas: SkCanvas, half: boolean) {
  const outline = half ? WING : SHELL;
  canvas.drawPath(
    outline,
    around([-0.3, -0.25], 1.35, [
      [0, RED[0]],
      [0.3, RED[1]],
      [0.75, RED[2]],
      [1, RED[3]],
    ]),
  );
  // Clipped to the outline, since the spot in the middle reaches beyond the edge of a single wing.
  inside(canvas, outline, () => {
    for (const [x, y, r] of [
      [0.34, -0.12, 0.15],
      [0.46, 0.4, 0.17],
      [0.16, 0.72, 0.11],
      [0, -0.42, 0.2],
    ])
      for (const side of half ? [1] : [1, -1]) canvas.drawOval(oval(side * x, y, r, 1.1 * r), fill('#2A1512', 0.92, 0.015));
    if (!half) canvas.drawLine(0, -0.6, 0, 1, line('#5E120E', 0.035, 0.8, 0.01));
    canvas.drawOval(oval(-0.27, -0.24, 0.17, 0.1), fill('#FFFFFF', 0.75, 0.05));
  });
}

export function paintLadybird(): Ladybird {
  const legs = [1, -1].map((step) =>
    paintStill(
      BOX,
      (canvas) => {
        for (const side of [1, -1])
          for (let n = 0; n < 3; n++) {
            const y = -0.25 + 0.42 * n;
            // Neighbouring legs swing against each other, and so do the two sides: the outer two
            // of one side go with the middle one of the other. The second still has it all
            // reversed, so swapping the two makes her walk.
            const swing = 0.16 * step * side * (n % 2 ? -1 : 1);
            const [kx, ky] = [side * 0.84, y - 0.06 + 0.12 * (n - 1) + swing];
            canvas.drawLine(side * 0.5, y, kx, ky, line('#1D1110', 0.075));
            canvas.drawLine(kx, ky, kx + side * 0.08, ky + 0.12 * (n - 0.6), line('#1D1110', 0.06));
          }
      },
      46,
    ),
  );
  return {
    legs,
    body: paintStill(
      BOX,
      (canvas) => {
        canvas.drawOval(oval(0, 0.15, 0.6, 0.78), fill('#2A1512'));
        for (const side of [1, -1])
          canvas.drawPath(shape(`M${0.16 * side} -0.95 Q${0.3 * side} -1.25 ${0.48 * side} -1.28`), line('#1D1110', 0.05));
        canvas.drawOval(
          oval(0, -0.72, 0.42, 0.32),
          around([-0.12, -0.85], 0.5, [
            [0, '#6A5550'],
            [0.5, '#2A1A18'],
            [1, '#140B0A'],
          ]),
        );
        for (const side of [1, -1]) canvas.drawOval(oval(0.27 * side, -0.72, 0.1, 0.12), fill('#FBF3E6'));
      },
      46,
    ),
    shell: paintStill(BOX, (canvas) => paintShell(canvas, false), 46),
    wing: paintStill(BOX, (canvas) => paintShell(canvas, true), 46),
    shade: paintStill(BOX, (canvas) => canvas.drawOval(oval(0.12, 0.18, 0.85, 0.95), fill('#2A2340', 0.6, 0.14)), 24),
  };
}

export function freeLadybird({ legs, body, shell, wing, shade }: Ladybird) {
  'worklet';
  for (const { image } of [...legs, body, shell, wing, shade]) image.dispose();
}

export function drawLadybird(canvas: SkCanvas, world: CubeWorld, art: Ladybird, over: SkPaint) {
  'worklet';
  const { bug, tiles, count, layers, axis, pose, size, x, y, lift, end } = world;
  if (!bug) return;
  const place = bugAt(bug, tiles, count);
  // Places lie two apart around the middle: with a count of 3, -2, 0 and 2 become layers 0, 1 and
  // 2.
  const layer = layers[(tiles[bug.tile].at[axis] + count - 1) / 2];
  // her layer carries her: its turn, given as a pose, moves all three ways alike
  const all = [...place.point, ...place.up, ...place.ahead];
  if (layer.at !== 0) turnPose(all, axis === 0 ? 1 : 0, axis === 1 ? 1 : 0, axis === 2 ? 1 : 0, layer.at);
  const point = toRoom(pose, all.slice(0, 3));
  const up = toRoom(pose, all.slice(3, 6));
  const ahead = toRoom(pose, all.slice(6, 9));
  // Seconds since she took off, 0 until a quarter of MELT.waits has gone by in the ending.
  const off = end ? Math.max(0, end.seconds - 0.25 * MELT.waits) : 0;
  // How far the eye stands above the plane of her tile; negative means that she is on a far side.
  // Near the edge she is left out, but in flight she is drawn whichever way she faces.
  const faces = up[2] * EYE - (point[0] * up[0] + point[1] * up[1] + point[2] * up[2]);
  if (faces < 0.25 && !off) return;

  const [sx, sy, near] = seen(point, size);
  const big = (0.6 / count) * size * near;
  // Across her body, from up and ahead. The depth is left out, as the window needs only x and y;
  // that also shortens her on a slanting side.
  const side = [up[1] * ahead[2] - up[2] * ahead[1], up[2] * ahead[0] - up[0] * ahead[2]];
  const flip = side[0] * ahead[1] - side[1] * ahead[0] > 0 ? -1 : 1;
  canvas.save();
  // The square makes her speed up: after one second she is half a size to the left and 1.9 sizes
  // higher.
  canvas.translate(x + sx - 0.5 * size * off * off, y + sy - lift.at * size - 1.9 * size * off * off);
  canvas.concat([-flip * side[0] * big, -ahead[0] * big, 0, -flip * side[1] * big, -ahead[1] * big, 0, 0, 0, 1]);
  const wings = off ? 1 : bug.wings;
  // Open wings leave only a fifth of the shade. The paint is shared, so it must be full again
  // before the legs.
  over.setAlphaf(1 - 0.8 * wings);
  drawStill(canvas, art.shade, over);
  over.setAlphaf(1);
  // Legs change eight times while way goes from 0 to 1: at 0.2 it is the second still, at 0.3 the
  // first. Standing, she keeps the first.
  drawStill(canvas, art.legs[bug.to >= 0 && Math.floor(bug.way * 8) % 2 ? 1 : 0], over);
  drawStill(canvas, art.body, over);
  if (wings > 0.05) {
    for (const half of [1, -1]) {
      canvas.save();
      canvas.scale(half, 1);
      // Turned about a point near her head, so the tail ends part. The mirroring before it makes
      // the same angle open the left wing outwards too.
      canvas.rotate(-38 * wings, 0, -0.5);
      drawStill(canvas, art.wing, over);
      canvas.restore();
    }
  } else drawStill(canvas, art.shell, over);
  canvas.restore();
}
