/*
 * Moves and draws the moth, whose whole state is in `world.moth`. `sendMoth` sets a target, and
 * `startle` picks one and passes it on; `stepMoth` then flies there bit by bit, or keeps circling
 * the flame while the candle is lit. `drawMoth` reads the result and changes nothing in it, using
 * the half moth from `paintWing` twice. Places are in cells from the middle of the board, so rows
 * beyond -4 lie on the frame or outside.
 */
import { type SkCanvas, Skia, type SkPaint } from '@shopify/react-native-skia';
import { across, fill, inside, line, shape } from '@/kit/canvas/brush';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { turnBetween } from '@/kit/numbers/motion';
import { clamp, hash01 } from '@/kit/numbers/random';
import { LOW } from './looks';
import { heightOf } from './place';
import type { World } from './world';

/** It comes with the first warmth, sits where nothing lies, and makes way for a shadow. Places are in cells, as on the board. */
export type Moth = {
  /**
   * Until this is true, the moth is neither moved nor drawn.
   */
  here: boolean;
  x: number;
  z: number;
  /**
   * Where it is bound for; once landed it may be up to 0.06 cells off.
   */
  toX: number;
  toZ: number;
  /** How high it flies, from 0 to 1. */
  up: number;
  /**
   * In radians, where 0 heads up the screen and a quarter turn heads right.
   */
  turn: number;
  /**
   * Runs on by 9 a second in flight and drives the wings.
   */
  beat: number;
  flying: boolean;
};

/**
 * One that is not here yet waits beyond the upper right corner, so its first flight leads in from
 * outside. One that is here sits on the upper frame.
 */
export const newMoth = (here: boolean): Moth => ({
  here,
  x: here ? 3 : 7,
  z: here ? -4.45 : -7,
  toX: 3,
  toZ: -4.45,
  up: 0,
  turn: 0.5,
  beat: 0,
  flying: false,
});

export function sendMoth(world: World, x: number, z: number) {
  'worklet';
  const { moth } = world;
  moth.toX = x;
  moth.toZ = z;
  moth.here = true;
  // Less than 0.2 cells is not worth a new flight, though one under way goes on to the new target.
  if (Math.hypot(moth.x - x, moth.z - z) < 0.2) return;
  // A change of target in mid-flight sends no second `flutter`.
  if (!moth.flying) world.events.push({ what: 'flutter' });
  moth.flying = true;
  // With `still` set it is there at once, and no flight is left for `stepMoth`.
  if (!world.still) return;
  moth.x = x;
  moth.z = z;
  moth.flying = false;
}

/** Looks for a free cell away from the hand; on a full board it takes the frame. */
export function startle(world: World) {
  'worklet';
  const { moth, board, held } = world;
  const from = Math.floor(64 * hash01(world.seconds + moth.x));
  for (let n = 0; n < 64; n++) {
    // 29 and 64 share no factor, so the 64 steps visit each cell once, from a start that varies
    // with time.
    const cell = (from + 29 * n) % 64;
    const [x, z] = [(cell % 8) - 3.5, Math.floor(cell / 8) - 3.5];
    // Passes over cells with wax and those within 2 cells of where it sits, so that it visibly
    // moves away.
    if (board[cell] || world.molten[cell] || Math.hypot(x - moth.x, z - moth.z) < 2) continue;
    // The circle to avoid is centred 2.5 rows above the held piece.
    if (held && Math.hypot(x - held.x, z - held.z + 2.5) < 3.5) continue;
    return sendMoth(world, x, z);
  }
  sendMoth(world, 7 * hash01(from) - 3.5, -4.45);
}

export function stepMoth(world: World, dt: number) {
  'worklet';
  const { moth, held, tray, place, lit } = world;
  if (!moth.here) return;
  const { candle, cell } = place;
  // The target moves on with each step and `flying` is set again, so it does not land while the
  // candle burns.
  if (lit && !world.still) {
    // nobody can keep it from the flame
    const round = 0.9 * world.seconds;
    moth.toX = (candle.x - place.x) / cell + 1.5 * Math.cos(round) - 0.5;
    moth.toZ = (candle.y - heightOf(world, candle.high) - place.y) / (cell * LOW) - 1.1 + 0.8 * Math.sin(1.7 * round);
    moth.flying = true;
  }
  const piece = held && tray[held.which];
  const spot = Math.floor(moth.toZ + 4) * 8 + Math.floor(moth.toX + 4);
  // The range check has to come with the lookup: on the frame, at row -4.45, `spot` belongs to no
  // cell of the board. While something is meant, the moth may stay on a block.
  const covered = Math.abs(moth.toZ) < 4 && Math.abs(moth.toX) < 4 && world.board[spot] && !world.meant;
  const shaded = piece && piece.up > 0.5 && Math.hypot(piece.x - moth.toX, piece.z - moth.toZ) < 1.5;
  if (!lit && !moth.flying && (covered || shaded)) startle(world);
  if (!moth.flying) {
    // The share depends on `dt`, so the pace is the same at any frame rate: 0.1 seconds take away
    // about 59 percent of the height.
    moth.up += (0 - moth.up) * (1 - Math.exp(-9 * dt));
    // Such easing never quite reaches 0, and `resting` waits for exactly that.
    if (moth.up < 0.01) moth.up = 0;
    return;
  }
  const [dx, dz] = [moth.toX - moth.x, moth.toZ - moth.z];
  const far = Math.hypot(dx, dz);
  // Height follows the way left, so it sinks within the last cell.
  moth.up += (clamp(far, 0, 1) - moth.up) * (1 - Math.exp(-6 * dt));
  moth.beat += dt * 9;
  // At 1 cell away it makes 3.6 cells a second, and from 2.4 cells on 6.68. The cap at `far` keeps
  // it from overshooting.
  const go = Math.min(far, (1.4 + 2.2 * Math.min(far, 2.4)) * dt);
  // it never flies straight
  const side = 2.6 * Math.sin(5.3 * world.seconds) * Math.min(1, far) * dt;
  // Guards the divisions by `far`. The sway goes at right angles to the way and fades in the last
  // cell, so that it can still land.
  if (far > 0.001) {
    moth.x += (dx / far) * go - (dz / far) * side;
    moth.z += (dz / far) * go + (dx / far) * side;
    const wanted = Math.atan2(dx, -dz) + 0.5 * Math.sin(4 * world.seconds);
    moth.turn += turnBetween(moth.turn, wanted) * (1 - Math.exp(-5 * dt));
  }
  if (lit || far > 0.06) return;
  moth.flying = false;
}

const FORE = shape('M0.03 -0.16 C0.22 -0.42 0.66 -0.62 0.96 -0.5 C1 -0.3 0.86 -0.02 0.6 0.1 C0.36 0.16 0.12 0.08 0.03 0.02Z');
const HIND = shape('M0.03 -0.02 C0.3 0 0.62 0.12 0.66 0.34 C0.64 0.56 0.4 0.66 0.22 0.54 C0.1 0.44 0.04 0.24 0.03 0.1Z');

/** The right half of it; the left one is the same. */
export const paintWing = (dark: boolean) =>
  paintStill(
    [-0.15, -0.8, 1.2, 1.6],
    (canvas) => {
      const [pale, brown, deep] = dark ? ['#D9C6A6', '#7A5138', '#2E1C14'] : ['#F7E9CC', '#A8744A', '#4E2F1C'];
      const dust = (toX: number, toY: number) =>
        across(
          [0, 0],
          [toX, toY],
          [
            [0, brown],
            [0.35, pale],
            [0.72, pale],
            [1, brown],
          ],
        );
      for (const [wing, paint] of [
        [HIND, dust(0.55, 0.5)],
        [FORE, dust(0.95, -0.35)],
      ] as const) {
        // The hind wing comes first in the list, so the fore wing covers its edge.
        canvas.drawPath(wing, paint);
        inside(canvas, wing, () => {
          for (const [radius, ink, wide] of [
            [0.5, deep, 0.035],
            [0.56, pale, 0.05],
            [0.84, deep, 0.03],
            [0.9, brown, 0.05],
          ] as const)
            canvas.drawOval(Skia.XYWHRect(-radius, -radius, 2 * radius, 2 * radius), line(ink, wide, 0.6, 0.008));
          for (let n = 0; n < 9; n++) canvas.drawLine(0.04, -0.03, 1.1, -0.75 + 0.17 * n, line(deep, 0.008, 0.35));
        });
        canvas.drawPath(wing, line(deep, 0.022, 0.75));
      }
      canvas.drawCircle(0.42, -0.25, 0.075, fill(deep));
      canvas.drawCircle(0.42, -0.25, 0.045, fill('#E59A4E'));
      canvas.drawCircle(0.405, -0.27, 0.014, fill('#FFFFFF', 0.9));
      // half of its body, in fur, and a feathered feeler
      canvas.drawOval(Skia.XYWHRect(-0.085, -0.2, 0.17, 0.6), fill(brown));
      for (let n = 0; n < 7; n++) canvas.drawLine(0, -0.12 + 0.075 * n, 0.085, -0.09 + 0.075 * n, line(n % 2 ? deep : pale, 0.022, 0.75));
      canvas.drawCircle(0, -0.22, 0.1, fill(pale));
      canvas.drawCircle(0.05, -0.29, 0.022, fill('#1B1210'));
      const feeler = shape('M0.03 -0.3 C0.08 -0.45 0.18 -0.52 0.26 -0.54');
      canvas.drawPath(feeler, line(deep, 0.018));
      for (let n = 0; n < 5; n++)
        canvas.drawLine(0.06 + 0.04 * n, -0.38 - 0.035 * n, 0.13 + 0.04 * n, -0.36 - 0.03 * n, line(deep, 0.012, 0.8));
    },
    90,
  );

export function drawMoth(canvas: SkCanvas, { moth, place, board, still, flame }: World, wing: Still, shade: Still, over: SkPaint) {
  'worklet';
  if (!moth.here) return;
  const { cell } = place;
  // On a block it sits a quarter of a cell higher; the range check keeps the lookup on the board.
  const on = Math.abs(moth.x) < 4 && Math.abs(moth.z) < 4 && board[Math.floor(moth.z + 4) * 8 + Math.floor(moth.x + 4)] ? 0.25 : 0;
  const size = 0.62 * cell * (1 + 0.25 * moth.up);
  const [x, y] = [place.x + moth.x * cell, place.y + (moth.z * LOW - on - 0.7 * moth.up) * cell];
  // in the air its wings beat; at rest they lie a little apart
  const open = moth.up > 0.05 && !still ? 0.35 + 0.65 * Math.abs(Math.cos(moth.beat * 2.4)) : 0.86;
  canvas.save();
  // The higher it flies, the farther its shadow slides away and, below, the paler it gets.
  canvas.translate(x + (0.06 + 0.4 * moth.up) * cell, y + (0.1 + 0.9 * moth.up) * cell);
  canvas.scale((open * size) / 26, size / 36);
  canvas.translate(-32, -32);
  over.setAlphaf((0.5 - 0.25 * moth.up) * (1 - flame));
  drawStill(canvas, shade, over);
  // The same paint draws the wings next, so the shadow's alpha must not stay in it.
  over.setAlphaf(1);
  canvas.restore();
  for (const side of [-1, 1]) {
    canvas.save();
    canvas.translate(x, y);
    canvas.rotate((moth.turn * 180) / Math.PI, 0, 0);
    // A negative width mirrors the half, and `open` narrows it across the body only.
    canvas.scale(side * open * size, size);
    drawStill(canvas, wing, over);
    canvas.restore();
  }
}
