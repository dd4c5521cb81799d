import { type ReactNode, useEffect } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { fadeIn, fadeOut, Icon, IconButton, space, T, Tap } from '@/kit';
import { clearAway } from '@/kit/controls/turns';
import { leave } from '@/kit/frame/leave';
import { screenChanges } from '@/kit/touch/secondTap';

type CurtainProps = {
  onWake: () => void;
  fadeMs?: number;
  color?: string;
  /** The words on it, if not the usual ones. */
  children?: ReactNode;
};

/** Falls over the whole screen when a scene goes to sleep. The first touch only wakes the scene, wherever it lands; but Close closes. */
export function Curtain({ onWake, fadeMs = 2600, color = 'rgba(3,3,6,0.96)', children = <SleepWell /> }: CurtainProps) {
  const { top } = useSafeAreaInsets();
  // They would shine on.
  useEffect(() => {
    Keyboard.dismiss();
    clearAway();
  }, []);
  const wake = () => {
    screenChanges();
    onWake();
  };
  return (
    <Animated.View entering={fadeIn(fadeMs)} exiting={fadeOut()} style={[StyleSheet.absoluteFill, { backgroundColor: color }]}>
      <Tap scaleTo={1} haptic={false} onPress={wake} accessibilityRole="button" accessibilityLabel="Wake the scene" style={styles.wake}>
        {children}
      </Tap>
      <View style={[styles.close, { top: top + space.xs }]}>
        <IconButton icon="close" label="Close" size={44} glyph={22} color={warm(0.32)} onPress={leave} />
      </View>
    </Animated.View>
  );
}

const SleepWell = () => (
  <>
    <Icon name="moon-waning-crescent" size={34} color={warm(0.28)} />
    <T variant="title" color={warm(0.32)}>
      Sleep well
    </T>
    <T variant="caption" color={warm(0.22)}>
      Tap to wake the scene
    </T>
  </>
);

/** A white that wakes nobody. */
export const warm = (opacity: number) => `rgba(255,236,210,${opacity})`;

const styles = StyleSheet.create({
  wake: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: space.sm, paddingHorizontal: space.xl },
  close: { position: 'absolute', left: 12 }, // where the frame has it
});
