import { StyleSheet } from 'react-native';
import { useAnimatedStyle } from 'react-native-reanimated';
import { radius } from '@/kit';
import { type SleepMode, sunkInto } from '../mode/useSleepMode';

/**
 * Styles for the frame while the page dims itself. Around light paper it is not enough that the buttons grow faint: the paper of the
 * frame gets the same shade as the page, and so does the bar that lies on it (`bar`, for a sheet over it).
 */
export function useSinkingFrame({ darkness }: SleepMode, light: boolean) {
  const edge = useAnimatedStyle(
    () => (light ? { opacity: 1, backgroundColor: `rgba(0,0,0,${darkness.value})` } : sunkInto(darkness.value)),
    [light],
  );
  const shade = useAnimatedStyle(() => ({ opacity: light ? darkness.value : 0 }), [light]);
  return { edge, bar: [styles.bar, shade] };
}

const styles = StyleSheet.create({
  bar: { ...StyleSheet.absoluteFill, borderRadius: radius.pill, backgroundColor: '#000000', pointerEvents: 'none' },
});
