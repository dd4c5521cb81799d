import { animals } from './animals';
import { around } from './around';
import { mower } from './mower';
import { tufts } from './tufts';

export const pictures = { 'lawn-mower-turns': mower, 'lawn-tufts': tufts, ...around, ...animals };
