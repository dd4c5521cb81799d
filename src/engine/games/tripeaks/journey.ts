import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = { first: 'Stock: 23 cards', touch: [[159, 703]], after: 'Stock: 22 cards' };
