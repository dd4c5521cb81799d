import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'The large white triangle: in the basin. Put it in place',
  touch: [
    [91, 608],
    [230, 420],
    [284, 338],
    // let go at once, it would fly on
    [283, 338],
    [284, 339],
    [283, 338],
    [284, 338],
  ],
  after: 'The large white triangle: in its place',
};
