import type { SkPicture } from '@shopify/react-native-skia';
import { approach, type Swing, swing } from '@/kit/numbers/motion';
import { clamp, hash01, smoothstep } from '@/kit/numbers/random';
import { isThin, mirrored, type Table } from './game';
import { beyond, DOWN, distances, type FindKind, type Garden, inSquare, LEFT, RIGHT, routeTo, UP } from './garden';
import { middleOf, type Place } from './places';

export type Find = { kind: FindKind; cell: number /** Since it was found, in seconds; -1 before. */; age: number };
export type Print = { x: number; y: number; turn: number; deep: number };
/** Leaves out of a hedge, and gravel from under a shoe. */
export type Bit = { leaf: boolean; x: number; y: number; z: number; vx: number; vy: number; vz: number; turn: number; age: number };

/** A hat on two shoes: where the shoes are, and how high the hat is above them. */
export type Hat = {
  x: number;
  y: number;
  vx: number;
  vy: number;
  hop: Swing;
  askew: Swing /** The way since the last step. */;
  gone: number;
  steps: number;
};
/** The second one: in which cell it is, and whether it sits at the fountain and waits. */
export type Other = Hat & { cell: number; sits: boolean /** Cells that it still has to walk over. */; route: number[] };

export type MazeEvent =
  | { what: 'step'; hurry: number }
  | { what: 'rustles' | 'peeks' | 'gurgles' | 'leaps' | 'above' | 'stands' | 'squeezes' | 'sits' | 'bumps' | 'sent' }
  /** From where the last one ended: at a fork, at an end, or wherever the hat stops. */
  | { what: 'walked'; cells: number[] }
  | { what: 'plants'; cell: number; way: number }
  | { what: 'found'; kind: FindKind; count: number };

export type World = Hat & {
  place: Place;
  still: boolean;
  garden: Garden;
  other?: Other;
  /** Cells that were walked over and not told yet. */
  path: number[];
  cell: number;
  /** It walks by itself to where somebody sent it, and tells nothing. */
  led: boolean;
  /** Through a thin place in the hedge, as a share of the way. */
  squeeze?: { from: number; to: number; share: number };
  /** Where a finger draws a hedge: how far it has come, whether that is across, the line it keeps to, and what it has planted. */
  row?: { x: number; y: number; across: boolean; line: number; marks: number[] };
  /** The finger was let go on the fountain: it leaps once the hat is there. */
  thirsty: boolean;
  /** The hat was sent to the fountain: it leaps when it is there. */
  sent: boolean;
  shoes: number;
  hurry: boolean;
  /** Where the cat is who is not following anybody. */
  cat?: { x: number; y: number; looks: boolean /** The next print on her way. */; print: number };
  finger?: { id: number; x: number; y: number };
  /** The cell to which it walks, and how far each other one is from there. */
  goal: number;
  far: number[];
  /** The finger has drawn the whole way there, or it is near: the hat comes after it. */
  traced: boolean;
  /** Walks on by itself to the next fork. */
  alone: boolean;
  came: number;
  prints: Print[];
  finds: Find[];
  bits: Bit[];
  /** The piece of hedge that is shaken. */
  shaken: Swing;
  shakenAt: number;
  pressed: number;
  /** How high the fountain leaps, and since when, -1 before. */
  jet: number;
  leapt: number;
  /** At dusk one sees further the calmer one walks: from 0 to 1. */
  dusk: boolean;
  sight: number;
  /** Hedges that were planted are recorded once. */
  drawn?: { ways: readonly number[]; picture: SkPicture };
  seed: number;
  seconds: number;
  left: number;
  events: MazeEvent[];
};

const STEP = 1 / 120;
/** Shoes keep this far from the middle of a hedge, in units. */
const FREE = 0.15;
const SEEN = 0.09;
/** If the way to where the finger came down is longer than so many cells, it is behind a hedge. */
const FOLLOWS = 6;
const MOST_PRINTS = 460;
const LEAP_SECONDS = 9;
/** For so long the hat tries to look over a hedge. */
const PEEKS = 2.6;
/** The fountain's rim, in units. */
export const RIM = 0.74;

const atRest = (): Swing => ({ at: 0, speed: 0 });

const hatAt = (x: number, y: number): Hat => ({ x, y, vx: 0, vy: 0, hop: atRest(), askew: atRest(), gone: 0, steps: 0 });

/** The near hedge hides a part of each path: one walks in the middle of what is seen of it. */
function pathOf(place: Place, cell: number) {
  'worklet';
  const middle = middleOf(place, cell);
  middle.y -= SEEN * place.unit;
  return middle;
}

/** The hat has been here before: its prints follow from its way. */
function printsOf(place: Place, trail: readonly number[]) {
  'worklet';
  const prints: Print[] = [];
  const apart = Math.max(1, Math.ceil((3 * trail.length) / MOST_PRINTS));
  for (let n = 1; n < trail.length; n++) {
    const [from, to] = [pathOf(place, trail[n - 1]), pathOf(place, trail[n])];
    const turn = Math.atan2(to.y - from.y, to.x - from.x);
    for (let step = 0; step < 3; step++) {
      if ((3 * n + step) % apart) continue;
      const side = (step % 2 === n % 2 ? 1 : -1) * 0.075 * place.unit;
      const share = (step + 0.5) / 3;
      prints.push({
        ...{ x: from.x + (to.x - from.x) * share - side * Math.sin(turn), y: from.y + (to.y - from.y) * share + side * Math.cos(turn) },
        ...{ turn, deep: 0.6 },
      });
    }
  }
  return prints;
}

/** Once found, she happens to go the same way, some steps behind. Whenever the hat stops she looks elsewhere. */
function prowl(world: World, dt: number) {
  'worklet';
  const { garden, finds, prints, place } = world;
  if (garden.kind !== 'forks') return;
  const found = finds.find(({ kind }) => kind === 'cat');
  if (!found || found.age < 1.4) return;
  if (!world.cat) world.cat = { ...middleOf(place, found.cell), looks: true, print: prints.length };
  const { cat } = world;
  const on = prints[cat.print];
  cat.looks = !on || cat.print > prints.length - 8 || Math.hypot(world.x - cat.x, world.y - cat.y) < 0.9 * place.unit;
  if (cat.looks) return;
  const far = Math.hypot(on.x - cat.x, on.y - cat.y);
  const step = Math.min(1, ((prints.length - cat.print > 24 ? 8 : 4) * place.unit * dt) / Math.max(0.01, far));
  cat.x += (on.x - cat.x) * step;
  cat.y += (on.y - cat.y) * step;
  if (far < 2) cat.print++;
}

export function newWorld(place: Place, table: Table, shoes: number, still: boolean): World {
  const { kind, at, trail, other, sits, leapt } = table;
  const fresh = trail.length < 2;
  const from = pathOf(place, at);
  const there = other >= 0 ? pathOf(place, other) : undefined;
  return {
    ...hatAt(from.x, from.y + (fresh ? 0.15 * place.unit : 0)),
    ...{ place, still, garden: { ...table }, path: [], cell: at, led: false, thirsty: false, sent: false, shoes, hurry: false },
    other: there && { ...hatAt(there.x, there.y), cell: other, sits, route: [] },
    ...{ goal: at, far: distances(table, at), traced: true, alone: false, came: -1, prints: printsOf(place, trail) },
    finds: table.finds.map((find) => ({ ...find, age: trail.includes(find.cell) ? 3 : -1 })),
    ...{ bits: [], shaken: atRest(), shakenAt: -1, pressed: 0, jet: 0, leapt: leapt ? LEAP_SECONDS : -1 },
    ...{ dusk: kind === 'dusk', sight: leapt ? 3 : 1, seed: 1, seconds: 0, left: 0, events: [] },
  };
}

function cellAt({ place, garden }: World, x: number, y: number) {
  'worklet';
  const column = clamp(Math.floor((x - place.x) / place.unit), 0, garden.columns - 1);
  const row = clamp(Math.floor((y - place.y) / place.unit), 0, garden.rows - 1);
  return row * garden.columns + column;
}

/** Into the water nobody walks: the cell beside it is meant, from which the finger came, or the one on this side. */
function meant(world: World, cell: number) {
  'worklet';
  const { garden, place } = world;
  if (cell !== garden.fountain) return cell;
  if (world.goal >= 0 && inSquare(garden, world.goal)) return world.goal;
  const { x, y } = middleOf(place, cell);
  const [dx, dy] = [world.x - x, world.y - y];
  if (Math.abs(dx) > Math.abs(dy)) return cell + (dx > 0 ? 1 : -1);
  return cell + (dy > 0 ? garden.columns : -garden.columns);
}

function goTo(world: World, cell: number) {
  'worklet';
  if (cell === world.goal) return;
  const traced = world.traced && world.far[cell] >= 0 && world.far[cell] <= 2;
  world.goal = cell;
  world.far = distances(world.garden, cell);
  const left = world.far[cellAt(world, world.x, world.y)];
  world.traced = traced || (left >= 0 && left <= FOLLOWS);
}

function atFountain(world: World, x: number, y: number) {
  'worklet';
  const { unit } = world.place;
  const middle = middleOf(world.place, world.garden.fountain);
  return Math.hypot(x - middle.x, y - middle.y + 0.2 * unit) < (RIM + 0.1) * unit;
}

/** What was walked since the last time. */
function tellPath(world: World) {
  'worklet';
  if (!world.path.length) return;
  world.events.push({ what: 'walked', cells: world.path });
  world.path = [];
}

function leap(world: World) {
  'worklet';
  world.leapt = 0;
  world.led = false;
  world.alone = false;
  world.sent = false;
  world.finger = undefined;
  world.hop.speed = 24;
  if (world.other) world.other.hop.speed = 22;
}

function tryFountain(world: World) {
  'worklet';
  if (world.leapt >= 0) return;
  const { other } = world;
  if (!inSquare(world.garden, cellAt(world, world.x, world.y)) || (other && !other.sits)) return;
  tellPath(world);
  leap(world);
  world.events.push({ what: 'leaps' });
}

/** A hedge between two cells. A stroke plants; only a tap takes out. */
function plant(world: World, cell: number, way: number, marks?: number[]) {
  'worklet';
  const { garden } = world;
  const to = beyond(garden, cell, way);
  if (to < 0 || (marks && !(garden.ways[cell] & way))) return;
  const mark = 4 * Math.min(cell, to) + (way === UP || way === DOWN ? 1 : 0);
  if (marks?.includes(mark)) return;
  marks?.push(mark);
  world.events.push({ what: 'plants', cell, way });
}

/** The hedge that was tapped, if one could be there. */
function plantAt(world: World, x: number, y: number) {
  'worklet';
  const { place } = world;
  const [u, v] = [(x - place.x) / place.unit, (y - place.y) / place.unit];
  if (u < 0 || v < 0 || u >= place.columns || v >= place.rows) return;
  const [fx, fy] = [u - Math.floor(u), v - Math.floor(v)];
  const near = Math.min(fx, fy, 1 - fx, 1 - fy);
  if (near > 0.3) return;
  plant(world, Math.floor(v) * place.columns + Math.floor(u), near === fy ? UP : near === 1 - fx ? RIGHT : near === 1 - fy ? DOWN : LEFT);
}

/** Hedges grow along a stroke, on the line that is nearest to it. */
function plantAlong(world: World, x: number, y: number) {
  'worklet';
  const { place, row } = world;
  const { unit, columns, rows } = place;
  if (!row) return;
  const far = Math.hypot(x - row.x, y - row.y);
  if (far < 0.28 * unit) return;
  const across = Math.abs(x - row.x) > Math.abs(y - row.y);
  const steps = Math.ceil(far / (0.3 * unit));
  const [fromX, fromY] = [row.x, row.y];
  for (let n = 1; n <= steps; n++) {
    const [u, v] = [
      (fromX + ((x - fromX) * (n - 0.5)) / steps - place.x) / unit,
      (fromY + ((y - fromY) * (n - 0.5)) / steps - place.y) / unit,
    ];
    const aside = across ? v : u;
    // a finger that trembles between two lines stays with its own
    if (row.across !== across || row.line < 0 || Math.abs(aside - row.line) > 0.8) row.line = Math.round(aside);
    row.across = across;
    const along = Math.floor(across ? u : v);
    if (along < 0 || along >= (across ? columns : rows) || row.line < 1 || row.line >= (across ? rows : columns)) continue;
    plant(world, across ? row.line * columns + along : along * columns + row.line, across ? UP : LEFT, row.marks);
  }
  row.x = x;
  row.y = y;
}

export function down(world: World, id: number, x: number, y: number) {
  'worklet';
  world.hurry = world.led;
  if (world.finger || world.leapt >= 0 || world.led || world.squeeze) return;
  world.finger = { id, x, y };
  if (world.garden.kind === 'bare') {
    world.row = undefined;
    // whoever taps the hat sends it off
    if (Math.hypot(x - world.x, y - world.y + 0.15 * world.place.unit) < 0.62 * world.place.unit) world.events.push({ what: 'sent' });
    else world.row = { x, y, across: false, line: -1, marks: [] };
    return;
  }
  world.alone = false;
  world.traced = false;
  world.goal = -1;
  world.thirsty = false;
  if (atFountain(world, x, y)) {
    tryFountain(world);
    if (world.leapt < 0) {
      // Nobody stands there yet: it only gurgles.
      world.jet = Math.max(world.jet, 0.16);
      world.events.push({ what: 'gurgles' });
    }
  }
  goTo(world, meant(world, cellAt(world, x, y)));
}

export function move(world: World, id: number, x: number, y: number) {
  'worklet';
  const { finger } = world;
  if (finger?.id !== id) return;
  finger.x = x;
  finger.y = y;
  if (world.garden.kind === 'bare') return plantAlong(world, x, y);
  goTo(world, meant(world, cellAt(world, x, y)));
}

export function up(world: World, id: number) {
  'worklet';
  const { finger, row } = world;
  if (finger?.id !== id) return;
  world.finger = undefined;
  if (world.garden.kind === 'bare') {
    if (row && row.line < 0) plantAt(world, row.x, row.y);
    world.row = undefined;
    return;
  }
  world.alone = !world.pressed && Math.hypot(world.vx, world.vy) > 0.9 * world.place.unit;
  world.thirsty = world.alone && world.traced && atFountain(world, finger.x, finger.y);
  // what the finger has not drawn all the way to, the hat does not look for by itself
  if (world.alone && !world.traced) goTo(world, cellAt(world, world.x, world.y));
  world.pressed = 0;
}

/** Where the shoes may stand in a cell: its middle, and the ways out of it. */
function keepOnPath(world: World, cell: number) {
  'worklet';
  const { place, garden } = world;
  const { unit } = place;
  const middle = pathOf(place, cell);
  const open = garden.ways[cell];
  const free = FREE * unit;
  let [dx, dy] = [world.x - middle.x, world.y - middle.y];
  // Where somebody sits, one stops in front of him.
  if (world.finds.some((find) => find.cell === cell && find.kind !== 'fig')) {
    const before = 0.44 * unit;
    if (open & (LEFT | RIGHT)) dx = open & RIGHT ? Math.max(dx, before) : Math.min(dx, -before);
    else dy = open & DOWN ? Math.max(dy, before) : Math.min(dy, SEEN * unit - before); // still in this cell
  }
  const [sideX, sideY] = [dx > 0 ? RIGHT : LEFT, dy > 0 ? DOWN : UP];
  let pushed = 0;
  if (Math.abs(dx) > free && !(open & sideX)) {
    pushed = Math.max(pushed, Math.abs(dx) - free);
    dx = Math.sign(dx) * free;
  }
  if (Math.abs(dy) > free && !(open & sideY)) {
    pushed = Math.max(pushed, Math.abs(dy) - free);
    dy = Math.sign(dy) * free;
  }
  if (Math.abs(dx) > free && Math.abs(dy) > free) {
    // Hedges meet at the corner: one goes round it.
    if (Math.abs(dx) > Math.abs(dy)) dy = approach(dy, Math.sign(dy) * free, STEP, 0.02);
    else dx = approach(dx, Math.sign(dx) * free, STEP, 0.02);
  }
  world.x = middle.x + dx;
  world.y = middle.y + dy;
  return pushed;
}

function scatter(world: World, leaf: boolean, x: number, y: number, count: number, strength: number) {
  'worklet';
  for (let n = 0; n < count && world.bits.length < 50; n++) {
    const chance = (off: number) => hash01(world.seed + 7.1 * n + off) - 0.5;
    const speed = strength * (60 + 80 * (chance(1) + 0.5));
    world.bits.push({
      leaf,
      x: x + 14 * chance(2),
      y: y + 8 * chance(3),
      z: leaf ? 22 + 10 * chance(4) : 2,
      vx: speed * chance(5),
      vy: speed * chance(6),
      vz: leaf ? 30 + 60 * strength * (chance(7) + 0.5) : 90 * strength * (0.6 + chance(7)),
      turn: 6 * chance(8),
      age: 0,
    });
  }
  world.seed += 1;
}

/** Against a hedge: it rustles, and if the finger stays on the other side, the hat hops to look over. */
function press(world: World, x: number, y: number, dt: number) {
  'worklet';
  const before = world.pressed;
  world.pressed += dt;
  const { place, garden } = world;
  const { thin } = garden;
  const cell = cellAt(world, world.x, world.y);
  if (thin?.includes(cell)) {
    // here the hedge gives way to whoever is patient
    const to = thin[0] === cell ? thin[1] : thin[0];
    const [from, there] = [middleOf(place, cell), middleOf(place, to)];
    const leans = ((x - world.x) * (there.x - from.x) + (y - world.y) * (there.y - from.y)) / place.unit ** 2;
    if (leans > 0.25 && world.pressed > 0.9) {
      tellPath(world);
      world.squeeze = { from: cell, to, share: 0 };
      world.events.push({ what: 'squeezes' });
      return;
    }
  }
  if (before === 0) {
    const column = Math.round(
      (world.x + 0.5 * place.unit * Math.sign(x - world.x) * (Math.abs(x - world.x) > Math.abs(y - world.y) ? 1 : 0) - place.x) /
        place.unit,
    );
    const row = Math.round(
      (world.y + 0.5 * place.unit * Math.sign(y - world.y) * (Math.abs(y - world.y) >= Math.abs(x - world.x) ? 1 : 0) - place.y) /
        place.unit,
    );
    world.shakenAt = clamp(row, 0, garden.rows) * (garden.columns + 1) + clamp(column, 0, garden.columns);
    world.shaken.speed = 60;
    world.askew.speed += x > world.x ? 22 : -22;
    scatter(world, true, place.x + column * place.unit, place.y + row * place.unit, 7, 1);
    world.events.push({ what: 'rustles' });
  } else if (world.pressed < PEEKS && Math.floor(world.pressed / 0.62) > Math.floor(before / 0.62)) {
    world.hop.speed = 27;
    world.events.push({ what: 'peeks' });
  }
}

/** Alone it comes to where the finger was let go, and goes on as long as there is only one way. */
function goOn(world: World, cell: number) {
  'worklet';
  if (world.goal === cell ? world.thirsty : world.far[cell] > 0) return;
  const { ways, columns } = world.garden;
  let next = -1;
  let count = 0;
  for (let bit = 0; bit < 4; bit++) {
    const to = cell + (bit === 0 ? -columns : bit === 1 ? 1 : bit === 2 ? columns : -1);
    if (!(ways[cell] & (1 << bit)) || to === world.came) continue;
    next = to;
    count++;
  }
  if (count === 1 && next >= 0 && next < ways.length) goTo(world, next);
  else if (world.goal === cell) world.alone = false;
}

/** From now on the finger leads the other hat. */
function changePlaces(world: World, other: Other) {
  'worklet';
  const { x, y, vx, vy, hop, askew, gone, steps } = world;
  Object.assign(world, { x: other.x, y: other.y, vx: 0, vy: 0, hop: other.hop, askew: other.askew, gone: other.gone, steps: other.steps });
  Object.assign(other, { x, y, vx, vy, hop, askew, gone, steps });
}

/** Who sits down leaves the way free: in the next corner of the square. */
function seatBeside({ columns, fountain }: Garden, cell: number) {
  'worklet';
  if (cell % columns === fountain % columns) return cell + 1;
  return Math.floor(cell / columns) === Math.floor(fountain / columns) ? cell - columns : cell;
}

/** The second hat does the same the other way round. Who comes to the fountain first sits down, and the other one is led on. */
function follow(world: World, from: number, to: number) {
  'worklet';
  const { other, garden, place } = world;
  if (!other || other.sits) return;
  const next = mirrored(garden, other.cell, from, to);
  if (next === other.cell) {
    other.hop.speed += 9;
    other.askew.speed += 14;
    world.events.push({ what: 'bumps' });
  }
  if (next !== other.cell) other.route.push(next);
  other.cell = next;
  if (inSquare(garden, next)) {
    other.sits = true;
    other.route.push(seatBeside(garden, next));
    world.events.push({ what: 'sits' });
  } else if (inSquare(garden, to)) {
    tellPath(world);
    changePlaces(world, other);
    other.cell = to;
    other.sits = true;
    other.route = [to, seatBeside(garden, to)];
    world.cell = next;
    const there = pathOf(place, next);
    [world.x, world.y] = [there.x, there.y];
    world.finger = undefined;
    world.alone = false;
    world.goal = -1;
    goTo(world, next);
    world.events.push({ what: 'sits' });
  }
}

function arrive(world: World, cell: number, from: number) {
  'worklet';
  world.came = from;
  world.cell = cell;
  if (!world.led) world.path.push(cell);
  if (world.other && !world.led) follow(world, from, cell);
  for (const find of world.finds) {
    if (find.cell !== cell || find.age >= 0) continue;
    find.age = 0;
    world.hop.speed = 14;
    world.events.push({ what: 'found', kind: find.kind, count: world.finds.filter(({ age }) => age >= 0).length });
  }
  if (world.led) return;
  const open = world.garden.ways[cell];
  const ways = (open & 1) + ((open >> 1) & 1) + ((open >> 2) & 1) + ((open >> 3) & 1);
  if (ways !== 2) tellPath(world);
  if (world.alone) goOn(world, cell);
}

function walk(world: World, dt: number) {
  'worklet';
  const { place, garden, far, squeeze } = world;
  // in a bare tray it plants, and the hat waits
  const finger = garden.kind === 'bare' ? undefined : world.finger;
  const { unit } = place;
  if (squeeze) {
    const before = squeeze.share;
    squeeze.share = Math.min(1, before + dt / 0.9);
    const [from, to] = [pathOf(place, squeeze.from), pathOf(place, squeeze.to)];
    const t = smoothstep(0, 1, squeeze.share);
    world.x = from.x + (to.x - from.x) * t;
    world.y = from.y + (to.y - from.y) * t;
    if (Math.floor(6 * before) !== Math.floor(6 * squeeze.share)) {
      scatter(world, true, world.x, world.y, 5, 0.8);
      world.askew.speed += Math.floor(6 * before) % 2 ? 16 : -16;
      world.events.push({ what: 'rustles' });
    }
    if (squeeze.share < 1) return;
    world.squeeze = undefined;
    world.pressed = 0;
    world.goal = -1;
    goTo(world, squeeze.to);
    world.traced = true;
    return arrive(world, squeeze.to, squeeze.from);
  }
  const cell = cellAt(world, world.x, world.y);
  let [toX, toY] = [world.x, world.y];
  let over = false;
  if (finger || world.alone) {
    const left = far[cell];
    if (finger && (left < 0 || !world.traced)) {
      over = true;
      toX = clamp(finger.x, world.x - 0.5 * unit, world.x + 0.5 * unit);
      toY = clamp(finger.y, world.y - 0.5 * unit, world.y + 0.5 * unit);
    } else if (left > 0) {
      const open = garden.ways[cell];
      for (let bit = 0; bit < 4; bit++) {
        const to = cell + (bit === 0 ? -garden.columns : bit === 1 ? 1 : bit === 2 ? garden.columns : -1);
        if (open & (1 << bit) && far[to] === left - 1) {
          const middle = pathOf(place, to);
          toX = middle.x;
          toY = middle.y;
          // A path is walked straight; in it the finger says on which side.
          if (finger && left === 1) {
            if (bit % 2) toX = clamp(finger.x, Math.min(toX, world.x), Math.max(toX, world.x));
            else toY = clamp(finger.y, Math.min(toY, world.y), Math.max(toY, world.y));
          }
        }
      }
    } else if (finger) {
      const middle = pathOf(place, cell);
      toX = finger.x;
      toY = finger.y;
      const free = FREE * unit;
      if (Math.abs(toX - middle.x) > free && Math.abs(toY - middle.y) > free) toY = clamp(toY, middle.y - free, middle.y + free);
    } else {
      const middle = pathOf(place, cell);
      toX = middle.x;
      toY = middle.y;
    }
  }
  const [dx, dy] = [toX - world.x, toY - world.y];
  const way = Math.hypot(dx, dy);
  // Who has far to go, runs.
  const behind = finger && !over ? Math.max(way, far[cell] > 1 ? far[cell] * unit : 0) : way;
  const speed =
    way < 0.8
      ? 0
      : Math.min(
          over ? 2 * unit : (world.hurry ? 9 : 6.4) * unit,
          6 * behind,
          world.alone ? (world.hurry ? 9 : world.led ? 4.6 : 3.4) * unit : 1e9,
        );
  world.vx = approach(world.vx, way ? (speed * dx) / way : 0, dt, 0.05);
  world.vy = approach(world.vy, way ? (speed * dy) / way : 0, dt, 0.05);
  if (Math.abs(world.vx) < 0.5 && Math.abs(world.vy) < 0.5 && !speed) {
    world.vx = 0;
    world.vy = 0;
  }
  const [fromX, fromY] = [world.x, world.y];
  world.x += world.vx * dt;
  world.y += world.vy * dt;
  const now = cellAt(world, world.x, world.y);
  const pushed = keepOnPath(world, now);
  if (over && finger && (pushed > 0.02 || way > 4)) press(world, finger.x, finger.y, dt);
  else if (!over) world.pressed = 0;
  if (now !== world.cell) arrive(world, now, world.cell);
  else if (world.led) {
    if (now !== world.goal || way > 2) return;
    world.led = false;
    world.alone = false;
    world.hurry = false;
    if (world.sent) leap(world);
  } else if (world.alone && (way < 2 || Math.hypot(world.x - fromX, world.y - fromY) < 0.01)) goOn(world, now); // or somebody sits there
  if (now === world.goal && (world.thirsty || (finger && atFountain(world, finger.x, finger.y)))) {
    // whoever draws the way right up to the water has touched it
    const middle = pathOf(place, now);
    if (Math.hypot(world.x - middle.x, world.y - middle.y) < 0.2 * unit) {
      world.thirsty = false;
      tryFountain(world);
    }
  }
  if (!finger && !world.alone && !world.led) tellPath(world);
}

/** Each step leaves a print: a long one when it was in a hurry, and the gravel flies. */
function tread(world: World, dt: number) {
  'worklet';
  const speed = Math.hypot(world.vx, world.vy);
  const { unit } = world.place;
  const hurry = smoothstep(2.2 * unit, 6 * unit, speed);
  world.gone += speed * dt;
  if (world.gone < (0.2 + 0.16 * hurry) * unit) return;
  world.gone = 0;
  world.steps++;
  const turn = Math.atan2(world.vy, world.vx);
  const side = (world.steps % 2 ? 1 : -1) * 0.075 * unit;
  // After a long walk, every other one of the older prints is blown over: the way can still be seen.
  if (world.prints.length >= MOST_PRINTS) world.prints = world.prints.filter((_, n) => n % 2 === 0 || n > MOST_PRINTS / 2);
  world.prints.push({ x: world.x - side * Math.sin(turn), y: world.y + side * Math.cos(turn), turn, deep: 0.55 + 0.45 * hurry });
  world.askew.speed += (world.steps % 2 ? 1 : -1) * (1.2 + 2.6 * hurry);
  if (hurry > 0.3) {
    world.hop.speed += 3.4 * hurry;
    scatter(world, false, world.x - 0.1 * unit * Math.cos(turn), world.y - 0.1 * unit * Math.sin(turn), 3, hurry);
  }
  world.events.push({ what: 'step', hurry });
}

function flyBits(world: World, dt: number) {
  'worklet';
  const { bits } = world;
  for (let n = bits.length - 1; n >= 0; n--) {
    const bit = bits[n];
    bit.age += dt;
    if (bit.age > (bit.leaf ? 2.6 : 0.8)) {
      bits.splice(n, 1);
      continue;
    }
    if (bit.z <= 0 && bit.vz <= 0) continue;
    // A leaf sails down, gravel falls.
    bit.vz -= (bit.leaf ? 130 : 520) * dt;
    if (bit.leaf && bit.vz < -26) bit.vz = -26;
    bit.x += (bit.vx + (bit.leaf ? 16 * Math.sin(5 * bit.age + bit.turn) : 0)) * dt;
    bit.y += bit.vy * dt;
    bit.z = Math.max(0, bit.z + bit.vz * dt);
    bit.turn += (bit.leaf ? 3 : 9) * dt * Math.sign(bit.vx || 1);
  }
}

function live(world: World, dt: number) {
  'worklet';
  world.seconds += dt;
  if (world.leapt < 0) {
    walk(world, dt);
    tread(world, dt);
    world.jet = approach(world.jet, 0, dt, 0.3);
  } else {
    world.vx = 0;
    world.vy = 0;
    const before = world.leapt;
    world.leapt = Math.min(LEAP_SECONDS, world.leapt + dt);
    const t = world.leapt;
    world.jet =
      smoothstep(0, 0.5, t) * (1 + 0.22 * Math.exp(-2 * t) * Math.sin(9 * t)) * (1 - smoothstep(LEAP_SECONDS - 1.6, LEAP_SECONDS, t));
    if (before < 2.2 && t >= 2.2) world.events.push({ what: 'above' });
    if (before < 6.2 && t >= 6.2) world.events.push({ what: 'stands' });
  }
  const { other } = world;
  if (other) {
    const { unit } = world.place;
    const to = pathOf(world.place, other.route[0] ?? (other.sits ? seatBeside(world.garden, other.cell) : other.cell));
    const [x, y] = [other.x, other.y];
    const far = Math.hypot(to.x - x, to.y - y);
    const step = Math.min(1, ((other.route.length > 3 ? 9 : 5) * unit * dt) / Math.max(0.01, far));
    other.x = x + (to.x - x) * step;
    other.y = y + (to.y - y) * step;
    if (far < 1) other.route.shift();
    other.vx = (other.x - x) / dt;
    other.vy = (other.y - y) / dt;
    other.gone = (other.gone + Math.hypot(other.x - x, other.y - y)) % (0.3 * world.place.unit);
    swing(other.hop, 0, dt, 15, 0.55);
    swing(other.askew, 0, dt, 13, 0.3);
  }
  swing(world.hop, 0, dt, 15, 0.55);
  swing(world.askew, 0, dt, 13, 0.3);
  swing(world.shaken, 0, dt, 30, 0.16);
  prowl(world, dt);
  flyBits(world, dt);
  for (const find of world.finds) if (find.age >= 0) find.age = Math.min(3, find.age + dt);
  const speed = Math.hypot(world.vx, world.vy) / world.place.unit;
  world.sight = approach(world.sight, world.leapt >= 0 ? 3 : 1 - 0.5 * smoothstep(0.8, 5, speed), dt, speed > 1 ? 0.5 : 1.1);
}

export function stepWorld(world: World, dt: number) {
  'worklet';
  // A rounding error shall not leave a step for the next frame.
  world.left = Math.min(0.1, world.left + dt);
  for (; world.left > STEP - 1e-6; world.left -= STEP) live(world, STEP);
}

/** The hat walks by itself to where the rules have it. `trail` is its whole way, after a step back. */
export function lead(world: World, to: number, other: number, sits: boolean, trail?: readonly number[]) {
  'worklet';
  if (trail) {
    world.prints = printsOf(world.place, trail);
    world.path = [];
  }
  world.finger = undefined;
  if (world.other) {
    // the hat that was led may be the one that sits now
    if (sits && !world.other.sits && inSquare(world.garden, cellAt(world, world.x, world.y)) !== inSquare(world.garden, other)) {
      const near = routeTo(world.garden, cellAt(world, world.x, world.y), other).length;
      if (near < routeTo(world.garden, world.other.cell, other).length) changePlaces(world, world.other);
    }
    const from = cellAt(world, world.other.x, world.other.y);
    Object.assign(world.other, { cell: other, sits, route: routeTo(world.garden, from, other) });
    if (sits) world.other.route.push(seatBeside(world.garden, other));
  }
  const through = world.garden.thin;
  const at = cellAt(world, world.x, world.y);
  if (through && isThin(world.garden, at, to)) {
    world.led = true;
    world.squeeze = { from: at, to, share: 0 };
    return;
  }
  world.goal = -1;
  goTo(world, to);
  if (world.far[at] < 0) {
    // on the other side of a hedge: it is simply there
    const there = pathOf(world.place, to);
    [world.x, world.y] = [there.x, there.y];
  }
  world.traced = true;
  world.led = true;
  world.alone = true;
}

/** Hedges as they are now. One that was refused only shakes. */
export function grow(world: World, ways: readonly number[], cell: number, way: number, refused: boolean) {
  'worklet';
  const { garden, place } = world;
  const { x, y } = middleOf(place, cell);
  const [dx, dy] = [way === RIGHT ? 0.5 : way === LEFT ? -0.5 : 0, way === DOWN ? 0.5 : way === UP ? -0.5 : 0];
  scatter(world, true, x + dx * place.unit, y + dy * place.unit, refused ? 9 : 5, refused ? 1.1 : 0.7);
  world.events.push({ what: refused ? 'peeks' : 'rustles' });
  if (refused) return;
  world.garden = { ...garden, ways: [...ways] };
  world.far = distances(world.garden, world.goal < 0 ? world.cell : world.goal);
}

/** To the fountain, by whatever way is left. */
export function send(world: World, to: number) {
  'worklet';
  lead(world, to, -1, false);
  world.sent = true;
}

/** For who touches the fountain without a finger. */
export function play(world: World) {
  'worklet';
  if (world.leapt >= 0) return;
  leap(world);
}

export function resting(world: World) {
  'worklet';
  const { finger, alone, vx, vy, bits, hop, askew, shaken, finds, leapt, jet, pressed, dusk, sight, other, squeeze, led } = world;
  if (leapt >= 0 ? leapt < LEAP_SECONDS : jet > 0) return false;
  if (vx || vy || bits.length || (finger && pressed && pressed < PEEKS + 1) || alone || led || squeeze) return false;
  if (world.cat && !world.cat.looks) return false;
  if (other && (other.route.length || other.vx || other.vy || other.hop.speed || other.askew.speed)) return false;
  if (dusk && sight !== 1 && sight !== 3) return false;
  return !hop.speed && !askew.speed && !shaken.speed && finds.every(({ age }) => age < 0 || age === 3);
}

/** Frees what drawing has left. */
export function end(world: World) {
  'worklet';
  world.drawn?.picture.dispose();
  world.drawn = undefined;
}
