import { HANGS, toWater, within } from './basin';
import { DRAG, slip } from './sim';
import { STANDS, type Water } from './world';

/** How high over the water a drop hangs, in points. */
export const HIGH = 92;
/** A finger that lifts sends its drop off, in points a second: a tap is answered at once. */
const FLICK = 430;
/** A drop that falls this near to a heart falls into it, in points. */
const KIND = 34;
/** In so many seconds the water swings back: small drops that fall in this beat add up. */
const IN_TIME = 0.31;

/** What a glazed basin can sound like. */
const NOTES = 4;

/** How heavy the drop is that hangs over a finger. */
export function sizeOf(held: number, light: boolean) {
  'worklet';
  return light ? 0.34 : 0.34 + 0.66 * (1 - Math.exp(-held / 0.7));
}

export function touchWater(water: Water, id: number, left: number, top: number) {
  'worklet';
  const { basin, table, bowls, duck, events } = water;
  const bowl = bowls.find(
    ({ corner }) => Math.hypot(table.stands[corner].x - left, table.stands[corner].y - top) < table.stands[corner].wide + 7,
  );
  if (bowl) {
    bowl.ring = 0;
    water.calm = 0;
    events.push({ what: 'bowl', note: bowl.corner });
    return;
  }
  const at = toWater(basin, left, top);
  const { x, y, far } = within(basin, at.x, at.y);
  if (far > 1.25) return;
  if (water.set !== undefined) {
    if (water.set < STANDS) return;
    // like a gong: deep in the middle, high at the rim
    events.push({ what: 'bowl', note: Math.min(NOTES - 1, Math.floor(NOTES * far)) });
    water.gleams.push({ x, y, age: 0 });
    if (duck) slip(duck, duck.x - x, duck.y - y, water.still);
    water.calm = 0;
    return;
  }
  water.calm = 0;
  water.fingers.push({ id, x, y, toX: x, toY: y, held: 0, out: false, way: 0 });
  events.push({ what: 'touch', size: 0.2 });
}

export function moveWater(water: Water, id: number, left: number, top: number) {
  'worklet';
  const finger = water.fingers.find((one) => one.id === id);
  if (!finger) return;
  const { x, y } = toWater(water.basin, left, top);
  finger.toX = x;
  finger.toY = y;
  water.calm = 0;
}

/** Lets the drop fall that hangs over a finger. */
export function leaveWater(water: Water, id: number) {
  'worklet';
  const { basin, hearts } = water;
  const finger = water.fingers.find((one) => one.id === id);
  if (!finger) return;
  water.fingers = water.fingers.filter((one) => one !== finger);
  water.calm = 0;
  if (finger.out || water.set !== undefined) return;
  let { x, y } = within(basin, finger.toX, finger.toY);
  for (const heart of hearts) if (Math.hypot(x - heart.x, y - heart.y) * basin.cell < KIND) ({ x, y } = heart);
  water.drops.push({ x, y, size: sizeOf(finger.held, water.light), high: HIGH, speed: FLICK, right: 0, down: 0, hangs: 0 });
}

/** What a hand would do at a place, for somebody who can't: one heavy drop, or small ones that keep time. */
export function dropAt(water: Water, x: number, y: number) {
  'worklet';
  if (water.set !== undefined || water.drops.length) return;
  const size = sizeOf(2, water.light);
  for (let n = 0; n < (water.light ? 6 : 1); n++) {
    water.drops.push({ x, y, size, high: HIGH, speed: 120, right: 0, down: 0, hangs: 0.5 + n * IN_TIME });
  }
  water.calm = 0;
}

/** Sends the duck to the heart that is further away. */
export function sendDuck({ duck, hearts }: Water) {
  'worklet';
  if (!duck) return;
  const [far, near] = hearts;
  const to = duck.y > (far.y + near.y) / 2 ? far : near;
  duck.right = (to.x - duck.x) * (1 - DRAG);
  duck.down = (to.y - duck.y) * (1 - DRAG);
}

/** The bell has grown wet: a drop falls from it, and its rings show where they meet. */
export function drip(water: Water) {
  'worklet';
  const heart = water.hearts.find(({ bell }) => bell && !bell.rung);
  if (!heart || water.fingers.length || water.drops.length || water.set !== undefined) return;
  water.calm = 0;
  // where another bell hangs, it must not ring that
  const size = water.hearts.every(({ bell }) => bell) ? 0.5 : 0.85;
  water.drops.push({ x: heart.x, y: heart.y, size, high: HANGS - 4, speed: 0, right: 0, down: 0, hangs: 0.9 });
}
