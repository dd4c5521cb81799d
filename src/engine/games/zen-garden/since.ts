import { type Rand, randRange, rng } from '@/kit/numbers/random';
import type { Pose } from '../../shared/heights/tracks';
import type { Mark } from './marks';
import type { Stone } from './stones';
import type { Petal } from './world';

export type Visit = {
  marks: Mark[];
  petals: Petal[];
  says: string;
  /** Where a sparrow still hops. */
  bird?: Pose[];
};
type Sand = { width: number; height: number; stones: readonly Stone[] };

/** Lies on the sand until a rake pushes it over the rim. */
function newPetal(random: Rand, { width, height }: Sand): Petal {
  return {
    x: width * randRange(random, 0.06, 0.94),
    y: height * randRange(random, 0.08, 0.94),
    turn: randRange(random, 0, 2 * Math.PI),
    kind: Math.floor(random() * 3),
    fall: 0,
  };
}

/** A way through the garden in steps, from one place on its rim towards another side. */
function wander(random: Rand, { width, height }: Sand, step: number, bend: number): Pose[] {
  const fromLeft = random() < 0.5;
  let [x, y] = [fromLeft ? -step : width + step, height * randRange(random, 0.5, 0.9)];
  let angle = fromLeft ? randRange(random, -0.9, -0.2) : Math.PI + randRange(random, 0.2, 0.9);
  const poses: Pose[] = [];
  for (let along = 0; poses.length < 400 && x > -2 * step && x < width + 2 * step && y > -2 * step; along += step) {
    poses.push({ x, y, angle, along });
    x += step * Math.cos(angle);
    y += step * Math.sin(angle);
    angle += bend * (random() - 0.5);
  }
  return poses;
}

/** The last places of a sparrow's way, which it goes before one's eyes. */
const HOPS = 4;

const blossoms = (random: Rand, sand: Sand): Visit => ({
  marks: [],
  petals: Array.from({ length: 14 }, () => newPetal(random, sand)),
  says: 'Blossoms have fallen.',
});

function sparrow(random: Rand, sand: Sand): Visit {
  const way = wander(random, sand, 23, 0.7);
  // Somewhere past the middle, where no stone is in its way.
  const free = ({ x, y }: Pose) => sand.stones.every((stone) => Math.hypot(stone.x - x, stone.y - y) > stone.radius + 14);
  let here = Math.max(HOPS, Math.round(0.7 * way.length));
  while (here > HOPS && !way.slice(here - HOPS, here).every(free)) here--;
  return {
    marks: [{ by: 'bird', poses: way.slice(0, here - HOPS + 1) }],
    petals: [],
    says: 'A sparrow has come by.',
    bird: way.slice(here - HOPS, here),
  };
}

/** Two by two the paws go to the corner, where there is a hollow as round as a cat. */
function cat(random: Rand, { width, height }: Sand): Visit {
  const nest = { x: width - 46, y: height - 46, angle: randRange(random, 0, 6), along: 0 };
  const from = { x: width + 12, y: height * randRange(random, 0.42, 0.55) };
  const steps = 9;
  const angle = Math.atan2(nest.y - from.y, nest.x - from.x);
  const paws = Array.from({ length: steps }, (_, n): Pose => {
    const share = (n / steps) * 0.86;
    const [side, bow] = [n % 2 ? 6 : -6, -34 * Math.sin(Math.PI * share)];
    return {
      x: from.x + (nest.x - from.x) * share - Math.sin(angle) * side + bow,
      y: from.y + (nest.y - from.y) * share + Math.cos(angle) * side,
      angle: angle + 0.5 * (0.5 - share),
      along: 0,
    };
  });
  return {
    marks: [
      { by: 'paw', poses: paws },
      { by: 'nest', poses: [nest] },
    ],
    petals: [],
    says: 'The cat slept in the corner.',
  };
}

const snail = (random: Rand, sand: Sand): Visit => ({
  marks: [{ by: 'snail', poses: wander(random, sand, 6, 0.34) }],
  petals: [],
  says: 'A snail went for a long walk.',
});

const rain = (random: Rand, { width, height }: Sand): Visit => ({
  marks: [
    {
      by: 'rain',
      poses: Array.from({ length: 150 }, () => ({ x: width * random(), y: height * random(), angle: 6 * random(), along: 0 })),
    },
  ],
  petals: [],
  says: 'It rained a little.',
});

/** In this order, evening after evening. */
const HAPPENINGS = [sparrow, blossoms, cat, snail, blossoms, rain];

/** While nobody was there, something small has happened. */
export const happening = (n: number, sand: Sand): Visit => HAPPENINGS[n % HAPPENINGS.length](rng(977 * n + 5), sand);
