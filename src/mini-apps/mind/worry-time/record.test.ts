/*
 * Checks the pure functions that turn review answers into a new record and into journal text. Both
 * tests fold a list of answers through one function, as a review does one worry at a time, and
 * compare the final value.
 */
import { answered, counted, INITIAL, journalText, NO_ANSWERS, type ReviewDecision, type ReviewTally } from './record';

const worry = (id: string) => ({ id, text: `About ${id}`, at: 1, kept: 0 });
const PLANNED = { id: 'plan', at: 2 };

test('answers take worries out of the box, keep them, or make a next step of them', () => {
  const before = { ...INITIAL, worries: [worry('rent'), worry('rain'), worry('exam'), worry('call')] };
  // The call is solved before the exam, yet the exam's plan is expected first, because new plans
  // go to the front. The empty step for the exam becomes the default one.
  const answers: [string, ReviewDecision, string][] = [
    ['call', 'solve', 'Ring on Monday'],
    ['exam', 'solve', ''],
    ['rain', 'letgo', ''],
    ['rent', 'keep', ''],
  ];
  const after = answers.reduce((saved, [id, decision, step]) => answered(saved, worry(id), decision, step, PLANNED), before);
  expect(after).toEqual({
    ...INITIAL,
    worries: [{ ...worry('rent'), kept: 1 }],
    plans: [
      { ...PLANNED, worry: 'About exam', step: 'Take one small step on this.' },
      { ...PLANNED, worry: 'About call', step: 'Ring on Monday' },
    ],
    solved: 2,
    letGo: 1,
  });
});

test.each<{ answers: [ReviewDecision, string][]; text: string }>([
  { answers: [['letgo', '']], text: 'Reviewed 1 worry: 0 solved, 1 let go, 0 kept for tomorrow.' },
  {
    answers: [
      ['keep', ''],
      ['keep', ''],
    ],
    text: 'Reviewed 2 worries: 0 solved, 0 let go, 2 kept for tomorrow.',
  },
  {
    answers: [
      ['solve', 'Email Sam'],
      ['solve', ''],
      ['solve', 'Sleep on it'],
    ],
    text: 'Reviewed 3 worries: 3 solved, 0 let go, 0 kept for tomorrow.\n\nNext steps:\n• Email Sam\n• Sleep on it',
  },
])('the journal says: $text', ({ answers, text }) => {
  // Three solved worries with one empty step count as 3 solved but give two bullets.
  const tally = answers.reduce<ReviewTally>((sum, [decision, step]) => counted(sum, decision, step), NO_ANSWERS);
  expect(journalText(tally)).toBe(text);
});
