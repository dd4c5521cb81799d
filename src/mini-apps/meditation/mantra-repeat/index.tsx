/*
 * Builds the screen on which a mantra is repeated: a drawn scene that can be tapped anywhere, the
 * count and the meaning over it, a sheet to choose the words, another for a reached goal, and the
 * settings. The components pass little to each other; they read and save the state behind
 * `useMantraState` themselves. `useMantra` does the counting and runs the scene. Its picture stays
 * undefined until the stored state is ready, and the count panel waits for it too.
 */
import { Picture } from '@shopify/react-native-skia';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { Button, DUR, fadeIn, ResultSheet, Sheet, Shell, space, T, useArea } from '@/kit';
import { Backdrop } from '@/kit/canvas/Backdrop';
import { Choice } from '@/kit/controls/settings';
import { useLargeText } from '@/kit/controls/T';
import { useFontScale } from '@/platform/fontScale';
import { MantraPicker } from './MantraPicker';
import { CUSTOM, DRONES, type Drone, HELP, type MantraSpec, PACES, type Pace } from './mantras';
import { layoutOf } from './sim';
import { skyFootHex, skyTopHex } from './sky';
import { useMantra, useMantraState } from './useMantra';

/** Words that are said again and again, with the breath. */
export default function MantraRepeat() {
  const [{ count: said }, save] = useMantraState();
  const { mantra, picture, count, countOnOrb, reached, keepGoing } = useMantra();
  const [choosing, setChoosing] = useState(false);
  // Only the count goes back to 0. The totals, the chosen mantra and the settings stay as they
  // are.
  const startAfresh = () => save((now) => ({ ...now, count: 0 }));
  // Taken from the same palette as the sky, so the frame changes colour together with the scene
  // when another mantra is chosen.
  const [top, foot] = [skyTopHex(mantra.palette), skyFootHex(mantra.palette)];
  // The tap ends on the UI thread, while `count` saves state and plays sounds, so the call has to
  // be sent over to the JS thread. The point goes along because the ripple starts there.
  const tap = Gesture.Tap().onEnd(({ x, y }) => scheduleOnRN(count, x, y));
  return (
    <Shell
      background={[top, top, top, foot, foot]}
      skin={[top]}
      onRestart={startAfresh}
      help={HELP}
      settings={<Settings />}
      footer={
        <Button
          size="lg"
          full
          variant="secondary"
          icon="format-quote-open"
          iconRight="chevron-up"
          label={mantra.title}
          onPress={() => setChoosing(true)}
        />
      }
    >
      <GestureDetector gesture={tap}>
        <View
          accessible
          accessibilityRole="button"
          accessibilityLabel={`${mantra.title}. Tap to count a repetition. Count ${said}.`}
          accessibilityActions={[{ name: 'activate', label: 'Count one' }]}
          onAccessibilityAction={countOnOrb}
          style={StyleSheet.absoluteFill}
        >
          {picture && (
            <Animated.View entering={fadeIn(DUR.calm)} style={StyleSheet.absoluteFill}>
              <Backdrop>
                <Picture picture={picture} />
              </Backdrop>
            </Animated.View>
          )}
        </View>
      </GestureDetector>
      {picture && <CountPanel mantra={mantra} />}
      <Picker visible={choosing} onClose={() => setChoosing(false)} />
      <Reached visible={reached} title={mantra.title} onKeepGoing={keepGoing} onStartAfresh={startAfresh} />
    </Shell>
  );
}

const INK = '#FBF7F0';

/** Below the breath: how often the words were said, and what they mean. */
function CountPanel({ mantra: { id, origin, meaning } }: { mantra: MantraSpec }) {
  // The stored `meaning` is a switch, but the prop of the same name is the text, so the switch is
  // renamed here.
  const [{ count, goal, auto, meaning: explained }] = useMantraState();
  const area = useArea();
  const large = useLargeText();
  // At a font scale of 1 this is 13. From about 1.08 on it shrinks as the scale grows: at 2 it is
  // 7, so size times scale stays at 14.
  const explainedSize = Math.min(13, 14 / useFontScale()); // all of it stands above the button
  // A new `key` makes React mount a new view, which runs the fade again: for the number at each
  // count, for the meaning when the mantra's id changes.
  return (
    <View style={[styles.panel, { top: layoutOf(area).cueY + space.lg }]}>
      <Animated.View key={count} entering={fadeIn()}>
        <T variant="hero" color={INK} style={styles.count}>
          {count}
        </T>
      </Animated.View>
      <T variant="caption" center color={INK} style={styles.goal}>
        {goal > 0 ? `of ${goal}` : count === 1 ? 'repetition' : 'repetitions'} · {auto ? 'counting each breath' : 'tap to count'}
      </T>
      {explained && (
        <Animated.View key={id} entering={fadeIn(DUR.enter)} style={styles.meaning}>
          <T variant="label" center color={INK} style={styles.origin}>
            {origin}
          </T>
          <T
            variant="caption"
            size={explainedSize}
            center
            color={INK}
            numberOfLines={large ? undefined : area.height < 560 ? 2 : 4}
            style={styles.explained}
          >
            {meaning}
          </T>
        </Animated.View>
      )}
    </View>
  );
}

/**
 * The draft is kept apart from the stored words, which change only when `onCustom` saves them.
 */
function Picker({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const [{ mantra, custom, totals }, save] = useMantraState();
  const [draft, setDraft] = useState(custom);
  const [opened, setOpened] = useState(visible);
  // Each opening starts from the stored words, so a draft that was left unsaved is dropped.
  // Setting state during the render spares a frame with the old draft, and comparing with `opened`
  // stops the renders from looping.
  if (opened !== visible) {
    setOpened(visible);
    if (visible) setDraft(custom);
  }
  return (
    <Sheet visible={visible} onClose={onClose} title="Choose a mantra">
      <MantraPicker
        draft={draft}
        setDraft={setDraft}
        current={mantra}
        totals={totals}
        onCustom={() => {
          // The words and the choice of them are saved in one step. If the draft is blank,
          // `mantraOf` falls back to “Om”.
          save((now) => ({ ...now, custom: draft.trim(), mantra: CUSTOM }));
          onClose();
        }}
        choose={(id) => {
          // `custom` stays stored, so a user's own words are still there at the next opening.
          save((now) => ({ ...now, mantra: id }));
          onClose();
        }}
      />
    </Sheet>
  );
}

type ReachedProps = { visible: boolean; title: string; onKeepGoing: () => void; onStartAfresh: () => void };

function Reached({ visible, title, onKeepGoing, onStartAfresh }: ReachedProps) {
  // `mantra` is the id here and `title` the words to show. The totals go by id, so all of a user's
  // own words share the one total under `CUSTOM`.
  const [{ goal, mantra, totals }] = useMantraState();
  return (
    <ResultSheet
      visible={visible}
      title={`${goal} repetitions`}
      subtitle={`${title}. Let the words keep echoing quietly.`}
      stats={[
        { label: 'This mantra', value: totals[mantra] ?? 0 },
        { label: 'All mantras', value: Object.values(totals).reduce((sum, n) => sum + n, 0) },
      ]}
      primary={{ label: 'Keep going', icon: 'play', onPress: onKeepGoing }}
      secondary={{
        label: 'Start a fresh count',
        // The second call closes the sheet. It also lets automatic counting go on, which pauses
        // for as long as the goal counts as reached.
        onPress: () => {
          onStartAfresh();
          onKeepGoing();
        },
      }}
      onClose={onKeepGoing}
    />
  );
}

/**
 * The seconds in and out stand in the label, as in “Steady 4·6”.
 */
const PACE_OPTIONS = (Object.keys(PACES) as Pace[]).map((value) => {
  const { label, inhale, exhale } = PACES[value];
  return { value, label: `${label} ${inhale}·${exhale}` };
});
/**
 * With 0 no goal is ever reached, and the panel says “repetitions” instead of “of 108”.
 */
const GOALS = [
  { value: 27, label: '27' },
  { value: 54, label: '54' },
  { value: 108, label: '108' },
  { value: 0, label: 'Open' },
];
const COUNTING = [
  { value: false, label: 'Tap to count' },
  { value: true, label: 'Each breath' },
];
const DRONE_OPTIONS = (Object.keys(DRONES) as Drone[]).map((value) => ({ value, label: DRONES[value].label }));
const SHOWN = [
  { value: true, label: 'Show' },
  { value: false, label: 'Hide' },
];

/**
 * Each choice replaces one field of the newest state. A new goal leaves the count alone: at a
 * count of 60, changing to 27 means that the next bell comes at 81, the next multiple.
 */
function Settings() {
  const [{ pace, goal, auto, drone, meaning }, save] = useMantraState();
  return (
    <View style={styles.settings}>
      <Choice label="Breath pace" options={PACE_OPTIONS} value={pace} onChange={(pace) => save((now) => ({ ...now, pace }))} />
      <Choice label="Goal" options={GOALS} value={goal} onChange={(goal) => save((now) => ({ ...now, goal }))} />
      <Choice label="Counting" options={COUNTING} value={auto} onChange={(auto) => save((now) => ({ ...now, auto }))} />
      <Choice label="Background sound" options={DRONE_OPTIONS} value={drone} onChange={(drone) => save((now) => ({ ...now, drone }))} />
      <Choice label="Meaning" options={SHOWN} value={meaning} onChange={(meaning) => save((now) => ({ ...now, meaning }))} />
    </View>
  );
}

/**
 * The panel lies over the scene and lets touches through, so a tap on the number counts as well.
 */
const styles = StyleSheet.create({
  panel: { position: 'absolute', left: space.xl, right: space.xl, alignItems: 'center', pointerEvents: 'none' },
  count: { fontSize: 46, lineHeight: 52 },
  goal: { opacity: 0.55 },
  meaning: { maxWidth: 340, marginTop: space.lg, gap: space.xxs },
  origin: { opacity: 0.5 },
  explained: { opacity: 0.72 },
  settings: { gap: space.xl },
});
