import { BEAT_MUSIC, haptics, playSound, useMixer } from '@/kit';
import { isBeat, jitter, layerIds, MAX_LAYERS, sameMix, throttled } from '@/kit/sound/mix';
import type { Mix } from '@/kit/sound/mixer';
import { confirm } from '@/platform/dialogs';

/** What can be done to the mix. Each reads the store when it runs, so that quick taps build on one another. */

/** What it plays when a sound comes and goes. */
export const TOGGLE_SOUNDS = ['toggle-on', 'toggle-off'];
const on = () => playSound('toggle-on', { volume: 0.25, rate: jitter() });
const off = () => playSound('toggle-off', { volume: 0.25 });

const DEFAULT_BEAT_VOLUME = 0.5;
/** Under its music. */
const MUSIC_BEAT_VOLUME = 0.25;

const pick = (mix: Mix, ids: string[]): Mix => Object.fromEntries(ids.map((id) => [id, mix[id]]));

const without = (mix: Mix, id: string) =>
  pick(
    mix,
    Object.keys(mix).filter((other) => other !== id),
  );

const isFull = (mix: Mix) => layerIds(mix).length >= MAX_LAYERS;

// A press that may be refused has its feel from here: a tick of the button itself would swallow the warning.

/** Adds a sound or takes it out. False, and nothing done, if the mix is full. */
export function toggleSound(id: string) {
  const { layers, playing, toggleLayer } = useMixer.getState();
  if (Object.hasOwn(layers, id)) {
    haptics.soft();
    const left = without(layers, id);
    useMixer.setState({ layers: left, playing: playing && layerIds(left).length > 0 });
    off();
    return true;
  }
  if (isFull(layers)) {
    haptics.warning();
    return false;
  }
  haptics.light();
  toggleLayer(id);
  on();
  return true;
}

/** Plays a beat in place of any other, last in the mix. Sounds beyond the fifth make room. */
export function pickBeat(beat: string) {
  const { layers, setMix } = useMixer.getState();
  const kept = layerIds(layers)
    .filter((id) => !isBeat(id))
    .slice(0, MAX_LAYERS - 1);
  const fresh = beat in BEAT_MUSIC ? MUSIC_BEAT_VOLUME : DEFAULT_BEAT_VOLUME;
  setMix({ ...pick(layers, kept), [beat]: layers[beat] ?? fresh });
  on();
}

/** Plays a preset or a saved mix; the one that is on pauses and resumes. */
export function tapMix(mix: Mix) {
  if (sameMix(mix, useMixer.getState().layers)) togglePlaying();
  else playMix(mix);
  haptics.medium();
}

export const playMix = (mix: Mix) => useMixer.getState().setMix(pick(mix, layerIds(mix).slice(0, MAX_LAYERS)));

export function togglePlaying() {
  const { playing, pause, play } = useMixer.getState();
  if (playing) pause();
  else play();
}

/** Gives a sound a volume and plays. False, and nothing done, if it is not in the mix and the mix is full. */
export function setSound(id: string, volume: number) {
  const { layers } = useMixer.getState();
  if (!Object.hasOwn(layers, id) && isFull(layers)) {
    haptics.warning();
    return false;
  }
  useMixer.setState({ layers: { ...layers, [id]: volume }, playing: true });
  return true;
}

/** The switch beside a beat: adds a sound at the volume, or takes it out and leaves the rest as it is. */
export function switchSound(id: string, volume: number) {
  const { layers } = useMixer.getState();
  if (Object.hasOwn(layers, id)) useMixer.setState({ layers: without(layers, id) });
  else if (!setSound(id, volume)) return;
  haptics.light();
}

/** Follows a slider: not at every step, but always to where it is let go. A sound taken out meanwhile stays out. */
export function dragVolume(id: string, volume: number, final: boolean) {
  const write = () => {
    const { layers, setLayerVolume } = useMixer.getState();
    if (Object.hasOwn(layers, id)) setLayerVolume(id, volume);
  };
  throttled(id, write, final);
}

/** Deletes a saved mix if the user means it; whether it was deleted. */
export async function askToDelete(name: string) {
  const sure = await confirm({
    title: `Delete “${name}”?`,
    message: 'This saved mix will be removed.',
    yes: 'Delete',
    destructive: true,
  });
  if (sure) useMixer.getState().deleteMix(name);
  return sure;
}
