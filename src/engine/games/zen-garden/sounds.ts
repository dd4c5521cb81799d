import { clamp } from '@/kit/numbers/random';
import type { useGame } from '../../shared/stage/useGame';
import type { GardenEvent } from './world';

export const GARDEN_SOUNDS = [
  'wood-place',
  'brush',
  'stone-place',
  'thud',
  'bell-soft',
  'rustle',
  'click-soft',
  'flame',
  'breath-out',
  'piper-peep-0',
  'piper-peep-1',
];

/** Each stone has a sparrow of its own: its voice, and how high that is. C D E G A, whoever sings. */
const VOICES = [0.84, 1.06, 1.26, 0.94, 1.41];

/** How loud each tool is: a board only whispers. */
const VOICE = { rake: 1, wide: 1.1, fine: 0.8, board: 0.5 };

type Tell = Pick<ReturnType<typeof useGame>, 'play' | 'feel'> & { hiss: (volume: number) => void };

let felt = 0;

/** Sand hisses as fast as the hand goes, and its grains are felt; stones are heavy. */
export function answer(event: GardenEvent, { play, feel, hiss }: Tell) {
  if (event.what === 'hiss') {
    const { pace, tool } = event;
    hiss(pace < 8 ? 0 : VOICE[tool] * clamp(0.1 + (pace / 900) ** 0.8, 0, 0.9));
    felt = pace < 8 ? 0 : felt + pace;
    if (felt > 700) {
      felt = 0;
      feel('selection');
    }
  }
  if (event.what === 'take') {
    play('wood-place', { rate: 1.15, volume: 0.45 });
    feel('light');
  }
  if (event.what === 'set') play('brush', { rate: 0.8, volume: 0.2 });
  if (event.what === 'lifted') {
    play('brush', { rate: 0.7, volume: 0.3 });
    feel('soft');
  }
  if (event.what === 'laid') {
    play('thud', { rate: clamp(40 / event.size, 1, 2), volume: clamp(event.size / 70, 0.2, 0.55) });
    play('stone-place', { rate: clamp(22 / event.size, 0.6, 1.3), volume: 0.14 });
    feel(event.size > 25 ? 'medium' : 'light');
  }
  if (event.what === 'swept') play('rustle', { rate: 1.6, volume: 0.12 });
  if (event.what === 'flies') play('rustle', { rate: 1.7, volume: 0.3 });
  if (event.what === 'flock') play('rustle', { rate: 1.3, volume: 0.4 });
  if (event.what === 'sits' || event.what === 'sings') {
    play(`piper-peep-${event.stone % 2}`, { rate: VOICES[event.stone], volume: event.what === 'sings' ? 0.45 : 0.3 });
    feel('selection');
  }
  if (event.what === 'lit') play('flame', { volume: 0.35 });
  if (event.what === 'out') play('breath-out', { rate: 1.6, volume: 0.3 });
  if (event.what === 'lit' || event.what === 'out') feel('light');
  if (event.what === 'half') {
    play('bell-soft', { volume: 0.4 });
    feel('success');
  }
}
