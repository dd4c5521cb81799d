import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { BridgesEvent } from './sim';

const CLATTERS = variants('tile-tock', 3);
const KNOCKS = variants('beech-knock', 3);
const LAPS = variants('basin-lap', 3);
const BELLS = variants('hill-bell', 3);
/** Each lamp that lights is a little higher, wherever it is. */
const LAMPS = [2, 4, 5, 7, 8, 9];
export const BRIDGES_SOUNDS = [
  ...[...CLATTERS, ...KNOCKS, ...LAPS, ...BELLS, ...variants('kalimba', LAMPS)],
  ...['wood-place', 'splash', 'card-place', 'rustle', 'back', 'paper-slips'],
];

/** Planks clatter, water laps, and lamps ring. The further up, the brighter. */
export function answer(event: BridgesEvent, { play, note, feel }: Tell) {
  if (event.what === 'laid') return;
  const { what, high } = event;
  const pitch = about(0.9 + 0.25 * high);
  if (what === 'plank') {
    play(another(CLATTERS), { volume: 0.3, rate: 1.15 * pitch });
    feel('selection');
  } else if (what === 'joined') {
    play('wood-place', { volume: 0.5, rate: pitch });
    feel('medium');
  } else if (what === 'half') play(another(KNOCKS), { volume: 0.3, rate: 0.8 * pitch });
  else if (what === 'taken up') play(another(CLATTERS), { volume: 0.4, rate: 0.8 * pitch });
  else if (what === 'blocked') {
    play(another(KNOCKS), { volume: 0.42, rate: 0.75 * pitch });
    feel('rigid');
  } else if (what === 'splash') play('splash', { volume: 0.3, rate: 1.1 * pitch });
  else if (what === 'lamp') {
    note('kalimba', LAMPS[Math.min(5, Math.floor(6 * high))], { volume: 0.42 });
    feel('light');
  } else if (what === 'too many') {
    play(another(LAPS), { volume: 0.5, rate: 0.8 });
    feel('soft');
  } else if (what === 'moored') {
    play(another(LAPS), { volume: 0.5, rate: 1.1 });
    play(another(KNOCKS), { volume: 0.5, rate: 0.7 });
    feel('medium');
  } else if (what === 'all lit') {
    // twice, like a thumb on a bicycle
    play(BELLS[2], { volume: 0.3, rate: 1.5 });
    play(BELLS[2], { volume: 0.36, rate: 1.52 });
  } else if (what === 'rattle') play(another(CLATTERS), { volume: 0.15, rate: 1.4 * pitch });
  else if (what === 'letter') play('card-place', { volume: 0.3, rate: pitch });
  else if (what === 'waits') play(BELLS[1], { volume: 0.34, rate: 1.5 });
  else if (what === 'for you') {
    play('paper-slips', { volume: 0.4, rate: 0.9 });
    feel('success');
  } else if (what === 'reads' || what === 'opened' || what === 'sealed') {
    play('rustle', { volume: 0.34, rate: about(what === 'opened' ? 0.9 : 1.2) });
    feel('light');
  }
}
