import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Play. Low down is loud, up high is soft.',
  touch: [[206, 660]],
  after: 'Piano, 1 note remembered',
};
