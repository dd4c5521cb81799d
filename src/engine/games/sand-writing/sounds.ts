import { clamp, lerp } from '@/kit/numbers/random';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { BeachEvent } from './beach';

const COMES = variants('wave-comes', 2);
const GOES = variants('wave-goes', 2);
const LAPS = variants('sea-laps', 3);
const PEEPS = variants('piper-peep', 2);

export const BEACH_SOUNDS = [...COMES, ...GOES, ...LAPS, ...PEEPS, 'shell-lies', 'drop', 'sparkle'];

let felt = 0;

/** Lets an event be heard and felt; `press` is the sound of sand, for as long as a finger goes through it. At night the sea only whispers. */
export function answer(event: BeachEvent, { play, feel }: Tell, press: (volume: number) => void) {
  const aside = about(1);
  if (event.what === 'crunch') {
    const { speed, wet } = event;
    press(clamp((0.16 + (speed / 700) ** 0.7) * lerp(1, 0.72, wet), 0, 1));
    felt += speed / 60;
    if (felt < 26) return;
    felt = 0;
    feel('selection');
  }
  if (event.what === 'comes' || event.what === 'goes') {
    // slower waves sound lower
    const { hour, what } = event;
    play(another(what === 'comes' ? COMES : GOES), { rate: lerp(1, 0.72, hour) * aside, volume: lerp(0.75, 0.24, hour) });
  }
  if (event.what === 'laps') play(another(LAPS), { rate: lerp(1, 0.8, event.hour) * aside, volume: lerp(0.2, 0.08, event.hour) });
  if (event.what === 'peeps') play(another(PEEPS), { rate: aside, volume: 0.3 });
  if (event.what === 'splash') {
    play('drop', { rate: 0.9 * aside, volume: 0.35 });
    feel('light');
  }
  if (event.what === 'lifts' || event.what === 'lies') {
    play('shell-lies', { rate: event.what === 'lifts' ? 1.25 * aside : aside, volume: 0.4 });
    feel('light');
  }
  if (event.what === 'shy') feel('soft');
  if (event.what === 'stars') play('sparkle', { rate: 0.7, volume: 0.12 });
  if (event.what === 'hatches') {
    play('shell-lies', { rate: 0.7 * aside, volume: 0.16 });
    feel('soft');
  }
  if (event.what === 'swims') {
    play('drop', { rate: 0.75 * aside, volume: 0.2 });
    feel('success');
  }
}
