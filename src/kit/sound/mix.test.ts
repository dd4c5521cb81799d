/*
 * Checks that the sound tables, the groups and the shipped recordings agree, and that mixes are
 * compared, described and throttled as the screens need it.
 */
import { readdirSync } from 'node:fs';
import { AMBIENT, AMBIENT_SOURCES, SOUND_SOURCES } from './files';
import { describeMix, GROUPS, layerIds, mixColors, sameMix, throttled } from './mix';
import { BEAT_MUSIC, type Mix, PRESET_MIXES } from './mixer';

test('every sound has a file, a group and known names', () => {
  // Keys are unique, so an id listed twice in AMBIENT fails here too.
  expect(Object.keys(AMBIENT_SOURCES).sort()).toEqual(AMBIENT.map(({ id }) => id).sort());
  // Both a sound in no group and one in two groups make the lists differ.
  expect(GROUPS.flatMap(({ ids }) => ids).sort()).toEqual(AMBIENT.map(({ id }) => id).sort());
  for (const { layers } of PRESET_MIXES) expect(layerIds(layers)).toEqual(Object.keys(layers));
  const files = [...Object.values(AMBIENT_SOURCES), ...Object.values(SOUND_SOURCES), ...Object.values(BEAT_MUSIC)];
  const shipped = readdirSync('assets/audio', { recursive: true }).filter((name) => String(name).endsWith('.ogg'));
  // Compares numbers only: a recording without an entry, or an entry without a recording, upsets
  // the count.
  expect(files).toHaveLength(shipped.length);
  expect(files).not.toContain(undefined);
});

// Volumes less than 0.02 apart count as equal: 0.51 passes, 0.53 does not. `toString` is no sound,
// so it is dropped before the layers are counted.
test.each<{ a: Mix; b: Mix; same: boolean }>([
  { a: {}, b: {}, same: false },
  { a: { rain: 0.5 }, b: { rain: 0.51 }, same: true },
  { a: { rain: 0.5 }, b: { rain: 0.53 }, same: false },
  { a: { rain: 0.5 }, b: { rain: 0.5, fire: 0.3 }, same: false },
  { a: { rain: 0.5, toString: 1 }, b: { rain: 0.5 }, same: true },
  { a: { rain: 0.5 }, b: { fire: 0.5 }, same: false },
])('$a and $b sound alike: $same', ({ a, b, same }) => {
  expect(sameMix(a, b)).toBe(same);
});

test('a mix is told in the order of its layers', () => {
  const mix = { fire: 0.5, rain: 0.7, 'cat-purr': 1, gone: 1 };
  expect(describeMix(mix)).toBe('Fireplace · Rain · Cat Purr');
  // Fire and cat-purr are both in the cozy group, so three layers give two colours.
  expect(mixColors(mix)).toEqual(['#C08A62', '#7F98AE']);
});

test('a drag is let through every 90 ms, and at its end', () => {
  jest.useFakeTimers();
  const seen: string[] = [];
  const move = (name: string, force?: boolean) => throttled('slider', () => seen.push(name), force);
  move('0 ms');
  jest.advanceTimersByTime(50);
  move('50 ms');
  move('50 ms, the end', true);
  // The forced call at 50 ms starts the wait afresh: 139 is 89 ms later and is held back, 140 is
  // 90 ms later and passes.
  jest.advanceTimersByTime(89);
  move('139 ms');
  jest.advanceTimersByTime(1);
  move('140 ms');
  expect(seen).toEqual(['0 ms', '50 ms, the end', '140 ms']);
});
