/*
 * Checks the stretch programs as data and the rig as geometry, without drawing anything. The
 * programs must last as long as promised and name known moves with short cues. The rig must mirror
 * cleanly, blend without a jump and sit properly on its chair.
 */
import { buildSteps, LENGTHS, type LengthKey, MOVES, PROGRAMS, type ProgramKey } from './programs';
import { blend, figure, mirror, oscAt, pose, REST } from './rig';

const secondsOf = (program: ProgramKey, length: LengthKey) => buildSteps(program, length).reduce((sum, { ms }) => sum + ms / 1000, 0);

test.each([
  { program: 'full', steps: 18, quick: 180, standard: 300, long: 480 },
  { program: 'neck', steps: 9, quick: 88, standard: 146, long: 234 },
  { program: 'back', steps: 9, quick: 95, standard: 159, long: 254 },
] as const)('$program takes $quick, $standard or $long s', ({ program, steps, ...seconds }) => {
  expect(buildSteps(program, 'quick')).toHaveLength(steps);
  // `toBe` allows no rounding, so the steps have to add up to whole seconds exactly.
  for (const length of Object.keys(LENGTHS) as LengthKey[]) expect(secondsOf(program, length)).toBe(seconds[length]);
});

test('all programs name stretches that there are', () => {
  const known = MOVES.map(({ id }) => id);
  expect(Object.values(PROGRAMS).flatMap(({ ids }) => ids.filter((id) => !known.includes(id)))).toEqual([]);
});

test('a cue can be read at a glance', () => {
  const cues = MOVES.flatMap((move) => move.cues);
  expect(cues).toHaveLength(37);
  // Both limits are allowed: cues of 21 and of 60 characters pass.
  expect(cues.filter(({ length }) => length < 21 || length > 60)).toEqual([]);
});

test.each(buildSteps('full', 'standard').filter(({ side }) => side === 1))('the other side of $move.name is its mirror image', ({ b }) => {
  // With the origin at 0 the mirror image of a point is simply its negative x, and left joints
  // must match right ones.
  const one = figure(b, 100, 0, 0, 1, 0.5);
  const other = figure(mirror(b), 100, 0, 0, 1, 0.5);
  const pairs = [
    [one.tipL, other.tipR],
    [one.tipR, other.tipL],
    [one.eL, other.eR],
    [one.fR, other.fL],
    [one.head, other.head],
  ];
  for (const [[x, y], [mirroredX, mirroredY]] of pairs) {
    expect(mirroredX).toBeCloseTo(-x);
    expect(mirroredY).toBeCloseTo(y);
  }
});

test('a new pose begins exactly where the figure is', () => {
  const [here, a, b] = [pose({ fold: 0.3, lUp: 1 }), pose({ nod: 1 }), pose({ turn: 1 })];
  // With `mix` at 0 the swing has no weight, so 0.7 must leave no trace.
  expect(blend(here, a, b, 0.7, 0)).toEqual(here);
  expect(blend(here, a, b, 0, 1)).toEqual(a);
  expect(blend(here, a, b, 1, 1)).toEqual(b);
});

test('whoever sits, sits on the chair with the feet on the floor', () => {
  const { hipL, hipR, fL, fR, toesL } = figure(REST, 1, 0, 0, 0, 0);
  for (const [, y] of [hipL, hipR]) expect(Math.abs(y)).toBeLessThan(0.15);
  // At rest a foot is 0.73 below the seat and 0.85 in front. Seen from above that adds 0.85 *
  // 0.25, which gives 0.9425.
  for (const [, y] of [fL, fR, toesL]) expect(Math.abs(y - 0.95)).toBeLessThan(0.1);
});

// The last case has a period below the shortest one. It counts as 0.5, so 0.25 s is half of it and
// the swing is at its far end.
test.each([
  { clk: 0, period: 4, swing: 0 },
  { clk: 2, period: 4, swing: 1 },
  { clk: 8, period: 4, swing: 0 },
  { clk: 0.25, period: 0.2, swing: 1 },
])('after $clk s of a period of $period s the swing is at $swing', ({ clk, period, swing }) => {
  expect(oscAt(clk, period)).toBeCloseTo(swing);
});
