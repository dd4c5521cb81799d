import { clamp, smoothstep } from '@/kit/numbers/random';
import { rimAt } from '../../shared/cards/cloth';
import type { Card } from '../../shared/cards/deck';
import type { Places } from './places';
import { RINGS, SPOKES, webAt } from './web';

/** A complete run, from king to ace. Without cards it is one that grows: she only comes to look at it. */
export type Run = {
  cards: readonly Card[];
  /** The upper left corner of its king, and how far the next card lies below, in points. */
  x: number;
  y: number;
  dy: number;
  /** How close the cards are pulled together, how many loops are around them, and how much of it has become thread. */
  tied: number;
  loops: number;
  spun: number;
  how: number;
  /** How much of the next ring it gives, and how much there was before. */
  gives: number;
  had: number;
  /** How far her line has been let down to it, and how far she has pulled it up. */
  cast: number;
  hauled: number;
};

/** She has several ways with a run: she ties it up, rolls it up from its ace, or fishes for it from the table's edge. */
const TIES = 0;
export const ROLLS = 1;
export const FISHES = 2;
const WAYS = [TIES, ROLLS, FISHES, ROLLS, TIES, FISHES, ROLLS, TIES];

type SpiderEvent = { what: 'down' | 'loop' | 'roll' | 'up' | 'piece' | 'ring' | 'point'; n: number };

export type Spider = {
  web: { x: number; y: number; wide: number; high: number };
  /** A card's, in points. */
  width: number;
  x: number;
  y: number;
  /** Where her thread hangs from. */
  hook: { x: number; y: number };
  /** How fast she swings. */
  vx: number;
  /** How many rings are woven, and how much of the next. */
  rings: number;
  ring: number;
  run?: Run;
  waiting: Run[];
  /** What she does, and for how many seconds. */
  does: 'sits' | 'falls' | 'ties' | 'climbs' | 'weaves';
  since: number;
  points?: { x: number; y: number; left: number };
  /** How many steps she has taken, how much she walks, and where to. */
  stride: number;
  walks: number;
  way: { x: number; y: number };
  /** Whether she hangs at her thread with her legs drawn in. */
  drops: boolean;
  /** The table's edge. */
  rim: { width: number; high: number };
  look: { x: number; y: number };
  time: number;
  events: SpiderEvent[];
};

const LOOPS = 7;
/** How far a foot reaches ahead, in hundredths of her size: what she walks in one step is four times that. */
export const STEP = 15;
export const sizeOf = (width: number) => {
  'worklet';
  return (Math.max(width, 30) * 1.62) / 100;
};
export const SECONDS = { sits: 1, falls: 1.15, ties: 1.25, climbs: 1.25, weaves: 1.7 };

/** Where she sits: in the middle of what is woven, her head down, as spiders do. */
const seatOf = (web: Spider['web']) => {
  'worklet';
  return { x: web.x, y: web.y };
};

export const newSpider = ({ web, width, room, rim }: Pick<Places, 'web' | 'width' | 'room' | 'rim'>, rings = 0): Spider => ({
  web,
  width,
  rim: { width: room, high: rim },
  ...seatOf(web),
  hook: { x: web.x, y: web.y - web.high * 1.3 },
  vx: 0,
  rings,
  ring: 0,
  waiting: [],
  does: 'sits',
  since: 0,
  stride: 0,
  walks: 0,
  way: { x: 0, y: 1 },
  drops: false,
  look: { x: 0, y: 0.3 },
  time: 0,
  events: [],
});

/** A run is complete: she comes for it. */
export function fetchRun(spider: Spider, run: Pick<Run, 'cards' | 'x' | 'y' | 'dy'>) {
  'worklet';
  spider.waiting.push({ ...run, tied: 0, loops: 0, spun: 0, how: TIES, gives: 1, had: 0, cast: 0, hauled: 1 });
}

/** A run has grown: she comes to see it, pats it, and weaves so much of the next ring. */
export function visitRun(spider: Spider, x: number, y: number, gives: number) {
  'worklet';
  fetchRun(spider, { cards: [], x, y, dy: 0 });
  spider.waiting[spider.waiting.length - 1].gives = gives;
}

/** Somebody touched her: she points at a place. */
export function point(spider: Spider, x: number, y: number) {
  'worklet';
  spider.points = { x, y, left: 2.4 };
  spider.events.push({ what: 'point', n: 0 });
}

function begin(spider: Spider, does: Spider['does']) {
  'worklet';
  spider.does = does;
  spider.since = 0;
}

/** Above the middle of a run, or of what it has been pulled together to; below it, to roll it up. */
function besideRun({ width }: Spider, { x, y, dy, how, tied }: Run) {
  'worklet';
  return { x: x + width / 2, y: y + width * 0.1 + (how === ROLLS ? (12 * dy + width * 0.5) * (1 - tied) : 0) };
}

export function stepSpider(spider: Spider, dt: number) {
  'worklet';
  const { web, width, events, run, rim } = spider;
  const was = { x: spider.x, y: spider.y };
  spider.time += dt;
  const visits = run?.cards.length === 0;
  // Who only looks is quicker; and where runs wait, nobody dawdles.
  const waits = spider.waiting.length;
  spider.since += dt * (visits ? (waits ? 3 : 1.25) : 1.15 + waits);
  const seat = seatOf(web);
  let walks = 0;
  let looks = { x: 0, y: 0.25 };
  if (spider.does === 'sits') {
    spider.x += (seat.x - spider.x) * Math.min(1, dt * 7);
    spider.y += (seat.y - spider.y) * Math.min(1, dt * 7);
    const next = spider.waiting.shift();
    if (next) {
      if (next.cards.length) next.how = WAYS[spider.rings % WAYS.length];
      spider.run = next;
      spider.points = undefined;
      begin(spider, 'falls');
      events.push({ what: 'down', n: spider.rings });
    }
  } else if (run) {
    const t = clamp(spider.since / SECONDS[spider.does], 0, 1);
    const to = besideRun(spider, run);
    const fishes = run.how === FISHES;
    if (spider.does === 'falls') {
      // She runs up to the edge above the run, lets herself down, brakes, and swings out; or only her line.
      const up = smoothstep(0, 0.34, t);
      const down = clamp((t - 0.34) / 0.5, 0, 1);
      const way = down < 1 ? down * down * 1.05 : 1.05 - 0.05 * smoothstep(0.84, 1, t);
      spider.hook = { x: to.x, y: rimAt(rim.width, rim.high, to.x) + 0.3 * width };
      run.cast = way;
      run.hauled = fishes ? 0 : 1;
      if (t < 0.34) {
        const before = spider.x;
        spider.x = seat.x + (to.x - seat.x) * up;
        spider.vx = dt ? (0.35 * (spider.x - before)) / dt : 0;
        walks = 1;
      } else {
        spider.vx += ((to.x - spider.x) * 70 - spider.vx * 4.5) * dt;
        spider.x += spider.vx * dt;
      }
      spider.y = seat.y + (spider.hook.y - seat.y) * up + (fishes ? 0 : (to.y - spider.hook.y) * way);
      looks = { x: 0, y: 0.8 };
      if (t === 1) begin(spider, 'ties');
    } else if (spider.does === 'ties' && visits) {
      // She looks along it, and pats it twice.
      const pat = Math.floor(t * 3);
      if (pat > run.loops) events.push({ what: 'loop', n: pat });
      run.loops = Math.max(run.loops, pat);
      spider.x += (to.x - spider.x) * Math.min(1, dt * 9);
      spider.y = to.y - Math.abs(Math.sin(t * 3 * Math.PI)) * width * 0.3;
      looks = { x: 0, y: -0.9 };
      if (t === 1) begin(spider, 'climbs');
    } else if (spider.does === 'ties') {
      // Round and round, and the cards are drawn together.
      const loop = Math.floor(t * LOOPS);
      if (loop > run.loops) events.push({ what: run.how === ROLLS ? 'roll' : 'loop', n: loop });
      run.loops = Math.max(run.loops, loop);
      run.tied = smoothstep(0.1, 0.85, t);
      const turn = t * LOOPS * 2 * Math.PI;
      walks = 1;
      if (fishes) {
        // The line goes round it by itself; she leans back and pulls it tight.
        spider.x = to.x + Math.sin(turn) * width * 0.1;
        spider.y = spider.hook.y - Math.abs(Math.sin(turn / 2)) * width * 0.14;
        looks = { x: 0, y: 0.9 };
      } else if (run.how === ROLLS) {
        spider.x = to.x + Math.sin(turn) * width * 0.06;
        spider.y = to.y;
        looks = { x: 0, y: -0.8 };
      } else {
        spider.x = to.x + Math.sin(turn) * width * 0.62;
        spider.y = to.y + width * (0.2 + 0.8 * Math.sin(Math.PI * t)) - Math.cos(turn) * width * 0.12;
        looks = { x: -Math.sin(turn) * 0.7, y: 0.6 };
      }
      if (t === 1) {
        begin(spider, 'climbs');
        events.push({ what: 'up', n: spider.rings });
      }
    } else if (spider.does === 'climbs') {
      // Heavy: she climbs by pulls.
      const pull = t - (0.045 * Math.sin(t * 8 * Math.PI)) / 1.2;
      const way = smoothstep(0, 1, pull);
      const over = smoothstep(0.6, 1, t);
      if (fishes) run.hauled = smoothstep(0, 0.6, pull);
      const from = fishes ? spider.hook.y : to.y;
      const bow = fishes ? 0 : web.high * 0.5 * Math.sin(Math.PI * over);
      spider.x = to.x + (seat.x - to.x) * over;
      spider.y = Math.max(spider.hook.y, from + (seat.y - from) * (fishes ? over : way) - bow);
      walks = 0.8;
      looks = { x: 0, y: -0.6 };
      if (t === 1) {
        // She goes on where the ring ended.
        run.had = spider.ring;
        begin(spider, 'weaves');
        spider.since = run.had * SECONDS.weaves;
      }
    } else {
      // The run becomes thread, and she walks round with it.
      const ring = spider.rings + 1;
      const at = webAt(ring, t * SPOKES);
      const out = Math.min(1, (spider.since - run.had * SECONDS.weaves) * 5) * (1 - smoothstep(run.gives - 0.06, run.gives, t));
      spider.x = seat.x + at.x * web.wide * out;
      spider.y = seat.y + at.y * web.high * out;
      spider.ring = Math.min(t, run.gives);
      run.spun = (t - run.had) / (1 - run.had);
      walks = 1;
      looks = { x: at.x, y: at.y };
      if (visits && t >= run.gives) {
        spider.run = undefined;
        begin(spider, 'sits');
        events.push({ what: 'piece', n: Math.round(4 * run.gives) });
      } else if (t === 1) {
        spider.rings = Math.min(RINGS, ring);
        spider.ring = 0;
        spider.run = undefined;
        begin(spider, 'sits');
        events.push({ what: 'ring', n: spider.rings });
      }
    }
  }
  if (spider.points) {
    const { x, y } = spider.points;
    const far = Math.hypot(x - spider.x, y - spider.y) || 1;
    looks = { x: (x - spider.x) / far, y: (y - spider.y) / far };
    spider.points.left -= dt;
    if (spider.points.left <= 0) spider.points = undefined;
  }
  spider.walks += (walks - spider.walks) * Math.min(1, dt * 10);
  // Her feet go as far as she does.
  const [right, down] = [spider.x - was.x, spider.y - was.y];
  const far = Math.hypot(right, down);
  spider.drops = spider.does === 'falls' && spider.since > 0.34 * SECONDS.falls && run?.how !== FISHES;
  spider.stride += far / (4 * STEP * sizeOf(width));
  if (far > 0.05) {
    const soon = Math.min(1, dt * 16);
    spider.way.x += (right / far - spider.way.x) * soon;
    spider.way.y += (down / far - spider.way.y) * soon;
  }
  spider.look.x += (looks.x - spider.look.x) * Math.min(1, dt * 12);
  spider.look.y += (looks.y - spider.look.y) * Math.min(1, dt * 12);
}

export const isCalm = ({ does, waiting, points, walks }: Spider) => {
  'worklet';
  return does === 'sits' && !waiting.length && !points && walks < 0.01;
};
