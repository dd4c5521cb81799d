/*
 * One touch turns one slab, so the stock shrinks from 24 to 23.
 */
import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = { first: 'Stock: 24', touch: [[176, 700]], after: 'Stock: 23' };
