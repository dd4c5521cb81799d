import { Picture } from '@shopify/react-native-skia';
import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated from 'react-native-reanimated';
import { DUR, enterUp, fadeIn, fadeOut, Shell, space, T } from '@/kit';
import { Backdrop } from '@/kit/canvas/Backdrop';
import { SteadyArea } from '@/kit/canvas/SteadyArea';
import { Choice } from '@/kit/controls/settings';
import { BehindHeader } from '@/kit/frame/BehindHeader';
import { counted } from '@/kit/numbers/counted';
import { Grain } from '../landscapes/Grain';
import { Glass } from '../scenes/Glass';
import { ThoughtBar } from '../scenes/ThoughtBar';
import { FRAMES } from './art';
import { SKY, type SkyMode } from './sky';
import { type Note, useCloudPrefs, useSky } from './useSky';
import { HELP, WINDS } from './words';

/** Behind the header there is only the sky, and behind the text field only grass. */
const frameOf = ({ above, below }: (typeof FRAMES)[SkyMode]) => [above, above, below, below];
/** Between the blue and the green there is no colour for a sheet. */
const DAYLIGHT = ['#D3E6F6'];
const BACKGROUNDS = { day: frameOf(FRAMES.day), dusk: frameOf(FRAMES.dusk) };

/** Clouds drift by, and take thoughts along. */
export default function CloudWatching() {
  return (
    <SteadyArea>
      <Meadow />
    </SteadyArea>
  );
}

function Meadow() {
  const { picture, dusk, text, setText, note, tapAt, submit, switchLight } = useSky();
  return (
    <Shell
      keyboard
      reachesUp
      background={BACKGROUNDS[dusk ? 'dusk' : 'day']}
      skin={dusk ? undefined : DAYLIGHT}
      actions={[
        dusk
          ? { icon: 'white-balance-sunny', label: 'Switch to day', onPress: switchLight }
          : { icon: 'weather-sunset', label: 'Switch to dusk', onPress: switchLight },
      ]}
      help={HELP}
      settings={<Settings />}
      footer={
        <ThoughtBar
          value={text}
          onChange={setText}
          onSubmit={submit}
          placeholder="What's on your mind?"
          sendLabel="Place on the nearest cloud"
          light={!dusk}
          maxLength={60}
        />
      }
    >
      <TapArea onTap={tapAt}>
        <BehindHeader>
          <LinearGradient colors={dusk ? SKY.dusk.sky : SKY.day.sky} style={StyleSheet.absoluteFill} />
          {picture && (
            <Animated.View entering={fadeIn(DUR.calm)} style={StyleSheet.absoluteFill}>
              <Backdrop>
                <Picture picture={picture} />
                <Grain amount={0.025} />
              </Backdrop>
            </Animated.View>
          )}
        </BehindHeader>
      </TapArea>
      <Pill note={note} dusk={dusk} />
    </Shell>
  );
}

type TapAreaProps = { onTap: (x: number, y: number) => void; children: ReactNode };

const TapArea = ({ onTap, children }: TapAreaProps) => (
  <GestureDetector
    gesture={Gesture.Tap()
      .runOnJS(true)
      .onEnd(({ x, y }) => onTap(x, y))}
  >
    <View
      accessible
      accessibilityRole="image"
      accessibilityLabel="Sky with drifting clouds. Tap a cloud to place your thought on it."
      style={StyleSheet.absoluteFill}
    >
      {children}
    </View>
  </GestureDetector>
);

const Pill = ({ note, dusk }: { note?: Note; dusk: boolean }) => (
  // Always there: a screen reader speaks only what changes in it.
  <View accessibilityLiveRegion="polite" style={styles.above}>
    {note && (
      <Animated.View key={note.text} entering={note.answer ? enterUp() : fadeIn()} exiting={fadeOut()} style={styles.note}>
        <Glass light={!dusk} style={styles.pill}>
          <T variant="caption" center color={dusk ? '#FFF1E6' : '#1C2340'}>
            {note.text}
          </T>
        </Glass>
      </Animated.View>
    )}
  </View>
);

const MODES = [
  { value: 'day', label: 'Day' },
  { value: 'dusk', label: 'Dusk' },
] as const;
const ON_OFF = [
  { value: true, label: 'On' },
  { value: false, label: 'Off' },
];

function Settings() {
  const [{ mode, wind, sound, released }, save] = useCloudPrefs();
  return (
    <View style={styles.settings}>
      <Choice label="Sky" options={MODES} value={mode} onChange={(mode) => save((now) => ({ ...now, mode }))} />
      <Choice label="Wind" options={WINDS} value={wind} onChange={(wind) => save((now) => ({ ...now, wind }))} />
      <Choice label="Sound" options={ON_OFF} value={sound} onChange={(sound) => save((now) => ({ ...now, sound }))} />
      <T variant="caption" faint>
        {`${counted(released, 'thought has', 'thoughts have')} drifted away here so far.`}
      </T>
    </View>
  );
}

const styles = StyleSheet.create({
  above: { position: 'absolute', top: space.md, left: space.xl, right: space.xl, height: 0, pointerEvents: 'none' },
  // One over the other while they change.
  note: { position: 'absolute', top: 0, left: 0, right: 0, alignItems: 'center' },
  pill: { paddingHorizontal: space.lg, paddingVertical: space.sm, borderRadius: 999 },
  settings: { gap: space.xl },
});
