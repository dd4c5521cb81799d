import { clamp } from '@/kit/numbers/random';
import { aim, cut, isGlass, land, raise, sing } from './blows';
import { kindOf, outlineOf } from './panes';
import type { World } from './world';

/** Seconds until a finger on the heap warms it, instead of striking. */
const RESTS = 0.22;
/** How much a blow warms the heap, of what melts it. */
const BLOW = 0.24;
/** So far it has to come to count as a stroke. */
const STROKE = 14;

const fingerAt = (world: World, id: number) => {
  'worklet';
  for (const finger of world.fingers) if (finger.id === id) return finger;
};

/** Whether the glass answers a finger that moves over it. */
const strokable = (world: World) => {
  'worklet';
  const kind = kindOf(world);
  return (kind === 'singing' || kind === 'cut') && world.standing.length > 0;
};

/** On the glass the hammer is raised; on the heap a finger warms. */
export function press(world: World, id: number, screenX: number, screenY: number) {
  'worklet';
  const { place, hammer } = world;
  const x = (screenX - place.x) / place.scale;
  const y = (screenY - place.y) / place.scale;
  world.idle = 0;
  if (world.heat >= 1) {
    // whoever cannot wait for the next glass
    world.heat += 0.18;
    return;
  }
  world.fingers = world.fingers.filter((finger) => finger.id !== id);
  world.fingers.push({ id, fromX: x, fromY: y, x, y, since: 0, far: 0 });
  if (!world.standing.length) {
    world.warming = true;
    return;
  }
  if (hammer.phase === 'striking') land(world);
  const at = aim(world, x, y);
  raise(world, at.x, at.y);
}

export function move(world: World, id: number, screenX: number, screenY: number) {
  'worklet';
  const finger = fingerAt(world, id);
  if (!finger) return;
  const { place, hammer } = world;
  const x = (screenX - place.x) / place.scale;
  const y = (screenY - place.y) / place.scale;
  const step = Math.sqrt((x - finger.x) ** 2 + (y - finger.y) ** 2);
  finger.x = x;
  finger.y = y;
  finger.far += step;
  world.idle = 0;
  if (strokable(world) && finger.far > STROKE) {
    if (hammer.phase === 'raised') hammer.phase = 'leaving';
    if (kindOf(world) === 'singing' && isGlass(world, x, y)) {
      world.events.push({ what: 'rubs', size: 0.25 + 0.75 * world.tone });
      sing(world, step / 900);
    }
  } else if (hammer.phase === 'raised') {
    hammer.x = x;
    hammer.y = y;
  }
}

/** Let go, the hammer falls: the longer it was raised, the harder. */
export function release(world: World, id: number) {
  'worklet';
  const finger = fingerAt(world, id);
  if (!finger) return;
  world.fingers = world.fingers.filter((other) => other !== finger);
  const { hammer, standing } = world;
  const warmed = world.warming;
  world.warming = warmed && world.fingers.length > 0;
  if (warmed && (finger.since > RESTS || standing.length)) {
    // another finger raised it over glass that came meanwhile
    if (hammer.phase === 'raised') hammer.phase = 'leaving';
    return;
  }
  if (strokable(world) && finger.far > STROKE) {
    if (kindOf(world) === 'cut') cut(world, finger);
    return;
  }
  if (warmed) {
    raise(world, finger.x, finger.y);
    world.heat += BLOW;
  } else if (hammer.phase !== 'raised') return;
  const { x, y } = aim(world, finger.x, finger.y);
  hammer.x = x;
  hammer.y = y;
  hammer.force = clamp((finger.since - 0.12) / 0.9, 0, 1);
  hammer.phase = 'striking';
  hammer.since = 0;
  world.events.push({ what: 'whoosh', size: hammer.force });
}

/** For those who play without seeing it: a blow where there is most glass, whatever this glass wants, or warmth for the heap. */
export function strikeFor(world: World, how: 'activate' | 'hard' | 'edge' | 'stroke' | 'cut') {
  'worklet';
  world.idle = 0;
  const { standing, hammer, high } = world;
  if (!standing.length) {
    if (!world.flying.length && world.heat < 1) world.heat = 1;
    return;
  }
  if (how === 'stroke') return sing(world, 0.35);
  const top = standing.reduce((least, shard) => Math.min(least, shard.y), 0);
  if (how === 'cut') {
    const y = 0.7 * top;
    return cut(world, { fromX: -150, fromY: y - 30, x: 150, y: y + 30 });
  }
  let largest = standing[0];
  for (const shard of standing) if (shard.area > largest.area) largest = shard;
  const corner = outlineOf(world.round, high);
  const [x, y] = how === 'edge' ? [0.97 * corner[0], corner[1] + 4] : [largest.x, largest.y];
  raise(world, x, y);
  hammer.force = how === 'hard' ? 1 : 0.3;
  hammer.phase = 'striking';
}
