import { useMemo } from 'react';
import { clamp } from '@/kit/numbers/random';
import type { useTimers } from '@/kit/time/timers';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { about, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { NightEvent } from './night';

const STEPS = variants('snow-step', 3);
const CLICKS = ['switch-clack-3', 'switch-clack-4'];
export const NIGHT_SOUNDS = [
  ...STEPS,
  ...CLICKS,
  'shutter-opens',
  'shutter-closes',
  'card-place',
  'breath-in',
  'breath-out',
  'lamp-hum',
  'flame',
  'cat-purrs',
  'pool-croak-0',
  'pool-croak-1',
  'dolphin-calls',
  'splash',
  'whoosh',
  'hill-bell-0',
  'mouse-squeak',
  'small-mew',
  'sizzle',
  'rocket-climb-0',
  'cock-crows',
];

/** C E G C: what was found first is the root. */
const FOUND = [5, 7, 9, 10];

/** Of the frogs, from the largest to the smallest; of the rows of windows, from below. */
const VOICES = [0.62, 0.8, 1, 1.34];
const ROWS = [
  [2, 4],
  [5, 6],
  [7, 8],
  [9, 11],
];
/** The strings that there are, upwards. */
const HARP = [5, 6, 7, 8, 9, 10, 12];

/** Lets events be heard and felt. Light in the air hums, the quicker the louder. */
export function useNightSounds(
  game: OpenGame,
  { play, note, feel }: Pick<Tell, 'play' | 'note' | 'feel'>,
  after: ReturnType<typeof useTimers>['after'],
) {
  const hum = useHandSound('lamp-hum', game);
  return useMemo(() => {
    return (event: NightEvent) => {
      switch (event.what) {
        case 'on':
          play(CLICKS[0], { rate: about(1.5), volume: 0.22 });
          return feel('selection');
        case 'off':
          return play(CLICKS[1], { rate: about(1.35), volume: 0.14 });
        case 'shines':
          return hum(event.air ? clamp(0.1 + event.speed / 900, 0, 0.6) : 0.05);
        case 'opens':
          return play('shutter-opens', { volume: 0.5 });
        case 'closes':
          play('shutter-closes', { volume: 0.8 });
          return feel('medium');
        case 'printed':
          after(350, () => play('card-place', { rate: 0.8, volume: 0.5 }));
          return;
        case 'found':
          note('harp', FOUND[event.thing], { volume: 0.4 });
          return feel('soft');
        case 'wakes':
          note('horn', 0, { volume: 0.35, rate: 0.5 });
          return feel('success');
        case 'warms':
          return play('breath-out', { rate: 0.6, volume: 0.4 });
        case 'links':
          return note('harp', HARP[event.nth % HARP.length], { volume: 0.35 });
        case 'shows':
          after(260, () => note('harp', 12, { volume: 0.4 }));
          return feel('success');
        case 'settles':
          note('harp', 8, { volume: 0.3 });
          return feel('soft');
        case 'smokes':
          return play('breath-out', { rate: 0.8, volume: 0.3 });
        case 'burns':
          play('flame', { volume: 0.6 });
          return feel('success');
        case 'climbs':
          for (const [n, tone] of [5, 6, 7, 8, 9].entries()) after(160 * n, () => note('harp', tone, { volume: 0.28 }));
          return feel('soft');
        case 'sits':
          play('cat-purrs', { volume: 0.45 });
          return feel('success');
        case 'arrives':
          note('horn', 0, { volume: 0.3, rate: 0.9 });
          after(400, () => note('horn', 0, { volume: 0.35, rate: 0.9 }));
          return feel('success');
        case 'leaps':
          play('splash', { rate: about(1.2), volume: 0.3 });
          after(500, () => play('dolphin-calls', { rate: about(1), volume: 0.3 }));
          return feel('soft');
        case 'splashes':
          return play('splash', { rate: about(0.9), volume: 0.4 });
        case 'plays':
          note('kalimba', ROWS[event.high][event.tone % 2], { volume: 0.42 });
          return feel('selection');
        case 'sleeps':
          return play(CLICKS[1], { rate: about(1.1), volume: 0.16 });
        case 'throws':
          return play('whoosh', { rate: about(1.4), volume: 0.25 });
        case 'hangs':
          note('chime', event.nth % 8, { volume: 0.35 });
          return feel('selection');
        case 'shivers':
          return play('small-mew', { rate: 1.25, volume: 0.3 });
        case 'flees':
          play('small-mew', { rate: 1.5, volume: 0.45 });
          after(900, () => play('mouse-squeak', { volume: 0.4 }));
          return feel('success');
        case 'tolls':
          play('hill-bell-0', { rate: 0.5, volume: 0.25 + 0.35 * event.loud });
          // the chapel over there answers
          after(900, () => play('hill-bell-0', { rate: 1, volume: 0.07 + 0.06 * event.loud }));
          return feel('medium');
        case 'sprouts':
          return note('harp', HARP[event.nth % HARP.length], { volume: 0.22 });
        case 'fizzes':
          return play('sizzle', { rate: about(1.4), volume: 0.14 });
        case 'lifts':
          play('rocket-climb-0', { rate: 0.7, volume: 0.6 });
          return feel('heavy');
        case 'stirs':
          return note('harp', 5, { volume: 0.25 });
        case 'dawns':
          play('cock-crows', { volume: 0.5 });
          after(4200, () => play('cock-crows', { rate: 0.97, volume: 0.35 }));
          return feel('success');
        case 'croaks':
          return play(`pool-croak-${event.nth % 2}`, { rate: VOICES[event.nth], volume: 0.4 });
        case 'repeats':
          note('harp', 9, { volume: 0.3 });
          return feel('soft');
        case 'dances':
        case 'sings':
        case 'merry':
        case 'peals':
        case 'blooms':
        case 'moons':
        case 'choir':
        case 'rounds':
        case 'waves':
        case 'veils':
        case 'dare':
        case 'swims':
        case 'glows':
        case 'flies':
          for (const [n, tone] of [5, 7, 10, 12].entries()) after(110 * n, () => note('harp', tone, { volume: 0.35 }));
          return feel('success');
        case 'answers':
          note('harp', 10, { volume: 0.3 });
          return feel('selection');
        case 'lands':
          note('horn', 0, { volume: 0.35, rate: 0.7 });
          return feel('success');
        case 'steps':
          // somebody heavy, who thinks that nobody hears him
          for (let n = 0; n < 5; n++)
            after(90 + 430 * n + 60 * Math.random(), () => play(STEPS[n % 3], { rate: about(0.72), volume: 0.3 }));
          return;
        case 'breathes in':
          return play('breath-in', { rate: 0.5, volume: 0.4 });
        case 'breathes out':
          return play('breath-out', { rate: 0.42, volume: 0.5 });
        case 'undone':
          return play('shutter-opens', { rate: 1.4, volume: 0.25 });
      }
    };
  }, [hum, play, note, feel, after]);
}
