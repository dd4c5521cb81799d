import { useEffect, useMemo } from 'react';
import type { AudioBuffer, AudioBufferSourceNode, GainNode } from 'react-native-audio-api';
import { clamp } from '@/kit/numbers/random';
import { holdSound } from '@/kit/sound/decoded';
import { SOUND_SOURCES } from '@/kit/sound/files';
import { soundingGraph } from '@/kit/sound/sound';
import type { OpenGame } from '../../open';

const SOFT = 0.04;
const STOPS_MS = 120;

/**
 * A motor, or whatever else turns: `turn(speed, loudness)` says how fast it goes, as a share of its recording, and it sounds as high. Its
 * file has to repeat without a seam. It is silent a moment after the last word, and at a speed of 0.
 */
export function useTurning(name: string, { host }: Pick<OpenGame, 'host'>) {
  const sound = useMemo(() => {
    let buffer: AudioBuffer | undefined;
    let now: { source: AudioBufferSourceNode; gain: GainNode } | undefined;
    let timer: ReturnType<typeof setTimeout> | undefined;

    const stop = () => {
      clearTimeout(timer);
      if (!now) return;
      const { source, gain } = now;
      now = undefined;
      const at = gain.context.currentTime;
      gain.gain.cancelAndHoldAtTime(at);
      gain.gain.linearRampToValueAtTime(0, at + SOFT);
      source.stop(at + SOFT);
    };
    const start = () => {
      const context = soundingGraph();
      if (!context || !buffer) return;
      const gain = context.createGain();
      gain.gain.setValueAtTime(0, context.currentTime);
      gain.connect(context.destination);
      const source = context.createBufferSource();
      source.buffer = buffer;
      source.loop = true;
      source.connect(gain);
      source.start();
      now = { source, gain };
    };
    return {
      open() {
        const file = SOUND_SOURCES[name];
        if (file === undefined) return;
        const letGo = holdSound(file, (decoded) => {
          buffer = decoded;
        });
        return () => {
          stop();
          letGo();
        };
      },
      turn(speed: number, loudness: number) {
        if (speed <= 0 || !host.sound) return stop();
        if (!now) start();
        if (!now) return;
        const at = now.gain.context.currentTime;
        now.source.playbackRate.setTargetAtTime(clamp(speed, 0.25, 3), at, SOFT);
        now.gain.gain.setTargetAtTime(host.volume * loudness, at, SOFT);
        clearTimeout(timer);
        timer = setTimeout(stop, STOPS_MS);
      },
    };
  }, [name, host]);
  useEffect(() => sound.open(), [sound]);
  return sound.turn;
}
