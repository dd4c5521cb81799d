import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Music box, a strip with 8 holes',
  touch: [[206, 240]],
  after: 'Music box, a strip with 9 holes',
};
