/*
 * Checks how a script becomes a timed plan and how a session moves through it. Time is passed in
 * as a number, so hours of sleep or late ticks are played without waiting. The session functions
 * return a session instead of changing one, which lets a test fold a list of moves over a fresh
 * start and then ask for status, place and time practised.
 */
import { type GuidedStep, lineAt, plan } from './plan';
import { begin, elapsedAt, end, pause, practisedAt, reset, resume, type Session, settle, skip } from './session';

const step = (title: string, more: Partial<GuidedStep> = {}): GuidedStep => ({ title, lines: [''], ...more });

/**
 * In five minutes the fixed step leaves 300 - 30 = 270 seconds. The weights 1 and 2 share them as
 * 90 and 180; the waiting step takes none.
 */
const SCRIPT = [step('fixed', { secs: 30 }), step('ask', { wait: true }), step('short'), step('long', { weight: 2 })];
const FIVE = plan(SCRIPT, 5);
const TEN = plan([step('sit')], 10);

/** Plays by a list of what happens, each with its second. */
type Move = (session: Session, now: number) => Session;
/**
 * Begins at 0 and applies the moves in order. Their times are written in seconds and passed on in
 * milliseconds.
 */
const play = (thePlan: typeof FIVE, ...moves: [number, Move][]) =>
  moves.reduce((session, [secs, move]) => move(session, secs * 1000), begin(thePlan, 0));

describe('plan', () => {
  test('shares what the fixed steps leave by weight', () => {
    expect(FIVE.steps.map(({ dur }) => dur)).toEqual([30, 0, 90, 180]);
    expect(FIVE.steps.map(({ start }) => start)).toEqual([0, 30, 30, 120]);
    expect(FIVE.total).toBe(300);
  });

  // The fixed 700 seconds exceed the 600 asked for: the rest is held at 0 instead of going
  // negative, and the plan runs longer.
  test('leaves nothing to share when the fixed steps take it all', () => {
    const full = plan([step('all', { secs: 700 }), step('rest')], 10);
    expect(full.steps[1].dur).toBe(0);
    expect(full.total).toBe(700);
  });

  test.each([
    { minutes: 5, titles: ['brief'], lines: 1 },
    { minutes: 9, titles: ['brief'], lines: 1 },
    { minutes: 10, titles: ['deep'], lines: 2 },
  ])('keeps the steps and lines of $minutes minutes', ({ minutes, titles, lines }) => {
    // `min` includes its minute and `below` does not, so exactly one of the two steps is kept at
    // any length.
    const { steps } = plan([step('brief', { below: 10, extra: ['more'] }), step('deep', { min: 10, extra: ['more'] })], minutes);
    expect(steps.map(({ title }) => title)).toEqual(titles);
    expect(steps[0].lines).toHaveLength(lines);
  });

  test.each([
    { into: 0, line: 0 },
    { into: 9.9, line: 0 },
    { into: 10, line: 1 },
    { into: 30, line: 2 },
  ])('shows line $line after $into of 30 seconds', ({ into, line }) => {
    expect(lineAt({ lines: ['a', 'b', 'c'], dur: 30 }, into)).toBe(line);
  });
});

describe('session', () => {
  test('stops at a step that waits, however late the tick, and goes on from its start', () => {
    // The tick at 220 finds the stop at 30 long past and counts one tick of 0.25 beyond it, hence
    // 30.25.
    const waiting = play(FIVE, [20, settle], [220, settle]);
    expect(waiting).toMatchObject({ status: 'waiting', index: 1 });
    expect(practisedAt(waiting, 900_000)).toBeCloseTo(30.25);
    const on = skip(waiting, 900_000);
    expect(on).toMatchObject({ status: 'running', index: 2 });
    expect(elapsedAt(on, 900_000) - FIVE.steps[2].start).toBeLessThanOrEqual(0.25);
    // 88 seconds after moving on the place is 30.25 + 88 = 118.25, still short of the step's end
    // at 120.
    expect(settle(on, 988_000).index).toBe(2);
  });

  test('left open for two hours, counts only what it planned', () => {
    const done = play(TEN, [180, settle], [7380, settle]);
    // The end is dated to when the plan ran out, not to the tick that noticed it.
    expect(done).toMatchObject({ status: 'done', completed: true, endedAt: 600_000 });
    expect(Math.round(practisedAt(done, 7_380_000))).toBe(600);
  });

  test.each<{ late: string; move: Move; status: string; secs: number }>([
    { late: 'an end', move: end, status: 'done', secs: 30.25 },
    { late: 'a skip', move: skip, status: 'waiting', secs: 30.25 },
    { late: 'a pause', move: pause, status: 'waiting', secs: 30.25 },
  ])('$late that comes before a late tick counts no time behind the wait', ({ move, status, secs }) => {
    // No tick comes before the move, so the move itself has to settle the session first.
    const session = play(FIVE, [4000, move]);
    expect(session).toMatchObject({ status, index: 1, completed: false });
    expect(practisedAt(session, 5_000_000)).toBeCloseTo(secs);
  });

  test('counts time away inside a step', () => {
    const session = play(TEN, [1, settle], [400, settle]);
    expect(session.status).toBe('running');
    expect(practisedAt(session, 400_000)).toBe(400);
  });

  test('ended after its natural end, was completed', () => {
    expect(play(TEN, [599.9, settle], [600.1, end])).toMatchObject({ status: 'done', completed: true });
    expect(play(TEN, [599, end])).toMatchObject({ status: 'done', completed: false, endedAt: 599_000 });
  });

  test('does not practise in a pause, nor by skipping in it', () => {
    // The first skip leaves the pause for the waiting step, the second sets the clock running, and
    // one second later it is paused again. The last skip moves the place to 120 but adds no
    // practice.
    const paused = play(FIVE, [10, pause], [610, skip], [611, skip], [612, pause], [1000, skip]);
    expect(paused).toMatchObject({ status: 'paused', index: 3 });
    expect(practisedAt(paused, 2_000_000)).toBe(10 + 1);
    const done = skip(paused, 2_000_000);
    expect(done).toMatchObject({ status: 'done', completed: true });
    // A finished session cannot be resumed, so the 11 seconds stay.
    expect(practisedAt(resume(done, 3_000_000), 3_000_000)).toBe(11);
  });

  test('is over at once without steps, and idle again after a reset', () => {
    const done = begin(plan([], 5), 0);
    expect(done).toMatchObject({ status: 'done', completed: true });
    expect(reset(play(TEN, [600, settle]))).toMatchObject({ status: 'idle', index: 0, reached: 0, plan: TEN });
  });
});
