import { StyleSheet, View } from 'react-native';
import { space } from '@/kit';
import { Choice } from '@/kit/controls/settings';
import type { SleepTimerState } from '../mode/useSleepTimer';
import { CATS, RAINS, TIMERS, VIEWS } from './data';
import { useSaved } from './useSaved';

export function Settings({ timer: { minutes = 0, start } }: { timer: SleepTimerState }) {
  const [{ view, rain, thunder, fog, lights, cat, clock }, save] = useSaved();
  return (
    <View style={styles.settings}>
      <Choice label="View outside" options={VIEWS} value={view} onChange={(view) => save((s) => ({ ...s, view }))} />
      <Choice label="Rain" options={RAINS} value={rain} onChange={(rain) => save((s) => ({ ...s, rain }))} />
      <Toggle label="Distant thunder" value={thunder} onChange={(thunder) => save((s) => ({ ...s, thunder }))} />
      <Toggle label="Misty glass" value={fog} onChange={(fog) => save((s) => ({ ...s, fog }))} />
      <Toggle label="Fairy lights" value={lights} onChange={(lights) => save((s) => ({ ...s, lights }))} />
      <Choice label="Cat" options={CATS} value={cat} onChange={(cat) => save((s) => ({ ...s, cat }))} />
      <Toggle label="Ticking clock" value={clock} onChange={(clock) => save((s) => ({ ...s, clock }))} />
      <Choice label="Sleep timer" options={TIMERS} value={minutes} onChange={(chosen) => start(chosen || undefined)} />
    </View>
  );
}

const ON_OFF = [
  { value: true, label: 'On' },
  { value: false, label: 'Off' },
];

const Toggle = (choice: { label: string; value: boolean; onChange: (on: boolean) => void }) => <Choice options={ON_OFF} {...choice} />;

const styles = StyleSheet.create({ settings: { gap: space.xl } });
