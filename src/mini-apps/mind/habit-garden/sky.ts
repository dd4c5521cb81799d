import { BlendMode, ClipOp, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, around, fill, newPaint, oval, type Point } from '@/kit/canvas/brush';
import { wobble } from './pictures';
import type { GardenSky } from './skies';

/** A garden of a size, at a time of day. `above` is how much more sky there is. */
export type Land = { W: number; GH: number; above: number; sky: GardenSky; night: boolean; day: boolean };

export const sunPlace = ({ W, GH, day }: Land): Point => [0.8 * W, (day ? 0.14 : 0.24) * GH];

export function paintSky(canvas: SkCanvas, land: Land) {
  const { W, GH, above, sky, night } = land;
  const horizon = 0.5 * GH;
  const [cx, cy] = sunPlace(land);
  canvas.drawRect(
    Skia.XYWHRect(0, -above, W, above + horizon + 12),
    across(
      [0, -above],
      [0, horizon],
      [
        [0, sky.sky[0]],
        [0.5, sky.sky[1]],
        [1, sky.sky[2]],
      ],
    ),
  );
  // Thin high cloud, drawn out by the wind.
  for (let i = 0; i < 16; i++) {
    const [x, y] = [W * (0.5 + 0.65 * wobble(i)), GH * (0.16 + 0.15 * wobble(i + 0.4))];
    const streak = oval(x, y, W * (0.13 + 0.07 * wobble(i + 0.2)), GH * (0.006 + 0.004 * wobble(i + 0.6)));
    canvas.drawOval(streak, fill(sky.cloud[0], night ? 0.035 : 0.13, 0.012 * GH));
  }

  const glow = 0.24 * GH;
  canvas.drawCircle(
    cx,
    cy,
    2.6 * glow,
    around([cx, cy], 2.6 * glow, [
      [0, sky.glow, night ? 0.13 : 0.3],
      [0.4, sky.glow, 0.08],
      [1, sky.glow, 0],
    ]),
  );
  canvas.drawCircle(
    cx,
    cy,
    glow,
    around([cx, cy], glow, [
      [0, sky.glow, 0.55],
      [0.5, sky.glow, 0.18],
      [1, sky.glow, 0],
    ]),
  );
}

/** Sun, or moon and stars. */
export function paintLights(canvas: SkCanvas, land: Land) {
  const { W, GH, above, sky, night } = land;
  const [cx, cy] = sunPlace(land);
  if (night) for (let band = 0; band * BAND * GH < above + GH * BAND; band++) paintStars(canvas, W, GH, band);
  const r = 0.052 * GH;
  const disc = around([cx - 0.015 * GH, cy - 0.015 * GH], 0.07 * GH, [
    [0, sky.sun[0]],
    [1, sky.sun[1]],
  ]);
  if (!night) {
    canvas.drawCircle(cx, cy, 1.35 * r, fill(sky.sun[0], 0.4, 0.2 * r));
    canvas.drawCircle(cx, cy, r, disc);
    canvas.drawCircle(
      cx,
      cy,
      1.8 * r,
      around([cx, cy], 1.8 * r, [
        [0, '#FFFFFF', 0.95],
        [0.42, sky.sun[0], 0.85],
        [0.58, sky.sun[0], 0.5],
        [1, sky.sun[0], 0],
      ]),
    );
    return;
  }
  // No star shines through the dark part of the moon; earth lights it faintly.
  canvas.drawCircle(cx, cy, r, newPaint(BlendMode.Clear));
  canvas.drawCircle(cx, cy, r, fill('#8FA3CC', 0.14));
  const shadow = Skia.PathBuilder.Make()
    .addOval(oval(cx + 0.022 * GH, cy - 0.012 * GH, 0.046 * GH))
    .detach();
  const whole = Skia.PathBuilder.Make()
    .addOval(oval(cx, cy, r))
    .detach();
  canvas.save();
  canvas.clipPath(shadow, ClipOp.Difference, true);
  canvas.drawCircle(cx, cy, r, disc);
  canvas.clipPath(whole, ClipOp.Intersect, true);
  for (let i = 0; i < 9; i++)
    canvas.drawCircle(
      cx - 0.55 * r + 0.45 * r * wobble(i),
      cy + 0.25 * r + 0.6 * r * wobble(i + 0.5),
      (0.12 + 0.05 * wobble(i + 0.2)) * r,
      fill('#9AA6C4', 0.24, 0.06 * r),
    );
  canvas.restore();
}

/** How high the stars reach that belong to the garden itself, in parts of it. More sky has as many again, elsewhere. */
const BAND = 0.47;

function paintStars(canvas: SkCanvas, W: number, GH: number, band: number) {
  const up = band * BAND * GH;
  for (let i = 150 * band; i < 150 * (band + 1); i++) {
    const [x, y] = [W * (0.5 + 0.5 * wobble(i)), GH * 0.23 * (1 + wobble(i + 0.5)) - up];
    canvas.drawCircle(x, y, 0.35 + 0.12 * wobble(i + 0.2), fill('#DCE6FF', 0.25 + 0.15 * wobble(i + 0.7)));
  }
  for (let i = 0; i < 46; i++) {
    const [x, y] = [(((97 * i + 31 * band) % 100) / 100) * W, (((53 * i + 17 * band) % 47) / 100) * GH - up];
    const size = 0.5 + 0.45 * (i % 3);
    const colour = i % 5 === 0 ? '#FFE9CE' : i % 4 === 0 ? '#CFDDFF' : '#FFFFFF';
    if (size > 1)
      canvas.drawCircle(
        x,
        y,
        3.4 * size,
        around([x, y], 3.4 * size, [
          [0, colour, 0.3],
          [1, colour, 0],
        ]),
      );
    canvas.drawCircle(x, y, 0.72 * size, fill(colour, 0.85));
  }
}
