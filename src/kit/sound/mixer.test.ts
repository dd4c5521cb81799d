/*
 * Drives the mixer's store and listens to what comes out of a fake audio context. The tests act
 * through the store's actions or write its state directly, let time pass, then read the volumes
 * being heard. The store is shared by the whole file, so it is reset before each test. Expected
 * volumes are the layer's own times the master, which starts at 0.8.
 */
import { audioPasses, heard, passes, silence } from '../../../tests/fakeAudio';
import { go } from '../../../tests/fakeForeground';
import { type Mix, useMixer } from './mixer';

// Jest lifts these calls above the imports, so the factories have to require the fakes themselves.
// The mixer and the tests then share one fake.
jest.mock('@/platform/audio', () => require('../../../tests/fakeAudio'));
jest.mock('@/platform/foreground', () => require('../../../tests/fakeForeground'));
jest.mock('expo-asset', () => ({ Asset: { loadAsync: async (file: unknown) => [{ uri: file }] } }));

const mixer = () => useMixer.getState();
const volumes = () => heard().map(({ volume }) => volume);

beforeAll(() => {
  jest.useFakeTimers();
});
// The timer is called off by its own action before the state is replaced. The second that follows
// outlasts the fades of the test before.
beforeEach(async () => {
  mixer().setTimer(null);
  useMixer.setState(useMixer.getInitialState(), true);
  await passes(1000);
  silence();
});

const paused = (layers: Mix) => useMixer.setState({ layers, playing: false });

test.each([
  { does: 'a layer added to a paused mix starts it', act: () => mixer().toggleLayer('rain'), layers: ['fire', 'rain'], playing: true },
  { does: 'the last layer taken away ends it', act: () => mixer().toggleLayer('fire'), layers: [], playing: false },
  { does: 'a volume starts nothing', act: () => mixer().setLayerVolume('ocean', 0.4), layers: ['fire', 'ocean'], playing: false },
  { does: 'another mix plays at once', act: () => mixer().setMix({ om: 0.2 }), layers: ['om'], playing: true },
  { does: 'an empty mix does not', act: () => mixer().setMix({}), layers: [], playing: false },
])('$does', ({ act, layers, playing }) => {
  paused({ fire: 0.5 });
  act();
  expect(mixer()).toMatchObject({ playing });
  // The order counts as well: an added layer goes last.
  expect(Object.keys(mixer().layers)).toEqual(layers);
});

test('nothing to play does not play', () => {
  mixer().play();
  expect(mixer().playing).toBe(false);
});

test('a saved mix takes the place of its namesake, letter for letter', () => {
  paused({ fire: 0.5 });
  for (const name of ['Calm', 'Storm', 'Calm', 'calm']) mixer().saveMix(name);
  mixer().deleteMix('Storm');
  // The second Calm replaced the first, while calm is another name and stands in front as the
  // newer one.
  expect(mixer().savedMixes.map(({ name }) => name)).toEqual(['calm', 'Calm']);
});

describe('what is heard', () => {
  test('follows the store, whoever writes it', async () => {
    // Neither `nonsense` nor `constructor` has a sound, so a single volume is heard.
    useMixer.setState({ layers: { rain: 0.5, nonsense: 1, constructor: 1 }, playing: true });
    await passes(0);
    // Loop schedules 10 ms ahead, so 200 ms of the fade have run: half the way to 0.5 × 0.8 = 0.4.
    await passes(210);
    expect(volumes()).toEqual([0.2]);
    await passes(300);
    expect(volumes()).toEqual([0.4]);
    mixer().setMaster(0.4);
    await passes(420);
    expect(volumes()).toEqual([0.2]);
    mixer().pause();
    // Again 10 ms ahead, then 250 ms, half of the fade out from 0.2.
    await passes(260);
    expect(volumes()).toEqual([0.1]);
    await passes(300);
    expect(heard()).toEqual([]);
  });

  test('a layer put back while it fades plays anew', async () => {
    mixer().setMix({ rain: 1, fire: 1 });
    await passes(0);
    await passes(500);
    mixer().toggleLayer('rain');
    await passes(260);
    mixer().toggleLayer('rain');
    expect(volumes()).toEqual([0.4, 0.8]);
    await passes(500);
    // The old rain has faded away and a new one stands behind the fire. It comes back at 0.6 × 0.8
    // = 0.48, not at its earlier volume of 1.
    expect(volumes()).toEqual([0.8, 0.48]);
  });

  test('music goes along with its beat', async () => {
    mixer().setMix({ 'binaural-memory': 0.5 });
    mixer().setMusic(0.25);
    await passes(0);
    await passes(500);
    // The master applies to the music too: 0.25 × 0.8 = 0.2.
    expect(volumes()).toEqual([0.4, 0.2]);
    mixer().clear();
    await passes(600);
    expect(heard()).toEqual([]);
  });
});

describe('the sleep timer', () => {
  const playFor = async (minutes: number) => {
    mixer().setMix({ rain: 1 });
    mixer().setTimer(minutes);
    await passes(0);
  };

  test('fades the mix out in half a second while the phone is locked and no script timer runs', async () => {
    await playFor(15);
    await audioPasses(15 * 60_000 - 20);
    expect(volumes()).toEqual([0.8]);
    expect(mixer().playing).toBe(true);
    // From 20 ms before the end to 250 ms after it, the middle of the fade. The store has already
    // stopped while the sound is still on its way out.
    await audioPasses(270);
    expect(volumes()[0]).toBeCloseTo(0.4, 1);
    expect(mixer()).toMatchObject({ playing: false, timerEndsAt: null });
    await audioPasses(300);
    expect(heard()).toEqual([]);
  });

  test('ends also when the mix is paused', async () => {
    await playFor(15);
    mixer().pause();
    await passes(15 * 60_000);
    // The layers stay, so the mix can be played again.
    expect(mixer()).toMatchObject({ playing: false, timerEndsAt: null, layers: { rain: 1 } });
  });

  test('counts from the latest choice', async () => {
    await playFor(15);
    mixer().setTimer(30);
    // Past the first choice of 15 minutes but short of the 30 that replaced it.
    await passes(16 * 60_000);
    expect(mixer().playing).toBe(true);
    mixer().setTimer(null);
    await passes(60 * 60_000);
    expect(volumes()).toEqual([0.8]);
  });

  test('is checked on return, when neither clock has run', async () => {
    await playFor(15);
    // Moves the date without firing any timer, so the end can only come from the return to the
    // foreground.
    jest.setSystemTime(Date.now() + 20 * 60_000);
    go('active');
    expect(mixer()).toMatchObject({ playing: false, timerEndsAt: null });
  });
});
