import { clamp } from '@/kit/numbers/random';
import { hangsAt, SMALLER, STEP, type World } from './world';

/** More than this, and it has to be put straight by hand, in radians. */
const CROOKED = 0.03;

/** Pulled up more on one side than on the other. */
export function pullOn({ balloons }: Pick<World, 'balloons'>) {
  'worklet';
  let pull = 0;
  for (const { tie = 0 } of balloons) pull += tie;
  return pull;
}

/** The last picture comes down as its balloons burst, and hangs as they pull. */
export function stepHung(world: World) {
  'worklet';
  const { hung, balloons, still } = world;
  const many = balloons.filter(({ tie }) => tie !== undefined).length;
  const goal = hangsAt(world, many);
  hung.vy += (26 * (goal - hung.y) - 5.5 * hung.vy) * STEP;
  hung.y += hung.vy * STEP;
  if (!hung.nailed) {
    const to = clamp(-0.15 * pullOn(world), -0.5, 0.5);
    if (many > 0) hung.askew = 0.5 * to;
    hung.tilting += (30 * (to - hung.tilt) - (still ? 9 : 2.6) * hung.tilting) * STEP;
    hung.tilt += hung.tilting * STEP;
    if (many > 0 || Math.abs(hung.y - goal) > 1.5) return;
    hung.nailed = true;
    world.events.push({ what: 'nailed' });
    if (Math.abs(hung.askew) <= CROOKED) hung.askew = 0;
    else world.events.push({ what: 'askew' });
    return;
  }
  hung.tilting += (90 * (hung.askew - hung.tilt) - 9 * hung.tilting) * STEP;
  hung.tilt += hung.tilting * STEP;
}

/** It hangs on its nail, and is straight. */
export function hangsStraight({ hung }: Pick<World, 'hung'>) {
  'worklet';
  return hung.nailed && hung.askew === 0 && Math.abs(hung.tilt) < 0.01 && Math.abs(hung.tilting) < 0.05;
}

/** A finger on the picture puts it straight, or lets it swing. */
export function pushPicture(world: World, x: number, y: number) {
  'worklet';
  const { hung, place } = world;
  const [dx, dy] = [x - place.width / 2, y - hung.y];
  if (Math.abs(dx) > (SMALLER * place.wide) / 2 + 24 || Math.abs(dy) > (SMALLER * place.high) / 2 + 24) return false;
  if (hung.nailed) hung.askew = 0;
  else hung.tilting += dx > 0 ? 0.9 : -0.9;
  world.events.push({ what: 'creak' });
  return true;
}
