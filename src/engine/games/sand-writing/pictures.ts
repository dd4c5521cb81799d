/** How large the picture of foam is, in pixels, and each thing that lies on the beach, in points. */
export const FOAM = 256;
export const THING = 116;

/** What the sea brings. */
export const KINDS = [
  'a starfish',
  'a cockle',
  'a snail’s house',
  'a piece of sea glass',
  'a pebble with a ring',
  'a sand dollar',
] as const;
