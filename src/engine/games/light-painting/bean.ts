import { clamp } from '@/kit/numbers/random';
import { LAND, seenFrom } from './looks';
import type { Night } from './night';

/** Here it comes out of its pot. */
const EARTH = seenFrom(0.05, 0.34, 3.3);
export const SPROUT = [EARTH.x, EARTH.y, 0, EARTH.x + 1, EARTH.y - 9, 0, EARTH.x, EARTH.y - 18, 0];

/** Points that it grows in a second, how quickly it turns, and how long it gets. */
const [GROWS, TURNS] = [110, 5];
const STEP = 9;
const MOST = 74;
const GROUND = 505;

/** How much of it there is, from 0 to 1. */
export const grown = (own: readonly number[]) => {
  'worklet';
  return Math.min(1, (own.length - SPROUT.length) / 3 / MOST);
};

/** A bean grows to wherever the light is. Says when it is as long as it can get, and blooms. */
export function growBean(night: Night, dt: number) {
  'worklet';
  const { own, torch, place, events } = night;
  if (night.gone === 1) {
    night.beams = Math.min(1, night.beams + dt / 2.4);
    return false;
  }
  // what shines on the ground is not worth it
  if (torch.id < 0 || torch.y > GROUND) return false;
  const last = own.length - 3;
  const [x, y] = [own[last], own[last + 1]];
  const [dx, dy] = [torch.x - x, Math.max(torch.y, LAND.height - place.high + 96) - y];
  // it can't turn on the spot, so it always grows in a fine curve
  const way = Math.atan2(y - own[last - 2], x - own[last - 3]);
  const aside = Math.atan2(dy, dx) - way;
  const wants = aside - 2 * Math.PI * Math.round(aside / (2 * Math.PI));
  // it grows after a light, not round it
  if (Math.hypot(dx, dy) < 26 + 30 * Math.abs(wants)) return false;
  night.rises += GROWS * dt;
  if (night.rises < STEP) return false;
  night.rises = 0;
  const turn = way + clamp(wants, -1, 1) * Math.min(1, (TURNS * STEP) / GROWS);
  own.push(clamp(x + STEP * Math.cos(turn), 12, LAND.width - 12), Math.min(590, y + STEP * Math.sin(turn)), 0);
  const long = (own.length - SPROUT.length) / 3;
  if (long % 6 === 0) events.push({ what: 'sprouts', nth: long / 6 });
  night.gone = grown(own);
  night.comes = night.gone;
  night.unkept ||= 1;
  return night.gone === 1;
}
