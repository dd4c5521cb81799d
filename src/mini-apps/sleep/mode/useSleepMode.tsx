import { type ReactNode, useCallback, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { space, T, useMiniApp, usePersistentState } from '@/kit';
import { Choice } from '@/kit/controls/settings';
import { within } from '@/kit/memory/likeness';
import { Activity } from './activity';
import { SleepLayer, useDarkness } from './SleepLayer';
import { useScreenRest } from './useScreenRest';

/** In minutes; 0 is off. */
export type SleepSettings = { timer: number; autoDim: boolean };

const FIRST: SleepSettings = { timer: 0, autoDim: true };

/**
 * What all sleep scenes share: the sleep timer, the dimming, and the curtain that falls at the end.
 *
 *     const mode = useSleepMode();
 *     useAmbient(mode.asleep ? null : saved.ambient, saved.vol);
 *     const { world, picture } = useScene(newMeadow, stepMeadow, drawMeadow, { paused: mode.asleep });
 *     return <SleepShell mode={mode} settings={<Settings sleep={mode.settings} />}>…</SleepShell>;
 *
 * `settings` stands at the end of the scene's own. While `resting` the screen may be dark: no time is counted.
 */
export function useSleepMode() {
  const { id } = useMiniApp();
  const [{ timer, autoDim }, save] = usePersistentState(`${id}:sleep`, FIRST, USABLE);
  const [activity] = useState(() => new Activity());
  const darkness = useDarkness();
  const [{ asleep, wakes }, setMode] = useState({ asleep: false, wakes: 0 });

  const fallAsleep = useCallback(() => setMode((mode) => (mode.asleep ? mode : { ...mode, asleep: true })), []);
  const wake = () => setMode(({ wakes }) => ({ asleep: false, wakes: wakes + 1 }));

  const resting = useScreenRest(activity, asleep);

  const layer = (
    <SleepLayer
      key={`${timer}:${wakes}`} // so that the countdown starts anew
      darkness={darkness}
      activity={activity}
      timerMin={timer}
      autoDim={autoDim}
      asleep={asleep}
      onSleep={fallAsleep}
    />
  );
  const settings = (
    <View style={styles.settings}>
      <Explained words="When the timer ends the sound fades out and the screen goes dark.">
        <Choice label="Sleep timer" options={TIMERS} value={timer} onChange={(minutes) => save((s) => ({ ...s, timer: minutes }))} />
      </Explained>
      <Explained words="Dims the screen after 45 seconds without a touch.">
        <Choice label="Auto-dim" options={ON_OFF} value={!!autoDim} onChange={(on) => save((s) => ({ ...s, autoDim: on }))} />
      </Explained>
    </View>
  );
  return { asleep, resting, wake, activity, layer, settings, darkness: darkness.amount };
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

const USABLE = { timer: within(0, 60) };

const ON_OFF = [
  { value: true, label: 'On' },
  { value: false, label: 'Off' },
];

const styles = StyleSheet.create({ settings: { gap: space.xl }, explained: { gap: space.sm } });
