import { hashSeed } from '@/kit/numbers/random';

/** The papers that stars are folded from. */
export const STAR_FILLS = ['#F2B39A', '#F3CF84', '#B7D3A2', '#9CC9C2', '#E89C98', '#F5E4BC', '#D8B08A', '#A9C1D9'];
/** The same, for outlines and small signs. */
export const STAR_INKS = ['#C9785E', '#C99A3E', '#7FA36A', '#5E9C94', '#BF6461', '#CDB585', '#A97E58', '#6F8FB0'];

/** The same words always have the same paper. */
export const colourOf = (text: string) => hashSeed(text) % STAR_FILLS.length;
