import { appArt, heroes, heroForNow, SCENE_LIST, SCENE_TITLES, sceneArt, scenes, textureArt, thumb } from './art';

test.each([
  ['04:59', 'night'],
  ['05:00', 'morning'],
  ['10:59', 'morning'],
  ['11:00', 'afternoon'],
  ['16:59', 'afternoon'],
  ['17:00', 'evening'],
  ['20:59', 'evening'],
  ['21:00', 'night'],
] as const)('at %s the hero is that of the %s', (time, hero) => {
  expect(heroForNow(new Date(`2027-03-01T${time}:00`))).toBe(heroes[hero]);
});

test('a small picture stands in for a large one where there is one', () => {
  expect(thumb('categories/sleep', 7)).not.toBe(7);
  expect(thumb('apps/thought-balloon', 7)).not.toBe(7);
  expect(thumb('apps/breathe', 7)).toBe(7);
  expect(thumb('apps/breathe')).toBeUndefined();
});

test('every list is complete and in its order', () => {
  expect([appArt, sceneArt, scenes, textureArt].map((table) => Object.keys(table).length)).toEqual([228, 48, 24, 7]);
  expect(SCENE_LIST.slice(3, 7)).toEqual([
    { id: 'balloons', title: 'Balloons' },
    { id: 'bamboo', title: 'Bamboo' },
    { id: 'bamboo-temple', title: 'Bamboo Temple' },
    { id: 'beach-sunset', title: 'Beach Sunset' },
  ]);
  expect(SCENE_TITLES.balloons).toBe('Balloon Valley');
  expect(textureArt.slate).not.toEqual(textureArt.walnut);
});
