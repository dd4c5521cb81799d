import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'a3: red disc',
  touch: [
    [44, 500],
    [70, 476],
    [92, 453],
  ],
  after: 'b4: red disc',
};
