/*
 * Lets the user find a word for a feeling on a turning wheel and logs it as a mood entry. One
 * layout, worked out from the play area and the text size, feeds the gestures, the drawing and the
 * panel, so a touch is measured against the same wheel that is drawn. The chosen word lives in
 * useWheel and goes from there to the panel and the log sheet. Saving writes the journal and the
 * recent words, closes the log sheet and then shows the result sheet.
 */
import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated from 'react-native-reanimated';
import { IN_DANGER, soundsLikeDanger } from '@/catalog';
import { fadeIn, fonts, ResultSheet, radius, Shell, space, T, Tap, useAppTheme, useArea, useJournal, useSounds, useTheme } from '@/kit';
import { useLasting } from '@/kit/controls/Sheet';
import { useTimers } from '@/kit/time/timers';
import { useFontScale } from '@/platform/fontScale';
import { FAMILIES, pathOf } from './feelings';
import { HistorySheet } from './HistorySheet';
import { type Logged, LogSheet } from './LogSheet';
import { Panel } from './Panel';
import { useRecent } from './saved';
import { SOUNDS, useWheel, type WheelState } from './useWheel';
import { Wheel } from './Wheel';
import { layoutOf, type WheelLayout } from './wheel';

/**
 * Looked up by the theme's mode, so each mode needs its own pair here.
 */
const GROUND = { light: ['#EFE8DC', '#E2D9C9'], dark: ['#24201C', '#161412'] };
/** Until the log sheet has gone. */
const RESULT_MS = 260;

/** Finds the right word for a feeling, and keeps it in the journal. */
export default function EmotionWheel() {
  const area = useArea();
  const fontScale = useFontScale();
  // Memoised because useWheel resets scale and offset whenever the layout object changes: a new
  // object on each render would make a running zoom jump to its end.
  const layout = useMemo(() => layoutOf(area, fontScale), [area, fontScale]);
  const wheel = useWheel(layout);
  // One value for both sheets, so the history and the log can't be open together.
  const [sheet, setSheet] = useState<'history' | 'log'>();
  // The word just saved. It is kept apart from the selection, and the result sheet shows for as
  // long as it is set.
  const [named, setNamed] = useState<string>();
  const { recent, remember } = useRecent();
  const timers = useTimers();
  useSounds(SOUNDS);

  const { selected, zoomOut } = wheel;
  const close = () => setSheet(undefined);
  const save = ({ mood, intensity, cause }: Logged) => {
    // Without a chosen word the journal, the recent words and the open sheet stay as they are.
    if (!selected) return;
    const { name, family } = selected;
    // A blank cause is filtered out, so no separator is left hanging: for "Happy" the note ends in
    // "happy · exam" with the cause " exam ", and in "happy" with none.
    const note = [`${intensity} ${name.toLowerCase()}`, cause.trim()].filter(Boolean).join(' · ');
    useJournal.getState().addMood({ mood, emotions: pathOf(selected).reverse(), note, source: 'emotion-wheel' });
    remember(name, family);
    close();
    // The name was read before the wait, so the result shows the logged word even if the selection
    // changes meanwhile.
    timers.after(RESULT_MS, () => setNamed(name));
  };

  // The wheel and panel wait for an area with a width, while the sheets are mounted from the
  // start.
  return (
    <Shell
      background={GROUND[useAppTheme().mode]}
      onRestart={zoomOut}
      actions={[{ icon: 'history', label: 'Logged feelings', onPress: () => setSheet('history') }]}
      help={[
        ...HELP,
        <T key="note" variant="caption" faint>
          Naming a feeling precisely (“affect labelling”) can make it feel more manageable.
        </T>,
      ]}
    >
      {area.width > 0 && (
        <>
          <Dial layout={layout} {...wheel} />
          <Panel
            height={layout.panel}
            compact={layout.compact}
            family={wheel.family}
            selected={selected}
            recent={recent}
            onLog={() => setSheet('log')}
          />
        </>
      )}
      <LogSheet node={sheet === 'log' ? selected : undefined} onClose={close} onSave={save} />
      <HistorySheet visible={sheet === 'history'} onClose={close} />
      <Named
        name={named}
        onClose={() => setNamed(undefined)}
        onExplore={() => {
          // Exploring also clears the chosen word through zoomOut, whereas "Done" leaves the wheel
          // zoomed in on it.
          setNamed(undefined);
          zoomOut();
        }}
      />
    </Shell>
  );
}

/**
 * The touch view fills the width and height of the layout, so touch positions share their origin
 * with the layout's centre. Screen readers get 0 for the whole wheel and the family's index plus
 * one otherwise; family 0 is a real family, hence the tests for undefined rather than for a falsy
 * value. The back button is a sibling of the gesture view, not a child.
 */
function Dial({ layout, pose, family, selected, gesture, zoomOut, step }: WheelState & { layout: WheelLayout }) {
  const dark = useAppTheme().mode === 'dark';
  const { width, height } = layout;
  return (
    <View style={{ width, height }}>
      <GestureDetector gesture={gesture}>
        <View
          accessible
          accessibilityRole="adjustable"
          accessibilityLabel={
            selected ? `Feelings wheel, ${selected.name} selected` : 'Feelings wheel. Drag to spin, tap a feeling to zoom in.'
          }
          aria-valuemin={0}
          aria-valuemax={FAMILIES.length}
          aria-valuenow={(family ?? -1) + 1}
          aria-valuetext={selected?.name ?? 'No feeling chosen'}
          accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
          onAccessibilityAction={(event) => step(event.nativeEvent.actionName === 'increment' ? 1 : -1)}
          style={styles.wheel}
        >
          <Wheel layout={layout} pose={pose} selected={selected} dark={dark} />
        </View>
      </GestureDetector>
      {family !== undefined && <WholeWheel onPress={zoomOut} />}
    </View>
  );
}

/**
 * Lies over the wheel's top left corner and takes no room from it, since its style is absolute.
 */
function WholeWheel({ onPress }: { onPress: () => void }) {
  const theme = useTheme();
  return (
    <Animated.View entering={fadeIn()} style={styles.back}>
      <Tap
        onPress={onPress}
        accessibilityRole="button"
        accessibilityLabel="Show the whole wheel"
        style={[styles.pill, { backgroundColor: theme.surface, borderColor: theme.line }]}
      >
        <T size={13} style={styles.bold}>
          ‹ Whole wheel
        </T>
      </Tap>
    </Animated.View>
  );
}

/**
 * Visibility follows the name itself, but the text uses the lasting value: closing clears the name
 * at once, and the subtitle would otherwise read “undefined” while the sheet leaves. A word that
 * soundsLikeDanger accepts puts IN_DANGER into the sheet's first slot.
 */
function Named({ name, onClose, onExplore }: { name?: string; onClose: () => void; onExplore: () => void }) {
  const shown = useLasting(name);
  return (
    <ResultSheet
      saved
      visible={name !== undefined}
      title="Feeling named"
      subtitle={`“${shown}” is saved to your journal.`}
      first={shown && soundsLikeDanger(shown) ? IN_DANGER : undefined}
      primary={{ label: 'Done', onPress: onClose }}
      secondary={{ label: 'Explore the wheel', onPress: onExplore }}
      onClose={onClose}
    />
  );
}

/**
 * The texts quote labels and gestures defined elsewhere, such as “Whole wheel” on the back button,
 * so they have to change together.
 */
const HELP = [
  'A feelings wheel helps you find the exact word for what you feel. Seven core feelings sit in the middle; each opens into more specific words on the outer rings.',
  '• Drag in a circle to spin the wheel. Flick it and it keeps turning.',
  '• Tap any slice to zoom into that family of feelings and read what it means.',
  '• While zoomed in, drag up or down to move to the next family; tap “Whole wheel” or the restart button to see everything again.',
  '• When a word fits, tap “This is how I feel” to log it as a mood entry in your journal.',
];

const styles = StyleSheet.create({
  wheel: { flex: 1 },
  back: { position: 'absolute', top: space.xs, left: space.lg },
  pill: {
    minHeight: 44,
    justifyContent: 'center',
    paddingHorizontal: space.lg,
    borderRadius: radius.pill,
    borderWidth: StyleSheet.hairlineWidth,
  },
  bold: { fontFamily: fonts.bold },
});
