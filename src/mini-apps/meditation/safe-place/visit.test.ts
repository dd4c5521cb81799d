/*
 * Checks which words `promptAt` gives at a moment of a visit, that the scenes have their own mood
 * lines, and that the drifting picture leaves no edge of the area bare. In the timing table, a row
 * without `says` expects silence.
 */
import { SCENE_LIST } from '@/kit';
import { driftOf } from './drift';
import { CLOSING, MOODS, moodFor, PROMPTS } from './moods';
import { promptAt } from './visit';

const LINE = 'Here you are.';

// With ten prompts, three minutes leave slots of (180 − 12 − 16) / 10 = 15.2 s. The last slot
// begins at 12 + 9 × 15.2 = 148.8 s, so its prompt is there from just after 150.8 s until 161.8 s.
test.each([
  { at: 1.5 },
  { at: 1.6, says: LINE },
  { at: 9.9, says: LINE },
  { at: 10 },
  { at: 14 },
  { at: 14.1, says: PROMPTS[0] },
  { at: 24.9, says: PROMPTS[0] },
  { at: 25 },
  { at: 150.9, says: PROMPTS[9] },
  { at: 161.9 },
  { at: 164 },
  { at: 164.1, says: CLOSING },
  { at: 180, says: CLOSING },
])('after $at s of three minutes: $says', ({ at, says }) => {
  expect(promptAt(1000 * at, 180_000, LINE)?.text).toBe(says);
});

test.each([3, 5, 10, 15])('in %i minutes every prompt is said once, for eleven seconds', (minutes) => {
  const heard = new Map<string, number>();
  for (let ms = 0; ms < minutes * 60_000; ms += 250) {
    const key = promptAt(ms + 1, minutes * 60_000, LINE)?.key;
    if (key?.startsWith('p')) heard.set(key, (heard.get(key) ?? 0) + 0.25);
  }
  // A Map keeps the order of insertion, so this checks the order of the prompts as well as that
  // none is missing.
  expect([...heard.keys()]).toEqual(PROMPTS.map((_, k) => `p${k}`));
  for (const seconds of heard.values()) expect(seconds).toBeCloseTo(11, 0);
});

test('every place has a mood and a line of its own', () => {
  expect(new Set(SCENE_LIST.map(({ id }) => moodFor(id).line)).size).toBe(48);
  expect(moodFor('desert-dunes')).toEqual({ particles: 'motes', color: '#FFE2B8', ambient: 'wind', line: MOODS['desert-dunes'].line });
  // A name that plain objects inherit must not pass for a scene id: it gets the fallback.
  expect(moodFor('toString').particles).toBe('motes');
});

test.each([
  { width: 360, height: 500 },
  { width: 412, height: 860 },
  { width: 900, height: 600 },
])('the painting always covers $width × $height', (area) => {
  for (let seconds = 0; seconds < 160; seconds++) {
    const { x, y, width, height } = driftOf(seconds, area, seconds, 9 / 16);
    expect(Math.abs(x)).toBeLessThan((width - area.width) / 2);
    expect(Math.abs(y)).toBeLessThan((height - area.height) / 2);
  }
});
