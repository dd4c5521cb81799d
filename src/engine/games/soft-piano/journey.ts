import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Play. The near end of a key is loud, the far end soft.',
  touch: [[206, 660]],
  after: 'Piano, 1 note remembered',
};
