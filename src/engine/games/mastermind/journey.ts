/*
 * One touch should turn the first socket from empty to blue.
 */
import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = { first: 'Socket 1: empty', touch: [[114, 825]], after: 'Socket 1: blue' };
