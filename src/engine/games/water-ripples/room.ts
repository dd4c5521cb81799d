import type { SkCanvas } from '@shopify/react-native-skia';
import { Skia } from '@shopify/react-native-skia';
import { across, around, channels, evenly, fill, inside, line, oval, shape, stroke } from '@/kit/canvas/brush';
import type { PlayArea } from '@/kit/frame/area';
import { mix } from '@/kit/numbers/colour';
import { clamp, rng } from '@/kit/numbers/random';
import { type Basin, RIM, SIDE } from './basin';

export type Mode = {
  table: [string, string, string];
  china: [string, string, string];
  glaze: [string, string, string];
  groove: string;
  shade: string;
  deep: string;
  bright: string;
  shine: string;
  /** How much light falls on bell and drops. */
  lit: [number, number, number];
};

export const ROOMS: Record<'light' | 'dark', Mode> = {
  light: {
    table: ['#9FD3D3', '#7FBFC3', '#5FA4AB'],
    china: ['#FBFFFD', '#DDF1EE', '#9CC8C8'],
    glaze: ['#86D3D6', '#58B3BB', '#2F8790'],
    groove: '#D9F6F4',
    shade: '#0F4A55',
    deep: '#1D727C',
    bright: '#A5E6E6',
    shine: '#F4FFFE',
    lit: [1, 1, 1],
  },
  dark: {
    table: ['#235058', '#173A42', '#0C242B'],
    china: ['#A9CBCB', '#6F9A9D', '#2F5A61'],
    glaze: ['#2F7F88', '#1C5D67', '#0C353E'],
    groove: '#8FD0D2',
    shade: '#020D11',
    deep: '#06252D',
    bright: '#5FB4BA',
    shine: '#D2F2F2',
    lit: [0.78, 0.86, 0.88],
  },
};

/** Where its colour lies thinly, and where it has run together. */
export type Glaze = { thin: string; thick: string };

/** One for each basin, in turn. */
export const GLAZES: readonly Glaze[] = [
  { thin: '#F1F8EC', thick: '#1B6F7C' },
  { thin: '#F4F7EF', thick: '#5E8FA6' },
  { thin: '#FBE7B4', thick: '#BF7F33' },
  { thin: '#F3D6CF', thick: '#94556A' },
  { thin: '#CFE6A8', thick: '#3F7B58' },
  { thin: '#BFD3EC', thick: '#31457F' },
  { thin: '#F6EBDD', thick: '#7C6A5E' },
];

const ring = ({ x, y, wide, high }: Basin, grow: number, down = 0) => oval(x, y + down, wide + grow, high + grow);
const ellipse = (basin: Basin, grow: number, down = 0) =>
  Skia.PathBuilder.Make()
    .addOval(ring(basin, grow, down))
    .detach();

/** The table with the shadow of the basin. All of it is soft, so it is painted small. */
export function paintTable(canvas: SkCanvas, { width, height }: PlayArea, basin: Basin, { table, shade }: Mode) {
  canvas.drawPaint(around([0.12 * width, 0.1 * height], 1.1 * height, evenly(table)));
  canvas.drawOval(ring(basin, RIM + 6, SIDE + 34), fill(shade, 0.34, 26));
  canvas.drawOval(ring(basin, RIM, SIDE + 10), fill(shade, 0.4, 8));
}

/** What lies under the water: the inside of a thrown bowl, with the groove that the potter's finger left. */
export function paintGround(canvas: SkCanvas, basin: Basin, { glaze, groove, shade }: Mode) {
  const { x, y, wide, high } = basin;
  canvas.drawPaint(across([x - wide, y - high], [x + 0.6 * wide, y + high], evenly([glaze[2], glaze[1], glaze[0], glaze[0]])));
  // a flat bottom, lit from the upper left
  canvas.drawOval(oval(x - 8, y - 12, 0.74 * wide, 0.78 * high), fill(glaze[0], 0.5, 30));
  canvas.drawOval(oval(x + 12, y + 18, 0.62 * wide, 0.66 * high), fill(glaze[1], 0.8, 34));
  // a sprig, painted with one brush
  canvas.save();
  canvas.translate(x, y + 0.04 * high);
  canvas.rotate(-9, 0, 0);
  canvas.scale(wide / 184, wide / 184);
  for (const [dx, dy, ink, opacity, blur] of [
    [1.5, 2.5, shade, 0.2, 2],
    [0, 0, groove, 0.34, 0.7],
  ] as const) {
    canvas.save();
    canvas.translate(dx, dy);
    canvas.drawPath(shape('M -4 128 C 8 70 -12 20 4 -104'), line(ink, 3.2, opacity, blur));
    for (let n = 0; n < 11; n++) {
      const side = n % 2 ? 1 : -1;
      canvas.save();
      canvas.translate(3 * Math.sin(n), 92 - 19 * n);
      canvas.rotate(side * (52 - 2.2 * n), 0, 0);
      canvas.scale(side, 1);
      canvas.drawPath(shape('M 0 0 C 10 -18 12 -40 0 -62 C -13 -42 -12 -18 0 0 Z', 1 - 0.045 * n), fill(ink, opacity * 0.9, blur));
      canvas.restore();
    }
    canvas.restore();
  }
  canvas.restore();
  const rand = rng(7);
  for (let n = 0; n < 190; n++) {
    const [turn, far] = [2 * Math.PI * rand(), Math.sqrt(rand())];
    canvas.drawCircle(
      x + far * wide * Math.cos(turn),
      y + far * high * Math.sin(turn),
      0.5 + 1.1 * rand(),
      fill(rand() < 0.5 ? shade : groove, 0.1 + 0.25 * rand(), 0.4),
    );
  }
  // the near wall throws its shade from the upper left, under the rim
  const shadow = stroke(fill(shade, 0.55, 13), 34);
  canvas.save();
  canvas.translate(7, 12);
  canvas.drawOval(ring(basin, 14), shadow);
  canvas.restore();
}

/** The rim and the side of the basin, with a hole where the water is. */
export function paintRim(canvas: SkCanvas, basin: Basin, { china: [white, pale, dim], shade }: Mode) {
  const { x, y, wide, high } = basin;
  const slope = (inks: string[]) => across([x - 0.8 * wide, y - high], [x + 0.8 * wide, y + high], evenly(inks));
  // its side, ring below ring, down to a narrower foot
  const steps = 26;
  for (let n = steps; n >= 0; n--) {
    const down = n / steps;
    const light = 0.55 - 0.5 * down + 0.16 * Math.exp(-(((down - 0.3) / 0.16) ** 2));
    const tone = (aside: number) => mix(channels(dim), channels(white), clamp(light + aside, 0, 1));
    canvas.drawOval(
      ring(basin, RIM - 1 - 20 * down * down, 8 + SIDE * down),
      across([x - wide, y], [x + wide, y + 0.4 * high], evenly([0.1, 0.4, 0.3, -0.05, -0.25].map(tone))),
    );
  }
  canvas.drawOval(ring(basin, RIM), slope([white, pale, pale, dim]));
  // it is round: bright where it faces the light, dim on the other side
  inside(canvas, ellipse(basin, RIM), () => {
    canvas.save();
    canvas.translate(-3, -4);
    canvas.drawOval(ring(basin, RIM + 2), stroke(fill(shade, 0.3, 4), 7));
    canvas.restore();
    canvas.save();
    canvas.translate(2, 3);
    canvas.drawOval(ring(basin, RIM - 5), stroke(fill(white, 0.9, 2), 5));
    canvas.restore();
    canvas.drawOval(ring(basin, 1.5), stroke(fill(shade, 0.42, 2.4), 5));
  });
  const hole = fill('#000000');
  hole.setBlendMode(0);
  canvas.drawOval(ring(basin, 0), hole);
}
