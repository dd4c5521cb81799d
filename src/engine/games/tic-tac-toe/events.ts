export type TeaEvent =
  /** A biscuit, or a lump of sugar. */
  | { what: 'knock'; speed: number; side?: 0 | 1 }
  | { what: 'lifts'; side: 0 | 1 }
  /** Something falls into the tea: a biscuit by its number, sugar with -1. */
  | { what: 'plop'; n: number }
  | { what: 'sip'; left: number }
  /** Your hand has set a biscuit on a field. */
  | { what: 'set'; field: number }
  /** All lies as the game says; the winners are in the tea; the cup is back on its saucer after a sip; the leaves have found their places. */
  | { what: 'settled' | 'soaked' | 'drunk' | 'read' }
  | { what: 'cup' | 'hot' | 'back' | 'taps' }
  | { what: 'swirl'; speed: number };
