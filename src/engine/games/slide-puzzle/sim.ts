import { approach, swing } from '@/kit/numbers/motion';
import { clamp, hash01 } from '@/kit/numbers/random';
import { TRAY } from './looks';
import { cardIn, type Place } from './places';
import { onTrack, type Track } from './track';
import type { Order } from './ways';

/** A tile knows its place in the picture by its number, and lies somewhere on the tray. In cells. */
export type Tile = {
  home: number;
  x: number;
  y: number;
  /** Pushed where it cannot go, it budges and comes back. */
  budge: { at: number; speed: number };
  /** How well it is seen where it is dark, from 0 to 1. */
  lit: number;
};

export type SlideEvent =
  | { what: 'drag'; speed: number; tiles: number }
  /** From 0 to 1; more tiles knock deeper. */
  | { what: 'knock'; hard: number; tiles: number }
  /** A hand has decided it: the tile of this cell goes towards the gap, with all between. */
  | { what: 'push'; cell: number }
  | { what: 'card' | 'stuck' | 'puff' | 'waits' | 'starts' | 'last' | 'whistle' | 'coupled' | 'over' };

/** Some tiles in a line, the one under the finger first, that go towards the empty cell together. */
type Push = { line: Tile[]; dx: number; dy: number; at: number; speed: number; grip?: number; to: number; cell: number };

/** Steam that rises out of the picture: in cells of the tray, with its height. */
type Puff = { x: number; y: number; age: number; size: number; drift: number };

export type Slide = {
  place: Place;
  still: boolean;
  size: number;
  tiles: Tile[];
  /** The cell without a tile. */
  hole: number;
  push?: Push;
  finger: number;
  /** Pushes that still mix the picture, before one plays; so many seconds it is seen whole. */
  mix: number[];
  shown: number;
  track: Track;
  /** How far the train has come, in rounds. */
  train: number;
  /** Of the train, in rounds a second. */
  pace: number;
  /** Engine and wagons, by their pictures; a new one is coupled on before the last. */
  cars: number[];
  load?: number;
  coupled: number;
  /** Whether the last wagon before the cat's is left here, instead. */
  gives: boolean;
  /** Whether the driver waits where the rails don't go on, and does so now. */
  careful: boolean;
  waits: boolean;
  dark: boolean;
  /** The postcard: whether it lies on its face, for how many more seconds it is looked at, and how far it is turned. */
  card: { blind: boolean; look: number; turned: number };
  /** What turns in the picture, in rounds; and how much: when nobody has touched it for long, all comes to rest. */
  turned: number;
  turning: number;
  life: number;
  idle: number;
  puffs: Puff[];
  puffed: number;
  /** Seconds since the last tile was in its place; below 0 there is still something to do. */
  whole: number;
  whistled: boolean;
  hurry: boolean;
  /** Cells at which a hint points. */
  points: readonly number[];
  shake: { at: number; speed: number };
  events: SlideEvent[];
};

/** The engine, its coal, and the cat in the last wagon, who goes along everywhere. */
export const ENGINE = 0;
export const COAL = 1;
export const CAT = 2;
/** Wagons with what the pictures send follow these. */
export const FREIGHT = 3;

const PACE = 0.062;

type Begin = { size: number; order: Order; loads: readonly number[]; pace: number; careful?: boolean; dark?: boolean; blind?: boolean };

const tileAt = (home: number, cell: number, size: number): Tile => ({
  home,
  x: cell % size,
  y: Math.floor(cell / size),
  budge: { at: 0, speed: 0 },
  lit: 0.3,
});

/** `order` names for each cell the tile that lies there; the last tile of the picture is not on the tray, unless it is whole. */
export function newSlide(place: Place, track: Track, { size, order, loads, pace, careful, dark, blind }: Begin, still: boolean): Slide {
  const last = size * size - 1;
  return {
    place,
    still,
    size,
    tiles: order.flatMap((home, cell) => (home === last ? [] : [tileAt(home, cell, size)])),
    hole: order.indexOf(last),
    finger: -1,
    mix: [],
    shown: 0.9,
    track,
    train: 0,
    pace: still ? 0 : PACE,
    cars: [ENGINE, COAL, ...loads.map((load) => FREIGHT + load), CAT],
    coupled: 1,
    gives: false,
    careful: careful === true,
    waits: false,
    dark: dark === true,
    card: { blind: blind === true, look: 0, turned: blind ? 0 : 1 },
    turned: 0,
    turning: pace / 60,
    life: 1,
    idle: 0,
    puffs: [],
    puffed: 0,
    whole: -1,
    whistled: false,
    hurry: false,
    points: [],
    shake: { at: 0, speed: 0 },
    events: [],
  };
}

/** A picture that was finished before: the train goes round as if nothing had ever been wrong. */
export function beWhole(world: Slide) {
  const last = world.size * world.size - 1;
  world.tiles.push(tileAt(last, last, world.size));
  world.hole = -1;
  world.whole = LAST.to;
  world.whistled = true;
}

/** Between two tiles that are pushed, until they touch. */
const SLACK = 0.022;

/** Lays the tiles of a push into their cells, and looks whether the picture is whole. */
function settle(world: Slide, push: Push) {
  'worklet';
  const { line, dx, dy, to } = push;
  world.push = undefined;
  const from = { x: Math.round(line[0].x - dx * push.at), y: Math.round(line[0].y - dy * push.at) };
  line.forEach((tile, n) => {
    tile.x = from.x + dx * (n + to);
    tile.y = from.y + dy * (n + to);
  });
  if (to === 0) return;
  world.hole = from.y * world.size + from.x;
  if (world.mix.length || !world.tiles.every(({ home, x, y }) => home === y * world.size + x)) return;
  world.whole = 0;
}

/** Every tile from a cell to the hole, in a line; nothing if they are in none. */
function lineFrom({ size, hole, tiles }: Slide, cell: number): Push | undefined {
  'worklet';
  const [column, row] = [cell % size, Math.floor(cell / size)];
  const [hx, hy] = [hole % size, Math.floor(hole / size)];
  if (hole < 0 || (column === hx) === (row === hy)) return;
  const [dx, dy] = [Math.sign(hx - column), Math.sign(hy - row)];
  const line: Tile[] = [];
  for (let [x, y] = [column, row]; x !== hx || y !== hy; x += dx, y += dy) {
    const tile = tiles.find((one) => Math.round(one.x) === x && Math.round(one.y) === y);
    if (tile) line.push(tile);
  }
  return { line, dx, dy, at: 0, speed: 0, to: 0, cell };
}

/** Ends the mixing at once: whoever touches the tray wants to play. */
function mixNow(world: Slide) {
  'worklet';
  if (world.push && world.mix.length) {
    settle(world, world.push);
    world.mix.shift();
  }
  while (world.mix.length) {
    const push = lineFrom(world, world.mix.shift() as number);
    if (push) settle(world, { ...push, to: 1 });
  }
}

/** Lays all as it was, where no single push leads there. */
export function lay(world: Slide, order: Order) {
  'worklet';
  const last = world.size * world.size - 1;
  world.push = undefined;
  world.mix = [];
  for (const tile of world.tiles) {
    const cell = order.indexOf(tile.home);
    tile.x = cell % world.size;
    tile.y = Math.floor(cell / world.size);
  }
  world.hole = order.indexOf(last);
}

/** A push that somebody else has decided: a hint, a screen reader, or one that is taken back. `order` is what it leads to. */
export function pushCell(world: Slide, cell: number, order: Order) {
  'worklet';
  world.idle = 0;
  const { push } = world;
  if (push && push.grip === undefined && push.to === 1 && push.cell === cell) return; // by the hand that is at it
  mixNow(world);
  if (world.push) settle(world, world.push);
  if (world.hole === cell) return;
  const next = lineFrom(world, cell);
  if (!next || world.still) {
    lay(world, order);
    if (order.every((home, at) => home === at)) world.whole = 0;
    return;
  }
  world.push = { ...next, to: 1, speed: 5 };
}

/** So long one sees the postcard before it lies down again. */
const LOOK = 3;

export function take(world: Slide, finger: number, x: number, y: number) {
  'worklet';
  const { place, size } = world;
  world.idle = 0;
  if (world.whole >= 0) {
    world.hurry = true;
    return;
  }
  mixNow(world);
  if (world.push?.grip !== undefined) return;
  if (world.push) settle(world, world.push);
  if (world.whole >= 0) return;
  const cell = TRAY * place.unit;
  const [column, row] = [Math.floor(((x - place.x) / cell) * size), Math.floor(((y - place.y) / cell) * size)];
  if (column < 0 || row < 0 || column >= size || row >= size) {
    const card = cardIn(place);
    if (!world.card.blind || !card || Math.hypot(x - card.x, y - card.y) > 0.75 * card.side) return;
    world.card.look = world.card.look > 0 ? 0 : LOOK;
    world.events.push({ what: 'card' });
    return;
  }
  const at = row * size + column;
  const push = lineFrom(world, at);
  if (push) {
    world.finger = finger;
    world.push = { ...push, grip: push.dx * x + push.dy * y };
    return;
  }
  const touched = world.tiles.find((tile) => tile.x === column && tile.y === row);
  if (!touched) return;
  if (!world.still) touched.budge.speed += 1.1;
  world.events.push({ what: 'stuck' });
}

export function pushTo({ push, finger, place, size }: Slide, id: number, x: number, y: number) {
  'worklet';
  if (push?.grip !== undefined && id === finger) push.to = ((push.dx * x + push.dy * y - push.grip) * size) / (TRAY * place.unit);
}

/** A tile that was only tapped goes all the way; one that was pushed goes where it is nearer, or is thrown. */
export function letGo(world: Slide, finger: number) {
  'worklet';
  const { push } = world;
  if (push?.grip === undefined || finger !== world.finger) return;
  push.grip = undefined;
  const tapped = Math.abs(push.to) < 0.08 && push.at < 0.08;
  if (tapped) push.speed = 5;
  push.to = tapped || push.at + 0.11 * push.speed > 0.5 ? 1 : 0;
  if (push.to === 1) world.events.push({ what: 'push', cell: push.cell });
}

/** Tiles that mix themselves hurry. */
const MIXING = 9;

function stepPush(world: Slide, push: Push, dt: number) {
  'worklet';
  const { line, dx, dy } = push;
  const many = line.length;
  let { at, speed } = push;
  const held = push.grip !== undefined;
  if (world.mix.length) speed = MIXING + 0.12 * world.mix.length;
  else if (held) {
    // More tiles are more work: they stick longer and drag more.
    const pull = 900 * (clamp(push.to, -0.02, 1.02) - at) - 46 * speed;
    const sticks = 26 + 15 * many;
    const rough = (11 + 7 * many) * (0.5 + hash01(Math.floor(14 * at) + many));
    if (Math.abs(speed) < 0.05 && Math.abs(pull) < sticks) speed = 0;
    else speed += (pull - rough * Math.sign(speed || pull)) * dt;
  } else speed += ((push.to - at) * 240 + (push.to > 0.5 ? 14 : -14) - (11 + 2.5 * many) * speed) * dt;
  at += speed * dt;
  if (at > 1 || at < 0) {
    const end = at > 1 ? 1 : 0;
    const hard = clamp((Math.abs(speed) - 0.3) / 9, 0, 1);
    if (Math.abs(push.at - end) > 0.001 && hard > 0) {
      world.events.push({ what: 'knock', hard: world.mix.length ? 0.3 * hard : hard, tiles: many });
      if (!world.still) world.shake.speed += 0.3 * clamp(speed, -8, 8);
    }
    at = end;
    speed = 0;
  }
  const before = push.at;
  if (Math.abs(speed) > 0.25 && !world.mix.length && Math.floor(6 * at) !== Math.floor(6 * before)) {
    world.events.push({ what: 'drag', speed: Math.abs(speed), tiles: many });
  }
  push.at = at;
  push.speed = speed;
  const [first] = line;
  const fromX = Math.round(first.x - dx * before);
  const fromY = Math.round(first.y - dy * before);
  line.forEach((tile, n) => {
    // Each takes the next along as soon as it touches it.
    const slack = n * SLACK * Math.min(1, 12 * (1 - at));
    const gone = Math.max(0, at - slack);
    tile.x = fromX + dx * (n + gone);
    tile.y = fromY + dy * (n + gone);
  });
  if (!held && at === push.to) settle(world, push);
}

/** When the last tile drops into the last cell, and when it is there. */
export const LAST = { from: 0.5, to: 0.95 };
const ROUNDS = 3;
/** The chimney stands so far in front of the middle of the engine; a careful driver looks so far ahead. */
const CHIMNEY = 0.1;
const AHEAD = 0.27;
/** So many seconds after the last touch, the train pulls into the siding: then nothing moves any more. */
const LOOKING = 45;

/** The part of the picture in which a place of it lies. */
function homeAt(size: number, x: number, y: number) {
  'worklet';
  return Math.floor((y * size) / TRAY) * size + Math.floor((x * size) / TRAY);
}

/** Where steam comes out, in cells of the tray: nowhere while that part of the picture is missing. */
function chimneyOf({ size, tiles, track, train }: Slide) {
  'worklet';
  const { x, y, turn } = onTrack(track, train);
  const [px, py] = [((x + CHIMNEY * Math.cos(turn)) * size) / TRAY, ((y + CHIMNEY * Math.sin(turn)) * size) / TRAY];
  const home = Math.floor(py) * size + Math.floor(px);
  const tile = tiles.find((one) => one.home === home);
  return tile && { x: tile.x + px - Math.floor(px), y: tile.y + py - Math.floor(py) };
}

/** Whether the rails go on in front of the engine: the next part lies where it belongs, as seen from this one. */
function goesOn({ size, tiles, track, train }: Slide) {
  'worklet';
  const { x, y, turn } = onTrack(track, train);
  const here = homeAt(size, x, y);
  const next = homeAt(size, x + AHEAD * Math.cos(turn), y + AHEAD * Math.sin(turn));
  if (here === next) return true;
  const from = tiles.find(({ home }) => home === here);
  const to = tiles.find(({ home }) => home === next);
  if (!from) return true;
  if (!to) return false;
  const across = to.x - from.x - ((next % size) - (here % size));
  const down = to.y - from.y - (Math.floor(next / size) - Math.floor(here / size));
  return Math.abs(across) + Math.abs(down) < 0.03;
}

/** The last tile, three rounds, a whistle; then one more wagon. */
function stepEnd(world: Slide, dt: number) {
  'worklet';
  const { size, events } = world;
  if (world.whistled && world.coupled === 1) return;
  const was = world.whole;
  world.whole += dt;
  world.idle = 0;
  if (was < LAST.to && world.whole >= LAST.to) {
    events.push({ what: 'last' }, { what: 'knock', hard: 0.7, tiles: 1 });
    if (!world.still) world.shake.speed += 1.4;
    const last = size * size - 1;
    world.tiles.push({ home: last, x: size - 1, y: size - 1, budge: { at: 0, speed: 0 }, lit: 1 });
    world.hole = -1;
    world.train %= 1;
  }
  if (world.whistled) {
    const step = world.still ? 1 : dt / 0.9;
    world.coupled = clamp(world.coupled + (world.gives ? -step : step), 0, 1);
    if (world.gives && world.coupled === 0) {
      world.cars.splice(world.cars.length - 2, 1);
      world.coupled = 1;
    }
    if (world.coupled === 1) events.push({ what: 'coupled' }, { what: 'over' });
  } else if (world.still ? world.whole > 1.6 : world.train >= ROUNDS) {
    world.whistled = true;
    events.push({ what: 'whistle' });
    const chimney = chimneyOf(world);
    if (chimney && !world.still)
      for (let n = 0; n < 7; n++) world.puffs.push({ ...chimney, age: -0.09 * n, size: 2 + 0.4 * n, drift: hash01(n) - 0.3 });
    const { load, cars, gives } = world;
    if (gives) world.coupled = 0.99;
    else if (load !== undefined && !cars.includes(FREIGHT + load)) {
      cars.splice(cars.length - 1, 0, FREIGHT + load);
      world.coupled = 0;
    } else events.push({ what: 'over' });
  }
}

function stepTrain(world: Slide, dt: number) {
  'worklet';
  const { careful, whole, whistled, hurry, events } = world;
  const waits = careful && whole < 0 && !goesOn(world);
  if (waits !== world.waits) events.push({ what: waits ? 'waits' : 'starts' });
  world.waits = waits;
  const rounds = whole > LAST.to && !whistled;
  const goal = waits ? 0 : rounds ? (hurry ? 0.7 : 0.27) : PACE * world.life;
  world.pace = approach(world.pace, goal, dt, waits ? 0.1 : 0.6);
  world.train += world.pace * dt;
  const steam = world.life * (waits ? 0.5 : (world.pace / PACE) ** 0.6);
  world.puffed += dt * steam;
  if (world.puffed > 0.42) {
    world.puffed = 0;
    const chimney = chimneyOf(world);
    if (chimney) world.puffs.push({ ...chimney, age: 0, size: 0.9 + 0.5 * hash01(world.train), drift: hash01(7 * world.train) - 0.4 });
    if (rounds) events.push({ what: 'puff' });
  }
}

export function stepSlide(world: Slide, dt: number) {
  'worklet';
  world.idle += dt;
  if (world.mix.length) world.shown -= dt;
  if (world.mix.length && world.shown < 0 && !world.push) {
    const push = lineFrom(world, world.mix[0]);
    if (push) world.push = { ...push, to: 1 };
    else world.mix.shift();
  }
  for (let part = 0; part < 4 && world.push; part++) {
    const mixing = world.mix.length > 0;
    stepPush(world, world.push, dt / 4);
    if (mixing && !world.push) world.mix.shift();
  }
  swing(world.shake, 0, dt, 33, 0.45);
  for (const tile of world.tiles) if (tile.budge.at || tile.budge.speed) swing(tile.budge, 0, dt, 37, 0.43);
  if (world.whole >= 0) stepEnd(world, dt);
  const { card } = world;
  card.look = Math.max(0, card.look - dt);
  const seen = card.look > 0 || !card.blind || world.whole >= 0 ? 1 : 0;
  card.turned = world.still ? seen : clamp(card.turned + Math.sign(seen - card.turned) * 4 * dt, 0, 1);
  if (world.still) return;
  world.life = approach(world.life, world.idle > LOOKING ? 0 : 1, dt, 1.2);
  world.turned += dt * world.turning * world.life;
  stepTrain(world, dt);
  for (const puff of world.puffs) puff.age += dt;
  while (world.puffs.length && world.puffs[0].age > 2) world.puffs.shift();
}

export function resting({ push, mix, still, life, puffs, whole, whistled, coupled, shake, tiles, card }: Slide) {
  'worklet';
  if (card.look > 0 || card.turned % 1) return false;
  if (push || mix.length || shake.speed || (whole >= 0 && (!whistled || coupled < 1))) return false;
  if (tiles.some(({ budge }) => budge.speed !== 0)) return false;
  return still || (life === 0 && !puffs.length);
}

export function pointAt(world: Slide, cells: readonly number[]) {
  'worklet';
  world.points = cells;
  world.idle = 0;
}
