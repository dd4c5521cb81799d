import { clamp } from '@/kit/numbers/random';
import type { Magnets } from './beads';
import { sortByDepth } from './chain';

/** Seconds in which the ring stands up, in which it is away, and how hard the ground pulls at a dent. */
const RISES = 1;
const AWAY = 1.5;
const GRAVITY = 900;

/** How high its middle is over the ground, turned so far. */
function heightAt(outline: readonly number[], turn: number) {
  'worklet';
  const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
  let low = 0;
  for (let n = 0; n < outline.length; n += 2) low = Math.min(low, outline[n + 1] * cos - outline[n] * sin);
  return -low;
}

/** It keeps the outline in which it was closed, x and y by turns from its middle; y goes up. */
export function standUp(world: Magnets) {
  'worklet';
  const { chain, tray, wheel, events } = world;
  world.now = 'rolling';
  world.since = 0;
  world.hand = undefined;
  let x = 0;
  let y = 0;
  for (const bead of chain) {
    x += bead.x / chain.length;
    y += bead.y / chain.length;
    bead.vx = 0;
    bead.vy = 0;
  }
  // the last link closes, and all the others give a little
  const gap = [chain[0].x - chain[chain.length - 1].x, chain[0].y - chain[chain.length - 1].y];
  const long = Math.hypot(gap[0], gap[1]) || 1;
  const open = 1 - (2 * tray.radius) / long;
  wheel.outline = chain.flatMap((bead, n) => {
    const share = open * (n / (chain.length - 1) - 0.5);
    return [bead.x + share * gap[0] - x, y - bead.y - share * gap[1]];
  });
  wheel.turn = 0;
  wheel.x = x;
  wheel.away = 0;
  wheel.most = 0;
  for (let turn = 0; turn < 6.28; turn += 0.1) wheel.most = Math.max(wheel.most, heightAt(wheel.outline, turn));
  events.push({ what: 'ring' });
  events.push({ what: 'rises' });
}

/** Up, and away over the rim: a round one rolls smoothly, one with a dent limps. Then it comes back from the other side, and falls apart. */
export function rollAway(world: Magnets, dt: number) {
  'worklet';
  const { chain, tray, wheel, since, events, beads } = world;
  const { outline } = wheel;
  const { radius, near, keep } = tray;
  const rises = clamp(since / RISES, 0, 1);
  const ground = near - 2.2 * keep;
  if (rises < 1) {
    // it turns up about its near edge
    const angle = (Math.PI / 2) * rises * rises * (3 - 2 * rises);
    const low = heightAt(outline, 0);
    const edge = ground - (1 - rises) * Math.max(0, ground - (chain[0].y + outline[1] + low));
    for (let n = 0; n < chain.length; n++) {
      const up = outline[2 * n + 1] + low;
      chain[n].x = wheel.x + outline[2 * n];
      chain[n].y = edge - up * Math.cos(angle);
      chain[n].z = radius + up * Math.sin(angle);
    }
    sortByDepth(beads);
    return false;
  }
  const high = heightAt(outline, wheel.turn);
  const wide = wheel.most;
  const middle = (tray.left + tray.right) / 2;
  const out = tray.width + 1.2 * wide;
  if (wheel.away > 0 && wheel.away < AWAY) {
    wheel.away += dt;
    if (wheel.away < AWAY) return false;
    wheel.x = -1.2 * wide;
  }
  const energy = 0.9 + 0.5 * Math.min(2, since - RISES) + (GRAVITY * (wide - high)) / (wide * wide);
  const spin = Math.sqrt(2 * energy);
  const before = high;
  wheel.turn += spin * dt;
  wheel.x += spin * high * dt;
  const now = heightAt(outline, wheel.turn);
  // a corner comes down
  if (now > before && heightAt(outline, wheel.turn - 2 * spin * dt) > before) {
    events.push({ what: 'bump', hard: clamp((wide - now) / (0.25 * wide), 0.1, 1) * (wheel.x > tray.width ? 0.3 : 1) });
  }
  const [cos, sin] = [Math.cos(wheel.turn), Math.sin(wheel.turn)];
  for (let n = 0; n < chain.length; n++) {
    const [u, v] = [outline[2 * n], outline[2 * n + 1]];
    chain[n].x = wheel.x + u * cos + v * sin;
    chain[n].y = ground;
    chain[n].z = radius + now + v * cos - u * sin;
  }
  sortByDepth(beads);
  if (wheel.away === 0 && wheel.x > out) {
    events.push({ what: 'gone' });
    wheel.away = dt;
  }
  return wheel.away >= AWAY && wheel.x > middle;
}
