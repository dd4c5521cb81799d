/*
 * Draws the sheet at the foot of the breathing scene before a session, with the pattern's heading,
 * its options and the Begin button. Panel measures its head, options and foot, turns them into a
 * rest and a full height, and writes both into the shared PanelRoom; a touch or a pull then moves
 * `grown` between 0 and 1. IntroPanel fills that frame and passes every choice on to `change`
 * without keeping a copy. The room belongs to the caller, so the scene can follow the sheet's
 * growth without a render.
 */
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { FadeOutDown, type SharedValue, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { scheduleOnRN } from 'react-native-worklets';
import { Button, DUR, EASE_DRAWER, EASE_OUT, Icon, lerp, radius, space, T, useArea, useTheme } from '@/kit';
import { Choice } from '@/kit/controls/settings';
import { bottomRoom } from '@/kit/frame/insets';
import { counted } from '@/kit/numbers/counted';
import { useUnhurried } from '@/kit/touch/unhurried';
import type { BreathLength, BreathStep } from '../breath/plan';
import { PatternLine, ToggleChip } from './controls';
import type { BreathPrefs, ChangePrefs } from './prefs';
import { minutesLabel } from './streak';

const RISE = 24;
/**
 * A first guess until onLayout reports the true heights: a head of 168 - 88 = 80 above a foot of
 * 88.
 */
const REST = 168;
const FOOT = 88;

/** The heights of the panel at rest and with all that it holds, and how far it has grown from one to the other. */
export type PanelRoom = { rest: SharedValue<number>; full: SharedValue<number>; grown: SharedValue<number> };

/**
 * Shared values last by themselves, but the object around them would be new at every render.
 * Keeping the first one lets the memoized Scene that receives it skip renders.
 */
export function usePanelRoom(): PanelRoom {
  const room = { rest: useSharedValue(REST), full: useSharedValue(2 * REST), grown: useSharedValue(0) };
  return useState(room)[0]; // the same object at every render
}

type PanelProps = {
  room: PanelRoom;
  maxHeight: number;
  /** Whether it is grown from the start. */
  opens: boolean;
  head: ReactNode;
  foot: ReactNode;
  children: ReactNode;
};

/** The sheet at the foot of the scene. At rest it leaves the scene its room; a touch or a pull lets it grow to all that it holds. */
export function Panel({ room, maxHeight, opens, head, foot, children }: PanelProps) {
  const theme = useTheme();
  const pointerEvents = useUnhurried();
  // `open` flips as soon as a turn is asked for, while `filled` stays true until the closing
  // animation has ended, so the options remain in view as the sheet sinks.
  const [open, setOpen] = useState(opens);
  const [filled, setFilled] = useState(opens); // what nobody sees is not there, also not for a screen reader
  const [heights, setHeights] = useState({ head: REST - FOOT, content: 0, foot: FOOT });
  // A change of less than 1 returns the old state, so tiny differences in the layout cause no
  // further render.
  const measure = (part: keyof typeof heights, height: number) =>
    setHeights((now) => (Math.abs(now[part] - height) < 1 ? now : { ...now, [part]: height }));
  const { rest, full, grown } = room;
  const risen = useSharedValue(0);
  const heldAt = useSharedValue(0);

  // biome-ignore lint/correctness/useExhaustiveDependencies: how it opens counts only once
  useEffect(() => {
    // The room comes from the caller and may still hold the growth of an earlier sheet, so the
    // start is set here without animation.
    grown.value = opens ? 1 : 0;
    risen.value = withTiming(1, { duration: DUR.sheet, easing: EASE_DRAWER });
  }, []);
  const restHeight = heights.head + heights.foot;
  // Until the options are laid out their height is 0 and the sheet takes all of maxHeight. With
  // maxHeight 592 and a rest height of 168, options of 300 then give 468; options of 600 would
  // give 768, are cut to 592 and scroll.
  const fullHeight = heights.content ? Math.min(maxHeight, restHeight + heights.content) : maxHeight;
  useEffect(() => {
    rest.value = restHeight;
    full.value = fullHeight;
  }, [restHeight, fullHeight, rest, full]);

  const fill = () => setFilled(true);
  const empty = () => setFilled(false);
  // Opening puts the options in before the sheet grows; closing takes them out after it has sunk.
  // If a pull or another turn interrupts the animation, `finished` is false and they stay. The
  // callback runs on the UI thread, hence scheduleOnRN for the state change.
  const turn = (next: boolean) => {
    setOpen(next);
    if (next) fill();
    grown.value = withTiming(next ? 1 : 0, { duration: DUR.sheet, easing: EASE_DRAWER }, (finished) => {
      if (finished && !next) scheduleOnRN(empty);
    });
  };

  const pulledAt = useRef(0);
  // Notes the time of the release first, so that a press arriving within 100 ms of it is ignored
  // and does not turn the sheet back.
  const settle = (next: boolean) => {
    pulledAt.current = performance.now();
    turn(next);
  };
  /** A mouse that lets go after a pull presses too. */
  const press = () => {
    if (performance.now() - pulledAt.current > 100) turn(!open);
  };

  // The finger must move 8 up or down before the pull takes over, so a plain tap still reaches the
  // button in the head.
  const pull = Gesture.Pan()
    .activeOffsetY([-8, 8])
    .onStart(() => {
      // Counts from wherever the sheet stands, also in the middle of an animation, so it does not
      // jump under the finger.
      heldAt.value = grown.value;
      scheduleOnRN(fill);
    })
    .onUpdate(({ translationY }) => {
      // Upward movement is negative and so adds. With heights of 168 and 468, pulling up by 150
      // from rest gives 0 + 150 / 300 = 0.5. The floor of 80 keeps the divisor away from zero when
      // both heights are close.
      grown.value = Math.min(1, Math.max(0, heldAt.value - translationY / Math.max(80, full.value - rest.value)));
    })
    .onEnd(({ velocityY }) => {
      // A flick faster than 300 goes by its direction, and up opens. A slower release goes to the
      // nearer end; exactly 0.5 closes.
      scheduleOnRN(settle, Math.abs(velocityY) > 300 ? velocityY < 0 : grown.value > 0.5);
    });

  // The sheet hangs from the top of a box of maxHeight and is pushed down by what must not show:
  // with 592, 168 and 468 that is 424 at rest and 124 when grown.
  const place = useAnimatedStyle(() => ({
    opacity: risen.value,
    transform: [{ translateY: maxHeight - lerp(rest.value, full.value, grown.value) + RISE * (1 - risen.value) }],
  }));
  // The foot joins the entry but ignores `grown`, so the button keeps its place while the sheet
  // moves behind it.
  const footPlace = useAnimatedStyle(() => ({ opacity: risen.value, transform: [{ translateY: RISE * (1 - risen.value) }] }));
  const footLine = useAnimatedStyle(() => ({ opacity: grown.value }));
  const arrow = useAnimatedStyle(() => ({ transform: [{ rotate: `${180 * grown.value}deg` }] }));
  return (
    <>
      {open && <Pressable accessible={false} tabIndex={-1} onPress={() => turn(false)} style={StyleSheet.absoluteFill} />}
      <Animated.View exiting={FadeOutDown.duration(DUR.exit).easing(EASE_OUT)} style={[styles.place, { height: maxHeight }]}>
        <Animated.View
          style={[
            styles.panel,
            { height: filled ? fullHeight : restHeight, backgroundColor: theme.surface, borderColor: theme.line, pointerEvents },
            place,
          ]}
        >
          <GestureDetector gesture={pull}>
            <View onLayout={(event) => measure('head', event.nativeEvent.layout.height)} style={styles.head}>
              <Pressable
                accessibilityRole="button"
                accessibilityLabel="Options"
                aria-expanded={open}
                onPress={press}
                style={StyleSheet.absoluteFill}
              />
              <View style={[styles.grabber, { backgroundColor: theme.lineStrong }]} />
              <View style={styles.heading}>
                {head}
                <Animated.View style={arrow}>
                  <Icon name="chevron-up" size={22} color={theme.textDim} />
                </Animated.View>
              </View>
            </View>
          </GestureDetector>
          {filled && (
            <ScrollView
              bounces={false}
              showsVerticalScrollIndicator={false}
              onContentSizeChange={(_, height) => measure('content', height)}
              style={[styles.options, { marginBottom: heights.foot }]}
              contentContainerStyle={styles.content}
            >
              {children}
            </ScrollView>
          )}
        </Animated.View>
        <Animated.View
          onLayout={(event) => measure('foot', event.nativeEvent.layout.height)}
          style={[styles.foot, { backgroundColor: theme.surface, pointerEvents }, footPlace]}
        >
          <Animated.View style={[styles.footLine, { backgroundColor: theme.line }, footLine]} />
          {foot}
        </Animated.View>
      </Animated.View>
    </>
  );
}

/** A word of caution. */
export function Note({ text }: { text: string }) {
  const theme = useTheme();
  return (
    <View style={styles.note}>
      <Icon name="information-outline" size={16} color={theme.textDim} style={styles.noteIcon} />
      <T variant="caption" dim style={styles.noteText}>
        {text}
      </T>
    </View>
  );
}

type IntroProps = {
  room: PanelRoom;
  heading: string;
  about: string;
  note?: string;
  /** The pattern in a line. */
  phases: readonly BreathStep[];
  lengths: readonly number[];
  length: BreathLength;
  /**
   * In these, `sound` means the cue sounds and `ambient` the background sound, although the chip
   * for `ambient` is labelled Sound.
   */
  prefs: BreathPrefs;
  change: ChangePrefs;
  onBegin: () => void;
  /** Shows all options from the start. */
  opens?: boolean;
  /** The pattern's own options. */
  children?: ReactNode;
};

export function IntroPanel({
  room,
  heading,
  about,
  note,
  phases,
  lengths,
  length,
  prefs,
  change,
  onBegin,
  opens = false,
  children,
}: IntroProps) {
  const { bottom } = useSafeAreaInsets();
  const { height } = useArea();
  return (
    <Panel
      room={room}
      maxHeight={Math.round(0.74 * height)}
      opens={opens}
      head={
        <>
          <T variant="title" accessibilityRole="header" style={styles.title}>
            {heading}
          </T>
          {!!prefs.lastMs && (
            <T variant="caption" faint>
              {`Last: ${minutesLabel(prefs.lastMs)} min`}
            </T>
          )}
        </>
      }
      foot={
        <View style={{ paddingBottom: bottomRoom(bottom) + 12 }}>
          {note && <Note text={note} />}
          <Button label="Begin" icon="play" size="lg" full onPress={onBegin} />
        </View>
      }
    >
      <T dim>{about}</T>
      <PatternLine phases={phases} />
      {children}
      <Choice
        label={length.unit === 'rounds' ? 'Rounds' : 'Length'}
        options={lengths.map((value) => ({ value, label: lengthLabel({ unit: length.unit, value }) }))}
        value={length.value}
        onChange={(len) => change({ len })}
      />
      <View style={styles.toggles}>
        <ToggleChip icon="volume-high" offIcon="volume-off" label="Cues" value={prefs.sound} onChange={(sound) => change({ sound })} />
        <ToggleChip
          icon="vibrate"
          offIcon="vibrate-off"
          label="Haptics"
          value={prefs.haptics}
          onChange={(haptics) => change({ haptics })}
        />
        <ToggleChip
          icon="music-note"
          offIcon="music-note-off"
          label="Sound"
          value={prefs.ambient}
          onChange={(ambient) => change({ ambient })}
        />
      </View>
    </Panel>
  );
}

/**
 * A value of 5 becomes "5 min" for minutes; any other unit is counted in rounds.
 */
function lengthLabel({ unit, value }: BreathLength) {
  if (unit === 'min') return `${value} min`;
  return counted(value, 'round');
}

/**
 * `place` cuts off the part of the sheet pushed below its edge and lets touches above the sheet
 * through. Grabber and heading take no touches, so these reach the button that lies beneath them.
 */
const styles = StyleSheet.create({
  place: { position: 'absolute', left: 0, right: 0, bottom: 0, overflow: 'hidden', pointerEvents: 'box-none' },
  panel: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    borderTopLeftRadius: radius.lg,
    borderTopRightRadius: radius.lg,
    borderWidth: StyleSheet.hairlineWidth,
    borderBottomWidth: 0,
    overflow: 'hidden',
  },
  head: { paddingTop: 8, paddingBottom: 14, paddingHorizontal: space.xl },
  grabber: { alignSelf: 'center', width: 36, height: 4, marginBottom: 14, borderRadius: 2, pointerEvents: 'none' },
  heading: { flexDirection: 'row', alignItems: 'center', gap: space.md, pointerEvents: 'none' },
  title: { flex: 1 },
  options: { flex: 1 },
  content: { paddingHorizontal: space.xl, paddingBottom: space.md, gap: space.md },
  // In sight however many options there are: they scroll above it.
  foot: { position: 'absolute', left: 0, right: 0, bottom: 0, paddingHorizontal: space.xl, paddingTop: space.md },
  footLine: { position: 'absolute', top: 0, left: 0, right: 0, height: StyleSheet.hairlineWidth },
  toggles: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.lg },
  note: { flexDirection: 'row', alignItems: 'flex-start', gap: space.sm, marginBottom: space.md },
  noteIcon: { marginTop: 1 },
  noteText: { flex: 1 },
});
