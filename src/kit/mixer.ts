/*
 * Holds the state of the sound mixer in a store: layers with their volumes, two overall volumes, a
 * timer's end and saved mixes. `resetStores` calls `setTimer(null)` and then puts the first state
 * back.
 */
import { createPersisted } from './persisted';

/** Ambient id to volume, in the order in which the layers were added. */
export type Mix = Record<string, number>;
export type SavedMix = { name: string; layers: Mix };
export type PresetMix = { name: string; icon: string; layers: Mix };

export type MixerState = {
  layers: Mix;
  playing: boolean;
  master: number;
  music: number;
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

export const PRESET_MIXES: PresetMix[] = [];
/**
 * An id may have no entry, and `Partial` makes a reader deal with the undefined that such a lookup
 * gives.
 */
export const BEAT_MUSIC: Partial<Record<string, number>> = {};

/**
 * `playing` and `timerEndsAt` stay out of the list of fields to save.
 */
export const useMixer = createPersisted<MixerState & MixerActions>('mixer', ['layers', 'master', 'music', 'savedMixes'], () => ({
  layers: {},
  playing: false,
  master: 0.8,
  music: 1,
  timerEndsAt: null,
  savedMixes: [],
  toggleLayer() {},
  setLayerVolume() {},
  setMix() {},
  setMaster() {},
  setMusic() {},
  play() {},
  pause() {},
  clear() {},
  setTimer() {},
  saveMix() {},
  deleteMix() {},
}));
