import { type ReactNode, useEffect, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context';

/**
 * Fills its parent and ends above the on-screen keyboard, for text fields.
 *
 * The app draws behind the system bars, and Android leaves such a window at its full height when the keyboard opens.
 * React Native's own KeyboardAvoidingView keeps a gap as high as both bars after the keyboard has gone: the closing event
 * gives the height between the bars, not a place on the screen.
 */
export function AboveKeyboard({ children }: { children: ReactNode }) {
  const insets = useSafeAreaInsets();
  const keyboardTop = useKeyboardTop();
  const [bottom, setBottom] = useState(0);
  const covered = keyboardTop === undefined ? 0 : Math.max(0, bottom - keyboardTop);
  return (
    <View style={[styles.room, { paddingBottom: covered }]} onLayout={({ nativeEvent: { layout } }) => setBottom(layout.y + layout.height)}>
      {/* The keyboard covers the navigation bar, so nothing inside needs to keep clear of it. */}
      <SafeAreaInsetsContext.Provider value={covered ? { ...insets, bottom: 0 } : insets}>{children}</SafeAreaInsetsContext.Provider>
    </View>
  );
}

/** Where the open keyboard begins, from the top of the window. */
function useKeyboardTop() {
  const [top, setTop] = useState(() => Keyboard.metrics?.()?.screenY);
  useEffect(() => {
    const shown = Keyboard.addListener('keyboardDidShow', (event) => setTop(event.endCoordinates.screenY));
    const hidden = Keyboard.addListener('keyboardDidHide', () => setTop(undefined));
    return () => {
      shown.remove();
      hidden.remove();
    };
  }, []);
  return top;
}

const styles = StyleSheet.create({
  // In a browser, "box-none" works only in a sheet of styles.
  room: { flex: 1, pointerEvents: 'box-none' },
});
