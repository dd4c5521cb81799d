import { clamp, smoothstep } from '@/kit/numbers/random';
import { COLS, ROWS, SPACING, STEP } from './looks';

const CELLS = COLS * ROWS;
/** How far the comb reaches, in points. */
const REACH = 44;
/** The comb is drawn on in steps of so many points. */
const STRIDE = 14;
/** Points a second along the current, and across it. */
const RUN = 150;
const CREEP = 0.8;
/** Seconds of a tick. */
export const TICK = 1 / 60;
/** In threads: nobody sees that they still move. */
const STILL = 0.0015;
/** Threads of a row that moved less than this, like those beside it, are left alone: most of a sheet, while a part of it is combed. */
const ASLEEP = 0.0004;
/** How much a sheet insists on the currents that nobody has combed. */
const MILD = 0.06;

/** How the height should rise at each node, in threads a step, and how much it insists. */
export type Currents = { x: number[]; y: number[]; will: number[] };

/**
 * The currents are the slopes of one height over the sheet, and the threads are its contour lines: so they cannot cross. The height
 * gives way until it rises everywhere as the currents want it.
 */
export type Clay = {
  level: number[];
  currents: Currents;
  /** How far the paint has come, from 0 to 1, and how freshly it was combed. */
  paint: number[];
  fresh: number[];
  /** Whether threads still swing, paint still runs, and marks of the comb still fade. */
  swings: boolean;
  runs: boolean;
  fades: boolean;
  /** How far each row moved the last time. */
  stirred: number[];
  /** For the ear: how much swings and runs now. */
  swing: number;
  running: number;
  ticks: number;
};

const nodes = () => new Array<number>(CELLS).fill(0);

/** A sheet that nobody has combed: nearly level, in two slow waves. */
export function bareClay(seed: number): Clay {
  const [level, x, y] = [nodes(), nodes(), nodes()];
  const pitch = STEP / SPACING;
  for (let n = 0; n < CELLS; n++) {
    const [column, row] = [n % COLS, Math.floor(n / COLS)];
    const long = 0.32 * column + 0.11 * row + 7 * seed;
    const short = 0.17 * row - 0.2 * column + 2 + 11 * seed;
    level[n] = pitch * (row - ROWS / 2 + 0.12 * column + 0.625 * Math.cos(long) - 0.5 * Math.cos(short));
    x[n] = pitch * (0.12 - 0.2 * Math.sin(long) - 0.1 * Math.sin(short));
    y[n] = pitch * (1 - 0.069 * Math.sin(long) + 0.085 * Math.sin(short));
  }
  return {
    level,
    currents: { x, y, will: nodes().fill(MILD) },
    paint: nodes(),
    fresh: nodes(),
    swings: false,
    runs: false,
    fades: false,
    stirred: new Array<number>(ROWS).fill(1),
    swing: 0,
    running: 0,
    ticks: 0,
  };
}

/** The currents that would leave a height as it is. */
export function currentsOf(level: readonly number[]): Currents {
  const currents: Currents = { x: nodes(), y: nodes(), will: nodes().fill(MILD) };
  for (let n = 0; n < CELLS; n++) {
    const column = clamp(n % COLS, 1, COLS - 2);
    const row = clamp(Math.floor(n / COLS), 1, ROWS - 2);
    const at = row * COLS + column;
    currents.x[n] = 0.5 * (level[at + 1] - level[at - 1]);
    currents.y[n] = 0.5 * (level[at + COLS] - level[at - COLS]);
  }
  return currents;
}

export const copyOf = ({ x, y, will }: Currents): Currents => {
  'worklet';
  return { x: x.slice(), y: y.slice(), will: will.slice() };
};

/** Threads between two heights swing again: the currents there are others now. */
export function stir(clay: Clay, top: number, bottom: number) {
  'worklet';
  const far = (2 * REACH) / STEP + 1;
  const last = Math.min(ROWS - 1, Math.ceil(bottom / STEP + 1 + far));
  for (let j = Math.max(0, Math.floor(top / STEP + 1 - far)); j <= last; j++) clay.stirred[j] = 1;
  clay.swings = true;
}

/** Each node of a row goes to where its neighbours want it. */
function settleRow(level: number[], { x: riseX, y: riseY, will }: Currents, row: number, back: boolean) {
  'worklet';
  let most = 0;
  for (let i = 0; i < COLS; i++) {
    const column = back ? COLS - 1 - i : i;
    const n = row * COLS + column;
    const own = will[n];
    const [ownX, ownY] = [riseX[n], riseY[n]];
    let sum = 0;
    let weight = 0;
    if (column > 0) {
      const w = own + will[n - 1];
      sum += w * (level[n - 1] + 0.5 * (ownX + riseX[n - 1]));
      weight += w;
    }
    if (column < COLS - 1) {
      const w = own + will[n + 1];
      sum += w * (level[n + 1] - 0.5 * (ownX + riseX[n + 1]));
      weight += w;
    }
    if (row > 0) {
      const w = own + will[n - COLS];
      sum += w * (level[n - COLS] + 0.5 * (ownY + riseY[n - COLS]));
      weight += w;
    }
    if (row < ROWS - 1) {
      const w = own + will[n + COLS];
      sum += w * (level[n + COLS] - 0.5 * (ownY + riseY[n + COLS]));
      weight += w;
    }
    const way = 1.6 * (sum / weight - level[n]);
    level[n] += way;
    if (way > most) most = way;
    else if (-way > most) most = -way;
  }
  return most;
}

function settle({ level, ticks, currents, stirred }: Clay) {
  'worklet';
  const back = ticks % 2 === 1;
  let most = 0;
  for (let k = 0; k < ROWS; k++) {
    const row = back ? ROWS - 1 - k : k;
    const [above, below] = [stirred[Math.max(0, row - 1)], stirred[Math.min(ROWS - 1, row + 1)]];
    if (stirred[row] < ASLEEP && above < ASLEEP && below < ASLEEP) continue;
    stirred[row] = settleRow(level, currents, row, back);
    most = Math.max(most, stirred[row]);
  }
  return most;
}

/** Draws the comb from one place to another. `sense` is 1 or -1: which side of its way has the higher threads. */
export function combTo(currents: Currents, fromX: number, fromY: number, x: number, y: number, sense: number, fresh?: number[]) {
  'worklet';
  const [dx, dy] = [x - fromX, y - fromY];
  const long = Math.sqrt(dx * dx + dy * dy);
  if (long === 0) return;
  const steps = Math.ceil(long / STRIDE);
  const strength = Math.min(1, long / steps / STRIDE);
  const rise = (sense * STEP) / SPACING / long;
  const [gx, gy] = [-dy * rise, dx * rise];
  const far = REACH / STEP;
  for (let n = 1; n <= steps; n++) {
    const column = (fromX + (dx * n) / steps) / STEP + 1;
    const row = (fromY + (dy * n) / steps) / STEP + 1;
    const last = Math.min(COLS - 1, column + 2 * far);
    for (let j = Math.max(0, Math.ceil(row - 2 * far)); j <= Math.min(ROWS - 1, row + 2 * far); j++) {
      for (let i = Math.max(0, Math.ceil(column - 2 * far)); i <= last; i++) {
        const square = ((i - column) * (i - column) + (j - row) * (j - row)) / (far * far);
        if (square > 4) continue;
        const much = Math.exp(-1.4 * square) * strength;
        const at = j * COLS + i;
        currents.x[at] += (gx - currents.x[at]) * much;
        currents.y[at] += (gy - currents.y[at]) * much;
        currents.will[at] = Math.max(currents.will[at], MILD + (1 - MILD) * much);
        if (fresh) fresh[at] = Math.max(fresh[at], much);
      }
    }
  }
}

const nodeAt = (x: number, y: number) => {
  'worklet';
  return clamp(Math.round(y / STEP + 1), 1, ROWS - 2) * COLS + clamp(Math.round(x / STEP + 1), 1, COLS - 2);
};

/** How the height rises at a place: across the threads. */
export function riseAt({ level }: Clay, x: number, y: number): [number, number] {
  'worklet';
  const n = nodeAt(x, y);
  return [level[n + 1] - level[n - 1], level[n + COLS] - level[n - COLS]];
}

export const paintAt = ({ paint }: Clay, x: number, y: number) => {
  'worklet';
  return paint[nodeAt(x, y)];
};

/** Which thread lies at a place. */
export const threadAt = ({ level }: Clay, x: number, y: number) => {
  'worklet';
  return Math.floor(level[nodeAt(x, y)]);
};

/** Lets paint rise out of the clay, so many points around a place. */
export function pour(clay: Clay, x: number, y: number, reach: number, much = 1) {
  'worklet';
  const { paint } = clay;
  const far = reach / STEP;
  const [column, row] = [x / STEP + 1, y / STEP + 1];
  for (let j = Math.max(0, Math.ceil(row - far - 1)); j <= Math.min(ROWS - 1, row + far + 1); j++) {
    for (let i = Math.max(0, Math.ceil(column - far - 1)); i <= Math.min(COLS - 1, column + far + 1); i++) {
      const near = clamp(far + 0.6 - Math.hypot(i - column, j - row), 0, 1);
      const n = j * COLS + i;
      if (near > paint[n]) paint[n] = Math.min(near, paint[n] + much);
    }
  }
  clay.runs = true;
}

/** Paint runs along the threads to both sides, and slowly finds the gaps between them. */
function run({ level, paint, ticks }: Clay, creep: number) {
  'worklet';
  let running = 0;
  for (let j = 1 + (ticks % 2); j < ROWS - 1; j += 2) {
    // every second row in each tick, twice as far
    for (let n = j * COLS + 1; n < (j + 1) * COLS - 1; n++) {
      const own = paint[n];
      if (own >= 1) continue;
      const [left, right, above, below] = [paint[n - 1], paint[n + 1], paint[n - COLS], paint[n + COLS]];
      const around = left + right + above + below;
      if (around < 0.4) continue;
      const across = Math.abs(level[n + 1] - level[n - 1]);
      const down = Math.abs(level[n + COLS] - level[n - COLS]);
      const along = (Math.max(left, right) * down + Math.max(above, below) * across) / (across + down || 1);
      const push = smoothstep(0.62, 0.92, along);
      paint[n] = Math.min(1, own + (2 * TICK * (RUN * push + creep * Math.min(1, around))) / STEP);
      running += push + 0.01;
    }
  }
  // what lies outside the sheet follows what lies at its rim
  for (let i = 0; i < COLS; i++) {
    paint[i] = paint[i + COLS];
    paint[CELLS - COLS + i] = paint[CELLS - 2 * COLS + i];
  }
  for (let at = 0; at < CELLS; at += COLS) {
    paint[at] = paint[at + 1];
    paint[at + COLS - 1] = paint[at + COLS - 2];
  }
  return running;
}

/** Marks of the comb last some seconds. */
function fade({ fresh }: Clay) {
  'worklet';
  let left = false;
  for (let n = 0; n < CELLS; n++) {
    if (fresh[n] <= 0) continue;
    fresh[n] = Math.max(0, fresh[n] - 0.14 * TICK);
    left = true;
  }
  return left;
}

export function tickClay(clay: Clay, hurry = 1) {
  'worklet';
  clay.ticks++;
  clay.swing = clay.swings ? settle(clay) : 0;
  clay.swings = clay.swing > STILL;
  // where threads swing round, paint finds new ways
  if (clay.swings || clay.runs) {
    const before = clay.running;
    clay.running = run(clay, CREEP * hurry);
    clay.runs = clay.running + before > 0;
  }
  if (clay.fades) clay.fades = fade(clay);
}

/** How much of the sheet is painted between two heights, in points. */
export function fullness({ paint }: Clay, top: number, bottom: number, width: number) {
  'worklet';
  const [from, to] = [Math.ceil(top / STEP + 1), Math.floor(bottom / STEP + 1)];
  const right = Math.min(COLS - 2, Math.floor(width / STEP + 1));
  let sum = 0;
  for (let j = from; j <= to; j++) for (let i = 1; i <= right; i++) sum += paint[j * COLS + i];
  return sum / ((to - from + 1) * right);
}
