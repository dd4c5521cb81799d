export type PlayOptions = { volume?: number; rate?: number };

/** A looping sound. Its owner starts, fades and releases it. */
export type Loop = {
  volume: number;
  readonly playing: boolean;
  play(): void;
  pause(): void;
  release(): void;
};

export function initAudio() {}
export function setBackgroundAudio(_allowed: boolean) {}
export function preloadSounds(_names: readonly string[]) {}
export function releaseSounds(_names?: readonly string[]) {}
export function playSound(_name: string, _options?: PlayOptions) {}
export const playNote = (instrument: string, index: number, options?: PlayOptions) => playSound(`${instrument}-${index}`, options);
export function useSounds(_names: readonly string[]) {}
/** Fades a loop on the audio clock; returns the way to stop it. */
export const fadeVolume = (_loop: Loop, _target: number, _ms: number, _done?: () => void) => () => {};
export const createLoop = (_source: string | number): Loop | undefined => undefined;
export function useAmbient(_source?: string | number | null, _volume = 0.6) {}
