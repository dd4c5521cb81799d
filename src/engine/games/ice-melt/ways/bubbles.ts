import { chip, type Ice, iceAt, thin, warmUp } from '../ice';
import type { Way } from './way';

/** Where air is caught in the ice, and how much of it. */
export const BUBBLES: readonly (readonly [x: number, y: number, size: number])[] = [
  [-80, -38, 0.9],
  [-40, 0, 1.05],
  [20, 14, 1.2],
  [62, -10, 0.85],
  [88, -70, 0.95],
  [-4, -56, 0.75],
  [-60, -106, 0.8],
  [44, -112, 1.1],
  [-102, -84, 0.6],
  [-18, -128, 0.65],
  [98, -122, 0.7],
  [34, -44, 0.6],
];
/** Out of the ice. */
const GONE = -1;

/** Where a bubble is that has risen so far: it sways. */
export function bubbleAt(n: number, risen: number) {
  'worklet';
  const [x, y] = BUBBLES[n];
  return [x + 5 * Math.sin(0.09 * risen) * Math.min(1, risen / 20), y - risen] as const;
}

function loosen({ marks, events }: Ice, n: number) {
  'worklet';
  marks[n] = 0.1;
  events.push({ what: 'loose', strength: BUBBLES[n][2] });
}

function feel(ice: Ice, x: number, y: number) {
  'worklet';
  for (let n = 0; n < BUBBLES.length; n++) if (ice.marks[n] === 0 && Math.hypot(BUBBLES[n][0] - x, BUBBLES[n][1] - y) < 27) loosen(ice, n);
}

/** A warm finger loosens air. It rises, takes along what it meets, melts its own way, and pops. */
export const bubbles: Way = {
  down(ice, { x, y }) {
    'worklet';
    feel(ice, x, y);
  },
  move(ice, { x, y }) {
    'worklet';
    feel(ice, x, y);
  },
  step(ice, dt) {
    'worklet';
    const { marks } = ice;
    for (let n = 0; n < BUBBLES.length; n++) {
      if (marks[n] <= 0) continue;
      ice.awake = 0.3;
      const size = BUBBLES[n][2];
      marks[n] += (20 + 22 * size + 0.2 * marks[n]) * dt;
      const [x, y] = bubbleAt(n, marks[n]);
      warmUp(ice, x, y + 6, 5 * size, 5 * dt);
      for (let other = 0; other < BUBBLES.length; other++)
        if (marks[other] === 0 && Math.hypot(BUBBLES[other][0] - x, BUBBLES[other][1] - y) < 24) loosen(ice, other);
      if (y > -216 && (y > -150 || iceAt(ice, x, y - 14) > 0.1)) continue;
      marks[n] = GONE;
      chip(ice, x, y, 4 + 3 * size, 0.5, 3);
      thin(ice, 0.07);
      ice.events.push({ what: 'pops', strength: size });
    }
    ice.done = marks.every((one) => one === GONE);
  },
  show(ice) {
    'worklet';
    if (ice.marks[7] === 0) loosen(ice, 7);
  },
  help(ice) {
    'worklet';
    const stuck = ice.marks.indexOf(0);
    if (stuck >= 0) loosen(ice, stuck);
  },
};
