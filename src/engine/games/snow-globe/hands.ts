/*
 * Turns fingers on the screen into knocks, key winding and hide and seek. The first finger is kept
 * on the globe and follows its moves; lifting it marks it as left, and if it was quick and hardly
 * moved, it winds the key or knocks. A knock picks the nearest thing under the point, then the
 * village answers by moving animals, dropping snow and pushing events.
 */
import type { Touches } from '@/kit/canvas/touches';
import { bringNose, giveUp, hide, type Walker } from './folk';
import { type Globe, type Knocked, keptOf } from './globe';
import { GLOBE, KEY_AT, seen } from './looks';
import { resting, windKey } from './sim';
import { slipOff } from './snow';

/** Points of the globe that a finger may move and still knock, and the seconds that it may stay. */
const KNOCKS = { points: 9, seconds: 0.4 };

const own = ({ place: { x, y, scale } }: Globe, px: number, py: number) => {
  'worklet';
  // Undoes the place: with its x at 200 and a scale of 0.5, a touch at 250 lies 100 points right
  // of the middle.
  return [(px - x) / scale, (py - y) / scale];
};

/** So often the hare lets himself be found between two falls. */
export const FINDS = 3;

/** Hide and seek: it counts if he sat still. */
function find(globe: Globe, hare: Walker, time: number) {
  'worklet';
  const { village, turn, events } = globe;
  const sat = hare.way.length === 0;
  // The count goes 1, 2, 3 and back to 0: at 3 he gives up and runs his lap, and the next find
  // sends him hiding for a new round.
  if (sat) globe.found = (globe.found + 1) % (FINDS + 1);
  else if (globe.found === FINDS) return; // nobody stops him in his lap
  if (globe.found === FINDS) giveUp(hare, turn);
  else hide(hare, village, turn, Math.floor(time * 10));
  // Pushed after his new way is set, because keptOf stores the end of that way as his place.
  if (sat) events.push({ what: 'found', times: globe.found, kept: keptOf(globe) });
}

function answer(globe: Globe, on: Knocked, found: number, time: number) {
  'worklet';
  const { village, walkers, turn, events, roofs, bare, awake, cover } = globe;
  globe.startled = globe.still ? 0 : 1;
  // Any knock wakes the foxes, even one on bare glass; a fox hit itself loses this again in hide.
  for (const walker of walkers) if (walker.who === 'fox') walker.awake = 4;
  if (on === 'house') {
    // Its snow slips off, and somebody looks who it was.
    const { x, z, size } = village.houses[found].at;
    awake[found] = 4;
    // A roof gives its snow once while it counts as bare, and none under thin cover. The window
    // was lit before this, so somebody looks out either way.
    if ((roofs[found] ?? 0) > 0.5 || cover < 0.3) return;
    roofs[found] = 1;
    slipOff(globe, x, 78 * size, z, 46 * size, 26, time);
    events.push({ what: 'slips', much: size });
  } else if (on === 'tree' || on === 'thing') {
    const { x, z, size, thing } = village.things[found];
    if ((bare[found] ?? 0) > 0.5 || cover < 0.3 || thing === 'snowman' || thing === 'sledge') return;
    bare[found] = 1;
    const high = (thing === 'fir' ? 92 : thing === 'small fir' ? 58 : thing === 'post' ? 20 : 54) * size;
    slipOff(globe, x, high, z, (on === 'tree' ? 24 : 8) * size, on === 'tree' ? 14 : 5, time);
    events.push({ what: 'slips', much: 0.5 * size });
  } else if (on === 'hare') {
    // With the nose he is sent back to the snowman, and that doesn't count as a find.
    if (globe.thief) bringNose(walkers[found]);
    else find(globe, walkers[found], time);
  } else if (on === 'fox') hide(walkers[found], village, turn, Math.floor(time * 10));
}

/** A finger knocks on the glass, and whatever stands behind it answers. */
export function knock(globe: Globe, x: number, y: number) {
  'worklet';
  const { village, turn, walkers, events, time } = globe;
  // The middle of the glass is at -112, so straight above and below it knocks count from -304 to
  // 80.
  if (x * x + (y + GLOBE.up) ** 2 > (GLOBE.radius + 12) ** 2) return;
  const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
  let on: Knocked = 'glass';
  let found = -1;
  let front = 1000;
  /** Whether the finger is on something, and nothing stands nearer. */
  const meets = (ox: number, oy: number, oz: number, wide: number, high: number) => {
    const [sx, sy, behind] = seen(ox, oy, oz, cos, sin);
    // Up is negative, so the box reaches from 10 points below the foot to its full height above. A
    // hit moves the front nearer, and at equal depth the one tested first stays.
    if (behind >= front || Math.abs(x - sx) > wide || y > sy + 10 || y < sy - high) return false;
    front = behind;
    return true;
  };
  village.houses.forEach(({ at }, i) => {
    if (meets(at.x, 0, at.z, 40 * at.size, 100 * at.size)) [on, found] = ['house', i];
  });
  village.things.forEach(({ thing, x: ox, y: up, z, size }, i) => {
    const tree = thing === 'fir' || thing === 'small fir';
    const [wide, high] = thing === 'fir' ? [26, 108] : thing === 'small fir' ? [18, 70] : thing === 'bird' ? [14, 20] : [16, 54];
    // Small things stay easy to hit: a bird of size 0.5 would reach 7 points to each side, but
    // gets 12.
    if (meets(ox, up, z, Math.max(12, wide * size), high * size)) [on, found] = [thing === 'bird' ? 'bird' : tree ? 'tree' : 'thing', i];
  });
  walkers.forEach(({ who, x: ox, z }, i) => {
    if (meets(ox, 0, z, 19, 34)) [on, found] = [who, i];
  });
  answer(globe, on, found, time);
  events.push({ what: 'knock', on });
}

export function touchGlobe(globe: Globe, id: number, px: number, py: number) {
  'worklet';
  const [x, y] = own(globe, px, py);
  globe.idle = 0;
  // A further finger knocks as it comes down and isn't stored, so its moves and its lifting are
  // ignored by id.
  if (globe.finger) return knock(globe, x, y);
  const on = Math.abs(x) < 52 && Math.abs(y - KEY_AT) < 38 ? 'key' : 'globe';
  const at = { x, y, lastX: x, lastY: y, fromX: x, fromY: y };
  globe.finger = { id, on, ...at, seconds: 0, gathers: false, speedX: 0, speedY: 0, fastest: 0, left: false };
}

export function moveGlobe(globe: Globe, id: number, px: number, py: number) {
  'worklet';
  const { finger } = globe;
  if (finger?.id !== id || finger.left) return;
  [finger.x, finger.y] = own(globe, px, py);
}

export function leaveGlobe(globe: Globe, id: number) {
  'worklet';
  const { finger } = globe;
  if (finger?.id !== id) return;
  finger.left = true;
  const { x, y, fromX, fromY, seconds, on } = finger;
  // Measured straight from where it came down, in the globe's points, so the limit grows with the
  // globe on the screen.
  if ((x - fromX) ** 2 + (y - fromY) ** 2 > KNOCKS.points ** 2 || seconds > KNOCKS.seconds) return;
  if (on === 'key') windKey(globe);
  else knock(globe, x, y);
}

/** For those who don't see where to knock: the hare if he has something to hide or sits in the front, else the first house. */
export function knockBlindly(globe: Globe) {
  'worklet';
  const hare = globe.walkers.findIndex(({ who }) => who === 'hare');
  const { thief, walkers, turn } = globe;
  // The same depth as in seen: below 0 is nearer than the middle.
  const inFront = hare >= 0 && walkers[hare].x * Math.sin(turn) + walkers[hare].z * Math.cos(turn) < 0;
  const on: Knocked = inFront || (thief && hare >= 0) ? 'hare' : 'house';
  globe.idle = 0;
  answer(globe, on, on === 'hare' ? hare : 0, globe.time);
  globe.events.push({ what: 'knock', on });
}

export const HANDS: Touches<Globe> & { resting: typeof resting } = { down: touchGlobe, move: moveGlobe, up: leaveGlobe, resting };
