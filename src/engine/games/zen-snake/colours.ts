export type Look = { sand: string; hedge: string; sun: string; shade: string; glow: number };

/** By day and by night. */
export const LOOKS: Record<'light' | 'dark', Look> = {
  light: { sand: '#78B29C', hedge: '#2C6F60', sun: '#FFF2CF', shade: '#123F42', glow: 1 },
  dark: { sand: '#2B5855', hedge: '#1D4D48', sun: '#A9D6DC', shade: '#04181E', glow: 0.72 },
};

/** An apple has the colour of the stripe that it will become. */
export const APPLES = ['#EC5D50', '#F6C552', '#F3EBD6', '#F08A4B', '#7C5CA8'] as const;
export const APPLE_NAMES = ['red', 'yellow', 'white', 'orange', 'purple'] as const;

export const GOLD = '#FFE39A';
