import type { BoardEvent } from '../../shared/boards/play';
import { answerTable, TABLE_SOUNDS } from '../../shared/boards/sounds';
import type { Tell } from '../../shared/stage/useGame';
import { storeOf } from './board';
import type { Table } from './game';
import type { MancalaEvent } from './world';

/** Up your side into your store, and down the other one: a scale of five notes, as kalimbas have it. */
const NOTES = [0, 1, 2, 4, 5, 7, 9, 8, 7, 5, 4, 2, 1, 0];
/** From the second handful in one go on, a harp joins in. */
const HARP = [5, 6, 7, 8, 9, 10, 10, 10, 10, 9, 8, 7, 6, 5];

const each = (name: string, count: number) => Array.from({ length: count }, (_, n) => `${name}-${n}`);
export const MANCALA_SOUNDS = [
  ...TABLE_SOUNDS,
  ...new Set(NOTES.map((note) => `kalimba-${note}`)),
  ...new Set(HARP.map((note) => `harp-${note}`)),
  ...each('seed-wood', 3),
  ...each('seeds-scoop', 2),
];

const some = (name: string, count: number) => `${name}-${Math.floor(count * Math.random())}`;
/** No note is struck quite like the last one. */
const nearly = () => 0.995 + 0.01 * Math.random();

export function answer(event: MancalaEvent, tell: Tell, { last, row, song }: Table) {
  const { play, note, feel } = tell;
  answerTable(event as BoardEvent, tell);
  if (event.what === 'lift' && event.weight > 0) {
    const many = Math.min(1, event.weight / 8);
    play(some('seeds-scoop', 2), { volume: 0.35 + 0.45 * many, rate: 1.15 - 0.2 * many });
    feel('light');
  }
  if (event.what === 'lift' && !event.weight) feel('selection');
  if (event.what === 'seed') {
    const { hollow, speed, flew } = event;
    const hard = Math.min(1, speed / 9);
    const isStore = hollow === storeOf(0) || hollow === storeOf(1);
    play(some('seed-wood', 3), { volume: 0.1 + 0.4 * hard, rate: (isStore ? 0.8 : 1) * (0.94 + 0.12 * Math.random()) });
    if (flew && !isStore) return;
    note('kalimba', NOTES[hollow], { volume: (flew ? 0.2 : 0.28) + 0.5 * hard, rate: nearly() });
    if (row > 1 && !flew) note('harp', HARP[hollow], { volume: Math.min(0.5, 0.12 * row), rate: nearly() });
    if (last?.side === 0 || isStore) feel(isStore ? 'medium' : 'light');
  }
  if (event.what === 'blooms') {
    const hollow = song.length ? song[event.nth % song.length] : 0;
    note('kalimba', NOTES[hollow], { volume: 0.5, rate: nearly() });
    if (event.nth % 2 === 0) note('harp', HARP[hollow], { volume: 0.3, rate: nearly() });
    feel('soft');
  }
}
