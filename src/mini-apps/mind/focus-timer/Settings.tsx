import { StyleSheet, View } from 'react-native';
import { haptics, Slider, space, T } from '@/kit';
import { Choice } from '@/kit/controls/settings';
import { type FocusConfig, LIMITS } from './timer';
import type { FocusTimer } from './useFocusTimer';

type Length = { field: 'focus' | 'short' | 'long' | 'every'; label: string; spoken: string; step: number };

const LENGTHS: Length[] = [
  { field: 'focus', label: 'Focus', spoken: 'Focus minutes', step: 5 },
  { field: 'short', label: 'Short break', spoken: 'Short break minutes', step: 1 },
  { field: 'long', label: 'Long break', spoken: 'Long break minutes', step: 5 },
  { field: 'every', label: 'Long break every', spoken: 'Sessions before a long break', step: 1 },
];

const AUTO_START = [
  { value: false, label: 'Off' },
  { value: true, label: 'On' },
];

export function Settings({ cfg, configure }: Pick<FocusTimer, 'cfg' | 'configure'>) {
  return (
    <View style={styles.settings}>
      {LENGTHS.map((length) => (
        <LengthSlider key={length.field} {...length} cfg={cfg} configure={configure} />
      ))}
      <Choice
        label="Start the next session automatically"
        options={AUTO_START}
        value={cfg.autoStart}
        onChange={(autoStart) => configure({ autoStart })}
      />
    </View>
  );
}

type LengthSliderProps = Length & { cfg: FocusConfig; configure: FocusTimer['configure'] };

function LengthSlider({ field, label, spoken, step, cfg, configure }: LengthSliderProps) {
  const [min, max] = LIMITS[field];
  const counts = field === 'every';
  const change = (value: number) => {
    if (value === cfg[field]) return;
    if (!counts) haptics.selection();
    configure({ [field]: value });
  };
  return (
    <View>
      <View style={styles.row}>
        <T variant="label" dim>
          {label}
        </T>
        <T variant="mono">{`${cfg[field]} ${counts ? 'sessions' : 'min'}`}</T>
      </View>
      <Slider label={spoken} value={cfg[field]} onChange={change} min={min} max={max} step={step} />
    </View>
  );
}

const styles = StyleSheet.create({
  settings: { gap: space.lg },
  row: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'baseline' },
});
