import { towards } from '@/kit/numbers/motion';
import { rand } from '@/kit/numbers/random';
import { LAWN } from './looks';
import { type Garden, SEEKS } from './meadow';

/** From so many flowers on, and from the second morning, one is not missed at once. */
const ENOUGH = 5;

/** In the morning one flower is missing, and somebody wears it. */
export function moleComes(garden: Garden) {
  'worklet';
  const { flowers, mornings, mole } = garden;
  if (mole?.hat || mornings < 2 || flowers.length < ENOUGH) return;
  // he likes them small, and his front row
  let at = 0;
  for (let n = 1; n < flowers.length; n++) if (flowers[n].long - flowers[n].y < flowers[at].long - flowers[at].y) at = n;
  const [hat] = flowers.splice(at, 1);
  const aside = rand(garden) < 0.5 ? -1 : 1;
  garden.mole = { x: aside * (0.3 + 0.25 * rand(garden)) * LAWN.x, y: 0.62 * LAWN.y, up: 0, hat };
  garden.events.push({ what: 'mole', x: garden.mole.x, strength: 1 });
}

/** Tickled, he goes, and the flower stands where he stood. */
export function tickleMole(garden: Garden) {
  'worklet';
  const { mole, flowers } = garden;
  if (!mole?.hat) return;
  const flower = { ...mole.hat, x: mole.x, y: mole.y, rise: 0.1, open: 0, opening: 0, ringing: 1, head: undefined };
  let at = flowers.length;
  while (at > 0 && flowers[at - 1].y > flower.y) at--;
  flowers.splice(at, 0, flower);
  mole.hat.head?.dispose();
  mole.hat = undefined;
  garden.seeks = SEEKS;
  garden.events.push({ what: 'ducks', x: mole.x, strength: 1 });
  garden.unkept ||= 0.2;
}

export function stepMole(garden: Garden, dt: number) {
  'worklet';
  const { mole } = garden;
  if (!mole) return;
  // he waits until it is light
  const up = mole.hat && garden.night < 0.3 ? 1 : mole.hat ? mole.up : 0;
  mole.up = towards(mole.up, up, dt * (mole.hat ? 0.8 : 4));
  if (!mole.hat && mole.up === 0) garden.mole = undefined;
}
