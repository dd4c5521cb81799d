import {
  BlendMode,
  ClipOp,
  FilterMode,
  MipmapMode,
  type SkHostRect,
  type SkImage,
  Skia,
  type SkPaint,
  type SkPath,
  type SkRect,
  type SkRSXform,
  type SkRuntimeEffect,
  type SkVertices,
  TileMode,
  VertexMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, colourShare, evenly, fill, line, newPaint } from '@/kit/canvas/brush';
import { joined } from '@/kit/canvas/corners';
import { loadImage, paintImage } from '@/kit/canvas/paint';
import { paintStill, type Still, stillOf } from '@/kit/canvas/still';
import { intoWindow, type WindowPlace } from '@/kit/canvas/windowLight';
import { drawGlow } from '../../shared/rooms/walls';
import type { Looks } from '../../shared/stage/useToy';
import { BITS, CELL, EYE, GLASS, TUBE } from './looks';
import { faceShaders } from './shader';
import { MOST } from './sim';
import { LIGHTS, type Place, TRAY } from './tube';

/** Each light of the window, in points of its own. */
export const LIGHT = { each: 112, wide: 100, high: 116 };

export type TubeArt = {
  wall: Still;
  window: WindowPlace;
  tube: Still;
  /** Colours and heights of all bits, and what is cut out of them. */
  bits: SkImage;
  heights: SkImage;
  cuts: SkHostRect[];
  places: SkRSXform[];
  /** Pixels for each point of what the mirrors see: a graphics card does not work that out by itself. */
  detail: number;
  whole: SkRect;
  /** The face of the tube with each of its mirrors. */
  faces: SkRuntimeEffect[];
  skin: SkPaint;
  card: SkPaint;
  paint: SkPaint;
  ground: SkPaint;
  flat: SkPaint;
  plain: SkPaint;
  dim: SkPaint;
  /** How light through coloured glass falls on a wall. */
  stained: SkPaint;
  pane: SkVertices;
  through: SkPaint;
  stains: number;
  beam: SkPaint;
  shone: SkPaint;
  dusk: SkPaint;
  round: SkPath;
  tray: Still;
  things: SkImage;
  /** Photographs in the drawer. */
  prints: SkImage[];
  guest: SkImage;
  /** Makes a hill of it, for the light on the glass. */
  hill: SkPaint;
  lit: number;
};

const ROOMS = {
  light: { wall: ['#86DAD8', '#5FC2C3', '#46A8AB'], pane: '#E9FFF8', shine: 0.42, stained: 0.74 },
  dark: { wall: ['#1E4A50', '#143439', '#0B2126'], pane: '#9FE6E2', shine: 0.13, stained: 0.4 },
} as const;

/** A table and a wall in one, with the light of three panes on them: all of it soft, so it is painted small. */
function paintWall({ width, height }: Looks['area'], { x, y, scale }: Place, window: WindowPlace, dark: boolean) {
  const { wall, pane, shine } = ROOMS[dark ? 'dark' : 'light'];
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      canvas.drawPaint(across([0, 0], [width * 0.8, height], evenly(wall)));
      canvas.save();
      intoWindow(canvas, window);
      for (let i = 0; i < LIGHTS; i++) canvas.drawRect(Skia.XYWHRect(i * LIGHT.each, 0, LIGHT.wide, LIGHT.high), fill(pane, shine, 4));
      canvas.restore();
      drawGlow(canvas, [x - 90 * scale, y - 90 * scale], 380 * scale, pane, 0.45 * shine);
    },
    0.5,
  );
}

/** A long hollow in the table: dark at the upper left, light where its lower rim looks up. */
function paintTray(dark: boolean, detail: number) {
  const { width, height } = TRAY;
  const [x, y] = [-width / 2, -height / 2];
  const { wall } = ROOMS[dark ? 'dark' : 'light'];
  const hollow = Skia.RRectXY(Skia.XYWHRect(x, y, width, height), 31, 31);
  return paintStill(
    [x - 6, y - 6, width + 12, height + 12],
    (canvas) => {
      canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(x + 1.5, y + 2, width, height), 31, 31), fill(dark ? '#4F8C90' : '#D2FFF8', 0.7, 1));
      canvas.drawRRect(hollow, across([x, y], [x + 60, -y], evenly([wall[2], wall[1]])));
      canvas.clipRRect(hollow, ClipOp.Intersect, true);
      const shade = line(dark ? '#02090B' : '#0E4A50', 18, dark ? 0.8 : 0.55, 7);
      canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(x - 5, y - 6, width + 20, height + 22), 36, 36), shade);
    },
    detail,
  );
}

/** A pane of light: it fades at its edges. */
function newPane() {
  const ends = (long: number) => [-5, 5, long - 5, long + 5];
  const places = ends(LIGHT.high).flatMap((y, row) =>
    ends(LIGHT.wide).map((x, column) => ({ x, y, clear: row % 3 === 0 || column % 3 === 0 })),
  );
  const triangles = [0, 1, 2, 4, 5, 6, 8, 9, 10].flatMap((at) => [at, at + 1, at + 4, at + 1, at + 5, at + 4]);
  const inks = places.map(({ clear }) => Skia.Color(clear ? 'rgba(255,255,255,0)' : '#FFFFFF'));
  return Skia.MakeVertices(VertexMode.Triangles, places, places, joined(inks), triangles);
}

const cutOf = (kind: number) =>
  Skia.XYWHRect((kind % BITS.columns) * BITS.size, Math.floor(kind / BITS.columns) * BITS.size, BITS.size, BITS.size);

/** A row below the sheet for each photograph: the shapes of six shards, and on them six parts of the picture. */
function addPhotos(sheet: SkImage, photos: readonly SkImage[], coloured: boolean) {
  if (!photos.length) return sheet;
  const { size, columns, rows } = BITS;
  const wider = paintImage(columns * size, (rows + photos.length) * size, (canvas) => {
    canvas.drawImage(sheet, 0, 0);
    const [plain, onto] = [newPaint(), newPaint(BlendMode.SrcATop)];
    photos.forEach((photo, row) => {
      const side = photo.width();
      for (let n = 0; n < columns; n++) {
        const place = cutOf((rows + row) * columns + n);
        canvas.drawImageRectOptions(sheet, cutOf((n * 5 + 2 + row) % GLASS), place, FilterMode.Linear, MipmapMode.None, plain);
        if (!coloured) continue;
        const part = Skia.XYWHRect((0.05 + 0.25 * (n % 3)) * side, (0.08 + 0.42 * Math.floor(n / 3)) * side, 0.4 * side, 0.4 * side);
        canvas.drawImageRectOptions(photo, part, place, FilterMode.Linear, MipmapMode.Linear, onto);
      }
    });
  });
  sheet.dispose();
  return wider;
}

/** The middle of what another game showed when it was last open. */
async function loadPhoto(address: string) {
  const image = await loadImage(address);
  const [width, height] = [image.width(), image.height()];
  const side = 0.86 * Math.min(width, height);
  const from = Skia.XYWHRect((width - side) / 2, (height - side) / 2, side, side);
  const photo = paintImage(256, 256, (canvas) =>
    canvas.drawImageRectOptions(image, from, Skia.XYWHRect(0, 0, 256, 256), FilterMode.Linear, MipmapMode.Linear, newPaint()),
  );
  image.dispose();
  return photo;
}

/** As it lies in the drawer, with a white border. */
const printed = (photo: SkImage, turn: number) =>
  paintImage(BITS.size, BITS.size, (canvas) => {
    canvas.translate(BITS.size / 2, BITS.size / 2);
    canvas.rotate(turn, 0, 0);
    canvas.drawRect(Skia.XYWHRect(-37, -42, 80, 92), fill('#0B3338', 0.45, 5));
    canvas.drawRect(Skia.XYWHRect(-42, -48, 84, 96), fill('#FBF6EA'));
    canvas.drawImageRectOptions(
      photo,
      Skia.XYWHRect(0, 0, 256, 256),
      Skia.XYWHRect(-36, -42, 72, 72),
      FilterMode.Linear,
      MipmapMode.Linear,
    );
  });

/** Light through glass has deeper colours than the glass. */
const DEEPER = [1.7, -0.5, -0.3, 0, 0, -0.4, 1.6, -0.3, 0, 0, -0.4, -0.5, 1.8, 0, 0, 0, 0, 0, 1, 0];
/** On a bright wall they are clear and pale. */
const CLEARER = [1.35, -0.16, -0.1, 0, 0.1, -0.12, 1.3, -0.08, 0, 0.1, -0.12, -0.14, 1.38, 0, 0.1, 0, 0, 0, 1, 0];
const PICTURES = ['kaleidoscope-tube', 'kaleidoscope-things', 'spinner-guest', 'kaleidoscope-bits', 'kaleidoscope-heights'] as const;

/** `photos` are the addresses of pictures of other games. One that cannot be read is a blank print. */
export async function paintTube(place: Place, { dark, area, pixelRatio }: Looks, photos: readonly string[]): Promise<TubeArt> {
  const [tube, things, guest, glass, hills] = await Promise.all(PICTURES.map((name) => loadImage(artPictures[name])));
  const taken = await Promise.all(
    photos.map((address) => loadPhoto(address).catch(() => paintImage(256, 256, (canvas) => canvas.drawPaint(fill('#F4C58A'))))),
  );
  const detail = Math.min(3, pixelRatio * place.scale);
  const [bits, heights] = [addPhotos(glass, taken, true), addPhotos(hills, taken, false)];
  const prints = taken.map((photo, i) => printed(photo, i ? -9 : 7));
  for (const photo of taken) photo.dispose();
  const { stained: stains } = ROOMS[dark ? 'dark' : 'light'];
  const card = newPaint();
  if (dark) card.setColorFilter(colourShare(0.5, 0.56, 0.62));
  const beam = newPaint(BlendMode.Plus);
  beam.setColorFilter(Skia.ColorFilter.MakeMatrix(DEEPER));
  const through = newPaint();
  through.setColorFilter(Skia.ColorFilter.MakeMatrix(CLEARER));
  through.setImageFilter(Skia.ImageFilter.MakeBlur(1.3, 1.3, TileMode.Clamp, null));
  const dim = newPaint();
  dim.setColorFilter(colourShare(0.42, 0.36, 0.52));
  const hill = newPaint();
  hill.setColorFilter(Skia.ColorFilter.MakeMatrix([0, 0, 0, 0, 0.85, 0, 0, 0, 0, 0.85, 0, 0, 0, 0, 0.85, 0, 0, 0, 1, 0]));
  const high = place.y - 272 * place.scale;
  const scale = Math.min(area.width / 400, Math.max(1.1 * place.scale, (high - 40) / 150));
  // on a wide wall it falls beside the tube
  const aside = area.width > 1200 * place.scale;
  const window = {
    x: aside ? place.x - 540 * place.scale : 0.5 * area.width - 158 * scale,
    y: Math.max(0.08 * area.height, 0.55 * high - 70 * scale),
    scale,
  };
  return {
    wall: paintWall(area, place, window, dark),
    window,
    tube: stillOf(tube, [-TUBE.x, -TUBE.y, TUBE.width, TUBE.height]),
    bits,
    heights,
    cuts: Array.from({ length: BITS.columns * (BITS.rows + photos.length) }, (_, kind) => cutOf(kind)),
    places: Array.from({ length: 2 * MOST }, () => Skia.RSXform(1, 0, 0, 0)),
    detail,
    whole: Skia.XYWHRect(0, 0, CELL.width * detail, CELL.height * detail),
    faces: faceShaders(),
    skin: newPaint(),
    card,
    paint: newPaint(),
    ground: fill('#33284C'),
    flat: fill('#000000'),
    plain: newPaint(),
    dim,
    stained: newPaint(),
    pane: newPane(),
    through,
    stains,
    beam,
    shone: newPaint(BlendMode.Plus),
    dusk: fill('#06181F'),
    round: Skia.PathBuilder.Make()
      .addCircle(0, 0, EYE - 2)
      .detach(),
    tray: paintTray(dark, pixelRatio),
    things,
    prints,
    guest,
    hill,
    lit: dark ? 0.25 : 1,
  };
}

export function freeTube({ wall, tube, tray, bits, heights, things, prints, guest, faces, pane }: TubeArt) {
  'worklet';
  for (const { image } of [wall, tube, tray]) image.dispose();
  for (const thing of [bits, heights, things, guest, pane, ...faces, ...prints]) thing.dispose();
}
