import { type SkCanvas, StrokeCap } from '@shopify/react-native-skia';
import { across, around, fill, inside, line, oval, type Stop, shape } from '@/kit/canvas/brush';
import { drawSprites, newSprites, putSprite, type Sprites, square } from '@/kit/canvas/sprites';
import { DROP_CAP } from './drops';
import type { WindowScene } from './sim';

const CELL = 48;
const RADIUS = 0.38 * CELL;

/** No drop is round: how wide and how high each is, how far its top leans, and how broad it is there. The last two run. */
const SHAPES = [
  [1, 1, 0, 0.56],
  [0.94, 1.06, 0.08, 0.56],
  [1.05, 0.95, -0.1, 0.56],
  [0.98, 1.08, 0.12, 0.56],
  [0.9, 1.14, 0, 0.35],
  [0.86, 1.2, 0, 0.35],
] as const;
const RUNNING = 4;

/** A drop is a small lens: the street stands in it upside down, dark above and bright below. */
function paintDrop(canvas: SkCanvas, kind: number) {
  const [w, h, lean, top] = SHAPES[kind].map((part) => part * RADIUS);
  const [left, right] = [lean - (top / RADIUS) * w, lean + (top / RADIUS) * w];
  const outline = shape(
    `M${lean} ${-h}C${right} ${-h} ${w} ${-0.4 * h} ${w} ${0.16 * h}C${w} ${0.72 * h} ${0.5 * w} ${h} 0 ${h}C${-0.5 * w} ${h} ${-w} ${0.72 * h} ${-w} ${0.16 * h}C${-w} ${-0.4 * h} ${left} ${-h} ${lean} ${-h}Z`,
  );
  canvas.save();
  canvas.translate(0, 0.14 * RADIUS);
  canvas.drawPath(outline, fill('#0A0E22', 0.4, 0.09 * RADIUS));
  canvas.restore();
  const street: Stop[] = [
    [0, '#0C1230', 0.62],
    [0.4, '#3A4A78', 0.5],
    [0.72, '#9FB3D8', 0.42],
    [1, '#D9C8B8', 0.6],
  ];
  const lamp: Stop[] = [
    [0, '#FFE3BC', 0.95],
    [0.45, '#FFD9A8', 0.5],
    [1, '#FFC98A', 0],
  ];
  canvas.drawPath(outline, across([0, -h], [0, h], street));
  inside(canvas, outline, () => {
    canvas.drawOval(oval(0, 0.5 * h, 0.62 * w, 0.4 * h), around([0, 0.56 * h], 0.62 * w, lamp));
    canvas.drawPath(outline, line('#EAF1FF', 0.1 * RADIUS, 0.24, 0.05 * RADIUS));
  });
  canvas.drawOval(oval(-0.32 * w, -0.48 * h, 0.18 * w, 0.14 * h), fill('#FFFFFF', 0.85, 0.03 * RADIUS));
}

export const newDrops = () => newSprites(SHAPES.length, square(CELL), DROP_CAP, paintDrop);

const WET = line('#E8F0FF', 1);
WET.setStrokeCap(StrokeCap.Butt); // round ends would lie over one another, like beads

export function drawDrops(canvas: SkCanvas, { trails, drops, lampK }: WindowScene, sprites: Sprites) {
  'worklet';
  for (const { x1, y1, x2, y2, w, age } of trails) {
    if (age > 9) continue;
    WET.setAlphaf(0.13 * (1 - age / 9));
    WET.setStrokeWidth(w);
    canvas.drawLine(x1, y1, x2, y2, WET);
  }
  for (let i = 0; i < DROP_CAP; i++) {
    const { on, x, y, r, slide } = drops[i];
    if (on) putSprite(sprites, slide ? RUNNING + (i % 2) : i % RUNNING, x, y, r / RADIUS);
  }
  drawSprites(canvas, sprites, 0.86 + 0.14 * lampK);
}
