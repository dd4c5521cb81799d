import { clamp } from '@/kit/numbers/random';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { CarEvent } from './sim';

const CHORD = [0, 4, 7, 9];
const SQUASHES = variants('foam-squash', 2);
const RUBS = variants('foam-rub', 2);
const SQUEAKS = variants('glass-squeak', 2);
export const CAR_SOUNDS = [
  'foam-hiss',
  'jet-car',
  'disc-turns',
  ...RUBS,
  ...SQUEAKS,
  ...SQUASHES,
  'car-horn',
  'car-drives',
  'squish',
  'toggle-on',
  'rustle',
  'drip',
  'sparkle',
  ...variants('kalimba', CHORD),
];

/** Foam sighs out of its gun, a sponge rubs, water drums on thin steel, and waxed paint squeaks. */
export function useCarSounds(game: OpenGame, { play, note, feel }: Tell) {
  const hiss = useHandSound('foam-hiss', game);
  const jet = useHandSound('jet-car', game);
  const disc = useHandSound('disc-turns', game);
  return (event: CarEvent) => {
    if (event.what === 'work') {
      const quick = clamp(event.pace / 900, 0, 1);
      if (event.tool === 'foam') hiss(0.4 + 0.2 * quick);
      if (event.tool === 'hose') {
        jet(0.42 + 0.2 * event.tears);
        if (event.tears > 0.1) feel('selection');
      }
      if (event.tool === 'finger' && quick > 0.08) play(another(SQUASHES), { volume: 0.08 + 0.2 * quick, rate: 1.2 + 0.3 * quick });
      if ((event.tool === 'sponge' || event.tool === 'cloth') && quick > 0.05) {
        const bare = event.tool === 'cloth' && event.tears < 0.08;
        play(another(bare ? SQUEAKS : RUBS), {
          volume: 0.1 + 0.34 * quick,
          rate: (event.tool === 'cloth' ? 1.2 : 0.8) + 0.4 * quick,
        });
        feel('selection');
      }
    }
    if (event.what === 'turn') disc(clamp(0.15 + event.pace / 8, 0, 0.7));
    if (event.what === 'take') {
      play(event.tool === 'sponge' ? 'squish' : event.tool === 'cloth' || event.tool === 'finger' ? 'rustle' : 'toggle-on', {
        volume: 0.3,
      });
      feel('light');
    }
    if (event.what === 'task' && event.task === 'shines') {
      note('kalimba', CHORD[Math.min(3, event.sides - 1)], { volume: 0.7 });
      play('sparkle', { volume: 0.25 });
      feel('success');
    }
    if (event.what === 'joined') play('drip', { volume: 0.12, rate: 1.3 + 0.5 * Math.random() });
    if (event.what === 'blink') play('car-horn', { volume: 0.5 });
    if (event.what === 'drives') play('car-drives', { volume: 0.5 });
  };
}
