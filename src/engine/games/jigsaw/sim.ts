import { approach, towards } from '@/kit/numbers/motion';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { type Cat, type CatEvent, comeBack, leave, newCat, RISES, scratch, stepCat } from './cat';
import { type Cut, sizeOf } from './cut';
import { HEAPED, type Places } from './places';

/** Pieces that hold together. `x` and `y` are where the middle of them lies on the table, `mx` and `my` where it is in the picture. */
export type Clump = {
  pieces: number[];
  mx: number;
  my: number;
  x: number;
  y: number;
  vx: number;
  vy: number;
  turn: number;
  spin: number;
  /** Above the table, in points. */
  lift: number;
  fall: number;
  /** In the tray for good. */
  home: boolean;
  /** How it lies there, in radians: a tap turns it on by a quarter. */
  aim: number;
  /** On its face: a tap turns it over. */
  down: boolean;
};

export type JigsawEvent =
  /** Dry cardboard; `size` is how many hold together now. */
  | { what: 'click'; size: number; speed: number }
  | { what: 'lift' }
  | { what: 'drop'; speed: number }
  | { what: 'bump'; speed: number }
  | { what: 'turn' | 'over' | 'shaken' | 'framed' }
  /** What a hand has put together; the tray is -1. */
  | { what: 'join'; piece: number; to: number }
  /** Where all that is loose has come to lie. */
  | { what: 'lies'; loose: number[] }
  | CatEvent;

export type Jigsaw = {
  cut: Cut;
  places: Places;
  /** The last lies on top. */
  clumps: Clump[];
  /** `x` and `y` are the finger's; `toX` and `toY` is where it leads the middle of the clump, which comes a little later. */
  held?: {
    clump: Clump;
    finger: number;
    downX: number;
    downY: number;
    seconds: number;
    gx: number;
    gy: number;
    x: number;
    y: number;
    toX: number;
    toY: number;
    vx: number;
    vy: number;
  };
  /** A click runs through all that holds: where it began, and how long ago. */
  jolts: { x: number; y: number; since: number; strength: number }[];
  /** What was thrown last: it shoves the others. */
  thrown?: Clump;
  /** Pieces that are still in the box: there is no room for all of them. */
  box: number[];
  turned: boolean;
  /** Some evenings the cat would rather play than lie on it. */
  playful: boolean;
  /** She comes when few are left, lies down on one of them, and that one is `kept`. */
  cat?: Cat;
  kept?: number;
  /** What a hint shows: a piece, and where it belongs. */
  points?: { piece: number; place?: number };
  /** The picture shines through the felt: for so many seconds, as long as this finger rests on the tray, and how much of it is seen. */
  shown: number;
  looker?: number;
  glimpse: number;
  /** Seconds since the frame is closed. */
  framed: number;
  /** Something has moved since it was last told where all lies. */
  stirred: boolean;
  idle: number;
  life: number;
  /** Seconds since the picture is whole. */
  whole: number;
  age: number;
  /** For whoever wants no motion: nothing jolts, and the rain stands on the window. */
  still: boolean;
  events: JigsawEvent[];
};

/** Three millimetres. */
const SNAP = 19;
/** A piece hangs so far above the finger, or the thumb would hide it. */
const HANGS = 46;
const GRAVITY = 2600;

export function middleOf(cut: Cut, piece: number) {
  'worklet';
  const { wide, high } = sizeOf(cut);
  return { x: ((piece % cut.columns) + 0.5) * wide, y: (Math.floor(piece / cut.columns) + 0.5) * high };
}

/** How large a clump is seen at its place. */
export function scaleOf({ y, home, lift }: Clump, { heap }: Places) {
  'worklet';
  if (home) return 1;
  return lerp(1, HEAPED, smoothstep(heap - 46, heap + 24, y)) * (1 + 0.0014 * lift);
}

function newClump(cut: Cut, piece: number): Clump {
  'worklet';
  const { x, y } = middleOf(cut, piece);
  return { pieces: [piece], mx: x, my: y, x: 0, y: 0, vx: 0, vy: 0, turn: 0, spin: 0, lift: 0, fall: 0, home: false, aim: 0, down: false };
}

/** So many are on the table at once. */
const MOST = 20;

/** Edges come out of the box first, then the land from below, and the wide sky at last. */
function orderOf({ columns, rows, seed }: Cut) {
  'worklet';
  const rank = (piece: number) => {
    const [column, row] = [piece % columns, Math.floor(piece / columns)];
    const edge = !column || !row || column === columns - 1 || row === rows - 1;
    return (edge ? 0 : 100 + 10 * (rows - row)) + 12 * hash01(piece + 3.1 * seed);
  };
  return Array.from({ length: columns * rows }, (_, piece) => piece).sort((a, b) => rank(a) - rank(b));
}

/** Puts a piece from the box onto the table, where fewest lie. */
function deal(world: Jigsaw, clump: Clump, twist: { turned: boolean; faces: boolean }) {
  'worklet';
  const { cut, places, clumps } = world;
  const { wide, high } = sizeOf(cut);
  const edge = 0.5 * HEAPED * Math.max(wide, high) + 6;
  const [piece] = clump.pieces;
  let best = -1;
  for (let n = 0; n < 9; n++) {
    const x = lerp(edge, places.area.width - edge, hash01(piece + 0.37 * n + cut.seed));
    const y = lerp(places.heap + 0.8 * edge, places.floor - edge, hash01(piece + 0.71 * n + 2 * cut.seed));
    let free = 1e6;
    for (const other of clumps) if (!other.home && other !== clump) free = Math.min(free, Math.hypot(other.x - x, other.y - y));
    if (free <= best) continue;
    best = free;
    clump.x = x;
    clump.y = y;
  }
  clump.down = twist.faces && hash01(piece + 5 * cut.seed) < 0.5;
  clump.aim = twist.turned ? 0.5 * Math.PI * Math.floor(4 * hash01(piece + 7 * cut.seed)) : 0;
  clump.turn = clump.aim + 0.4 * (hash01(piece + 5.3) - 0.5);
}

/** A clump of several pieces, of which the first one says where it lies. */
function clumpOf(cut: Cut, pieces: readonly number[]) {
  'worklet';
  const clump = newClump(cut, Math.min(...pieces));
  clump.pieces = [...pieces].sort((a, b) => a - b);
  return clump;
}

/** So many seconds the picture is seen before the first piece lies, and again when the frame is closed. */
const FIRST_LOOK = 4;
const FRAMED_LOOK = 5;

type Lying = { clumps: readonly number[]; loose: readonly number[]; twist: string };

/** `clumps` names for each piece the clump that it belongs to, -1 for the tray. */
export function newJigsaw(cut: Cut, places: Places, { clumps, loose, twist }: Lying, still = false): Jigsaw {
  const world: Jigsaw = {
    cut,
    places,
    clumps: [],
    jolts: [],
    box: [],
    turned: twist === 'turned',
    playful: twist === 'faces',
    shown: clumps.some((clump) => clump < 0) ? 0 : FIRST_LOOK,
    glimpse: 0,
    framed: -1,
    stirred: false,
    idle: 0,
    life: 1,
    whole: -1,
    age: 0,
    still,
    events: [],
  };
  layAll(world, clumps, loose, twist);
  if (clumps.every((clump) => clump < 0)) {
    world.whole = 10;
    world.cat = newCat(0.5 * places.area.width, lerp(places.heap, places.floor, 0.72), 0.8);
  }
  return world;
}

/** Lays everything as it was left. */
export function layAll(world: Jigsaw, clumps: readonly number[], loose: readonly number[], twist: string) {
  'worklet';
  const { cut, places } = world;
  const how = { turned: twist === 'turned', faces: twist === 'faces' };
  world.clumps = [];
  world.held = undefined;
  world.box = [];
  const laid = clumps.flatMap((clump, piece) => (clump < 0 ? [piece] : []));
  if (laid.length) {
    const home = clumpOf(cut, laid);
    home.home = true;
    home.x = places.x + home.mx;
    home.y = places.y + home.my;
    world.clumps.push(home);
  }
  for (const piece of orderOf(cut)) {
    if (clumps[piece] !== piece) continue;
    const clump = clumpOf(
      cut,
      clumps.flatMap((name, one) => (name === piece ? [one] : [])),
    );
    let known = -1;
    for (let n = 0; n < loose.length; n += 5) if (loose[n] === piece) known = n;
    if (known < 0 && clump.pieces.length === 1 && world.clumps.length > MOST) {
      world.box.push(piece);
      continue;
    }
    deal(world, clump, clump.pieces.length > 1 ? { turned: false, faces: false } : how);
    if (known >= 0) {
      clump.x = loose[known + 1] * places.area.width;
      clump.y = loose[known + 2] * places.area.height;
      clump.aim = 0.5 * Math.PI * loose[known + 3];
      clump.turn = clump.aim + 0.12 * (hash01(piece) - 0.5);
      clump.down = loose[known + 4] === 1;
    }
    world.clumps.push(clump);
  }
}

/** Where all that is loose lies, to be kept. */
function looseOf({ clumps, cut, places }: Jigsaw) {
  'worklet';
  const loose: number[] = [];
  const short = (value: number) => Math.round(1000 * value) / 1000;
  for (const clump of clumps) {
    if (clump.home) continue;
    const [first] = clump.pieces;
    const middle = middleOf(cut, first);
    const scale = scaleOf(clump, places);
    const [dx, dy] = [(middle.x - clump.mx) * scale, (middle.y - clump.my) * scale];
    const [c, s] = [Math.cos(clump.turn), Math.sin(clump.turn)];
    const quarter = Math.round(clump.aim / (0.5 * Math.PI)) % 4;
    loose.push(
      first,
      short((clump.x + dx * c - dy * s) / places.area.width),
      short((clump.y + dx * s + dy * c) / places.area.height),
      quarter,
      clump.down ? 1 : 0,
    );
  }
  return loose;
}

/** The topmost clump at a place. */
export function clumpAt({ clumps, cut, places, kept }: Jigsaw, x: number, y: number): Clump | undefined {
  'worklet';
  const { wide, high } = sizeOf(cut);
  for (let n = clumps.length - 1; n >= 0; n--) {
    const clump = clumps[n];
    if (clump.home || clump.pieces[0] === kept) continue;
    const scale = scaleOf(clump, places);
    const [dx, dy] = [(x - clump.x) / scale, (y - clump.y) / scale];
    const [c, s] = [Math.cos(clump.turn), Math.sin(clump.turn)];
    const [px, py] = [clump.mx + dx * c + dy * s, clump.my - dx * s + dy * c];
    for (const piece of clump.pieces) {
      const middle = middleOf(cut, piece);
      if (Math.abs(px - middle.x) < 0.5 * wide + 5 && Math.abs(py - middle.y) < 0.5 * high + 5) return clump;
    }
  }
  return undefined;
}

const onTray = ({ x: left, y: top, width, height }: Places, x: number, y: number) => {
  'worklet';
  return x > left && x < left + width && y > top && y < top + height;
};

/** Touch a piece: it comes up. Touch the cat, and it is hers. Rest on the tray, and it shows what belongs there. */
export function grab(world: Jigsaw, finger: number, x: number, y: number) {
  'worklet';
  world.idle = 0;
  const { cat } = world;
  if (cat && cat.up < 0 && scratch(cat, x, y)) return;
  const clump = world.held ? undefined : clumpAt(world, x, y);
  if (!clump) {
    if (world.held?.finger !== finger && onTray(world.places, x, y)) world.looker = finger;
    return;
  }
  world.clumps.splice(world.clumps.indexOf(clump), 1);
  world.clumps.push(clump);
  const hand = { finger, downX: x, downY: y, seconds: 0 };
  world.held = { clump, ...hand, gx: clump.x - x, gy: clump.y - y, x, y, toX: clump.x, toY: clump.y, vx: 0, vy: 0 };
  world.events.push({ what: 'lift' });
}

export function dragTo(world: Jigsaw, finger: number, x: number, y: number) {
  'worklet';
  const { held, cat } = world;
  world.idle = 0;
  if (held?.finger === finger) {
    held.x = x;
    held.y = y;
  } else if (cat?.finger !== undefined) scratch(cat, x, y);
}

const besides = (cut: Cut, a: number, b: number) => {
  'worklet';
  const [dx, dy] = [Math.abs((a % cut.columns) - (b % cut.columns)), Math.abs(Math.floor(a / cut.columns) - Math.floor(b / cut.columns))];
  return dx + dy === 1;
};

const atEdge = ({ columns, rows }: Cut, piece: number) => {
  'worklet';
  const [column, row] = [piece % columns, Math.floor(piece / columns)];
  return !column || !row || column === columns - 1 || row === rows - 1;
};

const edgesOf = ({ columns, rows }: Cut) => {
  'worklet';
  return 2 * (columns + rows) - 4;
};

/** How far a clump is from holding to another one, or to the tray: where it should go, and with whom it would be. */
function bond(world: Jigsaw, clump: Clump) {
  'worklet';
  const { cut, places, clumps, kept } = world;
  let best: { x: number; y: number; far: number; to?: Clump } | undefined;
  if (clump.down || Math.abs(Math.sin(0.5 * clump.aim)) > 0.1) return undefined;
  const take = (x: number, y: number, to?: Clump) => {
    const far = Math.hypot(x - clump.x, y - clump.y);
    if (far < SNAP && (!best || far < best.far)) best = { x, y, far, to };
  };
  const [homeX, homeY] = [places.x + clump.mx, places.y + clump.my];
  if (Math.hypot(homeX - clump.x, homeY - clump.y) < SNAP && clump.pieces.some((piece) => atEdge(cut, piece))) take(homeX, homeY);
  for (const other of clumps) {
    if (other === clump || other.lift > 1 || other.pieces[0] === kept || other.down) continue;
    if (Math.abs(Math.sin(0.5 * other.aim)) > 0.1) continue;
    const scale = scaleOf(other, places);
    const [dx, dy] = [(clump.mx - other.mx) * scale, (clump.my - other.my) * scale];
    const [c, s] = [Math.cos(other.turn), Math.sin(other.turn)];
    const [x, y] = [other.x + dx * c - dy * s, other.y + dx * s + dy * c];
    if (Math.hypot(x - clump.x, y - clump.y) > SNAP) continue;
    if (clump.pieces.some((a) => other.pieces.some((b) => besides(cut, a, b)))) take(x, y, other);
  }
  return best;
}

/** Two that belong together become one. */
function join(world: Jigsaw, clump: Clump, to: Clump | undefined, speed: number) {
  'worklet';
  const { cut, places, clumps } = world;
  const [x, y] = [clump.x, clump.y];
  world.events.push({ what: 'join', piece: clump.pieces[0], to: to && !to.home ? to.pieces[0] : -1 });
  world.stirred = true;
  if (to) {
    to.pieces.push(...clump.pieces);
    // In a row, so that each covers the thickness of the one before.
    to.pieces.sort((a, b) => a - b);
    clumps.splice(clumps.indexOf(clump), 1);
  } else {
    clump.home = true;
    const tray = clumps.find((other) => other !== clump && other.home);
    if (tray) {
      tray.pieces.push(...clump.pieces);
      tray.pieces.sort((a, b) => a - b);
      clumps.splice(clumps.indexOf(clump), 1);
    } else {
      [clump.x, clump.y, clump.turn] = [places.x + clump.mx, places.y + clump.my, 0];
      clumps.splice(clumps.indexOf(clump), 1);
      clumps.unshift(clump);
    }
  }
  const size = (to ?? clumps[0]).pieces.length;
  if (!world.still) world.jolts.push({ x, y, since: 0, strength: clamp(speed / 500, 0.5, 1.2) });
  world.events.push({ what: 'click', size, speed });
  const laid = clumps[0].home ? clumps[0].pieces : [];
  if (laid.length === cut.columns * cut.rows) world.whole = 0;
  else if (clump.pieces.some((piece) => atEdge(cut, piece)) && laid.filter((piece) => atEdge(cut, piece)).length === edgesOf(cut)) {
    world.framed = 0;
    world.shown = FRAMED_LOOK;
    world.events.push({ what: 'framed' });
  }
  while (world.box.length && clumps.filter(({ home }) => !home).length < MOST - 4) {
    const next = newClump(cut, world.box.shift() as number);
    deal(world, next, { turned: world.turned, faces: false });
    next.lift = 60 + 14 * (world.box.length % 5);
    clumps.push(next);
  }
}

/** A piece that somebody else has decided on: it goes to its place in the tray. */
export function layPiece(world: Jigsaw, piece: number) {
  'worklet';
  world.idle = 0;
  world.box = world.box.filter((one) => one !== piece);
  const clump = world.clumps.find(({ pieces }) => pieces.includes(piece)) ?? newClump(world.cut, piece);
  if (clump.home) return; // the hand has laid it itself
  if (world.held?.clump === clump) world.held = undefined;
  if (!world.clumps.includes(clump)) world.clumps.push(clump);
  if (world.kept === clump.pieces[0]) world.kept = undefined;
  const { places } = world;
  [clump.x, clump.y, clump.turn, clump.aim, clump.down, clump.lift] = [places.x + clump.mx, places.y + clump.my, 0, 0, false, 0];
  [clump.vx, clump.vy, clump.spin] = [0, 0, 0];
  join(
    world,
    clump,
    world.clumps.find(({ home }) => home),
    300,
  );
}

export function pointAt(world: Jigsaw, piece: number, place: number) {
  'worklet';
  world.idle = 0;
  world.points = piece < 0 ? undefined : { piece, place: place < 0 ? undefined : place };
}

/** Turns a piece over, or on by a quarter: it hops for it. */
export function tapPiece(world: Jigsaw, clump: Clump) {
  'worklet';
  clump.vx = 0;
  clump.vy = 0;
  if (clump.pieces.length > 1 || (!clump.down && !world.turned)) return;
  if (clump.down) clump.down = false;
  else {
    clump.aim += 0.5 * Math.PI;
    if (clump.aim > 6.2) {
      clump.aim -= 2 * Math.PI;
      clump.turn -= 2 * Math.PI;
    }
  }
  clump.lift = Math.max(1, clump.lift);
  clump.fall = world.still ? 0 : 380;
  if (world.still) clump.turn = clump.aim;
  world.events.push({ what: 'turn' });
}

/** Lets it fall; thrown, it slides on. */
function drop(world: Jigsaw, { clump, vx, vy, toX, toY }: NonNullable<Jigsaw['held']>) {
  'worklet';
  clump.fall = 0;
  // A quick hand was right too, and so is one that aims with the fingertip: the piece still gets to where it was led.
  for (const y of [toY, toY + HANGS]) {
    const found = bond(world, { ...clump, x: toX, y });
    if (!found) continue;
    clump.vx = 11 * (found.x - clump.x);
    clump.vy = 11 * (found.y - clump.y);
    return;
  }
  const fast = Math.hypot(vx, vy);
  const share = fast > 260 ? Math.min(1, 900 / fast) : 0;
  world.thrown = share ? clump : undefined;
  clump.vx = vx * share;
  clump.vy = vy * share;
}

export function letGo(world: Jigsaw, finger: number) {
  'worklet';
  const { held, cat } = world;
  if (world.looker === finger) world.looker = undefined;
  if (held?.finger !== finger) {
    if (cat) leave(cat);
    return;
  }
  world.held = undefined;
  world.stirred = true;
  if (held.seconds < 0.35 && Math.hypot(held.x - held.downX, held.y - held.downY) < 9) tapPiece(world, held.clump);
  else drop(world, held);
  // Whoever leaves before it lies still finds it where the hand has left it.
  world.events.push({ what: 'lies', loose: looseOf(world) });
}

/** Shake the phone: all that is loose hops, and the edges come to the top. */
export function shake(world: Jigsaw) {
  'worklet';
  const { clumps, cut, kept } = world;
  if (world.still) return;
  world.idle = 0;
  world.stirred = true;
  world.events.push({ what: 'shaken' });
  const loose = (clump: Clump) => !clump.home && clump !== world.held?.clump && clump.pieces[0] !== kept;
  clumps.forEach((clump, n) => {
    if (!loose(clump)) return;
    clump.fall = 330 + 260 * hash01(n + world.age);
    clump.lift = 1;
    clump.vx = 360 * (hash01(n + 0.4 + world.age) - 0.5);
    clump.vy = 260 * (hash01(n + 0.8 + world.age) - 0.5);
    clump.spin = 7 * (hash01(n + 0.1 + world.age) - 0.5);
  });
  const rank = (clump: Clump) => (clump.home ? 0 : clump.pieces.some((piece) => atEdge(cut, piece)) ? 2 : 1);
  clumps.sort((a, b) => rank(a) - rank(b));
}

/** Above everything so high does a piece of a clump stand now, for the jolt that runs through it. */
export function joltAt({ jolts }: Jigsaw, x: number, y: number) {
  'worklet';
  let high = 0;
  for (const jolt of jolts) {
    const far = Math.hypot(x - jolt.x, y - jolt.y);
    const t = jolt.since - far / 900;
    if (t > 0 && t < 0.4) high += jolt.strength * Math.exp(-11 * t - far / 170) * Math.sin(24 * t);
  }
  return high;
}

function carry(world: Jigsaw, dt: number) {
  'worklet';
  const held = world.held;
  if (!held) return;
  const { clump } = held;
  const follow = 1 - Math.exp(-26 * dt);
  clump.lift += (30 - clump.lift) * (1 - Math.exp(-14 * dt));
  const grown = smoothstep(0, 26, clump.lift);
  const [oldX, oldY] = [clump.x, clump.y];
  let x = held.x + held.gx * (1 - 0.6 * grown);
  let y = held.y + held.gy * (1 - 0.6 * grown) - HANGS * grown;
  // What belongs there draws it a little.
  const pull = bond(world, { ...clump, x, y });
  if (pull) {
    const share = 0.6 * smoothstep(SNAP, 3, pull.far);
    x += (pull.x - x) * share;
    y += (pull.y - y) * share;
  }
  held.toX = x;
  held.toY = y;
  clump.x += (x - clump.x) * follow;
  clump.y += (y - clump.y) * follow;
  const calm = 1 - Math.exp(-18 * dt);
  held.vx += ((clump.x - oldX) / dt - held.vx) * calm;
  held.vy += ((clump.y - oldY) / dt - held.vy) * calm;
  // It hangs from the fingers and trails behind them.
  held.seconds += dt;
  const aim = clump.aim + (world.still ? 0 : clamp(0.00042 * held.vx, -0.34, 0.34));
  clump.spin += (150 * (aim - clump.turn) - 15 * clump.spin) * dt;
  clump.turn += clump.spin * dt;
}

function drift(clump: Clump, dt: number, drag: number) {
  'worklet';
  clump.x += clump.vx * dt;
  clump.y += clump.vy * dt;
  clump.turn += clump.spin * dt;
  const left = Math.exp(-drag * dt);
  clump.vx *= left;
  clump.vy *= left;
  clump.spin *= left;
  if (Math.abs(clump.vx) + Math.abs(clump.vy) < 3) [clump.vx, clump.vy] = [0, 0];
  if (Math.abs(clump.spin) < 0.03) clump.spin = 0;
}

function slide(world: Jigsaw, clump: Clump, dt: number) {
  'worklet';
  const { places, cut } = world;
  if (clump.lift > 0) {
    clump.fall -= GRAVITY * dt;
    clump.lift += clump.fall * dt;
    const pull = clump.fall < 0 && Math.hypot(clump.vx, clump.vy) < 900 ? bond(world, clump) : undefined;
    if (pull) {
      const share = 1 - Math.exp(-34 * dt);
      clump.x += (pull.x - clump.x) * share;
      clump.y += (pull.y - clump.y) * share;
      clump.turn += ((pull.to?.turn ?? 0) - clump.turn) * share;
      clump.vx = 0;
      clump.vy = 0;
    }
    if (Math.abs(clump.aim - clump.turn) > 0.3) clump.turn += (clump.aim - clump.turn) * (1 - Math.exp(-17 * dt));
    if (clump.lift > 0) return void drift(clump, dt, 0.4);
    const speed = -clump.fall;
    clump.lift = 0;
    clump.fall = 0;
    if (pull) return void join(world, clump, pull.to, speed);
    world.stirred = true;
    world.events.push({ what: 'drop', speed });
    // It lies on others, or beside them, and not quite straight.
    clump.spin += 1.6 * (hash01(clump.x + clump.y) - 0.5) + 0.002 * clump.vx;
  }
  if (!clump.vx && !clump.vy && !clump.spin) return;
  drift(clump, dt, 7);
  // Slid to just where it belongs, it need not be picked up again.
  if (!clump.vx && !clump.vy && !clump.spin) {
    const found = bond(world, clump);
    if (found) return void join(world, clump, found.to, 200);
  }
  const { wide, high } = sizeOf(cut);
  const round = 0.5 * scaleOf(clump, places) * Math.min(wide, high);
  const [left, right, top, floor] = [round, places.area.width - round, places.y - 10 + round, places.floor - 0.6 * round];
  if (clump.x < left || clump.x > right) {
    world.events.push({ what: 'bump', speed: Math.abs(clump.vx) });
    clump.x = clamp(clump.x, left, right);
    clump.spin += 0.006 * clump.vy;
    clump.vx *= -0.35;
  }
  if (clump.y < top || clump.y > floor) {
    world.events.push({ what: 'bump', speed: Math.abs(clump.vy) });
    clump.y = clamp(clump.y, top, floor);
    clump.vy *= -0.35;
  }
  // Whatever it hits moves on with it.
  if (clump !== world.thrown || Math.hypot(clump.vx, clump.vy) < 90) return;
  for (const other of world.clumps) {
    if (other === clump || other.home || other.lift > 0 || other.pieces[0] === world.kept) continue;
    const [dx, dy] = [other.x - clump.x, other.y - clump.y];
    const far = Math.hypot(dx, dy);
    const toward = dx * clump.vx + dy * clump.vy;
    if (far > 1.5 * round || far < 1 || toward <= 0) continue;
    const push = (0.5 * toward) / far;
    other.vx += (dx / far) * push;
    other.vy += (dy / far) * push;
    other.spin += 0.01 * (dx * clump.vy - dy * clump.vx) * 0.06;
    clump.vx -= (dx / far) * push;
    clump.vy -= (dy / far) * push;
    world.events.push({ what: 'bump', speed: push });
  }
}

/** So many seconds after the last touch, drops hang still on the window. */
const LOOKING = 25;
const SETTLED = 4.9;

/** Her last step, with a paw on what lies there. */
const PATS = 2.7;

/** She sends the piece across the table, to where there is more room, and lies down as if it had not been her. */
function pat({ clumps, held, places, events }: Jigsaw, cat: Cat) {
  'worklet';
  for (const clump of clumps) {
    if (clump.home || clump === held?.clump || Math.hypot(clump.x - cat.x, clump.y - cat.y) > 90 * cat.size) continue;
    const way = cat.x < 0.5 * places.area.width ? 1 : -1;
    clump.vx = way * 7 * (0.5 * places.area.width + 30);
    clump.vy = -120;
    clump.spin = 9 * way;
    events.push({ what: 'pat' });
  }
}

/** She comes for one of the last pieces, in her own time. */
function stepGuest(world: Jigsaw, seconds: number) {
  'worklet';
  const { places, clumps, cut, events, whole } = world;
  const size = clamp(places.area.width / 470, 0.7, 1.1);
  const low = Math.min(places.floor - 8, lerp(places.heap, places.floor, 0.8));
  if (!world.cat) {
    const loose = clumps.filter(({ home }) => !home);
    const free = loose.find((clump) => clump !== world.held?.clump && clump.pieces.length === 1);
    const few = !world.box.length && loose.length <= 2 && clumps.length > loose.length && cut.columns * cut.rows > 2;
    if (whole > 1.6 || (few && free && whole < 0)) {
      world.cat = newCat(0, 0, size);
      // She lies down so that a corner of it looks out from under her.
      comeBack(
        world.cat,
        free ? clamp(free.x + 34 * size, 96 * size, places.area.width - 84 * size) : 0.5 * places.area.width,
        free ? Math.min(places.floor - 2, free.y + 12) : low,
      );
      if (world.still) world.cat.back = SETTLED;
    }
    return;
  }
  const { cat } = world;
  const before = cat.back;
  const up = cat.up;
  stepCat(cat, seconds, events);
  if (whole >= 0) {
    if (before < SETTLED && cat.back >= SETTLED) events.push({ what: 'over' });
    // One that has just got up comes back, once all is done.
    if (cat.back < 0 && whole > 1.6) {
      if (cat.up < 0) cat.back = world.still ? SETTLED - 0.01 : 2.8;
      else if (cat.up > RISES.gone || world.still) comeBack(cat, 0.5 * places.area.width, low);
    }
    return;
  }
  if (world.playful && !world.still && before < PATS && cat.back >= PATS) pat(world, cat);
  if (before < SETTLED && cat.back >= SETTLED) {
    let under: Clump | undefined;
    let nearest = 90 * cat.size;
    for (const clump of clumps) {
      const far = Math.hypot(clump.x - cat.x, clump.y - cat.y);
      if (clump.home || clump === world.held?.clump || far > nearest) continue;
      nearest = far;
      under = clump;
    }
    cat.back = -1;
    if (under?.pieces.length === 1) {
      world.kept = under.pieces[0];
      events.push({ what: 'sits' });
    }
  }
  // On her way out she leaves it behind.
  if (world.kept !== undefined && cat.up > (world.still ? 0 : RISES.stretched + 1)) {
    world.kept = undefined;
    events.push({ what: 'left' });
  }
  if (up >= 0 && world.still) cat.up = RISES.gone + 1;
}

export function stepJigsaw(world: Jigsaw, seconds: number) {
  'worklet';
  const steps = Math.max(1, Math.round(Math.min(seconds, 0.05) * 120));
  const dt = Math.min(seconds, 0.05) / steps;
  world.idle += seconds;
  world.life = approach(world.life, world.still || world.idle > LOOKING ? 0 : 1, seconds, 1.5);
  world.age += world.life * seconds;
  stepGuest(world, seconds);
  if (world.whole >= 0) world.whole += seconds;
  if (world.framed >= 0) world.framed += seconds;
  world.shown = Math.max(0, world.shown - seconds);
  world.glimpse = towards(world.glimpse, world.shown > 0 || world.looker !== undefined ? 1 : 0, 0.9 * seconds);
  for (const jolt of world.jolts) jolt.since += seconds;
  if (world.jolts.length && world.jolts[0].since > 1.2) world.jolts.shift();
  for (let step = 0; step < steps; step++) {
    carry(world, dt);
    for (let n = world.clumps.length - 1; n >= 0; n--) {
      const clump = world.clumps[n];
      if (clump && !clump.home && clump !== world.held?.clump) slide(world, clump, dt);
    }
  }
}

const moves = ({ vx, vy, spin, lift }: Clump) => {
  'worklet';
  return vx !== 0 || vy !== 0 || spin !== 0 || lift !== 0;
};

/** Tells where all lies, as soon as it does. */
export function stepAndTell(world: Jigsaw, seconds: number) {
  'worklet';
  stepJigsaw(world, seconds);
  if (!world.stirred || world.held || world.clumps.some(moves)) return;
  world.stirred = false;
  world.events.push({ what: 'lies', loose: looseOf(world) });
}

export function resting({ held, clumps, jolts, whole, life, cat, stirred, glimpse, shown, looker }: Jigsaw) {
  'worklet';
  if (glimpse > 0 || shown > 0 || looker !== undefined) return false;
  if (held || stirred || jolts.length || (whole >= 0 && whole < 4) || clumps.some(moves)) return false;
  if (cat && (cat.finger !== undefined || cat.purr > 0 || (cat.back >= 0 && cat.back < SETTLED) || (cat.up >= 0 && cat.up < RISES.gone)))
    return false;
  return life === 0;
}
