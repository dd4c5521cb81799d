/*
 * Turns each event of the tangram's simulation into a sound and, for the more tangible ones, a
 * touch feedback. A single chain of cases on the event's name picks the sample, volume and pitch;
 * nothing is kept between calls, and a name without a case stays silent.
 */
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import { KINDS } from './pieces';
import type { TangramEvent } from './sim';

const TOCKS = variants('tile-tock', 3);
const SETS = variants('lacquer-set', 3);
const RUBS = variants('tile-rub', 3);
const PLOPS = variants('cork-plop', 3);
export const TANGRAM_SOUNDS = [...TOCKS, ...SETS, ...RUBS, ...PLOPS, 'pour', 'back'];

/** Larger pieces sound deeper. */
export function answer(event: TangramEvent, { play, feel }: Tell) {
  const { what } = event;
  // Events without a kind, or with a negative one, count as area 2, so the lookup never gets a
  // negative index.
  const area = 'kind' in event && event.kind >= 0 ? KINDS[event.kind].area : 2;
  // Area 2 gives 1.34 - 0.24 = 1.1, area 4 gives 0.86. The water, pouring and walking cases below
  // ignore this and set their own rate.
  const rate = about(1.34 - 0.12 * area);
  if (what === 'laid') {
    play(another(TOCKS), { volume: 0.6, rate });
    feel('medium');
  } else if (what === 'lifted') {
    play(another(RUBS), { volume: 0.22, rate });
    feel('selection');
  } else if (what === 'turned' || what === 'over') {
    play(another(SETS), { volume: what === 'over' ? 0.4 : 0.25, rate });
    feel('light');
  } else if (what === 'knocks') play(another(TOCKS), { volume: 0.1 + 0.4 * event.strength, rate });
  else if (what === 'slips' || what === 'shrugs') {
    // A fifth below the piece's usual rate: 1.1 becomes 0.88.
    play(another(RUBS), { volume: 0.3, rate: 0.8 * rate });
    feel('soft');
  } else if (what === 'splash') play(another(PLOPS), { volume: 0.3, rate: about(1.2) });
  // A basin takes longer than a cup.
  else if (what === 'pours') play('pour', { volume: 0.6, rate: 0.55 });
  else if (what === 'splashes') {
    play(another(PLOPS), { volume: 0.8, rate: about(0.8) });
    feel('heavy');
  } else if (what === 'steps') {
    play(another(SETS), { volume: 0.5, rate: about(0.8) });
    feel('light');
  } else if (what === 'shakes') {
    // The three are requested in one go with no delay between them, each quiet because they add
    // up.
    for (const at of [1.3, 1, 1.15]) play(another(TOCKS), { volume: 0.2, rate: about(at) });
    feel('success');
  }
}
