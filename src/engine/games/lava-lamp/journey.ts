import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: /A glow lamp, switched off/,
  touch: [[206, 705]],
  after: /A glow lamp, lit/,
};
