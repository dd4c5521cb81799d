import type { SkCanvas } from '@shopify/react-native-skia';
import { across, inside, line, shape } from '@/kit/canvas/brush';
import { BLACK, type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { clamp, hash01 } from '@/kit/numbers/random';
import { LEAVES, type LeafName } from '@/mini-apps/sleep/aquarium/pictures';

const GREENS: Colour[] = [
  [69, 158, 77],
  [97, 184, 82],
  [51, 128, 92],
];
const RED: Colour = [184, 82, 66];
const BRONZE: Colour = [128, 107, 56];

/** Young leaves are pale and let the light through; old ones at the foot are dark. */
const upward = (colour: Colour, high: number) =>
  across(
    [0, 0],
    [0, -high],
    [
      [0, mix(colour, [8, 26, 34], 0.68), 1],
      [0.45, mix(colour, BLACK, 0.16), 1],
      [1, mix(colour, [226, 244, 150], 0.3), 1],
    ],
  );

/** A long leaf from its foot at `x`: narrow there, widest below its middle, and a little wavy at the edge. */
function paintBlade(
  canvas: SkCanvas,
  colour: Colour,
  { x = 0, wide, high, lean = 0, wave }: { x?: number; wide: number; high: number; lean?: number; wave: number },
) {
  const [left, right]: string[][] = [[], []];
  const middle = (up: number) => x + lean * up ** 1.7 + Math.sin(up * 5 + wave) * wide * 0.5 * up;
  for (let i = 0; i <= 30; i++) {
    const up = i / 30;
    const half = wide * (0.25 + 0.75 * Math.sin(Math.PI * Math.min(1, 0.12 + up))) * Math.sqrt(1 - up ** 3);
    const frill = wide * 0.14 * Math.sin(up * 34 + wave * 3);
    left.push(`${middle(up) - half - frill} ${-up * high}`);
    right.unshift(`${middle(up) + half - frill * 0.6} ${-up * high}`);
  }
  const blade = shape(`M${[...left, ...right].join('L')}Z`);
  const rib = shape(`M${Array.from({ length: 16 }, (_, i) => `${middle(i / 15)} ${(-i / 15) * high}`).join('L')}`);
  inside(canvas, blade, () => {
    canvas.drawPaint(upward(colour, high));
    // One half of the blade turns away from the light.
    canvas.save();
    canvas.translate(wide * 0.55, 0);
    canvas.drawPath(rib, line(BLACK, wide * 1.05, 0.3, wide * 0.12));
    canvas.restore();
    canvas.drawPath(rib, line(mix(colour, WHITE, 0.5), wide * 0.13, 0.45));
    for (const vein of [-0.6, -0.3, 0.35, 0.65]) {
      canvas.save();
      canvas.translate(wide * vein, 0);
      canvas.drawPath(rib, line(mix(colour, WHITE, 0.4), wide * 0.07, 0.16));
      canvas.restore();
    }
  });
  canvas.drawPath(blade, line(mix(colour, WHITE, 0.4), 0.5, 0.25));
}

/** A leaf with a middle rib, from its root at 0 along the x axis. Its tip hangs by `droop`. */
function paintLeaflet(canvas: SkCanvas, colour: Colour, long: number, wide: number, droop = 0) {
  const leaf = shape(`M0 0C${long * 0.2} ${-wide} ${long * 0.66} ${-wide + droop * 0.3} ${long} ${droop}
    C${long * 0.7} ${wide * 0.85 + droop * 0.7} ${long * 0.22} ${wide} 0 0Z`);
  const rib = shape(`M0 0Q${long * 0.5} ${droop * 0.1} ${long * 0.96} ${droop * 0.92}`);
  const [light, dark] = [mix(colour, [232, 250, 180], 0.3), mix(colour, BLACK, 0.4)];
  canvas.drawPath(
    leaf,
    across(
      [0, -wide],
      [0, wide + droop * 0.5],
      [
        [0, light, 1],
        [0.46, colour, 1],
        [0.54, mix(colour, BLACK, 0.22), 1],
        [1, dark, 1],
      ],
    ),
  );
  canvas.drawPath(rib, line(mix(colour, WHITE, 0.45), wide * 0.09, 0.5));
  if (wide < 8) return;
  for (let i = 1; i < 7; i++) {
    const x = (i / 7.5) * long;
    const far = wide * 0.62 * Math.sin((Math.PI * (i + 0.6)) / 8);
    const y = droop * (i / 7.5) ** 2;
    const vein = (way: number) => `M${x} ${y}Q${x + far * 0.3} ${y + way * far * 0.7} ${x + far * 0.9} ${y + way * far}`;
    inside(canvas, leaf, () => canvas.drawPath(shape(vein(-1) + vein(1)), line(light, 0.5, 0.3)));
  }
}

function turned(canvas: SkCanvas, x: number, y: number, degrees: number, draw: () => void) {
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate(degrees, 0, 0);
  draw();
  canvas.restore();
}

const ROSETTE = 142;

/** Seven leaves on stems. The outer ones hang, the youngest stands upright in the middle. */
function paintRosette(canvas: SkCanvas) {
  for (const k of [0, 6, 1, 5, 2, 4, 3]) {
    const side = k - 3;
    const far = ROSETTE * (0.86 - 0.1 * ((k * 5) % 3) - 0.05 * Math.abs(side));
    const angle = -Math.PI / 2 + 0.36 * side;
    const [x, y] = [Math.cos(angle) * far * 0.62, Math.sin(angle) * far * 0.62];
    const stem = shape(`M${side * 0.8} 0Q${x * 0.35} ${y * 0.75} ${x} ${y}`);
    const tone = mix([41, 102, 51], [89, 178, 82], 0.25 + 0.75 * hash01(k + 0.5));
    canvas.drawPath(stem, line(mix(tone, BLACK, 0.5), 2.6, 1));
    canvas.drawPath(stem, line(mix(tone, WHITE, 0.2), 0.9, 0.6));
    const way = side < 0 ? -1 : 1;
    canvas.save();
    canvas.translate(x, y);
    canvas.rotate((angle * 180) / Math.PI + side * 5, 0, 0);
    canvas.scale(1, way);
    paintLeaflet(canvas, mix(tone, BLACK, 0.09 * Math.abs(side)), far * 0.46, 13.5 - Math.abs(side), 4 + 4 * Math.abs(side));
    canvas.restore();
  }
}

const STEM = 250;

function paintStem(canvas: SkCanvas, seed: number) {
  canvas.drawLine(0, 0, 0, -STEM + 4, line([102, 51, 38], 1.6, 1));
  const pairs = 38;
  for (let i = 1; i <= pairs; i++) {
    const up = i / pairs;
    const size = (12 - 5.5 * up) * (0.85 + 0.3 * hash01(seed + i));
    const tone = mix(mix(BRONZE, [70, 110, 50], 0.35), RED, clamp((up - 0.45) / 0.4, 0, 1));
    const lit = mix(mix(tone, BLACK, 0.45 * (1 - up)), [255, 170, 130], 0.22 * up);
    const side = i % 2 ? 1 : 0.6;
    for (const way of [-1, 1])
      turned(canvas, 0, -up * (STEM - 8), -90 + way * (78 - 42 * up ** 2) * side, () => paintLeaflet(canvas, lit, size, size * 0.34));
  }
}

const GRASS = LEAVES.grass.high;
const BROAD = LEAVES.broad.high;

/** Each draws one kind of its leaf, from its foot at (0, 0) upwards. */
export const LEAF_PAINTERS: Record<LeafName, (canvas: SkCanvas, kind: number) => void> = {
  grass(canvas, kind) {
    const colour = GREENS[kind];
    // A blade has younger ones at its foot.
    paintBlade(canvas, mix(colour, BLACK, 0.3), { x: -1, wide: 2.2, high: GRASS * 0.66, lean: -8, wave: kind + 2 });
    paintBlade(canvas, mix(colour, BLACK, 0.2), { x: 2, wide: 2, high: GRASS * 0.5, lean: 10, wave: kind });
    paintBlade(canvas, colour, { wide: 3.2, high: GRASS, wave: 1.7 * kind });
  },
  broad(canvas, kind) {
    const colour = GREENS[kind];
    paintBlade(canvas, mix(colour, BLACK, 0.35), { x: 3, wide: 4.5, high: BROAD * 0.62, lean: 15, wave: kind + 3 });
    paintBlade(canvas, mix(colour, BLACK, 0.25), { x: -3, wide: 4, high: BROAD * 0.44, lean: -16, wave: kind });
    for (const part of [2, 4, 6]) {
      const tone = mix(colour, BLACK, 0.5 * (1 - part / 8));
      turned(canvas, 0, (-part / 8) * BROAD, part === 4 ? -118 : -62, () => paintLeaflet(canvas, tone, 22, 3.6));
    }
    paintBlade(canvas, colour, { wide: 6, high: BROAD, wave: 1 + kind });
  },
  stems: (canvas, kind) => paintStem(canvas, 40 * kind),
  rosette: (canvas) => paintRosette(canvas),
};
