import type { BoardEvent } from '../../shared/boards/play';
import { answerTable, TABLE_SOUNDS } from '../../shared/boards/sounds';
import { another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { ReversiEvent } from './world';

const DISCS = variants('lacquer-set', 3);
const CLACKS = variants('disc-clack', 3);
const TEETH = variants('crown-tooth', 3);
export const REVERSI_SOUNDS = [...TABLE_SOUNDS, ...DISCS, ...CLACKS, ...TEETH];

/** Five notes that climb: a long line plays the longer tune. */
const STEPS = [1, 9 / 8, 5 / 4, 3 / 2, 5 / 3];
const climbed = (n: number) => STEPS[n % 5] * 2 ** Math.min(2, Math.floor(n / 5));

/** `yours` is the side of your discs. */
export function answer(event: ReversiEvent, tell: Tell, yours: number) {
  const { play, feel, best } = tell;
  answerTable(event as BoardEvent, tell);
  if (event.what === 'lift') {
    play('tick', { volume: 0.14, rate: 1.2 });
    feel('selection');
  }
  if (event.what === 'peek') {
    // One hears how many there are before one sets.
    play('tick', { volume: 0.1 + 0.02 * event.n, rate: 0.8 * climbed(event.n) });
    feel('selection');
  }
  if (event.what === 'set') {
    play(another(CLACKS), { volume: 0.3 + 0.05 * Math.min(9, event.speed), rate: 0.94 + 0.04 * (event.x % 3) });
    feel('rigid');
  }
  if (event.what === 'click') {
    play(another(DISCS), { volume: Math.min(0.9, 0.4 + 0.05 * event.speed), rate: 0.84 * climbed(event.n) });
    feel(event.n > 5 ? 'rigid' : 'light');
  }
  if (event.what === 'gilt' && event.n < 5) {
    setTimeout(() => play(another(TEETH), { volume: 0.4, rate: 0.8 * climbed(event.n) }), 80 * event.n);
    if (!event.n) feel('soft');
  }
  if (event.what === 'stack') {
    // The higher a tower, the higher its tone; the last few are heard alone.
    play(another(CLACKS), { volume: event.last ? 0.6 : 0.32, rate: 0.7 + 0.022 * event.n + 0.03 * event.side });
    if (event.last) feel('light');
  }
  if (event.what === 'counted') {
    best({ score: yours ? event.dark : event.pale });
    feel('success');
  }
}
