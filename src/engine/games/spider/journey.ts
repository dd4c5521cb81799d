/*
 * Pairs one touch with stock labels: five deals, then four.
 */
import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = { first: 'Stock: deals 5 times more', touch: [[392, 235]], after: 'Stock: deals 4 times more' };
