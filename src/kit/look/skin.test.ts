import { alpha, contrast, parseColor, WHITE } from '../numbers/colour';
import { skinFrom } from './skin';
import { themes } from './theme';

test.each([
  ['#abc', [170, 187, 204]],
  [' #AABBCCdd ', [170, 187, 204]],
  ['rgb(12, 34, 56)', [12, 34, 56]],
  ['rgba(12,34,56,0.5)', [12, 34, 56]],
  ['#abcd', undefined],
  ['#grey00', undefined],
  ['hsl(120, 50%, 50%)', undefined],
  ['rgb(1,2)', undefined],
])('reads %j as %j', (text, colour) => {
  expect(parseColor(text)).toEqual(colour);
});

test.each([
  ['#112233', 0.5, '#11223380'],
  ['#112233ff', 0.05, '#1122330d'],
  ['#112233', 2, '#112233ff'],
  ['#112233', -1, '#11223300'],
])('%s at opacity %d is %s', (colour, opacity, text) => {
  expect(alpha(colour, opacity)).toBe(text);
});

test.each([
  {
    on: 'black',
    backgrounds: '#000000',
    base: themes.dark,
    skin: {
      mode: 'dark',
      bg: '#000000',
      bgDeep: '#000000',
      surface: '#121212',
      surface2: '#1f1f1f',
      surface3: '#303030',
      line: 'rgba(237,237,237,0.1)',
      lineStrong: 'rgba(237,237,237,0.2)',
      text: '#ededed',
      textDim: '#a7a7a7',
      textFaint: '#7d7d7d',
      accent: '#e9b088',
      accentSoft: 'rgba(233,176,136,0.18)',
      onAccent: '#000000',
      scrim: 'rgba(0,0,0,0.58)',
      rose: themes.dark.rose,
    },
  },
  {
    on: 'a night sky',
    backgrounds: ['#0E1020', 'no colour', '#3B4170'],
    base: themes.dark,
    skin: {
      mode: 'dark',
      bg: '#252948',
      surface: '#343855',
      surface2: '#3f425e',
      surface3: '#4e516b',
      text: '#f0f0f2',
      textDim: '#b4b5c0',
      textFaint: '#a5a6b3',
      accent: '#e9b088',
      onAccent: '#05060b',
      scrim: 'rgba(7,8,14,0.58)',
    },
  },
  {
    on: 'white',
    backgrounds: '#FFFFFF',
    base: themes.light,
    skin: { mode: 'light', surface: '#ffffff', text: '#242424', accent: '#994b24', onAccent: '#ffffff' },
  },
])('a skin on $on', ({ backgrounds, base, skin }) => {
  expect(skinFrom(backgrounds, undefined, base)).toMatchObject(skin);
});

test.each([
  { button: 'Lotus', on: ['#F4E4D2', '#EED8C4', '#D6E2DA'], accent: '#D27D63', fill: '#a8644f' },
  { button: 'Energizing', on: ['#FBEBD2', '#F5CFA2', '#E9A57C'], accent: '#E07B3C', fill: '#e07b3c' },
  { button: 'Desk Stretch', on: '#F7F0E6', accent: '#8DBF94', fill: '#8dbf94' },
])('the words on the button of $button can be read', ({ on, accent, fill }) => {
  const skin = skinFrom(on, accent, themes.light);
  expect(skin?.fill).toBe(fill);
  expect(contrast(parseColor(fill) ?? WHITE, parseColor(skin?.onAccent ?? '') ?? WHITE)).toBeGreaterThan(4.5);
});

test('no background that can be read gives no skin', () => {
  expect(skinFrom([], '#ffffff', themes.dark)).toBeUndefined();
  expect(skinFrom(['rgba(1', '2', '3)'], undefined, themes.dark)).toBeUndefined();
});
