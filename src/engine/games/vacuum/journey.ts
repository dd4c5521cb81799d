/*
 * A push and a pull must leave 10 to 99 of 110 crumbs.
 */
import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Carpet, day 1: 110 crumbs',
  touch: [
    [200, 700],
    [200, 250],
    [200, 600],
  ],
  after: /Carpet, day 1: \d\d crumbs/,
};
