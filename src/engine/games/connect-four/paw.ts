import { clamp, hash01 } from '@/kit/numbers/random';
import { columnX } from './places';
import { RING_SECONDS } from './ring';
import { COLUMNS } from './rules';
import type { Disc, World } from './world';

/** So many seconds a paw holds a disc at least: your own has landed by then. */
export const HOLDS = 0.8;
/** So many seconds a paw waves before it is held still. */
export const WAVES = 2.2;

/** Whoever sits opposite holds up a paw when all has rung, whoever won. */
export function isOffered({ turn, guest, four, paw, bar, drops }: World) {
  'worklet';
  const rung = four.cells.length ? four.age > RING_SECONDS * (four.cells.length + 1) : four.age >= 0;
  return turn.side < 0 && guest >= 0 && !drops.length && rung && !paw.shaken && bar.opened === 0;
}

/** So long a paw stays when it was struck. */
export const CLAP = 0.9;

/** A hand meets the paw that is held up: all that won rings once more. */
export function meetPaw(world: World) {
  'worklet';
  const { paw, four, events } = world;
  paw.shaken = true;
  paw.clap = 0;
  if (four.cells.length) four.age = 0;
  events.push({ what: 'shake' });
}

/** So high a paw is when it only lies on the board's edge. */
const ON_EDGE = 0.9;

/** Seconds at which the dog pats the board, and the owl lets her claws click. */
const PATS = [0.7, 0.95, 1.9, 2.15];
const CLAWS = [0.8, 0.95, 1.1];

/** Whoever has waited for long: the dog pats the board, the cat pushes your disc aside, the owl clicks with her claws. Tells how high the paw is. */
function fidget(world: World, disc: Disc | undefined, dt: number) {
  'worklet';
  const { paw, places, guest, events } = world;
  if (paw.bored < 0) return 0;
  const before = paw.bored;
  paw.bored += dt;
  const reached = (at: number) => {
    'worklet';
    return before < at && paw.bored >= at;
  };
  if (!disc || world.turn.side !== 0 || world.hand.id >= 0 || world.drops.length || paw.bored > 2.7) {
    paw.bored = -1;
    return 0;
  }
  // Towards the middle there is always room.
  const side = world.column < COLUMNS / 2 ? 1 : -1;
  if (before === 0) paw.x = columnX(places, world.column) + (guest === 1 ? -1.15 : 1.6) * side * places.pitch;
  if (guest !== 1) {
    const beats = guest ? CLAWS : PATS;
    for (const beat of beats) {
      if (reached(beat)) events.push({ what: guest ? 'claw' : 'pat' });
      if (paw.bored < beat && paw.bored > beat - 0.16) return ON_EDGE + 0.06;
    }
    return ON_EDGE;
  }
  if (reached(1.5)) {
    world.column += side;
    paw.aim = paw.x + 0.8 * side * places.pitch;
    events.push({ what: 'slide' }, { what: 'pat' });
  }
  if (paw.bored > 1.5) paw.x += (paw.aim - paw.x) * (1 - Math.exp(-24 * dt));
  return paw.bored > 2.1 ? 0 : 0.985;
}

/** Whoever sits opposite reaches up from behind the board, with their disc. */
export function stepPaw(world: World, disc: Disc | undefined, dt: number) {
  'worklet';
  const { paw, places, still, turn } = world;
  const holds = turn.paw && disc?.side === 1;
  const offers = isOffered(world);
  if (paw.clap < CLAP) paw.clap += dt;
  const claps = paw.clap < CLAP;
  // Struck, it gives way, comes back, and goes.
  const aim = claps ? (paw.clap < 0.1 ? 0.9 : 1) : holds || offers ? 1 : fidget(world, disc, dt);
  paw.up += (aim - paw.up) * (still ? 1 : 1 - Math.exp(-(aim ? 10 : 4.5) * dt));
  if (Math.abs(paw.up - aim) < 0.01) paw.up = aim;
  if (offers) {
    paw.offered += dt;
    const sway = still ? 0 : 0.42 * Math.sin(8.5 * paw.offered) * Math.max(0, 1 - paw.offered / WAVES);
    paw.x = columnX(places, 3) + sway * places.pitch;
  } else if (!claps) paw.offered = 0;
  paw.held = holds ? paw.held + dt : 0;
  if (!holds) return;
  const next = world.drops[0]?.drop;
  paw.wait -= dt;
  if (next) paw.aim = next.column;
  else if (paw.wait < 0 && !still) {
    // They look at one column, then at another.
    paw.looks++;
    paw.aim = clamp(paw.aim + Math.round(3.4 * (hash01(paw.looks) - 0.5)), 0, COLUMNS - 1);
    paw.wait = 0.35 + 0.5 * hash01(0.5 + paw.looks);
  }
  paw.x += (columnX(places, paw.aim) - paw.x) * (still ? 1 : 1 - Math.exp(-13 * dt));
}
