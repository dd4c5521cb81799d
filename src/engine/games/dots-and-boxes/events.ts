import type { Stretch } from './sheets';

export type DotsEvent =
  | { what: 'scratch'; speed: number }
  /** A line stands: how far it was off the straight line, and how many sides its fullest box has now. */
  | { what: 'line'; swing: number; sides: number; down: boolean }
  | { what: 'taut' | 'rubbed' | 'step' | 'gone' | 'away' | 'settled' | 'waits' | 'taps' }
  | { what: 'animal' | 'longer'; boxes: number; side: number }
  /** Your hand has chosen a line. */
  | ({ what: 'drawn' } & Stretch);
