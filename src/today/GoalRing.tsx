import { type ReactNode, useEffect } from 'react';
import { useSharedValue, withTiming } from 'react-native-reanimated';
import { clamp, DUR, EASE_OUT, ProgressRing, useSettings } from '@/kit';

export type GoalRingProps = {
  progress: number;
  size?: number;
  stroke?: number;
  /** The first one draws the arc. */
  colors: readonly string[];
  track: string;
  children?: ReactNode;
};

/** A ring that fills up to its progress when it appears, and moves on from there. */
export function GoalRing({ progress, size = 84, stroke = 9, colors, track, children }: GoalRingProps) {
  const still = useSettings((s) => s.reduceMotion);
  const goal = clamp(progress, 0, 1);
  const filled = useSharedValue(still ? goal : 0);
  useEffect(() => {
    filled.value = still ? goal : withTiming(goal, { duration: DUR.enter, easing: EASE_OUT });
  }, [filled, goal, still]);
  return (
    <ProgressRing progress={filled} size={size} stroke={stroke} color={colors[0]} track={track}>
      {children}
    </ProgressRing>
  );
}
