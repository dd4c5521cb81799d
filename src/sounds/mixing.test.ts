import { useMixer } from '@/kit';
import type { Mix } from '@/kit/sound/mixer';
import { dragVolume, pickBeat, setSound, tapMix, toggleSound } from './mixing';

const SIX = { rain: 0.1, fire: 0.2, ocean: 0.3, wind: 0.4, om: 0.5, fan: 0.6 };

const mixed = (layers: Mix, playing = true) => useMixer.setState({ layers, playing });
const layers = () => useMixer.getState().layers;
const playing = () => useMixer.getState().playing;

test('two quick taps cannot pass the limit of six', () => {
  const { fan: _, ...five } = SIX;
  mixed(five);
  expect([toggleSound('stream'), toggleSound('clock')]).toEqual([true, false]);
  expect(Object.keys(layers())).toEqual([...Object.keys(five), 'stream']);
  setSound('clock', 0.5);
  expect(layers()).not.toHaveProperty('clock');
});

test.each<{ when: string; mix: Mix; was: boolean; after: boolean }>([
  { when: 'playing', mix: { rain: 1, fire: 1 }, was: true, after: true },
  { when: 'paused', mix: { rain: 1, fire: 1 }, was: false, after: false },
  { when: 'the last', mix: { rain: 1 }, was: true, after: false },
])('a sound taken out while $when leaves it playing: $after', ({ mix, was, after }) => {
  mixed(mix, was);
  toggleSound('rain');
  expect(layers()).not.toHaveProperty('rain');
  expect(playing()).toBe(after);
});

test.each([
  { mix: SIX, beat: 'binaural-delta', result: { rain: 0.1, fire: 0.2, ocean: 0.3, wind: 0.4, om: 0.5, 'binaural-delta': 0.5 } },
  { mix: { 'binaural-delta': 0.8, rain: 0.1 }, beat: 'binaural-memory', result: { rain: 0.1, 'binaural-memory': 0.25 } },
  { mix: { 'binaural-delta': 0.8, rain: 0.1 }, beat: 'binaural-delta', result: { rain: 0.1, 'binaural-delta': 0.8 } },
])('$beat takes the place of other beats, last in the mix', ({ mix, beat, result }) => {
  mixed(mix, false);
  pickBeat(beat);
  expect(Object.entries(layers())).toEqual(Object.entries(result));
  expect(playing()).toBe(true);
});

test('a preset pauses and resumes until the mix has become another', () => {
  const preset = { rain: 0.5, fire: 0.3 };
  mixed({});
  tapMix(preset);
  expect([playing(), layers()]).toEqual([true, preset]);
  tapMix(preset);
  expect(playing()).toBe(false);
  dragVolume('rain', 0.6, true);
  tapMix(preset);
  expect([playing(), layers()]).toEqual([true, preset]);
});

test('a saved mix brings its first six known sounds', () => {
  tapMix({ gone: 1, ...SIX, clock: 1 });
  expect(layers()).toEqual(SIX);
});

test('a slider let go after its sound was taken out does not bring it back', () => {
  mixed({ rain: 0.5, fire: 0.3 });
  dragVolume('rain', 0.9, true);
  toggleSound('rain');
  dragVolume('rain', 0.7, true);
  expect(layers()).toEqual({ fire: 0.3 });
});
