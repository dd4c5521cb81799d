import { useRef } from 'react';
import type { OpenGame } from '../../open';
import { variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import { useVoice } from '../../shared/voice/useVoice';
import type { Ringing } from '../../shared/voice/Voice';
import { PIECES } from './pieces';
import type { HarpEvent } from './sim';

const PEEPS = variants('choir-peep', 3);
export const HARP_SOUNDS = [...PEEPS, 'silk-down', 'silk-up', 'rustle'];

/** The bird's own note, in semitones as `pitchOf` has them. */
const PEEP = 79;

/** Lets the harp be heard and felt. Near its ends a string is bright: its octave sounds along. */
export function useHarpSounds(game: OpenGame, { play, feel }: Pick<Tell, 'play' | 'feel'>) {
  const strings = useVoice(game, 'harp');
  const bright = useVoice(game, 'harp');
  const ringing = useRef<(Ringing | undefined)[]>([]);

  return (event: HarpEvent, round: number) => {
    const tuned = PIECES[round % PIECES.length].strings;
    switch (event.what) {
      case 'pluck': {
        const { at, loud, chord } = event;
        const { pitch, carries } = tuned[chord][at];
        const near = pitch + 0.04 * (Math.random() - 0.5); // no finger plucks twice alike
        strings.current?.damp(ringing.current[at], 0.05);
        ringing.current[at] = strings.current?.ring(near, { loudness: (carries ? 0.72 : 0.4) * (0.25 + 0.75 * loud) });
        if (event.bright > 0.45) bright.current?.ring(near + 12, { loudness: 0.3 * loud * (event.bright - 0.3) });
        return feel(loud > 0.7 ? 'light' : 'selection');
      }
      case 'hush':
        for (const voice of [strings, bright]) voice.current?.dampAll(0.16);
        return feel('soft');
      case 'chord':
        return void play('silk-down', { rate: 0.9 + 0.25 * Math.random(), volume: 0.08 });
      case 'sings': {
        const { pitch } = tuned[event.chord][event.at];
        const high = pitch + 12 * Math.ceil((PEEP - 8 - pitch) / 12);
        return void play(PEEPS[event.at % 3], { rate: 2 ** ((high - PEEP) / 12), volume: 0.3 });
      }
      case 'goes-on':
        return void play('rustle', { rate: 1.6, volume: 0.06 });
      case 'whole':
        return feel('success');
      case 'again':
        return void play('silk-up', { rate: 0.8, volume: 0.2 });
    }
  };
}
