/** Something long that is thought out in slices: it rests with each `yield`, and at its end it has its result. */
export type Thought<Result> = Iterator<undefined, Result>;

/** Milliseconds that a thought may take of each turn: the screen stays awake. */
const SLICE = 6;

/** Runs a long thought in slices. Gives the way to call it off. */
export function think<Result>(thought: Thought<Result>, onDone: (result: Result) => void) {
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

/** Runs a thought to its end in one go. */
export function conclude<Result>(thought: Thought<Result>) {
  for (;;) {
    const { done, value } = thought.next();
    if (done) return value;
  }
}

/** Whether something has still to be thought out, or is there at once. */
export const isThought = <Result>(result: Result | Thought<Result>): result is Thought<Result> =>
  typeof (result as Partial<Thought<Result>> | undefined)?.next === 'function';
