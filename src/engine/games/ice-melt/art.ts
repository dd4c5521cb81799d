import {
  BlendMode,
  ClipOp,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkPath,
  type SkRect,
  type SkRuntimeEffect,
  type SkShader,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, colourShare, evenly, fill, line, newPaint, oval, polygon, shape } from '@/kit/canvas/brush';
import { showCells } from '@/kit/canvas/cells';
import { newPlate } from '@/kit/canvas/layer';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage, paintImage } from '@/kit/canvas/paint';
import { compile } from '@/kit/canvas/shader';
import { drawSprites, newSprites, putSprite, type Sprites, square } from '@/kit/canvas/sprites';
import { drawStamp, drawStill, paintStill, SHARP, type Still, stillOf } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { drawWall } from '../../shared/rooms/walls';
import type { Looks } from '../../shared/stage/useToy';
import { BLOCKS, blockOf, freedOf } from './blocks';
import {
  drawAir,
  drawCut,
  drawFinds,
  drawLenses,
  drawParts,
  drawPieces,
  drawRainbow,
  drawScarf,
  drawSong,
  drawSun,
  drawWhole,
  type Extras,
  freeExtras,
  paintExtras,
} from './extras';
import { type Chick, COLS, type Ice, type Kept, NESTS, ROWS } from './ice';
import { BLOCK, BOX, DEEP, DISH, POND, THINGS, type Thing } from './looks';
import type { Place } from './place';
import { ICE, WATER } from './shader';
import { glintOf } from './sim';
import { LARGE } from './ways/join';
import { LAYER } from './ways/years';

export type IceArt = {
  wall: Still;
  dish: Still;
  thing: SkImage;
  views: SkRect[];
  map: SkShader;
  mapSize: readonly [number, number];
  inside: SkShader;
  thingSize: readonly [number, number];
  ice: SkRuntimeEffect;
  water: SkRuntimeEffect;
  cells: Uint8Array;
  block: SkPaint;
  shell: SkPaint;
  pond: SkPaint;
  /** What of the duck is above the water, and all that lies over the pond. */
  afloat: SkPath;
  shore: SkPath;
  lamp: SkPaint;
  toy: SkPaint;
  mirror: SkPaint;
  crack: SkPaint;
  shade: SkPaint;
  cold: SkPaint;
  /** Of a lantern, and the evening around it. */
  warm: SkPaint;
  night: SkPaint;
  letter?: Still;
  extras: Extras;
  shards: Sprites;
  drops: Sprites;
  lit: number;
};

const ROOMS = {
  light: { wall: ['#9CC4E2', '#7FAACD', '#6690B6'], pane: '#FFFFFF', shine: 0.2, shade: '#17395E', share: [1, 1, 1] },
  dark: { wall: ['#23415F', '#182F49', '#0E1D30'], pane: '#BFE0FF', shine: 0.06, shade: '#030A14', share: [0.5, 0.58, 0.68] },
} as const;

const CLEAR = Skia.Color('#00000000');

/** Which of its pictures shows a thing at its best. */
const BEST: Record<Thing, number> = {
  duck: 0,
  lantern: 0,
  frog: 0,
  bottle: 0,
  lily: THINGS.lily.views - 1,
  whale: 0,
  buoy: 0,
  fish: 0,
  seal: 0,
  snowman: 0,
  penguin: 0,
  butterfly: THINGS.butterfly.views - 1,
  snail: 0,
  star: 0,
  dinosaur: 0,
  chameleon: 0,
  swan: 0,
  robin: 0,
  elephant: 0,
};

const viewOf = (thing: Thing, view: number) => {
  const { detail, row } = THINGS[thing];
  const [wide, high] = [BOX.width * detail, BOX.height * detail];
  return Skia.XYWHRect((view % row) * wide, Math.floor(view / row) * high, wide, high);
};

/** So many stand in a row on the sill. */
const ROW = 10;

/** The window sill, and all that has been freed before: the oldest stand behind. */
function paintSill(canvas: SkCanvas, { sill }: Place, dark: boolean, freed: readonly number[], images: readonly SkImage[]) {
  const { wall, shade } = ROOMS[dark ? 'dark' : 'light'];
  const behind = Math.max(0, freed.length - ROW);
  const front = freed.length - behind;
  // the more there is, the closer it stands
  const step = Math.min(68, 316 / front);
  const wide = step * Math.max(2, front) + 30;
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-wide / 2 + 6, sill + 8, wide, 12), 6, 6), fill(shade, 0.34, 6));
  canvas.drawRRect(
    Skia.RRectXY(Skia.XYWHRect(-wide / 2, sill, wide, 11), 5.5, 5.5),
    across([0, sill], [0, sill + 11], evenly(['#FFFFFF', wall[0], wall[2]])),
  );
  const [near, far] = [1, 0.82].map((share) => {
    const paint = newPaint();
    if (dark || share < 1)
      paint.setColorFilter(colourShare((dark ? 0.72 : 1) * share, (dark ? 0.72 : 1) * share, (dark ? 0.76 : 1) * (0.4 + 0.6 * share)));
    return paint;
  });
  images.forEach((image, n) => {
    const { thing, brood } = BLOCKS[freed[n]];
    const back = n < behind;
    const size = (brood ? 0.24 : 0.42) * clamp(step / 42, 0.6, 1) * (back ? 0.86 : 1);
    const x = step * (back ? n - (behind - 1) / 2 : n - behind - (front - 1) / 2) + (back && behind % 2 === front % 2 ? step / 2 : 0);
    const y = sill - (back ? 17 : 0);
    if (!back) canvas.drawOval(oval(x + 3, sill + 2, 24 * clamp(step / 42, 0.6, 1), 3), fill(shade, 0.4, 2));
    const low = thing === 'duck' ? 52 : 46;
    const to = Skia.XYWHRect(x + size * BOX.x, y + size * (BOX.y - low), size * BOX.width, size * BOX.height);
    canvas.drawImageRectOptions(image, viewOf(thing, BEST[thing]), to, FilterMode.Linear, MipmapMode.Linear, back ? far : near);
  });
}

function paintWall(place: Place, dark: boolean, lit: boolean, freed: readonly number[], images: readonly SkImage[]) {
  const { width, height, x, y, scale } = place;
  const room = ROOMS[dark ? 'dark' : 'light'];
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      drawWall(canvas, { width, height }, lit ? room : { ...room, shine: 0 }, 0.13);
      canvas.translate(x, y);
      canvas.scale(scale, scale);
      canvas.drawOval(Skia.XYWHRect(-150, 0, 420, 130), fill(room.shade, 0.34, 24));
      if (freed.length) paintSill(canvas, place, dark, freed, images);
    },
    freed.length ? 2 : 0.5,
  );
}

/** How a thing lies in the ice: the duck a little towards us. */
const IN_ICE: Partial<Record<Thing, number>> = { duck: 13, butterfly: 6 };

/** They lie in the water; others stand on something. */
const SWIMS: readonly Thing[] = ['duck', 'whale', 'fish', 'seal', 'dinosaur', 'swan', 'elephant'];

/** A brood in its block, each of them in its third. So much smaller are they. */
const SMALL = 0.38;
const NEST = { x: -92, y: -198, width: 184, height: 184, detail: 1.5 };

const paintBrood = (duck: SkImage, views: readonly SkRect[]) =>
  paintImage(NEST.width * NEST.detail, NEST.height * NEST.detail, (canvas) => {
    canvas.scale(NEST.detail, NEST.detail);
    canvas.translate(-NEST.x, -NEST.y);
    for (const [n, [x, y]] of NESTS.entries()) {
      const to = Skia.XYWHRect(x + SMALL * BOX.x, y + SMALL * (BOX.y + 14), SMALL * BOX.width, SMALL * BOX.height);
      canvas.drawImageRectOptions(duck, views[[21, 13, 15][n]], to, FilterMode.Linear, MipmapMode.Linear);
    }
  });

/** Three times side by side: sharp, soft, and a smudge of colour. */
function paintInside(thing: SkImage, view: SkRect) {
  const { width, height } = view;
  const image = paintImage(3 * width, height, (canvas) => {
    const whole = Skia.XYWHRect(0, 0, width, height);
    [1, 0.14, 0.036].forEach((detail, i) => {
      const [columns, rows] = [Math.ceil(width * detail), Math.ceil(height * detail)];
      const small = paintImage(columns, rows, (tiny) => {
        const from = detail < 1 ? 1.06 : 1;
        tiny.scale(columns / width / from, rows / height / from);
        tiny.translate(((from - 1) * width) / 2, ((from - 1) * height) / 2);
        tiny.drawImageRectOptions(thing, view, whole, FilterMode.Linear, MipmapMode.Linear);
      });
      const part = Skia.XYWHRect(0, 0, columns, rows);
      canvas.drawImageRectCubic(small, part, Skia.XYWHRect(i * width, 0, width, height), detail < 1 ? 1 : 0, detail < 1 ? 0 : 0.5);
      small.dispose();
    });
  });
  const shader = image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None);
  image.dispose();
  return shader;
}

function drawDrop(canvas: SkCanvas) {
  canvas.drawOval(
    Skia.XYWHRect(-6, -6.5, 12, 15),
    around([-2, -3], 14, [
      [0, '#CDEFFC', 0.28],
      [0.6, '#A9DAF2', 0.4],
      [1, '#3F84B8', 0.8],
    ]),
  );
  canvas.drawOval(Skia.XYWHRect(-3.6, -4.4, 3.4, 4.4), fill('#FFFFFF', 0.95));
  canvas.drawOval(Skia.XYWHRect(-1, 3.6, 5, 2.6), fill('#FFFFFF', 0.5));
}

const drawShard = (canvas: SkCanvas) => {
  const piece = (dx: number, dy: number) =>
    polygon([
      [-9 + dx, -3 + dy],
      [-1 + dx, -10 + dy],
      [9 + dx, -4 + dy],
      [6 + dx, 8 + dy],
      [-6 + dx, 7 + dy],
    ]);
  canvas.drawPath(piece(1, 1.5), fill('#2E6FA6', 0.5));
  canvas.drawPath(piece(0, 0), across([-8, -9], [8, 8], [[0, '#FFFFFF', 0.95], [0.5, '#CBEAF8', 0.8], [1, '#7FB8DC', 0.85]])); // biome-ignore format: short
  canvas.drawPath(piece(0, 0), line('#FFFFFF', 0.8, 0.9));
};

/** What was in the bottle, unrolled. */
const paintLetter = () =>
  paintStill(
    [-70, -60, 140, 120],
    (canvas) => {
      const sheet = shape('M-52-40C-30-46 20-36 52-42C56-20 50 16 54 38C30 44-24 34-52 40C-56 20-50-14-52-40Z');
      canvas.translate(4, 6);
      canvas.drawPath(sheet, fill('#12304C', 0.3, 5));
      canvas.translate(-4, -6);
      canvas.drawPath(sheet, across([-50, -40], [50, 40], evenly(['#FFFBEA', '#F6E8C6', '#E6D2A6'])));
      for (let row = 0; row < 4; row++) {
        const [y, long] = [-22 + 14 * row, row === 3 ? 34 : 74];
        const words = Array.from({ length: Math.round(long / 6) }, (_, n) => `q1.5 ${n % 3 ? -5 : -8} 3 0t3 ${n % 4 === 3 ? 1 : 0}`).join(
          '',
        );
        canvas.drawPath(shape(`M-38 ${y}${words}`), line('#4A5A7A', 1.3, 0.85));
      }
    },
    2,
  );

export async function paintIce(place: Place, { dark }: Looks, kept: Kept): Promise<IceArt> {
  const { thing: kind, brood } = blockOf(kept);
  const freed = freedOf(kept);
  const [block, dish, thing, ...free] = await Promise.all(
    (['ice-block', 'ice-dish', `ice-${kind}`, ...freed.map((n) => `ice-${BLOCKS[n].thing}` as const)] as const).map((name) =>
      loadImage(artPictures[name]),
    ),
  );
  const { share, shade } = ROOMS[dark ? 'dark' : 'light'];
  const { detail, views: count } = THINGS[kind];
  const views = Array.from({ length: count }, (_, n) => viewOf(kind, n));
  const lamp = newPaint();
  if (dark) lamp.setColorFilter(colourShare(share[0], share[1], share[2]));
  const toy = newPaint();
  if (dark) toy.setColorFilter(colourShare(0.76, 0.74, 0.72));
  const mirror = newPaint();
  mirror.setColorFilter(colourShare(0.7 * share[0], 0.86 * share[1], share[2]));
  const wall = paintWall(place, dark, kind !== 'chameleon', freed, free);
  const small = brood ? paintBrood(thing, views) : undefined;
  const art: IceArt = {
    wall,
    dish: stillOf(dish, [DISH.x, DISH.y, DISH.width, DISH.height]),
    thing,
    views,
    map: block.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None),
    mapSize: [block.width() / 3, block.height() / 2],
    inside: small ? paintInside(small, Skia.XYWHRect(0, 0, small.width(), small.height())) : paintInside(thing, views[IN_ICE[kind] ?? 0]),
    thingSize: small ? [small.width(), small.height()] : [BOX.width * detail, BOX.height * detail],
    ice: compile(ICE),
    water: compile(WATER),
    cells: new Uint8Array(4 * COLS * ROWS).fill(255),
    block: newPaint(),
    shell: newPaint(),
    pond: newPaint(),
    afloat: shape('M-120-500H120V6H66C46 22-46 22-66 6H-120Z'),
    shore: shape(`M${-POND.x}-500H${POND.x}V0A${POND.x} ${POND.y} 0 0 1 ${-POND.x} 0Z`),
    lamp,
    toy,
    mirror,
    crack: line('#FFFFFF', 1.1),
    shade: softLight(shade),
    cold: softLight('#DDF3FF'),
    warm: softLight('#FFC46A', undefined, BlendMode.Screen),
    night: fill('#0A1626'),
    letter: kind === 'bottle' ? paintLetter() : undefined,
    extras: paintExtras(kind, thing, dark),
    shards: newSprites(1, square(28), 30, drawShard),
    drops: newSprites(1, square(24), 60, drawDrop),
    lit: dark ? 0.25 : 1,
  };
  for (const image of [block, ...free]) image.dispose();
  small?.dispose();
  return art;
}

/** Tells the cells to the shader, and whether any of them looks different. */
function refresh({ gone, frost, warm }: Ice, cells: Uint8Array) {
  'worklet';
  let changed = false;
  for (let i = 0; i < gone.length; i++) {
    const melted = ((255 * gone[i]) / DEEP) | 0;
    const white = (255 * frost[i]) | 0;
    const wet = warm[i] < 1.275 ? (200 * warm[i]) | 0 : 255;
    if (cells[4 * i] === melted && cells[4 * i + 1] === white && cells[4 * i + 2] === wet) continue;
    cells[4 * i] = melted;
    cells[4 * i + 1] = white;
    cells[4 * i + 2] = wet;
    changed = true;
  }
  return changed;
}

/** The block as it is now, into `art.block`. */
function lightBlock(ice: Ice, art: IceArt) {
  'worklet';
  const melt = showCells(art.cells, COLS, ROWS);
  if (!melt) return;
  const { thing, shell, out } = ice;
  const { brood } = ice.block;
  const at = brood
    ? [NEST.x - BLOCK.x, NEST.y - BLOCK.y, NEST.width, NEST.height]
    : [thing.x + BOX.x - BLOCK.x, thing.y - thing.high + BOX.y + 46 - BLOCK.y, BOX.width, BOX.height];
  // once it slides, it has nothing in it any more
  if (shell > 0) at[0] = -9999;
  const uniforms = [
    BLOCK.width,
    BLOCK.height,
    ...art.mapSize,
    COLS,
    ROWS,
    ...art.thingSize,
    ...at,
    DEEP,
    art.lit,
    ...out.map((one) => (brood && one ? 0 : 1)),
  ];
  const shader = art.ice.makeShaderWithChildren(uniforms, [art.map, melt, art.inside]);
  art.block.setShader(shader);
  shader.dispose();
  melt.dispose();
}

/** Ice melts slowly, and its shader is dear: so many frames see the same picture of it. */
const LASTS = 9;
/** Fewer while a finger wipes frost off. */
const MOVES = 5;

/** Whether the picture of the block is out of date. What gets out of it is gone from it at once. */
function isOld(ice: Ice, art: IceArt) {
  'worklet';
  const { seen, shell, out, fingers } = ice;
  const lacks = shell > 0 ? 9 : out.filter(Boolean).length;
  const lost = seen.lacks !== lacks;
  seen.lacks = lacks;
  seen.age++;
  const far = fingers.reduce((sum, finger) => sum + finger.far, 0);
  const lasts = far === seen.far ? LASTS : MOVES;
  if (seen.picture && !lost && (shell > 0 || seen.age < lasts)) return false;
  seen.age = 0;
  seen.far = far;
  return refresh(ice, art.cells) || lost || !seen.picture;
}

/** Pixels of the picture are those of the screen: so it is as sharp as the shader itself. */
function takePicture(ice: Ice, art: IceArt) {
  'worklet';
  const { seen, place } = ice;
  const fine = place.scale * SHARP;
  const [x, y] = [(place.x + BLOCK.x * place.scale) * SHARP, (place.y + BLOCK.y * place.scale) * SHARP];
  seen.plate ??= newPlate(Math.ceil(BLOCK.width * fine) + 1, Math.ceil(BLOCK.height * fine) + 1) ?? undefined;
  if (!seen.plate) return;
  lightBlock(ice, art);
  const canvas = seen.plate.getCanvas();
  canvas.clear(CLEAR);
  canvas.save();
  canvas.translate(x - Math.floor(x), y - Math.floor(y));
  canvas.scale(fine, fine);
  canvas.drawRect({ x: 0, y: 0, width: BLOCK.width, height: BLOCK.height }, art.block);
  canvas.restore();
  seen.plate.flush();
  seen.picture?.dispose();
  seen.picture = seen.plate.makeImageSnapshot();
}

function drawBlock(canvas: SkCanvas, ice: Ice, art: IceArt) {
  'worklet';
  const { seen, shell, place, block, pose, lean } = ice;
  if (seen.bare) {
    refresh(ice, art.cells);
    lightBlock(ice, art);
  } else if (isOld(ice, art)) takePicture(ice, art);
  const { picture } = seen;
  if (!picture && !seen.bare) return;
  const fine = place.scale * SHARP;
  const [x, y] = [(place.x + BLOCK.x * place.scale) * SHARP, (place.y + BLOCK.y * place.scale) * SHARP];
  const rests = shell === 0 && pose.x === 0 && lean.at === 0 && block.thing !== 'dinosaur';
  const stamp = (opacity = 1) => {
    art.shell.setAlphaf(opacity * (1 - smoothstep(0.55, 1, shell)));
    canvas.save();
    canvas.translate(BLOCK.x, BLOCK.y);
    if (picture) {
      const whole = { x: 0, y: 0, width: picture.width(), height: picture.height() };
      const to = { x: (Math.floor(x) - x) / fine, y: (Math.floor(y) - y) / fine, width: whole.width / fine, height: whole.height / fine };
      canvas.drawImageRectOptions(picture, whole, to, rests ? FilterMode.Nearest : FilterMode.Linear, MipmapMode.None, art.shell);
    } else canvas.drawRect({ x: 0, y: 0, width: BLOCK.width, height: BLOCK.height }, art.block);
    canvas.restore();
  };
  canvas.save();
  if (shell > 0 && block.thing !== 'butterfly') {
    // it leans over, and goes under
    canvas.translate(BLOCK.x + 70 * shell, BLOCK.y + 34 * shell * shell);
    canvas.rotate(24 * shell, BLOCK.width / 2, BLOCK.height);
    canvas.translate(0, BLOCK.height * 0.7 * shell * shell);
    canvas.scale(1, 1 - 0.7 * shell * shell);
    canvas.translate(-BLOCK.x, -BLOCK.y);
  }
  drawParts(canvas, ice, art.extras, stamp);
  canvas.restore();
}

/** It is painted in some steps; between two of them both are seen. */
function drawView(canvas: SkCanvas, { thing, views }: IceArt, step: number, paint: SkPaint, opacity: number) {
  'worklet';
  const count = views.length;
  const at = (step % count) + count;
  const part = smoothstep(0.3, 0.7, at - Math.floor(at));
  const place = { x: BOX.x, y: BOX.y, width: BOX.width, height: BOX.height };
  const [from, to] = part > 0.5 ? [Math.ceil(at), Math.floor(at)] : [Math.floor(at), Math.ceil(at)];
  paint.setAlphaf(opacity);
  canvas.drawImageRectOptions(thing, views[from % count], place, FilterMode.Linear, MipmapMode.None, paint);
  if (part <= 0 || part >= 1) return;
  paint.setAlphaf(opacity * Math.min(part, 1 - part));
  canvas.drawImageRectOptions(thing, views[to % count], place, FilterMode.Linear, MipmapMode.None, paint);
}

/** Which of its pictures shows it now. */
function stepOf({ block, thing, calls, does, open, time, answers }: Ice) {
  'worklet';
  if (block.thing === 'duck') return (thing.way / (2 * Math.PI)) * THINGS.duck.views;
  if (block.thing === 'frog') return does >= 0 && calls > 0.1 && calls < 1 && Math.sin(11 * time) > -0.2 ? 1 : 0;
  if (block.thing === 'bottle') return does > 0.5 ? 1 : 0;
  if (block.thing === 'lily') return open * (THINGS.lily.views - 1);
  if (block.thing === 'chameleon') return Math.max(0, answers - 1 + smoothstep(0, 1.2, calls));
  if (block.thing === 'butterfly') {
    const last = THINGS.butterfly.views - 1;
    // wings in two places at once would be seen
    if (does < 0) return Math.round(open * last);
    // calls are small as long as it flies
    return Math.round(last * (0.55 + 0.45 * Math.sin((calls < 0.5 ? 15 : 1.8) * time)));
  }
  return 0;
}

/** Those of a brood that are out; once all are, some swim behind the last, and some before it. */
function drawChicks(canvas: SkCanvas, { chicks, thing, free, time, still }: Ice, art: IceArt, behind: boolean) {
  'worklet';
  for (let n = 0; n < chicks.length; n++) {
    const { x, y, high, way }: Chick = chicks[n];
    if (behind !== (free && y < thing.y)) continue;
    const size = ((0.8 + 0.0016 * y) * SMALL) / 0.84;
    canvas.save();
    canvas.translate(x, y);
    canvas.scale(size, size);
    drawLight(canvas, 8, 12, 80, 0.3, art.shade);
    if (high === 0) canvas.clipPath(art.afloat, ClipOp.Intersect, true);
    canvas.translate(0, -16 - high / size + (still ? 0 : 1.5 * Math.sin(2.6 * time + 2 * n)));
    drawView(canvas, art, (way / (2 * Math.PI)) * art.views.length, art.toy, 1);
    canvas.restore();
  }
}

function drawThing(canvas: SkCanvas, ice: Ice, art: IceArt) {
  'worklet';
  const { thing, time, block, still } = ice;
  const { toy, mirror, shade } = art;
  const { x, y, speed } = thing;
  const step = stepOf(ice);
  // the dish is deep: further back it looks smaller
  const far = (0.8 + 0.0016 * y) * (block.brood ? SMALL / 0.84 : 1);
  // what was put together lay nearer
  const size = block.thing === 'swan' ? far + (LARGE - far) * smoothstep(0.9, 0, ice.does) : far;
  const high = thing.high + ice.lift / size;
  canvas.save();
  if (speed && ice.lift === 0) canvas.clipPath(art.shore, ClipOp.Intersect, true);
  canvas.translate(x, y);
  canvas.scale(size, size);
  if (speed) {
    const moves = still ? 0 : block.thing === 'duck' ? 1 : 0.6;
    // a buoy sways as long as its bell sounds
    const sways = block.thing === 'buoy' ? 13 * Math.exp(-0.9 * ice.calls) : 0;
    const rock = moves * (2.2 * Math.sin(1.9 * time) + sways * Math.sin(4.2 * ice.calls));
    const bob = 1.5 * moves * Math.sin(2.3 * time);
    const duck = block.thing === 'duck';
    // what shines has no shadow
    if (block.thing !== 'star') drawLight(canvas, 8, 12, 80, 0.3, shade);
    canvas.save();
    canvas.translate(0, (duck ? 34 : 44) + high - bob);
    canvas.scale(1, -0.62);
    canvas.rotate(-rock, 0, 0);
    drawView(canvas, art, step, mirror, (duck ? 0.36 : 0.24) * smoothstep(70, 20, ice.lift));
    canvas.restore();
    if (SWIMS.includes(block.thing)) canvas.clipPath(art.afloat, ClipOp.Intersect, true);
    canvas.translate(0, -16 - high + bob);
    canvas.rotate(rock, 0, 0);
  } else canvas.translate(0, 46 - high);
  drawView(canvas, art, step, toy, 1);
  canvas.restore();
}

/** The lantern's light: on the wall, in the water, through the ice. It flickers when somebody touches the pond. */
function drawGlow(canvas: SkCanvas, { thing, open, time, calls, free, still, lift, block, answers, does }: Ice, { warm, cold }: IceArt) {
  'worklet';
  const flicker = still
    ? 1
    : 0.93 + 0.05 * Math.sin(7 * time) + 0.04 * Math.sin(17 * time) - 0.35 * Math.exp(-4 * calls) * Math.abs(Math.sin(23 * time));
  const light = open * flicker;
  const star = block.thing === 'star';
  const y = thing.y - thing.high - lift + (free ? (star ? -26 : -40) : star ? 33 : 20);
  drawLight(canvas, thing.x, y, free ? 330 : star ? 150 : 120, (star && !free ? 0.9 : 0.5) * light, warm);
  drawLight(canvas, thing.x, y, 82, (star && !free ? 1 : 0.75) * light, warm);
  if (!free) return;
  // where one has come down, others look after it: one more for each wish
  for (let n = 0; star && n < Math.min(16, 4 + answers); n++) {
    const twinkles = still ? 1 : 0.7 + 0.3 * Math.sin((1.3 + 0.2 * (n % 5)) * time + 2 * n);
    const there = smoothstep(0.5 + 0.4 * n, 1.5 + 0.4 * n, n < 4 ? does : 9) * twinkles;
    const [sx, sy] = [((n * 131 + 60) % 350) - 175, -130 - ((n * 83 + 40) % 190)];
    drawLight(canvas, sx, sy, 15, 0.5 * there, cold);
    drawLight(canvas, sx, sy, 4.5, there, cold);
  }
  canvas.save();
  canvas.translate(thing.x, thing.y + 42);
  canvas.scale(1, 0.36);
  drawLight(canvas, 0, 0, 120, 0.7 * light, warm);
  canvas.restore();
}

function drawCracks(canvas: SkCanvas, ice: Ice, { crack, cold }: IceArt) {
  'worklet';
  const glint = glintOf(ice);
  for (const { x, y, turn, long, age } of ice.cracks) {
    const open = ice.still ? 1 : smoothstep(0, 0.12, age);
    const [c, s] = [Math.cos(turn), Math.sin(turn)];
    const [ex, ey] = [x + 0.5 * long * c * open + 5 * s, y + 0.5 * long * s * open - 5 * c];
    drawLight(canvas, ex, ey, 40, 0.5 * glint + 0.5 * Math.exp(-3 * age), cold);
    crack.setAlphaf(0.62 + 0.38 * glint);
    canvas.drawLine(x, y, ex, ey, crack);
    canvas.drawLine(ex, ey, x + long * c * open, y + long * s * open, crack);
    canvas.drawLine(ex, ey, ex + 0.4 * long * open * (c - s), ey + 0.4 * long * open * (s + c), crack);
    canvas.drawLine(ex, ey, ex + 0.3 * long * open * (c + s), ey + 0.3 * long * open * (s - c), crack);
  }
}

export function drawIce(canvas: SkCanvas, ice: Ice, _area: PlayArea, art: IceArt) {
  'worklet';
  const { wall, dish, lamp, shade, cold, drops, shards } = art;
  const { place, left, free, shell, water, rings, time, block, does, still } = ice;
  canvas.drawImageRectOptions(wall.image, wall.whole, wall.place, FilterMode.Linear, MipmapMode.None, null);
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  lamp.setAlphaf(1);
  drawStill(canvas, dish, lamp);
  const values = [POND.x, POND.y, clamp(water, 0, 1), time, art.lit];
  for (let i = 0; i < 5; i++) {
    const ring = rings[i];
    if (ring) values.push(ring.x, ring.y, ring.age, ring.strength);
    else values.push(0, 0, 9, 0);
  }
  const pond = art.water.makeShader(values);
  art.pond.setShader(pond);
  // a puddle is smaller than the dish
  const [wide, deep] = [POND.x, POND.y].map((half) => half * Math.min(1, 0.44 + 0.72 * water) + 2);
  canvas.drawRect({ x: -wide, y: -deep, width: 2 * wide, height: 2 * deep }, art.pond);
  art.pond.setShader(null);
  pond.dispose();
  if (shell < 1) {
    canvas.save();
    canvas.translate(14 + ice.pose.x, 16 + ice.pose.y);
    canvas.scale(1, 0.4);
    drawLight(canvas, 0, 0, 175, 0.34 * (0.3 + 0.7 * left) * (1 - shell), shade);
    drawLight(canvas, -20, 6, 120, 0.34 * (1 - left) * (1 - shell), cold);
    canvas.restore();
  }
  const { extras } = art;
  const shines = (block.thing === 'lantern' || block.thing === 'star') && ice.open > 0;
  if (shines && free && does >= 0) {
    // evening comes with its light
    art.night.setAlphaf(0.5 * smoothstep(0, 2.5, does) * art.lit);
    canvas.drawRect({ x: -2000, y: -2000, width: 4000, height: 4000 }, art.night);
  }
  drawChicks(canvas, ice, art, true);
  if (free) drawThing(canvas, ice, art);
  if (shines && free) drawGlow(canvas, ice, art);
  drawWhole(canvas, ice, extras);
  drawRainbow(canvas, ice, extras);
  if (shell < 1) {
    canvas.save();
    const { pose, lean, song } = ice;
    canvas.translate(pose.x + (still ? 0 : 1.3 * song * Math.sin(61 * time)), pose.y);
    if (lean.at !== 0) canvas.rotate((180 / Math.PI) * lean.at, lean.at > 0 ? 76 : -84, 20);
    drawBlock(canvas, ice, art);
    if (!free) {
      if (shines) drawGlow(canvas, ice, art);
      if (block.thing === 'butterfly') drawCut(canvas, ice, extras);
      if (block.thing === 'robin') drawSong(canvas, ice, extras);
      drawAir(canvas, ice, extras);
      if (block.thing === 'dinosaur' && ice.marks[0] > 3) {
        // its head is out already
        canvas.clipRect({ x: -170, y: -400, width: 340, height: 212 + LAYER * ice.marks[0] }, ClipOp.Intersect, true);
        drawThing(canvas, ice, art);
      }
      drawCracks(canvas, ice, art);
    }
    canvas.restore();
  }
  if (block.thing === 'swan' && !free) drawPieces(canvas, ice, extras, shade);
  drawFinds(canvas, ice, extras);
  drawScarf(canvas, ice, extras, shade);
  drawSun(canvas, ice, extras);
  drawChicks(canvas, ice, art, false);
  if (art.letter && does > 0.6) {
    const up = still ? 1 : smoothstep(0.6, 2, does);
    lamp.setAlphaf(up);
    drawStamp(canvas, art.letter, 30 * (1 - up), -40 - 92 * up, 0.3 + 1.05 * up, lamp, 14 * (1 - up) - 3);
    lamp.setAlphaf(1);
  }
  for (const { x, y, size, turn } of ice.shards) putSprite(shards, 0, x, y, size * (0.8 + 0.3 * Math.sin(turn)));
  drawSprites(canvas, shards);
  for (const { x, y, size, falls, near } of ice.drops) if (near === undefined) putSprite(drops, 0, x, y, size * (falls ? 0.8 : 1));
  drawSprites(canvas, drops);
  drawLenses(canvas, ice, extras);
  canvas.restore();
}

export function freeIce(art: IceArt) {
  'worklet';
  freeExtras(art.extras);
  for (const still of [art.wall, art.dish, art.letter]) still?.image.dispose();
  for (const part of [art.thing, art.map, art.inside, art.ice, art.water, art.drops.dots.image, art.shards.dots.image]) part.dispose();
}

/** What drawing left in the world. */
export function endIce({ seen }: Ice) {
  'worklet';
  seen.picture?.dispose();
  seen.plate?.dispose();
  seen.picture = undefined;
  seen.plate = undefined;
}

/** For its next opening, on another thread. */
export const drawKeptIce: typeof drawIce = (canvas, ice, area, art) => {
  ice.seen.bare = true;
  drawIce(canvas, ice, area, art);
};
