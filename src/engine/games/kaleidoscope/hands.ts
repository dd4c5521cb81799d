import type { Touches } from '@/kit/canvas/touches';
import { clamp } from '@/kit/numbers/random';
import { EYE, GLASS, PHOTO, RING } from './looks';
import { dropBit, pressEye, resting } from './sim';
import { type Place, TRAY, type World } from './tube';

/** A tap stays so near, in points of the tube, and so short, in seconds. */
const TAP = { points: 8, seconds: 0.35 };

/** Which thing of the drawer lies under a finger, as a kind of bit; -1 for none. The last of them may be photographs. */
export function inTray({ tray }: Place, photos: number, px: number, py: number) {
  'worklet';
  const at = Math.floor((px - tray.x) / (tray.scale * TRAY.each) + 3);
  if (Math.abs(py - tray.y) > 34 * tray.scale || at < 0 || at > 5) return -1;
  return at < 6 - photos ? GLASS + at : PHOTO + 6 * (5 - at);
}

export function touchTube(world: World, id: number, px: number, py: number) {
  'worklet';
  const { place, drawer, photos } = world;
  world.calm = 0;
  const kind = drawer > 0.5 && !world.carried ? inTray(place, photos, px, py) : -1;
  if (kind >= 0) {
    world.carried = { id, kind, x: px, y: py };
    world.events.push({ what: 'taken' });
    return;
  }
  const [x, y] = [(px - place.x) / place.scale, (py - place.y) / place.scale];
  if (!world.hand) world.hand = { id, x, y, way: 0, fromX: x, fromY: y, seconds: 0 };
}

export function moveTube(world: World, id: number, px: number, py: number) {
  'worklet';
  const { hand, carried, place } = world;
  if (carried?.id === id) {
    carried.x = px;
    carried.y = py;
  }
  if (hand?.id !== id) return;
  const [x, y] = [(px - place.x) / place.scale, (py - place.y) / place.scale];
  // near the middle a finger would turn the tube by far too much
  const far = Math.max(70 * 70, hand.x * hand.x + hand.y * hand.y);
  hand.way += clamp((hand.x * (y - hand.y) - hand.y * (x - hand.x)) / far, -0.6, 0.6);
  hand.x = x;
  hand.y = y;
  world.calm = 0;
}

export function leaveTube(world: World, id: number) {
  'worklet';
  const { hand, carried, place } = world;
  if (carried?.id === id) {
    world.carried = undefined;
    const [x, y] = [(carried.x - place.x) / place.scale, (carried.y - place.y) / place.scale];
    // A tap on a thing drops it in as well.
    const tapped = inTray(place, world.photos, carried.x, carried.y) === carried.kind;
    if (tapped || x * x + y * y < RING * RING) dropBit(world, carried.kind);
  }
  if (hand?.id !== id) return;
  world.hand = undefined;
  const { x, y, fromX, fromY, seconds } = hand;
  if ((x - fromX) ** 2 + (y - fromY) ** 2 > TAP.points ** 2 || seconds > TAP.seconds) return;
  if (x * x + y * y < EYE * EYE) pressEye(world);
}

export const HANDS: Touches<World> & { resting: typeof resting } = { down: touchTube, move: moveTube, up: leaveTube, resting };
