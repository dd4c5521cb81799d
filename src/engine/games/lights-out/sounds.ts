import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { HouseEvent } from './sim';

const SWITCHES = variants('key-up', 3);
const BREATHS = variants('spinner-swish', 3);
const KNOCKS = variants('key-door', 2);
const GRATES = variants('slab-grates', 3);
export const HOUSE_SOUNDS = [
  ...['switch-clack-0', 'switch-clack-3', ...SWITCHES, ...BREATHS, ...KNOCKS, ...GRATES, 'cloth-flop-0', 'silk-down', 'rustle', 'back'],
  ...['memory-owl', 'cock-crows', 'ball-yawn', 'ball-sigh-0', 'flame', 'tick'],
];

/** One click, then softer ones; the higher up, the brighter. */
export function answer(event: HouseEvent, { play, feel }: Tell) {
  if (!('high' in event)) return;
  const { what, high, on, fire } = event;
  const pitch = about((0.86 + 0.3 * high) * (on ? 1.08 : 0.94));
  if (fire) {
    const near = what === 'click' ? 1 : 0.5;
    if (on) play('flame', { volume: 0.3 * near, rate: 1.2 * pitch });
    else play(another(BREATHS), { volume: 0.2 * near, rate: 1.2 * pitch });
    return feel('light');
  }
  if (what === 'click') {
    play(on ? 'switch-clack-3' : 'switch-clack-0', { volume: 0.5, rate: pitch });
    feel('rigid');
  } else if (what === 'echo') play(another(SWITCHES), { volume: 0.2, rate: 1.15 * pitch });
  else if (what === 'blown') {
    play(another(BREATHS), { volume: 0.5, rate: about(0.9) });
    feel('light');
  } else if (what === 'duck') play(BREATHS[0], { volume: 0.14, rate: about(0.6) });
  else if (what === 'knock') {
    play(another(KNOCKS), { volume: 0.4, rate: about(0.8) });
    feel('soft');
  } else if (what === 'flicker') play('tick', { volume: 0.3, rate: about(1.3) });
  else if (what === 'blind') {
    play(on ? 'silk-down' : 'cloth-flop-0', { volume: 0.4, rate: about(on ? 1.2 : 1.4) });
    feel('light');
  } else if (what === 'turns') {
    play(another(GRATES), { volume: 0.24, rate: about(0.8) });
    feel('selection');
  } else if (what === 'over') {
    if (on) play('cock-crows', { volume: 0.34 });
    else play('ball-yawn', { volume: 0.24, rate: 0.86 });
  } else if (what === 'reads') {
    if (on) return play('ball-sigh-0', { volume: 0.3, rate: 0.8 });
    play('switch-clack-3', { volume: 0.24, rate: 1.2 });
    play('memory-owl', { volume: 0.2, rate: 0.95 });
  } else if (what === 'stays') {
    if (on) play('ball-sigh-0', { volume: 0.34, rate: about(0.9) });
    else play('tick', { volume: 0.4, rate: about(0.8) });
    feel('light');
  } else if (what === 'page') {
    play('rustle', { volume: 0.3, rate: about(1.15) });
    feel('light');
  }
}
