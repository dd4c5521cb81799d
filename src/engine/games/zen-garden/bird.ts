import { clamp } from '@/kit/numbers/random';
import type { Pose } from '../../shared/heights/tracks';
import { type Garden, print } from './world';

/** A sparrow that is still here. It hops on a little, waits, and flies off as soon as a hand comes. */
export type Bird = {
  /** Where it goes; it sits on the first of them. */
  way: Pose[];
  /** Seconds until the next hop. */
  waits: number;
  /** 1 on the sand, less within a hop. */
  hop: number;
  /** From 0 to 1, once it flies. */
  away?: number;
};

const HOP_SECONDS = 0.17;
const FLY_SECONDS = 1.1;

export const newBird = (way: Pose[]): Bird => ({ way, waits: 1.6, hop: 1 });

export function startle(garden: Garden) {
  'worklet';
  const { bird, still } = garden;
  if (!bird || bird.away !== undefined) return;
  if (still) garden.bird = undefined;
  else bird.away = 0;
  garden.events.push({ what: 'flies' });
}

/** Its feet leave their prints in the sand. */
function land(garden: Garden, pose: Pose) {
  'worklet';
  print(garden, { by: 'bird', poses: [pose] });
}

export function stepBird(garden: Garden, dt: number) {
  'worklet';
  const { bird, still } = garden;
  if (!bird) return;
  if (bird.away !== undefined) {
    bird.away += dt / FLY_SECONDS;
    if (bird.away >= 1) garden.bird = undefined;
  } else if (bird.hop < 1) {
    bird.hop = clamp(bird.hop + dt / HOP_SECONDS, 0, 1);
    if (bird.hop === 1) land(garden, bird.way[0]);
  } else if (bird.way.length > 1) {
    bird.waits -= dt;
    if (bird.waits > 0) return;
    bird.way.shift();
    bird.waits = 0.35 + 0.9 * (bird.way.length % 2);
    bird.hop = 0;
    if (still) bird.hop = 0.99;
  }
}

export const birdRests = ({ bird }: Garden) => {
  'worklet';
  return !bird || (bird.away === undefined && bird.way.length === 1 && bird.hop === 1);
};
