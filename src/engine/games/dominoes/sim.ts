import { approach } from '@/kit/numbers/motion';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { crawl } from './crawl';
import { STONE } from './places';
import { begun, bellOn, kindOf } from './rounds';
import { BALANCE, CRAWL, GAP, gapOf, high, keptOf, type Stone, set, type Table, ways } from './stones';

const GRAVITY = 7000;
const STEP = 1 / 240;
/** From this size on one makes a draught. */
export const DOOR = 2.4;
const GUST = 1.4;
/** So many make a wave. */
export const WAVE = 8;

/** Pushes on what it leans against: both go on at the speeds that two bars have which touch. */
function lean(table: Table, n: number) {
  'worklet';
  const { stones } = table;
  const one = stones[n];
  const tall = STONE.high * one.size;
  const [fx, fy] = [Math.cos(one.yaw) * one.way, Math.sin(one.yaw) * one.way];
  let most = 2;
  one.waits = false;
  for (const link of one.links) {
    const next = stones[link];
    if (link === one.by) continue;
    const { dx, dy, far } = ways(one.x, one.y, next.x, next.y);
    if (dx * fx + dy * fy < 0.3 * far) continue;
    const thick = 0.5 * STONE.thick * (one.size + next.size);
    const gap = Math.max(0.5, far - thick);
    const reach = tall * Math.sin(one.lean) - gap;
    if (reach < 0) continue;
    if (!next.lies) one.waits = true;
    if (!next.lies && next.order === 0 && next.lean < 0.02) next.way = dx * Math.cos(next.yaw) + dy * Math.sin(next.yaw) < 0 ? -1 : 1;
    const pushed = Math.atan2(reach, tall * Math.cos(one.lean));
    if (pushed > next.lean && !next.lies) {
      next.lean = Math.min(pushed, 1.45);
      if (next.order === 0) {
        next.order = one.order + 1;
        next.by = n;
      }
      if (one.speed > next.speed) {
        const shared = (one.speed + 0.94 * next.speed) / 2;
        one.speed = shared;
        next.speed = 1.04 * shared;
      }
    }
    // it comes to lie on the back of the next, like a tile on a roof
    const rests = next.lean + Math.asin(Math.min(1, (gap * Math.cos(next.lean)) / tall));
    most = Math.min(most, rests, Math.PI / 2 - Math.asin(Math.min(0.9, thick / far)));
  }
  return most;
}

/** Whoever falls against the bell rings it. */
function ring({ bell, events }: Table, { x, y, yaw, way, size }: Stone) {
  'worklet';
  if (!bell || bell.rung > 0) return;
  const { dx, dy, far } = ways(x, y, bell.x, bell.y);
  if (far > STONE.high * size + 9 || (dx * Math.cos(yaw) + dy * Math.sin(yaw)) * way < 0.6 * far) return;
  bell.rung = 0.001;
  events.push({ what: 'rings' });
}

function stepStones(table: Table, dt: number) {
  'worklet';
  const { stones, events } = table;
  let moving = false;
  for (let n = 0; n < stones.length; n++) {
    const stone = stones[n];
    if (stone.lies || (stone.lean === 0 && stone.speed === 0)) continue;
    moving = true;
    stone.speed += ((GRAVITY * 1.5) / (STONE.high * stone.size)) * Math.sin(stone.lean - BALANCE) * dt;
    stone.speed *= 1 - 0.6 * dt;
    stone.lean += stone.speed * dt;
    if (stone.lean <= 0) {
      // upright again: it rocks, and stands
      stone.lean = 0;
      stone.order = 0;
      stone.by = -1;
      stone.speed = Math.abs(stone.speed) > 0.6 ? -0.35 * stone.speed : 0;
      if (stone.speed > 0) {
        stone.way = stone.way === 1 ? -1 : 1;
        events.push({ what: 'rocks', high: high(table, stone.y) });
      }
      continue;
    }
    if (!stone.fell && stone.lean > BALANCE) {
      stone.fell = true;
      if (stone.order === 0) stone.order = 1;
      table.fallen++;
      table.running = true;
      // how many fall in a second, of late
      const now = table.seconds;
      table.pace += (1 / Math.max(0.008, now - table.fellAt) - table.pace) * (table.fallen < 3 ? 0 : 0.3);
      table.fellAt = now;
      table.front = n;
      events.push({ what: 'falls', high: high(table, stone.y), hard: clamp(stone.speed / 12, 0, 1), pace: table.pace, size: stone.size });
    }
    const most = Math.min(lean(table, n), Math.PI / 2 - 0.14);
    if (stone.lean < most) continue;
    stone.lean = most;
    stone.speed *= most > 1.4 ? -0.12 : 0.5;
    // where lines cross, dominoes may wait for each other in a circle
    const late = stone.fell && table.seconds - table.fellAt > 0.8;
    if (Math.abs(stone.speed) < 4 && (late || !stone.waits)) {
      stone.lies = true;
      if (stone.size > DOOR) table.gust = { since: 0, x: stone.x, y: stone.y, yaw: stone.yaw + (stone.way < 0 ? Math.PI : 0) };
    }
    ring(table, stone);
  }
  return moving;
}

/** The next round: perhaps somebody has begun on the free plate. */
export function prepare(table: Table) {
  'worklet';
  table.bell = kindOf(table.round) === 'bell' ? bellOn(table, table.round) : undefined;
  if (table.stones.length) return;
  const { events, spare } = table;
  table.events = []; // nobody hears who has set them up
  table.spare = 0;
  for (const { way, from } of begun(table.round, table)) {
    let last = from;
    for (const [x, y] of way) last = set(table, x, y, last);
  }
  table.spare = spare;
  table.events = events;
}

/** Whatever lay there is gone, or stands again. */
function finish(table: Table, stones: Stone[], what: 'gone' | 'risen') {
  'worklet';
  if (table.fallen >= WAVE) table.round++;
  table.stones = stones;
  table.strokes = [];
  table.fallen = 0;
  table.running = false;
  table.since = 0;
  table.crawled = 0;
  table.hurried = false;
  table.asks = false;
  table.rising = 0;
  table.pace = 0;
  prepare(table);
  table.events.push({ what, kept: keptOf(table) });
}

/** The wave is over. If nothing is left standing beside it, the line of scales comes to life. */
function stepEnd(table: Table, dt: number) {
  'worklet';
  const { stones, fallen, events } = table;
  const before = table.since;
  table.since += dt;
  if (before === 0) {
    const left = gapOf(table) !== undefined;
    const lying = stones.filter(({ lies }) => lies);
    const tall = lying.reduce((most, { size }) => Math.max(most, size), 0);
    const heads = stones.filter(({ lies, links }, n) => lies && !links.some((link) => stones[link].by === n)).length;
    events.push(left ? { what: 'waits' } : { what: 'end', count: fallen, heads, tall, rung: (table.bell?.rung ?? 0) > 0 });
    if (left) {
      table.running = false;
      table.since = 0;
      return;
    }
  }
  if (table.since < CRAWL.waits) return;
  if (kindOf(table.round) === 'rise' && fallen >= WAVE) {
    if (!table.asks) events.push({ what: 'asks' });
    table.asks = true;
    return;
  }
  if (table.crawled === 0) events.push({ what: 'crawls' });
  table.crawled += Math.min(CRAWL.most, 20 + CRAWL.quickens * (table.since - CRAWL.waits)) * (table.hurried ? 3 : 1) * dt;
  crawl(table);
  if (table.crawled < 1.1 * table.height + fallen * GAP.close) return;
  // what did not fall stands there still
  const kept: Stone[] = [];
  const places: number[] = stones.map((stone) => (stone.lies ? -1 : kept.push(stone) - 1));
  for (const stone of kept) stone.links = stone.links.map((link) => places[link]).filter((link) => link >= 0);
  finish(table, kept, 'gone');
}

/** The wave runs backwards: who fell last is up first. */
function stepRise(table: Table, dt: number) {
  'worklet';
  const { stones, events } = table;
  table.rising += dt * (table.hurried ? 3 : 1);
  let left = false;
  for (const stone of stones) {
    if (!stone.lies) continue;
    const since = table.rising - 0.032 * (table.last - stone.order + 1) - 0.1;
    left = true;
    if (since < 0) continue;
    stone.lean = Math.min(stone.lean, 1.43 * (1 - smoothstep(0, 0.2, since)));
    if (stone.lean > 0.01) continue;
    stone.lean = 0;
    stone.speed = 0;
    stone.order = 0;
    stone.by = -1;
    stone.lies = false;
    stone.fell = false;
    events.push({ what: 'rises', pace: 30 });
  }
  if (!left) finish(table, stones, 'risen');
}

/** Once a long wave runs one sees it from nearer by, and goes along. */
function stepView(table: Table, dt: number) {
  'worklet';
  const { view, width, height, stones, front, still } = table;
  const near = !still && table.running && table.fallen > 12 && table.since === 0 && stones.length > 45;
  const zoom = near ? 1.5 : 1;
  view.zoom = approach(view.zoom, zoom, dt, 0.55);
  const to = near && stones[front] ? stones[front] : { x: 0.5 * width, y: 0.5 * height };
  const [x, y] = [0.5 * (width / zoom), 0.5 * (height / zoom)];
  view.x = approach(view.x, clamp(to.x, x, width - x), dt, 0.45);
  view.y = approach(view.y, clamp(to.y, y, height - y), dt, 0.45);
}

export function stepTable(table: Table, dt: number) {
  'worklet';
  let moving = false;
  for (let left = Math.min(dt, 0.05); left > 1e-6; left -= STEP) {
    const step = Math.min(left, STEP);
    table.seconds += step;
    if (table.rising === 0) moving = stepStones(table, step);
  }
  for (const stone of table.stones) if (stone.drop > 0) stone.drop = Math.max(0, stone.drop - dt / 0.11);
  if (table.shaken.left > 0) table.shaken.left -= dt;
  const { bell, gust } = table;
  if (bell && bell.rung > 0 && bell.rung < 3) bell.rung += dt;
  if (gust.since < GUST) gust.since += dt;
  if (table.rising > 0) stepRise(table, dt);
  else if (table.running && !moving) stepEnd(table, dt);
  stepView(table, dt);
}

export function resting({ stones, running, since, shaken, fingers, asks, rising, view, bell, gust }: Table) {
  'worklet';
  if (asks) return rising === 0 && view.zoom === 1 && shaken.left <= 0;
  if (running || since > 0 || gust.since < GUST || shaken.left > 0 || view.zoom !== 1 || (bell && bell.rung > 0 && bell.rung < 3))
    return false;
  return (
    !fingers.some(({ pushes }) => pushes) &&
    stones.every(({ lies, lean: leans, speed, drop }) => drop === 0 && (lies || (leans === 0 && speed === 0)))
  );
}
