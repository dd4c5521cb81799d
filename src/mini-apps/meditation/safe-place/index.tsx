/*
 * Shows one of two screens, depending on whether a visit is under way: a chooser, or the place
 * itself with the time left. One useVisit call holds the visit and is handed down, so both screens
 * act on the same state, while settings and totals come from the stored state of useSafePlace.
 * Beginning a visit swaps the chooser for the place. Its end swaps them back, and if the visit
 * counted, the chooser opens with the result sheet.
 */
import { StyleSheet, View } from 'react-native';
import Animated, { type SharedValue } from 'react-native-reanimated';
import { DUR, fadeOut, formatTime, ResultSheet, Shell, space, T } from '@/kit';
import { useSeconds } from '@/kit/canvas/scene';
import { useLasting } from '@/kit/controls/Sheet';
import { Choice } from '@/kit/controls/settings';
import { Accent } from '../guided/Accent';
import { useWorld } from '../landscapes/World';
import { WORLDS } from '../landscapes/worlds';
import { NIGHT } from './art';
import { Chooser, Go } from './Chooser';
import { HELP } from './moods';
import { Place } from './Place';
import { titleOf } from './scenes';
import { type SafePlaceVisit, useSafePlace, useVisit, type Visiting } from './useVisit';
import { LENGTHS } from './visit';

/** A painted place to rest in for a few minutes. */
export default function SafePlace() {
  const visiting = useVisit();
  // Only the lack of a visit stops this clock. Pausing the countdown does not reach it from here.
  const seconds = useSeconds({ paused: !visiting.visit });
  return (
    <View style={styles.fill}>
      {!visiting.visit && <Choosing visiting={visiting} />}
      {visiting.visit && (
        // The end of a visit must not be a sudden light.
        <Animated.View exiting={fadeOut(DUR.calm)} style={StyleSheet.absoluteFill}>
          <Resting visiting={visiting} visit={visiting.visit} seconds={seconds} />
        </Animated.View>
      )}
    </View>
  );
}

function Choosing({ visiting }: { visiting: Visiting }) {
  const { dark, background } = useWorld(WORLDS['safe-place']);
  const green = dark ? '#A8D5C2' : '#2F6B58';
  return (
    <Shell
      background={background}
      help={HELP}
      settings={<Settings />}
      footer={
        <Accent color={green}>
          <Go onGo={visiting.begin} />
        </Accent>
      }
    >
      <Accent color={green}>
        <Chooser onGo={visiting.begin} />
        <Result visiting={visiting} />
      </Accent>
    </Shell>
  );
}

/**
 * `visit` is passed beside `visiting`, although it is also in there, because here it is known to
 * be defined.
 */
type RestingProps = { visiting: Visiting; visit: SafePlaceVisit; seconds: SharedValue<number> };

const Resting = ({ visiting, visit, seconds }: RestingProps) => (
  <Shell
    reachesUp
    background={NIGHT}
    title={titleOf(visit.scene)}
    subtitle={`${formatTime(visiting.left)} left`}
    hideTitle={!visiting.controls}
    help={HELP}
    settings={<Settings visiting />}
  >
    <Place visiting={visiting} visit={visit} seconds={seconds} />
  </Shell>
);

/**
 * `finished` decides whether the sheet is open, while its words come from `last`, which is empty
 * until a visit has been counted; hence the guards. Starting again needs no closeResult, since
 * begin clears `finished` itself.
 */
function Result({ visiting: { finished, begin, closeResult } }: { visiting: Visiting }) {
  const [{ visits, totalSec }] = useSafePlace();
  const last = useLasting(finished);
  return (
    <ResultSheet
      visible={!!finished}
      title="Welcome back"
      subtitle={last && `You spent ${formatTime(last.ms)} in ${titleOf(last.scene) ?? 'your safe place'}. It's always here for you.`}
      stats={[
        { label: 'Visits', value: visits },
        { label: 'Minutes', value: Math.round(totalSec / 60) },
      ]}
      primary={{ label: 'Stay a little longer', icon: 'play', onPress: () => last && begin(last.scene) }}
      secondary={{ label: 'Choose another place', onPress: closeResult }}
      onClose={closeResult}
    />
  );
}

const MINUTES = LENGTHS.map((value) => ({ value, label: `${value} min` }));
const ON_OFF = [
  { value: true, label: 'On' },
  { value: false, label: 'Off' },
];

/**
 * `visiting` is a plain flag here, not the object of that name elsewhere. Changes are saved as
 * functions of the current state, so setting one field keeps the others, even if the totals were
 * saved in the meantime.
 */
function Settings({ visiting }: { visiting?: boolean }) {
  const [{ minutes, guidance, particles, sound }, save] = useSafePlace();
  return (
    <View style={styles.settings}>
      <Choice label="Length" options={MINUTES} value={minutes} onChange={(minutes) => save((now) => ({ ...now, minutes }))} />
      <Choice label="Guidance prompts" options={ON_OFF} value={guidance} onChange={(guidance) => save((now) => ({ ...now, guidance }))} />
      <Choice
        label="Floating particles"
        options={ON_OFF}
        value={particles}
        onChange={(particles) => save((now) => ({ ...now, particles }))}
      />
      <Choice label="Sound" options={ON_OFF} value={sound} onChange={(sound) => save((now) => ({ ...now, sound }))} />
      {visiting && (
        <T variant="caption" faint>
          A new length applies to your next visit.
        </T>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  settings: { gap: space.xl },
});
