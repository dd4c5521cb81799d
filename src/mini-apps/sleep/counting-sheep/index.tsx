import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button, formatTime, haptics, IconButton, ResultSheet, space, T, Tap, useAmbient, useArea, useInterval, useSounds } from '@/kit';
import { useArt, useScene } from '@/kit/canvas/scene';
import { useLasting } from '@/kit/controls/Sheet';
import { Choice } from '@/kit/controls/settings';
import { AmbientSettings } from '../mode/AmbientSettings';
import { SceneCanvas } from '../mode/SceneCanvas';
import { SleepShell } from '../mode/SleepShell';
import { useSleepMode } from '../mode/useSleepMode';
import { drawMeadow, freeMeadow, paintMeadow } from './art';
import { GOALS, HELP, NIGHT_SOUNDS, PACES } from './data';
import { newMeadow, newNight, sendQuietly, sendSheep, stepMeadow } from './sim';
import { type Night, useNight, useSaved } from './useNight';
import { Words } from './Words';

const SKY = '#060A20';
const GROUND = '#0A1419';
/** Behind the header and the buttons there is only its beginning and its end. */
const NIGHT = [SKY, SKY, '#101C44', GROUND, GROUND];
const SOUNDS = ['swoosh', 'sparkle', 'chime-high'];

/** Sheep leap a fence by moonlight, and each lights a star. */
export default function CountingSheep() {
  const [{ pace, ambient, vol }, save] = useSaved();
  const mode = useSleepMode();
  const { asleep } = mode;
  const { night, onEvent, keepCounting, beginAnew } = useNight(mode.activity);
  const paused = asleep || !!night.told;

  const { width, height } = useArea();
  const art = useArt(paintMeadow, freeMeadow);
  const { change, picture } = useScene(newMeadow, stepMeadow, drawMeadow, { art, paused, onEvent });

  const auto = PACES.find(({ value }) => value === pace)?.ms;
  useInterval(() => change(sendQuietly), paused || night.reached ? null : auto);
  useSounds(SOUNDS);
  useAmbient(width === 0 || asleep || ambient === 'none' ? null : ambient, vol);

  const send = () => {
    haptics.light();
    change(sendSheep);
  };
  const toggleAuto = () => save((s) => ({ ...s, pace: s.pace === 'off' ? 'slow' : 'off' }));
  const startOver = () => {
    change(newNight, night.id + 1);
    beginAnew();
  };

  return (
    <SleepShell
      mode={mode}
      background={NIGHT}
      help={HELP}
      settings={<Settings sleep={mode.settings} />}
      onRestart={startOver}
      footer={
        <View style={styles.footer}>
          <AutoButton on={pace !== 'off'} onPress={toggleAuto} />
          <Button size="lg" variant="secondary" icon="sheep" label="Send a sheep" haptic={false} onPress={send} style={styles.send} />
        </View>
      }
    >
      <Tap
        scaleTo={1}
        haptic={false}
        onPress={send}
        accessibilityRole="button"
        accessibilityLabel="Moonlit meadow. Tap to send a sheep."
        style={StyleSheet.absoluteFill}
      >
        {art && (
          <SceneCanvas picture={picture} w={width} h={height} grain={0.03} vignette={0.35} tint="2,3,12" cy={0.4} frame={[SKY, GROUND]} />
        )}
      </Tap>
      <Words night={night} />
      <Reached night={night} onKeepCounting={keepCounting} onNewNight={startOver} />
    </SleepShell>
  );
}

const AutoButton = ({ on, onPress }: { on: boolean; onPress: () => void }) => (
  <IconButton size={48} icon={on ? 'pause' : 'play'} label={on ? 'Stop auto sheep' : 'Start auto sheep'} onPress={onPress} />
);

function Reached({ night, onKeepCounting, onNewNight }: { night: Night; onKeepCounting: () => void; onNewNight: () => void }) {
  const reached = useLasting(night.reached) ?? { count: 0, ms: 0 };
  return (
    <ResultSheet
      visible={!!night.told}
      title="Sleepy yet?"
      subtitle={`You counted ${reached.count} sheep in ${formatTime(reached.ms)}. Let your eyes close whenever they want to.`}
      stats={[{ label: 'Sheep', value: reached.count }]}
      primary={{ label: 'Keep counting', icon: 'sheep', onPress: onKeepCounting }}
      secondary={{ label: 'Start a new night', onPress: onNewNight }}
      onClose={onKeepCounting}
    />
  );
}

const NOTES = [
  { value: true, label: 'On' },
  { value: false, label: 'Off' },
];

function Settings({ sleep }: { sleep: ReactNode }) {
  const [{ pace, goal, notes, ambient, vol, best }, save] = useSaved();
  return (
    <View style={styles.settings}>
      <Choice label="Auto sheep" options={PACES} value={pace} onChange={(pace) => save((s) => ({ ...s, pace }))} />
      <Choice label="Count to" options={GOALS} value={goal} onChange={(goal) => save((s) => ({ ...s, goal }))} />
      <Choice label="Lullaby notes" options={NOTES} value={notes} onChange={(notes) => save((s) => ({ ...s, notes }))} />
      <AmbientSettings
        options={NIGHT_SOUNDS}
        value={ambient}
        onChange={(ambient) => save((s) => ({ ...s, ambient }))}
        volume={vol}
        onVolume={(vol) => save((s) => ({ ...s, vol }))}
      />
      {sleep}
      <T variant="caption" faint>
        Longest night: {best} sheep
      </T>
    </View>
  );
}

const styles = StyleSheet.create({
  footer: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  send: { flex: 1 },
  settings: { gap: space.xl },
});
