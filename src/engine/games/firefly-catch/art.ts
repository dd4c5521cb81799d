import { BlendMode, type SkCanvas, Skia, type SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { around, colourShare, fill, line, newPaint, shape } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { newSoft, type Soft } from '@/kit/canvas/soft';
import { type Still, stillOf } from '@/kit/canvas/still';
import { newTints, type Tints } from '../../shared/atlas/tints';
import type { Looks } from '../../shared/stage/useToy';
import type { Place } from './evening';
import { GARDEN, JAR, LANTERN, LID } from './looks';

export type EveningArt = {
  dark: boolean;
  garden: Still;
  back: Still;
  front: Still;
  lid: Still;
  lantern: Still;
  /** The glass again, as it shines when there is light in it. */
  gleam: Tints;
  halos: Tints;
  parts: Tints;
  paint: SkPaint;
  glass: SkPaint;
  brass: SkPaint;
  above: SkPaint;
  dusk: SkPaint;
  shade: Soft;
};

/** 0: the light at its tail. 1: head and back. 2 and 3: wings, up and down. 4: a flame. 5 and 6: an eye that mirrors light, and its pupil. 7: what the tail mirrors. 8: a fallen leaf. */
function paintPart(canvas: SkCanvas, kind: number) {
  if (kind === 0) {
    const bulb = around([-3.4, -2], 15.5, [
      [0, '#FFFFFF'],
      [0.4, '#FBF8EE'],
      [0.72, '#D8C79A'],
      [1, '#6F5D40'],
    ]);
    canvas.drawOval(Skia.XYWHRect(-10.5, -9, 21, 21.6), bulb);
  } else if (kind === 1) {
    const shell = around([-2, -14], 12, [
      [0, '#A8795A'],
      [0.5, '#5E3F34'],
      [1, '#33231F'],
    ]);
    canvas.drawPath(shape('M-7.6 -4.4C-8 -10.6 -4 -13.6 0 -13.6C4 -13.6 8 -10.6 7.6 -4.4C4 -7.8 -4 -7.8 -7.6 -4.4Z'), shell);
    canvas.drawCircle(0, -15, 4.4, shell);
    for (const side of [-1, 1]) {
      canvas.drawCircle(side * 1.9, -15.8, 1.3, fill('#FFFFFF', 0.95));
      canvas.drawPath(shape(`M${side * 1.4} -18.6C${side * 2} -21 ${side * 3.4} -22.4 ${side * 5} -22.6`), line('#5E3F34', 0.8));
    }
  } else if (kind < 4) {
    const high = kind === 2 ? 1 : -0.1;
    for (const side of [-1, 1]) {
      const wing = shape(
        `M${side * 4} -9C${side * 10} ${-14 - 9 * high} ${side * 20} ${-16 - 9 * high} ${side * 21} ${-9 - 8 * high}C${side * 20} ${-3 - 4 * high} ${side * 10} -4 ${side * 4} -9Z`,
      );
      canvas.drawPath(wing, fill('#F4FFE8', 0.42));
    }
  } else if (kind === 5) {
    const eye = around([-1.4, -2], 8, [
      [0, '#FFFFFF'],
      [0.55, '#F2EFCB'],
      [1, '#A8B07A'],
    ]);
    canvas.drawCircle(0, 0, 6.4, eye);
  } else if (kind === 7) {
    canvas.drawOval(Skia.XYWHRect(-7, -5.6, 6, 4.6), fill('#FFFFFF', 0.8, 0.8));
    canvas.drawPath(shape('M8.6 4.4C7 9 3 11.4 -1.6 11.4C3.6 10.6 6.6 8.4 8.6 4.4Z'), fill('#DFF5D0', 0.6, 0.5));
  } else if (kind === 8) {
    const leaf = around([-6, -12], 30, [
      [0, '#E9B565'],
      [0.5, '#C27F3C'],
      [1, '#7C4A26'],
    ]);
    canvas.drawPath(shape('M-20 -5C-15 -13 3 -17 20 -9C14 1 -8 5 -20 -5Z'), leaf);
    canvas.drawPath(shape('M-20 -5C-8 -1 10 -1 20 -9C14 1 -8 5 -20 -5Z'), fill('#5A3219', 0.28));
    canvas.drawPath(
      shape('M-21.5 -3C-12 -7.5 6 -9 19 -9M-9 -6.6L-4 -11.4M-1 -7.8L5 -12.4M-6 -7L0 -2.6M3 -8.2L9 -4.6'),
      line('#F6D596', 0.7),
    );
  } else if (kind === 6) {
    canvas.drawOval(Skia.XYWHRect(-2.3, -4, 4.6, 8), fill('#14201A'));
    canvas.drawCircle(-1, -2.2, 1, fill('#FFFFFF', 0.9));
  } else {
    drawLight(canvas, 0, -3, 17, 0.7, softLight('#FFC860'));
    canvas.drawPath(shape('M0 -15C3 -9 6 -5 5.4 0C4.8 4.6 -4.8 4.6 -5.4 0C-6 -5 -2 -7 0 -15Z'), fill('#FFD878'));
    canvas.drawPath(shape('M0 -7C1.6 -4 3 -2 2.7 0.6C2.4 3 -2.4 3 -2.7 0.6C-3 -2 -1 -3 0 -7Z'), fill('#FFF8DC'));
  }
}

export async function paintEvening(_place: Place, { dark }: Looks): Promise<EveningArt> {
  const names = [
    dark ? 'firefly-garden-dark' : 'firefly-garden',
    'firefly-jar-back',
    'firefly-jar-front',
    'firefly-lid',
    'firefly-lantern',
  ] as const;
  const [garden, back, front, lid, lantern] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const box = ({ left, top, width, height }: { left: number; top: number; width: number; height: number }) =>
    [left, top, width, height] as const;
  const brass = newPaint();
  if (dark) brass.setColorFilter(colourShare(0.74, 0.76, 0.78));
  const glass = newPaint();
  glass.setAlphaf(dark ? 0.86 : 1);
  // it takes the day's colours along, instead of covering them
  const dusk = fill('#3C5F92');
  dusk.setBlendMode(BlendMode.Multiply);
  return {
    dark,
    garden: stillOf(garden, [-GARDEN.width / 2, -GARDEN.height, GARDEN.width, GARDEN.height]),
    back: stillOf(back, box(JAR)),
    front: stillOf(front, box(JAR)),
    lid: stillOf(lid, box(LID)),
    lantern: stillOf(lantern, box(LANTERN)),
    gleam: newTints(box(JAR), 1, 2, 0, front, BlendMode.Plus),
    halos: newTints([-50, -50, 100, 100], 1, 120, 0.8, (canvas) => drawLight(canvas, 0, 0, 50, 1, softLight('#FFFFFF')), BlendMode.Screen),
    parts: newTints([-22, -30, 44, 44], 9, 120, 3, paintPart),
    paint: newPaint(),
    glass,
    brass,
    above: fill(dark ? '#112628' : '#709C96'),
    dusk,
    shade: newSoft(dark ? '#06120E' : '#1E3C2C', 50),
  };
}

export function freeEvening({ garden, back, front, lid, lantern, halos, parts, shade }: EveningArt) {
  'worklet';
  // the gleam is a picture of the front
  for (const { image } of [garden, back, front, lid, lantern, shade.spot, halos.dots, parts.dots]) image.dispose();
}
