import {
  FilterMode,
  MipmapMode,
  type SkCanvas,
  Skia,
  type SkPaint,
  type SkShader,
  type SkTypeface,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, evenly, fill, inside, line, newPaint, oval, shape } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { newSoft, type Soft } from '@/kit/canvas/soft';
import { paintStill, type Still, stillOf } from '@/kit/canvas/still';
import { textWidth } from '@/kit/canvas/textWidth';
import { loadTypeface } from '@/kit/canvas/typeface';
import type { Looks } from '../../shared/stage/useToy';
import { CUP } from './cup';
import { type FlapArt, paintFlaps } from './flaps';
import { LOOK, TRAY_PICTURE, type TrayPlace } from './places';
import { CELL } from './shader';

export type TrayArt = {
  room: Still;
  tray: Still;
  flaps: FlapArt;
  beetle: Still[];
  dots: Still[];
  numbers: Still;
  digits: SkShader;
  shade: Soft;
  /** Lies around dice that count. */
  light: Soft;
  cup: Still;
  over: SkPaint;
  solid: SkPaint;
};

const TABLE = { light: ['#B4D3B9', '#8FBB9B', '#76A485'], dark: ['#24352E', '#1B2923', '#131D19'] };

function paintTable(canvas: SkCanvas, { width, height }: TrayPlace, dark: boolean) {
  const [far, middle, near] = TABLE[dark ? 'dark' : 'light'];
  canvas.drawPaint(
    across(
      [0, 0],
      [0.25 * width, height],
      [
        [0, far],
        [0.5, middle],
        [1, near],
      ],
    ),
  );
  canvas.drawPaint(
    around([0.1 * width, 0.12 * height], 0.7 * height, [
      [0, '#FFFBEA', dark ? 0.1 : 0.4],
      [1, '#FFFBEA', 0],
    ]),
  );
  canvas.drawPaint(
    around([0.4 * width, 0.45 * height], 0.85 * height, [
      [0.5, '#0E231A', 0],
      [1, '#0E231A', dark ? 0.5 : 0.3],
    ]),
  );
}

const DARK = ['#10201B', '#182B25', '#1E3A31', '#86B5A3'];
const PALE = ['#8A7A60', '#D9CBB0', '#F4EAD8', '#FFFFFF'];

const paintBeetle = (step: number, [legs, head, body, shine]: readonly string[]) =>
  paintStill(
    [-2, -2, 4, 4],
    (canvas) => {
      for (const side of [1, -1])
        for (let n = 0; n < 3; n++) {
          const swing = 0.28 * step * side * (n % 2 ? -1 : 1);
          const x = 0.55 - 0.55 * n;
          canvas.drawPath(
            shape(`M${x} ${0.6 * side} Q${x + swing} ${1.25 * side} ${x + 0.25 * (1 - n) + swing} ${1.5 * side}`),
            line(legs, 0.17),
          );
        }
      for (const side of [1, -1]) canvas.drawPath(shape(`M0.9 ${0.25 * side} Q1.35 ${0.35 * side} 1.5 ${0.65 * side}`), line(legs, 0.1));
      canvas.drawOval(oval(0.85, 0, 0.4, 0.45), fill(head));
      canvas.drawOval(oval(0, 0, 1, 0.98), fill(body));
      canvas.drawOval(oval(-0.05, -0.35, 0.5, 0.28), fill(shine, 0.5, 0.14));
      canvas.drawLine(-0.95, 0, 0.6, 0, line(legs, 0.07, 0.8));
    },
    24,
  );

/** From 1 to 20; what can be read from both sides has a line below it. */
const paintNumbers = (typeface: SkTypeface) =>
  paintStill(
    [0, 0, 20, 1],
    (canvas) => {
      for (let n = 1; n <= 20; n++) {
        const text = `${n}`;
        // the widths of letters come in whole units
        const font = Skia.Font(typeface, n > 9 ? 66 : 86);
        canvas.save();
        canvas.scale(0.01, 0.01);
        canvas.drawText(text, 100 * n - 50 - textWidth(font, text) / 2, n > 9 ? 73 : 80, fill('white'), font);
        canvas.restore();
        if (n === 6 || n === 9) canvas.drawRect(Skia.XYWHRect(n - 0.7, 0.87, 0.4, 0.07), fill('white'));
      }
    },
    CELL,
  );

/** A tall cup of leather that stands on its mouth, seen from above: its bottom looks at us. Lengths are those of dice. */
function drawLeather(canvas: SkCanvas) {
  const { mouth, top, high } = CUP;
  const rises = high * LOOK.flat;
  const [ry, ty] = [mouth * LOOK.down, top * LOOK.down];
  const side = shape(`M${-mouth} 0 A${mouth} ${ry} 0 0 0 ${mouth} 0 L${top} ${-rises} A${top} ${ty} 0 0 0 ${-top} ${-rises} Z`);
  canvas.drawPath(side, across([-mouth, 0], [mouth, 0], evenly(['#9C5A3A', '#C98358', '#A2603D', '#6B3A26', '#4A2719'])));
  inside(canvas, side, () => {
    for (const [at, wide] of [
      [0.05, 0.34],
      [0.93, 0.3],
    ]) {
      const y = -rises * at;
      const r = mouth + (top - mouth) * at;
      canvas.drawArc(oval(0, y, r, r * LOOK.down), 0, 180, false, line('#5B2F1F', wide, 0.55));
      canvas.drawArc(oval(0, y - 0.12, r, r * LOOK.down), 0, 180, false, line('#E9B68C', 0.05, 0.7));
    }
    // stitches up its front
    for (let n = 0; n < 11; n++) canvas.drawLine(0.5, 0.9 - 0.38 * n, 0.64, 0.72 - 0.38 * n, line('#F0CDA4', 0.06, 0.8));
  });
  canvas.drawOval(oval(0, -rises, top, ty), across([-top, -rises - ty], [top, -rises + ty], evenly(['#D9966A', '#B06E48', '#7F4A31'])));
  canvas.drawOval(oval(0, -rises, top - 0.16, ty - 0.14), line('#F0CDA4', 0.05, 0.55));
  canvas.drawArc(oval(0, -rises, top - 0.03, ty - 0.03), 170, 110, false, line('#FFE3C4', 0.07, 0.8, 0.03));
}

export async function paintTray(place: TrayPlace, { dark }: Looks): Promise<TrayArt> {
  const [tray, typeface] = await Promise.all([loadImage(artPictures['dice-tray']), loadTypeface('Manrope_800ExtraBold')]);
  const { wide, high } = TRAY_PICTURE;
  const numbers = paintNumbers(typeface);
  return {
    numbers,
    digits: numbers.image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None),
    room: paintStill([0, 0, place.width, place.height], (canvas) => paintTable(canvas, place, dark), 0.5),
    tray: stillOf(tray, [place.x - wide * place.size, place.y - high * place.size, 2 * wide * place.size, 2 * high * place.size]),
    flaps: paintFlaps(typeface, place.size),
    beetle: [DARK, PALE].flatMap((inks) => [paintBeetle(1, inks), paintBeetle(-1, inks)]),
    dots: [DARK, PALE].map((inks) => paintStill([-1.1, -1.1, 2.2, 2.2], (canvas) => canvas.drawCircle(0, 0, 1, fill(inks[2])), 24)),
    shade: newSoft('#07170F', 40),
    light: newSoft('#FFE9A8', 40),
    cup: paintStill([-2, -6.2, 4, 8.2], drawLeather, 1.6 * place.size),
    over: newPaint(),
    solid: newPaint(),
  };
}

export function freeTray({ numbers, digits, room, tray, flaps, beetle, dots, shade, light, cup }: TrayArt) {
  'worklet';
  digits.dispose();
  for (const { image } of [numbers, room, tray, ...flaps.faces, flaps.body, flaps.shade, ...beetle, ...dots, shade.spot, light.spot, cup])
    image.dispose();
}
