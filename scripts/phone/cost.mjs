// What a middle-class phone would need for what was measured here.

/** A middle-class phone's core against one of this machine. */
export const SLOWER = 3;
const onPhone = ([ms, calls, objects, numbers]) => SLOWER * ms + 0.002 * calls + 0.0012 * objects + 0.0002 * numbers;

/** Each run does the same, so the least time of each step is what it takes when nothing else has the processor. */
export function costOf(runs) {
  const steps = (part, thread) =>
    runs[0][part][thread].map(([, ...native], i) => [Math.min(...runs.map((run) => run[part][thread][i][0])), ...native]);
  const opening = (part) => {
    const script = steps(part, 'script');
    // A turn in which nothing happens takes no time; what is left of it is the clock's.
    const idle = script.map(([ms]) => ms).sort((a, b) => a - b)[Math.floor(script.length / 4)];
    const busy = script.map(([ms, ...native]) => onPhone([Math.max(0, ms - idle), ...native]));
    return busy.reduce((sum, ms) => sum + ms, 0) + Math.max(...steps(part, 'drawn').map(onPhone));
  };
  const frames = steps('played', 'drawn')
    .map(onPhone)
    .sort((a, b) => a - b);
  return { frame: frames[Math.floor(0.95 * frames.length)], worst: frames.at(-1), opening: opening('first'), again: opening('again') };
}
