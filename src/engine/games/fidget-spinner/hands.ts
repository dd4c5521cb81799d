import type { Touches } from '@/kit/canvas/touches';
import { startle } from './guest';
import { flick, resting } from './sim';
import { type Hand, RADIUS, SIZES, WAITING, type World, wantOf } from './spinners';

/** A thumb is so much larger than a ring that looks out from under the next. */
const THUMB = 17;
const CAP = 26;

function own({ place: { x, y, scale } }: World, px: number, py: number) {
  'worklet';
  return [(px - x) / scale, (py - y) / scale];
}

/** A finger takes the slowest of the spinners that it may mean. The cap in the middle slows them all. */
function under({ spinners, offers }: World, x: number, y: number): Hand['on'] | undefined {
  'worklet';
  if (offers && spinners.length < SIZES.length && (x - WAITING.x) ** 2 + (y - WAITING.y) ** 2 < 62 ** 2) return 'next';
  const far = Math.sqrt(x * x + y * y);
  if (far < CAP && spinners.some(({ speed }) => Math.abs(speed) > 2)) return 'cap';
  let on: number | undefined;
  for (let i = 0; i < spinners.length; i++) {
    const [inner, outer] = [(SIZES[i + 1] ?? 0) * RADIUS * (i + 1 < spinners.length ? 1 : 0), SIZES[i] * RADIUS];
    if (far < inner - THUMB || far > outer + THUMB) continue;
    if (on === undefined || Math.abs(spinners[i].speed) <= Math.abs(spinners[on].speed)) on = i;
  }
  return on;
}

export function touchSpinner(world: World, id: number, px: number, py: number) {
  'worklet';
  const [x, y] = own(world, px, py);
  const { guest, spinners, events } = world;
  if ((x - guest.x) ** 2 + (y - guest.y) ** 2 < 22 ** 2 && spinners.every(({ speed }) => Math.abs(speed) < 1)) {
    startle(guest);
    events.push({ what: 'flies' });
    return;
  }
  const on = under(world, x, y);
  if (on === undefined) return;
  world.hands.push({
    id,
    x,
    y,
    lastX: x,
    lastY: y,
    pace: 0,
    on,
    stood: typeof on === 'number' && spinners[on].speed === 0,
    wound: typeof on === 'number' && wantOf(world.set) === 'wind' && Math.abs(spinners[on].speed) < 9 ? 0 : undefined,
    seconds: 0,
    left: false,
  });
  if (typeof on === 'number') events.push({ what: 'touched', spinner: on, speed: Math.abs(spinners[on].speed) });
}

export function dragSpinner(world: World, id: number, px: number, py: number) {
  'worklet';
  for (const hand of world.hands) if (hand.id === id && !hand.left) [hand.x, hand.y] = own(world, px, py);
}

export function leaveSpinner(world: World, id: number) {
  'worklet';
  for (const hand of world.hands) if (hand.id === id) hand.left = true;
}

/** For those who don't see it: a good flick for each of them. */
export function flickAll(world: World) {
  'worklet';
  for (let i = 0; i < world.spinners.length; i++) flick(world, i, (9 + i) * (i % 2 && wantOf(world.set) === 'against' ? -1 : 1));
}

/** And a hand on the cap, until all stand. */
export function stopAll(world: World) {
  'worklet';
  for (const spinner of world.spinners) spinner.speed = Math.sign(spinner.speed) * Math.min(Math.abs(spinner.speed), 3);
}

export const HANDS: Touches<World> & { resting: typeof resting } = { down: touchSpinner, move: dragSpinner, up: leaveSpinner, resting };
