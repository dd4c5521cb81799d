import { type Swing, swing } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';
import { leftFor } from './game';
import { houseAt, type Places, streetOf, tagOf } from './places';
import { wayDown } from './run';

type House = {
  /** 0 is an empty plot. */
  floors: number;
  /** What is seen: it comes after the floors with a spring. */
  height: number;
  speed: number;
  given: boolean;
  /** In degrees: a house that has its like in its row or column leans. */
  lean: Swing;
  bent: boolean;
};

/** Who is taller: `high` and `low` are neighbours. */
export type Arrow = {
  high: number;
  low: number;
  obeyed: boolean;
  /** 0 stands, 1 lies as a chute. */
  down: Swing;
};

type Marble = {
  /** The roofs still to come; the first is where it is, or where it comes from. */
  way: number[];
  /** From one roof to the next, from 0 to 1. */
  part: number;
  speed: number;
  roofs: number;
  /** Seconds on the street, where it rolls out. */
  street: number;
  /** Which of those that may roll: none shares its place in the street. */
  lane: number;
  /** On which side of the last house it drops into the street. */
  aside: number;
};

/** A bird that sleeps on a roof of the finished town, until a marble comes. */
type Guest = {
  roof: number;
  awake: boolean;
  /** 0 sits, 1 has flown away. */
  away: number;
};

export type TownEvent =
  | { what: 'built' | 'crossed'; cell: number; floors: number }
  | { what: 'street'; n: number; woke: boolean; rolling: boolean }
  | { what: 'floor' | 'held' | 'chute' | 'up' | 'look' | 'tock' | 'wake' | 'clack'; n: number };
export type World = {
  places: Places;
  still: boolean;
  houses: House[];
  arrows: Arrow[];
  hand?: { finger: number; house: number; y: number; floors: number; moved: boolean; seconds: number };
  /** The plot whose heights stay in sight to be crossed out, or -1; and for each plot those that were, as bits. */
  open: number;
  crossed: readonly number[];
  /** Where a hint points. */
  lit: readonly number[];
  /** Those that have been set on a roof, also when they lie in the street again. */
  rolled: Marble[];
  /** One that a finger took out of the street, and where it is now. */
  carried?: { finger: number; lane: number; x: number; y: number; moved: boolean };
  guest?: Guest;
  /** How many lie before the town from other days. */
  marbles: number;
  /** All houses stand: how far the trees have grown. */
  done: boolean;
  green: number;
  time: number;
  idle: number;
  events: TownEvent[];
};

type Standing = { cells: readonly number[]; notes: readonly number[] };
type Lying = Standing & { given: readonly number[]; arrows: readonly (readonly [number, number])[] };

export function newWorld(places: Places, { given, cells, notes, arrows }: Lying, still: boolean): World {
  const world: World = {
    places,
    still,
    houses: cells.map((floors, n) => ({ floors, height: floors, speed: 0, given: given[n] > 0, lean: { at: 0, speed: 0 }, bent: false })),
    arrows: arrows.map(([high, low]) => ({ high, low, obeyed: false, down: { at: 0, speed: 0 } })),
    open: -1,
    crossed: notes,
    lit: [],
    rolled: [],
    marbles: 0,
    done: false,
    green: 0,
    time: 0,
    idle: 0,
    events: [],
  };
  heed(world);
  for (const arrow of world.arrows) arrow.down.at = arrow.obeyed ? 1 : 0;
  for (const house of world.houses) house.lean.at = house.bent ? LEAN : 0;
  world.events = [];
  return world;
}

const LEAN = 7;

function heed({ arrows, houses, places: { side }, events }: World) {
  'worklet';
  for (let n = 0; n < arrows.length; n++) {
    const arrow = arrows[n];
    const [high, low] = [houses[arrow.high].floors, houses[arrow.low].floors];
    const obeyed = low > 0 && high > low;
    if (obeyed !== arrow.obeyed) events.push({ what: obeyed ? 'chute' : 'up', n: high - low });
    arrow.obeyed = obeyed;
  }
  for (let a = 0; a < houses.length; a++) {
    const { floors, given } = houses[a];
    let bent = false;
    for (let n = 0; n < side; n++) {
      const inRow = Math.floor(a / side) * side + n;
      const inColumn = n * side + (a % side);
      if ((inRow !== a && houses[inRow].floors === floors) || (inColumn !== a && houses[inColumn].floors === floors)) bent = true;
    }
    houses[a].bent = bent && floors > 0 && !given;
  }
}

function build(world: World, at: number, floors: number) {
  'worklet';
  const house = world.houses[at];
  if (!house || house.given || house.floors === floors) return;
  house.floors = floors;
  world.open = -1;
  world.events.push({ what: 'floor', n: floors });
  heed(world);
}

/** The next height, and after the last one none: for a tap, and for who can't pull. */
export function addFloor(world: World, at: number) {
  'worklet';
  world.idle = 0;
  const { places, houses, done } = world;
  if (done || !houses[at]) return;
  if (houses[at].given) {
    world.events.push({ what: 'held', n: houses[at].floors });
    houses[at].speed = world.still ? 0 : 5;
    return;
  }
  build(world, at, (houses[at].floors + 1) % (places.side + 1));
  world.events.push({ what: 'built', cell: at, floors: houses[at].floors });
}

export function cross(world: World, notes: readonly number[]) {
  'worklet';
  world.idle = 0;
  world.crossed = notes;
}

/** Takes over what stands there after a move was taken back. */
export function show(world: World, { cells, notes }: Standing) {
  'worklet';
  cross(world, notes);
  for (let n = 0; n < cells.length; n++) world.houses[n].floors = cells[n];
  heed(world);
}

export function point(world: World, cells: readonly number[]) {
  'worklet';
  world.idle = 0;
  world.lit = cells;
}

/** The town is finished, or was found so: then its trees stand already. */
export function finish(world: World, found: boolean) {
  'worklet';
  world.idle = 0;
  world.done = true;
  if (found) world.green = 1;
  const { houses } = world;
  let roof = houses.reduce((sum, { floors }, at) => sum + at * floors, 0) % houses.length;
  while (houses[roof].floors === 1) roof = (roof + 1) % houses.length;
  world.guest = { roof, awake: false, away: 0 };
}

/** Seconds that a marble rolls down the street, from beside this house until it lies before the town. */
export function streetSeconds(side: number, house: number) {
  'worklet';
  return 0.35 + 0.42 * (side - 0.2 - Math.floor(house / side));
}

const lies = ({ way, street }: Marble, side: number) => {
  'worklet';
  return way.length === 1 && street >= streetSeconds(side, way[0]);
};

function wake({ guest, events }: World, roof: number) {
  'worklet';
  if (guest?.roof !== roof || guest.awake) return;
  guest.awake = true;
  events.push({ what: 'wake', n: roof });
}

/** How many may roll at once: each town that stood before has left one. */
export function marblesFor(marbles: number) {
  'worklet';
  return Math.min(5, marbles + 1);
}

/** Which marble is next: one that waits, or else one that is down again. */
function nextMarble({ places, rolled, marbles }: World) {
  'worklet';
  return rolled.length < marblesFor(marbles) ? rolled.length : rolled.findIndex((marble) => lies(marble, places.side));
}

/** Sets the next marble on a roof. */
export function setMarble(world: World, at: number) {
  'worklet';
  const { places, houses, rolled, done } = world;
  if (!done || !houses[at]) return;
  const lane = nextMarble(world);
  if (lane < 0) return;
  world.idle = 0;
  const way = wayDown(
    places.side,
    houses.map(({ floors }) => floors),
    at,
  );
  const last = way[way.length - 1] % places.side;
  rolled[lane] = { way, part: 0, speed: 0, roofs: way.length, street: 0, lane, aside: last === places.side - 1 ? -1 : 1 };
  world.events.push({ what: 'tock', n: houses[at].floors });
  wake(world, at);
}

/** The height under a finger among those that are shown for a plot; 0 is none. */
function heightAt({ places, houses, open }: World, x: number, y: number) {
  'worklet';
  const left = leftFor(
    places.side,
    houses.map(({ floors }) => floors),
    open,
  );
  const tag = tagOf(places, open, left.length);
  if (y < tag.y - 4 || y > tag.y + tag.high + 4) return 0;
  return left[Math.floor((x - tag.x - tag.edge) / tag.size)] ?? 0;
}

export function touch(world: World, finger: number, x: number, y: number) {
  'worklet';
  const { places, houses } = world;
  world.idle = 0;
  if (world.open >= 0) {
    const floors = heightAt(world, x, y);
    if (floors) {
      world.events.push({ what: 'crossed', cell: world.open, floors });
      return;
    }
    world.open = -1;
  }
  const house = houseAt(places, houses, x, y);
  if (world.done && house < 0 && Math.abs(y - places.y - streetOf(places.side) * places.pitch) < 0.6 * places.pitch) {
    const lane = nextMarble(world);
    if (lane >= 0 && !world.carried) world.carried = { finger, lane, x, y, moved: false };
    return;
  }
  if (house < 0 || world.hand) return;
  if (world.done) setMarble(world, house);
  else world.hand = { finger, house, y: y / places.pitch, floors: houses[house].floors, moved: false, seconds: 0 };
}

const HELD = 0.4;

/** Who holds an empty plot wants to know which heights its row and column leave. */
export function looks({ hand, houses }: World) {
  'worklet';
  return hand !== undefined && !hand.moved && hand.seconds > HELD && !houses[hand.house].floors;
}

/** One pulls so far for a floor, in plots. */
const FLOOR = 0.3;

export function pull(world: World, finger: number, x: number, y: number) {
  'worklet';
  const { hand, carried, houses, places, events } = world;
  if (carried?.finger === finger) {
    carried.moved ||= Math.hypot(x - carried.x, y - carried.y) > 8;
    if (!carried.moved) return;
    carried.x = x;
    carried.y = y;
    world.idle = 0;
    return;
  }
  if (hand?.finger !== finger) return;
  const house = houses[hand.house];
  const way = (hand.y - y / places.pitch) / FLOOR;
  if (!hand.moved && Math.abs(way) < 0.4) return;
  world.idle = 0;
  if (house.given) {
    // Who was there before gives a little, and stays.
    if (!hand.moved) events.push({ what: 'held', n: house.floors });
    house.height = house.floors + 0.3 * clamp(way, -1, 1);
  } else {
    const wish = clamp(hand.floors + way, 0, places.side);
    // Between two floors it resists, and then jumps.
    const floors = Math.round(wish);
    build(world, hand.house, floors);
    house.height += 0.5 * (floors + 0.55 * (wish - floors) - house.height);
  }
  hand.moved = true;
  house.speed = 0;
}

export function leave(world: World, finger: number) {
  'worklet';
  const { hand, carried, houses, places } = world;
  if (carried?.finger === finger) {
    world.carried = undefined;
    world.idle = 0;
    // Only tapped, it jumps onto the house before it.
    const column = clamp(Math.floor((carried.x - places.x) / places.pitch), 0, places.side - 1);
    setMarble(world, carried.moved ? houseAt(places, houses, carried.x, carried.y) : houses.length - places.side + column);
    return;
  }
  if (hand?.finger !== finger) return;
  const looked = looks(world);
  world.hand = undefined;
  world.idle = 0;
  if (looked) {
    world.open = hand.house;
    return;
  }
  const { given, floors } = houses[hand.house];
  if (!hand.moved) addFloor(world, hand.house);
  else if (!given && floors !== hand.floors) world.events.push({ what: 'built', cell: hand.house, floors });
}

function stillRolls({ rolled, places }: World) {
  'worklet';
  return rolled.some((marble) => !lies(marble, places.side));
}

function roll(world: World, marble: Marble, dt: number) {
  'worklet';
  const { houses, events, still, marbles, places, guest } = world;
  world.idle = 0;
  if (still) {
    marble.way = marble.way.slice(-1);
    marble.part = 1;
  }
  if (marble.way.length > 1) {
    const fall = houses[marble.way[0]].floors - houses[marble.way[1]].floors;
    marble.speed = Math.min(3.4, marble.speed + (1.3 + 0.9 * fall) * dt);
    marble.part += Math.max(0.5, marble.speed) * dt;
    if (marble.part < 1) return;
    marble.part = 0;
    marble.speed *= 0.55;
    marble.way.shift();
    events.push({ what: 'tock', n: houses[marble.way[0]].floors });
    wake(world, marble.way[0]);
    return;
  }
  marble.part = Math.min(1, marble.part + 1.5 * dt);
  if (marble.part < 1) return;
  marble.street += dt;
  if (!lies(marble, places.side)) return;
  if (marbles) events.push({ what: 'clack', n: marbles });
  const rolling = stillRolls(world);
  events.push({ what: 'street', n: marble.roofs, woke: guest?.awake ?? false, rolling });
  if (guest && !rolling) guest.awake = false;
}

export function stepWorld(world: World, dt: number) {
  'worklet';
  const { houses, arrows, hand, rolled, guest, still, done } = world;
  world.time += dt;
  world.idle += dt;
  world.green = still ? (done ? 1 : 0) : clamp(world.green + (done ? 0.7 : -2) * dt, 0, 1);
  if (hand && !hand.moved) {
    const before = looks(world);
    hand.seconds += dt;
    if (!before && looks(world)) world.events.push({ what: 'look', n: hand.house });
  }
  let moves = world.green > 0 && world.green < 1;
  for (let n = 0; n < houses.length; n++) {
    const house = houses[n];
    const lean = house.bent ? LEAN : 0;
    if (still) house.lean.at = lean;
    if (house.lean.at !== lean && swing(house.lean, lean, dt, 13, 0.4)) moves = true;
    if (hand?.house === n && hand.moved) continue;
    if (house.height === house.floors && house.speed === 0) continue;
    const spring = { at: house.height, speed: house.speed };
    if (swing(spring, house.floors, dt, 23.6, still ? 1 : 0.5)) moves = true;
    house.height = Math.max(0, spring.at);
    house.speed = spring.speed;
  }
  for (const arrow of arrows) {
    const down = arrow.obeyed ? 1 : 0;
    if (still) arrow.down.at = down;
    if (arrow.down.at !== down && swing(arrow.down, down, dt, 14, 0.6)) moves = true;
  }
  if (guest && !still) {
    // It comes back when all is quiet again.
    guest.away = clamp(guest.away + (guest.awake ? dt : -0.7 * dt), 0, 1);
    if (guest.away > 0) moves = true;
  }
  for (const marble of rolled) if (!lies(marble, world.places.side)) roll(world, marble, dt);
  if (moves) world.idle = 0;
}

/** Trees sway for a while after the last touch. */
const SWAYING = 8;

export function resting(world: World) {
  'worklet';
  const { hand, carried, idle, done, still } = world;
  return !hand && !carried && !stillRolls(world) && idle > (done && !still ? SWAYING : 0.2);
}
