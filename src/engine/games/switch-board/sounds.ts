import { useEffect, useMemo } from 'react';
import { SOUND_SOURCES } from '@/kit/sound/files';
import { createLoop, fadeVolume, type Loop, soundingGraph } from '@/kit/sound/sound';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { useRatchet } from '../../shared/ratchet/useRatchet';
import type { Tell } from '../../shared/stage/useGame';
import { type Kind, SMALL } from './sheet';
import type { BoardEvent } from './sim';
import { SWITCHES } from './walls';

/** Each kind has a sound of its own: one can tell them with closed eyes. */
const clackOf = (kind: Kind) => `switch-clack-${kind === 'knife' ? SMALL.length : SMALL.indexOf(kind)}`;
export const BOARD_SOUNDS = [
  ...SMALL.map(clackOf),
  clackOf('knife'),
  'tick',
  'click-soft',
  'crack',
  'disc-clack-1',
  'whoosh',
  'card-flip',
  'toy-whistle',
];

const LOUD: Record<Kind, number> = { lever: 0.8, rocker: 0.85, slide: 0.85, button: 0.9, knob: 0.85, knife: 1 };
const FELT = { lever: 'medium', rocker: 'light', slide: 'light', button: 'soft', knob: 'medium', knife: 'heavy' } as const;

/** Of all lamps together. Nobody wants to hear them for long: left alone, they fall silent. */
const HUM = 0.42;
const ALONE_MS = 9000;
const ASLEEP_MS = 5000;

/** Lamps that hum, each a little. */
function useHum({ host }: OpenGame, paused: boolean) {
  const hum = useMemo(() => {
    let loop: Loop | undefined;
    let alone: ReturnType<typeof setTimeout> | undefined;
    let forget: (() => void) | undefined;
    const quiet = (ms: number) => {
      clearTimeout(alone);
      const ending = loop;
      if (!ending?.playing) return;
      forget?.();
      forget = fadeVolume(ending, 0, ms, () => {
        forget = undefined;
        ending.pause();
      });
    };
    return {
      quiet,
      /** `share` of the lamps are on. */
      swell(share: number, ms = 350) {
        if (share <= 0) return quiet(300);
        if (!host.sound || !soundingGraph()) return;
        const file = SOUND_SOURCES['lamp-hum'];
        loop ??= file === undefined ? undefined : createLoop(file);
        if (!loop) return;
        forget?.();
        forget = undefined;
        if (!loop.playing) {
          loop.volume = 0;
          loop.play();
        }
        loop.fade(host.volume * HUM * share, ms);
        clearTimeout(alone);
        alone = setTimeout(() => quiet(ASLEEP_MS), ALONE_MS);
      },
      end() {
        clearTimeout(alone);
        forget?.();
        loop?.release();
        loop = undefined;
      },
    };
  }, [host]);
  useEffect(() => hum.end, [hum]);
  useEffect(() => {
    if (paused) hum.quiet(200);
  }, [paused, hum]);
  return hum;
}

export function useBoardSounds(game: OpenGame, { play, feel }: Pick<Tell, 'play' | 'feel'>, paused: boolean) {
  const hum = useHum(game, paused);
  const ratchet = useRatchet(game);
  const machines = { fan: useHandSound('toy-fan', game), train: useHandSound('toy-train', game), moths: undefined };

  return (event: BoardEvent) => {
    switch (event.what) {
      case 'give':
        play('click-soft', { volume: 0.16, rate: event.kind === 'knife' ? 0.7 : 1.25 });
        return feel('selection');
      case 'clack': {
        const { kind, on, low, lit, falling } = event;
        // Going on it sounds a shade higher than going off, and high on the wall higher than below.
        const rate = (on ? 1.04 : 0.9) * (1.09 - 0.18 * low) * (0.985 + 0.03 * Math.random());
        play(clackOf(kind), { rate, volume: LOUD[kind] * (falling ? 0.75 : 1) });
        feel(FELT[kind]);
        if (!falling) hum.swell((lit / SWITCHES) ** 1.3);
        return;
      }
      case 'teeth':
        return ratchet(event.pace, 0.32);
      case 'runs':
        return machines[event.scene]?.(0.3 * event.power);
      case 'flies':
        return play('card-flip', { volume: 0.22, rate: 0.8 + 0.3 * Math.random() });
      case 'knock':
        if (event.scene === 'train') play('toy-whistle', { volume: 0.4, rate: 0.97 + 0.06 * Math.random() });
        else play('tick', { volume: 0.3, rate: 0.6 });
        return feel('soft');
      case 'full':
        return hum.swell(2, 1600);
      case 'dropped':
        hum.quiet(60);
        play('crack', { volume: 0.5, rate: 0.8 });
        return feel('success');
      case 'landed':
        return play('disc-clack-1', { volume: 0.5, rate: 1.5 });
      case 'slides':
        return play('whoosh', { volume: 0.22, rate: 0.8 });
    }
  };
}
