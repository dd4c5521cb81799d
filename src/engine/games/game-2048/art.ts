import {
  BlendMode,
  ClipOp,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkPicture,
  type SkRect,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { fill, newPaint } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawSprites, newSprites, putSprite, type Sprites, square } from '@/kit/canvas/sprites';
import { drawStamp, paintStill, type Still } from '@/kit/canvas/still';
import { loadTypeface } from '@/kit/canvas/typeface';
import { type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { hash01 } from '@/kit/numbers/random';
import { BLOCKS, drawFrom, homeOf, newSheet, type Sheet } from './blocks';
import { CRUMBS, STRIPS } from './breath';
import { clayOf, ROOM } from './colours';
import { middle, type Places } from './places';
import { cubeAt, FIRST } from './pyramid';
import { DETAIL, MARGIN, paintRoom, paintTray, recordPlan } from './room';
import { SIDE } from './rules';
import { type Block, BORN_SECONDS, DOWN, KNEADED, RIGHT, seenAt, type World } from './world';

/** A block's side, as a part of its hollow. */
const PART = 0.95;
/** The side of a crumb in its picture, in pixels, and in how many turns there is one of each colour. */
const CRUMB = 22;
const TURNS = 3;
/** Clay in its own shade. */
const UMBER: Colour = [74, 34, 20];
/** Along the edge of a block that breaks. */
const LUMPS = 14;
/** In the evening all clay is dimmer and a little warmer. */
const DUSK: Colour = [0.99, 0.95, 0.93];
/** What is taken from all its colours then: the white of the numbers stays bright. */
const SHADE = 0.13;
const KNEAD_SECONDS = 0.13;

export type Art = {
  places: Places;
  room: SkImage;
  plan: SkPicture;
  tray: SkImage;
  clay: SkImage;
  sheet: Sheet;
  block: SkRect;
  cube: SkRect;
  shadow: Still;
  /** Out of blocks that shine. */
  glow: SkPaint;
  /** By the power of their block, each in a few turns. */
  crumbs: Sprites;
  dim: SkPaint;
  over: SkPaint;
};

export async function paintArt(places: Places, dark: boolean): Promise<Art> {
  const [clay, typeface] = await Promise.all([loadImage(artPictures['number-blocks']), loadTypeface('Manrope_700Bold')]);
  const colours = ROOM[dark ? 'dark' : 'light'];
  const over = newPaint();
  const [red, green, blue] = DUSK;
  const less = (channel: number, share: number) => Math.max(0, share * channel - 255 * SHADE);
  const dimmed = ([r, g, b]: Colour): Colour => (dark ? [less(r, red), less(g, green), less(b, blue)] : [r, g, b]);
  if (dark)
    over.setColorFilter(Skia.ColorFilter.MakeMatrix([red, 0, 0, 0, -SHADE, 0, green, 0, 0, -SHADE, 0, 0, blue, 0, -SHADE, 0, 0, 0, 1, 0]));
  const side = PART * places.board.cell;
  return {
    places,
    room: paintRoom(places, colours),
    plan: recordPlan(places, colours, typeface),
    tray: paintTray(places, colours, dark),
    clay,
    sheet: newSheet(),
    block: homeOf(side),
    cube: homeOf(places.cube),
    shadow: paintShadow(side),
    glow: softLight([255, 186, 96], undefined, BlendMode.Plus),
    crumbs: newSprites(TURNS * (BLOCKS.count + 1), square(1.5 * CRUMB), CRUMBS + SIDE * SIDE * LUMPS, (canvas, kind) =>
      drawCrumb(canvas, dimmed(clayOf(Math.max(1, Math.floor(kind / TURNS))).clay), kind % TURNS),
    ),
    dim: newPaint(),
    over,
  };
}

function paintShadow(side: number) {
  const room = 0.8 * side;
  const form = Skia.RRectXY(Skia.XYWHRect(-side / 2, -side / 2, side, side), 0.2 * side, 0.2 * side);
  return paintStill([-room, -room, 2 * room, 2 * room], (canvas) => canvas.drawRRect(form, fill([14, 16, 40], 1, 0.07 * side)), 1);
}

/** A crumb has a bright side and a dark one. */
function drawCrumb(canvas: SkCanvas, clay: Colour, turn: number) {
  canvas.rotate(30 * turn, 0, 0);
  for (const [colour, side, shift] of [
    [mix(clay, UMBER, 0.42), CRUMB, 0],
    [mix(clay, WHITE, 0.1), 0.74 * CRUMB, -0.08 * CRUMB],
  ] as const) {
    const [x, y] = [shift - side / 2, shift - side / 2];
    canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(x, y, side, 0.86 * side), 0.34 * side, 0.34 * side), fill(colour));
  }
}

export function freeArt({ room, plan, tray, clay, shadow, crumbs }: Art) {
  'worklet';
  plan.dispose();
  for (const image of [room, tray, clay, shadow.image, crumbs.dots.image]) image.dispose();
}

/** How far a block that a push has pressed is out of shape: 1 is square. */
function shapeOf({ rung, force }: Block) {
  'worklet';
  return rung > 0.6 ? 1 : 1 - force * Math.exp(-9 * rung) * Math.cos(25 * rung);
}

function drawShadow(canvas: SkCanvas, world: World, block: Block, { places, shadow, dim }: Art) {
  'worklet';
  const lift = block.lifted;
  const at = seenAt(world, block);
  const { x, y } = middle(places, at.x, at.y);
  const { cell } = places.board;
  const grown = Math.min(1, Math.max(0, block.age / BORN_SECONDS));
  dim.setAlphaf((0.55 - 0.2 * lift) * grown * (1 - Math.min(1, Math.max(0, block.gone ?? 0))));
  drawStamp(canvas, shadow, x + cell * (0.045 + 0.09 * lift), y + cell * (0.1 + 0.16 * lift), grown, dim);
}

/** How far down a strip of a block is gone, from the middle of its face, in sides of a cell. Neighbours hold together. */
function brokenAt(cell: number, strip: number, gone: number) {
  'worklet';
  const high = hash01(cell * STRIPS + strip) + hash01(cell * STRIPS + strip + 1);
  return 1.45 * gone - 0.55 - 0.16 * high;
}

/** What the breath has left of a block: it breaks off unevenly, from above. */
function drawRest(canvas: SkCanvas, block: Block, gone: number, { places, clay, sheet, block: home, over }: Art) {
  'worklet';
  const side = places.board.cell;
  const wide = (1.04 * side) / STRIPS;
  for (let strip = 0; strip < STRIPS; strip++) {
    const top = side * brokenAt(block.cell, strip, gone);
    canvas.save();
    canvas.clipRect({ x: strip * wide - 0.52 * side, y: top, width: wide, height: 2 * side }, ClipOp.Intersect, false);
    drawFrom(canvas, clay, sheet.blocks[block.power - 1], home, over);
    canvas.restore();
  }
}

/** Lumps lie where a block breaks, so that its edge is as rough as clay. */
function putLumps(world: World, { power, cell, x, y, gone = 0 }: Block, { places, crumbs }: Art) {
  'worklet';
  if (gone <= 0 || gone >= 1 || world.still) return;
  const side = places.board.cell;
  const at = middle(places, x, y);
  for (let lump = 0; lump < LUMPS; lump++) {
    const along = (lump + 0.5) / LUMPS;
    const down = brokenAt(cell, Math.floor(along * STRIPS), gone);
    if (down < -0.46 || down > 0.5) continue;
    const size = 0.13 + 0.09 * hash01(31 * cell + lump);
    const scale = (size * side) / CRUMB;
    putSprite(crumbs, TURNS * power + (lump % TURNS), at.x + 0.92 * side * (along - 0.5), at.y + side * (down - 0.01), scale);
  }
}

function drawBlock(canvas: SkCanvas, world: World, block: Block, art: Art) {
  'worklet';
  const { places, clay, sheet, over } = art;
  const { power, cell, age, rung, force, onto, gone = 0 } = block;
  if (age <= 0) return;
  const side = places.board.cell;
  const at = seenAt(world, block);
  const { x, y } = middle(places, at.x, at.y);
  const lift = block.lifted;
  const shake = lift > 0 && !world.still ? 0.4 + 2.2 * lift * lift : 0;
  const beat = 57 * world.breath.seconds + 2.1 * cell;
  const grown = age < BORN_SECONDS && !world.still ? 0.4 + (0.6 * Math.sin((1.9 * age) / BORN_SECONDS)) / Math.sin(1.9) : 1;
  const wide = shapeOf(block);
  const size = grown * (1 + 0.07 * lift);
  over.setAlphaf(world.still ? 1 - Math.min(1, Math.max(0, gone)) : 1);
  canvas.save();
  canvas.translate(x + shake * Math.sin(beat), y - side * (0.035 + 0.09 * lift) + 0.6 * shake * Math.sin(1.37 * beat));
  if (shake) canvas.rotate(0.9 * shake * Math.sin(0.83 * beat + cell), 0, 0);
  if (onto === 'floor') canvas.scale(size * wide, size * wide);
  else {
    // Dough that is pressed against a wall stays there, and gives way to the sides.
    const tall = 1 + 0.55 * (1 - wide);
    const away = 0.5 * side * (1 - wide);
    canvas.translate(RIGHT[onto] * away, DOWN[onto] * away);
    canvas.scale(size * (RIGHT[onto] ? wide : tall), size * (RIGHT[onto] ? tall : wide));
  }
  if (gone > 0 && !world.still) drawRest(canvas, block, gone, art);
  else drawFrom(canvas, clay, sheet.blocks[power - 1], art.block, over);
  if (force === KNEADED && rung < KNEAD_SECONDS) {
    // The two that were kneaded can still be seen for a moment.
    over.setAlphaf(1 - rung / KNEAD_SECONDS);
    drawFrom(canvas, clay, sheet.blocks[power - 2], art.block, over);
  }
  canvas.restore();
}

function drawCrumbs(canvas: SkCanvas, world: World, art: Art) {
  'worklet';
  const { crumbs } = art;
  const { crumbs: flying } = world;
  for (const block of world.blocks) putLumps(world, block, art);
  for (let n = 0; n < flying.length; n++) {
    const { power, x, y, size, age, lasts } = flying[n];
    const scale = ((2 * size) / CRUMB) * Math.min(1, 3 * (1 - age / lasts));
    putSprite(crumbs, TURNS * power + (Math.floor(9 * age + size * 50) % TURNS), x, y, scale);
  }
  drawSprites(canvas, crumbs);
}

/** The blocks of the pyramid that stand, or those that are still on their way. */
function drawPyramid(canvas: SkCanvas, world: World, { clay, sheet, cube: home, shadow, places, over, dim }: Art, flying: boolean) {
  'worklet';
  const side = places.cube;
  for (const cube of world.pyramid) {
    if (cube.way < 1 !== flying || cube.way < 0) continue;
    const { x, y, size } = cubeAt(world, cube);
    const hopping = cube.hop > 0 && cube.hop < 1;
    const hop = hopping ? Math.sin(Math.PI * cube.hop) : 0;
    const squash = hopping && cube.hop > 0.8 ? 1 + 0.5 * (1 - cube.hop) : 1;
    const crooked = ((cube.power * 37) % 5) - 2; // as if set down by hand
    if (!flying) {
      dim.setAlphaf(0.5 - 0.3 * hop);
      drawStamp(canvas, shadow, x + 0.1 * side, y + 0.1 * side, (0.95 * side) / places.board.cell, dim);
    }
    over.setAlphaf(1);
    canvas.save();
    canvas.translate(x + 0.012 * side * crooked, y - 0.42 * side * hop + 0.5 * side * size);
    canvas.rotate(flying ? 360 * (cube.way - 1) : 0.55 * crooked + 5 * hop * (crooked > 0 ? 1 : -1), 0, -0.5 * side * size);
    canvas.scale(size * squash, size / squash);
    canvas.translate(0, -0.5 * side);
    drawFrom(canvas, clay, sheet.cubes[cube.power - FIRST], home, over);
    canvas.restore();
  }
}

/** Whole storeys shine: light falls out of each block onto its neighbours and the wall. */
function drawGlow(canvas: SkCanvas, world: World, { glow, places }: Art, size: number, strength: number) {
  'worklet';
  for (const cube of world.pyramid) {
    const light = Math.min(1, world.lit - (cube.power - FIRST));
    if (light <= 0 || cube.way < 1) continue;
    const { x, y } = cubeAt(world, cube);
    drawLight(canvas, x, y, size * places.cube, strength * light, glow);
  }
}

export function draw2048(canvas: SkCanvas, world: World, _area: unknown, art: Art) {
  'worklet';
  const { places, room, plan, tray, dim } = art;
  dim.setAlphaf(1);
  canvas.drawImageOptions(room, 0, 0, FilterMode.Linear, MipmapMode.None, dim);
  canvas.drawPicture(plan);
  drawGlow(canvas, world, art, 2, 0.62);
  drawPyramid(canvas, world, art, false);
  drawGlow(canvas, world, art, 1.1, 0.24);
  dim.setAlphaf(1);
  canvas.save();
  canvas.translate(places.x - MARGIN, places.y - MARGIN);
  canvas.scale(1 / DETAIL, 1 / DETAIL);
  canvas.drawImageOptions(tray, 0, 0, FilterMode.Linear, MipmapMode.None, dim);
  canvas.restore();
  for (const block of world.blocks) drawShadow(canvas, world, block, art);
  // From the far row to the near one, so that no front covers a face.
  for (let row = 0; row < places.board.rows; row++) {
    for (const block of world.blocks) if (Math.round(block.y) === row) drawBlock(canvas, world, block, art);
  }
  drawCrumbs(canvas, world, art);
  drawPyramid(canvas, world, art, true);
}
