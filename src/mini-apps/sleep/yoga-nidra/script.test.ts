/*
 * Checks the script as data, with no clock or screen: its lengths and stage times, the symmetry of
 * the body's sides, the spoken texts, the lights that the lines name, and the search for the line
 * due at a given second.
 */
import { MOODS, POINTS } from './points';
import { buildScript, cueAt, type Ending, type Length, type NidraCue } from './script';

const spoken = (length: Length, ending: Ending) => buildScript(length, ending, 'I rest.').cues;
const texts = (cues: NidraCue[]) => cues.map(({ text }) => text);
const ALL = [...spoken('long', 'sleep'), ...spoken('long', 'wake'), ...spoken('short', 'sleep'), ...spoken('short', 'wake')];

// Stage 7 holds the wake close and stage 8 the sleep close. The one left empty is `undefined`,
// because `findIndex` gives -1 and `starts[-1]` doesn't exist.
test.each([
  { length: 'long', ending: 'sleep', cues: 183, total: 1215, stages: [0, 139, 201, 600, 835, 959, 1105, undefined, 1143] },
  { length: 'long', ending: 'wake', cues: 184, total: 1207, stages: [0, 139, 201, 600, 835, 959, 1105, 1143, undefined] },
  { length: 'short', ending: 'sleep', cues: 89, total: 626, stages: [0, 94, 147, 303, 411, 455, 525, undefined, 554] },
  { length: 'short', ending: 'wake', cues: 90, total: 618, stages: [0, 94, 147, 303, 411, 455, 525, 554, undefined] },
] as const)('the $length practice with the ending "$ending" has $cues lines and takes $total s', ({ length, ending, ...expected }) => {
  const { cues, starts, total } = buildScript(length, ending, '');
  const stages = expected.stages.map((_, stage) => starts[cues.findIndex((cue) => cue.stage === stage)]);
  expect({ cues: cues.length, total, stages }).toEqual(expected);
});

test('the left side has the same parts as the right one', () => {
  for (const length of ['long', 'short'] as const) {
    // Four seconds picks the lines of the sides and drops the 6 s line that introduces each hand.
    // The right side comes first, so the list splits in half.
    const named = spoken(length, 'wake').filter(({ stage, sec, part }) => stage === 2 && sec === 4 && /^[rl]-(?!blade)/.test(part ?? ''));
    const right = named.slice(0, named.length / 2);
    const left = named.slice(named.length / 2);
    expect(left.map(({ part }) => part)).toEqual(right.map(({ part }) => part?.replace('r-', 'l-')));
    expect(texts(left)).toEqual(texts(right).map((text) => text.replace(/\bright\b/, 'left')));
    expect(texts(left).join()).not.toContain('right');
  }
});

test('the breaths are counted down to one', () => {
  const counts = texts(spoken('short', 'sleep')).filter((text) => text.includes('\n'));
  expect(counts).toHaveLength(11);
  expect([counts[0], counts[10]]).toEqual(['Breathing in… 11\nBreathing out… 11', 'Breathing in… 1\nBreathing out… 1']);
});

// The resolve is trimmed, and a blank one falls back to the first of `SANKALPAS`.
test.each([
  { sankalpa: '  I sleep well. ', said: '“I sleep well.”' },
  { sankalpa: '   ', said: '“I am calm and at ease.”' },
])('$said is said six times', ({ sankalpa, said }) => {
  expect(texts(buildScript('long', 'sleep', sankalpa).cues).filter((text) => text === said)).toHaveLength(6);
});

test('every part that is named has its light, and every line can be read aloud in its time', () => {
  expect(ALL.filter(({ part }) => part && !POINTS[part] && !MOODS[part])).toEqual([]);
  // Six comes from `arms` and `legs`: three lights, each with its mirror image.
  expect(Math.max(...Object.values(POINTS).map((lights) => lights.length))).toBe(6);
  // Nine characters a second at the most: a line of 4 s may have 36.
  expect(ALL.filter(({ text, sec }) => text.length / sec > 9)).toEqual([]);
});

test('a line stays until the next one begins', () => {
  const { starts, total } = buildScript('long', 'sleep', '');
  // The second line begins at 14 s. Times before the start give the first line, and the last of
  // 183 has index 182.
  expect([-1, 0, 13.9, 14, total - 0.01].map((t) => cueAt(starts, t))).toEqual([0, 0, 0, 1, 182]);
  expect(starts.every((start, i) => cueAt(starts, start) === i && cueAt(starts, start - 0.001) === Math.max(0, i - 1))).toBe(true);
});
