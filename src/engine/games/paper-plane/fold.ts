import { clamp } from '@/kit/numbers/random';
import { BROAD, NARROW } from './air';
import type { Finger, Fold, FoldName, View, World } from './world';

/** The sheet while it is folded: its middle and its width, in points. Its own measure is its width. */
export function sheetIn({ width, height, top, bottom }: View) {
  'worklet';
  const across = Math.min(0.56 * width, 0.34 * (height - top - bottom));
  return { x: width / 2, y: top + 0.16 * across + 0.72 * across + 22, size: across };
}

/** Which fold comes next, for a stroke from a place in a direction; without a direction it is a tap. */
function nextFold(fold: Fold, x: number, y: number, dx: number, dy: number): FoldName {
  'worklet';
  if (fold.left < 1 && fold.right < 1) return x + 0.2 * dx > 0 || dx < -0.02 ? 'right' : 'left';
  if (fold.left < 1) return 'left';
  if (fold.right < 1) return 'right';
  if (fold.sides < 1 && fold.tip < 1)
    return dx === 0 && dy === 0 ? (y < -0.28 ? 'tip' : 'sides') : Math.abs(dx) > Math.abs(dy) ? 'sides' : 'tip';
  return 'half';
}

/** So far a stroke has to go, in widths of the sheet. */
const WAY = 0.45;

export function dragFold({ view, fold, events }: World, finger: Finger) {
  'worklet';
  const { x, y, size } = sheetIn(view);
  const dx = (finger.x - finger.fromX) / size;
  const dy = (finger.y - finger.fromY) / size;
  if (!fold.held) {
    if (fold.going || Math.hypot(dx, dy) < 0.05) return;
    fold.held = nextFold(fold, (finger.fromX - x) / size, (finger.fromY - y) / size, dx, dy);
    events.push({ what: 'grip' });
  }
  fold[fold.held] = clamp((Math.hypot(dx, dy) - 0.05) / WAY, 0.02, 0.97);
}

/** A stroke that went far enough is finished by the paper itself. */
export function dropFold({ view, fold }: World, finger: Finger) {
  'worklet';
  if (fold.going) return;
  const { x, y, size } = sheetIn(view);
  const name = fold.held ?? nextFold(fold, (finger.x - x) / size, (finger.y - y) / size, 0, 0);
  fold.to = !fold.held || fold[name] > 0.3 ? 1 : 0;
  fold.held = undefined;
  fold.going = name;
}

export function foldNext({ fold }: World, name?: FoldName) {
  'worklet';
  if (fold.going || fold.held) return;
  fold.going = name ?? nextFold(fold, -1, 0, 0, 0);
  fold.to = 1;
}

/** Lets a flap go on by itself; true once the plane is folded. */
export function stepFold(world: World, dt: number) {
  'worklet';
  const { fold, events } = world;
  const name = fold.going;
  if (!name) return false;
  const way = fold.to - fold[name];
  const pace = 3.4 * dt;
  if (Math.abs(way) > pace) {
    fold[name] += Math.sign(way) * pace;
    return false;
  }
  fold[name] = fold.to;
  fold.going = undefined;
  if (!fold.to) return false;
  if (name === 'sides') world.wing = NARROW;
  if (name === 'tip') world.wing = BROAD;
  events.push({ what: 'crease' });
  return name === 'half';
}
