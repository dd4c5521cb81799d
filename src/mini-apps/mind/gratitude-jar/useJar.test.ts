/*
 * Drives the jar's hook through whole visits with fake timers, checking to the millisecond when
 * slips fold, notes appear and messages go. `open` renders the hook and hands back `pass` for
 * time, `act` for calls and `jar` for the latest result; `writeThree` goes on from there to filled
 * slips. The journal is the real store, set afresh before each test, so what is expected is read
 * from the hook and from the journal side by side.
 */
import { clearPersistentCache, useJournal } from '@/kit';
import { renderHook } from '@/kit/hook.testing';
import { type JarState, useJar } from './useJar';

// No frame ever runs, so stars change only through what the hook itself does: laying out, dropping
// in and shaking.
jest.mock('@/kit/canvas/scene', () => ({ useFrames() {} }));
jest.mock('react-native-reanimated', () => ({
  ...require('react-native-reanimated/mock'),
  // Its stand-in forgets the value at each render.
  useSharedValue: (first: unknown) => require('react').useState(() => mockShared(first))[0],
}));
/**
 * Jest lifts `jest.mock` above the imports and lets its factory reach outside names only if they
 * begin with `mock`, so the prefix has to stay.
 */
function mockShared(first: unknown) {
  return {
    value: first,
    modify(how: (value: unknown) => unknown) {
      // Callers change the value in place and return it; without that return the value would be
      // lost here.
      this.value = how(this.value);
    },
  };
}

/**
 * Newest first, as the journal keeps them: `noted('one', 'two')` gives `one-0` at 1000 and `two-1`
 * at 999.
 */
const noted = (...texts: string[]) => texts.map((text, i) => ({ id: `${text}-${i}`, at: 1000 - i, text }));
const texts = () => useJournal.getState().gratitude.map(({ text }) => text);

async function open() {
  const screen = renderHook(() => useJar(true));
  const pass = (ms: number) => screen.act(() => jest.advanceTimersByTime(ms));
  // Reads `screen.result` at the time of the call, so each step gets the functions of the latest
  // render.
  const act = (how: (jar: JarState) => void) => screen.act(() => how(screen.result));
  await screen.act(async () => jest.advanceTimersByTime(0)); // what was stored has been read
  return { screen, pass, act, jar: () => screen.result };
}

async function writeThree(...slips: string[]) {
  const opened = await open();
  opened.act((jar) => jar.go('writing'));
  // All slips are written within one render, which works only because `write` builds on the saved
  // value and not on the rendered draft.
  opened.act(({ write }) => {
    for (const [place, text] of slips.entries()) write(place, text);
  });
  return opened;
}

beforeEach(() => {
  jest.useFakeTimers();
  clearPersistentCache();
  useJournal.setState({ gratitude: noted('old') });
});

test('slips are folded one after the other, and keep their words until the journal has them', async () => {
  const { screen, pass, act, jar } = await writeThree(' a ', '  ', 'b');
  const { prompt } = jar();
  // The second call finds the phase already at folding, though nothing has been rendered in
  // between.
  act(({ startFold }) => {
    startFold();
    startFold();
  });
  expect(jar().phase).toEqual({ at: 'folding' });
  pass(550);
  expect(jar().phase).toEqual({ at: 'folding', text: 'a' });
  act(({ shakeJar }) => shakeJar());
  // One millisecond short of the landing at 2480: the words are still on the slip and not yet in
  // the journal.
  pass(2479);
  expect([jar().draft, texts()]).toEqual([[' a ', '', 'b'], ['old']]);
  pass(1);
  expect([jar().draft, texts()]).toEqual([
    ['', '', 'b'],
    ['a', 'old'],
  ]);
  expect(jar().sim.value.n).toBe(2);
  // 380 until the second slip, 2480 until it lands, and 379 of the last pause, so the end is one
  // millisecond away.
  pass(380 + 2480 + 379);
  expect(jar().phase.at).toBe('folding');
  pass(1);
  expect(jar().phase).toEqual({ at: 'folded', count: 2, total: 3 });
  expect(texts()).toEqual(['b', 'a', 'old']);
  expect([jar().draft, jar().sim.value.n]).toEqual([['', '', ''], 3]);
  expect(jar().prompt).not.toBe(prompt);
  screen.unmount();
});

test('closed while a star folds, the jar keeps every note once', async () => {
  const { screen, pass, act } = await writeThree('a', 'b', 'c');
  act(({ startFold }) => startFold());
  // 550 of waiting and 450 of the first fold: no slip has landed, so all three must be kept by
  // closing.
  pass(1000);
  screen.unmount();
  // Long enough for any timer left over from the closed screen to add a note a second time.
  jest.advanceTimersByTime(20_000);
  expect(texts()).toEqual(['c', 'b', 'a', 'old']);
  const again = await open();
  expect(again.jar().draft).toEqual(['', '', '']);
  again.screen.unmount();
});

test('one note comes at a time, another than the last, and none to somebody who has begun to write', async () => {
  useJournal.setState({ gratitude: noted('one', 'two') });
  const { screen, pass, act, jar } = await open();
  const read: string[] = [];
  for (let i = 0; i < 4; i++) {
    act(({ shakeJar }) => shakeJar());
    pass(400);
    act(({ shakeJar }) => shakeJar());
    // With the 400 before it this makes the 750 of the tumble: the shake in the middle neither
    // delays the note nor brings another.
    pass(350);
    const { phase } = jar();
    if (phase.at === 'reading') read.push(phase.note.text);
    act(({ readAfter }) => readAfter(250));
    pass(250 + 750);
    const next = jar().phase;
    if (next.at === 'reading') read.push(next.note.text);
    act(({ go }) => go('jar'));
  }
  expect(read).toHaveLength(8);
  expect(read.every((text, i) => i === 0 || text !== read[i - 1])).toBe(true);

  act(({ shakeJar }) => shakeJar());
  act(({ list }) => list(true));
  pass(5000);
  act(({ shakeJar }) => shakeJar()); // the phone was shaken
  act(({ list }) => list(false));
  pass(5000);
  expect(jar().phase).toEqual({ at: 'jar' });

  act(({ shakeJar }) => shakeJar());
  act(({ go }) => go('writing'));
  pass(5000);
  expect(jar().phase).toEqual({ at: 'writing' });
  screen.unmount();
});

test('the jar has a star for each of the oldest 96 notes', async () => {
  const all = noted(...Array.from({ length: 97 }, (_, i) => `note ${i}`));
  useJournal.setState({ gratitude: all });
  const { screen, act, jar } = await open();
  const { sim } = jar();
  // Copies the places, to tell an untouched jar from one laid out again.
  const [x, ...others] = sim.value.x;
  expect(sim.value.n).toBe(96);

  const remove = () => act(() => useJournal.getState().remove('gratitude', useJournal.getState().gratitude[0].id));
  // The newest note is the 97th and has no star, so removing it leaves the heap alone. The next
  // removal leaves 95, and the jar is laid out anew.
  remove();
  expect([sim.value.n, sim.value.x]).toEqual([96, [x, ...others]]);
  remove();
  expect(sim.value.n).toBe(95);
  expect(sim.value.x).not.toEqual([x, ...others]);
  screen.unmount();
});

test('an empty jar says so, for as long as the first time asked', async () => {
  useJournal.setState({ gratitude: [] });
  const { screen, pass, act, jar } = await open();
  act(({ shakeJar }) => shakeJar());
  pass(2000);
  act(({ shakeJar }) => shakeJar());
  expect(jar().emptyTold).toBe(true);
  // 2000 and 600 make the 2600 of the first message; the second shake has not prolonged it.
  pass(600);
  expect(jar()).toMatchObject({ emptyTold: false, phase: { at: 'jar' } });
  screen.unmount();
});
