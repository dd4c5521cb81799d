import type { ReactNode, Ref } from 'react';
import {
  type AccessibilityState,
  type GestureResponderEvent,
  Pressable,
  type PressableProps,
  type StyleProp,
  StyleSheet,
  type View,
  type ViewStyle,
} from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withSpring, withTiming } from 'react-native-reanimated';
import { DUR, EASE_OUT, SPRING_SETTLE } from '../look/motion';
import { useTheme } from '../look/theme';
import { type HapticKind, haptics } from '../touch/haptics';
import { isMeant } from '../touch/secondTap';
import { stir } from '../touch/stir';

const AnimatedPressable = Animated.createAnimatedComponent(Pressable);
const DISABLED_OPACITY = 0.45;

type PressProps = Omit<PressableProps, 'style' | 'children'> & {
  /** Felt when a press completes. */
  haptic?: HapticKind | false | null;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
  ref?: Ref<View>;
};

export type TapProps = PressProps & {
  /** The scale while held; 1 does not shrink. */
  scaleTo?: number;
  /** Off for what shows by its own colours that it takes no press. */
  dims?: boolean;
};

/** Whatever can be tapped: it shrinks a little under the finger and springs back. */
export function Tap({ scaleTo = 0.97, dims = true, style, accessibilityState, disabled, ...rest }: TapProps) {
  const scale = useSharedValue(1);
  const held = useAnimatedStyle(() => ({ transform: [{ scale: scale.value }], opacity: disabled && dims ? DISABLED_OPACITY : 1 }));
  const press = usePress(
    rest,
    () => {
      scale.value = withTiming(scaleTo, { duration: DUR.press, easing: EASE_OUT });
    },
    () => {
      scale.value = withSpring(1, SPRING_SETTLE);
    },
  );
  return <AnimatedPressable {...press} {...spoken(accessibilityState, rest.accessibilityRole)} disabled={disabled} style={[style, held]} />;
}

export type TapHighlightProps = PressProps & { highlight?: string };

/** A tappable part of a list: it keeps its size, and a tint fades in behind its content. */
export function TapHighlight({ highlight, style, accessibilityState, disabled, children, ...rest }: TapHighlightProps) {
  const theme = useTheme();
  const tint = useSharedValue(0);
  const tinted = useAnimatedStyle(() => ({ opacity: tint.value }));
  const press = usePress(
    rest,
    () => {
      tint.value = withTiming(1, { duration: DUR.press, easing: EASE_OUT });
    },
    () => {
      tint.value = withTiming(0, { duration: DUR.exit, easing: EASE_OUT });
    },
  );
  return (
    <Pressable
      {...press}
      {...spoken(accessibilityState, rest.accessibilityRole)}
      disabled={disabled}
      style={[style, disabled && styles.disabled]}
    >
      <Animated.View style={[StyleSheet.absoluteFill, styles.tint, { backgroundColor: highlight ?? theme.surface2 }, tinted]} />
      {children}
    </Pressable>
  );
}

function usePress({ haptic = 'selection', onPressIn, onPressOut, onPress, ...rest }: PressProps, hold: () => void, release: () => void) {
  return {
    ...rest,
    onPressIn: (event: GestureResponderEvent) => {
      hold();
      onPressIn?.(event);
    },
    onPressOut: (event: GestureResponderEvent) => {
      release();
      onPressOut?.(event);
    },
    onPress: (event: GestureResponderEvent) => {
      stir(); // a screen reader presses without a touch
      if (!isMeant(event)) return;
      if (haptic) haptics[haptic]();
      onPress?.(event);
    },
  };
}

/** Browsers know these states by their aria names alone. There a chosen button is a pressed one: only tabs and the like are selected. */
const spoken = (state: AccessibilityState = {}, role?: string) => ({
  accessibilityState: state,
  'aria-disabled': state.disabled ?? undefined,
  [role === 'button' ? 'aria-pressed' : 'aria-selected']: state.selected,
  'aria-checked': state.checked,
  'aria-busy': state.busy,
  'aria-expanded': state.expanded,
});

const styles = StyleSheet.create({
  disabled: { opacity: DISABLED_OPACITY },
  tint: { pointerEvents: 'none' },
});
