import { WAX, WAXES } from './geometry';

const minutes = (seconds: number) => ({ value: seconds, label: seconds < 60 ? `${seconds}s` : `${seconds / 60}m` });

/** In seconds a round. */
export const GAZES = [60, 120, 180, 300, 600].map(minutes);
export const CLOSES = [30, 60, 120].map(minutes);
export const ROUNDS = [1, 2, 3].map((value) => ({ value, label: String(value) }));
export const CANDLES = WAXES.map((value) => ({ value, label: WAX[value].label }));
export const CRACKLE = [
  { value: 1, label: 'On' },
  { value: 0, label: 'Off' },
];

export const HELP = `Candle gazing, or Trataka, gathers a scattered mind around one small light.

1. Sit comfortably, an arm’s length from the screen, with the flame at eye level.
2. Rest your gaze just above the wick. Blink whenever you like.
3. At the bell, close your eyes. Watch the afterglow of the flame until it fades.
4. In a longer session, a second bell opens your eyes for the next round.

Touch near the flame and it sways. If your eyes water or grow tired, simply close them, at any time.`;
