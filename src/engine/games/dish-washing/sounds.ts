/*
 * Turns the events of the washing simulation into sound and touch. The hook sets up three hand
 * sounds that follow a movement, then returns a handler that takes one event at a time and picks
 * its sounds by `what`. One-shot sounds go through `play`, touch through `feel`, and a few events,
 * such as flung drops or popping bubbles, are heard but not felt. Nothing is remembered between
 * events here: pitch and loudness come from the event's own numbers, the fixed tables and chance.
 */
import { clamp } from '@/kit/numbers/random';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { DishEvent } from './sim';

const SQUEAKS = variants('dish-squeak', 3);
const DROPS = variants('basin-drop', 3);
/** C D E G A, and on: each piece in the rack has its own note, and each ware its own voice. */
const SCALE = [0, 2, 4, 7, 9, 12, 14, 16];

/**
 * Sample, base rate and volume for each ware. The rate is multiplied by the note of the scale, so
 * 0.75 sets plates an octave below the 1.5 of cups and glasses.
 */
const VOICES = { plate: ['china-bell-0', 0.75, 0.5], cup: ['china-bowl-0', 1.5, 0.5], glass: ['glass-sings', 1.5, 0.4] } as const;

export const DISH_SOUNDS = [
  ...SQUEAKS,
  ...DROPS,
  'dish-sponge',
  'dish-whirl',
  'dish-crust-0',
  'dish-crust-1',
  'dish-crust-off',
  'dish-plug',
  'dish-slurp',
  'china-bowl-0',
  'glass-sings',
  'china-lid',
  'china-bell-0',
  'china-knock',
  'basin-lap-0',
  'basin-lap-1',
  'small-metal',
  'bubble',
];

/** Grease is mute, clean china squeaks: one hears how far it is. */
export function useDishSounds(game: OpenGame, { play, feel }: Tell) {
  // These are hooks, so they are called here on each render and in this order, not inside the
  // handler.
  const sponge = useHandSound('dish-sponge', game);
  const whirl = useHandSound('dish-whirl', game);
  const hum = useHandSound('glass-hum', game);
  return (event: DishEvent) => {
    switch (event.what) {
      case 'rub': {
        // Pace counts up to 1100, and faster rubbing sounds no louder: 550 gives 0.5, and so a
        // sponge level of 0.5.
        const quick = clamp(event.pace / 1100, 0, 1);
        sponge(0.2 + 0.6 * quick);
        // what has dried on is scratched in vain
        if (event.dry) {
          play(another(['dish-crust-0', 'dish-crust-1']), { rate: about(1.6), volume: 0.1 + 0.1 * quick });
          return feel('rigid');
        }
        // The cube keeps squeaks rare until late: half clean gives a chance of about 0.04, at 0.9
        // about 0.22, and above 0.94 it jumps to 0.5.
        if (Math.random() < (event.clean > 0.94 ? 0.5 : 0.3 * event.clean ** 3))
          play(another(SQUEAKS), { rate: about(0.85 + 0.35 * quick), volume: 0.1 + 0.25 * quick });
        return feel('selection');
      }
      case 'fling':
        return play(another(DROPS), { rate: about(1.5), volume: 0.14 });
      case 'turns':
        return whirl(clamp(0.08 * event.pace, 0.08, 0.45));
      case 'softens':
        play('bubble', { rate: about(0.8), volume: 0.3 });
        return feel('soft');
      case 'cracks':
        play(another(['dish-crust-0', 'dish-crust-1']), { rate: about(1.25), volume: 0.6 });
        play('china-knock', { rate: about(1.5), volume: 0.2 });
        return feel('rigid');
      case 'pop':
        return play('bubble', { rate: about(1.7), volume: 0.12 });
      case 'clean':
      case 'glass':
        play(SQUEAKS[2], { rate: 1.2, volume: 0.3 });
        return feel('soft');
      case 'lands':
        play(another(['basin-lap-0', 'basin-lap-1']), { rate: about(1), volume: 0.5 });
        return feel('light');
      case 'clink':
      case 'rings': {
        const [voice, rate, volume] = VOICES[event.ware];
        play('china-knock', { rate: about(1.3), volume: event.what === 'clink' ? 0.3 : 0.12 });
        // Twelve steps double the rate. A plate with `n` 3 takes step 7, so 0.75 becomes about
        // 1.12; from `n` 8 on, the scale starts over.
        play(voice, { rate: rate * 2 ** (SCALE[event.n % SCALE.length] / 12), volume });
        return feel(event.what === 'clink' ? 'medium' : 'light');
      }
      case 'sings':
        hum(event.much);
        return feel('selection');
      case 'rocks':
        play('china-lid', { rate: about(1.2), volume: 0.16 });
        return feel('light');
      case 'holds':
        play('dish-crust-0', { rate: 0.8, volume: 0.35 });
        return feel('rigid');
      case 'crackle':
        play(another(['dish-crust-0', 'dish-crust-1']), { rate: about(1), volume: 0.5 });
        return feel('light');
      case 'off':
        play('dish-crust-off', { volume: 0.9 });
        return feel('heavy');
      case 'soaks':
      case 'bare':
        return play('small-metal', { rate: 0.6, volume: 0.3 });
      case 'plug':
        play('dish-plug', { volume: 0.9 });
        return feel('medium');
      case 'whirl':
        return whirl(0.5);
      case 'gurgle':
        play('dish-slurp', { volume: 0.9 });
        return feel('soft');
      case 'found':
        // `lost` indexes the rates below, where entry 1 is only a placeholder, since that find
        // squeaks instead.
        if (event.lost === 1) play(SQUEAKS[0], { rate: about(1.5), volume: 0.5 });
        else play('small-metal', { rate: [1.25, 1, 1.9, 1.5][event.lost], volume: 0.5 });
        return feel('light');
    }
  };
}
