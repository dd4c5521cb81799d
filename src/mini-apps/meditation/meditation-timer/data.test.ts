/** @jest-environment-options {"timeZone": "Europe/Berlin"} */
import { marksOf, timerScript, week } from './data';
import { satSecs, withSit } from './record';

/**
 * `args` are in the order of `timerScript`: minutes, seconds of warm-up, minutes between bells,
 * opening bell, interval bell. `bells` has undefined for a step that starts in silence.
 */
type Cut = {
  sit: string;
  args: Parameters<typeof timerScript>;
  secs: number[];
  bells: (string | undefined)[];
  marks: number[];
};

// Ten minutes cut by 3 leave a last step of 60 s. The warm-up has no bell, so the opening bell
// belongs to the first step of sitting.
test.each<Cut>([
  { sit: 'one piece', args: [10, 10, 0, 'gong', 'bell'], secs: [10, 600], bells: [undefined, 'gong'], marks: [] },
  {
    sit: 'intervals and a rest',
    args: [10, 0, 3, 'gong', 'bell'],
    secs: [180, 180, 180, 60],
    bells: ['gong', 'bell', 'bell', 'bell'],
    marks: [0.3, 0.6, 0.9],
  },
  { sit: 'an interval as long as itself', args: [5, 0, 5, 'gong', 'bell'], secs: [300], bells: ['gong'], marks: [] },
  { sit: 'silence', args: [2, 0, 1, null, null], secs: [60, 60], bells: [undefined, undefined], marks: [0.5] },
])('cuts a sit into $sit', ({ args, secs, bells, marks }) => {
  const script = timerScript(...args);
  expect(script.map((step) => step.secs)).toEqual(secs);
  expect(script.map((step) => step.bell)).toEqual(bells);
  // Marks depend on the length and the interval alone; the warm-up does not shift them.
  expect(marksOf(args[0], args[2])).toEqual(marks);
});

// In the first row `elapsed` counts the skipped warm-up in full: 330 - 30 = 300, whereas 303 - 30
// would lose 27 s of sitting. The second must not fall below 0.
test.each([
  { when: 'the warm-up was skipped after 3 s', secs: 303, elapsed: 330, warm: 30, sat: 300 },
  { when: 'it ended in the warm-up', secs: 8, elapsed: 8, warm: 30, sat: 0 },
  { when: 'there was none', secs: 90, elapsed: 90, warm: 0, sat: 90 },
])('counts $sat s when $when', ({ secs, elapsed, warm, sat }) => {
  expect(satSecs({ secs, elapsed }, warm)).toBe(sat);
});

const EMPTY = {
  v: 1,
  minutes: 20,
  start: null,
  mid: null,
  end: null,
  triple: true,
  interval: 0,
  warm: 0,
  bed: null,
  volume: 1,
  history: [],
  secs: 0,
  sessions: 0,
} as const;

test('keeps the newest 200 sits, and the total of all', () => {
  // A sit of 29 s is not counted; those of 30 s below are.
  let record = withSit({ ...EMPTY, history: [] }, { endedAt: 1e9, secs: 29, planned: 20, done: false });
  expect(record.sessions).toBe(0);
  // Makes 201 sits, one more than are kept.
  for (let i = 0; i <= 200; i++) record = withSit(record, { endedAt: 1e9 + i * 60_000, secs: 30, planned: 20, done: true });
  expect(record).toMatchObject({ sessions: 201, secs: 201 * 30 });
  expect(record.history).toHaveLength(200);
  // The newest comes first, and `at` is its end less its 30 s.
  expect(record.history[0]).toEqual({ at: 1e9 + 200 * 60_000 - 30_000, secs: 30, planned: 20, done: true });
});

test('puts each sit on the day on which it began, also in the week of a clock change', () => {
  const at = (day: number, hour: number) => new Date(2027, 2, day, hour, 50).getTime(); // clocks go forward on 28 March
  // The sit at 23:50 on the 28th runs past midnight, yet all its 20 minutes fall on that Sunday.
  // The 23rd lies just outside the seven days, and the two sits of the 30th add up to 15.
  const days = week(
    [
      { at: at(30, 8), secs: 600 },
      { at: at(30, 20), secs: 300 },
      { at: at(28, 23), secs: 1200 },
      { at: at(23, 23), secs: 60 },
    ],
    at(30, 23),
  );
  expect(days.map(({ label, mins }) => `${label}${mins}`)).toEqual(['W0', 'T0', 'F0', 'S0', 'S20', 'M0', 'T15']);
});
