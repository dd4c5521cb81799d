import { Canvas, Picture, type SkCanvas, Skia, type SkPaint, TileMode } from '@shopify/react-native-skia';
import { memo, type ReactNode, useCallback, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { type SharedValue, useDerivedValue } from 'react-native-reanimated';
import { line, oval } from '@/kit/canvas/brush';
import { usePicture } from '@/kit/canvas/scene';

export type RingProps = {
  /** The filled share, from 0 to 1. */
  progress: SharedValue<number>;
  size: number;
  stroke?: number;
  /** Clockwise from the top. The last is best the first again, or a seam shows there. */
  colors: string[];
  track: string;
  glow?: boolean;
  children?: ReactNode;
};

const MARGIN = 4;

/** A glowing ring that fills clockwise from the top, with room for something in its middle. */
export function Ring({ children, ...drawing }: RingProps) {
  const { size } = drawing;
  return (
    <View style={[styles.ring, { width: size, height: size }]}>
      <Drawing {...drawing} />
      {children}
    </View>
  );
}

/** What stands in the ring changes often; that must not build the ring anew. */
const Drawing = memo(function Drawing({ progress, size, stroke = 10, colors, track, glow = true }: Omit<RingProps, 'children'>) {
  const centre = size / 2;
  const radius = centre - stroke / 2 - MARGIN;
  // It grows slowly: drawn only when it is half a point longer, it leaves the time to what moves beside it.
  const steps = Math.round(4 * Math.PI * radius);
  const share = useDerivedValue(() => Math.round(steps * progress.value) / steps);
  const { behind, arcs } = useMemo(() => {
    const sweep = Skia.Shader.MakeSweepGradient(0, 0, colors.map(Skia.Color), null, TileMode.Clamp);
    const coloured = (paint: SkPaint) => {
      paint.setShader(sweep);
      return paint;
    };
    const shine = glow ? [coloured(line('#000', 2.2 * stroke, 0.16))] : [];
    return { behind: line(track, stroke), arcs: [...shine, coloured(line('#000', stroke))] };
  }, [colors, track, stroke, glow]);
  const draw = useCallback(
    (canvas: SkCanvas, share: number) => {
      'worklet';
      canvas.translate(centre, centre);
      canvas.rotate(-90, 0, 0);
      canvas.drawCircle(0, 0, radius, behind);
      if (share <= 0) return;
      // An arc is much quicker to draw than the same part of a path.
      for (const paint of arcs) canvas.drawArc(oval(0, 0, radius), 0, 360 * Math.min(1, share), false, paint);
    },
    [centre, radius, behind, arcs],
  );
  return (
    <Canvas style={styles.drawing}>
      <Picture picture={usePicture(share, draw)} />
    </Canvas>
  );
});

const styles = StyleSheet.create({
  ring: { alignItems: 'center', justifyContent: 'center' },
  drawing: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
});
