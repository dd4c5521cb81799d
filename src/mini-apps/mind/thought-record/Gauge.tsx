import { Canvas, Circle, Path, Skia, SweepGradient, vec } from '@shopify/react-native-skia';
import { useEffect, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDerivedValue, useSharedValue, withTiming } from 'react-native-reanimated';
import { DUR, EASE_OUT, T, useTheme } from '@/kit';

/** From calm to overwhelming, over the top of the dial. */
const SWEEP = ['#7DBBA6', '#B5CF8E', '#EBCB7C', '#E79F78', '#CF6E5E'];
/** The half circle's part of a whole one that begins at the bottom: at its ends, the round caps reach a little below the dial. */
const SPREAD = [0.25, 0.375, 0.5, 0.625, 0.75];
const KNOB = { halo: 'rgba(30,20,10,0.12)', face: '#FBF8F2', rim: 'rgba(0,0,0,0.14)' };
/** So that at 0 there is a dot of colour under the knob. */
const LEAST = 0.5 / 180;
const MARKER = 4;

const BANDS = [
  [15, 'Barely there'],
  [35, 'Mild'],
  [60, 'Moderate'],
  [85, 'Strong'],
] as const;

export const intensityWord = (value: number) => BANDS.find(([end]) => value < end)?.[1] ?? 'Overwhelming';

export type GaugeProps = {
  /** 0 to 100. */
  value: number;
  /** Where it stood earlier, for a mark outside the dial. */
  before?: number;
  width: number;
  label: string;
};

type Dial = { x: number; y: number; r: number };

function on({ x, y }: Dial, r: number, value: number) {
  'worklet';
  const angle = Math.PI * (1 + value / 100);
  return vec(x + Math.cos(angle) * r, y + Math.sin(angle) * r);
}

/** A half-circle dial that shows how strong a feeling is. */
export function Gauge({ value, before, width, label }: GaugeProps) {
  const theme = useTheme();
  const height = 0.58 * width;
  const stroke = Math.max(12, 0.055 * width);
  const dial = useMemo(() => ({ x: width / 2, y: 0.58 * width - 10, r: 0.4 * width }), [width]);
  const track = useMemo(() => halfCircle(dial), [dial]);

  const shown = useSharedValue(value);
  useEffect(() => {
    shown.value = withTiming(value, { duration: DUR.swap, easing: EASE_OUT });
  }, [shown, value]);
  const end = useDerivedValue(() => Math.max(LEAST, shown.value / 100));
  const knob = useDerivedValue(() => on(dial, dial.r, shown.value));

  const line = { path: track, style: 'stroke', strokeWidth: stroke, strokeCap: 'round' } as const;
  const centre = vec(dial.x, dial.y);
  const whole = Math.round(value);
  const word = intensityWord(value);
  return (
    <View
      accessible
      accessibilityRole="image"
      accessibilityLabel={`${label}: ${whole} out of 100, ${word}`}
      style={[styles.box, { width, height }]}
    >
      {/* Higher than the box, so that the knob is whole at both ends. */}
      <Canvas style={{ width, height: height + stroke, pointerEvents: 'none' }}>
        <Path {...line} color={theme.surface3} />
        <Path {...line} end={end}>
          <SweepGradient c={centre} colors={SWEEP} positions={SPREAD} origin={centre} transform={[{ rotate: Math.PI / 2 }]} />
        </Path>
        {before !== undefined && <Circle c={on(dial, dial.r + 0.95 * stroke, before)} r={MARKER} color={theme.textDim} />}
        <Circle c={knob} r={0.95 * stroke} color={KNOB.halo} />
        <Circle c={knob} r={0.78 * stroke} color={KNOB.face} />
        <Circle c={knob} r={0.78 * stroke} color={KNOB.rim} style="stroke" strokeWidth={1} />
      </Canvas>
      <View style={styles.words}>
        <T variant="display">{String(whole)}</T>
        <T variant="label" dim>
          {word}
        </T>
      </View>
    </View>
  );
}

function halfCircle({ x, y, r }: Dial) {
  const around = { x: x - r, y: y - r, width: 2 * r, height: 2 * r };
  return Skia.PathBuilder.Make().addArc(around, 180, 180).detach();
}

const styles = StyleSheet.create({
  box: { alignSelf: 'center' },
  words: { position: 'absolute', left: 0, right: 0, bottom: 6, alignItems: 'center', pointerEvents: 'none' },
});
