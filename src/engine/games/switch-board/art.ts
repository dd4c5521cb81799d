import { BlendMode, ClipOp, type SkCanvas, type SkHostRect, type SkImage, Skia, type SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, fill, newPaint, stroke } from '@/kit/canvas/brush';
import { fitTo, loadImage } from '@/kit/canvas/paint';
import { paintStill, SHARP, type Still } from '@/kit/canvas/still';
import type { Colour } from '@/kit/numbers/colour';
import type { Looks } from '../../shared/stage/useToy';
import { cutGlows, type Glows } from './glows';
import { newPieces, type Piece, type Pieces, pieceOf } from './pieces';
import { freeScenery, paintScenery, type Scenery } from './scenery';
import { CELL, DETAIL, type Look, newSheet } from './sheet';
import { FRAME, type Place } from './walls';

/** What is left of red, green and blue in this light, from 0 to 1. */
type Light = Colour;
type Mode = {
  backdrop: readonly [string, string, string];
  board: readonly [string, string, string];
  rim: string;
  /** Of plates and of switches, by a lamp that is off and by one that is on. */
  plate: readonly [Light, Light];
  body: readonly [Light, Light];
  /** Of copper and porcelain. */
  big: readonly [Light, Light];
  halo: number;
  inner: number;
  air: number;
  /** How dark the shadows of switches are. */
  shade: number;
};

const MODES: Record<'light' | 'dark', Mode> = {
  light: {
    backdrop: ['#A594CF', '#8E7DBB', '#72629E'],
    board: ['#FBDF97', '#F3CC7C', '#E2B264'],
    rim: '#FFF3C9',
    plate: [
      [0.88, 0.86, 0.93],
      [1, 0.96, 0.96],
    ],
    body: [
      [0.95, 0.94, 0.97],
      [1, 1, 1],
    ],
    big: [
      [0.92, 0.91, 0.95],
      [1, 1, 1],
    ],
    halo: 1,
    inner: 1,
    air: 0.07,
    shade: 0.42,
  },
  dark: {
    backdrop: ['#1D1830', '#161226', '#0F0C1B'],
    board: ['#443759', '#372C4B', '#2A2139'],
    rim: '#7C68A0',
    plate: [
      [0.52, 0.5, 0.6],
      [0.8, 0.68, 0.72],
    ],
    body: [
      [0.66, 0.61, 0.74],
      [1, 0.92, 0.88],
    ],
    big: [
      [0.5, 0.46, 0.58],
      [0.84, 0.72, 0.72],
    ],
    halo: 0.85,
    inner: 0.92,
    air: 0.13,
    shade: 0.55,
  },
};

export type BoardArt = {
  mode: Mode;
  image: SkImage;
  looks: Record<Look, Piece[]>;
  glows: Glows;
  /** Plates and switches; light before and behind them; shadows. */
  things: Pieces;
  lights: Pieces;
  shadows: Pieces;
  backdrop: SkPaint;
  /** What can be seen of the backdrop around the board. */
  around: SkHostRect[];
  board: Still;
  over: SkPaint;
  layer: SkPaint;
  air: SkPaint;
  scenery: Scenery;
};

/** A screen that shows fewer of its pixels than this share needs a smaller picture. To make one takes as long as all the rest. */
const COARSE = 0.45;
const SHADOW = '#24123A';

const CORNER = 17;
const EDGE = 6;

/** The window without a part of it. Whole points leave no seams. */
const edgesOf = ([left, top, wide, high]: number[], width: number, height: number) => [
  Skia.XYWHRect(0, 0, width, top),
  Skia.XYWHRect(0, top + high, width, height - top - high),
  Skia.XYWHRect(0, top, left, high),
  Skia.XYWHRect(left + wide, top, width - left - wide, high),
];

/** A thick board with round edges, in the light from the upper left. */
function paintBoard(canvas: SkCanvas, { board, rim }: Mode, width: number, height: number, unit: number) {
  const corner = CORNER * unit;
  const outline = Skia.RRectXY(Skia.XYWHRect(0, 0, width, height), corner, corner);
  const moved = (x: number, y: number, more = 0) =>
    Skia.RRectXY(Skia.XYWHRect(x - more, y - more, width + 2 * more, height + 2 * more), corner + more, corner + more);
  // Its shadow is painted only where it is seen.
  canvas.save();
  canvas.clipRect(Skia.XYWHRect(corner, corner, width - 2 * corner, height - 2 * corner), ClipOp.Difference, false);
  canvas.drawRRect(moved(5 * unit, 9 * unit), fill(SHADOW, 0.45, 8 * unit));
  canvas.drawRRect(moved(1.5 * unit, 3 * unit), fill(SHADOW, 0.4, 1.6 * unit));
  canvas.restore();
  const [bright, middle, deep] = board;
  canvas.drawRRect(
    outline,
    across(
      [0, 0],
      [width * 0.8, height],
      [
        [0, bright],
        [0.45, middle],
        [1, deep],
      ],
    ),
  );
  // Its edge falls away in rings: bright towards the lamp, deep away from it. A blur of this size would take as long as all the rest.
  for (let ring = 0; ring < EDGE; ring++) {
    const left = 1 - (ring + 0.5) / EDGE;
    const slope = left * left;
    const light = across(
      [0, 0],
      [width, height],
      [
        [0, rim, 0.9 * slope],
        [0.42, rim, 0.45 * slope],
        [0.58, SHADOW, 0.1 * slope],
        [1, SHADOW, 0.42 * slope],
      ],
    );
    canvas.drawRRect(moved(0, 0, -(ring + 0.5) * unit * 0.8), stroke(light, 0.85 * unit));
  }
}

/** What a still of the board has around it for its shadow. */
const ROOM = 24;

export async function paintSwitches(place: Place, { dark, area: { width, height } }: Looks): Promise<BoardArt> {
  const mode = MODES[dark ? 'dark' : 'light'];
  const names = ['switch-board', 'switch-glows', 'switch-toys'] as const;
  const [picture, light, toys] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const wanted = (SHARP * place.unit) / DETAIL;
  const { image, detail } = fitTo(picture, wanted < COARSE ? wanted : 1);
  const { places } = newSheet();
  const looks = Object.fromEntries(
    Object.entries(places).map(([name, all]) => [
      name,
      all.map((at) => pieceOf(detail * at.x, detail * at.y, detail * at.width, detail * at.height, detail * at.detail)),
    ]),
  ) as Record<Look, Piece[]>;
  const glows = cutGlows(light);
  const { unit, columns, rows, across: right, down } = place;
  const [wide, high] = [(columns - 1) * right + (CELL + 2 * FRAME) * unit, (rows - 1) * down + (CELL + 2 * FRAME) * unit];
  const [left, top] = [place.x - (CELL / 2 + FRAME) * unit, place.y - (CELL / 2 + FRAME) * unit];
  const board = paintStill(
    [left - ROOM, top - ROOM, wide + 2 * ROOM, high + 2 * ROOM],
    (canvas) => {
      canvas.translate(left, top);
      paintBoard(canvas, mode, wide, high, unit);
    },
    1,
  );
  const corner = CORNER * unit;
  const outline = [left + corner, top + corner, wide - 2 * corner, high - 2 * corner];
  const [first, second, third] = mode.backdrop;
  const middle = [place.width / 2, height * 0.3] as const;
  return {
    mode,
    image,
    looks,
    glows,
    things: newPieces(image, 40),
    lights: newPieces(glows.image, 60, BlendMode.Screen),
    shadows: newPieces(glows.image, 40),
    backdrop: across(
      [0, 0],
      [width * 0.4, height],
      [
        [0, first],
        [0.5, second],
        [1, third],
      ],
    ),
    board,
    around: edgesOf(outline.map(Math.round), width, height),
    scenery: paintScenery(toys, dark, unit),
    over: newPaint(),
    layer: newPaint(),
    air: around(
      middle,
      height * 0.75,
      [
        [0, '#FFCC74', 1],
        [0.5, '#FFCC74', 0.55],
        [1, '#FFCC74', 0],
      ],
      BlendMode.Screen,
    ),
  };
}

export function freeSwitches({ image, glows, board, scenery }: BoardArt) {
  'worklet';
  freeScenery(scenery);
  for (const used of [image, glows.image, board.image]) used.dispose();
}
