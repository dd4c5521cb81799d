import { another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { BathEvent } from './world';

const PLOPS = variants('cork-plop', 3);
const TONKS = variants('tin-tonk', 3);
const PIPES = variants('tin-whistle', 2);
const QUACKS = variants('ice-quack', 3);
const SQUASHES = variants('foam-squash', 3);
const GURGLES = variants('drain-gurgle', 3);
const DROPS = variants('basin-drop', 3);
export const SEA_SOUNDS = [
  ...PLOPS,
  ...TONKS,
  ...PIPES,
  ...QUACKS,
  ...SQUASHES,
  ...GURGLES,
  ...DROPS,
  'swoosh',
  'foam-hiss',
  'dish-plug',
  'dish-slurp',
  'tick',
];

export function answer(event: BathEvent, { play, feel }: Tell) {
  if (event.what === 'press') {
    play(another(SQUASHES), { volume: 0.28, rate: 1.25 });
    feel('selection');
  }
  if (event.what === 'pushes') play('foam-hiss', { volume: 0.35, rate: 1.1 });
  if (event.what === 'turns') {
    play(another(SQUASHES), { volume: 0.35, rate: 0.95 });
    feel('light');
  }
  if (event.what === 'rummage') play(another(SQUASHES), { volume: 0.24, rate: 0.75 + 0.3 * Math.random() });
  if (event.what === 'pat') play(another(SQUASHES), { volume: 0.4, rate: 0.8 });
  if (event.what === 'closes') {
    play('foam-hiss', { volume: 0.7, rate: 0.85 });
    feel('medium');
  }
  if (event.what === 'flies') play('swoosh', { volume: 0.16, rate: 1.5 });
  if (event.what === 'plop') {
    // Your own tub is the smaller one, and farther from your ears.
    play(another(PLOPS), { volume: event.to ? 0.4 : 0.8, rate: event.to ? 1.15 : 1 });
    feel(event.to ? 'soft' : 'light');
  }
  if (event.what === 'tonk') {
    play(another(TONKS), { volume: event.to ? 0.5 : 0.9, rate: event.to ? 1.15 : 1 });
    feel(event.to ? 'light' : 'rigid');
  }
  if (event.what === 'quack') {
    play(another(QUACKS), { volume: 0.8, rate: event.to ? 1.2 : 1 });
    play('foam-hiss', { volume: 0.5, rate: 1.3 });
    feel('medium');
  }
  if (event.what === 'whistle') {
    // The longer the ship, the deeper its pipe.
    play(another(PIPES), { volume: event.to ? 0.35 : 0.7, rate: [0, 0, 1.35, 1.12, 0.88][event.long] });
    play('foam-hiss', { volume: event.to ? 0.2 : 0.4, rate: 1.3 });
    feel('success');
  }
  if (event.what === 'docks') play(another(TONKS), { volume: 0.25, rate: 1.5 });
  if (event.what === 'pulls') {
    play('dish-plug', { volume: 0.9 });
    feel('heavy');
  }
  if (event.what === 'gurgle') {
    play(another(GURGLES), { volume: 0.35 + 0.5 * event.much, rate: 0.85 + 0.4 * event.much });
    feel('soft');
  }
  if (event.what === 'drained') play('dish-slurp', { volume: 0.8 });
  if (event.what === 'stuck') play(another(DROPS), { volume: 0.3 });
}
