import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { fill, oval, polygon } from '@/kit/canvas/brush';
import { hash01 } from '@/kit/numbers/random';
import { FIRS, PINES, type Pine } from '@/mini-apps/sleep/northern-lights/pictures';

type Bough = { x: number; y: number; reach: number; drop: number; thick: number; seed: number };

/** A bough that hangs from the trunk, `reach` to the side and `drop` down, with twigs along its lower edge. */
function needlesOf({ x, y, reach, drop, thick, seed }: Bough) {
  const path = Skia.PathBuilder.Make().moveTo(x, y - thick);
  path.quadTo(x + 0.55 * reach, y - thick + 0.25 * drop, x + reach, y + drop);
  for (let i = 1; i <= 6; i++) {
    const back = 1 - i / 6;
    const under = y + drop * back ** 1.6 + thick * (0.25 + 0.4 * (1 - back));
    path.lineTo(x + reach * (back + 0.1), under + thick * (0.5 + 0.7 * hash01(seed + i)));
    path.lineTo(x + reach * back, under);
  }
  return path.close().detach();
}

/** The snow that lies along the top of a bough. */
function snowOn({ x, y, reach, drop, thick, seed }: Bough) {
  const from = 0.2 + 0.3 * hash01(seed);
  const to = 0.82 + 0.16 * hash01(seed + 1);
  const top = (part: number) => y - thick + (0.5 * part + 0.5 * part * part) * (drop + thick) * 0.98;
  const middle = (from + to) / 2;
  const path = Skia.PathBuilder.Make().moveTo(x + reach * from, top(from) + 0.1 * thick);
  path.quadTo(x + reach * middle, top(middle) - 0.9 * thick, x + reach * to, top(to));
  path.quadTo(x + reach * middle, top(middle) + 0.95 * thick, x + reach * from, top(from) + 0.1 * thick);
  return path.close().detach();
}

const LEVELS = 17;
/** The boughs at the sides first, those that point at us last. */
const WAYS = [-1, 1, -0.66, 0.7, -0.3, 0.34];

function drawFir(canvas: SkCanvas, { x, height, ink, snow }: Pine) {
  const needles = fill(ink);
  const white = fill([209, 224, 255], snow);
  canvas.drawOval(oval(x + 0.07 * height, 0, 0.36 * height, 4.5), fill([22, 30, 62], 0.45, 3));
  canvas.drawRect(Skia.XYWHRect(x - 0.025 * height, -0.12 * height, 0.05 * height, 0.14 * height), needles);
  const inner = [
    [x, -1.1 * height],
    [x + 0.2 * height, -0.16 * height],
    [x - 0.2 * height, -0.16 * height],
  ] as const;
  canvas.drawPath(polygon(inner), needles);
  for (let level = 0; level < LEVELS; level++) {
    const up = (level + 0.4 * hash01(x + level)) / LEVELS;
    const half = (0.36 * height * (1 - up) ** 0.92 + 0.008 * height) * Math.min(1, 0.78 + 0.1 * level); // the lowest boughs lie in the snow
    for (const [i, way] of WAYS.entries()) {
      const seed = x + 7.7 * level + 1.9 * i;
      const bough = {
        x,
        y: -0.11 * height - 0.96 * height * up,
        reach: half * way * (0.78 + 0.26 * hash01(seed)),
        drop: half * (0.2 + 0.14 * hash01(seed + 5) + 0.16 * (1 - Math.abs(way))),
        thick: 0.085 * half + 0.008 * height,
        seed,
      };
      canvas.drawPath(needlesOf(bough), needles);
      if (hash01(seed + 9) > 0.85) continue;
      canvas.drawPath(snowOn(bough), white);
      const { y, reach, thick } = bough;
      if (way < 0) canvas.drawPath(snowOn({ ...bough, y: y - 0.3 * thick, reach: 0.94 * reach, thick: 0.6 * thick }), white);
    }
  }
  canvas.drawOval(oval(x, 0.005 * height, 0.09 * height, 0.025 * height), fill([140, 158, 198], 0.95, 0.012 * height));
}

export function paintFirs(canvas: SkCanvas) {
  canvas.scale(FIRS.detail, FIRS.detail);
  canvas.translate(0, FIRS.ground);
  for (const pine of PINES) drawFir(canvas, pine);
}
