import { type ReactNode, useEffect } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { EASE_IN_OUT } from '@/kit';

const MOVE = { duration: 560, easing: EASE_IN_OUT };

type ArtStageProps = {
  /** Of the art at its full size. */
  height: number;
  /** What is left above a panel. */
  room: number;
  full: boolean;
  children: ReactNode;
};

/** The art of a practice: it makes itself small above a panel, and grows when the panel is gone. */
export function ArtStage({ height, room, full, children }: ArtStageProps) {
  const stage = useSharedValue(full ? 1 : 0);
  const compact = useSharedValue(room);
  useEffect(() => {
    stage.value = withTiming(full ? 1 : 0, MOVE);
  }, [stage, full]);
  useEffect(() => {
    compact.value = withTiming(room, MOVE);
  }, [compact, room]);
  const placed = useAnimatedStyle(() => {
    const small = compact.value / height;
    return {
      transform: [{ translateY: (-(height - compact.value) / 2) * (1 - stage.value) }, { scale: small + (1 - small) * stage.value }],
    };
  });
  return <Animated.View style={[styles.art, { height }, placed]}>{children}</Animated.View>;
}

const styles = StyleSheet.create({ art: { position: 'absolute', top: 0, left: 0, right: 0, pointerEvents: 'none' } });
