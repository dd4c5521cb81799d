/** How a wheel turns. Angles are in radians, clockwise, and grow from turn to turn; speeds are a second. */
export type Motion = {
  rot: number;
  omega: number;
  /** The peg that last passed the pointer. */
  peg: number;
};

const FULL = 2 * Math.PI;
const STOPPED = 0.1;
/** Below this speed each peg holds the wheel back a little, so that it clicks to a stop. */
const SLOW = 3;

export const segOf = (wedges: number) => FULL / wedges;

/** The peg, counted over all turns, that is nearest before the pointer. */
export function pegAt(rot: number, seg: number) {
  'worklet';
  return Math.floor(rot / seg);
}

/** One frame of a wheel that turns by itself. `passed` says that a peg has knocked the pointer. */
export function coast({ rot, omega, peg }: Motion, seg: number, dt: number): Motion & { passed: boolean } {
  'worklet';
  const way = omega >= 0 ? 1 : -1;
  let speed = Math.max(0, Math.abs(omega) - (0.3 + 0.42 * Math.abs(omega)) * dt);
  const turned = rot + way * speed * dt;
  const next = pegAt(turned, seg);
  const passed = next !== peg;
  if (passed && speed < SLOW) speed *= 0.93;
  return { rot: turned, omega: speed < STOPPED ? 0 : way * speed, peg: next, passed };
}

/** How far a peg swings the pointer: the way in which the rim moves under it. */
export function kickOf(omega: number) {
  'worklet';
  return (omega >= 0 ? -1 : 1) * Math.min(0.75, 0.3 + 0.025 * Math.abs(omega));
}

/** The speed that a finger leaves to the wheel, from where it is seen from the centre and how fast it goes. 0 for a finger that stood. */
export function flickOf(x: number, y: number, vx: number, vy: number) {
  'worklet';
  const speed = (x * vy - y * vx) / Math.max(900, x * x + y * y); // beside the hub a finger would spin it wildly
  return Math.abs(speed) > 1.6 ? Math.min(24, Math.max(-24, 1.4 * speed)) : 0;
}

/** The wedge under the pointer. */
export function wedgeAt(rot: number, wedges: number) {
  const angle = ((-rot % FULL) + FULL) % FULL;
  return Math.min(wedges - 1, Math.floor(angle / segOf(wedges)));
}
