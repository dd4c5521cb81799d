import { clamp, lerp } from '@/kit/numbers/random';
import {
  bandAround,
  type Crease,
  creaseBetween,
  edgesAcross,
  foldOver,
  type Layer,
  layFlat,
  mirrored,
  type Point,
  reachOf,
} from './layers';

/** A fold on its way: the cloth is held at `from`, which is now seen `at` another place and wants to go to `aim`. */
export type Fold = { from: Point; at: Point; aim: Point; lift: number; held: boolean; opens: boolean };

/** Who holds it: where the finger came down and is now, and the edge or corner that it took. */
type Grip = { x: number; y: number; edge?: Point; corner: boolean; far: number };

/** A sheet that lies on a table and can be folded along any line, again and again. */
export type Sheet = {
  outline: readonly number[];
  layers: Layer[];
  creases: Crease[];
  band: Point[];
  fold?: Fold;
  grip?: Grip;
};

/** How near a finger has to be to take a corner, and an edge. */
const CORNER = 52;
const EDGE = 46;
/** Edges that would miss each other by less meet: a share of the sheet's length, within bounds in points. */
const MEET = { share: 0.17, least: 26, most: 46 };
/** A finger that moved less has tapped. */
const TAP = 9;
/** What is lifted at once under a finger. */
const PINCH = 22;
/** A flap that is led by less falls back. */
const SLIGHT = 34;

export function newCloth(outline: readonly number[], creases: readonly Crease[] = []): Sheet {
  'worklet';
  let layers = [layFlat(outline)];
  for (const crease of creases) layers = foldOver(layers, crease).layers;
  return { outline, layers, creases: [...creases], band: bandAround(layers) };
}

/** How the sheet looks now: the layers from `rest` on are in the air. */
export function layersNow({ layers, fold }: Sheet) {
  'worklet';
  const crease = fold && creaseBetween(fold.from, fold.at);
  return { ...(crease ? foldOver(layers, crease) : { layers, rest: layers.length }), crease };
}

/** The real corners: where a band around the sheet turns sharply. */
export function cornersOf(band: readonly Point[]) {
  'worklet';
  return band.filter((point, i) => {
    const [before, after] = [band[(i + band.length - 1) % band.length], band[(i + 1) % band.length]];
    const [ax, ay, bx, by] = [point.x - before.x, point.y - before.y, after.x - point.x, after.y - point.y];
    return (ax * bx + ay * by) / (Math.hypot(ax, ay) * Math.hypot(bx, by)) < 0.86;
  });
}

const nearest = (points: readonly Point[], x: number, y: number, reach: number) => {
  'worklet';
  let found: Point | undefined;
  let least = reach;
  for (const point of points) {
    const far = Math.hypot(point.x - x, point.y - y);
    if (far < least) [found, least] = [point, far];
  }
  return found;
};

/** Where one leaves the sheet if one goes from a point in a direction. */
function edgeToward(band: readonly Point[], x: number, y: number, dx: number, dy: number): Point {
  'worklet';
  let [least, found] = [Number.POSITIVE_INFINITY, { x, y }];
  for (let i = 0; i < band.length; i++) {
    const [one, two] = [band[i], band[(i + 1) % band.length]];
    const [ex, ey] = [two.x - one.x, two.y - one.y];
    const cross = dx * ey - dy * ex;
    if (Math.abs(cross) < 1e-6) continue;
    const t = ((one.x - x) * ey - (one.y - y) * ex) / cross;
    const along = ((one.x - x) * dy - (one.y - y) * dx) / cross;
    // From outside, the edge that is nearest to the finger counts.
    if (along >= -0.001 && along <= 1.001 && t > -EDGE && t < least) [least, found] = [t, { x: x + t * dx, y: y + t * dy }];
  }
  return found;
}

function nearestEdge(band: readonly Point[], x: number, y: number): { point: Point; far: number } {
  'worklet';
  let [point, least] = [band[0], Number.POSITIVE_INFINITY];
  for (let i = 0; i < band.length; i++) {
    const [one, two] = [band[i], band[(i + 1) % band.length]];
    const [ex, ey] = [two.x - one.x, two.y - one.y];
    const t = clamp(((x - one.x) * ex + (y - one.y) * ey) / Math.max(1e-6, ex * ex + ey * ey), 0, 1);
    const on = { x: one.x + t * ex, y: one.y + t * ey };
    const far = Math.hypot(on.x - x, on.y - y);
    if (far < least) [point, least] = [on, far];
  }
  return { point, far: least };
}

function holds(band: readonly Point[], x: number, y: number) {
  'worklet';
  return band.every((one, i) => {
    const two = band[(i + 1) % band.length];
    return (two.x - one.x) * (y - one.y) - (two.y - one.y) * (x - one.x) >= 0;
  });
}

export function middleOf(band: readonly Point[]): Point {
  'worklet';
  const [across, down] = [reachOf(band, 1, 0), reachOf(band, 0, 1)];
  return { x: (across.least + across.most) / 2, y: (down.least + down.most) / 2 };
}

/** How long it is in a direction. */
export function spanOf(band: readonly Point[], nx: number, ny: number) {
  'worklet';
  const { least, most } = reachOf(band, nx, ny);
  return most - least;
}

/** What is on its way has arrived. Returns whether the sheet is folded once more. */
function settleFold(sheet: Sheet) {
  'worklet';
  const { fold } = sheet;
  sheet.fold = undefined;
  const crease = fold && !fold.opens && creaseBetween(fold.from, fold.aim);
  if (!crease) return false;
  const { layers, rest } = foldOver(sheet.layers, crease);
  if (rest === 0 || rest === layers.length) return false;
  sheet.layers = layers;
  sheet.creases.push(crease);
  sheet.band = bandAround(layers);
  return true;
}

/** Takes hold of the sheet, if a finger comes down on it or close to it: the edge below it rises at once. */
export function takeSheet(sheet: Sheet, x: number, y: number) {
  'worklet';
  const { band } = sheet;
  const edge = nearestEdge(band, x, y);
  const on = holds(band, x, y);
  if (sheet.grip || (!on && edge.far > EDGE)) return false;
  if (sheet.fold) settleFold(sheet);
  const corner = nearest(cornersOf(band), x, y, CORNER);
  const point = corner ?? (edge.far < EDGE ? edge.point : undefined);
  sheet.grip = { x, y, edge: point, corner: corner !== undefined, far: 0 };
  if (!point) return true;
  const middle = middleOf(sheet.band);
  // An edge rises straight, a corner towards the middle.
  let [dx, dy] = [middle.x - point.x, middle.y - point.y];
  if (!corner)
    [dx, dy] = Math.abs(point.x - middle.x) * spanOf(band, 0, 1) > Math.abs(point.y - middle.y) * spanOf(band, 1, 0) ? [dx, 0] : [0, dy];
  const long = Math.max(1, Math.hypot(dx, dy));
  const aim = { x: point.x + (dx / long) * PINCH, y: point.y + (dy / long) * PINCH };
  sheet.fold = {
    from: point,
    at: { x: lerp(point.x, aim.x, 0.3), y: lerp(point.y, aim.y, 0.3) },
    aim,
    lift: 0.3,
    held: true,
    opens: false,
  };
  return true;
}

/** The crease for a cloth that is led from one point to another. Edges are folded straight, and where edges nearly meet, they meet. */
function creaseFor({ band, layers }: Sheet, from: Point, to: Point, corner: boolean): { crease?: Crease; meets: boolean } {
  'worklet';
  const free = creaseBetween(from, to);
  if (!free) return { meets: false };
  const upright = Math.abs(free.ny) > Math.abs(free.nx);
  const straight = Math.max(Math.abs(free.nx), Math.abs(free.ny));
  if (corner && straight < 0.955) {
    const other = nearest(
      cornersOf(band).filter((point) => point !== from),
      to.x,
      to.y,
      MEET.most,
    );
    return other ? { crease: creaseBetween(from, other), meets: true } : { crease: free, meets: false };
  }
  const [nx, ny] = upright ? [0, Math.sign(free.ny)] : [Math.sign(free.nx), 0];
  const { least, most } = reachOf(band, nx, ny);
  const led = (from.x - to.x) * nx + (from.y - to.y) * ny;
  // Who leads it too far means to fold it in half: no edge hangs out behind.
  const far = Math.max(most - led / 2, (least + most) / 2);
  // The edge that is led lands on another one, on the middle, or so that what is left fits over it.
  const lands = 2 * far - most;
  const long = most - least;
  const close = clamp(MEET.share * long, MEET.least, MEET.most);
  let [miss, best] = [close, lands];
  for (const edge of [...edgesAcross(layers, nx, ny), least, most - long / 2, most - (2 * long) / 3]) {
    // The far edge draws it most: to fold in half is what a hand means first.
    const gap = Math.abs(edge - lands) * (edge - least < 3 ? 0.6 : 1);
    if (gap < miss && most - edge > 20) [miss, best] = [gap, edge];
  }
  return { crease: { nx, ny, far: (most + best) / 2 }, meets: miss < close };
}

/** Leads the cloth. True in the moment in which its edge meets another one. */
export function leadSheet(sheet: Sheet, x: number, y: number) {
  'worklet';
  const { grip, band } = sheet;
  if (!grip) return false;
  const [dx, dy] = [x - grip.x, y - grip.y];
  const long = Math.hypot(dx, dy);
  const before = grip.far;
  grip.far = Math.max(before, long);
  if (grip.far < TAP) return false;
  // Whoever takes it in the middle, or pulls along an edge, means the edge that lies behind.
  if (before < TAP && !grip.corner) grip.edge = edgeToward(band, grip.x, grip.y, -dx / long, -dy / long);
  const from = grip.edge;
  if (!from) return false;
  const to = { x: from.x + dx, y: from.y + dy };
  const { crease, meets } = creaseFor(sheet, from, to, grip.corner);
  const aim = crease ? mirrored(from, crease) : from;
  const { fold } = sheet;
  const met = fold ? Math.hypot(fold.aim.x - aim.x, fold.aim.y - aim.y) > 1 && meets : false;
  if (!fold || fold.from !== from)
    sheet.fold = { from, at: { x: from.x + dx / long, y: from.y + dy / long }, aim, lift: 0.3, held: true, opens: false };
  else fold.aim = aim;
  return met;
}

/** Lets go. A tap is for the caller to answer; a slight fold falls back. */
export function leaveSheet(sheet: Sheet): 'tapped' | 'falls' | 'back' | undefined {
  'worklet';
  const { grip, fold } = sheet;
  sheet.grip = undefined;
  if (!grip) return undefined;
  const slight = !fold || Math.hypot(fold.aim.x - fold.from.x, fold.aim.y - fold.from.y) < SLIGHT;
  if (fold) {
    fold.held = false;
    if (slight) {
      fold.aim = fold.from;
      fold.opens = true;
    }
  }
  return grip.far < TAP ? 'tapped' : slight ? 'back' : 'falls';
}

/** Folds it by itself: `at` what share of its length, seen in a direction. */
export function foldBy(sheet: Sheet, nx: number, ny: number, at = 0.5) {
  'worklet';
  if (sheet.fold) settleFold(sheet);
  const { least, most } = reachOf(sheet.band, nx, ny);
  const middle = middleOf(sheet.band);
  const crease = { nx, ny, far: lerp(least, most, at) };
  const over = most - (middle.x * nx + middle.y * ny);
  const from = { x: middle.x + over * nx, y: middle.y + over * ny };
  sheet.fold = { from, at: { x: from.x - nx, y: from.y - ny }, aim: mirrored(from, crease), lift: 0.2, held: false, opens: false };
}

/** Opens the last fold again. */
export function openFold(sheet: Sheet) {
  'worklet';
  if (sheet.fold) settleFold(sheet);
  const crease = sheet.creases.pop();
  if (!crease) return false;
  const { layers, band } = newCloth(sheet.outline, sheet.creases);
  const { most } = reachOf(band, crease.nx, crease.ny);
  const from = band.find(({ x, y }) => x * crease.nx + y * crease.ny > most - 0.01) ?? band[0];
  Object.assign(sheet, { layers, band });
  sheet.fold = { from, at: mirrored(from, crease), aim: from, lift: 0, held: false, opens: true };
  return true;
}

/** Moves the fold on. Tells when it has come down, or lies open again. */
export function stepSheet(sheet: Sheet, dt: number, still: boolean): 'folded' | 'open' | undefined {
  'worklet';
  const { fold } = sheet;
  if (!fold) return undefined;
  const { at, aim, held, opens } = fold;
  const near = still ? 1 : 1 - Math.exp(-dt * (held ? 24 : opens ? 9 : 15));
  at.x = lerp(at.x, aim.x, near);
  at.y = lerp(at.y, aim.y, near);
  const left = Math.hypot(at.x - aim.x, at.y - aim.y);
  const up = held ? 1 : opens ? clamp(left / 60, 0, 0.8) : clamp(left / 50, 0, 0.9);
  // It is lifted softly, and falls faster and faster.
  fold.lift =
    held || opens
      ? lerp(fold.lift, up, 1 - Math.exp(-dt * 13))
      : Math.max(0, Math.min(fold.lift, up + 0.4) - dt * (1.4 + 6 * (1 - fold.lift)));
  if (held || left > 1.2 || (!opens && fold.lift > 0 && !still)) return undefined;
  const folded = settleFold(sheet);
  return folded ? 'folded' : opens ? 'open' : undefined;
}
