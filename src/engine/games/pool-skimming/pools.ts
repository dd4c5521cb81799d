export type GuestName = 'ducks' | 'swimmer' | 'turtle' | 'dog' | 'otter' | 'hedgehog';

export type Pool = {
  leaves: number;
  /** How round the pool is, from 0 to 1. */
  round: number;
  /** How strong the current is, and how many whirls it has. */
  current: number;
  whirls: 1 | 2;
  /** So many have sunk: they want to be stirred up. */
  sunk?: number;
  /** Leaves cling to it, until a wave shoves them off. */
  ball?: boolean;
  frog?: boolean;
  bee?: boolean;
  wind?: boolean;
  /** The current turns round, again and again. */
  turns?: boolean;
  /** So many are still to fall. */
  falls?: number;
  /** Who comes for a swim once the water is clear. */
  guest: GuestName;
  /** Whoever comes for the second time brings the small ones. */
  family?: boolean;
  begins?: string;
};

/** Each asks the hand for something that the last one did not. */
export const POOLS: readonly Pool[] = [
  { leaves: 10, round: 0.17, current: 1, whirls: 1, bee: true, guest: 'ducks', begins: 'Lead the net under a leaf, slowly, and let go.' },
  { leaves: 13, round: 1, current: -2.6, whirls: 1, guest: 'swimmer', begins: 'Here the water turns. Hold still, and they come to you.' },
  { leaves: 14, round: 0.17, current: 1, whirls: 1, sunk: 6, guest: 'turtle', begins: 'Some have sunk. Stir quickly, and they rise.' },
  { leaves: 16, round: 0.5, current: 1, whirls: 2, ball: true, guest: 'dog', begins: 'They cling to the ball. A wave shoves them off.' },
  { leaves: 17, round: 1, current: -1, whirls: 1, frog: true, guest: 'hedgehog', begins: 'One of them is taken.' },
  {
    leaves: 20,
    round: 0.17,
    current: 0.6,
    whirls: 2,
    wind: true,
    bee: true,
    guest: 'otter',
    begins: 'Wait for the wind: it sweeps them together.',
  },
  {
    ...{ leaves: 18, round: 0.5, current: 0.5, whirls: 1, falls: 12, guest: 'swimmer', family: true },
    begins: 'The tree is not done yet. Hold the net where they land.',
  },
  {
    ...{ leaves: 22, round: 1, current: 3.4, whirls: 1, turns: true, guest: 'dog', family: true },
    begins: 'This water changes its mind. Wait until it turns.',
  },
  {
    ...{ leaves: 24, round: 0.17, current: 1, whirls: 2, sunk: 20, bee: true, guest: 'turtle', family: true },
    begins: 'Nearly all of them lie on the floor.',
  },
  {
    ...{ leaves: 28, round: 0.5, current: -2.6, whirls: 1, frog: true, ball: true, guest: 'hedgehog', family: true },
    begins: 'The ball goes round, and the frog with it.',
  },
  {
    ...{ leaves: 32, round: 1, current: 0.8, whirls: 2, wind: true, falls: 16, guest: 'otter', family: true },
    begins: 'Each gust shakes the tree.',
  },
  {
    ...{ leaves: 40, round: 0.17, current: -3, whirls: 2, turns: true, bee: true, frog: true, ball: true, guest: 'ducks', family: true },
    begins: 'All of autumn in one pool.',
  },
];

export const poolAt = (round: number) => POOLS[round % POOLS.length];
