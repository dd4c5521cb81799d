/*
 * Drives `useSequence` under fake timers and compares both what it shows and what it tells. `open`
 * renders it with handlers that write to `told`, `act` uses a control of the newest result, and
 * `pass` moves time on so that renders can set the next timers. The usual steps begin at 0, 10,000
 * and 12,000 ms and end at 15,000.
 */
import { renderHook } from '@/kit/hook.testing';
import { type StepSequence, useSequence } from './sequence';

beforeEach(() => {
  jest.useFakeTimers();
});

function open(steps = [10_000, 2000, 3000]) {
  const told: string[] = [];
  const handlers = { onStep: (i: number) => void told.push(`step ${i}`), onDone: () => void told.push('done') };
  const screen = renderHook((steps: number[]) => useSequence(steps, handlers), steps);
  return {
    screen,
    told,
    now: () => screen.result,
    act: (does: (sequence: StepSequence) => void) => screen.act(() => does(screen.result)),
    /** In pieces: a step's timer begins with the render that shows the step. */
    pass(ms: number) {
      for (let left = ms; left > 0; left -= 50) screen.act(() => jest.advanceTimersByTime(Math.min(50, left)));
    },
  };
}

test('steps follow one another, and the end is told once', () => {
  const { now, act, pass, told } = open();
  expect(now()).toMatchObject({ i: 0, running: false, started: false, left: 10_000, total: 15_000 });
  act(({ start }) => start());
  pass(1100);
  // Ticks come 200 ms apart, so at 1100 ms the screen still shows the reading taken at 1000.
  expect(now()).toMatchObject({ running: true, elapsed: 1000, left: 9000, totalElapsed: 1000 });
  pass(8900);
  expect(now()).toMatchObject({ i: 1, elapsed: 0, dur: 2000, totalElapsed: 10_000 });
  pass(5000);
  expect(now()).toMatchObject({ i: 2, running: false, finished: true, elapsed: 3000, left: 0, totalElapsed: 15_000 });
  pass(60_000);
  expect(told).toEqual(['step 0', 'step 1', 'step 2', 'done']);
});

test('a pause keeps the time that the step has had, whatever the clock does before and meanwhile', () => {
  const { now, act, pass, told } = open();
  act(({ start }) => start());
  pass(1000);
  // Only the time of day moves here; elapsed time is measured with `performance.now()`, which this
  // leaves alone.
  jest.setSystemTime(Date.now() - 3_600_000);
  pass(2000);
  expect(now().elapsed).toBe(3000);
  pass(50);
  act(({ toggle }) => toggle());
  // The last tick showed 3000. A pause reads the clock itself, so the 50 ms since then are kept.
  expect(now()).toMatchObject({ running: false, elapsed: 3050 });
  expect(now().progress.value).toBeCloseTo(0.305);
  jest.setSystemTime(Date.now() + 3_600_000);
  pass(20_000);
  act(({ toggle }) => toggle());
  // The first step has 10,000 - 3050 = 6950 ms left: one less keeps it, and the next millisecond
  // ends it.
  pass(6949);
  expect(now().i).toBe(0);
  pass(1);
  expect(now().i).toBe(1);
  // Going on after the pause did not tell step 0 a second time.
  expect(told).toEqual(['step 0', 'step 1']);
});

type Case = { does: string; act: (sequence: StepSequence) => void; gives: Partial<StepSequence>; told: string[] };

test.each<Case>([
  { does: 'next', act: (s) => s.next(), gives: { i: 2, running: true, elapsed: 0 }, told: ['step 2'] },
  { does: 'prev', act: (s) => s.prev(), gives: { i: 0, running: true }, told: ['step 0'] },
  { does: 'a step before the first', act: (s) => s.goTo(-3), gives: { i: 0, running: true }, told: ['step 0'] },
  { does: 'the same step', act: (s) => s.goTo(1), gives: { i: 1, running: true, elapsed: 0 }, told: ['step 1'] },
  { does: 'a step that waits', act: (s) => s.goTo(0, false), gives: { i: 0, running: false, started: false }, told: ['step 0'] },
  { does: 'resume', act: (s) => s.resume(), gives: { i: 1, running: true, elapsed: 500 }, told: [] },
  { does: 'reset', act: (s) => s.reset(), gives: { i: 0, running: false, started: false, totalElapsed: 0 }, told: [] },
  {
    does: 'past the end, twice in one turn',
    // No render comes between the two calls. The second sees the finish through the ref, so
    // `onDone` is not called again.
    act: (s) => [s.goTo(3), s.goTo(3)],
    gives: { i: 2, finished: true, totalElapsed: 15_000 },
    told: ['done'],
  },
])('from a pause in the second step: $does', ({ act: does, gives, told: expected }) => {
  const { now, act, pass, told } = open();
  // Each case starts from step 1, paused with 500 of its 2000 ms gone.
  act(({ goTo }) => goTo(1));
  pass(500);
  act(({ pause }) => pause());
  // Drops the 'step 1' of the preparation, so that only the calls of the case are compared.
  told.length = 0;
  act(does);
  expect(now()).toMatchObject(gives);
  expect(told).toEqual(expected);
});

test('after the end it begins again', () => {
  const { now, act, told } = open();
  // An index equal to the number of steps finishes the list directly, without telling the steps in
  // between.
  act(({ goTo }) => goTo(3));
  act(({ toggle }) => toggle());
  expect(now()).toMatchObject({ i: 0, running: true, finished: false });
  expect(told).toEqual(['done', 'step 0']);
});

test('a list that starts anew at its end goes round without ever reading as finished', () => {
  const seen = new Set<boolean>();
  const screen = renderHook(() => {
    // `onDone` runs right after the finish is set, so the restart replaces that state before it is
    // rendered.
    const sequence: StepSequence = useSequence([1000, 500], { onDone: () => sequence.start() });
    seen.add(sequence.finished);
    return sequence;
  });
  screen.act(() => screen.result.start());
  // 3200 ms are two rounds of 1500 and 200 ms of a third, which is inside the first step again.
  for (let i = 0; i < 32; i++) screen.act(() => jest.advanceTimersByTime(100));
  expect(screen.result).toMatchObject({ i: 0, running: true });
  expect([...seen]).toEqual([false]);
});

test('nothing is told after the screen has closed', () => {
  const { screen, act, pass, told } = open();
  act(({ start }) => start());
  // Unmounting clears the timeout of the running step, so neither step 1 nor the end can follow.
  screen.unmount();
  pass(60_000);
  expect(told).toEqual(['step 0']);
});

test('an empty list is done at once, and a step of no length takes a millisecond', () => {
  const { act, now, told } = open([]);
  // Index 0 is already past the end of an empty list, so starting goes straight to the finish.
  act(({ start }) => start());
  expect(now()).toMatchObject({ finished: true, total: 0, totalElapsed: 0, dur: 1 });
  expect(told).toEqual(['done']);
  expect(open([0]).now().dur).toBe(1);
});
