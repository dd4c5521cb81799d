import type { Ref } from 'react';
import { StyleSheet, Text, type TextProps, type TextStyle } from 'react-native';
import { fitLine } from '@/platform/fitLine';
import { scaleText, useFontScale } from '@/platform/fontScale';
import { fonts, useTheme } from '../look/theme';

const variants = StyleSheet.create({
  hero: { fontFamily: fonts.bold, fontSize: 32, lineHeight: 38, letterSpacing: -0.8 },
  display: { fontFamily: fonts.bold, fontSize: 26, lineHeight: 31, letterSpacing: -0.6 },
  title: { fontFamily: fonts.semibold, fontSize: 20, lineHeight: 25, letterSpacing: -0.4 },
  heading: { fontFamily: fonts.semibold, fontSize: 17, lineHeight: 22, letterSpacing: -0.2 },
  body: { fontFamily: fonts.regular, fontSize: 16, lineHeight: 22 },
  bodyStrong: { fontFamily: fonts.semibold, fontSize: 16, lineHeight: 22 },
  caption: { fontFamily: fonts.regular, fontSize: 13, lineHeight: 18 },
  label: { fontFamily: fonts.semibold, fontSize: 13, lineHeight: 18 },
  mono: { fontFamily: fonts.semibold, fontSize: 16, lineHeight: 22, fontVariant: ['tabular-nums'] },
  quote: { fontFamily: fonts.medium, fontSize: 21, lineHeight: 29, letterSpacing: -0.3 },
});

export type TextVariant = keyof typeof variants;

export type TProps = TextProps & {
  variant?: TextVariant;
  /** Wins over `faint`, which wins over `dim`. */
  color?: string;
  faint?: boolean;
  dim?: boolean;
  center?: boolean;
  /** Another font size, with a line height to match. */
  size?: number;
  ref?: Ref<Text>;
};

/** All text of the app. */
export function T({ variant = 'body', color, faint, dim, center, size, style, ...rest }: TProps) {
  const theme = useTheme();
  const ink = color ?? (faint ? theme.textFaint : dim ? theme.textDim : theme.text);
  return (
    <Text
      ref={rest.adjustsFontSizeToFit ? fitLine : undefined}
      textBreakStrategy={center ? 'balanced' : undefined}
      {...rest}
      style={scaleText([
        variants[variant],
        { color: ink },
        center && (rest.numberOfLines === 1 ? styles.centerLine : styles.center),
        size ? sized(size) : null,
        style,
      ])}
    />
  );
}

/** Whether letters are so large that texts no longer fit side by side. */
export const useLargeText = () => useFontScale() > 1.15;

const sized = (size: number) => ({ fontSize: size, lineHeight: Math.round(size * (size < 24 ? 1.3 : 1.15)) });

const styles = StyleSheet.create({
  // Lines of equal length, or a last word stands alone: phones do it by the prop above, browsers by this style.
  center: { textAlign: 'center', textWrap: 'balance' } as TextStyle,
  centerLine: { textAlign: 'center' }, // which would break a single line
});
