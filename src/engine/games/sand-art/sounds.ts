import { clamp } from '@/kit/numbers/random';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { TableEvent } from './table';

const SLIDES = variants('sand-slide', 3);

export const TABLE_SOUNDS = [...SLIDES, 'cork-squeak', 'straw-sips', 'rustle', 'china-knock', 'wood-place', 'chime', 'cat-purrs'];

/** What lasts as long as a hand pours or draws: how loud each is, from 0 to 1. */
export type Hisses = { sand: (volume: number) => void; glass: (volume: number) => void; stick: (volume: number) => void };

let slid = 0;
let felt = 0;

/** Lets an event be heard and felt. Bare glass rings, and is quiet as soon as sand covers it. */
export function answer(event: TableEvent, { play, feel }: Tell, { sand, glass, stick }: Hisses) {
  const aside = about(1);
  const { what } = event;
  if (what === 'hiss') {
    sand(0.62 * (1 - 0.8 * event.bare));
    glass(0.8 * event.bare);
    felt++;
    if (felt % 9 === 0) feel('selection');
  }
  if (what === 'slide') {
    slid += event.much;
    if (slid < 260) return;
    play(another(SLIDES), { rate: aside, volume: clamp(event.much / 70, 0.12, 0.7) });
    slid = 0;
  }
  if (what === 'scrape') stick(clamp(0.12 + event.speed / 16, 0, 0.8));
  if (what === 'takes') play('rustle', { rate: 1.5 * aside, volume: 0.16 });
  if (what === 'sucks') play('straw-sips', { rate: aside, volume: 0.6 });
  if (what === 'squeaks') play('cork-squeak', { rate: aside, volume: 0.7 });
  if (what === 'tray') play('rustle', { rate: aside, volume: 0.3 });
  if (what === 'full') {
    play('china-knock', { rate: 1.2, volume: 0.3 });
    feel('rigid');
  }
  if (what === 'corked') feel('medium');
  if (what === 'sets') {
    play('wood-place', { rate: 0.9, volume: 0.5 });
    play('chime', { rate: 0.9, volume: 0.3 });
    feel('success');
  }
  if (what === 'other') play('china-knock', { rate: 1.35 * aside, volume: 0.3 });
  if (what === 'purrs') {
    play('cat-purrs', { rate: aside, volume: 0.5 });
    feel('soft');
  }
}
