import {
  BlendMode,
  ClipOp,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  Skia,
  type SkPaint,
  type SkRect,
  type SkRuntimeEffect,
  type SkShader,
  type SkSurface,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, colourShare, evenly, fill, line, newPaint, shape } from '@/kit/canvas/brush';
import { showCells } from '@/kit/canvas/cells';
import { newPlate } from '@/kit/canvas/layer';
import { loadImage } from '@/kit/canvas/paint';
import { compile } from '@/kit/canvas/shader';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStamp, drawStill, paintStill, SHARP, type Still, stillOf } from '@/kit/canvas/still';
import { clamp, rng, smoothstep } from '@/kit/numbers/random';
import { drawQuilt, freeQuilt, newQuilt, type Quilt, sew } from '../../shared/painted/quilt';
import type { Looks } from '../../shared/stage/useToy';
import { drawBlock, drawCat, drawEntrance, drawPlate, drawPlough } from './guests';
import { kindOf, wallsOf } from './houses';
import { HOUSE, LEAF, SLEDGE, SOMEBODY, TOOL } from './looks';
import { type Place, pathAt, SILL, WIDE } from './place';
import { BALL, LIFT, LUMP, YARD } from './shader';
import { IGLOO_AT } from './sim';
import { laneOf, PASSES, ploughAt } from './weather';
import { type Ball, CELL, FULL, IGLOO, none, type Yard } from './yard';

/** The sun stands low on the left; at night it is the moon. */
const SUN = [-0.58, -0.36, 0.73];
const TIMES = {
  light: { sunlight: [0.62, 0.55, 0.46], sky: [0.44, 0.51, 0.62], house: [1, 1, 1], glow: 0.5, air: ['#B9D8EE', '#DCEBF6'] },
  dark: { sunlight: [0.37, 0.4, 0.46], sky: [0.19, 0.235, 0.35], house: [0.3, 0.37, 0.6], glow: 1, air: ['#141C3C', '#27355F'] },
} as const;

export type YardArt = {
  scale: number;
  house: Still;
  door: Still;
  somebody: Still;
  tool: Still;
  post: Still;
  sledge: Still;
  plough: Still;
  block: Still;
  entrance: Still;
  slab: Still;
  cat: Still;
  drift: Still;
  room: SkPaint;
  /** The lamp hangs beside the door. */
  leaf: SkPaint;
  plain: SkPaint;
  inDoor: SkPaint;
  roof: Still;
  steam: Soft;
  glow: Soft;
  warm: Soft;
  shade: Soft;
  white: Soft;
  toolShade: SkPaint;
  quilt?: Quilt;
  /** Where a patch is painted before it is sewn on: the graphics card is a hundred times as quick at it. */
  plate?: SkSurface;
  copy: SkPaint;
  bytes?: Uint8Array;
  yard: SkRuntimeEffect;
  lump: SkRuntimeEffect;
  ball: SkRuntimeEffect;
  ground: SkPaint;
  piece: SkPaint;
  stones: SkShader;
  grains: SkShader;
  lights: number[];
  night: number;
  /** Snow in pictures gets the light of the yard. */
  snowy: SkPaint;
  coal: SkPaint;
  carrot: SkPaint;
};

const place = ({ x, y, width, height }: typeof HOUSE) => [-x, -y, width, height] as const;

/** What lies under the snow: frozen grass, flat stones in a bend, and somebody's sledge. */
function paintGround(room: Place, sledge?: Still) {
  const { tall, gate } = room;
  const rand = rng(11);
  return paintStill(
    [0, 0, WIDE, tall - SILL + 70],
    (canvas) => {
      canvas.drawPaint(
        across(
          [0, 0],
          [0, tall],
          [
            [0, '#7D9585'],
            [1, '#6C8878'],
          ],
        ),
      );
      for (let n = 0; n < 900; n++) {
        const [x, y] = [WIDE * rand(), (tall - SILL + 70) * rand()];
        const lean = 4 * (rand() - 0.5);
        const blade = line(['#A9C2B0', '#5C7869', '#C9DCD2', '#8BA896'][n % 4], 1, 0.7);
        canvas.drawLine(x, y, x + lean, y - 4 - 3 * rand(), blade);
      }
      for (let y = 10, row = 0; y < tall - SILL + 60; y += 34, row++) {
        const middle = pathAt(SILL + y, room);
        const cuts = row % 2 ? [-46, -2, 46] : [-46, -17, 18, 46];
        for (let n = 1; n < cuts.length; n++) {
          const [left, right] = [middle + cuts[n - 1] + 1.6 + 2 * rand(), middle + cuts[n] - 1.6];
          const box = Skia.RRectXY(Skia.XYWHRect(left, y - 16 + 1.6 * rand(), right - left, 30.5), 7, 7);
          const grey = Math.round(148 + 34 * rand());
          canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(left + 1.5, y - 13, right - left, 31), 7, 7), fill('#3E5350', 0.6, 1.2));
          canvas.drawRRect(box, fill([grey, grey + 5, grey + 14]));
          canvas.drawRRect(
            box,
            across(
              [left, y - 16],
              [right, y + 16],
              [
                [0, '#FFFFFF', 0.36],
                [0.35, '#FFFFFF', 0],
                [0.8, '#33404E', 0],
                [1, '#33404E', 0.3],
              ],
            ),
          );
          for (let spot = 0; spot < 9; spot++) {
            const dark = spot % 2 ? '#56616E' : '#E8EEF4';
            canvas.drawCircle(left + 4 + (right - left - 8) * rand(), y - 12 + 24 * rand(), 0.6 + 1.3 * rand(), fill(dark, 0.4));
          }
        }
      }
      if (sledge) drawStamp(canvas, sledge, 334, (gate - SILL) * 0.52, 1, newPaint(), -24);
    },
    1.4,
  );
}

/** A post of the gate, its foot at 0, 0, with a cap of snow. */
function drawPost(canvas: SkCanvas) {
  canvas.drawOval(Skia.XYWHRect(-4, -7, 46, 15), fill('#33466F', 0.4, 4));
  const post = Skia.RRectXY(Skia.XYWHRect(-8, -42, 16, 44), 4, 4);
  canvas.drawRRect(
    post,
    across(
      [-8, 0],
      [8, 0],
      [
        [0, '#F08A72'],
        [0.35, '#DE5B47'],
        [1, '#9E3A33'],
      ],
    ),
  );
  canvas.drawOval(Skia.XYWHRect(-10, -41, 20, 7), fill('#5E2530', 0.45, 1.5));
  canvas.drawOval(
    Skia.XYWHRect(-12, -56, 24, 19),
    around([-5, -53], 24, [
      [0, '#FFFFFF'],
      [0.55, '#EAF1FA'],
      [1, '#9FB4D8'],
    ]),
  );
  canvas.drawOval(Skia.XYWHRect(-14, -5, 28, 11), fill('#F6F9FE', 1, 1.6));
}

/** The roof's thick blanket, with a few icicles; its upper left corner is that of the yard. */
function drawRoof(canvas: SkCanvas) {
  const rand = rng(6);
  const low = (x: number) => 76 + 4 * Math.sin(x * 0.024 + 1) + 2.6 * Math.sin(x * 0.061) + 1.2 * Math.sin(x * 0.17 + 2);
  const edge = Array.from({ length: 105 }, (_, n) => `L${4 * n - 2} ${low(4 * n - 2).toFixed(1)}`).join('');
  const blanket = shape(`M-9-9L-9 60${edge}L421-9Z`);
  canvas.save();
  canvas.translate(3, 7);
  canvas.drawPath(blanket, fill('#1D2C4A', 0.55, 4));
  canvas.restore();
  for (let x = 14; x < WIDE; x += 16 + 34 * rand()) {
    const long = 7 + 13 * rand();
    const icicle = shape(`M${x - 2.6} ${low(x) - 4}H${x + 2.6}L${x + 0.4} ${low(x) + long}Z`);
    canvas.drawPath(icicle, across([x - 3, 0], [x + 3, 0], evenly(['#F4FAFF', '#C4DCF2', '#8FB2D6'])));
  }
  canvas.drawPath(
    blanket,
    across(
      [0, 0],
      [0, 84],
      [
        [0, '#EEF4FB'],
        [0.5, '#FDFEFF'],
        [0.78, '#EDF3FB'],
        [1, '#A9BEDF'],
      ],
    ),
  );
}

/** Snow that leans against the wall, on both sides of the steps. */
function drawDrift(canvas: SkCanvas) {
  const rand = rng(21);
  for (const blue of [true, false]) {
    for (let x = -210; x < 214; x += 7) {
      const high = (5 + 5 * rand()) * smoothstep(50, 74, Math.abs(x));
      if (high < 1) continue;
      const ink = blue ? '#B9C8E2' : '#F3F6FC';
      canvas.drawOval(Skia.XYWHRect(x - 11, -high - (blue ? 1.5 : 0), 22, 2 * high + 3), fill(ink, 1, 1.4));
    }
  }
}

export async function paintYard(room: Place, { dark }: Looks, round: number): Promise<YardArt> {
  const time = TIMES[dark ? 'dark' : 'light'];
  const [house, door, somebody, tool, sledge] = await Promise.all(
    (['shovel-house', 'shovel-door', 'shovel-somebody', 'shovel-tool', 'shovel-sledge'] as const).map((name) =>
      loadImage(artPictures[name]),
    ),
  );
  const under = stillOf(sledge, place(SLEDGE));
  // where somebody will ride it, it stands in the house
  const { image } = paintGround(room, kindOf(round) === 'flat' ? undefined : under);
  const size = Skia.Matrix();
  size.scale(1 / 1.4, 1 / 1.4);
  const stones = image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None, size);
  image.dispose();
  const grey = newPaint();
  grey.setShader(Skia.Shader.MakeFractalNoise(1 / 24, 1 / 24, 3, 4, 256, 256));
  // a noise is dear: a picture of it is not
  const clouds = paintStill([0, 0, 256, 256], (canvas) => canvas.drawPaint(grey), 1).image;
  const grains = clouds.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.None);
  clouds.dispose();
  const walls = wallsOf(round);
  const [red, green, blue] = time.house.map((one, i) => one * walls[i]);
  const inRoom = newPaint();
  inRoom.setColorFilter(colourShare(red, green, blue));
  const leaf = newPaint();
  if (dark) leaf.setColorFilter(colourShare(0.74, 0.58, 0.55));
  const snowy = newPaint();
  if (dark) snowy.setColorFilter(colourShare(0.5, 0.57, 0.74));
  const toolShade = newPaint();
  toolShade.setColorFilter(Skia.ColorFilter.MakeMatrix([0, 0, 0, 0, 0.16, 0, 0, 0, 0, 0.22, 0, 0, 0, 0, 0.42, 0, 0, 0, 0.3, 0]));
  return {
    scale: room.scale,
    house: stillOf(house, place(HOUSE)),
    door: stillOf(door, place(LEAF)),
    somebody: stillOf(somebody, place(SOMEBODY)),
    tool: stillOf(tool, place(TOOL)),
    post: paintStill([-18, -60, 64, 72], drawPost),
    sledge: under,
    plough: paintStill([-100, -92, 230, 112], drawPlough, 2),
    block: paintStill([-24, -18, 50, 40], drawBlock, 3),
    entrance: paintStill([-20, -20, 40, 40], drawEntrance, 3),
    slab: paintStill([-40, -30, 80, 66], drawPlate, 3),
    cat: paintStill([-18, -48, 46, 56], drawCat, 3),
    drift: paintStill([-220, -16, 440, 34], drawDrift, 1.5),
    room: inRoom,
    leaf,
    plain: newPaint(),
    inDoor: around([WIDE / 2, SILL - 60], 74, [
      [0, '#F6C27A'],
      [0.5, '#C77F47'],
      [1, '#7B432B'],
    ]),
    roof: paintStill([0, 0, WIDE, 104], drawRoof),
    steam: newSoft('#FFFFFF', 40),
    glow: newSoft('#FFC56B', 60, BlendMode.Screen),
    warm: newSoft('#FFB45A', 80, BlendMode.Overlay),
    shade: newSoft('#2C3F6E', 40),
    white: newSoft(dark ? '#B9C8EC' : '#FFFFFF', 24),
    toolShade,
    yard: compile(YARD),
    lump: compile(LUMP),
    ball: compile(BALL),
    ground: newPaint(),
    copy: newPaint(),
    piece: newPaint(),
    stones,
    grains,
    lights: [...SUN, ...time.sunlight, ...time.sky],
    night: time.glow,
    snowy,
    coal: fill('#2B2730'),
    carrot: across(
      [-2, -3],
      [3, 4],
      [
        [0, '#FFB067'],
        [1, '#E0702E'],
      ],
    ),
  };
}

const PATCH = 48;

/** Paints a part of the yard at once, and sews it on patch by patch. */
function sewAll({ plate, ground, copy }: YardArt, quilt: Quilt, touched: readonly number[], part: SkRect) {
  'worklet';
  if (!plate || touched.length === 0) return;
  const first = quilt.tops[0];
  plate.getCanvas().drawRect(part, ground);
  plate.flush();
  const [left, top] = [Math.floor(part.x * SHARP), Math.floor((part.y - first) * SHARP)];
  const [right, bottom] = [Math.ceil((part.x + part.width) * SHARP), Math.ceil((part.y + part.height - first) * SHARP)];
  const image = plate.makeImageSnapshot({ x: left, y: top, width: right - left, height: bottom - top });
  const place = Skia.Matrix();
  place.translate(left / SHARP, top / SHARP + first);
  place.scale(1 / SHARP, 1 / SHARP);
  const shader = image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Nearest, MipmapMode.None, place);
  copy.setShader(shader);
  for (const n of touched) sew(quilt, n, copy);
  copy.setShader(null);
  for (const one of [shader, image]) one.dispose();
}

/** Paints anew what has changed: snow hides what lies behind it, so also so much above it. */
function layGround(yard: Yard, art: YardArt) {
  'worklet';
  const { changed, cols, rows, heights, scale } = yard;
  if (!art.quilt) {
    const lefts = [0];
    while (lefts[lefts.length - 1] < yard.width) lefts.push(Math.min(yard.width, lefts[lefts.length - 1] + PATCH));
    const tops = [Math.floor((SILL - 3) * scale)];
    while (tops[tops.length - 1] < yard.height) tops.push(Math.min(yard.height, tops[tops.length - 1] + PATCH));
    art.quilt = newQuilt(lefts, tops);
    art.bytes = new Uint8Array(4 * cols * rows).fill(255);
    art.plate = newPlate(Math.ceil(yard.width * SHARP), Math.ceil((yard.height - tops[0]) * SHARP)) ?? undefined;
    art.plate?.getCanvas().scale(SHARP, SHARP);
    art.plate?.getCanvas().translate(0, -tops[0]);
    // a yard may have been drawn already, with what was painted for the house before
    Object.assign(changed, { left: 0, top: 0, right: cols - 1, bottom: rows - 1 });
  }
  const { quilt, bytes } = art;
  if (changed.right < 0 || !bytes) return;
  for (let row = changed.top; row <= Math.min(rows - 1, changed.bottom); row++) {
    for (let n = row * cols + changed.left; n <= row * cols + Math.min(cols - 1, changed.right); n++) {
      const twice = 2 * heights[n];
      const whole = Math.floor(twice);
      bytes[4 * n] = whole;
      bytes[4 * n + 1] = 255 * (twice - whole);
    }
  }
  const cells = showCells(bytes, cols, rows);
  if (!cells) return;
  const shader = art.yard.makeShaderWithChildren([scale, ...art.lights], [cells, art.stones, art.grains]);
  art.ground.setShader(shader);
  const left = (changed.left * CELL - 10) * scale;
  const right = (changed.right * CELL + 34) * scale; // shadows fall to the right
  const top = (SILL + changed.top * CELL - 10 - 78 * LIFT) * scale;
  const bottom = (SILL + changed.bottom * CELL + 26) * scale;
  const touched: number[] = [];
  let [fromX, fromY, toX, toY] = [1e9, 1e9, 0, 0];
  for (const [n, { x, y, width, height }] of quilt.places.entries()) {
    if (left >= x + width || right <= x || top >= y + height || bottom <= y) continue;
    touched.push(n);
    [fromX, fromY, toX, toY] = [Math.min(fromX, x), Math.min(fromY, y), Math.max(toX, x + width), Math.max(toY, y + height)];
  }
  sewAll(art, quilt, touched, { x: fromX, y: fromY, width: toX - fromX, height: toY - fromY });
  art.ground.setShader(null);
  for (const part of [shader, cells]) part.dispose();
  Object.assign(changed, none());
}

/** The light of the yard at a place: near the lamp it is warmer. */
function lightAt({ lights, night }: YardArt, lamp: number, x: number, y: number) {
  'worklet';
  const far = Math.hypot(x - 246, y - SILL - 10) / (130 + 250 * lamp);
  const warm = night * (0.25 + 0.75 * lamp) * Math.exp(-2.2 * far * far);
  const [sx, sy, sz, red, green, blue, ...sky] = lights;
  return [sx, sy, sz, red + 0.42 * warm, green + 0.27 * warm, blue + 0.07 * warm, ...sky];
}

/** `x`, `y` on the ground, and how high above it. */
function drawLump(
  canvas: SkCanvas,
  art: YardArt,
  lamp: number,
  x: number,
  y: number,
  high: number,
  turn: number,
  share: number,
  seed: number,
) {
  'worklet';
  const s = Math.sqrt(clamp(share, 0, 1.2));
  const [wide, long, tall] = [17 + 24 * s, 11 + 21 * s, 9 + 23 * s];
  const numbers = [wide, long, tall, 0, Math.cos(turn), Math.sin(turn), 40 + 90 * seed, 70, art.scale, ...lightAt(art, lamp, x, y)];
  const shader = art.lump.makeShaderWithChildren(numbers, [art.grains]);
  art.piece.setShader(shader);
  const reach = (Math.max(wide, long) + 6) * art.scale;
  canvas.save();
  canvas.translate(x * art.scale, (y - high * LIFT) * art.scale);
  canvas.drawRect(
    { x: -reach, y: -reach - tall * 1.1 * art.scale, width: 2 * reach, height: 2 * reach + tall * 1.1 * art.scale },
    art.piece,
  );
  canvas.restore();
  art.piece.setShader(null);
  shader.dispose();
}

/** Where a ball is: on the ground, or on another one. */
function standing({ balls }: Yard, ball: Ball): { x: number; y: number; high: number } {
  'worklet';
  let [x, y, high] = [ball.x, ball.y, ball.r * 0.94];
  if (ball.on >= 0) {
    const below = balls[ball.on];
    let [bx, by, top] = [below.x, below.y, below.r * 0.94];
    if (below.on >= 0) {
      const ground = balls[below.on];
      [bx, by, top] = [ground.x, ground.y, ground.r * 1.76 + below.r * 0.82];
    }
    const t = smoothstep(0, 1, ball.hop);
    x += (bx - x) * t;
    y += (by + 0.6 - y) * t;
    high += (top + (below.r + ball.r) * 0.8 - high) * t + 26 * Math.sin(Math.PI * ball.hop);
  }
  return { x, y, high };
}

function drawBalls(canvas: SkCanvas, yard: Yard, art: YardArt) {
  'worklet';
  const { scale } = art;
  const { balls, old } = yard;
  canvas.save();
  // it has snowed since: the old one is in it up to his buttons
  if (old && balls[0]) canvas.clipRect({ x: 0, y: 0, width: yard.width, height: (balls[0].y - 12) * scale }, ClipOp.Intersect, true);
  for (const ball of balls) {
    const { x, y, high: up } = standing(yard, ball);
    const high = old ? up - 16 : up;
    if (ball.on < 0 || ball.hop < 1)
      drawSoft(canvas, (x + 0.5 * ball.r) * scale, (y + 0.3 * ball.r) * scale, 1.7 * ball.r * scale, 0.55, art.shade);
    const shader = art.ball.makeShaderWithChildren([ball.r, ...ball.turn, scale, ...lightAt(art, yard.lamp, x, y)], [art.grains]);
    art.piece.setShader(shader);
    const reach = (ball.r + 2) * scale;
    canvas.save();
    canvas.translate(x * scale, (y - high * LIFT) * scale);
    canvas.drawRect({ x: -reach, y: -reach, width: 2 * reach, height: 2 * reach }, art.piece);
    art.piece.setShader(null);
    shader.dispose();
    const second = ball.on >= 0 && balls[ball.on].on >= 0;
    const buttons = ball.on >= 0 && balls.some(({ on, hop }) => hop === 1 && balls[on] === ball);
    canvas.scale((ball.r * scale) / 10, (ball.r * scale) / 10);
    if (second && ball.hop === 1) {
      // Eyes, a carrot and a smile come by themselves.
      for (const side of [-1, 1]) canvas.drawCircle(3.1 * side, -1.6, 1, art.coal);
      for (let n = -2; n <= 2; n++) canvas.drawCircle(1.7 * n, 4.9 - 0.38 * n * n, 0.55, art.coal);
      canvas.drawOval({ x: -1.4, y: 0, width: 7.4, height: 2.7 }, art.carrot);
    }
    if (buttons) for (const at of [-3.4, 0.4, 4.2]) canvas.drawCircle(0.2, at, 0.8, art.coal);
    canvas.restore();
  }
  canvas.restore();
  if (!old || !balls[0]) return;
  for (let n = -4; n <= 4; n++)
    drawSoft(canvas, (balls[0].x + 9 * n) * scale, (balls[0].y - 10) * scale, 15 * scale, 0.95 - 0.45 * art.night, art.white);
}

function drawHouse(canvas: SkCanvas, yard: Yard, art: YardArt) {
  'worklet';
  const { scale, night } = art;
  const { door, lamp, ended, seconds, still } = yard;
  canvas.save();
  canvas.scale(scale, scale);
  canvas.translate(WIDE / 2, SILL);
  drawStill(canvas, art.house, art.room);
  drawStamp(canvas, art.roof, -WIDE / 2, -SILL, 1, art.snowy);
  // The lamp grows warmer with each metre.
  const warm = 0.3 + 0.7 * lamp;
  drawSoft(canvas, 56, -84, 15 + 7 * warm, 0.95 * warm, art.glow);
  drawSoft(canvas, 56, -80, 60 + 80 * warm, (0.16 + 0.46 * night) * warm, art.glow);
  for (const side of [-1, 1]) drawSoft(canvas, 118 * side, -66, 46, 0.5 * night * warm + 0.1, art.glow);
  const open = clamp(door.at, 0, 1);
  if (door.at > 0.004) {
    canvas.translate(-WIDE / 2, -SILL);
    canvas.drawRect({ x: WIDE / 2 - 30, y: SILL - 101, width: 60, height: 97 }, art.inDoor);
    canvas.translate(WIDE / 2, SILL);
    if (ended > 1.1 && yard.ride === 0) {
      const comes = still ? 1 : smoothstep(1.1, 2.2, ended);
      art.plain.setAlphaf(comes);
      drawStamp(canvas, art.somebody, 2, -9 + (still ? 0 : Math.sin(seconds * 1.7) * 0.5), 0.84 + 0.16 * comes, art.plain);
      art.plain.setAlphaf(1);
      for (let n = 0; n < 5; n++) {
        const t = (seconds * 0.32 + n / 5) % 1;
        drawSoft(canvas, 12 + 4 * Math.sin(5 * t + n), -42 - 34 * t, 7 + 12 * t, 0.95 * comes * Math.sin(Math.PI * t), art.steam);
      }
    }
  }
  // The leaf turns about its left side, into the house.
  canvas.save();
  canvas.translate(-30, -2);
  canvas.scale(1 - 0.83 * open, 1);
  canvas.skew(0, -0.16 * open);
  drawStill(canvas, art.door, art.leaf);
  canvas.restore();
  canvas.restore();
}

/** Stands on the blade, or flies: a lump, or plates. */
function drawLoad(
  canvas: SkCanvas,
  yard: Yard,
  art: YardArt,
  x: number,
  y: number,
  high: number,
  turn: number,
  share: number,
  block: boolean,
) {
  'worklet';
  const { scale, kind, lamp } = yard;
  if (block) return drawStamp(canvas, art.block, x * scale, (y - high * LIFT) * scale, scale, art.snowy, (turn * 180) / Math.PI);
  if (kind !== 'crust') return drawLump(canvas, art, lamp, x, y, high, turn, share, 0.2);
  const plates = Math.min(4, Math.ceil(share * 5));
  for (let n = 0; n < plates; n++)
    drawStamp(
      canvas,
      art.slab,
      x * scale,
      (y - (high + 7 * n) * LIFT) * scale,
      (0.86 + 0.06 * n) * scale,
      art.snowy,
      (turn * 180) / Math.PI + 37 * n,
    );
}

/** Four, two, and one on top. */
function drawIgloo(canvas: SkCanvas, { blocks, gate, scale }: Yard, { block, entrance, shade, snowy, plain }: YardArt) {
  'worklet';
  if (blocks === 0) return;
  const [x, y] = [IGLOO_AT.x, gate - IGLOO_AT.up];
  drawSoft(canvas, (x + 8) * scale, (y + 10) * scale, 62 * scale, 0.12 * blocks, shade);
  for (let n = 0; n < Math.min(blocks, IGLOO); n++) {
    const [row, first, wide] = n < 4 ? [0, 0, 4] : n < 6 ? [1, 4, 2] : [2, 6, 1];
    const across = n - first - (wide - 1) / 2;
    drawStamp(
      canvas,
      block,
      (x + (n < 4 ? 23 : 29) * across) * scale,
      (y - 18 * row + 3 * across * across) * scale,
      (wide === 2 ? 1.2 : 1) * scale,
      snowy,
      5 * across,
    );
  }
  if (blocks >= IGLOO) drawStamp(canvas, entrance, x * scale, (y - 4) * scale, scale, plain);
}

/** Down to the gate, round every bend that was dug, cup in hand. */
function drawRide(canvas: SkCanvas, yard: Yard, { sledge, somebody, shade, plain }: YardArt) {
  'worklet';
  const { ride, gate, scale, rows } = yard;
  if (ride <= 0) return;
  const lane = laneOf(yard, 24);
  const y = 26 + ride * (gate - SILL + 10);
  const at = Math.min(22.9, (y / (rows * CELL)) * 24);
  const [from, to] = [lane[Math.floor(at)], lane[Math.floor(at) + 1]];
  const x = from + (to - from) * (at - Math.floor(at));
  const lean = clamp((to - from) * 0.7, -14, 14);
  const size = (0.72 + 0.2 * ride) * scale;
  drawSoft(canvas, (x + 8) * scale, (SILL + y + 6) * scale, 46 * scale, 0.6, shade);
  drawStamp(canvas, sledge, x * scale, (SILL + y) * scale, size, plain, 90 + lean);
  drawStamp(canvas, somebody, x * scale, (SILL + y + 6) * scale, size, plain, lean);
}

export function drawYard(canvas: SkCanvas, yard: Yard, _area: unknown, art: YardArt) {
  'worklet';
  layGround(yard, art);
  const { scale, night } = art;
  const { shovel, flights, puffs, lamp, door, seconds, kind, plough, ended } = yard;
  drawHouse(canvas, yard, art);
  if (art.quilt) drawQuilt(canvas, art.quilt);
  drawStamp(canvas, art.drift, (WIDE / 2) * scale, (SILL - 1) * scale, scale, art.snowy);
  const warm = 0.25 + 0.75 * lamp;
  canvas.save();
  canvas.clipRect({ x: 0, y: (SILL - 8) * scale, width: yard.width, height: yard.height }, ClipOp.Intersect, false);
  drawSoft(canvas, 246 * scale, (SILL + 22) * scale, (120 + 330 * warm) * scale, (0.3 + 0.5 * night) * warm, art.warm);
  if (night === 1) drawSoft(canvas, 236 * scale, (SILL + 16) * scale, (90 + 230 * warm) * scale, 0.42 * warm, art.glow);
  if (door.at > 0.05) drawSoft(canvas, 206 * scale, (SILL + 30) * scale, 150 * scale, 0.75 * Math.min(1, door.at), art.warm);
  canvas.restore();
  drawBalls(canvas, yard, art);
  drawIgloo(canvas, yard, art);
  if (kind === 'tracks' && ended > 1.6) drawStamp(canvas, art.cat, (WIDE / 2 + 46) * scale, (SILL + 14) * scale, scale, art.plain);
  for (const side of [-1, 1])
    drawStamp(canvas, art.post, (pathAt(yard.gate, yard) + 64 * side) * scale, (yard.gate - 6) * scale, scale, art.snowy);

  if (plough >= 0 && plough < PASSES)
    drawStamp(canvas, art.plough, ploughAt(yard) * scale, (yard.gate + 34) * scale, 1.25 * scale, art.plain);
  drawRide(canvas, yard, art);

  // The shovel, with its load on the blade
  const shakes = shovel.jam > 0.05 ? Math.sin(seconds * 62) * shovel.jam : 0;
  const angle = shovel.angle + 0.22 * shovel.twist.at + 0.016 * shakes;
  const lifted = Math.min(1, shovel.lifted * 6);
  const [x, y] = [shovel.x * scale, shovel.y * scale];
  drawStamp(canvas, art.tool, x + (7 + 9 * lifted) * scale, y + (10 + 12 * lifted) * scale, scale, art.toolShade, (angle * 180) / Math.PI);
  drawStamp(canvas, art.tool, x + shakes * 0.7, y - 8 * lifted * scale, (1 + 0.05 * lifted) * scale, art.plain, (angle * 180) / Math.PI);
  const share = shovel.load / FULL;
  if (share > 0.02 && kind !== 'wet') {
    const back = 10 + 12 * Math.min(1, share);
    const [lx, ly] = [shovel.x - back * Math.sin(angle) + shakes * 0.6, shovel.y + back * Math.cos(angle)];
    drawLoad(canvas, yard, art, lx, ly, 3, angle, share, shovel.block && yard.blocks < IGLOO);
  }
  for (const { x: fx, y: fy, high, turn, load, block } of flights) {
    drawSoft(canvas, (fx + 0.4 * high) * scale, (fy + 0.3 * high) * scale, (38 - 0.1 * high) * scale, 0.5 - 0.003 * high, art.shade);
    drawLoad(canvas, yard, art, fx, fy, high, turn, load / FULL, block);
  }
  for (const { x: px, y: py, high, size, age } of puffs)
    drawSoft(canvas, px * scale, (py - high * LIFT) * scale, size * (1 + 1.6 * age) * scale, 0.75 * (1 - age / 0.9), art.white);
}

/** On another thread, and so on snow of its own; what the graphics card has painted must be fetched from there. */
export const drawKeptYard = (canvas: SkCanvas, yard: Yard, area: unknown, art: YardArt) => {
  const own: YardArt = { ...art, quilt: undefined, plate: undefined, bytes: undefined };
  layGround(yard, own);
  const { quilt, plate } = own;
  if (quilt?.layer) {
    quilt.layer.flush();
    const there = quilt.layer.makeImageSnapshot();
    quilt.picture = there.makeNonTextureImage() ?? undefined;
    there.dispose();
    quilt.stale = false;
  }
  drawYard(canvas, yard, area, own);
  if (quilt) freeQuilt(quilt);
  plate?.dispose();
};

export function freeYard({ quilt, plate, stones, grains, house, door, somebody, tool, post, drift, roof, ...art }: YardArt) {
  'worklet';
  if (quilt) freeQuilt(quilt);
  plate?.dispose();
  for (const { image } of [house, door, somebody, tool, post, drift, roof]) image.dispose();
  for (const { image } of [art.sledge, art.plough, art.block, art.entrance, art.slab, art.cat]) image.dispose();
  for (const { spot } of [art.steam, art.glow, art.warm, art.shade, art.white]) spot.image.dispose();
  for (const part of [stones, grains]) part.dispose();
}
