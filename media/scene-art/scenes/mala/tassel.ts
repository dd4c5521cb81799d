import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, channels, fill, type Ink, line, shape, stroke } from '@/kit/canvas/brush';
import { type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { lerp, rng } from '@/kit/numbers/random';
import { KNOT } from '@/mini-apps/meditation/mala-beads/pictures';

const THREADS = 420;

/** Silk threads that leave a gold cap to the right of the guru bead, whose middle is at 0 and whose radius is 1. */
export function drawTassel(canvas: SkCanvas, [shaded, lit]: readonly [string, string]) {
  const rand = rng(22);
  const [dark, light] = [channels(shaded), channels(lit)];
  const deep: Colour = [dark[0] * 0.35, dark[1] * 0.3, dark[2] * 0.32];

  // Its shadow: soft where the threads lie high, near the cap.
  canvas.save();
  canvas.translate(0.02, 0.2);
  canvas.drawPath(shape('M1.2-.3Q2.4-.34 5-1.2Q5.4 0 5 1.25Q2.4 .42 1.2 .36Z'), fill('#000000', 0.5, 0.16));
  canvas.restore();

  /** Beyond 1 it leads to white. */
  const tone = (shade: number): Ink => {
    if (shade < 0.25) return mix(deep, dark, Math.max(0, 2 * shade + 0.5));
    const at = Math.min(1.3, (shade - 0.25) * 1.35);
    return mix(mix(dark, light, Math.min(at, 1)), WHITE, Math.max(0, at - 1));
  };
  // Low threads first. The bundle is round: its upper side catches the light, and strands part near their ends.
  for (let i = 0; i < THREADS; i++) {
    const layer = i / THREADS;
    const strand = Math.floor(rand() * 22);
    const loose = rand() + rand() - 1;
    const spread = (strand / 10.5 - 1) * (1 - 0.12 * layer);
    const angle = 0.42 * spread + 0.035 * loose;
    const long = 3.1 + 0.12 * ((7 * strand) % 5) - 0.34 * rand() * rand();
    const root = 0.3 * Math.sin(spread * 1.4) + 0.03 * loose;
    const lie = 0.09 * Math.sin(strand * 0.8 + 1) * (1 - spread * spread); // nobody has combed it
    const [x, y] = [1.9 + long * Math.cos(angle), long * Math.sin(angle) + lie * 0.5];
    const path = Skia.PathBuilder.Make()
      .moveTo(1.95, root)
      .cubicTo(2.5, root * 1.15, 1.9 + 0.6 * long, 0.48 * long * Math.sin(angle) + lie, x, y)
      .detach();
    const round = Math.sqrt(Math.max(0, 1 - spread * spread * 0.9));
    const shade = 0.08 + 0.62 * layer * round - 0.3 * spread + 0.3 * Math.cos(loose * 3) + 0.2 * (rand() - 0.5);
    // Silk shines where it bends towards the lamp, and darkens under its binding.
    const silk = across(
      [1.95, 0],
      [x, 0],
      [
        [0, tone(shade - 0.75)],
        [0.1, tone(shade - 0.05)],
        [0.28, tone(shade + 0.4)],
        [0.5, tone(shade)],
        [0.76, tone(shade - 0.15)],
        [0.92, tone(shade + 0.1)],
        [1, tone(shade + 0.1), 0.15],
      ],
    );
    canvas.drawPath(path, stroke(silk, lerp(0.5, 1, rand()) / 32));
  }
  drawCap(canvas);
}

/** A turned gold cap between bead and threads, with a binding. */
function drawCap(canvas: SkCanvas) {
  const cap = shape(
    'M1.05-.13C1.2-.16 1.24-.4 1.5-.4C1.72-.4 1.86-.34 2.04-.38L2.04 .38C1.86 .34 1.72 .4 1.5 .4C1.24 .4 1.2 .16 1.05 .13Z',
  );
  const gold = across(
    [0, -0.42],
    [0, 0.42],
    [
      [0, '#7A4A18'],
      [0.24, '#FFE9AE'],
      [0.45, '#C9A04E'],
      [0.72, '#96622A'],
      [0.93, '#54300F'],
      [1, '#B07A38'],
    ],
  );
  canvas.drawPath(cap, gold);
  // The bead's shadow lies on its neck.
  canvas.drawPath(
    cap,
    across(
      [KNOT, 0],
      [1.34, 0],
      [
        [0, '#1E0E04', 0.65],
        [1, '#1E0E04', 0],
      ],
    ),
  );
  for (const [x, high] of [
    [1.4, 0.385],
    [1.48, 0.395],
    [1.84, 0.36],
    [1.93, 0.36],
  ]) {
    canvas.drawLine(x, -high, x, high, line('#462A0A', 1 / 32, 0.6));
    canvas.drawLine(x + 1 / 32, -0.85 * high, x + 1 / 32, 0.3 * high, line('#FFF0BE', 0.6 / 32, 0.55));
  }
}
