import { CARPET } from './looks';

/** Where the vacuum has gone, as numbers in a row: from x, y and turn, to x, y and turn, and 1 if it was pushed or -1 if it was pulled. */
export const LANE = 7;
/** A bend is kept in pieces of so many points. */
const PIECE = 14;

/** Which lane lies on top at each place; 0 where nothing has stroked the pile. */
export const GRID = { cell: 8, cols: Math.ceil(CARPET.width / 8), rows: Math.ceil(CARPET.height / 8) } as const;

/** What strokes the pile, or presses into it. */
export type Mark = { what: 'lane' | 'paw' | 'dent'; x: number; y: number; turn: number; long: number; way: number };
export type Pile = {
  lanes: number[];
  owner: Int16Array;
  /** What has not been drawn yet. */
  marks: Mark[];
};

export const newPile = (): Pile => ({ lanes: [], owner: new Int16Array(GRID.cols * GRID.rows), marks: [] });

/** The mouth lies over these cells. */
function cover(owner: Int16Array, x: number, y: number, turn: number, lane: number) {
  'worklet';
  const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
  for (let side = -5; side <= 5; side++) {
    const col = Math.floor((x + 8 * side * cos + CARPET.width / 2) / GRID.cell);
    const row = Math.floor((y + 8 * side * sin + CARPET.height / 2) / GRID.cell);
    if (col >= 0 && col < GRID.cols && row >= 0 && row < GRID.rows) owner[row * GRID.cols + col] = lane;
  }
}

/** How far a place is to the side of a line. */
function aside(x: number, y: number, fromX: number, fromY: number, turn: number) {
  'worklet';
  return Math.abs((x - fromX) * Math.cos(turn) + (y - fromY) * Math.sin(turn));
}

/** The vacuum has rolled on to here; `fresh` where it begins a new line. */
export function addLane(
  pile: Pile,
  from: { x: number; y: number; turn: number },
  x: number,
  y: number,
  turn: number,
  way: number,
  fresh: boolean,
) {
  'worklet';
  const { lanes, owner, marks } = pile;
  const at = lanes.length - LANE;
  const [startX, startY, startTurn] = [lanes[at], lanes[at + 1], lanes[at + 2]];
  const straight = Math.abs(turn - startTurn) < 0.012 && aside(x, y, startX, startY, startTurn) < 0.8;
  const goesOn = !fresh && at >= 0 && lanes[at + 6] === way && (straight || Math.hypot(x - startX, y - startY) < PIECE);
  if (goesOn) {
    lanes[at + 3] = x;
    lanes[at + 4] = y;
    lanes[at + 5] = turn;
  } else lanes.push(from.x, from.y, from.turn, x, y, turn, way);
  cover(owner, x, y, turn, lanes.length / LANE);
  const long = Math.hypot(x - from.x, y - from.y);
  const last = marks[marks.length - 1];
  // a straight lane is one mark
  if (last?.what === 'lane' && last.way === way && last.turn === turn && goesOn && aside(x, y, last.x, last.y, turn) < 0.05) {
    last.x = x;
    last.y = y;
    last.long += long;
  } else marks.push({ what: 'lane', x, y, turn, long, way });
}

/** Lanes of which nothing is to be seen any more are forgotten. */
export function pruneLanes(pile: Pile) {
  'worklet';
  const { lanes, owner } = pile;
  const now = new Int16Array(lanes.length / LANE + 1);
  for (const lane of owner) now[lane] = 1;
  let kept = 0;
  for (let lane = 1; lane < now.length; lane++) {
    if (!now[lane]) continue;
    for (let i = 0; i < LANE; i++) lanes[kept * LANE + i] = lanes[(lane - 1) * LANE + i];
    now[lane] = ++kept;
  }
  now[0] = 0;
  lanes.length = kept * LANE;
  for (let cell = 0; cell < owner.length; cell++) owner[cell] = now[owner[cell]];
}

const inCarpet = (value: unknown) => typeof value === 'number' && Math.abs(value) < CARPET.height;

/** The pile as it was kept. */
export function openPile(lanes: readonly number[]): Pile {
  const pile = newPile();
  if (lanes.length % LANE || !lanes.every(inCarpet)) return pile;
  for (let at = 0; at < lanes.length; at += LANE) {
    const [x0, y0, turn0, x1, y1, turn1, way] = lanes.slice(at, at + LANE);
    const long = Math.hypot(x1 - x0, y1 - y0);
    const straight = Math.abs(turn1 - turn0) < 0.015 && aside(x1, y1, x0, y0, turn0) < 1.2;
    const steps = Math.max(1, Math.ceil(long / 3));
    for (let step = 1; step <= steps; step++) {
      const share = step / steps;
      const [x, y, turn] = [x0 + (x1 - x0) * share, y0 + (y1 - y0) * share, turn0 + (turn1 - turn0) * share];
      cover(pile.owner, x, y, turn, at / LANE + 1);
      if (!straight) pile.marks.push({ what: 'lane', x, y, turn, long: long / steps, way });
    }
    if (straight) pile.marks.push({ what: 'lane', x: x1, y: y1, turn: turn1, long, way });
  }
  pile.lanes = lanes.slice();
  return pile;
}

export function strokedShare({ owner }: Pile) {
  'worklet';
  let sum = 0;
  for (const lane of owner) if (lane) sum++;
  return sum / owner.length;
}

const BLOCK = 5;
/** Where larger places are still untouched. */
export function bareSpots({ owner }: Pile) {
  'worklet';
  const spots: { x: number; y: number }[] = [];
  for (let row = 0; row < GRID.rows; row += BLOCK)
    for (let col = 0; col < GRID.cols; col += BLOCK) {
      let bare = 0;
      for (let i = 0; i < BLOCK * BLOCK; i++) {
        const [u, v] = [col + (i % BLOCK), row + Math.floor(i / BLOCK)];
        if (u < GRID.cols && v < GRID.rows && owner[v * GRID.cols + u] === 0) bare++;
      }
      if (bare < 7) continue;
      spots.push({ x: (col + BLOCK / 2) * GRID.cell - CARPET.width / 2, y: (row + BLOCK / 2) * GRID.cell - CARPET.height / 2 });
    }
  return spots;
}

/** 1 where the pile lies pale, -1 where it lies dark, 0 where it was never stroked. */
export function toneAt({ lanes, owner }: Pile, col: number, row: number) {
  'worklet';
  const lane = owner[row * GRID.cols + col];
  return lane === 0 ? 0 : Math.sign(lanes[LANE * lane - 1]);
}

/** The same for a place in points. */
export function toneOver(pile: Pile, x: number, y: number) {
  'worklet';
  const col = Math.floor((x + CARPET.width / 2) / GRID.cell);
  return toneAt(
    pile,
    Math.max(0, Math.min(GRID.cols - 1, col)),
    Math.max(0, Math.min(GRID.rows - 1, Math.floor((y + CARPET.height / 2) / GRID.cell))),
  );
}

/** Stripes along a row or a column: their ends, and their tones. Slivers do not count. */
function stripesAlong(pile: Pile, at: number, down: boolean) {
  'worklet';
  const stripes: { from: number; to: number; tone: number }[] = [];
  const long = down ? GRID.rows : GRID.cols;
  let from = 0;
  for (let i = 1; i <= long; i++) {
    const tone = down ? toneAt(pile, at, i - 1) : toneAt(pile, i - 1, at);
    if (i < long && (down ? toneAt(pile, at, i) : toneAt(pile, i, at)) === tone) continue;
    const last = stripes[stripes.length - 1];
    if (last?.tone === tone) last.to = i;
    else if (i - from > 2 && tone !== 0) stripes.push({ from, to: i, tone });
    from = i;
  }
  return stripes;
}

export type Pattern = 'lanes' | 'rays' | 'diamonds' | 'chessboard';
export type Seen = {
  pattern?: Pattern;
  /** Whether nearly all lanes go straight away from the door. */
  straight: boolean;
  /** Or nearly all from one side to the other. */
  across: boolean;
  /** Stripes from the left to the right. */
  stripes: number;
  /** Where she would lie: the middle of a pale one, and which it is, from 1. */
  x: number;
  which: number;
};

/** What somebody sees who looks at the carpet from the door. */
export function look(pile: Pile): Seen {
  'worklet';
  const { lanes, owner } = pile;
  const middle = stripesAlong(pile, Math.floor(GRID.rows / 2), false);
  let which = 0;
  let x = 0;
  let near = 999;
  for (let i = 0; i < middle.length; i++) {
    const at = ((middle[i].from + middle[i].to) / 2) * GRID.cell - CARPET.width / 2;
    const far = Math.abs(at) + (middle[i].tone > 0 ? 0 : 60);
    if (far >= near) continue;
    near = far;
    which = i + 1;
    x = Math.max(-84, Math.min(84, at));
  }
  let [all, straight, across, left, right, turns, feet, feet2] = [0, 0, 0, 0, 0, 0, 0, 0];
  for (let row = 2; row < GRID.rows; row += 4)
    for (let col = 1; col < GRID.cols; col += 3) {
      const lane = owner[row * GRID.cols + col];
      if (!lane) continue;
      const turn = lanes[LANE * lane - 2];
      all++;
      if (Math.abs(turn) < 0.1) straight++;
      if (Math.abs(turn) > 1.3) across++;
      else if (turn < -0.3) left++;
      else if (turn > 0.3) right++;
      turns += turn * turn;
      // where its line comes from, at the lower edge
      const foot = (col - GRID.cols / 2) * GRID.cell - Math.tan(turn) * (GRID.rows - row) * GRID.cell;
      feet += foot;
      feet2 += foot * foot;
    }
  if (!all) return { straight: false, across: false, stripes: middle.length, x, which };
  const columns = [8, 21, 34].map((col) => {
    'worklet';
    return stripesAlong(pile, col, true).length;
  });
  const down = Math.min(columns[0], columns[1], columns[2]);
  const spread = Math.sqrt(Math.max(0, feet2 / all - (feet / all) ** 2));
  let pattern: Pattern | undefined;
  if (straight > 0.7 * all) {
    if (middle.length > 2) pattern = down > 2 ? 'chessboard' : 'lanes';
  } else if (left > 0.25 * all && right > 0.25 * all && spread > 70) pattern = 'diamonds';
  else if (turns / all > 0.015 && spread < 62) pattern = 'rays';
  return { pattern, straight: straight > 0.7 * all, across: across > 0.7 * all, stripes: middle.length, x, which };
}

/** A few decimals are enough. */
export function roundLanes(lanes: readonly number[]) {
  'worklet';
  const kept = new Array<number>(lanes.length);
  for (let i = 0; i < lanes.length; i++) {
    const fine = i % LANE === 2 || i % LANE === 5 ? 1000 : 10;
    kept[i] = Math.round(lanes[i] * fine) / fine;
  }
  return kept;
}
