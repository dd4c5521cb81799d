import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { HockeyEvent } from './world';

const CRACKS = variants('puck-crack', 3);
const RIMS = variants('puck-rim', 3);
const TWANGS = variants('line-twang', 3);
/** The air of the table, which goes on as long as the puck glides. */
export const AIR = 'toy-fan';
/** Goals climb with the score. */
const GOALS = [7, 8, 9, 11, 12];
export const HOCKEY_SOUNDS = [
  ...CRACKS,
  ...RIMS,
  ...TWANGS,
  ...variants('kalimba', GOALS),
  'kalimba-0',
  'kalimba-2',
  'bowl-0',
  'breath-in',
  'breath-out',
  'sparkle',
  'pop-soft',
];

/** Lets an event be heard and felt. */
export function answer(event: HockeyEvent, { play, note, feel }: Tell) {
  switch (event.what) {
    case 'mallet': {
      const { hard } = event;
      play(another(CRACKS), { volume: 0.08 + 0.92 * hard ** 1.2, rate: about(0.8 + 0.3 * hard) });
      return feel(hard > 0.6 ? 'heavy' : hard > 0.25 ? 'medium' : 'light');
    }
    case 'rim': {
      const { hard } = event;
      play(another(RIMS), { volume: 0.05 + 0.85 * hard, rate: about(0.85 + 0.25 * hard) });
      return hard > 0.3 ? feel('light') : undefined;
    }
    case 'post':
      play(another(TWANGS), { volume: 0.2 + 0.7 * event.hard, rate: about(1.2) });
      return event.hard > 0.3 ? feel('soft') : undefined;
    case 'strains':
      play(another(TWANGS), { volume: 0.22, rate: about(0.6) });
      return feel('soft');
    case 'sinks':
      play('pop-soft', { volume: 0.4, rate: about(0.7) });
      return feel('soft');
    case 'rises':
      return play('pop-soft', { volume: 0.2, rate: about(1.2) });
    case 'goal': {
      const [mine, theirs] = event.kept.score ?? [0, 0];
      play(RIMS[0], { volume: 0.5, rate: 0.6 });
      if (event.mine) note('kalimba', GOALS[Math.min(mine, 5) - 1] ?? 7, { volume: 0.6 });
      else note('kalimba', theirs % 2 ? 2 : 0, { volume: 0.35 });
      return feel(event.mine ? 'success' : 'soft');
    }
    case 'drops':
      return play(RIMS[0], { volume: 0.5, rate: 0.6 });
    case 'claps':
      play(RIMS[1], { volume: 0.35, rate: 1.3 });
      return setTimeout(() => play(RIMS[2], { volume: 0.3, rate: 1.35 }), 170);
    case 'breath':
      return play(event.out ? 'breath-out' : 'breath-in', { volume: event.out ? 0.32 : 0.14, rate: 1.5 });
    case 'wakes':
      return play('pop-soft', { volume: 0.3, rate: 1.6 });
    case 'over':
      return note('bowl', 0, { volume: 0.4 });
    case 'stands':
      return play('sparkle', { volume: 0.25 });
    case 'comes':
    case 'sits':
    case 'returns':
      play('pop-soft', { volume: 0.3, rate: 0.9 });
      return feel('soft');
  }
}
