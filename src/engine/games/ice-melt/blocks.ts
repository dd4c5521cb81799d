import type { Thing } from './looks';

/** What is in a block, and how slowly it melts: 1 is a minute for one hand. A brood is three small ones, each in a place of its own. */
export type Block = { thing: Thing; hard: number; brood?: boolean };

/**
 * Each asks for something new: to rest, to knock on cracks, to find one after the other, to let what is inside help, to read, to go on warming
 * what is free, to knock, to stroke, to warm only the sides, to lead somebody out. */
export const BLOCKS: readonly Block[] = [
  { thing: 'duck', hard: 1.5 },
  { thing: 'frog', hard: 2.4 },
  { thing: 'duck', hard: 1.7, brood: true },
  { thing: 'lantern', hard: 2.2 },
  { thing: 'bottle', hard: 2.5 },
  { thing: 'lily', hard: 2.3 },
  { thing: 'whale', hard: 2.4 },
  { thing: 'buoy', hard: 3 },
  { thing: 'seal', hard: 2.2 },
  { thing: 'snowman', hard: 2 },
  { thing: 'fish', hard: 2.6 },
];

export const blockAt = (round: number) => BLOCKS[round % BLOCKS.length];
