/** The files of a sound that there is several times, all or some: `variants('tick', 2)` are `tick-0` and `tick-1`, `variants('harp', [5, 9])` two of its notes. */
export const variants = (name: string, which: number | readonly number[]) =>
  (typeof which === 'number' ? Array.from({ length: which }, (_, n) => n) : which).map((n) => `${name}-${n}`);

const last: Record<string, string> = {};

/** Another of these sounds than the one before, so that nothing repeats exactly. */
export function another(sounds: readonly string[]) {
  const others = sounds.filter((name) => name !== last[sounds[0]]);
  const next = others[Math.floor(others.length * Math.random())] ?? sounds[0];
  last[sounds[0]] = next;
  return next;
}

/** A rate near this one: matter never sounds quite the same twice. */
export const about = (rate: number) => rate * (0.94 + 0.12 * Math.random());
