/*
 * Checks the helpers behind the catalog's views: the sentence about past play, the choice between
 * small and full pictures, and the promises made from tags. The journal cases run over the real
 * catalog entries.
 */
import { APPS } from '@/catalog';
import { appArt, thumb } from '@/kit/look/art';
import { pictureOf } from './AppArt';
import { playHistory } from './history';
import { promisesOf } from './tags';

// Jest hoists this above the imports, so modules that load `expo-router` get this stub.
jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));

/**
 * Half past midnight on 12 March, as months count from 0. Play at 23:45 on the 11th is only 45
 * minutes old and must still read "yesterday", which shows that calendar days are counted.
 */
const now = new Date(2026, 2, 12, 0, 30);
const play = (count: number, minutes: number, day: number, hour = 23) => ({
  count,
  totalMs: minutes * 60_000,
  lastAt: new Date(2026, 2, day, hour, 45).getTime(),
});

// The 6th lies six days back and is told in days; the 5th lies seven back and becomes a date.
test.each([
  { played: undefined, says: 'You haven’t tried this one yet' },
  { played: play(1, 0.3, 12, 0), says: 'Played 1 time · 0 min · last today' },
  { played: play(2, 90, 11), says: 'Played 2 times · 1h 30m · last yesterday' },
  { played: play(9, 120, 6), says: 'Played 9 times · 2h · last 6 days ago' },
  { played: play(9, 120, 5), says: 'Played 9 times · 2h · last Mar 5' },
])('$says', ({ played, says }) => {
  expect(playHistory(played, now)).toBe(says);
});

test('small pictures come from small files, and the breathing hub borrows one', () => {
  expect(pictureOf('slime', 200)).toBe(thumb('apps/slime'));
  expect(pictureOf('slime', 201)).toBe(appArt.slime);
  expect(pictureOf('breathe', 40)).toBe(thumb('apps/coherent-breathing'));
  expect(pictureOf('not-drawn-yet', 40)).toBeUndefined();
});

const UNSAVED = ['worry-burn', 'paper-shredder', 'thought-balloon', 'leaves-on-stream', 'cloud-watching'];

// `habit-garden` is the contrast: it must make neither claim.
test.each(APPS.filter(({ id }) => [...UNSAVED, 'habit-garden'].includes(id)))('$title does not claim to save to the journal', (app) => {
  const lines = promisesOf(app).map(({ line }) => line);
  expect(lines).not.toContain('Saves to your private journal');
  expect(lines.includes('What you write is never saved')).toBe(UNSAVED.includes(app.id));
});
