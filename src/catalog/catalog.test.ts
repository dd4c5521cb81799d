import { hashSeed, rng } from '@/kit/numbers/random';
import {
  APP_BY_ID,
  APPS,
  appsIn,
  BROWSE,
  CATEGORIES,
  CATEGORY_BY_ID,
  dailyPlan,
  GOAL_CATS,
  moodBand,
  moodSuggestions,
  newToYou,
  SATISFYING_GROUPS,
  SEASONS,
  searchApps,
  WEEKLY_SETS,
} from '.';
import type { CatalogEntry } from './types';

const ids = (apps: readonly CatalogEntry[]) => apps.map(({ id }) => id);
const count = (keep: (app: CatalogEntry) => boolean) => APPS.filter(keep).length;

describe('the catalog', () => {
  test('is whole, and each entry can stand on a tile', () => {
    expect(APPS).toHaveLength(229);
    expect(new Set(ids(APPS)).size).toBe(229);
    expect(BROWSE).toHaveLength(218);
    expect([APPS[0].id, BROWSE[0].id]).toEqual(['breathe', 'soap-cutting']);
    expect(CATEGORIES.map(({ id }) => appsIn(id).length)).toEqual([44, 26, 19, 33, 23, 12, 15, 5, 14, 11, 16]);
    for (const app of APPS) {
      expect(app.id).toMatch(/^[a-z0-9]+(-[a-z0-9]+)*$/);
      expect(app.tagline).toMatch(/^.{21,41}(?<!\.)$/);
      expect(app.colors.join()).toMatch(/^#[0-9A-F]{6},#[0-9A-F]{6}$/);
      expect(app.keywords.join()).toBe(app.keywords.join().toLowerCase());
    }
  });

  test('knows how long and how lively a mini-app is', () => {
    expect(['1m', '5m', '15m+'].map((duration) => count((app) => app.duration === duration))).toEqual([45, 147, 37]);
    expect(count((app) => app.intensity === 'lively')).toBe(30);
    expect(APP_BY_ID.breathe?.duration).toBe('5m');
    expect(APP_BY_ID.sweeping?.duration).toBe('5m');
    expect(APP_BY_ID.fireworks).toMatchObject({ duration: '5m', intensity: 'lively' });
  });

  test('opens hidden ones by id, and no strangers', () => {
    expect(APP_BY_ID['coherent-breathing']?.hidden).toBe(true);
    for (const stranger of ['constructor', 'toString', '__proto__', '']) {
      expect(APP_BY_ID[stranger]).toBeUndefined();
      expect(CATEGORY_BY_ID[stranger]).toBeUndefined();
      expect(appsIn(stranger)).toEqual([]);
    }
  });

  test('holds every mini-app that a table names', () => {
    const named = [...SATISFYING_GROUPS, ...WEEKLY_SETS, ...SEASONS, ...[1, 3, 5].flatMap(moodBand)].flatMap((row) => row.ids);
    expect(named.filter((id) => !APP_BY_ID[id])).toEqual([]);
  });
});

describe('search', () => {
  const search = (query: string, apps: readonly CatalogEntry[] = BROWSE) =>
    ids(searchApps(apps, query, (id) => CATEGORY_BY_ID[id]?.title ?? id));

  test.each([
    ['wash', ['car-wash', 'dish-washing', 'dog-wash', 'power-wash', 'carpet-cleaning', 'watercolor']],
    ['ujjayi', ['breathe']],
    ['cosy', ['cozy-window']],
    ['calm nothing-like-it', []],
  ])('"%s" finds %j', (query, found) => expect(search(query)).toEqual(found));

  test('reads accents, capitals and blanks as people mean them', () => {
    expect(search('ZÉN')).toEqual(search('zen'));
    expect(search('zen').length).toBeGreaterThan(3);
    expect(search('  ')).toEqual(ids(BROWSE));
    expect(search('sleep story')).toContain('meditation-timer');
    for (const word of ['sky', 'clouds', 'balloon']) expect(search(word)).toContain('thought-balloon');
  });

  test('puts titles before all else', () => {
    const named = (title: string, keywords: string[] = []) => ({ ...APPS[0], id: title, title, tagline: '', tags: [], keywords });
    const apps = [named('Mild', ['tea', 'pot']), named('A teapot'), named('Pot of tea'), named('Green Tea pot'), named('Tea', ['pot'])];
    // Both words: 4 + 3, 3 + 3, 4 + 1, 3 + 2, 1 + 1.
    expect(search('tea pot', apps)).toEqual(['Pot of tea', 'Green Tea pot', 'A teapot', 'Tea', 'Mild']);
  });
});

describe('picks of the day', () => {
  const day = (purpose: string) => rng(hashSeed(`2026-12-17:${purpose}`));
  const plan = (...[swaps, prefs, goals = []]: [Record<string, number>?, Record<string, 1 | -1>?, string[]?]) =>
    dailyPlan(BROWSE, goals, day('calm-plan'), swaps, prefs).map(({ def, choices }) => `${def.id} of ${choices}`);

  test('the plan is the same all day, and a swap changes its own slot only', () => {
    expect(plan()).toEqual(['snow-shovel of 28', 'zen-snake of 23', 'magna-doodle of 1']);
    expect(plan({ unwind: 1 })).toEqual(['slime of 28', 'zen-snake of 23', 'magna-doodle of 1']);
    expect(plan({ unwind: 29 })).toEqual(plan({ unwind: 1 }));
  });

  test('the plan leaves out what is not wanted', () => {
    expect(plan({}, { 'magna-doodle': -1 })[2]).toMatch(/ of 34$/);
    const disliked = Object.fromEntries([...appsIn('satisfying'), ...appsIn('fidget')].map(({ id }) => [id, -1 as const]));
    expect(plan({}, disliked)).toHaveLength(2);
    expect(plan({}, {}, ['focus', 'constructor'])[1]).not.toMatch(/ of 23$/);
  });

  test('a loved mini-app comes first by one more draw, made only when it is not first already', () => {
    const three = appsIn('fidget').slice(0, 3); // bubble-wrap, pop-it, switch-board: two draws to shuffle
    const draws = (loved: string, luck: number) => {
      let drawn = 0;
      const [pick] = dailyPlan(three, [], () => [0.99, 0.99, luck][drawn++], {}, { [loved]: 1 }); // 0.99 leaves the order as it is
      return `${pick.def.id} after ${drawn}`;
    };
    expect(draws('bubble-wrap', 0.3)).toBe('bubble-wrap after 2');
    expect(draws('switch-board', 0.3)).toBe('switch-board after 3');
    expect(draws('switch-board', 0.29)).toBe('bubble-wrap after 3');
  });

  test.each([
    [1, ['car-wash', 'stress-ball', 'kalimba']],
    [2, ['window-cleaning', 'jelly-cubes', 'water-ripples']],
    [5, ['watercolor', 'zen-snake', 'kalimba']],
  ])('a mood of %i brings %j', (mood, picks) => {
    expect(ids(moodSuggestions(mood, BROWSE, APP_BY_ID, day(`mood:${mood}`)))).toEqual(picks);
  });

  test('a mood finds others where all of a row are unwanted', () => {
    const prefs = Object.fromEntries(moodBand(2)[0].ids.map((id) => [id, -1 as const]));
    const picks = moodSuggestions(2, BROWSE, APP_BY_ID, day('mood:2'), [], prefs);
    expect(picks).toHaveLength(3);
    expect(picks[0].category).toBe('satisfying');
    expect(prefs[picks[0].id]).toBeUndefined();
    expect(moodSuggestions(2, BROWSE.slice(0, 2), {}, day('mood:2'))).toHaveLength(2);
  });

  test('new to you: unplayed ones, for the goals where there are enough', () => {
    const plays = { breathe: { count: 1, totalMs: 1, lastAt: 1 } };
    const sleepy = newToYou(BROWSE, plays, ['sleep'], {}, day('new'));
    expect(sleepy).toHaveLength(10);
    const { cats, tags } = GOAL_CATS.sleep;
    for (const app of sleepy) expect(cats.includes(app.category) || app.tags.some((tag) => tags.includes(tag))).toBe(true);
    expect(ids(newToYou(appsIn('breathe'), plays, ['play'], { 'relax-478': -1 }, day('new'))).sort()).toEqual([
      'box-breathing',
      'breath-counter',
      'physiological-sigh',
    ]);
  });
});
