import { hashSeed, rng } from '@/kit/numbers/random';
import type { Guest } from '../../shared/rival/rivals';
import type { Now } from './game';
import { anyFleet, type Fleet } from './rules';
import type { Change, Standing } from './world';

const ARMS: readonly Guest[] = ['dog', 'cat', 'owl'];

/**
 * Where your ships are while you still push them about: whoever takes all back finds them where they were hidden. In the beginning they lie
 * anywhere, but the same ones wherever one comes back.
 */
export const planOf = ({ own, line }: Now): Fleet =>
  own.plan ?? line.find(({ fleets }) => fleets[0])?.fleets[0] ?? anyFleet(rng(hashSeed(`bath ${own.drained}`)));

export function standingOf(now: Now): Standing {
  const { table, turn, thinks, over, own, seat } = now;
  const { fleets, open, floats } = table;
  return {
    fleets: [fleets[1], fleets[0] ?? planOf(now)],
    open: [open[1], open[0]],
    floats: [floats[1], floats[0]],
    hiding: !fleets[0],
    yours: turn === 0 && fleets[0] !== undefined,
    thinks,
    over,
    pulled: over && own.pulled,
    guest: ARMS.indexOf(seat.guest),
    lost: Math.max(0, own.drained - (over && own.pulled ? 1 : 0)),
  };
}

/** What has to be shown of what was done. */
export function changeOf(now: Now, before: Now): Change {
  const next = standingOf(now);
  if (now.by !== 'move') return { how: 'stand', next };
  const { last } = now.table;
  return last ? { how: 'throw', thrown: last, next } : { how: 'hidden', tub: before.turn ? 0 : 1, next };
}
