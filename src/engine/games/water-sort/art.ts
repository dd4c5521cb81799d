import { FilterMode, MipmapMode, type SkCanvas, type SkImage, type SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { newPaint } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, drawStill, paintStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { BLACK, type Colour, mix } from '@/kit/numbers/colour';
import { drunkAt } from './bloom';
import { type Carnation, drawCarnation, drawStem, freeCarnation, paintCarnation } from './carnation';
import { GLOW, WALL } from './colours';
import { type Glass, waits } from './glasses';
import { type Levels, SLIM } from './level';
import { drawRings, drawStream, drawWaters, type Liquid, newLiquid } from './liquid';
import { paintHalo, paintTube } from './tube';
import { loadWall, paintLedge } from './wall';
import { WATERS } from './waters';
import { REHEARSED_TURNS, type World } from './world';

export type WaterArt = {
  wall: Still;
  ledge: Still;
  back: Still;
  front: Still;
  columns: SkImage;
  liquid: Liquid;
  /** What glasses throw onto their ledge: a light for each water, and a shadow. */
  pools: Still[];
  shadow: Still;
  halo: Still;
  over: SkPaint;
  carnation: Carnation;
};

/** For each half width of a glass; the same for all shelves, so that another one is there at once. */
const GLASS_DETAIL = 34;

export async function paintWater(area: PlayArea, dark: boolean, pixelRatio: number): Promise<WaterArt> {
  const mode = dark ? 'dark' : 'light';
  const glow = GLOW[mode];
  const [wall, columns] = await Promise.all([loadWall(area, dark), loadImage(artPictures['twelve-waters'])]);
  const sharp = Math.min(pixelRatio, 2.6);
  return {
    wall,
    ledge: paintLedge(WALL[mode], sharp),
    ...paintTube(glow, GLASS_DETAIL * sharp),
    columns,
    liquid: newLiquid(columns, glow, GLASS_DETAIL * sharp),
    pools: WATERS.map(({ colour }) => paintSpot(mix(BLACK, colour, glow), 0.75)),
    shadow: paintSpot(WALL[mode].shade, 0.95),
    halo: paintHalo(mix(BLACK, [255, 236, 190], glow), 0.4 * GLASS_DETAIL * sharp),
    over: newPaint(),
    carnation: paintCarnation(glow, GLASS_DETAIL * sharp),
  };
}

/** Soft, of radius 1. As a picture it costs far less than its colours would at each frame. */
const paintSpot = (colour: Colour, strength: number) =>
  paintStill([-1, -1, 2, 2], (canvas) => drawLight(canvas, 0, 0, 1, strength, softLight(colour)), 24);

export function freeWater({ wall, ledge, back, front, halo, pools, shadow, columns, liquid, carnation }: WaterArt) {
  'worklet';
  for (const { image } of [wall, ledge, back, front, halo, ...pools, shadow, liquid.ring]) image.dispose();
  columns.dispose();
  freeCarnation(carnation);
}

/** From here on a glass is measured in its half widths. */
function enter(canvas: SkCanvas, { x, y, radius, turn }: Glass) {
  'worklet';
  canvas.save();
  canvas.translate(x, y);
  if (turn) canvas.rotate((turn * 180) / Math.PI, 0, 0);
  canvas.scale(radius, radius);
}

function drawGlass(canvas: SkCanvas, glass: Glass, levels: Levels, art: WaterArt) {
  'worklet';
  enter(canvas, glass);
  drawStill(canvas, art.back, art.over);
  if (glass.waters.length) drawWaters(canvas, glass, levels, 0, art.liquid);
  drawStill(canvas, art.front, art.over);
  canvas.restore();
}

/** A soft spot on a ledge, below a glass that is near; places are in half widths of the glass. */
function drawSpot(canvas: SkCanvas, { x, y, home, radius }: Glass, spot: Still, right: number, down: number, wide: number, over: SkPaint) {
  'worklet';
  const up = Math.min(1, Math.max(0, (home.y - y) / radius));
  const off = Math.min(1, Math.abs(x - home.x) / radius);
  const near = Math.max(0, 1 - 0.4 * up - off);
  if (near === 0) return;
  canvas.save();
  canvas.translate(x + right * radius, home.y + (SLIM + down) * radius - 1);
  canvas.scale(wide * radius, 0.2 * wide * radius);
  over.setAlphaf(near);
  drawStill(canvas, spot, over);
  over.setAlphaf(1);
  canvas.restore();
}

/** What glasses throw onto their ledges: shadows, and in them the colours of their lowest waters. */
function drawFeet(canvas: SkCanvas, glasses: readonly Glass[], { shadow, pools, over }: WaterArt) {
  'worklet';
  for (const glass of glasses) drawSpot(canvas, glass, shadow, 0.4, 0, 2.3, over);
  for (const glass of glasses) if (glass.waters.length) drawSpot(canvas, glass, pools[glass.waters[0].kind], 0.65, 0.08, 1.4, over);
}

/** A flower's head, in half widths of its glass. */
const HEAD = 1.22;

function drawFlower(canvas: SkCanvas, part: 'stem' | 'head', glass: Glass, at: number, drunk: number, { carnation }: WaterArt) {
  'worklet';
  const { x, y, radius, lean, waters, flower } = glass;
  const side = at % 2 ? 1 : -1;
  canvas.save();
  canvas.translate(x + 0.12 * side * radius, y - radius * (0.62 + 5 * (1 - flower) ** 3));
  canvas.rotate(7 * side + 40 * lean, 0, 0);
  canvas.scale(HEAD * radius, HEAD * radius);
  if (part === 'stem') drawStem(canvas, carnation);
  else drawCarnation(canvas, carnation, WATERS[waters[0].kind].colour, drunk);
  canvas.restore();
}

/** Flowers of earlier shelves, side by side in one glass: those behind stand higher. */
function drawBouquet(
  canvas: SkCanvas,
  part: 'stem' | 'head',
  { x, y, radius }: Glass,
  bouquet: readonly number[],
  gathered: number,
  { carnation }: WaterArt,
) {
  'worklet';
  const count = bouquet.length;
  const rows = count > 4 ? 2 : 1;
  for (let row = rows - 1; row >= 0; row--) {
    for (let n = row; n < count; n += rows) {
      const there = Math.min(1, gathered - n);
      if (there <= 0) continue;
      const turn = count > 1 ? (84 * n) / (count - 1) - 42 : 5;
      canvas.save();
      canvas.translate(x, y + 0.5 * radius);
      canvas.rotate(turn * (row ? 0.8 : 1), 0, 0);
      canvas.translate(0, -radius * (1.22 + 0.62 * row + 3 * (1 - there) ** 2));
      canvas.scale(0.74 * radius, 0.74 * radius);
      if (part === 'stem') drawStem(canvas, carnation);
      else drawCarnation(canvas, carnation, WATERS[bouquet[n]].colour, 1);
      canvas.restore();
    }
  }
}

/** Glasses on their way are drawn last, over all that stand. */
const isAloft = ({ x, y, home, radius, turn }: Glass) => {
  'worklet';
  return turn !== 0 || Math.abs(y - home.y) > 0.9 * radius || Math.abs(x - home.x) > 0.1 * radius;
};

/** First what lies behind the water in all of them, then the water, then what lies before it: each kind is quickly drawn at one go. */
function drawStanding(
  canvas: SkCanvas,
  { glasses: all, bloom, bouquet, gathered }: Pick<World, 'glasses' | 'bloom' | 'bouquet' | 'gathered'>,
  levels: Levels,
  art: WaterArt,
) {
  'worklet';
  let vase: Glass | undefined;
  // Of those left over the one nearest to the middle, so that no flower is cut off.
  if (gathered > 0) {
    const middle = (all[0].home.x + all[Math.ceil(all.length / 2) - 1].home.x) / 2;
    for (const glass of all) {
      if (glass.waters.length) continue;
      if (!vase || Math.abs(glass.home.x - middle) < Math.abs(vase.home.x - middle)) vase = glass;
    }
  }
  if (vase) drawBouquet(canvas, 'stem', vase, bouquet, gathered, art);
  for (let at = 0; at < all.length; at++) {
    if (isAloft(all[at])) continue;
    if (all[at].flower) drawFlower(canvas, 'stem', all[at], at, 0, art);
    enter(canvas, all[at]);
    drawStill(canvas, art.back, art.over);
    canvas.restore();
  }
  for (let at = 0; at < all.length; at++) {
    if (isAloft(all[at]) || !all[at].waters.length) continue;
    enter(canvas, all[at]);
    drawWaters(canvas, all[at], levels, 0.35 * drunkAt(bloom, at), art.liquid);
    canvas.restore();
  }
  for (let at = 0; at < all.length; at++) {
    if (isAloft(all[at])) continue;
    enter(canvas, all[at]);
    drawStill(canvas, art.front, art.over);
    canvas.restore();
  }
  for (let at = 0; at < all.length; at++) {
    if (all[at].flower && !isAloft(all[at])) drawFlower(canvas, 'head', all[at], at, drunkAt(bloom, at), art);
  }
  if (vase) drawBouquet(canvas, 'head', vase, bouquet, gathered, art);
}

function drawLedges(canvas: SkCanvas, ledges: readonly number[], width: number, here: number, { ledge, over }: WaterArt) {
  'worklet';
  over.setAlphaf(here);
  for (const y of ledges) {
    canvas.save();
    canvas.translate(0, y);
    canvas.scale(width / 2, 1);
    drawStill(canvas, ledge, over);
    canvas.restore();
  }
  over.setAlphaf(1);
}

/**
 * The graphics processor takes long over the first glass that it sees lean, pour or bloom. So each is drawn once as the game opens,
 * one at a frame, where the wall will cover it.
 */
function rehearse(canvas: SkCanvas, { glasses, levels, places, rehearsed }: World, art: WaterArt) {
  'worklet';
  const waters = [
    { kind: 0, amount: 1 },
    { kind: 1, amount: 1.5 },
  ];
  const { x, y } = glasses[0].home;
  const glass: Glass = { ...glasses[0], x, y, waters, turn: REHEARSED_TURNS[rehearsed], lean: 0.1, flower: 1 };
  drawGlass(canvas, glass, levels, art);
  // Upright ones are cut to their shape in other ways here than there.
  for (const { home } of glass.turn ? [] : glasses) {
    drawGlass(canvas, { ...glass, x: home.x, y: home.y }, levels, art);
    drawGlass(canvas, { ...glass, x: home.x, y: home.y, lean: 0 }, levels, art);
  }
  if (rehearsed === 0) {
    drawFeet(canvas, [glass], art);
    drawStamp(canvas, art.halo, x, y, glass.radius, art.over);
    drawLedges(canvas, places.ledges, places.width, 0.5, art);
  } else if (rehearsed === 1) {
    drawFlower(canvas, 'stem', glass, 0, 0.5, art);
    drawFlower(canvas, 'head', glass, 0, 0.5, art);
  } else {
    const tail = rehearsed === 2 ? 0 : 0.5;
    const flow = { from: 0, to: 0, kind: 0, left: 1, quiet: false, head: 1, tail, x: x - glass.radius, y, gulp: 0 };
    drawStream(canvas, flow, glass, levels, art.liquid);
    drawRings(canvas, flow, glass, levels, art.liquid);
  }
}

export function drawWater(canvas: SkCanvas, world: World, _area: unknown, art: WaterArt) {
  'worklet';
  const { places, glasses, flows, leaving, levels } = world;
  if (world.rehearsed < REHEARSED_TURNS.length) rehearse(canvas, world, art);
  // Never much smaller than it was painted: it needs no smaller copies of itself, which take long to make.
  canvas.drawImageRectOptions(art.wall.image, art.wall.whole, art.wall.place, FilterMode.Linear, MipmapMode.None, art.over);
  // Another number of ledges comes up while the old ones fade.
  const fading = leaving && leaving.ledges.length !== places.ledges.length ? leaving : undefined;
  if (fading) drawLedges(canvas, fading.ledges, places.width, 1 - fading.gone, art);
  drawLedges(canvas, places.ledges, places.width, fading ? fading.gone : 1, art);
  drawFeet(canvas, glasses, art);
  const lit = glasses[world.lit];
  if (lit) drawStamp(canvas, art.halo, lit.home.x, lit.home.y, lit.radius, art.over);
  const running = flows.filter(({ head }, at) => head > 0 && !waits(flows, at));
  for (const flow of running) drawStream(canvas, flow, glasses[flow.to], levels, art.liquid);
  drawStanding(canvas, world, levels, art);
  for (const flow of running) drawRings(canvas, flow, glasses[flow.to], levels, art.liquid);
  for (const glass of glasses) if (isAloft(glass)) drawGlass(canvas, glass, levels, art);
  if (!leaving) return;
  canvas.save();
  canvas.translate(-1.15 * places.width * leaving.gone ** 1.6, 0);
  drawStanding(canvas, leaving, levels, art);
  canvas.restore();
}
