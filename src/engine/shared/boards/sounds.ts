import type { Tell } from '../stage/useGame';
import type { BoardEvent } from './play';

/** What is heard at every board, whatever lies on it: the thread, and whoever sits opposite. */
export const TABLE_SOUNDS = ['wool-slips-0', 'wool-slips-1', 'thud', 'tick', 'pop-soft'];

export function answerTable(event: BoardEvent, { play, feel }: Pick<Tell, 'play' | 'feel'>) {
  if (event.what === 'stitch') {
    play(`wool-slips-${event.move % 2}`, { volume: event.led ? 0.5 : 0.25, rate: 0.92 + 0.05 * (event.move % 4) });
    if (event.led) feel('selection');
  }
  if (event.what === 'knot') {
    play('pop-soft', { volume: 0.4, rate: 0.7 });
    feel('medium');
  }
  if (event.what === 'pat') {
    play('thud', { volume: 0.24, rate: 1.35 + 0.2 * Math.random() });
    feel('soft');
  }
  if (event.what === 'claw') play('tick', { volume: 0.2, rate: 0.9 + 0.2 * Math.random() });
  if (event.what === 'shaken') {
    play('thud', { volume: 0.4, rate: 1.8 });
    play('pop-soft', { volume: 0.4, rate: 0.8 });
    feel('medium');
  }
  if (event.what === 'stuck') feel('soft');
}
