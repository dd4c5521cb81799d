import { clamp, lerp, rand, smoothstep } from '@/kit/numbers/random';
import { addSpark, throwSparks } from './sparks';
import { APART, type Fish, type Lake, type Piece, type Place, tipOf } from './world';

// Who and what comes over the lake.

/** In the middle of the sky lies what both draw. */
export function middleOf({ width, top, shore, scale }: Place) {
  'worklet';
  return { x: width / 2, y: lerp(top + 40 * scale, shore, 0.48) };
}

/** Pieces that he writes in a second, and the longest stroke of yours that he can answer. */
const HIS_PACE = 62;
const LONGEST = 200;
const STROKES = 3;
const LEAVES = 10;

/** Your stroke is over: he draws the same one, mirrored. */
export function answerStroke(lake: Lake) {
  'worklet';
  const { turns, pieces, written, place } = lake;
  const count = written - turns.from;
  if (turns.his <= turns.mine || turns.way.length > 0 || turns.gone >= 0 || count < 7) return;
  const { x } = middleOf(place);
  turns.mine++;
  turns.his++;
  turns.way = pieces.slice(-count).map((piece) => {
    'worklet';
    return { ...piece, x: 2 * x - piece.x, turn: Math.PI - piece.turn };
  });
  turns.at = 0;
  turns.wait = 0.5;
}

/** Whether your hand may write into it now. */
export function isYourTurn({ turns, written }: Pick<Lake, 'turns' | 'written'>) {
  'worklet';
  return turns.his > turns.mine && turns.way.length === 0 && turns.gone < 0 && written - turns.from < LONGEST;
}

/** He begins: a short line down the middle, with nothing to either side. */
function begin(lake: Lake) {
  'worklet';
  const { turns, place } = lake;
  const { x, y } = middleOf(place);
  const way: Piece[] = [];
  for (let n = 0; n < 17; n++)
    way.push({ x: x + 1.4 * Math.sin(0.5 * n), y: y + (n - 7) * APART * place.scale, turn: Math.PI / 2, born: 0, kind: n % 3 });
  turns.way = way;
  turns.at = 0;
  turns.wait = 1.2;
  turns.his = 1;
}

export function stepTurns(lake: Lake, dt: number) {
  'worklet';
  const { turns, pieces, seconds, state } = lake;
  if (turns.gone >= 0) {
    turns.gone += dt / LEAVES;
    if (turns.gone < 1) return;
    // the sky is free for another one
    lake.pieces = [];
    lake.turns = { his: 0, mine: 0, from: lake.written, way: [], at: 0, wait: 0, gone: -1 };
    return;
  }
  if (lake.ends) return;
  if (turns.his === 0 && state === 'burning') begin(lake);
  if (turns.way.length === 0) return;
  turns.wait -= dt;
  if (turns.wait > 0) return;
  const before = Math.floor(turns.at);
  turns.at = Math.min(turns.way.length, turns.at + HIS_PACE * dt);
  for (let n = before; n < Math.floor(turns.at); n++) pieces.push({ ...turns.way[n], born: seconds });
  if (turns.at < turns.way.length) return;
  turns.way = [];
  turns.from = lake.written;
  if (turns.mine < STROKES) return;
  turns.gone = 0;
  lake.events.push({ what: 'flies' });
}

/** Where he is writing in the sky, if he is. */
export function hisPen({ turns }: Pick<Lake, 'turns'>): Piece | undefined {
  'worklet';
  return turns.wait <= 0 ? turns.way[Math.min(turns.way.length - 1, Math.floor(turns.at))] : undefined;
}

/** A line that nearly comes back to itself is a ring, and something jumps through it. */
export function findRing(lake: Lake) {
  'worklet';
  const { pieces, place, seconds } = lake;
  const last = pieces[pieces.length - 1];
  if (!last || lake.fishes.some(({ t }) => t < 1)) return;
  const least = 40 * place.scale;
  let [left, right, up, down] = [last.x, last.x, last.y, last.y];
  for (let n = pieces.length - 2; n >= 0; n--) {
    const { x, y, born } = pieces[n];
    if (born < lake.ringed || seconds - born > 2.8) return;
    left = Math.min(left, x);
    right = Math.max(right, x);
    up = Math.min(up, y);
    down = Math.max(down, y);
    const wide = Math.min(right - left, down - up);
    if (wide < least || pieces.length - n < 16 || Math.hypot(x - last.x, y - last.y) > 0.3 * wide) continue;
    lake.ringed = seconds;
    lake.rings++;
    const [cx, cy] = [(left + right) / 2, (up + down) / 2];
    const water = clamp(cy + 190 * place.scale, place.shore + 34 * place.scale, place.y - 26 * place.scale);
    const size = clamp((down - up) / (150 * place.scale), 0.55, 1.25);
    // one, then two, then a whole family
    const many = lake.rings % 3 || 3;
    for (let k = 0; k < many; k++)
      lake.fishes.push({ x: cx, y: cy, water, side: cx < place.width / 2 ? 1 : -1, t: -0.5 - 0.34 * k, size: size * (k ? 0.62 : 1) });
    return;
  }
}

/** Where a fish is, and where it looks to. */
export function fishAt({ x, y, water, side, t, size }: Fish, scale: number) {
  'worklet';
  const u = 2 * t - 1;
  const wide = (60 + 50 * size) * scale;
  return { x: x + side * u * wide, y: y + (water - y) * u * u, turn: Math.atan2(2 * u * (water - y), side * wide) };
}

export function stepFishes(lake: Lake, dt: number) {
  'worklet';
  const { fishes, place } = lake;
  for (const fish of fishes) {
    const before = fish.t;
    fish.t += dt / 1.25;
    const out = before < 0 && fish.t >= 0;
    if (out || (before < 1 && fish.t >= 1)) {
      const at = fishAt({ ...fish, t: out ? 0 : 1 }, place.scale);
      for (let n = 0; n < 9; n++)
        addSpark(lake, at.x + 16 * (rand(lake) - 0.5), at.y, 150 * (rand(lake) - 0.5), -90 - 170 * rand(lake), true);
      lake.events.push({ what: 'splash' });
    }
    if (before < 0.5 && fish.t >= 0.5 && fish.size > 0.5) lake.events.push({ what: 'through' });
  }
  // he over there has a ring, too, and a fish
  if (fishes.length > 0 && fishes.every(({ t }) => t > 5)) lake.fishes = [];
}

const ROWS = 13;

/** Where the boat is, and how large. */
export function boatAt({ boat, place, seconds }: Pick<Lake, 'boat' | 'place' | 'seconds'>) {
  'worklet';
  const near = smoothstep(0, 1, boat.way);
  const { himX, shore, scale, width, y } = place;
  const bob = place.still ? 0 : Math.sin(1.3 * seconds);
  const size = lerp(0.2, 1, near * near) * scale;
  return {
    x: lerp(himX, 0.6 * width, near),
    y: lerp(shore + 5, y - 74 * scale, near * near) + 1.6 * bob * near,
    size,
    turn: 0.02 * bob * near,
  };
}

/** The end of what he holds up. */
export function hisTip(lake: Pick<Lake, 'boat' | 'place' | 'seconds'>) {
  'worklet';
  const { x, y, size } = boatAt(lake);
  return { x: x - 46 * size, y: y - 112 * size };
}

/** He sees your light, and rows over; he has a sparkler, but no fire. */
export function stepBoat(lake: Lake, dt: number) {
  'worklet';
  const { boat, state, finger } = lake;
  if (!boat.lit && lake.ends) {
    // Nobody has fire any more: he rows home by the stars.
    boat.warm = 0;
    boat.way = Math.max(0, boat.way - dt / ROWS);
    return;
  }
  if (!boat.lit) {
    if (boat.way < 1) {
      if (state === 'burning' || boat.way > 0.1) boat.way = Math.min(1, boat.way + dt / ROWS);
      if (boat.way === 1) lake.events.push({ what: 'comes' });
      return;
    }
    const [tip, his] = [tipOf(lake), hisTip(lake)];
    const touches = state === 'burning' && finger >= 0 && Math.hypot(tip.x - his.x, tip.y - his.y) < 26 * lake.place.scale;
    boat.warm = clamp(boat.warm + (touches ? dt / 1.3 : -dt / 0.8), 0, 1);
    if (boat.warm < 1) return;
    boat.lit = true;
    boat.stays = 3;
    throwSparks(lake, 26, 0, 0);
    lake.events.push({ what: 'gives', kept: { gave: true } });
    return;
  }
  boat.stays -= dt;
  if (boat.stays < 0) boat.way = Math.max(0, boat.way - dt / ROWS);
}

/** Whether he is out on the lake, and not where he always stands. */
export function isOut({ boat }: Pick<Lake, 'boat'>) {
  'worklet';
  return boat.way > 0.02;
}
