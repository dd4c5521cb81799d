/*
 * Plays the real screen against a fake clock and checks what is heard, saved and shown. Each test
 * of the screen goes through open, then tap, then hear, which moves the clock and reports the
 * sounds. Drawing, focus and sound are mocked, while the catalogue, the journal and the saved
 * record are the real modules. The breath functions and the script are tested directly, without a
 * screen.
 */
import { act, create, type ReactTestInstance, type ReactTestRenderer } from 'react-test-renderer';
import { APP_BY_ID } from '@/catalog';
import type { CatalogEntry } from '@/catalog/types';
import { clearPersistentCache, MiniAppContext, playSound, useAmbient, useJournal } from '@/kit';
import { storage } from '@/platform/storage';
import { breathAt, breathCurve } from './breath';
import SosCalm from './index';
import { BREATH_CYCLE, LINKS, SECTIONS, STEPS } from './script';

// Jest lifts these calls above the imports, so the screen already gets the mocks when it is
// loaded.
jest.mock('./art', () => ({ Orb: () => null, Wash: () => null }));
// The screen counts as focused throughout, so the effect in useCalm that pauses on lost focus
// leaves the runs alone.
jest.mock('expo-router', () => ({ useIsFocused: () => true }));
jest.mock('react-native-safe-area-context', () => jest.requireActual('react-native-safe-area-context/jest/mock').default);
jest.mock('@/kit/canvas/scene', () => ({ useSeconds: () => ({ value: 0 }) }));
// The spread keeps the rest of the kit real. playSound and useAmbient are spies because the tests
// read their calls.
jest.mock('@/kit', () => ({ ...jest.requireActual('@/kit'), playSound: jest.fn(), useSounds: () => {}, useAmbient: jest.fn() }));

const KEY = 'ombri.save.sos-calm';
let screen: ReactTestRenderer;

/** Opens the screen. Nothing has been read from the storage yet. */
function open() {
  act(() => {
    screen = create(
      <MiniAppContext value={APP_BY_ID['sos-calm'] as CatalogEntry}>
        <SosCalm />
      </MiniAppContext>,
    );
  });
  // The test renderer does no layout, so a size has to be reported by hand. Only host views, whose
  // type is a string, are called: a component that passes onLayout down would otherwise report it
  // twice.
  const layout = { width: 412, height: 863 };
  const measured = screen.root.findAll(({ type, props }) => typeof type === 'string' && props.onLayout);
  act(() => {
    for (const view of measured) view.props.onLayout({ nativeEvent: { layout } });
  });
}

const tap = (label: string) => {
  // The same label and handler can sit on several nested elements; the first match is used.
  // Without a match the call throws, so each tap also proves that the button is there.
  const isButton = ({ props }: ReactTestInstance) => props.accessibilityLabel === label && props.onPress;
  act(() => screen.root.findAll(isButton)[0].props.onPress());
};

/** Lets seconds pass, and tells in which of them which sounds began. */
async function hear(seconds: number) {
  // Calls are collected before the clock moves, so sounds from the tap itself count as second 0,
  // and one made at 10 s is read in round 10. Whatever sounds during the last advance is not
  // reported, which is why the full run listens for 182 seconds to catch the bowl at 180.
  const heard: string[] = [];
  for (let second = 0; second < seconds; second++) {
    heard.push(...jest.mocked(playSound).mock.calls.map(([name]) => `${second} ${name}`));
    jest.mocked(playSound).mockClear();
    await act(() => jest.advanceTimersByTimeAsync(1000));
  }
  return heard;
}

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  clearPersistentCache();
});
// The first tests open no screen, so there may be nothing to unmount.
afterEach(() => act(() => screen?.unmount()));

// Second 2 is halfway through the 4 s in, second 7 halfway through the 6 s out. Just before 70 s a
// straight fall would still leave about 0.00017, too much for five digits, so the curve has to
// flatten at its end.
test.each([
  { seconds: 0, level: 0 },
  { seconds: 2, level: 0.5 },
  { seconds: 4, level: 1 },
  { seconds: 7, level: 0.5 },
  { seconds: 69.999, level: 0 },
])('after $seconds s the lungs are filled to $level', ({ seconds, level }) => {
  expect(breathCurve(seconds)).toBeCloseTo(level, 5);
});

// The count is of seconds left, rounded up: at 3900 ms a tenth of a second remains and it says 1.
// At exactly 70 000 ms the last breath out is held, rather than an eighth breath in begun.
test.each([
  { ms: 0, phase: 'in', count: 4 },
  { ms: 3900, phase: 'in', count: 1 },
  { ms: 4000, phase: 'out', count: 6 },
  { ms: 10_000, phase: 'in', count: 4 },
  { ms: 70_000, phase: 'out', count: 1 },
])('after $ms ms it is $count for the $phase-breath', ({ ms, phase, count }) => {
  expect(breathAt(ms, 70_000)).toMatchObject({ phase, count });
});

test('three minutes, as they are heard', async () => {
  open();
  tap('Start the calm sequence');
  // Seven breaths: in at 10, 20 … 70 and out four seconds later, the last at 74.
  const breaths = [0, 1, 2, 3, 4, 5, 6].flatMap((n) => [`${10 * n + 10} breath-in`, `${10 * n + 14} breath-out`]);
  expect(await hear(182)).toEqual([
    '0 bell-soft',
    '0 chime-high',
    '10 chime-high',
    ...breaths,
    '80 chime-high',
    '140 chime-high',
    '164 chime-high',
    '180 bowl-strike',
  ]);
});

// Start is tapped before the record has been read, yet the new use must be added to the stored 7
// and not to the default 0. No loop may be asked for even briefly, as the default would be the
// ocean and the record says off.
test('a run does not wait for the saved record, but its loop does', async () => {
  const saved = { v: 1, uses: 7, calmer: 3, ambient: 'off', breathHaptics: false };
  await storage.setItem(KEY, JSON.stringify(saved));
  open();
  tap('Start the calm sequence');
  await hear(1);
  expect(JSON.parse((await storage.getItem(KEY)) ?? '')).toEqual({ ...saved, uses: 8 });
  expect(jest.mocked(useAmbient).mock.calls.filter(([loop]) => loop)).toEqual([]);
});

test.each([
  { when: 'the step was skipped', taps: ['Skip ahead'], section: 'Body' },
  { when: 'the run was stopped and begun anew', taps: ['Stop', 'Start the calm sequence'], section: 'Arrive' },
])('a completed count moves nothing on when $when', async ({ taps, section }) => {
  open();
  tap('Start the calm sequence');
  // Six skips lead from step 0 to step 6, the last sense, which has a single thing to count.
  // Completing it and then acting at once must leave no delayed move behind: otherwise the second
  // that passes below would end in Kindness instead of Body, or in Breathe instead of Arrive.
  for (let i = 0; i < 6; i++) tap('Skip ahead');
  for (const label of ['Count thing 1 of 1', ...taps]) tap(label);
  await hear(1);
  expect(screen.root.findAllByProps({ accessibilityRole: 'progressbar' })[0].props.accessibilityLabel).toBe(section);
});

test('the second tap of a hurried finger does not pause the run that the first began', async () => {
  open();
  tap('Start the calm sequence');
  // This press must have no effect. Had it paused the run, the button would no longer be called
  // Pause and the later tap would throw. The final tap on Resume proves that the later one did
  // pause.
  tap('Pause');
  await hear(1);
  tap('Pause');
  tap('Resume');
});

test('only the first answer counts', async () => {
  open();
  tap('Start the calm sequence');
  for (const _ of STEPS) tap('Skip ahead');
  // Both handlers are taken from the same render and pressed in one batch, so the second cannot
  // yet see new state. The ref in useCalm is what stops it. Matching against an array of one also
  // fails if a second entry was written.
  const rows = ['Still anxious', 'Calmer'].map(
    (label) => screen.root.findAll(({ props }) => props.accessibilityLabel === label && props.onPress)[0],
  );
  act(() => {
    for (const row of rows) row.props.onPress();
  });
  expect(useJournal.getState().stressChecks).toMatchObject([{ score: 3, max: 3, kind: 'sos-calm' }]);
  await hear(1);
});

test('the script lasts three minutes of whole breaths, and all its links lead somewhere', () => {
  expect(STEPS.reduce((sum, { secs }) => sum + secs, 0)).toBe(180);
  expect(STEPS[1].secs % BREATH_CYCLE).toBe(0);
  expect([...new Set(STEPS.map(({ section }) => section))]).toEqual(SECTIONS.map(({ id }) => id));
  expect(LINKS.filter((id) => !APP_BY_ID[id])).toEqual([]);
});
