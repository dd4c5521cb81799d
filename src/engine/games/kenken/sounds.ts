import { variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { KenkenEvent } from './sim';

const PEEPS = variants('choir-peep', 3);
const TICKS = variants('metal-tick', 3);
export const KENKEN_SOUNDS = [...PEEPS, ...TICKS, 'china-knock', 'china-lid', 'glaze-ping-0', 'moth-wings', 'brush', 'back'];

/** Half tones over the deepest bird: five notes, which sound well together. */
const VOICES = [0, 7, 4, 12, 2, 9, 16, 5 + 9, 19, 7 + 14];
/** Of the numbers: what lies on a board is its tune. */
const TONES = [0, 0, 2, 4, 7, 9, 12];
const pitched = (halfTones: number) => 2 ** (halfTones / 12);

/** Lets the board be heard and felt: a number lands the brighter the smaller it is, and every bird has a voice of its own. */
export function answer(event: KenkenEvent, { play, feel }: Tell) {
  const wild = 0.97 + 0.06 * Math.random();
  if ('number' in event) {
    const { what, number } = event;
    if (what === 'laid' && !number) play('back', { volume: 0.4 });
    else if (what === 'laid') {
      play('china-knock', { volume: 0.55, rate: (1.36 - 0.08 * number) * wild });
      feel('rigid');
    } else if (what === 'noted') {
      play('brush', { volume: 0.35, rate: 1.6 * wild });
      feel('light');
    } else if (what === 'tick') {
      play(TICKS[number % 3], { volume: 0.3, rate: 0.8 + 0.07 * number });
      feel('selection');
    }
    return;
  }
  const { what, cage, left } = event;
  const voice = pitched(VOICES[cage % VOICES.length] - 12);
  if (what === 'lift') {
    play('china-lid', { volume: 0.42, rate: 1.25 * wild });
    play(PEEPS[cage % 3], { volume: 0.4, rate: voice });
    feel('soft');
  } else if (what === 'duck') play('china-lid', { volume: 0.5, rate: 0.85 * wild });
  else if (what === 'perch') play('moth-wings', { volume: 0.25, rate: 1.2 * wild });
  else if (what === 'greet') play(PEEPS[cage % 3], { volume: 0.22, rate: 0.75 * wild });
  else if (what === 'silence') {
    // They end on one chord.
    for (let n = 0; n < 3; n++) play(PEEPS[n], { volume: 0.3, rate: pitched([0, 4, 7][n] - 12) });
  }
  // The last notes of a bird fall a little, as it runs out of breath.
  else if (event.what === 'note')
    play(PEEPS[(cage + left) % 3], {
      volume: 0.34 + 0.12 * Math.random(),
      rate: pitched(TONES[event.tone] - (cage % 2 ? 0 : 12)) * (left < 2 ? 0.97 : 1) * (0.995 + 0.01 * Math.random()),
    });
}
