import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkColor,
  type SkImage,
  Skia,
  type SkPaint,
  type SkPoint,
  type SkSurface,
  TileMode,
  VertexMode,
} from '@shopify/react-native-skia';
import { across, fill, line, newPaint, placed } from '@/kit/canvas/brush';
import { joined } from '@/kit/canvas/corners';
import { drawStamp, paintStill, type Still } from '@/kit/canvas/still';
import { BLACK, type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { DOT } from './looks';
import { COMES, WRAPPED } from './sim';
import { FRINGE, HEM, SCARF, STITCH } from './stitch';
import { type Row, STITCHES, type World } from './world';

const CLEAR = Float32Array.of(0, 0, 0, 0);

export type Scarf = {
  surface: SkSurface;
  image?: SkImage;
  /** Before its first row. */
  bare?: SkImage;
  rows: number;
  /** Of each wool: a stitch, and a bobble. */
  stitches: Still[];
  bobbles: Still[];
  button: Still;
  paint: SkPaint;
  cloth: SkPaint;
};

const leaf = (canvas: SkCanvas, side: number, dye: Colour) =>
  placed(canvas, [side * 2.9, 0.2], side * 0.5, () => {
    const oval = Skia.XYWHRect(-3, -6.6, 6, 13.2);
    canvas.drawOval(oval, fill(mix(dye, BLACK, 0.5)));
    const light = across(
      [-3, -5],
      [3, 5],
      [
        [0, mix(dye, WHITE, 0.26)],
        [0.55, dye],
        [1, mix(dye, BLACK, 0.3)],
      ],
    );
    canvas.drawOval(Skia.XYWHRect(-2.55, -6.1, 5.1, 12.2), light);
    for (const at of [-1.1, 0.3, 1.5]) canvas.drawLine(at + 0.5 * side, -5, at - 0.5 * side, 5, line(mix(dye, BLACK, 0.4), 0.45, 0.3));
  });

export function newScarf(wools: readonly Colour[], loose: SkImage): Scarf {
  const { detail } = STITCH;
  const surface = Skia.Surface.Make(Math.ceil(SCARF.wide * detail), Math.ceil(SCARF.high * detail));
  if (!surface) throw new Error('There is no surface for the scarf');
  const scarf: Scarf = {
    surface,
    rows: -1,
    stitches: wools.map((wool) =>
      paintStill(
        [-8, -8, 16, 16],
        (canvas) => {
          leaf(canvas, -1, wool);
          leaf(canvas, 1, wool);
        },
        detail,
      ),
    ),
    bobbles: wools.map((wool) =>
      paintStill(
        [-8, -8, 16, 16],
        (canvas) => {
          canvas.drawCircle(0.8, 1.4, 5.6, fill(BLACK, 0.35, 1.5));
          canvas.drawCircle(0, 0, 5.4, fill(mix(wool, BLACK, 0.35)));
          canvas.drawCircle(-0.5, -0.6, 4.6, fill(wool));
          for (const turn of [-0.6, 0.1, 0.8]) {
            placed(canvas, [0, 0], turn, () =>
              canvas.drawOval(Skia.XYWHRect(-4.6, -1.6, 9.2, 3.2), line(mix(wool, BLACK, 0.35), 0.5, 0.5)),
            );
          }
          canvas.drawCircle(-1.8, -2, 1.8, fill(mix(wool, WHITE, 0.6), 0.7, 0.9));
        },
        detail,
      ),
    ),
    button: paintStill(
      [-11, -11, 22, 22],
      (canvas) => {
        const { size } = DOT;
        const from = { x: size, y: 0, width: size, height: size };
        canvas.drawCircle(1, 2, 8, fill(BLACK, 0.4, 2));
        canvas.drawImageRect(loose, from, { x: -11, y: -11.8, width: 22, height: 22 }, newPaint());
      },
      detail,
    ),
    paint: newPaint(),
    cloth: newPaint(),
  };
  startScarf(scarf, wools[wools.length - 1]);
  surface.flush();
  scarf.bare = surface.makeImageSnapshot();
  return scarf;
}

/** The cast-on: two rows without colour, and their fringe. */
function startScarf(scarf: Scarf, wool: Colour) {
  const canvas = scarf.surface.getCanvas();
  canvas.save();
  canvas.scale(STITCH.detail, STITCH.detail);
  const foot = SCARF.high - FRINGE;
  for (let n = 0; n < 2 * STITCHES; n++) {
    const x = (n + 0.5) * (STITCH.wide / 2);
    const down = FRINGE * (0.74 + 0.22 * hash01(n));
    const strand = Skia.PathBuilder.Make()
      .moveTo(x, foot - 3)
      .quadTo(x + 1.5, foot + down / 2, x + 3 * (hash01(n + 5) - 0.5), foot + down)
      .detach();
    canvas.drawPath(strand, line(mix(wool, BLACK, 0.38), 3.2));
    canvas.drawPath(strand, line(mix(wool, n % 2 ? WHITE : BLACK, 0.06), 2));
  }
  const kind = scarf.stitches.length - 1;
  for (let row = 0; row < HEM; row++) paintRow(canvas, scarf, { kind, bobbles: false }, row - HEM);
  canvas.restore();
}

export function drawStitch(canvas: SkCanvas, { stitches, paint }: Scarf, kind: number, x: number, y: number) {
  'worklet';
  drawStamp(canvas, stitches[kind], x, y, 1, paint);
}

function paintRow(canvas: SkCanvas, scarf: Scarf, { kind, bobbles, button }: Row, row: number) {
  'worklet';
  const y = SCARF.high - FRINGE - (row + HEM + 0.5) * STITCH.high;
  for (let n = 0; n < STITCHES; n++) drawStitch(canvas, scarf, kind, (n + 0.5) * STITCH.wide, y);
  for (let n = 1; bobbles && n < STITCHES; n += 3) drawStamp(canvas, scarf.bobbles[kind], (n + 0.5) * STITCH.wide, y, 1.4, scarf.paint);
  if (button) drawStamp(canvas, scarf.button, (2 + ((5 * row) % (STITCHES - 4)) + 0.5) * STITCH.wide, y, 1, scarf.paint);
}

/** Rows are painted once, when they are whole. */
export function dressScarf(scarf: Scarf, rows: readonly Row[], whole: number) {
  'worklet';
  if (scarf.rows === whole && scarf.image) return scarf.image;
  const canvas = scarf.surface.getCanvas();
  if (whole < scarf.rows && scarf.bare) {
    // a new one
    canvas.clear(CLEAR);
    canvas.drawImage(scarf.bare, 0, 0);
    scarf.rows = 0;
  }
  canvas.save();
  canvas.scale(STITCH.detail, STITCH.detail);
  for (let row = Math.max(0, scarf.rows); row < whole; row++) paintRow(canvas, scarf, rows[row], row);
  canvas.restore();
  scarf.surface.flush();
  scarf.image?.dispose();
  scarf.image = scarf.surface.makeImageSnapshot();
  scarf.rows = whole;
  scarf.cloth.setShader(scarf.image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.Linear));
  return scarf.image;
}

export function freeScarf({ surface, image, bare, stitches, bobbles, button }: Scarf) {
  'worklet';
  for (const still of [...stitches, ...bobbles, button]) still.image.dispose();
  image?.dispose();
  bare?.dispose();
  surface.dispose();
}

/** Of the scarf, from its newest row: an end that hangs, twice round the neck, the other end. */
const [HANGS, WINDS] = [14, 36];
const PARTS = 2 * HANGS + WINDS;
/** Of its width, when it is worn. */
const FOLDED = 7 / STITCHES;

export type Neck = { x: number; y: number; wide: number; lean: number };

/**
 * The scarf on its way from the needles round a neck, or there. First what is behind the neck, then, once the neck is drawn, what
 * lies before it.
 */
export function drawWrapped(
  canvas: SkCanvas,
  world: World,
  scarf: Scarf,
  from: { x: number; y: number; scale: number },
  neck: Neck,
  before: boolean,
) {
  'worklet';
  const { visit = 0, sway, seconds } = world;
  const u = clamp((visit - COMES) / (WRAPPED - COMES), 0, 1);
  const at: SkPoint[] = [];
  const on: SkPoint[] = [];
  const shades: SkColor[] = [];
  const behind: boolean[] = [];
  const { wide } = neck;
  for (let n = 0; n <= PARTS; n++) {
    const s = n / PARTS;
    // its newest end goes first, and all of it flies in a bow
    const go = smoothstep(0, 1, clamp(1.8 * u - 0.8 * s, 0, 1));
    const bow = Math.sin(Math.PI * go);
    const hangX = from.x + 22 * sway * s * from.scale;
    const hangY = from.y + s * SCARF.high * from.scale;
    let x: number;
    let y: number;
    let halfX: number;
    let halfY: number;
    let light = 1;
    const first = n < HANGS;
    const winds = !first && n <= HANGS + WINDS;
    let back = false;
    if (winds) {
      const turn = (3 * Math.PI * (n - HANGS)) / WINDS;
      const along = ((n - HANGS) / WINDS - 0.5) * 1.3 * wide;
      x = neck.x + wide * 1.16 * Math.cos(turn) + neck.lean * along;
      y = neck.y - along + 0.34 * wide * Math.sin(turn);
      halfX = 0;
      halfY = 0.62 * wide;
      light = 1 - 0.55 * Math.abs(Math.cos(turn)) ** 3;
      back = Math.sin(turn) < -0.01;
    } else {
      const end = first ? (HANGS - n) / HANGS : (n - HANGS - WINDS) / HANGS;
      const side = first ? -0.42 : 0.5;
      x = neck.x + wide * (side * (1 + 0.55 * end) + 0.12 * end * Math.sin(2.3 * seconds + side));
      y = neck.y + wide * (0.5 + (first ? 3.9 : 3.1) * end);
      halfX = wide * (0.62 + 0.16 * end);
      halfY = 0.06 * wide * side;
      light = 0.74 + 0.26 * clamp(4 * end - 0.4, 0, 1);
    }
    const px = lerp(hangX, x, go) - 40 * bow * from.scale * Math.sin(3 * s);
    const py = lerp(hangY, y, go) - 70 * bow * from.scale;
    const wideX = lerp((SCARF.wide / 2) * from.scale, halfX, go);
    const wideY = halfY * go;
    at.push({ x: px - wideX, y: py - wideY }, { x: px + wideX, y: py + wideY });
    // worn, it is folded lengthwise, and all of its rows are seen in each turn
    const worn = winds ? 0.02 + 0.88 * (((1.5 * (n - HANGS)) / WINDS) % 1) : first ? (0.62 * n) / HANGS : 1 - (0.62 * (PARTS - n)) / HANGS;
    const row = lerp(s, worn, go) * SCARF.high * STITCH.detail;
    const across_ = lerp(1, FOLDED, go) * SCARF.wide * STITCH.detail;
    on.push({ x: 0, y: row }, { x: across_, y: row });
    const shade = lerp(1, light, go);
    const fold = winds ? lerp(1, 0.72, go) : 1;
    shades.push(Float32Array.of(shade, shade, shade, 1), Float32Array.of(shade * fold, shade * fold, shade * fold, 1));
    behind.push(back && go > 0.5);
  }
  const corners: number[] = [];
  const add = (start: number, end: number) => {
    for (let n = start; n < end; n++) {
      if ((behind[n] || behind[n + 1]) === before) continue;
      // once it is wound, its ends come out from under it
      if (u >= 0.99 && (n === HANGS - 1 || n === HANGS + WINDS)) continue;
      corners.push(2 * n, 2 * n + 1, 2 * n + 2, 2 * n + 1, 2 * n + 3, 2 * n + 2);
    }
  };
  add(0, HANGS);
  add(HANGS + WINDS, PARTS);
  add(HANGS, HANGS + WINDS);
  if (!corners.length) return;
  const mesh = Skia.MakeVertices(VertexMode.Triangles, at, on, joined(shades), corners);
  canvas.drawVertices(mesh, BlendMode.Modulate, scarf.cloth);
  mesh.dispose();
}
