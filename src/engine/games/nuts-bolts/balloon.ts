import { clamp, lerp } from '@/kit/numbers/random';
import { type Machine, PARTS, type World } from './world';

/** Where it is blown up, and how large it gets. */
export const NOZZLE = { x: 322, y: 246 } as const;
const FULL = 66;
/** So it hangs there once its air is out. */
const LIMP = 0.12;
const FLIES = 3.1;

/** How far it has flown, from 0 to 1; nothing if it sits where it is blown up. */
export const flownOf = ({ flies }: Machine) => {
  'worklet';
  return flies < FLIES ? flies / FLIES : undefined;
};

function wayAt(share: number) {
  'worklet';
  const far = Math.sin(Math.PI * share ** 0.8);
  return {
    x: NOZZLE.x + far * (-136 + 150 * Math.sin(15 * share)),
    y: NOZZLE.y + far * (-78 + 120 * Math.cos(19 * share + 1)),
  };
}

/** Its mouth, its radius, and how far it has turned, in radians. */
export function balloonAt(machine: Machine) {
  'worklet';
  const share = flownOf(machine);
  if (share === undefined) return { ...NOZZLE, radius: FULL * Math.cbrt(machine.air), turn: 0 };
  const [now, next] = [wayAt(share), wayAt(share + 0.01)];
  const settles = clamp((1 - share) / 0.12, 0, 1) * clamp(share / 0.06, 0, 1);
  const turn = Math.atan2(next.x - now.x, now.y - next.y) * settles;
  return { ...now, radius: FULL * Math.cbrt(lerp(machine.air, LIMP, share)), turn };
}

/** Lets it go: it flies off with what it has, and comes back without. */
export function letGo(machine: Machine) {
  'worklet';
  if (machine.after < 1 || machine.air < 0.5 || machine.flies < FLIES) return false;
  machine.flies = 0;
  machine.wound = 14;
  return true;
}

export function balloonSits({ flies }: Machine) {
  'worklet';
  return flies >= FLIES;
}

/** Bellows blow it up, as far as parts of the machine let them. */
export function stepBalloon({ machine, events, still }: World, dt: number) {
  'worklet';
  const { run, parts, second } = machine;
  if (machine.flies < FLIES) {
    machine.flies = still ? FLIES : Math.min(FLIES, machine.flies + dt);
    if (machine.flies >= FLIES) {
      machine.air = still ? 1 : LIMP;
      events.push({ what: 'flop' });
    }
    return;
  }
  const most = parts < PARTS ? 0.34 : 1;
  const blows = Math.max(0, Math.cos(second)) * machine.pace * run[3] * run[4];
  // Until all is tight, it leaks.
  const leaks = parts < PARTS ? 0.12 * Math.max(0, machine.air - LIMP) : 0;
  machine.air = still && parts >= PARTS ? 1 : clamp(machine.air + (0.42 * blows * run[5] - leaks) * dt, LIMP, most);
  if (parts < PARTS || run[7] < 0.4 || machine.air < 1 || machine.after >= 1) return;
  machine.after = 1;
  events.push({ what: 'buttered' });
}
