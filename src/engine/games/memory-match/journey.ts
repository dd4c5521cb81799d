import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = { first: 'Card 1: face down', touch: [[206, 450]], after: /^Card \d+: \w+ butterfly/ };
