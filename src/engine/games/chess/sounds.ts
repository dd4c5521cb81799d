import type { BoardEvent } from '../../shared/boards/play';
import { answerTable, TABLE_SOUNDS } from '../../shared/boards/sounds';
import { another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';

const SETS = variants('marble-set', 3);
const KNOCKS = variants('marble-knock', 3);
export const CHESS_SOUNDS = [...TABLE_SOUNDS, ...SETS, ...KNOCKS, 'marble-falls', 'rustle'];

/** The heavier it is, the deeper; the faster it comes down, the louder. A quiet hand is hardly heard. */
export function answer(event: BoardEvent, tell: Tell) {
  const { play, feel } = tell;
  answerTable(event, tell);
  if (event.what === 'set') {
    const loud = Math.min(1, event.speed / 8);
    play(another(SETS), { volume: 0.08 + 0.75 * loud, rate: 1.18 - 0.13 * event.weight });
    if (event.speed > 4.5) play(another(KNOCKS), { volume: 0.03 * event.speed, rate: 1.05 - 0.08 * event.weight });
    feel(event.speed > 4 ? 'rigid' : 'light');
  }
  if (event.what === 'knock') {
    play(another(KNOCKS), { volume: Math.min(0.3, 0.05 * event.speed), rate: 1.2 - 0.12 * event.weight });
  }
  if (event.what === 'take') {
    play(another(KNOCKS), { volume: 0.55, rate: 1.1 - 0.12 * event.weight });
    feel('medium');
  }
  if (event.what === 'lift') {
    play('rustle', { volume: 0.06, rate: 1.5 });
    feel('selection');
  }
  if (event.what === 'topple') {
    play('marble-falls', { volume: 0.8 });
    feel('heavy');
  }
}
