/*
 * Holds the colours, spacing, corner sizes, font names and palettes that screens draw with, and
 * decides which theme applies at a given place. A mini-app's skin, handed down through React
 * context, wins over the app theme; that one follows the stored setting or, if the setting says
 * so, the phone's colour scheme. The dark colours define the shape of a theme, so the light ones
 * must have the same keys.
 */
import { createContext, useContext } from 'react';
import { useColorScheme } from 'react-native';
import { useSettings } from '../memory/settings';

/**
 * The cast keeps `mode` to two words in Theme; without it the type would widen to string. A colour
 * added here must be added to `light` as well.
 */
const dark = {
  mode: 'dark' as 'dark' | 'light',
  bg: '#111311',
  bgDeep: '#0B0C0B',
  surface: '#191C19',
  surface2: '#212521',
  surface3: '#2B302B',
  line: 'rgba(236,231,218,0.08)',
  lineStrong: 'rgba(236,231,218,0.16)',
  text: '#ECE7DA',
  textDim: '#A4A597',
  textFaint: '#8A8D82',
  onAccent: '#1C1206',
  accent: '#E9B088',
  /** The accent under words: of buttons, and of what is chosen. */
  fill: '#E9B088',
  accentSoft: 'rgba(233,176,136,0.12)',
  teal: '#86BFB2',
  peach: '#F0A868',
  butter: '#E6CF8A',
  rose: '#E1A2A2',
  sky: '#93B6D3',
  sage: '#A6C69A',
  success: '#A6C69A',
  warning: '#E6CF8A',
  danger: '#E58C7E',
  scrim: 'rgba(5,6,5,0.6)',
};

/** A mode and 24 named colours, each "#rrggbb" or "rgba(r,g,b,a)". */
export type Theme = typeof dark;

const light: Theme = {
  mode: 'light',
  bg: '#F3F0E7',
  bgDeep: '#E9E5D9',
  surface: '#FCFBF6',
  surface2: '#ECE8DD',
  surface3: '#E0DBCD',
  line: 'rgba(29,32,27,0.09)',
  lineStrong: 'rgba(29,32,27,0.17)',
  text: '#1D201B',
  textDim: '#5A5E54',
  textFaint: '#666A5F',
  onAccent: '#FFFFFF',
  accent: '#B4582A',
  fill: '#B4582A',
  accentSoft: 'rgba(180,88,42,0.10)',
  teal: '#3F7F72',
  peach: '#C9703F',
  butter: '#A88A2E',
  rose: '#B5555E',
  sky: '#3F6F98',
  sage: '#557A4A',
  success: '#4E7F45',
  warning: '#A88A2E',
  danger: '#B5473A',
  scrim: 'rgba(20,22,18,0.4)',
};

/**
 * The keys are also the values that the themeMode setting can have besides 'system', because
 * useAppTheme looks a theme up by them.
 */
export const themes = { dark, light };

/** The colours of the mini-app around a control, when it has its own. */
export const SkinContext = createContext<Theme | undefined>(undefined);

/** The theme that the user chose, or the phone's. */
export function useAppTheme() {
  const mode = useSettings((s) => s.themeMode);
  const system = useColorScheme();
  // On 'system', only a phone that reports 'light' gets the light theme; if it reports no scheme,
  // the result is dark.
  return themes[mode === 'system' ? (system === 'light' ? 'light' : 'dark') : mode];
}

/** The theme to draw in, here: a mini-app's skin or the app theme. */
export function useTheme() {
  const skin = useContext(SkinContext);
  // Called even when there is a skin, since hooks must run in the same order at each render.
  const theme = useAppTheme();
  return skin ?? theme;
}

/**
 * Steps can be asked for by number or by name: space[16] and space.lg are both 16. The steps 20
 * and 40 have a number only.
 */
export const space = {
  2: 2,
  4: 4,
  8: 8,
  12: 12,
  16: 16,
  20: 20,
  24: 24,
  32: 32,
  40: 40,
  48: 48,
  xxs: 2,
  xs: 4,
  sm: 8,
  md: 12,
  lg: 16,
  xl: 24,
  xxl: 32,
  xxxl: 48,
} as const;

export const layout = {
  gutter: 20,
  section: 32,
  headerGap: 12,
  rowGap: 8,
  gridGap: 12,
  rowPadX: 16,
  rowPadY: 12,
  cardPad: 16,
  sheetPad: 20,
  titleTop: 8,
} as const;

export const radius = { sm: 10, md: 14, lg: 22, xl: 22, pill: 999 } as const;

/**
 * Several roles share a face, so changing one role leaves the others as they are. The strings must
 * match the names under which the fonts are loaded.
 */
export const fonts = {
  display: 'Manrope_700Bold',
  displayMedium: 'Manrope_600SemiBold',
  displayItalic: 'Manrope_500Medium',
  body: 'Manrope_500Medium',
  bodyRegular: 'Manrope_400Regular',
  regular: 'Manrope_400Regular',
  medium: 'Manrope_500Medium',
  semibold: 'Manrope_600SemiBold',
  bold: 'Manrope_700Bold',
  heavy: 'Manrope_800ExtraBold',
} as const;

export const palette = {
  pastel: ['#B8A9FF', '#7FD4C1', '#FFB59E', '#FFE3A3', '#F5A3C7', '#8EC5FF', '#A8E6A3', '#FFC9A8'],
  jewel: ['#7C6CF2', '#2FBF9F', '#FF7F66', '#FFC94D', '#E85A9B', '#3F9BFF', '#5CC46A', '#B66CF0'],
  night: ['#0E1020', '#171A2E', '#1F2340', '#2A2F52', '#3B4170'],
  wood: ['#E8D3B0', '#C9A57A', '#A47C52', '#7A5634', '#4F3620'],
  sand: ['#F4E4C1', '#E9CF9D', '#D9B67A', '#C49A5C'],
  sea: ['#E0F7F4', '#9EE6DA', '#58C7C0', '#2A8FA0', '#16557A'],
};
