import { another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { MahjongEvent } from './sim';

const CLACKS = variants('bone-clack', 3);
const SLIDES = variants('bone-slide', 2);
const TICKS = variants('ice-tick', 3);
const PEEPS = variants('piper-peep', 2);
export const MAHJONG_SOUNDS = [
  ...CLACKS,
  ...SLIDES,
  ...PEEPS,
  'bone-hall',
  ...TICKS,
  'ice-break-1',
  'ice-thaw',
  'wind-gust',
  'snow-step-0',
  'snow-step-1',
  'back',
];

/** Heavy tiles. The fewer there are, the longer the room answers; then snow swallows all of it. */
export function answer(event: MahjongEvent, { play, feel }: Tell) {
  const wild = 0.96 + 0.08 * Math.random();
  if (event.what === 'click') {
    const empty = 1 - event.left / event.of;
    const snow = event.snow ? 0.55 : 1;
    play(another(CLACKS), { volume: 0.75 * snow, rate: wild * (event.snow ? 0.86 : 1) });
    if (!event.snow && empty > 0.2) play('bone-hall', { volume: 0.5 * empty, rate: wild });
    feel('rigid');
  } else if (event.what === 'pick') {
    play(another(CLACKS), { volume: 0.16, rate: 1.3 * wild });
    feel('light');
  } else if (event.what === 'back' || event.what === 'lands') play(another(CLACKS), { volume: 0.12, rate: 0.85 * wild });
  else if (event.what === 'turns') play(another(CLACKS), { volume: 0.2, rate: 1.12 * wild });
  else if (event.what === 'held') {
    play(another(SLIDES), { volume: 0.3, rate: 1.3 * wild });
    feel('soft');
  } else if (event.what === 'frozen') {
    play(another(TICKS), { volume: 0.4, rate: wild });
    feel('rigid');
  } else if (event.what === 'swept') {
    play(another(variants('snow-step', 2)), { volume: 0.22, rate: 1.25 * wild });
    feel('soft');
  } else if (event.what === 'slide') {
    play(another(SLIDES), { volume: 0.2 + 0.4 * event.speed, rate: (0.85 + 0.3 * event.speed) * wild });
    feel('selection');
  } else if (event.what === 'season') play('wind-gust', { volume: 0.14, rate: 1.15 - 0.1 * event.season });
  else if (event.what === 'thaws') {
    play('ice-break-1', { volume: 0.4, rate: 1.15 * wild });
    play('ice-thaw', { volume: 0.4 });
  } else if (event.what === 'hop') {
    play(another(variants('snow-step', 2)), { volume: 0.07, rate: 1.9 * wild });
    if (event.peeps) play(another(PEEPS), { volume: 0.2, rate: wild });
  }
}
