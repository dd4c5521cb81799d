import { clearPersistentCache, playSound } from '@/kit';
import { renderHook } from '@/kit/hook.testing';
import { afterimage, cueOf, momentOf } from './session';
import { type Gaze, useGaze, useRecord } from './useGaze';

jest.mock('@/kit', () => ({ ...jest.requireActual('@/kit'), playSound: jest.fn() }));

async function open() {
  jest.useFakeTimers({ now: 0 });
  jest.mocked(playSound).mockClear();
  clearPersistentCache();
  const heard: string[] = [];
  jest.mocked(playSound).mockImplementation((name, { volume } = {}) => {
    heard.push(`${Math.floor(Date.now() / 1000)} ${name} ${volume}`);
  });
  const screen = renderHook<{ gaze: Gaze; record: ReturnType<typeof useRecord> }>(() => ({ gaze: useGaze(), record: useRecord() }));
  await screen.act(() => jest.advanceTimersByTimeAsync(0));
  screen.act(() => screen.result.record[1]((now) => ({ ...now, gaze: 60, close: 30, rounds: 3, sessions: 0, totalSec: 0 })));
  return {
    heard,
    now: () => ({ ...screen.result.gaze, record: screen.result.record[0] }),
    pass(secs: number) {
      for (let i = 0; i < secs; i++) screen.act(() => jest.advanceTimersByTime(1000));
    },
    /** The phone sleeps: time passes, and no timer runs. */
    sleep: (secs: number) => jest.setSystemTime(Date.now() + 1000 * secs),
    press: (how: (gaze: Gaze) => void) => screen.act(() => how(screen.result.gaze)),
  };
}

test('three rounds and their bells', async () => {
  const { heard, now, pass, press } = await open();
  press((gaze) => gaze.begin());
  pass(271);
  expect(heard).toEqual([
    '0 bell-soft 0.6',
    '60 bell-soft 0.8',
    '90 bell 0.6',
    '150 bell-soft 0.8',
    '180 bell 0.6',
    '240 bell-soft 0.8',
    '270 bowl-strike 0.7',
  ]);
  expect(now()).toMatchObject({ result: { sec: 270, rounds: 3 }, running: undefined, record: { sessions: 1, totalSec: 270 } });
  press((gaze) => gaze.begin());
  expect(now()).toMatchObject({ result: undefined, moment: { phase: 'gaze', round: 1, left: 60_000 } });
});

test('who comes back after the end hears only the bowl', async () => {
  const { heard, now, pass, press, sleep } = await open();
  press((gaze) => gaze.begin());
  sleep(3599);
  pass(1);
  expect(heard).toEqual(['0 bell-soft 0.6', '3600 bowl-strike 0.7']);
  expect(now().record).toMatchObject({ sessions: 1, totalSec: 270 });
});

test.each([
  { secs: 29, kept: 0 },
  { secs: 30, kept: 30 },
])('ended after $secs s and a pause, it adds $kept s', async ({ secs, kept }) => {
  const { heard, now, pass, press } = await open();
  press((gaze) => gaze.begin());
  pass(secs);
  press((gaze) => gaze.pause());
  pass(100);
  press((gaze) => gaze.end());
  expect(now()).toMatchObject({ result: undefined, moment: { phase: 'idle' }, record: { sessions: 0, totalSec: kept } });
  expect(heard).toEqual(['0 bell-soft 0.6']);
});

test.each([
  [0, 'gaze', 1, 'Rest your gaze on the flame, just above the wick'],
  [7.3, 'gaze', 1, undefined],
  [60, 'close', 1, 'Close your eyes. Watch the afterglow fade.'],
  [86, 'close', 1, 'Slowly open your eyes'],
  [90, 'gaze', 2, undefined],
  [269.9, 'close', 3, 'Slowly open your eyes'],
  [270, 'close', 3, 'Slowly open your eyes'],
] as const)('at %d s: %s of round %d', (secs, phase, round, cue) => {
  const moment = momentOf({ gaze: 60, close: 30, rounds: 3 }, 1000 * secs);
  expect([moment.phase, moment.round, cueOf(moment)]).toEqual([phase, round, cue]);
});

test('the afterimage comes quickly and goes slowly', () => {
  expect([0, 0.05, 0.25, 0.5, 0.85, 1].map((progress) => Number(afterimage(progress).toFixed(2)))).toEqual([0, 0.92, 0.63, 0.33, 0.05, 0]);
});
