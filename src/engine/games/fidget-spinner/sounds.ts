import { useEffect, useMemo } from 'react';
import type { AudioBuffer, AudioBufferSourceNode, GainNode } from 'react-native-audio-api';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { holdSound } from '@/kit/sound/decoded';
import { SOUND_SOURCES } from '@/kit/sound/files';
import { soundingGraph } from '@/kit/sound/sound';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { SpinnerEvent } from './spinners';

/** Each hums a note of its own against the recorded C: C, E, G, C, E. */
const NOTES = [1, 1.26, 1.498, 2, 2.52];
/** The same as chimes, for the petals. */
const CHIMES = [0, 2, 3, 5, 7];
const SWISHES = variants('spinner-swish', 3);
export const SPINNER_SOUNDS = [...SWISHES, 'disc-clack-1', 'tick', 'whoosh', 'bee-hum', ...variants('chime', CHIMES)];

/** How loud one of them is at most: five are a chord, not a storm. */
const LOUD = 0.3;
/** Seconds in which a hum follows, and after which it ends when nothing more is heard of it. */
const FOLLOWS = 0.09;
const FORGOTTEN_MS = 320;

/**
 * The hum of up to five bearings. Fast, each holds its note; as it slows down the note sinks, and falls silent where one hears the arms one
 * by one.
 */
function useHum({ host }: OpenGame) {
  const hum = useMemo(() => {
    let sound: AudioBuffer | undefined;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const voices: ({ source: AudioBufferSourceNode; gain: GainNode } | undefined)[] = [];
    const silence = () => {
      clearTimeout(timer);
      for (const voice of voices.splice(0)) {
        if (!voice) continue;
        const now = voice.gain.context.currentTime;
        voice.gain.gain.setTargetAtTime(0, now, 0.05);
        voice.source.stop(now + 0.3);
      }
    };
    const voiceOf = (index: number) => {
      const context = soundingGraph();
      if (!context || !sound) return;
      const gain = context.createGain();
      gain.gain.value = 0;
      gain.connect(context.destination);
      const source = context.createBufferSource();
      source.buffer = sound;
      source.loop = true;
      source.connect(gain);
      source.start();
      voices[index] = { source, gain };
      return voices[index];
    };
    return {
      silence,
      open() {
        const file = SOUND_SOURCES['spinner-hum'];
        if (file === undefined) return;
        const letGo = holdSound(file, (decoded) => {
          sound = decoded;
        });
        return () => {
          silence();
          letGo();
        };
      },
      follow(speeds: readonly number[]) {
        if (!host.sound) return;
        speeds.forEach((speed, index) => {
          const loudness = smoothstep(5, 26, speed) * (0.55 + 0.45 * smoothstep(20, 70, speed));
          const voice = voices[index] ?? (loudness > 0 ? voiceOf(index) : undefined);
          if (!voice) return;
          const now = voice.gain.context.currentTime;
          voice.gain.gain.setTargetAtTime((host.volume * LOUD * loudness) / (1 + 0.25 * index), now, FOLLOWS);
          voice.source.playbackRate.setTargetAtTime(NOTES[index] * (0.5 + 0.5 * smoothstep(2, 24, speed) + 0.0006 * speed), now, FOLLOWS);
        });
        clearTimeout(timer);
        timer = setTimeout(silence, FORGOTTEN_MS);
      },
    };
  }, [host]);
  useEffect(() => hum.open(), [hum]);
  return hum;
}

export function useSpinnerSounds(game: OpenGame, { play, note, feel }: Pick<Tell, 'play' | 'note' | 'feel'>, paused: boolean) {
  const hum = useHum(game);
  const rub = useHandSound('spinner-rub', game);
  useEffect(() => {
    if (paused) hum.silence();
  }, [paused, hum]);

  return (event: SpinnerEvent) => {
    switch (event.what) {
      case 'runs':
        if (event.rub) rub(0.35);
        return hum.follow(event.speeds);
      case 'winds':
        play('tick', { volume: 0.3, rate: 1.25 });
        return feel('selection');
      case 'swish': {
        // Air under an arm: the slower, the softer; at the very end one hears the bearing tick instead.
        const { spinner, speed } = event;
        if (speed < 2.4) return play('tick', { volume: 0.1, rate: 1.1 + 0.12 * spinner });
        const name = another(SWISHES);
        return play(name, { volume: clamp(0.022 * speed, 0.05, 0.32), rate: (0.8 + 0.02 * speed) * (1 + 0.12 * spinner) });
      }
      case 'touched':
        return feel(event.speed > 9 ? 'light' : 'selection');
      case 'flicked':
        play('whoosh', { volume: clamp(0.006 * event.speed, 0.04, 0.3), rate: 0.9 + 0.008 * event.speed });
        return feel(event.speed > 40 ? 'medium' : 'light');
      case 'rubs':
        return rub(clamp(0.012 * event.speed, 0.1, 0.6));
      case 'set':
        play('disc-clack-1', { volume: 0.45, rate: 1 + 0.1 * event.spinner });
        return feel('medium');
      case 'rest':
        return feel('soft');
      case 'petal':
        note('chime', CHIMES[event.spinner], { volume: 0.4 });
        return feel('selection');
      case 'opens':
        return note('chime', CHIMES[event.petal % CHIMES.length], { volume: 0.12 });
      case 'flower':
        return feel('success');
      case 'off':
        return play('whoosh', { volume: 0.3, rate: 0.55 });
      case 'down':
        play('disc-clack-1', { volume: 0.4, rate: 0.75 });
        return feel('medium');
      case 'flies':
        return play('bee-hum', { volume: 0.14, rate: 1.5 });
    }
  };
}
