import { useJournal } from '@/kit';
import { renderHook } from '@/kit/hook.testing';
import { useStressCheck } from './useStressCheck';

const open = async () => {
  const screen = renderHook(useStressCheck);
  await screen.act(async () => jest.advanceTimersByTime(0)); // what was stored has been read
  return screen;
};

type Screen = Awaited<ReturnType<typeof open>>;

function answer(screen: Screen, ...answers: number[]) {
  for (const place of answers) {
    screen.act(() => screen.result.answer(place));
    screen.act(() => jest.advanceTimersByTime(320));
  }
}

beforeEach(() => {
  jest.useFakeTimers();
  useJournal.setState({ stressChecks: [{ id: 'sos', at: 1, score: 2, max: 3, kind: 'sos-calm' }] });
});

const scores = () => useJournal.getState().stressChecks.flatMap(({ kind, score }) => (kind === 'pss-10' ? score : []));

test('a question takes one answer, and the tenth leads to the result', async () => {
  const screen = await open();
  screen.act(() => screen.result.begin(true));
  screen.act(() => {
    screen.result.answer(3);
    screen.result.answer(0);
    screen.result.back();
  });
  screen.act(() => jest.advanceTimersByTime(320));
  expect([screen.result.idx, screen.result.answered]).toEqual([1, 1]);

  answer(screen, 1, 4, 1, 2, 4, 0, 3, 2, 3);
  expect(scores()).toEqual([27]);
  expect(screen.result.phase).toMatchObject({ at: 'result', told: false, score: 27, prev: undefined });
  expect(screen.result.answered).toBe(0);
  screen.act(() => jest.advanceTimersByTime(900));
  expect(screen.result.phase).toMatchObject({ told: true });
  screen.unmount();
});

test('what was about to happen ends with a restart, and with the screen', async () => {
  const screen = await open();
  screen.act(() => screen.result.begin(true));
  answer(screen, 0, 0, 0, 0, 0, 0, 0, 0, 0);
  screen.act(() => screen.result.answer(0));
  screen.act(() => screen.result.restart());
  screen.act(() => jest.advanceTimersByTime(5000));
  expect([screen.result.phase.at, screen.result.answered]).toEqual(['intro', 0]);

  screen.act(() => screen.result.begin(true));
  answer(screen, 0, 0, 0, 0, 0, 0, 0, 0, 0);
  screen.act(() => screen.result.answer(0));
  screen.unmount();
  jest.advanceTimersByTime(5000);
  expect(scores()).toEqual([]);

  // All answers wait for whoever comes back, and need not be given again.
  const later = await open();
  expect(later.result.answered).toBe(10);
  later.act(() => later.result.begin(false));
  expect(later.result.phase).toMatchObject({ at: 'result', score: 16 });
  expect([scores(), later.result.answered]).toEqual([[16], 0]);
  later.unmount();
});
