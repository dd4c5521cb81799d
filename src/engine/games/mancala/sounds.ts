/*
 * Turns what happens on the board into sounds and taps of the phone. `answer` first hands each
 * event to the shared table sounds, then adds its own for lifted handfuls, falling seeds and the
 * flowers at the end. The hollow picks the note from both scales, while the table tells how many
 * handfuls went in one go and which song the flowers play.
 */
import type { BoardEvent } from '../../shared/boards/play';
import { answerTable, TABLE_SOUNDS } from '../../shared/boards/sounds';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import { storeOf } from './board';
import type { Table } from './game';
import type { MancalaEvent } from './world';

/** Up your side into your store, and down the other one: a scale of five notes, as kalimbas have it. */
const NOTES = [0, 1, 2, 4, 5, 7, 9, 8, 7, 5, 4, 2, 1, 0];
/** From the second handful in one go on, a harp joins in. */
const HARP = [5, 6, 7, 8, 9, 10, 10, 10, 10, 9, 8, 7, 6, 5];

const SEEDS = variants('seed-wood', 3);
const SCOOPS = variants('seeds-scoop', 2);
/**
 * The scales go up and down again, so the sets keep each note from being listed twice.
 */
export const MANCALA_SOUNDS = [
  ...TABLE_SOUNDS,
  ...new Set(variants('kalimba', NOTES)),
  ...new Set(variants('harp', HARP)),
  ...SEEDS,
  ...SCOOPS,
];

/** No note is struck quite like the last one. */
const nearly = () => 0.995 + 0.01 * Math.random();

export function answer(event: MancalaEvent, tell: Tell, { last, row, song }: Table) {
  const { play, note, feel } = tell;
  answerTable(event as BoardEvent, tell);
  if (event.what === 'lift' && event.weight > 0) {
    // Four seeds give 0.5, so volume 0.575 and rate 1.05; from eight on, a handful gets no louder
    // or deeper.
    const many = Math.min(1, event.weight / 8);
    play(another(SCOOPS), { volume: 0.35 + 0.45 * many, rate: 1.15 - 0.2 * many });
    feel('light');
  }
  if (event.what === 'lift' && !event.weight) feel('selection');
  if (event.what === 'seed') {
    const { hollow, speed, flew } = event;
    const hard = Math.min(1, speed / 9);
    const isStore = hollow === storeOf(0) || hollow === storeOf(1);
    play(another(SEEDS), { volume: 0.1 + 0.4 * hard, rate: about(isStore ? 0.8 : 1) });
    // Seeds that flew into a hollow only knock on the wood; those that flew into a store ring as
    // well.
    if (flew && !isStore) return;
    note('kalimba', NOTES[hollow], { volume: (flew ? 0.2 : 0.28) + 0.5 * hard, rate: nearly() });
    // The second handful gives 0.24, the fourth 0.48, and from the fifth on it stays at 0.5.
    if (row > 1 && !flew) note('harp', HARP[hollow], { volume: Math.min(0.5, 0.12 * row), rate: nearly() });
    if (last?.side === 0 || isStore) feel(isStore ? 'medium' : 'light');
  }
  if (event.what === 'blooms') {
    // With more flowers than notes the song starts again; an empty song would make the remainder
    // NaN, so hollow 0 stands in.
    const hollow = song.length ? song[event.nth % song.length] : 0;
    note('kalimba', NOTES[hollow], { volume: 0.5, rate: nearly() });
    if (event.nth % 2 === 0) note('harp', HARP[hollow], { volume: 0.3, rate: nearly() });
    feel('soft');
  }
}
