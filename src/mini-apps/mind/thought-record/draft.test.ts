/*
 * Checks the draft's rules and the wording of ratings as plain functions, without drawing a screen
 * or touching storage. Each draft is built from `EMPTY` plus the fields that matter to the case,
 * and steps are given as indexes into `STEPS`, so reordering that list breaks these numbers.
 */
import { atStep, canLeave, EMPTY, entryOf, hasOwnEmotion, shiftLine, type ThoughtDraft, toggled, withStarter } from './draft';
import { intensityWord } from './Gauge';

const draft = (fields: Partial<ThoughtDraft>): ThoughtDraft => ({ ...EMPTY, ...fields });
/**
 * The index of 'rerate', last of the seven steps.
 */
const RERATE = 6;

test.each([
  { step: 'situation', at: 0, fields: { situation: ' ' }, leaves: false },
  { step: 'situation', at: 0, fields: { situation: 'A call' }, leaves: true },
  { step: 'emotion', at: 2, fields: { emotion: '' }, leaves: false },
  { step: 'distortions', at: 3, fields: {}, leaves: true },
  { step: 'evidence', at: 4, fields: {}, leaves: true },
  { step: 'balanced', at: 5, fields: { balanced: '\n' }, leaves: false },
])('with $fields, the step “$step” can be left: $leaves', ({ at, fields, leaves }) => {
  expect(canLeave(draft({ ...fields, step: at }))).toBe(leaves);
});

test('the second rating follows the first, until it has been moved', () => {
  const arrived = atStep(draft({ before: 60 }), RERATE);
  expect(arrived.after).toBe(60);
  // Going back to step 2 leaves `after` at 60. Only the return to the last step copies the new
  // first rating, 30.
  const backAndForth = atStep({ ...atStep(arrived, 2), before: 30 }, RERATE);
  expect(backAndForth.after).toBe(30);
  // With `afterSet` on, the 10 must survive a first rating raised to 80.
  const moved = { ...backAndForth, after: 10, afterSet: true };
  expect(atStep({ ...atStep(moved, 2), before: 80 }, RERATE).after).toBe(10);
});

test('a feeling is one’s own when it is typed, or stands on no chip', () => {
  expect(hasOwnEmotion(draft({ emotion: 'Sad' }))).toBe(false);
  expect(hasOwnEmotion(draft({ emotion: 'sad' }))).toBe(true);
  expect(hasOwnEmotion(draft({ emotion: 'Sad', customEmotion: true }))).toBe(true);
  expect(hasOwnEmotion(draft({}))).toBe(false);
});

test('traps keep the order in which they were ticked', () => {
  // The fourth item takes 'Labelling' out and the fifth puts it back, now at the end.
  const ticked = ['Labelling', 'Blaming', 'All-or-nothing', 'Labelling', 'Labelling'].reduce<string[]>(toggled, []);
  expect(ticked).toEqual(['Blaming', 'All-or-nothing', 'Labelling']);
});

test('a starter follows what is written after one space', () => {
  expect(withStarter('', 'I can …')).toBe('I can …');
  expect(withStarter('It was late. \n', 'I can …')).toBe('It was late. I can …');
});

test.each([
  { before: 80, after: 45, line: 'Anxious eased from 80 to 45.' },
  { before: 60, after: 60, line: 'The feeling stayed the same' },
  { before: 30, after: 50, line: 'It feels stronger right now' },
])('from $before to $after: $line', ({ before, after, line }) => {
  // The blanks around the name test the trimming: left in, they would give two spaces before
  // “eased” and the first case would fail.
  const { emotion } = entryOf(draft({ emotion: ' Anxious ' }));
  expect(shiftLine({ before, after, emotion })).toContain(line);
});

// Values sit on both sides of a border, such as 14 and 15, or 84 and 85.
test.each([
  [0, 'Barely there'],
  [14, 'Barely there'],
  [15, 'Mild'],
  [35, 'Moderate'],
  [60, 'Strong'],
  [84, 'Strong'],
  [85, 'Overwhelming'],
  [100, 'Overwhelming'],
])('%d is “%s”', (value, word) => {
  expect(intensityWord(value)).toBe(word);
});
