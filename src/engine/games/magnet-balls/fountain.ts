import { clamp } from '@/kit/numbers/random';
import type { Magnets } from './beads';
import { sortByDepth } from './chain';

/** Seconds in which the tray is empty. */
const AWAY = 1.2;
/** Points that one falls until it is out of sight. */
const DEEP = 520;
/** How soon it gets faster, and how slowly it begins. */
const QUICKER = 1.4;
const FIRST = 46;

/** The first one hangs over the rim. It draws the next after it, and that one the next. */
export function startRunning(world: Magnets) {
  'worklet';
  world.now = 'running';
  world.since = 0;
  world.track = world.chain.flatMap(({ x, y }) => [x, y]);
}

/** Faster and faster, in an arc over the rim, until the last one has jumped. Tells when all of them are back in sight. */
export function runOver(world: Magnets, dt: number) {
  'worklet';
  const { chain, track, tray, since, events, beads } = world;
  const { radius, scale, near } = tray;
  const long = 2 * radius;
  const way = (seconds: number) => FIRST * (Math.exp(QUICKER * seconds) - 1);
  const [gone, before] = [way(since), way(Math.max(0, since - dt))];
  const fast = clamp((gone - before) / dt / 1600, 0, 1);
  const last = chain.length - 1;
  for (let n = 0; n <= last; n++) {
    const bead = chain[n];
    const on = gone - n * long;
    if (on <= 0) {
      const at = Math.min(last, -on / long);
      const low = Math.min(last - 1, Math.floor(at));
      bead.x = track[2 * low] + (at - low) * (track[2 * low + 2] - track[2 * low]);
      bead.y = track[2 * low + 1] + (at - low) * (track[2 * low + 3] - track[2 * low + 1]);
    } else {
      bead.x = track[0] + 0.12 * on * Math.sign(track[0] - tray.width / 2);
      bead.y = Math.max(track[1], near) + 0.35 * on;
    }
    // the faster they are, the higher they leap
    const arc = (18 + 270 * fast) * scale * Math.exp(-(((on + 14 * fast) / (34 + 70 * fast)) ** 2));
    bead.z = radius + arc - (on > 0 ? 0.0052 * on * on : 0);
    bead.size = 1 + 0.0016 * arc;
    if (on > 0 && before - n * long <= 0) events.push({ what: 'runs', hard: fast });
  }
  sortByDepth(beads);
  if (gone < last * long + DEEP) return false;
  if (before < last * long + DEEP) events.push({ what: 'gone' });
  // how long it took is known: it waits a little, and then it rains
  return since > Math.log((last * long + DEEP) / FIRST + 1) / QUICKER + AWAY;
}
