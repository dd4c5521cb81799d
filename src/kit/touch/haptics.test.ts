/*
 * Runs the haptics against a mocked phone, with `performance.now()` answering from `now`, so that
 * a test sets the time of each call. The gate and the start of the run belong to the module and
 * outlast a test. That is why `now` only grows, and jumps 10 seconds before each test.
 */
import { haptics as phone } from '@/platform/haptics';
import { useSettings } from '../memory/settings';
import { type HapticKind, haptics } from './haptics';

jest.mock('@/platform/haptics', () => ({
  haptics: { selection: jest.fn(async () => {}), impact: jest.fn(async () => {}), notification: jest.fn(async () => {}) },
}));

let now = 0;
beforeEach(() => {
  jest.clearAllMocks();
  jest.spyOn(performance, 'now').mockImplementation(() => now);
  now += 10_000; // a new run
  useSettings.setState({ haptics: true, hapticStrength: 'gentle' });
});

/** Which of the calls, given as kind and time, are sent. */
function sent(calls: [HapticKind, number][]) {
  const start = now;
  return calls.filter(([kind, at]) => {
    now = start + at;
    return haptics[kind]() !== false;
  });
}

test('a long run of calls becomes a light texture', () => {
  const everyFrame = Array.from({ length: 63 }, (_, i): [HapticKind, number] => ['light', i * 16]);
  // Up to 500 ms a call passes after 70 ms, which is 80 in frames of 16. From then on the distance
  // is 240: 480, 720, 960.
  expect(sent(everyFrame).map(([, at]) => at)).toEqual([0, 80, 160, 240, 320, 400, 480, 720, 960]);
});

test('each kind keeps its own distance from whatever was sent before', () => {
  // The success at 100 is refused and does not move the gate, so the one at 120 needs to wait only
  // from 0.
  expect(
    sent([
      ['selection', 0],
      ['selection', 69],
      ['success', 100],
      ['success', 120],
      ['selection', 190],
    ]),
  ).toEqual([
    ['selection', 0],
    ['success', 120],
    ['selection', 190],
  ]);
});

test('a pause of more than 300 ms begins a new run', () => {
  const run: [HapticKind, number][] = [0, 250, 500].map((at) => ['light', at]);
  // 800 is exactly 300 after 500, so the old run goes on and 870 is too soon for its 240 ms. One
  // millisecond later a new run begins, and 70 are enough.
  expect(sent([...run, ['light', 800], ['light', 870]])).toHaveLength(4);
  now += 10_000;
  expect(sent([...run, ['light', 801], ['light', 871]])).toHaveLength(5);
});

test.each([
  ['medium', 'soft', 'medium'],
  ['heavy', 'medium', 'heavy'],
  ['rigid', 'light', 'rigid'],
  ['soft', 'soft', 'soft'],
] as const)('%s is %s when gentle and %s in full', (kind, gentle, full) => {
  haptics[kind]();
  now += 1_000;
  useSettings.setState({ hapticStrength: 'full' });
  haptics[kind]();
  expect(jest.mocked(phone.impact).mock.calls).toEqual([[gentle], [full]]);
});

test('nothing is sent, and nothing counted, while switched off', () => {
  useSettings.setState({ haptics: false });
  expect(haptics.success()).toBe(false);
  useSettings.setState({ haptics: true });
  // At the same moment as the refused call: had that one counted, the gate would be shut.
  expect(haptics.error()).not.toBe(false);
  expect(phone.notification).not.toHaveBeenCalled(); // gentle: a soft tap in its place
  expect(phone.impact).toHaveBeenCalledWith('soft');
});
