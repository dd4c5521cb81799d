/** What is different that evening: a net up to his chin, rain on the table, or a cub on a crate. */
export type Evening = 'plain' | 'tall' | 'wet' | 'cub';

const FIRST: readonly Evening[] = ['plain', 'tall', 'plain', 'wet', 'tall', 'cub'];
const LATER: readonly Evening[] = ['plain', 'wet', 'cub', 'tall'];

export const eveningOf = (nth: number) => FIRST[nth] ?? LATER[(nth - FIRST.length) % LATER.length];
/** The evening on which he asks for a match. */
export const ASKS = 2;
