import { GOAL_CATS } from '@/catalog';
import { ONBOARDING_GOALS, promise } from './goals';

test.each([
  {
    chosen: ['sleep', 'stress'],
    says: 'Your daily plan and suggestions will lean toward fidgets & wind-downs. Everything else stays a tap away.',
  },
  {
    chosen: ['play', 'a goal of long ago', 'focus', 'anxiety'],
    says: 'Your daily plan and suggestions will lean toward grounding, calm puzzles & satisfying toys. Everything else stays a tap away.',
  },
  { chosen: [], says: 'Pick none and Ombri keeps a gentle mix of everything.' },
])('who comes for $chosen reads what will change', ({ chosen, says }) => {
  expect(promise(chosen)).toBe(says);
});

test('every goal that the catalog knows can be chosen', () => {
  expect(ONBOARDING_GOALS.map(({ id }) => id)).toEqual(Object.keys(GOAL_CATS));
});
