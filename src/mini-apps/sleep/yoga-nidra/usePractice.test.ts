/*
 * Runs the hook on fake timers and follows a practice through pauses, skips, a locked phone and
 * its end. Two mocks make the sound visible: `playNote` records the bowls, and `endBedsAt` stores
 * the planned fade in `fadesAt` until it is cancelled. Each test gets its own hook from `open`,
 * whose helpers press buttons and move the clock.
 */
import * as kit from '@/kit';
import { renderHook } from '@/kit/hook.testing';
import * as sound from '@/kit/sound/sound';
import { buildScript } from './script';
import { usePractice } from './usePractice';

jest.mock('@/kit', () => ({ ...jest.requireActual('@/kit'), playNote: jest.fn() }));
jest.mock('@/kit/sound/sound', () => ({ ...jest.requireActual('@/kit/sound/sound'), endBedsAt: jest.fn() }));

const START = Date.parse('2026-10-05T22:00:00Z');
/** When the sound will begin to fade, in seconds after the start; nothing while it stays. */
let fadesAt: number | undefined;
const bowls = () => jest.mocked(kit.playNote).mock.calls.map(([, bowl]) => bowl);

beforeEach(() => {
  jest.useFakeTimers({ now: START });
  jest.mocked(kit.playNote).mockClear();
  fadesAt = undefined;
  jest.mocked(sound.endBedsAt).mockImplementation((at, ms) => {
    expect(ms).toBe(60_000);
    fadesAt = (at - START) / 1000;
    // The hook calls this when the end moves or goes away, so `undefined` means that no fade is
    // planned.
    return () => {
      fadesAt = undefined;
    };
  });
});

function open(ending: 'sleep' | 'wake' = 'sleep') {
  const onFinish = jest.fn();
  const script = buildScript('long', ending, '');
  const screen = renderHook(() => usePractice(script, { ending, bells: true, onFinish }));
  return {
    screen,
    onFinish,
    // Looks the handler up at each press, because those of an earlier render hold an old position.
    press: (button: 'beginPractice' | 'pausePractice' | 'resumePractice' | 'backToIntro') => screen.act(() => screen.result[button]()),
    skip: (by: 1 | -1) => screen.act(() => screen.result.skipCue(by)),
    after: (seconds: number) => screen.act(() => jest.advanceTimersByTime(1000 * seconds)),
    /** The clock runs on, and no timer of the script with it. */
    locked: (seconds: number) => jest.setSystemTime(Date.now() + 1000 * seconds),
  };
}

test('the sound stays for nine minutes after the end, wherever pauses and skips have moved it', () => {
  const { screen, press, skip, after } = open();
  press('beginPractice');
  expect([screen.result.left, fadesAt]).toEqual([1215, 1215 + 540]);
  after(20);
  press('pausePractice');
  expect(fadesAt).toBeUndefined();
  after(100);
  expect(screen.result.left).toBe(1195);
  press('resumePractice');
  // The 100 s of the pause move the end from 1215 to 1315.
  expect(fadesAt).toBe(1315 + 540);
  skip(1); // from 20 s to 28 s
  expect([screen.result.left, fadesAt]).toEqual([1187, 1307 + 540]);
  press('backToIntro');
  expect(fadesAt).toBeUndefined();
});

test('a practice that ends behind a locked screen ended in its time', () => {
  const { screen, onFinish, press, after, locked } = open();
  press('beginPractice');
  // The clock jumps past the end without firing a timer. The next tick finds the practice over,
  // yet dates its end at 1215 s and not at 1500.
  locked(1500);
  after(0.25);
  expect(screen.result).toMatchObject({ phase: 'done', faded: false, left: 0 });
  expect(fadesAt).toBe(1215 + 540);
  after(1815);
  expect(screen.result.faded).toBe(true);
  expect(onFinish).toHaveBeenCalledTimes(1);
});

test('the end comes once, though the clock and a finger can meet there, and again with the next practice', () => {
  const { screen, onFinish, press, skip, after, locked } = open('wake');
  press('beginPractice');
  after(1200);
  locked(20);
  // One `act` holds both, so the interval still runs after "Next" has ended the practice, and its
  // tick tries to end it again. `doneAt` lets only the first through.
  screen.act(() => {
    screen.result.skipCue(1);
    jest.advanceTimersByTime(300);
  });
  expect([screen.result.phase, onFinish.mock.calls.length, fadesAt]).toEqual(['done', 1, undefined]);
  // Beginning again clears `doneAt`, so the second practice can finish too.
  press('beginPractice');
  after(1206);
  expect(screen.result.phase).toBe('playing');
  skip(1);
  expect([screen.result.phase, onFinish.mock.calls.length]).toEqual(['done', 2]);
});

// The third line begins at 28 s and the second at 14. Exactly 2.5 s still leads to the line
// before, as the limit has to be exceeded.
test.each([
  { after: 2, to: 14 },
  { after: 2.5, to: 14 },
  { after: 3, to: 28 },
])('$after s into the third line, the way back leads to second $to', ({ after: into, to }) => {
  const { screen, press, skip, after } = open();
  press('beginPractice');
  after(28 + into);
  skip(-1);
  expect(screen.result.left).toBe(1215 - to);
});

test('a bowl rings for each new stage, but not for one that was reached in a pause', () => {
  const { press, skip, after } = open();
  press('beginPractice');
  // Stage 1 begins at 139 s and stage 2 at 201, so the bell is due one second after this and again
  // 62 s later.
  after(138);
  expect(bowls()).toEqual([0]);
  after(1);
  expect(bowls()).toEqual([0, 1]);
  after(62);
  expect(bowls()).toEqual([0, 1, 2]);
  skip(-1); // to the end of the stage before
  expect(bowls()).toEqual([0, 1, 2, 1]);
  // The stage is noted as reached even while paused, so resuming finds no change and stays silent.
  press('pausePractice');
  skip(1);
  press('resumePractice');
  after(1);
  expect(bowls()).toEqual([0, 1, 2, 1]);
});
