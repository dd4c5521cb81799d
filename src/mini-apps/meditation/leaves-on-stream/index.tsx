import { Picture } from '@shopify/react-native-skia';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { DUR, enterUp, fadeIn, fadeOut, ResultSheet, Shell, space, T } from '@/kit';
import { Backdrop } from '@/kit/canvas/Backdrop';
import { SteadyArea } from '@/kit/canvas/SteadyArea';
import { Choice } from '@/kit/controls/settings';
import { counted } from '@/kit/numbers/counted';
import { Glass } from '../scenes/Glass';
import { ThoughtBar } from '../scenes/ThoughtBar';
import { FOREST } from './art';
import { useLeavesPrefs, useStream } from './useStream';
import { HELP, STREAM_SPEEDS, type StreamSpeed } from './words';

/** Thoughts are written on leaves, and the water takes them along. */
export default function LeavesOnStream() {
  return (
    <SteadyArea>
      <Bank />
    </SteadyArea>
  );
}

function Bank() {
  const { picture, text, setText, place, begun, visit, longest } = useStream();
  const [finished, setFinished] = useState(false);
  return (
    <Shell
      keyboard
      background={FOREST}
      actions={[{ icon: 'check', label: 'Finish', onPress: () => setFinished(true) }]}
      help={HELP}
      settings={<Settings />}
      footer={
        <ThoughtBar
          value={text}
          onChange={setText}
          onSubmit={place}
          placeholder="A thought, a worry, a feeling…"
          sendLabel="Place it on a leaf"
          maxLength={longest}
        />
      }
    >
      {picture && (
        <Animated.View entering={fadeIn(DUR.calm)} style={styles.scene}>
          <Backdrop>
            <Picture picture={picture} />
          </Backdrop>
        </Animated.View>
      )}
      {!begun && <Invitation />}
      <Counter visit={visit} />
      <Finished visible={finished} visit={visit} onClose={() => setFinished(false)} />
    </Shell>
  );
}

const INK = '#F4F1EA';

const Invitation = () => (
  <Animated.View entering={enterUp(400)} exiting={fadeOut()} style={styles.invitation}>
    <Glass style={styles.card}>
      <T variant="heading" center color={INK}>
        Sit by the stream
      </T>
      <T variant="caption" center color={INK} style={styles.quieter}>
        When a thought shows up, write it below and place it on a leaf. Then simply watch it drift away.
      </T>
    </Glass>
  </Animated.View>
);

const Counter = ({ visit }: { visit: number }) => (
  // Always there: a screen reader speaks only what changes in it.
  <View accessibilityLiveRegion="polite" style={styles.counter}>
    {visit > 0 && (
      <Animated.View entering={fadeIn(DUR.calm)}>
        <Glass style={styles.pill}>
          <T variant="caption" color={INK}>
            {`${counted(visit, 'leaf', 'leaves')} floated away`}
          </T>
        </Glass>
      </Animated.View>
    )}
  </View>
);

function Finished({ visible, visit, onClose }: { visible: boolean; visit: number; onClose: () => void }) {
  const [{ released }] = useLeavesPrefs();
  return (
    <ResultSheet
      visible={visible}
      title={visit === 0 ? 'Time by the stream' : `${counted(visit, 'thought')} floated by`}
      subtitle="Thoughts come and go like leaves. You remain, watching from the bank."
      stats={[
        { label: 'This visit', value: visit },
        { label: 'All time', value: released },
      ]}
      primary={{ label: 'Stay a little longer', icon: 'water-outline', onPress: onClose }}
      onClose={onClose}
    />
  );
}

const SPEEDS = (Object.keys(STREAM_SPEEDS) as StreamSpeed[]).map((value) => ({ value, label: STREAM_SPEEDS[value].label }));
const ON_OFF = [
  { value: true, label: 'On' },
  { value: false, label: 'Off' },
];
const PHRASES = [
  { value: false, label: 'Just the thought' },
  { value: true, label: 'Add "I\'m having…"' },
];

function Settings() {
  const [{ speed, drifting, prefix, sound }, save] = useLeavesPrefs();
  return (
    <View style={styles.settings}>
      <Choice label="Stream speed" options={SPEEDS} value={speed} onChange={(speed) => save((now) => ({ ...now, speed }))} />
      <Choice
        label="Empty leaves drifting by"
        options={ON_OFF}
        value={drifting}
        onChange={(drifting) => save((now) => ({ ...now, drifting }))}
      />
      <View style={styles.phrase}>
        <Choice label="Defusion phrase" options={PHRASES} value={prefix} onChange={(prefix) => save((now) => ({ ...now, prefix }))} />
        <T variant="caption" faint>
          Adding "I'm having the thought that…" puts a little distance between you and the thought.
        </T>
      </View>
      <Choice label="Stream sound" options={ON_OFF} value={sound} onChange={(sound) => save((now) => ({ ...now, sound }))} />
    </View>
  );
}

const styles = StyleSheet.create({
  scene: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  invitation: { position: 'absolute', top: space.lg, left: space.xl, right: space.xl, pointerEvents: 'none' },
  card: { padding: space.lg, gap: space.xs },
  quieter: { opacity: 0.8 },
  counter: { position: 'absolute', top: space.md, left: 0, right: 0, alignItems: 'center', pointerEvents: 'none' },
  pill: { paddingHorizontal: space.lg, paddingVertical: space.sm, borderRadius: 999 },
  settings: { gap: space.xl },
  phrase: { gap: space.sm },
});
