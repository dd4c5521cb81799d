import { approach, swing } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';
import { isHers } from './strokes';
import type { Bear, World } from './world';

/** He sees where a ball goes a fifth of a second late, and then is no quicker than this; in a match it depends on how well he plays. */
const LATE = 0.2;
const RUNS = 190;
const IN_MATCH = [44, 56, 68];
/** His bat is held so far beside him. */
export const ASIDE = 47;
const HERS = { x: -62, aside: 24 };
/** How long she is away for a ball. */
export const FETCHES = 2.6;

const isUp = ({ phase }: World) => {
  'worklet';
  return phase === 'rises' || phase === 'stands';
};

function lookOn(world: World, bear: Bear, dt: number) {
  'worklet';
  const { ball, phase, since } = world;
  const up = isUp(world);
  swing(bear.push, 0, dt, 17, 0.5);
  bear.lookX = approach(bear.lookX, up ? 0.8 : clamp((ball.x - bear.x) / 60, -1, 1), dt, 0.1);
  bear.lookY = approach(bear.lookY, up ? -1 : clamp(1 - ball.y / 45, -1, 1), dt, 0.1);
  bear.glad = approach(bear.glad, up && since > 3 ? 1 : phase === 'falls' && since > 0.5 ? 0.6 : 0, dt, 0.2);
  bear.blink = bear.blink < -0.14 ? 1.6 + 3 * Math.abs(Math.sin(5 * world.seconds + bear.x)) : bear.blink - dt;
}

/** She bounces when it is her turn, and runs after what flew past her. */
function moveCub(world: World, cub: Bear, dt: number) {
  'worklet';
  const { phase, mine, t, since, flight } = world;
  const comes = phase === 'plays' && mine && world.strokes % 2 === 0 && world.strokes > 0;
  const away = phase === 'fetches' ? Math.sin(Math.PI * clamp(since / FETCHES, 0, 1)) : 0;
  cub.x = approach(cub.x, HERS.x - 170 * away, dt, 0.07);
  cub.toX = comes && t > LATE ? flight.to.x : cub.x + HERS.aside;
  cub.batX = approach(cub.batX, cub.toX, dt, 0.09);
  cub.batY = approach(cub.batY, comes ? 24 : isHers(world) && !isUp(world) ? 36 : 18, dt, 0.14);
  lookOn(world, cub, dt);
}

export function moveBears(world: World, dt: number) {
  'worklet';
  const { bear, cub, flight, mine, t, phase, match, strength } = world;
  const forHer = cub !== undefined && world.strokes % 2 === 0;
  const comes = phase === 'plays' && mine && !forHer;
  const home = isUp(world) ? -22 : cub ? 26 : 0;
  if (comes && t > LATE) bear.toX = flight.to.x;
  else if (!comes) bear.toX = cub && isUp(world) ? 26 : home;
  // The arm goes first, and he follows it.
  // A long rally makes him heavy.
  const runs = match ? IN_MATCH[strength] * Math.max(0.15, 1 - world.rally / 14) : RUNS;
  bear.batX += clamp(bear.toX + (comes ? 0 : ASIDE) - bear.batX, -runs * dt, runs * dt);
  bear.batY = approach(bear.batY, comes ? flight.to.y : 24, dt, 0.16);
  bear.x = approach(bear.x, comes ? Math.max(cub ? 12 : -70, bear.toX - ASIDE) : bear.toX, dt, 0.24);
  lookOn(world, bear, dt);
  if (cub) moveCub(world, cub, dt);
}
