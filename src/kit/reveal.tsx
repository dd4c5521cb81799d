import type { SkPath } from '@shopify/react-native-skia';
import type { ReactNode } from 'react';
import { Gesture, type PanGesture } from 'react-native-gesture-handler';
import { type SharedValue, useSharedValue } from 'react-native-reanimated';

export type RevealOptions = {
  width: number;
  height: number;
  brush: number;
  cols?: number;
  region?: SkPath;
  threshold?: number;
  onProgress?: (revealed: number) => void;
  onComplete?: () => void;
  onStroke?: (x: number, y: number) => void;
  enabled?: boolean;
};

export type RevealHandle = {
  path: SharedValue<SkPath | null>;
  fade: SharedValue<number>;
  progress: SharedValue<number>;
  pointer: SharedValue<{ x: number; y: number; active: boolean }>;
  gesture: PanGesture;
  brush: number;
  reset(): void;
  finish(): void;
};

export function useReveal({ brush }: RevealOptions): RevealHandle {
  const path = useSharedValue<SkPath | null>(null);
  const fade = useSharedValue(0);
  const progress = useSharedValue(0);
  const pointer = useSharedValue({ x: 0, y: 0, active: false });
  return { path, fade, progress, pointer, gesture: Gesture.Pan(), brush, reset() {}, finish() {} };
}

export function RevealLayer(_props: { reveal: RevealHandle; children: ReactNode; softness?: number }) {
  return null;
}
