import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { BrickEvent } from './world';

/** Each row has its note: the higher up, the higher. */
const ROWS = [14, 12, 11, 9, 8, 7, 5];
const FLAKES = variants('dust-flake', 4);
const BATS = variants('puck-rim', 3);
const TWANGS = variants('line-twang', 3);
const KNOCKS = variants('block-deep', 2);
export const BRICK_SOUNDS = [...variants('kalimba', ROWS), ...FLAKES, ...BATS, ...TWANGS, ...KNOCKS, 'bowl-0', 'bell-soft', 'pop-soft'];

/** Stones that land in the same moment are one sound. */
const APART_MS = 45;
let landed = 0;

/** Lets an event be heard and felt. */
export function answer(event: BrickEvent, { play, note, feel }: Tell) {
  switch (event.what) {
    case 'strikes':
      // Alone up there it gets louder, not lower: one hears that it rains.
      note('kalimba', ROWS[event.row] ?? 5, { volume: Math.min(0.75, 0.42 + 0.03 * event.run) });
      return feel(event.run > 3 ? 'medium' : 'light');
    case 'key':
      play(another(KNOCKS), { volume: 0.7, rate: about(0.9) });
      return feel('rigid');
    case 'falls':
      play(KNOCKS[0], { volume: 0.8, rate: 0.7 });
      return feel('heavy');
    case 'cracks':
      return play(another(FLAKES), { volume: 0.3, rate: about(1) });
    case 'lands': {
      const now = Date.now();
      if (now - landed < APART_MS) return;
      landed = now;
      return play(another(FLAKES), { volume: 0.16, rate: about(0.7) });
    }
    case 'bat':
      play(another(BATS), { volume: 0.3 + 0.4 * event.hard, rate: about(1.25) });
      return feel(event.hard > 0.5 ? 'medium' : 'light');
    case 'slips':
      play(another(BATS), { volume: 0.25, rate: about(0.8) });
      return feel('soft');
    case 'side':
      return play(another(BATS), { volume: 0.06 + 0.12 * event.hard, rate: about(1.7) });
    case 'net':
      play(another(TWANGS), { volume: 0.35, rate: about(0.8) });
      return feel('soft');
    case 'firm':
      play(another(KNOCKS), { volume: 0.15, rate: about(1.6) });
      return feel('soft');
    case 'flips':
      return play(another(KNOCKS), { volume: 0.2, rate: about(1.4) });
    case 'draws':
      return feel('selection');
    case 'down':
      note('bowl', 0, { volume: 0.4 });
      return feel('success');
    case 'stands':
      return play('bell-soft', { volume: 0.3 });
    case 'comes':
      return play('pop-soft', { volume: 0.25 });
  }
}
