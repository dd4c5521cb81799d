import type { SkImage } from '@shopify/react-native-skia';
import { isFull, LIFTED, type Point, SHEET, type World } from './world';

/** A touch that is shorter, and moves less, is a tap: it asks for the pen. */
const TAP = { seconds: 0.32, points: 9 };
const FLUNG = 20;
const PUSHED = { below: 14, down: 70, aside: 60 };
/** Between two points of a pen's line. */
const FINE = 3;

/** A place of the window on the lifted sheet, from its upper left corner. */
const onSheet = (x: number, y: number): Point => {
  'worklet';
  return { x: x + SHEET.wide / 2, y: y + SHEET.high - LIFTED };
};

export function touch(world: World, id: number, screenX: number, screenY: number) {
  'worklet';
  const { place } = world;
  if (world.hand) return;
  const x = (screenX - place.x) / place.scale;
  const y = (screenY - place.y) / place.scale;
  world.idle = 0;
  const on = isFull(world) ? 'head' : world.writing ? 'pen' : 'sheet';
  if (on === 'sheet' && world.making > 0) return;
  const { x: penX, y: penY } = onSheet(x, y);
  if (on === 'pen' && (penX < -12 || penX > SHEET.wide + 12 || penY < -20 || penY > SHEET.high + 8)) {
    world.events.push({ what: 'aside' });
    return;
  }
  world.hand = { id, x, y, on, fromX: x, fromY: y, since: 0, far: 0 };
  if (on === 'pen') world.ink.push([{ x: penX, y: penY }]);
}

export function drag(world: World, id: number, screenX: number, screenY: number) {
  'worklet';
  const { hand, place, ink } = world;
  if (hand?.id !== id) return;
  const x = (screenX - place.x) / place.scale;
  const y = (screenY - place.y) / place.scale;
  hand.far += Math.abs(x - hand.x) + Math.abs(y - hand.y);
  hand.x = x;
  hand.y = y;
  world.idle = 0;
  if (hand.on !== 'pen') return;
  // down past the slot is no line: whoever has written pushes it in, pen or no pen
  if (y > PUSHED.below && y - hand.fromY > PUSHED.down && Math.abs(x - hand.fromX) < PUSHED.aside) {
    ink.pop();
    world.hand = undefined;
    world.events.push({ what: 'pushed' });
    return;
  }
  const line = ink[ink.length - 1];
  const last = line[line.length - 1];
  const next = onSheet(x, y);
  if ((next.x - last.x) ** 2 + (next.y - last.y) ** 2 < FINE * FINE) return;
  next.x = Math.min(SHEET.wide - 2, Math.max(2, next.x));
  next.y = Math.min(SHEET.high - 2, Math.max(2, next.y));
  line.push(next);
}

export function leave(world: World, id: number) {
  'worklet';
  const { hand, ink } = world;
  if (hand?.id !== id) return;
  world.hand = undefined;
  const tapped = hand.since < TAP.seconds && hand.far < TAP.points;
  // flung in, quicker than the paper moves
  if (hand.on === 'sheet' && !world.gripped && hand.y - hand.fromY > FLUNG) world.alone = true;
  // the mouse gets out first: nobody has to wait for her with a finger on the head
  if (hand.on === 'head' && (tapped || hand.y - hand.fromY > FLUNG)) world.alone = true;
  if (hand.on === 'pen') {
    const line = ink[ink.length - 1];
    if (tapped) ink.pop();
    else world.events.push({ what: 'stroke', line: [...line] });
  }
  if (!tapped || hand.on === 'head' || world.gripped || hand.y >= 0) return;
  if (world.loose >= 0) world.asked = true;
  else world.events.push({ what: 'tapped' });
}

/** Takes the sheet out of the slot, to be written on, or puts it back with its words. The last page is gone for good. */
export function layPage(world: World, page: SkImage | null, writing: boolean) {
  'worklet';
  world.page?.dispose();
  world.page = page;
  world.writing = writing;
  world.ink = [];
  world.hand = undefined;
  world.idle = 0;
}

/** For those who do not push with a finger. */
export function pushFor(world: World) {
  'worklet';
  world.idle = 0;
  if (isFull(world)) {
    world.making = 0.01;
    world.events.push({ what: 'pressed' });
  } else if (world.loose < 0 && world.making === 0 && !world.writing) world.alone = true;
}

/** Until it is half through, it can be had back. */
export function pullFor(world: World) {
  'worklet';
  if (!world.gripped || world.cut > SHEET.high / 2) return;
  world.alone = false;
  world.gripped = false;
  world.motor = 0;
  world.events.push({ what: 'free' });
}
