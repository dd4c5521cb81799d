import { StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Tap } from '@/kit';
import type { useSinking } from './useSinking';

/** Lies over the frame's buttons while they are sunk: the first touch only brings them back. Close, on the left, stays free. */
export function SunkHeader({ controls: { up, poke } }: { controls: ReturnType<typeof useSinking> }) {
  const { top } = useSafeAreaInsets();
  if (up) return null;
  return (
    <Tap accessible={false} focusable={false} haptic={false} scaleTo={1} onPress={poke} style={[styles.buttons, { height: top + 52 }]} />
  );
}

const styles = StyleSheet.create({ buttons: { position: 'absolute', top: 0, left: 60, right: 0 } });
