/*
 * Holds the colours of the three pages and the rules for setting type. The saved record stores
 * only keys, of PAGES and LINE_SPACING, and components turn them into colours and text styles
 * here, so renaming a key orphans what has been saved.
 */
import { StyleSheet } from 'react-native';
import { fonts } from '@/kit';

export type PageTheme = {
  top: string;
  bottom: string;
  /**
   * On a dark page its luminance also sets how strongly pictures and the reading bar are drawn,
   * through `lightOf`.
   */
  text: string;
  dim: string;
  faint: string;
  accent: string;
  /** Of the lamp beside the page, and how strong it is. */
  glow: string;
  glowK: number;
  fibre: number;
  /** The shelf's board, from its upper edge to its lower one. */
  wood: readonly [string, string];
  /**
   * Switches more than colours: pictures at full opacity, a brown shadow under the boards, and a
   * frame that darkens sooner.
   */
  light: boolean;
};

/**
 * `satisfies` checks each page yet keeps the literal keys, from which the type of the saved
 * `theme` is made.
 */
export const PAGES = {
  night: {
    top: '#0F1620',
    bottom: '#18110C',
    text: '#EADFCB',
    dim: '#B4A78F',
    faint: '#7E7260',
    accent: '#E3AA66',
    glow: '#F0A95E',
    glowK: 0.13,
    fibre: 0.05,
    wood: ['#5B3D27', '#36231A'],
    light: false,
  },
  ember: {
    top: '#0B0807',
    bottom: '#0E0907',
    text: '#C99C6E',
    dim: '#8E6E52',
    faint: '#5E4836',
    accent: '#C98A50',
    glow: '#B8692E',
    glowK: 0.06,
    fibre: 0.04,
    wood: ['#3A2618', '#22150D'],
    light: false,
  },
  paper: {
    top: '#F0E5CE',
    bottom: '#E2D1B0',
    text: '#3A2E22',
    dim: '#6F5E48',
    faint: '#A08D72',
    accent: '#99602F',
    glow: '#FFF3DA',
    glowK: 0.1,
    fibre: 0.07,
    wood: ['#B58658', '#86603D'],
    light: true,
  },
} as const satisfies Record<string, PageTheme>;

export const SERIF = 'Fraunces_500Medium';
export const SERIF_TITLE = 'Fraunces_600SemiBold';
export const SERIF_ITALIC = 'Fraunces_400Regular_Italic';

export const typeStyles = StyleSheet.create({
  smallCaps: { fontFamily: fonts.bold, fontSize: 11, lineHeight: 16, letterSpacing: 1.6, textTransform: 'uppercase' },
});

/** Line heights, as shares of the letters' size. */
export const LINE_SPACING = { snug: 1.45, comfy: 1.7, airy: 1.95 };

type Type = { size: number; serif: boolean; spacing: keyof typeof LINE_SPACING };

/** How a story is set. */
export const typeOf = ({ size, serif, spacing }: Type) => ({
  fontFamily: serif ? SERIF : fonts.bodyRegular,
  fontSize: size,
  lineHeight: Math.round(size * LINE_SPACING[spacing]),
});
