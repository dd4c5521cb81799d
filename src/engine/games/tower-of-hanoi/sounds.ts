/*
 * Turns what happens in the world into sound and touch. Events come one at a time to `answer`,
 * which picks a branch by `what` and passes volumes, rates and haptics to the `Tell`; ring notes
 * go through `ring`. Events without a branch, such as `picked` or `moved`, stay silent.
 */
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { HanoiEvent } from './world';

const SETS = variants('lacquer-set', 3);
const RUBS = variants('tile-rub', 3);
const BARS = variants('marimba', 3);
/**
 * There is no 4, so `tinkle` uses its ring as an index here: ring 4 gets chime 5, and rings 7 to 9
 * share chime 7, played faster.
 */
const CHIMES = [0, 1, 2, 3, 5, 6, 7];
export const HANOI_SOUNDS = [...SETS, ...RUBS, ...BARS, ...variants('chime', CHIMES), 'board-hum', 'beam-creak-0', 'small-metal', 'back'];

/** C D E G A over two octaves, from the largest ring to the smallest: which bar is struck, and how much higher than it is tuned. */
const SCALE = [
  [0, 0],
  [0, 2],
  [0, 4],
  [1, 0],
  [1, 2],
  [1, 5],
  [2, 0],
  [2, 2],
  [2, 5],
  [2, 7],
] as const;

function ring(size: number, volume: number, { note }: Tell) {
  // Size 9 takes the first entry, size 0 the last: bar 2 raised by 7 semitones, a rate of about
  // 1.5. A size outside 0 to 9 has no entry, and the destructuring would throw.
  const [bar, up] = SCALE[9 - size];
  note('marimba', bar, { volume, rate: 2 ** (up / 12) });
}

/** Each ring has its note; it is struck as hard as it lands. */
export function answer(event: HanoiEvent, tell: Tell) {
  const { play, note, feel } = tell;
  if (event.what === 'clink') {
    const { size, strength, felt } = event;
    ring(size, 0.15 + 0.6 * strength, tell);
    // A walking tower clinks at speed 420, a strength of about 0.47, so it passes this threshold
    // and the one for `light`.
    if (strength > 0.2) play(another(SETS), { volume: 0.1 + 0.4 * strength, rate: about(1.25 - 0.05 * size) });
    if (felt) feel('soft');
    else if (strength > 0.3) feel('light');
  } else if (event.what === 'sings') ring(event.size, 0.55, tell);
  else if (event.what === 'lifted' || event.what === 'free') {
    play(another(RUBS), { volume: event.what === 'free' ? 0.12 : 0.24, rate: about(1.5 - 0.06 * event.size) });
    feel('selection');
  } else if (event.what === 'jams' || event.what === 'heavy') {
    // Larger rings creak lower: about 1.5 for size 0, 0.87 for size 9.
    play('beam-creak-0', { volume: 0.4, rate: about(1.5 - 0.07 * event.size) });
    feel('rigid');
  } else if (event.what === 'refused' || event.what === 'no-way') {
    play(another(RUBS), { volume: 0.4, rate: about(0.7) });
    feel('warning');
  } else if (event.what === 'hums') {
    play('board-hum', { volume: 0.4, rate: about(1.1 + 0.16 * event.peg) });
    feel('light');
  } else if (event.what === 'nods') play(another(SETS), { volume: 0.16, rate: about(1.5) });
  else if (event.what === 'finger') {
    note('chime', 0, { volume: 0.16 });
    feel('soft');
  } else if (event.what === 'slips') play(another(SETS), { volume: 0.4, rate: about(0.8) });
  else if (event.what === 'stands') feel('success');
  else if (event.what === 'tinkle')
    note('chime', CHIMES[Math.min(event.ring, CHIMES.length - 1)], { volume: 0.14, rate: event.ring > 6 ? 1.5 : 1 });
  else if (event.what === 'ringlet') {
    play('small-metal', { volume: 0.5, rate: about(1.1) });
    note('chime', 5, { volume: 0.3 });
    feel('success');
  }
}
