import {
  BlendMode,
  ClipOp,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRSXform,
} from '@shopify/react-native-skia';
import { artPictures, scenePictures } from '@/generated/pictures';
import { across, around, colourShare, line, newPaint } from '@/kit/canvas/brush';
import { loadImage, paintImage } from '@/kit/canvas/paint';
import { drawStill, SMOOTH, type Still } from '@/kit/canvas/still';
import { hash01, smoothstep } from '@/kit/numbers/random';
import { type CatArt, drawCat, newCatArt } from './catArt';
import { type Cut, sizeOf } from './cut';
import { cutPieces, DETAIL, type Pieces, SHADE_DETAIL } from './pieces';
import type { Places } from './places';
import { paintRoom, paintWindow, windowOn } from './room';
import type { SceneName } from './scenes';
import { type Clump, type Jigsaw, joltAt, middleOf, scaleOf } from './sim';

export type JigsawArt = {
  room: SkImage;
  window: Still;
  cat: CatArt;
  pieces: Pieces;
  places: SkRSXform[];
  drops: { image: SkImage; places: SkRSXform[]; paint: SkPaint; count: number };
  lit: SkPaint;
  /** Round what a hint shows. */
  ring: SkPaint;
  shade: SkPaint;
  plain: SkPaint;
  shine: SkPaint;
};

const DROPS = 66;
/** Of them, in threes. */
const RUNNING = 42;
const DROP = 24;

/** A drop on the window throws a bright spot with a dark rim. */
const paintDrop = () =>
  paintImage(2 * DROP, 2 * DROP, (canvas) => {
    canvas.scale(DROP, DROP);
    canvas.translate(1, 1);
    canvas.drawCircle(
      0,
      0,
      1,
      around([0, 0], 1, [
        [0, '#FFFFFF', 1],
        [0.26, '#FFF9EA', 0.8],
        [0.46, '#FFF3DC', 0.1],
        [0.6, '#1C2A44', 0.34],
        [1, '#1C2A44', 0],
      ]),
    );
  });

export async function paintJigsaw(cut: Cut, places: Places, scene: SceneName, faces: boolean, dark: boolean): Promise<JigsawArt> {
  const [picture, coat, legs] = await Promise.all(
    [scenePictures[scene], artPictures['window-grey'], artPictures['jigsaw-cat']].map((one) => loadImage(one)),
  );
  const pieces = cutPieces(cut, picture, faces);
  picture.dispose();
  const lit = newPaint();
  if (dark) lit.setColorFilter(colourShare(0.74, 0.76, 0.86));
  const far = newPaint();
  far.setColorFilter(colourShare(dark ? 0.4 : 0.55));
  const drops = newPaint();
  drops.setAlphaf(dark ? 0.34 : 0.55);
  return {
    room: paintRoom(places, dark),
    window: paintWindow(places, dark),
    cat: newCatArt(coat, legs, lit, far),
    pieces,
    places: Array.from({ length: cut.columns * cut.rows }, () => Skia.RSXform(1, 0, 0, 0)),
    drops: { image: paintDrop(), places: Array.from({ length: DROPS }, () => Skia.RSXform(1, 0, 0, 0)), paint: drops, count: DROPS },
    lit,
    ring: line('#FFE08A', 3.5, 0.95),
    shade: newPaint(),
    plain: newPaint(),
    shine: across(
      [0, 0],
      [1, 0.3],
      [
        [0, '#FFFFFF', 0],
        [0.42, '#FFFFFF', 0.1],
        [0.5, '#FFFFFF', 0.5],
        [0.58, '#FFFFFF', 0.1],
        [1, '#FFFFFF', 0],
      ],
      BlendMode.Plus,
    ),
  };
}

export function freeJigsaw({ room, window, cat, pieces, drops }: JigsawArt) {
  'worklet';
  for (const image of [room, window.image, cat.coat, cat.legs, cat.shadow.image, pieces.plain, pieces.image, pieces.shades, drops.image])
    image.dispose();
  pieces.backs?.dispose();
}

/** Puts the pieces of a clump from `first` on; `detail` is the picture's, `px` and `py` a piece's middle in its cell. */
function lay(world: Jigsaw, clump: Clump, art: JigsawArt, first: number, off: number, detail: number, px: number, py: number) {
  'worklet';
  const size = scaleOf(clump, world.places);
  const [c, s] = [Math.cos(clump.turn), Math.sin(clump.turn)];
  clump.pieces.forEach((piece, n) => {
    const middle = middleOf(world.cut, piece);
    const [dx, dy] = [(middle.x - clump.mx) * size, (middle.y - clump.my) * size];
    const [x, y] = [clump.x + dx * c - dy * s, clump.y + dx * s + dy * c];
    const jolt = world.jolts.length && !off ? joltAt(world, x, y) : 0;
    const scale = (size * (1 + 0.035 * jolt)) / detail;
    const [a, b] = [scale * c, scale * s];
    art.places[first + n].set(a, b, x + 0.4 * off - a * px + b * py, y + off - 2.4 * jolt - b * px - a * py);
  });
  return first + clump.pieces.length;
}

function drawClumps(canvas: SkCanvas, world: Jigsaw, clumps: Clump[], art: JigsawArt, down = false) {
  'worklet';
  const { image, backs, cells, x, y } = art.pieces;
  let count = 0;
  for (const clump of clumps) count = lay(world, clump, art, count, 0, DETAIL, x, y);
  if (!count) return;
  const which = clumps.flatMap((clump) => clump.pieces.map((piece) => cells[piece]));
  canvas.drawAtlas((down && backs) || image, which, art.places.slice(0, count), art.lit, undefined, undefined, SMOOTH);
}

/** What is up in the air throws a shadow, further away and fainter the higher it is. */
function drawShade(canvas: SkCanvas, world: Jigsaw, clump: Clump, art: JigsawArt) {
  'worklet';
  const { shades, dark, dx, dy } = art.pieces;
  const count = lay(world, clump, art, 0, 4 + 0.8 * clump.lift, SHADE_DETAIL, dx, dy);
  art.shade.setAlphaf(0.62 - 0.006 * clump.lift);
  const which = clump.pieces.map((piece) => dark[piece]);
  canvas.drawAtlas(shades, which, art.places.slice(0, count), art.shade, undefined, undefined, SMOOTH);
}

const WHOLE_DROP = Skia.XYWHRect(0, 0, 2 * DROP, 2 * DROP);

/** Drops run down the window, wait, and run on; only their light is seen. */
function drawRain(canvas: SkCanvas, { places, age }: Jigsaw, { drops }: JigsawArt, share: number) {
  'worklet';
  const { x, y, wide, high, lean } = windowOn(places);
  const sprites = [];
  for (let n = 0; n < drops.count; n++) {
    // A drop that runs leaves two beads behind it.
    const runs = n < RUNNING;
    const one = runs ? Math.floor(n / 3) : n;
    const bead = runs ? n % 3 : 0;
    const t = age * (runs ? 0.05 + 0.08 * hash01(one + 0.6) : 0.004) + hash01(one + 0.1);
    const step = t % 1;
    // It waits for another drop to join it.
    const head = runs ? step + 0.05 * Math.sin(19 * step + one) : step;
    const v = Math.max(0, head - bead * (0.026 + 0.012 * hash01(one)));
    const u = 0.03 + 0.94 * hash01(one + 0.31 + Math.floor(t)) + 0.003 * bead;
    const radius = runs ? [0.34, 0.17, 0.1][bead] : 0.09 + 0.13 * hash01(n + 0.9);
    const size = radius * smoothstep(0, 0.05, step) * smoothstep(1, 0.94, step) * share;
    const [px, py] = [x + u * wide + (1 - v) * lean, y + v * high + 0.1 * u * high];
    drops.places[n].set(size, 0, px - size * DROP, py - size * DROP);
    sprites.push(WHOLE_DROP);
  }
  canvas.drawAtlas(drops.image, sprites, drops.places, drops.paint, undefined, undefined, SMOOTH);
}

/** The picture without seams, in its place. */
function drawPicture(canvas: SkCanvas, { x, y, width, height }: Places, art: JigsawArt, opacity: number) {
  'worklet';
  const { plain } = art.pieces;
  art.plain.setAlphaf(opacity);
  canvas.drawImageRectOptions(
    plain,
    Skia.XYWHRect(0, 0, plain.width(), plain.height()),
    Skia.XYWHRect(x, y, width, height),
    FilterMode.Linear,
    MipmapMode.None,
    art.plain,
  );
  art.plain.setAlphaf(1);
}

/** A light runs over the varnish; `t` from 0 to 1. */
function drawShine(canvas: SkCanvas, { x, y, width, height }: Places, art: JigsawArt, t: number) {
  'worklet';
  if (t <= 0 || t >= 1) return;
  canvas.save();
  canvas.clipRect(Skia.XYWHRect(x, y, width, height), ClipOp.Intersect, false);
  canvas.translate(x + (2.4 * t - 1.2) * width, y);
  canvas.scale(width, height);
  canvas.drawRect(Skia.XYWHRect(0, 0, 1, 1), art.shine);
  canvas.restore();
}

/** A piece, and the place where it belongs. */
function drawPoints(canvas: SkCanvas, { points, clumps, cut, places }: Jigsaw, { ring }: JigsawArt) {
  'worklet';
  if (!points) return;
  const { wide, high } = sizeOf(cut);
  const clump = clumps.find(({ pieces }) => pieces.includes(points.piece));
  if (clump && !clump.home) canvas.drawCircle(clump.x, clump.y, 0.68 * scaleOf(clump, places) * Math.max(wide, high), ring);
  if (points.place === undefined) return;
  const { x, y } = middleOf(cut, points.place);
  const rect = { x: places.x + x - wide / 2, y: places.y + y - high / 2, width: wide, height: high };
  canvas.drawRRect({ rect, rx: 8, ry: 8 }, ring);
}

export function drawJigsaw(canvas: SkCanvas, world: Jigsaw, _area: unknown, art: JigsawArt) {
  'worklet';
  const { places, clumps, whole, cat, glimpse, framed } = world;
  // Another picture was begun, and it is not cut yet.
  if (art.places.length !== world.cut.columns * world.cut.rows) return;
  const { area } = places;
  const all = Skia.XYWHRect(0, 0, art.room.width(), art.room.height());
  canvas.drawImageRectOptions(art.room, all, Skia.XYWHRect(0, 0, area.width, area.height), FilterMode.Linear, MipmapMode.None, art.plain);
  if (glimpse > 0 && whole < 0) drawPicture(canvas, places, art, 0.5 * smoothstep(0, 1, glimpse));
  drawClumps(
    canvas,
    world,
    clumps.filter(({ lift, down }) => lift < 0.5 && down),
    art,
    true,
  );
  drawClumps(
    canvas,
    world,
    clumps.filter(({ lift, down }) => lift < 0.5 && !down),
    art,
  );
  drawStill(canvas, art.window, art.plain);
  if (whole > 1) {
    // The rain is over.
    art.plain.setAlphaf(0.9 * smoothstep(1, 3.4, whole));
    drawStill(canvas, art.window, art.plain);
    art.plain.setAlphaf(1);
  }
  if (whole >= 0) {
    // The seams close, and the picture has its own light.
    drawPicture(canvas, places, art, smoothstep(0.5, 2.4, whole));
    drawShine(canvas, places, art, (whole - 0.4) / 1.6);
  } else if (framed >= 0) drawShine(canvas, places, art, (framed - 0.2) / 1.6);
  drawRain(canvas, world, art, whole < 0 ? 1 : smoothstep(3, 0.5, whole));
  if (cat) drawCat(canvas, cat, art.cat);
  for (const clump of clumps) {
    if (clump.lift < 0.5) continue;
    drawShade(canvas, world, clump, art);
    drawClumps(canvas, world, [clump], art, clump.down);
  }
  drawPoints(canvas, world, art);
}
