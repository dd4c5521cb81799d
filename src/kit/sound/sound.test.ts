/*
 * Tests effects, notes and beds through the public functions of the sound module, with fakes for
 * the audio, the foreground and the router. Time moves only when a test lets it pass, so a fade
 * can be caught at a known point and its volume worked out. The sound module keeps its pools,
 * gates, beds and background flag from one test to the next; hence the reset before each test, and
 * the unmounting and restoring at the end of many.
 */
import { useIsFocused } from 'expo-router';
import { audioPasses, heard, passes, silence } from '../../../tests/fakeAudio';
import { go } from '../../../tests/fakeForeground';
import { renderHook } from '../hook.testing';
import { useSettings } from '../memory/settings';
import { endBedsAt, playNote, playSound, releaseSounds, setBackgroundAudio, useAmbient, useSounds } from './sound';

jest.mock('@/platform/audio', () => require('../../../tests/fakeAudio'));
jest.mock('expo-router', () => ({ useIsFocused: jest.fn(() => true) }));
// The file stands for its own address, so nothing has to be loaded from a bundle.
jest.mock('expo-asset', () => ({ Asset: { loadAsync: async (file: unknown) => [{ uri: file }] } }));

jest.mock('@/platform/foreground', () => require('../../../tests/fakeForeground'));

beforeAll(() => {
  jest.useFakeTimers();
});
// The second that passes outlasts the 85 ms gate between two starts and the 600 ms fade of a bed
// that the last test unmounted.
beforeEach(async () => {
  useSettings.setState({ sound: true, sfxVolume: 0.8 });
  releaseSounds();
  await passes(1000);
  silence();
});

const volumes = () => heard().map(({ volume }) => volume);

describe('effects', () => {
  // Only a name that ends in a number is a note with the 40 ms gap. 'chime-high' has a hyphen but
  // no number, so 41 ms is too soon for it.
  test.each([
    { name: 'tap', gap: 84, starts: 1 },
    { name: 'tap', gap: 86, starts: 2 },
    { name: 'kalimba-5', gap: 39, starts: 1 },
    { name: 'kalimba-5', gap: 41, starts: 2 },
    { name: 'chime-high', gap: 41, starts: 1 },
  ])('$name twice within $gap ms is heard $starts times', async ({ name, gap, starts }) => {
    playSound(name);
    await passes(gap);
    playSound(name);
    await passes(0);
    expect(heard()).toHaveLength(starts);
  });

  // Four voices may overlap. The fifth start takes the slot of 0.1 and the sixth that of 0.2.
  // Dividing by 0.8 cancels the effects volume, and 100 ms between starts gets past the gate.
  test('the fifth of a kind takes the place of the first', async () => {
    for (const volume of [0.1, 0.2, 0.3, 0.4, 0.5, 0.6]) {
      playSound('pop', { volume: volume / 0.8 });
      await passes(100);
    }
    expect(volumes().sort()).toEqual([0.3, 0.4, 0.5, 0.6]);
  });

  // The product is limited, not the factor: 1.6 × 0.5 is 0.8, while limiting 1.6 to 1 first would
  // give 0.5.
  test.each([
    { sfxVolume: 0.5, volume: 1.6, heardAt: 0.8 },
    { sfxVolume: 1, volume: 1.5, heardAt: 1 },
  ])('a volume of $volume at $sfxVolume is heard at $heardAt', async ({ sfxVolume, volume, heardAt }) => {
    useSettings.setState({ sfxVolume });
    playSound('bell', { volume });
    await passes(0);
    expect(volumes()).toEqual([heardAt]);
  });

  test('notes keep their pitch, effects vary a little', async () => {
    playNote('kalimba', 4, { rate: 5 });
    playNote('bowl', 0);
    playSound('thud');
    await passes(0);
    const [note, bowl, thud] = heard().map(({ rate }) => rate);
    // The rate of 5 is cut to the upper limit of 4.
    expect([note, bowl]).toEqual([4, 1]);
    expect(Math.abs(thud - 1)).toBeLessThanOrEqual(0.04);
  });

  test.each(['kalimba-3', 'harp-0', 'nothing'])('%s has no sound and no error', async (name) => {
    playSound(name);
    await passes(0);
    expect(heard()).toEqual([]);
  });

  test('sound switched off is silence', async () => {
    useSettings.setState({ sound: false });
    playSound('pop');
    await passes(0);
    expect(heard()).toEqual([]);
  });
});

test('what a screen has declared is there at the first touch, also when it is mounted twice in a row', async () => {
  const names = ['chime', 'bell-soft'];
  // A new array at each render must not count as a change; the hook compares the joined names.
  const probe = renderHook(() => useSounds([...names]));
  // The release waits in a microtask, and the second mount declares the names again before it
  // runs.
  probe.unmount();
  const screen = renderHook(() => useSounds([...names]));
  await passes(0);
  playSound('chime');
  expect(heard()).toHaveLength(1); // at once, with no time to read a file
  screen.unmount();
  await passes(0);
  expect(heard()).toEqual([]);
});

describe('beds', () => {
  type Bed = { source?: string | null; volume?: number };
  const mount = (bed: Bed) => renderHook(({ source, volume }: Bed) => useAmbient(source, volume), bed);

  // Fading in takes 1200 ms and fading out 600. Halfway in, rain is at 0.3 of its 0.6; some 300 ms
  // after the change it is halfway out at 0.3, and ocean a quarter in at 0.15.
  test('one bed makes way for the next', async () => {
    const screen = mount({ source: 'rain' });
    await passes(0);
    await passes(610);
    expect(volumes()).toEqual([0.3]);
    await passes(1000);
    screen.rerender({ source: 'ocean' });
    await passes(0);
    await passes(310);
    expect(volumes()).toEqual([0.3, 0.15]);
    await passes(1000);
    expect(volumes()).toEqual([0.6]);
    screen.rerender({ source: null });
    await passes(700);
    expect(heard()).toEqual([]);
    screen.unmount();
  });

  // After 300 of 1200 ms the bed is at 0.15. The new target takes over the 900 ms that are left;
  // once the bed has arrived, a change glides in 250 ms.
  test('a volume changed on the way arrives with the fade', async () => {
    const screen = mount({ source: 'rain' });
    await passes(0);
    await passes(300);
    screen.rerender({ source: 'rain', volume: 0.2 });
    await passes(5);
    expect(volumes()).toEqual([0.15]); // without a jump, which would click
    await passes(1000);
    expect(volumes()).toEqual([0.2]);
    screen.rerender({ source: 'rain', volume: 0.4 });
    await passes(270);
    expect(volumes()).toEqual([0.4]);
    screen.unmount();
  });

  test('follows the sound setting', async () => {
    const screen = mount({ source: 'rain' });
    await passes(0);
    await passes(1300);
    screen.act(() => useSettings.setState({ sound: false }));
    await passes(700);
    expect(heard()).toEqual([]);
    screen.act(() => useSettings.setState({ sound: true }));
    await passes(0);
    await passes(1300);
    expect(volumes()).toEqual([0.6]);
    screen.unmount();
  });

  test('the app left behind is silent, unless a sleep scene is open', async () => {
    const screen = mount({ source: 'rain' });
    await passes(0);
    await passes(2000);
    go('background');
    await passes(100);
    playSound('pop');
    await passes(0);
    expect(heard()).toEqual([]);
    go('active');
    await passes(100);
    expect(volumes()).toEqual([0.6]);

    // Set before the app is left, because the flag is read at the moment of the change.
    setBackgroundAudio(true);
    go('background');
    await passes(100);
    expect(volumes()).toEqual([0.6]);
    setBackgroundAudio(false);
    go('active');
    screen.unmount();
  });

  test('a screen under another one is silent', async () => {
    const screen = mount({ source: 'rain' });
    await passes(0);
    await passes(1300);
    jest.mocked(useIsFocused).mockReturnValue(false);
    // The mocked focus tells nobody that it changed, so the hook has to be rendered again to see
    // it.
    screen.rerender({ source: 'rain' });
    await passes(700);
    expect(heard()).toEqual([]);
    jest.mocked(useIsFocused).mockReturnValue(true);
    screen.rerender({ source: 'rain' });
    await passes(0);
    await passes(1300);
    expect(volumes()).toEqual([0.6]);
    screen.unmount();
  });

  // Here the audio clock is moved on. The fade of 1000 ms begins at 5000, so at 5500 half of 0.6
  // is left, and at 6100 nothing.
  test('end at their time without the help of any script', async () => {
    const screen = mount({ source: 'rain' });
    await passes(0);
    const keepOn = endBedsAt(Date.now() + 5000, 1000);
    await audioPasses(4990);
    expect(volumes()).toEqual([0.6]);
    await audioPasses(510);
    expect(volumes()).toEqual([0.3]);
    await audioPasses(600);
    expect(volumes()).toEqual([0]);
    // Calls off the end, which would otherwise be handed to the beds of later tests.
    keepOn();
    screen.unmount();
  });

  test('end at their time, whatever becomes of the volume meanwhile', async () => {
    const screen = mount({ source: 'rain' });
    await passes(0);
    await passes(1300);
    const keepOn = endBedsAt(Date.now() + 1000, 2000);
    await passes(2000);
    expect(volumes()).toEqual([0.3]);
    screen.rerender({ source: 'rain', volume: 1 });
    await passes(500);
    // A quarter of the fade is left: 0.6 × 0.25. The new volume of 1 does not lift a bed that is
    // already ending, or this would be 0.25.
    expect(volumes()).toEqual([0.15]);
    await passes(600);
    screen.rerender({ source: 'rain', volume: 0.5 });
    await passes(1000);
    expect(volumes()).toEqual([0]);
    keepOn();
    await passes(5);
    expect(volumes()).toEqual([0]); // not with a jump, which would click
    await passes(500);
    // With the end called off, the bed glides to the volume asked for last.
    expect(volumes()).toEqual([0.5]);
    screen.unmount();
  });
});
