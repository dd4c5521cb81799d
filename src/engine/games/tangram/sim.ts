import { approach, type Swing, swing } from '@/kit/numbers/motion';
import { clamp, hash01 } from '@/kit/numbers/random';
import type { Figure } from './figures';
import { cornersOf, EIGHTH, KINDS, type Lying } from './pieces';
import type { Place } from './places';
import { newStroll, type Stroll, type Strolling, spoutOf, stepStroll, strolled } from './stroll';
import { holds, liesIn, type Meeting, meet } from './touching';

export type Piece = {
  kind: number;
  x: number;
  y: number;
  vx: number;
  vy: number;
  /** How it shall lie. */
  eighth: number;
  over: boolean;
  /** How it is turned now, in radians. */
  turn: Swing;
  /** From 1 to 0 while it is turned over. */
  flip: number;
  /** 0 on the ground, 1 in the hand. */
  lift: Swing;
  /** A knock makes it tremble. */
  shudder: Swing;
  laid: boolean;
  /** How often it has slipped from a hasty hand: after a few times the hand knows. */
  slipped: number;
  /** Where in the basin it goes back to. */
  home?: { x: number; y: number };
  /** Where it is drawn to. */
  seat?: { x: number; y: number };
  outline: number[];
};

type Hold = {
  finger: number;
  piece: number;
  /** Where the finger is, and where the hand that follows it is. */
  x: number;
  y: number;
  handX: number;
  handY: number;
  vx: number;
  vy: number;
  /** From the piece's middle to the hand, as the piece was when it was taken, and its turn then. */
  gripX: number;
  gripY: number;
  gripTurn: number;
  seconds: number;
  moved: boolean;
  over: boolean;
  /** Taken out of the water. */
  wet: boolean;
  /** The place to which a quiet hand is drawn, and when it was last looked for. */
  seat?: { x: number; y: number };
  sought: number;
};

export type Wave = { x: number; y: number; age: number; strength: number };

export type TangramEvent =
  | { what: 'lifted' | 'turned' | 'over' | 'slips' | 'shrugs' | 'splash'; kind: number }
  /** In units from where the figure begins. */
  | { what: 'laid'; kind: number; lying: Lying }
  /** Taken up from where it was laid. */
  | { what: 'taken'; kind: number }
  | { what: 'knocks'; kind: number; strength: number }
  | { what: 'whole' }
  | { what: Strolling };

export type Tangram = {
  place: Place;
  /** Without a figure any way to lay them is right. */
  figure?: Figure;
  pieces: Piece[];
  /** From the lowest to the uppermost. */
  order: number[];
  /** The shadow, as the outlines of which it is made. */
  shadow: number[][];
  hold?: Hold;
  /** The shadow shrugs where it is touched. */
  shrug: Swing;
  shrugX: number;
  shrugY: number;
  /** How full the basin is, from 0 to 1. */
  water: number;
  afloat: boolean;
  /** The shadow swims, and all that lies in it: so far it is from its place. */
  swims: boolean;
  off: { x: number; y: number };
  /** A hint shows a piece, and where it may lie. */
  shown?: { kind: number; lying?: Lying };
  /** Who is out on the water already. */
  fleet: readonly number[];
  /** Where it wells up. */
  source: { x: number; y: number };
  waves: Wave[];
  stroll?: Stroll;
  still: boolean;
  seconds: number;
  left: number;
  meeting: Meeting;
  events: TangramEvent[];
};

const STEP = 1 / 120;
/** From here on a hand throws, in points a second. */
const THROWS = 300;
/** So near, in units, edges find each other. */
const FINDS = 0.85;
/** And without a shadow. */
const JOINS = 3;
/** Snatched out of the water this fast, in points a second, a piece slips away, and so often at the most. */
const SNATCHED = 420;
const SLIPS = 2;
const HOLD_SECONDS = 0.42;
/** How far down the basin a pot's water falls, as a share. */
export const FALLS = 0.34;

const atRest = (at = 0): Swing => ({ at, speed: 0 });

/** How the pieces lie in the basin at first, as shares of it, so that all can be seen. */
const HEAP = [
  [0.2, 0.3],
  [0.79, 0.68],
  [0.52, 0.26],
  [0.1, 0.78],
  [0.9, 0.2],
  [0.32, 0.78],
  [0.54, 0.72],
] as const;

/** Chances after which none lies on another, in the narrowest basin either. */
const FREE = [13, 30, 37, 39, 42, 50, 56, 62, 69, 73, 81, 84, 87, 92, 98, 101];

/** Moves a piece away from the basin's walls. */
function keepIn(piece: Piece, { x, y, width, height }: Place['pool']) {
  for (let n = 0; n < piece.outline.length; n += 2) {
    piece.x += Math.max(0, x + 9 - piece.outline[n]) - Math.max(0, piece.outline[n] - x - width + 9);
    piece.y += Math.max(0, y + 9 - piece.outline[n + 1]) - Math.max(0, piece.outline[n + 1] - y - height + 11);
  }
}

type Begins = {
  figure?: Figure;
  seed: number;
  /** The basin is full, and the pieces swim. */
  afloat: boolean;
  swims: boolean;
  /** Where pieces lie already, in the order of their kinds. */
  laid: readonly (Lying | null)[];
};

export function newTangram(place: Place, { figure, seed, afloat, swims, laid }: Begins): Tangram {
  const { pool, unit } = place;
  const chance = FREE[seed % FREE.length];
  const pieces = KINDS.map((_, kind): Piece => {
    const eighth = Math.floor(8 * hash01(chance + 3.7 * kind));
    const [x, y] = HEAP[kind];
    return {
      kind,
      x: pool.x + x * pool.width,
      y: pool.y + y * pool.height,
      vx: 0,
      vy: 0,
      eighth,
      over: kind === 6 && hash01(chance + 0.5) > 0.5,
      turn: atRest(eighth * EIGHTH + (afloat ? 0.9 * (hash01(chance + kind) - 0.5) : 0)),
      flip: 0,
      lift: atRest(),
      shudder: atRest(),
      laid: false,
      slipped: 0,
      outline: [],
    };
  });
  const world: Tangram = {
    place,
    figure,
    pieces,
    order: KINDS.map((_, kind) => kind),
    shadow: (figure?.lying ?? []).map(([x, y, eighth, over = false], kind) =>
      cornersOf(KINDS[kind], place.x + x * unit, place.y + y * unit, eighth * EIGHTH, over, unit, []),
    ),
    shrug: atRest(),
    shrugX: 0,
    shrugY: 0,
    water: afloat ? 1 : 0,
    afloat,
    swims: false,
    off: { x: 0, y: 0 },
    fleet: [],
    source: { x: pool.x + 0.66 * pool.width, y: pool.y + 0.6 * pool.height },
    waves: [],
    still: place.still,
    seconds: 0,
    left: 0,
    meeting: { deep: 0, x: 0, y: 0 },
    events: [],
  };
  for (let n = 0; n < 240; n++) {
    stepTangram(world, STEP);
    for (const piece of pieces) keepIn(piece, pool);
  }
  for (const piece of pieces) {
    piece.vx = 0;
    piece.vy = 0;
    const lying = laid[piece.kind];
    if (lying) seatAt(world, piece, lying);
    if (lying) Object.assign(piece, { ...piece.seat, seat: undefined, laid: true, turn: atRest(piece.eighth * EIGHTH) });
    outlineOf(piece, unit);
  }
  world.swims = swims;
  world.seconds = 0;
  world.events.length = 0;
  return world;
}

function outlineOf({ kind, x, y, turn, over, outline }: Piece, unit: number) {
  'worklet';
  return cornersOf(KINDS[kind], x, y, turn.at, over, unit, outline);
}

function inWater({ water, place: { pool } }: Tangram, y: number) {
  'worklet';
  return water > 0.9 && y > pool.y + 4;
}

/** Whether a piece lies in the shadow, and on none that lie there already. */
function fits(world: Tangram, piece: Piece, x: number, y: number, outline: number[]) {
  'worklet';
  const { unit } = world.place;
  const kind = KINDS[piece.kind];
  cornersOf(kind, x, y, piece.eighth * EIGHTH, piece.over, unit, outline);
  if (world.figure) {
    if (!liesIn(world.shadow, outline, x, y, 0.05 * unit)) return false;
  } else {
    // Without a figure it has the whole wall, and no more.
    const { width, top, pool } = world.place;
    if (outline.some((at, n) => (n % 2 ? at < top || at > pool.y - 4 : at < 4 || at > width - 4))) return false;
  }
  for (const other of world.pieces) {
    if (other === piece || !other.laid) continue;
    if (meet(outline, other.outline, world.meeting) && world.meeting.deep > 0.09 * unit) return false;
  }
  return true;
}

/** Where corners find corners: the nearest place in the shadow at which this piece would lie well. */
function seatFor(world: Tangram, piece: Piece): Piece['seat'] {
  'worklet';
  const { unit } = world.place;
  const own = cornersOf(KINDS[piece.kind], piece.x, piece.y, piece.eighth * EIGHTH, piece.over, unit, []);
  const trial: number[] = [];
  let best = (world.figure ? FINDS : JOINS) * unit;
  let seat: { x: number; y: number } | undefined;
  const seek = (outline: readonly number[]) => {
    for (let n = 0; n < outline.length; n += 2) {
      for (let k = 0; k < own.length; k += 2) {
        const [dx, dy] = [outline[n] - own[k], outline[n + 1] - own[k + 1]];
        const far = Math.sqrt(dx * dx + dy * dy);
        if (far >= best - 0.01 || !fits(world, piece, piece.x + dx, piece.y + dy, trial)) continue;
        best = far;
        seat = { x: piece.x + dx, y: piece.y + dy };
      }
    }
  };
  for (const outline of world.shadow) seek(outline);
  let alone = true;
  for (const other of world.pieces) {
    if (!other.laid || other === piece) continue;
    alone = false;
    seek(other.outline);
  }
  // Where there is no shadow, the first one lies well wherever it is.
  if (!world.figure && alone && fits(world, piece, piece.x, piece.y, trial)) return { x: piece.x, y: piece.y };
  return seat;
}

/** Small pieces are hard to hit: a finger may miss them by a little. */
function pieceAt({ pieces, order, place }: Tangram, x: number, y: number) {
  'worklet';
  for (const beyond of [0, 14]) {
    for (let n = order.length - 1; n >= 0; n--) {
      const piece = pieces[order[n]];
      if (holds(piece.outline, x, y, beyond) && Math.hypot(piece.x - x, piece.y - y) < 2.1 * place.unit + beyond) return order[n];
    }
  }
  return -1;
}

function down(world: Tangram, finger: number, x: number, y: number) {
  'worklet';
  if (world.hold) return;
  if (world.stroll) {
    if (inWater(world, y)) {
      world.waves.push({ x, y, age: 0, strength: 0.7 });
      world.events.push({ what: 'splash', kind: -1 });
      if (world.stroll.afloat) world.stroll.lean.speed += 0.5 * Math.sign(x - world.place.width / 2 || 1);
      if (strolled(world.stroll)) world.stroll.seconds -= 60;
    }
    return;
  }
  const at = pieceAt(world, x, y);
  if (at < 0) {
    if (world.shadow.some((part) => holds(part, x, y))) {
      // Nothing to take here: the shadow draws away from the finger, and comes back.
      world.shrug.speed = 9;
      world.shrugX = x;
      world.shrugY = y;
      world.events.push({ what: 'shrugs', kind: -1 });
    } else if (inWater(world, y)) {
      world.waves.push({ x, y, age: 0, strength: 1 });
      world.events.push({ what: 'splash', kind: -1 });
    }
    return;
  }
  const piece = world.pieces[at];
  if (piece.laid) world.events.push({ what: 'taken', kind: piece.kind });
  piece.laid = false;
  piece.home = undefined;
  piece.seat = undefined;
  piece.vx = 0;
  piece.vy = 0;
  // What swims lies at any angle; in the hand it lies straight again.
  piece.eighth = Math.round(piece.turn.at / EIGHTH);
  world.order.splice(world.order.indexOf(at), 1);
  world.order.push(at);
  if (inWater(world, piece.y)) world.waves.push({ x: piece.x, y: piece.y, age: 0, strength: 0.5 });
  world.hold = {
    finger,
    piece: at,
    x,
    y,
    handX: x,
    handY: y,
    vx: 0,
    vy: 0,
    gripX: piece.x - x,
    gripY: piece.y - y,
    gripTurn: piece.turn.at,
    seconds: 0,
    moved: false,
    over: false,
    wet: world.afloat && inWater(world, piece.y),
    sought: 0,
  };
  world.events.push({ what: 'lifted', kind: piece.kind });
}

function move(world: Tangram, finger: number, x: number, y: number) {
  'worklet';
  const { hold } = world;
  if (hold?.finger !== finger) return;
  const { top, bottom, width } = world.place;
  if (!hold.moved && Math.hypot(x - hold.x, y - hold.y) < 7) return;
  hold.moved = true;
  hold.x = clamp(x, 8, width - 8);
  hold.y = clamp(y, top, bottom - 6);
}

function turnBy(piece: Piece, eighths: number) {
  'worklet';
  piece.eighth += eighths;
  piece.turn.speed += 5 * eighths;
}

function up(world: Tangram, finger: number) {
  'worklet';
  const { hold } = world;
  if (hold?.finger !== finger) return;
  world.hold = undefined;
  const piece = world.pieces[hold.piece];
  if (!hold.moved && !hold.over) {
    turnBy(piece, 1);
    world.events.push({ what: 'turned', kind: piece.kind });
  }
  const speed = Math.hypot(hold.vx, hold.vy);
  if (hold.moved && speed > THROWS) {
    const least = Math.min(1, 1500 / speed);
    piece.vx = hold.vx * least;
    piece.vy = hold.vy * least;
    return;
  }
  piece.seat = seatFor(world, piece);
}

/** The hand carries a piece by one place: what hangs on it lags behind, and swings. */
function carry(world: Tangram, hold: Hold, dt: number) {
  'worklet';
  const piece = world.pieces[hold.piece];
  hold.seconds += dt;
  const [oldX, oldY, oldVx, oldVy] = [hold.handX, hold.handY, hold.vx, hold.vy];
  hold.handX = approach(hold.handX, hold.x, dt, 0.035);
  hold.handY = approach(hold.handY, hold.y, dt, 0.035);
  hold.vx = approach(hold.vx, (hold.handX - oldX) / dt, dt, 0.03);
  hold.vy = approach(hold.vy, (hold.handY - oldY) / dt, dt, 0.03);
  const turn = piece.turn.at - hold.gripTurn;
  const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
  const [rx, ry] = [cos * hold.gripX - sin * hold.gripY, sin * hold.gripX + cos * hold.gripY];
  const [ax, ay] = [hold.vx - oldVx, hold.vy - oldVy];
  const weight = (0.9 * world.place.unit) ** 2 + rx * rx + ry * ry;
  piece.turn.speed += clamp((ry * ax - rx * ay) / weight, -2, 2);
  // Only whirled on purpose it comes to lie another way: a quick hand wants it as it was.
  const off = piece.turn.at / EIGHTH - piece.eighth;
  if (hold.moved && Math.abs(off) > 1.5 && Math.abs(piece.turn.speed) < 14) piece.eighth += Math.sign(off);
  piece.x = hold.handX + rx;
  piece.y = hold.handY + ry;
  if (hold.wet && piece.slipped < SLIPS && hold.seconds < 0.3 && Math.hypot(hold.vx, hold.vy) > SNATCHED) {
    piece.slipped++;
    // Snatched out of the water, it slips away like soap.
    world.hold = undefined;
    piece.vx = clamp(-0.45 * hold.vx, -260, 260);
    piece.vy = clamp(-0.45 * hold.vy, -260, 260);
    piece.turn.speed += hold.vx > 0 ? 5 : -5;
    world.waves.push({ x: piece.x, y: piece.y, age: 0, strength: 1 });
    world.events.push({ what: 'slips', kind: piece.kind });
    return;
  }
  if (
    hold.wet &&
    hold.seconds < 1.3 &&
    Math.floor(hold.seconds / 0.16) !== Math.floor((hold.seconds - dt) / 0.16) &&
    inWater(world, piece.y + 20)
  ) {
    // It drips.
    world.waves.push({ x: piece.x + 18 * Math.sin(40 * hold.seconds), y: piece.y + 22, age: 0, strength: 0.22 });
  }
  // A quiet hand feels where the piece wants to go.
  if (hold.moved && Math.hypot(hold.vx, hold.vy) < 130 && Math.abs(off) < 0.2) {
    if (hold.seconds - hold.sought > 0.1) {
      hold.sought = hold.seconds;
      hold.seat = seatFor(world, piece);
    }
    const { seat } = hold;
    if (seat && Math.hypot(seat.x - piece.x, seat.y - piece.y) < FINDS * world.place.unit) {
      piece.x += 0.55 * (seat.x - piece.x);
      piece.y += 0.55 * (seat.y - piece.y);
    }
  }
  if (!hold.moved && !hold.over && hold.seconds > HOLD_SECONDS) {
    hold.over = true;
    piece.flip = 1;
    world.events.push({ what: 'over', kind: piece.kind });
  }
}

/** All seven lie: the shadow wakes. */
function wake(world: Tangram) {
  'worklet';
  world.events.push({ what: 'whole' });
  world.shown = undefined;
  world.stroll = newStroll(
    world.place,
    world.figure?.gait ?? 'waddles',
    world.pieces.map(({ x, y, turn }) => ({ x, y, turn: turn.at })),
    world.pieces.map(({ outline }) => [...outline]),
  );
}

function settleInto(world: Tangram, piece: Piece, seat: { x: number; y: number }, dt: number) {
  'worklet';
  piece.x = approach(piece.x, seat.x, dt, 0.045);
  piece.y = approach(piece.y, seat.y, dt, 0.045);
  if (Math.hypot(piece.x - seat.x, piece.y - seat.y) > 0.4 || piece.lift.at > 0.12) return;
  piece.x = seat.x;
  piece.y = seat.y;
  piece.seat = undefined;
  piece.laid = true;
  piece.vx = 0;
  piece.vy = 0;
  const { place, off } = world;
  const [ux, uy] = [(piece.x - place.x - off.x) / place.unit, (piece.y - place.y - off.y) / place.unit];
  world.events.push({ what: 'laid', kind: piece.kind, lying: [ux, uy, ((piece.eighth % 8) + 8) % 8, piece.over] });
  outlineOf(piece, world.place.unit);
  for (const other of world.pieces) {
    if (other.laid && (other === piece || (meet(piece.outline, other.outline, world.meeting) && world.meeting.deep > -2))) {
      other.shudder.speed += other === piece ? 26 : 12;
    }
  }
  if (world.pieces.every(({ laid }) => laid)) wake(world);
}

/** Draws a piece to where it shall lie. */
function seatAt({ place, off }: Tangram, piece: Piece, [x, y, eighth, over = false]: Lying) {
  'worklet';
  piece.over = over;
  piece.eighth = eighth;
  piece.seat = { x: place.x + off.x + x * place.unit, y: place.y + off.y + y * place.unit };
  piece.vx = 0;
  piece.vy = 0;
}

/** Lets the pieces lie as they do after a step back, or after a hint was followed. */
export function lay(world: Tangram, laid: readonly (Lying | null)[]) {
  'worklet';
  const { pieces, place, off } = world;
  const { pool, unit } = place;
  world.hold = undefined;
  for (const piece of pieces) {
    const lying = laid[piece.kind];
    const far = lying ? Math.hypot(place.x + off.x + lying[0] * unit - piece.x, place.y + off.y + lying[1] * unit - piece.y) : 0;
    if (piece.laid === Boolean(lying) && far < 2) continue;
    piece.laid = false;
    piece.lift.at = 1;
    if (lying) seatAt(world, piece, lying);
    else {
      // Back to the others.
      const [x, y] = HEAP[piece.kind];
      piece.seat = undefined;
      piece.home = { x: pool.x + x * pool.width, y: pool.y + y * pool.height };
    }
  }
}

/** What a hint means. */
export function show(world: Tangram, shown: Tangram['shown']) {
  'worklet';
  world.shown = shown;
}

/** The shadow swims to and fro, and takes along what lies in it. */
function drift(world: Tangram) {
  'worklet';
  const { place, off, seconds, shadow, pieces } = world;
  const x = 1.1 * place.unit * Math.sin(0.8 * seconds);
  const y = 0.3 * place.unit * Math.sin(1.9 * seconds);
  const [dx, dy] = [x - off.x, y - off.y];
  off.x = x;
  off.y = y;
  for (const part of shadow) {
    for (let n = 0; n < part.length; n += 2) {
      part[n] += dx;
      part[n + 1] += dy;
    }
  }
  const seats = [world.hold?.seat];
  for (const piece of pieces) {
    seats.push(piece.seat);
    if (!piece.laid && !piece.seat) continue;
    piece.x += dx;
    piece.y += dy;
  }
  for (const seat of seats) {
    if (!seat) continue;
    seat.x += dx;
    seat.y += dy;
  }
}

/** What slides is braked by the tiles, and by the water much sooner. */
function slide(world: Tangram, piece: Piece, dt: number) {
  'worklet';
  const { width, top, bottom, unit } = world.place;
  const speed = Math.hypot(piece.vx, piece.vy);
  if (!speed) return;
  const wet = inWater(world, piece.y);
  const slower = wet ? speed * Math.exp(-1.5 * dt) - 3 * dt : speed * Math.exp(-1.6 * dt) - 620 * dt;
  const share = Math.max(0, slower) / speed;
  piece.vx *= share;
  piece.vy *= share;
  piece.x += piece.vx * dt;
  piece.y += piece.vy * dt;
  let [left, right, high, low] = [0, 0, 0, 0];
  for (let n = 0; n < piece.outline.length; n += 2) {
    left = Math.max(left, 6 - piece.outline[n]);
    right = Math.max(right, piece.outline[n] - width + 6);
    high = Math.max(high, (world.afloat && wet ? world.place.pool.y + 6 : top - 0.5 * unit) - piece.outline[n + 1]);
    low = Math.max(low, piece.outline[n + 1] - bottom + 4);
  }
  const bounces = (out: number, v: number) => (out > 0 && v < 0 ? -0.35 * v : v);
  if (left || right || high || low) {
    const blow = Math.max(left && -piece.vx, right && piece.vx, high && -piece.vy, low && piece.vy);
    piece.x += left - right;
    piece.y += high - low;
    piece.vx = right ? -bounces(right, -piece.vx) : bounces(left, piece.vx);
    piece.vy = low ? -bounces(low, -piece.vy) : bounces(high, piece.vy);
    if (blow > 90) {
      piece.turn.speed += clamp(0.01 * (piece.vx - piece.vy), -4, 4);
      world.events.push({ what: 'knocks', kind: piece.kind, strength: Math.min(1, blow / 900) });
    }
  }
  if (slower <= 12 && !wet) {
    piece.vx = 0;
    piece.vy = 0;
    piece.eighth = Math.round(piece.turn.at / EIGHTH);
    piece.seat = seatFor(world, piece);
  }
}

/** Nothing lies on another: the one on top slides off, and what slides against another pushes it, or rebounds from what is laid. */
function part(world: Tangram, dt: number) {
  'worklet';
  const { pieces, order, meeting, hold, place } = world;
  for (let high = 1; high < order.length; high++) {
    const a = pieces[order[high]];
    if (a.seat || a.lift.at > 0.5 || hold?.piece === order[high]) continue;
    for (let low = 0; low < high; low++) {
      const b = pieces[order[low]];
      if ((a.laid && b.laid) || b.seat || b.lift.at > 0.5 || hold?.piece === order[low]) continue;
      if (Math.abs(a.x - b.x) + Math.abs(a.y - b.y) > 5 * place.unit) continue;
      if (!meet(a.outline, b.outline, meeting) || meeting.deep < 0.6) continue;
      const { x, y, deep } = meeting;
      const closing = (a.vx - b.vx) * x + (a.vy - b.vy) * y;
      const [shareA, shareB] = a.laid ? [0, 1] : b.laid ? [1, 0] : [0.5, 0.5];
      const push = Math.min(deep, 260 * dt) * (world.afloat ? 0.6 : 1);
      a.x += x * push * shareA;
      a.y += y * push * shareA;
      b.x -= x * push * shareB;
      b.y -= y * push * shareB;
      // Pushed aside beside its place, it finds that by itself.
      for (const pushed of [a, b]) if (!pushed.laid && !pushed.vx && !pushed.vy && pushed.y < place.pool.y) pushed.vy = 1;
      if (closing < -20) {
        const blow = -1.35 * closing;
        a.vx += x * blow * shareA;
        a.vy += y * blow * shareA;
        b.vx -= x * blow * shareB;
        b.vy -= y * blow * shareB;
        (a.laid ? a : b).shudder.speed += 0.08 * blow;
        if (closing < -90) world.events.push({ what: 'knocks', kind: b.kind, strength: Math.min(1, -closing / 900) });
      } else if (deep > 0.25 * place.unit && a.shudder.speed === 0 && !a.vx && !a.vy) {
        // It teeters on the other one before it slips off.
        a.shudder.speed = 30;
        world.events.push({ what: 'slips', kind: a.kind });
      }
    }
  }
}

/** Waves run out from where the water was touched, and take along what swims. */
function swim(world: Tangram, dt: number) {
  'worklet';
  for (const wave of world.waves) {
    const before = 170 * wave.age;
    wave.age += dt;
    const reach = 170 * wave.age;
    for (const piece of world.pieces) {
      if (piece.laid || piece.seat || !inWater(world, piece.y) || world.hold?.piece === piece.kind) continue;
      const [dx, dy] = [piece.x - wave.x, piece.y - wave.y];
      const far = Math.hypot(dx, dy) || 1;
      if (far < before || far >= reach) continue;
      const push = (130 * wave.strength) / (1 + far / 160);
      piece.vx += (dx / far) * push;
      piece.vy += (dy / far) * push;
      piece.turn.speed += 0.5 * wave.strength * Math.sin(3 * piece.kind + dx);
      piece.shudder.speed += 9 * wave.strength;
    }
  }
  if (world.waves[0]?.age > 2.4) world.waves.shift();
}

function live(world: Tangram, dt: number) {
  'worklet';
  const { pieces, place, hold, stroll } = world;
  world.seconds += dt;
  swing(world.shrug, 0, dt, 15, 0.3);
  swim(world, dt);
  if (stroll) {
    const said = stepStroll(stroll, place, dt);
    if (said) world.events.push({ what: said });
    if (said === 'splashes') {
      const x = (stroll.feet[0] + stroll.feet[1]) / 2 + stroll.x;
      for (const off of [-1.1, 0.2, 1.2])
        world.waves.push({ x: x + off * place.unit, y: stroll.ground + stroll.y - 0.6 * place.unit, age: 0, strength: 1 });
    }
    if (stroll.gait !== 'pours') {
      if (stroll.seconds > 0.5) world.water = Math.min(1, world.water + dt / 3);
    } else if (stroll.pours) {
      const { pool } = place;
      const { x } = spoutOf(stroll);
      const y = pool.y + FALLS * pool.height;
      if (!world.water) world.source = { x, y };
      world.water = Math.min(1, world.water + dt / 3.1);
      if (Math.floor(3 * world.seconds) > Math.floor(3 * (world.seconds - dt))) world.waves.push({ x, y, age: 0, strength: 0.8 });
    }
    for (const piece of pieces) swing(piece.shudder, 0, dt, 22, 0.22);
    return;
  }
  if (world.swims && !world.still) drift(world);
  if (hold) carry(world, hold, dt);
  for (const piece of pieces) {
    const held = hold?.piece === piece.kind;
    const wet = !held && !piece.laid && !piece.seat && inWater(world, piece.y);
    swing(piece.lift, held ? 1 : 0, dt, held ? 20 : 26, held ? 0.6 : 0.75);
    swing(piece.shudder, 0, dt, 22, 0.22);
    if (wet && world.afloat) {
      // In water nothing holds it straight.
      piece.turn.speed = Math.abs(piece.turn.speed) < 0.02 ? 0 : piece.turn.speed * Math.exp(-1.3 * dt);
      piece.turn.at += piece.turn.speed * dt;
    } else if (Math.hypot(piece.vx, piece.vy) > 60) {
      piece.turn.speed *= Math.exp(-2 * dt);
      piece.turn.at += piece.turn.speed * dt;
      piece.eighth = Math.round(piece.turn.at / EIGHTH);
    } else swing(piece.turn, piece.eighth * EIGHTH, dt, held ? 17 : 21, held ? 0.42 : 0.6);
    if (piece.flip > 0) {
      const before = piece.flip;
      piece.flip = Math.max(0, piece.flip - dt / 0.34);
      if (before > 0.5 && piece.flip <= 0.5) {
        // Seen from the other side, it is turned the other way.
        piece.over = KINDS[piece.kind].handed ? !piece.over : false;
        piece.eighth = -piece.eighth;
        piece.turn.at = -piece.turn.at;
        piece.turn.speed = -piece.turn.speed;
        if (hold && held) {
          hold.gripTurn = piece.turn.at;
          hold.gripX = -hold.gripX;
        }
      }
    }
    if (piece.home) {
      piece.x = approach(piece.x, piece.home.x, dt, 0.09);
      piece.y = approach(piece.y, piece.home.y, dt, 0.09);
      if (held || Math.hypot(piece.x - piece.home.x, piece.y - piece.home.y) < 1) piece.home = undefined;
    } else if (!held && piece.seat) settleInto(world, piece, piece.seat, dt);
    else if (!held && !piece.laid) slide(world, piece, dt);
    outlineOf(piece, place.unit);
  }
  part(world, dt);
}

export function stepTangram(world: Tangram, dt: number) {
  'worklet';
  // A rounding error shall not leave a step for the next frame.
  world.left = Math.min(0.1, world.left + dt);
  for (; world.left > STEP - 1e-6; world.left -= STEP) live(world, STEP);
}

/** It has long been on its way, and is there. */
export function beThere(world: Tangram) {
  wake(world);
  for (let n = 0; n < 400 && world.stroll && !strolled(world.stroll); n++) stepTangram(world, 0.1);
  world.waves = [];
  world.events = [];
}

const quiet = ({ at, speed }: Swing) => {
  'worklet';
  return at === 0 && speed === 0;
};

/** A finger that rests on a piece, after that has been turned over or carried. */
const calm = ({ moved, over, vx, vy }: Hold) => {
  'worklet';
  return (moved || over) && !vx && !vy;
};

function resting({ hold, pieces, shrug, waves, stroll, swims, still, shown }: Tangram) {
  'worklet';
  if ((swims && !stroll && !still) || shown) return false;
  if (!quiet(shrug) || waves.length) return false;
  if (stroll) return strolled(stroll);
  return pieces.every(
    ({ kind, vx, vy, turn, flip, shudder, seat, home, lift }) =>
      !vx &&
      !vy &&
      !turn.speed &&
      !flip &&
      !seat &&
      !home &&
      quiet(shudder) &&
      (hold?.piece === kind ? calm(hold) && lift.at === 1 : quiet(lift)),
  );
}

export const hands = { down, move, up, resting };
