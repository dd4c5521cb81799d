import {
  BlendMode,
  type SkCanvas,
  type SkColor,
  type SkHostRect,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRSXform,
} from '@shopify/react-native-skia';
import { across, around, fill, newPaint, onto, oval, shape } from '@/kit/canvas/brush';
import { paintStill, SMOOTH } from '@/kit/canvas/still';
import { hash01, lerp } from '@/kit/numbers/random';
import type { World } from './world';

const CELL = 64;
const DETAIL = 2;
/** So large a run or a drop is painted. */
const PAINTED = 22;
const KINDS = { run: 0, drop: 1, bubble: 2 } as const;

/** Everything that is wet, from one picture. */
export type Water = {
  image: SkImage;
  kinds: SkHostRect[];
  places: SkRSXform[];
  shades: SkColor[];
  sprites: SkHostRect[];
  to: SkRSXform[];
  colours: SkColor[];
  paint: SkPaint;
};

const PAINTERS = [
  // water that runs down: a bright thread with a head
  (canvas: SkCanvas) => {
    const thread = shape('M0 -31 C2 -14 8 6 8 17 C8 25 4 30 0 30 C-4 30 -8 25 -8 17 C-8 6 -2 -14 0 -31Z');
    canvas.drawPath(
      thread,
      across(
        [0, -31],
        [0, 30],
        [
          [0, '#FFFFFF', 0],
          [0.6, '#FFFFFF', 0.7],
          [1, '#FFFFFF', 0.9],
        ],
      ),
    );
    canvas.drawOval(oval(-2.5, 17, 2.4, 6), fill('#FFFFFF', 1, 0.8));
  },
  // a drop on glass turns the room upside down: dark above, bright below
  (canvas: SkCanvas) => {
    canvas.drawCircle(2, 3, PAINTED, fill('#5A1F34', 0.26, 3));
    canvas.drawCircle(
      0,
      0,
      PAINTED,
      across(
        [-6, -22],
        [6, 22],
        [
          [0, '#A55A70', 0.62],
          [0.45, '#E8A9B9', 0.34],
          [1, '#FFF3F5', 0.9],
        ],
      ),
    );
    const rim = onto(
      around([0, 0], PAINTED, [
        [0.8, '#7A3148', 0],
        [1, '#7A3148', 0.45],
      ]),
    );
    canvas.drawCircle(0, 0, PAINTED, rim);
    canvas.drawOval(oval(-8, -10, 5.5, 4), fill('#FFFFFF', 0.95, 0.8));
    canvas.drawOval(oval(5, 12, 9, 3.4), fill('#FFFFFF', 0.75, 1.6));
  },
  (canvas: SkCanvas) => {
    const skin = around([0, 0], PAINTED, [
      [0, '#FFFFFF', 0.06],
      [0.7, '#F7C9E2', 0.2],
      [0.86, '#BFE6EE', 0.5],
      [0.95, '#F4BFE6', 0.75],
      [1, '#FFFFFF', 0.9],
    ]);
    canvas.drawCircle(0, 0, PAINTED, skin);
    canvas.drawOval(oval(-8, -9, 5, 4), fill('#FFFFFF', 0.95, 0.8));
  },
];

export function newWater(most: number): Water {
  const { image } = paintStill(
    [0, 0, CELL * PAINTERS.length, CELL],
    (canvas) =>
      PAINTERS.forEach((paint, kind) => {
        canvas.save();
        canvas.translate((kind + 0.5) * CELL, CELL / 2);
        paint(canvas);
        canvas.restore();
      }),
    DETAIL,
  );
  return {
    image,
    kinds: PAINTERS.map((_, kind) => Skia.XYWHRect(kind * CELL * DETAIL, 0, CELL * DETAIL, CELL * DETAIL)),
    places: Array.from({ length: most }, () => Skia.RSXform(0, 0, 0, 0)),
    shades: Array.from({ length: most }, () => Float32Array.of(1, 1, 1, 1)),
    sprites: [],
    to: [],
    colours: [],
    paint: newPaint(),
  };
}

function put(
  water: Water,
  kind: number,
  x: number,
  y: number,
  r: number,
  turn: number,
  red: number,
  green: number,
  blue: number,
  alpha: number,
) {
  'worklet';
  const { places, shades, kinds, sprites, to, colours } = water;
  const at = to.length;
  if (at >= places.length) return;
  const size = r / PAINTED / DETAIL;
  const [cos, sin] = [size * Math.cos(turn), size * Math.sin(turn)];
  const half = (CELL * DETAIL) / 2;
  places[at].set(cos, sin, x - (cos - sin) * half, y - (sin + cos) * half);
  to.push(places[at]);
  sprites.push(kinds[kind]);
  const shade = shades[at];
  shade[0] = red;
  shade[1] = green;
  shade[2] = blue;
  shade[3] = alpha;
  colours.push(shade);
}

function flush(canvas: SkCanvas, { image, sprites, to, colours, paint }: Water) {
  'worklet';
  if (to.length) canvas.drawAtlas(image, sprites, to, paint, BlendMode.Modulate, colours, SMOOTH);
  sprites.length = 0;
  to.length = 0;
  colours.length = 0;
}

/** Water with the mud in it. */
export function drawRuns(canvas: SkCanvas, { runs }: World, water: Water) {
  'worklet';
  if (!runs.length) return;
  for (const { x, y, vx, vy, r, mud, left } of runs) {
    const turn = Math.atan2(-vx, vy);
    put(
      water,
      KINDS.run,
      x,
      y,
      1.5 * r,
      turn,
      lerp(0.93, 0.4, mud),
      lerp(0.98, 0.27, mud),
      lerp(1, 0.18, mud),
      Math.min(0.7 + 0.3 * mud, 3 * left),
    );
  }
  flush(canvas, water);
}

export function drawDrops(canvas: SkCanvas, { drops }: World, water: Water) {
  'worklet';
  if (!drops.length) return;
  for (const { x, y, r } of drops) put(water, KINDS.drop, x, y, r, 0, 1, 1, 1, 1);
  flush(canvas, water);
}

/** From the shower to where the finger is. */
export function drawJets(canvas: SkCanvas, { tool, hand, time, phase }: World, water: Water) {
  'worklet';
  const falls = phase === 'rinse' && hand.down ? hand.y - tool.y : 0;
  if (falls < 40 || Math.abs(hand.x - tool.x) > 60) return;
  for (let i = 0; i < 44; i++) {
    const across = (i % 11) / 5 - 1;
    const t = (3.1 * time + hash01(i)) % 1;
    const x = tool.x + across * (27 + 7 * t) + (hand.x - tool.x) * t;
    put(water, KINDS.run, x, tool.y + 14 + (falls - 12 - 5 * (1 - across * across)) * t, 11 + 3 * t, -0.08 * across, 0.95, 0.99, 1, 0.62);
  }
  flush(canvas, water);
}

/** Bubbles that rise from the tub, slowly, and are gone when he sleeps; and one that he has made himself. */
export function drawBubbles(canvas: SkCanvas, { time, eye, bubble }: World, water: Water) {
  'worklet';
  for (let i = 0; i < 4; i++) {
    const lasts = 9 + 2.3 * i;
    const t = (time / lasts + 0.31 * i + 0.2) % 1;
    const x = [-168, 172, 150, -140][i] + 9 * Math.sin(7 * t + i);
    const size = (10 + 5 * ((i * 7) % 3)) * Math.min(1, 6 * t);
    put(water, KINDS.bubble, x, 70 - 330 * t, size, 0, 1, 1, 1, Math.min(1, 8 * (1 - t)) * (1 - eye.drowsy));
  }
  if (bubble) put(water, KINDS.bubble, bubble.x, bubble.y, bubble.r, 0, 1, 1, 1, Math.min(1, 5 * (6 - bubble.age)));
  flush(canvas, water);
}
