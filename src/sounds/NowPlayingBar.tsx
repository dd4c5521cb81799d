import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Animated from 'react-native-reanimated';
import { enterUp, fadeOut, fonts, formatTime, haptics, Icon, IconButton, layout, radius, Slider, T, Tap, useMixer, useTheme } from '@/kit';
import { describeMix, layerIds, throttled } from '@/kit/sound/mix';
import { togglePlaying } from './mixing';

export type NowPlayingBarProps = {
  /** Milliseconds left on the sleep timer; 0 without one. */
  remaining: number;
  onTimer: () => void;
  onSave: () => void;
  style?: StyleProp<ViewStyle>;
};

/** What the mix holds, and its transport. */
export function NowPlayingBar({ remaining, onTimer, onSave, style }: NowPlayingBarProps) {
  const layers = useMixer((s) => s.layers);
  const playing = useMixer((s) => s.playing);
  const count = layerIds(layers).length;
  const sounds = `${count} ${count === 1 ? 'sound' : 'sounds'}`;
  const status = count === 0 ? 'Tap a sound to start' : playing ? `Playing · ${sounds}` : 'Paused';
  return (
    <View style={style}>
      <View style={styles.summary}>
        <View style={styles.words}>
          <T variant="heading" numberOfLines={2}>
            {describeMix(layers) || 'No sounds yet'}
          </T>
          <T variant="caption" dim numberOfLines={1}>
            {status}
          </T>
        </View>
        {count > 0 ? <Clear /> : null}
      </View>
      {count > 0 ? (
        <Animated.View entering={enterUp()} exiting={fadeOut()} style={styles.transport}>
          <PlayButton playing={playing} />
          <MasterVolume />
          <TimerButton remaining={remaining} onPress={onTimer} />
          <IconButton icon="bookmark-plus-outline" glyph={22} label="Save mix" onPress={onSave} />
        </Animated.View>
      ) : null}
    </View>
  );
}

function Clear() {
  const theme = useTheme();
  const clear = () => {
    useMixer.getState().clear();
    haptics.soft();
  };
  return (
    <Tap haptic={false} onPress={clear} accessibilityRole="button" accessibilityLabel="Clear mix" style={styles.clear}>
      <T color={theme.accent} style={styles.clearLabel}>
        Clear
      </T>
    </Tap>
  );
}

function PlayButton({ playing }: { playing: boolean }) {
  const theme = useTheme();
  const toggle = () => {
    togglePlaying();
    haptics.medium();
  };
  return (
    <Tap
      haptic={false}
      onPress={toggle}
      accessibilityRole="button"
      accessibilityLabel={playing ? 'Pause mix' : 'Play mix'}
      style={[styles.play, { backgroundColor: theme.accent }]}
    >
      <Icon name={playing ? 'pause' : 'play'} size={22} color={theme.onAccent} />
    </Tap>
  );
}

function MasterVolume() {
  const master = useMixer((s) => s.master);
  const write = (volume: number, final = false) => throttled('master', () => useMixer.getState().setMaster(volume), final);
  return (
    <Slider
      label="Master volume"
      value={master}
      onChange={(volume) => write(volume)}
      onEnd={(volume) => write(volume, true)}
      style={styles.volume}
    />
  );
}

function TimerButton({ remaining, onPress }: { remaining: number; onPress: () => void }) {
  const left = remaining > 0 ? formatTime(remaining) : undefined;
  return (
    <Tap
      onPress={onPress}
      accessibilityRole="button"
      accessibilityLabel={left ? `Sleep timer, ${left} left` : 'Set sleep timer'}
      style={styles.timer}
    >
      <Icon name={left ? 'timer-sand' : 'timer-outline'} size={22} />
      {left ? (
        <T variant="caption" dim style={styles.digits}>
          {left}
        </T>
      ) : null}
    </Tap>
  );
}

const styles = StyleSheet.create({
  summary: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 44 },
  words: { flex: 1, gap: 2 },
  clear: { minWidth: 44, minHeight: 44, alignItems: 'flex-end', justifyContent: 'center' },
  clearLabel: { fontFamily: fonts.semibold, fontSize: 15, lineHeight: 20 },
  transport: { flexDirection: 'row', alignItems: 'center', gap: 12, height: 48, marginTop: layout.headerGap },
  play: { width: 44, height: 44, borderRadius: radius.pill, alignItems: 'center', justifyContent: 'center' },
  volume: { flex: 1, marginHorizontal: 11 },
  timer: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 4, minWidth: 44, height: 44 },
  digits: { fontVariant: ['tabular-nums'] },
});
