import type { Name } from './shapes';

/**
 * What a pot asks for: to follow a string; to spare a nest; to hold the shears still while it turns; to train young shoots; to find out
 * what is in there; to keep still for a bird.
 */
export type Kind = 'string' | 'nest' | 'lathe' | 'young' | 'blind' | 'fledgling';

const KINDS: readonly Kind[] = ['string', 'nest', 'lathe', 'young', 'blind', 'fledgling'];
const FIRST_SHAPES: readonly Name[] = ['balls', 'hare', 'tower', 'heart', 'teapot', 'duck'];
const LATER_SHAPES: readonly Name[] = [
  'mushroom',
  'cat',
  'tower',
  'balls',
  'duck',
  'heart',
  'teapot',
  'mushroom',
  'tower',
  'hare',
  'cat',
  'balls',
];

export const kindOf = (round: number): Kind => KINDS[round % KINDS.length];
export const shapeOf = (round: number): Name => FIRST_SHAPES[round] ?? LATER_SHAPES[(round - FIRST_SHAPES.length) % LATER_SHAPES.length];
