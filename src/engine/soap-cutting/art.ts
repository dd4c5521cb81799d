import {
  BlendMode,
  ClipOp,
  FilterMode,
  MipmapMode,
  PointMode,
  type SkCanvas,
  type SkColorFilter,
  type SkImage,
  Skia,
  type SkPaint,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { line, newPaint } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage, paintImage } from '@/kit/canvas/paint';
import { drawStamp, drawStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { BACK, BAR, COLUMNS, curlSize } from './bar';
import { DISH, THING_PIXELS, THINGS_IN_ROW } from './looks';
import { layRoom, paintBarShade, paintBlade, paintBubble, paintHandle, paintShelf, paintWall, type Shelves, shelfPlace } from './room';
import { dress, type Skins, type SoapWorld } from './skins';
import { COLOURS, newSlabPainter, type SlabPainter } from './slab';
import { THINGS } from './things';
import { ARRIVE_SECONDS, BUBBLE_SECONDS, SHELVE_SECONDS, THING } from './world';

export type SoapArt = {
  wall: Still;
  shelf: Still;
  shelves: Shelves;
  dish: Still;
  things: SkImage;
  /** Each thing as a blurred shadow in the soap. */
  hidden: SkImage;
  barShade: Still;
  blades: [toLeft: Still, toRight: Still];
  handles: [toLeft: Still, toRight: Still];
  slabs: SlabPainter;
  /** Two tones of each soap. */
  crumbs: SkPaint[][];
  bubble: Still;
  over: SkPaint;
  glaze: SkPaint;
  /** What the second round of things is made of. */
  gold: SkPaint;
  inner: SkPaint;
  plain: SkPaint;
  shade: SkPaint;
  glow: SkPaint;
  rim: SkPaint;
  guide: SkPaint;
  slit: SkPaint;
  dim?: SkColorFilter;
};

const EVENING = [0.78, 0.8, 0.92] as const;
const EVENING_DISH = [0.7, 0.67, 0.79] as const;
const HIDDEN = 56;

const matrix = (rows: number[]) => Skia.ColorFilter.MakeMatrix(rows);
const dimmer = ([red, green, blue]: readonly [number, number, number], less = 0) =>
  matrix([red, 0, 0, 0, -less, 0, green, 0, 0, -less, 0, 0, blue, 0, -less, 0, 0, 0, 1, 0]);

export async function paintSoap(area: PlayArea, top: number, dark: boolean): Promise<SoapArt> {
  const names = ['soap-things', 'soap-dish', 'soap-inside'] as const;
  const [things, dish, inside] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const { place, shelves } = layRoom(area, top);
  const dim = dark ? dimmer(EVENING) : undefined;
  const glaze = newPaint();
  if (dark) glaze.setColorFilter(dimmer(EVENING_DISH, 0.21));
  const over = newPaint();
  const gold = newPaint();
  gold.setColorFilter(matrix([0.45, 0.5, 0.15, 0, 0.06, 0.33, 0.42, 0.12, 0, 0.01, 0.12, 0.18, 0.08, 0, 0, 0, 0, 0, 1, 0]));
  const inner = newPaint();
  inner.setColorFilter(matrix([0, 0, 0, 0, 0.3, 0, 0, 0, 0, 0.07, 0, 0, 0, 0, 0.24, 0, 0, 0, 1, 0]));
  inner.setImageFilter(Skia.ImageFilter.MakeBlur(1.4, 1.4, TileMode.Decal, null));
  if (dim) over.setColorFilter(dim);
  const whole = Skia.XYWHRect(0, 0, dish.width(), dish.height());
  const rows = Math.ceil(THINGS.length / THINGS_IN_ROW);
  return {
    wall: paintWall(area, place, dark),
    shelf: paintShelf(shelves, dark),
    shelves,
    dish: { image: dish, whole, place: Skia.XYWHRect(BAR.long / 2 + 14 - DISH.x, 16 - DISH.y, DISH.width, DISH.height) },
    things,
    hidden: paintImage(THINGS_IN_ROW * HIDDEN, rows * HIDDEN, (canvas) => {
      const small = Skia.XYWHRect(0, 0, THINGS_IN_ROW * HIDDEN, rows * HIDDEN);
      const all = Skia.XYWHRect(0, 0, things.width(), things.height());
      canvas.drawImageRectOptions(things, all, small, FilterMode.Linear, MipmapMode.Linear, inner);
    }),
    barShade: paintBarShade(),
    blades: [paintBlade(-1), paintBlade(1)],
    handles: [paintHandle(-1), paintHandle(1)],
    slabs: newSlabPainter(inside),
    crumbs: COLOURS.map(([, [deep, pale]]) => [line(deep, 3.4), line(pale, 2.6)]),
    bubble: paintBubble(),
    over,
    glaze,
    gold,
    inner: newPaint(),
    plain: newPaint(),
    shade: softLight('#40225F'),
    glow: softLight('#FFF4DA'),
    rim: line('#FFFFFF', 1.8, 0.42),
    guide: line('#FFFFFF', 1.4, 0.9),
    slit: line('#5E1F4C', 1.7, 0.5),
    dim,
  };
}

export function freeSoap({ wall, shelf, dish, things, hidden, barShade, bubble, blades, handles, slabs }: SoapArt) {
  'worklet';
  for (const still of [wall, shelf, dish, barShade, bubble, ...blades, ...handles]) still.image.dispose();
  things.dispose();
  slabs.patterns.dispose();
  hidden.dispose();
}

function drawThing(canvas: SkCanvas, image: SkImage, thing: number, pixels: number, x: number, y: number, size: number, paint: SkPaint) {
  'worklet';
  const from = { x: (thing % THINGS_IN_ROW) * pixels, y: Math.floor(thing / THINGS_IN_ROW) * pixels, width: pixels, height: pixels };
  const place = { x: x - size / 2, y: y - size / 2, width: size, height: size };
  canvas.drawImageRectOptions(image, from, place, FilterMode.Linear, MipmapMode.Linear, paint);
}

/** Curls shrink a little as they fall away from the eye. */
const LYING = 0.66;

function drawCurl(canvas: SkCanvas, { curl, mesh }: Skins['curls'][number], paint: SkPaint, art: SoapArt) {
  'worklet';
  const restY = curl.fall?.restY ?? curl.y;
  const air = clamp((curl.y - restY) / 160, 0, 1);
  const scale = LYING + (1 - LYING) * air;
  const size = curlSize(curl) * scale;
  canvas.save();
  canvas.translate(curl.x + 9, -restY - 6);
  canvas.scale(1, 0.6);
  drawLight(canvas, 0, 0, size * 2.1, 0.62 * (1 - air), art.shade);
  canvas.restore();
  canvas.save();
  canvas.translate(curl.x, -curl.y);
  canvas.rotate((curl.turn * 180) / Math.PI, 0, -size);
  canvas.scale(scale, scale);
  canvas.drawVertices(mesh, BlendMode.Modulate, paint);
  canvas.restore();
}

/** Over the top and down the front; its left side catches the light. */
function drawSlit(canvas: SkCanvas, x: number, high: number, level: number, { slit, rim }: SoapArt) {
  'worklet';
  if (level > high - 1) return;
  canvas.drawLine(x, -high, x + BACK.x, BACK.y - high, slit);
  canvas.drawLine(x, -high, x, -level, slit);
  canvas.drawLine(x - 1.6, -high, x - 1.6, -level - 2, rim);
}

/** The bar with what it hides: a shadow in the soap, solid where the soap is gone. */
function drawBar(canvas: SkCanvas, { skins, heights, slits, bar, phase, aim, knife }: SoapWorld, paint: SkPaint, art: SoapArt) {
  'worklet';
  const lowest = Math.min(...heights);
  drawStill(canvas, art.barShade, art.over);
  for (const piece of skins.pieces) if (piece) canvas.drawVertices(piece, BlendMode.Modulate, paint);
  const rim = Skia.PathBuilder.Make();
  const bare = Skia.PathBuilder.Make();
  rim.moveTo(1, -heights[0]);
  bare.moveTo(-40, -BAR.high - 90);
  for (let i = 0; i <= COLUMNS; i++) {
    if (i) rim.lineTo(i * BAR.step, -heights[i]);
    bare.lineTo(i * BAR.step + BACK.x * 0.45, -heights[i] + BACK.y * 0.45);
  }
  bare.lineTo(BAR.long + 50, -BAR.high - 90).close();
  const edge = rim.detach();
  if (phase !== 'freeing') canvas.drawPath(edge, art.rim);
  edge.dispose();
  for (const { column, level } of slits) drawSlit(canvas, column * BAR.step, heights[column], level, art);

  const thing = bar % THINGS.length;
  const x = BAR.long / 2 + BACK.x * 0.45;
  const y = -THING.middle + BACK.y * 0.45;
  art.inner.setAlphaf(0.27 * smoothstep(BAR.high - 14, BAR.high - 62, lowest));
  if (phase === 'cutting') drawThing(canvas, art.hidden, thing, HIDDEN, x, y, THING.size, art.inner);
  const open = bare.detach();
  canvas.save();
  canvas.clipPath(open, ClipOp.Intersect, true);
  drawThing(canvas, art.things, thing, THING_PIXELS, x, y, THING.size, bar < THINGS.length ? art.over : art.gold);
  canvas.restore();
  open.dispose();
  if (aim === undefined) return;
  canvas.drawLine(2, -knife.y, BAR.long - 1, -knife.y, art.guide);
}

function drawCrumbs(canvas: SkCanvas, { crumbs, bar }: SoapWorld, art: SoapArt) {
  'worklet';
  const [dark, pale] = art.crumbs[bar % art.crumbs.length];
  for (const [n, paint] of [dark, pale].entries()) {
    const points = crumbs.filter((_, i) => i % 2 === n).map(({ x, y }) => ({ x, y: -y }));
    if (points.length) canvas.drawPoints(PointMode.Points, points, paint);
  }
}

/** A blade that is pressed down goes into the soap the way it leans; its handle stays in front. */
function drawPressed(canvas: SkCanvas, x: number, high: number, depth: number, art: SoapArt) {
  'worklet';
  const seen = Skia.PathBuilder.Make()
    .moveTo(x - 3 * BACK.x, -high - 3 * BACK.y)
    .lineTo(x + 4 * BACK.x, -high + 4 * BACK.y)
    .lineTo(x - 300, -high + 4 * BACK.y)
    .lineTo(x - 300, -high - 3 * BACK.y)
    .close()
    .detach();
  const sunk = 46 * (1 - Math.exp(-depth / 60));
  canvas.save();
  canvas.clipPath(seen, ClipOp.Intersect, true);
  canvas.translate(x + sunk * 0.95, -high + sunk * 0.34);
  drawStill(canvas, art.blades[1], art.over);
  canvas.restore();
  canvas.save();
  canvas.translate(x + sunk * 0.95, -high + sunk * 0.34);
  drawStill(canvas, art.handles[1], art.over);
  canvas.restore();
  seen.dispose();
}

function drawKnife(canvas: SkCanvas, { knife, curl, skins, slit, heights }: SoapWorld, paint: SkPaint, art: SoapArt) {
  'worklet';
  const { x, y, lift, way } = knife;
  if (slit) return drawPressed(canvas, x, heights[slit.column], heights[slit.column] - y, art);
  if (x > 0 && x < BAR.long) {
    canvas.save();
    canvas.translate(x - 8 * way, -y - 14);
    canvas.scale(1, 0.62);
    drawLight(canvas, 0, 0, 62, 0.34, art.shade);
    canvas.restore();
  }
  canvas.save();
  canvas.translate(x, -y - lift);
  const skin = skins.curls.find((one) => one.curl === curl);
  drawStill(canvas, art.blades[way < 0 ? 0 : 1], art.over);
  drawStill(canvas, art.handles[way < 0 ? 0 : 1], art.over);
  if (skin && curl) {
    if (curl.flat) canvas.translate(((curl.first + curl.last) / 2) * BAR.step - x, lift - 2);
    else canvas.translate(way * curlSize(curl) * 0.55, -curl.thick * 0.1);
    canvas.drawVertices(skin.mesh, BlendMode.Modulate, paint);
  }
  canvas.restore();
}

/** It rises out of the curls, and goes to its place on the shelf. */
function drawFree(canvas: SkCanvas, { bar, phase, since, place, still }: SoapWorld, art: SoapArt) {
  'worklet';
  const thing = bar % THINGS.length;
  const up = phase === 'free' && !still ? smoothstep(0, 0.7, since) : 1;
  const going = phase === 'shelving' ? smoothstep(0, SHELVE_SECONDS, since) : 0;
  const { scale } = place;
  const home = shelfPlace(art.shelves, thing);
  const size = lerp(THING.size * scale * (1 + 0.12 * up), art.shelves.size * 0.92, going);
  const x = lerp(place.x + (BAR.long / 2 + BACK.x * 0.45) * scale, home.x, going);
  const fromY = place.y + (-THING.middle + BACK.y * 0.45 - 34 * up) * scale;
  const y = lerp(fromY, home.y - art.shelves.size * 0.46, going) - 40 * Math.sin(Math.PI * going);
  drawLight(canvas, x, y, size * 1.25, 0.95 * up * (1 - going), art.glow);
  drawThing(canvas, art.things, thing, THING_PIXELS, x, y, size, bar < THINGS.length ? art.over : art.gold);
}

/** They come out from under the curls, and each bursts somewhere on its way up. */
function drawBubbles(canvas: SkCanvas, { bubbling, place }: SoapWorld, art: SoapArt) {
  'worklet';
  for (let i = 0; i < 13; i++) {
    const lasts = 1.8 + 2.2 * hash01(i + 0.4);
    const t = (bubbling - 0.9 * hash01(i + 7)) / lasts;
    if (t <= 0 || t >= 1) continue;
    const size = (7 + 17 * hash01(i + 3) ** 2) * Math.min(1, 5 * t) * (t > 0.97 ? 1.15 : 1);
    const x = BAR.long / 2 + 290 * (hash01(i + 11) - 0.5) + 9 * Math.sin(3 * t + i) * t;
    const y = -10 - (150 + 170 * hash01(i + 5)) * t;
    art.plain.setAlphaf(t > 0.97 ? 0.4 : 1);
    drawStamp(canvas, art.bubble, place.x + x * place.scale, place.y + y * place.scale, size * place.scale, art.plain);
  }
  art.plain.setAlphaf(1);
}

function drawShelves(canvas: SkCanvas, bar: number, art: SoapArt) {
  'worklet';
  const { shelves, shelf, things, over, gold, plain } = art;
  const full = Math.min(bar, THINGS.length);
  for (let row = 0; row * shelves.inRow < Math.max(1, Math.min(bar + 1, THINGS.length)); row++) {
    canvas.save();
    canvas.translate(shelves.x, shelves.y + row * shelves.gap + shelves.size);
    drawStill(canvas, shelf, plain);
    canvas.restore();
  }
  for (let thing = 0; thing < full; thing++) {
    const { x, y } = shelfPlace(shelves, thing);
    const paint = thing + THINGS.length < bar ? gold : over;
    drawThing(canvas, things, thing, THING_PIXELS, x, y - shelves.size * 0.46, shelves.size * 0.92, paint);
  }
}

export function drawSoap(canvas: SkCanvas, soap: SoapWorld, _: PlayArea, art: SoapArt) {
  'worklet';
  const { place, phase, since, skins, curl, still } = soap;
  dress(soap, art.slabs, art.dim);
  canvas.drawImageRectOptions(art.wall.image, art.wall.whole, art.wall.place, FilterMode.Linear, MipmapMode.None, art.plain);
  drawShelves(canvas, soap.bar, art);
  const paint = skins.slab?.paint;
  if (!paint) return;
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  drawStill(canvas, art.dish, art.glaze);
  if (phase === 'arriving') {
    const fall = still ? 0 : 1 - (since / ARRIVE_SECONDS) ** 2;
    canvas.translate(0, -520 * Math.max(0, fall));
  }
  if (phase !== 'free' && phase !== 'shelving') {
    drawBar(canvas, soap, paint, art);
    if (phase === 'cutting') drawKnife(canvas, soap, paint, art);
  }
  const lying = skins.curls.filter((skin) => skin.curl !== curl);
  lying.sort((a, b) => (b.curl.fall?.restY ?? b.curl.y) - (a.curl.fall?.restY ?? a.curl.y));
  if (phase === 'shelving') {
    art.inner.setAlphaf(1 - smoothstep(0.1, 0.8, since / SHELVE_SECONDS));
    canvas.saveLayer(art.inner);
  }
  drawCrumbs(canvas, soap, art);
  for (const skin of lying) drawCurl(canvas, skin, paint, art);
  if (phase === 'shelving') canvas.restore();
  canvas.restore();
  if (phase === 'free' || phase === 'shelving') drawFree(canvas, soap, art);
  if (soap.bubbling < BUBBLE_SECONDS) drawBubbles(canvas, soap, art);
}
