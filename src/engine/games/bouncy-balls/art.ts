import {
  ClipOp,
  type SkCanvas,
  type SkColorFilter,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRect,
  type SkRRect,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, channels, evenly, fill, line, newPaint, oval } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { newSoft, type Soft } from '@/kit/canvas/soft';
import { paintStill, type Still } from '@/kit/canvas/still';
import { type Arms, freeArms, loadArms } from '../../shared/arms/arms';
import { newTints, type Tints } from '../../shared/atlas/tints';
import type { Looks } from '../../shared/stage/useToy';
import { stretchRoom } from '../../shared/trays/room';
import { CLAY, drawBar } from './clay';
import { BOX, KINDS, ROOM, SKIN } from './looks';
import { HELD } from './paw';
import { type Places, paintPlaces } from './places';
import type { Box } from './room';

export type BouncyArt = {
  room: Still;
  inside: SkRRect;
  /** Of the wall behind, room by room. */
  hues: (SkColorFilter | null)[];
  skins: SkImage;
  cuts: SkRect[];
  disc: SkRect;
  plank: Still;
  round: Still;
  drum: Still;
  skin: SkPaint;
  gleam: SkPaint;
  flap: Still;
  light: Soft;
  /** Soft spots in the colour of the shade, many at once. */
  shades: Tints;
  over: SkPaint;
  places: Places;
  arms: Arms;
};

/** Plank, drum, stairs, bath, bells, lift. */
const HUES = [undefined, '#F0BDA2', '#E8D3AA', undefined, '#CABDE6', '#C0CEA9'];

/** Keeps how bright each place is, and gives it another colour. */
function hueOf(ink: string) {
  const [r, g, b] = channels(ink);
  const bright = 0.3 * r + 0.59 * g + 0.11 * b;
  const row = (channel: number) => [0.3, 0.59, 0.11].map((share) => (share * channel) / bright);
  return Skia.ColorFilter.MakeMatrix([...row(r), 0, 0, ...row(g), 0, 0, ...row(b), 0, 0, 0, 0, 0, 1, 0]);
}

/** The half round that the plank lies on. */
function drawRound(canvas: SkCanvas, [bright, own, deep]: readonly string[]) {
  canvas.clipRect(Skia.XYWHRect(-60, -44, 120, 44), ClipOp.Intersect, true);
  canvas.drawOval(oval(0, 2, 44, 42), across([-34, -34], [34, 6], evenly([bright, own, own, deep])));
  canvas.drawArc(oval(0, 2, 36, 34), 205, 50, false, line('#FFFFFF', 5, 0.4, 1.6));
}

/** A hoop with white lacing, seen from its side; its skin is drawn over it. */
function drawDrum(canvas: SkCanvas, wide: number, [bright, own, deep]: readonly string[], [pale, , dim]: readonly string[]) {
  const body = Skia.RRectXY(Skia.XYWHRect(0, 4, wide, 58), 9, 9);
  canvas.drawRRect(body, across([0, 0], [wide, 22], evenly([own, bright, own, own, deep])));
  const lace = line(pale, 3, 0.95);
  const under = line(deep, 3.4, 0.5, 0.8);
  const steps = 14;
  for (const [paint, off] of [
    [under, 1.6],
    [lace, 0],
  ] as const) {
    for (let n = 0; n < steps; n++) {
      const [a, b] = [(wide * n) / steps, (wide * (n + 1)) / steps];
      canvas.drawLine(a + 4 + off, n % 2 ? 54 + off : 14 + off, b - 4 + off, n % 2 ? 14 + off : 54 + off, paint);
    }
  }
  drawBar(canvas, [-3, 54, wide + 6, 11], [pale, pale, dim]);
}

export async function paintBouncy(place: Box, { dark, area }: Looks): Promise<BouncyArt> {
  const { left, right, top, height, scale, flap } = place;
  const [box, skins] = await Promise.all(
    [artPictures[dark ? 'bouncy-box-dark' : 'bouncy-box'], artPictures['bouncy-skins']].map(loadImage),
  );
  const room = stretchRoom(box, area, scale, ROOM);
  box.dispose();
  const { plank, red, shade, way } = CLAY[dark ? 'dark' : 'light'];
  const wide = right - left;
  const corner = (BOX.corner - BOX.rim) * scale;
  const { side, radius } = SKIN;
  const half = side / 2 / radius;
  return {
    room,
    inside: Skia.RRectXY(Skia.XYWHRect(left, top, wide, height - (BOX.low + BOX.rim) * scale - top), corner, corner),
    hues: HUES.map((ink) => (ink ? hueOf(ink) : null)),
    skins,
    cuts: Array.from({ length: KINDS.length + 1 }, (_, n) => Skia.XYWHRect(0, n * side, side, side)),
    disc: Skia.XYWHRect(-half, -half, 2 * half, 2 * half),
    plank: paintStill([-wide / 2, -2, wide, 24], (canvas) => drawBar(canvas, [3 - wide / 2, 0, wide - 6, 17 * scale], plank)),
    round: paintStill([-48, -44, 96, 44], (canvas) => drawRound(canvas, red)),
    drum: paintStill([-4, 0, wide + 8, 70], (canvas) => drawDrum(canvas, wide, red, plank)),
    skin: line(plank[0], 7 * scale),
    gleam: line(plank[2], 2 * scale, 0.7),
    flap: paintStill([-12, 0, 14, flap], (canvas) => drawBarUpright(canvas, flap, red)),
    light: newSoft(way, 60),
    shades: newTints([-1, -1, 2, 2], 1, 90, 40, (canvas) => drawLight(canvas, 0, 0, 1, 1, softLight(shade))),
    over: newPaint(),
    arms: await loadArms(HELD * scale),
    places: paintPlaces(place, CLAY[dark ? 'dark' : 'light'], dark),
  };
}

function drawBarUpright(canvas: SkCanvas, high: number, inks: readonly string[]) {
  const bar = Skia.RRectXY(Skia.XYWHRect(-10, 1, 10, high - 2), 5, 5);
  canvas.drawRRect(bar, across([-10, 0], [0, 0], evenly(inks)));
  canvas.drawCircle(-5, high - 14, 3, fill('#FFFFFF', 0.75));
}

export function freeBouncy({ room, skins, plank, round, drum, flap, light, shades, places, arms }: BouncyArt) {
  'worklet';
  for (const { image } of [room, plank, round, drum, flap, light.spot, shades.dots]) image.dispose();
  const { stairs, strip, drain, plugIn, plugOut, storey, bells } = places;
  for (const { image } of [stairs, strip, drain, plugIn, plugOut, storey, ...bells]) image.dispose();
  skins.dispose();
  freeArms(arms);
}
