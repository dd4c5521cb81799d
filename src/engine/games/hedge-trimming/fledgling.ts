import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { PERCH, type World } from './world';

const FLIES = 1.3;
const FLEES = 1.7;
/** For so long he must sit still to have his breath back, in seconds; above the second pace he is off. */
const BREATH = 2.6;
const CALM = 60;
const SCARES = 260;
/** He sets out when so much is left. */
const SETS_OUT = 0.7;

/** The tip of the open shears. */
function perchOn({ shears }: World) {
  'worklet';
  return { x: shears.x + 40 * Math.sin(shears.turn), y: shears.y - 40 * Math.cos(shears.turn) };
}

function does(world: World, what: World['bird']['does']) {
  'worklet';
  world.bird.does = what;
  world.bird.since = 0;
}

/** His first flight takes him to the first thing that is there. Tells whether the shears must not close. */
export function flutter(world: World, dt: number) {
  'worklet';
  const { bird, shears, shelf, left, all, phase, hand, events } = world;
  if (bird.does === 'home') return false;
  bird.since += dt;
  const tip = perchOn(world);
  if (bird.does === 'away') {
    if (phase !== 'front' || !hand.down || all === 0 || left > SETS_OUT * all) return false;
    does(world, 'comes');
    bird.x = 200;
    bird.y = -330;
    return false;
  }
  world.stirred = Math.max(world.stirred, 0.3);
  if (bird.does === 'comes') {
    const near = clamp(dt / Math.max(dt, FLIES - bird.since), 0, 1);
    bird.x = lerp(bird.x, tip.x, near);
    bird.y = lerp(bird.y, tip.y, near) - 22 * dt * Math.sin(9 * bird.since);
    if (bird.since < FLIES) return false;
    does(world, 'sits');
    bird.calm = 0;
    events.push({ what: 'lands' });
    return true;
  }
  if (bird.does === 'sits') {
    bird.x = tip.x;
    bird.y = tip.y;
    if (phase === 'front' && shears.pace > SCARES && bird.since > 0.5) {
      does(world, 'flees');
      events.push({ what: 'flees' });
      return false;
    }
    if (shears.pace < CALM) bird.calm += dt;
    if (bird.calm > BREATH || phase !== 'front') does(world, 'leaves');
    return true;
  }
  if (bird.does === 'flees') {
    // once around, and back: there is nowhere else to sit
    bird.x += (180 * Math.cos(3.6 * bird.since) + (tip.x - bird.x) * 0.6) * dt;
    bird.y += (-190 * Math.cos(3.6 * bird.since + 0.6) + (tip.y - 60 - bird.y) * 0.6) * dt;
    if (bird.since > FLEES) does(world, 'comes');
    return false;
  }
  const k = smoothstep(0, 1.6, bird.since);
  bird.x = lerp(bird.x, PERCH, 0.12 * k);
  bird.y = lerp(bird.y, shelf, 0.12 * k);
  if (bird.since < 1.8) return false;
  bird.x = PERCH;
  bird.y = shelf;
  bird.does = 'home';
  world.changed = true;
  events.push({ what: 'home' });
  return false;
}
