import { TUNES } from '../../shared/voice/tunes';
import { PITCHES } from './layout';

/** How the balls are woken: by what one plays, by a tune, by a throw, or by a roll. */
export type Asks = 'listen' | 'tune' | 'throw' | 'roll';
const ASKS: readonly Asks[] = ['listen', 'tune', 'throw', 'roll'];

export const asksIn = (round: number) => {
  'worklet';
  return ASKS[round % ASKS.length];
};

/** Old tunes that fit on eight bars, an octave lower than they are written. */
const SONGS = TUNES.flatMap(({ title, notes, phrases }) => {
  const bars = notes.map((pitch) => PITCHES.indexOf(pitch - 12));
  return bars.includes(-1) ? [] : [{ title, bars, phrases }];
});

export const songIn = (round: number) => {
  'worklet';
  return SONGS[Math.floor(round / ASKS.length) % SONGS.length];
};

/** Where the ladybird wants to be tickled. */
export const TICKLISH = [3, 6, 1] as const;
