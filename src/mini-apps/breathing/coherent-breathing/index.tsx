/*
 * Breathes in and out for equal lengths, with no hold between. The stored pace is the one source
 * for the steps, the heading and the `previewKey`, so a new pace also starts the preview anew.
 */
import { StyleSheet, View } from 'react-native';
import { Slider, space, T, usePersistentState } from '@/kit';
import { usePending } from '@/kit/controls/Slider';
import { within } from '@/kit/memory/likeness';
import { short } from '@/kit/numbers/short';
import type { BreathStep } from '../breath/plan';
import { BreathApp } from '../host/BreathApp';

const ABOUT = 'Resonance breathing: even breaths, about six a minute.';

const HELP = `Rise and sink with the buoy on the swell: up as you breathe in, down as you breathe out. There are no holds, one breath flows into the next.

Most people find their own pace between 4.5 and 6.5 seconds each way. Try several, and keep the one that feels easiest.`;

const swell = (pace: number): BreathStep[] => [
  { kind: 'in', secs: pace, cue: 'Smooth and unhurried' },
  { kind: 'out', secs: pace, cue: 'Same length on the way out' },
];

export default function CoherentBreathing() {
  // The bounds are those of the slider in `Pace`, so a change to one belongs in both. At 5.5
  // seconds each way a breath takes 11 seconds, which makes about 5.5 breaths a minute.
  const [pace, setPace] = usePersistentState('coherent-breathing:pace', 5.5, within(4.5, 6.5));
  return (
    <BreathApp
      viz="wave"
      ambient="stream"
      heading={`${short(pace)} in · ${short(pace)} out`}
      about={ABOUT}
      help={HELP}
      build={() => swell(pace)}
      defaultLength={5}
      previewKey={String(pace)}
      extra={<Pace value={pace} onChange={setPace} />}
    />
  );
}

function Pace({ value, onChange }: { value: number; onChange: (secs: number) => void }) {
  // `shown` follows the finger for the caption, while `value` is the stored pace and changes when
  // the finger leaves. The rate counts both halves of a breath: 60 / (2 × 5) gives 6 a minute.
  const [shown, moves] = usePending(value, onChange);
  return (
    <View>
      <View style={styles.caption}>
        <T variant="label" dim>
          Pace
        </T>
        <T variant="label">{`${short(shown)} s each way · ${short(60 / (2 * shown))} breaths/min`}</T>
      </View>
      <Slider label="Breathing pace in seconds" min={4.5} max={6.5} step={0.5} value={value} {...moves} />
    </View>
  );
}

const styles = StyleSheet.create({
  caption: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: space.md },
});
