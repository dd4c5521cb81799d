import { approach } from '@/kit/numbers/motion';
import { clamp, hash01 } from '@/kit/numbers/random';

/** A woodlouse. It lives on the red block, rolls up when somebody knocks, and then rolls about. Places are in cells along the block. */
export type Louse = {
  at: number;
  speed: number;
  /** Which way it looks: 1 is to the right. */
  way: number;
  /** From 0, on its feet, to 1, a ball. */
  curl: number;
  /** How far it has rolled or walked: for its plates and its feet. */
  gone: number;
  /** Seconds since it was last frightened, and where it walks then. */
  quiet: number;
  to: number;
};

export const newLouse = (at: number): Louse => ({ at, speed: 0, way: 1, curl: 0, gone: 0, quiet: 2, to: at });

const EDGES = [0.3, 1.7] as const;
const UNROLLS_AFTER = 1.6;
/** Then it looks for a better place, and stays there. */
const WALKS_FOR = 6;
const PACE = 0.34;

/** Tells whether it was on its feet until now. */
export function frighten(louse: Louse) {
  'worklet';
  const walked = louse.quiet > UNROLLS_AFTER;
  louse.quiet = 0;
  return walked;
}

/** `push`: by how much its block has just become faster. */
export function stepLouse(louse: Louse, push: number, dt: number, still: boolean, edges?: readonly [number, number]) {
  'worklet';
  const [from, to] = edges ?? EDGES;
  louse.quiet += dt;
  const up = louse.quiet < UNROLLS_AFTER;
  louse.curl = approach(louse.curl, up ? 1 : 0, dt, up ? 0.04 : 0.16);
  if (still) return;
  if (louse.curl > 0.6) {
    louse.speed = clamp((louse.speed - 0.7 * push) * Math.exp(-2.2 * dt), -7, 7);
    louse.at += louse.speed * dt;
    if (louse.at < from || louse.at > to) {
      // The edge of the lacquer is a little higher.
      louse.at = clamp(louse.at, from, to);
      louse.speed *= -0.45;
    }
    louse.gone += louse.speed * dt;
    louse.to = from + (to - from) * hash01(Math.round(90 * louse.at));
    return;
  }
  louse.speed = 0;
  if (louse.curl > 0.02 || louse.quiet > WALKS_FOR) return;
  const left = louse.to - louse.at;
  if (Math.abs(left) < 0.02) return;
  louse.way = Math.sign(left);
  const step = Math.min(Math.abs(left), PACE * dt);
  louse.at += louse.way * step;
  louse.gone += step;
}

export function dozes({ quiet, speed, curl, to, at }: Louse) {
  'worklet';
  return quiet > WALKS_FOR || (quiet > UNROLLS_AFTER && curl === 0 && !speed && Math.abs(to - at) < 0.02);
}
