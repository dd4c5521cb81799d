import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { SkinContext, space, themes, useAppTheme } from '@/kit';
import { skinFrom } from '@/kit/look/skin';
import type { Theme } from '@/kit/look/theme';
import { hex, mix, parseColor, WHITE } from '@/kit/numbers/colour';

const CREAM = ['#FCF4E3', '#F6E9D0'] as const;

/** Clay, deep enough for white letters. */
export const CLAY = '#BB593C';

/** Dark brown on cream, by day and by night: paper is paper. */
const INK: Theme = {
  ...(skinFrom(CREAM, CLAY, themes.light) ?? themes.light),
  text: '#3B2A22',
  textDim: '#6B5244',
  surface2: '#EAD8B8',
  accent: CLAY,
  fill: CLAY,
  onAccent: '#FFFFFF',
};

/** In a dark room, paper as bright as by day would dazzle. */
const lamplit = (colour: string) => hex(mix(parseColor(colour) ?? WHITE, [138, 98, 56], 0.16));

type PaperProps = {
  colors?: readonly [string, string];
  pin?: string;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};

/** A piece of paper, pinned to the board if a colour is given for the pin. */
export function Paper({ colors = CREAM, pin, style, children }: PaperProps) {
  const evening = useAppTheme().mode === 'dark';
  return (
    <SkinContext value={INK}>
      <View style={[styles.paper, style]}>
        <LinearGradient
          colors={evening ? [lamplit(colors[0]), lamplit(colors[1])] : colors}
          start={{ x: 0, y: 0 }}
          end={{ x: 1, y: 1 }}
          style={styles.sheet}
        />
        {children}
        {pin && <View aria-hidden style={[styles.pin, { backgroundColor: pin }]} />}
      </View>
    </SkinContext>
  );
}

const PIN = 14;

const styles = StyleSheet.create({
  paper: {
    padding: space.lg,
    borderRadius: 4,
    boxShadow: '0 1px 1px rgba(40,22,8,0.2), 2px 7px 14px rgba(30,16,6,0.32)',
  },
  // In a browser, what is placed absolutely would cover the words.
  sheet: { ...StyleSheet.absoluteFill, zIndex: -1, borderRadius: 4, pointerEvents: 'none' },
  // A round head, lit from the upper left.
  pin: {
    position: 'absolute',
    top: -5,
    left: '50%',
    width: PIN,
    height: PIN,
    marginLeft: -PIN / 2,
    borderRadius: PIN / 2,
    boxShadow: 'inset 2px 2px 2px rgba(255,255,255,0.45), inset -2px -2px 3px rgba(40,10,0,0.35), 3px 6px 5px rgba(20,10,0,0.42)',
    pointerEvents: 'none',
  },
});
