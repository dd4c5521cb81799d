import type { Wall } from '../../shared/balls/balls';
import type { Busy, Room } from '../../shared/stage/room';
import { type Fruit, KINDS } from './fruits';

/** In the same points as the fruits. The middle of the bowl's floor is at 0, 0; up is less than 0. */
export const BOWL = { half: 172, rim: -404, corner: 104 };
/** The scales below the bowl, and where the next fruit waits beside them. */
export const SCALES = { half: 112, height: 54 };
export const NEXT_X = 151;
export const POTS_X = -148;

/** How many straight pieces make a round corner: too many to see them. */
const PIECES = 6;

export const WALLS: readonly Wall[] = [
  { nx: 0, ny: 1, far: 0 },
  ...[-1, 1].flatMap((side) =>
    Array.from({ length: PIECES + 1 }, (_, piece) => {
      const lean = ((piece / (PIECES + 1)) * Math.PI) / 2;
      const [nx, ny] = [Math.cos(lean), Math.sin(lean)];
      return { nx: side * nx, ny, far: (BOWL.half - BOWL.corner) * nx + BOWL.corner * (1 - ny) };
    }),
  ),
];

/** Where the middle of the bowl's floor is on the screen, and how large a point of the bowl is there. `shelf` is in points of the bowl. */
export type Place = { x: number; y: number; scale: number; shelf: number };

/** What stands above the rim and below the scales, in points of the bowl. */
const ABOVE = 92;
const BELOW = 12;
/** For a button below the scales, in points of the screen. */
export const ROW = 58;

/** Jars on the wall: clear of the fruit in the hand where there is room for both, and of the title always. */
const SHELF = { above: 106, high: 42 };

export function placeBowl({ width, top, bottom }: Room): Place {
  const room = bottom - top - ROW;
  const high = ABOVE - BOWL.rim + SCALES.height + BELOW;
  const scale = Math.min((width - 24) / (2 * BOWL.half + 12), room / high);
  const spare = room - high * scale;
  const y = top + 0.56 * spare + (ABOVE - BOWL.rim) * scale;
  return { x: width / 2, y, scale, shelf: Math.max(BOWL.rim - SHELF.above, (top - y) / scale + SHELF.high) };
}

/** From the fruit in the hand to the scales. */
export const busyAround = ({ y, scale }: Place): Busy => ({ top: y + (BOWL.rim - ABOVE) * scale, bottom: y + SCALES.height * scale });

/** How high above the rim a fruit is held: a large one dips into the bowl, and stays clear of the title. */
export function holdAt(kind: number) {
  'worklet';
  return BOWL.rim - 48 + 0.5 * Math.max(0, KINDS[kind].radius - 27);
}

/** How far to the side a fruit can be held. */
export function reachOf(kind: number) {
  'worklet';
  return BOWL.half - KINDS[kind].radius - 1;
}

/** The height at which a fruit that falls straight down touches the first thing. */
export function landing(fruits: readonly Fruit[], kind: number, x: number) {
  'worklet';
  const { radius } = KINDS[kind];
  let y = -radius;
  for (const { nx, ny, far } of WALLS) if (ny > 0) y = Math.min(y, (far - radius - x * nx) / ny);
  for (const other of fruits) {
    const gap = radius + other.radius;
    const aside = Math.abs(other.x - x);
    if (aside < gap) y = Math.min(y, other.y - Math.sqrt(gap * gap - aside * aside));
  }
  return y;
}
