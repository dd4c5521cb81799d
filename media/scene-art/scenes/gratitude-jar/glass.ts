import { type SkCanvas, type SkFont, Skia, type SkPath, TileMode } from '@shopify/react-native-skia';
import { across, fill, inside, line, newPaint, placed, type Stop } from '@/kit/canvas/brush';
import { textWidth } from '@/kit/canvas/textWidth';
import { rng } from '@/kit/numbers/random';
import { JAR } from '@/mini-apps/mind/gratitude-jar/sim';
import { typefaceOf } from '../../typeface';
import { jarPath } from './room';
import { CAUSTIC, GLASS, WARM } from './shaders';

/** The glass in front of the stars, in jar units. */
export function drawGlass(canvas: SkCanvas) {
  inside(canvas, jarPath(true), () => {
    drawDepth(canvas);
    const shine = newPaint();
    shine.setShader(GLASS.makeShader([0.1]));
    canvas.drawPaint(shine);
    drawShoulders(canvas);
    drawBubbles(canvas);
  });
  drawFoot(canvas);
  const open = jarPath(false);
  canvas.drawPath(open, line('rgba(220,245,235,0.1)', 4.5));
  canvas.drawPath(open, line('rgba(255,255,255,0.4)', 1.6));
  drawLip(canvas);
  drawTwine(canvas);
  drawTag(canvas);
}

/** Thick glass swallows light at its sides: without this the stars would lie on the jar, not in it. */
function drawDepth(canvas: SkCanvas) {
  for (const side of [1, -1]) {
    canvas.save();
    canvas.translate(50, 0);
    canvas.scale(side, 1);
    canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-60, 42, 15, 160), 6, 6), fill('rgba(18,13,17,0.8)', 1, 4.5));
    canvas.restore();
  }
  const low: Stop[] = [
    [0, '#18080C', 0],
    [1, '#18080C', 0.22],
  ];
  canvas.drawRect(Skia.XYWHRect(0, 140, 100, 30), across([0, 140], [0, 170], low));
}

/** Across the solid glass of a shoulder, from outside (0) to inside (1): colour and width. */
const BANDS: readonly [number, string, number][] = [
  [0.5, 'rgba(26,15,18,0.42)', 8],
  [0.13, 'rgba(255,232,200,0.5)', 1],
  [0.3, 'rgba(20,10,14,0.5)', 1.8],
  [0.47, 'rgba(255,214,168,0.34)', 1.1],
  [0.66, 'rgba(150,190,180,0.2)', 1.6],
  [0.86, 'rgba(20,10,14,0.45)', 1.4],
];

/** The neck and the shoulders are thick: light runs down in them in bands. */
function drawShoulders(canvas: SkCanvas) {
  const steps = 24;
  for (const side of [1, -1]) {
    canvas.save();
    canvas.translate(50, 0);
    canvas.scale(side, 1);
    for (const [across, colour, width] of BANDS) {
      const band = Skia.PathBuilder.Make().moveTo(-30 + 10 * across, 1);
      for (let i = 0; i <= steps; i++) {
        const t = i / steps;
        const u = 1 - t;
        // The jar's outline, and the inner side of the glass.
        const x = -30 * u ** 3 - 90 * u * u * t - 150 * u * t * t - 50 * t ** 3;
        const y = 14 * u ** 3 + 72 * u * u * t + 66 * u * t * t + 34 * t ** 3;
        const innerX = -50 + 30 * Math.sqrt(u);
        const innerY = 14 + 20 * t;
        band.lineTo(x + (innerX - x) * across, y + (innerY - y) * across);
      }
      const paint = line(colour, width, 1, width * 0.22);
      if (side < 0) paint.setAlphaf(paint.getColor()[3] * 0.7);
      canvas.drawPath(band.detach(), paint);
    }
    canvas.restore();
  }
}

/** Old glass has seeds. */
function drawBubbles(canvas: SkCanvas) {
  const rand = rng(5);
  const rim = line('rgba(255,255,255,0.28)', 0.22);
  const spark = fill('rgba(255,255,255,0.55)');
  for (let i = 0; i < 13; i++) {
    const x = 6 + 88 * rand();
    const y = 36 + 122 * rand();
    const r = 0.35 + 0.6 * rand() * rand();
    canvas.drawOval(Skia.XYWHRect(x - r, y - 1.5 * r, 2 * r, 3 * r), rim);
    canvas.drawCircle(x - r * 0.35, y - r * 0.7, r * 0.28, spark);
  }
}

/** The solid glass that the jar stands on. */
function drawFoot(canvas: SkCanvas) {
  canvas.drawOval(Skia.XYWHRect(8, 174.5, 84, 5.6), fill('rgba(10,3,4,0.75)', 1, 1.5));
  const foot = Skia.PathBuilder.Make()
    .moveTo(1, 158)
    .cubicTo(0.5, 170, 4, 175, 15, 176)
    .quadTo(50, 179.5, 85, 176)
    .cubicTo(96, 175, 99.5, 170, 99, 158)
    .quadTo(98, 170, 84, 170)
    .lineTo(16, 170)
    .quadTo(2, 170, 1, 158);
  const turned: Stop[] = [
    [0, 'rgba(150,190,180,0.45)'],
    [0.14, 'rgba(70,60,58,0.55)'],
    [0.3, 'rgba(255,226,180,0.42)'],
    [0.42, 'rgba(90,64,52,0.5)'],
    [0.7, 'rgba(70,50,46,0.5)'],
    [0.84, 'rgba(255,214,160,0.34)'],
    [1, 'rgba(130,170,160,0.4)'],
  ];
  canvas.drawPath(foot.close().detach(), across([0, 0], [100, 0], turned));
  const shine = Skia.PathBuilder.Make().moveTo(12, 174.4).quadTo(50, 178, 88, 174.4).detach();
  canvas.drawPath(shine, line('rgba(255,240,215,0.5)', 0.7));
}

function drawLip(canvas: SkCanvas) {
  const { neckL, neckR } = JAR;
  const lip = Skia.RRectXY(Skia.XYWHRect(neckL - 4, -4, neckR - neckL + 8, 8), 3, 3);
  const lit: Stop[] = [
    [0, '#FFF', 0.6],
    [1, '#FFF', 0.14],
  ];
  canvas.drawRRect(lip, across([0, -4], [0, 4], lit));
  const turned: Stop[] = [
    [0, 'rgba(20,10,14,0.5)'],
    [0.05, 'rgba(255,244,226,0.34)'],
    [0.12, 'rgba(24,12,16,0.34)'],
    [0.3, 'rgba(24,12,16,0.05)'],
    [0.62, 'rgba(24,12,16,0.2)'],
    [0.8, 'rgba(255,226,190,0.16)'],
    [0.9, 'rgba(20,10,14,0.46)'],
    [0.96, 'rgba(255,240,220,0.26)'],
    [1, 'rgba(20,10,14,0.5)'],
  ];
  canvas.drawRRect(lip, across([neckL - 4, 0], [neckR + 4, 0], turned));
  // The far side of the rim, and what the round glass makes of the lights.
  canvas.drawOval(Skia.XYWHRect(neckL - 1, -3.2, neckR - neckL + 2, 3.6), fill('rgba(40,24,26,0.35)'));
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(24, 0.8, 17, 1.1), 0.5, 0.5), fill('rgba(255,250,240,0.75)'));
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(66, 1, 8, 0.9), 0.4, 0.4), fill('rgba(255,250,240,0.4)'));
  canvas.drawRRect(lip, line('rgba(255,255,255,0.35)', 0.5));
}

/** A cord of two strands: light and dark turns along a line. */
function drawCord(canvas: SkCanvas, path: SkPath, width: number) {
  canvas.save();
  canvas.translate(0.3, 1.1);
  canvas.drawPath(path, line('rgba(20,8,8,0.45)', width * 1.1, 1, 0.6));
  canvas.restore();
  canvas.drawPath(path, line('#8E6C48', width));
  canvas.drawPath(path, line('#C9A27A', width * 0.78));
  const measure = Skia.ContourMeasureIter(path, false, 1).next();
  if (!measure) return;
  const dark = line('rgba(92,62,36,0.75)', 0.24);
  const light = line('rgba(250,226,188,0.7)', 0.24);
  const half = width * 0.42;
  for (let at = 0; at < measure.length(); at += 1.05) {
    const [{ x, y }, { x: tx, y: ty }] = measure.getPosTan(at);
    const along = half * 0.9;
    const strand = (shift: number) =>
      [
        x + (shift - along) * tx - half * ty,
        y + (shift - along) * ty + half * tx,
        x + (shift + along) * tx + half * ty,
        y + (shift + along) * ty - half * tx,
      ] as const;
    canvas.drawLine(...strand(0), dark);
    canvas.drawLine(...strand(0.4), light);
  }
}

function drawTwine(canvas: SkCanvas) {
  const { neckL, neckR } = JAR;
  const around = Skia.PathBuilder.Make()
    .moveTo(neckL - 1.4, 12)
    .quadTo(50, 17, neckR + 1.4, 12)
    .detach();
  for (const dy of [-1.7, 1.6, 0]) placed(canvas, [0, dy], 0, () => drawCord(canvas, around, 1.7));

  const [x, y] = [neckR - 4, 13];
  const from = () => Skia.PathBuilder.Make().moveTo(x, y);
  const bow = [
    from().cubicTo(x - 14, y - 4, x - 13, y + 9, x, y),
    from().cubicTo(x + 12, y - 9, x + 15, y + 3, x, y),
    from().quadTo(x - 4, y + 8, x - 2.5, y + 16),
    from().quadTo(neckR + 10, 22, neckR + 12, 36.5),
  ];
  for (const loop of bow) drawCord(canvas, loop.detach(), 1.3);
  canvas.drawCircle(x, y, 1.7, fill('#B48C62'));
  canvas.drawCircle(x - 0.4, y - 0.5, 0.9, fill('#DDBB90'));
}

function tagFont(): SkFont {
  const font = Skia.Font(typefaceOf('Fraunces_600SemiBold'), 6.4);
  font.setSubpixel(true);
  font.setLinearMetrics(true);
  return font;
}

function drawTag(canvas: SkCanvas) {
  placed(canvas, [JAR.neckR + 12, 34], 0.18, () => {
    const card = Skia.RRectXY(Skia.XYWHRect(-15, 0, 30, 16), 2.5, 2.5);
    placed(canvas, [1.2, 2], 0, () => canvas.drawRRect(card, fill('rgba(16,6,8,0.5)', 1, 1.6)));
    canvas.drawRRect(card, fill('#E9D3AE'));
    inside(canvas, Skia.PathBuilder.Make().addRRect(card).detach(), () => {
      const rand = rng(3);
      for (let i = 0; i < 70; i++) {
        const x = -15 + 30 * rand();
        const y = 16 * rand();
        const fibre = line(i % 3 ? 'rgba(140,98,56,0.22)' : 'rgba(255,250,232,0.5)', 0.16);
        canvas.drawLine(x, y, x + 1.6 * rand() - 0.8, y + 0.5 * rand(), fibre);
      }
      const lit: Stop[] = [
        [0, 'rgba(255,248,226,0.3)'],
        [0.5, 'rgba(255,240,210,0)'],
        [1, 'rgba(110,64,30,0.32)'],
      ];
      canvas.drawPaint(across([-15, 0], [13, 18], lit));
    });
    canvas.drawRRect(card, line('rgba(120,80,40,0.35)', 0.6));
    canvas.drawCircle(0, 3, 2, line('rgba(150,106,66,0.8)', 0.5));
    canvas.drawCircle(0, 3, 1.3, fill('#8A6A48'));

    const text = 'Good things';
    const font = tagFont();
    const width = textWidth(font, text);
    const fit = Math.min(1, 26 / width); // the written words must not run off the card
    canvas.translate(0, 11.6);
    canvas.scale(fit, fit);
    canvas.drawText(text, -width / 2, 0, fill('#6B4A2E'), font);
  });
}

/** The warm light in the jar: shown as strong as the jar is full. */
export function drawWarmth(canvas: SkCanvas) {
  inside(canvas, jarPath(true), () => {
    const warm = newPaint();
    warm.setShader(WARM.makeShader([]));
    canvas.drawPaint(warm);
  });
}

/** What the glass gathers of it on the table. */
export function drawPool(canvas: SkCanvas) {
  const caustic = newPaint();
  caustic.setImageFilter(Skia.ImageFilter.MakeBlur(1.7, 1, TileMode.Decal, null)); // drawn sharp, it looks like writing
  caustic.setShader(CAUSTIC.makeShader([50, 183, 78, 18, 1]));
  canvas.drawRect(Skia.XYWHRect(-40, 173, 180, 40), caustic);
}
