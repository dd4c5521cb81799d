import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = { first: 'e6, free', touch: [[173, 430]], after: 'e6: dark stone' };
