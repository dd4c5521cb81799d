import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, around, evenly, fill, line, oval, shape } from '@/kit/canvas/brush';
import { drawSoft } from '@/kit/canvas/soft';
import { drawStamp, paintStill, type Still } from '@/kit/canvas/still';
import { hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { putTint } from '../../shared/atlas/tints';
import type { LakeArt } from './art';
import { boatAt, fishAt, hisPen, hisTip, isOut, middleOf } from './company';
import { kindOf, LATER, type Lake, overThere, type Place } from './world';

// Who comes over the lake, and how it looks. Light falls on them from sparklers alone.

/** A carp from the side, looking to the right. */
export const paintFish = (): Still =>
  paintStill([-42, -22, 84, 44], (canvas) => {
    const body = shape(
      'M38 2C30 -12 8 -17 -12 -9C-18 -6 -22 -4 -26 -2L-40 -14C-37 -5 -37 5 -40 14L-26 4C-12 14 14 16 30 9C34 7 37 5 38 2Z',
    );
    canvas.drawPath(shape('M-4 -11C2 -21 12 -20 16 -12Z'), fill('#D8743E'));
    canvas.drawPath(shape('M6 9C2 19 -6 20 -10 17C-8 12 -4 9 0 8Z'), fill('#C25F38'));
    canvas.drawPath(body, across([0, -16], [0, 15], evenly(['#FFC987', '#F08A4B', '#A9483C'])));
    canvas.save();
    canvas.clipPath(body, 1, true);
    for (let n = 0; n < 22; n++) {
      const [x, y] = [-20 + 8 * (n % 6) + 4 * (Math.floor(n / 6) % 2), -9 + 6 * Math.floor(n / 6)];
      canvas.drawPath(shape(`M${x} ${y - 3}a4 4 0 0 1 0 6`), line('#FFE2B0', 0.9, 0.5));
    }
    canvas.drawOval(oval(2, -12, 24, 4.5), fill('#FFF3D8', 0.6, 2.4));
    canvas.restore();
    canvas.drawCircle(28, -1.5, 2.5, fill('#2A1830'));
    canvas.drawCircle(27.2, -2.4, 0.8, fill('#FFFFFF'));
  });

/** He sits in his boat and holds up a wire; 0, 0 is the water below the middle. */
export const paintBoat = (): Still =>
  paintStill(
    [-80, -86, 160, 104],
    (canvas) => {
      const warm = '#FFB36B';
      // his far arm and an oar
      canvas.drawPath(shape('M20 -44L58 -12L74 2'), line('#4A2E48', 3.2));
      canvas.drawPath(shape('M66 -5l14 10l-5 4l-13 -10Z'), fill('#5A3A50'));
      // coat, scarf, head, hat
      canvas.drawPath(
        shape('M-12 -10C-16 -34 -8 -50 6 -50C20 -50 26 -32 24 -10Z'),
        across([-14, 0], [26, 0], evenly(['#A9627A', '#6C3F63', '#3C2546'])),
      );
      canvas.drawPath(shape('M-6 -46C0 -40 12 -40 18 -46L16 -52H-4Z'), across([-6, 0], [18, 0], evenly(['#F2A65A', '#B85C48'])));
      canvas.drawCircle(5, -60, 11.5, around([0, -64], 18, evenly(['#FFD9B0', '#D58E74', '#7E4A58'])));
      canvas.drawPath(
        shape('M-9 -63C-9 -78 18 -80 18 -62C8 -67 0 -67 -9 -63Z'),
        across([-9, -78], [18, -62], evenly(['#7C5C8E', '#3B2A50'])),
      );
      canvas.drawCircle(5, -77, 3.4, fill('#F2A65A'));
      canvas.drawCircle(-1.5, -60, 1.3, fill('#2A1830'));
      canvas.drawCircle(6, -60, 1.3, fill('#2A1830'));
      canvas.drawPath(shape('M-1 -55.500Q2.500 -52.500 6 -55.500'), line('#2A1830', 1.1));
      // the arm that holds up the wire
      canvas.drawPath(shape('M-4 -40Q-20 -42 -29 -54'), line('#8A4E6C', 8));
      canvas.drawCircle(-30, -56, 4.6, fill('#F2BE98'));
      // the hull, round as a nutshell
      const hull = shape('M-68 -16C-40 -9 40 -9 68 -18C64 4 44 10 0 10C-42 10 -62 4 -68 -16Z');
      canvas.drawPath(hull, across([-60, -16], [40, 14], evenly(['#B5694E', '#7A4246', '#3A2238'])));
      canvas.drawPath(shape('M-68 -16C-40 -9 40 -9 68 -18'), line(warm, 2.2, 0.8));
      canvas.drawPath(shape('M-60 -6C-36 0 36 0 60 -8'), line('#2A1830', 1, 0.4));
    },
    3,
  );

/** How a finished picture flies: where its middle is, how small it has become, and how far its wings are open. */
export function flightOf({ turns, place, seconds }: Lake) {
  'worklet';
  const middle = middleOf(place);
  const t = Math.max(0, turns.gone);
  const lifts = smoothstep(0, 0.16, t);
  const far = smoothstep(0.1, 1, t);
  const wings = place.still ? 1 : lerp(1, 0.32 + 0.68 * Math.abs(Math.cos(5.2 * seconds)), lifts);
  const sway = lifts * 46 * place.scale * Math.sin(9 * t) * (1 - far);
  return {
    x: middle.x,
    y: middle.y,
    toX: lerp(middle.x, place.himX - 40 * place.scale, far) + sway,
    toY: lerp(middle.y, place.shore - 74 * place.scale, far) - 24 * lifts * Math.sin(14 * t) * (1 - far),
    size: lerp(1, 0.1, far),
    wings,
    light: 1 - smoothstep(0.86, 1, t),
  };
}

/** His light up in the sky, where both write. */
export function drawPen(canvas: SkCanvas, lake: Lake, art: LakeArt) {
  'worklet';
  const pen = kindOf(lake.evening) === 'turns' ? hisPen(lake) : undefined;
  if (!pen) return;
  const { scale } = lake.place;
  drawSoft(canvas, pen.x, pen.y, 62 * scale, 0.7, art.glow);
  putTint(art.lights, 5, pen.x, pen.y, 0.5 * scale, 1, 1, 0.94, 0.78);
}

function drawFish(canvas: SkCanvas, x: number, y: number, turn: number, side: number, size: number, { fish, paint }: LakeArt) {
  'worklet';
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate((turn * 180) / Math.PI, 0, 0);
  // one that looks to the left is no fish on its back
  canvas.scale(size, side * size);
  paint.setAlphaf(1);
  drawStamp(canvas, fish, 0, 0, 1, paint);
  canvas.restore();
}

/** A fish goes through the ring, and four seconds later a small one through his. */
export function drawFishes(canvas: SkCanvas, lake: Lake, art: LakeArt) {
  'worklet';
  const { fishes, place, seconds } = lake;
  const { scale } = place;
  for (const fish of fishes) {
    if (fish.t > 0 && fish.t < 1) {
      const { x, y, turn } = fishAt(fish, scale);
      drawSoft(canvas, x, y, 60 * fish.size * scale, 0.4, art.warm);
      drawFish(canvas, x, y, turn, fish.side, fish.size * scale, art);
    }
    const t = fish.t - LATER / 1.25;
    if (t <= 0 || t >= 1) continue;
    const { x, y, turn } = fishAt({ ...fish, t }, scale);
    const there = overThere(place, x, y, seconds);
    drawFish(canvas, there.x, Math.min(there.y, place.shore + 6), turn, fish.side, 0.24 * fish.size * scale, art);
  }
}

/** He in his boat, with a wire that wants fire. */
export function drawBoat(canvas: SkCanvas, lake: Lake, art: LakeArt) {
  'worklet';
  if (kindOf(lake.evening) !== 'guest' || !isOut(lake)) return;
  const { paint, shade } = art;
  const { boat } = lake;
  const { x, y, size, turn } = boatAt(lake);
  const tip = hisTip(lake);
  drawSoft(canvas, x, y + 10 * size, 84 * size, 0.5, shade);
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate((turn * 180) / Math.PI, 0, 0);
  canvas.scale(size, size);
  paint.setAlphaf(1);
  drawStamp(canvas, art.boat, 0, 0, 1, paint);
  canvas.restore();
  const [handX, handY] = [x - 30 * size, y - 56 * size];
  art.wire.setStrokeWidth(Math.max(0.8, 2.2 * size));
  art.coat.setStrokeWidth(Math.max(1, 5.2 * size));
  canvas.drawLine(handX, handY, tip.x, tip.y, art.wire);
  canvas.drawLine(lerp(handX, tip.x, 0.3), lerp(handY, tip.y, 0.3), tip.x, tip.y, art.coat);
  art.wire.setStrokeWidth(2.2);
  art.coat.setStrokeWidth(5.2);
  if (!boat.lit) {
    // it reddens, and hopes
    drawSoft(canvas, tip.x, tip.y, (16 + 20 * boat.warm) * size, 0.25 + 0.7 * boat.warm, art.warm);
    return;
  }
  drawSoft(canvas, tip.x, tip.y, 104 * size, 0.6, art.glow);
  const beat = Math.floor(16 * lake.seconds);
  putTint(art.lights, 5, tip.x, tip.y, 0.7 * size, 1, 1, 0.95, 0.8);
  for (let n = 0; n < 26; n++) {
    const way = 0.9 * n + 11 * hash01(beat + n);
    const far = (10 + 44 * hash01(beat + 3 * n)) * size;
    putTint(
      art.lights,
      n % 3 ? 3 : 4,
      tip.x + far * Math.cos(way),
      tip.y + far * Math.sin(way),
      (n % 3 ? 0.5 : 0.7) * size,
      0.9,
      1,
      0.85,
      0.55,
      way,
    );
  }
}

/** It can only do circles yet. */
export function putChild(lake: Lake, { lights }: LakeArt) {
  'worklet';
  const { child, his, place, seconds } = lake;
  if (!child || his < 0.02) return;
  const { scale } = place;
  for (let n = 0; n < 14; n++) {
    const turn = (place.still ? 1 : 4.6 * seconds) - 0.34 * n;
    const [x, y] = [place.himX - 28 * scale + 7 * scale * Math.cos(turn), place.shore - 17 * scale + 7 * scale * Math.sin(turn)];
    putTint(lights, n ? 0 : 5, x, y, (n ? 0.42 : 0.2) * scale, his * (1 - n / 14), 1, 0.86 - 0.04 * n, 0.6 - 0.04 * n, turn + Math.PI / 2);
    putTint(lights, 0, x, 2 * place.shore - y, 0.26 * scale, 0.3 * his * (1 - n / 14), 1, 0.7, 0.4, -turn);
  }
}

/** Mist lies over the water, and keeps what is written in it. */
export const paintMist = ({ width, height, shore, scale }: Place, dark: boolean): Still =>
  paintStill(
    [0, 0, width, height],
    (canvas) => {
      const ink = dark ? '#B9A8D0' : '#FFE6DC';
      const much = dark ? 0.3 : 0.5;
      canvas.drawRect(
        Skia.XYWHRect(0, 0, width, height),
        across(
          [0, shore - 300 * scale],
          [0, shore + 170 * scale],
          [
            [0, ink, 0.06],
            [0.5, ink, 0.7 * much],
            [0.66, ink, much],
            [1, ink, 0.1],
          ],
        ),
      );
      for (let n = 0; n < 9; n++)
        canvas.drawOval(
          oval(((n * 0.618) % 1) * width, shore + (n - 5) * 26 * scale, 150 * scale, 15 * scale),
          fill(ink, 0.26 * much + 0.04, 16 * scale),
        );
    },
    0.35,
  );
