import { asleep, CAP, drop, JAR, type JarSim, jostle, layOut, makeSim, STAR_R, STEP, shoulderMin, step, stepsIn } from './sim';

const colours = (n: number) => Array.from({ length: n }, (_, i) => i % 8);

/** Lets time pass until all stars sleep; gives how many steps that took. */
function settle(sim: JarSim, each?: () => void) {
  let steps = 0;
  while (step(sim, STEP)) {
    steps++;
    each?.();
  }
  return steps;
}

/** By how much the stars leave the jar, at the most. */
const outside = ({ x, y, n }: JarSim) =>
  Math.max(
    ...Array.from({ length: n }, (_, i) => {
      const wall = shoulderMin(y[i]) + STAR_R;
      return Math.max(wall - x[i], x[i] - (JAR.w - wall), y[i] - (JAR.floor - STAR_R));
    }),
  );

test.each([0, 3, 17, 40, 75, 97])('%i stars lie at rest when the jar is opened', (n) => {
  const sim = layOut(colours(n));
  expect(sim.n).toBe(Math.min(CAP, n));
  const [x, y] = [[...sim.x], [...sim.y]];
  settle(sim);
  for (let i = 0; i < sim.n; i++) expect(Math.hypot(sim.x[i] - x[i], sim.y[i] - y[i])).toBeLessThan(2.5);
  expect(outside(sim)).toBeLessThan(0.01);
});

test('a star falls in by the neck and comes to lie on the floor', () => {
  const sim = makeSim();
  expect([asleep(sim), step(sim, STEP), drop(sim, 5)]).toEqual([true, false, true]);
  const steps = settle(sim, () => {
    if (sim.y[0] >= JAR.shoulderTop) return;
    expect(sim.x[0]).toBeGreaterThanOrEqual(JAR.neckL + STAR_R);
    expect(sim.x[0]).toBeLessThanOrEqual(JAR.neckR - STAR_R);
  });
  expect(sim.y[0]).toBeCloseTo(JAR.floor - STAR_R, 1);
  expect(steps).toBeLessThan(200);
});

test('a full jar takes no more, can be shaken, and always goes to sleep', () => {
  const sim = layOut(colours(CAP));
  settle(sim);
  expect(drop(sim, 1)).toBe(false);
  expect(asleep(sim)).toBe(true);
  jostle(sim, 1);
  let highest = JAR.floor;
  const steps = settle(sim, () => {
    highest = Math.min(highest, ...sim.y);
  });
  expect(steps).toBeGreaterThan(41);
  expect(steps).toBeLessThanOrEqual(761);
  expect(highest).toBeGreaterThan(-40);
  expect(outside(sim)).toBeLessThan(0.01);
});

test.each([
  { when: 'a frame is quick', seconds: 0.008, steps: 0, left: 0.008 },
  { when: 'one has passed', seconds: 1 / 60, steps: 1, left: 0 },
  { when: 'a frame is slow', seconds: 0.04, steps: 2, left: 0.04 - 2 / 60 },
  { when: 'the phone has stalled', seconds: 0.1, steps: 3, left: 0 },
])('takes $steps steps when $when', ({ seconds, steps, left }) => {
  expect(stepsIn(seconds)).toEqual({ steps, left: expect.closeTo(left, 6) });
});
