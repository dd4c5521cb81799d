import {
  BlendMode,
  BlurStyle,
  ClipOp,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRect,
  type SkRSXform,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, colourShare, fill, inside, line, mottle, newPaint, shape } from '@/kit/canvas/brush';
import { loadImage, paintImage } from '@/kit/canvas/paint';
import { drawStamp, drawStill, paintStill, SHARP, SMOOTH, type Still, stillOf } from '@/kit/canvas/still';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { drawTable, paintTable, type Table, type TableTones } from '../../shared/rooms/passing';
import { FILM, FRAME, TILE, TRAY, WALL } from './looks';
import type { Scene } from './pictures';
import { cardIn, type Place } from './places';
import { LAST, type Slide, type Tile } from './sim';
import { onTrack, type Track } from './track';
import { BEHIND, CAR, paintRails, paintTrain } from './train';

export type SlideArt = {
  place: Place;
  size: number;
  table: Table;
  shade: Still;
  tray: Still;
  front: Still;
  /** The tiles with their part of the picture, without light. */
  pieces: SkImage;
  parts: SkRect[];
  detail: number;
  film: SkImage;
  filmPart: SkRect;
  turner: Still;
  turns: Scene['turns'];
  train: Still;
  tileShade: Still;
  places: SkRSXform[];
  steam: Still;
  /** A postcard of the picture lies below the tray, where there is room. */
  card?: Still;
  back?: Still;
  lit: SkPaint;
  plain: SkPaint;
  /** Lies over what is not seen in the dark. */
  gloom: SkPaint;
  /** Round cells at which a hint points. */
  ring: SkPaint;
  /** Where engine and wagons are in this frame, the last of them first. */
  cars: { x: number; y: number; turn: number; car: number; there: number }[];
  evening?: Still;
};

const DAY: TableTones = {
  pale: '#6DB39F',
  clay: '#459381',
  deep: '#296A5D',
  groove: '#1F5A4E',
  edge: '#8FCBB9',
  light: '#FFF6E0',
  shine: 0.13,
};
const NIGHT: TableTones = {
  pale: '#3F7A6D',
  clay: '#306558',
  deep: '#204A41',
  groove: '#0E2A24',
  edge: '#5E9A8B',
  light: '#FFE9C4',
  shine: 0.05,
};

/** What is so high is drawn that much further up. */
const LEAN = 0.42;
const UP = LEAN * TILE.high;

function paintPieces(size: number, track: Track, scene: Scene, unit: number) {
  const detail = Math.min(300, Math.ceil(((TRAY * unit) / size) * SHARP));
  const [wide, deep] = [Math.ceil((1 + 2 * FILM.side) * detail), Math.ceil((1 + FILM.up + FILM.down) * detail)];
  const { gap, round } = TILE;
  const side = 1 - 2 * gap;
  const picture = paintImage(size * detail, size * detail, (canvas) => {
    canvas.scale((size * detail) / TRAY, (size * detail) / TRAY);
    scene.paint(canvas);
    paintRails(canvas, track, scene.rail);
    // Paint on wood: the brush has left its way.
    canvas.drawPaint(mottle('#FFFFFF', [0.5, 0.02], 0.07, 3, 2));
    canvas.drawPaint(mottle('#5A3A20', [0.6, 0.025], 0.05, 8, 2));
  });
  const pieces = paintImage(wide * size, deep * size, (canvas) => {
    for (let home = 0; home < size * size; home++) {
      const [column, row] = [home % size, Math.floor(home / size)];
      canvas.save();
      canvas.translate(column * wide, row * deep);
      canvas.scale(detail, detail);
      canvas.translate(FILM.side, FILM.up);
      const face = (up: number) => Skia.RRectXY(Skia.XYWHRect(gap, gap - up, side, side), round, round);
      // The sides are bare wood, with a little of the paint over the edge.
      for (let off = 0; off <= UP; off += 0.01) canvas.drawRRect(face(off), fill(off > 0.8 * UP ? scene.paper : '#F0DDB4'));
      inside(canvas, Skia.PathBuilder.Make().addRRect(face(UP)).detach(), () => {
        const from = Skia.XYWHRect(column * detail, row * detail, detail, detail);
        canvas.drawImageRectOptions(picture, from, Skia.XYWHRect(0, -UP, 1, 1), FilterMode.Linear, MipmapMode.None, newPaint());
      });
      canvas.restore();
    }
  });
  picture.dispose();
  return {
    pieces,
    detail,
    parts: Array.from({ length: size * size }, (_, n) => Skia.XYWHRect((n % size) * wide, Math.floor(n / size) * deep, wide, deep)),
  };
}

/** The postcard, from either side; its middle is 0, 0. */
function paintCard(place: Place, draw: (canvas: SkCanvas, wide: number) => void): Still | undefined {
  const side = cardIn(place)?.side;
  if (!side) return undefined;
  const [rim, low] = [0.055 * side, 0.05 * side];
  return paintStill([-0.7 * side, -0.7 * side, 1.4 * side, 1.4 * side], (canvas) => {
    const paper = (off: number) => Skia.RRectXY(Skia.XYWHRect(-side / 2 + off, -side / 2 + off, side, side + low), 2, 2);
    canvas.drawRRect(paper(5), fill('#08261F', 0.3, 6));
    canvas.drawRRect(paper(1.4), fill('#08261F', 0.4, 1.6));
    canvas.drawRRect(
      paper(0),
      across(
        [-side / 2, -side / 2],
        [side / 2, side / 2],
        [
          [0, '#FFFDF6'],
          [1, '#ECE4D4'],
        ],
      ),
    );
    const wide = side - 2 * rim;
    canvas.translate(-wide / 2, -wide / 2);
    canvas.clipRect(Skia.XYWHRect(0, 0, wide, wide), ClipOp.Intersect, true);
    canvas.scale(wide / TRAY, wide / TRAY);
    draw(canvas, wide);
  });
}

const paintFace = (place: Place, track: Track, scene: Scene) =>
  paintCard(place, (canvas) => {
    scene.paint(canvas);
    paintRails(canvas, track, scene.rail);
    canvas.translate(scene.turns.x, scene.turns.y);
    scene.turns.paint(canvas);
    // Gloss from the window.
    canvas.drawPath(shape('M-2 -0.2 L0.6 -2 L1.3 -2 L-2 0.5 Z'), fill('#FFFFFF', 0.14, 0.03));
  });

/** Written lines, an address, and a stamp with a wheel of the train. */
const paintBack = (place: Place) =>
  paintCard(place, (canvas) => {
    const ink = line('#6F7F8E', 0.03, 0.6);
    canvas.drawPath(shape('M1.55 0.3 V2.8 M1.8 1.75 H2.85 M1.8 2.1 H2.85 M1.8 2.45 H2.5'), ink);
    canvas.drawPath(
      shape(
        'M0.2 0.8 q0.1 -0.2 0.2 0 t0.2 0 t0.2 0 t0.2 0 t0.2 0 M0.2 1.25 q0.1 -0.2 0.2 0 t0.2 0 t0.2 0 t0.2 0 M0.2 1.7 q0.1 -0.2 0.2 0 t0.2 0',
      ),
      line('#34506E', 0.045, 0.8),
    );
    canvas.drawRect(Skia.XYWHRect(2.05, 0.2, 0.78, 0.95), fill('#C9583F'));
    canvas.drawCircle(2.44, 0.67, 0.26, line('#FFF3DC', 0.07));
    canvas.drawPath(shape('M2.18 0.67 H2.7 M2.44 0.41 V0.93'), line('#FFF3DC', 0.05));
    canvas.drawCircle(1.98, 0.98, 0.36, line('#2B3A4A', 0.035, 0.55));
  });

export async function paintSlide(place: Place, size: number, track: Track, scene: Scene, blind: boolean, dark: boolean): Promise<SlideArt> {
  const names = ['slide-puzzle-tray', 'slide-puzzle-front', 'slide-puzzle-film'] as const;
  const [tray, front, film] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const { x, y, unit, width, height } = place;
  const lit = newPaint();
  if (dark) lit.setColorFilter(colourShare(0.95, 0.87, 0.78));
  const { reach, paint } = scene.turns;
  const far = TRAY + 2 * WALL.thick;
  return {
    place,
    size,
    table: paintTable(place, dark ? NIGHT : DAY, width / 2.7, [0.14 * width, y - 0.14 * width]),
    shade: paintStill(
      [-0.7, -0.7, 5, 5],
      (canvas) => {
        for (const [off, opacity, blur] of [
          [0.2, 0.32, 0.11],
          [0.1, 0.36, 0.05],
          [0.04, 0.4, 0.025],
        ]) {
          const shadow = Skia.XYWHRect(off - WALL.thick, 0.04 + 0.75 * off - WALL.thick, far, far);
          canvas.drawRRect(Skia.RRectXY(shadow, 0.05, 0.05), fill(dark ? '#030B09' : '#0F3A31', opacity, blur));
        }
      },
      48,
    ),
    tray: stillOf(tray, [FRAME.x, FRAME.y, FRAME.width, FRAME.height]),
    front: stillOf(front, [FRAME.x, FRAME.y, FRAME.width, FRAME.height]),
    ...paintPieces(size, track, scene, unit),
    film,
    filmPart: Skia.XYWHRect(0, 0, film.width(), film.height()),
    turner: paintStill([-reach, -reach, 2 * reach, 2 * reach], paint, Math.min(330, unit * SHARP)),
    turns: scene.turns,
    train: paintTrain(),
    card: paintFace(place, track, scene),
    back: blind ? paintBack(place) : undefined,
    tileShade: paintStill(
      [-0.3, -0.3, 1.9, 1.9],
      (canvas) => {
        for (const off of [0.18, 0.12, 0.06]) canvas.drawRect(Skia.XYWHRect(off, 0.7 * off, 1, 1), fill('#2B1108', 0.3, 0.03));
        canvas.drawRect(Skia.XYWHRect(0, 0, 1, 1), fill('#2B1108', 0.5, 0.02));
      },
      60,
    ),
    places: Array.from({ length: size * size }, () => Skia.RSXform(1, 0, 0, 0)),
    steam: paintStill(
      [-1.5, -1.5, 3, 3],
      (canvas) => {
        // A few balls of it, each with its own shade: white on white would be nothing.
        canvas.drawCircle(0.12, 0.16, 0.8, fill('#5B6B78', 0.3, 0.2));
        for (const [dx, dy, radius] of [
          [0.34, 0.16, 0.5],
          [-0.36, 0.2, 0.46],
          [0.3, -0.3, 0.46],
          [-0.22, -0.26, 0.54],
        ]) {
          const ball = around([dx - 0.3 * radius, dy - 0.35 * radius], 1.5 * radius, [
            [0, '#FFFFFF', 1],
            [0.55, '#FBFAF8', 0.96],
            [1, '#BFCAD3', 0.9],
          ]);
          ball.setMaskFilter(Skia.MaskFilter.MakeBlur(BlurStyle.Normal, 0.07, true));
          canvas.drawCircle(dx, dy, radius, ball);
        }
      },
      40,
    ),
    lit,
    plain: newPaint(),
    gloom: fill('#070B1E'),
    ring: line('#FFE08A', 0.05, 0.95),
    cars: [],
    evening: dark
      ? paintStill(
          [0, 0, width, height],
          (canvas) =>
            canvas.drawPaint(
              around([x + 1.05 * unit, y + 0.9 * unit], 1.55 * width, [
                [0, '#0B0D22', 0.02],
                [0.22, '#0B0D22', 0.13],
                [0.5, '#0A0C20', 0.42],
                [0.78, '#080A1A', 0.68],
                [1, '#070815', 0.78],
              ]),
            ),
          0.25,
        )
      : undefined,
  };
}

export function freeSlide({ table, shade, tray, front, turner, train, tileShade, steam, pieces, film, evening, card, back }: SlideArt) {
  'worklet';
  for (const still of [table.base, table.groove, shade, tray, front, turner, train, tileShade, steam]) still.image.dispose();
  for (const image of [pieces, film]) image.dispose();
  evening?.image.dispose();
  card?.image.dispose();
  back?.image.dispose();
}

/** Where everything that runs on rails is now. A wagon that is just coupled on comes out of the air. */
function placeCars({ track, train, cars, coupled }: Slide, art: SlideArt) {
  'worklet';
  const rounds = BEHIND / (Math.hypot(track[3] - track[0], track[4] - track[1]) * (track.length / 3));
  art.cars = [];
  const last = cars.length - 1;
  for (let n = last; n >= 0; n--) {
    const behind = n === last ? n - 1 + coupled : n;
    const there = n === last - 1 ? coupled : 1;
    if (there > 0) art.cars.push({ ...onTrack(track, train - behind * rounds), car: cars[n], there });
  }
}

/** What moves in the picture, as far as it lies on one tile: always the same part of the picture, wherever the tile is now. */
function drawLife(canvas: SkCanvas, { size, turned, dark, whole }: Slide, tile: Tile, art: SlideArt) {
  'worklet';
  const by = size / TRAY;
  const [column, row] = [tile.home % size, Math.floor(tile.home / size)];
  const [left, top, wide] = [column / by, row / by, 1 / by];
  const { x, y, reach } = art.turns;
  const away = Math.hypot(x - clamp(x, left, left + wide), y - clamp(y, top, top + wide));
  let empty = away > reach && !dark;
  for (const car of art.cars) {
    if (car.x > left - 0.22 && car.x < left + wide + 0.22 && car.y > top - 0.22 && car.y < top + wide + 0.22) empty = false;
  }
  if (empty) return;
  canvas.save();
  canvas.translate(tile.x + tile.budge.at, tile.y - UP);
  const { gap, round } = TILE;
  const face = { rect: { x: gap, y: gap, width: 1 - 2 * gap, height: 1 - 2 * gap }, rx: round, ry: round };
  canvas.clipRRect(face, ClipOp.Intersect, true);
  if (dark) {
    // Each is lit as the beams pass its place in the picture: the next to be lit is its neighbour there.
    const turn = Math.atan2(top + wide / 2 - y, left + wide / 2 - x) - 2 * Math.PI * turned;
    const beam = Math.abs(Math.cos(turn)) ** 10;
    art.gloom.setAlphaf(0.72 * (1 - Math.max(beam, tile.lit)) * smoothstep(2, 0, whole));
    canvas.drawRRect(face, art.gloom);
  }
  canvas.scale(by, by);
  canvas.translate(-left, -top);
  if (away < reach) {
    canvas.save();
    canvas.translate(x, y);
    canvas.rotate(360 * turned, 0, 0);
    drawStill(canvas, art.turner, art.lit);
    canvas.restore();
  }
  for (const one of art.cars) {
    if (one.x < left - 0.22 || one.x > left + wide + 0.22 || one.y < top - 0.22 || one.y > top + wide + 0.22) continue;
    canvas.save();
    canvas.translate(one.x, one.y - 0.5 * (1 - one.there) ** 2);
    canvas.rotate((one.turn * 180) / Math.PI, 0, 0);
    const from = { x: one.car * CAR.width * CAR.detail, y: 0, width: CAR.width * CAR.detail, height: CAR.height * CAR.detail };
    const to = { x: -CAR.width / 2, y: -CAR.height / 2, width: CAR.width, height: CAR.height };
    if (one.there < 1) art.lit.setAlphaf(one.there);
    canvas.drawImageRectOptions(art.train.image, from, to, FilterMode.Linear, MipmapMode.Linear, art.lit);
    if (one.there < 1) art.lit.setAlphaf(1);
    canvas.restore();
  }
  canvas.restore();
}

/** One row of tiles: their picture, what moves in it, and the light on top. */
function drawRow(canvas: SkCanvas, world: Slide, tiles: Tile[], art: SlideArt) {
  'worklet';
  if (!tiles.length) return;
  const lay = (detail: number) => {
    for (let n = 0; n < tiles.length; n++)
      art.places[n].set(1 / detail, 0, tiles[n].x + tiles[n].budge.at - FILM.side, tiles[n].y - FILM.up);
    return art.places.slice(0, tiles.length);
  };
  const parts = tiles.map((tile) => art.parts[tile.home]);
  canvas.drawAtlas(art.pieces, parts, lay(art.detail), art.lit, BlendMode.DstIn, undefined, SMOOTH);
  for (const tile of tiles) drawLife(canvas, world, tile, art);
  const films = tiles.map(() => art.filmPart);
  canvas.drawAtlas(art.film, films, lay(FILM.detail), art.plain, BlendMode.DstIn, undefined, SMOOTH);
}

/** It is turned over like a playing card, and rises a little for it. */
function drawCard(canvas: SkCanvas, { place, card: { turned } }: Slide, { card, back, lit }: SlideArt) {
  'worklet';
  const at = cardIn(place);
  const side = turned < 0.5 ? back : card;
  if (!at || !side) return;
  canvas.save();
  canvas.translate(at.x, at.y - 10 * Math.sin(Math.PI * turned));
  canvas.rotate(-5.2, 0, 0);
  canvas.scale(Math.max(0.02, Math.abs(Math.cos(Math.PI * turned))), 1);
  drawStill(canvas, side, lit);
  canvas.restore();
}

export function drawSlide(canvas: SkCanvas, world: Slide, _area: unknown, art: SlideArt) {
  'worklet';
  const { place } = art;
  const { size, tiles, whole, points } = world;
  // Another picture was begun, and its tiles are not cut yet.
  if (size !== art.size) return;
  placeCars(world, art);
  drawTable(canvas, art.table, 0, art.plain);
  drawCard(canvas, world, art);
  canvas.save();
  canvas.translate(place.x + 0.05 * world.shake.at * place.unit, place.y);
  canvas.scale(place.unit, place.unit);
  drawStill(canvas, art.shade, art.plain);
  drawStill(canvas, art.tray, art.lit);
  canvas.save();
  canvas.scale(TRAY / size, TRAY / size);
  const [hx, hy] = [world.hole % size, Math.floor(world.hole / size)];
  if (world.hole >= 0) {
    canvas.save();
    canvas.clipRect({ x: 0, y: 0, width: size, height: size }, ClipOp.Intersect, false);
    for (const tile of tiles) {
      if (Math.abs(tile.x - hx) > 1.3 || Math.abs(tile.y - hy) > 1.3) continue;
      canvas.save();
      canvas.translate(tile.x, tile.y);
      drawStill(canvas, art.tileShade, art.plain);
      canvas.restore();
    }
    canvas.restore();
  }
  for (let row = 0; row < size; row++)
    drawRow(
      canvas,
      world,
      tiles.filter((tile) => Math.round(tile.y) === row),
      art,
    );
  if (whole > LAST.from && whole < LAST.to) {
    // The last tile comes from above.
    const left = 1 - (whole - LAST.from) / (LAST.to - LAST.from);
    const high = left * (2 - left) * 1.5;
    canvas.save();
    canvas.translate(size - 1 + 0.4 * high, size - 1 + 0.3 * high);
    art.plain.setAlphaf(1 / (1 + 2 * high));
    drawStill(canvas, art.tileShade, art.plain);
    art.plain.setAlphaf(1);
    canvas.restore();
    drawRow(canvas, world, [{ home: size * size - 1, x: size - 1, y: size - 1 - high, budge: { at: 0, speed: 0 }, lit: 1 }], art);
  }
  for (const cell of points) {
    const face = { x: (cell % size) + 0.05, y: Math.floor(cell / size) + 0.05 - UP, width: 0.9, height: 0.9 };
    canvas.drawRRect({ rect: face, rx: 0.06, ry: 0.06 }, art.ring);
  }
  canvas.restore();
  drawStill(canvas, art.front, art.lit);
  canvas.scale(TRAY / size, TRAY / size);
  const puff = size / TRAY;
  for (const { x, y, age, size: large, drift } of world.puffs) {
    if (age < 0) continue;
    const radius = puff * large * (0.035 + 0.07 * Math.sqrt(age));
    const up = puff * (0.3 * age + 0.06 * age * age);
    art.plain.setAlphaf(0.92 * smoothstep(1.9, 0.5, age));
    drawStamp(canvas, art.steam, x + puff * 0.12 * drift * age, y - UP - up, radius, art.plain, 90 * drift);
  }
  art.plain.setAlphaf(1);
  canvas.restore();
  if (art.evening) drawStill(canvas, art.evening, art.plain);
}
