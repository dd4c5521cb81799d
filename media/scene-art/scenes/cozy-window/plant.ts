import type { SkCanvas } from '@shopify/react-native-skia';
import { across, channels, fill, line, placed, polygon, type Stop, shape } from '@/kit/canvas/brush';
import { mix } from '@/kit/numbers/colour';
import { rng } from '@/kit/numbers/random';
import { box, rounded } from './sheet';

/** A heart-shaped leaf, one half in the light and one in the shade. `age` is from 0, old and dark, to 1. */
function paintLeaf(canvas: SkCanvas, x: number, y: number, r: number, turn: number, age: number) {
  const half = (side: number) => shape(`M0 ${-0.86 * r}C${0.5 * side * r} ${-1.35 * r} ${1.3 * side * r} ${0.1 * r} 0 ${1.1 * r}Z`);
  const outline = shape(
    `M0 ${-0.86 * r}C${0.5 * r} ${-1.35 * r} ${1.3 * r} ${0.1 * r} 0 ${1.1 * r}C${-1.3 * r} ${0.1 * r} ${-0.5 * r} ${-1.35 * r} 0 ${-0.86 * r}Z`,
  );
  const lit = Math.cos(turn) > 0 ? 1 : -1;
  const shine: Stop[] = [
    [0, '#E9FFC0', 0.24],
    [1, '#E9FFC0', 0],
  ];
  placed(canvas, [x, y], turn, () => {
    canvas.save();
    canvas.translate(0.8, 1.4);
    canvas.drawPath(outline, fill('#000000', 0.35, 1.2));
    canvas.restore();
    canvas.drawPath(outline, fill(mix(channels('#4F8C3E'), channels('#9CCB62'), age)));
    canvas.drawPath(half(-lit), fill('#16300F', 0.3));
    canvas.drawPath(half(lit), across([0, -r], [0, r], shine));
    canvas.drawLine(0, -0.75 * r, 0, 0.85 * r, line('#D9F0B8', 0.6, 0.45));
    for (const side of [-1, 1]) {
      for (let vein = 0; vein < 3; vein++)
        canvas.drawLine(0, (-0.4 + 0.35 * vein) * r, side * 0.55 * r, (-0.62 + 0.42 * vein) * r, line('#D9F0B8', 0.4, 0.2));
    }
  });
}

/** Three that hang over the sill: where they begin, how long they are, and how they bend. */
const STEMS = [
  [-10, 70, -0.3],
  [6, 95, 0.2],
  [14, 55, 0.5],
] as const;

function paintStems(canvas: SkCanvas) {
  for (const [dx, length, bend] of STEMS) {
    const stem = `M${dx} -4C${dx + 14 + 20 * bend} 10 ${dx - 6 + 30 * bend} ${0.6 * length} ${dx + 18 * bend} ${length}`;
    canvas.drawPath(shape(stem), line('#4E7A3A', 1.6));
  }
  let i = 0;
  for (const [dx, length, bend] of STEMS) {
    for (let k = 1; k <= 5; k++, i++) {
      const u = k / 5.5;
      const x = dx + 18 * bend * u + 6 * Math.sin(6 * u + dx);
      paintLeaf(canvas, x, length * u + 2, 5.5 + (i % 3), (k % 2 ? 1 : -1) * (0.6 + bend), (i % 4) / 5);
    }
  }
}

function paintPot(canvas: SkCanvas) {
  const clay: Stop[] = [
    [0, '#7E3E24'],
    [0.2, '#B25E3A'],
    [0.5, '#D98A5E'],
    [0.8, '#B9683F'],
    [1, '#7A3A22'],
  ];
  const pot = polygon([
    [-19, -34],
    [19, -34],
    [14, 0],
    [-14, 0],
  ]);
  canvas.drawPath(pot, across([-19, 0], [19, 0], clay));
  const rand = rng(5);
  for (let i = 0; i < 40; i++) {
    const down = rand();
    const spot = box((rand() * 2 - 1) * (17 - 4 * down) - 1, -2 - 27 * (1 - down), 1 + 3 * rand(), 0.7);
    canvas.drawOval(spot, fill(i % 3 ? '#F3D2B4' : '#5E2A16', 0.16));
  }
  const shadow: Stop[] = [
    [0, '#2A0F06', 0.6],
    [1, '#2A0F06', 0],
  ];
  canvas.drawRect(box(-18.6, -30, 37.2, 5), across([0, -30], [0, -24], shadow));
  const rim: Stop[] = [
    [0, '#8A4528'],
    [0.3, '#C46E46'],
    [0.6, '#E0946A'],
    [1, '#8E482A'],
  ];
  canvas.drawRRect(rounded(-21, -38, 42, 9, 2), across([-21, 0], [21, 0], rim));
  canvas.drawRect(box(-20, -37.6, 40, 1), fill('#FFD9B8', 0.35));
}

export function paintPlant(canvas: SkCanvas) {
  canvas.drawOval(box(-24, -5, 46, 9), fill('#120A06', 0.6, 3));
  paintStems(canvas);
  paintPot(canvas);
  // A full head of leaves: dark ones behind, and nine in a fan before them.
  const rand = rng(6);
  for (let i = 0; i < 16; i++) {
    const a = -Math.PI * (0.02 + 0.96 * rand());
    const far = 4 + 17 * rand();
    const [x, y] = [far * 1.15 * Math.cos(a), -38 + far * 1.25 * Math.sin(a)];
    paintLeaf(canvas, x, y, 5.5 + 2.5 * rand(), a - Math.PI / 2 + (rand() - 0.5) * 1.4, -0.5 + 0.5 * rand());
  }
  for (let j = 0; j < 9; j++) {
    const a = -Math.PI / 2 + 0.32 * (j - 4);
    paintLeaf(canvas, 16 * Math.cos(a), -40 + 18 * Math.sin(a), 6.5 + 1.5 * (j % 2), a + Math.PI / 2, (j % 3) / 3);
  }
}
