/** @jest-environment-options {"timeZone": "Europe/Berlin"} */
import { clearPersistentCache } from '@/kit';
import { renderHook } from '@/kit/hook.testing';
import { playNote } from '@/kit/sound/sound';
import { breathAt } from './breath';
import { DEFAULT_STEPS, PATTERNS } from './data';
import { nightKey, nightOf, useNight } from './night';
import { named, type RoutineStep, useRecord, type WindDownRecord } from './record';
import { useRoutine } from './useRoutine';

// The rest of the sound module stays real. Only the two players are replaced, so that a test can
// read which notes were asked for.
jest.mock('@/kit/sound/sound', () => ({ ...jest.requireActual('@/kit/sound/sound'), playNote: jest.fn(), playSound: jest.fn() }));

describe('a night', () => {
  // The columns are a name, a local time, and the expected keys of tonight and of the night
  // before. The times carry no offset, so they are read in the time zone set at the top. Berlin
  // matters for the last two rows: its 29 March 2026 has 23 hours, and 24 hours back from the
  // midnight after it would land on the 28th.
  test.each([
    ['begins in the evening', '2026-03-07T21:00', '2026-3-7', '2026-3-6'],
    ['goes on past midnight', '2026-03-08T00:30', '2026-3-7', '2026-3-6'],
    ['ends at five', '2026-03-08T04:59', '2026-3-7', '2026-3-6'],
    ['begins anew at five', '2026-03-08T05:00', '2026-3-8', '2026-3-7'],
    ['has another month behind it', '2026-03-01T22:00', '2026-3-1', '2026-2-28'],
    ['follows one that an hour was taken from', '2026-03-30T00:10', '2026-3-29', '2026-3-28'],
    ['follows one that an hour was given to', '2026-10-26T04:30', '2026-10-25', '2026-10-24'],
  ])('%s', (_, at, tonight, lastNight) => {
    expect(nightOf(new Date(at))).toMatchObject({ tonight, lastNight });
    expect(nightKey(Date.parse(at))).toBe(tonight);
  });

  // Opened at 23:00 on the 7th, the screen holds that night until noon on the 8th. A fresh
  // `nightOf` at 05:10 would already say the 8th.
  test('is kept by a screen that stays open, until noon', () => {
    const screen = renderHook<string, string>((now) => useNight(new Date(now)).tonight, '2026-03-07T23:00');
    for (const [now, night] of [
      ['2026-03-08T04:50', '2026-3-7'],
      ['2026-03-08T05:10', '2026-3-7'],
      ['2026-03-08T11:59', '2026-3-7'],
      ['2026-03-08T12:00', '2026-3-8'],
      ['2026-03-10T09:00', '2026-3-10'],
    ]) {
      // One screen goes through all the times in order, because the kept night is state that has
      // to survive from one render to the next.
      screen.rerender(now);
      expect(screen.result).toBe(night);
    }
  });
});

const TWELVE: RoutineStep[] = Array.from({ length: 12 }, (_, i) => ({ id: `s${i}`, label: `Step ${i}`, icon: 'paw' }));

describe('a routine', () => {
  beforeEach(clearPersistentCache);

  // Renders the record and the routine in one hook, so that a test can change the saved data
  // directly and see the routine follow. The empty async `act` lets loading settle before the
  // test's own values are laid over the record. Tonight is always 2026-3-7 here.
  async function routine(saved: Partial<WindDownRecord>) {
    const screen = renderHook(() => ({ save: useRecord()[1], ...useRoutine(new Date('2026-03-07T22:00')) }));
    await screen.act(async () => {});
    screen.act(() => screen.result.save((now) => ({ ...now, ...saved })));
    return {
      screen,
      /** All within one render. */
      toggle: (...ids: string[]) =>
        screen.act(() => {
          // `screen.result` does not change inside the `act`, so all these calls use the `toggle`
          // of one render. They add up only because it works from the record that `save` hands it,
          // not from the rendered one.
          for (const id of ids) screen.result.toggle(id);
        }),
    };
  }

  test('rises with each step, and counts the nights in a row', async () => {
    const ids = TWELVE.map(({ id }) => id);
    // All twelve ticks belong to the night before, so none of them counts tonight. That night was
    // also the last finished one, which lets the row grow from 1 to 2.
    const { screen, toggle } = await routine({
      steps: TWELVE,
      streak: 1,
      nights: 4,
      lastNight: '2026-3-6',
      night: '2026-3-6',
      checked: ids,
    });
    expect(screen.result.done).toBe(0);
    jest.mocked(playNote).mockClear();
    toggle(...ids.slice(0, 11));
    expect(screen.result).toMatchObject({ done: 11, justFinished: false });
    toggle(ids[11]);
    // The second argument of `playNote` is the note. It follows from how many steps were done
    // before the tick, and the last two ticks share the note 14.
    expect(jest.mocked(playNote).mock.calls.map(([, note]) => note)).toEqual([0, 1, 2, 4, 5, 7, 8, 9, 11, 12, 14, 14]);
    expect(screen.result).toMatchObject({ progress: 1, justFinished: true, record: { streak: 2, nights: 5, lastNight: '2026-3-7' } });

    // Once a night, however often.
    screen.act(() => screen.result.moveOn());
    toggle(ids[3]);
    expect(screen.result).toMatchObject({ done: 11, justFinished: false, record: { streak: 2 } });
    // Finishing again opens the sheet again, but `lastNight` is already tonight, so the streak and
    // the total stay.
    toggle(ids[3]);
    expect(screen.result).toMatchObject({ justFinished: true, record: { streak: 2, nights: 5 } });
    screen.act(() => screen.result.untickAll());
    expect(screen.result).toMatchObject({ done: 0, record: { streak: 2, nights: 5 } });
  });

  test('begins a new row after a night without it', async () => {
    // The last finished night is the 5th and the night before this one is the 6th: the row
    // restarts at 1, while the total still goes from 9 to 10.
    const { screen, toggle } = await routine({ steps: TWELVE.slice(0, 1), streak: 6, nights: 9, lastNight: '2026-3-5' });
    toggle('s0');
    expect(screen.result.record).toMatchObject({ streak: 1, nights: 10 });
  });

  test('does not count steps that were removed', async () => {
    // The id `gone` has no step any more, so one of two steps is done. With no steps at all,
    // progress must be 0 and not a division by zero, and an empty routine is not finished.
    const { screen, toggle } = await routine({ steps: TWELVE.slice(0, 2), night: '2026-3-7', checked: ['gone', 's0'] });
    expect(screen.result.progress).toBe(0.5);
    toggle('s0');
    expect(screen.result.done).toBe(0);
    screen.act(() => screen.result.save((now) => ({ ...now, steps: [] })));
    expect(screen.result).toMatchObject({ progress: 0, justFinished: false });
  });

  test('is finished as well by taking its last open step away', async () => {
    const { screen, toggle } = await routine({ steps: TWELVE.slice(0, 2), checked: [], streak: 1, nights: 4, lastNight: '2026-3-6' });
    toggle('s0');
    // Saving the shorter list does not count the night by itself; `settle` does. The second
    // `settle` finds the night counted and reports nothing new.
    screen.act(() => screen.result.save((now) => ({ ...now, steps: TWELVE.slice(0, 1) })));
    screen.act(() => screen.result.settle());
    expect(screen.result).toMatchObject({ justFinished: true, record: { streak: 2, nights: 5, lastNight: '2026-3-7' } });
    screen.act(() => screen.result.settle());
    expect(screen.result).toMatchObject({ justFinished: false, record: { streak: 2, nights: 5 } });
  });

  test('has a name for every step', () => {
    // Only a label that is blank after trimming is replaced. Spaces after a real name are kept.
    const steps = [
      { ...DEFAULT_STEPS[0], label: '  ' },
      { ...DEFAULT_STEPS[1], label: 'Read  ' },
    ];
    expect(named({ steps } as WindDownRecord).steps.map(({ label }) => label)).toEqual(['Untitled step', 'Read  ']);
  });
});

// The last columns are the seconds left in the phase, the breath from 0, and the step counted
// through the whole exercise. A 478 breath lasts 19 seconds, so second 75 is the last of the
// fourth: 3 × 19 + 18, step 3 × 3 + 2 = 11. At 76 the exercise is over: the step is -1 and the
// other values stay at the last second.
test.each([
  ['478', 4, 0, 'Breathe in', 4, 0, 0],
  ['478', 4, 4, 'Hold', 7, 0, 1],
  ['478', 4, 18, 'Breathe out', 1, 0, 2],
  ['478', 4, 19, 'Breathe in', 4, 1, 3],
  ['478', 4, 75, 'Breathe out', 1, 3, 11],
  ['478', 4, 76, 'Breathe out', 1, 3, -1],
  ['slow', 3, 30, 'Breathe out', 1, 2, -1],
  ['box', 8, 127, 'Rest', 1, 7, 31],
] as const)('breathing %s with %i breaths is, after %i seconds, at "%s"', (pattern, cycles, seconds, label, left, cycle, step) => {
  expect(breathAt(PATTERNS[pattern], cycles, seconds)).toMatchObject({ phase: { label }, left, cycle, step });
});
