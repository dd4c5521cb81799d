import { approach } from '@/kit/numbers/motion';

/** A guest of the open horn. Places are in widths, from the middle of its mouth. */
export type Bee = {
  does: 'away' | 'drinks' | 'enters' | 'sleeps' | 'leaves';
  x: number;
  y: number;
  vx: number;
  vy: number;
  /** Small in the depth of the horn, larger where a note has blown it towards whoever looks. */
  size: number;
  /** Seconds of what it does. */
  seconds: number;
};

/** What it has to know of its flower. */
type Flower = {
  petals: number;
  sparks: readonly object[];
  quiet: number;
  still: boolean;
  guest: boolean;
  bee: Bee;
  events: object[];
};

/** So long an open horn sounds before the bee has found it, and so long it takes the bee to be seen off. */
const FINDS = 3;
const WAKES = 0.9;
/** After the last note it waits for so long, and goes in before the petals close. */
const HOPES = 1;
const PETALS = 8;
const DEEP = 0.5;
const HUM_SECONDS = 0.15;
const HUMS = { away: 0, drinks: 0.1, enters: 0.07, sleeps: 0, leaves: 0.2 } as const;

export const newBee = (sleeps: boolean): Bee => ({
  does: sleeps ? 'sleeps' : 'away',
  x: 0,
  y: 0.02,
  vx: 0,
  vy: 0,
  size: DEEP,
  seconds: 0,
});

function begin(bee: Bee, does: Bee['does']) {
  'worklet';
  bee.does = does;
  bee.seconds = 0;
}

/** A note comes out of the horn, and whoever drinks there has it in the face. */
export function blowAt(bee: Bee, strength: number) {
  'worklet';
  if (bee.does !== 'drinks') return;
  bee.vx -= 0.5 * strength;
  bee.vy += 0.6 * strength;
  bee.size += 0.16 * strength;
}

/** What it does next, if its time has come. */
function choose({ bee, petals, sparks, quiet }: Flower): Bee['does'] {
  'worklet';
  const { does, seconds } = bee;
  const sounds = sparks.length > 0;
  if (does === 'away') return sounds && petals === PETALS && seconds > FINDS ? 'drinks' : does;
  if (does === 'drinks') return !sounds && quiet > HOPES ? 'enters' : does;
  if (does === 'enters') return seconds > 1.4 ? 'sleeps' : does;
  if (does === 'sleeps') return sounds && seconds > WAKES ? 'leaves' : does;
  return seconds > 3 ? 'away' : does;
}

/** Moves it on, and says whether somebody sleeps in the horn now, or does so no more. */
export function stepBee(flower: Flower, dt: number) {
  'worklet';
  const { bee, still, sparks, petals, events } = flower;
  const before = bee.seconds;
  // It only counts the time in which it could come, or be woken.
  if ((bee.does !== 'away' || petals === PETALS) && (bee.does !== 'sleeps' || sparks.length > 0)) bee.seconds += dt;
  const does = choose(flower);
  if (does !== bee.does) {
    begin(bee, does);
    if (does === 'drinks') [bee.x, bee.y, bee.vx, bee.vy, bee.size] = still ? [0, 0.04, 0, 0, 1] : [0.7, 0.3, 0, 0, 1.25];
  }
  const t = bee.seconds;
  if (does === 'drinks' || does === 'enters') {
    const inside = does === 'enters';
    const [toX, toY] = still || inside ? [0, 0.02] : [0.035 * Math.sin(1.9 * t), 0.05 + 0.022 * Math.sin(3.1 * t)];
    bee.vx += ((toX - bee.x) * 14 - bee.vx * 4.6) * dt;
    bee.vy += ((toY - bee.y) * 14 - bee.vy * 4.6) * dt;
    bee.size = approach(bee.size, inside ? DEEP : 1, dt, 0.4);
  } else if (does === 'leaves') {
    bee.vx = approach(bee.vx, -0.42 + 0.2 * Math.cos(5 * t), dt, 0.3);
    bee.vy = approach(bee.vy, -0.1 + 0.3 * Math.sin(5 * t), dt, 0.2);
    bee.size = approach(bee.size, 1.3, dt, 0.5);
  } else bee.vx = bee.vy = 0;
  bee.x += bee.vx * dt;
  bee.y += bee.vy * dt;
  if (Math.floor(before / HUM_SECONDS) !== Math.floor(t / HUM_SECONDS)) events.push({ what: 'hums', loud: HUMS[does] });
  const sleeps = does === 'sleeps';
  if (sleeps === flower.guest) return false;
  flower.guest = sleeps;
  return true;
}
