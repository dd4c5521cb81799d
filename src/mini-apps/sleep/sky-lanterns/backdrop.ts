import { PathOp, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, fill, inside, line, oval, type Stop } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { paintStill, SHARP, type Still } from '@/kit/canvas/still';
import { hash01 } from '@/kit/numbers/random';
import type { LanternLayout } from './sim';

const box = Skia.XYWHRect;
const NIGHT = '#06060F';

const downwards = (top: number, bottom: number, stops: Stop[]) => across([0, top], [0, bottom], stops);

/** Long thin clouds hold the last of the evening. */
function drawClouds(canvas: SkCanvas, { W, s, hz }: LanternLayout) {
  for (let i = 0; i < 9; i++) {
    const high = hash01(4.7 * i);
    const y = hz - (16 + 150 * high) * s;
    const width = (0.35 + 0.5 * hash01(2.9 * i)) * W;
    const x = hash01(6.3 * i) * 1.3 * W - 0.3 * W;
    const ink = high < 0.45 ? '#E28476' : '#78548C';
    canvas.drawOval(box(x, y, width, (3 + 5 * hash01(i)) * s), fill(ink, 0.16, 3.5 * s));
    canvas.drawOval(box(x + 0.2 * width, y + 4 * s, 0.6 * width, 2.5 * s), fill(ink, 0.16, 2 * s));
  }
}

export const moonOf = ({ W, H, s }: LanternLayout) => ({ x: 0.82 * W, y: 0.12 * H, r: 16 * s });

function drawMoon(canvas: SkCanvas, layout: LanternLayout) {
  const { s } = layout;
  const { x, y, r } = moonOf(layout);
  const glow = softLight('#FFE6C8', [
    [0, '#FFE6C8', 0.22],
    [0.25, '#FFE6C8', 0.13],
    [0.6, '#FFE6C8', 0.03],
    [1, '#FFE6C8', 0],
  ]);
  drawLight(canvas, x, y, 90 * s, 1, glow);
  canvas.drawCircle(x, y, r, fill('#FFECD6', 0.07)); // the earth shines on its dark side
  const disc = Skia.PathBuilder.Make().addCircle(x, y, r);
  const bite = Skia.PathBuilder.Make().addCircle(x + 7 * s, y - 4 * s, 14 * s);
  const crescent = Skia.Path.MakeFromOp(disc.detach(), bite.detach(), PathOp.Difference);
  if (crescent) canvas.drawPath(crescent, fill('#FFF1D6'));
}

function drawSky(canvas: SkCanvas, layout: LanternLayout) {
  const { W, hz } = layout;
  const dusk = downwards(0, hz, [
    [0, '#050822'],
    [0.4, '#0E1240'],
    [0.72, '#2A1F57'],
    [0.92, '#6A3C64'],
    [1, '#B0646A'],
  ]);
  canvas.drawRect(box(0, 0, W, hz + 2), dusk);
  drawClouds(canvas, layout);
  drawMoon(canvas, layout);
}

const RIDGES = [
  { rise: 6, amp: 46, f: 0.007, p: 1.2, ink: '#2B2350', mist: '#B0646A', trees: 0 },
  { rise: 0, amp: 26, f: 0.013, p: 4.4, ink: '#1A1636', mist: '#5C3862', trees: 3.4 },
];

function drawRidges(canvas: SkCanvas, { W, s, hz }: LanternLayout) {
  for (const { rise, amp, f, p, ink, mist, trees } of RIDGES) {
    const ridge = Skia.PathBuilder.Make().moveTo(0, hz + 1);
    for (let x = 0; x <= W + 6; x += 1.5) {
      const height = amp * s * (0.6 * Math.abs(Math.sin(x * f + p)) + 0.4 * Math.sin(2.7 * x * f + 3 * p) ** 2);
      const wood = trees * s * hash01(1.3 * x + p) * (0.5 + hash01(Math.floor(x / 14) + p));
      ridge.lineTo(x, hz - rise * s - height - wood);
    }
    const hills = ridge
      .lineTo(W + 6, hz + 1)
      .close()
      .detach();
    canvas.drawPath(hills, fill(ink));
    inside(canvas, hills, () => {
      const air = downwards(hz - 34 * s, hz, [
        [0, mist, 0],
        [1, mist, 0.42],
      ]);
      canvas.drawRect(box(0, hz - 34 * s, W, 36 * s), air);
    });
  }
}

/** Broken light below the moon, wider and looser the nearer it comes. */
function drawMoonRoad(canvas: SkCanvas, { W, s, hz, shore }: LanternLayout) {
  for (let i = 0; i < 46; i++) {
    const near = hash01(9.7 * i) ** 0.8;
    const width = (2 + 13 * hash01(3.9 * i) ** 2) * s * (0.5 + near);
    const x = 0.82 * W + (hash01(7.7 * i) + hash01(2.1 * i) - 1) * 17 * s * (0.3 + near);
    const light = fill('#FFECCE', 0.05 + 0.16 * hash01(8.1 * i) ** 2, 0.45 * s);
    canvas.drawOval(box(x - width / 2, hz + 3 + near * (shore - hz - 14 * s), width, (0.6 + 0.8 * near) * s), light);
  }
}

function drawLake(canvas: SkCanvas, layout: LanternLayout) {
  const { W, s, hz, shore } = layout;
  const lake = box(0, hz, W, shore - hz + 4);
  const water = downwards(hz, shore, [
    [0, '#3A2950'],
    [0.4, '#151433'],
    [1, '#0A0B22'],
  ]);
  canvas.drawRect(lake, water);
  const outline = Skia.PathBuilder.Make().addRect(lake).detach();
  inside(canvas, outline, () => {
    canvas.saveLayer(fill('#000000', 0.5));
    canvas.translate(0, 2 * hz);
    canvas.scale(1, -1);
    drawRidges(canvas, layout);
    canvas.restore();
  });
  canvas.drawOval(box(0.1 * W, hz - 2, 0.8 * W, 14 * s), fill('#E6826E', 0.22, 10 * s));
  for (let i = 0; i < 26; i++) {
    const y = hz + 4 + ((i + hash01(i)) / 26) ** 1.4 * (shore - hz - 6);
    const x = hash01(3.3 * i) * W;
    const half = ((30 + 90 * hash01(2.2 * i)) * s * (0.4 + (y - hz) / (shore - hz))) / 2;
    const glint: Stop[] = [
      [0, '#FFD2AA', 0],
      [0.5, '#FFD2AA', 0.04 + 0.05 * hash01(5 * i)],
      [1, '#FFD2AA', 0],
    ];
    canvas.drawRect(box(x - half, y, 2 * half, 1), across([x - half, y], [x + half, y], glint));
  }
  drawMoonRoad(canvas, layout);
}

/** Everything behind the lanterns that never moves. It is soft, so a sharp phone needs no more than two pixels to a point. */
export const paintBackdrop = (layout: LanternLayout): Still =>
  paintStill(
    [0, 0, layout.W, layout.shore + 4],
    (canvas) => {
      drawSky(canvas, layout);
      drawRidges(canvas, layout);
      drawLake(canvas, layout);
    },
    Math.min(2, SHARP),
  );

/** A row of blades, so many times as tall as those at the water. */
function drawGrass(canvas: SkCanvas, { W, s }: LanternLayout, y: number, tall: number, ink: string) {
  const blade = line(ink, 0.9 * Math.sqrt(tall));
  for (let x = 0; x < W; x += 1.7 * tall) {
    const foot = y - (x / W) * 4 * s;
    const length = (5 + 9 * hash01(2.3 * x) * hash01(Math.floor(x / 21 / tall))) * s * tall;
    canvas.drawLine(x, foot, x + (hash01(x) - 0.5) * 6 * s * tall, foot - length, blade);
  }
}

function drawReeds(canvas: SkCanvas, layout: LanternLayout) {
  const { W, s, shore } = layout;
  drawGrass(canvas, layout, shore - s, 1, NIGHT);
  const head = fill(NIGHT);
  for (let i = 0; i < 80; i++) {
    const bulrush = i % 9 === 0;
    const x = hash01(1.9 * i) * W;
    const y = shore - 4 * s - (x / W) * 4 * s;
    const length = (8 + (bulrush ? 46 : 22) * hash01(4.1 * i) ** 2) * s;
    const [tipX, tipY] = [x + (hash01(i) - 0.5) * 10 * s, y - length];
    const blade = Skia.PathBuilder.Make()
      .moveTo(x, y + 6 * s)
      .quadTo(x + 2, y - 0.5 * length, tipX, tipY);
    canvas.drawPath(blade.detach(), line(NIGHT, bulrush ? 1.6 : 1.1));
    if (bulrush) canvas.drawOval(oval(tipX, tipY + 2.5 * s, 1.8 * s, 4.5 * s), head);
  }
}

/** Low tussocks, or the water would end at a ruler's edge. */
function drawMounds(canvas: SkCanvas, { W, s, shore }: LanternLayout) {
  const mounds = Skia.PathBuilder.Make().moveTo(0, shore);
  for (let x = 0; x <= W + 3; x += 3) {
    const wave = 0.6 * Math.sin((0.021 * x) / s + 0.4) + 0.4 * Math.sin((0.053 * x) / s + 2);
    mounds.lineTo(x, shore - (5 + 15 * Math.max(0, wave) + 1.5 * hash01(0.7 * x)) * s);
  }
  const outline = mounds
    .lineTo(W + 3, shore)
    .close()
    .detach();
  canvas.drawPath(outline, fill(NIGHT));
}

/** The bank and its reeds: they stand before what the lake mirrors. */
export function paintShore(layout: LanternLayout): Still {
  const { W, H, s, shore } = layout;
  const top = Math.floor(shore - 66 * s);
  return paintStill([0, top, W, H - top], (canvas) => {
    const bank = Skia.PathBuilder.Make()
      .moveTo(0, shore - 4 * s)
      .cubicTo(0.3 * W, shore - 14 * s, 0.6 * W, shore + 4 * s, W, shore - 10 * s)
      .lineTo(W, H)
      .lineTo(0, H);
    canvas.drawPath(bank.close().detach(), fill(NIGHT));
    drawMounds(canvas, layout);
    drawReeds(canvas, layout);
    // The meadow between the water and us: the last light lies on it, and darker grass stands before it.
    const meadow = downwards(shore, H, [
      [0, '#171531', 0],
      [0.3, '#171531', 0.9],
      [1, NIGHT],
    ]);
    canvas.drawRect(box(0, shore, W, H - shore), meadow);
    drawGrass(canvas, layout, shore + 0.5 * (H - shore), 1.6, '#0E0D22');
    drawGrass(canvas, layout, H, 2.6, NIGHT);
  });
}
