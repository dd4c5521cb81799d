import { BREATH_CYCLE, BREATH_IN } from './script';

/** From 0 to 1 and back, softly, as `x` counts up. */
export function swing(x: number) {
  'worklet';
  return 0.5 - 0.5 * Math.cos(Math.PI * x);
}

/** How full the lungs are, so many seconds into the breathing. */
export function breathCurve(seconds: number) {
  'worklet';
  const t = seconds % BREATH_CYCLE;
  return t < BREATH_IN ? swing(t / BREATH_IN) : 1 - swing((t - BREATH_IN) / (BREATH_CYCLE - BREATH_IN));
}

/** What is said so many milliseconds into the breathing, which lasts `dur`: the next breath never begins in its last moment. */
export function breathAt(elapsed: number, dur: number) {
  const t = Math.min(elapsed, dur - 1);
  const cycle = BREATH_CYCLE * 1000;
  const turn = BREATH_IN * 1000;
  const into = t % cycle;
  const phase = into < turn ? 'in' : 'out';
  const left = (phase === 'in' ? turn : cycle) - into;
  return { phase, count: Math.ceil(left / 1000), key: `${Math.floor(t / cycle)} ${phase}` } as const;
}
