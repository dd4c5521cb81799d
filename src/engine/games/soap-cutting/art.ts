import {
  BlendMode,
  ClipOp,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkColorFilter,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRect,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { fill, line, newPaint } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage, paintImage } from '@/kit/canvas/paint';
import { drawStamp, drawStill, paintStill, SHARP, type Still, stillOf } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { shimmerAfter } from '../../shared/rest/shimmer';
import type { Looks } from '../../shared/stage/useToy';
import { BACK, BAR, COLUMNS, curlSize } from './bar';
import { DISH, THING_PIXELS, THINGS_IN_ROW } from './looks';
import { CRUMB, openingOf, toneOf } from './meshes';
import { type Layout, paintBarShade, paintBlade, paintBubble, paintHandle, paintShelf, paintWall, type Shelves, shelfPlace } from './room';
import { dress, type Skins, type SoapWorld } from './skins';
import { COLOURS, newSlabPainter, type SlabPainter } from './slab';
import { THINGS } from './things';
import { ARRIVE_SECONDS, BUBBLE_SECONDS, type Place, SHELVE_SECONDS, THING, TUGS } from './world';

export type SoapArt = {
  wall: SkImage;
  /** The parts of the wall that are seen around the table: in its picture, and in the window. */
  bare: (readonly [SkRect, SkRect])[];
  shelf: Still;
  shelves: Shelves;
  /** The dish with the wall behind it. */
  table: Still;
  things: SkImage;
  /** Each thing as a blurred shadow in the soap. */
  hidden: SkImage;
  barShade: Still;
  blades: [toLeft: Still, toRight: Still];
  handles: [toLeft: Still, toRight: Still];
  slabs: SlabPainter;
  /** Two of each soap, for its crumbs. */
  tones: SkPaint[][];
  bubble: Still;
  over: SkPaint;
  /** What the second round of things is made of. */
  gold: SkPaint;
  inner: SkPaint;
  plain: SkPaint;
  shade: SkPaint;
  glow: SkPaint;
  /** Light that has gone through thin soap. */
  through: SkPaint;
  rim: SkPaint;
  white: SkPaint;
  guide: SkPaint;
  /** An edge that a slit leaves, towards the light. */
  lit: SkPaint;
  dim?: SkColorFilter;
};

const EVENING = [0.78, 0.8, 0.92] as const;
const EVENING_DISH = [0.7, 0.67, 0.79] as const;
const HIDDEN = 56;

const matrix = (rows: number[]) => Skia.ColorFilter.MakeMatrix(rows);
const dimmer = ([red, green, blue]: readonly [number, number, number], less = 0) =>
  matrix([red, 0, 0, 0, -less, 0, green, 0, 0, -less, 0, 0, blue, 0, -less, 0, 0, 0, 1, 0]);

/** Strips of the wall reach so far under the table. */
const UNDER = 2;

/** The dish is a third of the window: painted onto its part of the wall, it is not filled twice in each frame. */
function layTable(wall: Still, dish: SkImage, { x, y, scale }: Place, { width, height }: PlayArea, dark: boolean) {
  const glaze = newPaint();
  if (dark) glaze.setColorFilter(dimmer(EVENING_DISH, 0.21));
  const corner = [BAR.long / 2 + 14 - DISH.x, 16 - DISH.y];
  const left = Math.max(0, Math.floor(x + corner[0] * scale));
  const top = Math.floor(y + corner[1] * scale);
  const right = Math.min(width, Math.ceil(x + (corner[0] + DISH.width) * scale));
  const bottom = Math.min(height, Math.ceil(y + (corner[1] + DISH.height) * scale));
  const table = paintStill(
    [left, top, right - left, bottom - top],
    (canvas) => {
      drawStill(canvas, wall, newPaint());
      canvas.translate(x, y);
      canvas.scale(scale, scale);
      drawStill(canvas, stillOf(dish, [corner[0], corner[1], DISH.width, DISH.height]), glaze);
    },
    Math.min(SHARP, 1.5), // glaze is smooth
  );
  dish.dispose();
  const detail = wall.whole.width / wall.place.width;
  const bare = [
    [0, 0, width, top + UNDER],
    [0, bottom - UNDER, width, height - bottom + UNDER],
    [0, top, left && left + UNDER, bottom - top],
    [right - UNDER, top, right < width ? width - right + UNDER : 0, bottom - top],
  ].filter(([, , wide, high]) => wide > 0 && high > 0);
  return {
    table,
    bare: bare.map(([x0, y0, wide, high]) => {
      const from = [x0, y0, wide, high].map((side) => side * detail);
      return [Skia.XYWHRect(from[0], from[1], from[2], from[3]), Skia.XYWHRect(x0, y0, wide, high)] as const;
    }),
  };
}

export async function paintSoap({ place, shelves }: Layout, { area, dark }: Looks): Promise<SoapArt> {
  const names = ['soap-things', 'soap-dish', 'soap-inside'] as const;
  const [things, dish, inside] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const dim = dark ? dimmer(EVENING) : undefined;
  const wall = paintWall(area, place, dark);
  const over = newPaint();
  const gold = newPaint();
  gold.setColorFilter(matrix([0.45, 0.5, 0.15, 0, 0.06, 0.33, 0.42, 0.12, 0, 0.01, 0.12, 0.18, 0.08, 0, 0, 0, 0, 0, 1, 0]));
  const inner = newPaint();
  inner.setColorFilter(matrix([0, 0, 0, 0, 0.3, 0, 0, 0, 0, 0.07, 0, 0, 0, 0, 0.24, 0, 0, 0, 1, 0]));
  inner.setImageFilter(Skia.ImageFilter.MakeBlur(1.4, 1.4, TileMode.Decal, null));
  const white = fill('#FFFFFF');
  const tones = COLOURS.map(([, [deep, pale]]) => [fill(deep), fill(pale)]);
  if (dim) for (const paint of [over, white, ...tones.flat()]) paint.setColorFilter(dim);
  const rows = Math.ceil(THINGS.length / THINGS_IN_ROW);
  return {
    wall: wall.image,
    ...layTable(wall, dish, place, area, dark),
    shelf: paintShelf(shelves, dark),
    shelves,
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
    tones,
    bubble: paintBubble(),
    over,
    gold,
    inner: newPaint(),
    plain: newPaint(),
    shade: softLight('#40225F'),
    glow: softLight('#FFF4DA'),
    through: softLight('#FFEFC4', undefined, BlendMode.Overlay),
    rim: fill('#FFFFFF', 0.42),
    white,
    guide: line('#FFFFFF', 1.4, 0.9),
    lit: line('#FFFFFF', 1.1, 0.4),
    dim,
  };
}

export function freeSoap({ wall, shelf, table, things, hidden, barShade, bubble, blades, handles, slabs }: SoapArt) {
  'worklet';
  for (const still of [shelf, table, barShade, bubble, ...blades, ...handles]) still.image.dispose();
  wall.dispose();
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

/** How far what is inside leans, in degrees: after a tug, or because it is loose and nobody pulls. */
function wriggle({ tugged, idle, loose, still }: SoapWorld) {
  'worklet';
  if (still) return 0;
  const left = Math.max(0, 1 - tugged / TUGS);
  return 7 * left * Math.sin(38 * tugged) + (loose ? 5 * shimmerAfter(idle) * Math.sin(11 * idle) : 0);
}

/** The bar with what it hides: a shadow in the soap, solid where the soap is gone. */
function drawBar(canvas: SkCanvas, soap: SoapWorld, paint: SkPaint, art: SoapArt) {
  'worklet';
  const { skins, heights, bar, phase, aim, knife } = soap;
  const lowest = Math.min(...heights);
  drawStill(canvas, art.barShade, art.over);
  for (const piece of skins.pieces) if (piece) canvas.drawVertices(piece, BlendMode.Modulate, paint);
  if (skins.rim && phase !== 'freeing') canvas.drawVertices(skins.rim, BlendMode.Modulate, art.rim);
  for (const { mesh, slit } of skins.slits) {
    canvas.drawVertices(mesh, BlendMode.Modulate, paint);
    const wide = openingOf(slit, heights[slit.column]);
    const [x, y] = [slit.column * BAR.step + wide, -heights[slit.column]];
    canvas.drawLine(x, y, x + BACK.x, y + BACK.y, art.lit);
    canvas.drawLine(x, y, x - 0.6 * wide * slit.apart, -slit.level, art.lit);
  }

  const thing = bar % THINGS.length;
  const x = BAR.long / 2 + BACK.x * 0.45;
  const y = -THING.middle + BACK.y * 0.45;
  const through = 0.27 * smoothstep(BAR.high - 14, BAR.high - 62, lowest);
  art.inner.setAlphaf(through);
  if (phase === 'cutting' && through > 0) drawThing(canvas, art.hidden, thing, HIDDEN, x, y, THING.size, art.inner);
  if (lowest < THING.middle + THING.size / 2) {
    const bare = Skia.PathBuilder.Make();
    bare.moveTo(-40, -BAR.high - 90);
    for (let i = 0; i <= COLUMNS; i++) bare.lineTo(i * BAR.step + BACK.x * 0.45, -heights[i] + BACK.y * 0.45);
    const open = bare
      .lineTo(BAR.long + 50, -BAR.high - 90)
      .close()
      .detach();
    canvas.save();
    canvas.clipPath(open, ClipOp.Intersect, true);
    canvas.rotate(wriggle(soap), x, 0);
    drawThing(canvas, art.things, thing, THING_PIXELS, x, y, THING.size, bar < THINGS.length ? art.over : art.gold);
    canvas.restore();
    open.dispose();
  }
  if (aim === undefined) return;
  canvas.drawLine(2, -knife.y, BAR.long - 1, -knife.y, art.guide);
}

/** Those that lie there are one mesh; only a few fall at a time. */
function drawCrumbs(canvas: SkCanvas, { crumbs, bar, skins }: SoapWorld, { tones, white }: SoapArt) {
  'worklet';
  if (skins.crumbs) canvas.drawVertices(skins.crumbs.mesh, BlendMode.Modulate, white);
  const paints = tones[bar % tones.length];
  for (const { x, y, restY } of crumbs) if (y > restY) canvas.drawCircle(x, -y, CRUMB, paints[toneOf(restY)]);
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

/** So much larger than the others it is seen. */
const HONOURED = 1.75;

/** The thinnest curl lies in front of all, and light shines through it. */
function drawFinest(canvas: SkCanvas, { finest, skins }: SoapWorld, art: SoapArt) {
  'worklet';
  const paint = skins.finest?.paint;
  const skin = skins.curls.find(({ curl }) => curl === finest?.curl);
  if (!paint || !skin) return;
  const { curl } = skin;
  const size = curlSize(curl) * LYING;
  const lies = 1 - clamp((curl.y - (curl.fall?.restY ?? curl.y)) / 90, 0, 1);
  const grown = lerp(1, HONOURED, lies);
  canvas.save();
  canvas.translate(curl.x, -curl.y);
  canvas.scale(grown, grown);
  canvas.translate(-curl.x, curl.y);
  drawCurl(canvas, skin, paint, art);
  // On the dish behind it the light has taken its colour along.
  drawLight(canvas, curl.x + 7, -curl.y - size - 5, 2.3 * size, 0.9 * lies, art.through);
  drawLight(canvas, curl.x + 4, -curl.y - size - 3, 1.2 * size, 0.55 * lies, art.glow);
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
  for (const [from, to] of art.bare) canvas.drawImageRectOptions(art.wall, from, to, FilterMode.Linear, MipmapMode.None, art.plain);
  drawStill(canvas, art.table, art.plain);
  drawShelves(canvas, soap.bar, art);
  const paint = skins.slab?.paint;
  if (!paint) return;
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  if (phase === 'arriving') {
    const fall = still ? 0 : 1 - (since / ARRIVE_SECONDS) ** 2;
    canvas.translate(0, -520 * Math.max(0, fall));
  }
  if (phase !== 'free' && phase !== 'shelving') {
    drawBar(canvas, soap, paint, art);
    if (phase === 'cutting') drawKnife(canvas, soap, paint, art);
  }
  const best = soap.finest?.curl;
  const lying = skins.curls.filter((skin) => skin.curl !== curl && skin.curl !== best);
  lying.sort((a, b) => (b.curl.fall?.restY ?? b.curl.y) - (a.curl.fall?.restY ?? a.curl.y));
  if (phase === 'shelving') {
    art.inner.setAlphaf(1 - smoothstep(0.1, 0.8, since / SHELVE_SECONDS));
    canvas.saveLayer(art.inner);
  }
  drawCrumbs(canvas, soap, art);
  for (const skin of lying) drawCurl(canvas, skin, paint, art);
  if (phase === 'shelving') canvas.restore();
  drawFinest(canvas, soap, art);
  canvas.restore();
  if (phase === 'free' || phase === 'shelving') drawFree(canvas, soap, art);
  if (soap.bubbling < BUBBLE_SECONDS) drawBubbles(canvas, soap, art);
}
