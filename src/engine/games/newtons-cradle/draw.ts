import type { SkCanvas } from '@shopify/react-native-skia';
import { drawSoft } from '@/kit/canvas/soft';
import { drawStamp, drawStill } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { clamp, hash01 } from '@/kit/numbers/random';
import { drawTints, putTint, type Tints } from '../../shared/atlas/tints';
import type { CradleArt } from './art';
import { type Cradles, ENOUGH, freeFrom, freeTo, MOST, rowAt } from './cradle';
import { BALL, BALLS, CRADLE, LONG, MAGNET, PIVOT } from './looks';

const APART = 2 * CRADLE.radius;
/** The last one of five is of putty, or an egg. */
const ODD = BALLS - 1;
/** Where the rail is on which somebody sits, and how far putty falls. */
const RAIL = -268;
const FALL = 66;
const SEATS = [112, 76, -118] as const;

/** What steel mirrors of the ball beside it: the nearer, the larger. */
function putBeside(balls: Tints, x: number, y: number, gap: number, side: 0 | 1) {
  'worklet';
  const { gaps } = BALL;
  if (gap > 4.6) return;
  let n = 0;
  while (n < gaps.length - 1 && gap > (gaps[n] + gaps[n + 1]) / 2) n++;
  putTint(balls, 1 + 2 * n + side, x, y, CRADLE.radius, clamp(2 * (4.6 - gap), 0, 1));
}

const xOf = (n: number, angle: number) => {
  'worklet';
  return APART * (n - 2) + LONG * Math.sin(angle);
};
const yOf = (angle: number) => {
  'worklet';
  return LONG * Math.cos(angle) - PIVOT;
};

/** Strings lead from the rail behind, and then from the one before, to the top of a ball. */
function drawStrings(canvas: SkCanvas, { at }: Cradles, first: number, count: number, top: number, { strings }: CradleArt) {
  'worklet';
  for (let n = 0; n < count; n++) {
    const angle = at[first + n];
    const long = LONG - CRADLE.radius;
    canvas.drawLine(APART * (n - 2), top - PIVOT, APART * (n - 2) + long * Math.sin(angle), long * Math.cos(angle) - PIVOT, strings);
  }
}

/** Who has heard the clack too often, lies on the wood. */
function drawPutty(canvas: SkCanvas, world: Cradles, { things, plain }: CradleArt) {
  'worklet';
  const { at, squash, blows, fell } = world;
  const angle = at[ODD];
  const [x, y] = [xOf(ODD, angle), yOf(angle)];
  if (blows >= ENOUGH && fell >= 1) {
    canvas.save();
    canvas.translate(xOf(ODD, 0) + 4, yOf(0) + FALL);
    canvas.scale(1 + 0.3 * squash.at, 1 - 0.5 * squash.at);
    drawStill(canvas, things.cake, plain);
    canvas.restore();
    return;
  }
  // each blow leaves it a little longer and thinner
  const flat = 0.07 * Math.min(blows, ENOUGH) + 0.55 * squash.at;
  canvas.save();
  canvas.translate(x, y + FALL * fell);
  canvas.rotate((-angle * 180) / Math.PI, 0, 0);
  canvas.scale(1 - flat, 1 + 0.7 * flat);
  drawStill(canvas, things.putty, plain);
  canvas.restore();
}

const CRACKS = [
  [-7, -3, 10, 3],
  [6, 8, -60, 6],
  [7, -12, 70, 9],
] as const;

/** How far somebody has flown from the egg to the rail, as long as there is a seat. */
function fliesOf({ kind, chicks, hops }: Cradles) {
  'worklet';
  return kind === 'egg' && chicks < SEATS.length ? clamp(hops / 0.3 - 2.3, 0, 1) : 0;
}

function drawEgg(canvas: SkCanvas, world: Cradles, { things, plain }: CradleArt) {
  'worklet';
  const { at, tremble, seconds, knocks, done, peeps, place } = world;
  const angle = at[ODD];
  const shakes = place.still ? 0 : 5 * tremble * Math.sin(70 * seconds);
  canvas.save();
  canvas.translate(xOf(ODD, angle), yOf(angle));
  canvas.rotate((-angle * 180) / Math.PI + shakes, 0, -CRADLE.radius);
  drawStill(canvas, things.egg, plain);
  for (const [x, y, turn, from] of CRACKS) if (knocks >= from) drawStamp(canvas, things.crack, x, y, 1, plain, turn);
  if (done) {
    drawStamp(canvas, things.hole, -2, -1, 1.1, plain);
  }
  if (done && fliesOf(world) === 0) {
    const open = 2.6 * Math.min(1, 5 * peeps);
    canvas.save();
    canvas.translate(-3, 0);
    canvas.scale(1, -0.75);
    drawStamp(canvas, things.beak, 0, -0.4 - open, 1.15, plain);
    canvas.restore();
    drawStamp(canvas, things.beak, -3, -0.6 - open, 1.15, plain);
  }
  canvas.restore();
}

/** Those who came out of an egg sit on the rail, and sing along when steel meets steel. */
function drawChicks(canvas: SkCanvas, world: Cradles, { chick, plain }: CradleArt) {
  'worklet';
  const { chicks, flash, seconds, place } = world;
  const flies = fliesOf(world);
  if (flies > 0) {
    const [x, y] = [xOf(ODD, world.at[ODD]), yOf(world.at[ODD]) - 6];
    const up = 1 - (1 - flies) ** 2;
    const size = Math.min(1, 0.45 + 1.6 * flies);
    drawStamp(
      canvas,
      chick[flies < 1 ? 2 : 0],
      x + (SEATS[chicks] - x) * flies,
      y + (RAIL - y) * up - 34 * Math.sin(Math.PI * flies),
      size,
      plain,
    );
  }
  for (let n = 0; n < chicks; n++) {
    const blinks = !place.still && hash01(Math.floor(3 * seconds) + 31 * n) > 0.94;
    const pose = flash[0] > 0.25 ? 2 : blinks ? 1 : 0;
    drawStamp(canvas, chick[pose], SEATS[n], RAIL - 4 * flash[0], 1, plain);
  }
}

function drawMoth(canvas: SkCanvas, { moth, seconds, place }: Cradles, { things, plain }: CradleArt) {
  'worklet';
  if (moth.in === 0) return;
  const open = moth.sits || place.still ? 0.5 + 0.08 * Math.sin(2 * seconds) : 0.3 + 0.7 * Math.abs(Math.sin(24 * seconds));
  for (const side of [-1, 1]) {
    canvas.save();
    canvas.translate(moth.x, moth.y);
    canvas.scale(0.8 * side * open, 0.8);
    drawStill(canvas, things.wing, plain);
    canvas.restore();
  }
}

function drawRow(canvas: SkCanvas, world: Cradles, row: number, there: number, art: CradleArt) {
  'worklet';
  const { at, flash, met, kind, swings, lit, dusk } = world;
  const { plain, balls, shades, strings, things } = art;
  const air = art.airs[row];
  plain.setColorFilter(air);
  balls.dots.paint.setColorFilter(air);
  for (const paint of [plain, balls.dots.paint, shades.dots.paint, strings]) paint.setAlphaf(there);
  const endless = kind === 'endless';
  const first = row * BALLS;
  const count = freeTo(world);
  drawStill(canvas, art.shadow, plain);
  for (const part of endless ? art.endless.back : [art.back]) drawStill(canvas, part, plain);
  // who is not of steel mirrors nobody
  const odd = kind === 'putty' || kind === 'egg' ? ODD : -1;
  for (let n = 0; n < count; n++) {
    const angle = at[first + n];
    const [x, y] = [xOf(n, angle), yOf(angle)];
    // on the wood below lies its shadow, the softer the higher it is
    const high = -y - 80;
    putTint(
      shades,
      0,
      x + 12 + 0.5 * high,
      -21,
      25 + 0.3 * high,
      endless || Math.abs(x) < 170 ? 0.55 / (1 + high / 26) : 0,
      0.14,
      0.06,
      0.08,
    );
    if (n === odd) continue;
    putTint(balls, 0, x, y, CRADLE.radius, 1);
    for (const side of [0, 1] as const) {
      const next = n + 2 * side - 1;
      if (next < 0 || next >= count || next === odd) continue;
      const other = at[first + next];
      const [dx, dy] = [xOf(next, other) - x, yOf(other) - y];
      putBeside(balls, x, y, Math.sqrt(dx * dx + dy * dy) / CRADLE.radius, side);
    }
  }
  drawTints(canvas, shades);
  drawStrings(canvas, world, first, kind === 'putty' ? BALLS : count, -8, art);
  drawTints(canvas, balls);
  if (kind === 'putty') drawPutty(canvas, world, art);
  if (kind === 'egg') drawEgg(canvas, world, art);
  drawStrings(canvas, world, first, kind === 'putty' ? BALLS : count, 11, art);
  for (let n = 0; n < BALLS; n++) {
    const angle = at[first + n];
    // when all have met, a gleam runs over the steel, from the front to the back
    const gleam = kind === 'rows' && met > 0 ? met - 0.13 * row - 0.05 * n : -1;
    if (gleam > 0 && gleam <= 1.2)
      drawSoft(canvas, xOf(n, angle) - 6, yOf(angle) - 8, 34, Math.sin((Math.PI * gleam) / 1.2) ** 2, art.flash);
    if (dusk === 0 || lit[n] === 0) continue;
    const bright = dusk * lit[n] * (lit[n] < 1 ? 0.75 + 0.25 * flash[0] : 1);
    drawSoft(canvas, xOf(n, angle), yOf(angle), 120, 0.3 * bright, art.glow);
    drawSoft(canvas, xOf(n, angle), yOf(angle), 27, bright, art.flash);
  }
  if (flash[row] > 0.02) {
    const many = Math.max(swings.lefts, swings.rights);
    const [left, right] = [freeFrom(world) + many, count - many];
    const bright = flash[row] * (0.7 + 0.3 * dusk);
    drawSoft(canvas, APART * (left - 2.5), LONG - PIVOT, 20 + 16 * dusk, bright, art.flash);
    if (!endless && left !== right) drawSoft(canvas, APART * (right - 2.5), LONG - PIVOT, 20 + 16 * dusk, bright, art.flash);
  }
  for (const { at: far, hard } of world.runs) drawSoft(canvas, APART * (far - 2.5), LONG - PIVOT - 4, 30, hard, art.flash);
  if (row === 0) drawChicks(canvas, world, art);
  for (const part of endless ? art.endless.front : [art.front]) drawStill(canvas, part, plain);
  if (kind === 'magnet') drawStamp(canvas, things.magnet, MAGNET.x - 12, MAGNET.y, 1, plain);
  drawMoth(canvas, world, art);
}

export function drawCradles(canvas: SkCanvas, world: Cradles, _: PlayArea, art: CradleArt) {
  'worklet';
  const { plain, wall, night } = art;
  const { shown, dusk, aside, place } = world;
  plain.setColorFilter(null);
  plain.setAlphaf(1);
  drawStill(canvas, wall, plain);
  const foot = { x: 0, y: 0, scale: 1 };
  for (let row = Math.min(MOST, Math.ceil(shown)) - 1; row >= 0; row--) {
    rowAt(world, row, foot);
    const there = clamp(1.6 * (shown - row), 0, 1);
    plain.setColorFilter(art.airs[row]);
    plain.setAlphaf(there);
    canvas.save();
    canvas.translate(place.width / 2, foot.y);
    canvas.scale(foot.scale, foot.scale);
    drawStill(canvas, art.step, plain);
    canvas.restore();
    if (dusk > 0 && row === 0) {
      night.setAlphaf(0.62 * dusk);
      canvas.drawPaint(night);
    }
    canvas.save();
    canvas.translate(foot.x + aside * place.width * 1.1, foot.y);
    canvas.scale(foot.scale, foot.scale);
    drawRow(canvas, world, row, there, art);
    canvas.restore();
  }
}
