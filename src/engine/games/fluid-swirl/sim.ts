import { clamp } from '@/kit/numbers/random';
import type { Room } from '../../shared/stage/room';
import { WAYS } from './figures';
import { type Finger, type Fold, HOLDER, MESH, type Pearl, pearlsOf, type Syrup } from './syrup';

/** Steps a second, and how many pass at once when it is stirred on to where it was. */
const PACE = 60;
const HURRY = 4;
/** Syrup is thick: nothing in it is quicker, in points a second, and it stands again after so many seconds. */
const QUICKEST = 430;
const TIRES = 0.4;
/** How broad a finger is for the syrup, in points. */
const FINGER = 44;
/** A fold is done when something has moved so far, in points; and so many are remembered. */
const FOLD = 34;
const MOST = 240;
/** A finger that has stood still for so long, in seconds, turns time back. */
const PATIENCE = 0.55;
/** From so many folds on nobody can say any more what it was. */
export const HAZE = 20;
/** Every so manieth fold has a note. */
const NOTES = 4;
/** So many steps of stirring are kept. */
const KEEPS = 800;
/** So many pictures of the way back are made, one in each step. */
export const PICTURES = 60;

/** Which way the syrup goes at a place, in points a second. */
function current({ cols, rows, stream }: Syrup, x: number, y: number): [number, number] {
  'worklet';
  const u = clamp(x / MESH, 0.01, cols - 1.01);
  const v = clamp(y / MESH, 0.01, rows - 1.01);
  const [col, row] = [Math.floor(u), Math.floor(v)];
  const at = row * cols + col;
  const [a, b, c, d] = [stream[at], stream[at + 1], stream[at + cols], stream[at + cols + 1]];
  const [s, t] = [u - col, v - row];
  return [((c - a) * (1 - s) + (d - b) * s) / MESH, -((b - a) * (1 - t) + (d - c) * t) / MESH];
}

/** A finger takes the syrup along: most where it is, less and less further away. At the rim nothing moves. */
function drag(syrup: Syrup, { x, y }: Finger, vx: number, vy: number) {
  'worklet';
  const { cols, rows, stream, free } = syrup;
  const [hasX, hasY] = current(syrup, x, y);
  const dx = vx - hasX;
  const dy = vy - hasY;
  if (Math.abs(dx) + Math.abs(dy) < 0.5) return;
  for (let row = 0; row < rows; row++) {
    const down = row * MESH - y;
    const end = (row + 1) * cols;
    let right = -x;
    for (let n = row * cols; n < end; n++) {
      if (free[n] > 0) {
        const far = 1 + (right * right + down * down) / (FINGER * FINGER);
        stream[n] += (free[n] * (dx * down - dy * right)) / Math.sqrt(Math.sqrt(far) * far);
      }
      right += MESH;
    }
  }
}

/** The fold at a place between the knots. */
function foldAt(cols: number, rows: number, fold: Fold, x: number, y: number, out: { x: number; y: number }) {
  'worklet';
  const u = Math.min(cols - 1.001, Math.max(0, x / MESH));
  const v = Math.min(rows - 1.001, Math.max(0, y / MESH));
  const col = Math.floor(u);
  const row = Math.floor(v);
  const s = u - col;
  const t = v - row;
  const at = 2 * (row * cols + col);
  const below = at + 2 * cols;
  out.x = (fold[at] * (1 - s) + fold[at + 2] * s) * (1 - t) + (fold[below] * (1 - s) + fold[below + 2] * s) * t;
  out.y = (fold[at + 1] * (1 - s) + fold[at + 3] * s) * (1 - t) + (fold[below + 1] * (1 - s) + fold[below + 3] * s) * t;
}

/** Moves everything on, and says how far the furthest has come since the fold began. */
function flow(syrup: Syrup, dt: number) {
  'worklet';
  const { cols, rows, stream, fold, spare, free } = syrup;
  // in cells, not in points
  const step = dt / (2 * MESH * MESH);
  let most = 0;
  for (let row = 1; row < rows - 1; row++) {
    for (let col = 1; col < cols - 1; col++) {
      const here = row * cols + col;
      if (free[here] === 0 && stream[here + 1] === 0) continue;
      const dx = (stream[here + cols] - stream[here - cols]) * step;
      const dy = (stream[here - 1] - stream[here + 1]) * step;
      // `foldAt`, written out: this is where the time goes. Nothing comes from beyond the next knot.
      const left = dx > 0 ? col - 1 : col;
      const top = dy > 0 ? row - 1 : row;
      const s = col - dx - left;
      const t = row - dy - top;
      const at = 2 * (top * cols + left);
      const below = at + 2 * cols;
      const a = (1 - s) * (1 - t);
      const b = s * (1 - t);
      const c = (1 - s) * t;
      const d = s * t;
      const x = fold[at] * a + fold[at + 2] * b + fold[below] * c + fold[below + 2] * d - dx * MESH;
      const y = fold[at + 1] * a + fold[at + 3] * b + fold[below + 1] * c + fold[below + 3] * d - dy * MESH;
      spare[2 * here] = x;
      spare[2 * here + 1] = y;
      const far = x * x + y * y;
      if (far > most) most = far;
    }
  }
  syrup.fold = spare;
  syrup.spare = fold;
  return Math.sqrt(most);
}

/** A pearl never leaves the dish. */
function float({ width, height }: Room, pearl: Pearl, x: number, y: number) {
  'worklet';
  pearl.x = clamp(x, pearl.radius + 4, width - pearl.radius - 4);
  pearl.y = clamp(y, pearl.radius + 4, height - pearl.radius - 4);
}

const places = ({ pearls }: Syrup) => {
  'worklet';
  return pearls.flatMap(({ x, y }) => [x, y]);
};

function endFold(syrup: Syrup) {
  'worklet';
  const { folds, tracks, tune, fingers, hurries, shows, room, gone } = syrup;
  const finger = fingers[0];
  const sounds = finger !== undefined && (folds.length + gone) % NOTES === 0;
  const high = sounds ? clamp((room.bottom - finger.y) / (room.bottom - room.top), 0, 1) : -1;
  if (sounds && !hurries && !shows) syrup.events.push({ what: 'note', high });
  tune.push(high);
  folds.push(syrup.fold);
  tracks.push(places(syrup));
  if (folds.length + gone === HAZE && syrup.returns > 0 && !hurries) syrup.events.push({ what: 'forgets' });
  syrup.fold = new Float32Array(syrup.fold.length);
  if (folds.length <= MOST) return;
  syrup.gone++;
  for (const list of [folds, tracks, tune]) list.shift();
}

/** What comes back: the same again, until it was stirred beyond recognition. */
function choose({ figure, found, folds, gone, returns, spin, alone, together }: Syrup) {
  'worklet';
  if (returns === 0 || folds.length + gone < HAZE) return figure;
  const way = WAYS[2 * together > alone ? 2 : spin > 0 ? 0 : 1];
  const fresh = way.find((one) => !found.includes(one));
  return fresh ?? way[(way.indexOf(figure as never) + 1) % way.length];
}

function whole(syrup: Syrup) {
  'worklet';
  const { next, found } = syrup;
  syrup.back = undefined;
  syrup.folds = [];
  syrup.tracks = [];
  syrup.tune = [];
  syrup.gone = 0;
  syrup.fold.fill(0);
  syrup.pearls = pearlsOf(syrup.middle, next);
  syrup.figure = next;
  syrup.returns++;
  syrup.strokes = [];
  syrup.fingers = syrup.fingers.filter(({ id }) => id !== HOLDER);
  for (const finger of syrup.fingers) finger.line = [];
  syrup.step = 0;
  syrup.spin = syrup.alone = syrup.together = 0;
  syrup.glow = 1;
  syrup.found = found.includes(next) ? found : [...found, next];
  syrup.events.push({ what: 'whole', figure: next, kept: { figure: next, returns: syrup.returns, found: syrup.found, strokes: [] } });
}

/** All runs back, the quicker the more there is: it starts and ends softly. */
function unwind(syrup: Syrup, dt: number) {
  'worklet';
  const { folds, tracks, pearls, tune, next: figure, middle, room } = syrup;
  const left = syrup.back ?? 0;
  const pace = 3 + 0.62 * Math.min(left, Math.max(0, folds.length - left) * 3 + 3);
  const next = Math.max(0, left - pace * dt);
  syrup.back = next;
  const fold = Math.floor(next);
  if (fold < Math.floor(left) && tune[fold] >= 0) syrup.events.push({ what: 'echo', high: tune[fold] });
  const part = next - fold;
  // a new figure wants its pearls somewhere else
  const home = pearlsOf(middle, figure);
  const gone = (1 - next / folds.length) ** 2;
  pearls.forEach((pearl, n) => {
    'worklet';
    const from = tracks[fold];
    const to = tracks[fold + 1] ?? from;
    const x = from[2 * n] + part * (to[2 * n] - from[2 * n]) + gone * (home[n].x - tracks[0][2 * n]);
    const y = from[2 * n + 1] + part * (to[2 * n + 1] - from[2 * n + 1]) + gone * (home[n].y - tracks[0][2 * n + 1]);
    float(room, pearl, x, y);
  });
  if (next === 0) whole(syrup);
}

/** Where the finger moves on, time does, too. */
function goOn(syrup: Syrup) {
  'worklet';
  const { back, folds, tracks, pearls } = syrup;
  if (back === undefined) return;
  const fold = Math.floor(back);
  const part = back - fold;
  const open = folds[fold];
  for (let n = 0; n < syrup.fold.length; n++) syrup.fold[n] = open ? part * open[n] : 0;
  // the pearls had begun to go elsewhere
  const from = tracks[fold];
  const away = pearls.flatMap(({ x, y }, n) => [x - from[2 * n], y - from[2 * n + 1]]);
  syrup.folds.length = fold;
  syrup.tune.length = fold;
  syrup.tracks = tracks.slice(0, fold + 1).map((track) => track.map((place, n) => place + away[n]));
  syrup.back = undefined;
  syrup.figure = syrup.next;
}

/** Strokes of before are drawn again, by nobody. */
function haunt(syrup: Syrup) {
  'worklet';
  const { ghosts, fingers, step, room } = syrup;
  for (const { id, line } of ghosts) {
    let at = 0;
    while (at + 3 < line.length && line[at + 3] <= step) at += 3;
    if (line[0] > step) continue;
    const part = at + 3 < line.length ? (step - line[at]) / (line[at + 3] - line[at]) : 0;
    const x = 0.001 * room.width * (line[at + 1] + part * ((line[at + 4] ?? 0) - line[at + 1]));
    const y = 0.001 * room.height * (line[at + 2] + part * ((line[at + 5] ?? 0) - line[at + 2]));
    const finger = fingers.find((one) => one.id === id);
    if (finger) {
      finger.toX = x;
      finger.toY = y;
    } else fingers.push({ id, x, y, toX: x, toY: y, still: 0, wayX: 0, wayY: 0, line: [] });
    if (at + 3 >= line.length) syrup.fingers = syrup.fingers.filter((one) => one.id !== id);
  }
  syrup.ghosts = ghosts.filter(({ line }) => line[line.length - 3] > step);
  if (syrup.ghosts.length === 0) syrup.hurries = false;
}

/** The last seconds of stirring, so that they can be repeated. */
export function keptStrokes({ strokes, fingers, step }: Syrup): number[][] {
  'worklet';
  const all = [...strokes, ...fingers.filter(({ line }) => line.length > 5).map(({ line }) => line)];
  const last = all.filter((line) => line[line.length - 3] > step - KEEPS);
  const from = Math.max(step - KEEPS, Math.min(...last.map((line) => line[0])));
  return last.map((line) => {
    'worklet';
    const part: number[] = [];
    for (let n = 0; n < line.length; n += 3) if (line[n] >= from) part.push(line[n] - from, line[n + 1], line[n + 2]);
    return part;
  });
}

function follow(syrup: Syrup, finger: Finger, dt: number) {
  'worklet';
  const { room, step } = syrup;
  const wayX = finger.toX - finger.x;
  const wayY = finger.toY - finger.y;
  const way = Math.sqrt(wayX * wayX + wayY * wayY);
  finger.still = way < 0.6 ? finger.still + dt : 0;
  const quick = Math.min(1, (QUICKEST * dt) / Math.max(way, 0.001));
  if (syrup.back === undefined && syrup.turn === undefined && finger.still < 0.12) {
    drag(syrup, finger, (wayX * quick) / dt, (wayY * quick) / dt);
    const before = Math.sqrt(finger.wayX * finger.wayX + finger.wayY * finger.wayY);
    if (way > 0.6 && before > 0.6) syrup.spin += (finger.wayX * wayY - finger.wayY * wayX) / (way * before);
  }
  if (way > 0.6) {
    finger.wayX = wayX;
    finger.wayY = wayY;
    // on a slow phone several steps pass at once, so none of them can be counted on
    const { line } = finger;
    if (finger.id >= 0 && (line.length === 0 || step - line[line.length - 3] >= 3)) {
      line.push(step, Math.round((1000 * finger.toX) / room.width), Math.round((1000 * finger.toY) / room.height));
    }
  }
  finger.x = finger.toX;
  finger.y = finger.toY;
}

function live(syrup: Syrup) {
  'worklet';
  const dt = 1 / PACE;
  const { stream, room, events } = syrup;
  if (syrup.ghosts.length) haunt(syrup);
  const { fingers } = syrup;
  if (!syrup.tracks.length) syrup.tracks.push(places(syrup));
  syrup.glow = syrup.glow < 0.01 ? 0 : syrup.glow * Math.exp(-dt / 0.7);
  let waits = fingers.length > 0;
  let stirs = 0;
  for (const finger of fingers) {
    follow(syrup, finger, dt);
    if (finger.still < PATIENCE) waits = false;
    if (finger.still === 0) stirs++;
  }
  if (stirs === 1) syrup.alone++;
  else if (stirs > 1) syrup.together++;

  if (waits && syrup.turn === undefined && syrup.back === undefined && syrup.folds.length > 0) {
    endFold(syrup);
    stream.fill(0);
    syrup.next = choose(syrup);
    syrup.turn = 0;
    events.push({ what: 'turns' });
  }
  if (syrup.turn !== undefined) {
    // it holds its breath while the way back is made
    if (!waits) syrup.turn = undefined;
    else if (syrup.turn < 1) syrup.turn = Math.min(1, syrup.turn + 1 / Math.max(12, Math.min(PICTURES, syrup.folds.length)));
    else {
      syrup.turn = undefined;
      if (room.still) return whole(syrup);
      syrup.back = syrup.folds.length;
    }
    return;
  }
  if (syrup.back !== undefined) {
    if (waits) unwind(syrup, dt);
    else goOn(syrup);
    return;
  }
  const left = Math.exp(-dt / TIRES);
  let steep = 0;
  for (let n = 0; n < stream.length; n++) {
    const now = stream[n] * left;
    stream[n] = now;
    if (now > steep) steep = now;
    else if (-now > steep) steep = -now;
  }
  syrup.speed = steep;
  if (fingers.length || steep >= 20) syrup.step++;
  if (steep < 20) return;
  for (const pearl of syrup.pearls) {
    const [vx, vy] = current(syrup, pearl.x, pearl.y);
    float(room, pearl, pearl.x + vx * dt, pearl.y + vy * dt);
  }
  if (flow(syrup, dt) > FOLD) endFold(syrup);
  if (syrup.hurries || syrup.shows) return;
  if (fingers.length && syrup.step % 6 === 0) events.push({ what: 'stirred', speed: steep });
  if (fingers.length && syrup.step % 90 === 0) events.push({ what: 'kept', kept: { strokes: keptStrokes(syrup) } });
}

export function stepSyrup(syrup: Syrup, seconds: number) {
  'worklet';
  syrup.due = Math.min(syrup.due + seconds * PACE, 3);
  for (; syrup.due >= 1; syrup.due--) for (let n = syrup.hurries ? HURRY : 1; n > 0; n--) live(syrup);
}

/**
 * Where each knot finds its colour in the picture that was taken after `taken` folds, seen after `now` of them, in points. `net` is a
 * list of places, one for each knot.
 */
export function trace({ cols, rows, folds, fold, back, gone }: Syrup, taken: number, now: number, net: { x: number; y: number }[]) {
  'worklet';
  const found = { x: 0, y: 0 };
  const whole = Math.floor(now);
  const part = now - whole;
  // while all goes on, the open fold belongs to it
  const open = back === undefined && whole === folds.length + gone ? fold : part > 0 ? folds[whole - gone] : undefined;
  const share = back === undefined ? 1 : part;
  for (let n = 0; n < net.length; n++) {
    let x = (n % cols) * MESH + (open ? share * open[2 * n] : 0);
    let y = Math.floor(n / cols) * MESH + (open ? share * open[2 * n + 1] : 0);
    for (let older = whole - 1; older >= taken; older--) {
      foldAt(cols, rows, folds[older - gone], x, y, found);
      x += found.x;
      y += found.y;
    }
    net[n].x = x;
    net[n].y = y;
  }
}

export function resting({ back, turn, speed, fingers, folds, ghosts, glow }: Syrup) {
  'worklet';
  if (back !== undefined || turn !== undefined || ghosts.length || glow > 0 || speed >= 20) return false;
  // one that lies there after all has come back
  return (
    fingers.length === 0 || (folds.length === 0 && fingers.every(({ still, x, y, toX, toY }) => still > PATIENCE && x === toX && y === toY))
  );
}
