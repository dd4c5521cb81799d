import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkSurface,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { line, newPaint, shape } from '@/kit/canvas/brush';
import { newLayer } from '@/kit/canvas/layer';
import { loadImage } from '@/kit/canvas/paint';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStamp, drawStill, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import { clamp, hash01, lerp } from '@/kit/numbers/random';
import { drawTints, newTints, putTint, type Tints } from '../../shared/atlas/tints';
import type { Looks } from '../../shared/stage/useToy';
import { putDabs } from './dabs';
import { INKS } from './murals';
import { paintNail, paintPaw, paintPeg, paintPicture, paintWrinkles } from './pieces';
import type { Place } from './place';
import { paintFrame, paintRoom, paintScrap, paintSheet, paintWax } from './room';
import { drawDog, drawLong, drawStrings, type Sausages } from './shapes';
import { type Balloon, hangsAt, type Kept, kindOf, LONG, muralOf, type Skin, SMALLER, type World } from './world';

/** Seconds until the skin is gone: three frames. */
const SNAP = 0.05;

/** Powder on the wall, as one picture: each dab is drawn once. It belongs to the thread that draws. */
export type Powder = {
  layer?: SkSurface;
  picture?: SkImage;
  drawn: number /** For a picture that is kept, and drawn elsewhere. */;
  bare: boolean;
};
type Painted = World & { powder?: Powder };

export type WallArt = {
  room: Still;
  sheet: Still;
  wax: Still;
  frame: Still;
  string: Still;
  balloons: SkImage;
  sausages: Sausages;
  cactus: Still;
  peg: Still;
  wrinkles: Still;
  /** Those of the last six walls, as they hang. */
  album: Still[];
  dust: Tints;
  paws: Tints;
  scraps: Tints;
  shade: Soft;
  thread: SkPaint;
  over: SkPaint;
  erase: SkPaint;
  layered: SkPaint;
};

/** Pixels of the powder for each point: it is soft. */
const FINE = 1.25;
/** Where no graphics card helps, hundreds of dabs take their time: the picture that is kept is in motion when it is seen. */
const COARSE = 0.7;

export async function paintWall(place: Place, { dark }: Looks, { round, album }: Kept): Promise<WallArt> {
  const [balloons, sausages, cactus, powder] = await Promise.all(
    (['balloon-pop-balloons', 'balloon-pop-sausages', 'balloon-pop-cactus', 'balloon-pop-powder'] as const).map((name) =>
      loadImage(artPictures[name]),
    ),
  );
  const wax = paintWax(place, muralOf(round));
  const hangs = kindOf(round) === 'ceiling';
  const dust = newTints([-1, -1, 2, 2], 4, 420, 84, powder);
  const paws = newTints([-1, -1, 2, 2], 1, 120, 24, paintPaw);
  return {
    room: paintRoom(place, dark),
    sheet: hangs ? paintNail() : paintSheet(place, wax, dark),
    wax,
    // the last one is seen larger
    album: hangs ? album.map((picture, n) => paintPicture(place, picture, { dust, paws }, n === album.length - 1 ? 0.75 : 0.5)) : [],
    peg: paintPeg(),
    wrinkles: paintWrinkles(),
    sausages: { image: sausages, over: newPaint() },
    frame: paintFrame(place),
    string: paintStill([-10, -2, 20, 80], (canvas) => {
      canvas.drawPath(shape('M0 0C5 16 -5 30 1 46C5 58 -2 66 0 75'), line('#2F4A62', 2.8, 0.4, 0.5));
      canvas.drawPath(shape('M0 0C5 16 -5 30 1 46C5 58 -2 66 0 75'), line('#FFF8F0', 1.5, 0.95));
    }),
    balloons,
    cactus: stillOf(cactus, [-55, -114, 110, 135]),
    dust,
    paws,
    scraps: newTints([-1, -1, 2, 2], 3, 160, 36, paintScrap),
    shade: newSoft('#1C3A54', 60),
    thread: line('#FFF8F0', 1.5, 0.95),
    over: newPaint(),
    erase: newPaint(BlendMode.DstOut),
    layered: newPaint(),
  };
}

export function freeWall({ balloons, sausages, album, dust, paws, scraps, shade, ...stills }: WallArt) {
  'worklet';
  const { room, sheet, wax, frame, string, cactus, peg, wrinkles } = stills;
  for (const { image } of [room, sheet, wax, frame, string, cactus, peg, wrinkles, shade.spot, ...album]) image.dispose();
  for (const { dots } of [dust, paws, scraps]) dots.image.dispose();
  for (const image of [balloons, sausages.image]) image.dispose();
}

/** Frees the powder, which the world has. */
export function endWall(world: Painted) {
  'worklet';
  world.powder?.picture?.dispose();
  world.powder?.layer?.dispose();
  world.powder = undefined;
}

/** Another wall begins. */
export function enterWall(world: Painted, next: World) {
  'worklet';
  endWall(world);
  Object.assign(world, next);
}

/** Lays new dabs onto the others. Where there is wax, they do not hold. */
function layPowder(world: Painted, art: WallArt) {
  'worklet';
  const { wax, erase, layered } = art;
  const { place, marks } = world;
  const { wide, high } = place;
  world.powder ??= { drawn: 0, bare: false };
  const { powder } = world;
  const fine = powder.bare ? COARSE : FINE;
  const [columns, rows] = [Math.ceil(wide * fine), Math.ceil(high * fine)];
  powder.layer ??= (powder.bare ? Skia.Surface.Make(columns, rows) : newLayer(columns, rows)) ?? undefined;
  const { layer } = powder;
  if (!layer || powder.drawn === marks.length) return powder.picture;
  const canvas = layer.getCanvas();
  if (powder.drawn > marks.length) {
    canvas.clear(Float32Array.of(0, 0, 0, 0));
    powder.drawn = 0;
  }
  canvas.save();
  canvas.scale(fine, fine);
  canvas.saveLayer(layered);
  putDabs(canvas, marks, powder.drawn, wide, high, art);
  drawStill(canvas, wax, erase);
  canvas.restore();
  canvas.restore();
  powder.drawn = marks.length;
  layer.flush();
  powder.picture?.dispose();
  powder.picture = layer.makeImageSnapshot();
  return powder.picture;
}

const SKIN = { width: 239, height: 297, detail: 104, middle: 120.4 };

function drawSkin(canvas: SkCanvas, ink: number, radius: number, { balloons, over }: WallArt) {
  'worklet';
  const size = radius / SKIN.detail;
  const from = { x: ink * SKIN.width, y: 0, width: SKIN.width, height: SKIN.height };
  const place = { x: -0.5 * SKIN.width * size, y: -SKIN.middle * size, width: SKIN.width * size, height: SKIN.height * size };
  canvas.drawImageRectOptions(balloons, from, place, FilterMode.Linear, MipmapMode.Linear, over);
}

function drawBalloon(canvas: SkCanvas, { x, y, radius, lean, squash, ink, does, vx, inside, pegged, old }: Balloon, art: WallArt) {
  'worklet';
  const { over, string } = art;
  const degrees = (lean * 180) / Math.PI;
  const thin = clamp(squash, -0.16, 0.16);
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate(degrees, 0, 0);
  // An untied one is long, and its mouth is open.
  const long = does === 'flies' ? 1.22 : 1;
  canvas.scale((1 + thin) / Math.sqrt(long), (1 - thin) * long);
  if (does === 'rises' && !pegged) {
    canvas.save();
    canvas.translate(0, 1.44 * radius);
    canvas.rotate(-1.2 * degrees - clamp(0.12 * vx, -16, 16), 0, 0);
    drawStill(canvas, string, over);
    canvas.restore();
  }
  drawSkin(canvas, ink, radius, art);
  if (inside !== undefined) {
    // It shows through the skin, and rolls about in there.
    canvas.save();
    canvas.translate(clamp(-0.05 * vx, -0.2, 0.2) * radius, 0.12 * radius);
    over.setAlphaf(0.62);
    drawSkin(canvas, inside, 0.54 * radius, art);
    over.setAlphaf(0.3);
    canvas.translate(clamp(0.05 * vx, -0.2, 0.2) * radius, -0.12 * radius);
    drawSkin(canvas, ink, radius, art);
    over.setAlphaf(1);
    canvas.restore();
  }
  if (old && radius < 40) {
    over.setAlphaf(clamp((40 - radius) / 22, 0, 1));
    drawStamp(canvas, art.wrinkles, 0, 0, radius, over);
    over.setAlphaf(1);
  }
  if (pegged) drawStamp(canvas, art.peg, 0, 1.3 * radius, 1, over);
  canvas.restore();
}

/** Up at the ceiling, on its nail, and at last among the others. */
function drawAlbum(canvas: SkCanvas, world: World, { album, sheet: nail, over, shade }: WallArt) {
  'worklet';
  const { place, hung, back } = world;
  const last = album.length - 1;
  const room = place.floor - place.top - 8;
  const size = Math.min((place.width - 60) / 2 / place.wide, (room / 3 - 22) / place.high);
  const nailed = hangsAt(world, 0) - (SMALLER * place.high) / 2 + 8;
  over.setAlphaf(1 - back);
  drawStamp(canvas, nail, place.width / 2, nailed, 1, over);
  // the next wall's is free
  over.setAlphaf(back);
  if (last < 5) drawStamp(canvas, nail, 0.75 * place.width + 5, place.top + room * (5 / 6) - 0.42 * size * place.high, 1, over);
  for (let n = 0; n <= last; n++) {
    // The others come in one after the other.
    const there = n === last ? back : clamp(3 * back - 0.35 * (last - n), 0, 1);
    if (n !== last && there === 0) continue;
    const x = place.width / 2 + (n % 2 ? 0.25 : -0.25) * (place.width - 20);
    const y = place.top + room * ((Math.floor(n / 2) + 0.5) / 3);
    const scale = n === last ? lerp(SMALLER, size, back) : size;
    const [atX, atY] = n === last ? [lerp(place.width / 2, x, back), lerp(hung.y, y, back)] : [x, y];
    drawSoft(canvas, atX + 6, atY + 12, 0.62 * scale * place.high, 0.3 * there, shade);
    over.setAlphaf(n === last ? 1 : there);
    drawStamp(canvas, album[n], atX, atY, scale, over, n === last ? (hung.tilt * 180) / Math.PI : 0);
  }
  over.setAlphaf(1);
}

/** The skin whips back from where it was touched, within three frames; some drops fly a little longer. */
function putSkin({ x, y, radius, ink, from, age }: Skin, scraps: Tints) {
  'worklet';
  const [red, green, blue] = INKS[ink];
  const t = age / SNAP;
  const count = 7 + Math.floor(5 * hash01(radius));
  for (let n = 0; n < count; n++) {
    // no two skins tear alike, and they fly farthest where nobody touched
    const own = hash01(n + radius);
    const turn = from + Math.PI + (6.28 * (n + 0.7 * own)) / count;
    const far = radius * (0.5 + 0.4 * own + 0.5 * t + 0.2 * Math.cos(turn - from - Math.PI));
    const [px, py] = [x + far * Math.cos(turn), y + far * Math.sin(turn)];
    if (t < 1) putTint(scraps, 0, px, py, radius * (0.26 + 0.3 * own) * (1 - 0.5 * t), 1, red, green, blue, turn + Math.PI / 2);
    const out = radius * (1 + 9 * age);
    putTint(scraps, 1, x + out * Math.cos(turn + 0.3), y + out * Math.sin(turn + 0.3), 2 + 0.06 * radius, 1 - age / 0.16, red, green, blue);
  }
}

/** The sheet with its powder; whoever steps back sees all of it, and that it is a picture. */
function drawPainting(canvas: SkCanvas, world: Painted, art: WallArt) {
  'worklet';
  const { place, back } = world;
  const { over } = art;
  const picture = layPowder(world, art);
  canvas.save();
  const [midX, midY] = [place.left + place.wide / 2, place.top + place.high / 2];
  const size = 1 - 0.17 * back;
  if (back > 0) canvas.rotate((world.hung.tilt * 180) / Math.PI, midX, place.top);
  canvas.translate(midX, midY);
  canvas.scale(size, size);
  canvas.translate(-midX, -midY);
  drawStill(canvas, art.sheet, over);
  if (picture) {
    const whole = { x: 0, y: 0, width: picture.width(), height: picture.height() };
    const sheet = { x: place.left, y: place.top, width: place.wide, height: place.high };
    canvas.drawImageRectOptions(picture, whole, sheet, FilterMode.Linear, MipmapMode.None, over);
  }
  if (back > 0) {
    over.setAlphaf(clamp(3 * back - 0.6, 0, 1));
    drawStill(canvas, art.frame, over);
    over.setAlphaf(1);
  }
  canvas.restore();
}

export function drawWall(canvas: SkCanvas, world: Painted, _area: unknown, art: WallArt) {
  'worklet';
  const { balloons, puffs, skins, rags, cactus, round, dogs } = world;
  const { over, dust, scraps, shade, sausages } = art;
  const kind = kindOf(round);
  over.setAlphaf(1);
  drawStill(canvas, art.room, over);
  if (kind === 'ceiling') {
    drawAlbum(canvas, world, art);
    drawStrings(canvas, world, art.thread);
  } else drawPainting(canvas, world, art);
  for (const { x, y, size: large, ink, age, turn } of puffs) {
    if (age < 0) continue;
    const [red, green, blue] = INKS[ink];
    const seen = kind === 'ceiling' ? clamp(2 - 5 * age, 0, 0.9) : 0.9;
    putTint(dust, Math.floor(10 * turn) % 4, x, y, large * (0.45 + 0.55 * Math.min(1, age / 0.2)), seen, red, green, blue, turn);
  }
  drawTints(canvas, dust);
  for (const { x, y, turn, ink, size: large } of rags) {
    const [red, green, blue] = INKS[ink];
    putTint(scraps, 2, x, y, large, 1, red, green, blue, 0.4 * Math.sin(turn));
  }
  drawTints(canvas, scraps);
  for (const { x, y } of dogs) drawSoft(canvas, x, y + 24, 46, 0.3, shade);
  for (const dog of dogs) drawDog(canvas, dog, sausages);
  for (const { x, y, radius, twists } of balloons) {
    if (twists) for (const at of [-0.34, 0, 0.34]) drawSoft(canvas, x + at * LONG + 6, y + 14, 44, 0.2, shade);
    else drawSoft(canvas, x + 0.35 * radius, y + 0.5 * radius, 1.25 * radius, 0.26, shade);
  }
  for (const balloon of balloons) if (!balloon.twists) drawBalloon(canvas, balloon, art);
  // what wants to be stroked lies before the others
  for (const balloon of balloons) if (balloon.twists) drawLong(canvas, balloon, sausages);
  for (const skin of skins) putSkin(skin, scraps);
  drawTints(canvas, scraps);
  if (kind !== 'cactus') return;
  if (!cactus.held) drawSoft(canvas, cactus.x + 8, cactus.y + 4, 40, 0.34, shade);
  drawStamp(canvas, art.cactus, cactus.x, cactus.y - 4, 1, over, (cactus.lean * 180) / Math.PI);
}

/** For the picture that covers the next opening. */
export const drawKeptWall: typeof drawWall = (canvas, world, area, art) => {
  world.powder = { drawn: 0, bare: true };
  drawWall(canvas, world, area, art);
};
