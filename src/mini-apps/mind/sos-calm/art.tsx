/*
 * Draws the breathing orb with Skia and the still background glow with SVG. The orb takes a shared
 * value and derives radii and opacity from it, so a breath moves the drawing without rendering the
 * component again. Its measures all follow from `size`.
 */
import { BlurMask, Canvas, Circle, RadialGradient, vec } from '@shopify/react-native-skia';
import { memo } from 'react';
import { StyleSheet } from 'react-native';
import { type SharedValue, useDerivedValue } from 'react-native-reanimated';
import Svg, { Defs, Stop, Circle as SvgCircle, RadialGradient as SvgGradient } from 'react-native-svg';
import { useArea } from '@/kit';

const TEAL = 'rgb(127,212,193)';
/**
 * Ends in the same colour without opacity, so the halo fades out and does not darken.
 */
const HALO = ['rgba(127,212,193,0.7)', 'rgba(127,212,193,0)'];
const CORE = ['#CFF3EA', '#8FD5C7', '#5BA9A6'];

type OrbProps = { size: number; breath: SharedValue<number> };

/** A lit sphere in a halo, that swells and glows with the breath: 0 for empty lungs, 1 for full ones. */
export const Orb = memo(function Orb({ size, breath }: OrbProps) {
  const c = size / 2;
  // The unit for the radii. A size of 200 gives 52, and the core grows from about 43.7 to 65.5.
  const base = 0.26 * size;
  const core = useDerivedValue(() => base * (0.84 + 0.42 * breath.value));
  // At a full breath this reaches twice `base`, just where the gradient has faded out; with less
  // breath the halo ends sooner.
  const halo = useDerivedValue(() => base * (1.5 + 0.5 * breath.value));
  const glow = useDerivedValue(() => 0.28 + 0.22 * breath.value);
  return (
    <Canvas style={{ width: size, height: size, pointerEvents: 'none' }}>
      <Circle cx={c} cy={c} r={halo} opacity={glow}>
        <RadialGradient c={vec(c, c)} r={2 * base} colors={HALO} />
      </Circle>
      <Circle cx={c} cy={c} r={core}>
        <RadialGradient c={vec(c, c - 0.35 * base)} r={1.5 * base} colors={CORE} positions={[0, 0.6, 1]} />
        <BlurMask blur={0.03 * base} style="solid" />
      </Circle>
    </Canvas>
  );
});

/** A faint, still glow behind everything. */
export function Wash() {
  const { width, height } = useArea();
  // Used for both gradient and shape, so the glow reaches zero exactly at the circle's edge.
  const circle = { cx: 0.5 * width, cy: 0.42 * height, r: 0.95 * width };
  return (
    <Svg width={width} height={height} style={styles.wash} aria-hidden>
      <Defs>
        <SvgGradient id="sos-calm-wash" gradientUnits="userSpaceOnUse" {...circle}>
          <Stop offset={0} stopColor={TEAL} stopOpacity={0.1} />
          <Stop offset={1} stopColor={TEAL} stopOpacity={0} />
        </SvgGradient>
      </Defs>
      <SvgCircle {...circle} fill="url(#sos-calm-wash)" />
    </Svg>
  );
}

/**
 * Lies behind the content without taking room or touches.
 */
const styles = StyleSheet.create({ wash: { position: 'absolute', top: 0, left: 0, pointerEvents: 'none' } });
