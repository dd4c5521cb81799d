import { clamp } from '@/kit/numbers/random';
import type { useTimers } from '@/kit/time/timers';
import { another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { RippleEvent } from './world';

const DROPS = variants('basin-drop', 3);
const LAPS = variants('basin-lap', 3);
const PINGS = variants('glaze-ping', 3);
/** C D E G. */
const BOWLS = [1, 1.122, 1.26, 1.498];

export const RIPPLE_SOUNDS = [...DROPS, ...LAPS, ...variants('china-bell', 3), 'china-bowl-0', ...PINGS];

/** Lets an event be heard and felt: the heavier a drop, the lower it sounds, and the higher the water leaps, the higher. */
export function answer(event: RippleEvent, { play, feel }: Tell, after: ReturnType<typeof useTimers>['after']) {
  const loose = 0.97 + 0.06 * Math.random();
  const drop = (rate: number, volume: number) => play(another(DROPS), { rate: rate * loose, volume });
  const lap = (rate: number, volume: number) => play(another(LAPS), { rate: rate * loose, volume });
  const ping = (volume: number) => play(another(PINGS), { rate: 0.9 + 0.25 * Math.random(), volume });
  switch (event.what) {
    case 'touch':
      drop(2.3, 0.1);
      return feel('selection');
    case 'lap':
      return lap(1.15 - 0.3 * event.size, 0.12 + 0.4 * event.size);
    case 'slop':
      lap(0.8, 0.6);
      return feel('light');
    case 'splash':
      if (event.size < 0.3) return drop(1.9 - 1.5 * event.size, 0.12);
      drop(1.5 - 0.85 * event.size, 0.2 + 0.6 * event.size);
      return event.size > 0.45 && feel('light');
    case 'leap':
      return drop(0.9 + 0.9 * event.high, 0.1 + 0.25 * event.high);
    case 'knock':
      return play('china-bowl-0', { rate: 2.6 * loose, volume: 0.08 + 0.2 * event.size });
    case 'clink':
      return ping(0.25);
    case 'bell':
      play(`china-bell-${event.bell}`, { volume: 0.35 + 0.5 * event.strength });
      return feel('success');
    case 'setting':
      for (let n = 0; n < 9; n++) after(1500 + 260 * n + 300 * Math.random(), () => ping(clamp(0.5 - 0.04 * n, 0.1, 1)));
      return;
    case 'bowl':
      play('china-bowl-0', { rate: BOWLS[event.note], volume: 0.5 });
      return feel('light');
  }
}
