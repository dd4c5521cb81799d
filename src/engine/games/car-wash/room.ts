import { BlendMode, FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia } from '@shopify/react-native-skia';
import { across, around, colourShare, fill, line, newPaint, oval, polygon } from '@/kit/canvas/brush';
import { paintStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { drawStand } from '../../shared/rooms/tables';
import type { Room } from '../../shared/stage/room';
import { ARCH, CAR, YAW } from './shipped';

/** Where the car's picture lies in the window, and the tools on their shelf. */
export type Place = { x: number; y: number; scale: number; tools: { x: number; y: number; scale: number }[]; still: boolean };

/** The car is as broad as the window, a little below its middle; the tools lie below it. */
export function layStage({ width, height: high, bottom, still }: Room): Place {
  const height = Math.min(high, bottom + 16);
  const scale = Math.min((1.06 * width) / CAR.width, (0.6 * height) / CAR.height);
  const floor = Math.min(0.64 * height, height - 118 - 74 * scale);
  const shelf = Math.round(height - Math.min(62, 0.085 * height));
  return {
    still,
    x: width / 2 - (CAR.width / 2) * scale,
    y: floor - CAR.floor * scale,
    scale,
    tools: [0.2, 0.5, 0.8].map((share) => ({ x: share * width, y: shelf, scale: Math.min(0.95, height / 900) })),
  };
}

export const MODES = {
  light: {
    wall: ['#CFE5F0', '#B4D6E7', '#93BDD5'],
    disc: ['#E6F4FA', '#C2E0EF', '#9CC8DE'],
    side: ['#A9D2E6', '#6FA3C0'],
    shade: '#2A5470',
    lamp: '#FFFFFF',
    lampShare: 0.5,
  },
  dark: {
    wall: ['#35566E', '#213A50', '#142536'],
    disc: ['#6F9BB4', '#43697F', '#2A4759'],
    side: ['#36586D', '#182C3C'],
    shade: '#06101A',
    lamp: '#9CC3E6',
    lampShare: 0.26,
  },
};

/** The car's outline on the floor, seen as its picture is. */
function footprint(grow: number) {
  const { unit, width, floor } = CAR;
  const [cos, sin, tilt] = [Math.cos(YAW) * unit, Math.sin(YAW) * unit, Math.sin(0.33)];
  const corner = (x: number, z: number) => [width / 2 + x * cos - z * sin, floor + tilt * (x * sin + z * cos)] as const;
  const [long, wide] = [2.25 + grow, 0.95 + grow];
  return polygon([corner(-long, -wide), corner(long, -wide), corner(long, wide), corner(-long, wide)]);
}

export function paintStage({ width, height }: PlayArea, { x, y, scale }: Place, arch: SkImage, dark: boolean): Still {
  const { wall, disc, side, shade, lamp, lampShare } = MODES[dark ? 'dark' : 'light'];
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      canvas.drawPaint(
        across(
          [0, 0],
          [0.6 * width, height],
          [
            [0, wall[0]],
            [0.5, wall[1]],
            [1, wall[2]],
          ],
        ),
      );
      canvas.drawPaint(
        around([0.16 * width, 0.08 * height], 0.8 * height, [
          [0, lamp, lampShare],
          [0.45, lamp, 0.22 * lampShare],
          [1, lamp, 0],
        ]),
      );
      canvas.translate(x, y);
      canvas.scale(scale, scale);
      drawArch(canvas, arch, shade, dark);
      const [midX, midY, rx, ry] = [CAR.width / 2, CAR.floor, 193, 66];
      drawStand(canvas, [midX, midY], [rx, ry], 22, { top: disc, rim: [side[0], disc[0], side[1]], shade });
      canvas.drawOval(oval(midX, midY + 0.7, rx - 2, ry - 1.4), line(lamp, 2, dark ? 0.25 : 0.7, 0.6));
      gloss(canvas, midX, midY, lamp, dark ? 0.12 : 0.4);
    },
    1.5,
  );
}

/** The gate stands behind the car; its shadow lies on the floor. */
function drawArch(canvas: SkCanvas, image: SkImage, shade: string, dark: boolean) {
  const [left, top] = [CAR.width / 2 - ARCH.width / 2, CAR.floor - 40 - ARCH.floor];
  for (const side of [24, ARCH.width - 24]) canvas.drawOval(oval(left + side + 14, CAR.floor - 30, 46, 13), fill(shade, 0.4, 8));
  const paint = newPaint();
  if (dark) paint.setColorFilter(colourShare(0.5, 0.52, 0.58));
  const whole = Skia.XYWHRect(0, 0, image.width(), image.height());
  canvas.drawImageRectOptions(image, whole, Skia.XYWHRect(left, top, ARCH.width, ARCH.height), FilterMode.Linear, MipmapMode.Linear, paint);
  if (!dark) return;
  // Its lamp burns, and lights the car from above.
  const [x, y] = [CAR.width / 2, top + 34];
  canvas.drawCircle(x, y, 21, fill('#FFF1C9', 0.95, 2));
  canvas.drawCircle(x, y, 260, softGlow(x, y, 260, '#FFD995', 0.42));
}

const softGlow = (x: number, y: number, reach: number, ink: string, share: number) => {
  const stops = Array.from({ length: 12 }, (_, i) => [i / 11, ink, Math.max(0, share * (Math.exp(-5 * (i / 11)) - Math.exp(-5)))] as const);
  return around([x, y], reach, stops, BlendMode.Screen);
};

/** Wet clay mirrors the window. */
function gloss(canvas: SkCanvas, x: number, y: number, lamp: string, share: number) {
  for (const [dx, dy, rx, ry] of [
    [-118, 14, 34, 9],
    [-62, 42, 46, 8],
    [96, -38, 30, 6],
  ]) {
    canvas.drawOval(oval(x + dx, y + dy, rx, ry), fill(lamp, share, 4));
  }
}

/** The car's shadow on its stage, in the picture's own points. */
export const paintShade = (dark: boolean) =>
  paintStill(
    [-10, 150, CAR.width + 50, 230],
    (canvas) => {
      const { shade } = MODES[dark ? 'dark' : 'light'];
      canvas.save();
      canvas.translate(15, 9);
      canvas.drawPath(footprint(0.05), fill(shade, 0.42, 11));
      canvas.restore();
      canvas.drawPath(footprint(-0.12), fill(shade, 0.62, 6));
    },
    1,
  );
