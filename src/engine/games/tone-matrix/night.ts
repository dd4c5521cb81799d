import { approach } from '@/kit/numbers/motion';
import { hash01 } from '@/kit/numbers/random';
import { SIDE } from './layout';
import { EVERY } from './loops';

/** A lit square is a window once its piece is over. Somebody answers there, and later puts out the light. */
export type Window = {
  /** Its square. */
  at: number;
  /** When it answers and when it goes dark, in seconds after the ring has closed. */
  answers: number;
  sleeps: number;
  answered: boolean;
  slept: boolean;
  /** How bright it is, from 0 to 1. */
  light: number;
};

export type House = {
  windows: Window[];
  seconds: number;
  /** How dark the evening is, from 0 to 1. */
  dusk: number;
};

export type HouseEvent = { what: 'answer' | 'sleep'; at: number } | { what: 'asleep' };

/** From window to window they answer so soon, and however many there are, within this time. */
const ANSWER = { gap: 0.13, all: 1.8 };
/** The lit house stands for so long before the first goes to bed, and then it takes them so long. */
const STANDS = 3.2;
const SLEEP = { gap: 0.75, all: 7 };
/** The cat in the last window has its eyes open for so long. */
const WATCHES = 16;
const DUSK_SECONDS = 0.9;

/** In how many rounds the same one returns. */
export function period(squares: readonly number[]) {
  'worklet';
  let rounds = 1;
  for (const state of squares) {
    const every = EVERY[state];
    if (every > 1 && rounds % every !== 0) rounds *= every;
  }
  return rounds;
}

/** A piece has at least so many rounds. */
const SHORTEST = 15;

/** How many rounds a piece lasts: until everything in it has met again. */
export function pieceLength(squares: readonly number[]) {
  'worklet';
  const rounds = period(squares);
  return rounds * Math.ceil(SHORTEST / rounds);
}

export function newHouse(squares: readonly number[]): House {
  'worklet';
  const lit: number[] = [];
  // From the lowest row up, each from the left.
  for (let row = SIDE - 1; row >= 0; row--) {
    for (let column = 0; column < SIDE; column++) if (squares[row * SIDE + column] > 0) lit.push(row * SIDE + column);
  }
  const soon = Math.min(ANSWER.gap, ANSWER.all / lit.length);
  const later = Math.min(SLEEP.gap, SLEEP.all / lit.length);
  const tired = [...lit].sort((one, other) => hash01(one + 5) - hash01(other + 5));
  return {
    windows: lit.map((at, n) => ({
      at,
      answers: soon * n,
      sleeps: STANDS + later * tired.indexOf(at),
      answered: false,
      slept: false,
      light: 0,
    })),
    seconds: 0,
    dusk: 0,
  };
}

export function isAsleep({ windows }: House) {
  'worklet';
  return windows.every(({ slept }) => slept);
}

/** How much of the house is still awake, from 1 to a glimmer. */
export function lightsOf({ windows }: House) {
  'worklet';
  let awake = 0;
  for (const { slept, light } of windows) awake += slept ? light : 1;
  return 0.25 + 0.75 * Math.min(1, (2 * awake) / windows.length);
}

/** The last one to go to bed leaves the cat at the window. */
export function lastWindow({ windows }: House) {
  'worklet';
  let last = windows[0];
  for (const window of windows) if (window.sleeps > last.sleeps) last = window;
  return last;
}

/** A finger puts out a light before its time. */
export function putOut({ windows, seconds }: House, at: number) {
  'worklet';
  for (const window of windows) if (window.at === at && window.answered) window.sleeps = Math.min(window.sleeps, seconds);
}

export function stepHouse(house: House, dt: number) {
  'worklet';
  const events: HouseEvent[] = [];
  const asleep = isAsleep(house);
  house.seconds += dt;
  house.dusk = approach(house.dusk, 1, dt, DUSK_SECONDS);
  for (const window of house.windows) {
    if (!window.answered && house.seconds >= window.answers) {
      window.answered = true;
      events.push({ what: 'answer', at: window.at });
    }
    if (!window.slept && house.seconds >= window.sleeps) {
      window.slept = true;
      events.push({ what: 'sleep', at: window.at });
    }
    const shines = window.answered && !window.slept;
    window.light = approach(window.light, shines ? 1 : 0, dt, shines ? 0.12 : 0.3);
  }
  if (!asleep && isAsleep(house)) events.push({ what: 'asleep' });
  return events;
}

/** How far the cat's eyes are open: it looks round for a while, then it sleeps as well. */
export function eyesOf(house: House, still: boolean) {
  'worklet';
  const since = house.seconds - lastWindow(house).sleeps - 0.7;
  if (since < 0 || (since > WATCHES && !still)) return 0;
  if (still) return 1;
  const blink = since % 3.7;
  return blink < 0.16 || (since > 7 && blink > 0.3 && blink < 0.42) ? 0.1 : Math.min(1, 4 * since, 1.5 * (WATCHES - since));
}

export function houseRests(house: House, still: boolean) {
  'worklet';
  return house.windows.every(({ slept, light }) => slept && light === 0) && house.dusk === 1 && (still || eyesOf(house, still) === 0);
}
