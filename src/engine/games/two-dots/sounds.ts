import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { Event } from './world';

/** The thread tightens: a note higher with each dot. */
const NOTES = [2, 4, 5, 6, 7, 8, 9, 10, 11, 12, 14];
const noteOf = (nth: number) => NOTES[Math.min(nth - 1, NOTES.length - 1)];
/** Whoever has got the scarf answers a finger. */
const VOICES = [
  ['ice-quack-0', 0.85],
  ['metal-tick-0', 0.7],
  ['snow-step-0', 1],
  ['glass-tock-0', 1.1],
  ['ice-quack-0', 1.25],
  ['snow-step-0', 0.7],
  ['ice-quack-0', 0.62],
  ['beam-creak-0', 1.4],
] as const;

const CLICKS = variants('needle-click', 3);
const SITS = variants('dot-sits', 3);

export const DOTS_SOUNDS = [
  ...variants('kalimba', NOTES),
  ...CLICKS,
  ...SITS,
  'thread-runs',
  'scarf-wraps',
  'pop-soft',
  'back',
  ...VOICES.map(([name]) => name),
];

export function answer(event: Event, round: number, { play, note, feel }: Tell) {
  if (event.what === 'linked') {
    note('kalimba', noteOf(event.nth), { volume: 0.42 });
    feel('selection');
  }
  if (event.what === 'unlinked') note('kalimba', noteOf(Math.max(1, event.nth)), { volume: 0.18 });
  if (event.what === 'looped') {
    for (const step of [0, 2, 4]) note('kalimba', noteOf(event.nth + step), { volume: 0.3 });
    feel('medium');
  }
  if (event.what === 'drawn') play('thread-runs', { volume: 0.24, rate: Math.max(0.75, 1.25 - 0.05 * event.cells.length) });
  if (event.what === 'pop') play('pop-soft', { volume: 0.12, rate: 1.1 + 0.05 * (event.nth % 8) });
  if (event.what === 'stitch') play(another(CLICKS), { volume: 0.13, rate: about(1) });
  if (event.what === 'fallen') play(another(SITS), { volume: 0.09, rate: about(1) });
  if (event.what === 'row') feel('light');
  if (event.what === 'button') {
    play(another(CLICKS), { volume: 0.4, rate: 0.6 });
    feel('rigid');
  }
  if (event.what === 'looks') play(VOICES[round % VOICES.length][0], { volume: 0.2, rate: 1.1 * VOICES[round % VOICES.length][1] });
  if (event.what === 'comes') play('scarf-wraps', { volume: 0.26, rate: 0.8 });
  if (event.what === 'wrapped') {
    play('scarf-wraps', { volume: 0.34 });
    feel('success');
  }
  if (event.what === 'poked') {
    const [name, rate] = VOICES[round % VOICES.length];
    play(name, { volume: 0.34, rate: about(rate) });
    feel('soft');
  }
}
