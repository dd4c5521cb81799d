import { createContext, type ReactNode, type Ref, useContext, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { Modal, Pressable, ScrollView, StyleSheet, type Text, useWindowDimensions, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import Animated, { type SharedValue, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { scheduleOnRN } from 'react-native-worklets';
import { readFrom } from '@/platform/readFrom';
import { AboveKeyboard } from '../frame/keyboard';
import { DUR, EASE_DRAWER, EASE_OUT } from '../look/motion';
import { layout, radius, useTheme } from '../look/theme';
import { isMeant, screenChanges } from '../touch/secondTap';
import { useUnhurried } from '../touch/unhurried';
import { Full } from './Full';
import { NotSaving } from './NotSaving';
import { Shade } from './Shade';
import { T } from './T';
import { comeIn, type Guest, goOut, stopWaiting } from './turns';

export type SheetProps = {
  visible: boolean;
  /** The user asks to close: set `visible` to false. */
  onClose: () => void;
  title?: string;
  children?: ReactNode;
  dismissable?: boolean;
};

/**
 * A panel that slides up over the whole screen. It has the colours of the place where it is written: inside a `Shell`, its skin.
 * One that opens while another is there lets that one close first, unless it is written inside it.
 */
export function Sheet(props: SheetProps) {
  const { present, onGone } = useTurn(props);
  const shown = useLasting(props.visible ? props : undefined); // what it says stays while it slides out
  return present ? (
    <Layer {...props} title={shown?.title} onGone={onGone}>
      <OnSheet.Provider value>{shown?.children}</OnSheet.Provider>
    </Layer>
  ) : null;
}

/** Around what may stand on a sheet. */
export const OnSheet = createContext(false);

function useTurn({ visible, onClose, dismissable = true }: SheetProps) {
  const onSheet = useContext(OnSheet);
  const [present, setPresent] = useState(visible && onSheet);
  const newest = useRef(() => {});
  newest.current = () => dismissable && onClose();
  const [guest] = useState((): Guest => ({ enter: () => setPresent(true), askToLeave: () => newest.current() }));

  useLayoutEffect(() => {
    if (!visible) return;
    if (onSheet) guest.enter();
    else comeIn(guest);
    return () => stopWaiting(guest);
  }, [visible, onSheet, guest]);
  useLayoutEffect(() => () => goOut(guest), [guest]);

  const onGone = () => {
    setPresent(false);
    goOut(guest);
  };
  return { present, onGone };
}

/** The value, or the last one after it has gone: what a sheet was about is still there while it slides out. */
export function useLasting<Value>(value: Value) {
  const [last, setLast] = useState(value);
  if (value != null && value !== last) setLast(value);
  return value ?? last;
}

function Layer({ visible, onClose, dismissable = true, onGone, ...content }: SheetProps & { onGone: () => void }) {
  const theme = useTheme();
  const open = useSharedValue(0);
  const heading = useRef<Text>(null);
  // The second tap of a hurried finger was meant for what stood there before, and one that comes late for what is going.
  const awake = useUnhurried() === 'auto' && visible;

  useEffect(() => (visible ? screenChanges : undefined), [visible]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: `visible` alone starts a run, from wherever the panel stands
  useEffect(() => {
    open.value = visible
      ? withTiming(1, { duration: DUR.sheet, easing: EASE_DRAWER })
      : withTiming(0, { duration: DUR.exit, easing: EASE_OUT }, (finished) => {
          if (finished) scheduleOnRN(onGone);
        });
  }, [visible]);

  const scrim = useAnimatedStyle(() => ({ opacity: open.value }));

  const askToClose = () => {
    if (dismissable && visible) onClose();
  };

  return (
    <Modal
      visible
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      animationType="none"
      onRequestClose={askToClose}
      onShow={() => readFrom(heading.current)} // and not from the way out, which fills the screen
    >
      <GestureHandlerRootView style={styles.fill}>
        <Animated.View style={[StyleSheet.absoluteFill, { backgroundColor: theme.scrim }, scrim]}>
          <Pressable
            accessibilityRole="button"
            accessibilityLabel="Close"
            disabled={!dismissable}
            onPress={(event) => awake && isMeant(event) && askToClose()}
            style={styles.scrim}
          />
        </Animated.View>
        <AboveKeyboard>
          <Panel {...content} heading={heading} open={open} awake={awake} />
          <NotSaving />
          <Full />
        </AboveKeyboard>
        <Shade />
      </GestureHandlerRootView>
    </Modal>
  );
}

type PanelProps = Pick<SheetProps, 'title' | 'children'> & { heading: Ref<Text>; open: SharedValue<number>; awake: boolean };

function Panel({ title, children, heading, open, awake }: PanelProps) {
  const theme = useTheme();
  const insets = useSafeAreaInsets();
  const { height: windowHeight } = useWindowDimensions();
  const height = useSharedValue(0);
  const slide = useAnimatedStyle(() => ({
    transform: [{ translateY: (1 - open.value) * Math.max(height.value, Math.min(560, 0.7 * windowHeight)) }],
  }));
  return (
    <Animated.View
      onLayout={(event) => {
        height.value = event.nativeEvent.layout.height;
      }}
      style={[
        styles.panel,
        { backgroundColor: theme.surface, borderColor: theme.line },
        { maxHeight: windowHeight - insets.top - 24, paddingBottom: insets.bottom + 16, pointerEvents: awake ? 'auto' : 'none' },
        slide,
      ]}
    >
      <View style={[styles.grabber, { backgroundColor: theme.lineStrong }]} />
      {title ? (
        <T ref={heading} variant="display" accessibilityRole="header" style={styles.title}>
          {title}
        </T>
      ) : null}
      <ScrollView
        bounces={false}
        showsVerticalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        style={styles.scroll}
        contentContainerStyle={styles.content}
      >
        {children}
      </ScrollView>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  scrim: { flex: 1, outlineStyle: 'solid', outlineWidth: 0 },
  panel: {
    marginTop: 'auto',
    flexShrink: 1,
    borderTopLeftRadius: radius.lg,
    borderTopRightRadius: radius.lg,
    borderWidth: StyleSheet.hairlineWidth,
    borderBottomWidth: 0,
    paddingHorizontal: layout.sheetPad,
    paddingTop: 8,
  },
  grabber: { alignSelf: 'center', width: 36, height: 4, borderRadius: 2, marginBottom: 16 },
  title: { marginBottom: 12, outlineStyle: 'solid', outlineWidth: 0 },
  // As wide as the panel, so that a slider's thumb is not cut off at the ends of its track.
  scroll: { flexGrow: 0, flexShrink: 1, marginHorizontal: -layout.sheetPad },
  content: { paddingHorizontal: layout.sheetPad },
});
