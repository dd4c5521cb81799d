import { engine as nativeEngine } from '@/platform/engine';
import { files } from '@/platform/files';
import { useGodotStatus } from '../frame/area';
import { useEvents } from '../memory/events';
import { useProgress } from '../memory/progress';
import { toInitial } from '../memory/reset';
import { useStats } from '../memory/stats';
import { drainInbox, resetGodotData } from '.';
import { readDev, readDevLink } from './dev';
import { INBOX, inInbox } from './inbox';
import { openGame } from './open';

/** Holds its entries as own keys, like the browser's. */
class MockLocalStorage {
  getItem(key: string) {
    return (this as Record<string, unknown>)[key] ?? null;
  }
  setItem(key: string, value: string) {
    (this as Record<string, unknown>)[key] = value;
  }
  removeItem(key: string) {
    delete (this as Record<string, unknown>)[key];
  }
}
globalThis.localStorage = new MockLocalStorage() as unknown as Storage;

jest.mock('@/platform/files', () => jest.requireActual('@/platform/files.web'));
jest.mock('@/platform/engine', () => ({ engine: { start: jest.fn(), open: jest.fn(), background: jest.fn() }, EngineView: () => null }));
// `deviceTier` counts unknown memory as 0, which is the low tier; hence `low_end` is true in the
// settings expected below.
jest.mock('@/platform/device', () => ({ device: { totalMemory: null } }));

const engine = jest.mocked(nativeEngine);
const BEST = inInbox('best.jsonl');
/**
 * Writes one JSON object per line, each with its line break. The tests of half-written lines
 * append raw text instead.
 */
const leave = (...lines: object[]) => files.append(BEST, lines.map((line) => `${JSON.stringify(line)}\n`).join(''));
const completions = () => Object.fromEntries(Object.entries(useProgress.getState().completions).map(([id, { count }]) => [id, count]));

beforeEach(async () => {
  // `drainInbox` reads nothing until the stores have loaded, so a test that began earlier would
  // find no results.
  for (const { persist } of [useProgress, useStats, useEvents]) await new Promise<void>((done) => persist.onLoaded(() => done()));
  useProgress.getState().reset();
  toInitial(useStats);
  toInitial(useEvents);
  files.remove(INBOX);
});

describe('results', () => {
  test('each kind of line goes to its place, and bad ones hold up nothing', () => {
    // An empty item still counts as a completion but is not listed, so slime has 2 completions and
    // one green. The count given as the text '2' is dropped, which leaves 3 pokes.
    leave(
      { complete: 'slime', item: '' },
      { complete: 'slime', item: 'green' },
      { count: 'slime:pokes', n: 3 },
      { count: 'slime:pokes', n: '2' },
    );
    files.append(BEST, 'no json\n\n[]\nnull\n');
    // The higher score wins unless the line says `lower`: hoops keeps 8 over 5, while the maze
    // time goes from 50 to 40.
    leave(
      { key: 'hoops', score: 8 },
      { key: 'hoops', score: 5 },
      { key: 'maze:time', score: 50 },
      { key: 'maze:time', score: 40, lower: true },
    );
    // A line with `perf` is a sample whatever else it holds. Its `complete` goes to the log with
    // it, and the completions of slime stay at 2.
    leave({ perf: 'slime', complete: 'slime', fps: 60 });
    drainInbox();
    expect(useProgress.getState().completions.slime).toMatchObject({ count: 2, items: { green: 1 } });
    expect(useProgress.getState().counters).toEqual({ 'slime:pokes': 3 });
    expect(useStats.getState().best).toEqual({ hoops: 8, 'maze:time': 40 });
    expect(useEvents.getState().events.at(-1)).toMatchObject({ n: 'game_perf', p: { game: 'slime', complete: 'slime', fps: 60 } });
    expect(files.exists(BEST)).toBe(false);
  });

  test('what a crash left moved aside is booked before what came later', () => {
    leave({ complete: 'before', item: 'a' });
    // Puts the file where a drain that was cut short would have left it. After two drains each
    // line must have counted exactly once.
    files.move(BEST, inInbox('best.taken.jsonl'));
    leave({ complete: 'after' });
    drainInbox();
    drainInbox();
    expect(completions()).toEqual({ before: 1, after: 1 });
  });

  // In the last case the cut-off start and the next whole line meet without a line break, as
  // `{"comp{"complete":"b"}`. The whole object in it must still be found.
  test.each([
    { when: 'its end comes', start: '{"complete":"a"}\n{"comp', end: 'lete":"b"}\n{"complete":"c"}\n', booked: { a: 1, b: 1, c: 1 } },
    { when: 'its end comes in pieces', start: '{"comp', middle: 'lete":', end: '"b"}\n', booked: { b: 1 } },
    { when: 'the engine died in the middle', start: '{"comp', end: '{"complete":"b"}\n', booked: { b: 1 } },
  ])('a half-written line waits: $when', ({ start, middle = '', end, booked }) => {
    // Drains after every piece, so the unfinished part has to survive several calls. Without a
    // `middle` the second round adds nothing and must change nothing.
    for (const part of [start, middle]) {
      files.append(BEST, part);
      drainInbox();
      expect(completions().b).toBeUndefined();
    }
    files.append(BEST, end);
    drainInbox();
    expect(completions()).toEqual(booked);
  });

  // A late line break must not book the first line again, and an object that follows without a
  // break must count as a second one.
  test.each(['\n', '{"complete":"b"}', '\n{"complete":"b"}'])('a whole line counts at once, without its line break (then %j)', (next) => {
    files.append(BEST, '{"complete":"a"}');
    drainInbox();
    expect(completions()).toEqual({ a: 1 });
    files.append(BEST, next);
    drainInbox();
    expect(completions()).toEqual(next === '\n' ? { a: 1 } : { a: 1, b: 1 });
  });

  test('a line written while others are booked is not lost', () => {
    leave({ complete: 'slime' });
    // Unsubscribes before it writes, since booking the late line changes the store again and would
    // otherwise write another. The single drain below has to pick up both lines.
    const stop = useProgress.subscribe(() => {
      stop();
      leave({ complete: 'late' });
    });
    drainInbox();
    expect(completions()).toEqual({ slime: 1, late: 1 });
  });

  test('nothing is read before the stores have loaded', () => {
    // One store that is not loaded holds back everything, even a completion that belongs to
    // another store. The line stays in the file for the next drain.
    const loading = jest.spyOn(useStats.persist, 'hasLoaded').mockReturnValue(false);
    leave({ complete: 'slime' });
    drainInbox();
    expect(completions()).toEqual({});
    loading.mockRestore();
    drainInbox();
    expect(completions()).toEqual({ slime: 1 });
  });

  test('the log keeps the newest 300 samples and all else', () => {
    // Samples 0 to 301 are two too many, so 0 and 1 go and 2 is the oldest left. With `app_open`,
    // which stays although it is older than all of them, that makes 301 events.
    leave({ complete: 'slime' }, ...Array.from({ length: 302 }, (_, sample) => ({ perf: 'slime', sample })));
    useEvents.setState({ events: [{ n: 'app_open', at: 1 }] });
    drainInbox();
    const { events } = useEvents.getState();
    expect(events).toHaveLength(301);
    expect(events.slice(0, 2)).toMatchObject([{ n: 'app_open' }, { p: { sample: 2 } }]);
  });
});

// Each link changes options that start as vulkan and 2. A perf of 0.2 is raised to 0.5; 0 and
// "1.2.3", which is not a number, clear it. An unknown renderer clears that option, and `myperf`
// does not match because the name must follow "?" or "&".
test.each([
  { link: 'ombri://play/slime?renderer=vulkan&perf=0.2', options: { renderer: 'vulkan', perf: 0.5 } },
  { link: 'ombri://play/slime?from=widget&renderer=metal', options: { perf: 2 } },
  { link: 'ombri://play/slime?perf=0', options: { renderer: 'vulkan' } },
  { link: 'ombri://play/slime?perf=1.2.3', options: { renderer: 'vulkan' } },
  { link: 'ombri://play/slime?myperf=7', options: { renderer: 'vulkan', perf: 2 } },
])('$link', ({ link, options }) => {
  readDevLink('ombri://?renderer=vulkan&perf=2');
  readDevLink(link);
  expect(readDev()).toEqual(options);
});

describe('opening a game', () => {
  const GAME = { game: 'bubble_wrap', top: 0.1, bottom: 0.02, dark: true, colors: ['#123456', '#abcdef'] };
  const state = () => useGodotStatus.getState().state;
  const report = (text: string) => files.write(inInbox('status'), text);

  beforeEach(() => {
    jest.useFakeTimers();
    // Also removes implementations, so an engine made to throw in one test does not throw in the
    // next.
    jest.resetAllMocks();
    useGodotStatus.setState({ state: 'idle', attempt: 0 });
  });
  afterEach(() => jest.useRealTimers());

  test('an engine that does not start is an error, and is tried again', () => {
    // Throws only once. `startEngine` marks the engine as started after `engine.start` has
    // returned, so the second opening calls it again. That mark lasts for the whole process: this
    // test must come before the others that open a game, or `start` would not be called at all.
    engine.start.mockImplementationOnce(() => {
      throw new Error('no engine');
    });
    openGame(GAME)();
    expect(engine.open).not.toHaveBeenCalledWith('bubble_wrap', expect.anything());
    openGame(GAME);
    expect(engine.start.mock.calls).toEqual([[expect.arrayContaining(['res://ombri.pck', 'opengl3'])], [expect.anything()]]);
    expect(state()).toBe('loading');
  });

  test('it gets the settings first, and is ready when it says so itself', () => {
    report('ready bubble_wrap'); // from an earlier visit
    const close = openGame(GAME);
    expect(files.read(inInbox('host.json'))).toBe(
      '{"sound":true,"haptics":true,"haptic_strength":"gentle","volume":0.8,"reduce_motion":false,"low_end":true,"colors":["#123456","#abcdef"]}',
    );
    expect(engine.open.mock.calls).toEqual([['bubble_wrap', 0.1, 0.02, true, INBOX]]);
    report('ready tidy_sort');
    // A report for another game changes nothing, however long it stands.
    jest.advanceTimersByTime(500);
    expect(state()).toBe('loading');
    report('ready bubble_wrap\n');
    jest.advanceTimersByTime(120);
    expect(state()).toBe('ready');

    // Left just before closing: the status is idle at once, and the result must still be booked
    // within the next 500 ms.
    leave({ complete: 'bubble-wrap' });
    close();
    expect(state()).toBe('idle');
    expect(engine.open).toHaveBeenLastCalledWith('');
    jest.advanceTimersByTime(500);
    expect(completions()).toEqual({ 'bubble-wrap': 1 });
  });

  test('after 12 s of silence it is shown as it is', () => {
    openGame(GAME);
    // The limit itself still counts as loading; the next 120 ms turn it to ready without any
    // report.
    jest.advanceTimersByTime(12_000);
    expect(state()).toBe('loading');
    jest.advanceTimersByTime(120);
    expect(state()).toBe('ready');
  });

  test('"Try again" closes it and opens it 150 ms later', () => {
    const close = openGame(GAME);
    report('error bubble_wrap');
    jest.advanceTimersByTime(120);
    expect(state()).toBe('error');
    useGodotStatus.getState().retry();
    // Plays what `GodotGame` does when `attempt` changes: the effect's cleanup closes the game,
    // then the effect opens it again.
    close();
    engine.open.mockClear();
    const closeAgain = openGame(GAME);
    expect(state()).toBe('loading');
    jest.advanceTimersByTime(149);
    // The calls were cleared after `close`, so this empty name comes from the new opening, which
    // closes first and then waits.
    expect(engine.open.mock.calls).toEqual([['']]);
    jest.advanceTimersByTime(1);
    expect(engine.open).toHaveBeenLastCalledWith('bubble_wrap', 0.1, 0.02, true, INBOX);

    closeAgain();
    engine.open.mockClear();
    openGame(GAME)(); // left before its turn: it never opens
    jest.advanceTimersByTime(1000);
    expect(engine.open.mock.calls).toEqual([[''], ['']]);
  });

  test('a native call that fails is an error, not a crash', () => {
    // Throws on every call, so closing, which calls `open` with an empty name, meets the failure
    // too and has to swallow it.
    engine.open.mockImplementation(() => {
      throw new Error('gone');
    });
    const close = openGame(GAME);
    expect(state()).toBe('error');
    expect(close).not.toThrow();
  });
});

test('a reset leaves nothing but its marker', () => {
  leave({ complete: 'slime' });
  readDevLink('ombri://?perf=2');
  resetGodotData();
  // Both the result line and the developer options written above must be gone.
  expect(Object.keys(localStorage).filter((key) => !key.endsWith('/'))).toEqual([`file:${inInbox('reset')}`]);
  expect(files.read(inInbox('reset'))).toBe('1');
});
