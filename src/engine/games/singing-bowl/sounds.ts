import { clamp } from '@/kit/numbers/random';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import { pitchOf } from '../../shared/voice/notes';
import { useVoice } from '../../shared/voice/useVoice';
import type { TableEvent } from './table';

const RATTLES = variants('bowl-rattle', 3);
const DROPS = variants('basin-drop', 3);
export const BOWL_SOUNDS = [...RATTLES, ...DROPS, 'pour', 'china-bowl-0'];

const PITCHES = ['A3', 'D4', 'G4'].map(pitchOf);

/** Lets the bowls be heard and felt: a stroke rings by itself, and what the mallet feeds swells with it. */
export function useBowlSounds(game: OpenGame, { play, feel }: Pick<Tell, 'play' | 'feel'>) {
  const struck = useVoice(game, 'bowl');
  const rub = useHandSound('bowl-rub', game);
  const songs = [useHandSound('bowl-song-0', game), useHandSound('bowl-song-1', game), useHandSound('bowl-song-2', game)];

  return (event: TableEvent) => {
    switch (event.what) {
      case 'tap':
        struck.current?.ring(PITCHES[event.bowl] + 0.04 * (Math.random() - 0.5), { loudness: 0.9 * event.loud });
        return feel(event.loud > 0.5 ? 'light' : 'selection');
      case 'sings':
        return songs[event.bowl](0.85 * event.loud ** 1.3);
      case 'rubs':
        return rub(0.5 * event.loud);
      case 'round': // it hums in the hand
        return feel('soft');
      case 'rattle':
        play(another(RATTLES), { rate: 0.9 + 0.2 * Math.random(), volume: 0.4 });
        return feel('medium');
      case 'drop':
        if (Math.random() < 0.5) play(another(DROPS), { rate: clamp(2.5 - event.loud, 1, 2.4), volume: 0.05 + 0.08 * event.loud });
        return;
      case 'sits': // it weighs next to nothing
        struck.current?.ring(PITCHES[2] + 12, { loudness: 0.14, swell: 0.2 });
        return feel('selection');
      case 'splash':
        return void play(another(DROPS), { rate: 0.8, volume: 0.5 });
      case 'pours':
        return void play('pour', { volume: 0.5 });
      case 'clink':
        play('china-bowl-0', { rate: 1.7 + 0.2 * Math.random(), volume: 0.25 });
        return feel('selection');
    }
  };
}
