/** What a glass of sand brings, from the first on; later they come round again. */
const EVENINGS = ['plain', 'shell', 'strew', 'up', 'dark', 'lean'] as const;
export type Kind = (typeof EVENINGS)[number];

export const kindOf = (evening: number): Kind => {
  'worklet';
  return EVENINGS[evening < EVENINGS.length ? evening : 1 + ((evening - 1) % (EVENINGS.length - 1))];
};
