import { useIsFocused } from 'expo-router';
import { useEffect, useRef } from 'react';
import type { AudioBuffer, AudioBufferSourceNode, AudioContext } from 'react-native-audio-api';
import { audio } from '@/platform/audio';
import { onForegroundChange } from '@/platform/foreground';
import { useSettings } from '../memory/settings';
import { clamp } from '../numbers/random';
import { createGate, type Gate } from '../touch/gate';
import { afterAudio } from './audioClock';
import { holdSound } from './decoded';
import { ambientFile, SOUND_SOURCES, type SoundFile } from './files';
import { Loop } from './loop';

export type { Loop };

/** `volume` and `rate` are factors. */
export type PlayOptions = { volume?: number; rate?: number };

/** How many of the same sound may overlap. */
const VOICES = 4;
/** How many sounds that no screen declared stay in memory. */
const KEPT = 8;
/** Milliseconds between two starts of one sound: a fast finger must not pile it up. */
const EFFECT_GAP = 85;
const NOTE_GAP = 40;

const FADE_IN = 1200;
const GLIDE = 250;
const FADE_OUT = 600;

type Voice = { source: AudioBufferSourceNode; endsAt: number };

/** One sound in memory, with what of it can be heard. */
type Pool = { sound?: AudioBuffer; letGo: () => void; voices: Voice[]; next: number; asked?: PlayOptions };

const pools = new Map<string, Pool>();
const gates = new Map<string, Gate>();
/** How many screens have declared a sound. */
const declared = new Map<string, number>();

let backgroundAllowed = false;
let pausedForBackground = false;
const beds = new Set<Loop>();
let bedsEnd: { at: number; ms: number } | undefined;

/** Makes the audio graph, so that the first sound does not have to wait for it. */
export function initAudio() {
  audio.context();
}

// Effects and notes

const isNote = (name: string) => /-\d+$/.test(name);

function passes(name: string) {
  const gate = gates.get(name) ?? createGate();
  gates.set(name, gate);
  return gate.pass(isNote(name) ? NOTE_GAP : EFFECT_GAP);
}

function openPool(name: string, file: SoundFile) {
  const pool: Pool = { letGo: () => {}, voices: [], next: 0 };
  pools.set(name, pool);
  pool.letGo = holdSound(file, (sound) => {
    pool.sound = sound;
    if (pool.asked) strike(name, pool, pool.asked);
  });
  return pool;
}

function strike(name: string, pool: Pool, { volume = 1, rate = 1 }: PlayOptions) {
  const context = audio.context();
  if (!context || !pool.sound) return;
  const now = context.currentTime;
  const free = pool.voices.findIndex(({ endsAt }) => endsAt <= now);
  const voice = free >= 0 ? free : pool.voices.length < VOICES ? pool.voices.length : pool.next++ % VOICES;
  pool.voices[voice]?.source.stop();

  const speed = clamp(rate * (isNote(name) ? 1 : 0.96 + 0.08 * Math.random()), 0.25, 4); // repeats must not sound mechanical
  const gain = context.createGain();
  gain.gain.value = clamp(volume * useSettings.getState().sfxVolume, 0, 1);
  gain.connect(context.destination);
  const source = context.createBufferSource();
  source.buffer = pool.sound;
  source.playbackRate.value = speed;
  source.connect(gain);
  source.start();
  pool.voices[voice] = { source, endsAt: now + pool.sound.duration / speed };
}

/** Lets go of the sounds unheard for longest among those that no screen declared. */
function tidy(context: AudioContext) {
  const spare = [...pools].filter(
    ([name, { voices }]) => !declared.get(name) && voices.every(({ endsAt }) => endsAt <= context.currentTime),
  );
  releaseSounds(spare.slice(0, Math.max(0, spare.length - KEPT)).map(([name]) => name));
}

/** The audio graph, awake, if the user wants sound and a sound that starts now would be heard. */
export function soundingGraph() {
  if (!useSettings.getState().sound || pausedForBackground) return;
  const context = audio.context();
  if (!context || !audio.awake()) return;
  if (context.state === 'suspended') context.resume().catch(() => {});
  return context;
}

/** Plays an effect or a note, if the user wants sound. Unknown names are silent. */
export function playSound(name: string, options: PlayOptions = {}) {
  const file = SOUND_SOURCES[name];
  const context = file !== undefined && soundingGraph();
  if (!context || !passes(name)) return;

  const pool = pools.get(name) ?? openPool(name, file);
  pools.delete(name);
  pools.set(name, pool); // the latest heard stands last
  if (pool.sound) strike(name, pool, options);
  else pool.asked = options; // once, however often it was asked for
  tidy(context);
}

export const playNote = (instrument: string, index: number, options?: PlayOptions) => playSound(`${instrument}-${index}`, options);

export function preloadSounds(names: readonly string[]) {
  if (!audio.context()) return;
  for (const name of names) {
    const file = SOUND_SOURCES[name];
    if (file !== undefined && !pools.has(name)) openPool(name, file);
  }
}

/** Ends the named sounds, or all, and frees their memory. */
export function releaseSounds(names: readonly string[] = [...pools.keys()]) {
  for (const name of names) {
    const pool = pools.get(name);
    if (!pool) continue;
    for (const { source } of pool.voices) source.stop();
    pool.letGo();
    pools.delete(name);
  }
}

/** Holds sounds ready while the screen is open, so that they start at the touch. */
export function useSounds(names: readonly string[]) {
  const list = names.join('|');
  useEffect(() => {
    const wanted = list.split('|');
    for (const name of wanted) declared.set(name, (declared.get(name) ?? 0) + 1);
    preloadSounds(wanted);
    return () => {
      for (const name of wanted) declared.set(name, (declared.get(name) ?? 1) - 1);
      // Screens are mounted twice in a row: what the second mount declares again is kept.
      queueMicrotask(() => releaseSounds(wanted.filter((name) => !declared.get(name))));
    };
  }, [list]);
}

// Loops

/** A silent loop of an ambient sound or a file. Nothing if there is no such sound. */
export function createLoop(source: string | SoundFile): Loop | undefined {
  const file = ambientFile(source);
  const context = audio.context();
  return file !== undefined && context ? new Loop(context, file) : undefined;
}

/** Fades a loop on the audio clock, which runs on while the phone is locked; returns the way to stop it. */
export function fadeVolume(loop: Loop, target: number, ms: number, done?: () => void) {
  loop.fade(target, Math.max(50, ms));
  const forget = done && afterAudio(loop.fadeLeft, done);
  return () => {
    forget?.();
    loop.fade(loop.volume, 0);
  };
}

// Beds: the ambient loops under a screen

/** A sleep scene plays on behind a dark screen; all others fall silent when the app is left. */
function updatePlayOn() {
  if (backgroundAllowed && beds.size > 0) audio.playOn('scene', 'Sleep sounds');
  else audio.playOn('scene');
}

/** Whether the open mini-app may be heard in the background. It counts at the next change between foreground and background. */
export function setBackgroundAudio(allowed: boolean) {
  backgroundAllowed = allowed;
  updatePlayOn();
}

/**
 * Lets every bed fade away from a time of day on (epoch milliseconds), also while the phone is locked, where a
 * screen's own timer stands still. Returns the way to call it off.
 */
export function endBedsAt(at: number, ms = FADE_OUT) {
  const end = { at, ms };
  bedsEnd = end;
  for (const bed of beds) bed.endAt(at, ms);
  return () => {
    if (bedsEnd !== end) return;
    bedsEnd = undefined;
    for (const bed of beds) bed.endAt(null, ms);
  };
}

/** Starts an ambient loop that belongs to a screen. Nothing if there is no such sound. */
function layBed(source: string | SoundFile, volume: number) {
  const loop = createLoop(source);
  if (!loop) return;
  beds.add(loop);
  updatePlayOn();
  loop.volume = 0;
  if (bedsEnd) loop.endAt(bedsEnd.at, bedsEnd.ms);
  if (!pausedForBackground) loop.play();
  loop.fade(volume, FADE_IN);
  return {
    /** A change while the bed still fades in arrives together with it. */
    setVolume: (next: number) => loop.fade(next, Math.max(GLIDE, loop.fadeLeft)),
    end() {
      beds.delete(loop);
      updatePlayOn();
      fadeVolume(loop, 0, FADE_OUT, () => loop.release());
    },
  };
}

/**
 * Loops an ambient sound under the screen, if the user wants sound: fades it in, follows the volume, fades it out. Silent
 * while another screen lies over this one.
 */
export function useAmbient(source?: string | SoundFile | null, volume = 0.6) {
  const wanted = useSettings((s) => s.sound);
  const on = useIsFocused() && wanted;
  const bed = useRef<ReturnType<typeof layBed>>(undefined);
  const latest = useRef(volume);

  useEffect(() => {
    latest.current = volume;
    bed.current?.setVolume(volume);
  }, [volume]);

  useEffect(() => {
    if (!source || !on) return;
    bed.current = layBed(source, latest.current);
    return () => {
      bed.current?.end();
      bed.current = undefined;
    };
  }, [source, on]);
}

onForegroundChange((state) => {
  if (state === 'background' && !backgroundAllowed) {
    pausedForBackground = true;
    for (const bed of beds) bed.pause();
  }
  if (state === 'active' && pausedForBackground) {
    pausedForBackground = false;
    for (const bed of beds) bed.play();
  }
});
