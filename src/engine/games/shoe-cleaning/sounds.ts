import { clamp } from '@/kit/numbers/random';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { ShoeEvent } from './sim';

const CRACKS = variants('mud-crack', 4);
const PATTERS = variants('mud-patter', 3);
const SQUEAKS = variants('shoe-squeak', 3);

const SLIDES = variants('sand-slide', 3);

export const SHOE_SOUNDS = [
  ...CRACKS,
  ...PATTERS,
  ...SQUEAKS,
  ...SLIDES,
  'sand-thud-0',
  'shoe-brush',
  'shoe-toothbrush',
  'shoe-cloth',
  'shoe-lace',
  'shoe-lid',
  'rustle',
  'pop-soft',
  'cloth-lift',
];

/** Each tool has its own rubbing; the larger a plate of mud, the deeper it cracks. */
export function useShoeSounds(game: OpenGame, { play, feel }: Tell) {
  const tools = {
    brush: useHandSound('shoe-brush', game),
    toothbrush: useHandSound('shoe-toothbrush', game),
    cloth: useHandSound('shoe-cloth', game),
  };
  return (event: ShoeEvent) => {
    switch (event.what) {
      case 'rub':
        tools[event.tool](0.16 + 0.6 * clamp(event.pace / 1000, 0, 1));
        return feel('selection');
      case 'squeak':
        play(another(SQUEAKS), { rate: about(1), volume: 0.3 });
        return feel('selection');
      case 'crack':
        play(another(CRACKS), { rate: about(clamp(1.5 - event.size / 40, 0.8, 1.6)), volume: 0.3 + event.size / 60 });
        return feel('light');
      case 'knock':
        play('sand-thud-0', { rate: about(1.5), volume: 0.8 });
        return feel('heavy');
      case 'patter':
        return play(another(PATTERS), { rate: about(clamp(1.45 - event.size / 44, 0.8, 1.5)), volume: 0.12 + event.size / 110 });
      case 'pours':
        if (event.place === 'party') play(another(PATTERS), { rate: about(1.9), volume: 0.25 });
        else play(another(SLIDES), { rate: about(1.2), volume: 0.3 });
        return feel('selection');
      case 'empty':
        play('sand-thud-0', { rate: 1.3, volume: 0.3 });
        return feel('soft');
      case 'white':
        play(SQUEAKS[2], { rate: 1.15, volume: 0.35 });
        return feel('success');
      case 'snail':
        play('pop-soft', { rate: 1.4, volume: 0.25 });
        return feel('soft');
      case 'lace':
        play('shoe-lace', { rate: about(1.1), volume: 0.35 });
        return feel('light');
      case 'laced':
        return feel('medium');
      case 'box':
        return play('rustle', { rate: 0.9, volume: 0.5 });
      case 'lid':
        play('shoe-lid', { volume: 1 });
        return feel('heavy');
      case 'visits':
        return play('pop-soft', { rate: 1.7, volume: 0.15 });
    }
  };
}
