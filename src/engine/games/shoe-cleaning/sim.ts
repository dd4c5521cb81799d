import { clamp, hash01, lerp, rand, smoothstep } from '@/kit/numbers/random';
import type { Room } from '../../shared/stage/room';
import { type Coat, look, newCoat, put, rub, settleCoat } from '../../shared/wiping/coat';
import { packCoat, unpackLess } from '../../shared/wiping/pack';
import { SHOE } from './looks';
import { type Crust, crusts, onShoe } from './plates';

/** What the cloth of the shoe has taken up, the foam on it, and how dirty that foam is. */
export const STAIN = 0;
const FOAM = 1;
const GREY = 2;
export const COLS = 96;
const CELL = SHOE.width / COLS;

/** Where the shoe has been. */
export type Place = 'forest' | 'beach' | 'football' | 'party';
const PLACES: readonly Place[] = ['forest', 'beach', 'football', 'party'];

/** What is in the shoes that were there. */
export const FILLED: Partial<Record<Place, string>> = { beach: 'sand', party: 'confetti' };

/** The middle of the shoe in the window, and how large a point is. */
export type Spot = Room & { x: number; y: number; scale: number };

export function placeShoe(room: Room): Spot {
  const { width, height, top } = room;
  const scale = Math.max(0.01, Math.min(width / 400, (height - top) / 440, 1.7));
  return { ...room, x: width / 2, y: top + 0.53 * (height - top), scale };
}
export const busyOn = ({ y, scale }: Spot) => ({ top: y - 170 * scale, bottom: y + 150 * scale });

/** Where a pair goes on: its left shoe (0), its right one (1), the laces (2), or the box (3). `mud` lists the pieces that still stick. */
export type Kept = { pair: number; shoe: number; coat: string; mud: number[]; snail: boolean };
export const FIRST: Kept = { pair: 0, shoe: 0, coat: '', mud: [], snail: true };

export const placeOf = (pair: number) => PLACES[pair % PLACES.length];

/** A plate of mud, or something that stuck to the shoe. */
export type Piece = {
  /** Its number, by which it is kept. */
  n: number;
  x: number;
  y: number;
  /** Degrees, and a second. */
  turn: number;
  spin: number;
  vx: number;
  vy: number;
  /** How well it still holds: it breaks free at 0. */
  hold: number;
  /** Which sprite it is. */
  kind: number;
  near: number[];
  state: 'sticks' | 'flies' | 'lies';
  floor: number;
  lain: number;
};

export type Tool = 'brush' | 'toothbrush' | 'cloth';
export type ShoeEvent =
  | { what: 'rub'; tool: Tool; pace: number; clean: number }
  | { what: 'crack' | 'patter'; size: number }
  | { what: 'kept'; kept: Partial<Kept> }
  | { what: 'pours'; place: Place }
  | { what: 'full' | 'empty' }
  | { what: 'knock' | 'squeak' | 'white' | 'next' | 'snail' | 'lace' | 'laced' | 'box' | 'lid' | 'visits' };

export type World = {
  spot: Spot;
  shoe: number;
  /** The loose end of a lace, while it waits to be pulled. */
  lace: { x: number; y: number; held: number | undefined; pulled: number };
  helped: number | undefined;
  noted: number;
  place: Place;
  crusts: Crust[];
  pieces: Piece[];
  coat: Coat;
  soiled: number;
  hand?: {
    id: number;
    x: number;
    y: number;
    toX: number;
    toY: number;
    fromX: number;
    fromY: number;
    travel: number;
    tool: Tool;
    snail: boolean;
  };
  tool: Tool;
  /** Shoes from the beach are full of sand, and those from the party of confetti: how much is left in this one, how far it is tipped, and what runs out. */
  filled: number;
  tipped: number;
  grains: { x: number; y: number; vx: number; vy: number; size: number; kind: number; lain: number }[];
  /** How far the right shoe is pulled away from the white one, or pushed against it; and whether it can hit that again. */
  knock: { x: number; base: number; ready: boolean; jolt: number };
  /** What the tool pushes before it: how much, and how brown. */
  roll: { x: number; y: number; much: number; dirt: number };
  snail: { x: number; y: number; held: boolean; gone: number };
  /** Seconds since the last hand, and since the shoe is white. */
  idle: number;
  white: number;
  /** Seconds since the box came; less than nothing before. */
  packed: number;
  row: number;
  time: number;
  seed: number;
  events: ShoeEvent[];
};

/** Plates have smaller numbers, and what stuck to the shoe larger ones. */
const PLATES = 1000;
const REACH = 25;
const ENOUGH = 0.09;
/** How many small things there are of each place, behind the plates in the row of sprites. */
export const THINGS = 3;

/** How much mud lies there: from below and from before, as one steps into it. */
function mudAt(place: Place, x: number, y: number, own: number) {
  const low = smoothstep(-70, 62, y + 0.1 * x + 26 * Math.sin(0.031 * x + own));
  const toe = smoothstep(60, 150, x);
  const amount = { forest: 1.2, beach: 0.86, football: 1.02, party: 0.5 }[place];
  return clamp(amount * (0.85 * low + 0.4 * toe) + 0.16 * Math.sin(0.05 * x + 0.07 * y + own), 0, 1);
}

/** Where the loose lace lies. */
export const LACE = { x: 6, y: -26 };

/** Both shoes of a pair broke their mud alike, but did not step into the same. */
export const crustsOf = (pair: number) => crusts(5 + 17 * pair);

export function newWorld(kept: Kept, spot: Spot, still: boolean): World {
  const pair = Math.max(0, Math.floor(kept.pair) || 0);
  const shoe = clamp(Math.floor(kept.shoe) || 0, 0, 3);
  const place = placeOf(pair);
  const seed = 3 + 5 * pair + 2 * shoe;
  const all = crustsOf(pair);
  const own = seed % 7;
  const chance = { seed };
  const pieces = all.flatMap(({ x, y, near }, kind): Piece[] => {
    const mud = mudAt(place, x, y, own);
    if (mud < 0.42) return [];
    return [{ n: kind, x, y, turn: 0, spin: 0, vx: 0, vy: 0, hold: 0.5 + 0.7 * mud, kind, near, state: 'sticks', floor: 0, lain: 0 }];
  });
  const stuck = place === 'party' ? 34 : 8;
  for (let n = 0; n < stuck; n++) {
    const x = 330 * (rand(chance) - 0.5);
    const y = SHOE.height * rand(chance) - SHOE.y;
    if (!onShoe(x, y) || !onShoe(x, y - 12)) continue;
    const kind = all.length + Math.floor(THINGS * rand(chance));
    pieces.push({
      n: PLATES + n,
      x,
      y,
      turn: 360 * rand(chance),
      spin: 0,
      vx: 0,
      vy: 0,
      hold: 0.34,
      kind,
      near: [],
      state: 'sticks',
      floor: 0,
      lain: 0,
    });
  }
  const coat = newCoat(SHOE.width, SHOE.height, COLS);
  for (let row = 0; row < coat.rows; row++) {
    for (let col = 0; col < COLS; col++) {
      const [x, y] = [(col + 0.5) * CELL - SHOE.x, (row + 0.5) * CELL - SHOE.y];
      if (onShoe(x, y))
        put(
          coat,
          col,
          row,
          STAIN,
          255 * smoothstep(0.12, 0.6, mudAt(place, x, y, own) + 0.14 * hash01(Math.floor(x / 9) + 57 * Math.floor(y / 9))),
        );
    }
  }
  // it splashed
  for (let n = 0; n < 46; n++) {
    const [x, y, r] = [350 * (rand(chance) - 0.5) + SHOE.x, 60 + 190 * rand(chance), 2 + 6 * rand(chance) ** 2];
    if (place !== 'party' && onShoe(x - SHOE.x, y - SHOE.y - 8))
      rub(coat, STAIN, { x1: x, y1: y, x2: x + 0.6 * r, y2: y - r }, r + 2, 250, 0.9);
  }
  const soiled = coat.sums[STAIN] + 1;
  const begun = typeof kept.coat === 'string' && kept.coat !== '' && unpackLess(coat, kept.coat, STAIN);
  const left = Array.isArray(kept.mud) ? kept.mud : [];
  if (shoe > 1) settleCoat(coat, STAIN, 0, 0, 1);
  return {
    spot: { ...spot, still },
    shoe,
    lace: { ...LACE, held: undefined, pulled: 0 },
    helped: undefined,
    noted: 0,
    place,
    crusts: all,
    pieces: shoe > 1 ? [] : begun ? pieces.filter(({ n }) => left.includes(n)) : pieces,
    coat,
    soiled,
    tool: 'brush',
    filled: FILLED[place] && shoe < 2 ? 1 : 0,
    tipped: 0,
    grains: [],
    knock: { x: 0, base: 0, ready: true, jolt: 0 },
    roll: { x: 0, y: 0, much: 0, dirt: 1 },
    snail: { x: -126, y: -2, held: false, gone: place === 'forest' && shoe === 0 && kept.snail ? 0 : 9 },
    idle: 9,
    white: shoe > 1 ? 9 : 0,
    packed: shoe > 2 ? 4 : -1,
    row: 0,
    time: 0,
    seed,
    events: [],
  };
}

/** Along these lines two pieces of the shoe are sewn together; the toe and the heel are of leather. */
const SEAMS = [
  [102, -50, 92, 10],
  [-114, -108, -148, -70],
  [-148, -70, -146, -18],
  [-66, -82, 0, -64],
  [0, -64, 66, -10],
] as const;

function toolAt(x: number, y: number): Tool {
  'worklet';
  for (const [x1, y1, x2, y2] of SEAMS) {
    const [dx, dy] = [x2 - x1, y2 - y1];
    const t = clamp(((x - x1) * dx + (y - y1) * dy) / (dx * dx + dy * dy), 0, 1);
    if (Math.hypot(x - x1 - t * dx, y - y1 - t * dy) < 20) return 'toothbrush';
  }
  return (x > 112 || x < -152) && y < 14 ? 'cloth' : 'brush';
}

/** The first shoe is brushed. With the second one there is something to knock against: that takes all its plates off. */
export const knocks = ({ shoe, white, pieces }: Pick<World, 'shoe' | 'white' | 'pieces'>) => {
  'worklet';
  return shoe === 1 && white === 0 && pieces.some(({ n, state }) => n < PLATES && state === 'sticks');
};

/** The shoe is white, and wants to be tipped. */
export const pours = ({ white, shoe, filled }: Pick<World, 'white' | 'shoe' | 'filled'>) => {
  'worklet';
  return white > 0 && shoe < 2 && filled > 0;
};

/** The point about which it tips, and how many degrees at most: then its mouth looks down. */
export const MIDDLE = { x: -20, y: -20 };
export const TIPS = 118;
/** After so many seconds a shine has run over the white shoe. */
const SHONE = 1.75;
/** From so far on, it runs out. */
const RUNS = 0.42;

/** Drawn up by a finger, the shoe tips over, and what is in it runs out. */
function pour(world: World, dt: number) {
  'worklet';
  const { hand, spot } = world;
  const light = world.place === 'party';
  const wanted = hand && pours(world) ? clamp(Math.hypot(hand.toX - hand.fromX, hand.toY - hand.fromY) / 130, 0, 1) : 0;
  world.tipped = lerp(world.tipped, wanted, 1 - Math.exp(-(hand ? 14 : 6) * dt));
  if (world.tipped < 0.002) world.tipped = 0;
  if (pours(world) && world.tipped > RUNS) {
    const before = world.filled;
    world.filled = Math.max(0, world.filled - 1.15 * (world.tipped - 0.2) * dt);
    if (Math.floor(14 * before) !== Math.floor(14 * world.filled)) world.events.push({ what: 'pours', place: world.place });
    if (world.filled === 0) {
      // the finger lets go of it, and does not begin to scrub
      world.hand = undefined;
      world.events.push({ what: 'empty' });
    }
    const turn = (-TIPS * world.tipped * Math.PI) / 180;
    for (let n = 0; n < 2 && world.grains.length < 200 && !spot.still; n++) {
      // over the edge of its mouth, heel first
      const [x, y] = [-104 + 26 * rand(world) - MIDDLE.x, -112 + 8 * rand(world) - MIDDLE.y];
      world.grains.push({
        x: MIDDLE.x + x * Math.cos(turn) - y * Math.sin(turn),
        y: MIDDLE.y + x * Math.sin(turn) + y * Math.cos(turn),
        vx: -30 - 50 * rand(world),
        vy: 40 * rand(world),
        size: light ? 3 + 2 * rand(world) : 1.6 + 2.6 * rand(world),
        kind: light ? 4 + Math.floor(3 * rand(world)) : 3,
        lain: 0,
      });
    }
  }
  for (const grain of world.grains) {
    // it heaps up on the table, and is wiped away
    const floor = 118 - 26 * Math.exp(-(((grain.x + 140) / 34) ** 2)) * (1 - world.filled) + 3 * grain.size;
    if (grain.y >= floor) {
      grain.lain += dt;
      continue;
    }
    // confetti flutters
    grain.vy = light ? Math.min(150 + 20 * grain.size, grain.vy + 500 * dt) : grain.vy + 900 * dt;
    grain.x += (grain.vx + (light ? 60 * Math.sin(0.07 * grain.y + 9 * grain.size) : 0)) * dt;
    grain.y = Math.min(floor, grain.y + grain.vy * dt);
  }
  if (world.grains.some(({ lain }) => lain > 1.6)) world.grains = world.grains.filter(({ lain }) => lain <= 1.6);
}

/** Notes where the pair goes on the next time. */
function keepShoe(world: World) {
  'worklet';
  const { pieces, coat, snail, shoe } = world;
  world.noted = 0;
  const mud = pieces.flatMap(({ n, state }) => (state === 'sticks' ? n : []));
  world.events.push({ what: 'kept', kept: { shoe, coat: shoe < 2 ? packCoat(coat) : '', mud, snail: snail.gone < 9 } });
}

/** Both shoes are white and laced: the box comes. */
function packShoes(world: World) {
  'worklet';
  if (world.packed >= 0) return;
  world.packed = 0;
  world.shoe = 3;
  world.events.push({ what: 'box' });
  keepShoe(world);
}

function take(world: World, id: number, x: number, y: number) {
  'worklet';
  const { snail } = world;
  const onSnail = snail.gone < 9 && Math.hypot(x - snail.x, y - snail.y + 14) < 34;
  if (onSnail) {
    snail.held = true;
    world.events.push({ what: 'snail' });
  } else world.tool = toolAt(x, y);
  world.knock.base = x;
  world.hand = { id, x, y, toX: x, toY: y, fromX: x, fromY: y, travel: 0, tool: world.tool, snail: onSnail };
}

export function touchShoe(world: World, id: number, px: number, py: number) {
  'worklet';
  const { spot, lace } = world;
  const [x, y] = [(px - spot.x) / spot.scale, (py - spot.y) / spot.scale];
  if (world.helped !== undefined) {
    world.helped = undefined;
    world.hand = undefined;
  }
  if (world.hand || world.packed >= 0) return;
  if (world.shoe === 2) {
    if (Math.hypot(x - lace.x, y - lace.y) > 90) return;
    lace.held = id;
    world.events.push({ what: 'lace' });
    return;
  }
  take(world, id, x, y);
}

export function moveShoe(world: World, id: number, px: number, py: number) {
  'worklet';
  const { hand, spot, lace } = world;
  const [x, y] = [(px - spot.x) / spot.scale, (py - spot.y) / spot.scale];
  if (lace.held === id) {
    lace.x = x;
    lace.y = y;
    return;
  }
  if (hand?.id !== id) return;
  hand.toX = x;
  hand.toY = y;
}

export function leaveShoe(world: World, id: number) {
  'worklet';
  if (world.lace.held === id) world.lace.held = undefined;
  if (world.hand?.id !== id) return;
  world.snail.held = false;
  world.hand = undefined;
  world.idle = 0;
  keepShoe(world);
}

/** Points from where the shoe stands to where it touches the other one, and as far as it can be pulled away; and how it goes up on its way. */
const TOUCHES = -20;
const APART = 34;
export const SLOPE = 0.45;

const HELPER = -7;

/** For somebody who can't see the shoe: a hand does what is to be done now. */
export function helpShoe(world: World) {
  'worklet';
  if (world.hand || world.packed >= 0) return;
  if (world.shoe === 2) {
    world.lace.pulled = 1;
    return;
  }
  world.helped = 0;
  world.snail.gone = 9;
  take(world, HELPER, 0, 20);
}

function help(world: World, dt: number) {
  'worklet';
  const { helped, hand } = world;
  if (helped === undefined || !hand) return;
  world.helped = helped + dt;
  if (pours(world)) {
    hand.toY = hand.fromY - 130 * Math.min(1, helped);
    return;
  }
  if (world.white > 0 || helped > 40) {
    world.helped = undefined;
    leaveShoe(world, HELPER);
    return;
  }
  // small circles, from the heel to the toe and back
  hand.toX = 164 * Math.sin(0.55 * helped) + 16 * Math.cos(13 * helped);
  hand.toY = -8 + 52 * Math.sin(1.9 * helped) + 0.3 * hand.toX * 0.3 + 22 * Math.sin(13 * helped);
}

function jump(world: World, piece: Piece, fromX: number, fromY: number, push: number) {
  'worklet';
  const dx = piece.x - fromX;
  const dy = piece.y - fromY;
  const far = Math.hypot(dx, dy) + 6;
  piece.state = 'flies';
  piece.vx = (dx / far) * (50 + push) + 70 * (rand(world) - 0.5);
  piece.vy = -120 - 130 * rand(world) - 0.3 * push;
  piece.spin = (rand(world) - 0.5) * 900;
  if (world.spot.still) {
    // it only slides down
    piece.vx *= 0.25;
    piece.vy = 0;
    piece.spin = 0;
  }
  piece.floor = 92 + 52 * rand(world) - 0.06 * Math.abs(piece.x);
  // its neighbours have lost a hold, and it goes on from plate to plate
  for (const other of world.pieces) if (other.state === 'sticks' && piece.near.includes(other.kind)) other.hold -= 0.2;
  world.events.push({ what: 'crack', size: piece.near.length ? world.crusts[piece.kind].reach : 6 });
}

/** The shoe goes along with the hand. Where it hits the white one, mud lets go, and rains down in the next moment. */
function knock(world: World, dt: number) {
  'worklet';
  const { hand, knock, pieces } = world;
  knock.jolt *= Math.exp(-11 * dt);
  const held = hand && knocks(world);
  if (held) {
    // past its reach the hand slips, so that each new turn of it moves the shoe at once
    knock.base = clamp(knock.base, hand.toX - APART, hand.toX - TOUCHES);
    hand.x = hand.toX;
    hand.y = hand.toY;
  }
  knock.x = lerp(knock.x, held ? hand.toX - knock.base : 0, 1 - Math.exp(-40 * dt));
  if (!held && Math.abs(knock.x) < 0.1) knock.x = 0;
  if (knock.x > TOUCHES + 14) knock.ready = true;
  if (held && knock.ready && knock.x < TOUCHES + 3) {
    Object.assign(knock, { ready: false, jolt: 1 });
    world.events.push({ what: 'knock' });
    const few = pieces.filter(({ state }) => state === 'sticks').length < 8;
    for (const piece of pieces) if (piece.state === 'sticks') piece.hold -= few ? 2 : 0.12 + 1.1 * rand(world) ** 4;
  }
  if (world.shoe !== 1) return;
  for (const piece of pieces) {
    if (piece.state !== 'sticks' || piece.hold > 0 || rand(world) > 11 * dt) continue;
    piece.x += knock.x;
    piece.y += SLOPE * knock.x;
    jump(world, piece, piece.x - 20, piece.y, 50);
  }
}

function scrub(world: World, dt: number) {
  'worklet';
  const { hand, coat, pieces } = world;
  if (!hand) return;
  const near = 1 - Math.exp(-36 * dt);
  const x = lerp(hand.x, hand.toX, near);
  const y = lerp(hand.y, hand.toY, near);
  const far = Math.hypot(x - hand.x, y - hand.y);
  const way = { x1: hand.x + SHOE.x, y1: hand.y + SHOE.y, x2: x + SHOE.x, y2: y + SHOE.y };
  hand.x = x;
  hand.y = y;
  hand.travel += far;
  if (hand.snail) {
    world.snail.x = x;
    world.snail.y = y + 8;
    return;
  }
  if (far < 0.1) return;
  world.tool = toolAt(x, y);
  hand.tool = world.tool;
  const { roll } = world;
  roll.x = x;
  roll.y = y;
  // beside the shoe there is nothing that foams
  if (!onShoe(x, y + 22)) roll.much = Math.max(0, roll.much - far / 70);
  let covered = false;
  for (const piece of pieces) {
    if (piece.state !== 'sticks') continue;
    const away = Math.hypot(piece.x - x, piece.y - y);
    if (away > 34) continue;
    piece.hold -= (far / 150) * (1.25 - away / 34);
    piece.turn += (rand(world) - 0.5) * 3 * Math.min(1, far / 6);
    if (piece.hold <= 0) jump(world, piece, x, y, Math.min(220, 0.2 * (far / dt)));
    else if (away < 16) covered = true;
  }
  if (!covered) {
    const [col, row] = [Math.floor(way.x2 / coat.cell), Math.floor(way.y2 / coat.cell)];
    const brown = Math.max(look(coat, col, row, STAIN), look(coat, col - 3, row, STAIN), look(coat, col + 3, row + 2, STAIN));
    rub(coat, STAIN, way, REACH, 0, 1 - Math.exp(-far / 120));
    rub(coat, FOAM, way, REACH + 3, 150 + 90 * rand(world), 1 - Math.exp(-far / 24));
    // brown at first, then grey, then white
    rub(coat, GREY, way, REACH + 4, Math.min(245, 1.35 * brown), 1 - Math.exp(-far / 40));
    roll.much = Math.min(1, roll.much + far / 260);
    roll.dirt = lerp(roll.dirt, brown / 255, 1 - Math.exp(-far / 90));
    if (hand.travel > 50 && world.events.length < 8) {
      world.events.push(
        brown < 14 && rand(world) < 0.6
          ? { what: 'squeak' }
          : { what: 'rub', tool: hand.tool, pace: far / dt, clean: 1 - coat.sums[STAIN] / world.soiled },
      );
      hand.travel = 0;
    }
  }
}

/** Left alone, the foam runs off and takes along what it holds; a few rows at a time. */
function rinse(world: World, dt: number) {
  'worklet';
  const { cells, cols, rows, sums } = world.coat;
  const away = world.white > 0 ? 16 : world.idle > 0.5 ? 7 : 1;
  // nobody has to look for the last of it
  const fades = world.idle > 2 && sums[STAIN] < 0.22 * world.soiled && world.white === 0 ? 3 : 0;
  for (let n = Math.round(480 * dt); n > 0; n--) {
    world.row = (world.row + 1) % rows;
    for (let at = 4 * world.row * cols + FOAM, end = at + 4 * cols; at < end; at += 4) {
      if (fades > 0 && cells[at - 1] > 0) {
        const less = Math.max(0, cells[at - 1] - fades);
        sums[STAIN] += less - cells[at - 1];
        cells[at - 1] = less;
      }
      if (cells[at] === 0) continue;
      const next = Math.max(0, cells[at] - away);
      sums[FOAM] += next - cells[at];
      cells[at] = next;
    }
  }
}

function fall(world: World, dt: number) {
  'worklet';
  for (const piece of world.pieces) {
    if (piece.state === 'sticks') continue;
    if (piece.state === 'lies') {
      piece.lain += dt;
      continue;
    }
    piece.vy += 900 * dt;
    piece.x += piece.vx * dt;
    piece.y += piece.vy * dt;
    piece.turn += piece.spin * dt;
    if (piece.y < piece.floor || piece.vy < 0) continue;
    piece.y = piece.floor;
    if (piece.vy > 150) world.events.push({ what: 'patter', size: piece.near.length ? world.crusts[piece.kind].reach : 6 });
    piece.vy *= -0.28;
    piece.vx *= 0.5;
    piece.spin *= 0.3;
    if (piece.vy > -26) piece.state = 'lies';
  }
  if (world.pieces.some(({ lain }) => lain > 5)) world.pieces = world.pieces.filter(({ lain }) => lain <= 5);
}

/** Pulled away from the shoe, the lace runs through all its eyes; let go too early, it slips back. */
function pullLace(world: World, dt: number) {
  'worklet';
  const { lace } = world;
  const before = lace.pulled;
  const far = Math.hypot(lace.x - LACE.x, lace.y - LACE.y);
  if (lace.held !== undefined) lace.pulled = Math.max(lace.pulled, Math.min(1, far / 120));
  else if (lace.pulled < 1) {
    const back = 1 - Math.exp(-9 * dt);
    lace.pulled = lace.pulled < 0.01 ? 0 : lerp(lace.pulled, 0, back);
    lace.x = lerp(lace.x, LACE.x, back);
    lace.y = lerp(lace.y, LACE.y, back);
  }
  if (Math.floor(7 * before) < Math.floor(7 * lace.pulled)) world.events.push({ what: 'lace' });
  if (lace.pulled < 1) return;
  lace.held = undefined;
  world.events.push({ what: 'laced' });
  packShoes(world);
}

function tick(world: World, dt: number) {
  'worklet';
  const { coat, snail } = world;
  world.time += dt;
  if (world.packed >= 0) {
    const before = world.packed;
    world.packed += dt;
    if (before < 3.3 && world.packed >= 3.3) world.events.push({ what: 'lid' });
    if (before < 7.8 && world.packed >= 7.8 && world.place === 'forest') world.events.push({ what: 'visits' });
    return;
  }
  world.noted += dt;
  help(world, dt);
  if (world.shoe === 2) pullLace(world, dt);
  const knocked = knocks(world) && !world.hand?.snail;
  knock(world, dt);
  if (!knocked && !pours(world)) scrub(world, dt);
  pour(world, dt);
  fall(world, dt);
  rinse(world, dt);
  if (!world.hand) world.idle += dt;
  if (!world.hand || world.hand.snail) world.roll.much = Math.max(0, world.roll.much - 0.9 * dt);

  // the snail goes its own way once it is off the shoe
  if (snail.gone < 9 && !snail.held) {
    const floor = 112;
    if (onShoe(snail.x, snail.y - 6)) snail.gone = 0;
    else if (snail.y < floor) snail.y = Math.min(floor, snail.y + 300 * dt);
    else {
      snail.x += 7 * dt * (1 + 0.6 * Math.sin(3 * world.time));
      if (snail.x > 230) snail.gone = 9;
    }
  }

  if (world.white > 0) {
    const before = world.white;
    // white it may be, but first it is emptied
    world.white = pours(world) || world.tipped > 0.04 ? Math.min(before + dt, Math.max(before, SHONE)) : before + dt;
    if (before < 1.5 && world.white >= 1.5 && pours(world)) {
      world.events.push({ what: 'full' });
      if (!world.hand) world.tipped = 0.3;
    }
    if (world.shoe < 2 && before < 2 && world.white >= 2) world.events.push({ what: 'next' });
    return;
  }
  if (world.hand && world.noted > 1.5) keepShoe(world);
  if (coat.sums[STAIN] > ENOUGH * world.soiled) return;
  // the last few come off by themselves, one after the other
  const last = world.pieces.filter(({ state }) => state === 'sticks');
  if (last.length > 0) {
    if (last.length < 7 && rand(world) < 4 * dt) jump(world, last[0], last[0].x, last[0].y - 20, 60);
  } else {
    settleCoat(coat, STAIN, 0, 0, 1);
    world.white = dt;
    world.events.push({ what: 'white' });
  }
}

export function stepShoe(world: World, dt: number) {
  'worklet';
  const parts = Math.ceil(55 * dt);
  for (let n = 0; n < parts; n++) tick(world, dt / parts);
}

/** Nothing falls, runs or crawls. */
export function resting(world: World) {
  'worklet';
  const { hand, lace, packed, pieces, coat, roll, snail, idle, white, place, shoe, tipped, grains } = world;
  if (packed >= 0) return packed > (place === 'forest' ? 8 : 4);
  return (
    !hand &&
    lace.held === undefined &&
    lace.pulled === 0 &&
    Math.abs(lace.x - LACE.x) + Math.abs(lace.y - LACE.y) < 1 &&
    idle > 6 &&
    pieces.every(({ state }) => state === 'sticks') &&
    coat.sums[FOAM] === 0 &&
    roll.much === 0 &&
    // on the shoe it sits still
    (snail.gone >= 9 || onShoe(snail.x, snail.y - 6)) &&
    tipped === 0 &&
    grains.length === 0 &&
    (white === 0 || (white > 3 && shoe === 2) || (white >= SHONE && pours(world)))
  );
}
