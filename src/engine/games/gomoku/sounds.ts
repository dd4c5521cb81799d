import type { BoardEvent } from '../../shared/boards/play';
import { answerTable, TABLE_SOUNDS } from '../../shared/boards/sounds';
import { another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { GomokuEvent } from './world';

const SETS = variants('slate-set', 3);
const CHINKS = variants('slate-chink', 3);
export const GOMOKU_SOUNDS = [...TABLE_SOUNDS, ...SETS, ...CHINKS, 'board-hum'];

/** The five ring upwards. */
const FIVE = [1, 9 / 8, 5 / 4, 3 / 2, 2];

export function answer(event: GomokuEvent, tell: Tell) {
  const { play, feel } = tell;
  if (event.what !== 'shaken') answerTable(event as BoardEvent, tell);
  if (event.what === 'lift') {
    play(another(CHINKS), { volume: 0.2, rate: 0.9 });
    feel('selection');
  }
  if (event.what === 'set') {
    // Nearer the middle of the board the wood is freer, and deeper.
    const middle = 1 - Math.abs(event.x - 5) / 5;
    play(another(SETS), {
      volume: 0.35 + 0.06 * Math.min(9, event.speed),
      rate: 1.05 - 0.08 * middle + 0.03 * Math.random(),
    });
    feel('rigid');
  }
  if (event.what === 'hum') {
    play('board-hum', { volume: 0.15 + 0.75 * event.near, rate: 0.85 + 0.4 * event.near });
    feel(event.near > 0.7 ? 'medium' : event.near > 0.4 ? 'soft' : 'selection');
  }
  if (event.what === 'ring') {
    play(another(CHINKS), { volume: 0.8, rate: 0.8 * FIVE[event.n % 5] });
    feel('light');
  }
  if (event.what === 'chink') play(another(CHINKS), { volume: Math.min(0.5, 0.04 * event.speed), rate: 0.95 + 0.1 * Math.random() });
  if (event.what === 'pour') {
    // A bowl that fills sounds higher.
    play(another(CHINKS), { volume: 0.55, rate: 0.72 + 0.012 * event.n + 0.04 * event.side });
    if (event.n % 3 === 0) feel('light');
  }
  if (event.what === 'full') feel('success');
}
