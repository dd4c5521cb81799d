import { useMemo } from 'react';
import { type PlayOptions, playNote, playSound } from '@/kit/sound/sound';
import { type HapticKind, haptics } from '@/kit/touch/haptics';
import { leaveResult } from '../../inbox';
import { type OpenGame, useOwnEngine } from '../../open';

type Best = {
  score: number;
  /** What is measured, where a game keeps more than one. */
  label?: string;
  lower?: boolean;
};

/** The ways to be heard, felt and counted. */
export type Tell = Omit<ReturnType<typeof useGame>, 'paused'>;

/** What a game tells the world around it, as far as the user wants to hear and feel it. */
export function useGame({ host, inbox, id }: OpenGame) {
  const paused = useOwnEngine((s) => s.paused);
  const tell = useMemo(
    () => ({
      play: (sound: string, options?: PlayOptions) => host.sound && playSound(sound, options),
      note: (instrument: string, index: number, options?: PlayOptions) => host.sound && playNote(instrument, index, options),
      feel: (kind: HapticKind) => host.haptics && haptics[kind](),
      /** The visit counts as completed; `item` is what people call the thing that they finished ("The small red car"), if it has a name. */
      complete: (item?: string) => leaveResult(inbox, { complete: id, item }),
      best: ({ score, label, lower }: Best) => leaveResult(inbox, { key: label ? `${id}:${label}` : id, score, lower }),
      count: (label: string, n = 1) => leaveResult(inbox, { count: `${id}:${label}`, n }),
    }),
    [host, inbox, id],
  );
  return { ...tell, paused };
}
