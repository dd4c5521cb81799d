import { clamp } from '@/kit/numbers/random';
import { rub } from '../../shared/wiping/coat';
import { insetAt } from './places';
import { frozenAt } from './running';
import { LINES, NOTHING } from './showers';
import { keptDrops } from './sim';
import { CLEAR, type Drop, grease, ICE, newDrop, type Rain } from './world';

/** So near to its edge a drop can be taken, in points. */
const REACH = 30;

/** Takes the drop under a finger, or lays the finger on the bare glass. */
export function touchRain(rain: Rain, id: number, left: number, top: number) {
  'worklet';
  const { pane, drops } = rain;
  const [x, y] = [left - pane.x, top - pane.y];
  if (x < 0 || y < 0 || x > pane.width || y > pane.height) return;
  let held: Drop | undefined;
  let near = REACH;
  for (const one of drops) {
    // large ones are meant before small ones
    const far = Math.hypot(one.x - x, one.y - y) - 2.4 * one.size;
    if (one.carries !== NOTHING || one.size < 2.6 || far > near || frozenAt(rain, one.x, one.y)) continue;
    near = far;
    held = one;
  }
  rain.fingers.push({ id, x, y, toX: x, toY: y, lift: held ? y - held.y : 0, drop: held, wiped: 0, heard: 0, writes: !held, line: [] });
  if (held) rain.events.push({ what: 'hold', size: held.size });
}

export function moveRain(rain: Rain, id: number, left: number, top: number) {
  'worklet';
  const finger = rain.fingers.find((one) => one.id === id);
  if (!finger) return;
  finger.toX = left - rain.pane.x;
  finger.toY = top - rain.pane.y;
}

/** What was wiped off the glass gathers under the finger, and hangs there. */
export function leaveRain(rain: Rain, id: number) {
  'worklet';
  const finger = rain.fingers.find((one) => one.id === id);
  if (!finger) return;
  rain.fingers = rain.fingers.filter((one) => one !== finger);
  if (!finger.drop && finger.wiped >= 12) {
    const size = Math.min(12, 2.6 * Math.cbrt(finger.wiped / 6));
    const y = clamp(finger.y + 12, 10, rain.pane.height - 20);
    const inset = insetAt(rain.pane, y) + size + 2;
    rain.drops.push(newDrop(clamp(finger.x, inset, rain.pane.width - inset), y, size));
  }
  if (finger.line.length >= 6) {
    rain.lines = [...rain.lines, finger.line].slice(-LINES);
    grease(rain, finger.line);
  }
  const kept = { lines: rain.lines, ...(rain.sun === undefined && { drops: keptDrops(rain) }) };
  rain.events.push({ what: 'left', kept });
}

/** For those who do not see the drops: a finger's work for one of the two that race, or for any large drop before that. */
export function feed(rain: Rain, carries: number) {
  'worklet';
  const { mist, drops } = rain;
  rain.quiet = 0;
  if (rain.time === 0) rain.time = 0.01;
  let one: Drop | undefined;
  for (const other of drops) if (other.carries === carries && other.size > (one?.size ?? 0)) one = other;
  if (!one) return;
  rub(mist, ICE, { x1: one.x, y1: one.y, x2: one.x, y2: one.y + 90 }, 30, 0, 1);
  rub(mist, CLEAR, { x1: one.x, y1: one.y, x2: one.x, y2: one.y + 20 }, 14, 255, 1);
  rain.drops.push({ ...newDrop(one.x, one.y + one.size + 4, 9), led: true });
  if (carries === NOTHING) one.size = Math.max(one.size, 18);
}
