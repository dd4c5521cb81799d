import { useEffect, useMemo } from 'react';
import type { AudioBuffer, AudioBufferSourceNode, GainNode } from 'react-native-audio-api';
import { clamp } from '@/kit/numbers/random';
import { holdSound } from '@/kit/sound/decoded';
import { SOUND_SOURCES } from '@/kit/sound/files';
import { playSound, soundingGraph, useSounds } from '@/kit/sound/sound';
import type { OpenGame } from '../../open';

/** An ear tells so many ticks a second apart. */
const SINGLE = 12;
/** Ticks a second in the recorded purr. */
const RECORDED = 24;
const SOFT = 0.04;
const STOPS_MS = 90;

/**
 * The sound of a ratchet: `run` at each frame in which teeth have passed, with their pace. Slow teeth tick one by one, fast ones run
 * together into a purr whose speed follows the hand. It is silent a moment after the last tooth.
 */
export function useRatchet({ host }: Pick<OpenGame, 'host'>) {
  useSounds(['tick']);
  const ratchet = useMemo(() => {
    let sound: AudioBuffer | undefined;
    let purr: { source: AudioBufferSourceNode; gain: GainNode } | undefined;
    let timer: ReturnType<typeof setTimeout> | undefined;

    const stop = () => {
      clearTimeout(timer);
      if (!purr) return;
      const { source, gain } = purr;
      purr = undefined;
      const now = gain.context.currentTime;
      gain.gain.cancelAndHoldAtTime(now);
      gain.gain.linearRampToValueAtTime(0, now + SOFT);
      source.stop(now + SOFT);
    };
    const start = (loudness: number) => {
      const context = soundingGraph();
      if (!context || !sound) return;
      const gain = context.createGain();
      gain.gain.setValueAtTime(0, context.currentTime);
      gain.gain.linearRampToValueAtTime(host.volume * loudness, context.currentTime + SOFT);
      gain.connect(context.destination);
      const source = context.createBufferSource();
      source.buffer = sound;
      source.loop = true;
      source.connect(gain);
      source.start();
      purr = { source, gain };
    };
    return {
      open() {
        const file = SOUND_SOURCES['ratchet-purr'];
        if (file === undefined) return;
        const letGo = holdSound(file, (decoded) => {
          sound = decoded;
        });
        return () => {
          stop();
          letGo();
        };
      },
      run(pace: number, loudness = 0.5) {
        if (!host.sound) return;
        if (pace <= SINGLE) {
          stop();
          return playSound('tick', { volume: loudness, rate: 0.9 + 0.02 * pace });
        }
        if (!purr) start(loudness);
        if (purr) purr.source.playbackRate.value = clamp(pace / RECORDED, 0.5, 2.4);
        clearTimeout(timer);
        timer = setTimeout(stop, STOPS_MS);
      },
    };
  }, [host]);
  useEffect(() => ratchet.open(), [ratchet]);
  return ratchet.run;
}
