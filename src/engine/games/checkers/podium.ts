import type { Place, Thing } from '../../shared/boards/carry';

// Once a game is won, all that was taken is good for something: it becomes the podium on which the winners stand.

/** The highest step in the middle, as everywhere. */
const STEPS: readonly Place[] = [
  { x: 3.5, z: 3.5 },
  { x: 2.5, z: 3.5 },
  { x: 4.5, z: 3.5 },
];
/** Which step each of the taken discs goes to: twelve make five, four and three. */
const ORDER = [0, 1, 2, 0, 1, 2, 0, 1, 2, 0, 1, 0] as const;
/** How thick a disc is. */
export const THICK = 0.25;
/** Seconds from one to the next, and in the air. */
const [BEAT, FLIGHT] = [0.1, 0.4];

type Climb = { thing: number; wins: boolean; step: number; rank: number; due: number; from: Place };
export type Podium = { age: number; climbs: readonly Climb[] };
export type PodiumEvent = { what: 'stack'; rank: number } | { what: 'climbed'; step: number };

/** Who climbs, in their order: first what was taken, then up to three who have won, the one with the last move first. */
export function planPodium(things: readonly Thing[], last: Place): Podium {
  'worklet';
  const winner = things.find(({ home }) => home.x === last.x && home.z === last.z);
  const climbs: Climb[] = [];
  if (!winner) return { age: 0, climbs };
  const far = (n: number) => Math.hypot(things[n].home.x - 3.5, 2 * (things[n].home.z - 3.5)) - (things[n] === winner ? 99 : 0);
  const inside = ({ home }: Thing) => home.z > 0 && home.z < 8;
  const all = things.map((_, n) => n);
  const taken = all.filter((n) => things[n].side !== winner.side && !inside(things[n]));
  const heights = [0, 0, 0];
  for (let n = 0; n < taken.length; n++) {
    const step = ORDER[n];
    climbs.push({ thing: taken[n], wins: false, step, rank: heights[step]++, due: BEAT * n, from: things[taken[n]].home });
  }
  const winners = all.filter((n) => things[n].side === winner.side && inside(things[n])).sort((a, b) => far(a) - far(b));
  // Who stands where it is built has to climb in any case.
  for (let n = 0; n < Math.min(3, winners.length); n++)
    climbs.push({
      thing: winners[n],
      wins: true,
      step: n,
      rank: heights[n],
      // The first comes last.
      due: BEAT * taken.length + 0.35 + 0.22 * (2 - n),
      from: things[winners[n]].home,
    });
  return { age: 0, climbs };
}

/** All climb on. Returns whether the podium stands. */
export function buildPodium(podium: Podium, things: readonly Thing[], dt: number, events: PodiumEvent[]) {
  'worklet';
  const before = podium.age;
  podium.age += dt;
  let stands = true;
  for (const { thing: n, wins, step, rank, due, from } of podium.climbs) {
    const gone = Math.min(1, (podium.age - due) / FLIGHT);
    if (gone < 1) stands = false;
    if (gone < 0 || before - due >= FLIGHT) continue;
    const [thing, to] = [things[n], STEPS[step]];
    const t = gone * gone * (3 - 2 * gone);
    // For the board it lies there, and goes home from there.
    [thing.how, thing.lean, thing.spin, thing.vh, thing.vx, thing.vz] = ['lies', 1.5, 0, 0, 0, 0];
    thing.x = from.x + (to.x - from.x) * t;
    thing.z = from.z + (to.z - from.z) * t;
    thing.h = rank * THICK * t + 5 * gone * (1 - gone);
    if (gone === 1) events.push(wins ? { what: 'climbed', step } : { what: 'stack', rank });
  }
  return stands;
}
