/*
 * Checks the rules that decide what counts as done in a day's plan, how opening and shuffling
 * change its saved state, and which pick the widget is handed. The state functions are pure, so
 * the tests chain them by passing the result of one call into the next. Plans are drawn from the
 * real catalog with a fixed seed, which leaves the swaps as the one thing that can make two plans
 * differ.
 */
import { BROWSE, dailyPlan } from '@/catalog';
import { rng } from '@/kit/numbers/random';
import { isDone, NO_PLAN, stateOf, widgetFeed, withOpened, withShuffled } from './plan';

/**
 * Month 2 is March, so this is 7 March 2027, 18:30 local time; an hour earlier still falls on the
 * same day.
 */
const now = new Date(2027, 2, 7, 18, 30);
const today = now.getTime() - 3_600_000;
const yesterday = today - 86_400_000;
const seconds = (n: number) => n * 1000;

// The second row has enough play but no base, so it is not done. The third subtracts its base:
// 3659 s − 3600 s = 59 s, one short of the minute. Completion today needs no base.
test.each([
  { what: 'opened from the plan, 40 s played, then 25 s more from anywhere', base: 0, playedMs: seconds(65), lastAt: today, done: true },
  { what: 'the same 65 s without opening it from the plan', base: undefined, playedMs: seconds(65), lastAt: today, done: false },
  { what: 'an hour before the first opening, 59 s since', base: seconds(3600), playedMs: seconds(3659), lastAt: today, done: false },
  { what: 'a minute that was booked yesterday', base: 0, playedMs: seconds(60), lastAt: yesterday, done: false },
  { what: 'completed today', base: undefined, completedAt: today, done: true },
  { what: 'completed yesterday', base: undefined, completedAt: yesterday, done: false },
])('done is $done: $what', ({ base, playedMs, lastAt, completedAt, done }) => {
  const plays = playedMs && lastAt ? { slime: { count: 1, totalMs: playedMs, lastAt } } : {};
  const completions = completedAt ? { slime: { count: 1, last: completedAt, items: {} } } : {};
  expect(isDone('slime', now, { slime: base }, { plays, completions })).toBe(done);
});

test('what was done with a plan holds for its day, and the first opening counts', () => {
  // The second opening must not replace 500 with 9000, or the time played in between would no
  // longer count towards the minute.
  const opened = withOpened(withOpened(stateOf('2027-03-07', NO_PLAN), 'slime', 500), 'slime', 9000);
  expect(stateOf('2027-03-07', opened)).toMatchObject({ day: '2027-03-07', base: { slime: 500 } });
  expect(stateOf('2027-03-08', opened)).toEqual({ v: 1, day: '2027-03-08', swaps: {}, base: {} });
});

test('a shuffle moves its slots on, and after as many as there are choices all is as before', () => {
  // A new generator per call restarts the random sequence; sharing one would change the plan even
  // with equal swaps.
  const planOf = ({ swaps }: typeof NO_PLAN) => dailyPlan(BROWSE, [], rng(7), swaps);
  const first = planOf(NO_PLAN);
  const [unwind, play, make] = first;
  const once = withShuffled(NO_PLAN, [unwind, make]);
  const second = planOf(once);
  expect(second[0].def).not.toBe(unwind.def);
  expect(second[1].def).toBe(play.def);

  let state = NO_PLAN;
  // One shuffle per choice brings the slot round to its first pick, so the swap count may keep
  // growing without being reset.
  for (let i = 0; i < unwind.choices; i++) state = withShuffled(state, [unwind]);
  expect(planOf(state)).toEqual(first);
});

test('the widget is offered the first thing still to do', () => {
  const plan = dailyPlan(BROWSE, [], rng(7));
  const ids = plan.map(({ def }) => def.id);
  expect(widgetFeed(plan, (id) => id === ids[0])).toMatchObject({ pickId: ids[1], pickUrl: `ombri://play/${ids[1]}?from=widget` });
  // With everything done there is no open tile left, and the first one stands in so that the
  // widget still has a pick.
  expect(widgetFeed(plan, () => true).pickId).toBe(ids[0]);
});
