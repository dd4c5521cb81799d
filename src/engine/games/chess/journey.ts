import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'e2: white pawn',
  touch: [
    [228, 540],
    [228, 500],
    [228, 454],
  ],
  after: 'e4: white pawn',
};
