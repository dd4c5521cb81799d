import type { Globe } from './globe';
import { GROUND } from './looks';
import { heightAt } from './snow';

/** Where gathered snow came down: a ball, a second one on it, and with the third somebody with a hat. */
export type Heap = {
  x: number;
  z: number;
  balls: number;
  /** To which side he looks: to whoever made him. */
  turn: number;
  /** Seconds since the last ball lies there; less than 0 while it still falls. */
  since: number;
};

/** So many balls make a snowman, so large beside the one of the village. */
export const WHOLE = 3;
export const SIZE = 0.74;
/** What is smaller crumbles. */
const LEAST = 16;
/** A ball lands on another one that is so near, and beside whatever else stands there. */
const NEAR = 36;
const ROOM = 20;
/** More of them would be a crowd. */
const MOST = 5;

export const heapsOf = (kept: readonly number[]) => {
  const heaps: Heap[] = [];
  for (let i = 0; i + 3 < kept.length; i += 4) {
    heaps.push({ x: kept[i], z: kept[i + 1], balls: kept[i + 2], turn: kept[i + 3] / 100, since: 9 });
  }
  return heaps;
};

export function packedHeaps(heaps: readonly Heap[]) {
  'worklet';
  return heaps.flatMap(({ x, z, balls, turn }) => [Math.round(x), Math.round(z), balls, Math.round(100 * turn)]);
}

/** Whether nothing stands on the snow there. */
function isFree({ village, heights }: Globe, x: number, z: number) {
  'worklet';
  if (x * x + z * z > (0.86 * GROUND) ** 2) return false;
  for (const [dx, dz] of [
    [0, 0],
    [9, 0],
    [-9, 0],
    [0, 9],
    [0, -9],
  ])
    if (heightAt(heights, x + dx, z + dz) > 4) return false;
  return village.things.every((thing) => (thing.x - x) ** 2 + (thing.z - z) ** 2 > ROOM ** 2);
}

/** From a roof it rolls to the front, in steps of so many points. */
const ROLLS = { points: 11, most: 8 };

/** A ball of so many flakes comes down in so many seconds. Gives what it has become there; 0 for loose snow. */
export function pile(globe: Globe, x: number, z: number, many: number, seconds: number) {
  'worklet';
  const { heaps, turn } = globe;
  if (many < LEAST) return 0;
  for (let step = 0; step <= ROLLS.most; step++) {
    const way = step * ROLLS.points;
    const [px, pz] = [x - way * Math.sin(turn), z - way * Math.cos(turn)];
    const nearest = heaps.find((heap) => (heap.x - px) ** 2 + (heap.z - pz) ** 2 < (heap.balls < WHOLE ? NEAR : ROOM) ** 2);
    const since = -seconds - 0.05 * step;
    if (nearest && nearest.balls < WHOLE) {
      nearest.balls++;
      nearest.turn = -turn;
      nearest.since = since;
      return nearest.balls;
    }
    if (nearest || !isFree(globe, px, pz)) continue;
    if (heaps.length >= MOST) heaps.shift();
    heaps.push({ x: px, z: pz, balls: 1, turn: -turn, since });
    return 1;
  }
  return 0;
}

/** A shake whirls up what is not done yet. */
export function whirlUp(globe: Globe) {
  'worklet';
  globe.heaps = globe.heaps.filter(({ balls }) => balls === WHOLE);
}

/** What comes to the village needs its place. */
export function makeWay(globe: Globe) {
  'worklet';
  globe.heaps = globe.heaps.filter(({ x, z }) => isFree(globe, x, z));
}

/** For those who don't see where: a ball on the one that is begun, or on a free place in the front. */
export function pileBlindly(globe: Globe) {
  'worklet';
  const { heaps, turn } = globe;
  const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
  const begun = heaps.find(({ balls }) => balls < WHOLE);
  if (begun) return pile(globe, begun.x, begun.z, LEAST, 0);
  for (let way = 0; way < 12; way++) {
    const [across, behind] = [(way % 2 ? -1 : 1) * 18 * Math.ceil(way / 2), -70];
    const found = pile(globe, across * cos + behind * sin, behind * cos - across * sin, LEAST, 0);
    if (found) return found;
  }
  return 0;
}
