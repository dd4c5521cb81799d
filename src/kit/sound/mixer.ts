/*
 * Keeps the user's mix of ambient layers in a persisted store and makes the running loops follow
 * it. The actions never touch a loop: the subscription at the end compares the new state with the
 * one before and hands it to `sync`, which starts loops, moves their volume or fades them out
 * until `live` matches what is wanted. The sleep timer ends the sound in two ways: `callAt` clears
 * `playing` in the store, and the loops in `live` get the same end on the audio clock.
 */
import { musicSounds } from '@/generated/sounds';
import { audio } from '@/platform/audio';
import { onForegroundChange } from '@/platform/foreground';
import { eachLike } from '../memory/likeness';
import { createPersisted } from '../memory/persisted';
import { callAt } from './audioClock';
import { AMBIENT, type SoundFile } from './files';
import { createLoop, fadeVolume, type Loop } from './sound';

/** Ambient id to volume, in the order in which the layers were added. */
export type Mix = Record<string, number>;
export type SavedMix = { name: string; layers: Mix };
export type PresetMix = { name: string; icon: string; layers: Mix };

export type MixerState = {
  layers: Mix;
  /**
   * The actions keep this false while `layers` is empty.
   */
  playing: boolean;
  master: number;
  music: number;
  /**
   * Epoch milliseconds; null without a timer.
   */
  timerEndsAt: number | null;
  savedMixes: SavedMix[];
};

type MixerActions = {
  toggleLayer(id: string): void;
  setLayerVolume(id: string, volume: number): void;
  setMix(mix: Mix): void;
  setMaster(volume: number): void;
  setMusic(volume: number): void;
  play(): void;
  pause(): void;
  clear(): void;
  setTimer(minutes: number | null): void;
  saveMix(name: string): void;
  deleteMix(name: string): void;
};

export const PRESET_MIXES: PresetMix[] = [
  { name: 'Rainy Cabin', icon: 'home-variant-outline', layers: { 'rain-roof': 0.7, fire: 0.5, clock: 0.15 } },
  { name: 'Beach Dusk', icon: 'beach', layers: { ocean: 0.8, wind: 0.2, 'wind-chimes': 0.15 } },
  { name: 'Deep Forest', icon: 'pine-tree', layers: { 'forest-birds': 0.6, stream: 0.4, wind: 0.2 } },
  { name: 'Summer Night', icon: 'weather-night', layers: { 'night-crickets': 0.6, stream: 0.25, wind: 0.15 } },
  { name: 'Storm Watch', icon: 'weather-lightning-rainy', layers: { thunderstorm: 0.8, 'rain-roof': 0.3 } },
  { name: 'Focus Flow', icon: 'head-lightbulb-outline', layers: { 'brown-noise': 0.5, 'binaural-alpha': 0.35 } },
  { name: 'Gamma Focus', icon: 'brain', layers: { 'binaural-gamma': 0.35, 'brown-noise': 0.35, stream: 0.15 } },
  { name: 'Theta Drift', icon: 'meditation', layers: { 'binaural-theta': 0.35, 'singing-bowl-drone': 0.3, 'pink-noise': 0.2 } },
  { name: 'Sleep Drift', icon: 'sleep', layers: { 'pink-noise': 0.35, 'binaural-delta': 0.3, 'space-drone': 0.3 } },
  { name: 'Temple', icon: 'meditation', layers: { 'singing-bowl-drone': 0.6, om: 0.35, 'wind-chimes': 0.15 } },
  { name: 'Cozy Cat', icon: 'cat', layers: { 'cat-purr': 0.7, fire: 0.35, rain: 0.25 } },
  { name: 'Snow Day', icon: 'snowflake', layers: { 'snow-wind': 0.6, fire: 0.45 } },
  { name: 'Ocean Floor', icon: 'jellyfish-outline', layers: { underwater: 0.7, 'space-drone': 0.25 } },
  { name: 'Baby Calm', icon: 'baby-face-outline', layers: { heartbeat: 0.6, 'white-noise': 0.3 } },
];

/** Tracks that play along with a layer, at their own volume. */
export const BEAT_MUSIC: Partial<Record<string, SoundFile>> = { 'binaural-memory': musicSounds.thunderbird };

const NEW_LAYER_VOLUME = 0.6;
/** Milliseconds. */
const FADE_TO = 400;
const FADE_OUT = 500;

const isEmpty = (mix: Mix) => Object.keys(mix).length === 0;

/**
 * Asks for the key, not the volume, so a layer turned down to 0 still counts as present and is
 * taken out. With 'rain', { fire: 0.5 } becomes { fire: 0.5, rain: 0.6 }, and a second call gives
 * { fire: 0.5 } again.
 */
function toggled(layers: Mix, id: string): Mix {
  if (!Object.hasOwn(layers, id)) return { ...layers, [id]: NEW_LAYER_VOLUME };
  const { [id]: _, ...others } = layers;
  return others;
}

let cancelTimer = () => {};

const ITEMS = { layers: 0, savedMixes: { name: '', layers: eachLike(0) } };

export const useMixer = createPersisted<MixerState & MixerActions>('mixer', ['layers', 'master', 'music', 'savedMixes'], ITEMS, (set) => {
  // Toggling a layer or choosing a mix also starts a paused mixer, as long as a layer is left;
  // taking out the last one stops it.
  const mix = (layers: Mix) => ({ layers, playing: !isEmpty(layers) });
  return {
    layers: {},
    playing: false,
    master: 0.8,
    music: 1,
    timerEndsAt: null,
    savedMixes: [],

    toggleLayer: (id) => set((s) => mix(toggled(s.layers, id))),
    setLayerVolume: (id, volume) => set((s) => ({ layers: { ...s.layers, [id]: volume } })),
    // The copy keeps presets and saved mixes apart from the state, and as a new object it counts
    // as a change in the subscription.
    setMix: (layers) => set(mix({ ...layers })),
    setMaster: (master) => set({ master }),
    setMusic: (music) => set({ music }),
    play: () => set((s) => ({ playing: !isEmpty(s.layers) })),
    pause: () => set({ playing: false }),
    clear: () => set(mix({})),

    setTimer(minutes) {
      // The old timer goes first, or it would stop the sound in the middle of the new one.
      cancelTimer();
      cancelTimer = () => {};
      if (minutes === null) return set({ timerEndsAt: null });
      const timerEndsAt = Date.now() + minutes * 60_000;
      set({ timerEndsAt });
      // Both fields change in one write, so the subscription runs once, with the loops already out
      // of `live` when the end is called off.
      cancelTimer = callAt(timerEndsAt, () => set({ playing: false, timerEndsAt: null }));
    },

    // The newest stands first, and a name occurs once: saving 'A' over [B, A] gives [A, B].
    saveMix: (name) =>
      set((s) => ({ savedMixes: [{ name, layers: { ...s.layers } }, ...s.savedMixes.filter((saved) => saved.name !== name)] })),
    deleteMix: (name) => set((s) => ({ savedMixes: s.savedMixes.filter((saved) => saved.name !== name) })),
  };
});

// The sound follows the store, whoever writes it.

const live = new Map<string, Loop>();

type Wanted = { key: string; source: string | SoundFile; volume: number };

/**
 * A layer with a track gives two loops. { 'binaural-memory': 0.5 } with `music` at 1 gives that id
 * at 0.5 and 'music:binaural-memory' at 1; the layer's own volume does not touch the track.
 */
function wantedLoops({ layers, playing, music }: MixerState): Wanted[] {
  if (!playing) return [];
  return Object.entries(layers).flatMap(([id, volume]) => {
    const track = Object.hasOwn(BEAT_MUSIC, id) ? BEAT_MUSIC[id] : undefined;
    const layer = { key: id, source: id, volume };
    return track === undefined ? [layer] : [layer, { key: `music:${id}`, source: track, volume: music }];
  });
}

function sync(state: MixerState) {
  const wanted = wantedLoops(state);
  for (const [key, loop] of live) {
    if (wanted.some((other) => other.key === key)) continue;
    // Out of the map before the fade is over: a layer switched on again meanwhile gets a loop of
    // its own, and the old one still releases itself.
    live.delete(key);
    fadeVolume(loop, 0, FADE_OUT, () => loop.release());
  }
  for (const { key, source, volume } of wanted) {
    let loop = live.get(key);
    if (!loop) {
      loop = createLoop(source);
      // An id without a sound is passed over, and the other layers play on.
      if (!loop) continue;
      loop.volume = 0;
      // The timer may have been set before this loop existed, so it takes over the end here.
      loop.endAt(state.timerEndsAt, FADE_OUT);
      loop.play();
      live.set(key, loop);
    }
    // New and running loops alike glide from where they are: a layer at 0.5 under a master of 0.8
    // goes to 0.4.
    loop.fade(volume * state.master, FADE_TO);
  }
}

/** Puts the end on the audio clock beforehand: a locked phone may run the script late. */
function scheduleEnd() {
  for (const loop of live.values()) loop.endAt(useMixer.getState().timerEndsAt, FADE_OUT);
}

onForegroundChange((state) => state === 'active' && scheduleEnd()); // the phone's clock may have been set

/** What the lock screen says. */
const title = (layers: Mix) =>
  AMBIENT.filter(({ id }) => Object.hasOwn(layers, id))
    .map(({ label }) => label)
    .join(' · ') || 'Sleep sounds';

useMixer.subscribe((state, before) => {
  if (state.layers !== before.layers || state.playing !== before.playing || state.master !== before.master || state.music !== before.music)
    sync(state);
  // After `sync`, so that loops just sent away are no longer in `live` and keep their fade when
  // the end becomes null.
  if (state.timerEndsAt !== before.timerEndsAt) scheduleEnd();
  if (live.size > 0) audio.playOn('mix', title(state.layers), state.pause);
  else audio.playOn('mix');
});
