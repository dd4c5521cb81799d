import { clamp } from '@/kit/numbers/random';
import { another, variants } from '../../shared/sounds/variants';
import type { useGame } from '../../shared/stage/useGame';
import type { SoapEvent } from './world';

/** A long stroke needs them all: each is heard again only after a moment. */
const CRACKLES = variants('soap-crackle', 4);

export const SOAP_SOUNDS = [
  ...CRACKLES,
  'click-soft',
  'wood-place',
  'pop-soft',
  'stone-place',
  'thud',
  'chime',
  'sparkle',
  'swoosh',
  'rubber-snap',
];

/** Lets an event be heard and felt. Thick soap cracks deep and loud, a thin curl only whispers. */
export function answer(event: SoapEvent, { play, feel }: Pick<ReturnType<typeof useGame>, 'play' | 'feel'>) {
  if (event.what === 'crackle') {
    const { thick, speed } = event;
    play(another(CRACKLES), {
      rate: clamp(1.5 - 0.075 * thick + speed / 4500, 0.7, 1.8),
      volume: clamp((0.16 + 0.075 * thick) * (0.5 + speed / 900), 0.08, 1),
    });
    feel(thick > 5 ? 'light' : 'selection');
  }
  if (event.what === 'bite') play('click-soft', { rate: 0.8, volume: 0.35 });
  if (event.what === 'bump' || event.what === 'inside') {
    play('stone-place', { rate: 1.3, volume: 0.3 });
    feel('rigid');
  }
  if (event.what === 'through') {
    play('wood-place', { rate: 0.9, volume: 0.3 });
    feel('medium');
  }
  if (event.what === 'torn') play(CRACKLES[0], { rate: 1.9, volume: 0.3 });
  if (event.what === 'land') {
    play('wood-place', { rate: clamp(30 / event.size, 0.9, 2), volume: clamp(event.size / 110, 0.05, 0.3) });
    feel('soft');
  }
  if (event.what === 'pulled') {
    play('rubber-snap', { rate: 0.7, volume: 0.3 });
    play('pop-soft', { rate: 0.8, volume: 0.6 });
    feel('heavy');
  }
  if (event.what === 'free') {
    play('chime', { volume: 0.6 });
    feel('success');
  }
  if (event.what === 'shelved') play('pop-soft', { rate: 1.1, volume: 0.5 });
  if (event.what === 'stands') {
    play('thud', { rate: 1.2, volume: 0.55 });
    feel('medium');
  }
}
