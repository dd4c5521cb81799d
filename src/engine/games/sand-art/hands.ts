import { clamp, rand } from '@/kit/numbers/random';
import { BOTTLE, CELL, columnAt, halfAt, rowAt, rowY } from './bottles';
import { keepSand, newDrag, sandFrom, smear } from './grains';
import { catOn, sillPlace } from './room';
import { READY } from './sands';
import { anySand, keptOf, MOST_BOTTLES, noteStep, type Table } from './table';

/** Sand falls no nearer to the glass. */
const RIM = 9;
/** Beside the neck a hand takes the bottle itself. */
const NECK = { wide: 66, low: 138, high: 262 };

export function reachAt({ sand }: Table) {
  'worklet';
  // as wide as the bottle is where sand lies
  const top = rowY(Math.min(rowAt(BOTTLE.inside), sand.tops[columnAt(0)]));
  return Math.max(20, halfAt(sand.shape, clamp(top, -96, 120)) - RIM);
}

function beginPour(table: Table, finger: number, tone: number, px: number, to: number) {
  'worklet';
  const { place, pours, events } = table;
  if (!pours.length) noteStep(table);
  table.tone = tone;
  const aside = to - (px - place.x) / place.scale;
  pours.push({ finger, tone, to, aside, reach: 0, since: 0, left: false, due: 0 });
  events.push({ what: 'takes' });
}

function takeStick(table: Table, finger: number, x: number, y: number) {
  'worklet';
  noteStep(table);
  table.stick = { finger, x, y, drag: newDrag() };
  table.drew = true;
  table.waits = 0;
}

function touchSill(table: Table, px: number, py: number) {
  'worklet';
  const { place, shelf, events } = table;
  const cat = catOn(place);
  if (shelf.length > 1 && Math.hypot(px - cat.x, py - cat.y) < 40) {
    table.purr = 2.6;
    events.push({ what: 'purrs' });
    return;
  }
  for (let k = shelf.length - 1; k >= 0; k--) {
    const { x, y, size } = sillPlace(place, shelf.length - 1 - k);
    if (Math.hypot(px - x, py - y) > 150 * size || table.land === k) continue;
    table.land = k;
    table.came = table.still ? 1 : 0;
    events.push({ what: 'other' });
    return;
  }
}

/** A heap pours as long as a finger rests on it; in the sand a finger is a stick; above it, it pours on; at the neck it leans the bottle, once there is sand in it. */
export function touchTable(table: Table, finger: number, px: number, py: number) {
  'worklet';
  const { place, sand, cork, straw, sill, steps } = table;
  table.quiet = 0;
  if (sill === 1) return touchSill(table, px, py);
  if (cork > 0 || table.corking || straw) return;
  const heap = place.heaps.findIndex(({ x, y, scale }) => Math.abs(px - x) < 44 * scale + 6 && py > y - 62 * scale && py < y + 34 * scale);
  // each layer has its summit elsewhere: from above one another they would all be the same hill
  const aside = steps.length ? 0.9 * reachAt(table) : 16;
  if (heap >= 0) return beginPour(table, finger, table.tray * READY + heap, px, aside * (rand(table) - 0.5));
  const [x, y] = [(px - place.x) / place.scale, (place.y - py) / place.scale];
  const atNeck = Math.abs(x) < NECK.wide && y > NECK.low && y < NECK.high;
  if (atNeck && anySand(table)) {
    noteStep(table);
    Object.assign(table.lean, { finger, from: px, to: 0 });
    return;
  }
  // nothing in an empty one could slide: whoever touches it wants sand
  if (!atNeck && Math.abs(x) > halfAt(sand.shape, y)) return;
  if (table.stick) return;
  if (y < rowY(sand.tops[columnAt(x)]) + 4) takeStick(table, finger, x, y);
  else table.wish = { finger, px, py, since: 0 };
}

/** A finger has rested above the sand. */
export function pourWish(table: Table) {
  'worklet';
  const { wish, place, tone } = table;
  table.wish = undefined;
  const reach = reachAt(table);
  if (wish) beginPour(table, wish.finger, tone, wish.px, clamp((wish.px - place.x) / place.scale, -reach, reach));
}

function drawStick({ stick, sand, events }: Table, x: number, y: number) {
  'worklet';
  if (!stick) return;
  const [fromX, fromY] = [stick.x, stick.y];
  const half = Math.max(0, halfAt(sand.shape, clamp(y, -130, 130)) - 4);
  stick.x = clamp(x, -half, half);
  stick.y = clamp(y, -130, 150);
  const [dx, dy] = [(stick.x - fromX) / CELL, (stick.y - fromY) / CELL];
  const far = Math.sqrt(dx * dx + dy * dy);
  if (far < 0.05) return;
  smear(sand, stick.drag, fromX / CELL + columnAt(0), fromY / CELL + rowAt(0), dx, dy);
  events.push({ what: 'scrape', speed: far * CELL });
}

export function moveTable(table: Table, finger: number, px: number, py: number) {
  'worklet';
  const { place, lean, pours, wish } = table;
  table.quiet = 0;
  const [x, y] = [(px - place.x) / place.scale, (place.y - py) / place.scale];
  if (wish?.finger === finger && Math.hypot(px - wish.px, py - wish.py) > 9 && anySand(table)) {
    table.wish = undefined;
    takeStick(table, finger, (wish.px - place.x) / place.scale, (place.y - wish.py) / place.scale);
  }
  const { stick } = table;
  if (lean.finger === finger) lean.to = clamp((px - lean.from) / place.scale / 130, -0.62, 0.62);
  if (stick?.finger === finger) drawStick(table, x, y);
  const reach = reachAt(table);
  for (const pour of pours) if (pour.finger === finger && !pour.left) pour.to = clamp(x + pour.aside, -reach, reach);
}

export function leaveTable(table: Table, finger: number) {
  'worklet';
  const { lean, stick, events } = table;
  table.quiet = 0;
  if (lean.finger === finger) Object.assign(lean, { finger: undefined, to: 0 });
  if (table.wish?.finger === finger) pourWish(table);
  for (const pour of table.pours) if (pour.finger === finger) pour.left = true;
  if (stick?.finger !== finger) return;
  table.stick = undefined;
  events.push({ what: 'drawn', kept: keptOf(table) });
}

// --- What buttons do -----------------------------------------------------------------------------------------------------------

/** A step back: what came last goes up through a straw. */
export function stepBack(table: Table) {
  'worklet';
  const { steps, sand, pours, stick, straw, still, cork } = table;
  if (pours.length || stick || straw || cork > 0) return;
  const now = keepSand(sand);
  // a finger that did nothing is no step
  let before = steps.pop();
  while (before === now) before = steps.pop();
  if (before === undefined) return;
  const next = sandFrom(before, sand.shape, sand.seed);
  const cells: number[] = [];
  for (let at = 0; at < next.cells.length; at++) if (next.cells[at] !== sand.cells[at]) cells.push(at);
  // the lowest last: they are taken from the end
  const rows = next.tops.length;
  cells.sort((a, b) => (a % rows) - (b % rows));
  table.full = false;
  table.straw = { cells, next, each: still ? cells.length + 1 : Math.ceil(cells.length / 54) + 1 };
  table.events.push({ what: 'sucks' });
}

export function pressCork(table: Table) {
  'worklet';
  if (table.cork > 0 || table.straw || !anySand(table)) return;
  table.corking = true;
  for (const pour of table.pours) pour.left = true;
}

export function otherSands(table: Table, trays: number) {
  'worklet';
  table.tray = (table.tray + 1) % trays;
  table.tone = table.tray * READY;
  table.events.push({ what: 'tray', kept: { tray: table.tray } });
}

/** An empty bottle of the next shape stands on the table. */
export function beginBottle(table: Table, shapes: number) {
  'worklet';
  const { shelf, tray, events } = table;
  const shape = shelf.length ? (shelf[shelf.length - 1].shape + 1) % shapes : 0;
  Object.assign(table, {
    sand: sandFrom('', shape, shelf.length + 3),
    steps: [],
    cork: 0,
    corking: false,
    sill: 0,
    done: false,
    stick: undefined,
    pours: [],
    full: false,
    tries: 0,
  });
  events.push({ what: 'begins', kept: { shape, sand: '', steps: [], tray, done: false } });
}

/** It stands on the sill with the others. */
export function setDown(table: Table) {
  'worklet';
  const { sand, shelf } = table;
  table.shelf = [...shelf, { shape: sand.shape, sand: keepSand(sand) }].slice(-MOST_BOTTLES);
  table.done = true;
  table.land = table.shelf.length - 1;
  table.came = table.still ? 1 : 0;
  table.events.push({ what: 'corked' }, { what: 'stands', kept: { ...keptOf(table), shelf: table.shelf, done: true } });
}

/** For people who can't see it: a layer of a sand, as thick as two seconds of pouring. */
export function pourLayer(table: Table, heap: number) {
  'worklet';
  if (table.cork > 0 || table.straw || table.sill > 0 || table.pours.length) return;
  beginPour(table, -1, table.tray * READY + heap, table.place.x, 0);
  for (const pour of table.pours) Object.assign(pour, { left: true, since: -1.6 });
}
