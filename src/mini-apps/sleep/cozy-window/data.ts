export const CAT_ORDER = ['ginger', 'grey', 'black', 'calico'] as const;

export const CATS = [
  { value: 'ginger', label: 'Ginger' },
  { value: 'grey', label: 'Grey' },
  { value: 'black', label: 'Black' },
  { value: 'calico', label: 'Calico' },
] as const;
