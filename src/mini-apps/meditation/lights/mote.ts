import type { SkCanvas } from '@shopify/react-native-skia';
import { around } from '@/kit/canvas/brush';
import { type Dots, makeDots } from '@/kit/canvas/dots';

/** The colours of a small light: where it is brightest, its body, and what it gives to the air. */
export type MoteInks = { shine: string; core: string; glow: string };

/** Its size when it is painted. */
export const MOTE = 2;

/** So many small lights that can be drawn at once. `rays` makes stars of them. */
export const makeMotes = (count: number, opacity: number, inks: MoteInks, rays = false): Dots =>
  makeDots(count, MOTE, opacity, (canvas) => paintMote(canvas, inks, rays));

function paintMote(canvas: SkCanvas, { shine, core, glow }: MoteInks, rays: boolean) {
  const air = 4 * MOTE;
  const haze = around([0, 0], air, [
    [0, glow, 0.5],
    [0.34, glow, 0.14],
    [1, glow, 0],
  ]);
  canvas.drawCircle(0, 0, air, haze);
  for (const [wide, high] of rays ? RAYS : []) {
    canvas.save();
    canvas.scale(wide, high);
    canvas.drawCircle(
      0,
      0,
      air,
      around([0, 0], air, [
        [0, glow, 0.55],
        [0.4, glow, 0.5],
        [1, glow, 0],
      ]),
    );
    canvas.restore();
  }
  const body = 1.25 * MOTE;
  const pearl = around([0, 0], body, [
    [0, core],
    [0.64, core],
    [1, core, 0],
  ]);
  canvas.drawCircle(0, 0, body, pearl);
  // It is brightest towards the light.
  const lit = -0.25 * MOTE;
  const spark = around([lit, lit], 0.75 * MOTE, [
    [0, shine],
    [1, shine, 0],
  ]);
  canvas.drawCircle(lit, lit, 0.75 * MOTE, spark);
}

const RAYS = [
  [0.86, 0.06],
  [0.06, 0.86],
];
