import type { ReactNode } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import type { Activity } from './activity';

type BedsideProps = {
  activity: Activity;
  /** From 0 to 1. */
  darkness?: SharedValue<number>;
  /** A `Curtain` while the scene sleeps. */
  curtain?: ReactNode;
  children: ReactNode;
};

/** Goes around the `Shell` of a sleep scene: it hears every touch on it, also in its sheets, dims its buttons with it, and holds the curtain. */
export const Bedside = ({ activity, darkness, curtain, children }: BedsideProps) => (
  <View style={styles.fill} {...hearing(activity.poke)}>
    <View style={styles.fill} aria-hidden={!!curtain}>
      {children}
    </View>
    {darkness && <Shade darkness={darkness} />}
    {curtain}
  </View>
);

function Shade({ darkness }: { darkness: SharedValue<number> }) {
  const shade = useAnimatedStyle(() => ({ opacity: darkness.value }));
  return <Animated.View style={[styles.shade, shade]} />;
}

/** What a finger, a mouse, a key and a screen reader do. A phone does not know the browser's words, and leaves them out. */
const hearing = (onTouch: () => void) =>
  ({
    onTouchStart: onTouch,
    onTouchMove: onTouch,
    onPointerDown: onTouch,
    onWheel: onTouch,
    onKeyDown: onTouch,
    onClick: onTouch,
  }) as ViewProps;

const styles = StyleSheet.create({
  fill: { flex: 1 },
  shade: { ...StyleSheet.absoluteFill, backgroundColor: '#000000', pointerEvents: 'none' },
});
