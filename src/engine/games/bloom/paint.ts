import { BlendMode, type SkCanvas, Skia, TileMode } from '@shopify/react-native-skia';
import { across, around, colourShare, fill, line, newPaint, onto, oval, placed, type Stop, shape, tint } from '@/kit/canvas/brush';
import type { PlayArea } from '@/kit/frame/area';
import { FLAT, type Place, RECORD, UPRIGHT } from './layout';

/** What a colour keeps of its red, green and blue. */
type Share = readonly [red: number, green: number, blue: number];
type Mode = {
  near: string;
  far: string;
  ring: string;
  shadow: string;
  petal: Share;
  /** The same for petals in the air. */
  loose: Share;
  /** How much of its light a label loses. */
  label: number;
};

export const COLOURS: Record<'light' | 'dark', Mode> = {
  light: {
    near: '#A797C9',
    far: '#7467A0',
    ring: '#D3C8EE',
    shadow: '#2C2050',
    petal: [1, 1, 1],
    loose: [1.04, 1.3, 1.12],
    label: 0,
  },
  dark: {
    near: '#40345F',
    far: '#151022',
    ring: '#8274B4',
    shadow: '#06030E',
    petal: [0.78, 0.62, 0.7],
    loose: [0.96, 1.02, 0.92],
    label: 0.3,
  },
};

/** The records' labels, one after the other. */
export const LABELS = ['#9CC48A', '#F0B489', '#8FC0DA', '#EFD58C', '#D9A6D8'];

/** Draws a picture with a part of its colours. */
export function keeping([red, green, blue]: Share) {
  const paint = newPaint();
  if (red === 1 && green === 1 && blue === 1) return paint;
  paint.setColorFilter(colourShare(red, green, blue));
  return paint;
}

/** Draws the shape of a picture in one colour. */
export function silhouette(ink: string, opacity: number) {
  const paint = newPaint();
  paint.setColorFilter(Skia.ColorFilter.MakeBlend(tint(ink, opacity), BlendMode.SrcIn));
  return paint;
}

/** How far below the record the ground lies. */
const GROUND = 0.238 * UPRIGHT;

/** The ground, which the sound has left its rings in. */
export function paintCloth(canvas: SkCanvas, { x, y, width }: Place, area: PlayArea, { near, far, ring, shadow }: Mode) {
  canvas.drawPaint(
    around([0.15 * area.width, 0.1 * area.height], 1.1 * area.height, [
      [0, near],
      [1, far],
    ]),
  );
  canvas.save();
  canvas.translate(x, y + GROUND * width);
  canvas.scale(width, width * FLAT);
  for (let n = 1; n <= 8; n++) {
    const r = 0.58 + 0.1 * n + 0.006 * n * n;
    canvas.drawOval(oval(0, 0, r), line(ring, 0.026 + 0.002 * n, 0.17 - 0.017 * n, 0.012));
    canvas.drawOval(oval(0.006, 0.014, r), line(shadow, 0.02, 0.07 - 0.007 * n, 0.014));
  }
  const cast = (dx: number, dy: number, opacity: number, blur: number, grow = 0) =>
    canvas.drawRRect(
      Skia.RRectXY(Skia.XYWHRect(dx - 0.47 - grow, dy - 0.47 - grow, 0.94 + 2 * grow, 0.94 + 2 * grow), 0.08, 0.08),
      fill(shadow, opacity, blur),
    );
  cast(0.1, -0.06, 0.42, 0.06);
  cast(0.02, 0.015, 0.6, 0.018);
  canvas.restore();
}

/** The mouth of the horn, of radius 1: a round lip, and a throat that turns away to the lower right. */
export function paintMouth(canvas: SkCanvas) {
  const shade = around([0.07, 0.1], 1.12, [
    [0.82, '#5A1440', 0.55],
    [1, '#5A1440', 0],
  ]);
  canvas.drawCircle(0.07, 0.1, 1.12, shade);
  const lip = across(
    [-0.7, -0.75],
    [0.7, 0.75],
    [
      [0, '#F08ABF'],
      [0.4, '#C25490'],
      [1, '#84305F'],
    ],
  );
  canvas.drawCircle(0, 0, 1, lip);
  canvas.drawCircle(0, 0, 0.94, line('#FFB4D8', 0.03, 0.35));
  const throat = around([0.3, 0.36], 1.35, [
    [0, '#220618'],
    [0.14, '#3E0E2C'],
    [0.4, '#83305F'],
    [0.72, '#B04E84'],
    [1, '#9C3F72'],
  ]);
  canvas.drawCircle(0, 0, 0.87, throat);
  // The wall lies in the shade of the lip where the light comes from.
  const wall = around([0.13, 0.16], 1.08, [
    [0.66, '#3A0C2A', 0],
    [1, '#3A0C2A', 0.6],
  ]);
  canvas.drawCircle(0, 0, 0.87, wall);
}

/** Of radius 1, with a small flower printed on it, so that one sees it turn. */
export function paintLabel(canvas: SkCanvas, ink: string, dimmed: number) {
  canvas.drawCircle(0, 0, 1, fill(ink));
  canvas.drawCircle(0, 0, 0.88, line('#FFFFFF', 0.035, 0.45));
  for (let petal = 0; petal < 8; petal++) {
    placed(canvas, [0, 0], (petal * Math.PI) / 4, () => canvas.drawOval(oval(0, -0.4, 0.13, 0.24), fill('#FFFFFF', petal ? 0.5 : 0.95)));
  }
  canvas.drawCircle(0, 0, 0.1, fill('#4A3A2A', 0.9));
  canvas.drawCircle(-0.02, -0.03, 0.055, fill('#F4D9A0'));
  canvas.drawCircle(0, 0, 1, onto(fill('#2A1838', dimmed)));
}

/** The glow of a spark near its middle and further out: a high one is gold, a deep one blue. */
export const HIGH = { near: '#FFC98E', far: '#FF8FBE' };
export const LOW: typeof HIGH = { near: '#9CC4FF', far: '#6A6CFF' };

/** Degrees. */
const TAIL = 32;

/** What a spark leaves behind it in the groove, for a groove of radius 1. */
export function paintTail(canvas: SkCanvas, { near }: typeof HIGH) {
  const steps = 40;
  for (let step = 0; step < steps; step++) {
    const t = step / steps;
    const from = (-TAIL * (steps - step)) / steps;
    canvas.drawArc(oval(0, 0, 1), from, TAIL / steps + 0.15, false, line(near, 0.008 + 0.022 * t, 0.6 * t * t));
  }
}

/** A drop of light, of radius 1 with its shine. */
export function paintSpark(canvas: SkCanvas, { near, far }: typeof HIGH) {
  canvas.drawPaint(
    around([0, 0], 1, [
      [0, '#FFFFFF', 1],
      [0.16, '#FFF8EC', 1],
      [0.26, near, 0.75],
      [0.48, far, 0.26],
      [1, far, 0],
    ]),
  );
}

const FUR = { gold: '#F2B632', black: '#2B1D1A', white: '#F6EEE2' };

/** A bumblebee as one sees it who looks into a flower as well: from behind. Of radius 1. */
export function paintBee(canvas: SkCanvas, dark: boolean) {
  const bands: [rise: number, ink: string][] = [
    [-0.95, FUR.gold],
    [-0.5, FUR.black],
    [-0.08, FUR.gold],
    [0.3, FUR.black],
    [0.62, FUR.white],
  ];
  const inkAt = (y: number) => bands.reduce((ink, [rise, next]) => (y >= rise ? next : ink), FUR.gold);
  for (const side of [-1, 1]) {
    const leg = shape(`M${0.45 * side} 0.55 Q${0.95 * side} 0.62 ${0.8 * side} 1.02`);
    canvas.drawPath(leg, line(FUR.black, 0.09));
  }
  canvas.drawOval(
    oval(0, 0, 0.86, 0.94),
    across(
      [0, -1],
      [0, 1],
      bands.flatMap(([rise, ink], n): Stop[] => [
        [0.5 + rise / 2, ink],
        [0.5 + (bands[n + 1]?.[0] ?? 1) / 2 - 0.01, ink],
      ]),
    ),
  );
  // Its fur stands outwards, hair by hair, and is ruffled where two colours meet.
  for (let ring = 3; ring <= 14; ring++) {
    for (let hair = 0; hair < 6 * ring; hair++) {
      const turn = (2 * Math.PI * (hair + 0.37 * ring)) / (6 * ring);
      const far = ring / 15;
      const [x, y] = [0.84 * far * Math.cos(turn), 0.92 * far * Math.sin(turn)];
      const long = 0.08 + 0.1 * far;
      canvas.drawLine(x, y, x + long * Math.cos(turn), y + long * Math.sin(turn), line(inkAt(y + 0.05 * Math.sin(7 * hair)), 0.035, 0.85));
    }
  }
  const round = around([-0.32, -0.42], 1.6, [
    [0, '#FFFFFF', 0.4],
    [0.35, '#FFF0D0', 0.06],
    [0.5, '#2A1030', 0],
    [1, '#2A1030', 0.72],
  ]);
  canvas.drawPaint(onto(round));
  if (dark) canvas.drawPaint(onto(fill('#1A1030', 0.32)));
}

/** A wing in flight is a breath of light. Of radius 1, its root at the left. */
export function paintWing(canvas: SkCanvas) {
  canvas.drawPath(shape('M-0.95 0.1 C-0.5 -0.75 0.6 -0.8 0.92 -0.3 C1 0.1 0.3 0.5 -0.95 0.1Z'), fill('#F3F0FF', 0.42, 0.04));
  canvas.drawPath(
    shape('M-0.9 0.08 C-0.4 -0.5 0.4 -0.55 0.85 -0.28 M-0.9 0.08 C-0.3 -0.1 0.3 -0.12 0.75 0.02'),
    line('#FFFFFF', 0.03, 0.5),
  );
}

/** The needle's head, a brass drop that slides along the arm. */
export function paintBead(canvas: SkCanvas) {
  canvas.drawCircle(0.25, 0.5, 1, fill('#120A20', 0.5, 0.25));
  canvas.drawCircle(
    0,
    0,
    1,
    around([-0.35, -0.4], 1.5, [
      [0, '#FFF0C4'],
      [0.25, '#E3B45E'],
      [0.7, '#8F6224'],
      [1, '#5A3A14'],
    ]),
  );
}

/** Light that lies on the turning record: pressed by hand, it is not quite even. */
export function paintWarp(canvas: SkCanvas) {
  const light = (opacity: number) => tint('#FFFFFF', opacity);
  const shade = (opacity: number) => tint('#000000', opacity);
  const inks = [light(0), light(0.11), light(0), shade(0), shade(0.13), shade(0), light(0), light(0.07), light(0)];
  const paint = newPaint();
  paint.setShader(Skia.Shader.MakeSweepGradient(0, 0, inks, [0, 0.06, 0.13, 0.3, 0.42, 0.55, 0.6, 0.68, 1], TileMode.Clamp));
  canvas.drawCircle(0, 0, 1, paint);
  canvas.drawCircle(0, 0, RECORD.inner / RECORD.r, onto(fill('#000000'), BlendMode.Clear));
}
