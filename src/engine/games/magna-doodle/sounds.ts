/*
 * Turns board events into sounds and haptic pulses. `answer` takes one event at a time and picks
 * the response by `what`; kinds without a branch, such as 'part' or 'cleared', pass silently.
 * Drawing and sliding set a running volume and share one counter between calls, so 'down' and
 * 'gripped' start it afresh.
 */
import { clamp } from '@/kit/numbers/random';
import type { useGame } from '../../shared/stage/useGame';
import type { BoardEvent } from './world';

export const BOARD_SOUNDS = ['tick', 'click-soft', 'wood-place', 'toggle-off', 'back', 'breath-out', 'pop-soft'];

type Tell = Pick<ReturnType<typeof useGame>, 'play' | 'feel'> & {
  /** Iron that leaps up, and the slide that scrapes it off: how loud they are now, from 0 to 1. */
  crackle: (volume: number) => void;
  rasp: (volume: number) => void;
};

/** How far the hand has gone since it last felt a grain or a rib. */
let felt = 0;

export function answer(event: BoardEvent, { play, feel, crackle, rasp }: Tell) {
  if (event.what === 'down') {
    felt = 0;
    play('tick', { volume: 0.35, rate: event.tool === 'pen' ? 1.25 : 0.75 });
    feel('light');
  } else if (event.what === 'drawing') {
    const { pace, tool } = event;
    // Below a pace of 4 it falls silent. At 900 the sum of 1.16 is capped at 0.85, which leaves
    // the pen 0.68.
    crackle(pace < 4 ? 0 : clamp(0.16 + (pace / 900) ** 0.7, 0, 0.85) * (tool === 'pen' ? 0.8 : 1));
    felt += pace;
    // Paces add up per event, whatever time lies between: at a steady 900 the seventh brings 6300
    // and a pulse.
    if (felt < 6000) return;
    felt = 0;
    feel('selection');
  } else if (event.what === 'sliding') {
    const { pace } = event;
    rasp(pace < 0.02 ? 0 : clamp(0.2 + pace / 2.6, 0, 0.9));
    felt += 100 * pace;
    if (felt < 420) return;
    felt = 0;
    feel('selection');
  } else if (event.what === 'step') play('pop-soft', { volume: 0.16, rate: 0.7 + 0.2 * Math.random() });
  else if (event.what === 'gripped') {
    felt = 0;
    play('click-soft', { volume: 0.25 });
    feel('light');
  } else if (event.what === 'end') {
    play('wood-place', { volume: 0.5, rate: 1.1 });
    feel('medium');
  } else if (event.what === 'home') play('toggle-off', { volume: 0.3, rate: 0.9 });
  else if (event.what === 'took') {
    play('click-soft', { volume: 0.4, rate: event.tool === 'pen' ? 1.2 : 0.8 });
    feel('selection');
  } else if (event.what === 'back') {
    play('back', { volume: 0.4 });
    feel('light');
  }
}
