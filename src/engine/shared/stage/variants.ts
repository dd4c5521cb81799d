/** The files of a sound that there is several times, so that nothing repeats exactly: `tick-0`, `tick-1` … */
export const variants = (name: string, count: number) => Array.from({ length: count }, (_, n) => `${name}-${n}`);
