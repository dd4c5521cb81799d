import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Circle, Defs, Ellipse, Path, RadialGradient, Stop } from 'react-native-svg';
import { Tap } from '@/kit/controls/Tap';
import { hex, mix, parseColor, WHITE } from '@/kit/numbers/colour';
import { COLOURS } from './colours';

type PaletteProps = {
  chosen: number;
  /** Of the ring round the chosen colour. */
  ink: string;
  /** Drops of fresh paint instead of clay. */
  wet?: boolean;
  /** In points, of one colour's place. */
  height?: number;
  onChoose: (colour: number) => void;
};

/** The twelve colours as balls of clay, in two rows. They stay as they are while a hand paints. */
export const Palette = memo(function Palette({ chosen, ink, wet = false, height = 48, onChoose }: PaletteProps) {
  return (
    <View accessibilityRole="radiogroup" accessibilityLabel="Colours" style={styles.palette}>
      {COLOURS.map(({ name, colour }, i) => (
        <Tap
          key={name}
          accessibilityRole="radio"
          accessibilityLabel={name}
          accessibilityState={{ checked: i === chosen }}
          scaleTo={0.88}
          onPress={() => onChoose(i)}
          style={[styles.place, { height }]}
        >
          <Ball colour={colour} wet={wet} size={height - 6} ring={i === chosen ? ink : undefined} />
        </Tap>
      ))}
    </View>
  );
});

type BallProps = { colour: string; wet: boolean; size: number; ring?: string };

const Ball = memo(function Ball({ colour, wet, size, ring }: BallProps) {
  const clay = parseColor(colour) ?? WHITE;
  const id = `ball${colour.slice(1)}`;
  const deep = hex([0.62 * clay[0], 0.5 * clay[1], 0.62 * clay[2]]);
  return (
    <Svg width={size} height={size} viewBox="-50 -50 100 100" aria-hidden>
      <Defs>
        <RadialGradient id={id} cx="36%" cy="30%" r="78%">
          <Stop offset="0" stopColor={hex(mix(clay, WHITE, 0.26))} />
          <Stop offset="0.5" stopColor={colour} />
          <Stop offset="1" stopColor={deep} />
        </RadialGradient>
        <RadialGradient id={`${id}s`}>
          <Stop offset="0.5" stopColor="#20164A" stopOpacity="0.4" />
          <Stop offset="1" stopColor="#20164A" stopOpacity="0" />
        </RadialGradient>
      </Defs>
      <Ellipse cx="4" cy="8" rx="40" ry="38" fill={`url(#${id}s)`} />
      <Circle r={wet ? 36 : 32} fill={`url(#${id})`} />
      {wet && <Path d="M-25 -8 Q-22 -24 -6 -27 L-5 -17 Q-14 -14 -16 -6 Z" fill="#FFFFFF" opacity="0.62" />}
      {ring && <Circle r="43" fill="none" stroke={ring} strokeWidth="5" />}
    </Svg>
  );
});

const styles = StyleSheet.create({
  palette: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center' },
  place: { width: `${100 / 6}%`, alignItems: 'center', justifyContent: 'center' },
});
