/*
 * Shows the time and the controls for the sleep sound: which one, how loud, and when it fades out.
 * The choices are saved in the shared record, while the running countdown belongs to the timer
 * that is passed in, so picking a time has to tell both. Taps, scrolling and letting go of the
 * slider call poke. While `up` is false the controls take no touches, so a tap goes to the
 * surrounding Tap, which only pokes and cannot change a sound by accident.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { AMBIENT, Chip, fadeIn, formatTime, Icon, layout, radius, Slider, space, T, Tap, useArea, useSettings, useTheme } from '@/kit';
import { bottomRoom } from '@/kit/frame/insets';
import { useFontScale } from '@/platform/fontScale';
import type { useSinking } from '../idle/useSinking';
import type { SleepTimerState } from '../mode/useSleepTimer';
import { FADE_CHOICES, SLEEP_SOUNDS } from './data';
import { useRecord } from './record';

const AMBER = '#F0C88C';
/**
 * Used for the space between the tiles and for working out their width; the two have to agree, or
 * the fourth tile would wrap to the next row.
 */
const GAP = 8;

/**
 * An id that AMBIENT does not have still gives a usable tile, with the id as its name and a note
 * as its icon.
 */
const soundOf = (id: string) => AMBIENT.find((sound) => sound.id === id) ?? { id, label: id, icon: 'music-note' };

type SleepViewProps = { time: string; timer: SleepTimerState; controls: ReturnType<typeof useSinking> };

/** The last thing to look at: what shall be heard, and for how long. It sinks into the night by itself. */
export function SleepView({ time, timer, controls: { up, poke, sunk } }: SleepViewProps) {
  const [saved, save] = useRecord();
  const { surface } = useTheme();
  const { bottom } = useSafeAreaInsets();
  const choose = (sound: string) => {
    save((now) => ({ ...now, sound }));
    // After the fade a newly picked sound gets a fresh countdown of the saved length. One that is
    // still running is left alone, so trying out sounds does not put off the end.
    if (timer.done) timer.start(saved.timer);
    poke();
  };
  // Starts the count from the beginning, whatever was left of the one before. The 0 of "Never"
  // goes to the timer like any other number.
  const chooseTimer = (minutes: number) => {
    save((now) => ({ ...now, timer: minutes }));
    timer.start(minutes);
    poke();
  };
  return (
    <Tap accessible={false} focusable={false} haptic={false} scaleTo={1} onPress={poke} style={styles.view}>
      <Animated.View style={[styles.view, { pointerEvents: up ? 'auto' : 'none' }, sunk]}>
        <ScrollView
          onScrollBeginDrag={poke}
          showsVerticalScrollIndicator={false}
          contentContainerStyle={[styles.controls, { paddingBottom: bottomRoom(bottom) + space.md }]}
        >
          <Goodnight time={time} timer={timer} sound={soundOf(saved.sound).label} />
          <View style={styles.sounds}>
            {SLEEP_SOUNDS.map((id) => (
              <SoundTile key={id} id={id} chosen={id === saved.sound} onPress={() => choose(id)} />
            ))}
          </View>
          <View>
            <T variant="label" dim style={styles.overStars}>
              Volume
            </T>
            <Slider
              label="Sleep sound volume"
              min={0.05}
              max={1}
              color={AMBER}
              value={saved.volume}
              onChange={(volume) => save((now) => ({ ...now, volume }))}
              onEnd={poke}
            />
          </View>
          <View style={styles.fade}>
            <T variant="label" dim style={styles.overStars}>
              Fade out after
            </T>
            <View style={styles.chips}>
              {FADE_CHOICES.map((minutes) => (
                <Chip
                  key={minutes}
                  label={minutes ? `${minutes} min` : 'Never'}
                  color={AMBER}
                  selected={minutes === saved.timer}
                  onPress={() => chooseTimer(minutes)}
                  style={[styles.chip, minutes !== saved.timer && { backgroundColor: surface }]}
                />
              ))}
            </View>
          </View>
        </ScrollView>
      </Animated.View>
    </Tap>
  );
}

function Goodnight({ time, timer: { left, done }, sound }: { time: string; timer: SleepTimerState; sound: string }) {
  // An empty name drops out together with its comma, which leaves "Goodnight. Close your eyes…".
  // The countdown further down is a text outside the live region, so a screen reader is not made
  // to announce it every second.
  const name = useSettings((s) => s.name);
  return (
    <Animated.View entering={fadeIn(1500)} style={styles.goodnight}>
      <Icon name="moon-waning-crescent" size={34} color={AMBER} />
      <T variant="hero" size={52} style={styles.overStars}>
        {time}
      </T>
      <T dim center accessibilityLiveRegion="polite" style={styles.overStars}>
        {done ? 'The sound has faded. Sleep well.' : `Goodnight${name && `, ${name}`}. Close your eyes whenever you’re ready.`}
      </T>
      {left !== undefined && !done && (
        <T variant="caption" faint center style={[styles.figures, styles.overStars]}>
          {`${sound} fades out in ${formatTime(left)}`}
        </T>
      )}
    </Animated.View>
  );
}

function SoundTile({ id, chosen, onPress }: { id: string; chosen: boolean; onPress: () => void }) {
  // Four tiles share the width left by two gutters and three gaps: with 390 and a gutter of 20,
  // say, each gets (390 - 40 - 24) / 4 = 81.5.
  const { width } = useArea();
  // The name under the icon grows with the phone's text size only up to 15, as the tile has a
  // fixed height: at a scale of 1 it is 13, at 1.5 it is asked for at 10 and comes out at 15.
  const { label, icon } = soundOf(id);
  const { surface2 } = useTheme();
  // Undefined leaves the colour to the icon and the text themselves.
  const ink = chosen ? '#2A1C10' : undefined;
  return (
    <Tap
      onPress={onPress}
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ selected: chosen }}
      style={[styles.sound, { width: (width - 2 * layout.gutter - 3 * GAP) / 4, backgroundColor: chosen ? AMBER : surface2 }]}
    >
      <Icon name={icon} size={22} color={ink} />
      <T variant="caption" size={Math.min(13, 15 / useFontScale())} center numberOfLines={2} color={ink}>
        {label}
      </T>
    </Tap>
  );
}

/**
 * flexGrow lets the controls fill the screen when they are shorter than it. The figures of the
 * countdown are equally wide, so that the centred line does not shake as the seconds change.
 */
const styles = StyleSheet.create({
  view: { flex: 1 },
  controls: { flexGrow: 1, paddingHorizontal: layout.gutter, gap: space.xl },
  goodnight: { alignItems: 'center', gap: space.xs, paddingTop: space.lg },
  overStars: { textShadowColor: '#0A0E1E', textShadowRadius: 10, textShadowOffset: { width: 0, height: 0 } },
  figures: { fontVariant: ['tabular-nums'] },
  sounds: { flexDirection: 'row', flexWrap: 'wrap', gap: GAP },
  sound: {
    height: 80,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
    paddingHorizontal: space.xs,
    borderRadius: radius.md,
  },
  fade: { gap: space.sm },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  chip: { paddingHorizontal: 12 }, // so that all fit side by side
});
