/** Milliseconds that a thought may take of each turn: the screen stays awake. */
const SLICE = 6;

/** Runs a long thought in slices. Gives the way to call it off. */
export function think<Result>(thought: Iterator<undefined, Result>, onDone: (result: Result) => void) {
  let timer: ReturnType<typeof setTimeout>;
  const on = () => {
    const until = Date.now() + SLICE;
    while (Date.now() < until) {
      const { done, value } = thought.next();
      if (done) return onDone(value);
    }
    timer = setTimeout(on);
  };
  timer = setTimeout(on);
  return () => clearTimeout(timer);
}
