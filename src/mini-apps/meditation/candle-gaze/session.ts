/** Seconds of one round with open and with closed eyes, and how many rounds there are. */
export type Timing = { gaze: number; close: number; rounds: number };

export type Moment = {
  phase: 'idle' | 'gaze' | 'close';
  /** From 1. */
  round: number;
  /** Of the phase, from 0 to 1. */
  progress: number;
  /** Milliseconds of the phase that are left. */
  left: number;
};

export const secondsOf = ({ gaze, close, rounds }: Timing) => (gaze + close) * rounds;

/** Where a session stands after so many milliseconds. */
export function momentOf(timing: Timing | undefined, elapsed: number): Moment {
  if (!timing) return { phase: 'idle', round: 1, progress: 0, left: 0 };
  const [gaze, close] = [1000 * timing.gaze, 1000 * timing.close];
  const round = Math.min(timing.rounds, Math.floor(elapsed / (gaze + close)) + 1);
  const into = elapsed - (round - 1) * (gaze + close);
  return into < gaze
    ? { phase: 'gaze', round, progress: into / gaze, left: gaze - into }
    : { phase: 'close', round, progress: (into - gaze) / close, left: gaze + close - into };
}

/** How strong the eye still sees the flame, from 0 to 1: it comes quickly and goes ever more slowly. */
export const afterimage = (progress: number) => Math.min(1, progress / 0.05) * (1 - progress) ** 1.6;

export function cueOf({ phase, round, progress }: Moment) {
  if (phase === 'gaze' && round === 1 && progress < 0.12) return 'Rest your gaze on the flame, just above the wick';
  if (phase !== 'close') return;
  return progress < 0.85 ? 'Close your eyes. Watch the afterglow fade.' : 'Slowly open your eyes';
}

/** Shorter sessions that were ended early are not remembered. */
const SHORTEST = 30;

/** The seconds that an early end adds to all that were gazed. */
export function secondsKept(elapsed: number) {
  const seconds = Math.floor(elapsed / 1000);
  return seconds >= SHORTEST ? seconds : 0;
}
