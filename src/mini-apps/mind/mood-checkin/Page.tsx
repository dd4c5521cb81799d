import { type ReactNode, useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import Animated, { cubicBezier, type EntryOrExitLayoutType } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Button, DUR, IconButton, layout, space, useTheme } from '@/kit';
import { useLargeText } from '@/kit/controls/T';
import { bottomRoom } from '@/kit/frame/insets';
import { pageIn, pageOut } from '../pages';

type PageProps = {
  /** How it appears, if it is not a page that comes and goes with the others. */
  entering?: EntryOrExitLayoutType;
  /** Spreads over a high screen. */
  airy?: boolean;
  /** Stays below what scrolls. */
  buttons?: ReactNode;
  children: ReactNode;
};

/** One step. */
export function Page({ entering, airy, buttons, children }: PageProps) {
  const bottom = bottomRoom(useSafeAreaInsets().bottom);
  return (
    <Animated.View entering={entering ?? pageIn} exiting={entering ? undefined : pageOut} style={styles.page}>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={false}
        contentContainerStyle={[styles.column, airy && styles.airy, { paddingBottom: buttons ? space.lg : bottom + space.md }]}
      >
        {children}
      </ScrollView>
      {buttons && <View style={[styles.buttons, { paddingBottom: bottom }]}>{buttons}</View>}
    </Animated.View>
  );
}

/** Leaves as pages do. In a browser a canvas turns white as soon as it is taken away, so this one goes only when it can't be seen. */
export function Staying({ shown, children }: { shown: boolean; children: ReactNode }) {
  const [present, setPresent] = useState(shown);
  if (shown && !present) setPresent(true);
  useEffect(() => {
    if (shown) return;
    const timer = setTimeout(() => setPresent(false), DUR.exit);
    return () => clearTimeout(timer);
  }, [shown]);
  if (!present) return null;
  return <Animated.View style={[styles.page, shown ? styles.here : styles.gone]}>{children}</Animated.View>;
}

/** Leaves the room to the button beside it where letters are large. */
export function BackButton({ onPress }: { onPress: () => void }) {
  const { surface2 } = useTheme();
  return useLargeText() ? (
    <IconButton label="Back" icon="arrow-left" size={52} bg={surface2} onPress={onPress} />
  ) : (
    <Button label="Back" variant="secondary" icon="arrow-left" size="lg" onPress={onPress} />
  );
}

const leaving = {
  transitionProperty: ['opacity', 'transform'],
  transitionDuration: DUR.exit,
  transitionTimingFunction: cubicBezier(0.23, 1, 0.32, 1),
} as const;

const styles = StyleSheet.create({
  here: { ...leaving, opacity: 1, transform: [{ translateX: 0 }] },
  gone: { ...leaving, opacity: 0, transform: [{ translateX: -25 }], pointerEvents: 'none' },
  page: StyleSheet.absoluteFill, // the one that leaves and the one that comes share a place
  column: { flexGrow: 1, paddingHorizontal: layout.gutter, paddingTop: space.sm, gap: space.lg },
  airy: { justifyContent: 'space-between' },
  buttons: { flexDirection: 'row', gap: space.md, paddingHorizontal: layout.gutter, paddingTop: space.sm },
});
