import type { BoardEvent } from '../../shared/boards/play';
import { answerTable, TABLE_SOUNDS } from '../../shared/boards/sounds';
import { another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { CheckersEvent } from './world';

const DISCS = variants('lacquer-set', 3);
const TEETH = variants('crown-tooth', 3);
export const CHECKERS_SOUNDS = [...TABLE_SOUNDS, ...DISCS, ...TEETH, 'wood-place'];

/** Five notes that climb: with each hop the next one. */
const CLIMB = [1, 9 / 8, 5 / 4, 3 / 2, 5 / 3, 2, 9 / 4, 5 / 2];
const climbed = (hops: number) => CLIMB[Math.min(hops, CLIMB.length - 1)];

export function answer(event: CheckersEvent, tell: Tell) {
  const { play, feel } = tell;
  answerTable(event as BoardEvent, tell);
  if (event.what === 'hop') {
    play(another(DISCS), { volume: 0.8, rate: climbed(event.hops - 1) });
    feel('rigid');
  }
  if (event.what === 'set') {
    // The last one of a row of hops is its highest note; a plain step is only wood.
    const loud = Math.min(1, event.speed / 8);
    play(another(DISCS), {
      volume: 0.1 + 0.6 * loud,
      rate: climbed(event.hops) * (event.weight > 1.5 ? 0.75 : 1),
    });
    feel(event.speed > 4 ? 'rigid' : 'light');
  }
  if (event.what === 'knock') play('tick', { volume: Math.min(0.16, 0.03 * event.speed), rate: 1.3 });
  if (event.what === 'take') {
    play('wood-place', { volume: 0.4, rate: 1.3 });
    feel('medium');
  }
  if (event.what === 'lift') {
    play('tick', { volume: 0.12, rate: 1.2 });
    feel('selection');
  }
  if (event.what === 'crowned') {
    for (const [n, tooth] of TEETH.entries()) setTimeout(() => play(tooth, { volume: 0.7, rate: climbed(2 * n) }), 90 * n);
    feel('success');
  }
  if (event.what === 'cheer') {
    play(another(DISCS), { volume: 0.5, rate: 0.55 * climbed(event.n % 5) * 2 ** Math.floor(event.n / 5) });
    if (event.king) play('crown-tooth-1', { volume: 0.6, rate: 1.2 });
    feel('light');
  }
  if (event.what === 'stack') {
    play(another(DISCS), { volume: 0.35, rate: 0.7 * climbed(event.rank) });
    feel('light');
  }
  if (event.what === 'climbed') {
    play(another(DISCS), { volume: 0.7, rate: climbed([7, 4, 2][event.step]) });
    if (!event.step) play('crown-tooth-1', { volume: 0.7, rate: 1.5 });
    feel(event.step ? 'medium' : 'success');
  }
  if (event.what === 'tooth') play(another(TEETH), { volume: 0.5, rate: 0.95 });
  if (event.what === 'rattle') {
    // Like a coin: the flatter, the faster and the higher.
    play(another(TEETH), { volume: 0.15 + 0.004 * event.slant, rate: 1.35 - 0.004 * event.slant });
  }
  if (event.what === 'down') {
    play('crown-tooth-2', { volume: 0.6, rate: 0.8 });
    feel('soft');
  }
}
