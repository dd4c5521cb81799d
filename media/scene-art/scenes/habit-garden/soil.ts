import type { SkCanvas } from '@shopify/react-native-skia';
import { around, fill, oval } from '@/kit/canvas/brush';
import { wobble } from '@/mini-apps/mind/habit-garden/pictures';

const crumb = (wet: boolean, x: number, y: number, size: number) =>
  around([x - 0.4 * size, y - 0.5 * size], 1.8 * size, [
    [0, wet ? '#6A4830' : '#A27A58'],
    [1, wet ? '#2A190F' : '#5A3E28'],
  ]);

/** Crumbs of soil lie against the foot, so that the plant grows out of the ground and does not stand on it. */
export function paintFoot(canvas: SkCanvas, reach: number, H: number, wet: boolean) {
  const count = Math.round((500 * reach) / H);
  for (let i = 0; i < count; i++) {
    const t = wobble(i + 0.7);
    const depth = i / count; // the nearest last
    const size = H * (0.0045 + 0.0025 * wobble(i)) * (0.8 + 0.4 * depth);
    const [x, y] = [t * reach * (0.8 + 0.35 * depth), H * (0.004 + 0.016 * Math.sqrt(1 - t * t) * (0.35 + 0.65 * depth))];
    canvas.drawOval(oval(x + 0.2 * size, y + 0.5 * size, 1.3 * size, size), fill('#140A05', 0.4));
    canvas.drawOval(oval(x, y, 1.25 * size, 0.95 * size), crumb(wet, x, y, size));
  }
}

/** A low mound, dark and glinting after watering, and the shadow of the plant on it. */
export function paintMound(canvas: SkCanvas, H: number, wet: boolean) {
  const [inner, middle] = wet ? ['#4A2F1E', '#3A2416'] : ['#8A6446', '#6A4A30'];
  canvas.save();
  canvas.scale(1, 0.24); // a round light on flat ground
  const ground = around([-0.03 * H, -0.02 * H], 0.22 * H, [
    [0, inner],
    [0.55, middle, 0.9],
    [1, middle, 0],
  ]);
  canvas.drawCircle(0, 0.03 * H, 0.21 * H, ground);
  canvas.restore();
  for (let i = 0; i < 90; i++) {
    const a = Math.PI * wobble(i);
    const out = Math.sqrt(Math.abs(wobble(i + 0.5)));
    const [x, y] = [0.18 * H * out * Math.cos(a), 0.008 * H + 0.036 * H * out * Math.sin(a)];
    const size = H * (0.0035 + 0.0035 * Math.abs(wobble(i + 0.2)));
    canvas.drawOval(oval(x + 0.3 * size, y + 0.6 * size, 1.2 * size, 0.7 * size), fill('#140A05', 0.45));
    canvas.drawOval(oval(x, y, 1.2 * size, 0.8 * size), crumb(wet, x, y, size));
    if (wet && i % 4 === 0) canvas.drawOval(oval(x - 0.2 * size, y - 0.35 * size, 0.5 * size, 0.18 * size), fill('#EAF4FF', 0.75));
  }
  if (wet) canvas.drawOval(oval(-0.06 * H, -0.019 * H, 0.04 * H, 0.006 * H), fill('#FFFFFF', 0.3, 0.004 * H));
  canvas.scale(1, 0.18);
  const shadow = around([0.02 * H, 0], 0.14 * H, [
    [0, '#140C06', 0.55],
    [1, '#140C06', 0],
  ]);
  canvas.drawCircle(0.01 * H, 0, 0.14 * H, shadow);
}
