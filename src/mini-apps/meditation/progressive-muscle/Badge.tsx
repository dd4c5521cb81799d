/*
 * Draws the small sign over the figure that names the current effort and counts down its seconds.
 * The effort picks a sign, the theme picks the background and the number's colour, and an effort
 * without a sign draws nothing. The muscle art uses the same two light colours, so sign and figure
 * match.
 */
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { fadeIn, fadeOut, fonts, space, T } from '@/kit';
import type { Effort } from './tension';

/**
 * Keep it as #RRGGBB: `Wave` appends two alpha digits to it.
 */
export const WARM = '#FF9C7A';
export const COOL = '#6FE0C8';

type Sign = { label: string; color?: string; ink: string; counts: boolean };

/** `color` is the practice's own if not given, `ink` is for the light theme. */
const SIGNS: Partial<Record<Effort, Sign>> = {
  tense: { label: 'Tense', color: WARM, ink: '#C24F33', counts: true },
  release: { label: 'Release', color: COOL, ink: '#1B8571', counts: true },
  prep: { label: 'Get ready', ink: '#4F7A3C', counts: false },
};

const LOOKS = {
  dark: { backgroundColor: 'rgba(8,16,12,0.55)', number: '#F4F1EA' },
  light: { backgroundColor: 'rgba(255,255,250,0.78)', number: '#1E2A1C' },
};

type BadgeProps = { effort: Effort; secsLeft: number; dark: boolean; accent: string };

/** Says what to do now, and for how long. */
export function Badge({ effort, secsLeft, dark, accent }: BadgeProps) {
  const sign = SIGNS[effort];
  // Intro, soak, outro and idle have no entry, so they show no badge.
  if (!sign) return null;
  const { number, backgroundColor } = dark ? LOOKS.dark : LOOKS.light;
  // The border keeps this colour in both themes; by day the label takes `ink` instead.
  const color = sign.color ?? accent;
  return (
    <Animated.View entering={fadeIn(180)} exiting={fadeOut(160)} style={[styles.badge, { backgroundColor, borderColor: color }]}>
      <T variant="label" color={dark ? color : sign.ink}>
        {sign.label}
      </T>
      {sign.counts && (
        <T color={number} style={styles.number}>
          {secsLeft}
        </T>
      )}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  badge: {
    position: 'absolute',
    top: 12,
    left: space.lg,
    minWidth: 76,
    paddingHorizontal: 14,
    paddingVertical: 10,
    alignItems: 'center',
    gap: 2,
    borderRadius: 14,
    borderWidth: 1.5,
    pointerEvents: 'none',
  },
  number: { fontFamily: fonts.heavy, fontSize: 30, lineHeight: 34, fontVariant: ['tabular-nums'] },
});
