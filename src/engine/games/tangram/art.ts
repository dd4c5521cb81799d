import {
  BlendMode,
  ClipOp,
  FilterMode,
  MipmapMode,
  PathOp,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkPath,
  type SkRect,
  type SkRRect,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, fill, inside, line, newPaint, onto, polygon } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, drawStill, paintStill, type Still, spreadLight, stillOf } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { BLACK, type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { paintTiledRoom } from '../../shared/rooms/tiles';
import type { Looks } from '../../shared/stage/useToy';
import { FIGURES, type Figure } from './figures';
import { cornersOf, EIGHTH, KINDS, type Lying } from './pieces';
import { boundsOf, type Place } from './places';
import { DETAIL, SHEET } from './sheet';
import { FALLS, type Piece, type Tangram } from './sim';
import { spoutOf } from './stroll';

type Sprite = { from: SkRect; onto: SkRect };

export type TangramArt = {
  room: Still;
  /** The shadow that waits for its pieces. */
  hollow: Still;
  pieces: SkImage;
  /** By row and eighth, in units. */
  sprites: Sprite[][];
  shades: Still[];
  rims: Still[];
  water: Still;
  pool: SkRRect;
  /** A net of light on the floor of the basin. */
  net: SkImage;
  glints: SkPaint;
  /** How brightly they shine. */
  glow: number;
  ring: Still;
  foam: Still;
  /** From a spout, one point wide and one high. */
  stream: Still;
  over: SkPaint;
};

const TILES = { wall: [140, 163, 196] as Colour, night: [36, 46, 70] as Colour };
const DEEP: Colour = [22, 44, 84];
const WATER: Colour = [58, 146, 184];
/** The basin has a lamp of its own, for the evening. */
const LAMP: Colour = [150, 196, 255];
const ROUND = 20;
const SIZES = FIGURES.map(boundsOf);

const outlineOf = (kind: number, over: boolean, grown = 1): SkPath => {
  const flat = cornersOf(KINDS[kind], 0, 0, 0, over, grown, []);
  return polygon(flat.flatMap((x, at) => (at % 2 ? [] : [[x, flat[at + 1]] as const])));
};

/** An empty basin of small tiles, let into the floor. */
function paintBasin(canvas: SkCanvas, { width, height, pool, unit }: Place, dark: boolean) {
  const body = Skia.XYWHRect(pool.x, pool.y, pool.width, pool.height);
  const rim = 7;
  const shape = (grown: number) =>
    Skia.RRectXY(
      Skia.XYWHRect(pool.x - grown, pool.y - grown, pool.width + 2 * grown, pool.height + 2 * grown),
      ROUND + grown,
      ROUND + grown,
    );
  const own = dark ? mix(TILES.night, [70, 110, 160], 0.45) : ([112, 152, 194] as Colour);
  const stone = dark ? mix(TILES.night, [170, 186, 214], 0.42) : ([204, 218, 234] as Colour);
  spreadLight(canvas, width, height, 0.5, (small) => {
    small.save();
    small.translate(5, 7);
    small.drawRRect(shape(rim), fill(DEEP, dark ? 0.6 : 0.4, 8));
    small.restore();
  });
  canvas.drawRRect(shape(rim), fill(mix(stone, DEEP, 0.45)));
  canvas.save();
  canvas.translate(-0.8, -1.4);
  canvas.drawRRect(
    shape(rim - 0.6),
    across(
      [0, pool.y],
      [0.6 * width, pool.y + pool.height],
      [
        [0, mix(stone, WHITE, dark ? 0.12 : 0.6)],
        [0.5, stone],
        [1, mix(stone, DEEP, 0.16)],
      ],
    ),
  );
  canvas.restore();
  const joints = Skia.PathBuilder.Make();
  for (let x = pool.x + 38; x < pool.x + pool.width - 20; x += 52) {
    joints.moveTo(x, pool.y - rim).lineTo(x, pool.y);
    joints.moveTo(x, pool.y + pool.height).lineTo(x, pool.y + pool.height + rim - 1);
  }
  canvas.drawPath(joints.detach(), line(mix(stone, DEEP, 0.5), 1, 0.55, 0.3));

  canvas.save();
  canvas.clipRRect(shape(0), ClipOp.Intersect, true);
  canvas.drawRect(
    body,
    across(
      [0, pool.y],
      [0, pool.y + pool.height],
      [
        [0, mix(own, DEEP, 0.2)],
        [1, mix(own, WHITE, dark ? 0.03 : 0.14)],
      ],
    ),
  );
  // Small tiles; no two were burnt alike.
  const tile = 0.42 * unit;
  const wall = 0.42 * unit;
  const seams = Skia.PathBuilder.Make();
  for (let row = 0, y = pool.y + wall; y < pool.y + pool.height; row++, y += tile) {
    seams.moveTo(pool.x, y).lineTo(pool.x + pool.width, y);
    for (let x = pool.x + 4, n = 0; x < pool.x + pool.width; n++, x += tile) {
      const chance = Math.sin(127.1 * n + 311.7 * row) * 43758.5453;
      const tone = chance - Math.floor(chance);
      if (tone > 0.66) canvas.drawRect(Skia.XYWHRect(x, y, tile, tile), fill(tone > 0.84 ? WHITE : DEEP, 0.07));
    }
  }
  for (let x = pool.x + 4; x < pool.x + pool.width; x += tile) seams.moveTo(x, pool.y).lineTo(x, pool.y + pool.height);
  const net = seams.detach();
  canvas.drawPath(net, line(DEEP, 1.3, dark ? 0.35 : 0.24, 0.3));
  canvas.save();
  canvas.translate(0.9, 0.9);
  canvas.drawPath(net, line(WHITE, 0.7, dark ? 0.07 : 0.2, 0.2));
  canvas.restore();
  // The wall at the far side is seen; where it meets the floor, it is dark.
  canvas.drawRect(
    Skia.XYWHRect(pool.x, pool.y, pool.width, wall + 5),
    across(
      [0, pool.y],
      [0, pool.y + wall + 5],
      [
        [0, DEEP, 0.5],
        [0.8, DEEP, 0.26],
        [0.92, DEEP, 0.34],
        [1, DEEP, 0],
      ],
    ),
  );
  spreadLight(canvas, width, height, 0.5, (small) => {
    // Rim and wall throw their shade in from the upper left.
    small.save();
    small.clipRect(body, ClipOp.Intersect, false);
    const out = Skia.PathBuilder.Make().addRRect(shape(60)).detach();
    const hole = Skia.PathBuilder.Make().addRRect(shape(0)).detach();
    small.translate(9, 12);
    small.clipPath(hole, ClipOp.Difference, false);
    small.drawPath(out, fill(DEEP, dark ? 0.6 : 0.4, 7));
    small.restore();
    if (dark)
      small.drawRect(
        body,
        around([pool.x + 0.5 * pool.width, pool.y + 0.1 * pool.height], 0.8 * pool.width, [
          [0, [92, 190, 255], 0.5],
          [0.5, [70, 160, 240], 0.24],
          [1, [60, 150, 230], 0.05],
        ]),
      );
  });
  canvas.restore();
}

/** The figure's shadow, pressed into the tiles. With `seams` one sees where each piece may go. */
function paintHollow({ x, y, unit, width, height, ground }: Place, figure: Figure | undefined, dark: boolean, seams: boolean): Still {
  const outlines = (figure?.lying ?? []).map(([px, py, eighth, over = false], kind) => {
    const flat = cornersOf(KINDS[kind], x + px * unit, y + py * unit, eighth * EIGHTH, over, unit, []);
    return polygon(flat.flatMap((at, n) => (n % 2 ? [] : [[at, flat[n + 1]] as const])));
  });
  // One piece of shade: else one would see all the same where they meet.
  const whole = seams
    ? undefined
    : outlines.reduce<SkPath | undefined>((all, one) => (all && Skia.Path.MakeFromOp(all, one, PathOp.Union)) ?? one, undefined);
  const parts = whole ? [whole] : outlines;
  const floor = dark ? mix(TILES.night, BLACK, 0.5) : mix(TILES.wall, DEEP, 0.58);
  const pale = dark ? mix(TILES.night, LAMP, 0.22) : mix(TILES.wall, WHITE, 0.5);
  return paintStill(
    [0, 0, width, Math.min(height, ground + 12)],
    (canvas) => {
      const press = (ink: Colour, opacity: number, off: readonly [number, number], blur = 0, grown = 2.4) => {
        canvas.save();
        canvas.translate(...off);
        for (const part of parts) {
          canvas.drawPath(part, fill(ink, opacity, blur));
          if (grown) canvas.drawPath(part, line(ink, grown, opacity, blur));
        }
        canvas.restore();
      };
      press(pale, 1, [1.2, 1.5], 0.5);
      press(mix(floor, BLACK, dark ? 0.3 : 0.26), 1, [0, 0]);
      canvas.saveLayer();
      press(BLACK, 1, [0, 0]);
      const on = newPaint(BlendMode.SrcIn);
      canvas.saveLayer(on);
      press(floor, 1, [3.2, 4.4], 2.6, 0);
      canvas.restore();
      canvas.restore();
      if (!seams) return;
      for (const part of parts) {
        inside(canvas, part, () => {
          canvas.drawPath(part, line(mix(floor, BLACK, 0.4), 1.6, 0.5));
        });
        canvas.drawPath(part, onto(line(pale, 0.8, dark ? 0.2 : 0.34)));
      }
    },
    2,
  );
}

/** With `seams` one sees where each piece may go; without a figure there is no shadow at all. */
export async function paintTangram(place: Place, { dark }: Looks, figure: Figure | undefined, seams: boolean): Promise<TangramArt> {
  const [pieces, net] = await Promise.all([loadImage(artPictures['tangram-pieces']), loadImage(artPictures['pool-light'])]);
  const { width, height, pool, ground } = place;
  const room = paintTiledRoom(width, height, ground - 6, TILES, dark, (canvas) => {
    if (dark)
      spreadLight(canvas, width, height, 0.25, (small) =>
        small.drawPaint(
          around([0.42 * width, 0.3 * height], 0.62 * height, [
            [0, LAMP, 0.22],
            [0.5, LAMP, 0.1],
            [1, LAMP, 0],
          ]),
        ),
      );
    paintBasin(canvas, place, dark);
  });
  const rows = KINDS.flatMap(({ handed }, kind) => (handed ? [false, true] : [false]).map((over) => ({ kind, over })));
  const glints = newPaint(dark ? BlendMode.Plus : BlendMode.Screen);
  const size = Skia.Matrix();
  size.scale(0.62, 0.5);
  glints.setShader(net.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.None, size));
  const body = Skia.XYWHRect(pool.x, pool.y, pool.width, pool.height);
  const clear = dark ? mix(WATER, [10, 30, 66], 0.5) : WATER;
  return {
    room: stillOf(room, [0, 0, width, height]),
    hollow: paintHollow(place, figure, dark, seams),
    pieces,
    sprites: rows.map((_, row) =>
      SHEET.sprites.slice(8 * row, 8 * row + 8).map(({ x, y, width: wide, height: high, midX, midY }) => ({
        from: Skia.XYWHRect(x, y, wide, high),
        onto: Skia.XYWHRect(-midX / DETAIL, -midY / DETAIL, wide / DETAIL, high / DETAIL),
      })),
    ),
    shades: rows.map(({ kind, over }) =>
      paintStill([-2.6, -2.6, 5.2, 5.2], (canvas) => canvas.drawPath(outlineOf(kind, over), fill(dark ? [4, 8, 20] : DEEP, 1, 0.09)), 20),
    ),
    rims: rows.map(({ kind, over }) =>
      paintStill([-2.6, -2.6, 5.2, 5.2], (canvas) => canvas.drawPath(outlineOf(kind, over), line(WHITE, 0.13, 0.8, 0.04)), 26),
    ),
    water: paintStill(
      [pool.x, pool.y, pool.width, pool.height],
      (canvas) => {
        canvas.drawRect(
          body,
          across(
            [0, pool.y],
            [0, pool.y + pool.height],
            [
              [0, mix(clear, WHITE, dark ? 0.1 : 0.42), 0.72],
              [0.3, clear, 0.62],
              [1, mix(clear, DEEP, 0.3), 0.74],
            ],
          ),
        );
        canvas.drawRect(
          body,
          around([pool.x + 0.2 * pool.width, pool.y], 0.8 * pool.width, [
            [0, WHITE, dark ? 0.12 : 0.34],
            [1, WHITE, 0],
          ]),
        );
      },
      0.5,
    ),
    pool: Skia.RRectXY(body, ROUND, ROUND),
    net,
    glints,
    glow: dark ? 0.1 : 0.17,
    ring: paintStill(
      [-1, -1, 2, 2],
      (canvas) =>
        canvas.drawPaint(
          around([0, 0], 1, [
            [0.7, WHITE, 0],
            [0.8, DEEP, 0.2],
            [0.9, WHITE, 0.75],
            [1, WHITE, 0],
          ]),
        ),
      120,
    ),
    foam: paintStill(
      [0, 0, 1, 1],
      (canvas) =>
        canvas.drawPaint(
          across(
            [0, 0],
            [0, 1],
            [
              [0, WHITE, 0],
              [0.42, WHITE, 0.85],
              [0.6, WHITE, 0.3],
              [1, WHITE, 0],
            ],
          ),
        ),
      24,
    ),
    stream: paintStill(
      [-1, 0, 2, 1],
      (canvas) => {
        const body = polygon([
          [-0.55, 0],
          [0.55, 0],
          [0.3, 0.35],
          [0.24, 1],
          [-0.24, 1],
          [-0.3, 0.35],
        ]);
        const [pale, deep] = [mix(WATER, WHITE, 0.66), mix(WATER, DEEP, 0.12)];
        canvas.drawPath(
          body,
          across(
            [-0.5, 0],
            [0.5, 0],
            [
              [0.1, deep, 0.9],
              [0.36, pale, 0.95],
              [0.5, WHITE],
              [0.66, WATER, 0.9],
              [0.9, deep, 0.9],
            ],
          ),
        );
      },
      64,
    ),
    over: newPaint(),
  };
}

export function freeTangram({ room, hollow, pieces, shades, rims, water, net, ring, foam, stream }: TangramArt) {
  'worklet';
  for (const { image } of [room, hollow, water, ring, foam, stream, ...shades, ...rims]) image.dispose();
  pieces.dispose();
  net.dispose();
}

const rowOf = ({ kind, over }: Piece) => {
  'worklet';
  return kind === 6 && over ? 7 : kind;
};

/** A piece at any angle, lit as it should be: what lies between two of the eight pictures is blended from both. */
function drawPiece(
  canvas: SkCanvas,
  art: TangramArt,
  row: number,
  x: number,
  y: number,
  turn: number,
  wide: number,
  high: number,
  opacity = 1,
) {
  'worklet';
  const { sprites, pieces, over } = art;
  const eighths = turn / EIGHTH;
  const first = Math.floor(eighths + 0.004);
  const rest = Math.max(0, eighths - first);
  const list = sprites[row];
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(wide, high);
  canvas.rotate(45 * rest, 0, 0);
  const one = list[((first % 8) + 8) % 8];
  over.setAlphaf(opacity);
  canvas.drawImageRectOptions(pieces, one.from, one.onto, FilterMode.Linear, MipmapMode.None, over);
  if (rest > 0.01) {
    const next = list[(((first + 1) % 8) + 8) % 8];
    canvas.rotate(-45, 0, 0);
    over.setAlphaf(opacity * rest);
    canvas.drawImageRectOptions(pieces, next.from, next.onto, FilterMode.Linear, MipmapMode.None, over);
  }
  canvas.restore();
}

function drawShade(canvas: SkCanvas, art: TangramArt, row: number, x: number, y: number, turn: number, size: number, opacity: number) {
  'worklet';
  art.over.setAlphaf(opacity);
  drawStamp(canvas, art.shades[row], x, y, size, art.over, (turn * 180) / Math.PI);
}

/** The basin fills: first a puddle spreads over the floor, then it deepens. */
function drawWater(canvas: SkCanvas, { water, source, place: { pool }, waves, seconds, still }: Tangram, art: TangramArt) {
  'worklet';
  if (!water) return;
  const { over, glints } = art;
  const spread = smoothstep(0, 0.62, water);
  const { x: x0, y: y0 } = source;
  const [wide, high] = [spread * 1.4 * pool.width, spread * 1.2 * pool.height];
  canvas.save();
  canvas.clipRRect(art.pool, ClipOp.Intersect, true);
  if (spread < 1) {
    over.setAlphaf(Math.min(1, 4 * (1 - spread)));
    canvas.save();
    canvas.translate(x0, y0);
    canvas.scale(1.07 * wide, 1.07 * high);
    drawStill(canvas, art.ring, over);
    canvas.restore();
    canvas.clipRRect(Skia.RRectXY(Skia.XYWHRect(x0 - wide, y0 - high, 2 * wide, 2 * high), wide, high), ClipOp.Intersect, true);
  }
  const deep = 0.4 + 0.6 * smoothstep(0.1, 1, water);
  over.setAlphaf(deep);
  drawStill(canvas, art.water, over);
  const flows = still ? 0 : seconds;
  glints.setAlphaf(art.glow * deep);
  for (const way of [1, -1]) {
    const [dx, dy] = [way * 7 * flows + 6 * Math.sin(0.7 * flows + way), 5 * flows + 60 * way];
    canvas.save();
    canvas.translate(dx, dy);
    canvas.drawRect(Skia.XYWHRect(pool.x - dx, pool.y - dy, pool.width, pool.height), glints);
    canvas.restore();
  }
  for (const { x, y, age, strength } of waves) {
    over.setAlphaf(0.7 * strength * clamp(1 - age / 2.4, 0, 1) ** 1.6);
    canvas.save();
    canvas.translate(x, y);
    canvas.scale(1, 0.62);
    drawStamp(canvas, art.ring, 0, 0, 12 + 170 * age, over);
    canvas.restore();
  }
  canvas.restore();
}

/** The figure on its way; in the water its image hangs below it. */
function drawStroll(canvas: SkCanvas, world: Tangram, art: TangramArt) {
  'worklet';
  const { stroll, pieces, place, water, seconds, still } = world;
  if (!stroll) return;
  const { unit, pool } = place;
  const { poses, afloat } = stroll;
  const stands = smoothstep(0.1, 1.2, stroll.seconds);
  const shade = (afloat ? 0 : 0.34) * (0.5 + 0.5 * stands);
  if (shade) {
    for (const piece of pieces) {
      const { x, y, turn } = poses[piece.kind];
      drawShade(canvas, art, rowOf(piece), x + 3 + 0.4 * unit * stands, y + 4 + 0.24 * unit * stands, turn, unit, shade);
    }
  }
  const line_ = stroll.ground + stroll.y - 0.62 * unit - 0.35 * stroll.bob.at;
  const under = water > 0.9 && stroll.ground + stroll.y > line_ && stroll.seconds > 3 && afloat;
  if (stroll.pours) {
    const { x, y } = spoutOf(stroll);
    const down = pool.y + FALLS * pool.height - y;
    // Water that falls pulls itself thin.
    art.over.setAlphaf(0.9);
    canvas.save();
    canvas.translate(x + 0.1 * unit, y + 0.02 * unit);
    canvas.scale(still ? 13 : 13 + 1.2 * Math.sin(23 * seconds), down);
    drawStill(canvas, art.stream, art.over);
    canvas.restore();
  }
  if (!under) {
    for (const piece of pieces) {
      const { x, y, turn } = poses[piece.kind];
      drawPiece(canvas, art, rowOf(piece), x, y, turn, unit, unit);
    }
    return;
  }
  const wide = place.width;
  canvas.save();
  canvas.clipRRect(art.pool, ClipOp.Intersect, true);
  // The water is never quite smooth: the image lies in strips that sway.
  const strips = 4;
  const high = (pool.y + pool.height - line_) / strips;
  for (let strip = 0; strip < strips; strip++) {
    const sway = still ? 0 : (0.6 + strip) * Math.sin(2.1 * seconds + 1.7 * strip) * clamp(Math.abs(stroll.bob.speed) / 30 + 0.35, 0, 1.6);
    canvas.save();
    canvas.clipRect(Skia.XYWHRect(0, line_ + strip * high, wide, high), ClipOp.Intersect, false);
    canvas.translate(sway, 2 * line_);
    canvas.scale(1, -1);
    for (const piece of pieces) {
      const { x, y, turn } = poses[piece.kind];
      const middle = line_ + (strip + 0.5) * high;
      if (Math.abs(2 * line_ - y - middle) > 0.5 * high + 1.06 * Math.sqrt(KINDS[piece.kind].area) * unit) continue;
      drawPiece(canvas, art, rowOf(piece), x, y, turn, unit, unit, 0.34 - 0.05 * strip);
    }
    canvas.restore();
  }
  canvas.restore();
  for (const above of [false, true]) {
    canvas.save();
    canvas.clipRect(above ? Skia.XYWHRect(0, 0, wide, line_) : Skia.XYWHRect(0, line_, wide, 2 * unit), ClipOp.Intersect, false);
    for (const piece of pieces) {
      const { x, y, turn } = poses[piece.kind];
      if (above || y > line_ - 2 * unit) drawPiece(canvas, art, rowOf(piece), x, y, turn, unit, unit, above ? 1 : 0.42);
    }
    canvas.restore();
  }
  art.over.setAlphaf(0.8);
  canvas.save();
  canvas.translate(stroll.feet[0] + stroll.x - 0.5 * unit, line_ - 2.5);
  canvas.scale(stroll.feet[1] - stroll.feet[0] + 1.6 * unit, 5);
  drawStill(canvas, art.foam, art.over);
  canvas.restore();
}

/** A hint: the piece glows, and so does a place for it. */
function drawShown(canvas: SkCanvas, { shown, pieces, place, off, seconds, still }: Tangram, art: TangramArt) {
  'worklet';
  if (!shown) return;
  const { over, rims } = art;
  const { kind, lying } = shown;
  const piece = pieces[kind];
  over.setAlphaf(still ? 1 : 0.75 + 0.25 * Math.sin(4 * seconds));
  for (let twice = 0; twice < 2; twice++) {
    drawStamp(canvas, art.rims[rowOf(piece)], piece.x, piece.y, place.unit, over, (piece.turn.at * 180) / Math.PI);
    if (!lying) continue;
    const row = kind === 6 && lying[3] ? 7 : kind;
    drawStamp(
      canvas,
      rims[row],
      place.x + off.x + lying[0] * place.unit,
      place.y + off.y + lying[1] * place.unit,
      place.unit,
      over,
      45 * lying[2],
    );
  }
}

/** Figures of other days, far out on the water; whoever can't swim rides on a swan. */
function drawFleet(canvas: SkCanvas, { fleet, place, seconds, still, stroll }: Tangram, art: TangramArt) {
  'worklet';
  const { pool, unit } = place;
  const small = 0.2 * unit;
  const come = smoothstep(0, 2.5, (stroll?.seconds ?? 0) - 4);
  if (!come) return;
  canvas.save();
  canvas.clipRRect(art.pool, ClipOp.Intersect, true);
  for (let n = 0; n < fleet.length; n++) {
    const { lying, swims } = FIGURES[fleet[n]];
    const bob = still ? 0 : 1.6 * Math.sin(1.1 * seconds + 2 * n);
    const x = pool.x + pool.width * ((n + 0.5) / fleet.length);
    const y = pool.y + 0.3 * pool.height + bob + 7 * (n % 2);
    const float = (figure: readonly Lying[], { left, right, bottom }: (typeof SIZES)[number], ground: number, size: number) => {
      for (let kind = 0; kind < figure.length; kind++) {
        const [px, py, eighth, over = false] = figure[kind];
        const row = kind === 6 && over ? 7 : kind;
        drawPiece(canvas, art, row, x + size * (px - (left + right) / 2), ground + size * (py - bottom), eighth * EIGHTH, size, size, come);
      }
    };
    if (swims) float(lying, SIZES[fleet[n]], y, small);
    else {
      float(FIGURES[0].lying, SIZES[0], y, small);
      float(lying, SIZES[fleet[n]], y - 1.9 * small, 0.7 * small);
    }
  }
  canvas.restore();
}

export function drawTangram(canvas: SkCanvas, world: Tangram, _area: PlayArea, art: TangramArt) {
  'worklet';
  const { pieces, order, place, shrug, stroll, afloat, seconds, still, off } = world;
  const { over } = art;
  const { unit } = place;
  over.setAlphaf(1);
  drawStill(canvas, art.room, over);
  const left = stroll ? 1 - smoothstep(0.2, 1, stroll.seconds) : 1;
  if (left) {
    over.setAlphaf(left);
    canvas.save();
    if (shrug.at) {
      canvas.translate(world.shrugX, world.shrugY);
      canvas.rotate(1.6 * shrug.at, 0, 0);
      canvas.scale(1 - 0.045 * shrug.at, 1 - 0.045 * shrug.at);
      canvas.translate(-world.shrugX, -world.shrugY);
    }
    canvas.translate(off.x, off.y);
    drawStill(canvas, art.hollow, over);
    canvas.restore();
  }
  drawWater(canvas, world, art);
  if (stroll) {
    drawFleet(canvas, world, art);
    return drawStroll(canvas, world, art);
  }
  for (const at of order) {
    const piece = pieces[at];
    const { x, y, turn, lift, shudder, flip, laid } = piece;
    const row = rowOf(piece);
    const swims = afloat && lift.at < 0.5 && !laid && y > place.pool.y;
    const high = clamp(lift.at, 0, 1.4) + 0.9 * Math.sin(Math.PI * flip);
    const flat = Math.abs(Math.cos(Math.PI * (1 - flip)));
    const bob = swims && !still ? Math.sin(1.3 * seconds + 2 * at) : 0;
    const angle = turn.at + 0.016 * shudder.at;
    drawShade(
      canvas,
      art,
      row,
      x + 1.5 + 11 * high + (swims ? 7 : 0),
      y + 2 + 13 * high + (swims ? 11 : 0),
      angle,
      unit * (1 + 0.03 * high),
      ((laid ? 0.42 : 0.55) * (0.3 + 0.7 * flat)) / (1 + 0.5 * high + (swims ? 1 : 0)),
    );
    if (swims) {
      over.setAlphaf(0.55);
      drawStamp(canvas, art.rims[row], x, y + bob, unit, over, (angle * 180) / Math.PI);
    }
    const size = unit * (1 + 0.045 * high);
    drawPiece(canvas, art, row, x - 2 * high, y - 7 * high + bob, angle, size * Math.max(0.03, flat), size);
  }
  drawShown(canvas, world, art);
}
