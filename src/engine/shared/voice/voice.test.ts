import { useSettings } from '@/kit/memory/settings';
import { audio } from '@/platform/audio';
import { heard, passes, silence } from '../../../../tests/fakeAudio';
import { fiveNotes, pitchOf } from './notes';
import { TUNES } from './tunes';
import { Voice } from './Voice';
import { heardNote, isOver, takenUp, type Waiting, waitingTune } from './waiting';

jest.mock('@/platform/audio', () => require('../../../../tests/fakeAudio'));
jest.mock('expo-router', () => ({ useIsFocused: jest.fn(() => true) }));
jest.mock('expo-asset', () => ({ Asset: { loadAsync: async (file: unknown) => [{ uri: file }] } }));
jest.mock('@/platform/foreground', () => require('../../../../tests/fakeForeground'));

describe('a voice', () => {
  let voice: Voice;
  beforeEach(async () => {
    jest.useFakeTimers();
    useSettings.setState({ sound: true, sfxVolume: 1 });
    silence();
    voice = new Voice(audio.context() as NonNullable<ReturnType<typeof audio.context>>, 'kalimba');
    await passes(0);
  });
  afterEach(() => voice.release());

  test.each([
    { note: 'C4', semitones: 0 },
    { note: 'F4', semitones: 1 }, // has no recording: E4 is nearest
    { note: 'C3', semitones: -12 },
    { note: 'C7', semitones: 12 },
  ])('plays $note from the nearest recording, $semitones semitones away', ({ note, semitones }) => {
    voice.ring(pitchOf(note));
    expect(12 * Math.log2(heard()[0].rate)).toBeCloseTo(semitones);
  });

  test('lets notes ring together until they are damped, and the oldest of too many makes way', async () => {
    const first = voice.ring(pitchOf('C4'));
    voice.ring(pitchOf('C4'));
    voice.damp(first);
    await passes(200);
    expect(heard()).toHaveLength(1);
    for (let i = 0; i < 40; i++) voice.ring(pitchOf('D4'));
    await passes(200);
    expect(heard()).toHaveLength(24);
  });

  test('under a hand that brakes it all sounds an octave deeper, also what comes later, until it lets go', async () => {
    voice.ring(pitchOf('C4'));
    voice.turnAt(0.5, 0.1);
    await passes(1000);
    voice.ring(pitchOf('C5'));
    expect(heard().map(({ rate }) => rate)).toEqual([0.5, 0.5]);
    voice.turnAt(1, 0.1);
    expect(heard().map(({ rate }) => rate)).toEqual([1, 1]);
  });

  test('is silent where the user wants no sound', () => {
    useSettings.setState({ sound: false });
    expect(voice.ring(pitchOf('C4'))).toBeUndefined();
    expect(heard()).toEqual([]);
  });
});

test.each(TUNES)('$title needs no notes but the nine', ({ notes }) => {
  const nine = fiveNotes('C4', 9);
  expect(notes.filter((note) => !nine.includes(note))).toEqual([]);
});

test('a tune waits for its note, and begins its phrase again for who comes back', () => {
  const play = (waiting: Waiting, names: string) => names.split(' ').reduce((now, name) => heardNote(now, pitchOf(name)), waiting);
  const waiting = play({ tune: 0, at: 0 }, 'C4 E4 A4 D4 C4 E4');
  expect(waiting.at).toBe(4);
  expect(takenUp(waiting).at).toBe(3);
  expect(waitingTune(waiting).next).toBe(pitchOf('D4'));
  expect(isOver(play(waiting, 'D4 C4 C4 C4 C4 C4 D4 D4 D4 D4 E4 D4 C4'))).toBe(true);
});
