import { clamp } from '@/kit/numbers/random';
import { LOOK, onTable, STONE, type TablePlace } from './places';
import { bellOn, kindOf, sizeNext } from './rounds';

export type Kept = {
  /** Where dominoes stand, as shares of the window, which way they look, with which earlier one each is linked (-1: with none), how large it is, and its colour. */
  stones: [x: number, y: number, yaw: number, after: number, size?: number, tone?: number][];
  /** How many waves have reached an end. */
  round: number;
  /** Of the colour of today there are still so many beside the plate. */
  spare: number;
  tone: number;
  day: string;
};
export const FIRST: Kept = { stones: [], round: 0, spare: 0, tone: 0, day: '' };

/** A domino is one angle that leans on the next. */
export type Stone = {
  x: number;
  y: number;
  /** Which way its line goes; lengths along the table count as seen from above. */
  yaw: number;
  /** Those that stand before and after it. */
  links: number[];
  /** How far it leans, and in which way: along its line, or back. */
  lean: number;
  speed: number;
  way: 1 | -1;
  /** What pushed it, and how many fell before it. */
  by: number;
  order: number;
  /** It is past its balance. */
  fell: boolean;
  /** What it leans on may still give way. */
  waits: boolean;
  /** The last one that it has crawled past, and how far that was. */
  past: number;
  gone: number;
  /** From 1, just set down, to 0. */
  drop: number;
  /** Nothing moves it any more. */
  lies: boolean;
  /** How much larger it is than others, and its colour: each day brings another. */
  size: number;
  tone: number;
};
export type Finger = {
  id: number;
  x: number;
  y: number;
  on: number;
  last: number;
  lastX: number;
  lastY: number;
  speed: number;
  pushes: boolean;
  /** How many stood there when it came down. */
  before: number;
};

export type DominoEvent =
  | { what: 'tick' | 'refused' | 'rocks'; high: number }
  /** `pace` is how many fall in a second, and `size` how large it is. */
  | { what: 'falls'; high: number; hard: number; pace: number; size: number }
  | { what: 'rises'; pace: number }
  /** `strokes` can be taken back. */
  | { what: 'stands'; kept: Partial<Kept>; strokes: number }
  | { what: 'waits' | 'asks' | 'lifts' | 'rings' | 'crawls' }
  /** `tall` is the largest that lies there. */
  | { what: 'end'; count: number; heads: number; tall: number; rung: boolean }
  | { what: 'gone' | 'risen'; kept: Partial<Kept> };

export type Table = TablePlace & {
  round: number;
  spare: number;
  tone: number;
  stones: Stone[];
  fingers: Finger[];
  /** How many stood there before each stroke of a hand. */
  strokes: number[];
  fallen: number;
  /** A wave runs. */
  running: boolean;
  /** Seconds since it came to an end. */
  since: number;
  /** How far the fallen line has crawled, in points. */
  crawled: number;
  /** A touch meanwhile wants it to be quicker. */
  hurried: boolean;
  /** Where the hand does nothing: it shakes there. */
  shaken: { x: number; y: number; left: number };
  /** Stands there one day, and wants to be rung. */
  bell?: { x: number; y: number; rung: number };
  /** The last one waits to be stood up; then all rise, for so many seconds, from the one with that number on. */
  asks: boolean;
  rising: number;
  last: number;
  /** The draught of one as large as a door: for how long, from where, and which way it goes. */
  gust: { since: number; x: number; y: number; yaw: number };
  /** What one sees: it follows the wave. */
  view: { x: number; y: number; zoom: number };
  /** The last one that fell, when, and how many do in a second. */
  front: number;
  fellAt: number;
  pace: number;
  seconds: number;
  events: DominoEvent[];
};

const MOST = 420;
/** From one to the next: a slow hand sets them close, a quick one wide. Beyond `reach` they miss each other. */
export const GAP = { close: 10.5, wide: 22, reach: STONE.high + 1 };
/** Upright it stays; pushed further than this, it falls. */
export const BALANCE = Math.atan(STONE.thick / STONE.high);
export const CRAWL = { waits: 1.9, quickens: 150, most: 260 };

export const stoneAt = (x: number, y: number, yaw: number): Stone => {
  'worklet';
  return {
    x,
    y,
    yaw,
    links: [],
    lean: 0,
    speed: 0,
    way: 1,
    by: -1,
    order: 0,
    fell: false,
    waits: false,
    past: -1,
    gone: 0,
    drop: 0,
    lies: false,
    size: 1,
    tone: 0,
  };
};

export function newTable({ stones: kept, round, spare, tone }: Kept, place: TablePlace): Table {
  const stones = kept.map(([x, y, yaw, , size = 1, tone = 0]) => ({ ...stoneAt(x * place.width, y * place.height, yaw), size, tone }));
  kept.forEach(([, , , after], n) => {
    if (after < 0) return;
    stones[n].links.push(after);
    stones[after].links.push(n);
  });
  return {
    ...place,
    round,
    spare,
    tone,
    stones,
    fingers: [],
    strokes: [],
    fallen: 0,
    running: false,
    since: 0,
    crawled: 0,
    hurried: false,
    shaken: { x: 0, y: 0, left: 0 },
    bell: kindOf(round) === 'bell' ? bellOn(place, round) : undefined,
    asks: false,
    rising: 0,
    last: 0,
    gust: { since: 9, x: 0, y: 0, yaw: 0 },
    view: { x: 0.5 * place.width, y: 0.5 * place.height, zoom: 1 },
    front: -1,
    fellAt: 0,
    pace: 0,
    seconds: 0,
    events: [],
  };
}

export function keptOf({ stones, width, height, round, spare }: Table): Partial<Kept> {
  'worklet';
  return {
    round,
    spare,
    stones: stones.map(({ x, y, yaw, links, size, tone }, n): Kept['stones'][number] => [
      x / width,
      y / height,
      yaw,
      links.reduce((most, link) => (link < n ? Math.max(most, link) : most), -1),
      size,
      tone,
    ]),
  };
}

/** From one place to another, as the table has it: it is seen a little flat. */
export const ways = (fromX: number, fromY: number, toX: number, toY: number) => {
  'worklet';
  const [dx, dy] = [toX - fromX, (toY - fromY) / LOOK.down];
  return { dx, dy, far: Math.sqrt(dx * dx + dy * dy) };
};

export function nearest({ stones }: Table, x: number, y: number, most: number, standing = false) {
  'worklet';
  let best = -1;
  let near = most;
  for (let n = 0; n < stones.length; n++) {
    if (standing && stones[n].lies) continue;
    const { far } = ways(stones[n].x, stones[n].y, x, y);
    if (far >= near) continue;
    near = far;
    best = n;
  }
  return best;
}

/** The domino from which a line goes on to a place beside it: one that can fall that way. */
export function branchFrom({ stones }: Table, x: number, y: number) {
  'worklet';
  let best = -1;
  let least = 30;
  for (let n = 0; n < stones.length; n++) {
    const { yaw, links } = stones[n];
    const { dx, dy, far } = ways(stones[n].x, stones[n].y, x, y);
    if (far > 46) continue;
    const along = Math.abs(dx * Math.cos(yaw) + dy * Math.sin(yaw)) / (far + 0.01);
    const score = far * (links.length < 2 ? 0.8 : 1.5 - along);
    if (score >= least) continue;
    least = score;
    best = n;
  }
  return best;
}

/** Whether one of them ends a line that stands. */
export const isEnd = ({ stones }: Table, n: number) => {
  'worklet';
  return stones[n]?.links.length === 1 && !stones[n].lies;
};

/** The one that begins the longest line. */
export function firstOf(table: Table) {
  'worklet';
  for (let n = 0; n < table.stones.length; n++) if (isEnd(table, n)) return n;
  return -1;
}

export const high = ({ near, far }: Table, y: number) => {
  'worklet';
  return clamp((near - y) / (near - far), 0, 1);
};

/** Where a wave has stopped before a domino that still stands, and one more between them would carry it on. */
export function gapOf({ stones }: Table) {
  'worklet';
  for (let n = 0; n < stones.length; n++) {
    const from = stones[n];
    if (!from.lies || from.links.some((link) => stones[link].by === n)) continue;
    const [fx, fy] = [Math.cos(from.yaw) * from.way, Math.sin(from.yaw) * from.way];
    for (let m = 0; m < stones.length; m++) {
      if (stones[m].lies) continue;
      const { dx, dy, far } = ways(from.x, from.y, stones[m].x, stones[m].y);
      if (far < 2 * STONE.high && dx * fx + dy * fy > 0.6 * far)
        return { from: n, to: m, x: from.x + 0.5 * dx, y: from.y + 0.5 * dy * LOOK.down };
    }
  }
}

export function refuse(table: Table, x: number, y: number) {
  'worklet';
  if (table.shaken.left <= 0) table.events.push({ what: 'refused', high: high(table, y) });
  table.shaken = { x, y, left: 0.4 };
}

/** How large the next one is. */
export const sizeAfter = ({ round, stones }: Table, after: number) => {
  'worklet';
  return sizeNext(round, stones[after]?.size);
};

/** Sets one down, after another one if it is given. */
export function set(table: Table, x: number, y: number, after: number) {
  'worklet';
  const { stones, bell } = table;
  // a line that leads to the bell ends before it
  if (bell && after >= 0 && ways(bell.x, bell.y, x, y).far < 17) return -1;
  if (stones.length >= MOST || !onTable(table, x, y)) {
    refuse(table, x, y);
    return -1;
  }
  const before = stones[after];
  const way = before ? ways(before.x, before.y, x, y) : { dx: 1, dy: 0, far: 1 };
  const stone = stoneAt(x, y, Math.atan2(way.dy, way.dx));
  stone.drop = 1;
  stone.size = sizeAfter(table, after);
  if (table.spare > 0) {
    table.spare--;
    stone.tone = table.tone;
  }
  const n = stones.length;
  if (before) {
    stone.links.push(after);
    // the one before turns half way to it, so that a bend is a bend
    if (before.links.length === 0) before.yaw = stone.yaw;
    else if (before.links.length === 1) before.yaw += 0.5 * Math.atan2(Math.sin(stone.yaw - before.yaw), Math.cos(stone.yaw - before.yaw));
    before.links.push(n);
  }
  stones.push(stone);
  table.events.push({ what: 'tick', high: high(table, y) });
  return n;
}
