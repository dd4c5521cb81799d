import { ClipOp, FilterMode, MipmapMode, type SkCanvas, type SkPaint, type SkPoint } from '@shopify/react-native-skia';
import { drawStamp, drawStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { GLOW, type MatrixArt } from './art';
import { FLAT, GRID, KNOBS, knobX, PLATE, RING, SCREEN, SIDE } from './layout';
import { ECHO, EVERY, PACE, STOPS, TONE } from './loops';
import { eyesOf, lastWindow, lightsOf } from './night';
import { CAT } from './rooms';
import { type Matrix, WAVE_SECONDS } from './sim';

const { pitch } = GRID;
/** A ring is soft without a blur: a few lines of these widths lie on each other. */
const SOFT = [24, 15, 8];
/** As on dice, in squares from the middle. */
const PIPS: Readonly<Record<number, readonly (readonly [number, number])[]>> = {
  2: [
    [-0.13, 0.13],
    [0.13, -0.13],
  ],
  3: [
    [-0.17, 0.17],
    [0, 0],
    [0.17, -0.17],
  ],
  5: [
    [-0.17, 0.17],
    [-0.17, -0.17],
    [0, 0],
    [0.17, 0.17],
    [0.17, -0.17],
  ],
};

/** What runs out over the table, as faint as on still water. */
function drawWaves(canvas: SkCanvas, { waves, place: { x, y, width } }: Matrix, { wave }: MatrixArt) {
  'worklet';
  for (const { age, loud } of waves) {
    const t = age / WAVE_SECONDS;
    if (t >= 1) continue;
    wave.setAlphaf(0.15 * loud * Math.min(1, 5 * t) * (1 - t) ** 1.5);
    for (const soft of SOFT) {
      wave.setStrokeWidth(soft * (0.6 + t));
      canvas.drawCircle(x + width / 2, y + (PLATE.height / 2) * width, (0.6 + 0.75 * (1 - (1 - t) ** 1.4)) * width, wave);
    }
  }
}

/** Dots say in which round a square is heard, and how far it is until then. */
function drawPips(canvas: SkCanvas, x: number, y: number, every: number, round: number, { pip }: MatrixArt) {
  'worklet';
  const done = round % every || every;
  for (let n = 0; n < every; n++) {
    pip.setAlphaf(n < done ? 0.85 : 0.28);
    canvas.drawCircle(x + PIPS[every][n][0] * pitch, y + PIPS[every][n][1] * pitch, 0.058 * pitch, pip);
  }
}

function drawSquares(canvas: SkCanvas, { squares, heard, fingers, step, still, house }: Matrix, art: MatrixArt) {
  'worklet';
  const { over, add, cells } = art;
  const there = house ? 1 - 2 * house.dusk : 1;
  if (there <= 0) return; // they are windows now
  over.setAlphaf(there);
  const round = Math.floor(Math.max(0, step) / SIDE);
  for (let at = 0; at < squares.length; at++) {
    const state = squares[at];
    const every = EVERY[state];
    const touched = fingers.some((one) => one.on === 'square' && one.at === at);
    if (state === 0 && !touched) continue; // the plate's own picture has it
    const x = GRID.x + (at % SIDE) * pitch;
    const y = GRID.y + Math.floor(at / SIDE) * pitch;
    const place = { x, y, width: pitch, height: pitch };
    const down = touched || (!still && heard[at] < 0.11) ? 1 : 0;
    const cell = cells[(every > 1 ? 4 : 2 * every) + down];
    canvas.drawImageRectOptions(art.squares, cell, place, FilterMode.Linear, MipmapMode.None, over);
    if (every > 1) drawPips(canvas, x + 0.5 * pitch, y + (0.46 + 0.06 * down) * pitch, every, round, art);
  }
  for (let at = 0; at < squares.length; at++) {
    if (squares[at] === 0) continue;
    const x = GRID.x + ((at % SIDE) + 0.5) * pitch;
    const y = GRID.y + (Math.floor(at / SIDE) + 0.48) * pitch;
    drawStamp(canvas, squares[at] > 1 ? art.halo.seldom : art.halo.often, x, y, 1.2 * pitch, over);
  }
  for (let at = 0; at < squares.length; at++) {
    if (squares[at] === 0 || heard[at] > 1.2) continue;
    const flash = Math.exp(-heard[at] / 0.3);
    const x = GRID.x + ((at % SIDE) + 0.5) * pitch;
    const y = GRID.y + (Math.floor(at / SIDE) + 0.48) * pitch;
    add.setAlphaf(0.55 * flash * there);
    drawStamp(canvas, squares[at] > 1 ? art.seldom : art.often, x, y, pitch * (1.1 + 0.6 * flash), add);
  }
  over.setAlphaf(1);
}

/** The bar of light leaves at the right while it comes in at the left. */
function drawBar(canvas: SkCanvas, { step, bar }: Matrix, { bar: light, add }: MatrixArt) {
  'worklet';
  if (bar < 0.01) return;
  const at = ((step % SIDE) + SIDE) % SIDE;
  canvas.save();
  canvas.clipRect({ x: GRID.x, y: GRID.y, width: SIDE * pitch, height: SIDE * pitch }, ClipOp.Intersect, true);
  canvas.translate(GRID.x, GRID.y);
  canvas.scale(pitch, SIDE * pitch);
  add.setAlphaf(0.5 * bar);
  for (const x of [at + 0.5, at + 0.5 - SIDE]) {
    canvas.save();
    canvas.translate(x, 0);
    drawStill(canvas, light, add);
    canvas.restore();
  }
  canvas.restore();
}

function drawKnobs(canvas: SkCanvas, { knobs, fingers }: Matrix, { mark, over, add, often }: MatrixArt) {
  'worklet';
  add.setAlphaf(0.8);
  for (let knob = 0; knob < knobs.length; knob++) {
    const turn = (knobs[knob] / STOPS - 0.5) * 1.5 * Math.PI;
    const x = knobX(knob) + 0.68 * KNOBS.r * Math.sin(turn);
    const y = KNOBS.y - 0.68 * KNOBS.r * Math.cos(turn) * FLAT;
    if (fingers.some(({ on, at }) => on === 'knob' && at === knob)) drawStamp(canvas, often, x, y, 0.05, add);
    drawStamp(canvas, mark, x, y, 0.0095, over);
  }
}

const POINTS = 44;

/**
 * Straight pieces are a small matter for the graphics; for one bent line they would smooth the whole canvas once more. Each piece goes on
 * by `beyond`, so that its corners close.
 */
function drawBent(canvas: SkCanvas, points: SkPoint[], beyond: number, paint: SkPaint) {
  'worklet';
  for (let n = 1; n < points.length; n++) {
    const [from, to] = [points[n - 1], points[n]];
    const more = beyond / Math.hypot(to.x - from.x, to.y - from.y);
    const [x, y] = [more * (to.x - from.x), more * (to.y - from.y)];
    canvas.drawLine(from.x - x, from.y - y, to.x + x, to.y + y, paint);
  }
}

/** The screen shows what the knobs do: a quick pace has short waves, a bright tone has corners, an echo comes after. */
function drawScreen(canvas: SkCanvas, matrix: Matrix, { lines, screen }: MatrixArt) {
  'worklet';
  const { knobs, step, air, turned, loops, at } = matrix;
  const pages = loops.length;
  const middle = SCREEN.y + 0.46 * SCREEN.height;
  const long = 0.62 * SCREEN.width;
  const left = SCREEN.x + 0.19 * SCREEN.width;
  const bright = knobs[TONE] / STOPS;
  const waves = 1.2 * 2 ** (knobs[PACE] / 5);
  const high = SCREEN.height * (0.09 + 0.13 * air);
  const echoes = Math.ceil(knobs[ECHO] / 4);
  for (let echo = echoes; echo >= 0; echo--) {
    const size = high * (echo === 0 ? 1 : (0.8 * knobs[ECHO]) / STOPS) ** echo;
    const points = [];
    for (let n = 0; n <= POINTS; n++) {
      const along = n / POINTS;
      const angle = 2 * Math.PI * (waves * along - 0.25 * step) - 0.7 * echo;
      const wave = Math.sin(angle) + 0.34 * bright * bright * Math.sin(3 * angle) + 0.2 * bright ** 4 * Math.sin(5 * angle);
      points.push({ x: left + along * long, y: middle - size * wave * Math.sin(Math.PI * along) ** 0.6 });
    }
    drawBent(canvas, points, 0.0012, lines[echo]);
  }
  for (const way of [-1, 1]) {
    const x = SCREEN.x + (0.5 + way * (0.415 + (turned * way > 0 ? 0.02 * Math.abs(turned) : 0))) * SCREEN.width;
    const points = [
      { x: x - 0.009 * way, y: middle - 0.018 },
      { x: x + 0.009 * way, y: middle },
      { x: x - 0.009 * way, y: middle + 0.018 },
    ];
    drawBent(canvas, points, 0.0037, lines[turned * way > 0.1 ? 0 : 1]);
  }
  const wide = Math.min(0.034, (0.9 * SCREEN.width) / pages);
  for (let loop = 0; loop < pages && pages > 1; loop++) {
    const x = SCREEN.x + SCREEN.width / 2 + (loop - (pages - 1) / 2) * wide;
    screen.setAlphaf(loop === at ? 1 : 0.28);
    canvas.drawRect({ x: x - 0.38 * wide, y: SCREEN.y + 0.11 * SCREEN.height, width: 0.76 * wide, height: 0.008 }, screen);
  }
}

/** Bands that the ring is cut into, from the middle of its top and clockwise; the way along it leads to the right, down, left or up. */
const BAND = RING.corner + 2 * GLOW;
const [LEFT, TOP, WIDE, HIGH] = [RING.left - GLOW, RING.top - GLOW, RING.width + 2 * GLOW, RING.height + 2 * GLOW];
const BANDS = [
  { x: LEFT + WIDE / 2, y: TOP, width: WIDE / 2, height: BAND, way: [1, 0] },
  { x: LEFT + WIDE - BAND, y: TOP + BAND, width: BAND, height: HIGH - 2 * BAND, way: [0, 1] },
  { x: LEFT, y: TOP + HIGH - BAND, width: WIDE, height: BAND, way: [-1, 0] },
  { x: LEFT, y: TOP + BAND, width: BAND, height: HIGH - 2 * BAND, way: [0, -1] },
  { x: LEFT, y: TOP, width: WIDE / 2, height: BAND, way: [1, 0] },
] as const;
const ROUND = 2 * (WIDE + HIGH - 2 * BAND);

/** A part of a still, at its place. */
function drawBand(canvas: SkCanvas, { image, place, whole }: Still, x: number, y: number, width: number, height: number, paint: SkPaint) {
  'worklet';
  const detail = whole.width / place.width;
  const part = { x: (x - place.x) * detail, y: (y - place.y) * detail, width: width * detail, height: height * detail };
  canvas.drawImageRectOptions(image, part, { x, y, width, height }, FilterMode.Linear, MipmapMode.None, paint);
}

/** How much of the piece has been heard since a hand was last there. */
function drawRing(canvas: SkCanvas, { ring, house }: Matrix, { ring: { waits, shines }, over }: MatrixArt) {
  'worklet';
  if (house) over.setAlphaf(lightsOf(house)); // it goes out with the last of them
  let left = ring * ROUND;
  for (const { x, y, width, height, way } of BANDS) {
    const long = way[0] ? width : height;
    const lit = Math.min(long, Math.max(0, left));
    left -= long;
    const [wide, high] = way[0] ? [lit, height] : [width, lit];
    const [litX, litY] = [way[0] < 0 ? x + width - lit : x, way[1] < 0 ? y + height - lit : y];
    if (lit < long) drawBand(canvas, waits, x, y, width, height, over);
    if (lit > 0) drawBand(canvas, shines, litX, litY, wide, high, over);
  }
  over.setAlphaf(1);
}

/** It is evening. The squares are windows now, and somebody is at each of them. */
function drawHouse(canvas: SkCanvas, { house, still }: Matrix, art: MatrixArt) {
  'worklet';
  if (!house) return;
  const { over, add, rooms, people } = art;
  const cat = lastWindow(house).at;
  const place = { x: 0, y: 0, width: pitch, height: pitch };
  for (const [n, { at, light, slept }] of house.windows.entries()) {
    if (light === 0) continue;
    place.x = GRID.x + (at % SIDE) * pitch;
    place.y = GRID.y + Math.floor(at / SIDE) * pitch;
    const [x, y] = [place.x + 0.5 * pitch, place.y + 0.48 * pitch];
    over.setAlphaf(light);
    drawStamp(canvas, art.halo.seldom, x, y, 1.5 * pitch, over);
    // Whoever answers comes up to the window.
    if (!still && !slept) place.y += 0.25 * (1 - light) * pitch;
    const who = at === cat ? CAT : n % CAT;
    canvas.drawImageRectOptions(rooms, people[who], place, FilterMode.Linear, MipmapMode.Linear, over);
    add.setAlphaf(0.3 * light);
    drawStamp(canvas, art.seldom, x, y, 1.6 * pitch, add);
  }
  over.setAlphaf(1);
  const open = eyesOf(house, still);
  if (open === 0) return;
  canvas.save();
  canvas.translate(GRID.x + (cat % SIDE) * pitch, GRID.y + (Math.floor(cat / SIDE) + 0.36 * (1 - open)) * pitch);
  canvas.scale(pitch, pitch * open);
  drawStill(canvas, art.eyes, over);
  canvas.restore();
}

/** These are large and have their size already: smaller copies of them would only cost time. */
function drawFitting(canvas: SkCanvas, { image, whole, place }: Still) {
  'worklet';
  canvas.drawImageRectOptions(image, whole, place, FilterMode.Linear, MipmapMode.None);
}

export function drawMatrix(canvas: SkCanvas, matrix: Matrix, _: PlayArea, art: MatrixArt) {
  'worklet';
  const { house, place } = matrix;
  const { x, y, width } = place;
  art.over.setAlphaf(1);
  drawFitting(canvas, art.table);
  drawWaves(canvas, matrix, art);
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(width, width);
  drawFitting(canvas, art.plate);
  drawSquares(canvas, matrix, art);
  drawBar(canvas, matrix, art);
  drawKnobs(canvas, matrix, art);
  drawScreen(canvas, matrix, art);
  if (house) {
    art.dusk.setAlphaf(0.62 * house.dusk);
    canvas.drawPaint(art.dusk);
  }
  drawRing(canvas, matrix, art);
  drawHouse(canvas, matrix, art);
  canvas.restore();
}
