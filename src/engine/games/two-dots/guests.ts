import type { artPictures } from '@/generated/pictures';
import { NECK } from './looks';

export type Guest = {
  name: string;
  picture: keyof typeof artPictures;
  /** Where its neck is, in its own units. */
  neck: { x: number; y: number; wide: number; lean: number };
  /** How it comes in: waddling, or in hops. */
  hops: boolean;
  /** What there is to say of it. */
  say: string;
};

/** Who has a cold neck, scarf after scarf. */
export const GUESTS: readonly Guest[] = [
  { name: 'A goose', picture: 'two-dots-goose', neck: NECK, hops: false, say: 'It does not say thank you. Geese never do.' },
  {
    name: 'A lamp post',
    picture: 'two-dots-lamp',
    neck: { x: 0, y: -1.2, wide: 0.1, lean: 0 },
    hops: true,
    say: 'It stands at a draughty corner.',
  },
  {
    name: 'A snowman',
    picture: 'two-dots-snowman',
    neck: { x: 0, y: -1.14, wide: 0.18, lean: 0 },
    hops: true,
    say: 'Whether that is wise, nobody can say.',
  },
  {
    name: 'A bottle of milk',
    picture: 'two-dots-bottle',
    neck: { x: 0, y: -1.3, wide: 0.165, lean: 0 },
    hops: true,
    say: 'Somebody had left it outside.',
  },
  {
    name: 'A flamingo',
    picture: 'two-dots-flamingo',
    neck: { x: -0.36, y: -1.34, wide: 0.1, lean: 0 },
    hops: true,
    say: 'Its other leg is still cold.',
  },
  {
    name: 'A cactus',
    picture: 'two-dots-cactus',
    neck: { x: 0, y: -1.3, wide: 0.22, lean: 0 },
    hops: true,
    say: 'Now it can be hugged, in one place.',
  },
  {
    name: 'A penguin',
    picture: 'two-dots-penguin',
    neck: { x: -0.02, y: -1.04, wide: 0.24, lean: 0 },
    hops: false,
    say: 'Nobody had found its neck before.',
  },
  {
    name: 'A cello',
    picture: 'two-dots-cello',
    neck: { x: 0, y: -1.42, wide: 0.1, lean: 0 },
    hops: true,
    say: 'Its low notes had been hoarse.',
  },
];

export const guestOf = (round: number) => GUESTS[round % GUESTS.length];
