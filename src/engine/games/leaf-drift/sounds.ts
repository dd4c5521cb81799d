import { useMemo } from 'react';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { Spot } from './looks';
import type { LeafEvent } from './world';

/** C D E G A: from left to right in the forest. */
const NOTES = [1, 5, 6, 7, 8, 9, 10, 12];
const TUFTS = variants('hedge-tuft', 3);
const LANDS: Record<Spot, string> = {
  pond: 'drop',
  hat: 'cloth-lift',
  book: 'rustle',
  dog: 'dog-sneeze',
  cup: 'china-knock',
  mushroom: 'dome-plop-0',
  boat: 'rustle',
  snail: 'hedge-tuft-0',
  window: 'cat-purrs',
  drum: 'pool-bump',
  frog: 'ball-hic-0',
  hedgehog: 'hedge-tuft-1',
  pillow: 'cloth-lift',
  letters: 'rust-clonk-0',
  pie: 'china-knock',
  duck: 'ball-hic-1',
  turtle: 'marble-knock-0',
  pumpkin: 'pool-bump',
  sheep: 'sheep-baa',
  boot: 'dome-plop-0',
  stump: 'beech-knock-0',
  ball: 'pool-bump',
  nest: 'hedge-tuft-2',
  wagon: 'rust-clonk-0',
  clock: 'rust-bell-0',
  ladybird: 'hedge-tuft-1',
  gnome: 'china-knock',
  teapot: 'china-knock',
  bucket: 'drop',
  cactus: 'hedge-tuft-0',
};
/** Milliseconds until they answer: the dog has to take a breath. */
const LATER: Partial<Record<Spot, number>> = { dog: 2300, frog: 1500, sheep: 1300, clock: 1300, window: 1500, book: 1400, hat: 1100 };
export const LEAF_SOUNDS = [
  ...variants('harp', NOTES),
  ...TUFTS,
  ...new Set(Object.values(LANDS)),
  'wind-gust',
  'swoosh',
  'silk-loop-0',
  'pane-plip-0',
  'chime',
];

/** The leaf is heard as it rocks: a string for each end of its swing, low on the left, high on the right. */
export function useLeafSounds({ play, note, feel }: Pick<Tell, 'play' | 'note' | 'feel'>) {
  return useMemo(() => {
    const string = (at: number, volume: number) =>
      note('harp', NOTES[Math.min(NOTES.length - 1, Math.floor(at * NOTES.length))], { volume });
    return ({ what, strong, spot }: LeafEvent) => {
      switch (what) {
        case 'breeze':
          return play(strong > 0.6 ? 'swoosh' : 'wind-gust', { rate: about(0.8 + 0.5 * strong), volume: 0.08 + 0.2 * strong });
        case 'strains':
        case 'twig':
          play(another(TUFTS), { rate: about(0.9), volume: 0.5 });
          return feel('selection');
        case 'lets go':
          play(another(TUFTS), { rate: about(1.3), volume: 0.6 });
          return feel('light');
        case 'sways':
          return string(strong, 0.16);
        case 'dances':
          return string(1 - strong, 0.22);
        case 'web':
          play('silk-loop-0', { rate: about(0.8), volume: 0.6 });
          return feel('soft');
        case 'flies':
          play('swoosh', { rate: about(0.9 + 0.4 * strong), volume: 0.4 });
          return feel('medium');
        case 'spills':
        case 'drips':
          play('pane-plip-0', { rate: about(what === 'drips' ? 1.1 : 0.8), volume: 0.6 });
          return feel('light');
        case 'lands': {
          feel('soft');
          if (!spot) return play(another(TUFTS), { rate: about(0.7), volume: 0.5 });
          const wait = LATER[spot] ?? 0;
          if (wait) play(another(TUFTS), { rate: about(0.8), volume: 0.35 });
          setTimeout(() => play(LANDS[spot], { rate: about(1), volume: 0.55 }), wait);
        }
      }
    };
  }, [play, note, feel]);
}
