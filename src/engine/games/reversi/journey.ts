import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = { first: 'd3, free: turns 1', touch: [[185, 360]], after: 'd3: dark disc' };
