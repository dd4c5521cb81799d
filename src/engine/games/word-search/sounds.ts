import type { Tell } from '../../shared/stage/useGame';
import type { Guest } from './matters';
import type { SearchEvent } from './sim';

/** How whoever comes is heard, and how loudly. */
const VOICES: Record<Guest, readonly [sound: string, volume: number, rate: number]> = {
  cat: ['cat-purrs', 0.55, 1],
  dog: ['dog-sigh-0', 0.5, 0.95],
  mouse: ['mouse-squeak', 0.3, 1],
  bird: ['piper-peep-0', 0.4, 1],
  duck: ['ice-quack-0', 0.4, 0.95],
  moth: ['moth-wings', 0.45, 0.9],
  kettle: ['toy-whistle', 0.28, 1.1],
  lamp: ['lamp-hum', 0.4, 1],
  rain: ['mud-patter-0', 0.4, 1.2],
};
const CLAY = ['clay-pin', 'stone-place'];

export const SEARCH_SOUNDS = [
  'paper-slips',
  'rustle',
  'brush',
  'click-soft',
  'wood-place',
  ...CLAY,
  ...Object.values(VOICES).map(([sound]) => sound),
];

/** Lets an event be heard and felt: lead on rough clay, letter by letter; the ring round a long word rustles longer. */
export function answer(event: SearchEvent, guest: Guest, { play, feel }: Tell) {
  const wild = 0.96 + 0.08 * Math.random();
  if (event.what === 'draw') {
    play('click-soft', { volume: 0.2, rate: 1.3 * wild });
    feel('selection');
  } else if (event.what === 'letter') {
    play('brush', { volume: 0.22, rate: (1.5 + 0.05 * event.far) * wild });
    feel('selection');
  } else if (event.what === 'close') {
    play('rustle', { volume: 0.42, rate: (1.5 - 0.05 * event.long) * wild });
    feel('light');
  } else if (event.what === 'rub') play('paper-slips', { volume: 0.2, rate: 1.5 * wild });
  else if (event.what === 'speak') play('paper-slips', { volume: 0.35, rate: 0.8 });
  else if (event.what === 'settle') {
    play(CLAY[event.n % 2], { volume: 0.3, rate: (1.1 + 0.12 * ((event.n * 5) % 4)) * wild });
    feel('selection');
  } else if (event.what === 'guest') {
    const [sound, volume, rate] = VOICES[guest];
    play(sound, { volume, rate: rate * wild });
    feel('soft');
  }
}
