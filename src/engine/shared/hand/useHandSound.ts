import { useEffect, useMemo } from 'react';
import { SOUND_SOURCES } from '@/kit/sound/files';
import { createLoop, fadeVolume, type Loop, soundingGraph } from '@/kit/sound/sound';
import type { OpenGame } from '../../open';

const FOLLOWS_MS = 110;
const STOPS_MS = 220;

/**
 * A sound that lasts as long as a hand moves: `follow` says how loud it is, from 0 to 1. Its file has to repeat without a seam. It is
 * silent after a moment without a word, so that a call in the middle of a stroke does not leave it sounding.
 */
export function useHandSound(name: string, { host }: Pick<OpenGame, 'host'>) {
  const sound = useMemo(() => {
    let loop: Loop | undefined;
    let quiet: (() => void) | undefined;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const stop = () => {
      clearTimeout(timer);
      const ending = loop;
      if (!ending?.playing || quiet) return;
      quiet = fadeVolume(ending, 0, STOPS_MS, () => {
        quiet = undefined;
        ending.pause();
      });
    };
    return {
      follow(volume: number) {
        if (volume <= 0) return stop();
        if (!host.sound || !soundingGraph()) return;
        quiet?.();
        quiet = undefined;
        const file = SOUND_SOURCES[name];
        loop ??= file === undefined ? undefined : createLoop(file);
        if (!loop) return;
        if (!loop.playing) {
          loop.volume = 0;
          loop.play();
        }
        loop.fade(host.volume * Math.min(1, volume), FOLLOWS_MS);
        clearTimeout(timer);
        timer = setTimeout(stop, 3 * FOLLOWS_MS);
      },
      end() {
        clearTimeout(timer);
        quiet?.();
        quiet = undefined;
        loop?.release();
        loop = undefined;
      },
    };
  }, [name, host]);
  useEffect(() => sound.end, [sound]);
  return sound.follow;
}
