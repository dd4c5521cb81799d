/** What lies in the pictures of the bubbles, one after the other. */
export const BUBBLE_LOOKS = [
  { of: 'full', count: 3 },
  { of: 'dented', count: 3 },
  { of: 'flat', count: 8 },
  { of: 'glint', count: 1 },
] as const;

export const BUBBLE_COLUMNS = 5;
/** Half a side of each, in radii of its bubble: around it there is room for the shadow. */
export const REACH = 1.36;
