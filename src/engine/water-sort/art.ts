/*
 * Paints the pictures and paints of the water game once, and draws a whole frame from them and the
 * world. `paintWater` makes the art, `drawWater` lays the frame from back to front, and
 * `freeWater` disposes of the images, after which the art must not be drawn. Depth comes from the
 * order of the calls alone: wall, ledges, feet, streams, standing glasses, rings, glasses aloft,
 * and last the set that is leaving. The drawing functions share the paint `over`, so whoever
 * changes its alpha has to restore it.
 */
import type { SkCanvas, SkImage, SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { newPaint } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, drawStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { BLACK, mix } from '@/kit/numbers/colour';
import { drunkAt } from './bloom';
import { type Carnation, drawCarnation, drawStem, freeCarnation, paintCarnation } from './carnation';
import { GLOW, WALL } from './colours';
import { type Glass, waits } from './glasses';
import { type Levels, SLIM } from './level';
import { drawRings, drawStream, drawWaters, type Liquid, newLiquid } from './liquid';
import { paintTube } from './tube';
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
  /**
   * One for each entry of `WATERS`, in the same order, so that the `kind` of a water is its index.
   */
  pools: SkPaint[];
  shadow: SkPaint;
  lamp: SkPaint;
  over: SkPaint;
  carnation: Carnation;
};

/** For each half width of a glass; the same for all shelves, so that another one is there at once. */
const GLASS_DETAIL = 34;

export async function paintWater(area: PlayArea, dark: boolean, pixelRatio: number): Promise<WaterArt> {
  const mode = dark ? 'dark' : 'light';
  const glow = GLOW[mode];
  // Both load at the same time, and if either fails the whole promise rejects, so there is never
  // art with only one of them.
  const [wall, columns] = await Promise.all([loadWall(area, dark), loadImage(artPictures['twelve-waters'])]);
  // Beyond 2.6 pixels to a unit the pictures grow no further. At a ratio of 3 a glass is painted
  // with 34 * 2.6 = 88.4 pixels for each half width, at a ratio of 2 with 68.
  const sharp = Math.min(pixelRatio, 2.6);
  return {
    wall,
    ledge: paintLedge(WALL[mode], sharp),
    ...paintTube(glow, GLASS_DETAIL * sharp),
    columns,
    liquid: newLiquid(columns, glow),
    pools: WATERS.map(({ colour }) => softLight(mix(BLACK, colour, glow))),
    shadow: softLight(WALL[mode].shade),
    lamp: softLight([255, 236, 190]),
    over: newPaint(),
    carnation: paintCarnation(glow, GLASS_DETAIL * sharp),
  };
}

export function freeWater({ wall, ledge, back, front, columns, carnation }: WaterArt) {
  'worklet';
  // `columns` was also given to `newLiquid`, so the liquid is of no use once this has run.
  for (const image of [wall.image, ledge.image, back.image, front.image, columns]) image.dispose();
  freeCarnation(carnation);
}

/** `thirst` is how much of its water a flower has drunk. */
function drawGlass(canvas: SkCanvas, glass: Glass, levels: Levels, art: WaterArt, thirst = 0) {
  'worklet';
  // After the scaling one unit is half the width of the glass, so the same pictures serve every
  // size. `turn` is in radians while the canvas wants degrees. The waters go between back and
  // front, so that the front of the glass lies over them.
  const { x, y, radius, turn, waters } = glass;
  canvas.save();
  canvas.translate(x, y);
  if (turn) canvas.rotate((turn * 180) / Math.PI, 0, 0);
  canvas.scale(radius, radius);
  drawStamp(canvas, art.back, 0, 0, 1, art.over);
  if (waters.length) drawWaters(canvas, glass, levels, thirst, art.liquid);
  drawStamp(canvas, art.front, 0, 0, 1, art.over);
  canvas.restore();
}

/** What a glass throws onto its ledge: a shadow, and in it the colour of its lowest water. */
function drawFoot(canvas: SkCanvas, { x, y, home, radius, waters }: Glass, art: WaterArt, lit: boolean) {
  'worklet';
  // Measured from `home`, not from `y`: the shadow stays down on the ledge when the glass is
  // lifted, and follows it only sideways.
  const bottom = home.y + SLIM * radius;
  const up = Math.min(1, Math.max(0, (home.y - y) / radius));
  const off = Math.min(1, Math.abs(x - home.x) / radius);
  // Lifting weakens the shadow by 0.4 at most, moving aside can take it away. Raised by half a
  // radius and moved by 0.3 of one, `near` is 1 - 0.2 - 0.3 = 0.5; a full radius aside it is 0.
  const near = Math.max(0, 1 - 0.4 * up - off);
  if (lit) {
    canvas.save();
    // The lamp belongs to the place and not to the glass, so it stays at `home` when the glass is
    // carried off.
    canvas.translate(home.x, home.y + 0.5 * SLIM * radius);
    canvas.scale(0.55, 1);
    drawLight(canvas, 0, 0, 5.2 * radius, 0.75, art.lamp);
    canvas.restore();
  }
  canvas.save();
  canvas.translate(x + 0.4 * radius, bottom - 1);
  // Flattens the round lights into ellipses lying on the ledge. Offsets shrink too: the 0.4 radius
  // by which the colour sits lower becomes 0.08.
  canvas.scale(1, 0.2);
  drawLight(canvas, 0, 0, 2.3 * radius, 0.95 * near, art.shadow);
  if (waters.length) drawLight(canvas, 0.25 * radius, 0.4 * radius, 1.4 * radius, 0.75 * near, art.pools[waters[0].kind]);
  canvas.restore();
}

/** A flower's head, in half widths of its glass. */
const HEAD = 1.22;

function drawFlower(canvas: SkCanvas, part: 'stem' | 'head', glass: Glass, at: number, drunk: number, { carnation }: WaterArt) {
  'worklet';
  const { x, y, radius, lean, waters, flower } = glass;
  const side = at % 2 ? 1 : -1;
  canvas.save();
  // A flower comes down from above and slows as it arrives: its head is 5.62 radii over the middle
  // at `flower` 0, about 1.25 at 0.5, and 0.62 at 1.
  canvas.translate(x + 0.12 * side * radius, y - radius * (0.62 + 5 * (1 - flower) ** 3));
  // In degrees. Neighbours tilt to opposite sides, and `lean` adds to that: at an even place with
  // a lean of 0.1 it is -7 + 4 = -3.
  canvas.rotate(7 * side + 40 * lean, 0, 0);
  canvas.scale(HEAD * radius, HEAD * radius);
  if (part === 'stem') drawStem(canvas, carnation);
  else drawCarnation(canvas, carnation, WATERS[waters[0].kind].colour, drunk);
  canvas.restore();
}

/** Glasses on their way are drawn last, over all that stand. */
const isAloft = ({ x, y, home, radius, turn }: Glass) => {
  'worklet';
  // A glass raised straight up by up to 0.9 of its radius still counts as standing. `drawStanding`
  // skips what this accepts and `drawWater` draws just that later, so both must ask the same
  // question, or a glass would be drawn twice or not at all.
  return turn !== 0 || Math.abs(y - home.y) > 0.9 * radius || Math.abs(x - home.x) > 0.1 * radius;
};

function drawStanding(canvas: SkCanvas, glasses: readonly Glass[], bloom: number, levels: Levels, art: WaterArt) {
  'worklet';
  for (let at = 0; at < glasses.length; at++) {
    const glass = glasses[at];
    if (isAloft(glass)) continue;
    const drunk = drunkAt(bloom, at);
    // The stem goes before the glass and the head after it, so that the stem is seen through glass
    // and water while the petals lie over the rim.
    if (glass.flower) drawFlower(canvas, 'stem', glass, at, drunk, art);
    drawGlass(canvas, glass, levels, art, 0.35 * drunk);
    if (glass.flower) drawFlower(canvas, 'head', glass, at, drunk, art);
  }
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
  // The wall and the glasses are drawn with the same paint and would come out faded if this were
  // left out.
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
  // A copy with its own place, waters and turn, so the glass in the world is not touched. There
  // has to be at least one glass to copy from.
  const glass: Glass = { ...glasses[0], x, y, waters, turn: REHEARSED_TURNS[rehearsed], lean: 0.1, flower: 1 };
  drawGlass(canvas, glass, levels, art);
  if (rehearsed === 0) {
    drawFoot(canvas, glass, art, true);
    drawLedges(canvas, places.ledges, places.width, 0.5, art);
  } else if (rehearsed === 1) {
    drawFlower(canvas, 'stem', glass, 0, 0.5, art);
    drawFlower(canvas, 'head', glass, 0, 0.5, art);
  } else {
    // One frame has a stream that is still whole, the next one whose tail has already left the
    // start.
    const tail = rehearsed === 2 ? 0 : 0.5;
    const flow = { from: 0, to: 0, kind: 0, left: 1, quiet: false, head: 1, tail, x: x - glass.radius, y, gulp: 0 };
    drawStream(canvas, flow, glass, levels, art.liquid);
    drawRings(canvas, flow, glass, levels, art.liquid);
  }
}

export function drawWater(canvas: SkCanvas, world: World, _area: unknown, art: WaterArt) {
  'worklet';
  const { places, glasses, flows, leaving, levels, bloom } = world;
  // Has to come before the wall, which then paints over what was rehearsed.
  if (world.rehearsed < REHEARSED_TURNS.length) rehearse(canvas, world, art);
  drawStill(canvas, art.wall, art.over);
  // Another number of ledges comes up while the old ones fade.
  const fading = leaving && leaving.ledges.length !== places.ledges.length ? leaving : undefined;
  if (fading) drawLedges(canvas, fading.ledges, places.width, 1 - fading.gone, art);
  drawLedges(canvas, places.ledges, places.width, fading ? fading.gone : 1, art);
  for (let at = 0; at < glasses.length; at++) drawFoot(canvas, glasses[at], art, at === world.lit);
  // `waits` needs the place of a flow in the full list, so it is asked before the list is
  // shortened.
  const running = flows.filter(({ head }, at) => head > 0 && !waits(flows, at));
  for (const flow of running) drawStream(canvas, flow, glasses[flow.to], levels, art.liquid);
  drawStanding(canvas, glasses, bloom, levels, art);
  // Rings come after the standing glasses and lie over them, while the streams above were drawn
  // before and lie behind.
  for (const flow of running) drawRings(canvas, flow, glasses[flow.to], levels, art.liquid);
  for (const glass of glasses) if (isAloft(glass)) drawGlass(canvas, glass, levels, art);
  if (!leaving) return;
  canvas.save();
  // The old glasses start slowly and gather speed to the left: at `gone` 0.5 they have moved about
  // 0.38 of the width, and at 1 they are 1.15 widths away, which is more than the whole width.
  canvas.translate(-1.15 * places.width * leaving.gone ** 1.6, 0);
  drawStanding(canvas, leaving.glasses, leaving.bloom, levels, art);
  canvas.restore();
}
