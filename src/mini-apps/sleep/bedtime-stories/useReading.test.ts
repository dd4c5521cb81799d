import { clearPersistentCache } from '@/kit';
import { renderHook } from '@/kit/hook.testing';
import { playSound } from '@/kit/sound/sound';
import { Activity } from '../mode/activity';
import { STORIES } from './library';
import { measure } from './place';
import { leadIn } from './Reader';
import { type BedtimeStoriesState, minutesLeft, useSaved } from './record';
import { useReading } from './useReading';

jest.mock('react-native-reanimated', () => ({
  ...jest.requireActual('react-native-reanimated/mock'),
  makeMutable: (value: unknown) => ({ value }),
}));
jest.mock('@/kit/sound/sound', () => ({ ...jest.requireActual('@/kit/sound/sound'), playSound: jest.fn() }));

const [first, second] = STORIES;
const last = STORIES[STORIES.length - 1];

/** A reader whose pages can be scrolled by 800 points. */
async function reader(saved: Partial<BedtimeStoriesState> = {}) {
  const activity = new Activity();
  const screen = renderHook(() => ({ saved: useSaved(), reading: useReading(activity) }));
  await screen.act(async () => {}); // the record has been read
  const act = (what: (now: typeof screen.result) => unknown) => {
    screen.act(() => void what(screen.result));
  };
  act((now) => now.saved[1]((record) => ({ ...record, progress: {}, done: [], ...saved })));
  const place = () => screen.result.reading.open?.place as NonNullable<typeof screen.result.reading.open>['place'];
  return {
    open: (story = first) => act((now) => now.reading.openStory(story)),
    show: () => measure(place(), { window: 700 }) + measure(place(), { text: 1500 }),
    scroll(y: number) {
      place().offset.value = y;
    },
    wait: () => screen.act(() => void jest.advanceTimersByTime(1500)),
    act,
    fallAsleep: () => jest.setSystemTime(Date.now() + 46_000),
    touch() {
      activity.poke();
      screen.act(() => void jest.advanceTimersByTime(500));
    },
    get reading() {
      return screen.result.reading;
    },
    get record() {
      return screen.result.saved[0];
    },
  };
}

const bells = () => jest.mocked(playSound).mock.calls.filter(([name]) => name === 'bell-soft').length;

beforeEach(() => {
  jest.useFakeTimers();
  jest.mocked(playSound).mockClear();
  clearPersistentCache();
});

test('a story opens where it was left, and nothing is noted before its page is there', async () => {
  const evening = await reader({ progress: { [first.id]: 0.4 } });
  evening.open();
  evening.wait();
  expect(evening.record).toMatchObject({ last: first.id, progress: { [first.id]: 0.4 } });
  expect(evening.show()).toBeCloseTo(320);
  expect(evening.show()).toBe(0); // once
  evening.act((now) => now.reading.backToShelf());
  expect(evening.reading.open).toBeUndefined();
  expect(evening.record.progress[first.id]).toBe(0.4);
});

test('the end is told once in each opening, and the story stays read', async () => {
  const evening = await reader();
  evening.open();
  evening.show();
  evening.scroll(789);
  evening.wait();
  expect(evening.reading.atEnd).toBe(true);
  evening.act((now) => now.reading.stayHere());
  evening.scroll(400);
  evening.wait();
  evening.scroll(800);
  evening.wait();
  expect([evening.reading.atEnd, bells()]).toEqual([false, 1]);

  evening.act((now) => now.reading.backToShelf());
  evening.open();
  expect(evening.show()).toBe(0);
  expect(evening.record).toMatchObject({ done: [first.id], progress: { [first.id]: 0 } });
});

test('nothing rings for somebody who has fallen asleep over the last page, until the next touch', async () => {
  const evening = await reader();
  evening.open();
  evening.show();
  evening.fallAsleep();
  evening.scroll(800);
  evening.wait();
  expect(evening.record.done).toEqual([first.id]);
  expect([evening.reading.atEnd, bells()]).toEqual([false, 0]);
  evening.touch();
  expect([evening.reading.atEnd, bells()]).toEqual([true, 1]);
});

test('who goes on before the end was noticed has read the story all the same', async () => {
  const evening = await reader();
  evening.open(last);
  evening.show();
  evening.scroll(800);
  evening.act((now) => now.reading.nextStory());
  expect(evening.reading).toMatchObject({ open: { story: first }, atEnd: false });
  expect(evening.record).toMatchObject({ done: [last.id], progress: { [last.id]: 1 }, last: first.id });
  evening.act((now) => now.reading.nextStory());
  expect(evening.reading.open?.story).toBe(second);
  expect(bells()).toBe(0);
});

test.each([
  ['“The lower berth is taken', '“The lower berth', 'is taken'],
  ['Three words only', 'Three words', 'only'],
  ['Two words', 'Two', 'words'],
  ['Snow.', '', 'Snow.'],
])('begins “%s” with “%s”', (paragraph, lead, rest) => {
  expect(leadIn(paragraph)).toEqual([lead, rest]);
});

test.each([
  [0, '7 min left'],
  [0.5, '4 min left'],
  [0.98, '1 min left'],
])('after %d of seven minutes there are %s', (share, text) => {
  expect(minutesLeft({ ...first, minutes: 7 }, share)).toBe(text);
});
