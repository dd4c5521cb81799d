import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = { first: 'Stock: 24 cards', touch: [[380, 150]], after: 'Stock: 23 cards' };
