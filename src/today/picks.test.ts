import { continuePick, type History, returnPick } from './picks';

const now = new Date(2027, 2, 7, 9, 0);
const HOUR = 3_600_000;
const nobody: History = { recents: [], favorites: [], plays: {}, days: {}, completions: {}, moods: [], prefs: {} };
const finished = (count = 1) => ({ count, last: 1, items: {} });
const helped = (source: string, at = now.getTime() - HOUR) => ({
  id: `${at}`,
  at,
  mood: 5,
  emotions: [],
  source,
  afterPlay: true,
  before: 2,
});
const helping = [helped('zen-garden'), helped('zen-garden')];

const EASY = 'Start with something easy';

test.each<{ when: string; away?: number; history?: Partial<History>; pick?: [string, string] }>([
  { when: 'nobody was ever here', away: undefined, history: { recents: ['slime'] } },
  { when: 'a visit was booked today', away: 1, history: { recents: ['slime'], days: { '2027-03-07': { ms: 5000, sessions: 1 } } } },
  { when: 'nothing was finished', away: 2, history: { recents: ['slime', 'sudoku'] }, pick: ['slime', 'Where you were last time'] },
  {
    when: 'an older one was finished',
    away: 2,
    history: { recents: ['slime', 'sudoku'], completions: { sudoku: finished() } },
    pick: ['sudoku', 'You finished one here last time'],
  },
  {
    when: 'an older one is loved',
    away: 4,
    history: { recents: ['slime', 'sudoku'], favorites: ['sudoku'] },
    pick: ['sudoku', 'One of your favourites'],
  },
  {
    when: 'an older one helps',
    away: 4,
    history: { recents: ['slime', 'zen-garden'], moods: helping },
    pick: ['zen-garden', 'You said this one helps'],
  },
  { when: 'only favourites are left', away: 1, history: { favorites: ['kalimba'] }, pick: ['kalimba', 'One of your favourites'] },
  {
    when: 'the last one is hidden in a hub',
    away: 1,
    history: { recents: ['triangle-breath', 'slime'] },
    pick: ['slime', 'Where you were last time'],
  },
  { when: 'five days went by', away: 5, history: { recents: ['slime'], moods: helping }, pick: ['zen-garden', EASY] },
  { when: 'five days went by and nothing stands out', away: 5, history: { recents: ['slime'] }, pick: ['bubble-wrap', EASY] },
  { when: 'bubble wrap is unwanted, too', away: 6, history: { recents: ['slime'], prefs: { 'bubble-wrap': -1 } } },
])('returning when $when', ({ away, history, pick }) => {
  const offered = returnPick(now, away, { ...nobody, ...history });
  expect(offered && [offered.def.id, offered.why]).toEqual(pick);
  if (offered) expect(offered.welcome).toBe((away ?? 0) >= 5);
});

const THREE_DAYS = 72 * HOUR;

test.each([
  { when: 'a game was never finished', id: 'sudoku', agoMs: HOUR, continues: true },
  { when: 'it was finished 89 s before the visit ended', id: 'sudoku', agoMs: HOUR, finishedBeforeMs: 89_000, continues: false },
  { when: 'it was finished 91 s before the visit ended', id: 'sudoku', agoMs: HOUR, finishedBeforeMs: 91_000, continues: true },
  { when: 'it was left three days ago', id: 'sudoku', agoMs: THREE_DAYS, continues: true },
  { when: 'it was left longer ago', id: 'sudoku', agoMs: THREE_DAYS + 1, continues: false },
  { when: 'the last was a meditation', id: 'body-scan', agoMs: HOUR, continues: false },
])('there is something to continue ($continues) when $when', ({ id, agoMs, finishedBeforeMs, continues }) => {
  const lastAt = now.getTime() - agoMs;
  const completions = finishedBeforeMs ? { [id]: { count: 1, last: lastAt - finishedBeforeMs, items: {} } } : {};
  const plays = { [id]: { count: 1, totalMs: 1, lastAt }, slime: { count: 1, totalMs: 1, lastAt } };
  expect(continuePick(now, { recents: [id, 'slime'], plays, completions })?.id).toBe(continues ? id : undefined);
});
