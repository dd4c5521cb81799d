/*
 * Runs the hook with its real schedule and clock on mocked threads, and checks what a screen gets
 * from it: status, phase, count, sounds and the final summary. open() renders the hook, start()
 * begins a session and run() feeds it small frames. What the clock tells the script thread is
 * queued until hear() delivers it. Calling the mock's frame directly leaves that news waiting,
 * which lets a test bring about late messages.
 */
import { playSound } from '@/kit';
import { renderHook } from '@/kit/hook.testing';
import { rng } from '@/kit/numbers/random';
import { type BreathBuilder, clean, KIND, simple } from './plan';
import { type Breath, useBreath } from './useBreath';

type Options = Parameters<typeof useBreath>[0];

/** The two threads: frames run when the test says so, what they tell the script thread waits until the test lets it. */
const mockThreads = { frame: (_dt: number) => {}, told: [] as (() => void)[] };

// Jest lifts these mocks above the imports, and lets their factories use an outer variable only if
// its name begins with "mock".
jest.mock('@/kit/canvas/scene', () => ({
  useFrames: (onFrame: typeof mockThreads.frame) => {
    // Each render replaces the callback, so a frame runs the latest one.
    mockThreads.frame = onFrame;
  },
}));
jest.mock('react-native-worklets', () => ({
  ...jest.requireActual('react-native-worklets/lib/module/mock'),
  // Work for the UI thread runs at once; only the way back is delayed.
  scheduleOnUI: (worklet: () => void) => worklet(),
  scheduleOnRN: (call: (...args: unknown[]) => void, ...args: unknown[]) => mockThreads.told.push(() => call(...args)),
}));
jest.mock('react-native-reanimated', () => ({
  ...jest.requireActual('react-native-reanimated/mock'),
  // State keeps the same object through every render, as a shared value must be; a new one would
  // lose the clock.
  useSharedValue: (first: unknown) => jest.requireActual('react').useState({ value: first })[0],
}));
jest.mock('@/kit', () => ({ ...jest.requireActual('@/kit'), playSound: jest.fn(), useSounds: () => {} }));

const sounds = () => jest.mocked(playSound).mock.calls.map(([name]) => name);
const box = () => simple(4, 4, 4, 4);

function open(options: Partial<Options> = {}) {
  const onDone = jest.fn();
  const screen = renderHook<Breath, Options>(useBreath, { build: box, cues: { sound: true, haptics: true }, onDone, ...options });
  const hear = () =>
    screen.act(() => {
      // The queue is emptied before the calls are made, so none is delivered twice.
      for (const tell of mockThreads.told.splice(0)) tell();
    });
  const frame = (dt: number) => {
    mockThreads.frame(dt);
    if (mockThreads.told.length > 0) hear();
  };
  const run = (secs: number, step = 1 / 60) => {
    // Half a step of slack keeps rounding errors in the sum from adding a frame.
    for (let t = 0; t < secs - step / 2; t += step) frame(step);
  };
  const start = (value: number, unit: 'min' | 'rounds' = 'min') => screen.act(() => screen.result.start({ unit, value }));
  return { screen, onDone, hear, frame, run, start, now: () => screen.result };
}

beforeEach(() => {
  // News that a test left unheard would otherwise reach the next one.
  mockThreads.told = [];
  jest.mocked(playSound).mockClear();
});

test('a minute of box breathing, from the moment to settle to the end of its fourth square', () => {
  const { run, start, now, onDone } = open();
  start(1);
  expect(now()).toMatchObject({ status: 'running', phase: { kind: 'lead' }, count: 3, elapsed: 0 });
  run(1.5);
  expect(now()).toMatchObject({ count: 2, elapsed: 0 });
  expect(sounds()).toEqual(['bell-soft']);
  run(2);
  // 3.5 s have run: 3 of lead-in, which count for nothing, and half a second of the in-breath.
  expect(now()).toMatchObject({ phase: { kind: 'in' }, count: 1, elapsed: 0, rounds: 0 });
  run(11);
  // At 11.5 s the out-breath is 3.5 s old, so the count is 4. The breath counts from the start of
  // the out-breath, the round only from the end of the square.
  expect(now()).toMatchObject({ phase: { kind: 'out' }, count: 4, elapsed: 11, rounds: 0, breaths: 1 });
  expect(sounds()).toEqual(['bell-soft', 'breath-in', 'hold', 'breath-out']);
  run(60);
  expect(now().status).toBe('done');
  // After three squares 48,000 + 8,000 is within the minute, so a fourth is made; after four,
  // 64,000 + 8,000 is not.
  expect(onDone.mock.calls).toEqual([[{ ms: 64_000, breaths: 4, rounds: 4 }]]);
});

test.each([60, 24])('three rounds are three, at %i uneven frames a second', (fps) => {
  const { frame, start, now, onDone } = open();
  const rand = rng(fps);
  const shown: number[] = [];
  start(3, 'rounds');
  while (now().status === 'running') {
    if (shown.at(-1) !== now().rounds + 1) shown.push(now().rounds + 1);
    // Frames last from 0.4 to 1.6 times the usual, so phases end in the middle of them. The total
    // still comes to 48 s, since the clock drops what is left of the last frame.
    frame(((0.4 + 1.2 * rand()) * 1) / fps);
  }
  expect(shown).toEqual([1, 2, 3]);
  expect(onDone.mock.calls).toEqual([[{ ms: 48_000, breaths: 3, rounds: 3 }]]);
  expect(now().values.session.value).toBeCloseTo(1);
});

test('what the clock told of a session that was begun anew does not count', () => {
  const { frame, hear, run, start, now } = open({ lead: false });
  start(1);
  run(3.95);
  mockThreads.frame(0.1); // into the hold, but nobody has heard of it yet
  start(1);
  // The news of the hold carries the number of the first session and is ignored; otherwise the new
  // one would jump to its hold.
  hear();
  expect(now()).toMatchObject({ phase: { kind: 'in' }, count: 1, elapsed: 0 });
  frame(0.1);
  run(15.95);
  expect(now()).toMatchObject({ phase: { kind: 'in' }, rounds: 1, breaths: 1 });
});

test('a pause holds the breath, and it goes on from there', () => {
  const { screen, run, start, now } = open({ lead: false });
  start(1);
  run(2);
  const { fill, time } = now().values;
  const level = fill.value;
  screen.act(() => now().pause());
  run(10);
  // The time that scenes move by runs on during a pause, 2 + 10 s, while the level stays.
  expect([now().status, fill.value, Math.round(time.value)]).toEqual(['paused', level, 12]);
  screen.act(() => now().resume());
  run(2.1);
  expect(now()).toMatchObject({ status: 'running', phase: { kind: 'hold' }, elapsed: 4 });
});

test('a session that the user ends has the rounds that were breathed to their end', () => {
  const { screen, run, start, now, onDone } = open();
  const end = () => screen.act(() => now().end());
  end();
  // A schedule is finished until its first session begins, so there is nothing to sum up.
  expect(onDone).not.toHaveBeenCalled();
  start(3);
  run(1);
  end();
  start(3);
  run(3 + 2.5 * 16);
  end();
  end();
  // The first session ended in its lead-in and has no time. The second has two full squares, 32 s,
  // and 8 s of a third, which count as time but not as a round. The second end() adds no summary.
  expect(onDone.mock.calls).toEqual([[{ ms: 0, breaths: 0, rounds: 0 }], [{ ms: 40_000, breaths: 2, rounds: 2 }]]);
  screen.act(() => now().pause()); // too late
  expect(now().status).toBe('done');
});

test('a late cycle keeps the breath waiting at the end of the one before', () => {
  const { hear, start, now } = open({ lead: false, build: () => simple(1, 0, 1) });
  start(1);
  const unheard = (secs: number) => {
    for (let t = 0; t < secs; t += 0.1) mockThreads.frame(0.1);
  };
  // Cycles last 2 s. The clock takes the second one by itself at 2 s, but without an answer from
  // the script thread it has no third at 4 s.
  unheard(5); // the first cycle, the second that was ready, and a second of waiting
  expect(now().values).toMatchObject({ fill: { value: 0 }, p: { value: 1 }, kind: { value: KIND.out } });
  // The news of the swap is heard now, and the answer puts the next cycle in place.
  hear();
  unheard(0.5);
  expect(now().values.fill.value).toBeGreaterThan(0.3);
});

test('a session that starts by itself waits until it is ready, and starts once', () => {
  const options = { build: box, cues: { sound: true, haptics: true }, lead: false, autoStart: { unit: 'min', value: 2 } as const };
  const { screen, run, now } = open({ ...options, ready: false });
  run(3);
  // The status is running from the first render, though the clock stands still until start() is
  // called.
  expect(now()).toMatchObject({ status: 'running', phase: { kind: 'in' }, elapsed: 0 });
  expect([now().values.fill.value, sounds()]).toEqual([0, []]);
  screen.rerender({ ...options, ready: true });
  run(2);
  // The effect depends on `ready` alone, so another render with the same value does not start
  // again: 2 + 1.5 s give 3 whole seconds.
  screen.rerender({ ...options, ready: true });
  run(1.5);
  expect([now().elapsed, sounds()]).toEqual([3, ['bell-soft', 'breath-in']]);
});

test('the preview breathes the first cycle in silence, and takes on a new rhythm where it stands', () => {
  const cues = { sound: true, haptics: true };
  const { screen, run, now } = open();
  run(21);
  const { fill, session } = now().values;
  // 21 s are one square of 16 and 5 s of the next, so the hold is 1 s old.
  expect(fill.value).toBe(1); // holding in the second square
  expect([now().status, now().elapsed, session.value, sounds()]).toEqual(['intro', 0, 0, []]);
  const out: BreathBuilder = () => [{ kind: 'out', secs: 10 }];
  screen.rerender({ build: out, cues, previewKey: 'out' });
  run(1);
  // The new plan begins at the level shown, 1. A tenth of the way through, the eased fall is only
  // about 0.024.
  expect(fill.value).toBeGreaterThan(0.95);
  run(8.9);
  expect(fill.value).toBeLessThan(0.01);
  // clean() leaves no steps, and a frame must return before it looks for a phase that is not
  // there.
  screen.rerender({ build: () => clean([{ kind: 'in', secs: 0 }]), cues, previewKey: 'nothing' });
  run(1);
});

test('rapid phases are felt, not heard', () => {
  const quick: BreathBuilder = () => [
    { kind: 'in', secs: 1, quiet: true },
    { kind: 'out', secs: 1, quiet: true },
  ];
  const { run, start, onDone } = open({ build: quick });
  start(3, 'rounds');
  run(10);
  expect(sounds()).toEqual(['bell-soft']);
  // 3 s of lead-in and three rounds of 2 s fit into the 10 s. Quiet phases still count as breaths.
  expect(onDone.mock.calls).toEqual([[{ ms: 6000, breaths: 3, rounds: 3 }]]);
});
