import { Image } from 'expo-image';
import { LinearGradient } from 'expo-linear-gradient';
import { ScrollView, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { DUR, fadeIn, fadeOut, formatTime, IconButton, radius, scenes, space, T, useArea, useScreenBottomPad } from '@/kit';
import { useUnhurriedPress } from '@/kit/touch/unhurried';
import { PillButton } from '../PillButton';
import { Ring } from '../Ring';
import { ACCENT, GLASS, HALO, INK, RING } from './look';
import { BREAK, type Eyes } from './useEyes';

/** Every so many minutes, twenty seconds for the far distance. */
export function Breaks(eyes: Eyes) {
  const { timer } = eyes;
  const onBreak = timer.started && timer.i === BREAK;
  const paddingBottom = useScreenBottomPad();
  return (
    <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={[styles.column, { paddingBottom }]}>
      <View accessibilityLiveRegion="polite">{onBreak ? <FarAway /> : <Countdown {...eyes} />}</View>
      {onBreak ? (
        <T variant="hero" size={56} center style={styles.figures}>
          {Math.ceil(timer.left / 1000)}
        </T>
      ) : (
        <T variant="caption" dim center style={styles.rule}>
          Every 20 minutes, look at something 20 feet away for 20 seconds. Leave Ombri open while you work and it will chime when it’s time.
        </T>
      )}
      {/* New at each step: the buttons move, and a second tap on "Break now" would pause the break. */}
      {timer.started ? <Controls key={timer.i} timer={timer} /> : <Start timer={timer} />}
    </ScrollView>
  );
}

function Countdown({ timer, breaksToday }: Eyes) {
  const { width, height } = useArea();
  const size = Math.min(0.64 * width, 0.42 * height, 280);
  const label = timer.started ? 'Next eye break in' : '20-20-20';
  return (
    <Animated.View entering={fadeIn(DUR.enter)} accessibilityLiveRegion="none" style={styles.ring}>
      <Ring size={size} progress={timer.progress} colors={RING} track="rgba(255,255,255,0.08)">
        <T variant="label" dim>
          {label}
        </T>
        <T variant="hero" size={0.2 * size} style={styles.figures}>
          {formatTime(timer.left)}
        </T>
        <T variant="caption" dim>
          {`${breaksToday} break${breaksToday === 1 ? '' : 's'} today`}
        </T>
      </Ring>
    </Animated.View>
  );
}

function FarAway() {
  const { height } = useArea();
  return (
    <Animated.View entering={fadeIn(DUR.calm)} exiting={fadeOut()} style={[styles.card, { height: Math.min(0.55 * height, 380) }]}>
      <Image source={scenes['mountain-ridges']} contentFit="cover" transition={600} style={StyleSheet.absoluteFill} />
      <LinearGradient colors={['rgba(6,8,23,0)', 'rgba(6,8,23,0.75)']} style={StyleSheet.absoluteFill} />
      <T variant="label" style={HALO}>
        Eye break
      </T>
      <T variant="title" accessibilityRole="header" style={HALO}>
        Look at something about 20 feet (6 m) away
      </T>
      <T variant="caption" style={HALO}>
        A window, the far wall, the horizon. Let your eyes go soft and blink a few times.
      </T>
    </Animated.View>
  );
}

type TimerProps = Pick<Eyes, 'timer'>;

function Start({ timer }: TimerProps) {
  const unhurried = useUnhurriedPress();
  return (
    <View style={styles.buttons}>
      <PillButton label="Start focus timer" icon="play" color={ACCENT} onPress={unhurried(timer.start)} />
    </View>
  );
}

function Controls({ timer }: TimerProps) {
  const unhurried = useUnhurriedPress();
  const [icon, label] = timer.running ? ['pause', 'Pause'] : ['play', 'Resume'];
  return (
    <View style={styles.buttons}>
      <PillButton label={label} icon={icon} color={GLASS.button} ink={INK} onPress={unhurried(timer.toggle)} />
      <View style={styles.pair}>
        {timer.i !== BREAK && (
          <PillButton label="Break now" icon="eye-outline" color={ACCENT} onPress={unhurried(() => timer.goTo(BREAK))} />
        )}
        <IconButton icon="stop" label="Stop timer" size={48} bg={GLASS.button} onPress={unhurried(timer.reset)} />
      </View>
    </View>
  );
}

const TABS = 64;

const styles = StyleSheet.create({
  column: { flexGrow: 1, justifyContent: 'center', gap: space.lg, paddingTop: TABS, paddingHorizontal: space.lg },
  ring: { alignItems: 'center' },
  figures: { fontVariant: ['tabular-nums'] },
  rule: { alignSelf: 'center', maxWidth: 320 },
  card: { justifyContent: 'flex-end', gap: space.xs, padding: space.lg, borderRadius: radius.xl, overflow: 'hidden' },
  /** They stay together where all three have no room. */
  pair: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'center', gap: space.sm },
});
