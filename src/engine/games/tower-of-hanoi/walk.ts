import { approach, swing } from '@/kit/numbers/motion';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { THICK } from './looks';
import { pegX } from './places';
import { liftedBy, movesOf, pegAfter } from './way';
import { clink, type Hanoi, TIP } from './world';

/** The longest way takes so many seconds, however many moves it has. */
const LONGEST = 8;
/** A single move that one can follow. */
const MOVE = 0.42;
/** Between two rings that are heard: more of them would only be a noise. */
const HEARD = 0.045;

/** A tower that knows the way walks over by itself. */
export function setOut(world: Hanoi, rings: readonly number[], from: number, to: number) {
  'worklet';
  const moves = movesOf(rings.length);
  world.pegs[from] = world.pegs[from].filter((ring) => !rings.includes(ring));
  for (const ring of rings) world.rings[ring].now = 'walks';
  world.way = {
    rings: rings.length,
    from,
    to,
    seconds: 0,
    long: world.place.still ? 1.2 : Math.min(LONGEST, MOVE * moves),
    done: 0,
    floors: world.pegs.map((peg) => peg.length),
    heard: -1,
  };
  world.nod = -1;
  world.nods = [];
  world.events.push({ what: 'sets-out', from, to, rings: rings.length });
}

/** Slowly at first, then ever quicker, and slowly at the end: the first and the last moves can be followed. */
function gone({ seconds, long, rings }: { seconds: number; long: number; rings: number }) {
  'worklet';
  const moves = movesOf(rings);
  const t = clamp(seconds / long, 0, 1);
  const bent = Math.max(1, Math.log(2 / moves) / Math.log((2 * MOVE) / long));
  return moves * (t < 0.5 ? 0.5 * (2 * t) ** bent : 1 - 0.5 * (2 - 2 * t) ** bent);
}

function arriveThere(world: Hanoi, { from, to, rings }: NonNullable<Hanoi['way']>) {
  'worklet';
  for (let ring = rings - 1; ring >= 0; ring--) {
    const one = world.rings[ring];
    one.now = 'on';
    one.to = to;
    one.home = to;
    one.speed = 0;
    world.pegs[to].push(ring);
  }
  world.way = undefined;
  world.events.push({ what: 'moved', from, to, rings });
}

export function stroll(world: Hanoi, way: NonNullable<Hanoi['way']>, dt: number) {
  'worklet';
  way.seconds += dt;
  const moves = movesOf(way.rings);
  // For people who want no motion the rings glide over once.
  const { still } = world.place;
  const now = still || way.seconds >= way.long ? moves : gone(way);
  const whole = Math.min(moves - 1, Math.floor(now));
  const part = now - whole;
  const lifted = liftedBy(whole + 1);
  if (whole > way.done || (now === moves && way.done < moves)) {
    way.done = now === moves ? moves : whole;
    if (way.seconds - way.heard > HEARD) {
      way.heard = way.seconds;
      clink(world, liftedBy(Math.max(1, way.done)), 420);
    }
  }
  const heights = [...way.floors];
  const pace = 1 / Math.max(1, 0.14 * (moves / way.long) * (way.rings > 4 ? 1 : 0.5));
  for (let ring = way.rings - 1; ring >= 0; ring--) {
    const one = world.rings[ring];
    const from = pegAfter(way, ring, whole);
    let toX = pegX(from);
    let toHigh = THICK * heights[from];
    if (ring === lifted) {
      const to = pegAfter(way, ring, whole + 1);
      // All that lies on the other peg is larger, and was counted already.
      const end = THICK * heights[to];
      const t = clamp(part, 0, 1);
      const peak = TIP + 10;
      toX = lerp(toX, pegX(to), smoothstep(0.3, 0.7, t));
      toHigh = t < 0.4 ? lerp(toHigh, peak, smoothstep(0, 0.4, t)) : t > 0.6 ? lerp(peak, end, ((t - 0.6) / 0.4) ** 1.7) : peak;
      if (part >= 1) heights[to]++;
      else heights[from]++;
    } else heights[from]++;
    const follows = still ? 0.18 : 0.012 + 0.02 * (1 - pace);
    one.x = approach(one.x, toX, dt, follows);
    one.high = approach(one.high, toHigh, dt, follows);
    swing(one.tilt, clamp(0.0011 * (toX - one.x) * 8, -0.3, 0.3), dt, 18, 0.5);
  }
  if (way.seconds >= way.long + 0.12) arriveThere(world, way);
}
