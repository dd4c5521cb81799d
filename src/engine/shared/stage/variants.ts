/** The files of a sound that there is several times, so that nothing repeats exactly: `tick-0`, `tick-1` … */
export const variants = (name: string, count: number) => Array.from({ length: count }, (_, n) => `${name}-${n}`);

let last = '';

/** Another of these sounds than the one before. */
export function another(sounds: readonly string[]) {
  const others = sounds.filter((name) => name !== last);
  last = others[Math.floor(others.length * Math.random())] ?? sounds[0];
  return last;
}

/** A rate near this one: matter never sounds quite the same twice. */
export const about = (rate: number) => rate * (0.94 + 0.12 * Math.random());
