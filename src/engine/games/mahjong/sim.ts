import { approach } from '@/kit/numbers/motion';
import { clamp, hash01, smoothstep } from '@/kit/numbers/random';
import { hopsBetween } from './bird';
import { type Places, placeOf, type Spot } from './places';
import { FACE, SPRING } from './sheet';

export type Tile = {
  /** Which spot of its layout it is. */
  id: number;
  kind: number;
  spot: Spot;
  /** How far it is pushed aside, up and turned, in tiles; and how fast. */
  dx: number;
  vx: number;
  lift: number;
  vl: number;
  lean: number;
  vr: number;
  how: 'lies' | 'picked' | 'pushed' | 'goes' | 'gone';
  /** Nothing lies on it, and one of its sides is open. */
  free: boolean;
  /** Whether it lies on its face; and the seconds until it turns over, once it is free. */
  hidden: boolean;
  turns: number;
  /** Frozen to the table until the first season has gone. */
  iced: boolean;
  /** How much is still there of ice that has broken: from a little over 1, so that not all go at once, to 0. */
  melts: number;
  /** Snow on it: from 2 to 1 while it falls, 1 while it lies, then less and less, as it flies off the way a hand went. */
  snow: number;
  sweptX: number;
  sweptY: number;
  /** Seconds until it comes down to the table, while it is dealt. */
  waits: number;
};

/** Two that fly together. */
type Pair = { a: Tile; b: Tile; ax: number; ay: number; bx: number; by: number; x: number; y: number; since: number; met: boolean };

export type MahjongEvent =
  /** Two alike are decided on: they fly. */
  | { what: 'pair'; a: number; b: number }
  | { what: 'slide'; speed: number }
  /** The heavy click; `left` is how many tiles there still are, of how many. */
  | { what: 'click'; left: number; of: number; snow: boolean }
  | { what: 'pick' | 'back'; tile: number }
  | { what: 'held' | 'frozen' | 'swept' | 'turns' | 'lands' | 'thaws' | 'bare' | 'over' }
  | { what: 'hop'; peeps: boolean }
  | { what: 'season'; season: number };

export type Table = {
  tiles: Tile[];
  places: Places;
  picked?: Tile;
  /** A finger on a tile: it pushes once it has gone far enough, else it was a tap. */
  hand?: { tile: Tile; finger: number; x: number; from: number; dx: number; pushes: boolean };
  /** Fingers that wipe snow off. */
  wipes: { finger: number; x: number; y: number }[];
  pairs: Pair[];
  /** Spring, summer, autumn, winter, and then snow: how many pairs of flowers and seasons were taken. `light` follows slowly. */
  season: number;
  light: number;
  /** Where a tile stood in the snow, and how long ago. */
  prints: { x: number; y: number; since: number }[];
  snow: number;
  /** Whether it goes on snowing while one plays. */
  snows: boolean;
  /** Seconds since the table is bare, or less than nothing. */
  bare: number;
  /** How many robins come then. Where nothing pairs any more, one comes before. */
  birds: number;
  stuck: number;
  /** What a hint points at, by spot. */
  points: readonly number[];
  age: number;
  /** What falls, falls for a while; then all comes to rest. */
  idle: number;
  life: number;
  /** For whoever wants no motion: pairs fade where they are, and the light changes at once. */
  still: boolean;
  events: MahjongEvent[];
};

export const SNOWS = 4;
const MEETS = 0.34;
const LEAVES = 0.62;
const GONE = 1.05;

const lies = ({ how }: Tile) => {
  'worklet';
  return how !== 'goes' && how !== 'gone';
};

/** Whether another tile lies at its left (-1) or right (1) side. */
export function besideOf({ tiles }: Table, { spot: [x, y, floor] }: Tile, side: number) {
  'worklet';
  return tiles.find((other) => lies(other) && other.spot[2] === floor && other.spot[0] === x + 2 * side && Math.abs(other.spot[1] - y) < 2);
}

export function isCovered({ tiles }: Table, { spot: [x, y, floor] }: Tile) {
  'worklet';
  return tiles.some(
    (other) => lies(other) && other.spot[2] === floor + 1 && Math.abs(other.spot[0] - x) < 2 && Math.abs(other.spot[1] - y) < 2,
  );
}

/** To be called when tiles were taken away, or laid back. */
export function findFree(table: Table) {
  'worklet';
  let pairs = 0;
  const open: number[] = [];
  for (const tile of table.tiles) {
    tile.free = lies(tile) && !tile.iced && !isCovered(table, tile) && (!besideOf(table, tile, -1) || !besideOf(table, tile, 1));
    if (!tile.free) continue;
    if (tile.hidden && !tile.turns) tile.turns = table.still ? 0.01 : 0.16 + 0.1 * (tile.id % 3);
    if (open.includes(tile.kind)) pairs++;
    open.push(tile.kind);
  }
  const stuck = !pairs && table.tiles.some(lies);
  if (stuck !== table.stuck >= 0) table.stuck = stuck ? 0 : -1;
}

type Begin = {
  kinds: readonly number[];
  lying: readonly boolean[];
  shy: boolean;
  frozen: readonly number[];
  /** It has snowed on whatever lies open. */
  snowed?: boolean;
  /** And will again. */
  snows?: boolean;
  season: number;
  birds: number;
};

export function newTable(
  spots: readonly Spot[],
  places: Places,
  { kinds, lying, shy, frozen, snowed, snows = false, season, birds }: Begin,
  still = false,
): Table {
  const tiles = spots.map(
    (spot, id): Tile => ({
      id,
      kind: kinds[id],
      spot,
      dx: 0,
      vx: 0,
      lift: 0,
      vl: 0,
      lean: 0,
      vr: 0,
      how: lying[id] ? 'lies' : 'gone',
      free: false,
      hidden: false,
      turns: 0,
      iced: season === 0 && frozen.includes(id),
      melts: 0,
      snow: 0,
      sweptX: 0,
      sweptY: 0,
      waits: 0,
    }),
  );
  // From far to near, and floor by floor: so they are drawn.
  tiles.sort((a, b) => a.spot[2] - b.spot[2] || a.spot[1] - b.spot[1] || a.spot[0] - b.spot[0]);
  const snow = season === SNOWS ? 1 : 0;
  const table: Table = {
    tiles,
    places,
    wipes: [],
    pairs: [],
    season,
    light: Math.min(3, season),
    prints: [],
    snow,
    snows,
    bare: lying.includes(true) ? -1 : LOOKED,
    birds,
    stuck: -1,
    points: [],
    age: 0,
    idle: 0,
    life: 1,
    still,
    events: [],
  };
  findFree(table);
  if (shy) for (const tile of tiles) tile.hidden = lies(tile) && !tile.free;
  if (snowed) for (const tile of tiles) tile.snow = lies(tile) && !isCovered(table, tile) ? 1 : 0;
  return table;
}

/** All tiles come down to the table, floor by floor. */
export function dealOut(table: Table) {
  if (table.still) return;
  for (const tile of table.tiles) {
    tile.waits = 0.12 + 0.34 * tile.spot[2] + 0.05 * tile.spot[1] + 0.1 * hash01(tile.id);
    tile.lift = 1.4;
  }
}

/** A robin that looks at the bare table, or at one that nobody can go on with. */
export const LOOKED = 9;

export function tileAt({ tiles, places }: Table, x: number, y: number) {
  'worklet';
  const { unit } = places;
  for (let n = tiles.length - 1; n >= 0; n--) {
    const tile = tiles[n];
    if (!lies(tile)) continue;
    const place = placeOf(places, tile.spot);
    const [dx, dy] = [(x - place.x) / unit - tile.dx, (y - place.y) / unit + tile.lift];
    if (Math.abs(dx) < 0.5 && dy > -FACE.high / 2 && dy < FACE.high / 2 + FACE.front) return tile;
  }
  return undefined;
}

/** Two alike meet in the middle, and are gone. */
function fly(table: Table, picked: Tile, tile: Tile) {
  'worklet';
  const { places, events } = table;
  const [from, to] = [placeOf(places, picked.spot), placeOf(places, tile.spot)];
  const leftFirst = from.x <= to.x;
  const [a, b] = leftFirst ? [picked, tile] : [tile, picked];
  const [pa, pb] = leftFirst ? [from, to] : [to, from];
  const half = 0.5 * places.unit;
  const x = clamp((from.x + to.x) / 2, 2.2 * half, places.area.width - 2.2 * half);
  table.pairs.push({
    a,
    b,
    ax: pa.x,
    ay: pa.y - a.lift * places.unit,
    bx: pb.x,
    by: pb.y,
    x,
    y: (from.y + to.y) / 2 - 0.5 * places.unit,
    since: 0,
    met: false,
  });
  for (const one of [a, b]) one.how = 'goes';
  table.picked = undefined;
  if (table.season === SNOWS)
    for (const { x: px, y: py } of [from, to]) table.prints.push({ x: px, y: py + 0.5 * FACE.front * places.unit, since: 0 });
  if (tile.kind >= SPRING) {
    table.season = Math.min(SNOWS, table.season + 1);
    events.push({ what: 'season', season: table.season });
    if (table.tiles.some(({ iced }) => iced)) events.push({ what: 'thaws' });
    for (const one of table.tiles) {
      if (one.iced && !table.still) one.melts = 1.2 + 0.2 * (one.id % 4);
      one.iced = false;
    }
  }
  findFree(table);
}

/** Snow comes off in one piece, and flies the way the hand went. */
function sweep({ events }: Table, tile: Tile, dx: number, dy: number) {
  'worklet';
  if (tile.snow < 1) return;
  tile.snow = 0.999;
  tile.sweptX = dx;
  tile.sweptY = dy;
  events.push({ what: 'swept' });
}

/** It snows once more when so much of the table is left. */
const SNOWY = [0.7, 0.4] as const;

function snowAgain(table: Table, left: number) {
  'worklet';
  const { tiles } = table;
  if (!SNOWY.some((share) => left <= share * tiles.length && left + 2 > share * tiles.length)) return;
  for (const tile of tiles) if (tile.how === 'lies' && !tile.snow && !isCovered(table, tile)) tile.snow = 2;
}

/** As wide as a few fingers. */
const PALM = 0.62;

/** Wipes from one point to another. */
function wipe(table: Table, fromX: number, fromY: number, x: number, y: number) {
  'worklet';
  const { tiles, places } = table;
  const [dx, dy] = [x - fromX, y - fromY];
  const far = Math.hypot(dx, dy);
  for (const tile of tiles) {
    if (tile.snow < 1 || !lies(tile)) continue;
    const place = placeOf(places, tile.spot);
    const along = far ? clamp(((place.x - fromX) * dx + (place.y - fromY) * dy) / (far * far), 0, 1) : 0;
    if (Math.hypot(fromX + along * dx - place.x, fromY + along * dy - place.y) > PALM * places.unit) continue;
    sweep(table, tile, far ? dx / far : 0, far ? dy / far : 0);
  }
}

/** Takes a tile up, or two alike away. What is held by others trembles, and so do they. */
export function tap(table: Table, tile: Tile) {
  'worklet';
  const { picked, events } = table;
  sweep(table, tile, 0, 0);
  if (!tile.free) {
    tile.vr += 4;
    for (const side of [-1, 1]) {
      const other = besideOf(table, tile, side);
      if (other) other.vx += 4 * side;
    }
    for (const other of table.tiles) {
      const [dx, dy] = [other.spot[0] - tile.spot[0], other.spot[1] - tile.spot[1]];
      if (lies(other) && other.spot[2] === tile.spot[2] + 1 && Math.abs(dx) < 2 && Math.abs(dy) < 2) other.vl += 4;
    }
    events.push({ what: tile.iced ? 'frozen' : 'held' });
    return;
  }
  if (picked === tile) {
    tile.how = 'lies';
    table.picked = undefined;
    events.push({ what: 'back', tile: tile.id });
    return;
  }
  if (!picked || picked.kind !== tile.kind) {
    if (picked) picked.how = 'lies';
    tile.how = 'picked';
    table.picked = tile;
    events.push({ what: 'pick', tile: tile.id });
    return;
  }
  events.push({ what: 'pair', a: picked.id, b: tile.id });
  fly(table, picked, tile);
}

const byId = ({ tiles }: Table, id: number) => {
  'worklet';
  return tiles.find((tile) => tile.id === id);
};

/** For whoever plays without a finger. */
export function tapTile(table: Table, id: number) {
  'worklet';
  table.idle = 0;
  const tile = byId(table, id);
  if (tile && lies(tile)) tap(table, tile);
}

/** A pair that somebody else has decided on. */
export function takePair(table: Table, a: number, b: number) {
  'worklet';
  table.idle = 0;
  const [one, other] = [byId(table, a), byId(table, b)];
  if (!one || !other || !lies(one) || !lies(other)) return; // the hand has taken them itself
  if (table.picked) table.picked.how = 'lies';
  fly(table, one, other);
}

/** What was taken comes back, from above. */
export function layBack(table: Table, lying: readonly boolean[], season: number, frozen: readonly number[]) {
  'worklet';
  table.idle = 0;
  if (table.picked) table.picked.how = 'lies';
  table.picked = undefined;
  table.hand = undefined;
  table.pairs = [];
  for (const tile of table.tiles) {
    if (!lying[tile.id] || lies(tile)) continue;
    tile.how = 'lies';
    tile.lift = table.still ? 0 : 0.7;
    tile.dx = 0;
    tile.hidden = false;
    tile.snow = 0;
  }
  for (const tile of table.tiles) {
    tile.iced = season === 0 && frozen.includes(tile.id);
    tile.melts = 0;
  }
  table.season = season;
  table.prints = [];
  table.bare = -1;
  findFree(table);
}

export function pointAt(table: Table, tiles: readonly number[]) {
  'worklet';
  table.points = tiles;
  table.idle = 0;
  for (const tile of table.tiles) if (tiles.includes(tile.id)) sweep(table, tile, 0, 0);
}

/** So many points make a push out of a tap. */
const PUSHES = 9;

export function down(table: Table, finger: number, x: number, y: number) {
  'worklet';
  table.idle = 0;
  const tile = tileAt(table, x, y);
  if (table.tiles.some((one) => one.snow === 1 && lies(one))) table.wipes.push({ finger, x, y });
  if (tile?.snow === 1) return wipe(table, x, y, x, y);
  if (table.hand) return;
  if (table.bare >= 0) table.bare = Math.max(table.bare, LOOKED); // nobody has to wait for a bird
  if (tile) table.hand = { tile, finger, x, from: tile.dx, dx: 0, pushes: false };
}

export function move(table: Table, finger: number, x: number, y: number) {
  'worklet';
  const { hand, places } = table;
  for (const one of table.wipes) {
    if (one.finger !== finger || (hand?.finger === finger && Math.hypot(x - one.x, y - one.y) < PUSHES)) continue;
    // A hand that wipes neither takes a tile up nor pushes it.
    if (hand?.finger === finger) table.hand = undefined;
    table.idle = 0;
    wipe(table, one.x, one.y, x, y);
    one.x = x;
    one.y = y;
  }
  if (!hand || hand !== table.hand || hand.finger !== finger) return;
  table.idle = 0;
  const far = x - hand.x;
  if (!hand.pushes && Math.abs(far) > PUSHES && !isCovered(table, hand.tile) && !hand.tile.iced) {
    hand.pushes = true;
    table.events.push({ what: 'slide', speed: 0.3 });
  }
  if (hand.pushes) hand.dx = far / places.unit;
}

export function up(table: Table, finger: number) {
  'worklet';
  const { hand } = table;
  table.wipes = table.wipes.filter((one) => one.finger !== finger);
  if (!hand || hand.finger !== finger) return;
  table.hand = undefined;
  if (!hand.pushes) return tap(table, hand.tile);
  table.events.push({ what: 'slide', speed: Math.min(1, Math.abs(hand.tile.dx)) });
}

/** Whether a tile that lies on its face can be seen: the one above it is pushed aside. */
export function isPeeped({ hand }: Table, { spot: [x, y, floor] }: Tile) {
  'worklet';
  if (!hand?.pushes || Math.abs(hand.tile.dx) < 0.4) return false;
  const [a, b, on] = hand.tile.spot;
  return on === floor + 1 && Math.abs(a - x) < 2 && Math.abs(b - y) < 2;
}

function stepTile(table: Table, tile: Tile, dt: number) {
  'worklet';
  const { hand, still } = table;
  const picked = tile.how === 'picked';
  if (tile.waits > 0) {
    tile.waits -= dt;
    return;
  }
  tile.melts = Math.max(0, tile.melts - dt);
  if (tile.snow < 1) tile.snow = still ? 0 : Math.max(0, tile.snow - 2.4 * dt);
  else if (tile.snow > 1) tile.snow = still ? 1 : Math.max(1, tile.snow - 0.4 * dt);
  if (tile.turns > 0) {
    const before = tile.turns;
    tile.turns = Math.max(0, tile.turns - dt);
    if (before > 0.1 && tile.turns <= 0.1 && !still) tile.vl = 4.2;
    if (!tile.turns) {
      tile.hidden = false;
      table.events.push({ what: 'turns' });
    }
  }
  if (hand?.tile === tile && hand.pushes) {
    let to = hand.from + hand.dx;
    const side = to < 0 ? -1 : 1;
    const other = besideOf(table, tile, side);
    if (other) {
      // The neighbour gives a little, for all its weight.
      to = side * 0.1 * (1 - Math.exp(-Math.abs(to) * 3));
      other.dx += (0.8 * to - other.dx) * (1 - Math.exp(-20 * dt));
      other.vx = 0;
    } else to = side * 0.92 * Math.tanh(Math.abs(to) / 0.92);
    const before = tile.dx;
    tile.dx += (to - tile.dx) * (1 - Math.exp(-24 * dt));
    tile.vx = (tile.dx - before) / dt;
  } else if (tile.dx || tile.vx) {
    tile.vx += (-210 * tile.dx - 17 * tile.vx) * dt;
    tile.dx += tile.vx * dt;
    if (Math.abs(tile.dx) + 0.05 * Math.abs(tile.vx) < 0.002) [tile.dx, tile.vx] = [0, 0];
  }
  const high = picked ? 0.2 : hand?.tile === tile ? 0.04 : 0;
  if (still) {
    tile.lift = high;
    return;
  }
  tile.vl += (260 * (high - tile.lift) - 19 * tile.vl) * dt;
  tile.lift += tile.vl * dt;
  // It is heavy: it does not hop when it is set down.
  if (tile.lift < 0) {
    if (tile.vl < -5 && tile.id % 6 === 0) table.events.push({ what: 'lands' });
    tile.lift = 0;
    tile.vl = Math.max(0, -0.18 * tile.vl);
  }
  tile.vr += (-300 * (tile.lean - clamp(0.035 * tile.vx, -0.09, 0.09)) - 15 * tile.vr) * dt;
  tile.lean += tile.vr * dt;
}

/** So many seconds after the last touch, nothing falls any more. */
const LOOKING = 25;

/** Robins hop in and look. */
function stepBirds(table: Table, seconds: number) {
  'worklet';
  const { bare, stuck, birds, events, still } = table;
  if (stuck >= 0 && stuck < LOOKED) table.stuck = Math.min(LOOKED, stuck + seconds);
  if (bare < 0 || bare >= LOOKED) return;
  table.bare = still ? LOOKED : Math.min(LOOKED, bare + seconds);
  if (hopsBetween(bare, table.bare)) events.push({ what: 'hop', peeps: hash01(bare) < 0.2 * birds });
  if (table.bare === LOOKED) events.push({ what: 'over' });
}

export function stepTable(table: Table, seconds: number) {
  'worklet';
  const { pairs, places, events, tiles } = table;
  const steps = Math.max(1, Math.round(Math.min(seconds, 0.05) * 120));
  const dt = Math.min(seconds, 0.05) / steps;
  table.idle += seconds;
  if (!table.still) table.age += seconds;
  table.life = approach(table.life, table.still || table.idle > LOOKING ? 0 : 1, seconds, 1.5);
  const most = table.still ? 3 : 0.55 * seconds;
  table.light += clamp(Math.min(3, table.season) - table.light, -most, most);
  table.snow = clamp(table.snow + (table.season === SNOWS ? 0.045 : -0.2) * seconds, 0, 1);
  stepBirds(table, seconds);
  for (const print of table.prints) print.since += seconds;
  for (let step = 0; step < steps; step++) for (const tile of tiles) if (lies(tile)) stepTile(table, tile, dt);
  for (let n = pairs.length - 1; n >= 0; n--) {
    const pair = pairs[n];
    pair.since += seconds;
    if (!pair.met && pair.since >= MEETS) {
      pair.met = true;
      // All that lies near feels it.
      for (const tile of tiles) {
        if (!lies(tile) || table.still) continue;
        const place = placeOf(places, tile.spot);
        const far = Math.hypot(place.x - pair.x, place.y - pair.y) / places.unit;
        tile.vl += 1.5 * Math.exp(-0.7 * far);
        tile.vr += (place.x < pair.x ? -1 : 1) * 1.1 * Math.exp(-0.8 * far);
      }
      const left = tiles.filter(lies).length;
      events.push({ what: 'click', left, of: tiles.length, snow: table.snow > 0.5 });
      if (table.snows) snowAgain(table, left);
    }
    if (pair.since < GONE) continue;
    pair.a.how = 'gone';
    pair.b.how = 'gone';
    pairs.splice(n, 1);
    if (tiles.some(({ how }) => how !== 'gone')) continue;
    table.bare = 0;
    events.push({ what: 'bare' });
  }
}

/** Where the two of a pair are, and how large and clear. */
export function pairAt({ places, still }: Table, { ax, ay, bx, by, x, y, since }: Pair) {
  'worklet';
  if (still) return { a: { x: ax, y: ay }, b: { x: bx, y: by }, lean: 0, size: 1, clear: smoothstep(0.7, 0.2, since), spark: 0 };
  const { unit } = places;
  // They start slowly, for they are heavy, and meet at full speed.
  const t = clamp(since / MEETS, 0, 1);
  const way = t * t * (0.4 + 0.6 * t);
  const rise = 0.7 * unit * Math.sin(Math.PI * Math.min(1, 0.62 * t));
  const after = since - MEETS;
  const recoil = after > 0 ? 0.09 * Math.exp(-14 * after) * Math.sin(46 * after) : 0;
  const leave = smoothstep(LEAVES, GONE, since);
  const half = unit * (0.487 + Math.max(0, recoil));
  const lean = 0.16 * (1 - way) * Math.sin(Math.PI * t) + 0.5 * recoil;
  return {
    a: { x: ax + (x - half - ax) * way, y: ay + (y - ay) * way - rise - 0.5 * unit * leave },
    b: { x: bx + (x + half - bx) * way, y: by + (y - by) * way - rise - 0.5 * unit * leave },
    lean,
    size: 1 + 0.16 * smoothstep(0, MEETS, since) + 0.1 * leave,
    clear: 1 - leave,
    spark: after > 0 ? Math.exp(-9 * after) : 0,
  };
}

export function resting({ hand, pairs, tiles, season, light, snow, life, bare, stuck, still }: Table) {
  'worklet';
  if (hand?.pushes || pairs.length || light !== Math.min(3, season) || (season === SNOWS ? snow < 1 : snow > 0)) return false;
  if ((bare >= 0 && bare < LOOKED) || (stuck >= 0 && stuck < LOOKED && !still)) return false;
  return (
    life === 0 &&
    tiles.every(
      ({ how, dx, vl, vr, waits, turns, melts, snow }) =>
        how === 'gone' || (!dx && !waits && !turns && !melts && snow % 1 === 0 && Math.abs(vl) + Math.abs(vr) < 0.01),
    )
  );
}
