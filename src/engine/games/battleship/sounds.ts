import type { Tell } from '../../shared/stage/useGame';
import type { BathEvent } from './world';

const each = (name: string, count: number) => Array.from({ length: count }, (_, n) => `${name}-${n}`);
export const SEA_SOUNDS = [
  ...each('cork-plop', 3),
  ...each('tin-tonk', 3),
  ...each('tin-whistle', 2),
  ...each('ice-quack', 3),
  ...each('foam-squash', 3),
  ...each('drain-gurgle', 3),
  ...each('basin-drop', 3),
  'swoosh',
  'foam-hiss',
  'dish-plug',
  'dish-slurp',
  'tick',
];

const some = (name: string, count: number) => `${name}-${Math.floor(count * Math.random())}`;

export function answer(event: BathEvent, { play, feel }: Tell) {
  if (event.what === 'press') {
    play(some('foam-squash', 3), { volume: 0.28, rate: 1.25 });
    feel('selection');
  }
  if (event.what === 'pushes') play('foam-hiss', { volume: 0.35, rate: 1.1 });
  if (event.what === 'turns') {
    play(some('foam-squash', 3), { volume: 0.35, rate: 0.95 });
    feel('light');
  }
  if (event.what === 'rummage') play(some('foam-squash', 3), { volume: 0.24, rate: 0.75 + 0.3 * Math.random() });
  if (event.what === 'pat') play(some('foam-squash', 3), { volume: 0.4, rate: 0.8 });
  if (event.what === 'closes') {
    play('foam-hiss', { volume: 0.7, rate: 0.85 });
    feel('medium');
  }
  if (event.what === 'flies') play('swoosh', { volume: 0.16, rate: 1.5 });
  if (event.what === 'plop') {
    // Your own tub is the smaller one, and farther from your ears.
    play(some('cork-plop', 3), { volume: event.to ? 0.4 : 0.8, rate: event.to ? 1.15 : 1 });
    feel(event.to ? 'soft' : 'light');
  }
  if (event.what === 'tonk') {
    play(some('tin-tonk', 3), { volume: event.to ? 0.5 : 0.9, rate: event.to ? 1.15 : 1 });
    feel(event.to ? 'light' : 'rigid');
  }
  if (event.what === 'quack') {
    play(some('ice-quack', 3), { volume: 0.8, rate: event.to ? 1.2 : 1 });
    play('foam-hiss', { volume: 0.5, rate: 1.3 });
    feel('medium');
  }
  if (event.what === 'whistle') {
    // The longer the ship, the deeper its pipe.
    play(some('tin-whistle', 2), { volume: event.to ? 0.35 : 0.7, rate: [0, 0, 1.35, 1.12, 0.88][event.long] });
    play('foam-hiss', { volume: event.to ? 0.2 : 0.4, rate: 1.3 });
    feel('success');
  }
  if (event.what === 'docks') play(some('tin-tonk', 3), { volume: 0.25, rate: 1.5 });
  if (event.what === 'pulls') {
    play('dish-plug', { volume: 0.9 });
    feel('heavy');
  }
  if (event.what === 'gurgle') {
    play(some('drain-gurgle', 3), { volume: 0.35 + 0.5 * event.much, rate: 0.85 + 0.4 * event.much });
    feel('soft');
  }
  if (event.what === 'drained') play('dish-slurp', { volume: 0.8 });
  if (event.what === 'stuck') play(some('basin-drop', 3), { volume: 0.3 });
}
