import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRect,
  TileMode,
  VertexMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, colourShare, fill, line, newPaint, oval, shape, unsmoothed } from '@/kit/canvas/brush';
import { drawCat, paintCatShadow } from '@/kit/canvas/cat';
import { joined } from '@/kit/canvas/corners';
import { type Dusk, duskAt, newDusk } from '@/kit/canvas/dusk';
import { loadImage } from '@/kit/canvas/paint';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStamp, drawStill, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { drawHall, drawRings } from '../../shared/rooms/walls';
import type { Looks } from '../../shared/stage/useToy';
import {
  BLACK_VIEW,
  CASE,
  DAMPER,
  HAMMER,
  HAMMER_VIEW,
  KEYS,
  RAIL,
  rightSide,
  seen,
  stringEnd,
  stringX,
  VIEW,
  WHITE,
  WHITE_VIEW,
} from './looks';
import { BIRDS, BREATHES, calledKey, FOLDS, kept, type Piano, type Place, REMEMBERED } from './sim';
import { drawWeather, freeWeather, PANES, paintWeather, type WeatherArt, weatherOf } from './weather';

const COLOURS = {
  light: { near: '#A2688A', far: '#5D3650', ring: '#C994B0', shade: '#26101F', pane: '#FFEFE0', shine: 0.27, share: [1, 1, 1] },
  dark: { near: '#56334C', far: '#1A0C18', ring: '#8C5A78', shade: '#070206', pane: '#C08CB8', shine: 0.09, share: [0.66, 0.53, 0.58] },
} as const;

/** What the maker shipped, and the cat. */
const LIGHT = ['soft-piano-light', 'soft-piano-white', 'soft-piano-black', 'soft-piano-hammer', 'window-ginger'] as const;
const DARK = ['soft-piano-dark', 'soft-piano-white', 'soft-piano-black', 'soft-piano-hammer', 'window-ginger'] as const;

export type PianoArt = {
  room: Still;
  piano: Still;
  rail: { from: SkRect; to: SkRect };
  white: Still;
  black: Still;
  hammer: Still;
  plain: SkPaint;
  key: SkPaint;
  damper: Still;
  /** The shade of a neighbour that stands higher. */
  side: Still;
  deep: SkPaint;
  string: Still;
  blur: Still;
  bright: SkPaint;
  felt: SkPaint;
  /** Its thickness, seen at the lower edge. */
  edge: SkPaint;
  lid: Still;
  board: Still;
  cat: SkImage;
  catShadow: Still;
  shade: Soft;
  spark: Soft;
  dusk: Dusk;
  lamp: number;
  moon: Still;
  moonlight: SkPaint;
  weather: WeatherArt;
  bird: Still;
  /** The bird that calls, by lamp light. */
  guest: Still;
  star: Still;
  gold: Soft;
  wire: SkPaint;
};

function paintRoom(canvas: SkCanvas, { x, y, scale }: Place, area: PlayArea, dark: boolean) {
  const tones = COLOURS[dark ? 'dark' : 'light'];
  const { shade } = tones;
  drawHall(canvas, area, tones);
  canvas.translate(x, y);
  canvas.scale(scale, scale);
  drawRings(canvas, tones, { y: -40, first: 170, step: 36, flat: 0.86 });
  canvas.translate(22, 34);
  canvas.drawPath(outlinePath(1), fill(shade, 0.62, 15));
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-200, -40, 404, 246), 12, 12), fill(shade, 0.6, 13));
}

/** The outline of the case from above; from `low` on, or all of it. */
function outlinePath(low: number) {
  const path = Skia.PathBuilder.Make();
  const right = rightSide(CASE.tail);
  path.moveTo(-CASE.half, seen(40, low));
  path.lineTo(-CASE.half, seen(40, CASE.tail - 74));
  path.quadTo(-CASE.half, seen(40, CASE.tail), -CASE.half + 74, seen(40, CASE.tail));
  path.lineTo(right - 74, seen(40, CASE.tail));
  path.quadTo(right, seen(40, CASE.tail), right, seen(40, CASE.tail - 74));
  for (let z = 320; z >= low; z -= 10) path.lineTo(rightSide(z), seen(40, z));
  return path.close().detach();
}

/** The front leaf of the lid, from its hinge at the left. */
function paintLid(canvas: SkCanvas, dark: boolean) {
  const path = Skia.PathBuilder.Make();
  path.moveTo(0, 0);
  path.lineTo(0, seen(0, CASE.leaf));
  for (let z = CASE.leaf; z >= 0; z -= 8) path.lineTo(rightSide(z) + CASE.half, seen(0, z));
  const leaf = path.close().detach();
  canvas.save();
  canvas.translate(0, 5);
  canvas.drawPath(leaf, fill('#A8947F'));
  canvas.restore();
  canvas.drawPath(
    leaf,
    across(
      [0, -190],
      [380, 0],
      [
        [0, '#FBF0E2'],
        [0.5, '#F0E0CE'],
        [1, '#DCC8B4'],
      ],
    ),
  );
  canvas.drawPath(leaf, line('#FFFAF0', 2, 0.7, 0.6));
  // the window lies on the lacquer
  canvas.save();
  canvas.clipPath(leaf, 1, true);
  canvas.translate(60, -150);
  canvas.skew(-0.5, 0);
  for (const n of [0, 1])
    for (const m of [0, 1]) canvas.drawRect(Skia.XYWHRect(64 * n, 44 * m, 56, 38), fill('#FFFFFF', dark ? 0.1 : 0.34, 3));
  canvas.restore();
}

/** The board that comes down over the keys. */
function paintBoard(canvas: SkCanvas) {
  const whole = Skia.RRectXY(Skia.XYWHRect(-192, 0, 384, 167), 7, 7);
  canvas.drawRRect(
    whole,
    across(
      [0, 0],
      [0, 160],
      [
        [0, '#CDB9A6'],
        [0.1, '#EADBC9'],
        [0.8, '#F8ECDD'],
        [0.95, '#FFF8EE'],
        [1, '#C9B5A2'],
      ],
    ),
  );
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-176, 18, 352, 129), 5, 5), line('#B99A78', 1.2, 0.5));
}

/** Moonlight falls through the window on the shut lid. */
function paintMoon(canvas: SkCanvas) {
  for (const { x, y, width, height } of PANES) canvas.drawRect(Skia.XYWHRect(x, y, width, height), fill('#A9B8F4', 0.62, 3));
}

/** Somebody small on a wire, looking left. */
function paintBird(canvas: SkCanvas) {
  const ink = fill('#1E1430', 0.86, 0.5);
  canvas.drawOval(oval(0.5, -6.5, 6.2, 5.2), ink);
  canvas.drawCircle(-4.6, -11, 3.5, ink);
  canvas.drawPath(shape('M-7.6 -11.8 L-10.6 -10.4 L-7.4 -9.8 Z M4 -9 L15 -3 L13 -0.6 L3 -4 Z'), ink);
  canvas.drawLine(-1, -2, -1, 0.5, line('#1E1430', 1, 0.8));
  canvas.drawLine(2, -2, 2, 0.5, line('#1E1430', 1, 0.8));
}

/** The same one, near the lamp: a robin. */
function paintGuest(canvas: SkCanvas) {
  canvas.drawLine(-1, -2, -1.6, 1, line('#6B4630', 0.8));
  canvas.drawLine(2, -2, 1.6, 1, line('#6B4630', 0.8));
  canvas.drawPath(shape('M4 -9 L15 -4 L13.4 -1.6 L3 -4 Z'), fill('#6B5348'));
  canvas.drawOval(oval(0.5, -6.5, 6.2, 5.2), around([-2, -9], 11, [[0, '#A68872'], [0.6, '#7C6152'], [1, '#574139']])); // biome-ignore format: short
  canvas.drawOval(oval(-2.6, -5.6, 3.9, 4), around([-4, -8], 7, [[0, '#FF9A58'], [0.7, '#E2602E'], [1, '#B8431E']])); // biome-ignore format: short
  canvas.drawCircle(-4.2, -11, 3.7, around([-5.5, -12.6], 6, [[0, '#B4957E'], [1, '#6E5547']])); // biome-ignore format: short
  canvas.drawOval(oval(-5.4, -9.9, 2.3, 2.1), fill('#EE7A3E'));
  canvas.drawPath(shape('M-7.4 -11.4 L-10.6 -10.2 L-7.2 -9.9 Z'), fill('#3F2E2A'));
  canvas.drawCircle(-5.2, -11.9, 0.75, fill('#170E0C'));
  canvas.drawCircle(-5.45, -12.15, 0.24, fill('#FFFFFF'));
  canvas.drawPath(shape('M1 -9.4 C5 -9.6 8 -6.6 9.4 -4 C5.6 -2.6 1.6 -3.6 1 -9.4 Z'), fill('#5A443B', 0.9));
}

/** A star of gold paper, as teachers stick them on keys. */
function paintStar(canvas: SkCanvas) {
  const path = Skia.PathBuilder.Make();
  for (let n = 0; n < 10; n++) {
    const [turn, out] = [(n * Math.PI) / 5 - Math.PI / 2, n % 2 ? 0.46 : 1];
    if (n) path.lineTo(out * Math.cos(turn), out * Math.sin(turn));
    else path.moveTo(out * Math.cos(turn), out * Math.sin(turn));
  }
  const star = path.close().detach();
  canvas.save();
  canvas.translate(0.06, 0.1);
  canvas.drawPath(star, fill('#5A3210', 0.5, 0.06));
  canvas.restore();
  canvas.drawPath(star, around([-0.4, -0.5], 1.7, [[0, '#FFF0B0'], [0.45, '#F3B73C'], [1, '#B9761A']])); // biome-ignore format: short
}

function paintFelt(canvas: SkCanvas) {
  canvas.drawRect(Skia.XYWHRect(0, 0, 256, 64), fill('#D8394C'));
  for (let n = 0; n < 2600; n++) {
    const [x, y, turn] = [(n * 97.31) % 256, (n * 41.77) % 64, n * 2.4];
    canvas.drawLine(x, y, x + 3.4 * Math.cos(turn), y + 3.4 * Math.sin(turn), line(n % 2 ? '#FF7C86' : '#8C1428', 0.7, 0.16));
  }
}

export async function paintPiano(place: Place, { dark, area }: Looks): Promise<PianoArt> {
  const [piano, white, black, hammer, cat] = await Promise.all((dark ? DARK : LIGHT).map((name) => loadImage(artPictures[name])));
  const { shade, share } = COLOURS[dark ? 'dark' : 'light'];
  const night = () => colourShare(share[0], share[1], share[2]);
  const box = ({ x, y, width, height }: typeof VIEW) => [x, y, width, height] as const;
  const key = unsmoothed();
  if (dark) key.setColorFilter(night());
  const cloth = paintStill([0, 0, 256, 64], paintFelt, 2).image;
  const felt = newPaint();
  felt.setShader(cloth.makeShaderOptions(TileMode.Mirror, TileMode.Mirror, FilterMode.Linear, MipmapMode.Linear));
  if (dark) felt.setColorFilter(night());
  const edge = felt.copy();
  edge.setColorFilter(colourShare(0.5 * share[0], 0.36 * share[1], 0.42 * share[2]));
  const d = VIEW.detail;
  const low = VIEW.y + VIEW.height - RAIL;
  return {
    room: paintStill([0, 0, area.width, area.height], (canvas) => paintRoom(canvas, place, area, dark), 0.6),
    piano: stillOf(piano, box(VIEW)),
    rail: { from: Skia.XYWHRect(0, (RAIL - VIEW.y) * d, VIEW.width * d, low * d), to: Skia.XYWHRect(VIEW.x, RAIL, VIEW.width, low) },
    white: stillOf(white, box(WHITE_VIEW)),
    black: stillOf(black, box(BLACK_VIEW)),
    hammer: stillOf(hammer, box(HAMMER_VIEW)),
    plain: unsmoothed(),
    key,
    damper: paintStill(
      [-10, -12, 20, 26],
      (canvas) => {
        canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-6, -3, 12, 12), 2, 2), fill('#F6E9DC'));
        canvas.drawRRect(
          Skia.RRectXY(Skia.XYWHRect(-7, -9, 14, 11), 3, 3),
          across(
            [-7, -9],
            [7, 2],
            [
              [0, '#6A5260'],
              [0.3, '#45323F'],
              [1, '#251822'],
            ],
          ),
        );
        canvas.drawLine(-4.5, -7, 4, -7, line('#A88C9C', 1.2, 0.9, 0.4));
      },
      3,
    ),
    string: paintStill(
      [-3, 0, 6, 100],
      (canvas) => {
        for (const side of [-1.25, 1.25]) {
          canvas.drawLine(side + 0.5, 0, side + 0.5, 100, line('#4A2A14', 0.9, 0.45, 0.3));
          canvas.drawLine(side, 0, side, 100, line('#E9E2DC', 0.85));
        }
      },
      3,
    ),
    side: paintStill(
      [0, 0, 9, 160],
      (canvas) =>
        canvas.drawRect(
          Skia.XYWHRect(0, 0, 9, 160),
          across(
            [0, 0],
            [9, 0],
            [
              [0, shade, 0.85],
              [0.25, shade, 0.42],
              [1, shade, 0],
            ],
          ),
        ),
      2,
    ),
    deep: unsmoothed(),
    // a string that swings is a lens of light
    blur: paintStill(
      [-10, 0, 20, 100],
      (canvas) => {
        const lens = shape('M0 0 C-1 0.3 -1 0.7 0 1 C1 0.7 1 0.3 0 0 Z', 10, 100);
        canvas.drawPath(
          lens,
          across(
            [-9, 0],
            [9, 0],
            [
              [0, '#FFF8EC', 0.8],
              [0.25, '#FFF0DC', 0.34],
              [0.5, '#FFF0DC', 0.2],
              [0.75, '#FFF0DC', 0.34],
              [1, '#FFF8EC', 0.8],
            ],
          ),
        );
      },
      3,
    ),
    bright: unsmoothed(BlendMode.Plus),
    felt,
    edge,
    lid: paintStill([-4, -196, 404, 206], (canvas) => paintLid(canvas, dark), 2),
    board: paintStill([-194, -2, 388, 171], paintBoard, 2),
    cat,
    catShadow: paintCatShadow(),
    shade: newSoft(shade, 40),
    spark: newSoft('#FFD490', 40, BlendMode.Plus),
    dusk: newDusk(dark ? '#8C6A84' : '#74526A'),
    moon: paintStill([-176, -190, 352, 166], paintMoon, 1),
    moonlight: unsmoothed(BlendMode.Plus),
    weather: paintWeather(unsmoothed()),
    wire: line('#1E1430', 1.3),
    bird: paintStill([-13, -17, 30, 20], paintBird, 3),
    guest: paintStill([-13, -17, 30, 20], paintGuest, 5),
    star: paintStill([-1.2, -1.2, 2.4, 2.4], paintStar, 30),
    gold: newSoft('#FFB640', 40),
    lamp: dark ? 0.35 : 1,
  };
}

export function freePiano(art: PianoArt) {
  'worklet';
  freeWeather(art.weather);
  const { moon, bird, guest, star, gold, room, damper, side, string, blur, lid, board, catShadow, shade, spark } = art;
  for (const { image } of [
    moon,
    bird,
    guest,
    star,
    gold.spot,
    room,
    damper,
    side,
    string,
    blur,
    lid,
    board,
    catShadow,
    shade.spot,
    spark.spot,
  ])
    image.dispose();
}

function put(canvas: SkCanvas, { image, whole, place }: Still, x: number, y: number, wide: number, high: number, paint: SkPaint) {
  'worklet';
  const to = { x: x + place.x * wide, y: y + place.y * high, width: place.width * wide, height: place.height * high };
  canvas.drawImageRectOptions(image, whole, to, FilterMode.Linear, MipmapMode.Linear, paint);
}

function drawStrings(canvas: SkCanvas, piano: Piano, art: PianoArt) {
  'worklet';
  const { keys, octave } = piano;
  const start = seen(12, 24);
  for (let at = 0; at < keys.length; at++) {
    const { hammer } = keys[at];
    const [x, y] = [stringX(at), seen(-14 + 20 * hammer, HAMMER)];
    drawSoft(canvas, x + 4, seen(-14, HAMMER) + 6, 15, 0.6 * (1 - 0.5 * hammer), art.shade);
    put(canvas, art.hammer, x, y, 0.92 + 0.12 * hammer, 0.92 + 0.12 * hammer, art.key);
  }
  for (let at = 0; at < keys.length; at++) {
    const { ring, age, down } = keys[at];
    const x = stringX(at);
    const end = seen(12, stringEnd(at));
    const long = (start - end) / 100;
    put(canvas, art.string, x, end, (0.75 + 0.035 * (12 - at)) * (1 - 0.42 * octave), long, art.key);
    if (ring > 0.02) {
      art.bright.setAlphaf(Math.min(0.8, 0.3 + 0.6 * ring) * Math.min(1, 9 * ring));
      const swing = 0.95 * ring ** 0.7 * (0.8 + 0.2 * Math.cos(23 * age));
      put(canvas, art.blur, x, end, swing, long, art.bright);
      drawSoft(canvas, x, seen(12, HAMMER), 17, 0.6 * ring * Math.exp(-5 * age), art.spark);
    }
    const open = kept(piano, at) ? 0 : clamp(down * 1.4, 0, 1);
    drawSoft(canvas, x + 3 + 3 * open, seen(12, DAMPER) + 6, 11, 0.6, art.shade);
    put(canvas, art.damper, x, seen(14 + 13 * open, DAMPER), 1, 1, art.key);
  }
}

function drawKeys(canvas: SkCanvas, piano: Piano, art: PianoArt) {
  'worklet';
  const { keys } = piano;
  for (const dark of [false, true]) {
    for (let at = 0; at < keys.length; at++) {
      const { x, black } = KEYS[at];
      if (black !== dark) continue;
      const down = keys[at].down;
      if (black) {
        const shade = 1 - 0.7 * down;
        drawSoft(canvas, x + 9, 52, 26, 0.34 * shade, art.shade);
        drawSoft(canvas, x + 8, 84 - 4 * down, 20, 0.5 * shade, art.shade);
        put(canvas, art.black, x, 7 * down, 1, 1 + 0.012 * down, art.key);
        continue;
      }
      // its front sinks behind the rail, and its neighbours throw their shade on it
      put(canvas, art.white, x, 0, 1, 1 + 0.046 * down, art.key);
      if (down < 0.04) continue;
      art.deep.setAlphaf(Math.min(1, down));
      canvas.drawImageRectOptions(
        art.side.image,
        art.side.whole,
        { x: x - 0.5 * WHITE.width + 0.5, y: 0, width: 9, height: 160 },
        FilterMode.Linear,
        MipmapMode.None,
        art.deep,
      );
      canvas.drawImageRectOptions(
        art.side.image,
        art.side.whole,
        { x: x + 0.5 * WHITE.width - 3.5, y: 0, width: 3, height: 160 },
        FilterMode.Linear,
        MipmapMode.None,
        art.deep,
      );
      drawSoft(canvas, x, 176, 44, 0.5 * down, art.shade);
    }
  }
}

const TINTS = Array.from({ length: 33 }, (_, n) => {
  const t = 0.42 + 0.66 * (n / 32);
  return Float32Array.of(Math.min(1, t), Math.min(1, t), Math.min(1, t), 1);
});

/** The felt: each fold stands up as far as the cloth is pushed together. */
function drawFelt(canvas: SkCanvas, { felt, keys }: Piano, art: PianoArt) {
  'worklet';
  const rest = (8 * WHITE.width) / FOLDS;
  const [points, cloth, tints] = [[] as { x: number; y: number }[], [] as { x: number; y: number }[], [] as Float32Array[]];
  for (let n = 0; n <= FOLDS; n++) {
    const room = n ? (felt[n] - felt[n - 1]) / rest : (felt[1] - felt[0]) / rest;
    const stand = Math.sqrt(Math.max(0, 1 - room * room)) * (n % 2 ? 1 : -0.25);
    const x = felt[n];
    // it lies over what is under it
    let lift = 0;
    for (let at = 0; at < keys.length; at++)
      if (KEYS[at].black) lift = Math.max(lift, Math.exp(-(((x - KEYS[at].x) / 17) ** 2)) * (1 - keys[at].down));
    const up = 5 * stand * (0.25 + 0.75 * room) + 4 * lift;
    const sag = 0.7 * Math.sin(0.5 * n);
    points.push({ x, y: 4 - up }, { x: x + 2.5 * stand, y: 45 - 0.7 * up + sag });
    cloth.push({ x: 2 * n * rest, y: 6 }, { x: 2 * n * rest, y: 110 });
    const light = Math.round(32 * clamp(0.72 + (n % 2 ? 0.24 : -0.4) * (1 - room) + 0.07 * Math.sin(0.7 * n) + 0.06 * lift, 0, 1));
    tints.push(TINTS[light], TINTS[Math.max(0, light - 3)]);
  }
  const wide = felt[FOLDS] - felt[0];
  canvas.save();
  canvas.translate((felt[0] + felt[FOLDS]) / 2 + 4, 44);
  canvas.scale(wide / 150, 0.2);
  drawSoft(canvas, 0, 0, 92, 0.9, art.shade);
  canvas.restore();
  const mesh = Skia.MakeVertices(VertexMode.TriangleStrip, points, cloth, joined(tints));
  canvas.save();
  canvas.translate(0.6, 2.6);
  canvas.drawVertices(mesh, BlendMode.Modulate, art.edge);
  canvas.restore();
  canvas.drawVertices(mesh, BlendMode.Modulate, art.felt);
  mesh.dispose();
}

/** The key that an old tune waits for is warm, and a small star stands on it. */
function drawCalled(canvas: SkCanvas, piano: Piano, art: PianoArt) {
  'worklet';
  const called = calledKey(piano);
  if (called === undefined) return;
  const { x, black } = KEYS[called];
  const y = (black ? 74 : 128) + 4 * piano.keys[called].down;
  const breath = piano.still ? 1 : 0.85 + 0.15 * Math.cos(2.4 * piano.quiet);
  drawSoft(canvas, x, y, 44, 0.85 * breath, art.gold);
  drawStamp(canvas, art.star, x, y, 8.5, art.plain);
}

/** Somebody small hops from key to key, and they go down under it. */
function drawCaller(canvas: SkCanvas, { caller, keys, still, time }: Piano, art: PianoArt) {
  'worklet';
  if (!caller.here) return;
  const { from, at, hop, sings, verse } = caller;
  const t = still ? 1 : smoothstep(0, 1, hop);
  const x = lerp(KEYS[from].x, KEYS[at].x, t);
  const up = still ? 0 : 34 * Math.sin(Math.PI * hop) + (!sings && verse > 0 ? 3 * Math.max(0, Math.sin(2 * time) - 0.8) : 0);
  const y = 134 + 4 * keys[at].down;
  drawSoft(canvas, x + 4, y + 2, 20 - 0.2 * up, 0.55, art.shade);
  drawStamp(canvas, art.guest, x, y - up, 2.2, art.plain);
}

/** A leaf that turns about the left side of the case, like a page. */
function drawLid(canvas: SkCanvas, { lid }: Piano, art: PianoArt) {
  'worklet';
  const t = smoothstep(0, 0.62, lid);
  if (t > 0) {
    const turn = lerp(1.85, 0, t);
    const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
    // its shade runs ahead of it
    canvas.save();
    canvas.translate(lerp(-230, 0, t), seen(10, 120));
    canvas.scale(1.1, 0.62);
    drawSoft(canvas, 0, 0, 240, 0.7 * t, art.shade);
    canvas.restore();
    canvas.save();
    canvas.translate(-CASE.half, seen(44, 0));
    canvas.concat([cos, 0, 0, -0.6 * sin, 1, 0, 0, 0, 1]);
    drawStill(canvas, art.lid, art.key);
    canvas.restore();
  }
  const down = smoothstep(0.58, 1, lid);
  if (down <= 0) return;
  canvas.save();
  canvas.translate(0, -6);
  canvas.scale(1, down * (1 + 0.28 * Math.sin(Math.PI * down)));
  drawStill(canvas, art.board, art.key);
  canvas.restore();
}

/** On the wires, and between them: a black key sits where its lower neighbour does. */
const STAVE = [0, 0, 1, 1, 2, 3, 3, 4, 4, 5, 5, 6, 7];

/** My last notes sit on the wires, and their shade falls on the lid. */
function drawBirds(canvas: SkCanvas, { lid, notes, time, rested, sang, still, caller }: Piano, art: PianoArt) {
  'worklet';
  const light = smoothstep(0.8, 1, lid);
  if (light <= 0) return;
  canvas.save();
  canvas.skew(-0.2, 0);
  canvas.translate(-14, 0);
  art.moonlight.setAlphaf(0.62 * light);
  drawStill(canvas, art.moon, art.moonlight);
  if (lid === 1) drawWeather(canvas, notes, rested, still, art.weather);
  // In the wind the wires swing, with all who sit on them.
  if (!still && weatherOf(notes) === 'leaves')
    canvas.translate(0, 2.4 * Math.sin(2.4 * rested) * (1 - smoothstep(BREATHES - 5, BREATHES, rested)));
  art.wire.setAlphaf(0.5 * light);
  for (let n = 0; n < 5; n++) canvas.drawLine(-166, BIRDS.y - n * BIRDS.wire, 125, BIRDS.y - n * BIRDS.wire - 3, art.wire);
  for (let n = 0; n < notes.length; n++) {
    const here = smoothstep(0, 0.5, rested - 0.6 - 0.45 * n);
    if (here <= 0) continue;
    const step = STAVE[notes[n].note];
    const x = BIRDS.x + BIRDS.step * n;
    // It hops now and then, and whenever it sings.
    const hop = still
      ? 0
      : Math.max(0, Math.sin(0.8 * time + 2.1 * n) - 0.97) * 90 + 9 * Math.abs(Math.sin(9 * sang[n])) * Math.exp(-3 * sang[n]);
    art.plain.setAlphaf(here);
    // Whoever was answered stays for the night.
    const guest = caller.verse > 0 && n === notes.length - 1;
    drawStamp(
      canvas,
      guest ? art.guest : art.bird,
      x,
      BIRDS.y - (step / 2) * BIRDS.wire - (still ? 0 : 26 * (1 - here)) - hop,
      1.15,
      art.plain,
    );
  }
  art.plain.setAlphaf(1);
  canvas.restore();
}

/** Where the shade of a wire falls on the tail of the piano, in front of the cat. */
const LEDGE = { x: -166, step: 35, y: seen(46, 244) };

/** While I play, a bird comes to the wire outside for each note, and hops when its string sounds. In the evening they are all there. */
function drawListeners(canvas: SkCanvas, { notes, heard, keys, quiet, lid, still }: Piano, art: PianoArt) {
  'worklet';
  const seenAt = 0.42 * (1 - smoothstep(0, 0.4, lid));
  if (seenAt === 0 || notes.length === 0) return;
  art.wire.setAlphaf(0.6 * seenAt * Math.min(1, heard / 3));
  canvas.drawLine(LEDGE.x - 20, LEDGE.y + 2, LEDGE.x + 7.6 * LEDGE.step, LEDGE.y - 2, art.wire);
  for (let n = 0; n < notes.length; n++) {
    // Whoever is new takes the place of the one that has flown.
    const place = (heard - notes.length + n) % REMEMBERED;
    const here = n === notes.length - 1 && !still ? smoothstep(0, 0.45, quiet) : 1;
    const { ring, age } = keys[notes[n].note];
    const hop = still ? 0 : 7 * Math.min(1, 1.6 * ring) * Math.abs(Math.sin(8 * age));
    art.plain.setAlphaf(seenAt * here);
    drawStamp(canvas, art.bird, LEDGE.x + LEDGE.step * place + 24 * (1 - here), LEDGE.y - 30 * (1 - here) - hop, 1.05, art.plain);
  }
  art.plain.setAlphaf(1);
}

const MOST_STARS = 11;

/** What was played to its end shines on the shut board, the newest one last. */
function drawStars(canvas: SkCanvas, { stars, lid, rested, still }: Piano, art: PianoArt) {
  'worklet';
  if (lid < 1) return;
  const count = Math.min(MOST_STARS, stars);
  for (let n = 0; n < count; n++) {
    const here = still ? 1 : smoothstep(0, 0.5, rested - 0.3 - 0.12 * n);
    const x = 30 * (n - (count - 1) / 2);
    drawSoft(canvas, x, 74, 30, 0.5 * here, art.gold);
    art.plain.setAlphaf(here);
    drawStamp(canvas, art.star, x, 74, 9 + 5 * Math.sin(Math.PI * here), art.plain);
  }
  art.plain.setAlphaf(1);
}

export function drawPiano(canvas: SkCanvas, piano: Piano, area: PlayArea, art: PianoArt) {
  'worklet';
  const { place } = piano;
  const { plain, dusk, lamp } = art;
  plain.setAlphaf(1);
  drawStill(canvas, art.room, plain);
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  drawStill(canvas, art.piano, plain);
  if (piano.lid < 1) {
    drawListeners(canvas, piano, art);
    drawStrings(canvas, piano, art);
    drawKeys(canvas, piano, art);
    drawFelt(canvas, piano, art);
    drawCalled(canvas, piano, art);
    drawCaller(canvas, piano, art);
    canvas.drawImageRectOptions(art.piano.image, art.rail.from, art.rail.to, FilterMode.Linear, MipmapMode.Linear, plain);
  }
  drawLid(canvas, piano, art);
  canvas.restore();
  if (piano.dim > 0) {
    canvas.drawRect({ x: 0, y: 0, width: area.width, height: area.height }, duskAt(dusk, piano.dim));
  }
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  drawBirds(canvas, piano, art);
  drawStars(canvas, piano, art);
  // One lamp stays on for the cat.
  drawSoft(canvas, -70, seen(46, 320), 330, 0.3 * piano.dim, art.spark);
  drawSoft(canvas, -60, seen(46, 330), 150, 0.26 * piano.dim, art.spark);
  drawCat(
    canvas,
    {
      catX: -46,
      base: seen(46, 296),
      catK: 0.98,
      lampK: lerp(lamp, 0.75, piano.dim),
      breath: piano.breath,
      purr: piano.purr,
      tail: piano.tail,
      twitch: piano.twitch,
      t: piano.time,
    },
    art.cat,
    art.catShadow,
  );
  canvas.restore();
}
