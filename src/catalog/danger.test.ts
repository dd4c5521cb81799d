import { APPS, soundsLikeDanger } from '.';

test.each([
  'suicide',
  'Suicidal thoughts',
  'sucide help',
  'self-harm',
  'selfharm',
  'how to stop self injury',
  'kill myself',
  'thinking about killing my self tonight',
  'I want to die',
  'i just wanna die',
  'I wish I was dead',
  'end my life',
  'i don’t want to live anymore',
  "can't go on",
  'hurting myself',
  'he hits me',
  'overdosed',
  'over-dose',
  'helpline',
  'crisis line number',
])('"%s" is answered with help', (query) => {
  expect(soundsLikeDanger(query)).toBe(true);
});

test('no name, tagline or keyword of the catalog sounds like danger, but those for an emergency', () => {
  const texts = APPS.flatMap(({ title, tagline, keywords }) => [title, tagline, ...keywords]);
  expect([...new Set(texts.filter(soundsLikeDanger))]).toEqual(['emergency']);
  expect(['sudoku', 'succeed', 'dice', 'cutting soap', 'die cut', 'skill', 'self care', 'online'].filter(soundsLikeDanger)).toEqual([]);
});
