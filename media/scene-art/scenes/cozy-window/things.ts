import { BlendMode, type SkCanvas, type SkPaint } from '@shopify/react-native-skia';
import { across, around, channels, fill, inside, line, oval, type Stop, shape } from '@/kit/canvas/brush';
import { BLACK, type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { rng } from '@/kit/numbers/random';
import { BOOKS, MUG, PAINTED, type Part, PLANT, THINGS } from '@/mini-apps/sleep/cozy-window/pictures';
import { paintPlant } from './plant';
import { box, inBothLights, onSheet, rounded } from './sheet';

const { lampX, lampY, base, plantX, bookX, mugX } = PAINTED;

/** Of the lamp's shade, seen from the line on which things stand. */
const SHADE = lampY - base;

const LIBRARY = [
  [62, 13, '#6E4A6A'],
  [56, 11, '#3E5C7A'],
  [60, 12, '#8C5A3C'],
] as const;
const LAMP_FOOT = -36;

function paintBooks(canvas: SkCanvas) {
  canvas.drawOval(box(-38, -5, 74, 10), fill('#120A06', 0.7, 3.5));
  let top = 0;
  for (const [i, [w, h, colour]] of LIBRARY.entries()) {
    top -= h;
    const x = 2 * (i - 1) - w / 2;
    const paper: Stop[] = [
      [0, '#A08C6C'],
      [0.3, '#F1E6D0'],
      [1, '#B7A689'],
    ];
    canvas.drawRRect(rounded(x + 2, top + 1.5, w - 3, h - 3, 1.5), across([0, top], [0, top + h], paper));
    for (let leaf = 2.6; leaf < h - 2.4; leaf += 0.95)
      canvas.drawLine(x + 7, top + leaf, x + w - 1.4, top + leaf, line('#7A6446', 0.3, 0.42));
    const ink: Colour = channels(colour);
    const cloth = across(
      [0, top],
      [0, top + h],
      [
        [0, mix(ink, WHITE, 0.2)],
        [0.5, ink],
        [1, mix(ink, BLACK, 0.4)],
      ],
    );
    canvas.drawRRect(rounded(x, top, 9, h, 2.4), cloth);
    canvas.drawRRect(rounded(x, top, w, 2.2, 1), cloth);
    canvas.drawRRect(rounded(x, top + h - 2.2, w, 2.2, 1), cloth);
    canvas.drawRect(box(x + 2, top + 0.35 * h, 3, 0.3 * h), fill('#E8C878', 0.8));
    for (const part of [0.22, 0.76]) canvas.drawRect(box(x + 1.4, top + part * h, 6, 0.5), fill('#E8C878', 0.6));
    canvas.drawRect(box(x + 1, top + h - 0.4, w - 2, 0.8), fill('#000000', 0.5));
  }
}

function paintLamp(canvas: SkCanvas) {
  const top = LAMP_FOOT;
  canvas.drawOval(box(-18, top - 2.5, 36, 5), fill('#120A06', 0.55, 1.5));
  const brass: Stop[] = [
    [0, '#5E431C'],
    [0.16, '#8A6A3A'],
    [0.36, '#F6E2B0'],
    [0.5, '#C49A58'],
    [0.8, '#7A5A2E'],
    [1, '#B08A4C'],
  ];
  const foot = 'M-17 -1.6C-16 -6 -6 -6.4 -3 -9H3C6 -6.4 16 -6 17 -1.6Q0 2.2 -17 -1.6Z';
  canvas.save();
  canvas.translate(0, top);
  canvas.drawPath(shape(foot), across([-16, 0], [16, 0], brass));
  canvas.restore();
  const stem: Stop[] = [
    [0, '#6A4C22'],
    [0.35, '#F6E2B0'],
    [0.65, '#A07A40'],
    [1, '#5E431C'],
  ];
  canvas.drawRect(box(-2.2, SHADE + 14, 4.4, top - 8 - SHADE - 14), across([-2.6, 0], [2.6, 0], stem));
  const knob: Stop[] = [
    [0, '#FFF0C8'],
    [0.4, '#C49A58'],
    [1, '#5E431C'],
  ];
  const middle = (SHADE + 16 + top) / 2;
  canvas.drawCircle(0, middle, 4, around([-1.4, middle - 1.4], 5, knob));
}

/** It glows from within, brightest where the bulb is. */
function paintShade(canvas: SkCanvas, lampOn: boolean) {
  canvas.save();
  canvas.translate(0, SHADE);
  const outline = shape('M-17 -18Q0 -15.4 17 -18L30 16Q0 21 -30 16Z');
  canvas.drawOval(box(-17, -20.2, 34, 4.8), fill(lampOn ? '#FFF6DC' : '#2A2420'));
  const glow: Stop[] = [
    [0, '#FFF3D2'],
    [0.35, '#FFDDA0'],
    [0.75, '#F0AC62'],
    [1, '#C97F3E'],
  ];
  const grey: Stop[] = [
    [0, '#3A3638'],
    [0.45, '#5A5558'],
    [1, '#2C292D'],
  ];
  canvas.drawPath(outline, lampOn ? around([0, 4], 34, glow) : across([-30, 0], [30, 0], grey));
  inside(canvas, outline, () => {
    for (let k = -7; k <= 7; k++) {
      const deep = k % 3 === 0;
      canvas.drawLine(2.55 * k, -18, 4.4 * k, 21, line('#8C6A48', deep ? 1.1 : 0.7, deep ? 0.3 : 0.14));
    }
  });
  const trim = line(lampOn ? '#B86E34' : '#242023', 1.5, 0.85);
  canvas.drawPath(shape('M-30 16Q0 21 30 16'), trim);
  canvas.drawPath(shape('M-17 -18Q0 -15.4 17 -18'), trim);
  canvas.restore();
}

function paintMug(canvas: SkCanvas) {
  canvas.drawOval(box(-33, -5, 60, 10), fill('#120A06', 0.65, 3.5));
  const china: Stop[] = [
    [0, '#8FA5AD'],
    [0.3, '#BFD3DA'],
    [0.75, '#F2F8FA'],
    [1, '#C2D2D8'],
  ];
  canvas.drawOval(box(-28, -5, 56, 9), fill('#6E8288'));
  canvas.drawOval(box(-28, -6, 56, 9), across([-28, 0], [28, 0], china));
  canvas.drawOval(box(-20, -4.8, 40, 5.6), fill('#48606A', 0.35));
  canvas.drawOval(box(-18, -5.6, 34, 5), fill('#1E1410', 0.5, 1.2));

  const handle = oval(20, -24, 10);
  canvas.drawOval(handle, line('#7E3426', 5));
  canvas.drawOval(handle, line('#C46E5A', 3.4));
  canvas.drawOval(box(11, -34.6, 18, 19), line('#FFD9C0', 0.9, 0.4));

  const glaze: Stop[] = [
    [0, '#7C3226'],
    [0.2, '#A9503E'],
    [0.62, '#E08A6E'],
    [0.82, '#D0765C'],
    [1, '#8E3E30'],
  ];
  const body = shape('M-17 -40L17 -40L15 -8Q14 -3 9 -3L-9 -3Q-14 -3 -15 -8Z');
  canvas.drawPath(body, across([-17, 0], [17, 0], glaze));
  inside(canvas, body, () => {
    const band: Stop[] = [
      [0, '#A8947E'],
      [0.62, '#F6E7D6'],
      [1, '#B59E88'],
    ];
    const foot: Stop[] = [
      [0, '#2A0E08', 0],
      [1, '#2A0E08', 0.5],
    ];
    speckle(canvas);
    canvas.drawRect(box(-18, -26, 36, 3), across([-17, 0], [17, 0], band));
    canvas.drawRect(box(-18, -14, 36, 12), across([0, -14], [0, -3], foot));
    canvas.drawRRect(rounded(7, -37, 3, 26, 1.5), fill('#FFFFFF', 0.34, 0.8));
  });

  const tea: Stop[] = [
    [0, '#4E260E'],
    [0.6, '#9A5A2A'],
    [0.85, '#E0A050'],
    [1, '#8A4A20'],
  ];
  canvas.drawOval(box(-17, -43, 34, 7), fill('#D98468'));
  canvas.drawOval(box(-15.6, -42.3, 31.2, 5.6), fill('#5A2C1C'));
  canvas.drawOval(box(-14.5, -41.2, 29, 4.4), across([-14, 0], [14, 0], tea));
}

/** Stoneware has iron in its clay, and the rings of the potter's fingers. */
function speckle(canvas: SkCanvas) {
  const rand = rng(21);
  for (let y = -38; y < -5; y += 2.2) canvas.drawLine(-17, y, 17, y + 0.5, line(rand() < 0.5 ? '#FFFFFF' : '#2A0E08', 0.7, 0.07));
  for (let i = 0; i < 70; i++) canvas.drawCircle(34 * rand() - 17, -40 + 36 * rand(), 0.2 + 0.35 * rand() ** 2, fill('#3A140C', 0.5));
}

/** What stands on the sill takes the light of the lamp, or of the window. */
function lightOn(standsAt: number, lampOn: boolean): SkPaint {
  if (!lampOn) {
    const dusk = fill('#5C5C72');
    dusk.setBlendMode(BlendMode.Modulate);
    return dusk;
  }
  const light: Stop[] = [
    [0, '#FFF2DC'],
    [0.3, '#F6D4AC'],
    [0.62, '#B08672'],
    [1, '#5C4A50'],
  ];
  return around([lampX - standsAt, SHADE + 20], 330, light, BlendMode.Modulate);
}

const paint = (canvas: SkCanvas, part: Part, standsAt: number, lampOn: boolean, draw: (canvas: SkCanvas) => void) =>
  onSheet(canvas, part, () => {
    canvas.saveLayer();
    draw(canvas);
    canvas.drawPaint(lightOn(standsAt, lampOn));
    canvas.restore();
  });

/** The plant, the mug, and the lamp on its books. */
export const things = inBothLights(THINGS, (canvas, lampOn) => {
  paint(canvas, PLANT, plantX, lampOn, paintPlant);
  paint(canvas, MUG, mugX, lampOn, paintMug);
  paint(canvas, BOOKS, bookX, lampOn, () => {
    paintBooks(canvas);
    paintLamp(canvas);
  });
  onSheet(canvas, BOOKS, () => paintShade(canvas, lampOn));
});
