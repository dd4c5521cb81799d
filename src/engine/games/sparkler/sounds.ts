import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { SparklerEvent } from './world';

const DROPS = variants('basin-drop', 3);

export const SPARKLER_SOUNDS = [...DROPS, 'sparkler-catches', 'sizzle', 'sparkle', 'splash', 'whoosh'];

/** Lets an event be heard and felt. It fizzes as long as it burns, and louder the quicker the hand is. */
export function useSparklerSounds(game: OpenGame, { play, note, feel }: Tell) {
  const fizz = useHandSound('sparkler-burns', game);
  return (event: SparklerEvent) => {
    switch (event.what) {
      case 'burns':
        return fizz(0.35 + 0.55 * event.hard);
      case 'smoulder':
        play('sizzle', { rate: about(0.8), volume: 0.12 });
        return feel('soft');
      case 'catch':
        play('sparkler-catches', { rate: about(1), volume: 0.7 });
        return feel('medium');
      case 'burnt':
        play('sizzle', { rate: about(0.6), volume: 0.14 });
        return feel('soft');
      case 'leaps':
        play('sparkler-catches', { rate: about(1.15), volume: 0.5 });
        return feel('light');
      case 'lantern':
        note('kalimba', [4, 7, 9][event.lit - 1] ?? 9, { volume: 0.5 });
        return feel('light');
      case 'flies':
        play('whoosh', { rate: about(1.2), volume: 0.3 });
        play('sparkle', { volume: 0.4 });
        return feel('success');
      case 'splash':
        play('splash', { rate: about(1.3), volume: 0.3 });
        return feel('light');
      case 'through':
        note('kalimba', 12, { volume: 0.3 });
        return feel('light');
      case 'comes':
        play(another(DROPS), { rate: about(0.7), volume: 0.6 });
        return feel('soft');
      case 'gives':
        play('sparkler-catches', { rate: about(0.95), volume: 0.7 });
        note('kalimba', 9, { volume: 0.4 });
        return feel('success');
      case 'pinched':
        play('sizzle', { rate: about(1.6), volume: 0.2 });
        return feel('light');
      case 'night':
        note('felt', 1, { volume: 0.3 });
        return note('felt', 2, { volume: 0.24 });
    }
  };
}
