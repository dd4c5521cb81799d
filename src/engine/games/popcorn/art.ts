import { BlendMode, ClipOp, type SkCanvas, type SkImage, Skia, type SkPaint, type SkPath } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { colourShare, fill, line, newPaint, shape } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStamp, drawStill, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import { clamp, hash01, smoothstep } from '@/kit/numbers/random';
import { type Batch, flush, newBatch, put } from '../../shared/atlas/batch';
import { BIRD, cutBirds } from '../../shared/birds/sheet';
import type { Looks } from '../../shared/stage/useToy';
import { drawBird, drawCob, drawFog, drawGiant, drawPoster, drawThreads, lidFlies } from './evenings';
import { putFilm } from './film';
import { type Grain, IN } from './grains';
import { paintBack, paintCob, paintFlame, paintFog, paintFront, paintKitchen, paintLid, paintPoster } from './kitchen';
import { AWAY, COUNTER, type Place } from './place';
import { COUNT, GIANT, kindOf, LOOKS, type World } from './world';

export type PopcornArt = {
  room: Still;
  flakes: SkImage;
  giants: SkImage;
  box: Still;
  front: SkPath;
  stove: Still;
  grips: Still;
  knob: Still;
  back: Still;
  glass: Still;
  lid: Still;
  flame: Still;
  screen: Still;
  cob: Still;
  fog: Still;
  poster: Still;
  /** Somebody small: awake, eyes shut, singing, wings spread. */
  birds: Still[];
  shade: Soft;
  steam: Soft;
  blue: Soft;
  gold: Soft;
  /** The outline of the large kernel. */
  golden: SkPath;
  thread: SkPaint;
  batch: Batch;
  cuts: ReturnType<typeof Skia.XYWHRect>[];
  /** What stands in the room takes on its light; the maize keeps its own. */
  things: SkPaint;
  over: SkPaint;
  shadow: SkPaint;
  night: SkPaint;
};

/** The large kernel, at a radius of `r`: a ball, and its tip. */
const kernel = (r: number) =>
  [
    [0.77, -0.14],
    [0.58, 0.24],
    [0.33, 0.6],
  ]
    .map(
      ([size, y]) =>
        `M${-size * r} ${y * r}a${size * r} ${size * r} 0 1 0 ${2 * size * r} 0a${size * r} ${size * r} 0 1 0 ${-2 * size * r} 0Z`,
    )
    .join('');
const SIDE = 84;
const ACROSS = 6;
/** So much larger than its body a flake is drawn: they lie in front of each other. */
const ROOM = 1.62;

export async function paintPopcorn(place: Place, { dark }: Looks): Promise<PopcornArt> {
  const names = [
    'popcorn-flakes',
    'popcorn-box',
    'popcorn-stove',
    'popcorn-grips',
    'popcorn-knob',
    'popcorn-giants',
    'kenken-birds',
  ] as const;
  const [flakes, box, stove, grips, knob, giants, birds] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const things = newPaint();
  if (dark) things.setColorFilter(colourShare(0.66, 0.66, 0.78));
  const shadow = newPaint();
  shadow.setColorFilter(Skia.ColorFilter.MakeMatrix([0, 0, 0, 0, 0.1, 0, 0, 0, 0, 0.08, 0, 0, 0, 0, 0.16, 0, 0, 0, 1, 0]));
  return {
    room: paintKitchen(place, dark),
    flakes,
    giants,
    cob: paintCob(),
    fog: paintFog(),
    poster: paintPoster(),
    birds: cutBirds()[1].map((whole) => ({
      image: birds,
      whole,
      place: Skia.XYWHRect(-BIRD.x, -BIRD.y, BIRD.width, BIRD.height),
    })),
    box: stillOf(box, [-90, -188, 180, 206]),
    // the rim of the box is a disc that is seen from a little above
    front: shape('M-96 -165A84 16.500 0 0 0 96 -165V30H-96Z'),
    stove: stillOf(stove, [-170, -76, 340, 100]),
    grips: stillOf(grips, [-136, -110, 272, 70]),
    knob: stillOf(knob, [-20, -36, 40, 42]),
    back: paintBack(dark),
    glass: paintFront(),
    lid: paintLid(),
    flame: paintStill([-12, -30, 24, 36], paintFlame),
    screen: paintStill(
      [-170, -110, 340, 220],
      (canvas) => canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-150, -92, 300, 184), 10, 10), fill('#FFF3D6', 1, 5)),
      0.7,
    ),
    shade: newSoft('#141838', 60),
    steam: newSoft('#FFFFFF', 48),
    blue: newSoft('#6E9BFF', 60, BlendMode.Screen),
    gold: newSoft('#C8650C', 60),
    golden: shape(kernel(GIANT.radius)),
    thread: line('#FFD27A', 2, 0.95),
    batch: newBatch(COUNT),
    cuts: Array.from({ length: 12 }, (_, n) => Skia.XYWHRect((n % ACROSS) * SIDE, Math.floor(n / ACROSS) * SIDE, SIDE, SIDE)),
    things,
    over: newPaint(),
    shadow,
    night: fill('#0A0C22'),
  };
}

export function freePopcorn({ flakes, giants, birds, shade, steam, blue, gold, ...stills }: PopcornArt) {
  'worklet';
  const { room, box, stove, grips, knob, back, glass, lid, flame, screen, cob, fog, poster } = stills;
  for (const image of [flakes, giants]) image.dispose();
  for (const { image } of [room, box, stove, grips, knob, back, glass, lid, flame, screen, cob, fog, poster, birds[0]]) image.dispose();
  for (const { spot } of [shade, steam, blue, gold]) spot.image.dispose();
}

function putGrain(art: PopcornArt, { open, look, x, y, turn, radius, at }: Grain) {
  'worklet';
  const { batch, cuts } = art;
  if (open < 0) return put(batch, cuts[LOOKS.kernel], (1.5 * radius) / 42, turn, 42, 42, x, y);
  // In bursting it is larger than it will be, for a moment.
  const swell = 1 + 0.35 * Math.exp(-14 * open) * Math.min(1, open / 0.04);
  const special = look === LOOKS.rabbit || look === LOOKS.duck;
  const size = (ROOM * radius * swell * (special ? (at === IN.hand ? 1.9 : 1.2) : at === IN.hand ? 1.15 : 1)) / 42;
  put(batch, cuts[look], size, special && at !== IN.air ? 0.3 * Math.sin(turn) : turn, 42, 42, x, y);
}

function drawGrains(canvas: SkCanvas, { grains }: World, art: PopcornArt, at: number) {
  'worklet';
  for (const grain of grains) if (grain.at === at) putGrain(art, grain);
  flush(canvas, art.flakes, art.batch, art.over);
}

/** A ring of little flames, which lick along the floor of the pot, and stand up when it is gone. */
function drawFlames(canvas: SkCanvas, { seconds, pot, duck, duckX, still, lifted, idle }: World, art: PopcornArt, before: boolean) {
  'worklet';
  const away = clamp(-pot.y / 40, 0, 1);
  const lively = still ? 0 : smoothstep(6, 4, idle);
  const blown = 0.3 * Math.min(1, Math.abs(pot.vx) / 500) * Math.sign(pot.vx);
  for (let n = 0; n < 14; n++) {
    const turn = (2 * Math.PI * (n + 0.5)) / 14;
    const deep = Math.sin(turn);
    if (deep > 0 !== before) continue;
    const side = Math.cos(turn);
    const flicker = lively * (Math.sin(seconds * (17 + 3 * hash01(n)) + 9 * n) * 0.12 + Math.sin(seconds * 7 + 2 * n) * 0.08);
    const near = duck * Math.exp(-(((46 * side - duckX) / 60) ** 2));
    const size = (0.9 + 0.3 * away + flicker) * (1 - 0.6 * near) * (lifted ? 0.6 : 0.72 + 0.28 * lively);
    art.over.setAlphaf(before ? 0.95 : 0.6);
    drawStamp(
      canvas,
      art.flame,
      44 * side,
      20 + 7 * deep,
      size,
      art.over,
      (62 * side * (1 - 0.75 * away) + 60 * blown) * (1 - 0.3 * Math.abs(deep)),
    );
  }
  art.over.setAlphaf(1);
}

function drawPot(canvas: SkCanvas, world: World, art: PopcornArt) {
  'worklet';
  const { pot, lid, off, round, giant } = world;
  const lean = (pot.lean * 180) / Math.PI;
  const turned = () => {
    canvas.save();
    canvas.translate(pot.x, pot.y);
    canvas.rotate(lean, 0, 0);
  };
  turned();
  drawStill(canvas, art.grips, art.things);
  drawStill(canvas, art.back, art.over);
  canvas.restore();
  drawThreads(canvas, world, art, false);
  drawGrains(canvas, world, art, IN.pot);
  if (kindOf(round) === 'giant' && giant.open < 0) drawGiant(canvas, world, art);
  turned();
  drawFog(canvas, world, art);
  drawStill(canvas, art.glass, art.over);
  canvas.restore();
  if (kindOf(round) === 'catch') return;
  const flies = lidFlies(world);
  if (flies > 0) {
    // It will be a while until it is back.
    if (flies > 2) return;
    canvas.save();
    canvas.translate(pot.x - 60 * flies, pot.y + lid.y - 1500 * flies);
    canvas.rotate(-200 * flies, 0, 0);
    drawStill(canvas, art.lid, art.over);
    drawStamp(canvas, art.knob, 0, -33, 1, art.things);
    canvas.restore();
    return;
  }
  // Taken off, it goes over to the left and leans there.
  canvas.save();
  canvas.translate(pot.x * (1 - off) - 152 * off, (pot.y + lid.y - 3) * (1 - off) + 18 * off - 190 * off * (1 - off));
  canvas.rotate((clamp(lid.rock, -0.14, 0.14) * 180) / Math.PI - 62 * off, 0, 0);
  drawStill(canvas, art.lid, art.over);
  drawStamp(canvas, art.knob, 0, -33, 1, art.things);
  canvas.restore();
}

function drawBox(canvas: SkCanvas, world: World, art: PopcornArt, front: boolean) {
  'worklet';
  const { box, crumple } = world;
  canvas.save();
  canvas.translate(box.x, box.y);
  canvas.skew(-0.14 * crumple + clamp(-0.0003 * box.vx, -0.1, 0.1), 0);
  if (front) canvas.clipPath(art.front, ClipOp.Intersect, true);
  drawStill(canvas, art.box, art.things);
  canvas.restore();
}

/** The wall becomes a cinema, and whoever was lifted out plays in it. */
function drawShow(canvas: SkCanvas, world: World, art: PopcornArt) {
  'worklet';
  const { show, showing, still, view } = world;
  if (show <= 0) return;
  const { night, over, screen, shadow } = art;
  night.setAlphaf(0.62 * show);
  canvas.drawRect({ x: -2000, y: -2000, width: 5000, height: 4000 }, night);
  const [x, y] = [AWAY * view, -266];
  // the lamp warms up, and trembles a little, as they do
  over.setAlphaf(show * (still ? 0.9 : 0.88 + 0.05 * Math.sin(31 * showing)));
  drawStamp(canvas, screen, x, y, 1, over);
  over.setAlphaf(1);
  canvas.save();
  canvas.clipRect({ x: x - 148, y: y - 90, width: 296, height: 180 }, ClipOp.Intersect, true);
  putFilm(world, art, x, y);
  flush(canvas, art.flakes, art.batch, shadow);
  canvas.restore();
}

export function drawPopcorn(canvas: SkCanvas, world: World, _area: unknown, art: PopcornArt) {
  'worklet';
  const { place, view, puffs, box, round, giant } = world;
  const { over, shade } = art;
  over.setAlphaf(1);
  drawStill(canvas, art.room, over);
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  canvas.translate(-AWAY * view, 0);
  if (world.poster) drawPoster(canvas, world.poster, art);
  canvas.save();
  canvas.translate(24, COUNTER - 2);
  canvas.scale(1, 0.16);
  drawSoft(canvas, 0, 0, 230, 0.75, shade);
  canvas.translate(box.x - 10, (box.y - COUNTER) / 0.16);
  drawSoft(canvas, 0, 0, 112, 0.8, shade);
  canvas.restore();
  canvas.save();
  canvas.translate(0, COUNTER);
  drawStill(canvas, art.stove, art.things);
  canvas.restore();
  drawSoft(canvas, 0, 8, 96, 0.5, art.blue);
  drawFlames(canvas, world, art, false);
  drawPot(canvas, world, art);
  drawFlames(canvas, world, art, true);
  drawCob(canvas, world, art);
  for (const { x, y, age } of puffs)
    drawSoft(canvas, x, y - 60 * age, 12 + 34 * age, 0.2 * Math.min(1, 5 * age) * (1 - age / 1.4), art.steam);
  drawShow(canvas, world, art);
  drawBox(canvas, world, art, false);
  drawThreads(canvas, world, art, true);
  drawGrains(canvas, world, art, IN.box);
  const bursts = kindOf(round) === 'giant' && giant.open >= 0;
  if (bursts && giant.landed) drawGiant(canvas, world, art);
  drawBox(canvas, world, art, true);
  if (bursts && !giant.landed) drawGiant(canvas, world, art);
  drawGrains(canvas, world, art, IN.counter);
  drawBird(canvas, world, art);
  drawGrains(canvas, world, art, IN.air);
  drawGrains(canvas, world, art, IN.hand);
  canvas.restore();
}
