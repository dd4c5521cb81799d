import { turnBetween } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';
import { LOOK, onTable, STONE } from './places';
import {
  BALANCE,
  branchFrom,
  CRAWL,
  type Finger,
  firstOf,
  GAP,
  gapOf,
  isEnd,
  keptOf,
  nearest,
  refuse,
  type Stone,
  set,
  sizeAfter,
  type Table,
  ways,
} from './stones';

/** A push that no domino falls from. */
const ROCKS = 3.2;

/** Gives a domino a push: whether it falls is between it and its balance. */
export function push(table: Table, n: number, way: 1 | -1, speed: number) {
  'worklet';
  const stone = table.stones[n];
  if (!stone || stone.lies || table.running) return;
  if (stone.lean < 0.02) stone.way = way;
  stone.speed = Math.max(stone.speed, speed);
}

/** Pushes one that ends a line into it. */
function pushIn(table: Table, n: number, speed: number) {
  'worklet';
  const stone = table.stones[n];
  const next = table.stones[stone.links[0]];
  const { dx, dy } = ways(stone.x, stone.y, next.x, next.y);
  push(table, n, dx * Math.cos(stone.yaw) + dy * Math.sin(stone.yaw) < 0 ? -1 : 1, speed);
}

/** A wave that waits before a gap goes on over one that is put there; a touch anywhere else lets it be over. */
function bridge(table: Table, x: number, y: number) {
  'worklet';
  const gap = table.running ? undefined : gapOf(table);
  if (!gap) {
    refuse(table, x, y);
    return;
  }
  table.running = true;
  if (ways(gap.x, gap.y, x, y).far > 34) {
    table.since = CRAWL.waits;
    return;
  }
  const put = set(table, gap.x, gap.y, gap.from);
  if (put < 0) return;
  const stone = table.stones[put];
  stone.links.push(gap.to);
  table.stones[gap.to].links.push(put);
  stone.by = gap.from;
  stone.order = table.stones[gap.from].order + 1;
  stone.lean = BALANCE + 0.02;
  stone.speed = 9;
  table.since = 0;
}

/** The one that fell last. */
export function lastOf({ stones }: Table) {
  'worklet';
  let last = -1;
  for (let n = 0; n < stones.length; n++) if (stones[n].lies && (last < 0 || stones[n].order > stones[last].order)) last = n;
  return last;
}

/** Stands the last one up, and all others with it. */
export function raise(table: Table) {
  'worklet';
  if (!table.asks || table.rising > 0) return;
  table.rising = 0.001;
  table.last = table.stones[lastOf(table)].order;
  table.events.push({ what: 'lifts' });
}

/** A place of the window, on a plate that is seen from nearer by. */
const seenAt = ({ view, width, height }: Table, x: number, y: number) => {
  'worklet';
  return [view.x + (x - 0.5 * width) / view.zoom, view.y + (y - 0.5 * height) / view.zoom] as const;
};

export function downTable(table: Table, id: number, px: number, py: number) {
  'worklet';
  const [x, y] = seenAt(table, px, py);
  if (table.crawled > 0 || table.rising > 0) {
    table.hurried = true;
    return;
  }
  if (table.asks) {
    const last = table.stones[lastOf(table)];
    if (last && ways(last.x, last.y, x, y).far < 48) raise(table);
    else if (last) refuse(table, last.x, last.y);
    return;
  }
  // one grasps a domino by its body, above its foot
  const on = nearest(table, x, y + 0.45 * STONE.high * LOOK.flat, 17);
  const finger: Finger = { id, x, y, on, last: on, lastX: x, lastY: y, speed: 0, pushes: false, before: table.stones.length };
  table.fingers.push(finger);
  if (table.running || table.fallen > 0) {
    bridge(table, x, y);
    return;
  }
  if (on >= 0) return;
  // near the end of a line it goes on, anywhere else a new one begins
  finger.last = branchFrom(table, x, y);
  if (finger.last < 0) finger.last = set(table, x, y, -1);
}

/** A line takes its corners in a bend: around a sharp one no wave would go. */
const BEND = 0.6;

function bentTo({ stones }: Table, last: Stone, yaw: number) {
  'worklet';
  const before = stones[last.links[0]];
  if (last.links.length !== 1 || !before) return yaw;
  const { dx, dy } = ways(before.x, before.y, last.x, last.y);
  const from = Math.atan2(dy, dx);
  return from + clamp(turnBetween(from, yaw), -BEND, BEND);
}

/** Dominoes stand up along the way of a finger. */
function draw(table: Table, finger: Finger, x: number, y: number) {
  'worklet';
  const before = table.stones[finger.last];
  if (!before) return;
  const apart = clamp(7.5 + 1.15 * finger.speed, GAP.close, GAP.wide);
  for (let n = 0; n < 8; n++) {
    const last = table.stones[finger.last];
    const size = sizeAfter(table, finger.last);
    const gap = apart * size;
    const { dx, dy, far } = ways(last.x, last.y, x, y);
    if (far < gap) return;
    const straight = Math.atan2(dy, dx);
    const bent = bentTo(table, last, straight);
    // with the finger inside its bend the line waits: else it would run in circles
    if (Math.cos(bent - straight) < 0.999 && far < 2.4 * gap) return;
    const at = (yaw: number) => {
      'worklet';
      return [last.x + Math.cos(yaw) * gap, last.y + Math.sin(yaw) * gap * LOOK.down] as const;
    };
    // at the rim there is no room for a bend
    const [px, py] = at(onTable(table, ...at(bent)) ? bent : straight);
    const there = nearest(table, px, py, 9.2 * size);
    if (there >= 0 && there !== finger.last) {
      // it meets a line that stands already
      if (!last.links.includes(there)) {
        last.links.push(there);
        table.stones[there].links.push(finger.last);
      }
      finger.last = there;
      return;
    }
    const put = set(table, px, py, finger.last);
    if (put < 0) return;
    finger.last = put;
  }
}

export function moveTable(table: Table, id: number, px: number, py: number) {
  'worklet';
  const [x, y] = seenAt(table, px, py);
  const finger = table.fingers.find((one) => one.id === id);
  if (!finger || table.crawled > 0) return;
  finger.speed = 0.7 * finger.speed + 0.3 * ways(finger.x, finger.y, x, y).far;
  finger.x = x;
  finger.y = y;
  if (table.running || table.fallen > 0) return;
  const stone = table.stones[finger.on];
  if (stone) {
    const { dx, dy, far } = ways(finger.lastX, finger.lastY, x, y);
    if (far < 5 && !finger.pushes) return;
    const along = dx * Math.cos(stone.yaw) + dy * Math.sin(stone.yaw);
    // away from its line the finger draws on; into the line it pushes
    const to = stone.links.find((link) => {
      const way = ways(stone.x, stone.y, table.stones[link].x, table.stones[link].y);
      return way.dx * dx + way.dy * dy > 0.7 * way.far * far;
    });
    // from the last but one over the last a line goes on
    const over = to !== undefined && stone.links.length > 1 && isEnd(table, to);
    if (!finger.pushes && (to === undefined || over)) {
      finger.on = -1;
      if (over) finger.last = to;
      return;
    }
    finger.pushes = true;
    if (stone.lean < 0.02) stone.way = along < 0 ? -1 : 1;
    const lean = Math.min(Math.abs(along) / STONE.high, BALANCE + 0.06);
    if (lean > stone.lean && along * stone.way > 0) stone.speed = Math.max(stone.speed, clamp((lean - stone.lean) * 75, 0, 14));
    return;
  }
  // from beside the end of a line a finger goes into it: that is a push, too
  const { dx, dy, far } = ways(finger.lastX, finger.lastY, x, y);
  if (table.stones.length === finger.before && isEnd(table, finger.last)) {
    if (far < 8) return;
    const end = table.stones[finger.last];
    const next = table.stones[end.links[0]];
    const to = ways(end.x, end.y, next.x, next.y);
    if (to.dx * dx + to.dy * dy > 0.6 * to.far * far) {
      pushIn(table, finger.last, 9);
      finger.last = -1;
      return;
    }
  }
  draw(table, finger, x, y);
}

/** It can be left as it stands. */
function stand(table: Table) {
  'worklet';
  table.events.push({ what: 'stands', kept: keptOf(table), strokes: table.strokes.length });
}

/** Takes away what the last stroke has set up. */
export function takeBack(table: Table) {
  'worklet';
  const { stones, running, fallen, strokes } = table;
  const before = running || fallen > 0 ? undefined : strokes.pop();
  if (before === undefined) return;
  table.stones = stones.slice(0, before);
  for (const stone of table.stones) {
    const many = stone.links.length;
    stone.links = stone.links.filter((link) => link < before);
    const last = table.stones[stone.links[0]];
    if (many === stone.links.length || stone.links.length !== 1) continue;
    // the end of its line looks straight on again
    const { dx, dy } = ways(last.x, last.y, stone.x, stone.y);
    stone.yaw = Math.atan2(dy, dx);
  }
  stand(table);
}

export function upTable(table: Table, id: number) {
  'worklet';
  const finger = table.fingers.find((one) => one.id === id);
  table.fingers = table.fingers.filter((one) => one.id !== id);
  if (!finger || table.fallen > 0) return;
  // a tap tips what ends a line; any other only rocks
  const tapped = finger.on >= 0 ? finger.on : finger.last;
  const still = table.stones.length === finger.before && ways(finger.lastX, finger.lastY, finger.x, finger.y).far < 5;
  if (still && !finger.pushes && isEnd(table, tapped)) pushIn(table, tapped, 9);
  else if (still && !finger.pushes && finger.on >= 0) push(table, finger.on, 1, ROCKS);
  if (table.stones.length > finger.before) table.strokes.push(finger.before);
  stand(table);
}

/** Begins the wave at one end of the longest line, for whoever has no finger on it. */
export function pushFirst(table: Table, speed = 9) {
  'worklet';
  const first = firstOf(table);
  if (first >= 0) pushIn(table, first, speed);
}

/** The first one rocks, so that one sees which it is. */
export function nod(table: Table) {
  'worklet';
  if (table.fingers.length === 0 && table.fallen === 0 && !table.still) pushFirst(table, ROCKS);
}

/** Fills the gap before which a wave waits. */
export function fillGap(table: Table) {
  'worklet';
  const gap = gapOf(table);
  if (gap && !table.running) bridge(table, gap.x, gap.y);
}

/** Sets up a winding line across the free plate. */
export function setUp(table: Table) {
  'worklet';
  if (table.running || table.fallen > 0 || table.stones.length) return;
  const { left, right, far, near } = table;
  let last = -1;
  let [fromX, fromY] = [0, 0];
  for (let t = 0; t <= 1; t += 0.002) {
    const x = left + (0.5 + 0.3 * Math.sin(7 * t)) * (right - left);
    const y = far + (0.14 + 0.72 * t) * (near - far);
    if (last >= 0 && ways(fromX, fromY, x, y).far < 13 * sizeAfter(table, last)) continue;
    last = set(table, x, y, last);
    if (last < 0) break;
    [fromX, fromY] = [x, y];
  }
  table.strokes.push(0);
  stand(table);
}
