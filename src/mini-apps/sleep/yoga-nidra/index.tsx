/*
 * Ties the screen together: the stored preferences build a script, `usePractice` plays it, and its
 * phase decides what is shown. The intro leads through `begin` to the practice, and `finish` leads
 * back from anywhere. One `Activity` is shared by the bedside frame, the sinking controls and the
 * screen rest. When a practice ends, `onFinish` adds it to the record, and the result sheet opens
 * at once or on request.
 */
import { useMemo, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Button, ResultSheet, Shell, Slider, space, T, useAmbient, useArea, useSounds } from '@/kit';
import { Choice } from '@/kit/controls/settings';
import { screenChanges } from '@/kit/touch/secondTap';
import { SunkHeader } from '../idle/SunkHeader';
import { useSinking } from '../idle/useSinking';
import { Activity } from '../mode/activity';
import { Bedside } from '../mode/Bedside';
import { useScreenRest } from '../mode/useScreenRest';
import { Intro } from './Intro';
import { AMBER, NIGHT } from './look';
import { Practice } from './Practice';
import { Room } from './Room';
import { usePrefs } from './record';
import { buildScript } from './script';
import { usePractice } from './usePractice';

/**
 * `usePractice` rings 0 at the beginning and the end, 1 for odd stages and 2 for the even ones
 * after the first.
 */
const BOWLS = ['bowl-0', 'bowl-1', 'bowl-2'];

/** A guided rest: words, a body that lights where they lead, and a sound that goes when the sleeper has. */
export default function YogaNidra() {
  const { prefs, save, ready } = usePrefs();
  const { length, ending, sankalpa, sound, bells, volume } = prefs;
  // Kept until one of its three inputs changes, so the ticks of a running practice don't build it
  // again.
  const script = useMemo(() => buildScript(length, ending, sankalpa), [length, ending, sankalpa]);
  // The long sleep script of 1215 s is 20.25 minutes and counts as 20.
  const minutes = Math.round(script.total / 60);
  const [summary, setSummary] = useState(false);
  const practice = usePractice(script, {
    ending,
    bells,
    // Adds to the newest stored values rather than to those of this render. The script's full
    // minutes count, even if lines were skipped. After a sleep ending the sheet stays closed until
    // Summary is pressed, so that it doesn't light up the room.
    onFinish() {
      screenChanges();
      save((now) => ({ ...now, sessions: now.sessions + 1, minutes: now.minutes + minutes }));
      setSummary(ending === 'wake');
    },
  });
  const { phase, faded } = practice;
  const [activity] = useState(() => new Activity());
  // The header's shade in `Practice` uses the same 2500 and 350 ms, so change them together.
  const controls = useSinking(activity, phase === 'playing', { afterMs: 6000, to: 0.06, sinkMs: 2500, riseMs: 350 });

  useSounds(BOWLS);
  // The sound plays on through a pause and past the end, until `faded` is set.
  useAmbient(phase === 'intro' || sound === 'none' || faded ? null : sound, volume);
  useScreenRest(activity, phase === 'done');

  // Also serves "Practise again", so it has to close the sheet. `beginPractice` resets the
  // playhead, which lets the new practice reach an end of its own.
  const begin = () => {
    screenChanges();
    setSummary(false);
    practice.beginPractice();
    controls.poke();
  };
  // Serves restart, Finish and the sheet's Done. Leaving midway doesn't pass through `onFinish`,
  // so it adds no session.
  const finish = () => {
    screenChanges();
    setSummary(false);
    practice.backToIntro();
  };

  const intro = phase === 'intro';
  // An empty resolve drops out of the subtitle, though the script then speaks `SANKALPAS[0]` in
  // its place.
  const resolve = sankalpa.trim();
  return (
    <Bedside activity={activity}>
      <Shell
        background={NIGHT}
        hideTitle={!intro}
        onRestart={intro ? undefined : finish}
        keyboard
        help={HELP}
        settings={<Settings />}
        contentStyle={styles.open}
        footer={intro && <Button full size="lg" icon="meditation" label={`Begin · ${minutes} min`} color={AMBER} onPress={begin} />}
      >
        <WholeRoom />
        {intro && ready && <Intro />}
        {!intro && <Practice practice={practice} controls={controls} onSummary={() => setSummary(true)} onFinish={finish} />}
        <ResultSheet
          visible={summary}
          title="Practice complete"
          subtitle={`${minutes} minutes of yoga nidra${resolve && ` · “${resolve}”`}`}
          stats={[
            { label: 'Minutes', value: minutes },
            { label: 'All time', value: `${prefs.minutes}m` },
          ]}
          primary={{ label: 'Done', icon: 'check', onPress: finish }}
          secondary={{ label: 'Practise again', icon: 'restart', onPress: begin }}
          onClose={() => setSummary(false)}
        />
      </Shell>
      <SunkHeader controls={controls} />
    </Bedside>
  );
}

/** The frame's row of buttons. */
const HEADER = 52;

/** Reaches behind the footer, and stays when the keyboard opens. */
function WholeRoom() {
  const { width } = useArea();
  const { top } = useSafeAreaInsets();
  return <Room w={width} h={useWindowDimensions().height - top - HEADER} />;
}

const ON_OFF = [
  { value: true, label: 'On' },
  { value: false, label: 'Off' },
];

const SIZES = [
  { value: false, label: 'Normal' },
  { value: true, label: 'Large' },
];

function Settings() {
  // None of these settings is an input of `buildScript`, so changing them in mid-practice leaves
  // the lines and their times alone.
  const { prefs, set } = usePrefs();
  return (
    <View style={styles.settings}>
      <Choice label="Bell between sections" options={ON_OFF} value={prefs.bells} onChange={(bells) => set({ bells })} />
      <Choice label="Text size" options={SIZES} value={prefs.large} onChange={(large) => set({ large })} />
      <View style={styles.volume}>
        <T variant="label" dim>
          Sound volume
        </T>
        <Slider label="Sound volume" min={0.05} max={0.8} value={prefs.volume} onChange={(volume) => set({ volume })} />
      </View>
    </View>
  );
}

/**
 * The ten minutes are `STAY_MS` plus `FADE_MS` in `usePractice`, 540 + 60 s, and have to follow
 * them.
 */
const HELP = `Yoga nidra ("yogic sleep") is a guided rest done lying on your back. You stay aware while the body relaxes deeply.

The practice moves through settling, a sankalpa (a short, kind resolve), a slow rotation of attention through the body, breath counting, feelings of heaviness and lightness, a few quiet images and a return.

Lie down, and put the phone where you can see it without lifting your head. There is no voice: let your eyes rest on the words, and when they want to close, let them. Tap the screen any time to see the controls. Choose "Drift to sleep" to end without waking up; the sound fades out ten minutes after the practice ends.`;

const styles = StyleSheet.create({
  open: { overflow: 'visible' }, // the room goes on behind the footer
  settings: { gap: space.xl },
  volume: { gap: space.sm },
});
