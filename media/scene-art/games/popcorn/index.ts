import { flakes, giants } from './flakes';
import { things } from './things';

export const pictures = { 'popcorn-flakes': flakes, 'popcorn-giants': giants, ...things };
