import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkPath,
  type SkRect,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, colourShare, fill, newPaint, shape } from '@/kit/canvas/brush';
import { loadImage, paintImage } from '@/kit/canvas/paint';
import { paintStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { type Colour, mix } from '@/kit/numbers/colour';
import { block, clay, type Hour, newScene, VIEW } from '../../shared/outdoors/scenery';
import { type Film, freeFilm, newFilm } from '../../shared/wiping/film';
import { TOOLS } from '../../shared/wiping/tools';
import { GLASS } from './glass';
import { freeNote, type NoteArt, paintNote } from './noteArt';
import type { Places } from './places';
import { freeRoom, newRoom, type Room } from './room';
import { GRIME } from './shipped';
import { COLS } from './stuff';
import { VIEWS } from './views';
import { freeVisitor, paintVisitor, type Visitor } from './visitors';
import type { WindowLook } from './windows';

/** Pixels for each point: what is behind glass needs no more. */
const DETAIL = 1.7;
/** Points for each pixel of the view as a dirty pane lets it through. */
const HAZE = 5;

type Mode = { lit: Colour; shade: Colour; dust: Colour };

const MODES: Record<'light' | 'dark', Mode> = {
  light: { lit: [255, 255, 255], shade: [128, 160, 190], dust: [206, 190, 154] },
  dark: { lit: [222, 229, 244], shade: [66, 80, 112], dust: [104, 98, 90] },
};

export type Tool = 'squeegee' | 'sponge' | 'cloth';

export type WindowArt = {
  room: Room;
  view: Still;
  tools: SkImage;
  places: Record<Tool, { from: SkRect; to: SkRect }>;
  film: Film;
  visitor: Visitor;
  /** A lump of foam and a soap bubble, both around (0, 0). */
  lump: Still;
  bubble: Still;
  glint: { star: SkPath; paint: SkPaint };
  note?: NoteArt;
  over: SkPaint;
  /** The tools take on the light of the room. */
  lamp: SkPaint;
  shine: SkPaint;
};

function placeOf(tool: Tool) {
  const { detail } = TOOLS;
  const { x, width, height, atX, atY } = TOOLS[tool];
  return {
    from: Skia.XYWHRect(x * detail, 0, width * detail, height * detail),
    to: Skia.XYWHRect(-atX, -atY, width, height),
  };
}

/** The view out of focus, which is all that a dirty pane lets through. */
const paintHaze = (view: SkImage, width: number, height: number) =>
  paintImage(Math.ceil(width / HAZE), Math.ceil(height / HAZE), (canvas) => {
    const soft = Skia.Paint();
    soft.setImageFilter(Skia.ImageFilter.MakeBlur(0.9, 0.9, TileMode.Clamp, null));
    canvas.saveLayer(soft);
    canvas.scale(1 / (HAZE * DETAIL), 1 / (HAZE * DETAIL));
    canvas.drawImageOptions(view, 0, 0, FilterMode.Linear, MipmapMode.Linear);
    canvas.restore();
  });

function texture(image: SkImage, tile: TileMode) {
  const shader = image.makeShaderOptions(tile, tile, FilterMode.Linear, MipmapMode.None);
  image.dispose(); // the shader keeps what it needs
  return shader;
}

export async function paintWindow(look: WindowLook, hour: Hour, places: Places, dark: boolean, area: PlayArea): Promise<WindowArt> {
  const load = (name: 'foam-bubbles' | 'window-grime' | 'window-tools') => loadImage(artPictures[name]);
  const [room, bubbles, grime, tools, note] = await Promise.all([
    newRoom(look.wall, look.frame, dark, places, area.width, area.height),
    load('foam-bubbles'),
    load('window-grime'),
    load('window-tools'),
    look.note && paintNote(look.note),
  ]);
  const { width, height } = places.pane;
  const view = paintStill([0, 0, width, height], (canvas) => drawView(canvas, look, hour, width, height), DETAIL);
  const haze = paintHaze(view.image, width, height);
  const { lit, shade, dust } = MODES[dark ? 'dark' : 'light'];
  const colours = [lit, shade, dust].flat().map((channel) => channel / 255);
  const uniforms = [width / COLS, 1 / HAZE, GRIME.width / width, GRIME.height / height, ...colours];
  return {
    room,
    view,
    tools,
    places: { squeegee: placeOf('squeegee'), sponge: placeOf('sponge'), cloth: placeOf('cloth') },
    film: newFilm(GLASS, uniforms, [texture(bubbles, TileMode.Repeat), texture(haze, TileMode.Clamp), texture(grime, TileMode.Clamp)]),
    visitor: paintVisitor(look.visitor, hour),
    lump: paintStill([-20, -20, 40, 44], (canvas) => drawLump(canvas, lit, shade)),
    bubble: paintStill([-26, -26, 52, 52], drawBubble),
    glint: { star: shape('M0 -1 Q0.08 -0.08 1 0 Q0.08 0.08 0 1 Q-0.08 0.08 -1 0 Q-0.08 -0.08 0 -1Z'), paint: fill('#FFFFFF', 0.95) },
    note,
    over: newPaint(),
    lamp: lampLight(dark),
    shine: across(
      [0, 0],
      [150, 0],
      [
        [0, '#FFFFFF', 0],
        [0.3, '#FFFFFF', 0.5],
        [0.62, '#FFFFFF', 0.3],
        [0.64, '#FFFFFF', 0],
        [0.72, '#FFFFFF', 0.34],
        [1, '#FFFFFF', 0],
      ],
      BlendMode.Screen,
    ),
  };
}

function lampLight(dark: boolean) {
  const paint = newPaint();
  if (dark) paint.setColorFilter(colourShare(0.86, 0.8, 0.8));
  return paint;
}

function drawLump(canvas: SkCanvas, lit: Colour, shade: Colour) {
  canvas.drawCircle(3, 5, 15, fill(mix(shade, [20, 30, 60], 0.5), 0.3, 2.5));
  const ball = around([-5, -7], 25, [
    [0, lit],
    [0.55, mix(lit, shade, 0.1)],
    [1, mix(lit, shade, 0.6)],
  ]);
  canvas.drawCircle(0, 0, 16, ball);
}

function drawBubble(canvas: SkCanvas) {
  const skin = around([0, 0], 24, [
    [0, '#FFFFFF', 0.08],
    [0.66, '#BFE9F2', 0.2],
    [0.84, '#F0B4E6', 0.5],
    [0.93, '#A8F0DE', 0.8],
    [1, '#FFFFFF', 0.95],
  ]);
  canvas.drawCircle(0, 0, 24, skin);
  canvas.drawPath(shape('M-15 -9 q3 -8 11 -10 l2 5 q-6 2 -8 7Z'), fill('#FFFFFF', 0.92));
  canvas.drawPath(shape('M9 15 q6 -3 8 -8 l-3 -1 q-2 4 -6 6Z'), fill('#FFFFFF', 0.55));
}

function drawView(canvas: SkCanvas, look: WindowLook, hour: Hour, width: number, height: number) {
  const scale = width / VIEW.width;
  canvas.translate(0, height - VIEW.height * scale);
  canvas.scale(scale, scale);
  const { scene, light } = newScene(canvas, hour, 7);
  VIEWS[look.view](scene);
  light();
  // A ledge outside, for whoever comes by.
  const { height: foot } = VIEW;
  canvas.drawRect(
    { x: 0, y: foot - 18, width: VIEW.width, height: 10 },
    across(
      [0, foot - 18],
      [0, foot - 8],
      [
        [0, '#102018', 0],
        [1, '#102018', 0.4],
      ],
    ),
  );
  clay(scene, block(-6, foot - 9, VIEW.width + 12, 16, 2), '#EFE3D0', 0.7);
}

export function drawTool(
  canvas: SkCanvas,
  tool: Tool,
  x: number,
  y: number,
  scale: number,
  turn: number,
  { tools, places, lamp }: WindowArt,
) {
  'worklet';
  const { from, to } = places[tool];
  canvas.save();
  canvas.translate(x, y);
  if (turn) canvas.rotate(turn, 0, 0);
  canvas.scale(scale, scale);
  canvas.drawImageRectOptions(tools, from, to, FilterMode.Linear, MipmapMode.Linear, lamp);
  canvas.restore();
}

export function freeWindow({ room, view, tools, film, visitor, lump, bubble, note }: WindowArt) {
  'worklet';
  if (note) freeNote(note);
  freeFilm(film);
  freeRoom(room);
  freeVisitor(visitor);
  for (const { image } of [view, lump, bubble]) image.dispose();
  tools.dispose();
  for (const shader of film.textures) shader.dispose();
}
