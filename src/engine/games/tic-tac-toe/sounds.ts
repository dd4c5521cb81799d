/*
 * Turns what happens on the tea table into sounds and touches of the hand. `newAnswer` gives one
 * handler to be kept for the whole game, since it remembers when it last played a swirl. Faster
 * events sound louder, and most sounds vary a little, so that repeated ones don't seem the same.
 */
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { TeaEvent } from './events';

/** C E G C: what the leaves have to say. */
const CHORD = [0, 4, 7, 12];
const BISCUITS = variants('biscuit-set', 3);
const CRUMBS = variants('biscuit-crumbs', 2);
const SUGAR = variants('sugar-set', 3);
const DROPS = variants('basin-drop', 3);
const LAPS = variants('basin-lap', 3);
export const TEA_SOUNDS = [
  ...BISCUITS,
  ...CRUMBS,
  ...SUGAR,
  ...DROPS,
  ...LAPS,
  'tea-sip',
  'gulp',
  'china-knock',
  'tick',
  ...variants('kalimba', CHORD),
];

/** Lets events be heard and felt. */
export function newAnswer({ play, note, feel }: Tell) {
  let swirled = 0;
  return (event: TeaEvent) => {
    if (event.what === 'knock' && event.side === undefined) {
      play(another(SUGAR), { volume: 0.12 + 0.05 * Math.min(9, event.speed), rate: about(1) });
      if (event.speed > 4) feel('light');
    } else if (event.what === 'knock') {
      // Full strength is reached at speed 9, where the volume is 0.9; a speed of 4.5 gives 0.525.
      // Crumbs fall only above 4.
      const hard = Math.min(1, event.speed / 9);
      // Rings are hollow, and sound higher than sticks.
      play(another(BISCUITS), { volume: 0.15 + 0.75 * hard, rate: (event.side ? 1.14 : 0.94) * (0.97 + 0.06 * Math.random()) });
      if (event.speed > 4) {
        play(another(CRUMBS), { volume: 0.3 + 0.5 * hard, rate: 0.8 + 0.2 * Math.random() });
        feel('light');
      }
    }
    if (event.what === 'lifts') {
      play('tick', { volume: 0.12, rate: 0.8 });
      feel('selection');
    }
    if (event.what === 'plop') {
      // Sugar is small.
      const sugar = event.n < 0;
      // Biscuits get one of three pitches by their number, 0.8, 0.89 or 0.98, so 0 and 3 sound
      // alike. Sugar is always higher, from 1.25 up.
      play(another(DROPS), { volume: sugar ? 0.45 : 0.7, rate: sugar ? 1.25 + 0.2 * Math.random() : 0.8 + 0.09 * (event.n % 3) });
      feel('soft');
    }
    if (event.what === 'sip') {
      play('tea-sip', { volume: 0.9, rate: about(1) });
      setTimeout(() => play('gulp', { volume: 0.35 }), 620);
      feel('medium');
    }
    if (event.what === 'drunk') play('china-knock', { volume: 0.5, rate: 0.96 + 0.08 * Math.random() });
    if (event.what === 'taps') play('china-knock', { volume: 0.2, rate: 1.3 });
    if (event.what === 'cup') play('china-knock', { volume: 0.14, rate: 1.16 });
    if (event.what === 'hot' || event.what === 'back') feel('soft');
    if (event.what === 'swirl') {
      const now = performance.now();
      // Faster stirring brings the laps closer together: 300 ms apart at speed 4, and no pause at
      // all from 14 on. Without this, a stream of swirl events would pile up sounds.
      if (now - swirled < 420 - 30 * event.speed) return;
      swirled = now;
      play(another(LAPS), { volume: 0.2 + 0.06 * event.speed, rate: 0.9 + 0.05 * event.speed });
    }
    if (event.what === 'read') {
      // The four tones start 130 ms apart, the last one after 390 ms.
      for (const [n, tone] of CHORD.entries()) setTimeout(() => note('kalimba', tone, { volume: 0.45 }), 130 * n);
      feel('success');
    }
  };
}
