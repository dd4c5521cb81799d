import { clamp, hash01, smoothstep } from '@/kit/numbers/random';
import type { Kind } from './ground';
import { COLUMNS, HIVE_AT, type Places, ROWS } from './places';

// The garden in cells: 0, 0 is its upper left corner. What lies under the grass, the game knows.

/** Up, right, down and left. */
export const WAYS = [
  [0, -1],
  [1, 0],
  [0, 1],
  [-1, 0],
] as const;

export type Sod = {
  /** How far its blades lean, and how fast that changes. */
  x: number;
  y: number;
  vx: number;
  vy: number;
  /** From 0, where it lies flat, to 1, where it is gone. */
  rolled: number;
  way: number;
  /** Rolling on by itself, after a while; a hand that let go too early lets it fall back. */
  goes: boolean;
  wait: number;
  /** How far its flag stands in the earth: 0 is none. */
  flag: number;
  planted: boolean;
  /** A finger that rests on it presses it down, before the flag comes. */
  press: number;
  /** A flag that holds its sod trembles. */
  shake: number;
};

export type Mood = 'asleep' | 'round' | 'look' | 'down' | 'waking' | 'home' | 'in';
export type Bee = {
  cell: number;
  mood: Mood;
  age: number;
  wait: number;
  x: number;
  y: number;
  /** Above the ground, in cells. */
  z: number;
  /** Looks to the right. */
  right: boolean;
  flag: boolean;
  /** What grows where she slept, once she has left. */
  flower: number;
};

export type GardenEvent = {
  /** What a hand asks for: to open a sod, to plant or pull a flag, or what a number still sees. */
  what:
    | 'open'
    | 'flag'
    | 'ask'
    | 'hum'
    | 'comb'
    | 'roll'
    | 'held'
    | 'plant'
    | 'paired'
    | 'pull'
    | 'wake'
    | 'rest'
    | 'home'
    | 'morning'
    | 'honey'
    | 'lid';
  cell: number;
};
/** What the game has laid out, as it is after a move. */
export type View = {
  kind: Kind;
  numbers: readonly number[];
  open: readonly boolean[];
  flags: readonly boolean[];
  crosses: readonly number[];
  done: boolean;
  /** How full each jar of honey is. */
  jars: readonly number[];
};
export type Garden = {
  places: Places;
  still: boolean;
  view: View;
  /** What a hint means: numbers, and sods. */
  lit: { numbers: readonly number[]; sods: readonly number[]; age: number };
  /** Stones that have just shown how far they look, and for how many seconds. */
  looks: { cell: number; age: number }[];
  /** Seconds since honey began to run into the last jar. */
  honey: number;
  /** Somebody can't wait for the end. */
  hurries: boolean;
  /** Seconds without a hand. */
  idle: number;
  columns: number;
  rows: number;
  sods: Sod[];
  bees: Bee[];
  hand?: { id: number; x: number; y: number; sod: number; px: number; py: number; age: number; spent: boolean };
  hive: { x: number; y: number };
  time: number;
  /** From night, 0, to morning, 1. */
  dawn: number;
  rising: boolean;
  home: number;
  events: GardenEvent[];
};

const newBee = ({ columns }: Garden, cell: number, mood: Mood, wait = 0): Bee => {
  'worklet';
  const [x, y] = [(cell % columns) + 0.5, Math.floor(cell / columns) + 0.5];
  return { cell, mood, age: 0, wait, x, y, z: 0, right: false, flag: false, flower: 0 };
};

const newSod = (): Sod => ({
  x: 0,
  y: 0,
  vx: 0,
  vy: 0,
  rolled: 0,
  way: 0,
  goes: false,
  wait: 0,
  flag: 0,
  planted: false,
  press: 0,
  shake: 0,
});

/** Seconds until honey has filled its jar, and the lid lies on it. */
export const HONEY = 2.2;

export function newGarden(view: View, places: Places, still: boolean): Garden {
  const garden: Garden = {
    places,
    still,
    view,
    lit: { numbers: [], sods: [], age: 0 },
    looks: [],
    honey: HONEY,
    hurries: false,
    idle: 0,
    columns: COLUMNS,
    rows: ROWS,
    sods: Array.from({ length: COLUMNS * ROWS }, newSod),
    bees: [],
    hive: HIVE_AT,
    time: 0,
    dawn: 0,
    rising: false,
    home: 0,
    events: [],
  };
  // It lies there as it was left.
  view.open.forEach((open, cell) => {
    const sod = garden.sods[cell];
    const bee = view.numbers[cell] < 0;
    sod.rolled = open || (view.done && bee) ? 1 : 0;
    sod.planted = view.flags[cell] && sod.rolled === 0;
    sod.flag = sod.planted ? 1 : 0;
    if (bee && view.done) garden.bees.push({ ...newBee(garden, cell, 'in'), flower: 1 });
    else if (bee && open) garden.bees.push(newBee(garden, cell, 'asleep'));
  });
  if (view.done) {
    garden.rising = true;
    garden.dawn = 1;
    garden.home = garden.bees.filter(({ cell }) => !view.open[cell]).length;
  }
  return garden;
}

export function sodAt({ columns, rows }: Garden, x: number, y: number) {
  'worklet';
  return x < 0 || y < 0 || x >= columns || y >= rows ? -1 : Math.floor(y) * columns + Math.floor(x);
}

/** One stroke opens the sod on which it began; all others are only combed. */
export function touchGrass(garden: Garden, id: number, px: number, py: number) {
  'worklet';
  garden.idle = 0;
  if (garden.rising) garden.hurries = true;
  if (garden.hand || garden.rising) return;
  const { places } = garden;
  const [x, y] = [(px - places.x) / places.cell, (py - places.y) / places.cell];
  garden.hand = { id, x, y, sod: sodAt(garden, x, y), px: 0, py: 0, age: 0, spent: false };
}

/** How far a hand must push a sod until it goes on by itself. */
const ENOUGH = 0.42;

export function strokeGrass(garden: Garden, id: number, at: number, down: number) {
  'worklet';
  const { hand, sods, places } = garden;
  if (hand?.id !== id) return;
  garden.idle = 0;
  const [x, y] = [(at - places.x) / places.cell, (down - places.y) / places.cell];
  const [dx, dy] = [x - hand.x, y - hand.y];
  const far = Math.sqrt(dx * dx + dy * dy);
  const steps = Math.min(24, Math.ceil(far / 0.2));
  for (let n = 1; n <= steps; n++) {
    const [hx, hy] = [hand.x + (dx * n) / steps, hand.y + (dy * n) / steps];
    for (let row = Math.floor(hy) - 1; row <= Math.floor(hy) + 1; row++) {
      for (let column = Math.floor(hx) - 1; column <= Math.floor(hx) + 1; column++) {
        const at = sodAt(garden, column + 0.5, row + 0.5);
        if (at < 0) continue;
        const near = Math.max(0, 1 - ((column + 0.5 - hx) ** 2 + (row + 0.5 - hy) ** 2) / 1.3);
        const sod = sods[at];
        sod.vx += (dx / steps) * near * 34;
        sod.vy += (dy / steps) * near * 34;
      }
    }
  }
  // Every second sod that it combs is heard.
  if ((Math.floor(2 * hand.x) !== Math.floor(2 * x) || Math.floor(2 * hand.y) !== Math.floor(2 * y)) && sodAt(garden, x, y) >= 0)
    garden.events.push({ what: 'comb', cell: sodAt(garden, x, y) });
  hand.x = x;
  hand.y = y;
  hand.px += dx;
  hand.py += dy;
  const sod = sods[hand.sod];
  if (!sod || hand.spent || sod.goes || sod.rolled >= 1) return;
  const push = Math.max(Math.abs(hand.px), Math.abs(hand.py));
  if (push < 0.1) return;
  if (sod.planted) {
    if (sod.shake < 0.2) garden.events.push({ what: 'held', cell: hand.sod });
    sod.shake = 1;
    return;
  }
  if (sod.rolled < 0.12) sod.way = Math.abs(hand.px) > Math.abs(hand.py) ? (hand.px > 0 ? 1 : 3) : hand.py > 0 ? 2 : 0;
  const along = hand.px * WAYS[sod.way][0] + hand.py * WAYS[sod.way][1];
  sod.rolled = clamp(0.9 * (along - 0.06), 0, 0.9);
  if (sod.rolled > ENOUGH) {
    sod.goes = true;
    hand.spent = true;
    garden.events.push({ what: 'open', cell: hand.sod });
  }
}

/** A sod that is only tapped rolls up as well; a number says what it sees. */
export function leaveGrass(garden: Garden, id: number) {
  'worklet';
  const { hand, sods, events } = garden;
  if (hand?.id !== id) return;
  garden.hand = undefined;
  const { hive } = garden;
  if (hand.sod < 0 && Math.abs(hand.x - hive.x) < 1.4 && hand.y > -3 && hand.y < 0) events.push({ what: 'hum', cell: 0 });
  const sod = sods[hand.sod];
  if (!sod || hand.spent || Math.max(Math.abs(hand.px), Math.abs(hand.py)) > 0.2) return;
  if (sod.rolled >= 1) events.push({ what: 'ask', cell: hand.sod });
  else if (sod.planted) {
    sod.shake = 1;
    events.push({ what: 'held', cell: hand.sod });
  } else if (!sod.goes) events.push({ what: 'open', cell: hand.sod });
}

/** Seconds for which a stone shows how far it looks. */
export const LOOKS_FOR = 1.6;
/** Of stones that come to light together, only so many show it: one after the other. */
const AT_ONCE = 2;

/** Stones with arrows look straight ahead, and one sees how far. */
function lookAhead(garden: Garden, cells: readonly number[], after: number) {
  'worklet';
  const { crosses, numbers, done } = garden.view;
  garden.looks = [];
  if (done) return;
  for (const cell of cells) {
    if (garden.looks.length === AT_ONCE) return;
    if (crosses.includes(cell) && numbers[cell] > 0) garden.looks.push({ cell, age: -after - 0.9 * LOOKS_FOR * garden.looks.length });
  }
}

/** Sods that a number counts bow to it. */
export function rustle(garden: Garden, cells: readonly number[], from: number) {
  'worklet';
  garden.idle = 0;
  lookAhead(garden, [from], 0);
  if (garden.still) return;
  const { columns, sods } = garden;
  for (const cell of cells) {
    const [dx, dy] = [(cell % columns) - (from % columns), Math.floor(cell / columns) - Math.floor(from / columns)];
    const far = Math.sqrt(dx * dx + dy * dy);
    sods[cell].vx -= (9 * dx) / far;
    sods[cell].vy -= (9 * dy) / far;
    if (sods[cell].planted) sods[cell].shake = 0.6;
  }
}

/** An empty meadow rolls itself up, away from where it was opened. */
export function rollUp(garden: Garden, cells: readonly number[], from: number) {
  'worklet';
  const { sods, columns } = garden;
  const [x, y] = [from % columns, Math.floor(from / columns)];
  if (cells.length > 1) garden.events.push({ what: 'roll', cell: cells.length });
  for (const cell of cells) {
    const sod = sods[cell];
    if (sod.goes || sod.rolled >= 1) continue;
    const [dx, dy] = [(cell % columns) - x, Math.floor(cell / columns) - y];
    sod.goes = true;
    sod.way = Math.abs(dx) > Math.abs(dy) ? (dx > 0 ? 1 : 3) : dy > 0 ? 2 : 0;
    sod.wait = 0.085 * Math.sqrt(dx * dx + dy * dy);
  }
}

const flagsBeside = ({ sods, columns }: Garden, cell: number) => {
  'worklet';
  const beside: number[] = [];
  if (cell % columns > 0 && sods[cell - 1].planted) beside.push(cell - 1);
  if (cell % columns < columns - 1 && sods[cell + 1].planted) beside.push(cell + 1);
  if (sods[cell - columns]?.planted) beside.push(cell - columns);
  if (sods[cell + columns]?.planted) beside.push(cell + columns);
  return beside;
};

/** The one flag beside this one, where bees sleep two and two: a third would be one too many. */
export function partnerOf(garden: Garden, cell: number) {
  'worklet';
  if (garden.view.kind !== 'pairs' || garden.rising || !garden.sods[cell].planted) return -1;
  const beside = flagsBeside(garden, cell);
  return beside.length === 1 && flagsBeside(garden, beside[0]).length === 1 ? beside[0] : -1;
}

export function setFlag(garden: Garden, cell: number, planted: boolean) {
  'worklet';
  const sod = garden.sods[cell];
  if (sod.planted === planted || sod.rolled > 0) return;
  sod.planted = planted;
  if (planted) sod.shake = 0.7;
  garden.events.push({ what: planted ? 'plant' : 'pull', cell });
  if (planted && partnerOf(garden, cell) >= 0) garden.events.push({ what: 'paired', cell });
}

/** She flies a round, gives you a look, and lies down again in plain sight. */
export function wakeBee(garden: Garden, cell: number) {
  'worklet';
  garden.bees.push(newBee(garden, cell, garden.still ? 'asleep' : 'round', 0.3));
  garden.events.push({ what: 'wake', cell });
}

/** It is morning: the last sods roll up, and each bee flies home with the flag that stood above her. */
export function letMorningCome(garden: Garden, cells: readonly number[]) {
  'worklet';
  garden.rising = true;
  garden.hand = undefined;
  garden.honey = -1;
  garden.events.push({ what: 'morning', cell: -1 });
  cells.forEach((cell, n) => {
    // The first ones take their time; then it is a swarm.
    const wait = 0.9 + 1.9 * (n / cells.length) ** 0.7;
    const there = garden.bees.find((bee) => bee.cell === cell);
    if (garden.still) {
      // Without motion all are at home at once, and their flags with them.
      garden.sods[cell].rolled = 1;
      if (there) there.mood = 'in';
      else {
        garden.bees.push(newBee(garden, cell, 'in'));
        garden.home++;
      }
      return;
    }
    if (there) {
      there.mood = 'waking';
      there.age = 0;
      there.wait = wait;
      return;
    }
    const sod = garden.sods[cell];
    if (!sod.planted) setFlag(garden, cell, true);
    sod.goes = true;
    sod.wait = wait - 0.35;
    sod.way = n % 2 ? 1 : 3;
    const bee = newBee(garden, cell, 'waking', wait);
    bee.flag = true;
    garden.bees.push(bee);
  });
}

/** Takes over what a move has changed; `from` is where it was made. */
export function take(garden: Garden, view: View, from: number) {
  'worklet';
  const { sods, still } = garden;
  const opened: number[] = [];
  garden.idle = 0;
  for (let cell = 0; cell < sods.length; cell++) {
    const sod = sods[cell];
    const open = view.open[cell];
    if (open && !garden.view.open[cell]) {
      opened.push(cell);
      if (still) sod.rolled = 1;
      if (view.numbers[cell] < 0) wakeBee(garden, cell);
    } else if (!open && (sod.rolled > 0 || sod.goes)) {
      // Taken back: it unrolls again.
      sod.goes = false;
      sod.wait = 0;
      sod.rolled = still ? 0 : Math.min(0.95, sod.rolled);
      garden.bees = garden.bees.filter((bee) => bee.cell !== cell);
    }
    if (sod.planted !== view.flags[cell]) setFlag(garden, cell, view.flags[cell]);
  }
  garden.view = view;
  if (!still) rollUp(garden, opened, from);
  lookAhead(garden, opened, still ? 0 : 0.5);
  if (!view.done || garden.rising) return;
  const sleepers: number[] = [];
  for (let cell = 0; cell < sods.length; cell++) if (view.numbers[cell] < 0) sleepers.push(cell);
  letMorningCome(garden, sleepers);
}

export function light(garden: Garden, numbers: readonly number[], sods: readonly number[]) {
  'worklet';
  garden.idle = 0;
  garden.lit = { numbers, sods, age: 0 };
}

function stepBee(garden: Garden, bee: Bee, dt: number) {
  'worklet';
  if (bee.wait > 0) {
    bee.wait -= dt;
    return;
  }
  bee.age += dt;
  if (bee.mood === 'home' || bee.mood === 'in') bee.flower = Math.min(1, bee.flower + 0.9 * dt);
  const { columns, hive } = garden;
  const [x0, y0] = [(bee.cell % columns) + 0.5, Math.floor(bee.cell / columns) + 0.5];
  const { age } = bee;
  const old = bee.x;
  const turn = (mood: Mood) => {
    bee.mood = mood;
    bee.age = 0;
  };
  if (bee.mood === 'round') {
    const t = Math.min(1, age / 2.1);
    const angle = 2 * Math.PI * t * t * (3 - 2 * t);
    const side = x0 > columns / 2 ? -1 : 1;
    bee.x = x0 + side * 1.5 * Math.sin(angle) * (1 - 0.3 * Math.cos(angle));
    bee.y = y0 - 0.75 * (1 - Math.cos(angle));
    bee.z = 0.75 * Math.min(1, 3.4 * t) + 0.07 * Math.sin(11 * age);
    if (t === 1) turn('look');
  } else if (bee.mood === 'look') {
    bee.z = 0.75 + 0.05 * Math.sin(8 * age);
    if (age > 0.9) turn('down');
  } else if (bee.mood === 'down') {
    const t = Math.min(1, age / 0.6);
    bee.z = 0.75 * (1 - t) ** 1.6;
    if (t === 1) {
      turn('asleep');
      garden.events.push({ what: 'rest', cell: bee.cell });
    }
  } else if (bee.mood === 'waking') {
    bee.z = age < 0.55 ? 0 : 0.8 * (age - 0.55);
    if (age > 0.9) turn('home');
  } else if (bee.mood === 'home') {
    const far = Math.sqrt((hive.x - x0) ** 2 + (hive.y - y0) ** 2);
    const t = Math.min(1, age / (0.9 + 0.16 * far));
    const way = t * t * (3 - 2 * t);
    const sway = Math.sin(Math.PI * way);
    bee.x = x0 + (hive.x - x0) * way + sway * (0.9 * Math.sin(5 * way + bee.cell) + 0.5 * (hash01(bee.cell) - 0.5));
    bee.y = y0 + (hive.y - y0) * way;
    bee.z = 0.28 * (1 - way) + 0.9 * sway + 0.06 * Math.sin(9 * age) * sway;
    if (t === 1) {
      turn('in');
      if (bee.flag) garden.home++;
      garden.events.push({ what: 'home', cell: bee.cell });
    }
  }
  // Nobody flies backwards; a small sway to the side turns nobody round.
  if (Math.abs(bee.x - old) > 0.25 * dt) bee.right = bee.x > old;
  if (bee.mood === 'look' || bee.mood === 'down' || bee.mood === 'asleep') bee.right = false;
}

/** Another garden: its grass is rolled out, row by row. */
export function rollOut(garden: Garden) {
  'worklet';
  if (garden.still || garden.view.done) return;
  for (let cell = 0; cell < garden.sods.length; cell++) {
    const sod = garden.sods[cell];
    if (sod.rolled > 0) continue;
    sod.rolled = 0.99;
    sod.way = 0;
    sod.wait = 0.07 * Math.floor(cell / garden.columns) + 0.12 * hash01(cell);
  }
  garden.events.push({ what: 'roll', cell: 30 });
}

/** Seconds that a finger rests on a sod until there is a flag. */
const HOLD = 0.36;
const CALM_AFTER = 16;

function stepHand(garden: Garden, hand: NonNullable<Garden['hand']>, dt: number) {
  'worklet';
  garden.idle = 0;
  hand.age += dt;
  const sod = garden.sods[hand.sod];
  if (hand.spent || hand.age < HOLD || !sod || sod.goes || sod.rolled > 0 || Math.abs(hand.px) + Math.abs(hand.py) > 0.2) return;
  hand.spent = true;
  garden.events.push({ what: 'flag', cell: hand.sod });
}

/** When all are at home, there is honey. */
function stepHoney(garden: Garden, dt: number) {
  'worklet';
  const { honey: before, bees, events } = garden;
  if (!garden.rising || before >= HONEY) return;
  garden.idle = 0;
  if (before < 0) {
    if (bees.some(({ mood }) => mood !== 'in')) return;
    events.push({ what: 'honey', cell: -1 });
  }
  garden.honey = Math.max(0, before) + (garden.still ? HONEY : dt);
  if (garden.honey >= HONEY) events.push({ what: 'lid', cell: -1 });
}

export function resting(garden: Garden) {
  'worklet';
  return garden.idle > CALM_AFTER || (garden.still && garden.idle > 3 && !garden.hand);
}

export function stepGarden(garden: Garden, seconds: number) {
  'worklet';
  const { sods, hand } = garden;
  const dt = garden.hurries && garden.honey < HONEY ? 2.2 * seconds : seconds;
  garden.idle += dt;
  garden.lit.age += dt;
  for (const look of garden.looks) look.age += dt;
  if (garden.looks.length && garden.looks[garden.looks.length - 1].age > LOOKS_FOR) garden.looks = [];
  // Flags, breath and light come to rest when nobody is there.
  if (!garden.still) garden.time += dt * (1 - smoothstep(CALM_AFTER - 4, CALM_AFTER, garden.idle));
  if (hand) stepHand(garden, hand, dt);
  if (garden.rising) garden.dawn = Math.min(1, garden.dawn + dt / 3.5);
  stepHoney(garden, dt);
  for (let cell = 0; cell < sods.length; cell++) {
    const sod = sods[cell];
    if (sod.wait > 0) sod.wait -= dt;
    else if (sod.goes && sod.rolled < 1) sod.rolled = Math.min(1, sod.rolled + dt * (1.5 + 2.4 * sod.rolled));
    else if (!sod.goes && sod.rolled > 0 && sod.rolled < 1 && hand?.sod !== cell) sod.rolled = Math.max(0, sod.rolled - 3.2 * dt);
    if (sod.rolled >= 1) continue;
    const rests = hand?.sod === cell && Math.abs(hand.px) + Math.abs(hand.py) < 0.1;
    sod.press = clamp(sod.press + (rests ? 4 : -6) * dt, 0, 1);
    // Blades stand up again, and a little too far.
    if (sod.x || sod.y || sod.vx || sod.vy) {
      sod.vx += (-150 * sod.x - 9 * sod.vx) * dt;
      sod.vy += (-150 * sod.y - 9 * sod.vy) * dt;
      sod.x = clamp(sod.x + sod.vx * dt, -1.5, 1.5);
      sod.y = clamp(sod.y + sod.vy * dt, -1.5, 1.5);
      if (Math.abs(sod.x) + Math.abs(sod.y) + 0.05 * (Math.abs(sod.vx) + Math.abs(sod.vy)) < 0.01) {
        sod.x = 0;
        sod.y = 0;
        sod.vx = 0;
        sod.vy = 0;
      }
    }
    sod.shake = Math.max(0, sod.shake - 2.2 * dt);
    sod.flag = clamp(sod.flag + (sod.planted ? 6 : -5) * dt, 0, 1);
  }
  for (const bee of garden.bees) stepBee(garden, bee, dt);
}
