import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'A green bowl with a goldfish',
  touch: [
    [120, 430],
    [290, 440],
  ],
  after: 'A half clean bowl with a goldfish',
};
