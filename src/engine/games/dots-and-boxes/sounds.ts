import { another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { DotsEvent } from './events';

const SCRATCHES = variants('wax-scratch', 4);
const TWANGS = variants('line-twang', 3);
const YAPS = variants('dachshund-yap', 3);
const CLAWS = variants('claw-step', 3);
export const DOTS_SOUNDS = [...SCRATCHES, ...TWANGS, ...YAPS, ...CLAWS, 'small-mew', 'pop-soft', 'tick'];

/** A box grows to a chord: with each side its lines sound higher, and the third one asks for the fourth. */
const SIDES = [1, 1, 5 / 4, 3 / 2, 2];
/** Each further box of a dachshund is a step up. */
const CLIMB = [1, 9 / 8, 5 / 4, 3 / 2, 5 / 3, 2, 9 / 4, 5 / 2, 3];

/** Lets events be heard and felt. A crayon sounds as long as it moves, so it remembers when it last did. */
export function newAnswer({ play, feel }: Tell) {
  let scratched = 0;
  const mew = (volume: number) => play('small-mew', { volume, rate: 0.95 + 0.12 * Math.random() });
  return (event: DotsEvent) => {
    if (event.what === 'scratch') {
      const now = performance.now();
      if (now - scratched < 62) return;
      scratched = now;
      const quick = Math.min(1, event.speed * 5);
      play(another(SCRATCHES), { volume: 0.25 + 0.65 * quick, rate: 0.82 + 0.4 * quick });
    }
    if (event.what === 'line') {
      const swing = Math.min(1, event.swing / 0.25);
      play(another(TWANGS), { volume: 0.4 + 0.5 * swing, rate: SIDES[event.sides] * (event.down ? 1 : 1.004) });
      feel(event.sides > 2 ? 'medium' : 'light');
    }
    if (event.what === 'animal' || event.what === 'longer') {
      const { boxes, side } = event;
      if (side < 0) {
        if (boxes > 2) play(another(YAPS), { volume: 0.8 });
        else mew(0.6);
        return;
      }
      const climbed = CLIMB[Math.min(CLIMB.length - 1, Math.max(0, boxes - 3))];
      if (boxes === 1) play('pop-soft', { volume: 0.6, rate: 0.75 });
      if (boxes === 2) mew(0.7);
      // Yaps at each box would soon be too much: he says it once, and then one hears him grow.
      if (boxes === 3) play(another(YAPS), { volume: 0.75 });
      if (boxes > 3) play(another(TWANGS), { volume: 0.6, rate: 2 * climbed });
      feel(boxes > 2 ? 'success' : 'soft');
    }
    if (event.what === 'step') play(another(CLAWS), { volume: 0.5, rate: 0.9 + 0.25 * Math.random() });
    if (event.what === 'taps') {
      play('tick', { volume: 0.3, rate: 0.8 + 0.1 * Math.random() });
      feel('selection');
    }
    if (event.what === 'waits') play('pop-soft', { volume: 0.16, rate: 1.9 });
    if (event.what === 'rubbed') play(another(SCRATCHES), { volume: 0.35, rate: 0.6 });
    if (event.what === 'away') feel('success');
  };
}
