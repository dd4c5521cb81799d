import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'A pot of hard kernels over a flame',
  touch: [[206, 560]],
  after: /A pot of hard kernels over a flame|Popcorn: /,
};
