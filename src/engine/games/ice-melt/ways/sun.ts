import { approach } from '@/kit/numbers/motion';
import { smoothstep } from '@/kit/numbers/random';
import { thin, warmUp } from '../ice';
import { holding, letGo, takeHold, type Way } from './way';

/** Where the light of the window falls before anybody has moved it. */
export const SUN = { x: -112, y: -246 };

/** One draws the sun's light over the ice: it warms as far as it falls, and the ice throws a rainbow. */
export const sun: Way = {
  down(ice, finger) {
    'worklet';
    takeHold(ice, finger);
  },
  up: letGo,
  step(ice, dt) {
    'worklet';
    const { marks } = ice;
    const finger = holding(ice);
    if (finger) {
      marks[0] = approach(marks[0], finger.x, dt, 0.12);
      marks[1] = approach(marks[1], finger.y - 24, dt, 0.12);
      ice.awake = 0.3;
    }
    const far = Math.hypot(marks[0] / 170, (marks[1] + 95) / 190);
    const falls = smoothstep(1, 0.4, far);
    if (Math.abs(falls - ice.sunny) > 0.004) ice.awake = 0.3;
    ice.sunny = approach(ice.sunny, falls, dt, 0.15);
    if (ice.free) {
      // he tries on what the light brings
      if (falls > 0.5 && finger && ice.calls > 1.5) {
        ice.answers++;
        ice.calls = 0;
        ice.events.push({ what: 'call', strength: 0.3 });
      }
      return;
    }
    if (falls < 0.02) return;
    // the sun does not stand still
    if (!finger) marks[0] = Math.min(150, marks[0] + 5 * dt);
    // it goes on without a hand, for a while
    if (ice.idle < 20) ice.awake = 0.3;
    warmUp(ice, marks[0], marks[1], 9.5, 3 * dt);
    // its light goes all through the ice, also for whoever leaves it in one place
    thin(ice, 0.02 * falls * dt);
  },
  help(ice) {
    'worklet';
    [ice.marks[0], ice.marks[1]] = ice.marks[0] < 0 ? [30, -70] : [-40, -120];
  },
};
