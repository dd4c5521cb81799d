/*
 * Runs a bedtime screen as a small state machine: one phase at a time decides the title, the sky,
 * the header actions, the footer, the ambient sound and the body. The saved record and the ticks
 * come from one `useRoutine` here, so that the routine, the result sheet and the settings work on
 * the same night. Handlers do what their own phase needs and then pass through `go`. Breathing
 * leads on to sleep when it ends or is skipped, and both it and sleep can lead back to the
 * routine.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button, playSound, ResultSheet, Shell, space, useAmbient, useArea, useSounds } from '@/kit';
import { useLargeText } from '@/kit/controls/T';
import { useNow } from '@/kit/time/days';
import { screenChanges } from '@/kit/touch/secondTap';
import { SunkHeader } from '../idle/SunkHeader';
import { useSinking } from '../idle/useSinking';
import { Activity } from '../mode/activity';
import { Bedside } from '../mode/Bedside';
import { useScreenRest } from '../mode/useScreenRest';
import { useSleepTimer } from '../mode/useSleepTimer';
import { BreathePhase } from './BreathePhase';
import { HELP, SOUNDS } from './data';
import { EditRoutine, useNewStep } from './EditRoutine';
import { NightSky } from './evening/NightSky';
import { FRAME } from './evening/SkyHeader';
import { EveningSky, Routine, useEvening } from './Routine';
import { Settings } from './Settings';
import { SleepView } from './SleepView';
import { useRoutine } from './useRoutine';

/**
 * The phase is also the key into `TITLES`, `actions`, `footers` and `skies`, so a new phase needs
 * an entry in all four as well as a body in the JSX.
 */
type WindDownPhase = 'routine' | 'edit' | 'breathe' | 'sleep';

const TITLES = { routine: 'Wind Down', edit: 'Edit routine', breathe: 'Breathe', sleep: 'Goodnight' };
const AMBER = '#E8B470';

/** 9:05 pm */
function clock(now: Date) {
  // Noon and midnight leave no remainder, and `|| 12` turns that 0 into 12: 0:05 gives "12:05 am",
  // 13:05 gives "1:05 pm".
  const hours = now.getHours();
  return `${hours % 12 || 12}:${String(now.getMinutes()).padStart(2, '0')} ${hours < 12 ? 'am' : 'pm'}`;
}

/** A bedtime routine under a sky that turns to night, a few slow breaths, and a sound to fall asleep to. */
export default function WindDown() {
  const [phase, setPhase] = useState<WindDownPhase>('routine');
  const newStep = useNewStep();
  const now = useNow(15_000);
  const routine = useRoutine(now);
  const { record, ready, justFinished } = routine;
  // Until the saved record is ready its values are not tonight's, so the sky starts from no
  // progress.
  const evening = useEvening(ready ? routine.progress : 0);
  const timer = useSleepTimer();
  // The initialiser makes one `Activity` for the life of the screen. `Bedside`, the sinking
  // controls and the screen rest have to share this same object.
  const [activity] = useState(() => new Activity());
  const controls = useSinking(activity, phase === 'sleep', { afterMs: 10_000, to: 0.16, sinkMs: 3500, riseMs: 400 });
  const { width, height } = useArea();

  useSounds(SOUNDS);
  // Outside sleep the background of the record plays quietly, at 0.18. In sleep the chosen sound
  // plays at its own volume until the timer is done, and then nothing: with `rain` and 0.6 the
  // pair goes from `rain` at 0.6 to null.
  const bed = phase !== 'sleep' ? record.bg : timer.done ? 'off' : record.sound;
  useAmbient(width === 0 || !ready || bed === 'off' ? null : bed, phase === 'sleep' ? record.volume : 0.18);
  useScreenRest(activity, !controls.up);

  // Every change of phase goes through here. `moveOn` clears `justFinished`, without which the
  // result sheet would still be open over the next phase.
  const go = (next: WindDownPhase) => {
    screenChanges();
    routine.moveOn();
    setPhase(next);
  };
  const startBreathing = () => {
    playSound('chime', { volume: 0.3 });
    go('breathe');
  };
  // Reached from the footers, from the end of the breathing and from the result sheet. The timer
  // gets its minutes at this moment, from the record.
  const startSleep = () => {
    timer.start(record.timer);
    controls.poke();
    go('sleep');
  };
  const backToRoutine = () => {
    timer.start(); // it would silence the crickets too
    go('routine');
  };
  const edit = () => go('edit');
  // The draft of a new step is held by this component, since the Done button sits in the footer,
  // outside `EditRoutine`. It is added before the phase changes, so a name still in the field
  // becomes a step.
  const endEditing = () => {
    newStep.add();
    go('routine');
  };

  const actions = {
    routine: [{ icon: 'pencil-outline', label: 'Edit routine', onPress: edit }],
    edit: [],
    breathe: [{ icon: 'format-list-checks', label: 'Back to routine', onPress: backToRoutine }],
    sleep: [{ icon: 'format-list-checks', label: 'Back to routine', onPress: backToRoutine }],
  };
  const footers = {
    routine: <Onwards onBreathe={startBreathing} onSleep={startSleep} />,
    edit: <Button full label="Done" icon="check" color={AMBER} onPress={endEditing} />,
    breathe: <Button full label="Skip to sleep sounds" iconRight="chevron-right" variant="ghost" onPress={startSleep} />,
    sleep: undefined,
  };
  const skies = { routine: <EveningSky evening={evening} />, edit: undefined, breathe: undefined, sleep: <NightSky /> };

  // The breathing picture takes the smallest of three limits: an area of 390 by 844 offers 342,
  // 422 and 320, so it is 320, while a width of 320 brings it down to 272.
  return (
    <Bedside activity={activity}>
      <Shell
        title={TITLES[phase]}
        background={FRAME}
        underlay={skies[phase]}
        keyboard
        actions={actions[phase]}
        help={HELP}
        settings={<Settings done={routine.done} onUntick={routine.untickAll} />}
        footer={footers[phase]}
        edgeStyle={controls.sunk}
      >
        {phase === 'routine' && ready && <Routine evening={evening} time={clock(now)} {...routine} onEdit={edit} />}
        {phase === 'edit' && <EditRoutine newStep={newStep} onEnd={routine.settle} />}
        {phase === 'breathe' && (
          <BreathePhase
            pattern={record.pattern}
            cycles={record.cycles}
            size={Math.min(width - 48, 0.5 * height, 320)}
            onDone={startSleep}
          />
        )}
        {phase === 'sleep' && <SleepView time={clock(now)} timer={timer} controls={controls} />}
        <ResultSheet
          visible={justFinished}
          title="Ready for sleep"
          subtitle={record.streak > 1 ? `Routine complete · ${record.streak} nights in a row` : 'Routine complete.'}
          stats={[{ label: 'Steps', value: record.steps.length }]}
          primary={{ label: 'Breathe & settle', icon: 'weather-windy', onPress: startBreathing }}
          secondary={{ label: 'Straight to sleep sounds', icon: 'weather-night', onPress: startSleep }}
          onClose={routine.moveOn}
        />
      </Shell>
      <SunkHeader controls={controls} />
    </Bedside>
  );
}

type OnwardsProps = { onBreathe: () => void; onSleep: () => void };

function Onwards({ onBreathe, onSleep }: OnwardsProps) {
  const large = useLargeText(); // then the words need all the room
  return (
    <View style={styles.onwards}>
      <Button
        label="Breathe"
        icon={large ? undefined : 'weather-windy'}
        variant="secondary"
        onPress={onBreathe}
        style={[styles.button, styles.breathe]}
      />
      <Button
        label="Sleep sounds"
        icon={large ? undefined : 'weather-night'}
        color={AMBER}
        onPress={onSleep}
        style={[styles.button, styles.sleep]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  onwards: { flexDirection: 'row', gap: space.md },
  button: { paddingHorizontal: space.sm },
  breathe: { flex: 1 },
  sleep: { flex: 1.3 },
});
