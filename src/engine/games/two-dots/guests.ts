/*
 * Keeps the list of guests and picks one for a round. Each entry joins what the drawing needs, a
 * picture and the place of its neck, to what the rules need, its wish. suits reads the wish to
 * judge the shape of a thread, and wishFor reads it to choose the colours waited for. A table
 * keeps only its round, and looks the guest up again through guestOf. So the order of the list has
 * a meaning: moving an entry gives a scarf already begun to another guest, while the colour it
 * waits for stays as it was.
 */
import type { artPictures } from '@/generated/pictures';
import { NECK } from './looks';

/** How it would like its colour: in any thread, once there is more of it, before another one, five in a thread, three on top of each other or side by side, in a ring, or in the shape of an L. */
export type Wish = 'any' | 'saved' | 'striped' | 'long' | 'high' | 'flat' | 'ring' | 'corner';

/**
 * One wearer of a scarf. The neck is measured in the picture's own units, with y negative in every
 * entry, so a changed picture needs its neck measured again.
 */
export type Guest = {
  name: string;
  /**
   * Has to be a key of the generated pictures, so a misspelt name fails the type check. The import
   * is of a type only, and brings no picture data in here.
   */
  picture: keyof typeof artPictures;
  /** Where its neck is, in its own units. */
  neck: { x: number; y: number; wide: number; lean: number };
  /** How it comes in: waddling, or in hops. */
  hops: boolean;
  /**
   * Most wishes are about the shape of a thread, but two are about colour: 'saved' waits for the
   * rarest dye on the slab, and 'striped' for the commonest and then the second commonest. The
   * tests look for at least one guest with each wish, and 'corner' has only the chess knight.
   */
  wish: Wish;
  /** What there is to say of it. */
  say: string;
};

/** Who has a cold neck, scarf after scarf. */
export const GUESTS: readonly Guest[] = [
  { name: 'A goose', picture: 'two-dots-goose', neck: NECK, hops: false, wish: 'any', say: 'It will tell the others. Loudly.' },
  {
    name: 'A lamp post',
    picture: 'two-dots-lamp',
    neck: { x: 0, y: -1.2, wide: 0.1, lean: 0 },
    hops: true,
    wish: 'high',
    say: 'It stands at a draughty corner.',
  },
  {
    name: 'A snowman',
    picture: 'two-dots-snowman',
    neck: { x: 0, y: -1.14, wide: 0.18, lean: 0 },
    hops: true,
    wish: 'saved',
    say: 'Whether that is wise, nobody can say.',
  },
  {
    name: 'A bottle of milk',
    picture: 'two-dots-bottle',
    neck: { x: 0, y: -1.3, wide: 0.165, lean: 0 },
    hops: true,
    wish: 'striped',
    say: 'Somebody had left it outside.',
  },
  {
    name: 'A flamingo',
    picture: 'two-dots-flamingo',
    neck: { x: -0.36, y: -1.34, wide: 0.1, lean: 0 },
    hops: true,
    wish: 'long',
    say: 'Its other leg is still cold.',
  },
  {
    name: 'A cactus',
    picture: 'two-dots-cactus',
    neck: { x: 0, y: -1.3, wide: 0.22, lean: 0 },
    hops: true,
    wish: 'any',
    say: 'Now it can be hugged, in one place.',
  },
  {
    name: 'A penguin',
    picture: 'two-dots-penguin',
    neck: { x: -0.02, y: -1.04, wide: 0.24, lean: 0 },
    hops: false,
    wish: 'ring',
    say: 'Nobody had found its neck before.',
  },
  {
    name: 'A cello',
    picture: 'two-dots-cello',
    neck: { x: 0, y: -1.42, wide: 0.1, lean: 0 },
    hops: true,
    wish: 'long',
    say: 'Its low notes had been hoarse.',
  },
  {
    name: 'A bicycle',
    picture: 'two-dots-bicycle',
    neck: { x: -0.365, y: -1.2, wide: 0.085, lean: 0.15 },
    hops: false,
    wish: 'striped',
    say: 'The postwoman had only gone in for a moment.',
  },
  {
    name: 'A dinosaur',
    picture: 'two-dots-dinosaur',
    neck: { x: -0.39, y: -1.36, wide: 0.125, lean: -0.12 },
    hops: false,
    wish: 'saved',
    say: 'It had heard of an ice age.',
  },
  {
    name: 'A skittle',
    picture: 'two-dots-skittle',
    neck: { x: 0, y: -1.24, wide: 0.16, lean: 0 },
    hops: true,
    wish: 'flat',
    say: 'It had been shaking before anybody threw.',
  },
  {
    name: 'A coat stand',
    picture: 'two-dots-coat-stand',
    neck: { x: 0, y: -1.3, wide: 0.1, lean: 0 },
    hops: true,
    wish: 'any',
    say: 'So far it had only held other people’s.',
  },
  {
    name: 'An alpaca',
    picture: 'two-dots-alpaca',
    neck: { x: -0.23, y: -1.27, wide: 0.19, lean: -0.26 },
    hops: false,
    wish: 'ring',
    say: 'It thinks that it knows the wool.',
  },
  {
    name: 'A chess knight',
    picture: 'two-dots-knight',
    neck: { x: 0.13, y: -0.98, wide: 0.215, lean: -0.05 },
    hops: true,
    wish: 'corner',
    say: 'It came two ahead, and one aside.',
  },
  {
    name: 'A giraffe',
    picture: 'two-dots-giraffe',
    neck: { x: -0.19, y: -1.32, wide: 0.1, lean: -0.38 },
    hops: false,
    wish: 'high',
    say: 'The rest of its neck waits for the next one.',
  },
  {
    name: 'A tulip',
    picture: 'two-dots-tulip',
    neck: { x: 0, y: -1.17, wide: 0.085, lean: 0 },
    hops: true,
    wish: 'striped',
    say: 'It had come out too early.',
  },
  {
    name: 'A tortoise',
    picture: 'two-dots-tortoise',
    neck: { x: -0.56, y: -0.92, wide: 0.13, lean: -0.16 },
    hops: false,
    wish: 'saved',
    say: 'It set off in June.',
  },
  {
    name: 'An owl',
    picture: 'two-dots-owl',
    neck: { x: 0, y: -1.02, wide: 0.23, lean: 0 },
    hops: true,
    wish: 'flat',
    say: 'It has looked at it from behind, and kept it on.',
  },
  {
    name: 'A hot-water bottle',
    picture: 'two-dots-hot-bottle',
    neck: { x: 0, y: -1.36, wide: 0.165, lean: 0 },
    hops: true,
    wish: 'long',
    say: 'It used to be the warm one.',
  },
  {
    name: 'A snail',
    picture: 'two-dots-snail',
    neck: { x: -0.61, y: -0.78, wide: 0.145, lean: -0.04 },
    hops: false,
    wish: 'ring',
    say: 'Its house has no stove.',
  },
];

/**
 * A worklet, because suits is one too and calls it. The round has to be a whole number from 0 up:
 * a negative one would find no guest.
 */
export const guestOf = (round: number) => {
  'worklet';
  // After the last guest the list starts again: with 20 guests, round 23 gives 23 % 20 = 3, the
  // bottle of milk.
  return GUESTS[round % GUESTS.length];
};
