import { type ReactNode, useCallback, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useAnimatedStyle } from 'react-native-reanimated';
import { space, T, useMiniApp, usePersistentState } from '@/kit';
import { Choice } from '@/kit/controls/settings';
import { letScreenRest } from '@/platform/keepAwake';
import { Activity } from './activity';
import { SleepLayer, useDarkness } from './SleepLayer';

/** In minutes; 0 is off. */
export type SleepSettings = { timer: number; autoDim: boolean };

const FIRST: SleepSettings = { timer: 0, autoDim: true };

/**
 * What all sleep scenes share: the sleep timer, the dimming, and the curtain that falls at the end.
 *
 *     const { asleep, activity, layer, settings, dimmed } = useSleepMode();
 *     useAmbient(asleep ? null : saved.ambient, saved.vol);
 *     const { world, picture } = useScene(newMeadow, stepMeadow, drawMeadow, { paused: asleep });
 *
 * `layer` is the last child of the scene's area, above its words too, and `settings` stands at the end of its settings. Whatever
 * answers a touch calls `activity.poke()`. The frame takes `dimmed` as its `edgeStyle`, or its buttons would shine all night; one in
 * light colours makes its own of `darkness`, from 0 to 1.
 */
export function useSleepMode() {
  const { id } = useMiniApp();
  const [{ timer, autoDim }, save] = usePersistentState(`${id}:sleep`, FIRST);
  const [activity] = useState(() => new Activity());
  const darkness = useDarkness();
  const dimmed = useAnimatedStyle(() => sunkInto(darkness.amount.value));
  const [{ asleep, wakes }, setMode] = useState({ asleep: false, wakes: 0 });

  const fallAsleep = useCallback(() => setMode((mode) => (mode.asleep ? mode : { ...mode, asleep: true })), []);
  const wake = useCallback(() => {
    activity.poke();
    setMode(({ wakes }) => ({ asleep: false, wakes: wakes + 1 }));
  }, [activity]);

  // Nobody watches any more: the night is neither lit nor booked as practice.
  useEffect(() => (asleep ? letScreenRest() : undefined), [asleep]);

  const layer = (
    <SleepLayer
      key={`${timer}:${wakes}`} // so that the countdown starts anew
      darkness={darkness}
      activity={activity}
      timerMin={timer}
      autoDim={autoDim}
      asleep={asleep}
      onSleep={fallAsleep}
      onWake={wake}
    />
  );
  const settings = (
    <View style={styles.settings}>
      <Explained words="When the timer ends the sound fades out and the screen goes dark.">
        <Choice label="Sleep timer" options={TIMERS} value={timer} onChange={(minutes) => save((s) => ({ ...s, timer: minutes }))} />
      </Explained>
      <Explained words="Softly dims the screen after 45 seconds without a touch.">
        <Choice label="Auto-dim" options={ON_OFF} value={!!autoDim} onChange={(on) => save((s) => ({ ...s, autoDim: on }))} />
      </Explained>
    </View>
  );
  return { asleep, activity, layer, settings, dimmed, darkness: darkness.amount };
}

/** For dark frames: their buttons grow faint, and the frame behind them as dark as the scene. */
export function sunkInto(darkness: number) {
  'worklet';
  const opacity = 1 - 0.85 * darkness;
  return { opacity, backgroundColor: `rgba(0,0,0,${Math.min(1, darkness / opacity)})` };
}

export type SleepMode = ReturnType<typeof useSleepMode>;

const Explained = ({ words, children }: { words: string; children: ReactNode }) => (
  <View style={styles.explained}>
    {children}
    <T variant="caption" faint>
      {words}
    </T>
  </View>
);

const TIMERS = [
  { value: 0, label: 'Off' },
  { value: 15, label: '15m' },
  { value: 30, label: '30m' },
  { value: 45, label: '45m' },
  { value: 60, label: '60m' },
];

const ON_OFF = [
  { value: true, label: 'On' },
  { value: false, label: 'Off' },
];

const styles = StyleSheet.create({ settings: { gap: space.xl }, explained: { gap: space.sm } });
