import { type ReactNode, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatTime, ResultSheet, Shell, SkinContext, space, useTheme } from '@/kit';
import { Choice } from '@/kit/controls/settings';
import { GlassTabs } from '../GlassTabs';
import { Breaks } from './Breaks';
import { Exercise, Invitation } from './Exercises';
import { EyeStage } from './EyeStage';
import { DIM, INK, NIGHT } from './look';
import { EXERCISES, K, SPEEDS, type Speed } from './patterns';
import { type Eyes, useEyes } from './useEyes';

const MODES = [
  { value: 'exercise', label: 'Eye exercises' },
  { value: 'rule', label: '20-20-20 breaks' },
] as const;

/** Rest for eyes that have looked at a screen for too long: a light to follow, and a timer that sends them to the window. */
export default function EyeRelax() {
  const eyes = useEyes();
  const { mode, routine, show } = eyes;
  const exercising = mode === 'exercise' && routine.started;
  return (
    <Shell background={NIGHT} help={HELP} settings={<Settings {...eyes} />} onRestart={exercising ? routine.reset : undefined}>
      <Behind {...eyes} />
      <OwnInk>
        {mode === 'rule' && <Breaks {...eyes} />}
        {mode === 'exercise' && (exercising ? <Exercise routine={routine} /> : <Invitation routine={routine} />)}
        <View style={styles.tabs}>
          <GlassTabs options={MODES} value={mode} onChange={show} />
        </View>
      </OwnInk>
      <Refreshed {...eyes} />
    </Shell>
  );
}

/** Before the exercises begin, the light shows how it will move. */
function Behind({ mode, routine, saved, clk, fade, dusk }: Eyes) {
  const kind = routine.started ? EXERCISES[routine.i].kind : K.fig8;
  const light = mode === 'rule' ? { kind: K.none, dur: 1 } : { kind, dur: routine.dur / 1000 };
  return <EyeStage {...light} period={SPEEDS[saved.speed].period} clk={clk} fade={fade} dusk={dusk} />;
}

function OwnInk({ children }: { children: ReactNode }) {
  const theme = useTheme();
  const own = useMemo(() => ({ ...theme, text: INK, textDim: DIM }), [theme]);
  return <SkinContext value={own}>{children}</SkinContext>;
}

const Refreshed = ({ routine, goOnWithBreaks }: Eyes) => (
  <ResultSheet
    visible={routine.finished}
    title="Eyes refreshed"
    subtitle="Blink a few times and look into the distance before you return to your screen."
    stats={[
      { label: 'Exercises', value: EXERCISES.length },
      { label: 'Time', value: formatTime(routine.total) },
    ]}
    primary={{ label: 'Done', icon: 'check', onPress: routine.reset }}
    secondary={{ label: 'Start 20-20-20 timer', icon: 'timer-outline', onPress: goOnWithBreaks }}
    onClose={routine.reset}
  />
);

const HELP = [
  'Exercises: a short guided routine for tired screen eyes. Follow the glowing light with your eyes only (keep your head still): side to side, up and down, diagonals, circles, a figure eight and near-far focusing, then rest your eyes under warm palms.',
  '20-20-20: every 20 minutes, look at something 20 feet (6 m) away for 20 seconds. Start the focus timer, keep Ombri open beside your work and it will chime for each break.',
  'Stop if anything feels uncomfortable. These exercises relax your eyes; they don’t replace an eye check-up.',
];

const SPEED_OPTIONS = (Object.keys(SPEEDS) as Speed[]).map((value) => ({ value, label: SPEEDS[value].label }));
const INTERVALS = ([10, 20, 30] as const).map((value) => ({ value, label: `${value} min` }));
const AMBIENTS = [
  { value: true, label: 'Deep space' },
  { value: false, label: 'Silence' },
];

const Settings = ({ saved, choose, chooseWork }: Eyes) => (
  <View style={styles.settings}>
    <Choice label="Light speed" options={SPEED_OPTIONS} value={saved.speed} onChange={(speed) => choose({ speed })} />
    <Choice label="Focus interval (20-20-20)" options={INTERVALS} value={saved.work} onChange={chooseWork} />
    <Choice label="Sound during exercises" options={AMBIENTS} value={saved.ambient} onChange={(ambient) => choose({ ambient })} />
  </View>
);

const styles = StyleSheet.create({
  tabs: { position: 'absolute', top: space.sm, left: space.lg, right: space.lg },
  settings: { gap: space.xl },
});
