import { pick, type Rand, rng } from '@/kit/numbers/random';
import { ACROSS, beside, ROWS } from './ceiling';
import { SEEDS } from './seeds';
import { COLOURS } from './sheet';

/** How one plays: shoots, blows soap, shoots at a long string, at soft glass whose colours mix, or hangs a chandelier. */
export type Kind = 'glass' | 'soap' | 'string' | 'soft' | 'hang';
export type Chandelier = { kind: Kind; hanging: number[]; queue: number[] };

const KINDS: readonly Kind[] = ['glass', 'soap', 'string', 'soft', 'glass', 'hang'];
export const kindOf = (nth: number) => KINDS[nth % KINDS.length];
/** So many balls one hangs. */
const HANGS = 18;

const near = (cell: number) => [0, 1, 2, 3, 4, 5].map((way) => beside(cell, way)).filter((next) => next >= 0);
const rowOf = (cell: number) => Math.floor(cell / ACROSS);

/** Below so many rows there is room for a shot. */
const LOWEST = 7;

/** The thread on which all hangs: bubbles of one colour, one below the other. */
function threadOf(chance: Rand, long: number) {
  const thread = [1 + Math.floor((ACROSS - 2) * chance())];
  while (thread.length < long)
    thread.push(
      pick(
        chance,
        near(thread[thread.length - 1]).filter((cell) => rowOf(cell) === thread.length),
      ),
    );
  return thread;
}

export function grow(seed: number, nth: number, kind: Kind): Chandelier {
  const chance = rng(seed);
  const thread = threadOf(chance, kind === 'string' ? 4 : 2);
  const hanging = Array.from({ length: ACROSS * ROWS }, () => -1);
  const colour = Math.floor(COLOURS * chance());
  for (const cell of thread) hanging[cell] = colour;
  const others = [0, 1, 2, 3, 4].filter((one) => one !== colour).slice(0, nth < 3 ? 3 : 4);
  const size = kind === 'string' ? 13 : Math.min(26, 20 + nth);
  const top = thread.length;
  // On one side there is room for a ball to pass.
  const wide = kind === 'string' ? 5 : 6;
  const left = thread[top - 1] % ACROSS < ACROSS / 2 ? 0 : ACROSS - wide;
  const body = [thread[top - 1]];
  for (let tries = 0; body.length <= size && tries < 900; tries++) {
    const cell = pick(chance, near(pick(chance, body)));
    const column = cell % ACROSS;
    if (hanging[cell] >= 0 || rowOf(cell) < top || rowOf(cell) >= LOWEST || column < left || column >= left + wide) continue;
    // One in two is like a neighbour, so that there is something to nibble at.
    const like = near(cell).find((next) => hanging[next] >= 0 && hanging[next] !== colour);
    hanging[cell] = like !== undefined && chance() < 0.5 ? hanging[like] : pick(chance, others);
    body.push(cell);
  }
  // The ball that fits the thread is the next one: a tap brings it up.
  return { kind, hanging, queue: [pick(chance, others), colour, pick(chance, others)] };
}

/** So many come down from the rod in a round, one after the other. */
const PARTS: Record<Kind, number> = { glass: 2, soap: 1, string: 3, soft: 2, hang: 1 };
const LAPS = SEEDS.length / KINDS.length;

/** The chandeliers of a round. One ball can bring down all of each: a program has found the shot, in a tall and in a low window. */
export function roundOf(nth: number): Chandelier[] {
  const kind = kindOf(nth);
  const lap = Math.floor(nth / KINDS.length);
  if (kind !== 'hang') {
    return Array.from({ length: PARTS[kind] }, (_, part) => {
      const at = KINDS.length * ((PARTS[kind] * lap + part) % LAPS) + (nth % KINDS.length);
      return grow(SEEDS[at], at, kind);
    });
  }
  const chance = rng(nth + 5);
  const queue: number[] = [];
  while (queue.length < HANGS) queue.push(queue.length % 3 && chance() < 0.6 ? queue[queue.length - 1] : Math.floor(COLOURS * chance()));
  return [{ kind, hanging: Array.from({ length: ACROSS * ROWS }, () => -1), queue }];
}

/** What somebody has hung has to come down the next time. */
export const hungBefore = (hanging: readonly number[]): Chandelier => {
  const colours = hanging.filter((colour) => colour >= 0);
  return { kind: 'glass', hanging: [...hanging], queue: [0, 5, 10].map((n) => colours[n % colours.length]) };
};
