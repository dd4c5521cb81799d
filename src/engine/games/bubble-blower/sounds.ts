import { clamp } from '@/kit/numbers/random';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { BubbleEvent } from './world';

const BURSTS = variants('soap-bursts', 3);
const BREAKS = variants('ice-break', 3);

export const BUBBLE_SOUNDS = [...BURSTS, ...BREAKS, 'shoe-lace', 'bubble', 'piper-peep-0', 'click-soft', 'sparkle', 'pop-soft', 'swoosh'];

/** Lets an event be heard and felt. A bubble makes hardly a sound: a small one is a tick, a large one a soft breath of drops. */
export function useBubbleSounds(game: OpenGame, { play, note, feel }: Tell) {
  const breath = useHandSound('paint-runs', game);
  return (event: BubbleEvent) => {
    switch (event.what) {
      case 'breath':
        return breath(clamp(0.05 * event.speed, 0.05, 0.7));
      case 'born':
        play('bubble', { rate: about(1.9 - 1.1 * clamp(event.size, 0, 1)), volume: 0.14 + 0.3 * clamp(event.size, 0, 1) });
        return feel(event.size > 0.4 ? 'light' : 'soft');
      case 'burst':
        play(another(BURSTS), { rate: about(1.5 - 0.6 * clamp(event.size, 0, 1)), volume: 0.16 + 0.4 * clamp(event.size, 0, 1) });
        return feel('soft');
      case 'brushed':
        return play('shoe-lace', { rate: about(0.8), volume: 0.2 });
      case 'twitter':
        return play('piper-peep-0', { rate: about(1.2), volume: 0.3 });
      case 'lamp':
        play('click-soft', { rate: about(0.9), volume: 0.5 });
        return feel('light');
      case 'linked':
        return note('kalimba', 4, { volume: 0.14 });
      case 'frozen':
        note('glass', 1, { volume: 0.25 });
        return feel('light');
      case 'rings':
        note('glass', 0, { volume: 0.3, rate: about(1.2) });
        return feel('soft');
      case 'shatters':
        play(another(BREAKS), { rate: about(1.1), volume: 0.5 });
        return feel('medium');
      case 'sock':
        play('pop-soft', { rate: 0.7, volume: 0.5 });
        return feel('success');
      case 'hat':
        play('shoe-lace', { rate: 0.6, volume: 0.5 });
        return feel('light');
      case 'moonburst':
        play(another(BURSTS), { rate: 0.7, volume: 0.5 });
        return feel('medium');
      case 'over':
        play('sparkle', { volume: 0.4 });
        return feel('success');
    }
  };
}
