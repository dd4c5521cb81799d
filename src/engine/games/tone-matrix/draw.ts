import { ClipOp, FilterMode, MipmapMode, type SkCanvas, type SkPaint, type SkPoint } from '@shopify/react-native-skia';
import { drawStamp, drawStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import type { MatrixArt } from './art';
import { FLAT, GRID, KNOBS, knobX, PLATE, SCREEN, SIDE } from './layout';
import { ECHO, EVERY, PACE, STOPS, TONE } from './loops';
import { type Matrix, period, WAVE_SECONDS } from './sim';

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

function drawSquares(canvas: SkCanvas, { squares, heard, fingers, step, still }: Matrix, art: MatrixArt) {
  'worklet';
  const { over, add, cells } = art;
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
    add.setAlphaf(0.55 * flash);
    drawStamp(canvas, squares[at] > 1 ? art.seldom : art.often, x, y, pitch * (1.1 + 0.6 * flash), add);
  }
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
  const { knobs, step, air, turned, squares, loops, at } = matrix;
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
  const wide = Math.min(0.034, (0.9 * SCREEN.width) / loops);
  for (let loop = 0; loop < loops && loops > 1; loop++) {
    const x = SCREEN.x + SCREEN.width / 2 + (loop - (loops - 1) / 2) * wide;
    screen.setAlphaf(loop === at ? 1 : 0.28);
    canvas.drawRect({ x: x - 0.38 * wide, y: SCREEN.y + 0.11 * SCREEN.height, width: 0.76 * wide, height: 0.008 }, screen);
  }
  const rounds = period(squares);
  if (rounds === 1) return;
  const round = Math.floor(Math.max(0, step) / SIDE) % rounds;
  const apart = Math.min(0.022, (0.8 * SCREEN.width) / rounds);
  for (let n = 0; n < rounds; n++) {
    screen.setAlphaf(n === round ? 1 : n < round ? 0.5 : 0.2);
    canvas.drawCircle(SCREEN.x + SCREEN.width / 2 + (n - (rounds - 1) / 2) * apart, SCREEN.y + 0.87 * SCREEN.height, 0.0052, screen);
  }
}

/** These are large and have their size already: smaller copies of them would only cost time. */
function drawFitting(canvas: SkCanvas, { image, whole, place }: Still) {
  'worklet';
  canvas.drawImageRectOptions(image, whole, place, FilterMode.Linear, MipmapMode.None);
}

export function drawMatrix(canvas: SkCanvas, matrix: Matrix, _: PlayArea, art: MatrixArt) {
  'worklet';
  const { x, y, width } = matrix.place;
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
  canvas.restore();
}
