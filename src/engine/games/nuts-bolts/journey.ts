import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Bolt 3: bare',
  // A nut is pulled off its bolt and carried over to the bare one.
  touch: [
    [267, 500],
    [267, 380],
    [206, 640],
  ],
  after: /^Bolt 3: 1 cream/,
};
