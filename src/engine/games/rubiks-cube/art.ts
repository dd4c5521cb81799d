import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPaint, type SkShader } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { newPaint } from '@/kit/canvas/brush';
import { showCells } from '@/kit/canvas/cells';
import { loadImage } from '@/kit/canvas/paint';
import { compile } from '@/kit/canvas/shader';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStamp, drawStill, SHARP, type Still } from '@/kit/canvas/still';
import { lerp, smoothstep } from '@/kit/numbers/random';
import type { Pose } from '../../shared/solids/turns';
import type { Looks } from '../../shared/stage/useToy';
import { type Ending, MELT, MELTED, ROUND, ROW, rolledPose, rolledWay } from './ending';
import { drawLadybird, freeLadybird, type Ladybird, paintLadybird } from './ladybird';
import { type CubePlace, REST_POSE } from './places';
import { paintRoom, paintShadow } from './room';
import { CUBE, MELTING } from './shader';
import type { CubeWorld } from './sim';
import { SPROUT, type Sprout, sproutAt } from './sprout';
import { COLOURS, newTiles, sortTiles } from './tiles';

const LAYERS = compile(CUBE);
const BALL = compile(MELTING);
/** The ball is so large beside its cube. */
export const SMALL = 0.21;
const GLAZES = COLOURS.flat().map((channel) => channel / 255);

export type CubeArt = {
  balls: SkImage;
  ladybird: Ladybird;
  room: Still;
  shadow: Still;
  /** Beneath balls. */
  shade: Soft;
  over: SkPaint;
  solid: SkPaint;
  /** The tiles as the shader reads them, and of which version they are. */
  tiles: { version: number; cells: Uint8Array; shader?: SkShader };
  /** Those of a whole cube of two. */
  small?: SkShader;
};

/** A ball's picture has some room around it. */
const PART = 128;
const BALLS = Array.from({ length: ROW }, (_, n) => Skia.XYWHRect(n * PART, 0, PART, PART));
const BALL_PLACE = Skia.XYWHRect(-1.1, -1.1, 2.2, 2.2);

/** All of its layers turn around the upright way. */
function wholeTiles(count: number) {
  const cells = new Uint8Array(48 * count * count);
  sortTiles(newTiles(count), count, 1, cells);
  return showCells(cells, 6 * count, 2 * count);
}

export const paintCube = async (place: CubePlace, { dark }: Looks): Promise<CubeArt> => ({
  balls: await loadImage(artPictures['rubiks-cube-balls']),
  ladybird: paintLadybird(),
  room: paintRoom(place, dark),
  shadow: paintShadow(place, dark),
  shade: newSoft(dark ? '#060B14' : '#2C4262', 40),
  over: newPaint(),
  solid: newPaint(),
  tiles: { version: 0, cells: new Uint8Array(0) },
  small: wholeTiles(2),
});

export function freeCube({ balls, ladybird, room, shadow, shade, tiles, small }: CubeArt) {
  'worklet';
  balls.dispose();
  freeLadybird(ladybird);
  room.image.dispose();
  shadow.image.dispose();
  shade.spot.image.dispose();
  tiles.shader?.dispose();
  small?.dispose();
}

function tilesOf({ version, count, tiles, axis }: CubeWorld, art: CubeArt) {
  'worklet';
  const now = art.tiles;
  if (now.shader && now.version === version) return now.shader;
  if (now.cells.length !== 48 * count * count) now.cells = new Uint8Array(48 * count * count);
  sortTiles(tiles, count, axis, now.cells);
  now.shader?.dispose();
  now.shader = showCells(now.cells, 6 * count, 2 * count);
  now.version = version;
  return now.shader;
}

/** What the shader needs besides the tiles, where all layers turn around `axis`. */
function layersAt(x: number, y: number, size: number, pose: Pose, axis: number, turns: readonly number[], count: number, signs: number) {
  'worklet';
  const uniforms = [x, y, size];
  for (const way of [(axis + 1) % 3, (axis + 2) % 3, axis]) uniforms.push(pose[3 * way], pose[3 * way + 1], pose[3 * way + 2]);
  for (let n = 0; n < 4; n++) uniforms.push(Math.sin(turns[n] ?? 0), Math.cos(turns[n] ?? 0));
  uniforms.push(count, 1 / (size * SHARP), signs);
  return uniforms;
}

/** A small cube that is meant glows, and fades, and glows. */
function glow({ still, seconds }: CubeWorld) {
  'worklet';
  return still ? 5 : 3.5 - 3 * Math.cos(4.2 * seconds);
}

function drawLayers(canvas: SkCanvas, world: CubeWorld, art: CubeArt) {
  'worklet';
  const { x, size, pose, axis, layers, count, end, lift, warm, touched, glows } = world;
  const y = world.y - lift.at * size;
  const tiles = tilesOf(world, art);
  if (!tiles) return;
  const turns = layers.map(({ at }) => at);
  const signs = end ? 1 - smoothstep(0.2 * MELT.waits, MELT.waits, end.seconds) : 1;
  const spot = glows ?? touched;
  const finger = [glows ? glow(world) : warm, spot[(axis + 1) % 3], spot[(axis + 2) % 3], spot[axis]];
  const shader = LAYERS.makeShaderWithChildren([...layersAt(x, y, size, pose, axis, turns, count, signs), ...finger], [tiles]);
  art.solid.setShader(shader);
  const reach = 1.98 * size;
  canvas.drawRect(Skia.XYWHRect(x - reach, y - reach, 2 * reach, 2 * reach), art.solid);
  shader.dispose();
}

/** The cube on its way to a ball, or such a ball: `soft` is how far it has come. */
export function drawBall(canvas: SkCanvas, x: number, y: number, size: number, pose: Pose, count: number, soft: number, solid: SkPaint) {
  'worklet';
  const shader = BALL.makeShader([x, y, size, ...pose, count, 1 / (size * SHARP), soft, ...GLAZES]);
  solid.setShader(shader);
  const reach = lerp(1.98, 1.1, smoothstep(0, 0.8, soft)) * size;
  canvas.drawRect(Skia.XYWHRect(x - reach, y - reach, 2 * reach, 2 * reach), solid);
  shader.dispose();
}

/** The shade of something round that stands at a place. */
function drawShade(canvas: SkCanvas, x: number, y: number, round: number, much: number, shade: Soft) {
  'worklet';
  drawSoft(canvas, x + 0.5 * round, y + 0.75 * round, 1.5 * round, 0.5 * much, shade);
  drawSoft(canvas, x + 0.1 * round, y + 0.88 * round, 0.8 * round, 0.6 * much, shade);
}

function drawSprout(canvas: SkCanvas, world: CubeWorld, { slot, turn, round }: Sprout, art: CubeArt) {
  'worklet';
  const { row } = world;
  const x = sproutAt(world, slot);
  const size = lerp(SPROUT, SMALL / ROUND, smoothstep(0, 1, round)) * world.size;
  drawShade(canvas, x, row.y, size, 1, art.shade);
  if (round > 0 || !art.small) {
    // it rolls over to where its picture lies
    drawBall(canvas, x, row.y, size, rolledPose(slot, smoothstep(0.2, 1, round)), 2, smoothstep(0, 0.8, round), art.solid);
    return;
  }
  const shader = LAYERS.makeShaderWithChildren([...layersAt(x, row.y, size, REST_POSE, 1, [turn.at, 0], 2, 0), 0, 0, 0, 0], [art.small]);
  art.solid.setShader(shader);
  canvas.drawRect(Skia.XYWHRect(x - 2 * size, row.y - 2 * size, 4 * size, 4 * size), art.solid);
  shader.dispose();
}

/** The balls that lie there; before the eighth comes, the first seven roll away. */
function drawRow(canvas: SkCanvas, world: CubeWorld, art: CubeArt) {
  'worklet';
  const { row, size, balls, end, width, sprout, nudged } = world;
  const shown = balls === 0 ? 0 : ((balls - 1) % ROW) + 1;
  const gone = end && end.rolls >= 0 && shown === ROW ? rolledWay(end) * width : 0;
  const small = SMALL * size;
  for (let n = 0; n < shown; n++) {
    if (n === sprout?.slot) continue;
    const at = sproutAt(world, n) - gone;
    const high = nudged?.slot === n ? nudged.hop.at : 0;
    drawShade(canvas, at + 0.2 * high * small, row.y, small, 1 / (1 + high), art.shade);
    canvas.save();
    canvas.translate(at, row.y - 2 * high * small);
    if (gone) canvas.rotate((-57 * gone) / small, 0, 0);
    canvas.scale(small, small);
    canvas.drawImageRectOptions(art.balls, BALLS[n], BALL_PLACE, FilterMode.Linear, MipmapMode.Linear, art.over);
    canvas.restore();
  }
  if (sprout) drawSprout(canvas, world, sprout, art);
}

/** A whole cube closes its seams, becomes a ball, and later rolls to the others. */
function drawEnd(canvas: SkCanvas, world: CubeWorld, end: Ending, art: CubeArt) {
  'worklet';
  const { x, y, size, row, balls, count, pose } = world;
  const soft = smoothstep(MELT.waits, MELTED, end.seconds);
  const rolled = rolledWay(end);
  const scale = lerp(1, SMALL / ROUND, rolled);
  const atX = lerp(x, sproutAt(world, balls % ROW), rolled);
  const floor = lerp(y, row.y, rolled) + 0.14 * soft * (1 - rolled) * size;
  const high = end.hop.at * size;
  const { over, shadow, shade } = art;
  over.setAlphaf(1 - smoothstep(0.25, 0.8, soft));
  drawStamp(canvas, shadow, x, y, 1, over);
  drawShade(canvas, atX + 0.4 * high, floor + 0.1 * high, scale * size * ROUND, smoothstep(0.3, 0.9, soft) / (1 + 1.2 * end.hop.at), shade);
  drawBall(canvas, atX, floor - high, scale * size, pose, count, soft, art.solid);
}

export function drawCube(canvas: SkCanvas, world: CubeWorld, _area: unknown, art: CubeArt) {
  'worklet';
  const { x, y, size, lift, end } = world;
  const { over } = art;
  over.setAlphaf(1);
  drawStill(canvas, art.room, over);
  drawRow(canvas, world, art);
  if (end && end.seconds >= MELT.waits) drawEnd(canvas, world, end, art);
  else {
    const high = Math.max(0, lift.at);
    over.setAlphaf(1 / (1 + 1.2 * high));
    drawStamp(canvas, art.shadow, x + 0.25 * high * size, y + 0.1 * high * size, 1 + 0.14 * high, over);
    drawLayers(canvas, world, art);
  }
  drawLadybird(canvas, world, art.ladybird, over);
}
